#pragma once

#include <string>
#include <vector>

#include "data/live/first_pages.h"
#include "framework/common_ui/item_view.h"
#include "framework/common_ui/touch_parts.h"
#include "framework/kit/list_rows.h"
#include "framework/kit/page_turner.h"
#include "framework/ui_controller.h"
#include "models/forward/arena.h"
#include "models/forward/guild.h"
#include "platform/ui/input_field.h"
#include "protocol/sync/sync_object.h"

class FetchListGuildResponse;
using GuildPtr = Shared<const models::Guild>;

// A guild among others, or its place in a ranking.
class GuildRow : public TableViewCell {
 public:
  void Show(const GuildPtr& guild, bool requestSent);
  void ShowTop(int index, const models::TopRecord& top);

  GuildPtr Guild;
  Ref<ui::Image> icon, rankBg;
  Ref<ui::Label> rank, guildName, glory, numMembers;
  Maybe<GrayscaleButton> btnJoin;
  Maybe<ui::Label> joinStatus;
  Maybe<Object> own;  // marks the player's own guild
  Maybe<Object> sent;
};

// All guilds, page by page, in the server's order. Who has none can apply to one or found his own.
class GuildListView : public UIGroup {
 public:
  static constexpr int NUM_GUILDS_PER_PAGE = 6;

  void Show(std::vector<GuildPtr> guilds, int32_t guildCount);
  void NextPage() { Turn(1); }
  void PrevPage() { Turn(-1); }
  void JoinGuild(GuildRow& row);
  void CreateNew();
  void OnCreated() override;

  bool viewOnly = false;
  Ref<TableView> m_tableView;
  Ref<GuildRow> m_cellTemplate;
  Ref<PageTurner> pager;
  Maybe<Object> empty;

 private:
  void Turn(int pages);
  void RefreshList(std::vector<GuildPtr> guilds, int32_t guildCount);

  ListRows<GuildPtr, GuildRow> rows_;
  int numPages = 0, currentPage = 0;
};

GuildPage GuildPageOf(const FetchListGuildResponse& reply);
std::string GuildRankText(int32_t rank);  // the first ranks have colours of their own

// The list of all guilds, for a member of one.
class ListGuildUI : public UIController {
 public:
  void Show(GuildPage page);
  Ref<GuildListView> content;
};

// One of the signs that a new guild can take.
class GuildSign : public Component {
 public:
  Ref<ui::Image> icon;
  Ref<Object> selection;
};

// Founds a guild: its name and its sign.
class CreateGuildUI : public UIController {
 public:
  void Show() override;
  void SelectIcon(int index);
  void Create();
  bool HoldsWork() const override { return true; }

  Ref<ui::InputField> inputName;
  Refs<GuildSign> signs;
  Ref<ItemView> cost;

 private:
  int32_t guildType = 1;
};
