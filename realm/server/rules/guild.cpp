/*
 * Keeps the guilds of a realm: it fills them with invented members on first use, answers what
 * players ask of them, and sends out what changes. Guilds must be the way to the map, since it
 * does the filling. A request usually finds the player's guild through Mine, changes it, writes a
 * line to its log with Note, and ends in Tell, which ranks all guilds anew and pushes the result
 * to the members among realm.people. Membership stands in two places, the guild's Members and the
 * person's GuildId, and Enlist and LeaveGuild change both together. Invented members are mere list
 * entries until Meet turns one into a Person.
 */
#include <algorithm>

#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/stock.h"
#include "platform/text/unicode.h"
#include "realm/messages/chat.h"
#include "realm/messages/guild.h"
#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/models/tile_war.h"
#include "realm/server/armies.h"
#include "realm/server/castle_war.h"
#include "realm/server/guests.h"
#include "realm/server/people.h"
#include "realm/server/rules/fights.h"
#include "realm/server/rules/friends.h"
#include "realm/server/rules/guild.h"
#include "realm/server/settlers.h"
#include "tables/guild.h"
#include "tables/heroes.h"

// Guilds: those that have always been there, and those that players found.
namespace realm {
namespace {

// The level of this research bounds all others in Study, and its effect adds seats in Rank.
constexpr int32_t kLevel = 1;  // of the guild, among its researches
// Numbers of invented people count up from here. The first guilds take 900001 to 900300,
// MakePresident adds 1000 for each guild id, and Found uses the number just below, so that the
// three do not run into each other.
constexpr int32_t kFirstMember = 900000;

// Any hero's face.
int32_t FaceOf(int32_t number) {
  // The same number gives the same face as long as the table stays as it is. At least one hero
  // must be below kFirstNpc, or the remainder would be taken by zero.
  std::vector<int32_t> heroes;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    if (hero.id < DataHelper::kFirstNpc) heroes.push_back(hero.id);
  }
  return heroes[static_cast<size_t>(number) % heroes.size()];
}

// The number serves both as Id and, in text, as UserId. Callers put right what does not fit: the
// place in the list as Id, or a real player's id as UserId.
GMember MemberOf(int32_t id, const std::string& name, int32_t warlord, int32_t glory) {
  GMember member;
  member.Id = id;
  member.UserId = fmt::to_string(id);
  member.UserName = name;
  member.Warlord = warlord;
  member.Glory = glory;
  // The division comes first and drops the rest, so the points are whole tens: a glory of 16253
  // gives 40, then 400.
  member.GuildPoint = glory / 400 * 10;  // gifts come in tens
  return member;
}

// As he would live here.
Person AtHome(const Realm& realm, const std::string& server, const Index& who) {
  const char* kind = LivesAmongMarshals(realm) ? "marshal" : "lord";
  Person person = realm.Make(kind, server, who.KingdomId, who.UserId);
  // Honour gets only the difference between the glory in the list and what Make has already given
  // him, so the two are not added up.
  Honour(person.player, who.Glory - person.player.Game->Glory);
  FitPalace(person.player);
  person.player.Index->UserName = who.UserName;
  person.player.Index->Warlord = who.Warlord;
  constexpr int32_t kLeast = 78;  // as many men in all as he was given
  // The user number steers the variation, so it has to be numeric text, or std::stoi throws.
  Vary(person.player, std::stoi(person.id), kLeast);
  return person;
}
// A kingdom from 1 to 5 is derived from the face, so the same member comes from the same one each
// time he is made: warlord 12 gives 1 + 12 % 5 = 3.
Person AtHome(const Realm& realm, const std::string& server, const GMember& member) {
  return AtHome(realm, server,
                {.UserId = member.UserId,
                 .UserName = member.UserName,
                 .KingdomId = 1 + member.Warlord % 5,
                 .Glory = static_cast<int32_t>(member.Glory),
                 .Warlord = member.Warlord});
}

int32_t PowerOf(const Person& person) {
  return realm::PowerOf(person.player, AtFullStrength(person.player));
}

// Somebody in a list, whom nobody has met yet: about as strong as the first of them.
GMember StrangerOf(const Realm& realm, int32_t id, const std::string& name, int32_t warlord,
                   int32_t glory) {
  GMember member = MemberOf(id, name, warlord, glory);
  // A whole person is made just once in the life of the program, for the first stranger asked for;
  // whoever comes later shares his power, whatever his own glory is.
  static const int32_t usual = PowerOf(AtHome(realm, {}, member));
  // Spreads the power from 97 to 104 percent by the number alone: 900001 * 5 % 8 is 5, so that
  // member has 102 percent.
  member.Power = usual * (97 + id * 5 % 8) / 100;
  return member;
}

// As players call themselves: by a trade and a thing, or like somebody out of the chronicles. No
// two of the first 325 are called the same, nor as one of the guests.
constexpr int32_t kMany = 300;  // live in the guilds that have always been there
std::string PlayerName(int32_t number) {
  constexpr const char* kCallings[] = {"Anh", "Chú", "Cô",  "Lão",  "Thợ", "Đội",
                                       "Bà",  "Đồ",  "Cậu", "Trùm", "Ông"};
  constexpr const char* kThings[] = {"Đò",   "Kèo", "Gạo", "Sen",  "Muối", "Nhạn",  "Trúc", "Chài",
                                     "Bưởi", "Rèn", "Cói", "Sắt",  "Mật",  "Thông", "Mai",  "Quế",
                                     "Trầu", "Lụa", "Gốm", "Diều", "Sáo",  "Lúa",   "Nón"};
  constexpr const char* kFamilies[] = {"Nguyễn", "Trần", "Lê",  "Phạm", "Đinh", "Lý", "Hồ",
                                       "Mạc",    "Vũ",   "Ngô", "Đặng", "Bùi",  "Đỗ"};
  constexpr const char* kNames[] = {
      "Thái Sơn", "Hải",   "Quý",      "Dũng",   "Bình", "Hoài Nam", "Khánh", "Thịnh", "Tâm",
      "Hòa",      "Cường", "Bảo Long", "Nguyệt", "An",   "Nghĩa",    "Phúc",  "Tùng",  "Lộc",
      "Vinh",     "Đông",  "Thắng",    "Giang",  "Việt", "Hiếu",     "Ngọc"};
  // Both words are picked by the same number, so pairs repeat only after the product of the two
  // lengths, as long as these have no common divisor: 13 families and 25 names give 325 pairs, 11
  // callings and 23 things give 253. Whoever adds a word must keep that in mind.
  const auto pair = [number](const auto& first, const auto& second) {
    return fmt::format("{} {}", first[number % std::ssize(first)],
                       second[number % std::ssize(second)]);
  };
  // Number 1 becomes "Chú Kèo", number 7 "Mạc Thịnh". The 253 pairs of trades suffice for 325
  // numbers, because 253 further on the remainder by 5 has moved by 3, and 0 or 1 has become 3 or
  // 4, which takes the other branch.
  return number % 5 < 2 ? pair(kCallings, kThings) : pair(kFamilies, kNames);
}

// The kinds of GLogInfo.
enum class News : int32_t { Founded = 1, Joined, Left, Deputy, President, Donated, Grown };

// The kind of news chooses the text through its row in GLogInfo, and the names fill it in as
// parameters. An entry can be dated back by `ago` seconds, but that does not change its place:
// entries stand in the order in which they were written.
void Note(Realm& realm, Guild& guild, News news, std::vector<std::string> names, int64_t ago = 0) {
  constexpr size_t kKept = 50;
  // Counts on from the newest entry, not from the size, so an id is not given twice after old
  // entries were dropped.
  const int32_t id = guild.Logs.empty() ? 1 : guild.Logs.rbegin()->first + 1;
  guild.Logs[id] = {.Id = id,
                    .TextId = RowOf<tables::GLogInfo>(static_cast<int32_t>(news)).Name,
                    .Params = std::move(names),
                    .CreateAt = realm.Clock() - ago};
  // Each call adds one entry, so dropping one is enough to stay at 50; the first in the map has
  // the lowest id and was written earliest.
  if (guild.Logs.size() > kKept) guild.Logs.erase(guild.Logs.begin());
}

// The lists are keyed by place, not by user, hence the search through the values. The pointer
// leads into the map and holds until that entry is erased.
GMember* FindIn(std::map<int32_t, GMember>& list, std::string_view user) {
  const auto found =
      std::ranges::find_if(list, [user](const auto& entry) { return entry.second.UserId == user; });
  return found == list.end() ? nullptr : &found->second;
}
GMember* MemberIn(Guild& guild, std::string_view user) {
  return FindIn(guild.Members, user);
}

// What it has studied gives its members, in the order of the researches.
LMResearchType EffectsOf(const Guild& guild) {
  using Effects = LMResearchType;
  // Research n stands at index n - 1, so the order matters. A nullptr keeps the place of a
  // research that has no field here, 12 to 16; without them 17 would not reach the warehouse.
  static constexpr int32_t Effects::* kOfResearch[] = {&Effects::LmrLevel,
                                                       &Effects::LmrDmgInfantry,
                                                       &Effects::LmrDmgArchers,
                                                       &Effects::LmrDmgFlailElephant,
                                                       &Effects::LmrDmgCavalry,
                                                       &Effects::LmrDmgSword,
                                                       &Effects::LmrHpInfantry,
                                                       &Effects::LmrHpArchers,
                                                       &Effects::LmrHpFlailElephant,
                                                       &Effects::LmrHpCavalry,
                                                       &Effects::LmrHpSword,
                                                       nullptr,
                                                       nullptr,
                                                       nullptr,
                                                       nullptr,
                                                       nullptr,
                                                       &Effects::LmrIncreaseWarehouseCapacity,
                                                       &Effects::LmrIncreaseHiddenHouseCap};
  LMResearchType effects;
  for (const auto& [research, level] : guild.ResearchLevel) {
    // Study makes an entry for whatever number it is asked for, so numbers outside the table have
    // to be passed over before they are used as an index.
    if (research < 1 || research > std::ssize(kOfResearch)) continue;
    const auto effect = kOfResearch[research - 1];
    const int32_t row = DataHelper::FindLMRId(research, level);
    if (effect) effects.*effect = tables::LMResearchInfo::mapInfo.OrUnknown(row).Effect;
  }
  return effects;
}

// A guild is as famous and as strong as its members together; the most famous stands first. Who
// lives here is in its list what he is elsewhere.
void Rank(Realm& realm) {
  std::vector<Guild*> board;
  for (auto& [id, guild] : realm.guilds) {
    // The sums start from zero at each call; otherwise every ranking would add the members once
    // more.
    guild.Glory = guild.Power = 0;
    for (auto& [number, member] : guild.Members) {
      // Somebody who lives in the realm overwrites his entry with his present name, face, glory
      // and power. The others keep what was invented for them, and only their presence is reckoned
      // from their number and the clock.
      if (const Person* who = realm.Find(member.UserId)) {
        member.UserName = who->player.Index->UserName;
        member.Warlord = who->player.Index->Warlord;
        member.Glory = who->player.Index->Glory;
        member.Status = PresenceOf(*who, realm.Clock());
        member.Power = PowerOf(*who);
      } else {
        member.Status = AwaySince(std::stoi(member.UserId), realm.Clock());
      }
      guild.Glory += member.Glory;
      guild.Power += member.Power;
    }
    guild.NumOfMember = static_cast<int32_t>(guild.Members.size());
    // The effects go to the guild and to the shared table of GuildStudies under the guild's id, so
    // a change to ResearchLevel shows in either only after the next Rank.
    guild.ResearchEffects = GuildStudies()[id] = EffectsOf(guild);
    // The number of seats follows from the first research, so whoever asks whether there is room
    // relies on an earlier Rank.
    guild.MaxNumOfMember = 20 + guild.ResearchEffects.LmrLevel;
    board.push_back(&guild);
  }
  // Sorting has to wait until every guild has its sum. The board holds pointers into the map,
  // whose entries stay where they are. With equal glory, ids 3 and 8 compare as -3 and -8, and the
  // greater, -3, comes first.
  std::ranges::sort(board, std::greater(), [](const Guild* guild) {
    return std::pair(guild->Glory, -guild->Id);  // of equal fame, the older one
  });
  for (size_t place = 0; place < board.size(); ++place) {
    board[place]->Rank = static_cast<int32_t>(place) + 1;
  }
}

// Gives 3 for the president, 2 for a deputy and 1 for anybody else; whether the user is a member
// at all is not asked. The president is tested first, so he counts as such even when he is still
// listed among the deputies.
int32_t OfficeOf(const Guild& guild, const std::string& user) {
  if (guild.President == user) return 3;
  return std::ranges::find(guild.VicePresidents, user) != guild.VicePresidents.end() ? 2 : 1;
}

// Everybody carries his guild's name and his office with his own name.
void Carry(Realm& realm, Person& person) {
  // Without a guild, or with one that is gone, GuildOf gives the empty guild, and so the name is
  // cleared and the office becomes 0. GuildId has to be set before this is called.
  const Guild& guild = GuildOf(realm, person.player.Communication->GuildId);
  Index& index = *person.player.Index;
  index.GuildId = guild.Id;
  index.GuildName = guild.Name;
  index.GuildType = guild.Icon;
  index.GuildFunc = guild.Id == 0 ? 0 : OfficeOf(guild, person.id);
}

GMember& Enlist(Guild& guild, Person& person) {
  // New members get a place after the last one, so the map runs from the longest-standing member
  // to the newest; Leave relies on that when it looks for an heir.
  const int32_t id = guild.Members.empty() ? 1 : guild.Members.rbegin()->first + 1;
  GMember& member = guild.Members[id] =
      MemberOf(id, person.player.Index->UserName, person.player.Index->Warlord,
               static_cast<int32_t>(person.player.Game->Glory));
  // MemberOf has put the place in the list here; from now on Rank must find the real person by it.
  // Ranking and telling are left to the caller.
  member.UserId = person.id;
  person.player.Communication->GuildId = guild.Id;
  return member;
}

}  // namespace

