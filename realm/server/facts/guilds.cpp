/*
 * Answers questions about guilds: who is in them, how strong they are, where there is room and how
 * to give or join. Many answers first settle which guild is meant, by its name, as the asker's or
 * as the speaker's, then read its record and put it into a sentence. A guild with Id 0 stands for
 * none, and such cases turn to NameOfGuild or Room, which say so and point to a place to join. The
 * table at the end ties the functions to their names in braces.
 */
#include "realm/server/facts/guilds.h"

#include <algorithm>
#include <limits>

#include "data/rules/stock.h"
#include "platform/text/unicode.h"
#include "realm/models/city.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "tables/guild.h"

// The guilds, and who is in them.
namespace realm {

int32_t RoomIn(const Guild& guild) {
  return guild.MaxNumOfMember - guild.NumOfMember;
}

// Takes the speaker's guild first, then goes through the realm's guilds in their order, whatever
// their rank. Null means that none has room, and Room checks for it.
const Guild* OpenGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  if (own.Id > 0 && RoomIn(own) > 0) return &own;
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    if (RoomIn(guild) > 0) return &guild;
  }
  return nullptr;
}

// Has two answers. An asker with a guild hears how full it is, if the speaker shares it or the
// words say "our guild"; otherwise he hears where there is room. NameOfGuild and others append
// this to "you have no guild", which leads to the second answer, as his guild's id is then 0.
std::string Room(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  const int32_t askers = talk.asker.player.Communication->GuildId;
  static const Phrases kOurs = "hội mình/ta";
  if (askers > 0 && (own.Id == askers || HoldsOne(WordsOf(talk.said), kOurs))) {
    const Guild& his = GuildOf(talk.realm, askers);
    const std::string name = own.Id == askers ? "Hội ta" : fmt::format("Hội {} của ngài", his.Name);
    return RoomIn(his) <= 0 ? name + " đủ người rồi ngài ạ."
                            : fmt::format("{} có {} người, còn {} chỗ ngài ạ.", name,
                                          his.NumOfMember, RoomIn(his));
  }
  const Guild* open = OpenGuild(talk);
  if (open == nullptr) return "Hội nào cũng đầy cả rồi ngài ạ.";
  // Why another guild is offered: that the speaker's own is full if he has one, or that he has
  // joined none. Nothing is said if the open guild is his own or if he is a villager without one.
  // Texts that are not empty end in a space so that the next sentence can follow.
  const std::string full = open->Id == own.Id ? ""
                           : own.Id > 0 ? fmt::format("Hội {} của tôi đủ người rồi. ", own.Name)
                           : FindVillager(talk.speaker.id) != nullptr ? ""
                                                                      : "Tôi chưa vào hội nào. ";
  return fmt::format("{}Hội {}{} có {} người, còn {} chỗ.{}", full, open->Name,
                     open->Id == own.Id ? " của tôi" : "", open->NumOfMember, RoomIn(*open),
                     askers > 0 ? "" : " Ngài mở Bang hội mà bấm Xin vào.");
}

std::string GuildsCompared(const Talk& talk) {
  // Names are compared without marks and capitals, so that a line typed without them still finds
  // its guild, while the phrases below are matched on the words as said.
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  const std::vector<Word> words = WordsOf(talk.said);
  const bool means_speakers = HoldsOne(words, "hội bạn, hội của bạn"),
             means_askers = HoldsOne(words, "hội mình/ta, hội của mình/ta"),
             means_first = HoldsOne(words, "hội đứng đầu/nhất, hội hạng nhất, hội số 1/một");
  std::vector<std::string> told;
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    const bool is_meant =
        (means_speakers && id == talk.speaker.guild) ||
        (means_askers && id == talk.asker.player.Communication->GuildId) ||
        (means_first && guild.Rank == 1) ||
        said.find("hoi " + text::WithoutMarks(InSmallLetters(guild.Name))) != said.npos;
    if (!is_meant) continue;
    told.push_back(
        fmt::format("hội {} đứng thứ {}, có {} người", guild.Name, guild.Rank, guild.NumOfMember));
  }
  // A single guild compares with nothing. The empty text lets Stronger go on to its other readings
  // of the question.
  return told.size() < 2 ? "" : fmt::format("Trong các hội thì {}.", fmt::join(told, ", còn "));
}

namespace {

std::string OwnGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  if (own.Id == 0) return "Tôi chưa vào hội nào.";
  const bool is_open = talk.asker.player.Communication->GuildId == 0 && RoomIn(own) > 0;
  return fmt::format("Tôi ở hội {}{}.", own.Name,
                     is_open ? fmt::format(", còn {} chỗ", RoomIn(own)) : "");
}

