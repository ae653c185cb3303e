/*
 * Shows one castle of the campaign with its forces and chests, and a list to choose among the
 * castles reached and the one ahead. RefreshList rebuilds the list when the campaign changes and
 * ends in ShowCastleDetail, where a tap on a row leads as well. That first picks one of the camps
 * made in OnCreated, then puts marks, chests and names on it, and this order matters because the
 * later steps work on currentCamp. Taps in a camp come back through its callbacks and open the
 * dialogs for forces and chests.
 */
#include "wars/campaign/pve_battle_ui.h"

#include <algorithm>

#include "calls/fights.h"
#include "data/player/player.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/kit/center_on.h"
#include "framework/kit/fade_at_edge.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "messages/fights.h"
#include "models/activity.h"
#include "models/city.h"
#include "platform/core/while_alive.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "platform/view/templates.h"
#include "session/requests/fights.h"
#include "session/tutorial_targets.h"
#include "tables/battles.h"
#include "wars/campaign/campaign_dialogs.h"

UI_BIND(PvEBattleCamp, map, castle, Forces, Chests, Enemies, ready, AttackForce, ShowChest)
UI_BIND(PvEBattleCell, background, castle, Name, beaten, road, objNoti)
UI_BIND(PvEBattleUI, Name, land, background, m_tableView, m_cellTemplate, fightingMark, call,
        finishedMark, middle, beyond, SelectCastleCell, LookOn, Close)

namespace {

constexpr int kMaps = 3, kChests = 5;
// What should be seen of a land: all forces with their chests, and the castle behind them.
constexpr Vec2 kRoad{1530, 840};

const tables::PvECastleInfo& Info(int32_t castle) {
  return tables::PvECastleInfo::mapInfo.OrUnknown(castle);
}
// Null for a castle that has yet to be reached; the helpers below turn this into false, -1 or a
// closed chest.
const models::CampaignPack* Progress(int32_t castle) {
  return Player().Castle().Campaign().Find(castle);
}
bool IsReached(int32_t castle) {
  return castle >= 0 && Progress(castle) != nullptr;
}
// The force to be fought next; -1 in a castle that has yet to be reached.
int FightingIndex(int32_t castle) {
  const models::CampaignPack* pack = Progress(castle);
  return pack == nullptr ? -1 : pack->FightingIndex();
}
int32_t ChestState(int32_t castle, int chest) {
  const models::CampaignPack* pack = Progress(castle);
  // Chests count from 0 here and their slots follow each other from KEY_CHEST_1, so chest 2 lies
  // two slots after it. A pack too short for the slot gives 0, which is Closed.
  const auto at = size_t{models::CampaignPack::KEY_CHEST_1} + static_cast<size_t>(chest);
  return pack == nullptr || at >= pack->size() ? 0 : (*pack)[at];
}
bool CheckShowCastleRewardNoti(int32_t castle) {
  for (int chest = 0; chest < kChests; ++chest) {
    if (ChestState(castle, chest) == CampaignChestUI::Ready) return true;
  }
  return false;
}

TutorialTarget FightingForce(UIController& screen, const std::vector<int>&) {
  // Null on any other screen, and the target is then empty.
  const auto* castle = dynamic_cast<PvEBattleUI*>(&screen);
  return {castle ? castle->GetFightingForce() : nullptr};
}
TutorialTarget FirstChest(UIController& screen, const std::vector<int>&) {
  const auto* castle = dynamic_cast<PvEBattleUI*>(&screen);
  return {castle ? castle->GetChestReward(0) : nullptr};
}
// The constant is there for its initialiser, which registers both targets while the program
// starts. The second is registered only if the first call returned true.
const bool targets = RegisterTutorialTarget(TutorialClickType::NPCForce, FightingForce) &&
                     RegisterTutorialTarget(TutorialClickType::SelectCampaignChest, FirstChest);

}  // namespace

// --- The land ---

