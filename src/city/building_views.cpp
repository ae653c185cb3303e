/*
 * Fills the views inside the building screens, from the barracks to the spies, and opens the
 * dialogs behind their buttons. The detail views register a watch in OnStart on the parts of the
 * player's state they show, and the watch redraws them when those change. Their buttons mostly
 * open a dialog or send a request and leave the labels alone, so new figures arrive through the
 * same watch. Soldiers are looked up by type in lists that may be too short, which then count as
 * 0.
 */
#include "city/building_views.h"

#include <algorithm>
#include <numeric>

#include "calls/city.h"
#include "city/building_screens.h"
#include "city/errands.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/costs.h"
#include "data/rules/forces.h"
#include "data/rules/research.h"
#include "data/sprites.h"
#include "framework/dialogs.h"
#include "framework/effect_texts.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/core/while_alive.h"
#include "platform/text/unicode.h"
#include "tables/city.h"
#include "tables/rules.h"
#include "texts/city.h"

UI_BIND(BarrackSoldierView, soldierType, soldierName, soldierLevel, soldierDMG, soldierHP,
        soldierNum, recruitTimer, soldierIcon, figures, timerGroup, objBtnRecruit, objLocked, way,
        ChieuMo, SkipMobinh)
UI_BIND(BarrackDetailView, soldierCells)
UI_BIND(MilitaryAcademyDetailView, SoldierMorale, share, train, TrainSoldierMorale)
UI_BIND(TrainingGroundDetailView, MaxPeasant)
UI_BIND(TuongPhuDetailView, Pop, Popularity, Workers, FreePop, PopProfit, PeasantProfit, GoldProfit,
        FoodProfit, StoneProfit, LandTotal, LandEmpty, LandFarm, LandWorkshop, LandResident,
        LandTrainingGround, LandQuarry, btnPhatChan, PhatChan)
UI_BIND(TempleDetailView, Popularity, share, btnPhatChan, PhatChan)
UI_BIND(HouseDetailView, Pop, MaxPop, supportPop, supportGroup, TakePopSupport)
UI_BIND(LabDetailView, researchSlots, ShowResearch)
UI_BIND(WarehouseDetailView, safe, goldMax, foodMax, stoneMax, shieldMax, bowMax, horseMax,
        elephantMax, swordMax)
UI_BIND(SpyCenterDetailView, Level, Effect, ShowInfo)
UI_BIND(SpyBenefitCell, Level, Description, objBgCurrent, line)
UI_BIND(SpyCenterBenefitUI, m_tableView, rowTemplate)

using StringHelper::FormatNumber, StringHelper::FormatNumberDecimal;

namespace {

constexpr int32_t kFullMorale = 100;

// Shared by the views that depend on the castle alone. The castle is taken from the player handed
// in, not kept from an earlier call.
void WatchCastle(const Component& view, std::function<void()> redraw) {
  ModelWatch::On(view).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Castle()}; }, std::move(redraw));
}
template <class List>
auto At(const List& list, int index) {
  // A negative index turns into a huge size_t and fails the same test as one past the end, so both
  // give 0. A soldier type that the list does not reach thus has level 0, no soldiers and no
  // recruiting time.
  const auto at = static_cast<size_t>(index);
  return at < list.size() ? list[at] : 0;
}
// From red to green, as dark as the other figures on paper.
std::string InItsColor(int32_t percent) {
  // The product is computed as int, so it cannot overflow the byte: 255 becomes 765 and then 153.
  // Alpha is passed on unchanged.
  const auto dark = [](uint8_t part) { return static_cast<uint8_t>(part * 3 / 5); };
  const Color color = UIHelper::PopularityColor(percent);
  return text::Format("<color=#{0}>{1}</color>",
                      UIHelper::ToHex({dark(color.r), dark(color.g), dark(color.b), color.a}),
                      percent);
}
std::string PopularityOf(const models::Castle& castle) {
  return text::Format("{0}<color=aside>/{1}</color>", InItsColor(castle.Popularity()),
                      castle.MaxPopularity());
}
// As long as the people could be fonder of their lord.
void HandOutFood() {
  const models::Castle& castle = Player().Castle();
  OpenScreen<PhatChanUI>(castle.Popularity(), castle.MaxPopularity());
}
int LevelOf(int building) {
  return DataHelper::LevelOf(Player().Castle(), building);
}

}  // namespace

