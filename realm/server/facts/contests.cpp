/*
 * Answers questions about three contests: Thanh Đàm on the tiles, the rebels of Bình Loạn and the
 * arena, Võ đài. The arena's answers call tournament::Hold with the clock before they read
 * realm.arena. Those about the rebels' leaderboards read realm.boss while a chief is about and
 * realm.last_boss otherwise, but RebelsNow goes by the asker's own record. An answer that doesn't
 * fit his state hands over to a broader one: OwnDuel and OwnPlaceInArena to ArenaNow, LifeOfRebels
 * to RebelsNow, and that to Rebels.
 */
#include <algorithm>

#include "data/rules/features.h"
#include "realm/messages/boss.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/boss.h"
#include "realm/models/player.h"
#include "realm/server/facts/facts.h"
#include "realm/server/people.h"
#include "realm/server/tile_war.h"
#include "realm/server/tournament.h"

// The arena, the war of the tiles and the rebels.
namespace realm {
namespace {

// Speaks of the war he has enlisted for, if it isn't over, and otherwise of the one he could still
// join.
std::string TileWar(const Talk& talk) {
  const TileBattle& own = talk.asker.player.Battle->Tdc;
  // The start isn't tested here, so this holds both for a war to come and for one being fought;
  // the next test parts them.
  if (own.RoomId > 0 && own.Time.size() == 2 && talk.realm.Clock() < own.Time[1]) {
    return own.Time[0] <= talk.realm.Clock()
               ? "Trận ngài ghi danh đang đánh: vào Thi tài, Thanh Đàm, bấm Vào trận."
               : fmt::format(
                     "Ngài ghi danh rồi, trận mở lúc {}: lúc ấy vào Thi tài, Thanh Đàm, bấm Vào "
                     "trận.",
                     HourOf(own.Time[0]));
  }
  // The last one that has begun: there he comes early enough for most of it.
  const int64_t begun = talk.realm.Clock() / tile_war::kEvery * tile_war::kEvery;
  // Wars begin at whole multiples of kEvery, and the whole-number division above rounds down to
  // the latest. If kEvery were 600, a clock of 1750 would give 1200 for the war being fought and
  // 1800 for the next.
  return talk.asker.player.Game->Level < tile_war::kFromLevel
             ? fmt::format("Nhưng từ cấp {} mới ghi danh được, giờ ngài cứ vào Xuất chinh đã.",
                           tile_war::kFromLevel)
             : fmt::format(
                   "Trận mở lúc {} đang đánh, vào được ngay: ngài ghi danh ở Thi tài, Thanh Đàm. "
                   "Trận sau mở lúc {}.",
                   HourOf(begun), HourOf(begun + tile_war::kEvery));
}

// Whether he who speaks stands in the asker's war, or in any.
std::string JoiningOnTiles(const Talk& talk) {
  // The speaker's level, not the asker's: he answers for himself.
  if (Self(talk).player.Game->Level < tile_war::kFromLevel) {
    return fmt::format("Tôi chưa ra Thanh Đàm được, phải từ cấp {}.", tile_war::kFromLevel);
  }
  const int64_t now = talk.realm.Clock();
  const int32_t id = std::stoi(talk.speaker.id);
  const TileBattle& state = talk.asker.player.Battle->Tdc;
  // While the asker stands in a war, the question is taken to mean that one. Whether the speaker
  // fights in some other room isn't looked at then.
  if (state.RoomId > 0 && state.Time.size() == 2 && state.Time[0] <= now && now < state.Time[1]) {
    tile_war::War& war = tile_war::War::Of(talk.realm, state.RoomId);
    const auto *own = war.Find(id), *askers = war.Find(std::stoi(talk.asker.id));
    // Both have to be found before their teams can be compared, since Find gives a null pointer
    // for who isn't there.
    if (own != nullptr && askers != nullptr) {
      return own->team == askers->team
                 ? fmt::format("Tôi cùng phe với ngài đây, đang ở ô {}!",
                               tile_war::PlaceOf(own->tile))
                 : "Trận này tôi đứng phe bên kia mất rồi, gặp nhau ngài nhẹ tay nhé!";
    }
    return "Trận Thanh Đàm này không có tên tôi. Trong trận ngài bấm Hạng là thấy ai cùng phe.";
  }
  // With no war of the asker's own, being in whichever room is enough. Otherwise the speaker
  // declines and TileWar tells the asker what he can do himself.
  return tile_war::War::Fighting(now, now).contains(id)
             ? "Tôi đang ở trong một trận Thanh Đàm đây!"
             : "Thanh Đàm thì giờ tôi không ra. " + TileWar(talk);
}

// The general word on the rebels, without saying where they are. RebelsNow falls back on it for a
// level too low, and LifeOfRebels and LastRebel end with it.
std::string Rebels(const Talk& talk) {
  const int32_t level = feature::OpensAtLevel(feature::kBinhLoanTitle);
  return talk.asker.player.Game->Level < level
             ? fmt::format(
                   "Bình Loạn ở Thi tài, từ cấp {} mới vào được. Giờ ngài cứ đánh ở Xuất chinh đã.",
                   level)
             : "Ngài đánh góp một tay, lần nào cũng có quà.";
}

// Of who speaks.
std::string JoiningAgainstRebels(const Talk& talk) {
  // The same level as in Rebels, but held against the speaker's own.
  const int32_t level = feature::OpensAtLevel(feature::kBinhLoanTitle);
  return Self(talk).player.Game->Level < level
             ? fmt::format("Tôi chưa đánh thủ lĩnh giặc được, phải từ cấp {}.", level)
             : "Giặc nổi là cả thiên hạ xúm vào, tôi cũng ra.";
}

// Where their chief is at this moment.
std::string RebelsNow(const Talk& talk) {
  // Where the chief is would be of no use to who can't fight him yet, so the level is settled
  // first.
  if (talk.asker.player.Game->Level < feature::OpensAtLevel(feature::kBinhLoanTitle)) {
    return Rebels(talk);
  }
  const BinhLoan& own = talk.asker.player.Battle->Binhloan;
  const int64_t now = talk.realm.Clock();
  // A start without a finish means that the chief is called. With the start still ahead he is on
  // his way, and the asker has time to set up his troops.
  if (own.StartAt > 0 && own.FinishedAt == 0) {
    return own.StartAt > now ? "Giặc đang kéo tới, chưa đầy một phút nữa là đánh được. Ngài vào "
                               "Thi tài, Bình Loạn mà xếp đội hình đã."
                             : fmt::format(
                                   "Thủ lĩnh giặc đang ở đây, tới {} thì rút. Ngài vào Thi tài, "
                                   "Bình Loạn mà đánh, lần nào cũng có quà.",
                                   HourOf(own.ExpiredAt));
  }
  // No chief is called. Either a wait still runs, and its hour is told, or the asker can call him
  // at once.
  return own.ActivateStartAt > now
             ? fmt::format("Thủ lĩnh giặc có thể trở lại từ {}. Đánh hắn ở Thi tài, Bình Loạn.",
                           HourOf(own.ActivateStartAt + 1))
             : "Trinh sát tìm ra thủ lĩnh giặc rồi: ngài vào Thi tài, Bình Loạn, bấm Đánh trống mà "
               "gọi hắn ra.";
}

std::string LifeOfRebels(const Talk& talk) {
  // The realm's chief, shared by all, since the life left is the same for everyone. RebelsNow
  // reads the asker's own record instead.
  const BossBinhLoanSession& boss = *talk.realm.boss;
  // Stricter than the test in the answers about the leaderboard: the start must also have passed.
  // A chief on his way has no fight to report, and RebelsNow has words for that.
  const bool is_fought =
      boss.StartAt > 0 && boss.StartAt <= talk.realm.Clock() && boss.FinishedAt == 0;
  if (!is_fought) return RebelsNow(talk);
  return fmt::format("Thủ lĩnh giặc còn {} trong {} sinh lực, tới {} thì rút. {}",
                     Grouped(boss.HealOfBoss), Grouped(boss.MaxHp), HourOf(boss.ExpiredAt),
                     Rebels(talk));
}

// By his blows, of this time or of the last.
std::string OwnPlaceAgainstRebels(const Talk& talk) {
  const BossBinhLoanSession& boss = *talk.realm.boss;
  // Picks the leaderboard: that of the present chief from the moment he is called, otherwise that
  // of the last one.
  const bool is_now = boss.StartAt > 0 && boss.FinishedAt == 0;
  const auto& board = is_now ? boss.DmgLeaderboard : talk.realm.last_boss->Top;
  const auto own = std::ranges::find(board, talk.asker.id, &TopRecord::UserId);
  const char* when = is_now ? "Lần này" : "Lần vừa rồi";
  // The place is his position in the list plus one, so the first entry is place 1. This counts on
  // a list sorted by damage. Who isn't in it has struck no blow, and hears where the chief is now.
  return own == board.end()
             ? fmt::format("{} ngài chưa đánh thủ lĩnh giặc đòn nào. {}", when, RebelsNow(talk))
             : fmt::format("{} ngài đứng thứ {} về sát thương, được {}.", when,
                           own - board.begin() + 1, Grouped(own->Power));
}

std::string FirstAgainstRebels(const Talk& talk) {
  const BossBinhLoanSession& boss = *talk.realm.boss;
  // Chosen the same way as in OwnPlaceAgainstRebels, so that both answers speak of the same fight.
  const bool is_now = boss.StartAt > 0 && boss.FinishedAt == 0;
  const auto& board = is_now ? boss.DmgLeaderboard : talk.realm.last_boss->Top;
  // front() needs at least one entry, and a chief just called has none.
  if (board.empty()) return "Lần này chưa ai đánh thủ lĩnh giặc đòn nào.";
  const TopRecord& first = board.front();
  // The asker is told "you" instead of his own name. He is known by his id here, not by his name.
  return fmt::format("{} đứng đầu Bảng Sát thương là {}, được {}.",
                     is_now ? "Lần này" : "Lần vừa rồi",
                     first.UserId == talk.asker.id ? "ngài" : first.UserName, Grouped(first.Power));
}

std::string LastRebel(const Talk& talk) {
  // An empty name means that nobody struck the last blow and the chief got away.
  const std::string& killer = talk.realm.last_boss->KillerName;
  // The record gives the killer by name, so asker and speaker are recognised by their names and
  // not by their ids. The asker is tried first.
  const std::string last =
      killer.empty() ? "Lần vừa rồi chẳng ai hạ nổi, thủ lĩnh giặc rút chạy mất."
                     : fmt::format("Lần vừa rồi {} giáng nhát cuối, thủ lĩnh giặc gục tại chỗ.",
                                   killer == talk.asker.player.Index->UserName   ? "chính ngài"
                                   : killer == Self(talk).player.Index->UserName ? "chính tôi"
                                                                                 : killer);
  const BossBinhLoanSession& boss = *talk.realm.boss;
  // The last fight stays the answer, but if a chief is back, the asker also hears that he can
  // fight again.
  const bool is_back = boss.StartAt > 0 && boss.FinishedAt == 0;
  return is_back ? last + " Giờ giặc lại nổi rồi. " + Rebels(talk) : last;
}

// To who asks what has happened around here.
std::string News(const Talk& talk) {
  // The reports hold fights in which he isn't the defender too, so he counts as raided only if one
  // names him as defender.
  const auto& reports = talk.asker.player.Battle->CombatReports;
  const bool was_raided = std::ranges::any_of(
      reports, [&talk](const auto& entry) { return entry.second.DefenderId == talk.asker.id; });
  // Puts the answer together from facts in braces, which WithFacts fills in. "{who holds}" comes
  // from castle_war.cpp and "{last rebel}" from the table below, so renaming them there would
  // break this text.
  return WithFacts(talk, was_raided ? "{who holds} {last raider}"
                                    : "{who holds} {last rebel} Thành ngài "
                                      "thì chưa ai kéo quân sang.");
}

std::string Champion(const Talk& talk) {
  // Brings the tournament up to the present hour first, so that the champion read below isn't that
  // of an outdated state.
  tournament::Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  // Without a champion among the warriors Find gives a null pointer, and the answer turns to the
  // list of past champions.
  if (const Warrior* champion = tournament::Find(arena, arena.Champion)) {
    return fmt::format("Quán quân Võ đài kỳ vừa rồi là {}.", champion->UserName);
  }
  if (arena.TopChampion.empty()) return "Võ đài kỳ này còn chưa ngã ngũ, chưa ai là quán quân.";
  // In this list Power is the number of times won, not fighting strength, so it is told with
  // "lần".
  const TopRecord& first = arena.TopChampion.front();
  return fmt::format("Kỳ này còn chưa ngã ngũ. Xưa nay thì {} vô địch nhiều nhất, {} lần.",
                     first.UserName, first.Power);
}

std::string PrizeOfArena(const Talk& talk) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  const int32_t coins = talk.realm.arena->CoinOfChampion;  // 0 until the last round
  // While the sum is still 0 the prize is told in words, as "0 xu" would be wrong.
  return fmt::format(
      "Vô địch Võ đài được {}, tên lên bảng vàng. Thắng vòng nào cũng có xu vòng ấy.",
      coins > 0 ? Grouped(coins) + " xu Võ đài" : "nhiều xu Võ đài nhất");
}

std::string StrongestInArena(const Talk& talk) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  const auto& warriors = talk.realm.arena->ListWarrior;
  // For an empty list max_element gives the end, which is tested before it is read. Among equals
  // the first in the list is named.
  const auto best = std::ranges::max_element(warriors, {}, &Warrior::Power);
  return best == warriors.end() ? "Võ đài kỳ này chưa ai ghi danh."
                                : fmt::format("Võ đài kỳ này {} mạnh nhất, lực chiến {}.",
                                              best->UserId == talk.asker.id     ? "ngài"
                                              : best->UserId == talk.speaker.id ? "tôi"
                                                                                : best->UserName,
                                              Grouped(best->Power));
}