void PvEBattleCamp::OnCreated() {
  const json::Value places = json::Parse(files::Read("art/campaign.json"));
  const std::string name = fmt::to_string(map);
  const auto put = [](const auto& objects, const json::Value& at) {
    const json::Value::List& all = at.Items();
    // Stops at the shorter of the two lists: objects without a place stay where they are, and
    // spare places are passed over.
    for (int i = 0; i < std::min(objects.Count(), static_cast<int>(all.size())); ++i) {
      const auto place = static_cast<size_t>(i);
      // From the upper left corner with y downwards to the middle with y upwards, as on the
      // campaign's map.
      objects[i]->GetObject().Place().SetAnchoredPosition(
          {static_cast<float>(all[place].Items()[0].Number()) - kSize.x / 2,
           kSize.y / 2 - static_cast<float>(all[place].Items()[1].Number())});
    }
  };
  put(Forces, places["spots"][name]);
  put(castle, places["camps"][name]["castle"]);
  put(Chests, places["camps"][name]["chests"]);
  // The signs for ready chests take the places of the chests, so each lies on its own.
  put(ready, places["camps"][name]["chests"]);
  put(Enemies, places["camps"][name]["names"]);
  constexpr float kCommon = 0.82f;  // those without a name leave room for the others
  for (const auto force : Forces) force->GetObject().Place().SetScale(kCommon);
  for (const int leader : kLeaders) {
    Forces[leader]->GetObject().Place().SetScale(1);
    // kLeaders holds one force for each chest, and the last of them gets the big picture.
    Forces[leader]->SetSprite(leader == kLeaders[kChests - 1] ? "boss-big" : "boss-small");
  }
}

void PvEBattleCamp::OpenChest(int idx, int32_t status) {
  constexpr int kSmallChests = 3;
  // A ready chest looks like a closed one and differs only by its sign. Chests 0 to 2 are small, 3
  // and 4 large.
  const bool opened = status == CampaignChestUI::Opened;
  const char* sprite = idx < kSmallChests ? (opened ? "ruong_campain_mo" : "ruong_campain")
                                          : (opened ? "ruong_campain_lon_mo" : "ruong_campain_lon");
  Chests[idx]->SetSprite(sprite);
  ready[idx]->SetShown(status == CampaignChestUI::Ready);
}

void PvEBattleCell::Show(int index, int32_t id, bool occupied, bool selected) {
  // SelectCastleCell finds the castle again by this row.
  Index = index;
  const bool on = occupied || selected;
  const GameAssets::Shared& look = GameAssets::Instance();
  background->SetSprite(on ? "pve_tab_on" : "pve_tab_off");
  Name->SetColor(on ? look.PvEColorTabOn : look.PvEColorTabOff);
  Name->SetText(GameAssets::GetLocalizeText(Info(id).Name));
  castle->SetSprite(fmt::format("campaign-castle{}", id));
}

void PvEBattleCell::ShowRoad(int won, int forces) {
  beaten->SetText(fmt::format("{}/{}", won, forces));
  // 3 of 12 fill a quarter; a castle without forces shows an empty road, as there is nothing to
  // divide by.
  road->SetValue(forces == 0 ? 0 : static_cast<float>(won) / static_cast<float>(forces));
}

// --- The castle ---

void PvEBattleUI::OnCreated() {
  UIController::OnCreated();
  poolfinishedMark = ObjectPool<Object>(*finishedMark);
  // All camps are made now and hidden, so ShowLand only has to switch between them. They lie under
  // the background and take on the scale that FitLand gives it.
  for (int i = 1; i <= kMaps; ++i) {
    auto* camp = view::Instantiate<PvEBattleCamp>(fmt::format("Campaign/Camp/camp{}", i),
                                                  background->GetObject());
    camp->SetShown(false);
    camp->onAttackForce = [this](int force) { AttackTroop(force); };
    camp->onShowChest = [this](int chest) { ShowChest(chest); };
    camps.emplace_back(camp);
  }
  rows_.Bind(*m_tableView, *m_cellTemplate,
             [this](PvEBattleCell& cell, const CastleUnit& castle, int row) {
               // The choice is read when a row is filled, so rows_.Refresh() is enough to move the
               // highlight.
               cell.Show(row, castle.id, false, row == selectedCastleIdx);
               cell.ShowNoti(CheckShowCastleRewardNoti(castle.id));
               const auto forces = static_cast<int>(Info(castle.id).CampForces.size());
               // A taken castle shows all its forces as beaten whatever its index says, and the -1
               // of an unreached one is raised to 0.
               cell.ShowRoad(
                   castle.occupied ? forces : std::clamp(FightingIndex(castle.id), 0, forces),
                   forces);
             });
}

