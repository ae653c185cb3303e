/*
 * Lets a player ask a comrade in a running war, and gives back who answers and what he says.
 * AskComrade tries the war on tiles first, then the one for the castle. Ask checks that the asker
 * fights there and is watching, has the talk choose a speaker whom no player leads, and hands the
 * question to Answer. The words are made from the war's present state. Asking isn't mere reading:
 * a call for help can move a comrade or set his called_to in the shared war, and later answers
 * take that into account.
 */
#include "realm/server/war_talk.h"

#include <algorithm>
#include <initializer_list>
#include <span>
#include <tuple>
#include <utility>
#include <vector>

#include "realm/models/battle.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/models/tile_war.h"
#include "realm/server/answers.h"
#include "realm/server/castle_war.h"
#include "realm/server/tile_war.h"
#include "tables/guild.h"
#include "wars/thanhdam/tile_grid.h"

namespace realm {
namespace {

// Two who are called one after the other don't say the same to him who calls.
template <class... Told>
std::string Anew(int32_t asker, std::initializer_list<std::string_view> ways, const Told&... told) {
  // The ways are read as formats at run time, so each must fit the same told. Numbered places such
  // as {2} let one wording take them in another order or leave some out.
  const std::span all(ways.begin(), ways.size());
  return fmt::format(fmt::runtime(SaidLongestAgo(fmt::to_string(asker), all)), told...);
}

// --- The war for the castle ---

using castle_war::kRoads;

// Speaks to one asker. The war is held by plain reference, so even methods marked const can change
// its fighters, as Help does. Sides are numbered 1 and 2, which makes 3 - side_ the enemy. A cell
// holds both road and place, as cell / kLane and cell % kLane, and a negative one means that the
// fighter rests.
class CastleTalk {
 public:
  CastleTalk(Realm& realm, castle_war::War& war, const castle_war::Fighter& asker)
      : realm_(realm), war_(war), asker_(asker), side_(war.SideOf(asker.guild)) {}

  // Rather somebody who is out than one who has lost and rests.
  const castle_war::Fighter* Speaker(std::string_view whom) const {
    // Takes the first who fits and changes at most once, from one who rests to one who is out.
    // Null if whom is no id of a comrade, or if players lead them all.
    const castle_war::Fighter* found = nullptr;
    for (const castle_war::Fighter& fighter : war_.fighters) {
      if (fighter.guild != asker_.guild || war_.PlayerOf(fighter) != nullptr) continue;
      if (!whom.empty() && fmt::to_string(fighter.id) != whom) continue;
      if (found == nullptr || (found->cell < 0 && fighter.cell >= 0)) found = &fighter;
    }
    return found;
  }

  // A negative road means that none was named. A call for help is then for the road where the
  // asker stands, or for none if he rests. Men counts the whole side, with its other guilds and
  // those who rest.
  std::string Answer(const castle_war::Fighter& speaker, const WarQuestion& question) const {
    switch (question.about) {
      case WarQuestion::Road:
        return question.road >= 0 ? WhoIsOn(speaker, question.road) : BestRoad();
      case WarQuestion::Sides:
        return Sides();
      case WarQuestion::Help:
        return Help(speaker, question.road >= 0 ? question.road
                             : asker_.cell >= 0 ? asker_.cell / castle_war::kLane
                                                : -1);
      case WarQuestion::Where:
        if (speaker.cell < 0) return "Tôi vừa thua, đang nghỉ ở nhà rồi ra lại.";
        return fmt::format("Tôi đang ở {}.", kRoads[RoadOf(speaker)]);
      case WarQuestion::Men:
        return fmt::format(
            "Bên ta {} đội, bên địch {}. Thành còn {} sức, tới {} mà chưa vỡ thì {} thắng.",
            Count(side_), Count(3 - side_), Grouped(war_.session.HealOfCastle),
            HourOf(war_.session.StartTime[1]), side_ == castle_war::kDefenders ? "ta" : "bên giữ");
      case WarQuestion::Posts:
        return question.road >= 0 ? WhoIsOn(speaker, question.road) : Posts(speaker);
      case WarQuestion::Needs:
        return Needs();
    }
    return "";
  }

 private:
  static size_t RoadOf(const castle_war::Fighter& fighter) {
    // Who rests falls to road 0 here, so a caller has to know that a fighter is out before he
    // names his road.
    return static_cast<size_t>(std::max(0, fighter.cell) / castle_war::kLane);
  }
  int64_t Count(int32_t side, int32_t road = -1) const {
    return std::ranges::count_if(war_.fighters, [&](const castle_war::Fighter& fighter) {
      return war_.SideOf(fighter.guild) == side &&
             (road < 0 || (fighter.cell >= 0 && fighter.cell / castle_war::kLane == road));
    });
  }

