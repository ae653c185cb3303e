#include "realm/server/speaker.h"

#include <algorithm>
#include <map>
#include <set>
#include <span>
#include <tuple>

#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "data/rules/forces.h"
#include "data/rules/stock.h"
#include "platform/text/unicode.h"
#include "realm/messages/boss.h"
#include "realm/models/arena.h"
#include "realm/models/battle.h"
#include "realm/models/boss.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/server/advice.h"
#include "realm/server/castle_war.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "realm/server/tile_war.h"
#include "realm/server/topics.h"
#include "realm/server/tournament.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

namespace realm {
namespace {

struct Talk {
  Realm& realm;
  const Speaker& speaker;
  Person& asker;
  std::string_view said = {};
};

int32_t RoomIn(const Guild& guild) {
  return guild.MaxNumOfMember - guild.NumOfMember;
}

// His own, or the first that has room.
const Guild* OpenGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  if (own.Id > 0 && RoomIn(own) > 0) return &own;
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    if (RoomIn(guild) > 0) return &guild;
  }
  return nullptr;
}

std::string Room(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  const int32_t askers = talk.asker.player.Communication->GuildId;
  if (own.Id > 0 && own.Id == askers) {
    return RoomIn(own) <= 0 ? "Hội ta đủ người rồi ngài ạ."
                            : fmt::format("Hội ta có {} người, còn {} chỗ ngài ạ.", own.NumOfMember,
                                          RoomIn(own));
  }
  const Guild* open = OpenGuild(talk);
  if (open == nullptr) return "Hội nào cũng đầy cả rồi ngài ạ.";
  const std::string full = open->Id == own.Id ? ""
                           : own.Id > 0 ? fmt::format("Hội {} của tôi đủ người rồi. ", own.Name)
                           : FindVillager(talk.speaker.id) != nullptr ? ""
                                                                      : "Tôi chưa vào hội nào. ";
  return fmt::format("{}Hội {}{} có {} người, còn {} chỗ.{}", full, open->Name,
                     open->Id == own.Id ? " của tôi" : "", open->NumOfMember, RoomIn(*open),
                     askers > 0 ? "" : " Ngài mở Bang hội mà bấm Xin vào.");
}

std::string OwnGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  return own.Id == 0 ? "Tôi chưa vào hội nào cả." : fmt::format("Tôi ở hội {}.", own.Name);
}

std::string Target(const Talk& talk) {
  if (talk.asker.player.Game->Level < feature::kFightsFromLevel) {
    return fmt::format("Từ cấp {} mới đánh được thành người khác. Giờ ngài cứ vào Xuất chinh đã.",
                       feature::kFightsFromLevel);
  }
  const Person* weaker = WeakerNeighbour(talk.realm, talk.asker, talk.speaker.id);
  if (weaker == nullptr) return "Giờ chẳng có ai vừa sức cả, ngài vào Xuất chinh đánh giặc vậy.";
  return fmt::format("{} uy danh kém ngài, lại không đình chiến. Ngài dò thử trước đã.",
                     weaker->player.Index->UserName);
}

std::string TileWar(const Talk& talk) {
  return talk.asker.player.Game->Level < tile_war::kFromLevel
             ? fmt::format("Nhưng từ cấp {} mới ghi danh được, giờ ngài cứ vào Xuất chinh đã.",
                           tile_war::kFromLevel)
             : "Ngài ghi danh ở Thi tài, vào rồi thì chiếm ô, giữ kho lương với đài gác.";
}

std::string Rebels(const Talk& talk) {
  const int32_t level = feature::OpensAtLevel(feature::kBinhLoanTitle);
  return talk.asker.player.Game->Level < level
             ? fmt::format("Từ cấp {} mới vào được, giờ ngài cứ đánh ở Xuất chinh đã.", level)
             : "Ngài đánh góp một tay, lần nào cũng có quà.";
}

// Where their chief is at this moment.
std::string RebelsNow(const Talk& talk) {
  if (talk.asker.player.Game->Level < feature::OpensAtLevel(feature::kBinhLoanTitle)) {
    return Rebels(talk);
  }
  const BinhLoan& own = talk.asker.player.Battle->Binhloan;
  const int64_t now = talk.realm.Clock();
  if (own.StartAt > 0 && own.FinishedAt == 0) {
    return own.StartAt > now
               ? "Giặc đang kéo tới, chưa đầy một phút nữa là đánh được. Ngài vào Thi tài, Bình "
                 "Loạn mà xếp đội hình đã."
               : fmt::format(
                     "Thủ lĩnh giặc đang ở đây, tới {} thì rút. Ngài vào Thi tài, Bình Loạn mà "
                     "đánh, lần nào cũng có quà.",
                     HourOf(own.ExpiredAt));
  }
  return own.ActivateStartAt > now
             ? fmt::format("Thủ lĩnh giặc có thể trở lại từ {}. Đánh hắn ở Thi tài, Bình Loạn.",
                           HourOf(own.ActivateStartAt + 1))
             : "Trinh sát tìm ra thủ lĩnh giặc rồi: ngài vào Thi tài, Bình Loạn, bấm Đánh trống mà "
               "gọi hắn ra.";
}

// Whoever speaks, with all that he has. Who was only a name in a list begins to live.
const Person& Self(const Talk& talk) {
  const Person* self = Meet(talk.realm, talk.speaker.id, talk.asker.server);
  return self == nullptr ? talk.asker : *self;
}

// --- What has passed between him and the asker ---

struct Raids {
  int32_t count = 0;
  int64_t last = 0;
  bool won = false;  // the last
};
Raids RaidsOf(const Talk& talk, const std::string& raider, const std::string& raided) {
  Raids raids;
  for (const auto& [id, report] : talk.asker.player.Battle->CombatReports) {
    if (report.AttackerId != raider || report.DefenderId != raided) continue;
    ++raids.count;
    if (report.CreateAt < raids.last) continue;
    raids.last = report.CreateAt;
    raids.won = report.IsWin;
  }
  return raids;
}

// Of these, which he has told the asker the longest ago.
std::string Anew(const Talk& talk, std::span<const std::string_view> ways) {
  static std::map<std::string, int64_t> told;
  static int64_t turn = 0;
  const auto last = [&talk](std::string_view way) -> int64_t& {
    return told[fmt::format("{} {} {}", talk.speaker.id, talk.asker.id, way)];
  };
  const std::string_view way = *std::ranges::min_element(ways, {}, last);
  last(way) = ++turn;
  return std::string(way);
}

