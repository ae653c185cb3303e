#include <gtest/gtest.h>

#include "platform/core/world.h"
#include "platform/draw/offscreen.h"
#include "platform/draw/sprite.h"
#include "platform/gallery/gallery.h"
#include "platform/text/sample_fonts.h"
#include "platform/ui/camera.h"
#include "platform/ui/canvas.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"

namespace {

std::string ReadArt(const std::string& name) {
  std::ifstream file("content/art/out/" + name, std::ios::binary);
  if (!file) throw std::runtime_error("no such file");
  return (std::ostringstream() << file.rdbuf()).str();
}

class GalleryPictures : public Offscreen {
 protected:
  GalleryPictures() {
    LoadSampleFonts();
    for (const char* atlas : {"pieces", "grounds", "signs", "items"})
      draw::LoadAtlas(atlas, ReadArt);
  }
  void Show(const std::string& page, int width, int height) {
    World world;
    ui::Screen::Instance().Set(width, height);
    Object& sheet = Object::Create("sheet", world.Root());
    sheet.Add<ui::Canvas>();
    ui::Camera& camera = Object::Create("camera", world.Root()).Add<ui::Camera>();
    camera.clear = Color{0x3A, 0x12, 0x10, 255};
    camera.target = draw::Texture::Target(width, height);
    Object* shown = view::Instantiate("UI/Gallery", sheet);
    if (page != "Gallery") shown->Get<Gallery>()->ShowPage(page);
    world.Frame(0.1f);
    world.Frame(0.1f);
    world.Frame(0.5f);
    camera.Render();
    Offscreen::Show(camera.target->ReadBack(), page + "-" + std::to_string(width));
  }
};

}  // namespace

TEST_F(GalleryPictures, Draw) {
  const char* page = std::getenv("PAGE");
  if (page != nullptr) Show(page, 1280, 720);
}
