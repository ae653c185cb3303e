#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "data/texts.h"
#include "protocol/messages/catalogue.h"
#include "protocol/wire/frames.h"
#include "realm/player.h"
#include "realm/pushes.h"
#include "realm/server/network.h"

// A small realm: the servers that a client talks to, with the people who live there.
namespace realm {

struct ArenaSession;
struct BossBinhLoanSession;
struct ChatRecord;
struct FetchBinhLoanLastLeaderboardResponse;
struct Guild;

// A character and everything about him.
struct Person {
  std::string id;
  std::string server;
  std::string session;  // the sealed token of his last join
  int32_t intro_step = 0;
  int64_t lived_until = 0;  // time has passed for him up to here
  // What rules remember and the client never sees; "did UpgradeBuilding" counts what was granted.
  std::map<std::string, int64_t> notes;
  Player player;
  Player had;  // every entry that his client was told of since it signed in
};

struct Account {
  std::string id;
  std::string session;         // sealed
  std::set<std::string> keys;  // sealed: the devices and services that open it
  std::vector<std::string> people;
};

struct GameServer {
  std::string id;
  std::string name;
  int32_t status = 0;
  std::string message;
  uint16_t port = 0;
};

constexpr int32_t kFailed = 500;  // the status of what went wrong here

// Why a request is refused; rules throw it.
struct Refusal {
  std::string text;
  int32_t status = 1;
  bool disconnect = false;
};

// What a request names must be there.
template <class Row>
const Row& RowOf(int32_t id) {
  if (const Row* row = Row::mapInfo.Find(id)) return *row;
  throw Refusal{fmt::format("{} has no row {}", Row::Describe().name, id), kFailed};
}

// Somebody who is connected to one of the doors.
struct Visit {
  messages::Server door = messages::Server::Game;
  std::string server;              // of the game
  std::shared_ptr<Stream> stream;  // none for chat
  uint16_t port = 0;               // of chat
  NetworkReceiver receiver;
  Person* person = nullptr;
  bool loaded = false;  // his client has his state
  Player shown;         // as his client knows it
};
using VisitPtr = std::shared_ptr<Visit>;

// What goes wrong on purpose, at a command or a document. Tests ask for it.
struct Fault {
  enum Kind { Refuse, Cut, Delay, Silence, Garbage, Bytes };
  Kind kind = Refuse;
  int32_t status = 1;
  std::string text;
  bool disconnect = false;
  double seconds = 0;
  int times = 1;  // below 0: always
};

class Realm;

// One request being answered. What a rule changes of its person goes into the answer.
class Turn {
 public:
  Turn(Realm& the_realm, const VisitPtr& of, const MsgDecode& request);

  Realm& realm;
  const VisitPtr visit;
  const std::string token;  // that came with the request

  Person& person() const;  // refuses when nobody has joined
  Player& player() const { return person().player; }
  Person& Other(std::string_view id) const;  // somebody else on the same server, or it refuses
  // Any number below `of`, and another each time, however soon one asks again.
  int32_t Luck(size_t of) const;

  // Refuses unless it holds.
  static void Require(bool holds, std::string_view text) {
    if (!holds) throw Refusal{std::string(text)};
  }

  // The answer's own fields.
  template <class T>
  void Answer(const T& answer) {
    Write(fields_, answer);
  }

 private:
  friend class Realm;
  wire::FieldWriter fields_;
};

// One to a process: what rules keep only for this run, such as wars, duels and what everybody was
// told last, is static.
class Realm {
 public:
  struct Options {
    std::string folder;           // where it is kept
    std::string as = "newcomer";  // whom a new guest plays
    std::string updates;          // a folder of published content, if any
    int64_t begins_at = 0;        // what its clock says when nobody has lived there; 0: the time
  };
  Realm(Options options, int game_servers);
  ~Realm();

  void Run(const std::function<bool()>& goes_on);
  std::string Address(std::string_view document) const;
  std::string ServerList() const { return Address("servers"); }
  void Save();

  // The realm's clock.
  int64_t Clock() const;

