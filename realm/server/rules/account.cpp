#include <algorithm>
#include <ranges>
#include <set>
#include <utility>

#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/rewards.h"
#include "realm/messages/account.h"
#include "realm/messages/chat.h"
#include "realm/messages/common.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/castle_war.h"
#include "realm/server/people.h"
#include "realm/server/rules/fights.h"
#include "realm/server/rules/guild.h"
#include "realm/server/settlers.h"
#include "realm/server/tile_war.h"
#include "realm/server/tournament.h"
#include "tables/city.h"
#include "tables/rules.h"

// Signing in, joining a game server, and the account.
namespace realm {
namespace {

Account* Owner(Realm& realm, const std::string& key) {
  for (auto& [id, account] : realm.accounts) {
    if (account.keys.contains(key)) return &account;
  }
  return nullptr;
}

// Whom a new account finds in the realm.
void Populate(Realm& realm, Account& account) {
  const std::string& as = realm.TheOptions().as;
  if (as == "lord" || as == "marshal" || as == "king") {
    account.people.push_back(realm.Add(as, realm.servers[0].id).id);
  } else if (as == "president" || as == "finalist" || as == "giant") {
    Person& person = realm.Add(as == "giant" ? "giant" : "marshal", realm.servers[0].id);
    as == "finalist" ? tournament::SendToFinal(realm, person) : MakePresident(realm, person);
    account.people.push_back(person.id);
  } else if (as == "defender") {
    Person& person = realm.Add("marshal", realm.servers[0].id);
    MakePresident(realm, person);
    castle_war::War::GiveCastle(realm, person.player.Communication->GuildId);
    const auto hours = std::views::iota(1, tile_war::kRooms + 1);
    const int64_t soon = castle_war::NextStart(realm.Clock());
    tile_war::Join(realm, person.player, *std::ranges::find_if(hours, [&](int32_t room) {
                     return tile_war::StartOf(room, realm.Clock()) == soon;
                   }));
    account.people.push_back(person.id);
  } else if (as == "traveller" && realm.servers.size() > 1) {
    account.people.push_back(realm.Add("lord", realm.servers[0].id).id);
    account.people.push_back(realm.Add("newcomer", realm.servers[1].id).id);
  }
}

void SignIn(Turn& turn, const ask::Login& asked) {
  Realm& realm = turn.realm;
  std::string key;
  if (!asked.facebook_id.empty()) {
    Turn::Require(!asked.facebook_token.empty(), "Facebook không xác nhận tài khoản này.");
    key = "facebook " + asked.facebook_id;
  } else if (!asked.gg_id_token.empty()) {
    key = "google " + asked.gg_id_token;
  } else if (!asked.apple_id.empty()) {
    Turn::Require(!asked.apple_token.empty(), "Apple không xác nhận tài khoản này.");
    key = "apple " + asked.apple_id;
  } else if (!asked.email.empty()) {
    key = "email " + asked.email + " " + asked.password;
  } else if (asked.user_id.empty()) {
    Turn::Require(!asked.device_id.empty(), "Máy không có tên.");
    key = "device " + asked.device_id;
  }

  Account* account = nullptr;
  if (key.empty()) {  // the session of an earlier sign-in
    const auto found = realm.accounts.find(asked.user_id);
    if (found == realm.accounts.end() || turn.token.empty() ||
        found->second.session != Seal(turn.token)) {
      throw Refusal{"Phiên đăng nhập đã hết hạn.", 3};
    }
    account = &found->second;
  } else if ((account = Owner(realm, Seal(key))) == nullptr) {
    account = &realm.AddAccount();
    account->keys.insert(Seal(key));
    Populate(realm, *account);
  }

  const std::string token = NewToken();
  account->session = Seal(token);
  LoginResponse answer{.MasterAccountId = account->id, .Token = token};
  for (const std::string& id : account->people) {
    const Person* person = realm.Find(id);
    if (person == nullptr) continue;
    answer.Characters.push_back({.CharacterId = id,
                                 .CharacterName = person->player.Index->UserName,
                                 .WarlordId = person->player.Index->Warlord,
                                 .KingdomLevel = person->player.Game->Level,
                                 .ServerId = person->server});
  }
  turn.Answer(answer);
}

// By the session of an earlier join.
Person* WhoComesBack(const Turn& turn, const ask::JoinGame& asked) {
  Person* person = turn.realm.Find(asked.character_id);
  if (person == nullptr || turn.token.empty() || person->session != Seal(turn.token)) {
    throw Refusal{"Phiên chơi đã hết hạn.", 3};
  }
  return person;
}

// One of an account's characters, or a new one.
Person* CharacterOf(const Turn& turn, const ask::JoinGame& asked) {
  Realm& realm = turn.realm;
  const auto account = realm.accounts.find(asked.master_account_id);
  if (account == realm.accounts.end() ||
      account->second.session != Seal(asked.master_account_token)) {
    throw Refusal{"Phiên đăng nhập đã hết hạn.", 3};
  }
  auto& people = account->second.people;
  Person* person = nullptr;
  if (asked.character_id.empty()) {
    const std::string& as = realm.TheOptions().as;
    const bool begins = as == "stranger" || as.starts_with("newcomer");
    person = &realm.Add(begins ? as : "newcomer", turn.visit->server);
    people.push_back(person->id);
  } else {
    const bool own = std::ranges::find(people, asked.character_id) != people.end();
    Turn::Require(own, "Nhân vật này không phải của bạn.");
    person = realm.Find(asked.character_id);
  }
  return person;
}

void LeaveMaps(Realm& realm, const std::string& person) {
  castle_war::War::Of(realm).watchers.erase(person);
  tile_war::War::Leave(person);
}

void JoinGame(Turn& turn, const ask::JoinGame& asked) {
  Realm& realm = turn.realm;
  const bool back = asked.master_account_token.empty();
  Person* person = back ? WhoComesBack(turn, asked) : CharacterOf(turn, asked);
  Turn::Require(person->server == turn.visit->server, "Nhân vật ở máy chủ khác.");
  if (!back) person->had = {};  // his client begins with nothing

  // Who comes back keeps his session: this answer may be lost, too, and he would hold an old one.
  const std::string token = back ? turn.token : NewToken();
  person->session = Seal(token);
  person->player.Index->LastLogin = realm.Clock();
  Neighbours(realm, person->server);  // nobody comes into an empty land
  LeaveMaps(realm, person->id);       // until he opens one again
  turn.Answer(JoinGameResponse{.Time = realm.Clock(),
                               .UserId = person->id,
                               .RoleId = person->id,
                               .Token = token,
                               .ServerVersion = 1,
                               .NewVersionIsReleased = realm.TakeFault("version").has_value(),
                               .IntroStep = person->intro_step,
                               .EnableDeleteAccount = true,
                               .ShowAgeRating = true,
                               .EnableUpdateAccount = true,
                               .EnableChatPingPong = true,
                               .ChatReconnectLostPingCount = 3,
                               .ChatHeartBeat = 10});
  realm.Join(turn.visit, *person);
}

void Rename(Turn& turn, const ask::Rename& asked) {
  constexpr int32_t kDecree = 1;
  RequireName(turn.realm, asked.new_role_name);
  Take(turn.player(), &Inventory::Items, kDecree, 1);
  turn.player().Index->UserName = asked.new_role_name;
}

void UpdateAccInfo(Turn& turn, const ask::UpdateAccInfo& asked) {
  Game& game = *turn.player().Game;
  game.AccName = asked.acc_name;
  game.AccCccd = asked.acc_cccd;
  game.AccPhone = asked.acc_phone;
  game.AccEmail = asked.acc_email;
  game.AccLastupdate = turn.realm.Clock();
}

constexpr const char* kLinked = "reward ";

// What linking a service is worth, once for each.
void LinkReward(Turn& turn, const char* service, bool linked) {
  auto& rewarded = turn.person().notes[std::string(kLinked) + service];
  Turn::Require(!rewarded, "Quà này đã nhận rồi.");
  Turn::Require(linked, "Dịch vụ không xác nhận tài khoản này.");
  rewarded = 1;
  GiftResponse answer;
  Fill(answer.Reward, std::array{reward::kResource, resource::kCash, 100});
  Give(turn.player(), answer.Reward);
  turn.Answer(answer);
}

void LinkFacebook(Turn& turn, const ask::GetFacebookRegisterReward& asked) {
  LinkReward(turn, "Facebook", asked.get_reward_only || !asked.access_token.empty());
  turn.player().Game->HasFacebook = true;
}

void LinkGoogle(Turn& turn, const ask::GetGoogleRegisterReward& asked) {
  LinkReward(turn, "Google", asked.get_reward_only || !asked.google_id_token.empty());
  turn.player().Game->HasGoogle = turn.player().Game->HasEmail = true;
}

// Nobody loses his realm by a slip.
void RequireWord(const std::string& typed) {
  Turn::Require(typed == "DONG Y", "Xin gõ đúng chữ DONG Y.");
}

void ResetAccount(Turn& turn, const ask::ResetAccount& asked) {
  RequireWord(asked.confirm_text);
  Person& person = turn.person();
  PayCash(person.player, person.player.Price->Prices[1]);
  LeaveGuild(turn.realm, person);
  castle_war::War::Of(turn.realm).Forget(person.id);
  tile_war::War::Forget(person.id);
  tournament::Forget(turn.realm, person.id);
  const Game game = *person.player.Game;
  const std::string name = person.player.Index->UserName;
  const int32_t resets = person.player.Index->ResetCount;
  person.player = {};
  std::erase_if(person.notes, [](const auto& note) { return !note.first.starts_with(kLinked); });
  Settle(person, "newcomer", turn.realm.Clock());
  person.player.Index->UserName = name;
  person.player.Index->ResetCount = resets + 1;
  person.player.Game->Cash = game.Cash;
  // His account is still linked, and what that was worth isn't given again.
  person.player.Game->HasFacebook = game.HasFacebook;
  person.player.Game->HasGoogle = game.HasGoogle;
  person.player.Game->HasEmail = game.HasEmail;
  person.session.clear();
}

void DeleteAccount(Turn& turn, const ask::DeleteAccount& asked) {
  RequireWord(asked.confirm_text);
  for (auto& [id, account] : turn.realm.accounts) std::erase(account.people, turn.person().id);
  turn.person().session.clear();
}

// Everybody hears everything, but of a war only who looks at its map.
void ListenUi(Turn& turn, const ask::ListenUi& asked) {
  constexpr int32_t kTileWar = 3, kCastleWar = 5;
  if (asked.is_listen || (asked.ui_listen_id != kTileWar && asked.ui_listen_id != kCastleWar))
    return;
  LeaveMaps(turn.realm, turn.person().id);
}

const bool kRules = Register({SignIn, JoinGame, Rename, UpdateAccInfo, LinkFacebook, LinkGoogle,
                              ResetAccount, DeleteAccount, ListenUi});

}  // namespace

}  // namespace realm
