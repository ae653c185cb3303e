/*
 * Draws the campaign as a map to scroll over: castles and clouds get their places from a JSON
 * file, and the player's progress decides which castles are revealed, bear a flag and can be
 * tapped. RefreshMap runs at the start and when the campaign changes. It updates the castles, then
 * the signs at the next aim and the CoLoa castle, and last the mask through which the painted
 * world is seen, since that mask is drawn from the revealed castles. A tapped castle opens its own
 * screen, which can move the map in turn.
 */
#include "wars/campaign/campaign_ui.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "data/live/coloa.h"
#include "data/player/player.h"
#include "data/rules/features.h"
#include "data/sprites.h"
#include "data/texts.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "framework/kit/center_on.h"
#include "framework/kit/fade_at_edge.h"
#include "framework/kit/model_watch.h"
#include "framework/opening.h"
#include "models/activity.h"
#include "models/city.h"
#include "models/player.h"
#include "platform/core/while_alive.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"
#include "session/game_states.h"
#include "session/requests/events.h"
#include "tables/battles.h"
#include "texts/common.h"
#include "texts/wars.h"
#include "wars/campaign/pve_battle_ui.h"

UI_BIND(MapCastleUnit, Id, IsBigCastle, reached, seal, ahead, building, castleName, castleFlag,
        progress, beatenForces, plate)
UI_BIND(CampaignReveal, cameraReveal, objReveal)
UI_BIND(CampaignUI, scrollRect, backgroundWorld, effectFighting, world, clouds, winds, bank,
        listCastles, above, aim, call, ownerCoLoaGuild, mapCloudColor, SelectCastle, TellWhyClosed,
        Close)

namespace {

// The castle with this id leads to another screen than the rest, and a feature lock opens it
// instead of progress on the road.
constexpr int32_t kCoLoa = 21;
// In the units of campaign.json. RevealMask takes a quarter of each side, so the mask is 500 by
// 275.
constexpr Vec2 kWorld{2000, 1100};

// The map moves to another castle when the player went on to it.
void OpenCastle(CampaignUI& map, int32_t id) {
  // The callback refers to the map itself, so WhileAlive binds it to the map's life.
  OpenScreen<PvEBattleUI>(id, WhileAlive(&map, [&map](int32_t seen) { map.FocusCastle(seen); }));
}

void EnterCoLoa() {
  if (feature::IsGameFeatureLocked(feature::kCoLoaWar)) {
    return ShowMessage(texts::Notice(), texts::FeatureLocked());
  }
  // The screen opens only once the data is there; after a failure the player stays on the map.
  NET_COLOA_FetchRegisteredData([](bool success) {
    if (success) OpenStateScreen(GameStates::CoLoaCastle);
  });
}

draw::TexturePtr Picture(const char* path) {
  // The reader captures the bare pointer, so `path` has to live as long as the reader may be
  // called. String literals do.
  return draw::Texture::FromPng(path, [path] { return files::Read(path); });
}

// Drawn anew each time the map opens; all maps of the run share it.
struct RevealMask {
  draw::TexturePtr texture =
      draw::Texture::Target(static_cast<int>(kWorld.x) / 4, static_cast<int>(kWorld.y) / 4);
};

const auto& Progress() {
  return Player().Castle().Campaign();
}
// Reads and parses the whole file on each call, so take a section once and keep it rather than
// asking again in a loop.
json::Value Places(const char* what) {
  return json::Parse(files::Read("art/campaign.json"))[what];
}
// The file counts from the upper left corner with y downwards, the map from its middle with y
// upwards: {500, 200} becomes {-500, 350}.
Vec2 OnWorld(const json::Value& place) {
  return {static_cast<float>(place.Items()[0].Number()) - kWorld.x / 2,
          kWorld.y / 2 - static_cast<float>(place.Items()[1].Number())};
}
// -1 means that no castle follows, be it at the end of the road or for an id that the table lacks.
int32_t CastleAfter(int32_t castle) {
  const auto* info = tables::PvECastleInfo::mapInfo.Find(castle);
  return info == nullptr ? -1 : info->NextCastle;
}
// Relies on ids that grow along the road. Without any progress the answer is 0.
int32_t FurthestCastle() {
  int32_t furthest = 0;
  for (const auto& [castle, pack] : Progress()) furthest = std::max(furthest, castle);
  return furthest;
}

}  // namespace

