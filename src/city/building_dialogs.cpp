/*
 * Fills two dialogs about one building: what its next level costs and brings, and which bonuses
 * make up its present figure. The upgrade dialog computes its data once in Show and keeps it with
 * the building and the level, and Confirm works from these, so Show has to run first. The
 * breakdown dialog takes a row from the buildings table, lets that row compute the parts, and
 * hands them to ShowPeople and ShowPercents, which write through ShowBonus. A bonus with a
 * negative percentage hides its line, so one layout serves buildings with different bonuses.
 */
#include "city/building_dialogs.h"

#include <algorithm>

#include "calls/city.h"
#include "data/player/player.h"
#include "data/rules/buildings.h"
#include "data/rules/offers.h"
#include "data/rules/research.h"
#include "data/rules/stock.h"
#include "data/rules/vip.h"
#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/effect_texts.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/text/format.h"
#include "platform/ui/selectable.h"
#include "session/sound/scene_sound.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(BuildingUpgradeUI, buildingImages, levelForm, levelTo, timer, requirement, effectRow,
        objUpgrade, costs, Confirm)
UI_BIND(BuildingInfoDetailUI, building, base, chief, staff, level, research, vip, other, popularity,
        total)

namespace {

// {0} is the name and {1} the level, already formatted. The colon belongs to the pattern, so a
// caption without a level has to add its own.
constexpr const char* kWithLevel = "{0} <color=aside>({1})</color>:";

// An id that the table does not know gives the text for nobody, so a caption never lacks a name.
std::string NameOfHero(int32_t id) {
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(id);
  return hero ? UIHelper::HeroName(*hero) : texts::Nobody();
}

// Places without a hero hold 0 or less and are dropped, which closes the gaps: {0, 12, 7} becomes
// {12, 7}. An index into the result is therefore not the number of the place. A castle without the
// building gives an empty list.
std::vector<int32_t> StaffOf(const models::Castle& castle, int32_t buildingId) {
  std::vector<int32_t> staff;
  const models::Building* building = castle.Buildings().Find(buildingId);
  if (building == nullptr) return staff;
  for (const int32_t hero : building->Staff()) {
    if (hero > 0) staff.push_back(hero);
  }
  return staff;
}

}  // namespace

// --- The next level ---

void BuildingUpgradeUI::Show(int32_t buildingId) {
  const models::Castle& castle = Player().Castle();
  const auto next = building_screens::CalculateUpgradeBuildingData(castle, buildingId);
  // Without data for a next level the dialog closes before any member is changed.
  if (!next) return Close();
  // The data is copied into the member, since Confirm needs it after this method has returned;
  // `data` refers to that copy.
  const building_screens::UpgradeData& data = next_ = *next;
  building_ = buildingId;
  level_ = DataHelper::LevelOf(castle, buildingId);
  for (const Ref<ui::Image> image : buildingImages) {
    image->SetSprite(GameAssets::GetBuildingView(buildingId));
  }
  levelForm->SetText(StringHelper::FormatLevel(level_));
  levelTo->SetText(StringHelper::FormatLevel(level_ + 1));
  // The first effect uses the sample row itself, and the others use clones put under the same
  // parent. The three lists are read with one index, so they must be equally long.
  for (size_t i = 0; i < data.effect_name.size(); ++i) {
    Object& first = effectRow->GetObject();
    const Object& shown = i == 0 ? first : first.Clone(*first.Parent());
    if (auto* row = shown.Get<DetailRow>()) {
      row->Show(data.effect_name[i], data.current_effect[i], data.next_effect[i]);
    }
  }
  // The place moves on even when a price is 0 and its view is hidden, so a resource keeps its own
  // view. The order of `costs` has to follow that of Prices(), and there must be a view for each
  // price.
  int place = 0;
  for (const auto& [resource, price] : data.Prices()) {
    ItemView& cost = *costs[place++];
    cost.SetShown(price > 0);
    cost.ShowResourceCost(resource, price, stock::GetResource(resource));
  }
  timer->SetText(UIHelper::RunningTimer(data.build_time));
  // The button and the requirement exclude each other: whoever lacks the rank sees what is
  // required in place of the button.
  objUpgrade->SetActive(data.HasRank());
  // This marks the button by the stock at the time of showing; Confirm compares the prices with
  // the stock again.
  objUpgrade->Get<ui::Selectable>()->SetTooDear(!data.CanPay());
  requirement->SetShown(!data.HasRank());
  requirement->SetText(data.text_require);
  FitBoard(*this);
}

void BuildingUpgradeUI::Confirm() {
  const PlayerState& player = Player();
  // The offer needs both conditions. With two slots and neither of them free, control goes on to
  // the prices and the call.
  if (DataHelper::AvailableUpgradeSlot(player) <= 0 && player.Castle().NumUpgradeSlot() == 1) {
    return building_screens::BuyUpgradeSlot();
  }
  // all_of stops at the first resource that falls short, so the ones after it are not checked any
  // more.
  const bool pays = std::ranges::all_of(next_.Prices(), [](const auto& price) {
    return UIHelper::CheckRequireResources(price.second, stock::GetResource(price.first),
                                           price.first, true);
  });
  if (!pays) return;
  // The level sent is the one that was on show plus one, not one read anew, so the request matches
  // what the player saw. The sound is handed over to be played on success.
  NET_UpgradeBuilding(building_, level_ + 1, CloseOnSuccess(*this, [] {
                        SceneSound::Instance().PlayBuildingUpgradeSfx();
                      }));
}