// Who calls a guild "ours" means his own.
bool MeansOurs(const Talk& talk) {
  static const Phrases kOurs =
      "hội mình/ta, hội của mình/ta, hội chúng mình/ta, mình/ta ở hội, mình/ta đang ở hội";
  return HoldsOne(WordsOf(talk.said), kOurs);
}

// The one that he names, or his own, unless he has none or asks the speaker for his.
const Guild& GuildMeant(const Talk& talk) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const std::string said = plain(talk.said);
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    // A name that already begins with the word for guild is sought as it is, others with the word
    // before them: "Hội chợ phiên" as "hoi cho phien", "Rồng" as "hoi rong". Without the word, a
    // name that is also common speech would be found in lines that mean no guild.
    const std::string name = plain(guild.Name), called = plain("hội ");
    if (said.find(name.starts_with(called) ? name : called + name) != said.npos) return guild;
  }
  const int32_t own = talk.asker.player.Communication->GuildId;
  // Words for "our guild" win over "bạn": an asker with a guild who says both still gets his own.
  // The result has Id 0 if the one whose guild is taken has none, so callers check for it.
  const bool means_his = own == 0 || (!MeansOurs(talk) && Holds(WordsOf(talk.said), "bạn"));
  return GuildOf(talk.realm, means_his ? talk.speaker.guild : own);
}

// Also the fallback of the answers below when GuildMeant finds no guild to speak of. Without words
// for "our guild" the speaker tells of his own.
std::string NameOfGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  if (!MeansOurs(talk)) return OwnGuild(talk);
  return own.Id == 0 ? "Ngài chưa ở hội nào. " + Room(talk)
                     : fmt::format("Ngài ở hội {}, có {} người, đứng thứ {}.", own.Name,
                                   own.NumOfMember, own.Rank);
}

std::string BestGuild(const Talk& talk) {
  // The best rank is the lowest number. The entry found is read at once, so the realm must hold a
  // guild.
  const auto& all = Guilds(talk.realm);
  return std::ranges::min_element(all, {}, [](const auto& entry) { return entry.second.Rank; })
      ->second.Name;
}

// For him to join.
std::string WhichGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  return own.Id == 0
             ? Room(talk)
             : fmt::format(
                   "Ngài đang ở hội {} rồi, hội ấy đứng thứ {} trong các hội. Sang hội khác "
                   "thì phải Rời hội trước, mà mất điểm đóng góp.",
                   own.Name, own.Rank);
}

// The strongest that takes him, and whether it fights for the castle.
std::string BestOpenGuild(const Talk& talk) {
  const Guild* best = nullptr;
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    // Of equal ranks the first stays. Among open guilds ranked 4, 2 and 7 the second is kept.
    if (RoomIn(guild) > 0 && (best == nullptr || guild.Rank < best->Rank)) best = &guild;
  }
  // WhichGuild answers both an asker who must leave his guild first and one who finds them full,
  // the latter by way of Room.
  if (best == nullptr || talk.asker.player.Communication->GuildId > 0) return WhichGuild(talk);
  return fmt::format(
      "Mạnh nhất mà còn chỗ là hội {}: đứng thứ {}, còn {} chỗ{}. Ngài mở Bang hội mà bấm Xin vào.",
      best->Name, best->Rank, RoomIn(*best),
      castle_war::War::Of(talk.realm).TakesPart(best->Id) ? ", trận Cổ Loa này có tên hội ấy" : "");
}

// Who has most of something in a guild, as the speaker calls him, and how much.
template <class Number>
std::pair<std::string, Number> FirstIn(const Guild& guild, Number GMember::* has,
                                       const Talk& talk) {
  // The guild must have members, which the callers check before, as the entry is read at once. The
  // member pointer chooses both what is compared and what is returned; of equals the first is
  // named.
  const auto& [id, best] = *std::ranges::max_element(
      guild.Members, {}, [has](const auto& one) { return one.second.*has; });
  return {best.UserId == talk.asker.id     ? "chính ngài"
          : best.UserId == talk.speaker.id ? "tôi"
                                           : best.UserName,
          best.*has};
}

std::string BestOfGuild(const Talk& talk) {
  const Guild& own = GuildMeant(talk);
  if (own.Members.empty()) return NameOfGuild(talk);
  const auto [who, power] = FirstIn(own, &GMember::Power, talk);
  return fmt::format("Trong hội {} thì {} mạnh nhất, lực chiến {}.", own.Name, who, Grouped(power));
}