// --- A castle ---

static constexpr float kBelowCastle = -14, kBelowSeal = 20;  // its name

ui::Button& MapCastleUnit::Building() const {
  return *GetObject().Get<ui::Button>();
}

// Runs once, when PlaceCastles sets up the map and before any progress is shown.
void MapCastleUnit::ShowHidden() {
  const auto* info = tables::PvECastleInfo::mapInfo.Find(Id);
  if (info != nullptr) castleName->SetText(GameAssets::GetLocalizeText(info->Name));
  castleName->SetColor(GameAssets::Instance().ColorTabChatOff);
  reached->SetActive(false);
  plate->GetObject().Place().SetAnchoredPosition({0, kBelowSeal});
  SetTappable(false);
}

// Nothing sets revealed_ back, so a castle stays revealed as long as its map lives, and calling
// this again does no harm.
void MapCastleUnit::Reveal() {
  revealed_ = true;
  plate->GetObject().Place().SetAnchoredPosition({0, kBelowCastle});
  reached->SetActive(true);
  seal->SetShown(false);
}

void MapCastleUnit::ShowCastle(int32_t FightingIndex, bool fullOccupied,
                               ObjectPool<Object>& effects) {
  Reveal();
  castleName->SetColor(GameAssets::Instance().PvEColorTabOn);
  // RefreshMap passes -1 for the castle after the furthest one, which can be looked at but has no
  // progress yet.
  ahead->SetActive(FightingIndex < 0);
  if (fullOccupied) {
    const int32_t kingdom = Player().Index().KingdomId();
    castleFlag->SetSprite(fmt::format("castleflag{}", kingdom));
    castleFlag->GetObject().Place().SetAnchoredPosition({24, IsBigCastle ? 57.0f : 48.0f});
    castleFlag->SetShown(true);
    // The field is emptied as the effect goes back to the pool, so the next refresh of a taken
    // castle does not store it twice.
    if (objFighting) effects.Store(*std::exchange(objFighting, nullptr));
  } else if (FightingIndex >= 1 && !objFighting) {
    // Taken from the pool once the first force has fallen; later refreshes keep it until the
    // castle is taken.
    objFighting = &effects.Get();
    objFighting->SetParent(GetObject());
    // Between its roof and the sign that calls there.
    const float roof = building->GetObject().Place().Size().y;
    objFighting->Place().SetAnchoredPosition({0, roof - 106});
  }
}

// At 0 of 8 only the figures show, at 3 of 8 the bar joins them with 0.375, at 8 of 8 both are
// gone. 0 of 0 leaves before the division.
void MapCastleUnit::ShowProgress(int beaten, int forces) {
  const bool fought = beaten < forces;
  progress->SetShown(fought && beaten > 0);
  beatenForces->SetShown(fought);
  if (!fought) return;
  progress->SetValue(static_cast<float>(beaten) / static_cast<float>(forces));
  beatenForces->SetText(fmt::format("{}/{}", beaten, forces));
}

void MapCastleUnit::ShowCoLoaUnlocked() {
  Reveal();
}

void MapCastleUnit::SetTappable(bool tappable) {
  Building().SetEnabled(tappable);
}