// What the arena is at, and until when.
std::string ArenaNow(const Talk& talk) {
  using namespace tournament;
  const int64_t now = talk.realm.Clock();
  Hold(talk.realm, now);
  // Looks the hour up at each call, so it reads the arena as Hold has left it.
  const auto at = [&talk](Moment moment) {
    return talk.realm.arena->Time[static_cast<size_t>(moment)];
  };
  struct Stage {
    Moment until;
    // "told" has one gap for the hour. "to_do" closes the sentence, so it brings its own full
    // stop, and for some stages is nothing but that.
    const char *told, *to_do;  // by who is high enough
  };
  // Must stay in the order of time: the search takes the first stage whose end is still ahead, so
  // a later one placed too early would hide those behind it.
  constexpr Stage kStages[] = {
      {kCloses, "Võ đài đang nhận ghi danh, tới {}",
       ", mà chưa có tên ngài: mở Thi tài, Võ đài mà ghi."},
      {kGroupsOpen, "Võ đài hết hạn ghi danh, vòng loại mở lúc {}", "."},
      {kGroupsClose, "Võ đài đang vòng loại, tới {}", ": ai ghi danh rồi thì vào bấm Thách đấu."},
      {kFinalEnds, "Võ đài đang vòng 64 người, chung kết xong lúc {}", "."},
      {kNextBegins, "Võ đài kỳ này xong rồi, kỳ sau ghi danh từ {}", "."}};
  // Has to come before the stages, because the first of them says that his name isn't on the list
  // yet.
  if (now < at(kGroupsOpen) && Find(*talk.realm.arena, talk.asker.id) != nullptr) {
    return fmt::format("Ngài ghi danh Võ đài rồi, vòng loại mở lúc {}: lúc ấy vào bấm Thách đấu.",
                       HourOf(at(kGroupsOpen)));
  }
  const auto* stage =
      std::ranges::find_if(kStages, [&](const Stage& one) { return now < at(one.until); });
  // Past the last hour the search ends behind the table. One step back gives the last stage, so
  // the pointer can be read.
  if (stage == std::end(kStages)) --stage;
  const int32_t level = feature::OpensAtLevel(feature::kArenaTitle),
                own = talk.asker.player.Game->Level;
  // The text is picked while the program runs, so fmt can't check it at compile time and needs
  // fmt::runtime. Who is too low gets the level in place of "to_do", as he couldn't act on it.
  return fmt::format(fmt::runtime(stage->told), HourOf(at(stage->until))) +
         (own >= level
              ? stage->to_do
              : fmt::format(". Từ cấp {} mới ghi danh được, ngài đang cấp {}.", level, own));
}