const Guild& GuildOf(Realm& realm, int32_t id) {
  // Shared by all callers, because a reference is returned and there has to be something for it to
  // refer to.
  static const Guild none;
  const auto found = Guilds(realm).find(id);
  return found == realm.guilds.end() ? none : found->second;
}

void Settle(Realm& realm, Person& person, int32_t place) {
  constexpr int32_t kOldGuilds = 14;
  // Counts along the guilds by order of id, from 0: place 16 gives 16 % 14 = 2, the third guild.
  // The place must not be negative.
  Guild& guild = std::next(Guilds(realm).begin(), place % kOldGuilds)->second;
  // Who finds the guild full stays without one; no other is tried.
  if (guild.NumOfMember >= guild.MaxNumOfMember) return;
  Enlist(guild, person);
  // Brings NumOfMember up to date for the next one who settles, and has to come before Carry is of
  // use to anybody reading the list. No push is sent.
  Rank(realm);
  Carry(realm, person);
}

std::map<int32_t, Guild>& Guilds(Realm& realm) {
  // Filled once, when somebody first asks. Should the map ever become empty again, the first
  // guilds are made anew, so callers may count on at least one entry.
  if (!realm.guilds.empty()) return realm.guilds;
  struct Seed {
    const char* name;
    int32_t icon, members, glory;
    const char* says;
  };
  constexpr Seed kSeeds[] = {
      {"Lũy Tre", 5, 28, 455100, "Ai từ cấp 7 thì cùng đánh Cổ Loa. Bận thì nhắn một tiếng."},
      {"Bạch Đằng", 6, 27, 410310, "Cọc đã đóng, chỉ chờ nước xuống."},
      {"Sát Thát", 11, 28, 303450, "Hai chữ trên cánh tay, một lòng trong bụng."},
      {"Lam Sơn tụ nghĩa", 7, 28, 246570, "Ai có gươm dùng gươm, không gươm dùng cuốc thuổng."},
      {"Diên Hồng", 3, 27, 218530, "Hỏi một câu, cả hội cùng đáp một lời."},
      {"Tây Sơn áo vải", 9, 24, 185720, "Hành quân đêm ba mươi, ăn Tết sau."},
      {"Nỏ Thần", 13, 26, 153920, "Giữ kỹ lẫy nỏ. Khách lạ xin hỏi tên."},
      {"Cờ Lau", 1, 21, 127080, "Trẻ chăn trâu cũng có ngày dựng nước."},
      {"Phong Châu", 2, 22, 107800, "Ngày giỗ Tổ nghỉ đánh, cả hội về đền."},
      {"Hội chợ phiên", 12, 18, 78150, "Mua may bán đắt, không tranh hơn thua."},
      {"Đò Chiều", 6, 15, 56010, "Thong thả mà đi, đò nào cũng tới bến."},
      {"Kẻ Mơ", 3, 17, 30470, "Người mới cứ vào, rượu còn nhiều."},
      {"Sóng Như Nguyệt", 10, 11, 21600, "Đêm đọc thơ, sáng ra trận."},
      {"Trống Ngọc Lũ", 8, 8, 10920, "Hội mới lập, đang tìm người giữ nhịp."}};
  const int32_t fame = LivesAmongMarshals(realm) ? 5 : 1;
  int32_t id = 0, person = 0;
  for (const Seed& seed : kSeeds) {
    Guild& guild = realm.guilds[++id];
    guild.Id = id;
    guild.Icon = seed.icon;
    guild.Name = NameHere(realm, seed.name);
    guild.OfficialMessage = seed.says;
    guild.DataVersion = 1;
    // Research and level. None is above the 3 of the guild itself, the same bound that Study
    // keeps.
    guild.ResearchLevel = {{kLevel, 3}, {2, 2}, {3, 1}, {7, 2}, {17, 3}};
    for (const auto& [type, level] : guild.ResearchLevel) {
      // The tree is indexed by level, so the experience is what the present level takes and 20
      // more, and level and experience agree when Study goes on from there.
      guild.ResearchExp[type] = DataHelper::FindLMRExpTree(type)[static_cast<size_t>(level)] + 20;
    }
    for (int32_t i = 1; i <= seed.members; ++i) {
      // Runs on through all the guilds, so that no number or name comes twice. The members of the
      // seeds add up to 300, which is kMany; MakePresident takes its names from there on, so the
      // two must change together.
      ++person;
      const std::string called = PlayerName(person);
      // Glory falls along the list, from about 124 to 75 percent of the average. In the first
      // guild the average is 455100 / 28 = 16253; member 1 gets 16253 * 124 / 100 = 20153 and 37
      // more, 20190, and member 28 gets 12189 and 46 more, 12235.
      guild.Members[i] =
          StrangerOf(realm, kFirstMember + person, NameHere(realm, called), FaceOf(i * 5 + id),
                     fame * (seed.glory / seed.members) * (125 - 50 * i / seed.members) / 100 +
                         person * 37 % 90);
      // Id has to be the place in the list, the key of the map, while UserId keeps the long
      // number.
      guild.Members[i].Id = i;
      // Rank sets this too, but only at the very end, and the log below asks for it before that.
      guild.Members[i].Status = AwaySince(kFirstMember + person, realm.Clock());
    }
    guild.President = guild.Members[1].UserId;
    guild.VicePresidents = {guild.Members[2].UserId};
    // If the member's status is not 0, the one before him is named: with member 4 away, the gift
    // of 55 goes under the name of member 3.
    const auto name = [&guild](int32_t member) {  // of one who has been there since
      const bool away = guild.Members[member].Status != 0;
      return guild.Members[away ? member - 1 : member].UserName;
    };
    // Written from the oldest to the newest, as ids grow with each call. The extra seconds for
    // each guild keep the logs from looking alike and are small enough not to upset the order: for
    // guild 14 they are 102800, 73600, 24840, 10580 and 2560 seconds ago.
    Note(realm, guild, News::Joined, {name(seed.members)}, 93000 + id * 700);
    Note(realm, guild, News::Grown, {guild.Name, "3"}, 61000 + id * 900);
    Note(realm, guild, News::Joined, {name(seed.members - 3)}, 20500 + id * 310);
    Note(realm, guild, News::Donated, {name(4), "55"}, 8200 + id * 170);
    Note(realm, guild, News::Donated, {name(5), "100"}, 1300 + id * 90);
  }
  Rank(realm);
  return realm.guilds;
}