void PvEBattleUI::Show(int32_t castleId, std::function<void(int32_t)> on_select) {
  on_select_ = std::move(on_select);
  // Has to be set before RefreshList: with the list still empty, SelectedCastleId falls back to
  // this id, and so the wanted castle is chosen.
  focusCastleId = castleId;
  RefreshList();
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Castle().Campaign()}; },
      [this] { RefreshList(); });
}

int32_t PvEBattleUI::SelectedCastleId() const {
  // A negative index turns into a huge one here and fails the check below like any other outside
  // the list.
  const auto at = static_cast<size_t>(selectedCastleIdx);
  return at < listCastles.size() ? listCastles[at].id : focusCastleId;
}

void PvEBattleUI::RefreshList() {
  // Asked before the list is cleared, since the old index says nothing about the new list.
  const int32_t kept = SelectedCastleId();
  listCastles.clear();
  for (const auto& [id, pack] : Player().Castle().Campaign()) {
    // A castle is occupied once the one after it has been reached.
    if (id != 0) listCastles.push_back({id, IsReached(Info(id).NextCastle)});
  }
  std::ranges::sort(listCastles, {}, &CastleUnit::id);
  // With castles 1 to 3 reached and 4 next, 4 is added as not occupied. Without any progress the
  // road begins at castle 1, and a -1 at its end adds nothing.
  const int32_t ahead = listCastles.empty() ? 1 : Info(listCastles.back().id).NextCastle;
  if (ahead >= 1) listCastles.push_back({ahead});
  const auto at = std::ranges::find(listCastles, kept, &CastleUnit::id);
  // Falls back to the first row if the castle chosen before is no longer listed.
  selectedCastleIdx = at == listCastles.end() ? 0 : static_cast<int>(at - listCastles.begin());
  rows_.Show(listCastles, true);
  ShowCastleDetail(selectedCastleIdx, true);
}

void PvEBattleUI::SelectCastleCell(const PvEBattleCell& cell) {
  ShowCastleDetail(cell.Index, false);
  rows_.Refresh();
  // Only a tap is reported, so a refresh of the list leaves the map behind where it is.
  if (on_select_) on_select_(SelectedCastleId());
}

void PvEBattleUI::ShowCastleDetail(int idx, bool scrollTo) {
  selectedCastleIdx = idx;
  if (scrollTo) m_tableView->ScrollToRow(idx);
  const int32_t castle = SelectedCastleId();
  Name->SetText(GameAssets::GetLocalizeText(Info(castle).Name));
  // Castles share the lands in turn: 7 gives variant 1, which is camps[1], made from camp2, with
  // the picture map2.png.
  ShowLand(castle % kMaps);
  currentCamp->castle[0]->SetSprite(fmt::format("campaign-castle{}", castle));
  ShowMarks(castle);
  ShowChestsAndNames(castle);
}

void PvEBattleUI::ShowLand(int variant) {
  const Ref<PvEBattleCamp> camp = camps[static_cast<size_t>(variant)];
  // Castles 4 and 7 share a land, so nothing is swapped between them; the caller still renews
  // marks and chests.
  if (currentCamp == camp) return;
  // A picture is made when its land is first shown and then kept for later visits.
  draw::TexturePtr& picture = loadedMaps[variant];
  if (!picture) {
    const std::string path = fmt::format("art/Campaign/map{}.png", variant + 1);
    picture = draw::Texture::FromPng(path, [path] { return files::Read(path); });
  }
  background->SetTexture(picture);
  if (currentCamp) currentCamp->SetShown(false);
  currentCamp = camp;
  currentCamp->SetShown(true);
}

