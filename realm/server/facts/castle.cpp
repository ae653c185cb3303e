/*
 * Tells the asker how his castle stands and what to do next, from buildings, stores and income to
 * studies, ranks and gifts. A fact is a function from a Talk to a sentence, entered by key in the
 * table at the end, and the templates make several facts of one function by fixing a building, a
 * resource or an adviser. Some facts word the player's data here, others hand it to the advice
 * functions with the clock or the listeners' limits added. StoresBefore() tells from who is
 * listening whether his stores may be named; where it says Kept, general advice takes the place of
 * amounts.
 */
#include <algorithm>
#include <utility>

#include "data/rules/buildings.h"
#include "data/rules/capacities.h"
#include "data/rules/production.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "models/events.h"
#include "platform/text/unicode.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/player.h"
#include "realm/server/advice.h"
#include "realm/server/facts/facts.h"
#include "realm/server/facts/soldiers.h"
#include "realm/server/figures.h"
#include "realm/server/hearing.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "realm/server/tournament.h"
#include "tables/city.h"
#include "tables/events.h"
#include "tables/rules.h"

// How far the asker's castle is, and what helps it on.
namespace realm {
namespace {

// The building is a template argument so that each instance has the plain signature of a fact and
// can stand in the table without a lambda. A building at level 0 is left to Standing() to explain.
template <int32_t building>
std::string Stands(const Talk& talk) {
  const int32_t level = LevelOf(talk.asker.player, building);
  return level > 0 ? fmt::format("Nhà ấy của ngài đang cấp {}, nâng lên thì được nhiều hơn.", level)
                   : Standing(talk.asker.player, building);
}

// The resource is fixed in the same way, while who is listening is still looked up for each talk.
template <int32_t resource>
std::string Supply(const Talk& talk) {
  return advice::Supply(talk.asker.player, resource, StoresBefore(talk.speaker.hearers));
}

// What he has of them, and who sends more, before he can build where they are made: who asks when
// that opens needn't wait.
template <int32_t building, int32_t resource>
std::string HeldBefore(const Talk& talk) {
  Player& player = talk.asker.player;
  const int64_t* own = Stock(player, resource);
  // An empty answer is a result that callers count on: Elephants() tests for it. It comes back for
  // a resource without a stock, and as soon as the building stands, since its own facts serve from
  // then on.
  if (own == nullptr || LevelOf(player, building) > 0) return "";
  const auto& all = tables::SoldierInfo::mapInfo;
  // Finds the first kind of soldier that is armed with this resource. The villages' share is
  // mentioned only if the player has trained that kind, so a resource that arms nobody gets no
  // such promise.
  const auto armed = std::ranges::find(all, resource, &tables::SoldierInfo::MaterialType);
  const bool recruits = armed != all.end() && TrainedTo(player, armed->id) > 0;
  const std::string name = text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(resource).Name));
  std::vector<std::string> told;
  // The amount is told only to listeners who may hear it, and a store of 0 is passed over in
  // silence. The sentences about the villages don't depend on either.
  if (*own > 0 && StoresBefore(talk.speaker.hearers) == advice::Stores::Told) {
    told.push_back(fmt::format("Kho ngài đang có {} {} để tuyển quân.", Grouped(*own), name));
  }
  if (recruits) {
    told.push_back(fmt::format("Hết {} thì ít lâu các làng lại góp, đủ tuyển một toán nhỏ.", name));
    told.push_back(Supply<resource>(talk));
  }
  // With nothing gathered the join gives an empty string, the same answer as the early return
  // above.
  return fmt::format("{}", fmt::join(told, " "));
}