// The lowest of all fades wins, and both signs get the same alpha, so name and seal fade together
// even if only one of them would be cut.
void MapCastleUnit::ShowSignsWithin(const Transform& view, const Refs<Object>& above) {
  float seen = FadeAtEdge(GetObject().Place(), {}, view);  // of its castle
  for (const Ref<ui::CanvasGroup>& sign : {plate, seal}) {
    // The seal is hidden by now, and its rectangle must not dim the name.
    if (revealed_ && sign == seal) continue;
    const Transform& place = sign->GetObject().Place();
    seen = std::min(seen, FadeAtEdge(place, place.LocalRect(), view));
    for (const Ref<Object> cover : above)
      seen = std::min(seen, FadeBelow(place, place.LocalRect(), cover->Place()));
  }
  // A fade of 0.6 or less makes the signs invisible, and the rest is stretched over 0 to 1: 0.8
  // gives 0.5.
  constexpr float kReadable = 0.6f;
  plate->alpha = seal->alpha = std::max(seen - kReadable, 0.0f) / (1 - kReadable);
}

// objReveal is a template: each call puts an active copy beside it, and the copies go when
// CaptureMap destroys the whole reveal.
void CampaignReveal::Open(Vec2 place) {
  Object& opening = objReveal->Clone(*objReveal->Parent());
  opening.SetActive(true);
  opening.Place().SetAnchoredPosition(place);
}

// --- The map ---

void CampaignUI::OnCreated() {
  UIController::OnCreated();
  poolFightingEffects = ObjectPool<Object>(*effectFighting);
  world->SetTexture(Picture("art/Campaign/world.png"));
  clouds->SetTexture(Picture("art/Campaign/clouds.png"));
  PlaceCastles();
}

// Where the painter left room for them.
void CampaignUI::PlaceCastles() {
  // Kept in a local because `at` below refers into it.
  const json::Value places = Places("castles");
  for (const Ref<MapCastleUnit> castle : listCastles) {
    const json::Value& at = places[fmt::to_string(castle->Id)];
    // A castle without a place in the file stays as it was laid out.
    if (!at.IsList()) continue;
    castle->ShowHidden();
    castle->GetObject().Place().SetAnchoredPosition(OnWorld(at));
  }
}

// An entry holds x, y, the number of the cloud's picture and the child of `winds` that carries it.
// This appends to banks_ without clearing it, so it may run only once for a map.
void CampaignUI::PlaceClouds() {
  const json::Value places = Places("clouds");
  for (const json::Value& at : places.Items()) {
    const auto kind = static_cast<int>(at.Items()[2].Number());
    const auto wind = static_cast<int>(at.Items()[3].Number());
    Object& cloud = bank->GetObject().Clone(*winds->Children()[wind]);
    auto& image = *cloud.Get<ui::Image>();
    image.SetSprite(fmt::format("campaign-cloud{}", kind));
    // PartClouds reads this size to tell how far the cloud reaches.
    image.SetNativeSize();
    cloud.Place().SetAnchoredPosition(OnWorld(at));
    banks_.emplace_back(&cloud);
  }
}

// No cloud stays over land that has been reached.
void CampaignUI::PartClouds() {
  constexpr Vec2 kOpen{270, 170};
  for (const Ref<Object>& cloud : banks_) {
    // Anchored positions are relative to the parent, so the drift of the winds does not change
    // which clouds part.
    const Vec2 at = cloud->Place().AnchoredPosition();
    // Half axes of an ellipse around the cloud. One of 400 by 200 reaches 390 and 230, so a
    // revealed castle {300, 100} away gives about 0.88, which is below 1, and the cloud goes.
    const Vec2 reach = kOpen + cloud->Place().Size() * 0.3f;
    bool covers = true;
    for (const Ref<MapCastleUnit> castle : listCastles) {
      const Vec2 away = castle->GetObject().Place().AnchoredPosition() - at;
      if (castle->IsRevealed() && std::hypot(away.x / reach.x, away.y / reach.y) < 1)
        covers = false;
    }
    cloud->SetActive(covers);
  }
}

// Null if the map has no castle with this id, as with the -1 that CastleAfter gives at the end of
// the road.
MapCastleUnit* CampaignUI::Castle(int32_t id) const {
  for (const Ref<MapCastleUnit> castle : listCastles) {
    if (castle->Id == id) return castle.Get();
  }
  return nullptr;
}

