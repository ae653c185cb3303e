/*
 * Loads the game's tables, texts and look without a realm and lets the view library check the
 * templates against classes, pictures, paths and sizes. The checks return lists of problems, which
 * become test failures. The tests of first templates do without the loaded tables: they draft a
 * template from a class and look at the draft.
 */
#include <gtest/gtest.h>

#include "data/tables.h"
#include "data/texts.h"
#include "platform/check/check.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/view/bind.h"
#include "platform/view/library.h"
#include "platform/view/look.h"

namespace {

// All templates of content/ui, with all classes, fonts and pictures of the game.
struct AllTemplates : testing::Test {
  // Declared as a member so that it exists before the constructor's body, which starts its tasks
  // in it.
  World world;
  AllTemplates() {
    files::SetFolders({BUILT_CONTENT});
    view::LoadLook();
    // Both readings run side by side; the frames below carry them on without letting time pass.
    const TaskHandle tables = world.Tasks().Start(world.Root(), GameAssets::ReadAllExcels());
    const TaskHandle texts = world.Tasks().Start(world.Root(), GameAssets::ReadAllTexts());
    while (tables.IsRunning() || texts.IsRunning()) world.Frame(0);
  }
  static void Expect(const std::vector<view::Problem>& none) {
    // Adds a failure for each problem, so one run shows them all.
    for (const view::Problem& problem : none) ADD_FAILURE() << problem.Line();
  }
};

}  // namespace

TEST_F(AllTemplates, FitTheirClasses) {
  // Guards against a pass over an empty library, in which no template could be wrong.
  EXPECT_GT(view::Library::Instance().AllNames().size(), 10u);
  Expect(view::CheckTemplates());
  Expect(view::CheckForgottenFields("src"));
}

TEST_F(AllTemplates, NamePicturesThatAreThere) {
  Expect(view::CheckPictures());
  Expect(view::CheckPaths("src"));
  Expect(view::CheckPaths("content/settings"));
}

TEST_F(AllTemplates, FitTheScreenAndAFinger) {
  // Also a first one, in place of the designed.
  view::Library& library = view::Library::Instance();
  library.SetText("GiftRow", view::Draft(*Kind::Find("GiftRow"), library));
  Expect(view::CheckSizes());
}

// Every class that wants objects runs from its first template, as if nobody had designed it yet.
TEST(FirstTemplates, HaveAllThatTheirClassWants) {
  for (const view::Binding& binding : view::AllBindings()) {
    // Bindings without a class, or whose class wants no objects, have nothing to check here.
    if (binding.kind == nullptr || !view::WantsObjects(*binding.kind)) continue;
    World world;
    view::Library& library = view::Library::Instance();
    library.AllNames();
    library.SetText(binding.name, view::Draft(*binding.kind, library));
    for (const view::Problem& problem : library.Check(binding.name)) {
      ADD_FAILURE() << problem.Line();
    }
  }
}

TEST(FirstTemplates, HaveListsThatShowTheirRows) {
  World world;
  view::Library& library = view::Library::Instance();
  library.AllNames();
  const std::string draft = view::Draft(*Kind::Find("GiftsUI"), library);
  // The spaces count: the nesting of the row under the list's content is expressed by indentation.
  EXPECT_NE(draft.find("ScrollView.table list size=*,400\n"
                       "          in content\n"
                       "            sample GiftRow rowTemplate\n"),
            draft.npos)
      << draft;
}