// How long it lasts, and until when.
std::string Qualifying(const Talk& talk) {
  using namespace tournament;
  const int64_t now = talk.realm.Clock();
  Hold(talk.realm, now);
  const auto& hours = talk.realm.arena->Time;
  const int64_t opens = hours[kGroupsOpen], closes = hours[kGroupsClose];
  // The hours are in seconds, so a span of 1800 is told as 30 minutes. This opening is shared by
  // the three answers: before, during and after.
  const std::string lasts = fmt::format("Vòng loại Võ đài kéo dài {} phút", (closes - opens) / 60);
  if (now < opens) return fmt::format("{}: từ {} tới {}.", lasts, HourOf(opens), HourOf(closes));
  if (now < closes) {
    // Rounds up, so that the last minute isn't told as 0: with 61 seconds left he hears 2 minutes,
    // with 60 or with 1 he hears 1.
    return fmt::format("{}, tới {} là hết: còn {} phút nữa, rồi vào vòng 64 người.", lasts,
                       HourOf(closes), (closes - now + 59) / 60);
  }
  return fmt::format("{}. Kỳ này xong từ {} rồi, kỳ sau ghi danh từ {}.", lasts, HourOf(closes),
                     HourOf(hours[kNextBegins]));
}

// His points of the qualifying, and how many are before him.
std::string OwnPlaceInArena(const Talk& talk) {
  using namespace tournament;
  Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  const Warrior* own = Find(arena, talk.asker.id);
  // Before the qualifying begins there are no points to rank by, and who isn't enlisted has no
  // place. Both hear what the arena is at.
  if (own == nullptr || talk.realm.Clock() < arena.Time[kGroupsOpen]) return ArenaNow(talk);
  // Pairs compare by their first part and by the second only if the first is equal: points decide,
  // and Power parts those with the same points.
  const auto rank = [](const Warrior& one) { return std::pair(one.Strong, one.Power); };
  // Counts who is strictly ahead, so he doesn't count himself and full equals share a place. With
  // 12 points and a power of 500, warriors at 15 and 100 and at 12 and 600 are before him: he is
  // third.
  const auto before = std::ranges::count_if(
      arena.ListWarrior, [&](const Warrior& one) { return rank(one) > rank(*own); });
  return fmt::format("Võ đài kỳ này ngài được {} điểm, đứng thứ {} trong {} người. {}", own->Strong,
                     before + 1, arena.ListWarrior.size(),
                     talk.asker.player.Battle->Arena.IsInsideRound64
                         ? "Ngài chắc suất vào vòng 64 rồi."
                         : "64 người đứng đầu đi tiếp.");
}