void CampaignUI::SelectCastle(const MapCastleUnit& castle) {
  castle.Id == kCoLoa ? EnterCoLoa() : OpenCastle(*this, castle.Id);
}

// In the mist lies what the player's armies have yet to come near, or what is for greater lords.
void CampaignUI::TellWhyClosed(const MapCastleUnit& castle) {
  if (castle.Id == kCoLoa) return ShowMessage(texts::Notice(), texts::FeatureLocked());
  // The furthest castle with progress is the one named; if the table lacks it, the name stays
  // empty.
  const auto* first = tables::PvECastleInfo::mapInfo.Find(FurthestCastle());
  const std::string name = first == nullptr ? "" : GameAssets::GetLocalizeText(first->Name);
  ShowMessage(texts::Notice(), texts::CastleInTheMist(name));
}

void CampaignUI::OnUIStart() {
  view_ = ui::Screen::Instance().units;
  // Clouds come before RefreshMap, which parts them; made later, they would all lie over reached
  // land until the next capture.
  PlaceClouds();
  RefreshMap();
  // ScrollTo clears the flag, so a view chosen before the start is kept.
  if (needFocusCapital) FocusCastle(FurthestCastle());
  ModelWatch::On(*this).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Castle().Campaign()}; },
      [this] { RefreshMap(); });
}

void CampaignUI::OnUIActive() {
  GameUI::Instance().CameraUI()->clear = mapCloudColor;
  scrollRect->SetEnabled(true);
  // Before the start there are no clouds and no progress on the map yet, and OnUIStart draws the
  // mask itself.
  if (!IsStarted) return;
  RefreshCoLoaCastle();  // another guild may hold it by now
  CaptureMap();
}

void CampaignUI::OnUIDeactive() {
  scrollRect->SetEnabled(false);
}

void CampaignUI::OnUIRefresh() {
  // The phone was folded: what the player fights for comes back into view.
  if (std::exchange(view_, ui::Screen::Instance().units) != ui::Screen::Instance().units) {
    // The condition has already stored the new size, so this happens once for each change.
    FocusCastle(FurthestCastle());
  }
  // A phone may have thrown away what was drawn.
  if (World::Instance().Part<RevealMask>().texture->Revision() != captured_) CaptureMap();
  // Scrolling moves the signs against the edges, so their fades are worked out anew on each call.
  for (const Ref<MapCastleUnit> castle : listCastles) {
    castle->ShowSignsWithin(GetObject().Place(), above);
  }
}

void CampaignUI::FocusCastle(int32_t castleId) {
  const MapCastleUnit* castle = Castle(castleId);
  if (castle != nullptr) scrollRect->SetOffset(OffsetToCenter(*scrollRect, castle->GetObject()));
}

// The offset counts from the top, hence the flip of y: {1, 0.25} with a room of {800, 400} becomes
// {800, 300}.
void CampaignUI::ScrollTo(Vec2 scrollValue) {
  needFocusCapital = false;
  const Vec2 room = scrollRect->Room();
  scrollRect->SetOffset({scrollValue.x * room.x, (1 - scrollValue.y) * room.y});
}

void CampaignUI::RefreshMap() {
  const auto& progress = Progress();
  for (const auto& [id, pack] : progress) {
    MapCastleUnit* castle = Castle(id);
    if (castle == nullptr) continue;
    const int32_t next = CastleAfter(id);
    // A castle counts as taken once the castle after it has progress of its own.
    const bool taken = next == -1 || progress.Find(next) != nullptr;
    castle->ShowCastle(pack.FightingIndex(), taken, poolFightingEffects);
    // Castle 0 may have progress but cannot be opened; PvEBattleUI leaves it out of its list too.
    castle->SetTappable(id > 0);
  }
  // One castle ahead can be looked at.
  MapCastleUnit* ahead = Castle(CastleAfter(FurthestCastle()));
  // With castle 3 the furthest and 4 next on the road, 4 is revealed and gets the sign that
  // another has to fall first.
  if (ahead != nullptr && ahead->Id >= 1) {
    ahead->ShowCastle(-1, false, poolFightingEffects);
    ahead->SetTappable(true);
  }
  ShowNextAim();
  RefreshCoLoaCastle();
  // Comes last, because RefreshCoLoaCastle may still reveal a castle that belongs in the mask.
  CaptureMap();
}

