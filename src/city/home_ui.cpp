/*
 * Runs the home screen: draws the castle, the player's details, timers and signs, and keeps them
 * in step with the player's data. OnUIStart draws everything once, then Listen ties groups of
 * model objects to the methods that redraw them. OnUISecond repeats what depends on the clock, and
 * OnUIActive catches up after another screen was in front. FitCastle keeps the same spot of the
 * city in view when the screen changes, and RefreshBuilding decides for each building on its
 * scaffold, which comes from a shared pool, and on its upgrade mark.
 */
#include "city/home_ui.h"

#include <algorithm>

#include "calls/city.h"
#include "city/building_screens.h"
#include "city/building_views.h"
#include "city/work_slots.h"
#include "data/player/chat_store.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/heroes.h"
#include "data/rules/notices.h"
#include "data/rules/offers.h"
#include "data/rules/resources.h"
#include "data/rules/stock.h"
#include "data/rules/vip.h"
#include "data/sprites.h"
#include "framework/common_ui/game_ui.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/kit/center_on.h"
#include "framework/kit/copy_id.h"
#include "framework/kit/model_watch.h"
#include "framework/kit/running_number.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "platform/core/clock.h"
#include "platform/ui/canvas.h"
#include "platform/ui/layout.h"
#include "platform/ui/screen.h"
#include "session/quest_guide.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "wars/binhloan/binh_loan_inform_boss_ui.h"

UI_BIND(CastleBuilding, buildingName, locked, upgrade)
UI_BIND(HomeUI, serverTime, playerName, playerId, playerLevel, vipLevel, TalentBg, playerAvatar,
        playerGloryBar, vipIcon, scrollRect, backgroundWorld, listBuildings, upgradingIcon,
        ResourcesView, upgradeSlots, researchSlots, arenaTimer, tdcTimer, coloaTimer, tdcViewTimer,
        coloaViewTimer, binhloanTimer, RootEventIcons, eventIcon, objTimeLimitSaleOffGroup,
        timerTimeLimitSaleOff, percentSaleOff, numberRun, lettersWait, objNotifyMailBox,
        objNotifyFriends, objNotifyRecruit, objNotifyGuild, objNotifyJackpot, objNotifyRewards,
        objNotiCampaignReward, objNotiSoldiers, objNotifyQuest, festivals, more, objNotifyFestivals,
        objNotifyMore, festivalShelf, tutorialQuest, latestChat, ShowBuilding, CopyPlayerId,
        ShowEventIcon, ShowTutorialQuest)

using namespace DataHelper;

namespace {

constexpr float kFocusSeconds = 0.3f;

std::string BuildingName(int buildingId) {
  return GameAssets::NameOf<tables::BuildingInfo>(buildingId);
}

}  // namespace

void CastleBuilding::OnCreated() {
  TouchArea::OnCreated();
  // What belongs to the building is decided by Contains, so its picture must not take the pointer
  // itself.
  Button().Picture().SetTakesPointer(false);
}

// A name belongs to its building alone, also where it lies on the picture of another.
bool CastleBuilding::IsOnName(Vec2 world) const {
  const Object& plate = *buildingName->GetObject().Parent();
  // A name that is faded out has no alpha and takes no touch. The point comes in world
  // coordinates, so that a neighbour can ask about it as well.
  return plate.Get<ui::CanvasGroup>()->alpha > 0 &&
         plate.Place().LocalRect().Contains(plate.Place().FromWorld(world));
}