  // Who is out goes on. Who waits or rests chooses his road anew: he comes, or another of them.
  std::string Help(const castle_war::Fighter& speaker, int32_t road) const {
    if (road < 0) {
      return speaker.cell < 0 ? "Tôi vừa thua, còn đang nghỉ. " + Needs()
                              : fmt::format("Tôi đang ở {}. {}", kRoads[RoadOf(speaker)], Needs());
    }
    // The smaller goes first: the speaker himself, then another in a camp, then another who rests.
    // If the speaker isn't the one who comes, he is out on the way, and own below names his true
    // road.
    const auto order = [&speaker](const castle_war::Fighter& fighter) {
      return std::pair(fighter.id != speaker.id, fighter.cell < 0);
    };
    const int32_t camp = castle_war::CampOf(road, side_);
    castle_war::Fighter* comes = nullptr;
    for (castle_war::Fighter& fighter : war_.fighters) {
      // Another who stands in that camp or has been called there is no new help, but the speaker
      // may still answer for himself. Away from a camp nobody can change his road.
      const bool comes_already = fighter.cell == camp || fighter.called_to == road;
      const bool can = fighter.id == speaker.id || !comes_already;
      if (!can || (fighter.cell >= 0 && !castle_war::IsCamp(fighter.cell))) continue;
      if (fighter.guild != asker_.guild || war_.PlayerOf(fighter) != nullptr) continue;
      if (comes == nullptr || order(fighter) < order(*comes)) comes = &fighter;
    }
    // Both pointers come out of kRoads, so comparing them compares roads, not letters.
    const char *name = kRoads[static_cast<size_t>(road)], *own = kRoads[RoadOf(speaker)];
    if (comes == nullptr) {
      if (name == own) {
        return Anew(asker_.id,
                    {"Tôi ở ngay {} đây, giữ vững nhé!", "Có tôi cùng {} đây, ta giữ được mà!"},
                    own);
      }
      const char* until_then = asker_.cell < 0 ? " Ngài ra đấy trước đi."
                               : asker_.cell / castle_war::kLane == road
                                   ? " Ngài dùng Sâm với Bảo hộ mà trụ."
                                   : "";
      const auto promised =
          std::ranges::find_if(war_.fighters, [&](const castle_war::Fighter& fighter) {
            return fighter.guild == asker_.guild && fighter.called_to == road &&
                   fighter.id != speaker.id;
          });
      if (promised != war_.fighters.end()) {
        return Anew(asker_.id,
                    {"{} hẹn xong trận là sang {} rồi, tôi thì đang ở {}.{}",
                     "Tôi còn vướng ở {2}, nhưng {0} sắp sang {1} đấy.{3}"},
                    promised->name, name, own, until_then);
      }
      // Leaves the promise in the war and learns in the same step whether it was there before. The
      // first call gets a promise, the second for the same road the reminder below.
      const bool asked_before = std::exchange(war_.Find(speaker.id)->called_to, road) == road;
      if (asked_before) return fmt::format("Tôi nhớ {} rồi! Còn đang vướng địch ở {}.", name, own);
      return Anew(asker_.id,
                  {"Anh em ra trận cả rồi. Tôi ở {}, xong ngả này là sang ngay!{}",
                   "Chưa ai rảnh cả. Tôi còn ở {}, về tới trại là sang liền!{}"},
                  own, until_then);
    }
    // is_there has to be read before the next line, which puts the one who comes into that camp
    // and would make it true for him. Who rests keeps his cell and is marked with the road
    // instead.
    const bool rests = comes->cell < 0, is_there = comes->cell == camp;
    (rests ? comes->called_to : comes->cell) = rests ? road : camp;
    // At least 1, so that nobody hears of 0 seconds or fewer when the rest is just over.
    const int64_t rest = std::max<int64_t>(1, comes->back_at - realm_.Clock());
    if (comes->id != speaker.id) {
      const std::string when = rests ? fmt::format("nghỉ {} giây nữa là", rest) : "sắp";
      return Anew(asker_.id, {"{} {} ra {}! Tôi đang ở {}.", "Tôi ở {3}, còn {0} {1} ra {2}!"},
                  comes->name, when, name == own ? "đây" : name, own);
    }
    return rests ? Anew(asker_.id,
                        {"Tôi vừa thua, nghỉ {} giây nữa là ra {} ngay!",
                         "Đợi tôi hồi sức {} giây rồi ra {} liền!"},
                        rest, name)
           : is_there
               ? fmt::format("Tôi ở trại {} rồi, lối ra trống là xuất trận!", name)
               : Anew(asker_.id, {"Có tôi đây, tôi ra {} ngay!", "Giữ vững nhé, tôi đang ra {}!"},
                      name);
  }

