/*
 * Writes the realm to one JSON file and reads it back. Save turns servers, accounts, people,
 * guilds, contests and chats into one object, through the Saved overloads here or through ToJson.
 * Load takes the same keys in turn and then renews what hangs on them, such as ranks, waiting
 * requests and guild studies. A key written in one has to be read in the other under the same
 * name. Load adds to the lists it finds, so it belongs to a realm that is still empty.
 */
#include <filesystem>
#include <fstream>
#include <limits>
#include <ranges>

#include "realm/models/arena.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/server/armies.h"
#include "realm/server/people.h"
#include "realm/server/realm.h"
#include "realm/server/rules/guild.h"
#include "realm/server/to_json.h"

namespace realm {
namespace {

using json::Value;
using Members = Value::Members;

Value Saved(const GameServer& server) {
  return Members{{"id", server.id},
                 {"name", server.name},
                 {"status", server.status},
                 {"message", server.message}};
}

Value Saved(const Account& account) {
  return Members{{"id", account.id},
                 {"session", account.session},
                 {"keys", Value::List(account.keys.begin(), account.keys.end())},
                 {"people", Value::List(account.people.begin(), account.people.end())}};
}

Value Saved(const Person& person) {
  return Members{{"id", person.id},
                 {"server", person.server},
                 {"session", person.session},
                 {"intro_step", person.intro_step},
                 {"lived_until", person.lived_until},
                 {"notes", Members(person.notes.begin(), person.notes.end())},
                 {"player", ToJson(person.player)}};
}

Value Saved(const ChatRecord& line) {
  return ToJson(line);
}

// An overload of Saved for a new kind has to stand above this template, where the name is looked
// up.
template <class Range>
Value::List SavedList(const Range& range) {
  Value::List list;
  for (const auto& one : range) list.push_back(Saved(one));
  return list;
}

template <class Line>
Value SavedLists(const std::map<int32_t, std::vector<Line>>& lists) {
  // JSON names are text, so the number of a list goes out as text and ReadLists turns it back with
  // stoi.
  Members saved;
  for (const auto& [id, list] : lists) {
    saved.emplace_back(fmt::to_string(id), SavedList(list));
  }
  return saved;
}

template <class Line>
void ReadLists(const Value& saved, std::map<int32_t, std::vector<Line>>& lists) {
  for (const auto& [id, list] : saved.AllMembers()) {
    for (const Value& line : list.Items()) {
      // A list is made when its first line is read, so one that was saved empty doesn't come back.
      FromJson(line, lists[std::stoi(id)].emplace_back());
    }
  }
}

}  // namespace

void Realm::Save() {
  Members saved_guilds;
  for (const auto& [id, guild] : guilds) {
    saved_guilds.emplace_back(fmt::to_string(id), ToJson(guild));
  }
  const Members all{{"ahead", ahead_},
                    {"servers", SavedList(servers)},
                    {"accounts", SavedList(accounts | std::views::values)},
                    {"people", SavedList(people | std::views::values)},
                    {"guilds", saved_guilds},
                    {"arena", ToJson(*arena)},
                    {"boss", ToJson(*boss)},
                    {"last_boss", ToJson(*last_boss)},
                    {"world_chat", SavedList(world_chat)},
                    {"guild_chats", SavedLists(guild_chats)}};
  const std::string path = options_.folder + "/realm.json";
  // Written beside the old file, so that realm.json stays whole if this is cut short.
  std::ofstream file(path + ".new", std::ios::binary);
  file << json::Write(all);
  // Closing writes out what is still buffered; asking for failure before it would miss an error
  // that comes only then.
  file.close();
  if (file.fail()) {  // a full disk: what was saved before stays
    fmt::print(stderr, "realm: {} can't be saved\n", path);
    return;
  }
  // Takes the place of the old file under its name; without an error code as argument it throws if
  // that fails.
  std::filesystem::rename(path + ".new", path);
}

void Realm::Load() {
  std::ifstream file(options_.folder + "/realm.json", std::ios::binary);
  const std::string text{std::istreambuf_iterator<char>(file), {}};
  // No file yet, or an empty one, leaves the realm as it is.
  if (text.empty()) return;
  const json::Value all = json::Parse(text, std::numeric_limits<size_t>::max());
  ahead_ = all["ahead"].Int64();
  for (const json::Value& one : all["servers"].Items()) {
    // Filled by position, so the order here has to follow the fields of GameServer.
    servers.push_back(
        {one["id"].Text(), one["name"].Text(), one["status"].Int(), one["message"].Text()});
  }
  for (const json::Value& one : all["accounts"].Items()) {
    Account& account = accounts[one["id"].Text()];
    account.id = one["id"].Text();
    account.session = one["session"].Text();
    for (const json::Value& key : one["keys"].Items()) account.keys.insert(key.Text());
    for (const json::Value& id : one["people"].Items()) account.people.push_back(id.Text());
  }
  for (const json::Value& one : all["people"].Items()) {
    Person& person = people[one["id"].Text()];
    person.id = one["id"].Text();
    person.server = one["server"].Text();
    person.session = one["session"].Text();
    person.intro_step = one["intro_step"].Int();
    person.lived_until = one["lived_until"].Int64();
    for (const auto& [name, value] : one["notes"].AllMembers()) person.notes[name] = value.Int64();
    FromJson(one["player"], person.player);
    Honour(person.player, 0);  // the ranks may have changed since
    // Victories of trained soldiers were counted apart once: the quest begins anew with all.
    if (person.notes.erase("did victories of trained") > 0) person.notes.erase("quest 17 from");
    // The requests are saved with the player, but AwaitAnswer has to be called again for each. The
    // guilds themselves are read further down, so it gets just the number here.
    for (const int32_t guild : person.player.Communication->JoinGuildRequests) {
      AwaitAnswer(*this, person, guild);
    }
  }
  for (const auto& [id, saved] : all["guilds"].AllMembers()) {
    const int32_t number = std::stoi(id);
    Guild& guild = guilds[number];
    FromJson(saved, guild);
    GuildStudies()[number] = guild.ResearchEffects;  // the members' stores are as large as before
  }
  // These are filled where they are, so the three must exist before Load.
  FromJson(all["arena"], *arena);
  FromJson(all["boss"], *boss);
  FromJson(all["last_boss"], *last_boss);
  for (const json::Value& line : all["world_chat"].Items()) {
    FromJson(line, world_chat.emplace_back());
  }
  ReadLists(all["guild_chats"], guild_chats);
}

}  // namespace realm