// The one furthest behind of those that make an army stronger, if he can raise it now.
std::string BuildingForArmy(const Player& player) {
  namespace building = DataHelper::building;
  constexpr std::pair<int32_t, const char*> kUses[] = {
      {building::kLab, "học luyện quân ở đấy thì lính lên cấp"},
      {building::kBarracks, "nhà ấy cao thì chứa được đông quân hơn"},
      {building::kTrainingGround, "nhà ấy cao thì có thêm dân binh mà tuyển"}};
  const int32_t palace = LevelOf(player, building::kHeadquarters);
  // A building can rise if the palace is high enough to allow it, its level is still below the
  // palace's, and it isn't being raised already. One that is missing from Buildings counts as not
  // being raised, so it may be proposed for a first building. What it costs isn't looked at.
  const auto can_rise = [&](int32_t id) {
    const auto own = player.Castle->Buildings.find(id);
    return RowOf<tables::BuildingInfo>(id).RequireHQLevel <= palace &&
           LevelOf(player, id) < palace &&
           (own == player.Castle->Buildings.end() || own->second.UpgradingLevel == 0);
  };
  const std::pair<int32_t, const char*>* first = nullptr;
  for (const auto& use : kUses) {
    // Strictly lower, so that among equals the earlier in kUses wins. With the palace at 5, the
    // lab at 3 and the other two at 2, the barracks are chosen; if these are being raised already,
    // it is the training ground.
    const bool is_behind =
        first == nullptr || LevelOf(player, use.first) < LevelOf(player, first->first);
    if (can_rise(use.first) && is_behind) first = &use;
  }
  // Nothing can rise: the empty string lets FirstBuilding() go on to its general advice.
  if (first == nullptr) return "";
  const int32_t level = LevelOf(player, first->first);
  return fmt::format("Muốn quân mạnh thì {} {} trước{}: {}.", level == 0 ? "dựng" : "nâng",
                     NameOf(RowOf<tables::BuildingInfo>(first->first).Name),
                     level == 0 ? "" : fmt::format(", đang cấp {}", level), first->second);
}

// Of two between which he can't choose, one of them. Who asks what to do hears what his castle
// shows.
// The two that he names on both sides of a word; 0 for none.
std::pair<int32_t, int32_t> BuildingsAround(std::string_view said, std::string_view word) {
  // said must come in small letters and without marks, as the names are brought to that form
  // before they are compared. Only the first occurrence of the word divides the sentence.
  const size_t choice = said.find(word);
  if (choice == said.npos) return {};
  // Pairs compare by position first. before starts at the lowest pair and grows towards the word,
  // after starts past any real position and shrinks towards it, so the names nearest to the word
  // on either side remain. In "nha kho hay doanh trai" the word " hay " is at 7, and names found
  // at 0 and 12 would be the two.
  std::pair<size_t, int32_t> before, after{said.npos, 0};  // where it is named
  for (const tables::BuildingInfo& one : tables::BuildingInfo::mapInfo) {
    const std::string name = text::WithoutMarks(InSmallLetters(NameOf(one.Name)));
    if (const size_t at = said.rfind(name, choice); at != said.npos) {
      before = std::max(before, std::pair(at, one.id));
    }
    // A name that isn't found gives npos with a positive id, which is greater than the starting
    // pair, so it can't displace it.
    after = std::min(after, std::pair(said.find(name, choice), one.id));
  }
  // An id of 0 on either side means that no building was named there; the caller needs both.
  return {before.second, after.first == said.npos ? 0 : after.second};
}

std::string FirstBuilding(const Talk& talk) {
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  // The tests run from the most definite question to the vaguest, and the first that fits answers.
  // Here he asks what to do at all, so he gets a task and no building.
  if (said.find("lam gi") != std::string::npos) {
    return advice::NextTask(talk.asker.player);
  }
  // The spaces around the words keep them from matching inside longer ones. A word without a
  // building on both sides is passed over and the next is tried.
  for (const std::string_view word : {" hay ", " voi ", " va "}) {
    const auto [one, other] = BuildingsAround(said, word);
    if (one > 0 && other > 0) return advice::OneOf(talk.asker.player, one, other);
  }
  static const Phrases kToFight = "đánh!, xuất chinh, quân!, lính!, ra trận, mạnh";
  // A sentence with " hay " still offers a choice, even if its two sides weren't known as
  // buildings, so talk of fighting doesn't turn it into a question about the army.
  if (said.find(" hay ") == said.npos && HoldsOne(WordsOf(talk.said), kToFight)) {
    if (std::string building = BuildingForArmy(talk.asker.player); !building.empty())
      return building;
  }
  return advice::NextBuilding(talk.asker.player, StoresBefore(talk.speaker.hearers));
}