std::string MembersHere(const Talk& talk) {
  const Guild& own = GuildMeant(talk);
  if (own.Members.empty()) return NameOfGuild(talk);
  constexpr size_t kNamed = 4;
  std::vector<std::string> here;
  for (const auto& [id, member] : own.Members) {
    // Status 0 is being present, as in President. The two who talk are left out: the asker knows
    // of himself, and the speaker is added below as "tôi".
    if (member.Status == 0 && member.UserId != talk.asker.id && member.UserId != talk.speaker.id) {
      here.push_back(member.UserName);
    }
  }
  // Of 7 people 3 are others and 4 keep their names; of 2 there are no others and both stay.
  const size_t others = here.size() - std::min(here.size(), kNamed);
  here.resize(here.size() - others);
  // Put in after the cut, so the speaker comes first and takes no place from the four. A list
  // still empty is told as the asker alone.
  if (own.Id == talk.speaker.guild) here.insert(here.begin(), "tôi");
  return fmt::format("Hội {} đang có {}{}. Ai vắng từ bao giờ thì Bang hội, mục Hội viên ghi cả.",
                     own.Name, here.empty() ? "mỗi ngài" : fmt::to_string(fmt::join(here, ", ")),
                     others == 0 ? "" : fmt::format(" với {} người nữa", others));
}

std::string OwnGifts(const Talk& talk) {
  const GuildPoint& points = talk.asker.player.Communication->GuildPoint;
  return fmt::format("Ngài đã góp cho hội {} điểm, còn {} điểm để đem vào Nghiên cứu.",
                     Grouped(points.TotalPoint), Grouped(points.Point));
}

std::string MostGiven(const Talk& talk) {
  const Guild& own = GuildMeant(talk);
  if (own.Members.empty()) return NameOfGuild(talk);
  const auto [who, points] = FirstIn(own, &GMember::GuildPoint, talk);
  return fmt::format(
      "Hội {} thì {} góp nhiều nhất, {} điểm. Ai góp bao nhiêu thì Bang hội, mục Hội viên ghi cả.",
      own.Name, who, Grouped(points));
}

std::string OwnPlaceInGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  const auto member = std::ranges::find_if(
      own.Members, [&talk](const auto& one) { return one.second.UserId == talk.asker.id; });
  if (member == own.Members.end()) return "Ngài chưa ở hội nào. " + Room(talk);
  // Counts those strictly stronger, so equals share a place: with powers 900, 700 and 700 both of
  // the last are second.
  const auto stronger = std::ranges::count_if(
      own.Members, [&member](const auto& one) { return one.second.Power > member->second.Power; });
  return fmt::format("Lực chiến của ngài {} trong {} người của hội {}.",
                     stronger == 0 ? "cao nhất" : fmt::format("đứng thứ {}", stronger + 1),
                     own.Members.size(), own.Name);
}

std::string President(const Talk& talk) {
  // Must come before GuildMeant, which would turn to the speaker's guild for an asker without one
  // and name a stranger's president as his.
  if (MeansOurs(talk) && talk.asker.player.Communication->GuildId == 0) return NameOfGuild(talk);
  const Guild& own = GuildMeant(talk);
  if (own.Id == 0) return NameOfGuild(talk);
  if (own.President == talk.asker.id) return "Hội trưởng là ngài chứ ai!";
  if (own.President == talk.speaker.id) return "Hội trưởng là tôi đây.";
  const auto member = std::ranges::find_if(
      own.Members, [&own](const auto& entry) { return entry.second.UserId == own.President; });
  return member == own.Members.end()
             ? fmt::format("Hội {} đang khuyết hội trưởng.", own.Name)
             : fmt::format("Hội trưởng hội {} là {}, đang {}.", own.Name, member->second.UserName,
                           member->second.Status == 0 ? "có mặt" : "vắng");
}

// What the realm knows of it: who never left one has lost none.
std::string FormerGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  auto& notes = talk.asker.notes;
  // The note keeps the id of the guild he left. If that guild cannot be found, or he is back in
  // it, the first answer is skipped.
  const Guild& left = GuildOf(talk.realm, static_cast<int32_t>(notes[kLeftGuild]));
  const std::string now = own.Id > 0 ? fmt::format(" Giờ ngài ở hội {}.", own.Name) : "";
  if (left.Id > 0 && left.Id != own.Id) {
    return fmt::format("Hội cũ của ngài là {}: hội ấy vẫn còn, có {} người, còn {} chỗ.{}",
                       left.Name, left.NumOfMember, RoomIn(left),
                       own.Id > 0 ? now : " Ngài mở Bang hội mà xin vào lại.");
  }
  // Either trace is enough: the id of the guild left, or the note of quitting. It matters when the
  // old guild can no longer be named.
  const bool had_one = notes[kLeftGuild] > 0 || notes["did QuitGuild"] > 0;
  return fmt::format("{}{}",
                     had_one      ? "Hội cũ thì ngài rời rồi."
                     : own.Id > 0 ? "Trước hội này ngài chưa ở hội nào cả."
                                  : "Ngài chưa từng vào hội nào, nên không có hội cũ mà tìm.",
                     own.Id > 0 ? now : " " + Room(talk));
}