// The order matters: the building's own name wins even outside its shape, then the shape is
// tested, and last the names of the others may still claim the point.
bool CastleBuilding::Contains(Vec2 point) const {
  const Vec2 world = GetObject().Place().ToWorld() * point;
  if (IsOnName(world)) return true;
  const Rect rect = GetObject().Place().LocalRect();
  const Vec2 away = point - rect.Center();
  // Dividing by the sides turns the ellipse within the rectangle into a circle of radius 0.5. At
  // 200 by 100, a point 80 across and 40 down from the centre gives (0.4, 0.4), a length of 0.57,
  // and lies outside, though it is within the rectangle.
  if (Vec2{away.x / rect.w, away.y / rect.h}.Length() >= 0.5f) return false;
  return std::ranges::none_of(GetObject().Parent()->Children(),
                              [&](const std::unique_ptr<Object>& other) {
                                const auto* building = other->Get<CastleBuilding>();
                                // The building finds itself among the children too; that changes
                                // nothing, since its own name was ruled out above.
                                return building != nullptr && building->IsOnName(world);
                              });
}

// --- How it lives ---

void HomeUI::OnUIStart() {
  // The bound scaffold is both the first in the pool and the pattern for clones. It has to lie
  // there before the buildings are first drawn, as they take from the pool.
  upgradingIcons = {upgradingIcon};
  FitCastle();
  backgroundWorld->SetSeason(Player().Game().Season());
  ShowServerTime();
  RefreshPlayerInfo();
  ResourcesView->Show();
  RefreshResearchSlots();
  RefreshUpgradeSlots();
  RefreshVip();
  RefreshUnlockedBuildings();
  RefreshLevel();
  RefreshActivityTimers();
  FetchCoLoaToWatch();
  UpdateNotifyRewards();
  RefreshTimerSaleOffChest();
  RefreshBigCash();
  UpdateNotices();
  UpdateLatestChat();
  // RefreshBigCash passes this flag on to its number. It is set after the first round, so that
  // later changes can be told from the first drawing.
  initialized = true;
  for (const Ref<ui::Toggle>& shelf : {festivals, more}) {
    // The shelf is captured by value, because the list that the loop runs over is gone when the
    // toggle is used.
    shelf->chosen.Add(this, [shelf] {
      shelf->GetObject().SetSiblingIndex(-1);  // over all else, also what the guide points at
      if (QuestGuide::Instance().IsPlayingTutorial()) QuestGuide::Instance().EndTutorial();
    });
  }
  Listen();
}

// What is redrawn when the server changes something.
void HomeUI::Listen() {
  using models::Activity, models::Castle, models::Game, models::Index;
  using Objects = ModelWatch::Objects;
  // Each watch names its objects and what to redraw; a list of keys narrows it to those fields.
  // Whatever is newly drawn from the model needs its object here, or it stays as first drawn.
  ModelWatch& watch = ModelWatch::On(*this);
  watch.Also(
      [](PlayerState& player) {
        return Objects{{&player.Index(), {Index::KEY_WARLORD, Index::KEY_USER_NAME}}};
      },
      [this] { RefreshPlayerInfo(); });
  watch.Also([](PlayerState& player) { return Objects{{&player.Game(), {Game::KEY_SEASON}}}; },
             [this] { backgroundWorld->SetSeason(Player().Game().Season()); });
  watch.Also([](PlayerState& player) { return Objects{&player.Game().Vip()}; },
             [this] { RefreshVip(); });
  watch.Also([](PlayerState& player) { return Objects{&player.Game(), &player.Castle()}; },
             [this] {
               // This ends in RefreshUpgradeBuildings, so levels, scaffolds and upgrade marks are
               // redrawn along with the locks.
               RefreshUnlockedBuildings();
               RefreshLevel();
             });
  watch.Also(
      [](PlayerState& player) {
        return Objects{{&player.Activity(),
                        {Activity::KEY_RESEARCH_SLOT_NUM, Activity::KEY_RESEARCHED,
                         Activity::KEY_RESEARCHING}}};
      },
      [this] { RefreshResearchSlots(); });
  watch.Also(
      [](PlayerState& player) {
        return Objects{{&player.Castle(), {Castle::KEY_NUM_UPGRADE_SLOT, Castle::KEY_BUILDINGS}}};
      },
      [this] { RefreshUpgradeSlots(); });
  watch.Also([](PlayerState& player) { return Objects{&player.Activity()}; },
             [this] {
               UpdateNotifyRewards();
               RefreshTimerSaleOffChest();
             });
  watch.Also([](PlayerState& player) { return Objects{&player.Activity().Jackpot()}; },
             [this] { RefreshBigCash(); });
  watch.Also(
      [](PlayerState& player) {
        // What feeds the dots is spread over many objects. A change in one works all dots out
        // again, so no rule has to say which object it hangs on.
        return Objects{&player.Activity(),      &player.Activity().Summon(),
                       &player.Castle(),        &player.Inventory(),
                       &player.Inbox(),         &player.Msg(),
                       &player.Communication(), &player.GuildData()};
      },
      [this] { UpdateNotices(); });
  // Chat and the guide report through events of their own and not through the watch.
  Player().Chat().chat_content_updated.Add(this,
                                           [this](const std::string&) { UpdateLatestChat(); });
  QuestGuide::evtPlayingTutorialStatus().Add(this, [this] { UpdateNotifyQuest(); });
}

