#pragma once

#include <string>

#include "framework/common_ui/count_entry.h"
#include "framework/common_ui/number_run.h"
#include "framework/common_ui/visual_widgets.h"
#include "framework/kit/countdown_label.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/reward_strip.h"
#include "framework/ui_controller.h"

class KitLine : public TableViewCell {
 public:
  Ref<ui::Label> number, words;
};

// Every common dialog, the parts that screens are put together from, and a long list: what the
// widgets' gallery can't show, because it needs the game's texts, tables and screens.
//
//   tools/drive kit
class KitGallery : public UIController {
 public:
  void Open(std::string dialog);
  void Count(int count);
  void Restart();
  static Task Launch();
  static std::vector<std::string> Dialogs();  // the names that Open takes

  Ref<RewardStrip> rewards;
  Ref<CountdownLabel> time;
  Ref<CountEntry> amount;
  Ref<NumberRun> jackpot;
  Ref<DiamondGraph> strengths;
  Ref<TableView> lines;
  Ref<KitLine> lineTemplate;

 protected:
  void OnUIStart() override;

 private:
  ListRows<int, KitLine> rows_;
};
