#pragma once

#include <string>

#include "models/forward/guild.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/view/bind.h"

// Who a row is about: his lord's face, his name, and a line below it.
class PersonLine : public Component {
 public:
  void Show(const models::GMember& person, const std::string& line);

  Ref<ui::Image> portrait;
  Ref<ui::Label> personName, below;
};

// Whether a player is online, or for how long he has been away.
class Presence : public Component {
 public:
  void Show(const models::GMember& person);

  Ref<ui::Image> lamp;
  Ref<ui::Label> since;
  Ref<Object> present;
};
