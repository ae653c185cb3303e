#pragma once

#include <string_view>
#include <vector>

#include "battle/picture/light.h"
#include "battle/playback/battle_controller.h"
#include "platform/draw/canvas.h"

// What a battle's picture is made of. Painters read the battle and hand in what they want to be
// seen; the scenery keeps the order, the view and the light.
namespace battle {

inline constexpr float kUnit = 0.01f;                        // a picture's pixel on the field
inline constexpr const char* kArmies[] = {"indigo", "red"};  // by army colour, 1 the player's

// The pictures of one thing, in order.
using Series = std::vector<const draw::Sprite*>;
Series FindSeries(std::string_view name);
const draw::Sprite* Turning(const Series& series, float part);  // any number of rounds

// What is drawn after what. Things that stand hide whoever is behind them; those that lie flat are
// below all men, the soil that a strategy leaves and the water on it below those.
struct Depth {
  enum Layer { Soil, Water, Lying, Standing, Flying };

  Depth(float ground) : y(ground) {}
  Depth(Layer on, float ground = 0) : layer(on), y(ground) {}
  Depth Behind(float by) const { return {layer, y + by}; }

  Layer layer = Standing;
  float y;  // what is farther away is drawn earlier
};

struct Item {
  Depth depth;
  const draw::Sprite* sprite;
  Vec2 at;
  Vec2 scale;
  float turn;
  Color color;
  bool shines = false;  // doesn't darken with the land
};

class Scenery {
 public:
  // Begins a frame that shows the field from `left` to `right`.
  void Begin(const BattleController& battle, draw::Canvas& canvas, const Affine2& view, float left,
             float right);
  void Put(const Item& item) { items_.push_back(item); }
  void DrawAtOnce(const Item& item) const;  // below everything that Draw draws
  void Draw();                              // what was put, the farthest first

  draw::Canvas& Canvas() const { return *canvas_; }
  const Affine2& View() const { return view_; }
  const BattleController& Battle() const { return *battle_; }
  float Left() const { return left_; }
  float Right() const { return right_; }
  float Seen(Vec2 at) const { return battle_->GetFog().Shown(at); }  // 0 in the fog, 1 in sight

  Light light;

 private:
  const BattleController* battle_ = nullptr;
  draw::Canvas* canvas_ = nullptr;
  Affine2 view_;
  float left_ = 0, right_ = 0;
  std::vector<Item> items_;
};

}  // namespace battle
