/*
 * Answers chat lines about two wars, the one for the castle Cổ Loa and the one on the tiles of
 * Thanh Đàm. Functions that take a Talk and return a sentence are registered at the end under
 * names in braces, by which replies refer to them. talk.speaker is the one who answers and tells
 * of his own deeds, talk.asker the one who asked. The figures come from a war that runs, from the
 * rankings of the last one, or from the asker's battle state and stock. WarNamed narrows an answer
 * by the words of the line, while WarOf finds the war where the asker fights at the moment.
 */
#include <algorithm>
#include <optional>
#include <tuple>

#include "platform/text/unicode.h"
#include "realm/models/battle.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/player.h"
#include "realm/server/castle_war.h"
#include "realm/server/facts/facts.h"
#include "realm/server/guild_wars.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/tile_war.h"
#include "tables/city.h"
#include "tables/guild.h"

// What both have done in the wars, and what the asker needs in his.
namespace realm {
namespace {

// These serve as names in the replies and as marks of a choice: WarNamed returns one of these two
// pointers, and its callers compare addresses, not letters. A war has to be passed on by these
// constants, since an equal text stored elsewhere would not match.
constexpr const char *kCastle = "Cổ Loa", *kTiles = "Thanh Đàm";

// What he who speaks has earned in the last war, or in the one that runs; none if he wasn't there.
std::optional<int64_t> MeritAtCastle(const Talk& talk) {
  castle_war::War& war = castle_war::War::Of(talk.realm);
  // The id becomes a number only while a war runs; the rankings below are searched by the id as
  // text. A speaker who isn't among the fighters of the running war falls through to the rankings.
  const auto* fighter = war.runs ? war.Find(std::stoi(talk.speaker.id)) : nullptr;
  if (fighter != nullptr) return fighter->peak;
  for (const int32_t list : {castle_war::kBestAttackers, castle_war::kBestDefenders}) {
    const auto& ranking = talk.realm.castle_rankings[list];
    const auto own = std::ranges::find(ranking, talk.speaker.id, &TopRecord::UserId);
    if (own != ranking.end()) return own->Power;
  }
  return {};
}
// Unlike at the castle, only the last rankings are asked here, so what he earns on the tiles in a
// war still running doesn't count yet. The two teams are searched in turn, and none means that he
// is in neither list.
std::optional<int64_t> MeritOnTiles(const Talk& talk) {
  for (const int32_t team : {tile_war::kTeamA, tile_war::kTeamB}) {
    const auto& ranking = tile_war::War::LastRanking(talk.realm, team);
    const auto own = std::ranges::find(ranking, talk.speaker.id, &GMember::UserId);
    if (own != ranking.end()) return own->TileBattleCongHuan;
  }
  return {};
}

// The war that a line names or means; none if it could be either.
const char* WarNamed(const Talk& talk) {
  // Marks and capitals are taken off first, so the words looked for below have to be written plain
  // and small, or they would not be found.
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  const auto holds = [&said](std::string_view words) { return said.find(words) != said.npos; };
  // The tiles are tested first, so a line with both "thanh dam" and "co loa" in it gives kTiles.
  return holds("thanh dam") || holds("voi tran") || holds("ky tuong")                     ? kTiles
         : holds("co loa") || holds("nga tren") || holds("nga giua") || holds("nga duoi") ? kCastle
                                                                                          : nullptr;
}

// Whether he who speaks stood in the last war, on the tiles or for the castle.
std::string InLastWar(const Talk& talk) {
  const char* named = WarNamed(talk);
  // A named war shuts out the other one. With none named the castle comes first, and the tiles are
  // searched only if he has no merit there, so at most one of the two values is set.
  const std::optional<int64_t> castle = named == kTiles ? std::nullopt : MeritAtCastle(talk),
                               tiles =
                                   named == kCastle || castle ? std::nullopt : MeritOnTiles(talk);
  if (!castle && !tiles) {
    return fmt::format("Trận {}vừa rồi tôi không ra, tôi ở nhà giữ thành.",
                       named == nullptr ? "" : fmt::format("{} ", named));
  }
  return fmt::format("Trận {} vừa rồi có tôi đấy, lập được {} chiến công.",
                     castle ? kCastle : kTiles, Grouped(castle ? *castle : *tiles));
}

// To who has helped him there.
std::string HelpInWar(const Talk& talk) {
  const char* named = WarNamed(talk);
  // The same choice as in InLastWar, made beforehand, so that the thanks stand only before a
  // sentence that says he was there. An earned merit of 0 still counts as having been there,
  // because the optional is tested and not the number.
  const bool was_there =
      (named != kTiles && MeritAtCastle(talk)) || (named != kCastle && MeritOnTiles(talk));
  return was_there
             ? "Có chứ ngài! Nhờ có người đỡ mà quân tôi đứng được lâu hơn. " + InLastWar(talk)
             : InLastWar(talk) + " Chắc ngài đỡ cho người khác.";
}

// How the asker stood among those of his side; empty if he wasn't there.
std::string OwnPlaceOnTiles(const Talk& talk) {
  for (const int32_t team : {tile_war::kTeamA, tile_war::kTeamB}) {
    // A copy, because the sorting below must not change the order of the list that the war keeps.
    std::vector<GMember> ranking = tile_war::War::LastRanking(talk.realm, team);
    // The merit is negated to put the highest first; among equals the smaller SortLastUpdate goes
    // ahead, then the smaller TileBattleTitle. The place told is the index plus one, so it is
    // right only after this sort.
    std::ranges::sort(ranking, {}, [](const GMember& one) {  // as its list has them
      return std::tuple(-one.TileBattleCongHuan, one.SortLastUpdate, one.TileBattleTitle);
    });
    const auto own = std::ranges::find(ranking, talk.asker.id, &GMember::UserId);
    if (own == ranking.end()) continue;
    return fmt::format(
        "Trận Thanh Đàm vừa rồi ngài đứng thứ {} trong {} người bên mình, lập {} chiến công.",
        own - ranking.begin() + 1, ranking.size(), Grouped(own->TileBattleCongHuan));
  }
  return "";
}
// Here the place is read straight from the stored order, with no sorting, so it relies on the
// rankings being kept best first. Somebody in both lists would be told of his place among the
// attackers, which are searched first.
std::string OwnPlaceAtCastle(const Talk& talk) {
  using castle_war::kBestAttackers, castle_war::kBestDefenders;
  for (const int32_t list : {kBestAttackers, kBestDefenders}) {
    const auto& ranking = talk.realm.castle_rankings[list];
    const auto own = std::ranges::find(ranking, talk.asker.id, &TopRecord::UserId);
    if (own == ranking.end()) continue;
    return fmt::format("Trận Cổ Loa vừa rồi ngài đứng thứ {} trong {} người {}, lập {} chiến công.",
                       own - ranking.begin() + 1, ranking.size(),
                       list == kBestAttackers ? "đánh thành" : "giữ thành", Grouped(own->Power));
  }
  return "";
}

// The war where he stands now; none if he stands in none.
struct OwnWar {
  // This refers to the battle state inside the asker's player, so an OwnWar is good only as long
  // as that player's Battle stays where it is.
  TileBattle& state;
  // The first is the fighter's peak, told as his deeds; the second is his present merit, which
  // prices are held against.
  int64_t earned, merit;  // some of which he may have spent
  bool on_tiles;
};
std::optional<OwnWar> WarOf(const Talk& talk) {
  const int32_t id = std::stoi(talk.asker.id);
  const int64_t now = talk.realm.Clock();
  Battle& battle = *talk.asker.player.Battle;
  TileBattle& tiles = battle.Tdc;
  // The size is checked before the two times are read. The end is not part of the war: with times
  // 100 and 700 he is in it at 699 and no longer at 700. Even then he must be found among the
  // fighters of the room, or the castle is tried next.
  if (tiles.RoomId > 0 && tiles.Time.size() == 2 && tiles.Time[0] <= now && now < tiles.Time[1]) {
    const auto* own = tile_war::War::Of(talk.realm, tiles.RoomId).Find(id);
    if (own != nullptr) return OwnWar{tiles, own->peak, own->merit, true};
  }
  castle_war::War& castle = castle_war::War::Of(talk.realm);
  const auto* own = castle.runs ? castle.Find(id) : nullptr;
  if (own == nullptr) return {};
  return OwnWar{battle.Coloa, own->peak, own->merit, false};
}

constexpr const char* kGoodsForWar =
    "Vào trận rồi ngài bấm Mua: nên có Sâm trước để hồi sức, rồi tới Cổ vũ ở Cổ Loa hay Giày ở "
    "Thanh Đàm.";

// What helps him there, which he lacks and can pay; elsewhere, what his castle needs.
std::string WhatToBuy(const Talk& talk) {
  const std::optional<OwnWar> war = WarOf(talk);
  static const Phrases kForWar = "trận, cổ loa, thanh đàm";
  // Out of a war, a line that speaks of one gets the general advice, since there is no shop state
  // to look into. This has to come before the next branch, which talks of the castle at home.
  if (!war && HoldsOne(WordsOf(talk.said), kForWar)) return kGoodsForWar;
  if (!war) {
    static const Phrases kGold = "vàng!, tiền vàng, vang day, day vang";
    // Both replies have a name in braces within them, which WithFacts fills in for this talk.
    return WithFacts(talk, HoldsOne(WordsOf(talk.said), kGold)
                               ? "Vàng để xây nhà với nghiên cứu ngài ạ. {first building}"
                               : "{use of jade}");
  }
  // The two arrays must stay of equal length: the choice between them in the loop needs one array
  // type, or the loop would not compile. Their order decides which goods are advised.
  constexpr int32_t kOnTiles[] = {1, 2, 3, 4}, kAtCastle[] = {8, 7, 5, 6};  // the best first
  std::string dear;  // what he lacks and can't pay
  for (const int32_t id : war->on_tiles ? kOnTiles : kAtCastle) {
    const auto& offer = RowOf<tables::TileBattleShopInfo>(id);
    const int32_t bought = war->state.BoughtItems[id];
    // Passes over goods that he still holds, and those of which he has bought as many as allowed.
    // A Max of 0 sets no limit: with Max 3 and 3 bought it is skipped, with Max 0 and 3 bought it
    // is not.
    if (war->state.Items[offer.Reward[1]] > 0 || (offer.Max > 0 && bought >= offer.Max)) continue;
    // The price is asked for one more piece after those already bought, because it climbs with
    // their number.
    const int32_t price = PriceInWar(offer.NeedResQuantity, bought, 1);
    const int64_t* stock = Stock(talk.asker.player, offer.NeedResType);
    const std::string told =
        fmt::format("{}, giá {} {}", offer.Name, Grouped(price),
                    text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(offer.NeedResType).Name)));
    // No stock for the resource means that it is paid with the merit of this war, so war->merit is
    // compared instead. The first one that he can pay ends the search.
    if ((stock == nullptr ? war->merit : *stock) >= price) {
      return fmt::format("Ngài bấm Mua mà lấy {}. {}", told, NameOf(offer.Des));
    }
    // Only the first is kept, which is the best of those too dear for him, as the ids are ordered
    // from the best.
    if (dear.empty()) dear = told;
  }
  return dear.empty()
             ? "Đồ dùng trong trận thì món nào ngài cũng đang có, dùng hết hãy mua."
             : fmt::format("Ngài đang thiếu {}, mà giờ chưa đủ trả. Đánh thêm trận đã.", dear);
}

