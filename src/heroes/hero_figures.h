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

// What a hero can do, as all lists of heroes show it.

// What was added to his own strength is green. Where there is no label, nothing is shown.
struct HeroFigures {
  ui::Label* intelligence = nullptr;
  ui::Label* strength = nullptr;
  ui::Label* agility = nullptr;
  ui::Label* soldiers = nullptr;

  void Show(const models::Hero& hero) const;
};

// What each of his levels adds to a stat, in the way his rebirths raise it.
void ShowGrowth(ui::Label& label, float each_level, int32_t rebornCount);

// The pictures of his skills, for offices or for battle, as many as there is room for. Says how
// many.
enum class Skills { Offices, Battle };
int ShowSkills(const models::Hero& hero, Skills which, const Refs<ui::Image>& pictures);

// The same in words.
std::string ExplainSkills(const models::Hero& hero, Skills which);

// What he is good at in the city's offices: its pictures, and in words for who touches them.
class HeroCrafts : public Component {
 public:
  void Show(const models::Hero& hero);  // who has none doesn't show it
  void Explain();

  Refs<ui::Image> Abilities;

 private:
  std::string words_;
};
