/*
 * Answers what screens about other players ask in common and starts the actions they offer.
 * Titles, kingdoms, ties and matches are read at once from the tables or from the local player's
 * state. Cards and friend requests go through the server instead, so their screen or message
 * appears in the reply callback, and only on success.
 */
#include "social/people.h"

#include "battle/pvp/opponent_info_ui.h"
#include "calls/friends.h"
#include "data/player/player.h"
#include "data/rules/features.h"
#include "framework/dialogs.h"
#include "framework/opening.h"
#include "messages/friends.h"
#include "models/guild.h"
#include "models/player.h"
#include "social/mail_dialogs.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/social.h"

namespace people {
namespace {

// Goes through all members, as the search is by user id and not by the map's key. The result
// points at a member and is no copy, so use it at once.
const models::GMember* MemberIn(const SyncMapObject<models::GMember>& members,
                                const std::string& userId) {
  for (const auto& [id, member] : members) {
    if (member.UserId() == userId) return &member;
  }
  return nullptr;
}

}  // namespace

// A level without a row in the table still gets a text: the bare number, such as "4".
std::string Title(int level) {
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  return title ? fmt::format("{} ({})", GameAssets::GetLocalizeText(title->Name), level)
               : fmt::to_string(level);
}

std::string Kingdom(int id) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(id);
  return kingdom ? GameAssets::GetLocalizeText(kingdom->Name) : std::string();
}

// The first reason found wins, so a player who is too young hears that even about a guild mate.
// Guild id 0 doesn't count as a shared guild. At level 10, opponents of 10 and 11 are Fair, those
// of 9 or 12 are OtherLevel.
Match MatchWith(const models::Index& opponent) {
  const PlayerState& player = Player();
  const int own = player.Game().Level(), his = opponent.Level();
  if (own < feature::kFightsFromLevel) return Match::TooYoung;
  if (opponent.GuildId() > 0 && opponent.GuildId() == player.Communication().GuildId()) {
    return Match::SameGuild;
  }
  return his == own || his == own + 1 ? Match::Fair : Match::OtherLevel;
}

// The teacher goes first, then friends, then students; whoever is in two lists is found as the
// earlier one. A teacher with id 0 is skipped.
const models::GMember* TieTo(const std::string& userId) {
  const models::Communication& ties = Player().Communication();
  if (ties.Teacher().Id() > 0 && ties.Teacher().UserId() == userId) return &ties.Teacher();
  const models::GMember* const pal = MemberIn(ties.Friends(), userId);
  return pal ? pal : MemberIn(ties.Students(), userId);
}

std::string TieName(const models::GMember& member) {
  constexpr int32_t kFriend = 1, kTeacher = 2;
  return member.FriendType() == kFriend    ? texts::TieFriend()
         : member.FriendType() == kTeacher ? texts::TieMaster()
                                           : texts::TieStudent();
}

void WriteMail(const std::string& userId, const std::string& name) {
  OpenScreen<MailSendMessageUI>(&MailSendMessageUI::ShowTo, userId, name);
}

bool IsSomebodyElse(const std::string& userId) {
  if (!userId.empty() && userId != Player().Index().UserId()) return true;
  ShowMessage(texts::Notice(), texts::IdIsWrong());
  return false;
}

// On success `told` runs before the card opens, so a caller can still close or change its own
// screen. On failure neither happens.
void ShowWho(const std::string& userId, std::function<void()> told) {
  NET_FetchOpponentInfo(userId, [told = std::move(told)](const auto& reply) {
    if (!reply->Success()) return;
    if (told) told();
    OpenScreen<OpponentInfoUI>(reply->UserInfo);
  });
}

void AskForFriendship(const std::string& userId) {
  constexpr int kFriend = 1;
  NET_FriendRequest(userId, kFriend, [](bool success) {
    if (success) ShowMessage(texts::Notice(), texts::FriendRequestSent());
  });
}

}  // namespace people
