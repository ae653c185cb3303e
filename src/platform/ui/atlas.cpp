/*
 * Loads the atlas that `pictures` names from "art/" on creation and holds it as a member.
 */
#include "platform/ui/atlas.h"

#include "platform/files/files.h"
#include "platform/view/bind.h"

namespace ui {

UI_BIND(Atlas, pictures)

void Atlas::OnCreated() {
  loaded_.emplace(std::vector<std::string>{"art/" + pictures}, files::Read);
}

}  // namespace ui