// Why there isn't more of what he names: its store may be full.
std::string StandingStill(const Talk& talk) {
  const Game& own = *talk.asker.player.Game;
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  // Looking without marks also finds the word when it was typed without them. Whatever doesn't
  // name gold is answered as a question about food.
  const bool is_gold = said.find("vang") != said.npos;
  // His stores may not be told before these listeners, so the answer covers both cases, full and
  // not full, and doesn't give away which is his.
  if (StoresBefore(talk.speaker.hearers) == advice::Stores::Kept) {
    return "Kho đầy thì nâng Nhà kho, hoặc tiêu bớt vào xây dựng kẻo phí. Chưa đầy thì thêm người "
           "làm ở Đồng ruộng với Phường nghề.";
  }
  const bool is_full = is_gold ? own.Resource.Gold >= own.MaxResource.Gold
                               : own.Resource.Food >= own.MaxResource.Food;
  const char* name = is_gold ? "vàng" : "lương";
  return is_full ? fmt::format(
                       "Kho {} của ngài đầy rồi nên không tăng nữa: ngài nâng Nhà kho, hoặc "
                       "tiêu bớt vào xây dựng kẻo phí.",
                       name)
                 : fmt::format(
                       "Kho {} của ngài chưa đầy nên vẫn tăng dần. Muốn nhanh hơn thì nâng "
                       "{}, cho đủ người làm.",
                       name, is_gold ? "Phường nghề" : "Đồng ruộng");
}

std::string AtWork(const Talk& talk) {
  const Castle& castle = *talk.asker.player.Castle;
  std::vector<std::string> works;
  for (const auto& [id, building] : castle.Buildings) {
    // A level of 0 here means that nobody is working on the building; otherwise it is the level
    // being built.
    if (building.UpgradingLevel == 0) continue;
    works.push_back(fmt::format("{} lên cấp {}, tới {} thì xong",
                                NameOf(RowOf<tables::BuildingInfo>(id).Name),
                                building.UpgradingLevel, HourOf(building.FinishedUpgradeAt)));
  }
  // std::ssize is signed, so more works than slots give a negative number and not a huge one, and
  // the test for idle builders below still holds. Two slots and one work leave 1 idle.
  const auto idle = castle.NumUpgradeSlot - std::ssize(works);
  // With all builders idle the useful answer is what to build, so the same talk goes on to
  // FirstBuilding(), which reads his words again.
  if (works.empty()) return "Thợ của ngài đang rảnh cả. " + FirstBuilding(talk);
  return fmt::format("Thợ của ngài đang làm {}.{}", fmt::join(works, "; "),
                     idle > 0 ? fmt::format(" Còn {} đội thợ rảnh.", idle) : "");
}

std::string Haste(const Talk& talk) {
  // What lies in his stores is kept from these listeners, so both ways of hurrying are named
  // without saying which he has.
  if (StoresBefore(talk.speaker.hearers) == advice::Stores::Kept) {
    return "Trong Kho đồ có nén nhang hay đồng hồ thì dùng được cả, không thì trả ngọc.";
  }
  const std::string haste = advice::Haste(talk.asker.player);
  return haste.empty() ? "Kho đồ của ngài không còn nén nhang nào, dùng ngọc cũng xong."
                       : fmt::format("Kho đồ của ngài còn {}, dùng được cả.", haste);
}

std::string HiddenStore(const Talk& talk) {
  const int32_t level = LevelOf(talk.asker.player, DataHelper::building::kHiddenWarehouse);
  if (level == 0) return Standing(talk.asker.player, DataHelper::building::kHiddenWarehouse);
  // The capacity is worked out from a model of the player at this moment, not read from a field.
  // The one total is told for gold and, as "the same again", for food.
  const Figures figures(talk.asker.player, talk.realm.Clock());
  return fmt::format("Kho ngầm của ngài cấp {}, giữ được {} vàng với chừng ấy lương.", level,
                     Grouped(DataHelper::CapacityOf(DataHelper::Capacity::HiddenWarehouseSafe,
                                                    figures.model.Castle(), figures.model)
                                 .total));
}