// Also while he only speaks of one.
std::string WhatToBuyForWar(const Talk& talk) {
  // Once WarOf has found a war, WhatToBuy goes straight to the goods of the shop; its replies for
  // peace are not reached from here.
  return WarOf(talk) ? WhatToBuy(talk) : kGoodsForWar;
}

// Of those that he names, or of all, what the first one costs in each war.
std::string PricesInWar(const Talk& talk) {
  const std::vector<Word> said = WordsOf(talk.said);
  std::vector<std::string> told;
  for (const tables::TileBattleShopInfo& offer : tables::TileBattleShopInfo::mapInfo) {
    const std::string name(offer.Name);
    const std::vector<Word> words = WordsOf(name);
    // One word of the name is enough. Words of at most two in size, and "ngoc", are left out as
    // too weak to tell one offer from another.
    const bool is_named = std::ranges::any_of(words, [&](const Word& one) {
      return one.written.size() > 2 && one.plain != "ngoc" &&
             std::ranges::any_of(said, [&](const Word& each) { return IsHeardAs(each, one); });
    });
    if (!is_named) continue;
    // Nothing bought and one piece wanted, so this is the price of the first one for anybody,
    // whatever the asker has bought.
    told.push_back(
        fmt::format("{} {} {}", name, Grouped(PriceInWar(offer.NeedResQuantity, 0, 1)),
                    text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(offer.NeedResType).Name))));
  }
  return told.empty()
             ? "Trả bằng vàng, lương hay chiến công."
             : fmt::format("Giá món đầu: {}, mua thêm thì đắt dần.", fmt::join(told, ", "));
}