// Both sides of it, or nothing.
std::string RaidsBetween(const Talk& talk) {
  const Raids askers = RaidsOf(talk, talk.asker.id, talk.speaker.id),
              own = RaidsOf(talk, talk.speaker.id, talk.asker.id);
  const char* broken = HasBrokenPeace(talk.asker, talk.speaker.id)
                           ? ", lời tôi hứa không kéo quân sang từ lúc ấy không còn"
                           : "";
  const char* outcome = own.won ? "phá được thành ngài" : "bị quân canh của ngài đánh lui";
  const auto told = [&](std::span<const std::string_view> ways) {
    return fmt::format(fmt::runtime(Anew(talk, ways)), fmt::arg("his", HourOf(askers.last)),
                       fmt::arg("own", HourOf(own.last)), fmt::arg("broken", broken),
                       fmt::arg("outcome", outcome));
  };
  constexpr std::string_view kHis[] = {"Ngài đánh tôi lúc {his}{broken}.",
                                       "Lúc {his} ngài kéo quân sang thành tôi{broken}."};
  constexpr std::string_view kOwn[] = {
      "Lúc {own} tôi kéo quân sang là muốn thử tài láng giềng ngang sức thôi, và {outcome}.",
      "Trận lúc {own} là tôi muốn biết sức ngài đến đâu: tôi {outcome}."};
  constexpr std::string_view kAnswered[] = {
      "Ngài đánh tôi trước, lúc {his}{broken}. Lúc {own} tôi mới kéo quân sang, và {outcome}.",
      "Trận lúc {own} là tôi đáp lại trận ngài đánh tôi lúc {his}{broken}. Trận ấy tôi {outcome}.",
      "Ngài xem Chiến báo mà coi: {his} quân ngài sang thành tôi{broken}, {own} quân tôi mới sang "
      "và {outcome}."};
  constexpr std::string_view kAvenged[] = {
      "Lúc {own} tôi sang thành ngài, lúc {his} ngài đã sang thành tôi{broken}.",
      "Tôi đánh ngài lúc {own}, ngài đánh lại tôi lúc {his}{broken}."};
  if (askers.count == 0 && own.count == 0) return "";
  if (own.count == 0) return told(kHis);
  if (askers.count == 0) return told(kOwn);
  return askers.last <= own.last ? told(kAnswered) : told(kAvenged);
}

// He keeps a promise, gives one, or says what it takes: whoever has struck last leaves him alone
// for a while.
std::string TermsOfPeace(const Talk& talk) {
  constexpr int64_t kGrudge = 3600;
  if (IsAtPeace(talk.asker, Self(talk))) {
    constexpr std::string_view kKept[] = {
        "Lời hứa không kéo quân sang thành ngài, tôi vẫn giữ.",
        "Tôi đã hứa thì tôi nhớ: ngài không đánh tôi, tôi không sang thành ngài.",
        "Giữa tôi với ngài đang yên, tôi không có ý kéo quân sang đâu."};
    return Anew(talk, kKept);
  }
  const Raids askers = RaidsOf(talk, talk.asker.id, talk.speaker.id),
              own = RaidsOf(talk, talk.speaker.id, talk.asker.id);
  if (askers.count > own.count && talk.realm.Clock() < askers.last + kGrudge) {
    constexpr std::string_view kTerms[] = {
        "Muốn hòa thì từ giờ tới {} ngài đừng kéo quân sang nữa, rồi nhắn tôi: lúc ấy tôi hứa lại.",
        "Tôi chưa hứa gì được. Ngài để thành tôi yên tới {}, rồi ta nói chuyện hòa.",
        "Hòa thì tôi cũng muốn, nhưng phải đợi tới {} mà không thấy quân ngài sang đã."};
    return fmt::format(fmt::runtime(Anew(talk, kTerms)), HourOf(askers.last + kGrudge));
  }
  PromisePeace(talk.asker, talk.speaker.id);
  constexpr std::string_view kPromises[] = {
      "Tôi hứa không kéo quân sang thành ngài.",
      "Từ giờ ngài không đánh tôi thì tôi cũng không sang thành ngài, tôi hứa."};
  constexpr std::string_view kEven[] = {
      "Giờ ta huề nhau: ngài không đánh tôi nữa thì tôi hứa không kéo quân sang.",
      "Thôi chuyện cũ bỏ qua. Tôi hứa lại: ngài để thành tôi yên thì tôi không sang thành ngài."};
  return askers.count + own.count > 0 ? Anew(talk, kEven) : Anew(talk, kPromises);
}

std::string Peace(const Talk& talk) {
  if (talk.speaker.hearers == Speaker::World) {
    return "Muốn giảng hòa với ai thì ngài nhắn riêng người ấy.";
  }
  if (talk.speaker.hearers == Speaker::Guild) return "Người một hội không đánh nhau đâu.";
  const bool is_kept = IsAtPeace(talk.asker, Self(talk));
  const std::string raids = is_kept ? "" : RaidsBetween(talk);
  return raids + (raids.empty() ? "" : " ") + TermsOfPeace(talk);
}

// Who struck whom, for whoever asks about it.
std::string Quarrel(const Talk& talk) {
  const std::string raids = RaidsBetween(talk);
  if (raids.empty()) return "Tôi với ngài chưa đánh nhau trận nào, chắc ngài nhớ người khác.";
  return talk.speaker.hearers == Speaker::Alone ? raids + " " + TermsOfPeace(talk) : raids;
}

std::string CountRaids(const Talk& talk) {
  const int32_t askers = RaidsOf(talk, talk.asker.id, talk.speaker.id).count,
                own = RaidsOf(talk, talk.speaker.id, talk.asker.id).count;
  return askers + own == 0
             ? Quarrel(talk)
             : fmt::format(
                   "Chiến báo còn ghi: tôi sang thành ngài {} lần, ngài sang thành tôi {} "
                   "lần.",
                   own, askers);
}

std::string WhyWritten(const Talk& talk) {
  const Gift* last = nullptr;
  for (const auto& [id, mail] : talk.asker.player.MSG->Inbox) {
    if (mail.SenderId == talk.speaker.id) last = &mail;
  }
  return last == nullptr ? "Tôi chưa viết thư nào cho ngài, chắc là người khác."
                         : fmt::format("Thư tôi gửi lúc {} là để đáp thư của ngài thôi.",
                                       HourOf(last->CreateAt));
}

std::string Strongest(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  const Person* first = *std::ranges::max_element(
      all, {}, [](const Person* person) { return person->player.Index->Glory; });
  return first == &talk.asker           ? "ngài"
         : first->id == talk.speaker.id ? "tôi"
                                        : first->player.Index->UserName;
}

std::string Champion(const Talk& talk) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  if (const Warrior* champion = tournament::Find(arena, arena.Champion)) {
    return fmt::format("Quán quân Võ đài kỳ vừa rồi là {}.", champion->UserName);
  }
  if (arena.TopChampion.empty()) return "Võ đài kỳ này còn chưa ngã ngũ, chưa ai là quán quân.";
  const TopRecord& first = arena.TopChampion.front();
  return fmt::format("Kỳ này còn chưa ngã ngũ. Xưa nay thì {} vô địch nhiều nhất, {} lần.",
                     first.UserName, first.Power);
}

std::string BestGuild(const Talk& talk) {
  const auto& all = Guilds(talk.realm);
  return std::ranges::min_element(all, {}, [](const auto& entry) { return entry.second.Rank; })
      ->second.Name;
}

std::string BestOfGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  if (own.Members.empty()) return OwnGuild(talk);
  const GMember& best = std::ranges::max_element(own.Members, {}, [](const auto& one) {
                          return one.second.Power;
                        })->second;
  return fmt::format("Trong hội {} thì {} mạnh nhất, lực chiến {}.", own.Name,
                     best.UserId == talk.asker.id     ? "chính ngài"
                     : best.UserId == talk.speaker.id ? "tôi"
                                                      : best.UserName,
                     Grouped(best.Power));
}

std::string NextWar(const Talk& talk) {
  return HourOf(castle_war::NextStart(talk.realm.Clock()));
}

std::string RankForWar(const Talk&) {
  return fmt::to_string(feature::OpensAtLevel(feature::kCoLoaTitle));
}

std::string Now(const Talk& talk) {
  return HourOf(talk.realm.Clock());
}

std::string Holder(const Talk& talk) {
  return GuildOf(talk.realm, castle_war::War::Holder(talk.realm)).Name;
}

