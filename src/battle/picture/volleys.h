#pragma once

#include <map>

#include "battle/picture/soldier_pictures.h"
#include "battle/strategies/scene.h"

namespace battle {

// The pictures of the things that strategies bring along. Some differ by army.
class ScenePictures {
 public:
  const Series& Of(std::string_view name, int army = 0);

 private:
  std::map<std::pair<std::string_view, int>, Series> found_;
};

// What comes down over a troop, and lies or stands where it hits.
class VolleysPicture {
 public:
  VolleysPicture(Scenery& scenery, const SoldierPictures& soldiers, ScenePictures& pictures)
      : scenery_(scenery), soldiers_(soldiers), pictures_(pictures) {}

  void Collect(const StrategyScene& effect, const SceneVolley& volley);

 private:
  struct Rock {
    Vec2 aim;
    float since;   // seconds from its blow
    float size;    // 1 for a whole rock
    float turned;  // rounds at its blow
    float rolls;   // how far it rolls after its blow
  };
  void CollectRock(const SceneVolley& volley, float side, const Rock& rock);
  void CollectStuck(const StrategyScene& effect, const SceneVolley& volley);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  ScenePictures& pictures_;
};

}  // namespace battle
