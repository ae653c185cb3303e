#include "social/people.h"

#include <unordered_map>

#include "calls/friends.h"
#include "data/player/player.h"
#include "data/player/player_model.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "models/guild.h"
#include "social/mail_dialogs.h"
#include "tables/rules.h"
#include "texts/common.h"

namespace people {
namespace {

std::unordered_map<std::string, int32_t>& Met() {
  static std::unordered_map<std::string, int32_t> warlords;
  return warlords;
}

}  // namespace

std::string Title(int level) {
  const auto* title = tables::WarlordTitleInfo::mapInfo.Find(level);
  return title ? fmt::format("{} ({})", GameAssets::GetLocalizeText(title->Name), level)
               : fmt::to_string(level);
}

std::string Kingdom(int id) {
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(id);
  return kingdom ? GameAssets::GetLocalizeText(kingdom->Name) : std::string();
}

Match MatchWith(const models::Index& opponent) {
  const PlayerModel& player = Player();
  const int own = player.Game().Level(), his = opponent.Level();
  if (own < kFightsFrom) return Match::TooYoung;
  if (opponent.GuildId() > 0 && opponent.GuildId() == player.Communication().GuildId()) {
    return Match::SameGuild;
  }
  return his == own || his == own + 1 ? Match::Fair : Match::OtherLevel;
}

int32_t WarlordOf(const std::string& userId) {
  const PlayerModel& player = Player();
  const models::Communication& ties = player.Communication();
  if (userId == player.Index().UserId()) return player.Index().Warlord();
  if (userId == ties.Teacher().UserId()) return ties.Teacher().Warlord();
  const SyncMapObject<models::GMember>* const lists[] = {&ties.Friends(), &ties.Students(),
                                                         &player.GuildData().Members()};
  for (const auto* members : lists) {
    for (const auto& [id, member] : *members) {
      if (member.UserId() == userId) return member.Warlord();
    }
  }
  const auto met = Met().find(userId);
  return met == Met().end() ? 0 : met->second;
}

void Meet(const models::Index& player) {
  Met()[player.UserId()] = player.Warlord();
}

void WriteMail(const std::string& userId, const std::string& name) {
  GameUI::Instance().Open<MailSendMessageUI>(&MailSendMessageUI::ShowTo, userId, name);
}

bool IsSomebodyElse(const std::string& userId) {
  if (!userId.empty() && userId != Player().Index().UserId()) return true;
  ShowMessage(texts::Notice(), texts::IdIsWrong());
  return false;
}

void AskForFriendship(const std::string& userId) {
  constexpr int kFriend = 1;
  NET_FriendRequest(userId, kFriend, [](bool success) {
    if (success) ShowMessage(texts::Notice(), texts::FriendRequestSent());
  });
}

}  // namespace people
