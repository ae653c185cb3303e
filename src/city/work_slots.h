#pragma once

#include "city/work_countdown.h"
#include "platform/ui/image.h"

// A place for those who work: at it with a countdown, idle, or still closed. A touch opens the
// work, or what leads to some.
class WorkSlot : public WorkCountdown {
 public:
  enum class State : uint8_t { Closed, Idle, Busy };
  void ShowState(State state, const SpeedUpTarget& work = {});
  virtual void Open() = 0;

  Ref<ui::Image> Icon;
  Ref<ui::Label> workName;

 protected:
  State Shown() const { return state_; }
  virtual std::string PictureOf(State state) const = 0;
  virtual std::string ClosedText() const = 0;
  virtual std::string NameOf(const SpeedUpTarget& work) const = 0;

 private:
  State state_ = State::Closed;
};

// A team of builders.
class UpgradeBuildingSlot : public WorkSlot {
 public:
  void Open() override;

 protected:
  std::string PictureOf(State state) const override;
  std::string ClosedText() const override;
  std::string NameOf(const SpeedUpTarget& work) const override;
};
void ShowBuilders(const Refs<UpgradeBuildingSlot>& slots);

// A place for a research.
class ResearchSlot : public WorkSlot {
 public:
  void Open() override;

 protected:
  std::string PictureOf(State state) const override;
  std::string ClosedText() const override;
  std::string NameOf(const SpeedUpTarget& work) const override;
};
void ShowResearches(const Refs<ResearchSlot>& slots);