std::string Contentment(const Talk& talk) {
  return fmt::format("Lòng dân của ngài đang là {}.", talk.asker.player.Castle->Popularity);
}

std::string People(const Talk& talk) {
  const Player& player = talk.asker.player;
  return fmt::format("Thành ngài có {} dân, {} người đang rảnh.", Grouped(player.Castle->Pop),
                     Grouped(player.Castle->FreePop));
}

std::string Privileges(const Talk& talk) {
  constexpr int64_t kDay = 86400;
  const Vip& own = talk.asker.player.Game->Vip;
  const int64_t left = own.ExpireAt - talk.realm.Clock();
  // Both tests are needed: a level may still be there after its time has run out. With 180000
  // seconds left it tells 2 days and 7200 / 3600 = 2 hours.
  return own.Level > 0 && left > 0 ? fmt::format("Ngài đang có VIP {}, còn {} ngày {} giờ.",
                                                 own.Level, left / kDay, left % kDay / 3600)
                                   : "Ngài chưa có VIP.";
}

// What his army for attacks is worth.
std::string OwnPower(const Talk& talk) {
  const Player& player = talk.asker.player;
  return fmt::format("Đạo quân đánh của ngài có lực chiến {}.",
                     Grouped(tournament::PowerOf(player, AtFullStrength(player))));
}

// What his fields and workshops bring, as the upper edge of the screen has it.
std::string Income(const Talk& talk) {
  // One model serves both figures, so gold and food are reckoned for the same moment.
  const Figures figures(talk.asker.player, talk.realm.Clock());
  const PlayerModel& model = figures.model;
  const auto made = [&model](DataHelper::Good good) {
    return Grouped(DataHelper::PerHour(good, model.Castle(), model));
  };
  return fmt::format(
      "Mỗi giờ thành ngài làm ra {} vàng, {} lương. Muốn nhiều hơn thì nâng Phường nghề với Đồng "
      "ruộng, cho đủ người làm.",
      made(DataHelper::Good::Gold), made(DataHelper::Good::Food));
}

// The festivals that are open to him.
std::string Festivals(const Talk& talk) {
  constexpr int32_t kGathering = 14, kGoldenHours = 15, kSealFair = 16, kBlossoms = 17,
                    kHeroes = 38;
  const Activity& own = *talk.asker.player.Activity;
  std::vector<std::string> open;
  // The festivals show in three ways whether they are open: by an entry in Events, by not being
  // hidden, or by an id above 0. The first entry spells out std::pair because the type of the list
  // is deduced from it; the braced ones take that type. The answer keeps this order.
  for (const auto& [id, is_open] : {std::pair(kGathering, own.Events.contains(kGathering)),
                                    {kGoldenHours, own.Events.contains(kGoldenHours)},
                                    {kSealFair, !own.EventEnhanceSeal.Hide},
                                    {kBlossoms, !own.EventApricotBlossom.Hide},
                                    {kHeroes, own.EventAnhHungHoiTu.Id > 0}}) {
    if (is_open) open.push_back(NameOf(RowOf<tables::EventInfo>(id).Name));
  }
  return open.empty() ? "Ngày hội thì chưa có cái nào mở cho ngài. Quà mỗi ngày ở Quà, mép phải."
                      : fmt::format("Lễ hội, mép phải, đang có: {}. Chấm đỏ là có cái để nhận.",
                                    fmt::join(open, ", "));
}

