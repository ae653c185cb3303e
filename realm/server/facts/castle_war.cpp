/*
 * Builds the Vietnamese answers that a speaker gives to a player who asks about the war for Cổ
 * Loa. An answer is a function from a Talk to text, and the table at the end registers most of
 * them under names in braces, which WithFacts takes in its text. What they say turns on the
 * realm's castle_war::War, its clock and the guilds of asker and speaker. Two states are kept
 * apart: the start has come, which IsFought reads from the clock, and war.runs, which
 * FightsForCastle needs as well. Guild 0 means no guild, so comparing two guilds needs care when
 * both are 0.
 */
#include "realm/server/facts/castle_war.h"

#include <algorithm>
#include <vector>

#include "data/rules/features.h"
#include "platform/text/unicode.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/guilds.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/tile_war.h"
#include "realm/server/topics.h"
#include "realm/server/war_talk.h"

// The war for Cổ Loa, and the part that their guilds take in it.
namespace realm {
namespace {

// Looks for the phrases in the asker's own words. While a war is fought, this decides whether he
// hears of that war or of the one after it.
bool AsksOfNext(const Talk& talk) {
  // Static, so the phrases are built once, on the first call, and kept for later ones.
  static const Phrases kNext = "trận/loa sau/tới/kế/tiếp";
  return HoldsOne(WordsOf(talk.said), kNext);
}

// Also while nobody looks.
bool IsFought(const Talk& talk) {
  // Compares the start alone. StartTime[1], which the answers give as the end, plays no part here,
  // and neither does war.runs: with a start of 1000 this is false at 999 and true from 1000 on.
  return castle_war::War::Of(talk.realm).session.StartTime[0] <= talk.realm.Clock();
}

// Reckoned from the clock and not from the session, so that it can also name the war after the one
// being fought.
std::string NextWar(const Talk& talk) {
  return HourOf(castle_war::NextStart(talk.realm.Clock()));
}

// The level at which the feature opens, which WarNow gives as the level for watching. Whether one
// may fight is tested against castle_war::kLeastLevel instead, so the two must not be mixed up.
// The Talk has no name because the answer is the same for everyone, but the table needs this
// signature.
std::string RankForWar(const Talk&) {
  return fmt::to_string(feature::OpensAtLevel(feature::kCoLoaTitle));
}

// Whether the asker himself can come to the next war.
std::string MayFight(const Talk& talk) {
  // The tests go from what takes longest to mend to what is nearest: level, then guild, then
  // enlisting. The first that fails gives the answer, so a guildless player of too low a level
  // hears about his level alone.
  const int32_t level = talk.asker.player.Game->Level,
                guild = talk.asker.player.Communication->GuildId;
  if (level < castle_war::kLeastLevel) {
    return fmt::format("Từ cấp {} mới ra trận được, ngài đang cấp {}.", castle_war::kLeastLevel,
                       level);
  }
  // Guild 0 is sorted out first, so TakesPart is asked about a real guild. The start of the
  // sentence depends on whether he can go in now or must wait for the hour.
  return guild == 0 ? "Ngài vào một hội là ra trận được."
         : castle_war::War::Of(talk.realm).TakesPart(guild)
             ? fmt::format("{} ngài vào Thi tài, mục Cổ Loa là ra trận được luôn.",
                           IsFought(talk) ? "Trận đang đánh," : "Tới giờ")
             : "Ghi danh xong là ngài ra trận được.";
}

// The bare name, without a sentence around it, so that HowItGoes can set it into its own.
std::string Holder(const Talk& talk) {
  return GuildOf(talk.realm, castle_war::War::Holder(talk.realm)).Name;
}

// Gives the end of the war that the asker most likely means. Both sentences end in a space and the
// last resort is an empty text, so the result can stand in front of other words without leaving a
// gap.
std::string EndOfWar(const Talk& talk) {
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  const TileBattle& tiles = talk.asker.player.Battle->Tdc;
  const int64_t now = talk.realm.Clock();
  // Marks and capitals are taken off first, so the needle has to be plain small letters too. A
  // player who types without marks is understood as well.
  const bool means_tiles =
      text::WithoutMarks(InSmallLetters(talk.said)).find("thanh dam") != std::string::npos;
  // The size is tested before Time is indexed. The end is left out of the span: at exactly Time[1]
  // he no longer counts as standing on the tiles.
  const bool on_tiles =
      tiles.RoomId > 0 && tiles.Time.size() == 2 && tiles.Time[0] <= now && now < tiles.Time[1];
  // Who stands in both wars hears of the castle unless he names Thanh Đàm. Who stands on the tiles
  // alone hears of the tiles without naming them.
  if (on_tiles && (means_tiles || !FightsForCastle(talk))) {
    return fmt::format("Trận Thanh Đàm của ngài tới {} là hết. ", HourOf(tiles.Time[1]));
  }
  // Who names Thanh Đàm but stands in no such war gets the empty text, not the end of the castle's
  // war, which would answer another question.
  return IsFought(talk) && !means_tiles ? fmt::format("Trận Cổ Loa đang đánh thì tới {} là hết. ",
                                                      HourOf(war.session.StartTime[1]))
                                        : "";
}

// Names the holder, and adds its number of members and its rank when the words ask how strong or
// how large it is.
std::string WhoHolds(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  static const Phrases kStrong = "mạnh, đông";
  const Guild& holder = GuildOf(talk.realm, castle_war::War::Holder(talk.realm));
  const std::string name =
      HoldsOne(WordsOf(talk.said), kStrong)
          ? fmt::format("{}, {} người, đứng thứ {}", holder.Name, holder.NumOfMember, holder.Rank)
          : holder.Name;
  // The test for guild > 0 keeps a guildless asker from being told that he belongs to the holder,
  // should Holder give 0. The inner choice makes it "our" guild if the speaker is in it too.
  return guild > 0 && guild == castle_war::War::Holder(talk.realm)
             ? fmt::format("Cổ Loa đang về tay hội {}, hội của {} đấy.", name,
                           guild == talk.speaker.guild ? "mình" : "ngài")
             : fmt::format("Cổ Loa đang về tay hội {}.", name);
}

// Whether the asker's guild still has to, for the next war.
std::string Enlisting(const Talk& talk) {
  // Gives a clause with a small first letter and no full stop, since WhereToEnlist, NextEnlisting
  // and OfferToEnlist set it into longer sentences. A change to its form has to fit all three.
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const char* whose = guild == talk.speaker.guild ? "hội ta" : "hội ngài";
  // Guild 0 has its own words here, so "whose" is left unused for it. Otherwise two guildless
  // people, both with guild 0, would speak of "our guild".
  if (!castle_war::War::Of(talk.realm).TakesPart(guild)) {
    return guild == 0
               ? "hội phải ghi danh trước đấy, ở Thi tài, mục Cổ Loa"
               : fmt::format("{} chưa ghi danh: đến giờ thì vào Thi tài, mục Cổ Loa mà bấm", whose);
  }
  // Reached when the guild takes part. The holder is told apart because it defends without having
  // to enlist.
  return guild == castle_war::War::Holder(talk.realm)
             ? fmt::format("{} đang giữ thành nên khỏi ghi danh", whose)
             : fmt::format("{} đã ghi danh rồi", whose);
}

// Says how the asker's guild stands with the castle only if it takes part already and he names
// neither of the other contests. In the other cases he hears where the button is, which holds for
// each contest.
std::string WhereToEnlist(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  static const Phrases kOthers = "thanh đàm, võ đài";
  return castle_war::War::Of(talk.realm).TakesPart(guild) && !HoldsOne(WordsOf(talk.said), kOthers)
             ? fmt::format(
                   "Cổ Loa thì {}. Còn Thanh Đàm, Võ đài thì ngài vào Thi tài, mở trận ấy mà bấm "
                   "Ghi danh.",
                   Enlisting(talk))
             : "Ngài vào Thi tài, mở trận ấy: nút Ghi danh ở góc dưới bên phải. Đã ghi danh thì "
               "nút mờ đi.";
}

// While it is fought.
std::string WarNow(const Talk& talk) {
  // Picks among three listeners: who stands in the war, who is still too low to watch, and who
  // could watch or join. WhileFought, WhoIsWhere, HowItGoes and PartOfHisGuild call it once the
  // start has come.
  castle_war::War& war = castle_war::War::Of(talk.realm);
  const int32_t guild = talk.asker.player.Communication->GuildId;
  // Comes before the test of the level, so that a fighter hears the state of his war whatever his
  // level. Ids are text here and Find takes a number, so the id must be one that std::stoi can
  // read.
  if (war.Find(std::stoi(talk.asker.id)) != nullptr) {
    const char* whose = guild == talk.speaker.guild ? "Hội ta" : "Hội ngài";
    const std::string left = Grouped(war.session.HealOfCastle),
                      ends = HourOf(war.session.StartTime[1]);
    // The same two figures mean opposite things to the sides: defenders win if the castle still
    // stands at the end, attackers must break it before then.
    return war.SideOf(guild) == castle_war::kDefenders
               ? fmt::format("{} đang giữ Cổ Loa: thành còn {} sức, tới {} mà chưa vỡ là thắng.",
                             whose, left, ends)
               : fmt::format("{} đang đánh Cổ Loa: thành còn {} sức, phải phá trước {}.", whose,
                             left, ends);
  }
  // This is the level for watching, from the same feature that RankForWar prints, so the test and
  // the number told can't drift apart.
  if (talk.asker.player.Game->Level < feature::OpensAtLevel(feature::kCoLoaTitle)) {
    return fmt::format("Cổ Loa đang đánh đấy, từ cấp {} thì vào Thi tài mà xem!", RankForWar(talk));
  }
  // Without a part in this war he can still watch, and the end of the sentence tells him why he
  // can't fight: no guild at all, or one that didn't enlist.
  return war.TakesPart(guild)
             ? fmt::format("{} đang {} Cổ Loa đấy: ngài vào Thi tài, mục Cổ Loa mà ra trận!",
                           guild == talk.speaker.guild ? "Hội ta" : "Hội ngài",
                           war.SideOf(guild) == castle_war::kDefenders ? "giữ" : "đánh")
             : fmt::format(
                   "Cổ Loa đang đánh đấy, ngài vào Thi tài mà xem! {} nên chưa ra quân được.",
                   guild == 0 ? "Ngài chưa ở hội nào" : "Hội ngài không ghi danh trận này");
}

// Of the war on the tiles where he stands; nothing to who stands in none.
std::string ScoreOnTiles(const Talk& talk) {
  // An empty text means that there is no score to tell. HowItGoes relies on that to go on to the
  // castle.
  const TileBattle& own = talk.asker.player.Battle->Tdc;
  const int64_t now = talk.realm.Clock();
  // Room, size and hours are tested in this order, so that Time is indexed only when it holds both
  // its hours.
  if (own.RoomId <= 0 || own.Time.size() != 2 || now < own.Time[0] || now >= own.Time[1]) return "";
  tile_war::War& war = tile_war::War::Of(talk.realm, own.RoomId);
  const auto* fighter = war.Find(std::stoi(talk.asker.id));
  // His own record may name a room in which the war has no fighter with his id. Without a fighter
  // there is no side to count for.
  if (fighter == nullptr) return "";
  // Read as team A's view, then swapped for a fighter of team B. With 1200 for A and 900 for B, a
  // fighter of B hears 900 for his side and 1200 for the other.
  int32_t ours = war.map.TeamACongHuan, theirs = war.map.TeamBCongHuan;
  if (fighter->team == tile_war::kTeamB) std::swap(ours, theirs);
  return fmt::format("Trận Thanh Đàm của ngài: phe mình {} chiến công, phe kia {}, tới {} là hết.",
                     Grouped(ours), Grouped(theirs), HourOf(own.Time[1]));
}

// Of the war for the castle, or of the last, unless he means the other one.
std::string HowItGoes(const Talk& talk) {
  // Narrows down from the asker's own war to the war in general. The order matters: his score on
  // the tiles, then contests told elsewhere, then the last war, then the three states of the
  // present one.
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  // Who fights for the castle gets no score of the tiles, so his question falls through to the
  // castle even if he has a room on the tiles as well.
  const std::string score = FightsForCastle(talk) ? "" : ScoreOnTiles(talk);
  // The arena is in this list too, so that a question about it gets past the score of the tiles
  // and reaches the test for "vo dai" below.
  static const Phrases kCastle = "cổ loa, thành, trận vừa_rồi/vừa_qua/vừa_xong/trước, võ đài";
  if (!score.empty() && !HoldsOne(WordsOf(talk.said), kCastle)) return score;
  // Who names Thanh Đàm and has a score there has normally left with it above. The others are sent
  // to the page of that contest.
  if (said.find("thanh dam") != said.npos || said.find("vo dai") != said.npos) {
    return "Ngài vào Thi tài, mở trận ấy ra là thấy hai bên hơn kém thế nào.";
  }
  static const Phrases kLast = "trận vừa_rồi/vừa_qua/vừa_xong/trước";
  // Once a new war has begun, "the last one" is the war that made the present holder, so the
  // holder's name is the answer.
  if (IsFought(talk) && HoldsOne(WordsOf(talk.said), kLast)) {
    return fmt::format("Trận Cổ Loa trước thì thành về tay hội {}. Giờ đang đánh trận khác.",
                       Holder(talk));
  }
  // The start has come but war.runs is still false. With a start of 1000 and a clock of 1010 he
  // hears WarNow; at 990 he hears how the last war ended.
  if (!war.runs && IsFought(talk)) return WarNow(talk);
  if (!war.runs) {
    return fmt::format("Trận Cổ Loa vừa rồi xong, thành đang về tay hội {}.", Holder(talk));
  }
  // Here the war runs, so its session tells who defends, how much strength the castle has left and
  // when it ends.
  return fmt::format(
      "Hội {} đang giữ Cổ Loa, thành còn {} sức. Tới {} mà thành chưa vỡ thì bên giữ thắng.",
      GuildOf(talk.realm, war.session.OwnerGuildId).Name, Grouped(war.session.HealOfCastle),
      HourOf(war.session.StartTime[1]));
}

// Who doesn't stand in a war sees nobody there, and only comrades tell each other in it.
std::string WhoIsWhere(const Talk& talk) {
  // While the war is fought this is left to WarNow, which names no road. Before that, nobody has
  // taken a place.
  if (IsFought(talk)) return WarNow(talk);
  const int32_t guild = talk.asker.player.Communication->GuildId;
  // The promise to tell more is made to comrades alone. Guild 0 is ruled out, or two guildless
  // people would count as comrades.
  return fmt::format("Trận Cổ Loa lúc {} mới mở, giờ chưa ai đứng ngả nào.{}", NextWar(talk),
                     guild > 0 && guild == talk.speaker.guild
                         ? " Vào trận ngài hỏi lại, ngả nào thiếu người tôi nói ngay."
                         : "");
}

// For the next war: while one is fought, nobody knows who will hold the castle then.
std::string NextEnlisting(const Talk& talk) {
  // Enlisting goes by the present holder and the guilds of the present war, so it can speak for
  // the next one only before the start. During a war the general rule for enlisting is told
  // instead.
  return IsFought(talk)
             ? fmt::format(
                   "Trận Cổ Loa sau mở lúc {}, chưa hội nào ghi danh: trận này xong mới ghi được. "
                   "Khi ấy một người vào Thi tài, mục Cổ Loa mà bấm là cả hội có tên, hội giữ "
                   "thành thì khỏi.",
                   NextWar(talk))
             : fmt::format("Trận Cổ Loa lúc {} thì {}.", NextWar(talk), Enlisting(talk));
}

// Tells what the asker can do in the war through his guild. The tests run from the one that bars
// him most: no guild, too low a level, not enlisted. Only then does it matter whether the war has
// begun.
std::string PartOfHisGuild(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const char* whose = guild == talk.speaker.guild ? "Hội ta" : "Hội ngài";
  // Must come before "whose" is used: for a guildless asker and speaker both guilds are 0, and it
  // would read "our guild".
  if (guild == 0) return "Ngài chưa ở hội nào. " + Room(talk);
  // He may not fight himself, but his guild may still have a part, so he hears both.
  if (talk.asker.player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format(
        "{} {}. Còn ngài thì từ cấp {} mới ra trận Cổ Loa được, giờ cứ đánh ở Xuất chinh đã.",
        whose,
        castle_war::War::Of(talk.realm).TakesPart(guild) ? "có trận Cổ Loa này"
                                                         : "chưa ghi danh trận Cổ Loa này",
        castle_war::kLeastLevel);
  }
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  if (!war.TakesPart(guild)) {
    return fmt::format(
        "{} chưa ghi danh: đến giờ thì vào Thi tài, mục Cổ Loa mà bấm. Một người bấm là cả hội "
        "được "
        "vào.",
        whose);
  }
  // The same test as IsFought, on the war at hand. Asking for the next war makes a difference only
  // from here on, since before the start the next war is this one.
  if (war.session.StartTime[0] <= talk.realm.Clock()) {
    return AsksOfNext(talk) ? NextEnlisting(talk) : WarNow(talk);
  }
  // This answer already has the hour of the start in it, which GuildInWar looks for before it adds
  // one.
  return fmt::format("{} {}: gần {} ngài vào Thi tài, mục Cổ Loa mà ra trận cùng.", whose,
                     guild == castle_war::War::Holder(talk.realm)
                         ? "đang giữ thành nên khỏi ghi danh"
                         : "đã ghi danh rồi",
                     HourOf(war.session.StartTime[0]));
}

// Adds the hour of the next war to what PartOfHisGuild says, if the words ask when.
std::string GuildInWar(const Talk& talk) {
  static const Phrases kWhen = "mấy/bao giờ, khi/lúc nào";
  const std::string told = PartOfHisGuild(talk), hour = NextWar(talk);
  // The hour is left out if the answer holds it already, so that it isn't told twice. During a war
  // WarNow gives the end and not the next start, so the next hour is normally put in front, with
  // "sau" in place of "tới".
  return HoldsOne(WordsOf(talk.said), kWhen) && told.find(hour) == told.npos
             ? fmt::format("Trận Cổ Loa {} mở lúc {}. {}", IsFought(talk) ? "sau" : "tới", hour,
                           told)
             : told;
}

// Whether his guild is in the war that is fought, and in the next.
std::string Enlisted(const Talk& talk) {
  static const Phrases kTiles = "thanh đàm";
  // Thanh Đàm has its own enlisting, so the question goes to the fact that contests.cpp registers
  // under this name.
  if (HoldsOne(WordsOf(talk.said), kTiles)) return WithFacts(talk, "{tile war}");
  const int32_t guild = talk.asker.player.Communication->GuildId;
  if (guild == 0) return GuildInWar(talk);
  // One war is enough to speak of if none is fought or he asks for the next. Otherwise the answer
  // below tells of both, the present one first.
  if (!IsFought(talk) || AsksOfNext(talk)) return NextEnlisting(talk);
  // TakesPart is asked first and the holder next, so "enlisted" is left for the attackers. Being
  // in this war says nothing about the next, hence NextEnlisting at the end.
  return fmt::format("Trận Cổ Loa đang đánh thì {} {}. {}",
                     guild == talk.speaker.guild ? "hội ta" : "hội ngài",
                     !castle_war::War::Of(talk.realm).TakesPart(guild) ? "không ghi danh"
                     : guild == castle_war::War::Holder(talk.realm)    ? "giữ thành"
                                                                       : "có ghi danh",
                     NextEnlisting(talk));
}

// How the asker comes to fight for the castle.
std::string WayToWar(const Talk& talk) {
  // Leads him step by step: first the level, then a guild, then what GuildInWar says about that
  // guild.
  const Player& player = talk.asker.player;
  if (player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format(
        "Từ cấp {} mới ra trận Cổ Loa được, ngài đang cấp {}. Giờ thì đánh ở Xuất chinh, góc dưới "
        "bên phải.",
        castle_war::kLeastLevel, player.Game->Level);
  }
  if (player.Communication->GuildId > 0) return GuildInWar(talk);
  // OpenGuild can give a null pointer, so Id is read behind that test. Without an open guild
  // takes_part is false and he is told to enlist after he has joined one.
  const Guild* open = OpenGuild(talk);
  const bool takes_part = open != nullptr && castle_war::War::Of(talk.realm).TakesPart(open->Id);
  return fmt::format("Cổ Loa là trận của các hội, ngài vào một hội đã. {} {}", Room(talk),
                     takes_part ? "Hội ấy có tên trong trận này, được nhận là ngài ra trận được."
                                : "Vào rồi thì ghi danh cho cả hội ở Thi tài, mục Cổ Loa.");
}

// Lists both sides by name: the owner from the session and the attackers by their ids. The same
// words serve before and during the war, with the hour of the start named only before it.
std::string GuildsAtWar(const Talk& talk) {
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  std::vector<std::string> attackers;
  for (const int32_t guild : war.attackers) {
    attackers.push_back(GuildOf(talk.realm, guild).Name);
  }
  const int64_t start = war.session.StartTime[0];
  // With no attackers the list would be empty and the sentence would break off, so that case has
  // its own words.
  return fmt::format("Trận Cổ Loa {}: hội {} giữ thành, {}.",
                     start <= talk.realm.Clock() ? "đang đánh" : "lúc " + HourOf(start),
                     GuildOf(talk.realm, war.session.OwnerGuildId).Name,
                     attackers.empty() ? "chưa hội nào ghi danh đánh"
                                       : fmt::format("đánh vào có {}", fmt::join(attackers, ", ")));
}

// Whether the speaker himself comes along. First it settles which contest is meant, then whether
// he stands there now, then whether he could, and last what his guild does.
std::string Joining(const Talk& talk) {
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  // Who names both Thanh Đàm and Cổ Loa is answered about the castle.
  if (said.find("thanh dam") != said.npos && said.find("co loa") == said.npos) {
    return WithFacts(talk, "{joining on the tiles}");
  }
  if (said.find("vo dai") != said.npos) return WithFacts(talk, "{in arena}");
  const bool means_castle = said.find("co loa") != said.npos;
  // Who names the castle without fighting for it is left out, since being in some other war
  // together wouldn't answer him. Who names no castle, or fights for it, may hear that the speaker
  // is at his side.
  if ((!means_castle || FightsForCastle(talk)) &&
      AskComrade(talk.realm, talk.asker, {WarQuestion::Men}, talk.speaker.id)) {
    return "Tôi đang ở trong trận với ngài đây!";
  }
  // From here on level and guild are the speaker's, not the asker's.
  if (Self(talk).player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format("Tôi chưa ra trận Cổ Loa được, phải từ cấp {}.", castle_war::kLeastLevel);
  }
  if (talk.speaker.guild == 0) return "Tôi chưa vào hội nào nên chưa ra trận Cổ Loa được.";
  castle_war::War& war = castle_war::War::Of(talk.realm);
  // Once the war runs, the speaker is either found in it or stays at home, so nothing more has to
  // be guessed.
  if (war.runs && war.Find(std::stoi(talk.speaker.id))) return "Tôi đang ở trong trận Cổ Loa đây!";
  if (war.runs) return "Trận Cổ Loa này tôi không ra, tôi ở nhà giữ thành.";
  // The start has come but the war doesn't run yet, so the speaker can't know whether he is in it.
  // He says so instead of promising.
  if (IsFought(talk) && !AsksOfNext(talk) && war.TakesPart(talk.speaker.guild)) {
    return "Trận đang đánh rồi đấy, ngài cứ vào: có tên tôi thì ta gặp nhau trong ấy.";
  }
  // Guild 0 is ruled out here as well, though a guildless speaker has already left above.
  const bool is_comrade =
      talk.speaker.guild > 0 && talk.speaker.guild == talk.asker.player.Communication->GuildId;
  if (is_comrade) {
    constexpr const char* kWhoGoes = "Ai ra thì tới giờ hội mới cử, có tên tôi là tôi ra.";
    // A guild outside this war hears one of two things: to wait for the next if the war is being
    // fought, or to enlist while it isn't.
    return fmt::format("{} {}",
                       war.TakesPart(talk.speaker.guild) ? "Trận Cổ Loa này có hội ta."
                       : IsFought(talk) ? "Trận Cổ Loa đang đánh thì không có hội ta, đợi trận sau."
                                        : "Hội ta còn phải ghi danh đã.",
                       kWhoGoes);
  }
  return war.TakesPart(talk.speaker.guild)
             ? "Trận Cổ Loa này có hội tôi, còn ai ra thì tới giờ hội mới cử."
             : "Trận Cổ Loa này hội tôi không ghi danh, tôi ở nhà thôi.";
}

// Of the two, the one where he stands.
std::string SpoilsOfThisWar(const Talk& talk) {
  // Both topics must be in Topics with at least one answer, because the outcome of the search is
  // used at once. Renaming either one's "about" means changing it here too.
  const std::string_view about = FightsForCastle(talk) ? "spoils" : "spoils of the tiles";
  return std::string(std::ranges::find(Topics(), about, &Topic::about)->answers.front());
}

// To who offers to do it for all.
std::string OfferToEnlist(const Talk& talk) {
  static const Phrases kOthers = "thanh đàm, võ đài";
  // WhereToEnlist looks for the same two names, so there he gets the general way to enlist and
  // nothing about the castle.
  if (HoldsOne(WordsOf(talk.said), kOthers)) return WithFacts(talk, "{where to enlist}");
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  // The last moment of RegisterTime still counts as open. With an end of 5000, a clock of 5000 is
  // in time and 5001 is too late.
  const bool is_open = !IsFought(talk) && talk.realm.Clock() <= war.session.RegisterTime[1];
  // Without a guild or out of hours his offer can't be taken up, so he hears how it stands with
  // the next war instead.
  if (guild == 0 || !is_open) return NextEnlisting(talk);
  const char* whose = guild == talk.speaker.guild ? "hội ta" : "hội ngài";
  return war.TakesPart(guild)
             ? fmt::format("Quý hóa quá, mà trận {} thì {}.", NextWar(talk), Enlisting(talk))
             : fmt::format(
                   "Được thế thì quý quá! Trận {} đang nhận ghi danh: ngài vào Thi tài, mục Cổ Loa "
                   "mà bấm, một người bấm là cả {} được vào.",
                   NextWar(talk), whose);
}

// Here "guild" is the speaker's, unlike in most of the answers above. If the asker is in the same
// guild, GuildInWar tells him what he can do himself.
std::string HisGuildAtWar(const Talk& talk) {
  const int32_t guild = talk.speaker.guild;
  if (guild == 0) return "Tôi chưa vào hội nào.";
  if (guild == talk.asker.player.Communication->GuildId) return GuildInWar(talk);
  return guild == castle_war::War::Holder(talk.realm)
             ? "Hội tôi đang giữ Cổ Loa nên trận nào cũng phải ra."
         : castle_war::War::Of(talk.realm).TakesPart(guild)
             ? "Hội tôi có tên trong trận Cổ Loa này."
             : "Trận Cổ Loa này hội tôi không ghi danh, trận sau mới tính.";
}

// Where the asker does most in the war for the castle.
std::string PlaceInWar(const Talk& talk) {
  constexpr std::string_view kRoads = "Cả ba ngả dài như nhau.";
  const int32_t id = talk.asker.player.Communication->GuildId;
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  if (talk.asker.player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format("Từ cấp {} mới ra trận Cổ Loa được, ngài đang cấp {}.",
                       castle_war::kLeastLevel, talk.asker.player.Game->Level);
  }
  if (id == 0 || !war.TakesPart(id)) {
    return fmt::format("{} Vào trận thì màn hình ghi ngả nào đang cần người. {}", kRoads,
                       GuildInWar(talk));
  }
  // His power for this war, held against the Power of the guild's entries. His own entry is
  // skipped by its id, so a differing figure there can't put him behind himself.
  const int32_t power = talk.asker.player.Battle->Coloa.Power;
  const Guild& guild = GuildOf(talk.realm, id);
  const auto stronger = std::ranges::count_if(guild.Members, [&](const auto& entry) {
    return entry.second.UserId != talk.asker.id && entry.second.Power > power;
  });
  // Only places one to three are told. With two stronger members he hears that he is third; with
  // three the remark is left out. Equal power doesn't count as stronger, so members with the same
  // power share a place.
  constexpr int32_t kLeaders = 3;
  return fmt::format("{} {} Cổ Loa. {} ghi ngả nào đang cần người, ngài ra đó{}. {}",
                     id == talk.speaker.guild ? "Hội ta" : "Hội ngài",
                     war.SideOf(id) == castle_war::kDefenders ? "giữ" : "đánh",
                     IsFought(talk) ? "Màn hình trận" : "Địch chưa ra, trận mở rồi màn hình sẽ",
                     stronger >= kLeaders ? ""
                     : stronger == 0
                         ? ": quân ngài mạnh nhất hội"
                         : fmt::format(": quân ngài mạnh thứ {} trong hội", stronger + 1),
                     kRoads);
}

}  // namespace

// Stands outside the unnamed namespace because the header offers it to other files. war.runs comes
// first, so an id found in a war that doesn't run doesn't count as fighting.
bool FightsForCastle(const Talk& talk) {
  castle_war::War& war = castle_war::War::Of(talk.realm);
  return war.runs && war.Find(std::stoi(talk.asker.id)) != nullptr;
}

// Gives no value before the start, which tells the caller that there is nothing special to say.
std::optional<std::string> WhileFought(const Talk& talk) {
  if (!IsFought(talk)) return {};
  // In the clock's units, which are seconds.
  constexpr int64_t kTooLate = 90;
  const int64_t ends = castle_war::War::Of(talk.realm).session.StartTime[1];
  // Near the end the state of the war isn't worth telling. With an end at 10000, a clock of 9910
  // still gets the full answer, since 9910 + 90 isn't past the end; from 9911 on he hears the next
  // hour alone.
  if (AsksOfNext(talk) || ends < talk.realm.Clock() + kTooLate) {
    return fmt::format("Trận Cổ Loa sau mở lúc {}.", NextWar(talk));
  }
  return fmt::format("{} Trận sau mở lúc {}.", WarNow(talk), NextWar(talk));
}

namespace {

// Setting this constant registers the answers while the program starts; its value isn't read. The
// names in braces are the link to the texts that use them, such as "{where to enlist}" above, so a
// new name has to be changed there as well.
const bool kFacts = RegisterFacts({{"{end of the war}", EndOfWar},
                                   {"{enlisted}", Enlisted},
                                   {"{enlisting}", Enlisting},
                                   {"{guild in war}", GuildInWar},
                                   {"{guilds at war}", GuildsAtWar},
                                   {"{his guild at war}", HisGuildAtWar},
                                   {"{holder}", Holder},
                                   {"{how the war goes}", HowItGoes},
                                   {"{joining}", Joining},
                                   {"{may fight}", MayFight},
                                   {"{offer to enlist}", OfferToEnlist},
                                   {"{place in war}", PlaceInWar},
                                   {"{rank}", RankForWar},
                                   {"{spoils of this war}", SpoilsOfThisWar},
                                   {"{war}", NextWar},
                                   {"{way to war}", WayToWar},
                                   {"{where to enlist}", WhereToEnlist},
                                   {"{who holds}", WhoHolds},
                                   {"{who is where}", WhoIsWhere}});

}  // namespace
}  // namespace realm