std::string HisName(const Talk& talk) {
  return Self(talk).player.Index->UserName;
}

std::string LastRebel(const Talk& talk) {
  const std::string& killer = talk.realm.last_boss->KillerName;
  const std::string last =
      killer.empty() ? "Lần vừa rồi chẳng ai hạ nổi, thủ lĩnh giặc rút chạy mất."
                     : fmt::format("Lần vừa rồi {} giáng nhát cuối, thủ lĩnh giặc gục tại chỗ.",
                                   killer == talk.asker.player.Index->UserName ? "chính ngài"
                                   : killer == HisName(talk)                   ? "chính tôi"
                                                                               : killer);
  const BossBinhLoanSession& boss = *talk.realm.boss;
  const bool is_back = boss.StartAt > 0 && boss.FinishedAt == 0;
  return is_back ? last + " Giờ giặc lại nổi rồi. " + Rebels(talk) : last;
}

std::string HisLevel(const Talk& talk) {
  const Game& own = *Self(talk).player.Game;
  return fmt::format("Tôi cấp {}, uy danh {}.", own.Level, Grouped(own.Glory));
}

std::string HisHall(const Talk& talk) {
  const auto& buildings = Self(talk).player.Castle->Buildings;
  return fmt::format("Tướng phủ nhà tôi cấp {} ngài ạ.",
                     buildings.at(DataHelper::building::kHeadquarters).Level);
}

std::string HisArmy(const Talk& talk) {
  const Person& self = Self(talk);
  if (talk.speaker.hearers == Speaker::World || !IsAtPeace(talk.asker, self)) {
    return "Chuyện quân cơ tôi xin giữ kín. Ngài muốn biết thì cứ cho người sang dò.";
  }
  const SoldierQuantity& camp = self.player.Game->Soldiers;
  return fmt::format(
      "Trong trại tôi có {}. Chỗ thân tình tôi mới nói đấy.",
      camp.Total > 0 ? Grouped(camp.Total) + " quân" : Grouped(camp.Peasant) + " dân binh");
}

// The soldiers of whom somebody has most when he marches out; 0 without an army.
int32_t FavouriteSoldiers(const Player& player) {
  std::map<int32_t, int64_t> men;
  for (const auto& [role, troop] : AtFullStrength(player)) {
    if (troop.LeaderId > 0) men[troop.SoldierType] += troop.DeployedSoldiers;
  }
  return men.empty() ? 0 : std::ranges::max_element(men, {}, [](const auto& kind) {
                             return kind.second;
                           })->first;
}

std::string CalledSoldiers(int32_t kind) {
  return text::Lower(NameOf(tables::SoldierInfo::mapInfo.OrUnknown(kind).Name));
}

// What he sends to war, and who leads them: everybody sees that in a battle.
std::string HisSoldiers(const Talk& talk) {
  const Player& player = Self(talk).player;
  const int32_t most = FavouriteSoldiers(player);
  return most == 0 ? "Tôi chưa có đạo quân nào ra hồn cả."
                   : fmt::format("Tôi hay đem {} ra trận, {} là người giỏi nhất nhà tôi.",
                                 CalledSoldiers(most), advice::BestHero(player));
}

// And who is best sent against them.
std::string WayToBeat(const Player& player) {
  const int32_t most = FavouriteSoldiers(player);
  for (const tables::SoldierInfo& one : tables::SoldierInfo::mapInfo) {
    if (most == 0 || one.GiveMoreDamageTo.empty() || one.GiveMoreDamageTo[0] != most) continue;
    return fmt::format("Người ấy hay đem {} ra trận, ngài dùng {} là khắc được.",
                       CalledSoldiers(most), CalledSoldiers(one.id));
  }
  return "Người ấy quân chẳng có gì đáng ngại.";
}

std::string HisHeroes(const Talk& talk) {
  const Player& player = Self(talk).player;
  const size_t count = player.Heroes->Heroes_.size();
  return count == 0 ? "Tôi còn chưa mời được ai về."
                    : fmt::format("Dưới trướng tôi có {} người, {} là giỏi nhất.", count,
                                  advice::BestHero(player));
}

std::string HisHome(const Talk& talk) {
  const int32_t kingdom = Self(talk).player.Index->KingdomId;
  return fmt::format("Thành tôi ở đất {} ngài ạ.",
                     NameOf(tables::KingdomInfo::mapInfo.OrUnknown(kingdom).Name));
}

std::string WhySpied(const Talk& talk) {
  const ScoutReport *last = nullptr, *own = nullptr;
  for (const auto& [id, report] : talk.asker.player.Battle->ScoutReports) {
    if (report.IsMyScout) continue;
    if (last == nullptr || report.CreateAt > last->CreateAt) last = &report;
    if (report.EnemyId != talk.speaker.id) continue;
    if (own == nullptr || report.CreateAt > own->CreateAt) own = &report;
  }
  if (last == nullptr) {
    return "Trạm canh chưa bắt được ai dò thành ngài. Có ai thì Hòm thư báo ngay.";
  }
  if (own == nullptr) {
    return fmt::format("{} đấy ngài, lúc {}. Ngài vào Đối thủ, Bố phòng mà thêm quân canh.",
                       last->EnemyName, HourOf(last->CreateAt));
  }
  constexpr std::string_view kWhy[] = {
      "Lúc {} tôi có cho người sang dò thật. Láng giềng ngang sức, tôi muốn biết ngài bố phòng ra "
      "sao thôi.",
      "Thì lúc {} tôi cho người sang xem thành ngài canh giữ thế nào. Ở gần nhau ai chẳng dò."};
  return fmt::format(fmt::runtime(Anew(talk, kWhy)), HourOf(own->CreateAt));
}

std::string WhyRaided(const Talk& talk) {
  return RaidsOf(talk, talk.speaker.id, talk.asker.id).count > 0
             ? Quarrel(talk)
             : "Tôi chưa kéo quân sang thành ngài bao giờ, chắc là người khác đấy.";
}

std::string LastRaider(const Talk& talk) {
  const CombatReport* last = nullptr;
  for (const auto& [id, report] : talk.asker.player.Battle->CombatReports) {
    if (report.DefenderId != talk.asker.id || report.Revenged) continue;
    if (last == nullptr || report.CreateAt > last->CreateAt) last = &report;
  }
  if (last == nullptr) {
    return "Chiến báo ở Đối thủ không ghi ai kéo sang mà ngài chưa trả thù. Có ai đến là ở đấy ghi "
           "ngay.";
  }
  if (last->AttackerId == talk.speaker.id) return WhyRaided(talk);
  return fmt::format("{} chứ ai! Tức thật. Trong Chiến báo có nút Báo thù đấy ngài.",
                     last->AttackerName);
}

std::string Truce(const Talk& talk) {
  const int64_t until = talk.asker.player.Index->ProtectTo;
  return until > talk.realm.Clock()
             ? fmt::format("Ngài còn được đình chiến tới {}.", HourOf(until))
             : "Giờ ngài không có đình chiến. Bị phá thành xong thì mới được một lúc.";
}