// As the pages of the gifts show them: one of the week, and one of a newcomer's first seven days.
std::string TomorrowsGifts(const Talk& talk) {
  constexpr int32_t kSevenDays = 2, kWeek = 3;
  using models::Event7Days, models::EventWeek;
  const Player& player = talk.asker.player;
  std::vector<std::string> gifts;
  const auto add = [&](int32_t event, ptrdiff_t day) {
    const auto& info = RowOf<tables::EventInfo>(event);
    // day counts from 0. The remainder keeps it within the table, so a day past the end starts
    // again: with 7 rewards, day 7 gives the first. The row must have at least one reward, or the
    // remainder has no meaning.
    const int32_t gift = info.Rewards[static_cast<size_t>(day) % info.Rewards.size()];
    gifts.push_back(
        fmt::format("mục {} có {}", NameOf(info.Name),
                    GoodsOf(Promised(player, RowOf<tables::EventRewardInfo>(gift).Reward))));
  };
  const auto& events = player.Activity->Events;
  if (const auto seven = events.find(kSevenDays); seven != events.end()) {
    const auto first = seven->second.begin() + Event7Days::KEY_DAY_1;
    // The first day still marked 0 is the one to come. Marks of 1, 1, 0 put it 2 past the start,
    // which is the index of the third reward. When no 0 is left this event is passed over.
    const auto next = std::find(first, seven->second.end(), 0);
    if (next != seven->second.end()) add(kSevenDays, next - first);
  }
  if (const auto week = events.find(kWeek); week != events.end()) {
    // The stored day plus one is tomorrow; past the last reward it wraps round in add().
    add(kWeek, week->second[EventWeek::KEY_DAY_OF_WEEK] + 1);
  }
  return fmt::format("Qua nửa đêm ngài mở Quà ở mép phải: {}.", fmt::join(gifts, ", "));
}

std::string OwnStock(const Talk& talk) {
  const Game& own = *talk.asker.player.Game;
  // Amounts are spoken only where they may be heard; others are told where to look for themselves.
  return StoresBefore(talk.speaker.hearers) == advice::Stores::Kept
             ? "Kho của ngài có gì thì ghi ở mép trên màn hình. Ở đây đông người, tôi không nói to."
             : fmt::format("Kho ngài đang có {} ngọc, {} vàng, {} lương.", Grouped(own.Cash),
                           Grouped(own.Resource.Gold), Grouped(own.Resource.Food));
}

// In the campaign, by his turns.
std::string BattlesLeft(const Talk& talk) {
  // The turns that one battle takes. 37 turns are enough for 37 / 10 = 3 battles, and below 10 he
  // is told to wait, so the answer never offers 0 battles.
  constexpr int64_t kPrice = 10;
  const int64_t turns = turns::RealTurns(Figures(talk.asker.player, talk.realm.Clock()).model);
  return turns < kPrice
             ? fmt::format("Ngài còn {} lượt hành quân, đợi hồi thêm rồi đánh.", turns)
             : fmt::format("Ngài còn {} lượt hành quân, đủ đánh {} trận.", turns, turns / kPrice);
}

std::string OwnTurns(const Talk& talk) {
  const int64_t now = talk.realm.Clock();
  const Figures figures(talk.asker.player, now);
  const int64_t own = turns::RealTurns(figures.model);
  // Left without a full stop on purpose: either the stop follows or, below the most that refills,
  // the time until it is reached.
  const std::string told = fmt::format("{} Cứ ba phút hồi một lượt", BattlesLeft(talk));
  // HeldAt() gives a moment, so now is taken off to get a duration. It has to be the same now as
  // the figures were built with, or the two wouldn't match.
  return own >= turns::kMost
             ? told + "."
             : fmt::format("{}: {} nữa là đủ {}.", told,
                           Lasting(turns::HeldAt(turns::kMost, figures.model) - now), turns::kMost);
}

std::string Season(const Talk& talk) {
  constexpr const char* kSeasons[] = {"xuân", "hạ", "thu", "đông"};
  const Game& game = *talk.asker.player.Game;
  // The season counts from 1 and the array from 0. The clamp keeps a number out of range from
  // reading past the array: 3 gives "thu", 0 would give "xuân" and 7 "đông".
  return fmt::format("Đang mùa {}, tới {} thì sang mùa.",
                     kSeasons[static_cast<size_t>(std::clamp(game.Season, 1, 4) - 1)],
                     HourOf(game.NextSeasonAt));
}

