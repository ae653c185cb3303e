#include "realm/server/realm.h"

#include <fmt/format.h>
#include <sodium.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <random>

#include "realm/messages/account.h"
#include "realm/messages/chat.h"
#include "realm/messages/common.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/pushes.h"
#include "realm/server/castle_war.h"
#include "realm/server/documents.h"
#include "realm/server/rules/friends.h"
#include "realm/server/rules/guild.h"
#include "realm/server/rules/strengths.h"
#include "realm/server/settlers.h"

namespace realm {
namespace {

constexpr double kSaveEvery = 5;  // seconds, on a machine that is quick enough

std::vector<Rule>& Rules() {
  static std::vector<Rule> rules;
  return rules;
}

std::optional<std::string> Text(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  return std::string(std::istreambuf_iterator<char>(file), {});
}

void Close(wire::FieldWriter& answer, int64_t id, int32_t cmd, const Refusal* refusal) {
  answer.Long(NetMessage::ID, id);
  answer.Int(NetMessage::CMD, cmd);
  answer.Int(NetMessage::STATUS, refusal ? refusal->status : 0);
  if (refusal == nullptr) return;
  answer.Boolean(NetMessage::IS_DISCONNECT, refusal->disconnect);
  answer.Text(NetMessage::ERROR_TEXT, refusal->text);
}

}  // namespace

std::string Seal(std::string_view secret) {
  uint8_t hash[16];
  crypto_generichash(hash, sizeof(hash), reinterpret_cast<const uint8_t*>(secret.data()),
                     secret.size(), nullptr, 0);
  return fmt::format("{:02x}", fmt::join(hash, ""));
}

std::string NewToken() {
  uint8_t bytes[16];
  randombytes_buf(bytes, sizeof(bytes));
  return fmt::format("{:02x}", fmt::join(bytes, ""));
}

bool Register(std::initializer_list<Rule> rules) {
  Rules().insert(Rules().end(), rules);
  return true;
}

std::string_view SubjectOf(const messages::Command& command) {
  return command.name.substr(0, command.name.rfind("Request"));
}

const Rule* FindRule(std::string_view subject) {
  const auto rule = std::ranges::find(Rules(), fmt::format("ask::{}", subject), &Rule::name);
  return rule == Rules().end() ? nullptr : &*rule;
}

static std::vector<Passing>& AllPassings() {
  static std::vector<Passing> passings;
  return passings;
}
bool RegisterPassing(Passing passing) {
  AllPassings().push_back(passing);
  return true;
}
const std::vector<Passing>& Passings() {
  return AllPassings();
}

Turn::Turn(Realm& the_realm, const VisitPtr& of, const MsgDecode& request)
    : realm(the_realm),
      visit(of),
      token(request.ContainKey(NetMessage::TOKEN) ? request.getString(NetMessage::TOKEN) : "") {}

Person& Turn::person() const {
  if (visit->person == nullptr) throw Refusal{"Phiên chơi đã hết. Hãy vào lại.", 2};
  return *visit->person;
}

int32_t Turn::Luck(size_t of) const {
  constexpr uint64_t kApart = 1'000'003;  // the tries of one second from those of the next
  const auto tries = static_cast<uint64_t>(++person().notes["tries"]);
  const uint64_t seed = static_cast<uint64_t>(realm.Clock()) * kApart + tries;
  return static_cast<int32_t>(std::mt19937_64(seed ^ std::hash<std::string>()(person().id))() % of);
}

Person& Turn::Other(std::string_view id) const {
  Person* other = Meet(realm, id, person().server);
  Require(other != nullptr && other->server == person().server,
          "Không tìm thấy người này ở máy chủ của ngài.");
  Require(other != &person(), "Đó là chính ngài.");
  return *other;
}

Realm::~Realm() = default;

Realm::Realm(Options options, int game_servers) : options_(std::move(options)) {
  if (sodium_init() < 0) throw std::runtime_error("no random numbers");
  std::set<std::string_view> answered;
  for (const Rule& rule : Rules()) {
    if (answered.insert(rule.name).second) continue;
    throw std::runtime_error(fmt::format("two rules answer {}", rule.name));
  }
  std::filesystem::create_directories(options_.folder);
  Load();
  if (accounts.empty() && options_.begins_at > 0) ahead_ = options_.begins_at - Clock();
  if (accounts.empty() && options_.as == "defender") {  // his wars are about to begin
    constexpr int64_t kSoon = 30;
    ahead_ += castle_war::TimeTo(kSoon, Clock());
  }
  static const GameServer kServers[] = {{"1", "Thăng Long"}, {"2", "Hoa Lư"}};
  while (servers.size() < static_cast<size_t>(game_servers)) {
    servers.push_back(kServers[servers.size()]);
  }
  for (GameServer& server : servers) OpenGate(server);
  account_port_ = network_.Listen(
      [this](const auto& stream) { Welcome(messages::Server::Account, "", stream); });
  chat_port_ = network_.ListenForDatagrams(
      [this](uint16_t from, wire::BytesView datagram) { HearChat(from, datagram); });
  web_port_ = network_.Listen([this](const std::shared_ptr<Stream>& stream) {
    const auto request = std::make_shared<std::string>();
    stream->heard = [this, request, at = std::weak_ptr(stream)](wire::BytesView bytes) {
      request->append(bytes.begin(), bytes.end());
      if (request->find("\r\n\r\n") != std::string::npos) ServeDocument(at.lock(), *request);
    };
  });
  network_.ListenAt(options_.folder + "/ask", [this](const std::shared_ptr<Stream>& stream) {
    const auto line = std::make_shared<std::string>();
    stream->heard = [this, line, at = std::weak_ptr(stream)](wire::BytesView bytes) {
      line->append(bytes.begin(), bytes.end());
      for (size_t end; (end = line->find('\n')) != std::string::npos; line->erase(0, end + 1)) {
        if (const auto stream = at.lock()) stream->Send(Tell(line->substr(0, end)) + "\n");
      }
    };
  });
}

void Realm::OpenGate(GameServer& server) {
  server.port = network_.Listen([this, id = server.id](const std::shared_ptr<Stream>& stream) {
    Welcome(messages::Server::Game, id, stream);
  });
}

std::string Realm::Address(std::string_view document) const {
  return fmt::format("http://127.0.0.1:{}/{}", web_port_, document);
}

void Realm::Run(const std::function<bool()>& goes_on) {
  double tick = 0;
  while (goes_on()) {
    network_.Turn();
    if (Now() - tick >= 1) {
      tick = Now();
      PassTime();
    }
    if (Now() < save_at_) continue;
    const double begun = Now();
    Save();
    save_at_ = Now() + std::max(kSaveEvery, (Now() - begun) * 50);  // players come first
  }
  Save();
}

int64_t Realm::Clock() const {
  using namespace std::chrono;
  if (stands_at_) return static_cast<int64_t>(*stands_at_);
  return duration_cast<seconds>(system_clock::now().time_since_epoch()).count() + ahead_;
}

Person* Realm::Find(std::string_view id) {
  const auto person = people.find(std::string(id));
  return person == people.end() ? nullptr : &person->second;
}

Person Realm::Make(std::string_view kind, const std::string& server, int32_t kingdom,
                   const std::string& id) const {
  Person person{.id = id, .server = server, .lived_until = Clock()};
  Settle(person, kind, Clock(), kingdom);
  Reckon(person.player);
  return person;
}

Person& Realm::Add(std::string_view kind, const std::string& server, int32_t kingdom,
                   std::string id) {
  if (id.empty()) id = fmt::to_string(100001 + people.size());
  Person& person = people[id] = Make(kind, server, kingdom, id);
  Live(person);
  return person;
}

Account& Realm::AddAccount() {
  const std::string id = fmt::format("A{}", 5001 + accounts.size());
  Account& account = accounts[id];
  account.id = id;
  return account;
}

void Realm::Welcome(messages::Server door, const std::string& server,
                    const std::shared_ptr<Stream>& stream) {
  const auto visit = std::make_shared<Visit>();
  visit->door = door;
  visit->server = server;
  visit->stream = stream;
  visits_.push_back(visit);
  stream->heard = [this, at = std::weak_ptr(visit)](wire::BytesView bytes) {
    const VisitPtr whose = at.lock();
    if (!whose) return;
    std::vector<MsgDecode> requests;
    whose->receiver.Receive(bytes, requests);
    for (const MsgDecode& request : requests) Hear(whose, request);
    ShowChanges();
  };
  stream->gone = [this, at = std::weak_ptr(visit)] {
    std::erase_if(visits_, [&](const VisitPtr& one) { return one == at.lock(); });
  };
}

void Realm::HearChat(uint16_t from, wire::BytesView datagram) {
  auto visit = std::ranges::find(visits_, from, &Visit::port);
  if (visit == visits_.end()) {
    visits_.push_back(std::make_shared<Visit>());
    visits_.back()->door = messages::Server::Chat;
    visits_.back()->port = from;
    visit = visits_.end() - 1;
  }
  if (datagram.size() == 1) return network_.SendDatagram(from, datagram);  // a ping
  MsgDecode request;
  const VisitPtr whose = *visit;
  if (request.Decode({datagram.begin(), datagram.end()})) Hear(whose, request);
}

std::optional<Fault> Realm::TakeFault(const std::string& at) {
  const auto found = faults.find(at);
  if (found == faults.end()) return std::nullopt;
  const Fault fault = found->second;
  if (found->second.times > 0 && --found->second.times == 0) faults.erase(found);
  return fault;
}

void Realm::Hear(const VisitPtr& visit, const MsgDecode& request) {
  if (!request.ContainKey(NetMessage::CMD)) return;  // a ping
  const int32_t cmd = request.getInt(NetMessage::CMD);
  heard_.push_back(fmt::to_string(cmd));
  if (heard_.size() > 1000) heard_.pop_front();

  std::optional<Fault> fault = TakeFault(fmt::to_string(cmd));
  if (!fault) fault = TakeFault("any");
  if (fault && fault->kind == Fault::Cut) {
    if (visit->stream) visit->stream->Cut();
    return;
  }
  wire::Bytes answer;
  if (fault && fault->kind == Fault::Refuse) {
    const Refusal refusal{fault->text, fault->status, fault->disconnect};
    wire::FieldWriter fields;
    Close(fields, request.getLong(NetMessage::ID), cmd, &refusal);
    answer = fields.Take();
  } else {
    answer = Answer(visit, request, cmd);
  }
  if (!fault || fault->kind == Fault::Refuse) return Send(*visit, answer);
  switch (fault->kind) {
    case Fault::Delay:
      return After(fault->seconds, [this, visit, answer] { Send(*visit, answer); });
    case Fault::Garbage: {
      wire::Bytes garbage(64);
      randombytes_buf(garbage.data(), garbage.size());
      garbage[0] = 9;  // no size that a frame can begin with
      if (visit->stream) visit->stream->Send(garbage);
      return;
    }
    case Fault::Bytes:
      for (const uint8_t byte : NetworkSend::CreateSendBytes(answer)) {
        if (visit->stream) visit->stream->Send({&byte, 1});
      }
      return;
    default:
      return;  // silence
  }
}

wire::Bytes Realm::Answer(const VisitPtr& visit, const MsgDecode& request, int32_t cmd) {
  const int64_t id = request.getLong(NetMessage::ID);
  const messages::Command* command = messages::FindCommand(cmd);
  if (visit->loaded) Live(*visit->person);  // what is over by now isn't his doing
  std::optional<std::pair<Player, std::map<std::string, int64_t>>> before;
  if (visit->person) before.emplace(visit->person->player, visit->person->notes);
  Turn turn(*this, visit, request);
  Refusal refusal;
  try {
    if (command == nullptr) throw Refusal{fmt::format("Không có lệnh {}.", cmd), kFailed};
    const std::string_view name = SubjectOf(*command);
    const Rule* rule = FindRule(name);
    if (rule == nullptr) {
      fmt::print(stderr, "realm: no rule for {} {}\n", cmd, name);
      throw Refusal{fmt::format("Chưa có luật cho {}.", name), kFailed};
    }
    if (command->server != visit->door) throw Refusal{"Nhầm cửa.", kFailed};
    rule->answer(turn, request);
    if (visit->person) ++visit->person->notes[fmt::format("did {}", name)];
    if (visit->person && visit->loaded) {
      Live(*visit->person);
      if (command->merged) WriteChanges(visit, turn.fields_);
    }
    Close(turn.fields_, id, cmd, nullptr);
    return turn.fields_.Take();
  } catch (const Refusal& thrown) {
    refusal = thrown;
  } catch (const std::exception& error) {
    fmt::print(stderr, "realm: {} failed: {}\n", cmd, error.what());
    refusal = {"Việc này chưa làm được.", kFailed};
  }
  if (before && visit->person) {
    std::tie(visit->person->player, visit->person->notes) = std::move(*before);
  }
  wire::FieldWriter refused;
  Close(refused, id, cmd, &refusal);
  return refused.Take();
}

void Realm::Send(const Visit& visit, wire::BytesView payload) {
  const auto send = [this, stream = visit.stream, port = visit.port,
                     frame = NetworkSend::CreateSendBytes(payload)] {
    stream ? stream->Send(frame) : network_.SendDatagram(port, frame);
  };
  late_ > 0 ? After(late_, send) : send();
}

void Realm::Send(int32_t cmd, const wire::FieldWriter& fields, const Person* to,
                 messages::Server door) {
  wire::FieldWriter end;
  Close(end, 0, cmd, nullptr);
  wire::Bytes payload(fields.View().begin(), fields.View().end());
  payload.insert(payload.end(), end.View().begin(), end.View().end());
  for (const VisitPtr& visit : std::vector(visits_)) {
    if (visit->door == door && visit->person && (to == nullptr || visit->person == to)) {
      Send(*visit, payload);
    }
  }
}

bool Realm::IsHere(const Person& person) const {
  return std::ranges::any_of(visits_, [&](const VisitPtr& visit) {
    return visit->door == messages::Server::Game && visit->person == &person && visit->loaded;
  });
}

void Realm::Join(const VisitPtr& visit, Person& person) {
  for (const VisitPtr& other : std::vector(visits_)) {  // one client at a time
    if (other != visit && other->stream && other->person == &person) other->stream->Cut();
  }
  visit->person = &person;
  double pause = 0.02;
  if (const auto fault = TakeFault("41")) {
    if (fault->kind == Fault::Cut) {
      return After(pause, [visit] { visit->stream->Cut(); });
    }
    if (fault->kind != Fault::Delay) return;
    pause = fault->seconds;
  }
  After(pause, [this, at = std::weak_ptr(visit)] {
    const VisitPtr whose = at.lock();
    if (!whose || !whose->stream->IsOpen()) return;
    Person& who = *whose->person;
    Live(who);
    wire::FieldWriter all;
    const int32_t holder = castle_war::War::Holder(*this);
    Write(all, ServerTriggerResponse{.TriggerId = 1, .ColoaFlagIcon = Guilds(*this)[holder].Icon});
    // A client that lost its connection still has what it was told, or part of it.
    WriteAgain(all, TypeOf<Player>(), &who.had, &who.player);
    AddEntries(TypeOf<Player>(), &who.had, &who.player);
    whose->shown = who.player;
    whose->loaded = true;
    Close(all, 0, push::kRoleLoaded.cmd, nullptr);
    Send(*whose, all.View());
  });
}

void Realm::WriteChanges(const VisitPtr& visit, wire::FieldWriter& changes) {
  Person& person = *visit->person;
  const size_t size = changes.View().size();
  Write(changes, visit->shown, person.player);
  if (changes.View().size() == size) return;
  visit->shown = person.player;
  AddEntries(TypeOf<Player>(), &person.had, &person.player);
}

void Realm::ShowChanges() {
  for (const VisitPtr& visit : std::vector(visits_)) {
    if (!visit->loaded) continue;
    wire::FieldWriter changes;
    WriteChanges(visit, changes);
    if (changes.View().empty()) continue;
    Close(changes, 0, push::kPlayerChanged.cmd, nullptr);
    Send(*visit, changes.View());
  }
}

// What goes wrong when nobody has asked ends neither the realm nor what comes next.
static void Try(std::string_view whose, const std::function<void()>& what) {
  try {
    what();
  } catch (const Refusal& refusal) {
    fmt::print(stderr, "realm: {} is troubled: {}\n", whose, refusal.text);
  } catch (const std::exception& error) {
    fmt::print(stderr, "realm: {} is troubled: {}\n", whose, error.what());
  }
}

void Realm::Live(Person& person) {
  for (const Passing passing : Passings()) {
    Try(person.id, [&] { passing(*this, person, Clock()); });
  }
}

void Realm::After(double seconds, std::function<void()> then) {
  network_.After(seconds, [then = std::move(then)] { Try("the realm", then); });
}

void Realm::PassTime() {
  for (const VisitPtr& visit : std::vector(visits_)) {  // telling one may end it
    if (visit->loaded) Live(*visit->person);
  }
  ShowChanges();
}

void Realm::ServeDocument(const std::shared_ptr<Stream>& stream, std::string_view request) {
  const size_t begin = request.find(' ') + 1;
  const std::string_view path = request.substr(begin, request.find_first_of(" ?", begin) - begin);
  const std::string name(path.substr(path.empty() ? 0 : 1));
  int status = 200;
  std::string body;
  double delay = 0;
  // Published files have names that nobody wants to type: "updates/files" is any of them.
  std::string asked = name;
  if (const size_t kind = name.find('/', sizeof("updates"));
      name.starts_with("updates/") && kind != name.npos) {
    asked = "updates" + name.substr(kind, name.find('/', kind + 1) - kind);
  }
  if (const auto fault = TakeFault(asked)) {
    if (fault->kind == Fault::Cut) return stream->Cut();
    if (fault->kind == Fault::Silence) return;
    if (fault->kind == Fault::Refuse) status = fault->status;
    body = fault->kind == Fault::Garbage ? "{]" : fault->text;
    if (fault->kind == Fault::Delay || fault->kind == Fault::Bytes)
      body = Document(name).value_or("");
    if (fault->kind == Fault::Delay) delay = fault->seconds;
  } else {
    const std::optional<std::string> found = Document(name);
    if (!found) status = 404;
    body = found.value_or("");
  }
  const auto send = [stream, status, body = std::move(body)] {
    stream->Send(fmt::format("HTTP/1.1 {} x\r\nConnection: close\r\nContent-Length: {}\r\n\r\n{}",
                             status, body.size(), body));
    stream->CloseWhenSent();
  };
  delay > 0 ? After(delay, send) : send();
}

std::optional<std::string> Realm::Document(std::string_view path) {
  if (path == "servers") {
    const std::string web = fmt::format("http://127.0.0.1:{}", web_port_);
    return ServerListDocument(servers, {"127.0.0.1", account_port_, chat_port_, web});
  }
  if (path == "news") return NewsDocument(Clock());
  if (path == "words") return WordListDocument();
  if (path == "packs") return PackListDocument();
  constexpr std::string_view kUpdates = "updates/";
  if (path.starts_with(kUpdates) && !options_.updates.empty() &&
      path.find("..") == std::string_view::npos) {
    return Text(std::filesystem::path(options_.updates) / path.substr(kUpdates.size()));
  }
  return std::nullopt;
}

std::string Grouped(int64_t amount) {
  std::string text = fmt::to_string(amount);
  for (auto at = std::ssize(text) - 3; at > 0; at -= 3) text.insert(static_cast<size_t>(at), ".");
  return text;
}

std::string HourOf(int64_t at) {
  constexpr int64_t kZone = 7 * 3600;
  return fmt::format("{}:{:02}", (at + kZone) / 3600 % 24, (at + kZone) / 60 % 60);
}

Gift& WriteTo(Person& person, int64_t now, std::string sender, std::string title,
              std::string words) {
  constexpr int64_t kKept = 14 * 86400;
  Inbox& box = *person.player.Inbox;
  Gift& letter = box.Inbox_[++box.GenId];
  letter = {.Id = box.GenId, .CreateAt = now, .ExpireAt = now + kKept};
  letter.Title = std::move(title);
  letter.Description = std::move(words);
  letter.SenderName = std::move(sender);
  letter.IsNew = true;
  return letter;
}

void Announce(Realm& realm, const Person& person, const std::string& news) {
  realm.Push(push::kAnnouncement, {.Msg = news, .Count = 1}, &person);
}

}  // namespace realm