// --- The breakdown ---

void BuildingInfoDetailUI::ShowBonus(DetailRow& shown, const buildings::Breakdown::Term& term,
                                     const std::string& text) {
  // 0 percent still gets a line; a negative one means that the building has no such bonus. The
  // line is shown or hidden on every call, so a line hidden for one building comes back for the
  // next.
  shown.SetShown(term.percent >= 0);
  if (term.percent < 0) return;
  shown.Show(text, UIHelper::BuildingDetailBonus(term.amount, term.percent, saves_));
}

void BuildingInfoDetailUI::Show(int32_t buildingId) {
  // The id must be one that buildings::Find knows, since the result is used without a test.
  const buildings::Row& row = *buildings::Find(buildingId);
  const models::Castle& castle = Player().Castle();
  const buildings::Breakdown parts = row.breakdown(castle, Player());
  const int32_t present = DataHelper::LevelOf(castle, row.id);
  building->SetSprite(GameAssets::GetBuildingView(row.id));
  // Has to be set before ShowPeople and ShowPercents, because ShowBonus reads it to write bonuses
  // as gains or as reductions.
  saves_ = row.saves;
  base->Show(row.base_text(row, present),
             text::Format(row.total_format, StringHelper::FormatNumberDecimal(parts.base)));
  ShowPeople(row, castle, parts);
  ShowPercents(row, present, parts);
  // A breakdown that says nothing of popularity leaves it at -1, which hides the line; the text
  // written next is then not seen.
  popularity->SetShown(parts.popularity >= 0);
  popularity->figure->SetText(text::Format("{0}%", parts.popularity));
  // Above 1000 the fraction is cut off and the number is written like the base: 1234.7 becomes
  // 1234. Up to and including 1000 the fraction is passed on, since it matters in small figures
  // such as 12.5 percent.
  total->figure->SetText(text::Format(
      row.total_format, parts.total > 1000
                            ? StringHelper::FormatNumberDecimal(static_cast<int64_t>(parts.total))
                            : text::WriteNumber(double{parts.total})));
  FitBoard(*this);
}

void BuildingInfoDetailUI::ShowPeople(const buildings::Row& row, const models::Castle& castle,
                                      const buildings::Breakdown& parts) {
  // The chief comes from the headquarters, whichever building is on show. After StaffOf has closed
  // the gaps, the first entry is the first hero found there.
  const std::vector<int32_t> leaders = StaffOf(castle, DataHelper::building::kHeadquarters);
  ShowBonus(*chief, parts.chief,
            texts::Governor(leaders.empty() ? texts::Nobody() : NameOfHero(leaders[0])));

  std::vector<std::string> names;
  for (const int32_t hero : StaffOf(castle, row.id)) names.push_back(NameOfHero(hero));
  // The job's name comes from the building's table entry, so the line has a caption even when
  // nobody works there.
  const int32_t job = tables::BuildingInfo::mapInfo.OrUnknown(row.id).Staff;
  ShowBonus(*staff, parts.staff,
            text::Format("{0} {1}:", GameAssets::NameOf<tables::JobInfo>(job),
                         names.empty() ? texts::Nobody() : fmt::to_string(fmt::join(names, ", "))));
}

void BuildingInfoDetailUI::ShowPercents(const buildings::Row& row, int32_t present,
                                        const buildings::Breakdown& parts) {
  // Level 0 means not reached yet and is left out, so the caption is just the name and a colon.
  const auto with_level = [](const std::string& name, int32_t reached) {
    return reached > 0 ? text::Format(kWithLevel, name, StringHelper::FormatLevel(reached))
                       : name + ":";
  };
  const tables::BuildingInfo& info = tables::BuildingInfo::mapInfo.OrUnknown(row.id);
  // Uses the pattern directly rather than with_level, so the building's own level is written even
  // when it is 0.
  ShowBonus(*level, parts.level,
            text::Format(kWithLevel, GameAssets::GetLocalizeText(info.Name),
                         StringHelper::FormatLevel(present)));

  const PlayerState& player = Player();
  // A row without a research has 0 here, and the line goes as a whole. Otherwise ShowBonus decides
  // again by the percentage.
  research->SetShown(row.research_pos_id > 0);
  if (row.research_pos_id > 0) {
    const int32_t name = tables::ResearchPosInfo::mapInfo.OrUnknown(row.research_pos_id).Name;
    ShowBonus(*research, parts.research,
              with_level(GameAssets::GetLocalizeText(name),
                         research::ResearchLevel(row.research_pos_id, player)));
  }
  ShowBonus(*vip, parts.vip, with_level("VIP", vip::VipLevel(player)));
  // This line keeps the caption it already has: the text is read from the label and handed back
  // with the bonus.
  ShowBonus(*other, parts.other, std::string(other->text->Text()));
}
