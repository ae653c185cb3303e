/*
 * Draws the city and what hangs on it, from the layout in art/castle.json. CityLife reads the ways
 * of its movers once and then works out place and picture from the game's clock alone, so it
 * stores nothing between frames. CityPicture sets the buildings by depth and moves their signs
 * into one shared layer. BuildingSigns pairs that layer's children with the buildings by position,
 * looks for room for the names when the city has moved or some frames have passed, and fades them
 * in every late frame.
 */
#include "city/city_picture.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "data/sprites.h"
#include "platform/core/clock.h"
#include "platform/core/object.h"
#include "platform/files/files.h"
#include "platform/json/json.h"
#include "platform/ui/button.h"
#include "platform/ui/selectable.h"

UI_BIND(CityLife, above)
UI_BIND(CityPicture, ground, listBuildings, signs)
UI_BIND(BuildingSigns, listBuildings, signs, buttons, news)

namespace {

constexpr float kPicturesASecond = 8;
// The city's ground, and the buildings with their own trees. Their pictures have the same names in
// every season; those of the summer are the ones that all screens begin with.
constexpr struct {
  const char *ground, *buildings;
} kSeasons[] = {{"art/castle/spring.png", "art/castle/buildings-spring"},
                {"art/castle/summer.png", "art/buildings"},
                {"art/castle/autumn.png", "art/castle/buildings-autumn"},
                {"art/castle/winter.png", "art/castle/buildings-winter"}};

json::Value Places() {
  return json::Parse(files::Read("art/castle.json"));
}

// From the painter's pixels, y down, to the picture's middle.
Vec2 FromPicture(double x, double y) {
  return {static_cast<float>(x) - CityPicture::kSize.x / 2,
          CityPicture::kSize.y / 2 - static_cast<float>(y)};
}

}  // namespace

void CityLife::OnCreated() {
  Graphic::OnCreated();
  SetTakesPointer(false);
  float begin = 0;
  const json::Value places = Places();
  for (const json::Value& life : places["life"].Items()) {
    begin += 137;  // so that they are not all at the start of their ways
    if (life["above"].Bool() != above) continue;
    Mover mover{.pace = static_cast<float>(life["pace"].Number()), .begin = begin};
    const std::string name = life["sprite"].Text();
    for (int i = 0; const auto* picture = draw::FindSprite(fmt::format("{}-{}", name, i)); ++i) {
      mover.pictures.push_back(picture);
    }
    for (const json::Value& stop : life["way"].Items()) {
      const json::Value::List& at = stop.Items();
      const Vec2 place = FromPicture(at[0].Number(), at[1].Number());
      // Stops at (0, 0), (30, 40) and (30, 100) get the ways 0, 50 and 110.
      const float way = mover.stops.empty()
                            ? 0
                            : mover.stops.back().way + (place - mover.stops.back().at).Length();
      mover.stops.push_back({place, static_cast<float>(at[2].Number()), way});
      const bool outside = std::abs(place.x) > CityPicture::kSize.x / 2 ||
                           std::abs(place.y) > CityPicture::kSize.y / 2;
      if (outside) mover.comes_back = false;
    }
    // DrawOne takes the first and last stop and divides by the number of pictures, so neither list
    // may be empty.
    if (!mover.pictures.empty() && !mover.stops.empty()) movers_.push_back(std::move(mover));
  }
}

void CityLife::Draw(draw::Canvas& canvas, const Affine2& place, float alpha) {
  const double time = clocks::GameSeconds();
  const Color color = ColorAt(alpha);
  for (const Mover& mover : movers_) DrawOne(mover, time, canvas, place, color);
}