// Of the level that he names, or of the next one.
std::string OpenedByPalace(const Talk& talk) {
  const std::vector<Word> words = WordsOf(talk.said);
  int32_t level = LevelOf(talk.asker.player, DataHelper::building::kHeadquarters) + 1;
  for (const Word& word : words) {
    // std::atoi gives 0 for a word that doesn't begin with a number, so such words leave the level
    // alone. Of several numbers the last one counts, and without any the next level of the palace
    // stands.
    if (const int32_t named = std::atoi(word.plain.c_str()); named > 0) level = named;
  }
  std::vector<std::string> opened;
  for (const tables::BuildingInfo& one : tables::BuildingInfo::mapInfo) {
    // Equality is meant: only what opens at this very level is listed, not what lower ones have
    // opened already.
    if (one.RequireHQLevel == level) opened.push_back(NameOf(one.Name));
  }
  return opened.empty()
             ? fmt::format("Tướng phủ cấp {} không thêm nhà mới, chỉ cho nhà khác lên cao hơn.",
                           level)
             : fmt::format("Tướng phủ cấp {} thì dựng được {}, nhà khác cũng lên cao hơn.", level,
                           fmt::join(opened, ", "));
}

std::string HighestRank(const Talk&) {
  const tables::WarlordTitleInfo* highest = nullptr;
  // Takes the last row, so the table must run from the lowest rank to the highest and have at
  // least one row, as highest is dereferenced below.
  for (const tables::WarlordTitleInfo& rank : tables::WarlordTitleInfo::mapInfo) highest = &rank;
  return fmt::format("Cao nhất là cấp {}, chức {}, cần {} uy danh.", highest->id,
                     NameOf(highest->Name), Grouped(highest->NeedGlory));
}

// Of the rank that he names, by its number or by what it opens, or of his next.
std::string Rank(const Talk& talk) {
  constexpr std::string_view kLevel = "cap ";
  const std::string said = text::WithoutMarks(InSmallLetters(talk.said));
  int32_t named = 0;
  // Goes through all places where a level is named. Moving past the match makes sure that the
  // search ends, and leaves at on the number itself. A number with no row in the table is ignored,
  // and the last valid one wins: "cap 3 len cap 5" gives 5.
  for (size_t at = 0; (at = said.find(kLevel, at)) != said.npos;) {
    at += kLevel.size();
    const int32_t level = std::atoi(said.c_str() + at);
    if (tables::WarlordTitleInfo::mapInfo.Find(level) != nullptr) named = level;
  }
  for (const tables::WarlordTitleInfo& rank : tables::WarlordTitleInfo::mapInfo) {
    for (const int32_t id : rank.UnlockFeature) {
      const std::string opened = NameOf(tables::TitleUnlockInfo::mapInfo.OrUnknown(id).Name);
      const bool is_named = said.find(text::WithoutMarks(InSmallLetters(opened))) != said.npos;
      // What a rank opens is considered only when no number was found, and the first rank whose
      // feature he names is kept.
      if (named == 0 && is_named) named = rank.id;
    }
  }
  // Without a rank named, or with one still ahead of him, the adviser answers and gets 0 or that
  // rank. His present rank counts as passed.
  if (named == 0 || named > talk.asker.player.Game->Level) {
    return advice::NextRank(talk.asker.player, named);
  }
  return fmt::format("Cấp {} cần {} uy danh, ngài qua rồi{}.", named,
                     Grouped(RowOf<tables::WarlordTitleInfo>(named).NeedGlory),
                     advice::OpenedBy(named));
}

std::string Recruiting(const Talk& talk) {
  constexpr int32_t kBarracks = DataHelper::building::kBarracks;
  return LevelOf(talk.asker.player, kBarracks) > 0 ? "Ngài vào Doanh trại mà tuyển: thiếu binh khí "
                                                     "hay dân binh thì trong ấy ghi rõ. Loại "
                                                     "nào còn khóa thì học ở Viện nghiên cứu trước."
                                                   : "Quân tuyển ở Doanh trại, mà ngài chưa có. " +
                                                         Standing(talk.asker.player, kBarracks);
}