// The whole road, or on a high screen as much of the land as covers it.
void PvEBattleUI::FitLand() {
  constexpr Vec2 kLand = PvEBattleCamp::kSize;
  fitted_ = land->GetObject().Place().Size();
  // The scale at which the road just fits: a view of 765 by 840 gives min(0.5, 1) = 0.5. The next
  // line raises it where the land would not cover the view.
  const float whole = std::min(fitted_.x / kRoad.x, fitted_.y / kRoad.y);
  const float scale = std::max({whole, fitted_.x / kLand.x, fitted_.y / kLand.y});
  background->GetObject().Place().SetScale(scale);
  // The content has to grow with the picture, or the scrolling would end too early or run past its
  // edge.
  land->Content().Place().SetSize(PvEBattleCamp::kSize * scale);
}

// Also when the phone is turned while a dialog covers it.
void PvEBattleUI::OnFrame() {
  const Transform& view = land->GetObject().Place();
  if (fitted_ != view.Size()) {
    // Sets fitted_ and the scale, which FocusForce reads, so it goes first. As fitted_ then equals
    // the view's size, this runs once for each change.
    FitLand();
    FocusForce();
  }
  // Measured by the bounds of the text, so free room in the label does not count as cut.
  for (const Ref<ui::Label> name : currentCamp->Enemies) {
    name->SetAlpha(FadeAtEdge(name->GetObject().Place(), name->Layout().Bounds(), view));
  }
  PointBeyond();
}

void PvEBattleUI::PointBeyond() {
  const Transform& view = land->GetObject().Place();
  const Rect window = view.LocalRect();
  bool left = false, right = false;
  for (const auto force : currentCamp->Forces) {
    // Places that this castle does not use are hidden and must not call the player to scroll
    // there.
    if (!force->GetObject().IsActive()) continue;
    // Brought into the view's own space, so that scrolling and the scale of the land are accounted
    // for.
    const float x = view.FromWorld(force->GetObject().Place().WorldPosition()).x;
    left |= x < window.x;
    right |= x > window.x + window.w;
  }
  beyond[0]->SetActive(left);
  beyond[1]->SetActive(right);
}

void PvEBattleUI::LookOn(int side) {
  const Vec2 at = land->Offset();
  const float step = land->GetObject().Place().Width() / 2;
  // In a view 1200 wide at offset 500, side 1 leads to 1100 if there is room, and side -1 to 0,
  // since -100 is clamped.
  land->SetOffset({std::clamp(at.x + static_cast<float>(side) * step, 0.0f, land->Room().x), at.y});
}

void PvEBattleUI::FocusForce() {
  const Object* force = GetFightingForce();
  const Vec2 all = OffsetToCenter(*land, *middle);
  const Vec2 now = force ? OffsetToCenter(*land, *force) : all;
  const Vec2 road = kRoad * background->GetObject().Place().Scale().x;
  // Each axis is settled by itself: where the whole road fits, the middle of the land is shown,
  // otherwise the force to be fought. The 1 takes up rounding, because FitLand can make the road
  // exactly as long as the view.
  land->SetOffset(
      {road.x <= fitted_.x + 1 ? all.x : now.x, road.y <= fitted_.y + 1 ? all.y : now.y});
}