// What the arena is at, and until when.
std::string ArenaNow(const Talk& talk) {
  using namespace tournament;
  const int64_t now = talk.realm.Clock();
  Hold(talk.realm, now);
  const auto at = [&talk](Moment moment) {
    return talk.realm.arena->Time[static_cast<size_t>(moment)];
  };
  const std::pair<Moment, const char*> stages[] = {
      {kCloses, "Võ đài đang nhận ghi danh, tới {}. Ngài mở Thi tài, Võ đài mà ghi."},
      {kGroupsOpen, "Võ đài hết hạn ghi danh, vòng loại mở lúc {}."},
      {kGroupsClose, "Võ đài đang vòng loại, tới {}: ai ghi danh rồi thì vào bấm Thách đấu."},
      {kFinalEnds, "Võ đài đang vòng 64 người, chung kết xong lúc {}."},
      {kNextBegins, "Võ đài kỳ này xong rồi, kỳ sau ghi danh từ {}."}};
  if (now < at(kGroupsOpen) && Find(*talk.realm.arena, talk.asker.id) != nullptr) {
    return fmt::format("Ngài ghi danh Võ đài rồi, vòng loại mở lúc {}: lúc ấy vào bấm Thách đấu.",
                       HourOf(at(kGroupsOpen)));
  }
  const auto* stage =
      std::ranges::find_if(stages, [&](const auto& one) { return now < at(one.first); });
  if (stage == std::end(stages)) --stage;
  return fmt::format(fmt::runtime(stage->second), HourOf(at(stage->first)));
}

// How long it lasts, and until when.
std::string Qualifying(const Talk& talk) {
  using namespace tournament;
  const int64_t now = talk.realm.Clock();
  Hold(talk.realm, now);
  const auto& hours = talk.realm.arena->Time;
  const int64_t opens = hours[kGroupsOpen], closes = hours[kGroupsClose];
  const std::string lasts = fmt::format("Vòng loại Võ đài kéo dài {} phút", (closes - opens) / 60);
  if (now < opens) return fmt::format("{}: từ {} tới {}.", lasts, HourOf(opens), HourOf(closes));
  if (now < closes) {
    return fmt::format("{}, tới {} là hết: còn {} phút nữa.", lasts, HourOf(closes),
                       (closes - now + 59) / 60);
  }
  return fmt::format("{}. Kỳ này xong từ {} rồi, kỳ sau ghi danh từ {}.", lasts, HourOf(closes),
                     HourOf(hours[kNextBegins]));
}

std::string President(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  if (own.Id == 0) return OwnGuild(talk);
  if (own.President == talk.asker.id) return "Hội trưởng là ngài chứ ai!";
  if (own.President == talk.speaker.id) return "Hội trưởng là tôi đây.";
  const auto member = std::ranges::find_if(
      own.Members, [&own](const auto& entry) { return entry.second.UserId == own.President; });
  return member == own.Members.end()
             ? "Hội tôi đang khuyết hội trưởng."
             : fmt::format("Hội trưởng hội {} là {}.", own.Name, member->second.UserName);
}

// Whether the asker's guild still has to, for the next war.
std::string Enlisting(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const char* whose = guild == talk.speaker.guild ? "hội ta" : "hội ngài";
  if (!castle_war::War::Of(talk.realm).TakesPart(guild)) {
    return "hội phải ghi danh trước đấy, ở Thi tài, mục Cổ Loa";
  }
  return guild == castle_war::War::Holder(talk.realm)
             ? fmt::format("{} đang giữ thành nên khỏi ghi danh", whose)
             : fmt::format("{} đã ghi danh rồi", whose);
}

std::string WhereToEnlist(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  return castle_war::War::Of(talk.realm).TakesPart(guild)
             ? fmt::format(
                   "Cổ Loa thì {}. Còn Thanh Đàm, Võ đài thì ngài vào Thi tài, mở trận ấy mà bấm "
                   "Ghi danh.",
                   Enlisting(talk))
             : "Ngài vào Thi tài, mở trận ấy: nút Ghi danh ở góc dưới bên phải. Đã ghi danh thì "
               "nút mờ đi.";
}

// While it is fought.
std::string WarNow(const Talk& talk) {
  castle_war::War& war = castle_war::War::Of(talk.realm);
  if (war.Find(std::stoi(talk.asker.id)) != nullptr) {
    return "Ngài đang ở trong trận Cổ Loa đây!";
  }
  const int32_t guild = talk.asker.player.Communication->GuildId;
  if (talk.asker.player.Game->Level < feature::OpensAtLevel(feature::kCoLoaTitle)) {
    return fmt::format("Cổ Loa đang đánh đấy, từ cấp {} thì vào Thi tài mà xem!", RankForWar(talk));
  }
  return war.TakesPart(guild)
             ? fmt::format("{} đang {} Cổ Loa đấy: ngài vào Thi tài, mục Cổ Loa mà ra trận!",
                           guild == talk.speaker.guild ? "Hội ta" : "Hội ngài",
                           war.SideOf(guild) == castle_war::kDefenders ? "giữ" : "đánh")
             : fmt::format(
                   "Cổ Loa đang đánh đấy, ngài vào Thi tài mà xem! {} nên chưa ra quân được.",
                   guild == 0 ? "Ngài chưa ở hội nào" : "Hội ngài không ghi danh trận này");
}

// For the next war: while one is fought, nobody knows who will hold the castle then.
std::string NextEnlisting(const Talk& talk) {
  return castle_war::War::Of(talk.realm).session.StartTime[0] <= talk.realm.Clock()
             ? fmt::format(
                   "Trận Cổ Loa sau mở lúc {}: hội giữ thành thì khỏi ghi danh, hội khác thì một "
                   "người vào Thi tài, mục Cổ Loa mà ghi cho cả hội.",
                   NextWar(talk))
             : fmt::format("Trận Cổ Loa lúc {} thì {}.", NextWar(talk), Enlisting(talk));
}

std::string GuildInWar(const Talk& talk) {
  const int32_t guild = talk.asker.player.Communication->GuildId;
  const char* whose = guild == talk.speaker.guild ? "Hội ta" : "Hội ngài";
  if (guild == 0) return "Ngài chưa ở hội nào. " + Room(talk);
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  if (!war.TakesPart(guild)) {
    return fmt::format(
        "{} chưa ghi danh. Đến giờ ghi danh, ngài vào Thi tài, mục Cổ Loa mà bấm: một người bấm là "
        "cả hội được vào.",
        whose);
  }
  if (war.session.StartTime[0] <= talk.realm.Clock()) {
    return WarNow(talk) + " " + NextEnlisting(talk);
  }
  return fmt::format("{} {}, ngài vào Thi tài, mục Cổ Loa mà ra trận cùng.", whose,
                     guild == castle_war::War::Holder(talk.realm) ? "giữ thành nên trận nào cũng có"
                                                                  : "ghi danh rồi");
}

// How the asker comes to fight for the castle.
std::string WayToWar(const Talk& talk) {
  const Player& player = talk.asker.player;
  if (player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format("Từ cấp {} mới ra trận Cổ Loa được, ngài đang cấp {}.",
                       castle_war::kLeastLevel, player.Game->Level);
  }
  if (player.Communication->GuildId > 0) return GuildInWar(talk);
  const Guild* open = OpenGuild(talk);
  const bool takes_part = open != nullptr && castle_war::War::Of(talk.realm).TakesPart(open->Id);
  return fmt::format("Cổ Loa là trận của các hội, ngài vào một hội đã. {} {}", Room(talk),
                     takes_part ? "Hội ấy có tên trong trận này, được nhận là ngài ra trận được."
                                : "Vào rồi thì ghi danh cho cả hội ở Thi tài, mục Cổ Loa.");
}

