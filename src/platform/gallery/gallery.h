#pragma once

#include <string>

#include "platform/core/component.h"
#include "platform/core/object.h"

// Every widget, text style, effect, animation and layout, on pages one can tap through. A page is a
// template in content/ui/gallery and a line in Gallery.view.
class Gallery : public Component {
 public:
  void ShowPage(std::string page);
  void LoadSoldiers();
  void OpenDialog(std::string dialog);
  void Close();  // the dialog that was opened last

  void OnStart() override { ShowPage(first); }

  std::string first;  // the page to begin with
  Ref<Object> page;

 private:
  Ref<Object> shown_;
  Ref<Object> dialog_;
};

// Opens it in place of the game, in a scene of its own.
Gallery* OpenGallery();