  // People.
  Person* Find(std::string_view id);
  // Somebody of a kind, who doesn't live here yet.
  Person Make(std::string_view kind, const std::string& server, int32_t kingdom,
              const std::string& id) const;
  Person& Add(std::string_view kind, const std::string& server, int32_t kingdom = 0,
              std::string id = "");  // without an id the next free one
  std::map<std::string, Person> people;
  std::map<std::string, Account> accounts;
  Account& AddAccount();
  std::map<int32_t, Guild> guilds;
  Part<ArenaSession> arena;
  Part<BossBinhLoanSession> boss;                        // of the rebels
  Part<FetchBinhLoanLastLeaderboardResponse> last_boss;  // how the fight with him ended
  std::vector<GameServer> servers;
  const Options& TheOptions() const { return options_; }

  // To everybody who is connected to the server that sends it, or to one person there.
  template <class T>
  void Push(const Unasked<T>& what, const std::type_identity_t<T>& fields,
            const Person* to = nullptr) {
    wire::FieldWriter message;
    Write(message, fields);
    Send(what.cmd, message, to, what.from);
  }
  void Join(const VisitPtr& visit, Person& person);  // sends him his state, too
  void Live(Person& person);                         // lets time pass for him up to now
  bool IsHere(const Person& person) const;
  void After(double seconds, std::function<void()> then);

  std::vector<ChatRecord> world_chat;
  std::map<int32_t, std::vector<ChatRecord>> guild_chats;

  std::map<std::string, Fault> faults;  // by command or document
  std::optional<Fault> TakeFault(const std::string& at);
  std::string Tell(std::string_view line);  // what a test asks of the realm; its answer
  // Tells each player what has changed of his own. It happens every second anyway: call it before
  // news about a change.
  void ShowChanges();

 private:
  class Order;
  void Load();
  void OpenGate(GameServer& server);
  void Welcome(messages::Server door, const std::string& server,
               const std::shared_ptr<Stream>& stream);
  void HearChat(uint16_t from, wire::BytesView datagram);
  void Hear(const VisitPtr& visit, const MsgDecode& request);
  wire::Bytes Answer(const VisitPtr& visit, const MsgDecode& request, int32_t cmd);
  void Send(const Visit& visit, wire::BytesView payload);
  void Send(int32_t cmd, const wire::FieldWriter& fields, const Person* to, messages::Server door);
  void WriteChanges(const VisitPtr& visit, wire::FieldWriter& changes);
  void PassTime();
  void ServeDocument(const std::shared_ptr<Stream>& stream, std::string_view request);
  std::optional<std::string> Document(std::string_view path);

  Options options_;
  Network network_;
  std::vector<VisitPtr> visits_;
  int64_t ahead_ = 0;
  std::optional<double> stands_at_;  // for tests whose own time is told to the realm
  uint16_t web_port_ = 0;
  uint16_t account_port_ = 0;
  uint16_t chat_port_ = 0;
  double save_at_ = 0;
  double late_ = 0;                // seconds that each answer and push takes
  std::deque<std::string> heard_;  // for tests: what was asked lately
};

// Tokens and device ids are kept like this only.
std::string Seal(std::string_view secret);
std::string NewToken();

// --- Rules: how the realm answers a command. Each subject has a file in rules/. ---

class Rule {
 public:
  // By the request that it reads: void Upgrade(Turn& turn, const ask::UpgradeBuilding& asked)
  template <class Asked>
  Rule(void (*rule)(Turn& turn, const Asked& asked))
      : name(TypeOf<Asked>().name),
        answer([rule](Turn& turn, const MsgDecode& request) { rule(turn, Read<Asked>(request)); }) {
  }

  std::string_view name;
  std::function<void(Turn& turn, const MsgDecode& request)> answer;
};
// True, so that a static bool can call it.
bool Register(std::initializer_list<Rule> rules);
// "UpgradeBuilding" of UpgradeBuildingRequest.
std::string_view SubjectOf(const messages::Command& command);
const Rule* FindRule(std::string_view subject);

// What time does to people, and what follows from their state: run at every turn and every second.
using Passing = void (*)(Realm& realm, Person& person, int64_t now);
bool RegisterPassing(Passing passing);
const std::vector<Passing>& Passings();

struct Gift;
// A letter, which may bring something.
Gift& WriteTo(Person& person, int64_t now, std::string sender, std::string title,
              std::string words);
// Shows him a line of news, if he is here.
void Announce(Realm& realm, const Person& person, const std::string& news);
std::string Grouped(int64_t amount);  // 1234567 as 1.234.567
std::string HourOf(int64_t at);       // 20:05 in Vietnam, for letters that are read later

}  // namespace realm