std::string GuildsAtWar(const Talk& talk) {
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  std::vector<std::string> attackers;
  for (const int32_t guild : war.attackers) {
    attackers.push_back(GuildOf(talk.realm, guild).Name);
  }
  const int64_t start = war.session.StartTime[0];
  return fmt::format("Trận Cổ Loa {}: hội {} giữ thành, {}.",
                     start <= talk.realm.Clock() ? "đang đánh" : "lúc " + HourOf(start),
                     GuildOf(talk.realm, war.session.OwnerGuildId).Name,
                     attackers.empty() ? "chưa hội nào ghi danh đánh"
                                       : fmt::format("đánh vào có {}", fmt::join(attackers, ", ")));
}

std::string InArena(const Talk& talk) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  const Warrior* own = tournament::Find(*talk.realm.arena, talk.speaker.id);
  return own == nullptr
             ? "Võ đài kỳ này tôi không có tên, tôi đứng xem thôi."
             : fmt::format("Võ đài kỳ này có tên tôi, lực chiến {}.", Grouped(own->Power));
}

// What the realm knows of it: who never left one has lost none.
std::string FormerGuild(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.asker.player.Communication->GuildId);
  auto& notes = talk.asker.notes;
  const Guild& left = GuildOf(talk.realm, static_cast<int32_t>(notes[kLeftGuild]));
  const std::string now = own.Id > 0 ? fmt::format(" Giờ ngài ở hội {}.", own.Name) : "";
  if (left.Id > 0 && left.Id != own.Id) {
    return fmt::format("Hội cũ của ngài là {}: hội ấy vẫn còn, có {} người, còn {} chỗ.{}",
                       left.Name, left.NumOfMember, RoomIn(left),
                       own.Id > 0 ? now : " Ngài mở Bang hội mà xin vào lại.");
  }
  const bool had_one = notes[kLeftGuild] > 0 || notes["did QuitGuild"] > 0;
  return fmt::format("{}{}",
                     had_one      ? "Hội cũ thì ngài rời rồi."
                     : own.Id > 0 ? "Trước hội này ngài chưa ở hội nào cả."
                                  : "Ngài chưa từng vào hội nào, nên không có hội cũ mà tìm.",
                     own.Id > 0 ? now : " " + Room(talk));
}

std::string Joining(const Talk& talk) {
  if (AskComrade(talk.realm, talk.asker, {WarQuestion::Men}, talk.speaker.id)) {
    return "Tôi đang ở trong trận với ngài đây!";
  }
  castle_war::War& war = castle_war::War::Of(talk.realm);
  if (war.runs && war.Find(std::stoi(talk.speaker.id))) return "Tôi đang ở trong trận Cổ Loa đây!";
  if (war.runs) return "Trận Cổ Loa này tôi không ra, tôi ở nhà giữ thành.";
  const bool is_comrade =
      talk.speaker.guild > 0 && talk.speaker.guild == talk.asker.player.Communication->GuildId;
  if (is_comrade && war.TakesPart(talk.speaker.guild)) {
    return "Có tôi! Trận Cổ Loa này có hội ta, gọi đến tên là tôi ra ngay.";
  }
  return war.TakesPart(talk.speaker.guild)
             ? "Trận Cổ Loa này có hội tôi. Hội gọi đến tên là tôi ra ngay."
             : "Trận Cổ Loa này hội tôi không ghi danh, tôi ở nhà thôi.";
}

std::string Ready(const Talk& talk) {
  return fmt::format(
      "Bình Loạn từ cấp {}, Thanh Đàm từ cấp {}, Võ đài từ cấp {}, Cổ Loa từ cấp {}. Ngài đang cấp "
      "{}.",
      feature::OpensAtLevel(feature::kBinhLoanTitle), tile_war::kFromLevel,
      feature::OpensAtLevel(feature::kArenaTitle), RankForWar(talk), talk.asker.player.Game->Level);
}

// Where the asker does most in the war for the castle.
std::string PlaceInWar(const Talk& talk) {
  const int32_t id = talk.asker.player.Communication->GuildId;
  const castle_war::War& war = castle_war::War::Of(talk.realm);
  if (talk.asker.player.Game->Level < castle_war::kLeastLevel) {
    return fmt::format("Từ cấp {} mới ra trận Cổ Loa được, ngài đang cấp {}.",
                       castle_war::kLeastLevel, talk.asker.player.Game->Level);
  }
  if (id == 0 || !war.TakesPart(id)) return GuildInWar(talk);
  const int32_t power = talk.asker.player.Battle->Coloa.Power;
  const Guild& guild = GuildOf(talk.realm, id);
  const auto stronger = std::ranges::count_if(guild.Members, [&](const auto& entry) {
    return entry.second.UserId != talk.asker.id && entry.second.Power > power;
  });
  constexpr int32_t kLeaders = 3;
  return fmt::format(
      "{} {} Cổ Loa. {}", id == talk.speaker.guild ? "Hội ta" : "Hội ngài",
      war.SideOf(id) == castle_war::kDefenders ? "giữ" : "đánh",
      stronger < kLeaders
          ? fmt::format("Quân ngài mạnh thứ {} trong hội: ngài ra ngả nào địch đông nhất.",
                        stronger + 1)
          : "Trong hội còn nhiều đội mạnh hơn quân ngài: ngài ra ngả đã có người mình đi trước, mà "
            "đánh tiếp sức.");
}

std::string GuildsRank(const Talk& talk) {
  const Guild& own = GuildOf(talk.realm, talk.speaker.guild);
  return own.Id == 0 ? OwnGuild(talk)
                     : fmt::format("Hội {} đang đứng thứ {} trong các hội.", own.Name, own.Rank);
}

std::string OwnStrength(const Talk& talk) {
  const auto all = Neighbours(talk.realm, talk.asker.server);
  const int32_t glory = talk.asker.player.Index->Glory;
  const auto before = std::ranges::count_if(
      all, [glory](const Person* one) { return one->player.Index->Glory > glory; });
  return before == 0 ? "Quanh đây uy danh chẳng ai hơn ngài cả."
                     : fmt::format(
                           "Quanh đây có {} người uy danh hơn ngài. Định đánh ai thì ngài so lực "
                           "chiến trước.",
                           before);
}

std::string SoldiersOf(const tables::KingdomInfo& land) {
  return land.SoldierBonus.empty()
             ? ""
             : text::Lower(NameOf(RowOf<tables::SoldierInfo>(land.SoldierBonus[0]).Name));
}

// Whether the supply troop of his army may march out with the centre.
std::string Sortie(const Talk& talk) {
  namespace troop = DataHelper::troop;
  const auto& army = talk.asker.player.Battle->PvpAtkForce1;
  const auto supply = army.find(troop::kSupply);
  const auto centre = std::ranges::find_if(army, [](const auto& entry) {
    return entry.first >= troop::kCentre && entry.second.LeaderId > 0;
  });
  if (supply == army.end() || supply->second.LeaderId <= 0 || centre == army.end()) {
    return "Đội hình của ngài chưa có đủ Hậu cần với Trung quân.";
  }
  const int32_t own = supply->second.SoldierType, other = centre->second.SoldierType;
  return own == other
             ? fmt::format("Hậu cần với Trung quân của ngài cùng dẫn {}, nên xuất kích được.",
                           CalledSoldiers(own))
             : fmt::format("Hậu cần của ngài dẫn {}, Trung quân dẫn {}, nên chưa xuất kích được.",
                           CalledSoldiers(own), CalledSoldiers(other));
}