void PvEBattleUI::ShowMarks(int32_t castleId) {
  const tables::PvECastleInfo& info = Info(castleId);
  const int fighting = FightingIndex(castleId);
  const int places = currentCamp->Forces.Count();
  // A castle may have fewer forces than the camp has places, or more; only those with both are
  // shown.
  const int forces = std::min(places, static_cast<int>(info.CampForces.size()));
  for (int i = 0; i < places; ++i) {
    currentCamp->Forces[i]->SetShown(i < forces);
    // Only the picture of a beaten force vanishes. Its object stays shown, because it carries the
    // mark put on it below.
    currentCamp->Forces[i]->Picture().SetAlpha(i < fighting ? 0 : 1);  // our tent stands there now
  }
  // The last castle has no next one to be reached, so there all forces must be beaten.
  const bool finished = info.NextCastle == -1 ? fighting == forces : IsReached(info.NextCastle);
  const auto put = [this](Object& mark, int force) {
    mark.SetParent(currentCamp->Forces[force]->GetObject());
    // The position is relative to the new parent, so it is reset after the move.
    mark.Place().SetAnchoredPosition({0, 0});
  };
  const bool fights = !finished && fighting >= 0 && fighting < forces;
  fightingMark->SetActive(fights);
  if (fights) {
    put(*fightingMark, fighting);
    ClearSign(fighting);
    TurnSign(fighting);
  }
  // Clamped before the cast: the -1 of an unreached castle would become a huge count, and the loop
  // below would go on taking marks.
  const auto beaten = static_cast<size_t>(std::clamp(fighting, 0, forces));
  while (activeFinishedMarks.size() < beaten) {
    activeFinishedMarks.emplace_back(&poolfinishedMark.Get());
  }
  // Going from a castle with five beaten forces to one with two hands three marks back to the
  // pool.
  while (activeFinishedMarks.size() > beaten) {
    poolfinishedMark.Store(*activeFinishedMarks.back());
    activeFinishedMarks.pop_back();
  }
  // Marks kept from before are moved as well, since they may still hang in another camp.
  for (size_t i = 0; i < beaten; ++i) put(*activeFinishedMarks[i], static_cast<int>(i));
  FocusForce();
}

// Nothing further up the road lies over the sign.
void PvEBattleUI::ClearSign(int fighting) {
  int top = 0;
  for (const auto other : currentCamp->Forces) {
    top = std::max(top, other->GetObject().SiblingIndex());
  }
  // Raised to the highest place among the forces and no further, so what lies above all of them
  // stays there.
  currentCamp->Forces[fighting]->GetObject().SetSiblingIndex(top);
}

