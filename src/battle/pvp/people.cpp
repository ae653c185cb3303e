/*
 * Looks up a player's title and kingdom name in the static tables, and starts a letter or a friend
 * request to a player known by his id.
 */
#include "battle/pvp/people.h"

#include "calls/friends.h"
#include "data/client_texts.h"
#include "framework/common_ui/game_ui.h"
#include "social/mail_dialogs.h"
#include "tables/rules.h"

namespace people {

std::string Title(int level) {
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  // A level without a row still shows its number, so 4 reads as "4".
  return title ? fmt::format("{} ({})", GameAssets::GetLocalizeText(title->Name), level)
               : fmt::to_string(level);
}

std::string Kingdom(int id) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(id);
  // An unknown id gives empty text.
  return kingdom ? GameAssets::GetLocalizeText(kingdom->Name) : std::string();
}

void WriteMail(const std::string& userId) {
  ::WriteMail([userId](MailSendMessageUI& letter, auto send,
                       auto close) { letter.Show(userId, std::move(send), std::move(close)); },
              userId);
}

void AskForFriendship(const std::string& userId) {
  constexpr int kFriend = 1;
  NET_FriendRequest(userId, kFriend, [](bool success) {
    // The notice waits for the answer, and a failed request ends without a word.
    if (success) GameUI::Instance().ShowMessage(texts::Notice(), texts::FriendRequestSent());
  });
}

}  // namespace people
