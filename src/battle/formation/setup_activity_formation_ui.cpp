#include "battle/formation/setup_activity_formation_ui.h"

#include <set>
#include <utility>

#include "data/player/player_model.h"
#include "data/rules/army.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/battle.h"
#include "models/heroes.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "tables/rules.h"
#include "texts/battle.h"
#include "texts/wars.h"

UI_BIND(SetupActivityFormationUI, title, totalPower)

using namespace DataHelper::troop;

namespace {

battle::Soldiers Plenty() {
  constexpr int64_t kPlenty = 900'000;
  return battle::UnlockedSoldiers([](int32_t) { return kPlenty; });
}

using Kinds = std::map<int32_t, int32_t>;
Kinds KindsByLeader(const ForceData& force) {
  Kinds kinds;
  for (const auto& [role, troop] : force) {
    if (troop[kLeaderId] > 0 && troop[kDeployedSoldiers] > 0) {
      kinds[troop[kLeaderId]] = troop[kSoldierType];
    }
  }
  return kinds;
}

// By name, while they are few.
std::string Told(const std::vector<int32_t>& heroes) {
  constexpr size_t kFew = 2;
  if (heroes.size() > kFew) return texts::SoManyHeroes(heroes.size());
  std::string names;
  for (const int32_t hero : heroes) {
    names += (names.empty() ? "" : ", ") + text::Format("<b>{0}</b>", UIHelper::HeroName(hero));
  }
  return names;
}

// How much stronger it would be, and by what: free places, other heroes, other soldiers.
std::string WhyStronger(const ForceData& force, const ForceData& stronger) {
  const Kinds was = KindsByLeader(force), will = KindsByLeader(stronger);
  std::vector<int32_t> come, go;
  std::map<int32_t, std::vector<int32_t>> change;  // by their new kind
  for (const auto& [hero, kind] : will) {
    const auto before = was.find(hero);
    if (before == was.end()) {
      come.push_back(hero);
    } else if (before->second != kind) {
      change[kind].push_back(hero);
    }
  }
  for (const auto& [hero, kind] : was) {
    if (!will.contains(hero)) go.push_back(hero);
  }
  std::string reasons;
  const auto add = [&reasons](const std::string& reason) { reasons += "\n" + reason; };
  if (will.size() > was.size()) add(texts::ForcePlacesFree(will.size() - was.size()));
  if (!go.empty()) add(texts::ForceBetterHeroes(Told(come), Told(go)));
  for (const auto& [kind, heroes] : change) {
    add(texts::ForceBetterSoldiers(Told(heroes),
                                   text::Lower(GameAssets::NameOf<tables::SoldierInfo>(kind))));
  }
  const double worth = battle::WorthOf(force);
  if (worth <= 0) return texts::ForceWeak() + reasons;
  const auto percent = static_cast<int64_t>((battle::WorthOf(stronger) / worth - 1) * 100);
  return texts::ForceWeakBy(StringHelper::FormatNumberDecimal(percent)) + reasons;
}

}  // namespace

battle::Heroes ISetupActivityFormationDataSource::GetListHeroes() {
  return Player().Heroes().Heroes_().Values();
}

battle::Soldiers ISetupActivityFormationDataSource::GetSoldiers() {
  return Plenty();
}

std::string ISetupActivityFormationDataSource::BeforeItGoes() {
  return "";
}

ForceData ISetupActivityFormationDataSource::AsItGoes() {
  return battle::Filled(DataHelper::RecordsOf(GetForcesData()), GetSoldiers());
}

std::string ISetupActivityFormationDataSource::ForcesAction() {
  return HasRoom() ? texts::MoreSoldiers() : texts::WarForceTitle();
}

bool ISetupActivityFormationDataSource::HasRoom() {
  return DataHelper::HasRoomForSoldiers(DataHelper::RecordsOf(GetForcesData()), GetListHeroes());
}

void ISetupActivityFormationDataSource::FillSoldiers(OnSuccess sent) {
  ForceData force = DataHelper::RecordsOf(GetForcesData());
  battle::Soldiers free = Plenty();
  for (auto& [role, troop] : force) {
    const int32_t type = troop[kSoldierType];
    const models::Hero* leader = army::GetHero(troop[kLeaderId]);
    if (type <= 0 || troop[kRole] < 0 || leader == nullptr) continue;
    const int64_t count = std::min<int64_t>(DataHelper::SoldiersLedBy(*leader, type), free[type]);
    troop[kDeployedSoldiers] = static_cast<int32_t>(count);
    free[type] -= count;
  }
  SendForce(force, std::move(sent));
}