  // Who stands on which road, and where somebody is needed.
  std::string Posts(const castle_war::Fighter& speaker) const {
    std::vector<std::string> held, open;
    for (int32_t road = 0; road < std::ssize(kRoads); ++road) {
      const std::string name = kRoads[static_cast<size_t>(road)], men = MenOn(speaker, road);
      men.empty() ? open.push_back(name) : held.push_back(fmt::format("{} có {}", name, men));
    }
    if (held.empty()) return "Bên ta chưa ai ở ngả nào cả. " + Needs();
    return fmt::format("Bên ta {}{}. {}", fmt::join(held, "; "),
                       open.empty() ? "" : fmt::format(", {} chưa có ai", fmt::join(open, " với ")),
                       Needs());
  }

  // Above 0 if the enemy has more: 5 against 3 gives 2.
  int64_t Lacks(int32_t road) const { return Count(3 - side_, road) - Count(side_, road); }

  // The order matters, since RoadInNeed compares these values: an enemy on his way weighs more
  // than one in his camp.
  enum Enemies { None, InCamp, Out };
  // Who stands before the walls is gone before one meets him.
  Enemies EnemiesOn(int32_t road) const {
    using namespace castle_war;
    constexpr int32_t kPassed = 4;
    // To the defenders an enemy in the last places no longer counts as on his way. Were kLane 20,
    // last would be 15 for them and 19 for the attackers, so place 16 is Out only to the latter.
    const int32_t last = kLane - 1 - (side_ == kDefenders ? kPassed : 0);
    Enemies nearest = None;
    for (const Fighter& fighter : war_.fighters) {
      if (fighter.cell < 0 || fighter.cell / kLane != road) continue;
      if (war_.SideOf(fighter.guild) == side_) continue;
      const int32_t place = fighter.cell % kLane;
      if (place > 0 && place < last) return Out;
      if (IsCamp(fighter.cell)) nearest = InCamp;
    }
    return nearest;
  }

  // The one that the war's own screen names to who chooses: first where the enemy is, then where
  // nobody of us is, then where he outnumbers us the most.
  int32_t RoadInNeed() const {
    // Compared from left to right. With the enemy out on both, a road where nobody of ours faces 1
    // goes before one where 2 of ours face 5. In a full tie the lower road stays.
    const auto need = [this](int32_t road) {
      return std::tuple(EnemiesOn(road), Count(side_, road) == 0, Lacks(road));
    };
    int32_t most = 0;
    for (int32_t road = 1; road < std::ssize(kRoads); ++road) {
      if (need(road) > need(most)) most = road;
    }
    return most;
  }

  // Names it first: who asks wants to go there.
  std::string Needs() const {
    const int32_t road = RoadInNeed();
    const Enemies enemies = EnemiesOn(road);
    if (enemies == None) {
      return side_ == castle_war::kDefenders
                 ? "Lúc này địch chưa ra ngả nào cả, ngài đợi một chút hãy chọn."
                 : "Lúc này ngả nào cũng trống địch, ra ngả nào cũng đánh được vào thành.";
    }
    const int64_t own = Count(side_, road);
    std::string name = kRoads[static_cast<size_t>(road)];
    // Gives the sentence its capital. Just one byte is replaced, so the names in kRoads must begin
    // with a plain n.
    name.front() = 'N';
    return fmt::format("{} {}: địch {} đội, ta {}. {}", name,
                       enemies == InCamp  ? "sắp có địch ra"
                       : Lacks(road) >= 0 ? "cần người nhất"
                                          : "đang đánh, các ngả khác còn yên hơn",
                       Count(3 - side_, road), own == 0 ? "chưa có ai" : fmt::format("có {}", own),
                       asker_.cell < 0 ? "Ngài ra đấy nhé!"
                       : RoadOf(asker_) == static_cast<size_t>(road)
                           ? "Ngài ở ngay đấy, giữ vững nhé!"
                           : "Ai về trại thì ra đấy ngay.");
  }

