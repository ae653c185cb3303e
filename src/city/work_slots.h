#pragma once

#include "city/work_countdown.h"
#include "data/client_text.h"
#include "data/sprites.h"
#include "platform/ui/image.h"

// A place for builders or scholars: busy with a countdown, idle, or still closed. A touch opens the
// work, or a way to begin one.
class WorkSlot : public WorkCountdown {
 public:
  enum class State : uint8_t { Closed, Idle, Busy };
  void ShowState(State state, const SpeedUpTarget& work = {});
  virtual void Open() = 0;
  State Shown() const { return state_; }

  Ref<ui::Image> Icon;
  Maybe<ui::Image> picture;  // the building that grows
  Ref<ui::Label> workName;

 protected:
  // How the builders' places differ from the scholars'.
  struct Look {
    const char *closed, *idle, *busy;  // pictures
    const ClientText<0>& closed_text;
    std::string (*name_of)(const SpeedUpTarget& work);
    GameAssets::Sprite (*picture_of)(const SpeedUpTarget& work) = nullptr;
  };
  explicit WorkSlot(const Look& look) : look_(look) {}

 private:
  const Look& look_;
  State state_ = State::Closed;
};

// A team of builders.
class UpgradeBuildingSlot : public WorkSlot {
 public:
  UpgradeBuildingSlot() : WorkSlot(kLook) {}
  void Open() override;

 private:
  static const Look kLook;
};
void ShowBuilders(const Refs<UpgradeBuildingSlot>& slots);

// A place for a research.
class ResearchSlot : public WorkSlot {
 public:
  ResearchSlot() : WorkSlot(kLook) {}
  void Open() override;

 private:
  static const Look kLook;
};
void ShowResearches(const Refs<ResearchSlot>& slots);