// The village lends some to who has none of his own.
std::string Elephants(const Talk& talk) {
  constexpr int32_t kStable = DataHelper::building::kElephantFactory;
  const std::string own = Stands<kStable>(talk);
  if (LevelOf(talk.asker.player, kStable) > 0) {
    return own + " Có voi thì tuyển tượng binh ở Doanh trại.";
  }
  // The stable isn't built at this point, so an empty answer means that there is nothing to tell
  // of elephants in store and none to expect from the villages. Only then is he pointed to the
  // study; the text of the answer itself isn't used.
  if (HeldBefore<kStable, resource::kElephants>(talk).empty()) {
    return own + " Học Tượng binh ở Viện nghiên cứu thì làng cũng góp cho ít voi.";
  }
  // The added part is a key and not finished words, so the sentence has to go through WithFacts()
  // before it is told.
  return WithFacts(talk, own + " {lesson of elephants}");
}

// What is studied, and what to study next: full stores let one think of the army.
std::string Studies(const Talk& talk) {
  constexpr int32_t kLab = DataHelper::building::kLab;
  const Player& player = talk.asker.player;
  if (LevelOf(player, kLab) == 0) {
    return "Học thì ở Viện nghiên cứu, mà ngài chưa có. " + Standing(player, kLab);
  }
  std::vector<std::string> works;
  for (const auto& [study, end] : player.Activity->Researching) {
    // What is being studied is known by its own id, while the name belongs to the cell that lists
    // this id among its children. A study that no cell lists is left out of the answer.
    const auto cell = std::ranges::find_if(
        tables::ResearchPosInfo::mapInfo, [&study](const tables::ResearchPosInfo& one) {
          return std::ranges::find(one.Child, study) != one.Child.end();
        });
    if (cell == tables::ResearchPosInfo::mapInfo.end()) continue;
    works.push_back(fmt::format("{}, tới {} thì xong", NameOf(cell->Name), HourOf(end)));
  }
  const std::string now =
      works.empty() ? "Viện nghiên cứu đang rảnh. "
                    : fmt::format("Viện nghiên cứu đang học {}. ", fmt::join(works, "; "));
  if (StoresBefore(talk.speaker.hearers) == advice::Stores::Kept) {
    return now + "Kho còn vơi thì học Nông thương trước, kho đầy rồi thì học Quân sự.";
  }
  const Game& own = *player.Game;
  // Rich means both stores at least half full. Doubling the amount avoids the rounding of a
  // division: 600 of 1000 passes as 1200, but 400 of 1000 in the other store is enough to advise
  // farming and trade first.
  const bool is_rich = 2 * own.Resource.Gold >= own.MaxResource.Gold &&
                       2 * own.Resource.Food >= own.MaxResource.Food;
  return now + (is_rich ? "Kho ngài đang khá, nên học Quân sự: loại quân mình hay dùng trước."
                        : "Kho ngài còn vơi, nên học Nông thương trước.");
}

// Builders first. Ten invitations bring somebody new as long as there is anybody.
std::string UseOfJade(const Talk& talk) {
  constexpr int32_t kTenGreat = 6;  // as the prices are numbered
  const Player& player = talk.asker.player;
  // Jade goes to a second team of builders before anything else, so the rest of the function may
  // say that he has one.
  if (player.Castle->NumUpgradeSlot < 2) return advice::Builders(player);
  // at() throws when the price is missing, so the player's prices must hold this entry.
  const int32_t price = player.Price->Prices.at(kTenGreat);
  const bool can_pay = player.Game->Cash >= price;
  // One pattern serves both cases: who can pay is told the price and what to do with the rest, who
  // can't is told to save for it.
  return fmt::format(
      "Đội thợ thứ hai thì ngài có rồi. {} {} ngọc: còn người chưa theo ngài là chắc có một tướng "
      "mới.{}",
      can_pay ? "Cầu hiền mười lần giá" : "Ngài để dành mà Cầu hiền mười lần, giá", price,
      can_pay ? " Ngọc còn dư thì ngài rình Giá hời ở Chợ." : "");
}