// What somebody would be like, by his number, without bringing him to life.
static std::optional<Person> Imagine(Realm& realm, std::string_view id, const std::string& server) {
  // A guest's number less kFirstGuest is his position among the guests; he is settled here and not
  // looked for in the guilds.
  if (IsGuest(id))
    return AtHome(realm, server, Guest(std::stoi(std::string(id)) - kFirstGuest).who);
  for (auto& [guild_id, guild] : Guilds(realm)) {
    const GMember* member = MemberIn(guild, id);
    const GMember* listed = member ? member : FindIn(guild.JoinRequests, id);
    if (listed == nullptr) continue;
    Person person = AtHome(realm, server, *listed);
    // Only a member belongs to the guild; an applicant is merely listed there. It has to be set
    // before Carry, which finds the guild by this field.
    if (member != nullptr) person.player.Communication->GuildId = guild_id;
    Carry(realm, person);
    return person;
  }
  return {};
}

static Person* MeetByNumber(Realm& realm, std::string_view id, const std::string& server) {
  if (Person* known = realm.Find(id)) return known;
  std::optional<Person> met = Imagine(realm, id, server);
  if (!met) return nullptr;
  // He is stored first and then brought to life, so that Live works on the Person that stays in
  // the realm and not on the one about to go. From now on Find knows him, and he is not imagined
  // again.
  Person& person = realm.people[met->id] = std::move(*met);
  realm.Live(person);
  return &person;
}