void ISetupActivityFormationDataSource::OfferSoldiers(const Watched& event,
                                                      std::function<void()> on) {
  if (!HasRoom()) {
    if (on) on();
    return;
  }
  const ForceData force = DataHelper::RecordsOf(GetForcesData());
  const std::string count = StringHelper::FormatNumberDecimal(DataHelper::NumDeploySoldiers(force));
  const std::string most =
      StringHelper::FormatNumberDecimal(DataHelper::NumMaxDeploySoldiers(force, GetListHeroes()));
  Question question{.title = texts::MoreSoldiers(),
                    .message = texts::EventForceShort(count, most),
                    .yes = texts::MoreSoldiers(),
                    .no = texts::FormationLeaveSo()};
  if (on) {
    question.has_no = false;
    question.other = texts::FormationLeaveSo();
    question.otherwise = on;
  }
  Ask(std::move(question), WhileAlive(&event, [this, on = std::move(on)] {
        FillSoldiers([on](bool success) {
          if (success && on) on();
        });
      }));
}

void ISetupActivityFormationDataSource::OfferStronger(const Watched& event,
                                                      std::function<void()> on) {
  constexpr double kMatters = 1.1;
  // What he has seen of each army that he left so, for whichever event.
  static std::set<std::pair<Kinds, Kinds>> left_so;
  const ForceData goes = AsItGoes();
  const std::optional<ForceData> stronger = battle::Stronger(goes, GetListHeroes(), GetSoldiers());
  if (!stronger || battle::WorthOf(*stronger) < battle::WorthOf(goes) * kMatters) return on();
  const std::pair offer(KindsByLeader(goes), KindsByLeader(*stronger));
  if (left_so.contains(offer)) return on();
  std::string words = WhyStronger(goes, *stronger);
  if (const std::string more = BeforeItGoes(); !more.empty()) words += "\n" + more;
  Ask({.title = ForceTitle(),
       .message = words,
       .yes = texts::FormationAuto(),
       .has_no = false,
       .other = texts::FormationLeaveSo(),
       .otherwise = WhileAlive(&event,
                               [offer, on] {
                                 left_so.insert(offer);
                                 on();
                               })},
      WhileAlive(&event, [this, on, stronger] {
        SendForce(*stronger, [on](bool success) {
          if (success) on();
        });
      }));
}

void SetupActivityFormationUI::Show(ISetupActivityFormationDataSource& dataSource) {
  _dataSource = &dataSource;
  title->SetText(dataSource.ForceTitle());
  formationView->Init(*this, false);
  RefreshBattle();
}

void SetupActivityFormationUI::OnUIStart() {
  ForceScreen::OnUIStart();
  ModelWatch::On(*this).Watch(
      [](PlayerModel& player) { return ModelWatch::Objects{&player.Battle()}; },
      [this] {
        if (_dataSource) RefreshBattle();
      });
}

void SetupActivityFormationUI::RefreshBattle() {
  formationView->RefreshFormation();
  const ForceData force = GetForcesDataList().front();
  ShowOverview(force, DataHelper::NumMaxDeploySoldiers(force, GetListHeroes()));
  totalPower->SetText(StringHelper::FormatNumberDecimal(_dataSource->Power()));
}

battle::Soldiers SetupActivityFormationUI::GetTotalSoldiers() {
  return Plenty();
}

std::vector<ForceData> SetupActivityFormationUI::GetForcesDataList() {
  ForceData force;
  for (const auto& [role, troop] : _dataSource->GetForcesData()) {
    if (const auto copy = GetTroop(role)) force[role] = *copy;
  }
  return {force};
}

std::optional<battle::Troop> SetupActivityFormationUI::GetTroop(int roleId) {
  const models::FormationTroop* from = _dataSource->GetForcesData().Find(roleId);
  if (from == nullptr || from->empty()) return std::nullopt;
  return DataHelper::RecordOf(*from);
}

void SetupActivityFormationUI::AutoFillSoldierMax() {
  _dataSource->FillSoldiers([](bool) {});
}

void SetupActivityFormationUI::Submit(const std::vector<ForceData>& data, int forceIndex,
                                      std::function<void(bool)> onSuccess) {
  _dataSource->SendForce(data[static_cast<size_t>(forceIndex)], std::move(onSuccess));
}
