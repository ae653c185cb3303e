#include "city/building_dialogs.h"

#include <cmath>

#include "data/player/player_model.h"
#include "data/rules/buildings.h"
#include "data/rules/offers.h"
#include "data/rules/research.h"
#include "data/rules/resources.h"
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
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(BuildingUpgradeUI, buildingImages, levelForm, levelTo, timer, requirement, effectRow,
        objUpgrade, goldCost, foodCost, stoneCost, Confirm, Close)
UI_BIND(BuildingInfoDetailUI, base, chief, staff, level, research, vip, other, popularity, total,
        Close)

namespace {

constexpr const char* kWithLevel = "{0} <i><color=aside>(Lv.{1})</color></i>:";

// A share of the base, rounded up, in whole numbers: floats would add one here and there.
int64_t Share(int64_t base, int64_t bonus, int64_t of) {
  return (base * bonus + of - 1) / of;
}

std::string NameOfHero(int32_t id) {
  const tables::HeroInfo* hero = tables::HeroInfo::mapInfo.Find(id);
  return hero ? UIHelper::HeroName(*hero) : texts::Nobody();
}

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

void BuildingUpgradeUI::Show(int buildingId, int level, const building_screens::UpgradeData& data,
                             std::function<void()> onConfirm, std::function<void()> onClose) {
  _onConfirm = std::move(onConfirm);
  for (const Ref<ui::Image> image : buildingImages) {
    image->SetSprite(GameAssets::GetBuildingView(buildingId));
  }
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  levelForm->SetText(text::Format("Lv.{0}", level));
  levelTo->SetText(text::Format("Lv.{0}", level + 1));
  for (size_t i = 0; i < data.effectName.size(); ++i) {
    Object& first = effectRow->GetObject();
    const Object& shown = i == 0 ? first : first.Clone(*first.Parent());
    if (auto* row = shown.Get<DetailRow>()) {
      row->Show(data.effectName[i], data.currentEffect[i], data.nextEffect[i]);
    }
  }
  goldCost->Show(resource::kGold, data.costGold);
  foodCost->Show(resource::kFood, data.costFood);
  stoneCost->Show(resource::kHoaCuong, data.hoacuong);
  timer->SetText(UIHelper::RunningTimer(data.buildTime));
  const bool allowed = data.playerLevel >= data.requireLevel;
  objUpgrade->SetActive(allowed);
  requirement->GetObject().SetActive(!allowed);
  requirement->SetText(data.textRequire);
  FitBoard(*this);
}

void BuildingUpgradeUI::Confirm() {
  const PlayerModel& player = Player();
  if (DataHelper::AvailableUpgradeSlot(player) <= 0 && player.Castle().NumUpgradeSlot() == 1) {
    return building_screens::BuyUpgradeSlot();
  }
  const auto confirm = _onConfirm;
  confirm();
}

// --- The breakdown ---

void BuildingInfoDetailUI::ShowBonus(DetailRow& shown, const std::string& text, double percent,
                                     int64_t amount) {
  shown.GetObject().SetActive(percent >= 0);
  if (percent < 0) return;
  shown.Show(text, UIHelper::BuildingDetailBonus(static_cast<double>(amount), percent, saves_));
}

void BuildingInfoDetailUI::ShowInfo(const buildings::Row& row, const models::Castle& castle,
                                    std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  const buildings::Breakdown parts = row.breakdown(castle, Player());
  const models::Building* building = castle.Buildings().Find(row.id);
  const int32_t present = building ? building->Level() : 0;
  saves_ = row.saves;
  base->Show(row.baseText(row, present),
             text::Format(row.totalFormat, StringHelper::FormatNumber(parts.base)));
  ShowPeople(row, castle, parts);
  ShowPercents(row, present, parts);
  popularity->GetObject().SetActive(parts.popularity >= 0);
  popularity->figure->SetText(text::Format("{0}%", parts.popularity));
  total->figure->SetText(text::Format(
      row.totalFormat, parts.total > 1000
                           ? StringHelper::FormatNumber(static_cast<int64_t>(parts.total))
                           : text::FormatNumber(double{parts.total})));
  FitBoard(*this);
}

void BuildingInfoDetailUI::ShowPeople(const buildings::Row& row, const models::Castle& castle,
                                      const buildings::Breakdown& parts) {
  const auto show = [&](DetailRow& shown, float per_mille, const std::string& text) {
    ShowBonus(shown, text, per_mille < 0 ? -1 : double{per_mille} / 10,
              Share(parts.base, std::llround(per_mille), 1000));
  };
  const std::vector<int32_t> leaders = StaffOf(castle, DataHelper::building::kHeadquarters);
  show(*chief, parts.chief,
       texts::Governor(leaders.empty() ? texts::Nobody() : NameOfHero(leaders[0])));

  std::vector<std::string> names;
  for (const int32_t hero : StaffOf(castle, row.id)) names.push_back(NameOfHero(hero));
  const int32_t job = tables::BuildingInfo::mapInfo.OrUnknown(row.id).Staff;
  show(*staff, parts.staff,
       text::Format("{0} <i>{1}</i>:", GameAssets::NameOf<tables::JobInfo>(job),
                    names.empty() ? texts::Nobody() : fmt::to_string(fmt::join(names, ", "))));
}

void BuildingInfoDetailUI::ShowPercents(const buildings::Row& row, int32_t present,
                                        const buildings::Breakdown& parts) {
  const auto show = [&](DetailRow& shown, int32_t percent, const std::string& text) {
    ShowBonus(shown, text, percent, Share(parts.base, percent, 100));
  };
  const auto with_level = [](const std::string& name, int32_t reached) {
    return reached > 0 ? text::Format(kWithLevel, name, reached) : name + ":";
  };
  const tables::BuildingInfo& info = tables::BuildingInfo::mapInfo.OrUnknown(row.id);
  show(*level, parts.level,
       text::Format(kWithLevel, GameAssets::GetLocalizeText(info.Name), present));

  const PlayerModel& player = Player();
  research->GetObject().SetActive(row.researchPosId > 0);
  if (row.researchPosId > 0) {
    const int32_t name = tables::ResearchPosInfo::mapInfo.OrUnknown(row.researchPosId).Name;
    show(*research, parts.research,
         with_level(GameAssets::GetLocalizeText(name),
                    research::ResearchLevel(row.researchPosId, player)));
  }
  show(*vip, parts.vip, with_level("VIP", vip::VipLevel(player)));
  show(*other, parts.other, std::string(other->text->Text()));
}
