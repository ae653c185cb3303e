/*
 * Opens the gallery in a world of its own and works it as a user would, by switching menu entries
 * and clicking buttons, with frames run by hand in between. The checks look at the object tree:
 * which children a page or dialog leaves behind, and where the safe area lies.
 */
#include "platform/gallery/gallery.h"

#include <gtest/gtest.h>

#include "platform/core/world.h"
#include "platform/ui/button.h"
#include "platform/ui/screen.h"
#include "platform/ui/toggle.h"

namespace {

constexpr float kFrame = 1.0f / 60;

}  // namespace

// Twice through all pages: the second time nothing may be left over from the first.
TEST(Gallery, ItsPagesComeAndGo) {
  World world;
  Gallery* gallery = OpenGallery();
  ASSERT_NE(gallery, nullptr);
  const Object& menu = *gallery->GetObject().FindBelow("menu");
  const std::vector<ui::Toggle*> entries = menu.GetAllBelow<ui::Toggle>();
  EXPECT_GE(entries.size(), 9u);
  world.Frame(kFrame);
  size_t objects = 0;
  for (const int round : {1, 2}) {
    for (ui::Toggle* entry : entries) {
      entry->SetOn(true);
      world.Frame(kFrame);
      world.Frame(kFrame);
      ASSERT_EQ(gallery->page->Children().size(), 1u) << entry->Text();
      EXPECT_GT(gallery->page->Child(0)->Children().size(), 1u) << entry->Text();
    }
    // Both rounds end on the same last entry, so the counts can be compared. A page that leaves
    // objects behind makes the second one larger.
    if (round == 1) objects = world.ObjectCount();
  }
  EXPECT_EQ(world.ObjectCount(), objects);
}

TEST(Gallery, DialogsCloseByTheirOwnButtons) {
  World world;
  Gallery* gallery = OpenGallery();
  ASSERT_NE(gallery, nullptr);
  for (const char* name : {"GalleryDialog", "GalleryQuestion"}) {
    gallery->OpenDialog(name);
    world.Frame(kFrame);
    const Object* dialog = gallery->GetObject().FindChild(name);
    ASSERT_NE(dialog, nullptr);
    dialog->FindBelow("close")->Get<ui::Button>()->Click();
    // Looked up again by name, without another frame: the click alone must take the dialog out of
    // the tree, and the old pointer may no longer be used.
    EXPECT_EQ(gallery->GetObject().FindChild(name), nullptr);
  }
}

TEST(Gallery, KeepsClearOfANotch) {
  World world;
  ui::Screen::Instance().Set(2400, 1080);
  ui::Screen::Instance().safe_area = {90, 0, 2310, 1080};
  Gallery* gallery = OpenGallery();
  world.Frame(kFrame);
  const Object& safe = *gallery->GetObject().FindBelow("safe");
  // The safe area is given as x, y, width and height: 90 + 2310 reaches the right edge at 2400,
  // hence the 0 below.
  EXPECT_NEAR(safe.Place().OffsetMin().x, 60, 0.1f);  // 90 pixels at 1.5 a unit
  EXPECT_NEAR(safe.Place().OffsetMax().x, 0, 0.1f);
}