void HomeUI::OnUIRefresh() {
  // A static flag, shared with the boss notice. Setting it at each refresh makes it follow the two
  // shelves, however they were opened or closed.
  BinhLoanInformBossUI::seal_gives_way = festivals->IsOn() || more->IsOn();
  GameUI::Instance().CheckShowExitGame();
}

void HomeUI::OnUISecond() {
  ShowServerTime();
  ResourcesView->RefreshTurns();
  RefreshActivityTimers();
  RefreshTimerSaleOffChest();
}

void HomeUI::OnUIDeactive() {
  needRunTimer = true;
  more->SetOn(false);  // the festivals stay: one is visited after the other
  // Scrolling comes back at the end of OnUIActive, which gets that far only with `needRunTimer`
  // set; so the flag and this belong together.
  scrollRect->SetEnabled(false);
}

void HomeUI::OnUIActive() {
  AskForBoss();
  // Reads and clears the flag in one step: the catching up runs once for each time the screen was
  // left, and otherwise just the boss is asked for.
  if (!std::exchange(needRunTimer, false)) return;
  OnUISecond();
  FetchCoLoaToWatch();
  RefreshVip();
  UpdateNotifyRewards();
  UpdateNotices();
  scrollRect->SetEnabled(true);
}

bool HomeUI::OnBackKey() {
  for (const Ref<ui::Toggle>& shelf : {festivals, more}) {
    // One press closes one shelf, the festivals first. With both closed the key goes on to the
    // controller's own handling.
    if (!shelf->IsOn()) continue;
    shelf->SetOn(false);
    return true;
  }
  return UIController::OnBackKey();
}

// --- The castle ---

// The screen may have been turned or folded, or its notch be on the other side.
void HomeUI::FitCastle() {
  const Vec2 view = ui::Screen::Instance().units;
  Transform& place = scrollRect->GetObject().Place();
  // With the same view and the city still in its place, only the player's scrolling is left to
  // note. A distance below 1 counts as in place, so that rounding doesn't start a new fit.
  if (view == view_ && place.WorldPosition().Length() < 1) {
    // Where the player has moved to. The edge of another screen doesn't count: folded back, the
    // city is seen as it was before.
    if (scrollRect->Offset() == fitted_) return;
    fitted_ = scrollRect->Offset();
    // The middle is kept in the city's own units, free of scale. An offset of 300 in a view of
    // 1000 at scale 2 gives (300 + 500) / 2 = 400; in a view of 800 at scale 1.5 that becomes the
    // offset 400 * 1.5 - 400 = 200.
    middle_ = (fitted_ + view / 2) / backgroundWorld->Scale();
    return;
  }
  // Behind notches too, but not wider: every corner of the city can be brought into view.
  place.SetSize(view);
  place.SetWorldPosition({0, 0});
  view_ = view;
  // The shelf takes its height and its middle from the screen, so it has to be fitted again too.
  FitFestivals();
  // Comes before Room and Scale are read, since both must answer for the new view.
  backgroundWorld->Cover(view);
  const Vec2 room = scrollRect->Room();
  const Vec2 offset = middle_ * backgroundWorld->Scale() - view / 2;
  // Near an edge the old middle can't always be the centre of another view; the clamp keeps the
  // offset within the room there is.
  scrollRect->SetOffset({std::clamp(offset.x, 0.0f, room.x), std::clamp(offset.y, 0.0f, room.y)});
  // The clamped offset is noted so that the next call doesn't take it for a move by the player;
  // `middle_` stays as it was.
  fitted_ = scrollRect->Offset();
}

