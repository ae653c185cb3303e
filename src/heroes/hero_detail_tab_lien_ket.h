#pragma once

#include "heroes/hero_detail_tab.h"

// A hero's story, and the companions he is stronger with: a HeroStoryView on the same object.
class HeroDetailTabLienKet : public HeroDetailTab {
 private:
  void Draw() override;
};