// What he has left to spend, while he fights.
std::string MeritInHand(const Talk& talk) {
  const std::optional<OwnWar> war = WarOf(talk);
  return war ? fmt::format("Ngài đang có {}.", Grouped(war->merit)) : "";
}

// In the war that he names, or wherever he was.
std::string OwnPlaceInWar(const Talk& talk) {
  // While he fights, his merit so far is told and the ranking is left to the button, since the
  // lists below are of wars that are over.
  if (const std::optional<OwnWar> war = WarOf(talk)) {
    return fmt::format("Trận này ngài lập được {} chiến công rồi, bấm Hạng là thấy mình đứng đâu.",
                       Grouped(war->earned));
  }
  const char* named = WarNamed(talk);
  const bool castle = named == kCastle, tiles = named == kTiles;
  // A named war blanks the other one's sentence; with none named both are asked, the castle first.
  std::vector<std::string> told = {tiles ? "" : OwnPlaceAtCastle(talk),
                                   castle ? "" : OwnPlaceOnTiles(talk)};
  // The empty sentences have to go before the test below, or the reply for somebody in no list
  // would not be reached.
  std::erase(told, "");
  if (told.empty()) {
    told.emplace_back(castle  ? "Trận Cổ Loa vừa rồi không có tên ngài."
                      : tiles ? "Trận Thanh Đàm vừa rồi không có tên ngài."
                              : "Cổ Loa với Thanh Đàm, trận vừa rồi đều không có tên ngài.");
  }
  return fmt::format("{} Ngài vào Thi tài, mở trận ấy, bấm Trận trước là thấy cả bảng.",
                     fmt::join(told, " "));
}

