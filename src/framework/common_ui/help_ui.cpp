/*
 * Fills the manual's screen from two sources: a JSON file that says which sections and paragraph
 * ids belong to each topic, and a text table that turns ids into words. Choosing a topic or a
 * section rebuilds texts_, the ids of the paragraphs to show, and then reloads the two tables,
 * which ask this class for their rows. texts_ therefore has to be up to date before a reload.
 * OpenHelp waits for the words before it opens the screen, since the tabs take their names from
 * them at once.
 */
#include "framework/common_ui/help_ui.h"

#include <algorithm>

#include "data/sprites.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/opening.h"
#include "framework/windows.h"
#include "platform/core/log.h"
#include "platform/files/files.h"
#include "platform/json/json.h"

UI_BIND(HelpSectionCell, Background, Title)
UI_BIND(HelpContentCell, Content, objLine)
UI_BIND(HelpUI, toggles, m_tableViewSections, m_tableViewContents, sectionTemplate, contentTemplate,
        ShowTopic, SelectSection)

namespace {

// The numbers here are ids in the text table, except for the count in sections and the index in
// Removed.
struct HelpTopic {
  int name = 0;
  int first_section = 0;
  int sections = 0;
  std::vector<int> texts;  // two a section: first and last paragraph
  struct Removed {
    int section;
    std::vector<int> texts;
  };
  // Ids that lie inside a section's range of paragraphs but are not to be shown.
  std::vector<Removed> removed;
};

// Read once a run.
const std::vector<HelpTopic>& Topics() {
  static const std::vector<HelpTopic> topics = [] {
    std::vector<HelpTopic> read;
    const json::Value data = json::Parse(files::Read("Help/help.json"));
    for (const json::Value& value : data["Topics"].Items()) {
      const std::vector<int> sections = value["Sections"].Ints();
      // Both ends are read by index below, so a pair is required.
      if (sections.size() != 2) throw std::runtime_error("a help topic has no sections");
      // The pair counts both its ends: 12 and 15 make four sections, with the text ids 12 to 15 as
      // their titles.
      HelpTopic topic{value["Name"].Int(),
                      sections[0],
                      sections[1] - sections[0] + 1,
                      value["Texts"].Ints(),
                      {}};
      for (const json::Value& removed : value["Removed"].Items()) {
        topic.removed.push_back({removed["SectionIdx"].Int(), removed["TextIds"].Ints()});
      }
      read.push_back(std::move(topic));
    }
    return read;
  }();
  return topics;
}

}  // namespace

void HelpSectionCell::Show(int index, const std::string& title, bool selected) {
  Index = index;
  Title->SetText(title);
  Background->SetShown(selected);
  const auto& look = GameAssets::Instance();
  Title->SetColor(selected ? look.EventColorTabOn : look.ColorTabOn);
}

void HelpContentCell::Show(const std::string& content, bool showLine) {
  Content->SetText(content);
  objLine->SetActive(showLine);
}

// The words are stored first, because TextOf looks them up for the tabs. Tabs beyond the last
// topic are hidden. The first topic is loaded before the tables get their data source, so that
// they find its rows in place.
void HelpUI::Show(GameAssets::TextMap texts) {
  help_texts_ = std::move(texts);
  for (int i = 0; i < toggles.Count(); ++i) {
    const bool there = i < std::ssize(Topics());
    toggles[i]->SetShown(there);
    if (there) toggles[i]->SetText(TextOf(Topics()[static_cast<size_t>(i)].name));
  }
  toggles[0]->SetOnSilently(true);
  ShowTopic(0);
  m_tableViewSections->SetDataSource(this);
  m_tableViewContents->SetDataSource(this);
}

// A section's index counts within its topic, so a new topic starts again at the first one.
void HelpUI::ShowTopic(int topic) {
  current_topic_ = topic;
  current_section_ = 0;
  LoadHelpTexts();
  m_tableViewSections->ReloadData();
  m_tableViewContents->ReloadData();
}

