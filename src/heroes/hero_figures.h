#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "models/forward/heroes.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// A strength that a hero has of himself, and with all that he wears and is.
struct Strength {
  int32_t own = 0;
  int32_t total = 0;
};
// Intelligence, strength, agility, soldiers.
std::array<Strength, 4> StrengthsOf(const models::Hero& hero);

// A hero's strengths in the labels of a list. What was added to his own is green.
struct HeroFigures {
  ui::Label* intelligence = nullptr;
  ui::Label* strength = nullptr;
  ui::Label* agility = nullptr;
  ui::Label* soldiers = nullptr;

  void Show(const models::Hero& hero) const;
};

// What each level adds to a hero's stat after so many rebirths.
void ShowGrowth(ui::Label& label, float each_level, int32_t rebornCount);

// Shows a hero's skills for offices or for battle, as many as there are pictures; returns how many.
enum class Skills { Offices, Battle };
int ShowSkills(const models::Hero& hero, Skills which, const Refs<ui::Image>& pictures);

// A hero's skills for the city's offices: pictures, which a touch explains.
class HeroCrafts : public Component {
 public:
  void Show(const models::Hero& hero);  // hidden for a hero without any
  void Explain();

  Refs<ui::Image> Abilities;

 private:
  std::string words_;
};