std::string GuildsRank(const Talk& talk) {
  constexpr int32_t kLevel = 1;  // among its researches
  const Guild& own = GuildMeant(talk);
  // The level is asked for with contains first because at throws for a missing key; a guild
  // without that entry is told as level 1.
  return own.Id == 0
             ? NameOfGuild(talk)
             : fmt::format("Hội {} đang cấp {}, đứng thứ {} trong các hội.", own.Name,
                           own.ResearchLevel.contains(kLevel) ? own.ResearchLevel.at(kLevel) : 1,
                           own.Rank);
}

std::string Requests(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  if (own.Id == 0) return NameOfGuild(talk);
  return own.JoinRequests.empty()
             ? fmt::format("Hội {} giờ không có ai xin vào.", own.Name)
             : fmt::format(
                   "Có {} người xin vào hội {}: hội trưởng mở Bang hội, mục Hội viên mà duyệt.",
                   own.JoinRequests.size(), own.Name);
}

// What keeps the asker from giving to his guild.
std::string WayToGive(const Talk& talk) {
  const Player& player = talk.asker.player;
  if (player.Communication->GuildId == 0) {
    return "Ngài chưa ở hội nào nên chưa góp được. " + Room(talk);
  }
  // Starts at the largest number so that the first gift for gold alone replaces it. Gifts that
  // need cash are passed over: of 1000 gold, 5000 gold and one for cash the least is 1000, and
  // with 800 he is sent to fight for more.
  int32_t least = std::numeric_limits<int32_t>::max();
  for (const tables::LMDonationInfo& gift : tables::LMDonationInfo::mapInfo) {
    if (gift.NeedCash <= 0) least = std::min(least, gift.NeedGold);
  }
  if (player.Game->Resource.Gold < least) {
    return fmt::format(
        "Góp ít nhất là {} vàng mà kho ngài chưa đủ. Ngài đánh ở Xuất chinh, thắng là có vàng.",
        Grouped(least));
  }
  return fmt::format(
      "Vàng thì ngài góp được ngay, ít nhất {}: mở Bang hội, mục Đóng góp. Còn Nghiên cứu thì góp "
      "bằng điểm hội, ngài đang có {} điểm; nghiên cứu nào theo kịp cấp hội rồi thì phải chờ hội "
      "lên cấp.",
      Grouped(least), Grouped(player.Communication->GuildPoint.Point));
}

// Of who waits to be taken into a guild.
std::string Approval(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  return own.Id > 0 ? fmt::format(
                          "Ngài ở hội {} rồi: chuyện với anh em thì vào Trò chuyện, mục Hội, việc "
                          "hội thì ở Bang hội.",
                          own.Name)
                    : "Ngài mở Bang hội, hội nào còn chỗ thì có nút Xin vào. Gửi đơn rồi thì chờ "
                      "một lát là người ta nhận.";
}

std::string FoundingPrice(const Talk& talk) {
  // Read from the asker's own prices, where at throws if the entry is missing.
  return fmt::to_string(talk.asker.player.Price->Prices.at(stock::price::kGuild));
}

std::string GuildsGoods(const Talk&) {
  std::vector<std::string> goods;
  for (const tables::LMShopInfo& one : tables::LMShopInfo::mapInfo) {
    goods.push_back(NameOf(one.Name));
  }
  return fmt::format("{}", fmt::join(goods, ", "));
}

// Runs while the program starts. "{own guild}" leads to NameOfGuild, which chooses between asker
// and speaker, and not to OwnGuild. A name that another file has taken throws, so names must be
// unique across the files of facts.
const bool kFacts = RegisterFacts({{"{approval}", Approval},
                                   {"{best guild}", BestGuild},
                                   {"{best of guild}", BestOfGuild},
                                   {"{best open guild}", BestOpenGuild},
                                   {"{former guild}", FormerGuild},
                                   {"{founding price}", FoundingPrice},
                                   {"{guild's goods}", GuildsGoods},
                                   {"{guild's rank}", GuildsRank},
                                   {"{members here}", MembersHere},
                                   {"{most given}", MostGiven},
                                   {"{own gifts}", OwnGifts},
                                   {"{own guild}", NameOfGuild},
                                   {"{own place in guild}", OwnPlaceInGuild},
                                   {"{president}", President},
                                   {"{requests to the guild}", Requests},
                                   {"{room}", Room},
                                   {"{way to give}", WayToGive},
                                   {"{which guild}", WhichGuild}});

}  // namespace
}  // namespace realm
