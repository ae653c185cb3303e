#include "social/people.h"

#include <unordered_map>

#include "battle/pvp/opponent_info_ui.h"
#include "calls/friends.h"
#include "data/player/player.h"
#include "data/player/player_model.h"
#include "data/rules/features.h"
#include "framework/common_ui/game_ui.h"
#include "framework/dialogs.h"
#include "messages/friends.h"
#include "models/guild.h"
#include "session/connection.h"
#include "session/game_request_road.h"
#include "social/mail_dialogs.h"
#include "tables/rules.h"
#include "texts/common.h"
#include "texts/social.h"

namespace people {
namespace {

std::unordered_map<std::string, int32_t>& Met() {
  static std::unordered_map<std::string, int32_t> warlords;
  return warlords;
}

const models::GMember* MemberIn(const SyncMapObject<models::GMember>& members,
                                const std::string& userId) {
  for (const auto& [id, member] : members) {
    if (member.UserId() == userId) return &member;
  }
  return nullptr;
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
  if (own < feature::kFightsFromLevel) return Match::TooYoung;
  if (opponent.GuildId() > 0 && opponent.GuildId() == player.Communication().GuildId()) {
    return Match::SameGuild;
  }
  return his == own || his == own + 1 ? Match::Fair : Match::OtherLevel;
}

int32_t WarlordOf(const std::string& userId) {
  const PlayerModel& player = Player();
  if (userId == player.Index().UserId()) return player.Index().Warlord();
  if (const models::GMember* known = TieTo(userId)) return known->Warlord();
  if (const models::GMember* mate = MemberIn(player.GuildData().Members(), userId)) {
    return mate->Warlord();
  }
  const auto met = Met().find(userId);
  return met == Met().end() ? 0 : met->second;
}

void Meet(const models::Index& player) {
  Met()[player.UserId()] = player.Warlord();
}

void Introduce(const std::string& userId, std::function<void()> met) {
  Connection* const game = Connection::Find();
  if (game == nullptr || !game->IsRoleLoaded()) return;
  game->WhenJoined([game, userId, met = std::move(met)] {
    const auto heard = [met](const std::shared_ptr<FetchOpponentInfoResponse>& reply) {
      if (!reply->Success()) return;
      Meet(*reply->UserInfo);
      met();
    };
    game->NetClient()->SendRequest(FetchOpponentInfoRequest::Create(userId),
                                   game->NetSession().Value(),
                                   GameRequestRoad::Handler<FetchOpponentInfoResponse>(heard));
  });
}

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
  GameUI::Instance().Open<MailSendMessageUI>(&MailSendMessageUI::ShowTo, userId, name);
}

bool IsSomebodyElse(const std::string& who) {
  const models::Index& own = Player().Index();
  if (!who.empty() && who != own.UserId() && who != own.UserName()) return true;
  ShowMessage(texts::Notice(), texts::IdIsWrong());
  return false;
}

void ShowWho(const std::string& userId, std::function<void()> told) {
  NET_FetchOpponentInfo(userId, [told = std::move(told)](const auto& reply) {
    if (!reply->Success()) return;
    if (told) told();
    GameUI::Instance().Open<OpponentInfoUI>(reply->UserInfo);
  });
}

void AskForFriendship(const std::string& userId) {
  constexpr int kFriend = 1;
  NET_FriendRequest(userId, kFriend, [](bool success) {
    if (success) ShowMessage(texts::Notice(), texts::FriendRequestSent());
  });
}

}  // namespace people