  // Where the enemy outnumbers us, another goes; nobody guards a road without enemies.
  std::string WhoIsOn(const castle_war::Fighter& speaker, int32_t road) const {
    const char* name = kRoads[static_cast<size_t>(road)];
    const std::string men = MenOn(speaker, road);
    const int64_t enemies = Count(3 - side_, road);
    if (men.empty() && enemies == 0 && side_ == castle_war::kDefenders) {
      return fmt::format("Chưa ai ra {}, địch cũng chưa ra đó.", name);
    }
    const std::string told = men.empty() ? fmt::format("Chưa ai bên ta ra {}.", name)
                                         : fmt::format("Ra {} có {}.", name, men);
    // At two against two the answer just tells who is there. At two against three, or with nobody
    // of ours there, Help is asked as well, so a mere question about a road can send somebody to
    // it.
    if (!men.empty() && enemies <= Count(side_, road)) return told;
    return fmt::format("{}{} {}", told, enemies > 0 ? fmt::format(" Địch {} đội.", enemies) : "",
                       Help(speaker, road));
  }

  std::string MenOn(const castle_war::Fighter& speaker, int32_t road) const {
    // Of five men it names three and adds that there are 2 more. Men of other guilds on the same
    // side count, too. An empty text means nobody, on which Posts and WhoIsOn rely.
    constexpr size_t kTold = 3;
    std::vector<std::string> names;
    for (const castle_war::Fighter& fighter : war_.fighters) {
      if (fighter.cell >= 0 && fighter.cell / castle_war::kLane == road &&
          war_.SideOf(fighter.guild) == side_) {
        names.push_back(fighter.id == asker_.id    ? "ngài"
                        : fighter.id == speaker.id ? "tôi"
                                                   : fighter.name);
      }
    }
    const size_t all = names.size();
    names.resize(std::min(all, kTold));
    return fmt::format("{}{}", fmt::join(names, ", "),
                       all > kTold ? fmt::format(" với {} đội nữa", all - kTold) : "");
  }

  // Who is out can't choose another.
  std::string BestRoad() const {
    if (asker_.cell < 0) return Needs();
    const char* own = kRoads[RoadOf(asker_)];
    const int64_t enemies = Count(3 - side_, static_cast<int32_t>(RoadOf(asker_)));
    return enemies > 0
               ? fmt::format("Ngài đang ở {}, ngả ấy có {} đội địch. Cứ thẳng đường mà đánh!", own,
                             enemies)
           : side_ == castle_war::kDefenders
               ? fmt::format("Ngài đang ở {}, lúc này địch chưa ra đó.", own)
               : fmt::format("Ngài đang ở {}, ngả ấy trống địch. Cứ thẳng tới thành mà đánh!", own);
  }

  std::string Sides() const {
    std::vector<std::string> attackers;
    for (const int32_t guild : war_.attackers) attackers.push_back(GuildOf(realm_, guild).Name);
    return fmt::format("Hội {} giữ thành, các hội đánh vào là {}.",
                       GuildOf(realm_, war_.session.OwnerGuildId).Name, fmt::join(attackers, ", "));
  }

  Realm& realm_;
  castle_war::War& war_;
  const castle_war::Fighter& asker_;
  int32_t side_;
};

// --- The war on tiles ---

class TileTalk {
 public:
  TileTalk(Realm& realm, tile_war::War& war, const tile_war::Fighter& asker)
      : realm_(realm), war_(war), asker_(asker) {}

  // Whoever is closest.
  const tile_war::Fighter* Speaker(std::string_view whom) const {
    // Of two who are equally close, the one listed first speaks.
    const tile_war::Fighter* closest = nullptr;
    for (const tile_war::Fighter& fighter : war_.fighters) {
      if (fighter.team != asker_.team || tile_war::War::PlayerOf(realm_, fighter)) continue;
      if (!whom.empty() && fmt::to_string(fighter.id) != whom) continue;
      if (!closest || Steps(fighter.tile) < Steps(closest->tile)) closest = &fighter;
    }
    return closest;
  }

  std::string Answer(const tile_war::Fighter& speaker, const WarQuestion& question) const {
    const std::string place = tile_war::PlaceOf(speaker.tile);
    switch (question.about) {
      case WarQuestion::Road:
      case WarQuestion::Needs:
        return WhatToTake();
      case WarQuestion::Sides:
        return fmt::format("Bên ta đánh với hội {}.",
                           GuildOf(realm_, war_.GuildOf(3 - asker_.team)).Name);
      case WarQuestion::Help:
        // The order of the cases matters: a comrade at most one step away needs no call, and an
        // asker still at his base is told to come out. Only after both is the asker's tile written
        // into the speaker's called_to, which holds a tile here, not a road.
        if (Steps(speaker.tile) <= 1) {
          return Anew(asker_.id,
                      {"Tôi ở ô {}, ngay cạnh ngài đây!", "Có tôi sát bên, ở ô {}. Ta cùng giữ!"},
                      place);
        }
        if (asker_.tile == tile_war::War::BaseOf(asker_.team)) {
          return fmt::format("Tôi ở ô {}, ngài ra đây với tôi!", place);
        }
        war_.Find(speaker.id)->called_to = asker_.tile;
        return Anew(asker_.id,
                    {"Tôi ở ô {}, cách ngài {} ô. Ngài giữ vững, tôi sang ngay!",
                     "Tôi đang từ ô {} sang đây, còn {} ô nữa thôi!"},
                    place, Steps(speaker.tile));
      case WarQuestion::Where:
        return fmt::format("Tôi đang ở ô {}.", place);
      case WarQuestion::Men:
      case WarQuestion::Posts:
        return Score();
    }
    return "";
  }

