#pragma once

#include "battle/picture/soldier_pictures.h"

namespace battle {

// Who falls, and what stays on the ground where he fell.
class FallenPicture {
 public:
  FallenPicture(Scenery& scenery, const SoldierPictures& soldiers)
      : scenery_(scenery), soldiers_(soldiers) {}

  void Load();
  void Collect();
  void LeaveArrow(const SoldierUnit& archer, Vec2 at, bool to_left);

  struct Body {
    const SoldierUnit* unit;
    uint32_t man;  // his place among the battle's soldiers
    float stays;   // seconds that he lies there
    float lay = 0;

    float Left() const;  // the part of that time to come, 0..1
  };
  const std::vector<Body>& Bodies() const { return bodies_; }

 private:
  struct Relic {
    const draw::Sprite* sprite;
    Vec2 at;
    bool mirrored;
    bool stands = false;  // or lies flat
  };
  void Notice();
  void LetLie(Body& body);
  void KeepRoom();
  bool IsBelowView(Vec2 at) const;
  void CollectBody(const Body& body);
  void LeaveRelic(const SoldierUnit& unit, uint32_t man);
  void Leave(const Relic& relic);

  Scenery& scenery_;
  const SoldierPictures& soldiers_;
  Series dust_, arrow_;
  std::vector<Relic> relics_;
  std::vector<Body> bodies_;
  std::vector<bool> has_fallen_;  // by a man's place among the battle's soldiers
};

}  // namespace battle