// The place follows from the time alone. With a way of 100, a pace of 10 and a begin of 0, 13
// seconds give 130: one that comes back is then at 200 - 130 = 70, one that starts anew at 30.
void CityLife::DrawOne(const Mover& mover, double time, draw::Canvas& canvas, const Affine2& place,
                       Color color) {
  const float length = mover.stops.back().way;
  Stop now = mover.stops.front();
  float facing = 1;
  if (length > 0) {
    const float round = mover.comes_back ? 2 * length : length;
    float way = static_cast<float>(std::fmod(time * mover.pace + mover.begin, round));
    const bool back = way > length;
    if (back) way = round - way;
    // A length above 0 means at least two stops. The search leaves out the first and falls back on
    // the last, so that next and the stop before it both exist.
    const auto next = std::find_if(mover.stops.begin() + 1, mover.stops.end() - 1,
                                   [&](const Stop& stop) { return stop.way >= way; });
    const Stop& last = *(next - 1);
    // Two stops in one place would divide by 0 without the floor of 1.
    const float part = (way - last.way) / std::max(1.0f, next->way - last.way);
    now.at = last.at + (next->at - last.at) * part;
    now.size = last.size + (next->size - last.size) * part;
    // Sprites are taken to look right and are mirrored when they move left: toward a stop further
    // left on the way out, or away from a stop further right on the way back.
    if ((next->at.x < last.at.x) != back) facing = -1;
  }
  const double picture = time * kPicturesASecond + mover.begin;
  const draw::Sprite& sprite =
      *mover.pictures[static_cast<size_t>(picture) % mover.pictures.size()];
  // A sprite's pivot counts down from its top, the rectangle counts up: 40 high with a pivot of
  // 0.75 begins at -10, a quarter below the place.
  const Rect rect{-sprite.pivot.x * sprite.size.x, (sprite.pivot.y - 1) * sprite.size.y,
                  sprite.size.x, sprite.size.y};
  canvas.Draw(sprite, rect, place * Affine2::Place(now.at, 0, {facing * now.size, now.size}),
              color);
}

void CityPicture::OnCreated() {
  ground->SetPart({0, -kBeyond / kSize.y, 1, 1 + 2 * kBeyond / kSize.y});
  std::vector<std::pair<float, Object*>> by_depth;
  const json::Value places = Places();
  for (const json::Value& building : places["buildings"].Items()) {
    const int index = building["id"].Int() - 1;
    const Ref<Object> object = listBuildings[index];
    const draw::Sprite* sprite = draw::FindSprite(building["sprite"].Text());
    if (!object || sprite == nullptr) continue;
    const Vec2 at = FromPicture(building["x"].Number(), building["y"].Number());
    const Vec2 size{static_cast<float>(building["width"].Number()),
                    static_cast<float>(building["height"].Number())};
    Transform& place = object->Place();
    place.SetPivot({sprite->pivot.x, 1 - sprite->pivot.y});
    place.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    place.SetSize(size);
    place.SetAnchoredPosition(at);
    if (Object* sign = object->FindChild("sign")) {
      // In the shared layer the sign no longer follows its building's place and needs one of its
      // own. Collect pairs by order, so the signs have to arrive here in the order of the ids.
      sign->SetParent(*signs);
      sign->Place().SetPivot({0.5f, 0});
      sign->Place().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
      sign->Place().SetSize(size);
      const json::Value::List& aside = building["aside"].Items();
      const Vec2 from_middle = aside.size() == 2 ? Vec2{static_cast<float>(aside[0].Number()),
                                                        static_cast<float>(aside[1].Number())}
                                                 : Vec2{};
      // Leads from the building's pivot to the middle of its lower edge, where the sign's own
      // pivot is: 200 by 100 with a pivot of (0.25, 0.75) gives (50, -25).
      sign->Place().SetAnchoredPosition(
          at + from_middle +
          Vec2{(0.5f - sprite->pivot.x) * size.x, (sprite->pivot.y - 1) * size.y});
    }
    by_depth.emplace_back(-at.y, object.Get());
  }
  // What stands nearer covers what is behind it.
  std::ranges::sort(by_depth);
  for (size_t i = 0; i < by_depth.size(); ++i) {
    by_depth[i].second->SetSiblingIndex(static_cast<int>(i));
  }
}