 private:
  int32_t Steps(int32_t tile) const { return tile_war::Steps(tile, asker_.tile); }
  int64_t Count(int32_t team) const {
    return std::ranges::count(war_.fighters, team, &tile_war::Fighter::team);
  }

  std::string Score() const {
    // Puts the asker's own team first, whichever it is. With 120 for A and 90 for B, a fighter of
    // B hears 90 against 120 and that his team is behind.
    const int32_t merit[] = {war_.map.TeamACongHuan, war_.map.TeamBCongHuan};
    const bool is_first = asker_.team == tile_war::kTeamA;
    const int32_t own = merit[is_first ? 0 : 1], other = merit[is_first ? 1 : 0];
    return fmt::format("Phe ta đang {}: {} chiến công, phe kia {}. Bên ta {} đội, bên địch {}.",
                       own > other   ? "hơn"
                       : own < other ? "kém"
                                     : "ngang ngửa",
                       Grouped(own), Grouped(other), Count(asker_.team), Count(3 - asker_.team));
  }

  // The closest place that brings merit while one holds it.
  std::string WhatToTake() const {
    // Stays at -1 until a tile is found. A tile that nobody holds counts like one of the enemy's,
    // since only those of the asker's own team are left out. Of two equally close the first stays.
    int32_t closest = -1;
    for (const auto& [tile, brief] : war_.map.BriefTiles) {
      if (!tile_war::BringsMerit(tile) || brief.Owner == asker_.team) continue;
      if (closest < 0 || Steps(tile) < Steps(closest)) closest = tile;
    }
    if (closest < 0) return "Chỗ nào quý ta giữ cả rồi, ngài cứ đánh sang phía trại địch.";
    const int32_t kind = RowOf<tables::TileInfo>(closest).Type;
    return fmt::format("Ngài chiếm {} ở ô {} đi, chỗ ấy chưa phải của ta.",
                       NameOf(RowOf<tables::TileTypeInfo>(kind).Name), tile_war::PlaceOf(closest));
  }

  Realm& realm_;
  tile_war::War& war_;
  const tile_war::Fighter& asker_;
};

template <class Talk, class War>
std::optional<Comrade> Ask(Realm& realm, War& war, const Person& asker, const WarQuestion& question,
                           std::string_view whom) {
  // The id must be a number, or stoi throws. Nothing comes back if the asker has no fighter in
  // this war or isn't watching it, nor if no comrade fits whom.
  const auto* self = war.Find(std::stoi(asker.id));
  if (self == nullptr || !war.watchers.contains(asker.id)) return std::nullopt;
  const Talk talk(realm, war, *self);
  const auto* speaker = talk.Speaker(whom);
  if (speaker == nullptr) return std::nullopt;
  return Comrade{fmt::to_string(speaker->id), speaker->name, talk.Answer(*speaker, question)};
}

}  // namespace

std::optional<Comrade> AskComrade(Realm& realm, const Person& asker, const WarQuestion& question,
                                  std::string_view whom) {
  const TileBattle& tiles = asker.player.Battle->Tdc;
  const int64_t now = realm.Clock();
  // The room counts from its first hour up to its second, which is excluded. The size is tested
  // before the hours are read.
  if (tiles.RoomId > 0 && tiles.Time.size() == 2 && tiles.Time[0] <= now && now < tiles.Time[1]) {
    tile_war::War& war = tile_war::War::Of(realm, tiles.RoomId);
    // If nobody answers on the tiles, the same question still goes to the war for the castle, as
    // long as that runs and the asker has a guild.
    if (auto comrade = Ask<TileTalk>(realm, war, asker, question, whom)) return comrade;
  }
  castle_war::War& castle = castle_war::War::Of(realm);
  if (!castle.runs || asker.player.Communication->GuildId <= 0) return std::nullopt;
  return Ask<CastleTalk>(realm, castle, asker, question, whom);
}

}  // namespace realm