// --- The barracks ---

int64_t RecruitEnd(int soldierType) {
  // The moment on the server's clock when recruiting of this type ends, or 0 if the list has no
  // entry for it.
  return At(Player().Castle().RecruitSoldierTime(), soldierType);
}

void SkipRecruiting(int soldierType) {
  const int64_t left = RecruitEnd(soldierType) - ServerNow();
  // Recruiting may have ended before the button was pressed; then there is nothing left to pay
  // for.
  if (left <= 0) return;
  // The price is fixed here for the time then left. It is captured by value, so the request
  // carries the sum the player saw, even if he answers later.
  const int32_t price = DataHelper::CashToSkipUpgradeBuilding(left);
  AskThenRequest({.title = texts::SpeedUpTitle(),
                  .message = texts::SpeedUpQuestion(),
                  .cost = price,
                  .request = [soldierType, price](auto answered) {
                    NET_SkipRecruitSoldier(soldierType, price, answered);
                  }});
}

void OpenRecruiting(int soldierType) {
  // Level 0 means that the soldiers are not learned yet, so the player is offered the research
  // that teaches them in place of the recruiting dialog.
  if (At(Player().Battle().SoldierLevel(), soldierType) == 0) {
    const std::string name = GameAssets::NameOf<tables::SoldierInfo>(soldierType);
    return building_screens::OfferResearch(texts::RecruitKind(text::Lower(name)),
                                           texts::SoldiersNeedResearch(), building_screens::kArmy,
                                           research::TeachesSoldiers(soldierType));
  }
  const auto* barracks =
      tables::BarracksInfo::mapInfo.Find(LevelOf(DataHelper::building::kBarracks));
  // Without a table entry for the barracks' level the dialog still opens, with a range of 0.
  const int64_t range = barracks ? barracks->SoldierProfit : 0;
  OpenScreen<RecruitSoldierUI>(soldierType, range);
}

void BarrackSoldierView::OnCreated() {
  soldierName->SetText(GameAssets::NameOf<tables::SoldierInfo>(soldierType));
  soldierIcon->SetSprite(GameAssets::GetSoldierIcon(soldierType));
  // When the time runs out on screen, this swaps the timer for the button at once, without waiting
  // for new data to call Show.
  recruitTimer->finished.Add(this, [this] {
    timerGroup->SetActive(false);
    objBtnRecruit->SetActive(true);
  });
}

// Level 0 hides the figures, shows the lock and turns the button's text from recruiting to
// learning. The button itself stays, as OpenRecruiting then leads to the research.
void BarrackSoldierView::Show(int64_t num, int level, int dmg, int hp, int64_t recruitTime) {
  soldierNum->SetText(FormatNumber(num));
  figures->SetActive(level > 0);
  soldierLevel->SetText(level > 0 ? StringHelper::FormatLevel(level) : "");
  way->SetText(level > 0 ? texts::RecruitTitle() : texts::Learn());
  soldierDMG->SetText(FormatNumber(dmg));
  soldierHP->SetText(FormatNumber(hp));
  objLocked->SetActive(level == 0);
  // An end that equals the present moment counts as over. Timer and button are shown in turn,
  // never both, and an ended recruiting hands the timer 0 in place of a past moment.
  const bool running = recruitTime > ServerNow();
  timerGroup->SetActive(running);
  objBtnRecruit->SetActive(!running);
  recruitTimer->SetEnd(running ? recruitTime : 0);
}