// Of whoever is called so; none if nobody is.
static std::string NumberOf(Realm& realm, std::string_view called, const std::string& server) {
  // Both names are decomposed and lowered in the same way, so neither capitals nor the manner in
  // which an accented letter is encoded keeps them apart.
  const std::string name = text::Lower(text::Decompose(called));
  if (name.empty()) return {};  // as who is still in the story
  const auto is_called = [&name](std::string_view his) {
    return text::Lower(text::Decompose(his)) == name;
  };
  // Those already living come first, since their present name counts, and only on the same server.
  for (const auto& [id, person] : realm.people) {
    if (person.server == server && is_called(person.player.Index->UserName)) return id;
  }
  // Then those who are known from the lists alone. The first match wins, members before applicants
  // within each guild.
  for (const auto& [number, guild] : Guilds(realm)) {
    for (const auto* list : {&guild.Members, &guild.JoinRequests}) {
      for (const auto& [place, member] : *list) {
        if (is_called(member.UserName)) return member.UserId;
      }
    }
  }
  return {};
}

// What is given may be a number or a name. It is tried as a number first, so a name is only looked
// up when nobody has that number. Either way somebody who was only in a list is living in the
// realm afterwards.
Person* Meet(Realm& realm, std::string_view who, const std::string& server) {
  if (Person* known = MeetByNumber(realm, who, server)) return known;
  const std::string id = NumberOf(realm, who, server);
  return id.empty() ? nullptr : MeetByNumber(realm, id, server);
}

