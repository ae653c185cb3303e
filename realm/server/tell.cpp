/*
 * Carries out one line of text against a running realm and answers in text. The line is wrapped in
 * a short-lived order, whose first word picks a member function from a table. That function takes
 * its own words off the front of the same line, so the order in which it reads them is the syntax
 * of the verb. The realm's private state is changed directly, and whatever the parsing throws
 * comes back as the answer.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "realm/mirror.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/realm.h"
#include "realm/server/to_json.h"

namespace realm {
namespace {

constexpr const char* kDone = "ok";
constexpr const char* kNobody = "there is nobody of that id";

const Type* FindReply(std::string_view name) {
  for (const ReplyPair& pair : ReplyPairs()) {
    if (pair.type->name == name) return pair.type;
  }
  return nullptr;
}

}  // namespace

// A line that a test or a developer sends: a verb and its words. realm/README.md lists them.
class Realm::Order {
 public:
  Order(Realm& realm, std::string_view line) : realm_(realm), line_(line) {}

  std::string Do() {
    static const std::map<std::string, std::string (Order::*)()> verbs = {
        {"address", &Order::Address}, {"at", &Order::At},          {"clock", &Order::Clock},
        {"cut", &Order::Cut},         {"heard", &Order::Heard},    {"late", &Order::BeLate},
        {"missing", &Order::Missing}, {"people", &Order::People},  {"player", &Order::ChangePerson},
        {"push", &Order::Push},       {"show", &Order::ShowPerson}};
    // Word() has taken the verb away by now, so the functions find only their arguments. An
    // unknown or empty verb is answered with the known ones, in the map's alphabetical order.
    const auto verb = verbs.find(Word());
    if (verb != verbs.end()) return (this->*verb->second)();
    std::string known = "the realm knows:";
    for (const auto& [name, act] : verbs) known += " " + name;
    return known;
  }

 private:
  // Takes the text up to the next space and drops that space as well: "at login cut" gives "at"
  // and leaves "login cut". With no space left it takes the rest, and the min keeps the cut within
  // the view. An empty line gives an empty word.
  std::string Word() {
    const size_t end = std::min(line_.find(' '), line_.size());
    const std::string word(line_.substr(0, end));
    line_.remove_prefix(std::min(end + 1, line_.size()));
    return word;
  }

  std::string Address() { return realm_.ServerList(); }

  // Reads a place, perhaps "always", then the fault and its own words. "refuse 503 disconnect Try
  // later" after the place gives status 503, disconnect set and "Try later" as the text. An
  // unknown fault throws from at(), and since the fault is stored last, a bad line leaves the
  // earlier one standing.
  std::string At() {
    static const std::map<std::string, Fault::Kind> kinds = {
        {"refuse", Fault::Refuse},   {"cut", Fault::Cut},         {"delay", Fault::Delay},
        {"silence", Fault::Silence}, {"garbage", Fault::Garbage}, {"bytes", Fault::Bytes}};
    const std::string where = Word();
    std::string what = Word();
    Fault fault;
    if (what == "always") {
      fault.times = -1;
      what = Word();
    }
    if (what == "nothing") {
      realm_.faults.erase(where);
      return kDone;
    }
    fault.kind = kinds.at(what);
    if (fault.kind == Fault::Delay) fault.seconds = std::stod(Word());
    if (fault.kind == Fault::Refuse) {
      fault.status = std::stoi(Word());
      fault.disconnect = line_.starts_with("disconnect");
      if (fault.disconnect) Word();
      fault.text = line_;
    }
    realm_.faults[where] = fault;
    return kDone;
  }

  std::string Clock() {
    constexpr int64_t kEarly = 180, kEnd = 253'402'300'800;  // the year 10000
    const std::string time = Word();
    const bool stands = time == "at";
    if (!stands) realm_.stands_at_.reset();
    const int64_t now = stands ? 0 : realm_.Clock();
    const double more = stands          ? std::stod(Word())
                        : time == "war" ? static_cast<double>(castle_war::TimeTo(kEarly, now))
                                        : std::stod(time);
    // For "at" the number is the hour itself, as now is 0, otherwise it is added to now. Either
    // way the result must lie from 0 up to, but not including, kEnd. Written as a negation, the
    // test also turns away NaN, which std::stod accepts.
    if (!(more >= static_cast<double>(-now) && more < static_cast<double>(kEnd - now))) {
      return "the realm knows no such hour";
    }
    if (stands) {
      realm_.stands_at_ = more;
    } else {
      realm_.ahead_ += static_cast<int64_t>(more);
    }
    realm_.network_.StandAt(realm_.stands_at_);
    // Clients learn the hour as they connect.
    return stands ? kDone : Cut();
  }

  std::string Cut() {
    // Goes through a copy, so the loop stays valid even if cutting a stream changes the list.
    for (const VisitPtr& visit : std::vector(realm_.visits_)) {
      if (visit->stream) visit->stream->Cut();
    }
    return kDone;
  }

  std::string BeLate() {
    realm_.late_ = std::stod(Word());
    return kDone;
  }

  std::string Push() {
    const int32_t cmd = std::stoi(Word());
    const std::string name = Word();
    const Type* type = FindReply(name);
    if (type == nullptr) return "there is no " + name;
    // The type is known only at run time: make() creates the object, and the same *type must go
    // with its pointer in both calls below. Without JSON an empty object is read.
    const std::shared_ptr<void> reply = type->make();
    FromJson(json::Parse(line_.empty() ? "{}" : line_), *type, reply.get());
    wire::FieldWriter fields;
    WriteAll(fields, *type, reply.get());
    realm_.Send(cmd, fields, nullptr, messages::Server::Game);
    realm_.Send(cmd, fields, nullptr, messages::Server::Chat);
    return kDone;
  }

  std::string ChangePerson() {
    Person* person = realm_.Find(Word());
    if (person == nullptr) return kNobody;
    if (line_.empty()) return json::Write(ToJson(person->player));
    FromJson(json::Parse(line_), person->player);
    realm_.Live(*person);
    realm_.ShowChanges();
    return kDone;
  }

  // As a client's models can be written, too.
  std::string ShowPerson() {
    const Person* person = realm_.Find(Word());
    return person ? Show(TypeOf<Player>(), &person->player) : kNobody;
  }

  std::string People() {
    std::vector<std::string> all;
    for (const auto& [id, person] : realm_.people) {
      all.push_back(fmt::format("{} {}", id, person.player.Index->UserName));
    }
    return fmt::format("{}", fmt::join(all, ", "));
  }

  // The exchange empties the list, so each call tells what was heard since the last one.
  std::string Heard() {
    return fmt::format("{}", fmt::join(std::exchange(realm_.heard_, {}), " "));
  }

  std::string Missing() {
    std::vector<std::string> missing;
    for (const messages::Command& command : messages::Commands()) {
      const std::string_view subject = SubjectOf(command);
      if (!FindRule(subject)) missing.push_back(fmt::format("{} {}", command.id, subject));
    }
    return fmt::format("{}", fmt::join(missing, ", "));
  }

  Realm& realm_;
  // Owns nothing, so the order must not outlive the text given to Tell.
  std::string_view line_;  // what of it is still to be read
};

std::string Realm::Tell(std::string_view line) {
  try {
    return Order(*this, line).Do();
  } catch (const std::exception& error) {
    return std::string("that doesn't work: ") + error.what();
  }
}

}  // namespace realm