void BarrackDetailView::OnStart() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) {
        // These are the three lists that Refresh reads by soldier type: numbers, levels and ends
        // of recruiting.
        return ModelWatch::Objects{&player.Game().Soldiers(), &player.Battle().SoldierLevel(),
                                   &player.Castle().RecruitSoldierTime()};
      },
      [this] { Refresh(); });
}

void BarrackDetailView::Refresh() {
  for (const Ref<BarrackSoldierView> cell : soldierCells) {
    // Each cell brings its own soldier type from the template, so the order of the cells is free
    // and need not follow the lists.
    const int type = cell->soldierType;
    const int level = At(Player().Battle().SoldierLevel(), type);
    cell->Show(At(Player().Game().Soldiers(), type), level,
               DataHelper::SoldierDmg(type, level, Player()),
               DataHelper::SoldierHP(type, level, Player()), RecruitEnd(type));
  }
}

// --- The academy and the training ground ---

void MilitaryAcademyDetailView::OnStart() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Game()}; },
      [this] {
        const int32_t morale = Player().Game().NhietHuyet();
        SoldierMorale->SetText(text::Format("{0}<color=aside>/100</color>", InItsColor(morale)));
        // The cast comes before the division, since whole numbers would give 0 for anything below
        // full: a morale of 75 has to become 0.75.
        share->SetValue(static_cast<float>(morale) / kFullMorale);
        train->SetEnableButton(morale < kFullMorale);
      });
}

void MilitaryAcademyDetailView::TrainSoldierMorale() {
  // Morale is read again at the press, not taken from the last redraw. At 100 or more a message
  // answers and no training dialog opens.
  const int32_t morale = Player().Game().NhietHuyet();
  if (morale >= kFullMorale) {
    return ShowMessage(texts::MoraleTitle(), texts::MoraleFull());
  }
  const auto* academy =
      tables::MilitaryAcademyInfo::mapInfo.Find(LevelOf(DataHelper::building::kMilitaryAcademy));
  // An academy level without a table entry gives a range of 0.
  const int64_t range = academy ? academy->NhietHuyetProfit : 0;
  OpenScreen<TrainSoldierMoraleUI>(morale, range);
}

void TrainingGroundDetailView::OnStart() {
  WatchCastle(*this, [this] {
    const models::Castle& castle = Player().Castle();
    // Land that has no data yet counts as 0 and is not read.
    const int64_t land = castle.Land().empty() ? 0 : castle.Land().LandTrainingGroup();
    MaxPeasant->SetText(FormatNumber(DataHelper::TrainingGroundMaxPeasant(castle, land)));
  });
}

// --- The governor's hall ---

void TuongPhuDetailView::OnStart() {
  WatchCastle(*this, [this] { RefreshDetail(); });
}

void TuongPhuDetailView::RefreshDetail() {
  const models::Castle& castle = Player().Castle();
  Pop->SetText(fmt::format("{}/{}", FormatNumber(castle.Pop()), FormatNumber(castle.MaxPop())));
  Popularity->SetText(PopularityOf(castle));
  btnPhatChan->SetActive(castle.Popularity() < castle.MaxPopularity());
  // Those at work are not stored but derived: 500 people with 120 free make 380 workers.
  Workers->SetText(FormatNumber(castle.Pop() - castle.FreePop()));
  FreePop->SetText(FormatNumber(castle.FreePop()));
  // Without profit data the five labels keep what they showed before, while the rest of the view
  // is still redrawn.
  if (const models::Resource& profit = castle.Profit(); !profit.empty()) {
    PopProfit->SetText(FormatNumber(profit.Pop()));
    PeasantProfit->SetText(FormatNumber(profit.Peasant()));
    GoldProfit->SetText(FormatNumber(profit.Gold()));
    FoodProfit->SetText(FormatNumber(profit.Food()));
    StoneProfit->SetText(FormatNumber(profit.HoaCuong()));
  }
  RefreshLand();
}