// What the hero whom he names leads best, or anybody.
std::string SoldiersForHero(const Talk& talk) {
  const Player& player = talk.asker.player;
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  const std::string kind =
      SoldiersOf(tables::KingdomInfo::mapInfo.OrUnknown(player.Index->KingdomId));
  for (const auto& [id, hero] : player.Heroes->Heroes_) {
    const std::string name = NameOf(RowOf<tables::HeroInfo>(id).Name);
    if (said.find(text::WithoutMarks(InSmallLetters(name))) == said.npos) continue;
    const HGeneralissimo& commands = hero.Generalissimo;
    for (const int32_t command : {commands.Slot1, commands.Slot2, commands.Slot3}) {
      const auto* learnt = tables::GeneralissimoInfo::mapInfo.Find(command);
      if (learnt == nullptr) continue;
      return fmt::format("{} học phép dùng {} rồi, cứ cho cầm quân ấy.", name,
                         CalledSoldiers(learnt->SoldierType));
    }
    return fmt::format(
        "{} cầm quân nào cũng được. Đất ngài giỏi {}, nên cho cầm {} là lợi nhất, trừ khi địch có "
        "quân khắc.",
        name, kind, kind);
  }
  return fmt::format(
      "Tướng nào cầm quân nào cũng được. Đất ngài giỏi {}, nên cho cầm quân ấy là lợi nhất, trừ "
      "khi địch có quân khắc.",
      kind);
}

std::string Land(const Talk& talk) {
  const auto& land = tables::KingdomInfo::mapInfo.OrUnknown(talk.asker.player.Index->KingdomId);
  const std::string soldiers = SoldiersOf(land);
  return soldiers.empty() ? ""
                          : fmt::format("Đất {} của ngài giỏi {}.", NameOf(land.Name), soldiers);
}

advice::Stores StoresBefore(Speaker::Hearers hearers) {
  return hearers == Speaker::World ? advice::Stores::Kept : advice::Stores::Told;
}

template <int32_t building>
std::string Stands(const Talk& talk) {
  const int32_t level = LevelOf(talk.asker.player, building);
  return level > 0 ? fmt::format("Nhà ấy của ngài đang cấp {}, nâng lên thì được nhiều hơn.", level)
                   : Standing(talk.asker.player, building);
}

// The village lends some to who has none of his own.
std::string Elephants(const Talk& talk) {
  constexpr int32_t kStable = DataHelper::building::kElephantFactory;
  return Stands<kStable>(talk) +
         (LevelOf(talk.asker.player, kStable) > 0
              ? ""
              : " Học Tượng binh ở Viện nghiên cứu thì làng cũng góp cho ít voi.");
}

// Of two between which he can't choose, one of them.
std::string FirstBuilding(const Talk& talk) {
  const std::string said = InSmallLetters(talk.said);
  const size_t choice = said.find(" hay ");
  std::pair<size_t, int32_t> before, after{said.npos, 0};  // where it is named
  for (const tables::BuildingInfo& one : tables::BuildingInfo::mapInfo) {
    if (choice == said.npos) break;
    const std::string name = InSmallLetters(NameOf(one.Name));
    if (const size_t at = said.rfind(name, choice); at != said.npos) {
      before = std::max(before, std::pair(at, one.id));
    }
    after = std::min(after, std::pair(said.find(name, choice), one.id));
  }
  return before.second > 0 && after.first != said.npos
             ? advice::OneOf(talk.asker.player, before.second, after.second)
             : advice::NextBuilding(talk.asker.player, StoresBefore(talk.speaker.hearers));
}

// To those better than peasants: the first of the houses he still lacks.
std::string WayToSoldiers(const Talk& talk) {
  namespace building = DataHelper::building;
  const Player& player = talk.asker.player;
  for (const int32_t id : {building::kLab, building::kBarracks}) {
    if (LevelOf(player, id) > 0) continue;
    return fmt::format("{} thì ngài chưa có. {}", NameOf(RowOf<tables::BuildingInfo>(id).Name),
                       Standing(player, id));
  }
  return "Hai nhà ấy ngài có cả rồi.";
}

// The hero whom he names, or the one who could train the most.
std::string PointsOfStrategies(const Talk& talk) {
  const std::string said = InSmallLetters(talk.said);
  std::tuple<bool, int32_t, std::string> best;
  for (const auto& [id, hero] : talk.asker.player.Heroes->Heroes_) {
    const auto& levels = hero.StrategyLevel;
    const int32_t left = levels.TotalPoints - levels.Slot1 - levels.Slot2 - levels.Slot3;
    const std::string name = NameOf(RowOf<tables::HeroInfo>(id).Name);
    if (left > 0) best = std::max(best, {said.find(InSmallLetters(name)) != said.npos, left, name});
  }
  const auto& [is_named, left, name] = best;
  return left == 0 ? "Tướng của ngài chưa ai còn điểm luyện để nâng kế sách."
                   : fmt::format(
                         "{} còn {} điểm luyện: ngài mở Tướng, chọn người ấy, vào Kỹ năng, chạm kế "
                         "sách rồi bấm Lên một cấp.",
                         name, left);
}

template <int32_t resource>
std::string Supply(const Talk& talk) {
  return advice::Supply(talk.asker.player, resource, StoresBefore(talk.speaker.hearers));
}

const tables::HeroInfo& FounderOf(const Player& player) {
  return RowOf<tables::HeroInfo>(
      tables::KingdomInfo::mapInfo.OrUnknown(player.Index->KingdomId).Leader);
}

// Somebody of the tables' heroes comes to the player: how, from how far he is. He says "ta" of
// himself, others his name.
std::string Coming(const Talk& talk, const tables::HeroInfo& hero, std::string_view called) {
  constexpr int32_t kTrungNhi = 62, kPalace = 5, kVictories = 50;
  const Player& player = talk.asker.player;
  const int32_t id = ComesAs(player, hero);
  if (player.Heroes->Heroes_.contains(id)) {
    return fmt::format("Dưới cờ đã có {0} rồi: lúc ra trận bấm Sắp đội hình mà cho {0} đi cùng.",
                       called);
  }
  const auto cards = player.Inventory->Cards.find(id);
  const int32_t held = cards == player.Inventory->Cards.end() ? 0 : cards->second;
  const int32_t needed = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).NeedCard;
  if (held >= needed) {
    return fmt::format("Đủ thẻ rồi: vào Chiêu mộ, mục Triệu tập mà mời {} về.", called);
  }
  const int32_t palace = LevelOf(player, DataHelper::building::kHeadquarters);
  if (hero.SubID == kTrungNhi && palace < kPalace) {
    return fmt::format(
        "Phủ vững thì {} tới: Tướng phủ phải lên cấp {}, giờ đang cấp {}. Nhận thưởng việc Phủ lớn "
        "là đủ thẻ, rồi vào Chiêu mộ, mục Triệu tập mà mời.",
        called, kPalace, palace);
  }
  const int64_t won = talk.asker.notes["did victories"];
  const bool is_founder = id == FounderOf(player).id;
  if (is_founder && won < kVictories) {
    return fmt::format(
        "Thắng đủ {} trận ở Xuất chinh thì {} về: đã thắng {} trận, còn {} trận nữa.", kVictories,
        called, won, kVictories - won);
  }
  if (is_founder || hero.SubID == kTrungNhi) {
    return fmt::format(
        "Lời hứa tới hạn rồi: chạm cuốn sổ ở góc dưới bên trái, nhận hết thưởng là đủ thẻ mời {}.",
        called);
  }
  const std::string cards_told = fmt::format(
      "Đủ {} thẻ thì {} về, giờ mới có {}. Vào Chiêu mộ, mục Triệu tập, chạm chân dung ấy là thấy "
      "thẻ ở đâu.",
      needed, called, held);
  const auto& lands = tables::KingdomInfo::mapInfo;
  return std::ranges::find(lands, id, &tables::KingdomInfo::Leader) == lands.end()
             ? cards_told
             : fmt::format("Trận thắng ở Xuất chinh là để mời {}, chủ tướng xứ mình. {}",
                           NameOf(FounderOf(player).Name), cards_told);
}

