#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "platform/core/world.h"
#include "platform/ui/button.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"
#include "platform/view/library.h"
#include "platform/view/templates.h"

// The example of docs/screens.md, as it stands there.
namespace {

class NotedGifts : public Component {
 public:
  void ShowTab(int tab) { heard += "tab" + std::to_string(tab) + " "; }
  void Take(Object& row) { heard += "take "; }
  void TakeAll(bool ask) { heard += ask ? "all? " : "all "; }

  std::string heard;
  Refs<ui::Toggle> tabs;
  Ref<Object> rowTemplate;
  Maybe<ui::Button> takeAll;
};
UI_BIND(NotedGifts, tabs, rowTemplate, takeAll, ShowTab, Take, TakeAll)

std::string ReadExample() {
  std::ifstream notes("docs/screens.md");
  std::string text;
  bool inside = false;
  for (std::string line; std::getline(notes, line);) {
    inside = inside || line.starts_with("    TabDialog GiftsUI");
    if (inside && !line.starts_with("    ")) break;
    if (inside) text += line.substr(4) + "\n";
  }
  const size_t name = text.find("GiftsUI");
  return name == std::string::npos ? "" : text.replace(name, 7, "NotedGifts");
}

}  // namespace

TEST(Notes, TheirScreenWorks) {
  World world;
  view::SetTemplateText("NotedGifts", ReadExample());
  for (const view::Problem& problem : view::Library::Instance().Check("NotedGifts")) {
    ADD_FAILURE() << problem.Line();
  }
  NotedGifts* gifts = view::Instantiate<NotedGifts>("UI/NotedGifts", world.Root());
  ASSERT_NE(gifts, nullptr);
  world.Frame(0.1f);
  ASSERT_EQ(gifts->tabs.Count(), 2);
  gifts->tabs[1]->SetOn(true);
  Object& row = gifts->rowTemplate->Clone(*gifts->rowTemplate->Parent());
  row.SetActive(true);
  row.GetBelow<ui::Button>()->Click();
  gifts->takeAll->Click();
  EXPECT_EQ(gifts->heard, "tab1 take all? ");
}

// Whoever follows the notes through the game must find each place.
TEST(Notes, TheirRoadsLeadThroughFilesThatExist) {
  std::ifstream notes("docs/roads.md");
  const std::string text{std::istreambuf_iterator<char>(notes), {}};
  int places = 0;
  for (size_t at = text.find('`'); at != text.npos; at = text.find('`', at + 1)) {
    const size_t end = text.find('`', at + 1);
    const std::string word = text.substr(at + 1, end - at - 1);
    at = end;
    if (word.find('/') == word.npos) continue;
    ++places;
    EXPECT_TRUE(std::filesystem::exists(word) || std::filesystem::exists("src/" + word)) << word;
  }
  EXPECT_GT(places, 10);
}
