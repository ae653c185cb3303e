/*
 * Shows one page template inside `page` and at most one dialog inside the gallery's own object; a
 * new one is made after the one before it is destroyed. OpenGallery sets up the scene and canvas
 * that hold the gallery.
 */
#include "platform/gallery/gallery.h"

#include "platform/core/world.h"
#include "platform/draw/sprite.h"
#include "platform/files/files.h"
#include "platform/shell/openings.h"
#include "platform/ui/canvas.h"
#include "platform/view/bind.h"
#include "platform/view/templates.h"

void Gallery::ShowPage(std::string name) {
  if (shown_) shown_->Destroy();
  shown_ = view::Instantiate("UI/" + name, *page);
}

// Battles bring their own pictures; here they are wanted for one page.
void Gallery::LoadSoldiers() {
  // One sprite stands for all four atlases, so they load only when it can't be found.
  if (draw::FindSprite("soldier1-red-Idle-0") != nullptr) return;
  draw::LoadAtlases({"art/soldiers-foot-red", "art/soldiers-foot-indigo", "art/soldiers-riders",
                     "art/soldiers-elephants-indigo"},
                    [](const std::string& path) { return files::Read(path); });
}

void Gallery::OpenDialog(std::string name) {
  Close();
  dialog_ = view::Instantiate("UI/" + name, GetObject());
}

void Gallery::Close() {
  if (dialog_) dialog_->Destroy();
}

Gallery* OpenGallery() {
  Object& scene = World::Instance().AddScene("gallery");
  Object& canvas = Object::Create("canvas", scene);
  canvas.Add<ui::Canvas>();
  return view::Instantiate<Gallery>("UI/Gallery", canvas);
}

// Being a static's initial value, the registration runs at start-up, before anybody can ask for
// the opening.
static const bool opening =
    shell::RegisterOpening("gallery", [](const std::vector<std::string>&) { OpenGallery(); });

UI_BIND(Gallery, first, page, ShowPage, LoadSoldiers, OpenDialog, Close)