// Who earned the most in the last war for the castle.
std::string BestInLastWar(const Talk& talk) {
  if (WarNamed(talk) == kTiles) return "";
  std::vector<std::string> told;
  // The first pair is spelled out so that the type of the list can be deduced; the second one in
  // bare braces takes that type.
  for (const auto& [list, side] : {std::pair(castle_war::kBestDefenders, "bên giữ thành"),
                                   {castle_war::kBestAttackers, "bên đánh thành"}}) {
    const auto& ranking = talk.realm.castle_rankings[list];
    // A side without a ranking is left out, and front() may not be called on an empty list. Taking
    // the front as the best relies on the list being kept best first.
    if (ranking.empty()) continue;
    const TopRecord& best = ranking.front();
    told.push_back(fmt::format("{} là {}, {} chiến công", side,
                               best.UserId == talk.asker.id ? "ngài" : best.UserName,
                               Grouped(best.Power)));
  }
  return told.empty() ? ""
                      : fmt::format("Trận Cổ Loa vừa rồi giỏi nhất {}.", fmt::join(told, "; "));
}

// Of those that he names, or of all.
std::string WhenToUseGoods(const Talk& talk) {
  constexpr std::pair<std::string_view, std::string_view> kGoods[] = {
      {"sâm", "Sâm dùng lúc sinh lực vơi nửa, hồi ngay."},
      {"bảo hộ", "Bảo hộ dùng cho đội mình sát lúc chạm địch."},
      {"xạ tiễn", "Xạ tiễn bắn đội địch mà quân mình sắp gặp."},
      {"cổ vũ",
       "Cổ vũ lợi nhất lúc sắp gặp đội mạnh: từ trận kế tiếp, nhiệt huyết lên 150 trong 60 giây."}};
  const std::vector<Word> said = WordsOf(talk.said);
  std::vector<std::string_view> named, all;
  for (const auto& [name, use] : kGoods) {
    // Gathered in the same pass as the named ones, so that a line naming no goods still gets the
    // uses of them all, in the order of the table.
    all.push_back(use);
    if (Holds(said, name)) named.push_back(use);
  }
  return fmt::format("{}", fmt::join(named.empty() ? all : named, " "));
}

// Where those stand that he names: every field has them in the same places.
std::string PlacesOnTiles(const Talk& talk) {
  const std::vector<Word> said = WordsOf(talk.said);
  std::vector<std::string> told;
  for (const tables::TileTypeInfo& kind : tables::TileTypeInfo::mapInfo) {
    const std::string name = NameOf(kind.Name);
    // A kind without a name is skipped, as nobody can ask for it. For each kind that he does name,
    // the whole table of tiles is gone through.
    if (name.empty() || !Holds(said, name)) continue;
    std::vector<std::string> places;
    for (const tables::TileInfo& tile : tables::TileInfo::mapInfo) {
      if (tile.Type == kind.id) places.push_back(tile_war::PlaceOf(tile.id));
    }
    told.push_back(fmt::format("{} ở ô {}", name, fmt::join(places, " với ")));
  }
  return told.empty() ? "Ngài nhìn số trên mép bản đồ: hàng là chữ, cột là số."
                      : fmt::format("Ở Thanh Đàm thì {}.", fmt::join(told, ", "));
}

// Runs when the program starts, for its effect: the constant only gives the call a place. A key
// must match the name in the replies to the letter, braces included.
const bool kFacts = RegisterFacts({{"{best in the last war}", BestInLastWar},
                                   {"{help in war}", HelpInWar},
                                   {"{in the last war}", InLastWar},
                                   {"{merit in hand}", MeritInHand},
                                   {"{own place in war}", OwnPlaceInWar},
                                   {"{prices in war}", PricesInWar},
                                   {"{places on the tiles}", PlacesOnTiles},
                                   {"{what to buy}", WhatToBuy},
                                   {"{what to buy for war}", WhatToBuyForWar},
                                   {"{when to use goods}", WhenToUseGoods}});

}  // namespace
}  // namespace realm