void HelpUI::SelectSection(HelpSectionCell& cell) {
  current_section_ = cell.Index;
  LoadHelpTexts();
  // Only the highlight moves here and the number of sections stays, so the visible rows are
  // enough. The paragraphs are others and need a full reload.
  m_tableViewSections->ReloadVisible();
  m_tableViewContents->ReloadData();
}

// Each section owns two entries of the topic's texts, the first and the last id. With 100, 103,
// 104, 104 the section 0 shows 100 to 103 and the section 1 only 104.
void HelpUI::LoadHelpTexts() {
  texts_.clear();
  const HelpTopic& topic = Topics()[static_cast<size_t>(current_topic_)];
  const auto at = static_cast<size_t>(current_section_) * 2;
  // A section without a full pair keeps the list empty, and its table has no rows.
  if (at + 1 >= topic.texts.size()) return;
  for (int id = topic.texts[at]; id <= topic.texts[at + 1]; ++id) texts_.push_back(id);
  for (const HelpTopic::Removed& removed : topic.removed) {
    if (removed.section != current_section_) continue;
    for (const int id : removed.texts) {
      // The range holds each id once, so erasing the first match is enough; an id outside the
      // range is passed over.
      const auto found = std::find(texts_.begin(), texts_.end(), id);
      if (found != texts_.end()) texts_.erase(found);
    }
  }
}

// An id without an entry gives an empty text.
std::string HelpUI::TextOf(int id) const {
  return std::string(help_texts_.Find(id).value_or(""));
}

int HelpUI::GetNumberOfRowsForTableView(TableView& tableView) {
  if (&tableView == m_tableViewContents.Get()) return static_cast<int>(texts_.size());
  return Topics()[static_cast<size_t>(current_topic_)].sections;
}

float HelpUI::GetHeightForRowInTableView(TableView& tableView, int row) {
  if (&tableView == m_tableViewSections.Get()) return sectionTemplate->GetObject().Place().Height();
  constexpr float kRoom = 20, kLeast = 40;
  const float width = contentTemplate->GetObject().Place().Width();
  // The template serves as the measure: it takes the row's words and tells how high they get at
  // its width. A text 70 high makes a row of 90, one 15 high still gets the least, 40.
  contentTemplate->Content->SetText(TextOf(texts_[static_cast<size_t>(row)]));
  return std::max(kLeast, contentTemplate->Content->PreferredHeight(width) + kRoom);
}

TableViewCell* HelpUI::GetCellForRowInTableView(TableView& tableView, int row) {
  if (&tableView == m_tableViewSections.Get()) {
    auto* cell = tableView.GetReusableCell(*sectionTemplate);
    // Titles have consecutive ids: with 12 as the first section, row 2 shows the text 14.
    const int title = Topics()[static_cast<size_t>(current_topic_)].first_section + row;
    cell->Show(row, TextOf(title), row == current_section_);
    return cell;
  }
  auto* cell = tableView.GetReusableCell(*contentTemplate);
  // The line is shown for every paragraph but the last: of three, rows 0 and 1 have it.
  cell->Show(TextOf(texts_[static_cast<size_t>(row)]), row + 1 < std::ssize(texts_));
  return cell;
}

void OpenHelp() {
  // The lambda captures nothing, as it is gone while the task still waits; the texts live in the
  // task's own frame.
  const auto open = []() -> Task {
    GameUI& ui = GameUI::Instance();
    GameAssets::TextMap texts;
    ui.ShowLoading("");
    co_await GameAssets::ReadAsync(GameAssets::GetTextPathLocalize("HelpText"), texts);
    ui.HideLoading();
    OpenScreen<HelpUI>(std::move(texts));
  };
  GameUI::Instance().StartTask(open());
}

// The variable exists for its initializer, which registers the window when the program starts.
static const bool window = RegisterWindow("HelpUI", OpenHelp);