const tables::HeroInfo& Himself(const Talk& talk) {
  return *HeroCalled(FindVillager(talk.speaker.id)->name);
}

std::string HeroStrength(const Talk& talk) {
  const auto& heroes = talk.asker.player.Heroes->Heroes_;
  const auto own = heroes.find(ComesAs(talk.asker.player, Himself(talk)));
  return own == heroes.end()
             ? "Về rồi người mở Tướng, chọn ta là thấy cấp với lực chiến."
             : fmt::format("Ta đang cấp {}, lực chiến {}. Ra trận nhiều thì ta còn mạnh nữa.",
                           own->second.Level, Grouped(own->second.Power));
}

std::string TrungNhi(const Talk& talk) {
  constexpr const char* kName = "Trưng Nhị";
  return Coming(talk, *HeroCalled(kName), kName);
}

// Whom he names, or the one of his own land.
std::string Founder(const Talk& talk) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const std::string said = plain(talk.said);
  const tables::HeroInfo* hero = &FounderOf(talk.asker.player);
  for (const tables::KingdomInfo& land : tables::KingdomInfo::mapInfo) {
    const auto* other = tables::HeroInfo::mapInfo.Find(land.Leader);
    if (other != nullptr && said.find(plain(NameOf(other->Name))) != said.npos) hero = other;
  }
  return Coming(talk, *hero, NameOf(hero->Name));
}

std::string Victories(const Talk& talk) {
  const std::string next = Founder(talk), won = Grouped(talk.asker.notes["did victories"]);
  return next.find(fmt::format("đã thắng {} trận", won)) != next.npos
             ? next
             : fmt::format("Ngài đã thắng {} trận ở Xuất chinh. {}", won, next);
}

std::string NextLevel(const Talk& talk, std::string_view building) {
  return advice::NextLevel(talk.asker.player, std::stoi(std::string(building)), talk.realm.Clock(),
                           StoresBefore(talk.speaker.hearers));
}

std::string Spoken(const Talk& talk, std::string_view words) {
  static const std::map<std::string_view, std::string (*)(const Talk&)> facts = {
      {"{best guild}", BestGuild},
      {"{best of guild}", BestOfGuild},
      {"{best soldiers}",
       [](const Talk& talk) {
         return SoldiersOf(
             tables::KingdomInfo::mapInfo.OrUnknown(talk.asker.player.Index->KingdomId));
       }},
      {"{lessons}",
       [](const Talk& talk) {
         const std::string lessons = advice::Lessons(talk.asker.player);
         return lessons.empty() ? "" : fmt::format("Kho đồ đang có {}.", lessons);
       }},
      {"{best hero}", [](const Talk& talk) { return advice::BestHero(talk.asker.player); }},
      {"{champion}", Champion},
      {"{chances}",
       [](const Talk& talk) { return advice::Chances(talk.asker.player, talk.realm.Clock()); }},
      {"{enlisting}", Enlisting},
      {"{barracks}",
       [](const Talk& talk) {
         const Player& player = talk.asker.player;
         constexpr int32_t kBarracks = DataHelper::building::kBarracks;
         return LevelOf(player, kBarracks) > 0
                    ? ""
                    : "Ngài chưa có Doanh trại. " + Standing(player, kBarracks);
       }},
      {"{first building}", FirstBuilding},
      {"{founding price}",
       [](const Talk& talk) {
         return fmt::to_string(talk.asker.player.Price->Prices.at(stock::price::kGuild));
       }},
      {"{former guild}", FormerGuild},
      {"{guild in war}", GuildInWar},
      {"{guild's rank}", GuildsRank},
      {"{growth}",
       [](const Talk& talk) {
         return advice::Growth(talk.asker.player, StoresBefore(talk.speaker.hearers));
       }},
      {"{held up}",
       [](const Talk& talk) {
         return advice::HeldUp(talk.asker.player, talk.realm.Clock(),
                               StoresBefore(talk.speaker.hearers));
       }},
      {"{founder}", Founder},
      {"{next enlisting}", NextEnlisting},
      {"{next camp}", [](const Talk& talk) { return advice::NextCamp(talk.asker.player); }},
      {"{next hero}",
       [](const Talk& talk) {
         return talk.speaker.hearers == Speaker::World ? "" : advice::NextHero(talk.asker.player);
       }},
      {"{own coming}", [](const Talk& talk) { return Coming(talk, Himself(talk), "ta"); }},
      {"{own strength}", HeroStrength},
      {"{own story}",
       [](const Talk& talk) {
         return NameOf(RowOf<tables::HeroStoryInfo>(Himself(talk).Story).Story);
       }},
      {"{arena}", ArenaNow},
      {"{guilds at war}", GuildsAtWar},
      {"{way to war}", WayToWar},
      {"{in arena}", InArena},
      {"{truce}", Truce},
      {"{tea}",
       [](const Talk&) {
         constexpr int32_t kTea = 15;
         return SoldAt(kTea);
       }},
      {"{Trung Nhi}", TrungNhi},
      {"{his army}", HisArmy},
      {"{his hall}", HisHall},
      {"{his heroes}", HisHeroes},
      {"{his home}", HisHome},
      {"{his level}", HisLevel},
      {"{his name}", HisName},
      {"{his own strength}", OwnStrength},
      {"{his soldiers}", HisSoldiers},
      {"{holder}", Holder},
      {"{joining}", Joining},
      {"{last raider}", LastRaider},
      {"{last rebel}", LastRebel},
      {"{now}", Now},
      {"{own guild}", OwnGuild},
      {"{peace}", Peace},
      {"{president}", President},
      {"{rank}", RankForWar},
      {"{place in war}", PlaceInWar},
      {"{qualifying}", Qualifying},
      {"{quarrel}", Quarrel},
      {"{raids counted}", CountRaids},
      {"{soldiers for hero}", SoldiersForHero},
      {"{sortie}", Sortie},
      {"{ready}", Ready},
      {"{rebels}", Rebels},
      {"{rebels now}", RebelsNow},
      {"{room}", Room},
      {"{next rank}", [](const Talk& talk) { return advice::NextRank(talk.asker.player); }},
      {"{strongest}", Strongest},
      {"{target}", Target},
      {"{task's reward}", [](const Talk& talk) { return advice::Reward(talk.asker.player); }},
      {"{task}", [](const Talk& talk) { return advice::NextTask(talk.asker.player); }},
      {"{tile war}", TileWar},
      {"{elephants}", Elephants},
      {"{bows}", Stands<DataHelper::building::kBowFactory>},
      {"{shields}", Stands<DataHelper::building::kShieldFactory>},
      {"{waiting shields}",
       [](const Talk& talk) { return advice::WaitingGift(talk.asker.player, resource::kShields); }},
      {"{swords}", Stands<DataHelper::building::kSwordFactory>},
      {"{points of strategies}", PointsOfStrategies},
      {"{quarry}", Stands<DataHelper::building::kQuarry>},
      {"{spies}", Stands<DataHelper::building::kSpyCentre>},
      {"{stable}", Stands<DataHelper::building::kHorseFactory>},
      {"{builders}", [](const Talk& talk) { return advice::Builders(talk.asker.player); }},
      {"{land}", Land},
      {"{more food}", Supply<resource::kFood>},
      {"{more gold}", Supply<resource::kGold>},
      {"{more stone}", Supply<resource::kHoaCuong>},
      {"{war}", NextWar},
      {"{victories}", Victories},
      {"{way to soldiers}", WayToSoldiers},
      {"{where to enlist}", WhereToEnlist},
      {"{why raided}", WhyRaided},
      {"{why spied}", WhySpied},
      {"{why written}", WhyWritten}};
  castle_war::War& war = castle_war::War::Of(talk.realm);
  if (words.find("{war}") != words.npos && war.session.StartTime[0] <= talk.realm.Clock()) {
    return fmt::format("{} Trận sau mở lúc {}.", WarNow(talk), NextWar(talk));
  }
  std::string told;
  for (size_t at = 0; at < words.size();) {
    const size_t begin = std::min(words.find('{', at), words.size());
    told += words.substr(at, begin - at);
    if (begin == words.size()) break;
    at = words.find('}', begin) + 1;
    const std::string_view fact = words.substr(begin, at - begin);
    constexpr std::string_view kNextLevel = "{next level ";
    told += fact.starts_with(kNextLevel) ? NextLevel(talk, fact.substr(kNextLevel.size()))
                                         : facts.at(fact)(talk);
  }
  if (told.ends_with(' ')) told.pop_back();  // before a fact that says nothing of him
  return told;
}

}  // namespace