void CityPicture::SetSeason(int season) {
  // Clamped before the comparison, so that 5 after 4 changes nothing. season_ begins at 0, which
  // no clamped season equals, so the first call goes through.
  season = std::clamp(season, 1, 4);
  if (season == season_) return;
  season_ = season;
  const auto [path, buildings] = kSeasons[season - 1];
  ground->SetTexture(draw::Texture::FromPng(path, [path] { return files::Read(path); }));
  // The old atlas goes only after the new one has loaded; if that fails, trees_ keeps its name.
  if (draw::LoadAtlas(buildings, files::Read)) {
    if (!trees_.empty()) draw::UnloadAtlas(trees_);
    trees_ = buildings;
  }
  for (int i = 0; i < listBuildings.Count(); ++i) {
    auto* button = listBuildings[i]->Get<ui::Selectable>();
    if (button) button->SetSprite(GameAssets::GetBuildingImage(i + 1));
  }
}

void CityPicture::Cover(Vec2 view) {
  constexpr float kWholeCity = 0.7f;  // all within the walls is in view on a phone
  // The mirrored strips count toward the height, 1200 + 220 = 1420. A view of 1280 by 720 needs
  // 0.64 and 0.51, so 0.7 holds; one of 2400 by 1080 needs 1.2.
  const float scale = std::max({kWholeCity, view.x / kSize.x, view.y / (kSize.y + 2 * kBeyond)});
  GetObject().Place().SetScale(scale);
  for (const auto& sign : signs->Children()) sign->Place().SetScale(1 / scale);
}

// --- Names ---

void BuildingSigns::Collect() {
  covering_.clear();
  for (ui::Selectable* button : buttons->GetAllBelow<ui::Selectable>()) {
    covering_.emplace_back(button);
  }
  // Buttons are gathered anew each time, signs just once: hangs must be the name's place before
  // FindCovered has first moved it.
  if (!signs_.empty()) return;
  const auto& signs_by_id = signs->Children();
  for (int i = 0; i < listBuildings.Count() && i < static_cast<int>(signs_by_id.size()); ++i) {
    const auto board = [&sign = *signs_by_id[i]](const char* name) {
      return Board{sign.FindChild(name)->Get<ui::CanvasGroup>()};
    };
    const Board name = board("plate");
    signs_.push_back({listBuildings[i]->Get<ui::Selectable>(), name, board("locked"),
                      name.group->GetObject().Place().AnchoredPosition()});
  }
}

