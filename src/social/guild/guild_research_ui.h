#pragma once

#include <memory>

#include "framework/common_ui/fast_use_exp_items_ui.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "platform/ui/image.h"
#include "platform/ui/slider.h"

class GuildResearchUI;

// One research of the guild. While its button is held, the player's points flow into it.
class GuildResearchCell : public TableViewCell, public FastUseExpItemsDelegate {
 public:
  void Show(GuildResearchUI& screen, int32_t type);

  int Level() override;
  int LevelMax() override;
  int64_t ExpSum() override;
  int64_t ExpOfLevel(int level) override;
  int ExpPerItem(int) override { return 1; }
  int GetItemCount(int) override;
  int StartUseItem(Object& button) override;
  void RefreshUsed(int itemId, int count) override;
  void EndUseItem(int itemId, int count) override;
  void RefreshShowLevelExp(int level, int64_t exp, int64_t exp_of_level) override;
  int32_t Type() const { return researchType; }

  Ref<ui::Image> picture;
  Ref<ui::Label> researchName, researchExp, researchLevel, researchEffect, researchNextEffect;
  Ref<ui::Slider> researchExpBar;
  Ref<GrayscaleButton> btnAction;

 private:
  Ref<GuildResearchUI> screen_;
  int32_t researchType = 0;
};

class GuildResearchUI : public UIController {
 public:
  void Show() override;
  void OnCreated() override;

  // For the cells, while points flow into a research.
  int32_t Points() const { return availablePoints; }
  bool Begin();
  void Preview(int32_t more);
  void Spend(int32_t type, int32_t amount);

  Ref<ItemView> guildPoints, guildCoins;
  Ref<TableView> m_tableView;
  Ref<GuildResearchCell> m_cellTemplate;

 private:
  void Refresh();

  ListRows<int32_t, GuildResearchCell> rows_;
  int32_t availablePoints = 0, available_coins_ = 0;  // after what has flowed by now
  bool flowing_ = false;
  bool changed_ = false;  // the server has told news while a preview was shown
  // Lives until the request for a research is answered or lost. The preview is shown as long.
  std::weak_ptr<const bool> awaited_;
};