namespace {

Guild& Mine(Turn& turn) {
  auto& guilds = Guilds(turn.realm);
  // Who has no guild carries GuildId 0; ids start from 1, so the search fails and he is refused
  // before the iterator is used.
  const auto guild = guilds.find(turn.player().Communication->GuildId);
  Turn::Require(guild != guilds.end(), "Ngài chưa vào hội nào. Mời ngài mở Bang hội mà xin vào.");
  return guild->second;
}

// Empty once the user is out of the list, so a leaver's name has to be taken before he is erased.
std::string NameIn(const Guild& guild, const std::string& user) {
  for (const auto& [id, member] : guild.Members) {
    if (member.UserId == user) return member.UserName;
  }
  return {};
}

// For members, who have heard of it before: also what is empty now, and the end of what is gone.
wire::Bytes ToldAgain(const Guild& guild) {
  static std::map<int32_t, Guild> told;  // every entry that there ever was
  // Gathers the entries over the life of the program, by guild id. Something that is in `had` but
  // no longer in `now` is how an entry is known to have ended. AddEntries then takes in the
  // present ones for the next time.
  Guild& had = told[guild.Id];
  const Guild now = guild;
  wire::FieldWriter all;
  WriteAgain(all, TypeOf<Guild>(), &had, &now);
  AddEntries(TypeOf<Guild>(), &had, &now);
  return all.Take();
}

// Everybody who belongs to it hears what is new there.
void Tell(Realm& realm, Guild& guild) {
  // Raised before the guild is written, and ranked before it too, so that version, sums and
  // offices in the bytes are the new ones. The caller must have finished its changes.
  ++guild.DataVersion;
  Rank(realm);
  // Written once and sent alike to all members. Who has just left has another GuildId by now and
  // gets nothing.
  const wire::Bytes told = ToldAgain(guild);
  for (auto& [id, person] : realm.people) {
    if (person.player.Communication->GuildId != guild.Id) continue;
    Carry(realm, person);
    realm.Push(push::kGuildChanged, {.Guild = told}, &person);
  }
}

void Enter(Realm& realm, Guild& guild, Person& person) {
  GMember& member = Enlist(guild, person);
  // MemberOf has reckoned points from his glory, which suits invented members; a player who comes
  // in starts from nothing.
  member.GuildPoint = 0;
  // His other applications lapse, and an AwaitAnswer that is still pending for one of them finds
  // nothing to do.
  person.player.Communication->JoinGuildRequests.clear();
  // The caller must have named the president beforehand; that is what tells a founder from
  // somebody who joins.
  const bool founds = guild.President == person.id;
  constexpr int64_t kMonth = 30 * 86400;  // a guild with a past was founded before it
  // A guild made by Found has no log yet, so it is founded now. MakePresident has written entries
  // already, and so its founding is dated 2592000 seconds back.
  Note(realm, guild, founds ? News::Founded : News::Joined, {member.UserName},
       founds && !guild.Logs.empty() ? kMonth : 0);
  Tell(realm, guild);
}

void Leave(Realm& realm, Guild& guild, const std::string& user) {
  // Must come before the erasing, or the name would be empty.
  Note(realm, guild, News::Left, {NameIn(guild, user)});
  std::erase_if(guild.Members, [&](const auto& entry) { return entry.second.UserId == user; });
  std::erase(guild.VicePresidents, user);
  // The heir is whoever holds the lowest place, the longest-standing member, not a deputy: if 1
  // leaves and 2 and 5 remain, 2 leads. An empty guild keeps the old name here, and LeaveGuild
  // dissolves it.
  if (guild.President == user && !guild.Members.empty()) {
    guild.President = guild.Members.begin()->second.UserId;
  }
}

// --- What is asked ---

void FetchList(Turn& turn, const ask::FetchListGuild& asked) {
  auto& all = Guilds(turn.realm);
  Rank(turn.realm);
  FetchListGuildResponse answer{.BoardSize = static_cast<int32_t>(all.size())};
  for (const auto& [id, guild] : all) {
    // Pages count from 0 and ranks from 1: with ten to a page, rank 11 gives 10 / 10 = page 1. A
    // page size of zero or less is taken as 1, which avoids dividing by zero. BoardSize remains
    // the number of all guilds.
    if ((guild.Rank - 1) / std::max(1, asked.page_size) != asked.page_num) continue;
    answer.ListGuild.push_back(guild);
  }
  // The map runs by id, so the page still has to be put in order of rank.
  std::ranges::sort(answer.ListGuild, {}, &Guild::Rank);
  turn.Answer(answer);
}

void FetchMine(Turn& turn, const ask::FetchMyGuild&) {
  FetchMyGuildResponse answer;
  const auto& guilds = Guilds(turn.realm);
  Rank(turn.realm);
  // Who has no guild still gets an answer, with nothing in its Guild.
  if (const auto guild = guilds.find(turn.player().Communication->GuildId); guild != guilds.end()) {
    answer.Guild = ToldAgain(guild->second);
  }
  turn.Answer(answer);
}

void Found(Turn& turn, const ask::CreateGuild& asked) {
  Player& player = turn.player();
  Turn::Require(player.Communication->GuildId == 0, "Ngài đã có hội rồi.");
  auto& guilds = Guilds(turn.realm);
  Turn::Require(std::ranges::none_of(
                    guilds, [&](const auto& entry) { return entry.second.Name == asked.name; }),
                "Tên này đã có hội dùng.");
  // Taken after both checks and before the guild is entered in the map.
  PayCash(player, player.Price->Prices[stock::price::kGuild]);
  // One above the highest id there is; Guilds does not return an empty map, so there is a last
  // entry.
  const int32_t id = guilds.rbegin()->first + 1;
  Guild& guild = guilds[id];
  guild.Id = id;
  guild.Name = asked.name;
  guild.Icon = asked.icon;
  // Set before Enter, which takes him for a founder by it.
  guild.President = turn.person().id;
  guild.ResearchLevel = {{kLevel, 1}};
  // Just what level 1 takes, so that level and experience agree.
  guild.ResearchExp = {{kLevel, DataHelper::FindLMRExpTree(kLevel)[1]}};
  Enter(turn.realm, guild, turn.person());
  // Somebody has already heard of it.
  guild.JoinRequests[1] = StrangerOf(turn.realm, kFirstMember - 1, "Anh Hàng Xóm", 12, 900);
  turn.Answer(CreateGuildResponse{.Guild = ToldAgain(guild)});
}

void Apply(Turn& turn, const ask::JoinGuild& asked) {
  std::vector<int32_t>& sent = turn.player().Communication->JoinGuildRequests;
  // Asked separately, because GuildOf gives an empty guild for an unknown id instead of failing.
  Turn::Require(Guilds(turn.realm).contains(asked.guild_id), "Hội này không còn.");
  const Guild& guild = GuildOf(turn.realm, asked.guild_id);
  Turn::Require(guild.NumOfMember < guild.MaxNumOfMember,
                "Hội này đủ người rồi. Mời ngài xin hội khác.");
  Turn::Require(std::ranges::find(sent, asked.guild_id) == sent.end(), "Đơn đã gửi rồi.");
  // The entry is what AwaitAnswer looks for later; without it the answer would come to nothing.
  sent.push_back(asked.guild_id);
  AwaitAnswer(turn.realm, turn.person(), asked.guild_id);
}

void Withdraw(Turn& turn, const ask::CancelJoinGuild& asked) {
  // This is enough to call it off: the pending answer checks the list again before it lets him in.
  std::erase(turn.player().Communication->JoinGuildRequests, asked.guild_id);
}

void Quit(Turn& turn, const ask::QuitGuild&) {
  Mine(turn);  // refuses who has none
  LeaveGuild(turn.realm, turn.person());
}

void Answer(Turn& turn, const ask::ApproveJoinGuildRequest& asked) {
  Guild& guild = Mine(turn);
  Turn::Require(OfficeOf(guild, turn.person().id) > 1, "Việc này của người đứng đầu hội.");
  const auto request = std::ranges::find_if(
      guild.JoinRequests, [&](const auto& entry) { return entry.second.UserId == asked.user_id; });
  Turn::Require(request != guild.JoinRequests.end(), "Người này đã rút đơn.");
  Person& applicant = turn.Other(asked.user_id);  // who lives on, whatever is decided
  if (asked.is_approved) {
    Enlist(guild, applicant);
    Note(turn.realm, guild, News::Joined, {applicant.player.Index->UserName});
  }
  // The entry stays until he has been fetched: somebody whom nobody has met is known from this
  // list alone, and Imagine looks for him there.
  guild.JoinRequests.erase(request);
  Tell(turn.realm, guild);
}

void Appoint(Turn& turn, const ask::EditGuildFunc& asked) {
  Guild& guild = Mine(turn);
  Turn::Require(guild.President == turn.person().id, "Chỉ hội trưởng mới cắt cử được.");
  Turn::Require(MemberIn(guild, asked.member_id) != nullptr, "Người này không còn trong hội.");
  // Office 0 puts him out of the guild. LeaveGuild does the telling, hence the return.
  if (asked.func == 0) return LeaveGuild(turn.realm, turn.Other(asked.member_id));
  // Any deputy's office ends first. So office 2 does not list him twice, and office 1 needs no
  // branch of its own.
  std::erase(guild.VicePresidents, asked.member_id);
  if (asked.func == 2) {
    guild.VicePresidents.push_back(asked.member_id);
    Note(turn.realm, guild, News::Deputy, {NameIn(guild, asked.member_id)});
  } else if (asked.func == 3) {
    // There is one field for it, so whoever asked ceases to be president in the same step.
    guild.President = asked.member_id;
    Note(turn.realm, guild, News::President, {NameIn(guild, asked.member_id)});
  }
  Tell(turn.realm, guild);
}

void Announce(Turn& turn, const ask::EditOfficialStatus& asked) {
  Guild& guild = Mine(turn);
  Turn::Require(guild.President == turn.person().id, "Chỉ hội trưởng mới viết được.");
  guild.OfficialMessage = asked.msg;
  Tell(turn.realm, guild);
}

void Donate(Turn& turn, const ask::DonateGuild& asked) {
  Player& player = turn.player();
  Guild& guild = Mine(turn);
  const tables::LMDonationInfo* gift = tables::LMDonationInfo::mapInfo.Find(asked.donation_id);
  Turn::Require(gift != nullptr, "Không có cách đóng góp này.");
  // A gift that has a price in cash is paid in cash alone; gold is taken only when that price is
  // zero.
  if (gift->NeedCash > 0) {
    PayCash(player, gift->NeedCash);
  } else {
    Pay(player, resource::kGold, gift->NeedGold);
  }
  GuildPoint& points = player.Communication->GuildPoint;
  // Point is what Study spends later, while the other two only count what was given. The member's
  // entry in the guild gets the same sum, for the others to see.
  points.Point += gift->DiemLM;
  points.DailyDonated += gift->DiemLM;
  points.TotalPoint += gift->DiemLM;
  if (GMember* own = MemberIn(guild, turn.person().id)) own->GuildPoint += gift->DiemLM;
  Honour(player, gift->DiemLM);  // and so his guild is more famous, too
  Note(turn.realm, guild, News::Donated,
       {turn.player().Index->UserName, std::to_string(gift->DiemLM)});
  Tell(turn.realm, guild);
}

void Study(Turn& turn, const ask::ResearchGuild& asked) {
  Guild& guild = Mine(turn);
  GuildPoint& points = turn.player().Communication->GuildPoint;
  // Zero and less are refused, since a negative sum would add points instead of taking them.
  Turn::Require(asked.increase_exp > 0 && points.Point >= asked.increase_exp,
                "Không đủ điểm hội. Đóng góp cho hội thì được điểm.");
  // A research that nobody has begun gets an entry at level 0 here.
  int32_t& level = guild.ResearchLevel[asked.lm_research_type];
  // The guild itself can reach 15; every other research stops at the guild's present level.
  const int32_t most = asked.lm_research_type == kLevel ? 15 : guild.ResearchLevel[kLevel];
  Turn::Require(level < most,
                "Nghiên cứu này đã theo kịp cấp hội. Hội lên cấp thì nâng tiếp được.");
  // Points are not lost but change into coins for Shop, one for one: 100 points spent are 100
  // coins and 100 experience.
  points.Point -= asked.increase_exp;
  points.Coin += asked.increase_exp;
  int32_t& exp = guild.ResearchExp[asked.lm_research_type] += asked.increase_exp;
  const auto& needed = DataHelper::FindLMRExpTree(asked.lm_research_type);
  // One contribution may lift several levels: if levels 2 and 3 took 100 and 300, experience 350
  // would lead from 1 to 3, provided that the bound allows it. What goes beyond the bound stays in
  // exp and counts when somebody next contributes.
  const int32_t before = level;
  while (level < most && exp >= needed[static_cast<size_t>(level) + 1]) ++level;
  if (level > before && asked.lm_research_type == kLevel) {
    Note(turn.realm, guild, News::Grown, {guild.Name, std::to_string(level)});
  }
  Tell(turn.realm, guild);
}

void Shop(Turn& turn, const ask::ShoppingGuild& asked) {
  Player& player = turn.player();
  const tables::LMShopInfo* offer = tables::LMShopInfo::mapInfo.Find(asked.shop_id);
  Turn::Require(offer != nullptr && asked.quantity > 0, "Hội không bán món này.");
  // A reference into today's count, 0 for an item not bought before; it is raised only after the
  // coins are paid.
  int32_t& bought = player.Communication->DailyBoughtGuildShop[offer->id];
  Turn::Require(bought + asked.quantity <= offer->DailyLimit, "Hôm nay đã mua đủ món này.");
  GuildPoint& points = player.Communication->GuildPoint;
  // Widened before it is multiplied, as 50000 coins times 100000 pieces would not fit in 32 bits.
  PayCoins(points.Coin, resource::kGuildCoins, int64_t{offer->NeedXu} * asked.quantity);
  bought += asked.quantity;
  Gift gift;
  Fill(gift, {offer->Reward.begin(), offer->Reward.size()}, asked.quantity);
  Give(player, gift);
  turn.Answer(ShoppingGuildResponse{.Reward = gift});
}

// What a member has won elsewhere is his guild's, too.
void KeepUp(Realm& realm, Person& person, int64_t) {
  // Only those with a session are looked after; the rest are brought up to date by the next Rank.
  if (person.session.empty()) return;
  Carry(realm, person);
  const auto guild = Guilds(realm).find(person.player.Communication->GuildId);
  if (guild == realm.guilds.end()) return;
  const GMember* own = MemberIn(guild->second, person.id);
  // The entry holds the glory of the last Rank. Tell ranks again and so makes the two equal, which
  // keeps this from pushing at every pass.
  if (own != nullptr && own->Glory != person.player.Index->Glory) Tell(realm, guild->second);
}

}  // namespace