std::string Tea(const Talk&) {
  constexpr int32_t kTea = 15;
  return SoldAt(kTea);
}

std::string WaitingShields(const Talk& talk) {
  return advice::WaitingGift(talk.asker.player, resource::kShields);
}

// This and the next two can't go through the Advice template, since their advisers want the
// listeners, the clock or both besides the player.
std::string Growth(const Talk& talk) {
  return advice::Growth(talk.asker.player, StoresBefore(talk.speaker.hearers));
}

std::string HeldUp(const Talk& talk) {
  return advice::HeldUp(talk.asker.player, talk.realm.Clock(), StoresBefore(talk.speaker.hearers));
}

std::string Chances(const Talk& talk) {
  return advice::Chances(talk.asker.player, talk.realm.Clock());
}

// Makes a fact of an adviser that needs nothing but the player. The function is a template
// argument, so each instance is an ordinary function that the table can hold.
template <std::string (*advise)(const Player&)>
std::string Advice(const Talk& talk) {
  return advise(talk.asker.player);
}

// Run for its effect at start-up, like any initialiser at this level. A key is written with its
// braces, just as it stands in a text to be filled in, so a change to one here must be made in the
// texts too.
const bool kFacts = RegisterFacts(
    {{"{at work}", AtWork},
     {"{battles left}", BattlesLeft},
     {"{bows}", Stands<DataHelper::building::kBowFactory>},
     {"{builders}", Advice<advice::Builders>},
     {"{chances}", Chances},
     {"{elephants}", Elephants},
     {"{contentment}", Contentment},
     {"{festivals}", Festivals},
     {"{first building}", FirstBuilding},
     {"{growth}", Growth},
     {"{haste}", Haste},
     {"{highest rank}", HighestRank},
     {"{held bows}", HeldBefore<DataHelper::building::kBowFactory, resource::kBows>},
     {"{held elephants}", HeldBefore<DataHelper::building::kElephantFactory, resource::kElephants>},
     {"{held horses}", HeldBefore<DataHelper::building::kHorseFactory, resource::kHorses>},
     {"{held shields}", HeldBefore<DataHelper::building::kShieldFactory, resource::kShields>},
     {"{held swords}", HeldBefore<DataHelper::building::kSwordFactory, resource::kSwords>},
     {"{held up}", HeldUp},
     {"{hidden store}", HiddenStore},
     {"{income}", Income},
     {"{more elephants}", Supply<resource::kElephants>},
     {"{more horses}", Supply<resource::kHorses>},
     {"{more food}", Supply<resource::kFood>},
     {"{more gold}", Supply<resource::kGold>},
     {"{more stone}", Supply<resource::kHoaCuong>},
     {"{next camp}", Advice<advice::NextCamp>},
     {"{next rank}", Rank},
     {"{opened by the palace}", OpenedByPalace},
     {"{own power}", OwnPower},
     {"{own stock}", OwnStock},
     {"{own turns}", OwnTurns},
     {"{people}", People},
     {"{privileges}", Privileges},
     {"{quarry}", Stands<DataHelper::building::kQuarry>},
     {"{recruiting}", Recruiting},
     {"{use of jade}", UseOfJade},
     {"{season}", Season},
     {"{shields}", Stands<DataHelper::building::kShieldFactory>},
     {"{spies}", Stands<DataHelper::building::kSpyCentre>},
     {"{standing still}", StandingStill},
     {"{stable}", Stands<DataHelper::building::kHorseFactory>},
     {"{studies}", Studies},
     {"{swords}", Stands<DataHelper::building::kSwordFactory>},
     {"{task}", Advice<advice::NextTask>},
     {"{task's reward}", Advice<advice::Reward>},
     {"{tea}", Tea},
     {"{tomorrow's gifts}", TomorrowsGifts},
     {"{waiting shields}", WaitingShields}});

}  // namespace
}  // namespace realm