// How many forces are beaten of those castles that are not yet the player's, and a sign at the one
// that his army stands before.
void CampaignUI::ShowNextAim() {
  const int32_t id = FurthestCastle();
  const auto* pack = Progress().Find(id);
  const int beaten = pack == nullptr ? 0 : pack->FightingIndex();
  const int32_t ahead = CastleAfter(id);
  const MapCastleUnit* next = nullptr;
  for (const Ref<MapCastleUnit> castle : listCastles) {
    const auto* info = tables::PvECastleInfo::mapInfo.Find(castle->Id);
    const auto forces = info == nullptr ? 0 : static_cast<int>(info->CampForces.size());
    // The furthest castle shows its own count and the one ahead 0. All others are given as fully
    // won, which hides their figures, even for those still in the mist.
    const int won = castle->Id == id ? beaten : castle->Id == ahead ? 0 : forces;
    castle->ShowProgress(won, forces);
    if (castle->Id == id && beaten < forces) next = castle.Get();
  }
  // Without a force left to beat in the furthest castle there is no aim, and both signs go.
  aim->SetActive(next != nullptr);
  call->SetActive(next != nullptr);
  if (next == nullptr) return;
  const Transform& place = next->GetObject().Place();
  const Transform& roof = next->building->GetObject().Place();
  aim->Place().SetAnchoredPosition(place.AnchoredPosition());
  // Raised by the height of the building, so that it hangs over the roof while `aim` stays at the
  // foot.
  call->Place().SetAnchoredPosition(place.AnchoredPosition() + Vec2{0, roof.Size().y});
}

void CampaignUI::RefreshCoLoaCastle() {
  const int owner = live::CoLoa().CoLoaFlagIcon;
  MapCastleUnit* coloa = Castle(kCoLoa);
  const bool locked = feature::IsGameFeatureLocked(feature::kCoLoaWar);
  coloa->SetTappable(!locked);
  Object& frame = *ownerCoLoaGuild->GetObject().Parent();
  // A negative owner means that no guild holds the castle: the frame goes, but the castle is still
  // revealed below.
  frame.SetActive(!locked && owner >= 0);
  if (locked) return;
  coloa->ShowCoLoaUnlocked();
  if (owner >= 0) {
    ownerCoLoaGuild->SetSprite(GameAssets::GetGuildIcon(owner));
  }
}

void CampaignUI::CaptureMap() {
  PartClouds();
  const draw::TexturePtr& mask = World::Instance().Part<RevealMask>().texture;
  // Built just for one drawing: it gets an opening for each revealed castle, renders them into the
  // shared mask and is destroyed. If it cannot be made, the former mask stays in use.
  auto* reveal = view::Instantiate<CampaignReveal>("UI/CampaignReveal", World::Instance().Root());
  if (reveal == nullptr) return;
  for (const Ref<MapCastleUnit> castle : listCastles) {
    if (castle->IsRevealed()) reveal->Open(castle->GetObject().Place().AnchoredPosition());
  }
  reveal->cameraReveal->target = mask;
  reveal->cameraReveal->Render();
  reveal->GetObject().Destroy();
  // Read after Render, so that our own drawing is not taken for a change. OnUIRefresh draws again
  // once the mask's revision differs from this.
  captured_ = mask->Revision();
  world->SetMaterial({.kind = draw::Material::Kind::Mask, .mask = mask});
}