void AwaitAnswer(Realm& realm, const Person& person, int32_t guild) {
  // Keeps his id and not a reference, as much can happen in the meantime. So everything is asked
  // again when the time comes: whether he is there, has no guild yet, and has not withdrawn.
  realm.After(8, [&realm, who = person.id, guild] {
    Person* applicant = realm.Find(who);
    if (applicant == nullptr || applicant->player.Communication->GuildId > 0) return;
    const auto& still = applicant->player.Communication->JoinGuildRequests;
    if (std::ranges::find(still, guild) == still.end()) return;
    // `at` would throw for a guild that is gone, but LeaveGuild strikes a dissolved guild from all
    // the applications, so one that still stands has its guild.
    Enter(realm, realm.guilds.at(guild), *applicant);
  });
}

void LeaveGuild(Realm& realm, Person& person) {
  // Looks up the old guild and clears his membership in one step. From here on he counts as an
  // outsider, so Carry empties what he bears and Tell passes him over.
  const auto left = Guilds(realm).find(std::exchange(person.player.Communication->GuildId, 0));
  if (left == realm.guilds.end()) return;
  Guild& guild = left->second;
  Leave(realm, guild, person.id);
  Carry(realm, person);
  if (!guild.Members.empty()) return Tell(realm, guild);
  // Copied, because the reference to the guild is of no use once the entry is erased, and the id
  // is still needed after that.
  const int32_t id = guild.Id;
  realm.guild_chats.erase(id);
  realm.guilds.erase(left);
  // Needed for AwaitAnswer, which takes an application that still stands as proof that the guild
  // exists.
  for (auto& [who, other] : realm.people) {
    std::erase(other.player.Communication->JoinGuildRequests, id);
  }
  castle_war::War::Of(realm).Dismiss(id);
}

