#pragma once

#include <functional>
#include <vector>

#include "data/texts.h"
#include "framework/table_view.h"
#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/label.h"
#include "platform/ui/toggle.h"
#include "platform/view/bind.h"

// The title of a section, to be chosen.
class HelpSectionCell : public TableViewCell {
 public:
  void Show(int index, const std::string& title, bool selected);

  Ref<ui::Image> Background;
  Ref<ui::Label> Title;
  int Index = 0;
};

// A paragraph of the manual.
class HelpContentCell : public TableViewCell {
 public:
  void Show(const std::string& content, bool showLine);

  Ref<ui::Label> Content;
  Ref<Object> objLine;
};

// The game's manual: topics, their sections, the paragraphs of the one that was chosen. What
// belongs where stands in Help/help.json, the words in a text table of their own.
class HelpUI : public UIController, public ITableViewDataSource {
 public:
  void Show(GameAssets::TextMap texts);
  void ShowTopic(int topic);
  void SelectSection(HelpSectionCell& cell);

  int GetNumberOfRowsForTableView(TableView& tableView) override;
  float GetHeightForRowInTableView(TableView& tableView, int row) override;
  TableViewCell* GetCellForRowInTableView(TableView& tableView, int row) override;

  Refs<ui::Toggle> toggles;
  Ref<TableView> m_tableViewSections, m_tableViewContents;
  Ref<HelpSectionCell> sectionTemplate;
  Ref<HelpContentCell> contentTemplate;

  const std::vector<int>& Texts() const { return texts_; }

 private:
  void LoadHelpTexts();
  std::string TextOf(int id) const;

  GameAssets::TextMap help_texts_;
  int current_topic_ = 0;
  int current_section_ = 0;
  std::vector<int> texts_;  // the shown paragraphs
};

// Reads the manual's words, then opens it over the present view.
void OpenHelp();
