#pragma once

#include <deque>
#include <optional>

#include "battle/picture/charges.h"
#include "battle/picture/volleys.h"
#include "battle/strategies/scene.h"

namespace battle {

// What strategies do to troops, moment by moment.
class StrategiesPicture {
 public:
  StrategiesPicture(Scenery& scenery, const SoldierPictures& soldiers)
      : scenery_(scenery), soldiers_(soldiers) {}

  void Load();
  void CastLight();  // before anything is drawn
  void Collect();
  bool IsUnderWater(Vec2 at) const;
  bool TurnsRound(const SoldierUnit& unit) const;  // to enemies behind him
  // Where a strategy shows a city on the field, if one does.
  const std::optional<Rect>& City() const { return city_; }

 private:
  Vec2 PlaceOf(const StrategyScene& effect, Where where, int i, int count) const;
  void CollectFirelight();
  void CollectUnder(const StrategyScene& effect, const SceneThings& things);
  void CollectTrace(const StrategyScene& effect, const SceneTrace& trace);
  Vec2 HomeOf(const StrategyScene& effect) const;
  void CollectHome(const StrategyScene& effect, const SceneThings& things);
  void CollectWading(const StrategyScene& effect, const SceneThings& things);
  void CollectBurning(const StrategyScene& effect, const SceneThings& things);
  void CollectThings(const StrategyScene& effect, const SceneThings& things);
  void CollectThing(const StrategyScene& effect, const SceneThings& things, Vec2 at, int number,
                    float looks);
  void CollectBlaze(const Item& fire);
  void CollectPuff(const Item& thing, float since, float left);
  void CollectGuests(const StrategyScene& effect, const SceneGuests& guests);
  void CollectTorch(Vec2 at, Vec2 facing, float part);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  ScenePictures pictures_;
  VolleysPicture volleys_{scenery_, soldiers_, pictures_};
  ChargesPicture charges_{scenery_, soldiers_};
  Series dust_;
  Vec2 home_;        // the place of the troop that uses a strategy
  int home_of_ = 0;  // the number of that strategy's scene
  std::optional<Rect> city_;
  std::deque<draw::Sprite> torrents_;  // of this frame, from the river on
};

}  // namespace battle