// Those on the golden board of the arena come from far away.
static void AddChampions(const Talk& talk, std::vector<Thing>& told) {
  tournament::Hold(talk.realm, talk.realm.Clock());
  ArenaSession& arena = *talk.realm.arena;
  for (const TopRecord& one : arena.TopChampion) {
    const Warrior* now = tournament::Find(arena, one.UserId);
    const std::string strength =
        now == nullptr ? "Kỳ này không thấy tên trong danh sách."
                       : fmt::format(
                             "Kỳ này cũng có tên, lực chiến {}: ngài mở Thi tài, Võ đài, "
                             "bấm Đội quân mà so.",
                             Grouped(now->Power));
    told.push_back({.name = one.UserName,
                    .use = fmt::format("Người vô địch Võ đài {} lần. {}", one.Power, strength),
                    .is_hero = true,
                    .next = strength});
  }
}

// Also of those who live there, as everybody sees them in the list of opponents.
static std::vector<Thing> ThingsHere(const Talk& talk) {
  std::vector<Thing> told = ThingsFor(talk.asker.player, StoresBefore(talk.speaker.hearers));
  for (const auto& [id, guild] : Guilds(talk.realm)) {
    told.push_back({.name = "Hội " + guild.Name,
                    .use = fmt::format("Hội ấy đứng thứ {}, có {} người, còn {} chỗ.", guild.Rank,
                                       guild.NumOfMember, RoomIn(guild)),
                    .is_hero = true});
  }
  const int32_t own = talk.asker.player.Index->Glory;
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  for (const Person* one : Neighbours(talk.realm, talk.asker.server)) {
    const bool is_land = std::ranges::any_of(tables::KingdomInfo::mapInfo, [one](const auto& land) {
      return NameOf(land.Name) == one->player.Index->UserName;
    });
    if (one == &talk.asker || one->id == talk.speaker.id || is_land) continue;
    const Player& player = one->player;
    const int32_t glory = player.Index->Glory;
    told.push_back(
        {.name = player.Index->UserName,
         .use = fmt::format("Cấp {}, uy danh {}, {} ngài. Ngài dò thành rồi hãy đánh.",
                            player.Game->Level, Grouped(glory), glory > own ? "hơn" : "không hơn"),
         .is_hero = true});
    const std::string name = text::WithoutMarks(InSmallLetters(player.Index->UserName));
    if (said.find(name) != said.npos) told.back().next = WayToBeat(player);
  }
  AddChampions(talk, told);
  return told;
}

std::vector<Answer> Replies(Realm& realm, const Speaker& speaker, Person& asker,
                            std::string_view said) {
  static std::map<std::string, std::string> subjects;  // by who talks where
  std::string& before =
      subjects[fmt::format("{} {} {}", asker.id, static_cast<int>(speaker.hearers),
                           speaker.hearers == Speaker::Alone ? speaker.id : "")];
  const bool in_war = speaker.hearers != Speaker::World &&
                      AskComrade(realm, asker, {WarQuestion::Men}, speaker.id).has_value();
  const std::string to_him =
      Addressed(said, HisName({realm, speaker, asker})).value_or(Call{0, std::string(said)}).line;
  std::vector<Answer> answers =
      AnswersTo(to_him, {before, in_war, ThingsHere({realm, speaker, asker, said}), speaker.tales});
  constexpr std::string_view kAside[] = {"",          "really", "why",    "time",     "laughter",
                                         "agreement", "thanks", "praise", "greeting", "insult",
                                         "sorry",     "here",   "help"};
  const std::string& last = answers.back().about;
  if (last == "unknown" || last == "meaning") {
    before.clear();
  } else if (std::ranges::find(kAside, last) == std::end(kAside)) {
    // Of what he tells himself the words say which it was.
    const bool is_tale =
        speaker.tales != nullptr &&
        std::ranges::find(*speaker.tales, last, &Topic::about) != speaker.tales->end();
    before = is_tale ? answers.back().words : last;
  }
  for (Answer& answer : answers) {
    answer.words = answer.in_war ? AskComrade(realm, asker, *answer.in_war, speaker.id)->words
                                 : Spoken({realm, speaker, asker, said}, answer.words);
  }
  // Nobody tells somebody the same twice in the same words.
  for (Answer& answer : answers) {
    const bool is_small_talk = answer.about.empty() || answer.about == "unknown" || answer.in_war ||
                               std::ranges::find(kAside, answer.about) != std::end(kAside) ||
                               std::ranges::any_of(Topics(), [&answer](const Topic& topic) {
                                 return topic.about == answer.about && topic.said == Said::Told;
                               });
    if (is_small_talk || FindVillager(speaker.id) != nullptr) continue;
    static std::set<std::string> told;
    if (told.insert(fmt::format("{} {} {}", speaker.id, asker.id, answer.words)).second) continue;
    constexpr std::string_view kAgain[] = {"Vẫn như tôi thưa với ngài lúc trước thôi. ",
                                           "Chuyện này tôi nói với ngài rồi, xin nhắc lại. ",
                                           "Tôi nghĩ vẫn thế ngài ạ. "};
    answer.words = Anew({realm, speaker, asker}, kAgain) + answer.words;
  }
  // What one answer has told the next needn't repeat.
  for (size_t i = answers.size(); i-- > 1;) {
    const bool is_told = std::ranges::any_of(std::span(answers).first(i), [&](const Answer& one) {
      return one.words.find(answers[i].words) != one.words.npos;
    });
    if (is_told) answers.erase(answers.begin() + static_cast<ptrdiff_t>(i));
  }
  return answers;
}

Answer Reply(Realm& realm, const Speaker& speaker, Person& asker, std::string_view said) {
  const std::vector<Answer> answers = Replies(realm, speaker, asker, said);
  Answer all = answers.front();
  for (const Answer& answer : std::span(answers).subspan(1)) {
    all = {answer.about, all.words + " " + answer.words};
  }
  return all;
}

}  // namespace realm
