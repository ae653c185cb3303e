#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"

// A character to choose: portrait, name, id and title.
class CharacterInfoView : public Component {
 public:
  int Index = 0;  // in the list of its server
  void Show(int index, int warlordId, const std::string& roleName, const std::string& roleId,
            int roleLevel);

  Ref<ui::Image> TalentBg, warlord;
  Ref<ui::Label> roleNameText, roleIdText, roleLevelText;
};