// What rounding leaves over goes to the waste land, without any to the fields.
void TuongPhuDetailView::RefreshLand() {
  const models::LandType& land = Player().Castle().Land();
  if (land.empty()) return;
  const int64_t total = land.LandTotal();
  const std::pair<Ref<ui::Label>, int64_t> used[] = {{LandFarm, land.LandFarm()},
                                                     {LandWorkshop, land.LandWorkshop()},
                                                     {LandResident, land.LandPresident()},
                                                     {LandTrainingGround, land.LandTrainingGroup()},
                                                     {LandQuarry, land.LandQuarry()}};
  // Whole-number division rounds down, so the shares can add up to less than 100. Without any land
  // the share is 0, which avoids a division by zero.
  const auto percent = [total](int64_t part) { return total > 0 ? part * 100 / total : 0; };
  int64_t rest = 100;
  // All shares have to be taken off before the first label is written, because the fields may need
  // the remainder. With 300 in all, used as 100, 100 and 50, the shares 33, 33 and 16 leave 18.
  for (const auto& [label, part] : used) rest -= percent(part);
  const int64_t waste = land.LandWaste();
  for (const auto& [label, part] : used) {
    // Only without waste do the fields take the remainder. Three uses of 100 out of 300 give 33
    // each, and the 1 left over makes the fields 34. The fields are told apart by their label, not
    // by their place in the list, and a remainder below 0 adds nothing.
    const bool takes_rest = waste <= 0 && label.Get() == LandFarm.Get();
    label->SetText(text::Format("{0} (<color=gain>{1}%</color>)", FormatNumber(part),
                                percent(part) + (takes_rest ? std::max<int64_t>(0, rest) : 0)));
  }
  LandTotal->SetText(FormatNumber(total));
  LandEmpty->SetText(
      waste > 0 ? text::Format("{0} (<color=aside>{1}%</color>)", FormatNumber(waste), rest)
                : "0 (<color=gain>0%</color>)");
}

void TuongPhuDetailView::PhatChan() {
  HandOutFood();
}

// --- The temple ---

void TempleDetailView::OnStart() {
  WatchCastle(*this, [this] {
    const models::Castle& castle = Player().Castle();
    Popularity->SetText(PopularityOf(castle));
    // A maximum of 0 is replaced by 1, so the bar gets a number and not the result of a division
    // by zero.
    share->SetValue(static_cast<float>(castle.Popularity()) /
                    static_cast<float>(std::max(1, castle.MaxPopularity())));
    btnPhatChan->SetActive(castle.Popularity() < castle.MaxPopularity());
  });
}

void TempleDetailView::PhatChan() {
  HandOutFood();
}

// --- Houses ---

void HouseDetailView::OnStart() {
  WatchCastle(*this, [this] {
    const models::Castle& castle = Player().Castle();
    Pop->SetText(FormatNumber(castle.Pop()));
    MaxPop->SetText(FormatNumber(castle.MaxPop()));
    // The group with the offer is shown only while people are waiting to be taken in; the text
    // below is set either way.
    supportGroup->SetActive(castle.PopSupport() > 0);
    supportPop->SetText(texts::SupportPeople(
        text::Format("<color=gain>{0}</color>", FormatNumberDecimal(castle.PopSupport()))));
  });
}

void HouseDetailView::TakePopSupport() {
  // No answer is handled here: once the castle changes, the watch from OnStart redraws the numbers
  // and the group.
  NET_TakePopSupport();
}

// --- The lab ---

void LabDetailView::OnStart() {
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Activity()}; },
      [this] { ShowResearches(researchSlots); });
}

void LabDetailView::ShowResearch(int type) {
  // The namespace is needed, since the bare name would find this method and call it again without
  // end.
  building_screens::ShowResearch(type);
}