// Works in two rounds. The first finds which buildings can be seen and gathers the houses; the
// second needs that whole list to seek a place for each name. A name that found one joins taken_,
// so later signs give way to earlier ones.
void BuildingSigns::FindCovered() {
  constexpr float kLooks[] = {0.1f, 0.3f, 0.5f, 0.7f, 0.9f};  // up a building
  constexpr int kMost = 3;                                    // of them: then it is seen
  constexpr float kAir = 6;                                   // between a button and a name
  constexpr float kMostHidden = 0.8f;  // of a name's size, by which it may lie on houses
  constexpr float kFar = 0.006f;       // as bad as hiding so much of a name's size, for each pixel
  constexpr Vec2 kWays[] = {{0, 0},   {0, -10},   {0, 10},    {-20, 0},  {20, 0}, {0, 24},
                            {-36, 0}, {36, 0},    {-20, -10}, {20, -10}, {0, 48}, {-36, 24},
                            {36, 24}, {-36, -10}, {36, -10},  {0, 72}};
  const auto place = [](const Object& object) {
    const std::array<Vec2, 4> corners = object.Place().WorldCorners();
    return Rect{corners[0].x, corners[0].y, corners[2].x - corners[0].x,
                corners[2].y - corners[0].y};
  };
  taken_.clear();
  for (const Ref<ui::Selectable>& button : covering_) {
    if (!button || !button->GetObject().IsActive()) continue;
    const Rect taken = place(button->GetObject());
    taken_.push_back({taken.x - kAir, taken.y - kAir, taken.w + 2 * kAir, taken.h + 2 * kAir});
  }
  for (const Ref<Object> building : listBuildings) {
    const Object* hammer = building->FindBelow("hammer");
    if (hammer != nullptr) taken_.push_back(place(*hammer->Parent()));
  }
  if (news->alpha > 0) taken_.push_back(place(news->GetObject()));
  const Rect screen = place(*buttons);
  const auto is_covered = [&](const Rect& board) {
    const auto covers = [&board](const Rect& button) {
      const Rect shared = board.Intersect(button);
      return shared.w > 2 && shared.h > 2;
    };
    return board.Intersect(screen).w < board.w || std::ranges::any_of(taken_, covers);
  };
  std::vector<Rect> houses;  // without the yards around them
  for (Sign& sign : signs_) {
    const Rect building = place(sign.building->GetObject());
    houses.push_back({building.x + building.w * 0.14f, building.y + building.h * 0.2f,
                      building.w * 0.72f, building.h * 0.66f});
    const auto is_free = [&](Vec2 point) {
      return screen.Contains(point) &&
             std::ranges::none_of(taken_, [=](const Rect& taken) { return taken.Contains(point); });
    };
    // Five points up the building's middle: with two hidden it still counts as seen, with three
    // its name and its mark both go.
    const auto seen = std::ranges::count_if(kLooks, [&](float part) {
      return is_free({building.Center().x, building.y + building.h * part});
    });
    sign.name.covered = sign.locked.covered = seen < kMost;
  }
  for (Sign& sign : signs_) {
    sign.locked.covered |= is_covered(place(sign.locked.group->GetObject()));
    if (sign.name.covered) continue;
    Object& plate = sign.name.group->GetObject();
    // Where it hides least of any house, and rather near than far.
    std::optional<Vec2> best;
    float least = 0;
    for (const Vec2 way : kWays) {
      // The plate is really moved to be measured, so the best way has to be set again after the
      // loop.
      plate.Place().SetAnchoredPosition(sign.hangs + way);
      const Rect board = place(plate);
      if (is_covered(board)) continue;
      float hides = 0;
      for (const Rect& house : houses) {
        const Rect shared = board.Intersect(house);
        if (shared.w > 0 && shared.h > 0) hides += shared.w * shared.h / (board.w * board.h);
      }
      // Hiding 0.3 where it hangs costs 0.3; hiding 0.1 from 24 away costs 0.1 + 24 * 0.006 =
      // 0.244 and wins. On a tie the earlier of kWays stays.
      const float costs = hides + way.Length() * kFar;
      if (hides > kMostHidden || (best && costs >= least)) continue;
      best = way;
      least = costs;
    }
    sign.name.covered = !best;
    if (!best) continue;
    plate.Place().SetAnchoredPosition(sign.hangs + *best);
    // A locked building's name shows just while it is pressed, so it keeps no room from others.
    if (!sign.IsLocked()) taken_.push_back(place(plate));
  }
}

void BuildingSigns::Board::Fade(bool shown) const {
  constexpr float kFadesIn = 0.15f;
  const float step = clocks::FrameSeconds() / kFadesIn;
  group->alpha = std::clamp(group->alpha + (shown ? step : -step), 0.0f, 1.0f);
}

void BuildingSigns::OnLateFrame() {
  constexpr int kFramesBetween = 30;  // until buttons that came or went are noticed
  const Vec2 at = signs->Place().WorldPosition();
  // frames_ begins at 0, so the first frame is due and collects before anything is looked for.
  const bool due = --frames_ <= 0;
  if (due) {
    Collect();
    frames_ = kFramesBetween;
  }
  // Between collections only a move of the layer calls for a new search; the fading below goes on
  // in every frame.
  if (due || at != looked_at_) FindCovered();
  looked_at_ = at;
  for (const Sign& sign : signs_) {
    const bool named =
        !sign.IsLocked() || sign.building->GetState() == ui::Selectable::State::Pressed;
    sign.name.Fade(named && !sign.name.covered);
    sign.locked.Fade(!sign.locked.covered);
  }
}