// Whom the asker meets in the round that runs, and when.
std::string OwnDuel(const Talk& talk) {
  using namespace tournament;
  Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  // A round of 0 or less means that no round of duels is running, so there is nobody to meet.
  const int32_t round = Running(arena);
  if (round <= 0) return ArenaNow(talk);
  for (const ArenaDuel& duel : DuelsOf(arena, round)) {
    if (duel.TeamA != talk.asker.id && duel.TeamB != talk.asker.id) continue;
    // He may stand on either side of the duel, so the other one is whichever id isn't his.
    const Warrior* other = Find(arena, duel.TeamA == talk.asker.id ? duel.TeamB : duel.TeamA);
    // Without a warrior to name there is no opponent to tell of, so he gets the same answer as one
    // without a duel.
    if (other == nullptr) break;
    // The duel is told for the hour when the votes close. The advice to look at the troops and
    // cheer is given only while that hour is ahead.
    const int64_t fights = HoursOf(arena, round).vote_closes;
    return fmt::format("Vòng này ngài gặp {}, lực chiến {}, lúc {}.{}", other->UserName,
                       Grouped(other->Power), HourOf(fights),
                       fights > talk.realm.Clock()
                           ? " Trước giờ ấy ngài vào Võ đài mà xem Đội quân với Khích lệ."
                           : "");
  }
  // Out of this round, he still hears what the arena is at.
  return "Vòng này ngài không phải đấu. " + ArenaNow(talk);
}

