#pragma once

#include "framework/common_ui/item_view.h"
#include "framework/kit/list_rows.h"
#include "framework/ui_controller.h"
#include "social/guild/guild_members.h"

// One way to give something to the guild.
class GuildDonateItem : public Component {
 public:
  void Show(int64_t cash, int64_t gold);

  int donateId = 0;
  Ref<ui::Label> bonusPoints;
  Ref<ItemView> cost;
};

class GuildDonationUI : public UIController {
 public:
  void Show() override;
  void Donate(GuildDonateItem& item);
  void ShowHelp();

  Ref<ui::Label> guildPoints, todayPoints;
  Refs<GuildDonateItem> donateItems;

 private:
  void Refresh();
};

// A member in the ranking of those who have given most.
class GuildMemberDonateCell : public GuildMemberRow {
 public:
  Ref<ui::Label> memberRank;
  Ref<ui::Image> rankBg;
};

class GuildMembersDonateUI : public UIController {
 public:
  void Show() override;

  Ref<TableView> m_tableView;
  Ref<GuildMemberDonateCell> m_cellTemplate;

 private:
  void Refresh();

  ListRows<GMemberPtr, GuildMemberDonateCell> rows_;
};
