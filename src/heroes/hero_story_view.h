#pragma once

#include <functional>

#include "data/rules/indexes.h"
#include "heroes/hero_equip_slot.h"
#include "models/forward/heroes.h"

// Heroes who are strong together, and what it brings the first of them.
class HeroTeamUp : public Component {
 public:
  // `bond` as GetHeroCompanionInfo has it.
  void Show(const tables::HeroInfo& hero, const DataHelper::Ids& bond, bool active,
            const std::function<bool(int32_t heroId)>& is_here);

  Refs<HeroTeamUpCell> heroes;
  Ref<ui::Label> effect;
  // The server says whether it does, whoever is there.
  Maybe<ui::Label> whetherItHolds;
  Maybe<Object> holds;
};

// Who a hero was, and with whom he stands together.
class HeroStoryView : public Component {
 public:
  // A kind of hero, as if all his companions were there.
  void Show(const tables::HeroInfo& hero);
  // A hero among others; `is_here` tells who they are.
  void Show(const models::Hero& hero, const std::function<bool(int32_t heroId)>& is_here);

  Ref<ui::Label> Bio;
  Refs<HeroTeamUp> teamUps;
  Ref<Object> alone;  // in place of companions

 private:
  void ShowBio(const tables::HeroInfo& hero);
  void ShowTeamUps(const tables::HeroInfo& hero, const std::vector<DataHelper::Ids>& bonds,
                   const std::function<bool(int32_t companionId)>& isActive,
                   const std::function<bool(int32_t heroId)>& is_here);
};