std::string InArena(const Talk& talk) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  // Looks for the speaker, not the asker. Only being on the list counts, not how far he has come.
  const Warrior* own = tournament::Find(*talk.realm.arena, talk.speaker.id);
  return own == nullptr
             ? "Võ đài kỳ này tôi không có tên, tôi đứng xem thôi."
             : fmt::format("Võ đài kỳ này có tên tôi, lực chiến {}.", Grouped(own->Power));
}

std::string Ready(const Talk& talk) {
  // Takes the level of Cổ Loa as enough for all four contests, which holds as long as none of the
  // others opens at a higher one. Below it each level is listed, so he can see for himself what is
  // open to him.
  if (talk.asker.player.Game->Level >= feature::OpensAtLevel(feature::kCoLoaTitle)) {
    return fmt::format(
        "Ngài cấp {} thì trận nào cũng vào được: Bình Loạn, Thanh Đàm, Võ đài, Cổ Loa. Trận nào "
        "đang mở thì Thi tài ghi cả.",
        talk.asker.player.Game->Level);
  }
  return fmt::format(
      "Bình Loạn từ cấp {}, Thanh Đàm từ cấp {}, Võ đài từ cấp {}, Cổ Loa từ cấp {}. Ngài đang cấp "
      "{}.",
      feature::OpensAtLevel(feature::kBinhLoanTitle), tile_war::kFromLevel,
      feature::OpensAtLevel(feature::kArenaTitle), feature::OpensAtLevel(feature::kCoLoaTitle),
      talk.asker.player.Game->Level);
}

// Works as in castle_war.cpp: the functions are registered while the program starts. That file
// asks for "{tile war}", "{joining on the tiles}" and "{in arena}" by these very names, so they
// have to stay the same in both.
const bool kFacts = RegisterFacts({{"{arena}", ArenaNow},
                                   {"{champion}", Champion},
                                   {"{first against the rebels}", FirstAgainstRebels},
                                   {"{in arena}", InArena},
                                   {"{joining against rebels}", JoiningAgainstRebels},
                                   {"{joining on the tiles}", JoiningOnTiles},
                                   {"{last rebel}", LastRebel},
                                   {"{life of the rebels}", LifeOfRebels},
                                   {"{news}", News},
                                   {"{own duel}", OwnDuel},
                                   {"{own place in the arena}", OwnPlaceInArena},
                                   {"{own place against the rebels}", OwnPlaceAgainstRebels},
                                   {"{prize of the arena}", PrizeOfArena},
                                   {"{qualifying}", Qualifying},
                                   {"{ready}", Ready},
                                   {"{rebels}", Rebels},
                                   {"{rebels now}", RebelsNow},
                                   {"{strongest in the arena}", StrongestInArena},
                                   {"{tile war}", TileWar}});

}  // namespace
}  // namespace realm