Object* HomeUI::GetBuildingObject(int buildingId) const {
  // Ids start at 1, the list at 0. The range isn't tested, so an id must lie between 1 and
  // Count(); null comes back for a place without a building.
  const Ref<CastleBuilding> building = listBuildings[buildingId - 1];
  return building ? &building->GetObject() : nullptr;
}

void HomeUI::FocusBuilding(int buildingId) {
  const Object* building = GetBuildingObject(buildingId);
  if (building == nullptr) return;
  // An earlier ride and the scrolling's own motion would go on setting the offset, against the new
  // ride, so both end first.
  focus_.Stop();
  scrollRect->Stop();
  // Where a building has a part of this name, that is centred in place of the building's own
  // object.
  const Object* whole = building->FindBelow("whole");
  focus_ = StartTask(PlayFocus(OffsetToCenter(*scrollRect, whole ? *whole : *building)));
}

Task HomeUI::PlayFocus(Vec2 to) {
  ActionEaseInverval ease(kFocusSeconds, TweenFunc::Circ_EaseOut);
  const Vec2 from = scrollRect->Offset();
  while (!ease.IsFinished()) {
    const float part = std::clamp(ease.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    // Reckoned from the start each time, so rounding doesn't add up and a part of 1 ends at `to`.
    // From 100 to 500, a part of 0.25 gives 200.
    scrollRect->SetOffset(from + (to - from) * part);
    co_await NextFrame();
  }
}

void HomeUI::ShowBuilding(int buildingId) {
  building_screens::VisitBuilding(buildingId);
}

void HomeUI::RefreshUnlockedBuildings() {
  for (int id = 1; id <= listBuildings.Count(); ++id) {
    const CastleBuilding& building = *listBuildings[id - 1];
    const bool locked = !IsBuildingUnlocked(id, Player());
    // The lock sign is optional, hence the test; the material marks a locked building even without
    // it.
    if (building.locked) building.locked->SetActive(locked);
    if (locked) {
      building.Button().Picture().SetMaterial(GameAssets::Instance().CastleLockedMaterial);
    } else {
      building.Button().Picture().ClearMaterial();
    }
  }
  RefreshUpgradeBuildings();
}

void HomeUI::RefreshUpgradeBuildings() {
  // Asked once for the whole round, because a free slot isn't tied to a building.
  const bool free = DataHelper::AvailableUpgradeSlot() > 0;
  for (int id = 1; id <= listBuildings.Count(); ++id) RefreshBuilding(id, free);
}

void HomeUI::RefreshBuilding(int buildingId, bool free_slot) {
  CastleBuilding& shown = *listBuildings[buildingId - 1];
  const models::Castle& castle = Player().Castle();
  const models::Building* building = castle.Buildings().Find(buildingId);
  const int level = building ? building->Level() : 0;
  // An upgrade runs while its goal lies above the level reached, as with level 3 and a goal of 4.
  // A building that the castle doesn't have yet counts as level 0 and not upgrading.
  const bool upgrading = building && level < building->UpgradingLevel();
  ShowUpgrading(shown, upgrading);

  bool grows = false, affordable = false;
  // The price is worked out only where an upgrade could begin now: none under way, a slot free,
  // the building unlocked.
  if (!upgrading && free_slot && IsBuildingUnlocked(buildingId, Player())) {
    const auto upgrade = building_screens::CalculateUpgradeBuildingData(castle, buildingId);
    // The result may be empty, so it is tested before its rank. Lack of means doesn't hide the
    // mark; it only changes the picture.
    grows = upgrade && upgrade->HasRank();
    affordable = grows && upgrade->CanPay();
  }
  shown.upgrade->SetShown(grows);
  if (grows) shown.upgrade->SetSprite(affordable ? "icon_upgrage" : "icon_upgrage_non");
  shown.buildingName->SetText(text::Format("{0} <color=gold-light>{1}</color>",
                                           BuildingName(buildingId),
                                           StringHelper::FormatLevel(level)));
}

// Scaffolds are few: they wait in `upgradingIcons` until somebody builds again.
void HomeUI::ShowUpgrading(CastleBuilding& building, bool upgrading) {
  // Buildings are refreshed often. Without this test a building under work would take another
  // scaffold each time and lose hold of the first.
  if (upgrading == static_cast<bool>(building.upgradingIcon)) return;
  if (!upgrading) {
    building.upgradingIcon->SetActive(false);
    building.upgradingIcon->SetParent(*building.GetObject().Parent());
    // Leaves null in the building, which the test at the top reads as having no scaffold.
    upgradingIcons.push_back(std::exchange(building.upgradingIcon, nullptr));
    return;
  }
  Object& place = building.GetObject();
  if (upgradingIcons.empty()) {
    // The pattern itself may be standing at another building just now; the clone goes straight
    // under this one.
    building.upgradingIcon = &upgradingIcon->Clone(place);
  } else {
    building.upgradingIcon = upgradingIcons.back();
    upgradingIcons.pop_back();
    building.upgradingIcon->SetParent(place);
  }
  // From here on a clone and a used scaffold are treated alike, so nothing remains of the size or
  // place it had elsewhere.
  Object& icon = *building.upgradingIcon;
  icon.SetActive(true);
  icon.SetSiblingIndex(0);  // under the marks and the name
  icon.Place().SetAnchors(place.Place().Pivot(), place.Place().Pivot());
  icon.Place().SetAnchoredPosition({0, 0});
  // Fitted to the building's width: a scaffold 150 wide gets the scale 2 at a building 300 wide.
  icon.Place().SetScale(place.Place().Width() / icon.Place().Width());
}

// --- Who the player is ---

void HomeUI::RefreshPlayerInfo() {
  const models::Index& index = Player().Index();
  playerName->SetText(index.UserName());
  playerId->SetText(text::Format("({0})", index.UserId()));
  const tables::HeroInfo* warlord = tables::HeroInfo::mapInfo.Find(index.Warlord());
  // Name and id are already written; for a warlord missing from the table the old picture stays.
  if (warlord == nullptr) return;
  TalentBg->SetSprite(GameAssets::GetHeroTalentBg(warlord->Talent));
  playerAvatar->SetSprite(GameAssets::GetHeroAvatar(index.Warlord()));
}

void HomeUI::RefreshLevel() {
  const models::Game& game = Player().Game();
  const auto& titles = tables::WarlordTitleInfo::mapInfo;
  const tables::WarlordTitleInfo* title = titles.Find(game.Level());
  if (title == nullptr) return;
  playerLevel->SetText(
      text::Format("{0} ({1})", GameAssets::GetLocalizeText(title->Name), game.Level()));
  const tables::WarlordTitleInfo* next =
      game.Level() < kTopLordLevel ? titles.Find(game.Level() + 1) : nullptr;
  // At the top level, or without a next title, the span is 0 and the bar is shown full, which also
  // avoids dividing by zero. Between titles at 1000 and 3000, a glory of 1500 fills 500 / 2000, a
  // quarter.
  const int span = next ? next->NeedGlory - title->NeedGlory : 0;
  ShowPart(*playerGloryBar, span <= 0
                                ? 1
                                : static_cast<float>(int64_t{game.Glory()} - title->NeedGlory) /
                                      static_cast<float>(span));
}

void HomeUI::RefreshVip() {
  const models::Vip& vip = Player().Game().Vip();
  const int level = vip::VipLevel();
  // Sent in 32 bits; without a sign they last until 2106.
  const bool active = !vip.empty() && static_cast<uint32_t>(vip.ExpireAt()) > ServerNow();
  vipIcon->SetSprite(GameAssets::GetVIpSprite(level));
  // A VIP that has run out still shows its level, but with a grey icon and duller text.
  SetGrey(*vipIcon, !active);
  vipLevel->SetText(
      UIHelper::Colored(active ? "gold-light" : "stone-light", fmt::format("VIP {}", level)));
}

void HomeUI::ShowServerTime() {
  serverTime->SetText(text::Format("{0}:{1:00}:{2:00}", server_clock::Hour(),
                                   server_clock::Minute(), server_clock::Second()));
}

void HomeUI::CopyPlayerId() {
  ::CopyPlayerId(Player().Index().UserId(), *playerId);
}

// --- Builders and scholars ---

void HomeUI::RefreshUpgradeSlots() {
  ShowBuilders(upgradeSlots);
  // Builders and scholars share the room for names, so a change in one row can cut or free the
  // names in the other. Both are therefore arranged again.
  ArrangeSlots();
}

void HomeUI::RefreshResearchSlots() {
  ShowResearches(researchSlots);
  ArrangeSlots();
}

// Who works has a name and a countdown. The idle share a place, which says how many they are. Where
// there is no room for all names beside each other, long ones are cut.
void HomeUI::ArrangeSlots() {
  constexpr float kRoom = 640, kShortName = 160;  // for all names, for each of four
  constexpr ui::Padding kBusy{.left = 6}, kIdle{.left = 6, .right = 6};
  // Asks for the timer's own switch and not whether it is visible: its parent is switched off
  // below for those who don't work, and would otherwise keep them from coming back.
  const auto works = [](const WorkSlot& slot) { return slot.timer->GetObject().IsActiveSelf(); };
  float names = 0;
  const auto measure = [&](const auto& slots) {
    for (const auto& slot : slots) {
      if (works(*slot)) names += slot->workName->PreferredWidth();
    }
  };
  // Both rows are added up before either is arranged, since the limit holds for them together.
  measure(upgradeSlots);
  measure(researchSlots);
  const auto arrange = [&](const auto& slots) {
    const auto idle = [&slots](int i) {
      // A place beyond either end counts as not idle, so the first and last slot need no case of
      // their own.
      return i >= 0 && i < slots.Count() && slots[i]->Shown() == WorkSlot::State::Idle;
    };
    for (int i = 0; i < slots.Count(); ++i) {
      const bool busy = works(*slots[i]);
      // Of idle neighbours the first stays. With busy, idle, idle, the second is shown with "both"
      // switched on, and the third is hidden because the one before it is idle.
      slots[i]->GetObject().SetActive(!idle(i) || !idle(i - 1));
      Object& words = *slots[i]->timer->GetObject().Parent();
      words.SetActive(busy);
      words.Parent()->FindChild("both")->SetActive(idle(i) && idle(i + 1));
      words.Parent()->Get<ui::LayoutGroup>()->SetPadding(busy ? kBusy : kIdle);
      LayoutWish wish = words.Place().Wish();
      // Names of 200, 150, 180 and 170 make 700, more than the 640 there is, so each gets a fixed
      // 160, and four of those fit exactly. Up to 640 each is as wide as its text.
      wish.width = names > kRoom ? LayoutWish::Side::Fixed : LayoutWish::Side::Content;
      wish.size.x = kShortName;
      words.Place().SetWish(wish);
    }
  };
  arrange(upgradeSlots);
  arrange(researchSlots);
}