// It hangs above him, or points at him from another side where it would hide somebody or leave the
// picture.
void PvEBattleUI::TurnSign(int fighting) {
  struct Side {
    Vec2 at;
    float turn;
  };
  constexpr Side kSides[] = {{{0, 134}, 0},    {{0, -125}, 180}, {{125, 15}, -90},
                             {{-125, 15}, 90}, {{92, 104}, -45}, {{-92, 104}, 45}};
  constexpr Vec2 kSign{96, 120}, kFigure{80, 90}, kName{130, 34};
  const auto around = [](Vec2 middle, Vec2 size) {
    return Rect{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
  };
  std::vector<Rect> others;
  const auto keep_clear = [&](const Object& object, Vec2 size) {
    const Transform& place = object.Place();
    // The middle of a rectangle may lie off its pivot, so its scaled distance is added. Anchored
    // positions are used throughout, which keeps the choice free of how far the land is scrolled.
    const Vec2 middle = place.AnchoredPosition() + place.LocalRect().Center() * place.Scale().x;
    others.push_back(around(middle, size * place.Scale().x));
  };
  for (int i = 0; i < currentCamp->Forces.Count(); ++i) {
    // The sign belongs beside its own force, so that one is no obstacle.
    if (i != fighting) keep_clear(currentCamp->Forces[i]->GetObject(), kFigure);
  }
  for (const auto chest : currentCamp->Chests) keep_clear(chest->GetObject(), kFigure);
  for (const auto name : currentCamp->Enemies) keep_clear(name->GetObject(), kName);

  const Transform& tent = currentCamp->Forces[fighting]->GetObject().Place();
  const Rect seen = around(middle->Place().AnchoredPosition(), kRoad);
  const auto hidden = [&](const Side& side) {
    // Width and height change places for a sign that points sideways. The slanting ones are
    // measured in the same way, as an approximation.
    const Vec2 size = side.at.x == 0 ? kSign : Vec2{kSign.y, kSign.x};
    // Sides are given in the tent's units and scaled to those of the land: at 0.82, the 134 above
    // him become about 110.
    const Rect sign =
        around(tent.AnchoredPosition() + side.at * tent.Scale().x, size * tent.Scale().x);
    const Rect within = sign.Intersect(seen);
    // Starts with what leaves the picture and adds what covers others. With 96 by 30 outside and
    // 20 by 40 over a figure, this is 2880 + 800 = 3680. Where two others overlap, the spot counts
    // twice.
    float area = sign.w * sign.h - within.w * within.h;
    for (const Rect& other : others) {
      const Rect both = sign.Intersect(other);
      area += both.w * both.h;
    }
    return area;
  };
  // Of equal sides the first wins, so the sign hangs above him whenever nothing is in the way
  // there.
  const Side& best = *std::ranges::min_element(kSides, {}, hidden);
  call->Place().SetAnchoredPosition(best.at);
  call->Place().SetTurn(best.turn);
}

void PvEBattleUI::ShowChestsAndNames(int32_t castleId) {
  for (int chest = 0; chest < kChests; ++chest) {
    currentCamp->OpenChest(chest, ChestState(castleId, chest));
    const auto leader = static_cast<size_t>(PvEBattleCamp::kLeaders[chest]);
    const tables::Ints& forces = Info(castleId).CampForces;
    // A castle with too few forces has nobody at this place, so the name is hidden while the chest
    // stays.
    const bool there = leader < forces.size();
    currentCamp->Enemies[chest]->SetShown(there);
    if (!there) continue;
    const auto& force = tables::PvEForceInfo::mapInfo.OrUnknown(forces[leader]);
    // The first troop lends the force its name, as in NPCForceInfoUI.
    const auto& troop = tables::PvETroopInfo::mapInfo.OrUnknown(force.Troops.ValueOr(0, 0));
    currentCamp->Enemies[chest]->SetText(GameAssets::GetLocalizeText(troop.Name));
  }
}

Object* PvEBattleUI::GetFightingForce() const {
  const int fighting = FightingIndex(SelectedCastleId());
  // Null in an unreached castle and when the index has passed the camp's last place; FocusForce
  // then turns to the middle of the land.
  return fighting < 0 || fighting >= currentCamp->Forces.Count()
             ? nullptr
             : &currentCamp->Forces[fighting]->GetObject();
}
Object* PvEBattleUI::GetChestReward(int idx) const {
  // `idx` counts from 0 and is not checked, and a land must have been shown before, as currentCamp
  // is set there.
  return &currentCamp->Chests[idx]->GetObject();
}

// --- Fights and chests ---

void PvEBattleUI::AttackTroop(int troopIdx) {
  AttackNPCForce(SelectedCastleId(), troopIdx);
}

void PvEBattleUI::AttackNPCForce(int32_t castleId, int troopIdx) {
  const tables::PvECastleInfo& info = Info(castleId);
  const int fighting = FightingIndex(castleId);
  // Once the next castle is reached, all forces here count as beaten whatever the index says.
  // Otherwise, with force 4 to be fought, 3 is beaten, 4 current and 5 not reached; the -1 of an
  // unreached castle makes all of them not reached.
  const auto state = IsReached(info.NextCastle) || troopIdx < fighting ? NPCForceInfoUI::Beaten
                     : troopIdx == fighting                            ? NPCForceInfoUI::Current
                                                                       : NPCForceInfoUI::NotReached;
  OpenScreen<NPCForceInfoUI>(castleId, troopIdx, state);
}

void PvEBattleUI::ShowChest(int idx) {
  // Copied into the reply's handler, so choosing another castle in the meantime does not mix up
  // the two.
  const int32_t castle = SelectedCastleId();
  const auto look = [castle, idx](const std::shared_ptr<OpenCampaignChestResponse>& reply) {
    if (!reply->Success()) return;
    // The dialog counts chests from 1 like the request, ChestState from 0. The state is read when
    // the reply arrives, not at the tap.
    OpenScreen<CampaignChestUI>(castle, idx + 1, reply->Reward, ChestState(castle, idx));
  };
  NET_OpenPvEChest(castle, idx + 1, false, WhileAlive(this, look));
}
