/*
 * Lists the ways to open the screens that deal with other people, along with accounts, settings
 * and the common message dialogs. Screens of the guild start from GuildSceneUI and are refused
 * with Lack when the player has no guild. The common dialogs get sample words and two sample
 * questions, so they need nothing from the player's state.
 */
#include "app/driving/ways.h"
#include "app/screens/account_dialogs.h"
#include "app/screens/system_ui.h"
#include "data/player/player.h"
#include "data/player/server_clock.h"
#include "framework/common_ui/confirm_cost_ui.h"
#include "framework/common_ui/help_ui.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "models/guild.h"
#include "models/mail.h"
#include "social/chat_ui.h"
#include "social/friends/friends_ui.h"
#include "social/guild/guild_donation_ui.h"
#include "social/guild/guild_list_view.h"
#include "social/guild/guild_members.h"
#include "social/guild/guild_research_ui.h"
#include "social/guild/guild_scene_ui.h"
#include "social/guild/guild_shop_ui.h"
#include "social/guild/guild_view.h"
#include "social/mail_box_ui.h"
#include "social/mail_dialogs.h"

namespace ways {
namespace {

// The loop returns in its first pass and so takes the first letter of the inbox. The throw is
// reached only when there is none.
Shared<const models::Gift> ALetter() {
  for (const auto& [id, letter] : Player().Inbox().Inbox_()) {
    return Shared<const models::Gift>(letter);
  }
  throw Lack("no letter has come");
}

// Makes a way for a guild screen that opens without arguments. Its name is read from the class, so
// the two can't drift apart, and the last field names the screen it starts from.
template <class Screen>
Way InTheGuild() {
  return {std::string(Kind::Of<Screen>().name),
          [] {
            // Tested when the way is taken, not when the list is made, since the player may join
            // or leave a guild in between.
            if (Player().Communication().GuildId() <= 0) throw Lack("he belongs to no guild");
            OpenScreen<Screen>();
          },
          "GuildSceneUI"};
}

// Has a second answer and no cost, for the dialog with several buttons. kQuestion has a cost
// instead, which the dialogs that confirm a payment need.
const Question kChoice{.title = "Nhắc", .message = "Chọn đường nào?", .other = "Đường kia"};
const Question kQuestion{.title = "Nhắc", .message = "Có chắc không?", .cost = 5};

}  // namespace

// MessageUI appears under three names, as one class serves several templates. The end of its timer
// is worked out on opening; a fixed time would have run down while the list lay unused.
Ways PeopleWays() {
  return {
      FromCastle("ChatUI", "ShowChat"),
      FromCastle("FriendsUI", "ShowFriends"),
      To<MailBoxUI>(),
      To<MailInboxDetailUI>(ALetter, true),
      To<MailSendMessageUI>(),

      FromCastle("GuildSceneUI", "ShowGuild"),
      To<CreateGuildUI>(),
      Press("ListGuildUI", "GuildSceneUI", &GuildView::ShowGuildList),
      InTheGuild<GuildApproveRequestsUI>(),
      InTheGuild<GuildDonationUI>(),
      InTheGuild<GuildEditAnnouncementUI>(),
      InTheGuild<GuildLogUI>(),
      InTheGuild<GuildMemberListUI>(),
      InTheGuild<GuildMembersDonateUI>(),
      InTheGuild<GuildResearchUI>(),
      InTheGuild<GuildShopUI>(),

      To<SystemUI>(),
      To<NotiSettingsUI>(),
      To<UpdatePlayerInfoUI>(),
      To<ResetAccountUI>(),
      To<DeleteAccountUI>(),
      {"HelpUI", OpenHelp},

      To<MessageUI>(std::string("Nhắc"), std::string("Đã xong.")),
      To<MessageUI>(Template{"InfoUI"}, std::string("Nhắc"), std::string("Đã xong.")),
      To<MessageUI>(Template{"MessageTimerUI"}, &MessageUI::ShowTimer, std::string("Nhắc"),
                    std::string("Chờ đã."), [] { return ServerNow() + 60; }),
      To<MessageActionUI>(kQuestion, Nothing()),
      To<MessageActionUI>(Template{"MessageActionMultiUI"}, kChoice, Nothing()),
      To<ConfirmCostUI>(kQuestion, Nothing()),
      To<ConfirmCash2UI>(kQuestion, Nothing()),
      To<InputDialogUI>(InputDialogUI::Words{"Tên", "Đặt tên"}, Nothing()),
  };
}

}  // namespace ways