void MakePresident(Realm& realm, Person& person) {
  auto& guilds = Guilds(realm);
  const int32_t id = guilds.rbegin()->first + 1;
  Guild& guild = guilds[id];
  guild.Id = id;
  guild.Icon = 4;
  guild.Name = NameHere(realm, "Đèn Khuya");
  guild.OfficialMessage = "Ai thức khuya thì vào đây.";
  guild.President = person.id;
  guild.ResearchLevel = {{kLevel, 2}, {2, 1}};
  for (const auto& [type, level] : guild.ResearchLevel) {
    guild.ResearchExp[type] = DataHelper::FindLMRExpTree(type)[static_cast<size_t>(level)] + 20;
  }
  constexpr int32_t kMembers = 9, kApplicants = 4;
  const auto somebody = [&realm, id](int32_t number) {
    // Names go on after the 300 of the first guilds. Nine members and four applicants reach number
    // 313, still within the 325 that are all different.
    const std::string called = PlayerName(kMany + number);
    // In guild 15 the first is number 915001. Glory sinks with the number, from 49230 for the
    // first to 11190 for the thirteenth, so the members are better known than those at the door.
    return StrangerOf(realm, kFirstMember + 1000 * id + number, NameHere(realm, called),
                      FaceOf(number * 5), 52400 - 3170 * number);
  };
  // As in the first guilds, Id must be the place, while UserId keeps the long number.
  for (int32_t i = 1; i <= kMembers; ++i) (guild.Members[i] = somebody(i)).Id = i;
  for (int32_t i = 1; i <= kApplicants; ++i) guild.JoinRequests[i] = somebody(kMembers + i);
  const auto name = [&guild](int32_t member) { return guild.Members[member].UserName; };
  Note(realm, guild, News::Joined, {name(9)}, 83000);
  Note(realm, guild, News::Grown, {guild.Name, "2"}, 52000);
  Note(realm, guild, News::Joined, {name(8)}, 19000);
  Note(realm, guild, News::Donated, {name(3), "55"}, 7400);
  // Comes after the log has been written, which is how Enter knows that the guild has a past. He
  // gets place 10, behind the nine, and is president all the same.
  Enter(realm, guild, person);
  person.player.Communication->GuildPoint.Point = 240;
}

namespace {

// The initialiser does the work, and the value only gives it a place to stand. A new request has
// to be listed here to be answered; KeepUp is registered apart, as it is no request but runs as
// time passes.
const bool kRules = Register({FetchList, FetchMine, Found, Apply, Withdraw, Quit, Answer, Appoint,
                              Announce, Donate, Study, Shop}) &&
                    RegisterPassing(KeepUp);

}  // namespace
}  // namespace realm
