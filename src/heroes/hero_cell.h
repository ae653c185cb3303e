#pragma once

#include <cstdint>

#include "models/forward/heroes.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

namespace tables {
struct HeroInfo;
}

// One hero wherever heroes are listed: portrait, power, level with its progress, rebirths.
class HeroCell : public Component {
 public:
  void Show(const models::Hero& hero);
  void Show(const tables::HeroInfo& heroInfo, int power, int level, int64_t exp, int rebornCount);

  Ref<ui::Image> TalentBg, Image, ExpBar;
  Ref<ui::Label> Power, Level;
  Refs<Object> Stars;

 private:
  void ShowWho(const tables::HeroInfo& heroInfo, int level);
};