// --- The warehouses ---

void WarehouseDetailView::OnStart() {
  WatchCastle(*this, [this] {
    // One view serves both stores, and `safe` from the template picks whose capacity is shown.
    const int64_t capacity = DataHelper::CapacityOf(safe ? DataHelper::Capacity::HiddenWarehouseSafe
                                                         : DataHelper::Capacity::Warehouse,
                                                    Player().Castle(), Player())
                                 .total;
    // Gold and food may each fill the whole capacity, while the limits for stone and for arms are
    // derived from it by their own rules.
    for (const Ref<ui::Label>& goods : {goldMax, foodMax}) goods->SetText(FormatNumber(capacity));
    stoneMax->SetText(FormatNumber(DataHelper::WarehouseCapacityStone(capacity)));
    for (const Ref<ui::Label>& arms : {shieldMax, bowMax, horseMax, elephantMax, swordMax}) {
      arms->SetText(FormatNumber(DataHelper::WarehouseCapacityEquipment(capacity)));
    }
  });
}

// --- The spies ---

void SpyCenterDetailView::OnStart() {
  WatchCastle(*this, [this] {
    const int64_t points =
        DataHelper::CapacityOf(DataHelper::Capacity::SpyPoints, Player().Castle(), Player()).total;
    // Kept in the view, so that ShowInfo can mark the same level in the list that is shown here.
    // The points give the level, not the building's own level.
    currentLevel = DataHelper::SpyPointLevel(static_cast<int32_t>(points));
    Level->SetText(texts::SpyLevel(currentLevel));
    Effect->SetText(GameAssets::GetLocalizeText(
        tables::SpyCenterLevelInfo::mapInfo.OrUnknown(currentLevel).Des));
  });
}

void SpyCenterDetailView::ShowInfo() {
  OpenScreen<SpyCenterBenefitUI>(currentLevel);
}

void SpyBenefitCell::Show(int level, bool current, bool isLast) {
  const tables::SpyCenterLevelInfo& info = tables::SpyCenterLevelInfo::mapInfo.OrUnknown(level);
  objBgCurrent->SetActive(current);
  // The line separates a row from the next one, so the last row goes without it.
  line->SetActive(!isLast);
  Level->SetText(text::Format("<color=note>{0}</color>\n(<b>{1}</b>)",
                              StringHelper::FormatLevel(level), FormatNumberDecimal(info.Point)));
  Description->SetText(GameAssets::GetLocalizeText(info.Des));
}

void SpyCenterBenefitUI::Show(int level) {
  // The number of entries serves as the highest level, so the table has to number its levels from
  // 1 without gaps.
  const int last = static_cast<int>(tables::SpyCenterLevelInfo::mapInfo.size());
  // `row` is the level itself, as the list below holds levels and not positions. Both numbers are
  // captured by value because cells can be filled after Show has returned.
  rows_.Bind(*m_tableView, *rowTemplate, [level, last](SpyBenefitCell& cell, int row) {
    cell.Show(row, row == level, row == last);
  });
  // Measures each description on the template's own label, whose text is overwritten for it. A
  // text 90 high gives a row of 120, while one of 40 would give 70 and is raised to 80.
  rows_.height = [this](int row) {
    constexpr float kLeast = 80, kAround = 30;
    ui::Label& sample = *rowTemplate->Description;
    sample.SetText(
        GameAssets::GetLocalizeText(tables::SpyCenterLevelInfo::mapInfo.OrUnknown(row).Des));
    const float width = sample.GetObject().Place().Width();
    return std::max(kLeast, sample.PreferredHeight(width) + kAround);
  };
  std::vector<int> levels(static_cast<size_t>(last));
  // Fills in 1, 2, 3 up to `last`. The cells and the height are set up before this list is shown,
  // since the rows depend on both.
  std::iota(levels.begin(), levels.end(), 1);
  rows_.Show(std::move(levels));
}
