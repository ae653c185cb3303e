// What it costs to open a page: the first time, when its files are read, and later on.
#include <cstdio>

#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/draw/context.h"
#include "platform/files/files.h"
#include "platform/ui/canvas.h"
#include "platform/view/look.h"
#include "platform/view/templates.h"

// Opens each page twenty times below one sheet, on a null drawing context, and prints the time of
// the first round, the least of all rounds and the number of objects added. The time covers making
// the page and one frame of the world.
int main() {
  draw::OpenNullContext();
  World world;
  files::SetFolders({"build/play/content"});
  view::LoadLook();
  Object& sheet = Object::Create("sheet", world.Root());
  sheet.Add<ui::Canvas>();
  world.Frame(0.016f);

  std::printf("milliseconds to open and lay out, without the driver\n%-18s %8s %8s %8s\n", "",
              "first", "later", "objects");
  for (const char* name : {"GalleryQuestion", "GalleryDialog", "ButtonsPage", "TextsPage",
                           "CellsPage", "ListsPage", "MotionPage", "Gallery"}) {
    double first = 0, later = 1e9;
    size_t objects = 0;
    for (int round = 0; round < 20; ++round) {
      const size_t before = world.ObjectCount();
      const double begin = clocks::RealSeconds();
      Object* opened = view::Instantiate(std::string("UI/") + name, sheet);
      world.Frame(0.016f);
      const double took = (clocks::RealSeconds() - begin) * 1000;
      if (round == 0) first = took;
      // The first round counts here too, so this figure is never above the first.
      later = std::min(later, took);
      objects = world.ObjectCount() - before;
      if (opened != nullptr) opened->Destroy();
      // This frame follows the destruction outside the measured span, before the next round counts
      // the objects again.
      world.Frame(0.016f);
    }
    std::printf("%-18s %8.2f %8.2f %8zu\n", name, first, later, objects);
  }
}
