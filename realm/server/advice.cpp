/*
 * Turns a player's state and the game's tables into ready Vietnamese sentences of advice about
 * quests, buildings, resources, heroes and the campaign. Leading picks the quest that matters
 * most, and the task, reward and building advice all start from that same choice, so they agree
 * with each other. The building functions then check obstacles one after another and return at the
 * first that applies, which makes the order of the checks the order of importance. An empty string
 * often means that there is nothing to say, and callers test for it before they join or fall back.
 * Where Stores::Kept is passed, the sentences leave out what the player holds in store.
 */
#include "realm/server/advice.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <tuple>
#include <utility>

#include "data/rules/buildings.h"
#include "data/rules/costs.h"
#include "data/rules/indexes.h"
#include "data/rules/quests.h"
#include "data/rules/rewards.h"
#include "data/rules/stock.h"
#include "data/rules/turns.h"
#include "models/events.h"
#include "platform/text/format.h"
#include "platform/text/unicode.h"
#include "realm/models/activity.h"
#include "realm/models/city.h"
#include "realm/models/fights.h"
#include "realm/models/guild.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "realm/server/things.h"
#include "tables/battles.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/events.h"
#include "tables/heroes.h"
#include "tables/quests.h"
#include "tables/rules.h"
#include "tables/shops.h"

namespace realm {
namespace {

constexpr int32_t kResourceChest = 27, kInShop = 3;  // the handlers of items and offers
constexpr int32_t kSeasoned = 10;                    // from this palace on nobody is a beginner
constexpr int32_t kFarBehind = 4;                    // levels

bool IsDone(const Quest& quest) {
  return quest.Done >= quest.Need;
}

// Those of the guide come first, then what is done, then as the castle orders them.
const Quest* Leading(const Activity& activity) {
  // The lines are tried in turn, so a main quest is looked at only when the tutor line yields
  // none. Daily quests are left out on purpose: callers take null to mean that just those remain.
  for (const QuestLine* line : {&activity.QuestTutor, &activity.QuestMain}) {
    const Quest* first = nullptr;
    std::tuple<bool, int32_t, int32_t> best;
    for (const auto& [group, quest] : line->ActiveGroups) {
      const auto* info = tables::QuestInfo::mapInfo.Find(quest.QuestId);
      // A quest without a row has no priority to compare. Skipping it here also lets callers fetch
      // the row of the returned quest without a check of their own.
      if (info == nullptr) continue;
      // Tuples compare from left to right and false sorts before true, so a finished quest beats
      // an unfinished one whatever their priorities: (false, 5, 101) comes before (true, 1, 7).
      // The quest id settles equal priorities, so the choice doesn't depend on the order of the
      // groups.
      const std::tuple order(!IsDone(quest), info->Priority, quest.QuestId);
      if (first != nullptr && order >= best) continue;
      best = order;
      // This points into the player's activity, so the result is good only while those groups stay
      // unchanged.
      first = &quest;
    }
    if (first != nullptr) return first;
  }
  return nullptr;
}

// What only his land has: its soldiers, or the hero who comes from there.
std::string OfHisLand(const Player& player, const tables::QuestInfo& quest) {
  const int32_t land = player.Index->KingdomId;
  const auto* kingdom = tables::KingdomInfo::mapInfo.Find(land);
  // A quest for a hero names a card in its first parameter, and which hero that means depends on
  // the player's land. Other quests fall through to the soldiers.
  if (quest.Action == quest_action::kHero && !quest.Params.empty()) {
    const int32_t hero = DataHelper::HeroOnCard(land, quest.Params[0]);
    return NameOf(tables::HeroInfo::mapInfo.OrUnknown(hero).Name);
  }
  // A land without a row or without favoured soldiers gives an empty word, and the text is then
  // filled with that.
  if (kingdom == nullptr || kingdom->SoldierBonus.empty()) return "";
  return NameOf(tables::SoldierInfo::mapInfo.OrUnknown(kingdom->SoldierBonus[0]).Name);
}

// Fills the gaps of a quest's text, its name as well as its description. Quests with numbers of
// their own use those, and the rest get the word for the player's land. Reward relies on equal
// input giving equal wording here.
std::string Worded(const Player& player, const tables::QuestInfo& quest, int32_t text) {
  if (quest.DesParams.empty()) return text::Format(NameOf(text), OfHisLand(player, quest));
  const std::vector<text::Argument> numbers(quest.DesParams.begin(), quest.DesParams.end());
  return text::FormatList(NameOf(text), numbers);
}

// Builders are at it: nobody can raise it further for now.
bool IsAtWork(const Player& player, int32_t building) {
  // Looked up with find because a building that was never begun may have no entry, which counts as
  // not being worked on.
  const auto own = player.Castle->Buildings.find(building);
  return own != player.Castle->Buildings.end() && own->second.UpgradingLevel > 0;
}

// The lowest of those that every castle lives on, and its level; none: 0.
std::pair<int32_t, int32_t> LeftBehind(const Player& player) {
  namespace building = DataHelper::building;
  // The level starts at the largest int so that the first fitting building replaces it. If none
  // fits it stays there, and a caller that subtracts it from the palace's level gets a hugely
  // negative gap instead of a false alarm.
  std::pair<int32_t, int32_t> lowest{0, std::numeric_limits<int32_t>::max()};
  for (const int32_t id :
       {building::kFarm, building::kWorkshop, building::kHouse, building::kBarracks,
        building::kTrainingGround, building::kLab, building::kWarehouse, building::kQuarry}) {
    const int32_t level = LevelOf(player, id);
    // Left out are buildings not yet built, those with no further level in the table and those
    // under work, as the player can't act on them by raising them now. The strict comparison keeps
    // the earlier one of equals: farm 5, workshop 3, house 3 gives the workshop.
    const auto next = DataHelper::FindBuildingLevel(id, level + 1);
    if (level > 0 && next && level < lowest.second && !IsAtWork(player, id)) lowest = {id, level};
  }
  return lowest;
}

// The rank that the palace asks for before its next level; 0 when he has it.
int32_t MissingRank(const Player& player, const tables::QuestInfo& quest) {
  constexpr int32_t kPalace = DataHelper::building::kHeadquarters;
  // Only a quest to raise the palace itself can be held up in this way, so for any other the
  // answer is 0 and NextTask adds no clause.
  if (quest.Action != quest_action::kBuildingLevel || quest.Params.empty() ||
      quest.Params[0] != kPalace) {
    return 0;
  }
  // The palace is read with at(), so its entry must be present in the player's buildings.
  const auto next =
      DataHelper::FindBuildingLevel(kPalace, player.Castle->Buildings.at(kPalace).Level + 1);
  // With a next level that asks for rank 12, a player of rank 10 gets 12 and one of rank 12 gets
  // 0. A palace with no next level also gives 0.
  return next && next->require_lord > player.Game->Level ? next->require_lord : 0;
}

}  // namespace

std::string advice::NextTask(const Player& player) {
  const Quest* quest = Leading(*player.Activity);
  if (quest == nullptr) return "Việc chính ngài làm xong cả rồi, giờ còn việc Hằng ngày thôi.";
  const auto& info = RowOf<tables::QuestInfo>(quest->QuestId);
  const std::string name = Worded(player, info, info.Name);
  // A finished quest needs no instructions, just the hint to collect its reward, so neither the
  // description nor a missing rank is told.
  if (IsDone(*quest)) {
    return fmt::format(
        "Việc “{}” ngài làm xong rồi: chạm cuốn sổ ở góc dưới bên trái mà nhận thưởng.", name);
  }
  const int32_t rank = MissingRank(player, info);
  return fmt::format("Ngài đang có việc “{}”. {}{}", name, Worded(player, info, info.Des),
                     rank > 0 ? fmt::format(" Muốn vậy ngài phải đạt cấp {} đã: thắng trận ở Xuất "
                                            "chinh thì được uy danh.",
                                            rank)
                              : "");
}

std::vector<advice::Task> advice::Tasks(const Player& player) {
  const Activity& activity = *player.Activity;
  std::vector<Task> all;
  // Unlike Leading, this takes in the daily line too and doesn't sort: tasks come out line by
  // line, in the order of their groups.
  for (const QuestLine* line : {&activity.QuestTutor, &activity.QuestMain, &activity.QuestDaily}) {
    for (const auto& [group, quest] : line->ActiveGroups) {
      const auto* info = tables::QuestInfo::mapInfo.Find(quest.QuestId);
      if (info == nullptr) continue;
      // Rewards are kept beside the quests and matched by id. A quest without an entry gets an
      // empty text, which Reward then passes over.
      const auto reward = std::ranges::find(line->Rewards, quest.QuestId, &Gift::Id);
      // Progress is capped at what is needed, so a quest with 7 done out of 5 reads 5/5.
      all.push_back(
          {.name = Worded(player, *info, info->Name),
           .asks = fmt::format("Việc trong cuốn sổ ở góc dưới bên trái. {} Ngài được {}/{} rồi.",
                               Worded(player, *info, info->Des),
                               Grouped(std::min(quest.Done, quest.Need)), Grouped(quest.Need)),
           .brings = reward == line->Rewards.end() ? "" : GoodsOf(*reward)});
    }
  }
  return all;
}

std::string advice::Reward(const Player& player) {
  const Quest* quest = Leading(*player.Activity);
  if (quest == nullptr) return "Việc chính ngài làm xong cả rồi, còn việc Hằng ngày thôi.";
  const auto& info = RowOf<tables::QuestInfo>(quest->QuestId);
  const std::string name = Worded(player, info, info.Name);
  for (const Task& task : Tasks(player)) {
    // A Task carries no quest id, so the leading quest is found again by its worded name, which
    // both sides build with the same call. If nothing matches or the reward is untold, the
    // sentence below sends him to the book.
    if (task.name != name || task.brings.empty()) continue;
    return fmt::format("Xong việc “{}” thì ngài được {}.", name, task.brings);
  }
  return fmt::format("Thưởng của việc “{}” ghi ở cuốn sổ góc dưới bên trái.", name);
}

std::string advice::WayToGuild(const Player& player) {
  // Chances counts on the empty text to leave this advice out for members of a guild.
  return player.Communication->GuildId > 0 ? "" : "Ngài chưa ở hội nào: mở Bang hội mà xin vào.";
}

std::string advice::Chances(const Player& player, int64_t now) {
  constexpr size_t kEnough = 2;
  constexpr int64_t kManyTurns = 30;
  const Figures figures(player, now);
  // A reference into figures, which therefore has to live as long as the model is used.
  const PlayerModel& model = figures.model;
  const int64_t turns = turns::RealTurns(model);
  const auto& daily = player.Activity->QuestDaily.ActiveGroups;
  const bool waits = std::ranges::any_of(daily, [](const auto& one) { return IsDone(one.second); });
  std::vector<std::string> all;
  // From here on the hints are added in order of urgency, because only the first two survive the
  // cut below. A new hint's place in this sequence decides how often it is heard.
  if (waits) all.emplace_back("Việc Hằng ngày có thưởng chưa nhận, ngài mở cuốn sổ mà lấy.");
  if (DataHelper::AvailableUpgradeSlot(model) > 0) {
    all.emplace_back("Thợ đang rảnh: ngài chạm nhà nào có mũi tên cạnh tên mà nâng.");
  }
  if (std::string guild = WayToGuild(player); !guild.empty()) all.push_back(std::move(guild));
  if (turns >= kManyTurns) {
    all.push_back(fmt::format("Ngài còn {} lượt hành quân: vào Xuất chinh đánh vài trận.", turns));
  }
  if (!daily.empty()) {
    all.push_back(fmt::format("Hôm nay còn {} việc Hằng ngày trong cuốn sổ.", daily.size()));
  }
  if (all.empty()) return "Giờ ngài cứ nghỉ tay, đợi thợ xây xong với lượt hành quân hồi lại.";
  // The minimum keeps resize from growing the list: a single hint would otherwise be joined with
  // an empty one.
  all.resize(std::min(all.size(), kEnough));
  return fmt::format("{}", fmt::join(all, " "));
}

std::string advice::Supply(const Player& player, int32_t resource, Stores stores) {
  const std::string name = text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(resource).Name));
  for (const auto& [id, count] : player.Inventory->Items) {
    // With Stores::Kept no item is ever looked up, so the loop runs through without a find and the
    // answer can come only from the market, which gives away nothing of his stock.
    const auto* chest =
        count > 0 && stores == Stores::Told ? tables::ItemInfo::mapInfo.Find(id) : nullptr;
    // A chest counts when its first parameter is the wanted resource. The first match is told, not
    // the largest or the most plentiful.
    if (chest == nullptr || chest->UseHandler != kResourceChest || chest->Params.empty() ||
        chest->Params[0] != resource) {
      continue;
    }
    return fmt::format("Kho đồ của ngài còn {} {}, mở ra là có {} ngay.", count,
                       NameOf(chest->Name), name);
  }
  for (const tables::ShopInfo& offer : tables::ShopInfo::mapInfo) {
    if (offer.Handler != kInShop || offer.Reward.empty()) continue;
    // Only the first reward of an offer is considered. Its three numbers are read as kind, which
    // resource, and amount.
    const tables::Ints& brings = offer.Reward[0];
    if (brings[0] != reward::kResource || brings[1] != resource) continue;
    return fmt::format("Cần gấp thì Chợ, mục Kho tàng có {}: {} ngọc được {} {}.",
                       NameOf(offer.Name), offer.Cash, Grouped(brings[2]), name);
  }
  return "";
}

std::string advice::WaitingGift(const Player& player, int32_t resource) {
  constexpr int32_t kNewcomers = 1;
  const auto event = player.Activity->Events.find(kNewcomers);
  // A player without the newcomers' event, or with it hidden, has nothing to wait for.
  if (event == player.Activity->Events.end() || event->second[models::EventNewBie::KEY_HIDE] != 0) {
    return "";
  }
  const auto& gifts = RowOf<tables::EventInfo>(kNewcomers).Rewards;
  // The stored index is where the untaken gifts begin: at 2, gifts 0 and 1 are passed over. An
  // index at or past the end leaves the loop without a round and the answer empty.
  const auto taken = static_cast<size_t>(event->second[models::EventNewBie::KEY_GIFT_INDEX]);
  for (size_t i = taken; i < gifts.size(); ++i) {
    for (const tables::Ints& brings : RowOf<tables::EventRewardInfo>(gifts[i]).Reward) {
      if (brings[0] != reward::kResource || brings[1] != resource) continue;
      // Gifts are taken in turn, so the first hit is the nearest one with this resource, though
      // others may have to be collected before it.
      return fmt::format("{} của ngài còn {} {} đấy: ngài mở Quà ở mép phải mà nhận lần lượt.",
                         NameOf(RowOf<tables::EventInfo>(kNewcomers).Name), brings[2],
                         text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(resource).Name)));
    }
  }
  return "";
}

std::string advice::OpenedBy(int32_t rank) {
  std::vector<std::string> opens;
  for (const int32_t id : RowOf<tables::WarlordTitleInfo>(rank).UnlockFeature) {
    opens.push_back(NameOf(tables::TitleUnlockInfo::mapInfo.OrUnknown(id).Name));
  }
  // The clause brings its own leading comma, since NextRank sets it directly behind the title's
  // name.
  return opens.empty() ? "" : fmt::format(", mở ra: {}", fmt::join(opens, ", "));
}

std::string advice::NextRank(const Player& player, int32_t level) {
  const Game& own = *player.Game;
  // A named level counts only if it lies beyond the next rank. For a player of level 5, the
  // default 0 and a request for 3 both give 6, while 9 gives 9. A level past the table ends in the
  // answer for the highest title.
  const auto* next = tables::WarlordTitleInfo::mapInfo.Find(std::max(level, own.Level + 1));
  if (next == nullptr) return "Ngài lên đến chức cao nhất rồi, còn ai hơn nữa!";
  // The missing glory is held at 0 or above, so a player who already has more than the rank needs
  // isn't told a negative number.
  return fmt::format(
      "Ngài thắng trận ở Xuất chinh là được uy danh. Còn thiếu {} thì lên cấp {}, chức {}{}.",
      Grouped(std::max(0, next->NeedGlory - own.Glory)), next->id, NameOf(next->Name),
      OpenedBy(next->id));
}

std::string advice::Builders(const Player& player) {
  if (player.Castle->NumUpgradeSlot > 1) {
    return "Ngài có hai đội thợ rồi, thế là nhiều nhất đấy.";
  }
  const int64_t price = player.Price->Prices.at(stock::price::kBuilders);
  // With a price of 500 and 350 in hand 150 are missing, and the last clause says so. At 0 or
  // below it is left out.
  const int64_t missing = price - player.Game->Cash;
  return fmt::format(
      "Ngài chạm cái búa có khóa ở góc trên bên trái: {} ngọc là có đội thợ thứ hai, xây hai nhà "
      "cùng lúc.{}",
      price, missing > 0 ? fmt::format(" Ngài còn thiếu {} ngọc, để dành thêm đã.", missing) : "");
}

// The building that the leading task waits for, if it is one of these; none stands for any.
static std::string FirstForTask(const Player& player, std::span<const int32_t> among = {}) {
  const Quest* quest = Leading(*player.Activity);
  const auto* asks = quest ? tables::QuestInfo::mapInfo.Find(quest->QuestId) : nullptr;
  // A row is looked up only when there is a quest, so the test of asks has to come before IsDone
  // dereferences the quest.
  if (asks == nullptr || asks->Action != quest_action::kBuildingLevel || IsDone(*quest)) return "";
  const int32_t building = asks->Params[0];
  const bool is_among = among.empty() || std::ranges::find(among, building) != among.end();
  // If the wanted building isn't among those asked about or is already being raised, the empty
  // answer lets the caller go on with its own reasoning.
  if (!is_among || IsAtWork(player, building)) return "";
  return fmt::format("{} trước ngài ạ: việc “{}” đang đợi nó lên cấp {}.",
                     NameOf(RowOf<tables::BuildingInfo>(building).Name),
                     Worded(player, *asks, asks->Name), quest->Need);
}

std::string advice::OneOf(const Player& player, int32_t building, int32_t other) {
  const int32_t both[] = {building, other};
  if (std::string first = FirstForTask(player, both); !first.empty()) return first;
  const auto named = [](int32_t id) { return NameOf(RowOf<tables::BuildingInfo>(id).Name); };
  const auto needs = [](int32_t id) { return RowOf<tables::BuildingInfo>(id).RequireHQLevel; };
  const int32_t palace = LevelOf(player, DataHelper::building::kHeadquarters);
  // Compares first whether the palace is too low for a building and then its level, and swaps so
  // that the better choice comes first. With palace 8, a building that needs 10 and stands at 0
  // loses to one that needs 5 and stands at 7, as (true, 0) is greater than (false, 7). Equals
  // stay in the order asked.
  if (std::pair(needs(building) > palace, LevelOf(player, building)) >
      std::pair(needs(other) > palace, LevelOf(player, other))) {
    std::swap(building, other);
  }
  const int32_t level = LevelOf(player, building);
  if (needs(other) > palace) {
    return fmt::format("{} trước ngài ạ: {} thì Tướng phủ phải cấp {} mới dựng được.",
                       named(building), named(other), needs(other));
  }
  // Here the palace suffices for both: the other one passed the test above, and the swap never
  // leaves the locked one of a pair in front.
  if (level == 0) {
    return fmt::format("{} trước ngài ạ: nhà ấy ngài chưa có, mà phủ đủ cấp dựng rồi.",
                       named(building));
  }
  return level == LevelOf(player, other)
             ? fmt::format("Hai nhà cùng cấp {}, nhà nào trước cũng được ngài ạ.", level)
             : fmt::format("{} trước ngài ạ: nhà ấy mới cấp {}, kém nhà kia.", named(building),
                           level);
}

std::string advice::NextBuilding(const Player& player, Stores stores) {
  namespace building = DataHelper::building;
  const auto named = [](int32_t id) { return NameOf(RowOf<tables::BuildingInfo>(id).Name); };
  // The leading task goes before all else. After it come buildings not yet put up, then one that
  // lags far behind, and last the general advice.
  if (std::string first = FirstForTask(player); !first.empty()) return first;
  const int32_t palace = LevelOf(player, building::kHeadquarters);
  for (const tables::BuildingInfo& one : tables::BuildingInfo::mapInfo) {
    // The first one in the table's order that he could put up right now is named: absent, within
    // the palace's level, not waiting for study and not already begun.
    if (LevelOf(player, one.id) > 0 || one.RequireHQLevel > palace || NeedsStudy(player, one.id) ||
        IsAtWork(player, one.id)) {
      continue;
    }
    return fmt::format("Ngài còn chưa dựng {}, mà phủ đủ cấp rồi: dựng nó đi.", NameOf(one.Name));
  }
  // With the palace at 12 a building at 8 is named and one at 9 is not. When LeftBehind finds
  // none, its huge level makes the difference negative and this is skipped, so the id 0 is never
  // looked up.
  if (const auto [id, level] = LeftBehind(player); palace - level >= kFarBehind) {
    return fmt::format("{} của ngài mới cấp {}, kém phủ nhiều quá: nâng nó trước ngài ạ.",
                       named(id), level);
  }
  const Game& own = *player.Game;
  // That the food store is full is part of what he holds, so it is mentioned only when stores may
  // be told.
  return fmt::format("{} trước, rồi đến Tướng phủ: phủ lên cấp thì nhà khác mới lên được.",
                     stores == Stores::Told && own.Resource.Food >= own.MaxResource.Food
                         ? "Lương của ngài đầy kho rồi, nâng Nhà kho"
                         : "Ngài nâng Đồng ruộng với Phường nghề");
}

std::string advice::NextLevel(const Player& player, int32_t building, int64_t now, Stores stores) {
  constexpr int32_t kPalace = DataHelper::building::kHeadquarters;
  const auto& info = RowOf<tables::BuildingInfo>(building);
  const auto own = player.Castle->Buildings.find(building);
  // This is the level aimed at, not the present one, so 1 means that the building isn't there yet.
  const int32_t level = LevelOf(player, building) + 1;
  const auto next = DataHelper::FindBuildingLevel(building, level);
  // Both the table of levels and the building's own maximum can end its growth. The check must
  // stay ahead of the lines that read next.
  if (!next || level > info.MaxLv) return "Nhà ấy của ngài cao nhất rồi.";
  if (own != player.Castle->Buildings.end() && own->second.UpgradingLevel > 0) {
    return fmt::format("Thợ đang làm nó lên cấp {} đấy, tới {} thì xong.", level,
                       HourOf(own->second.FinishedUpgradeAt));
  }
  // The building as a whole and the single level may each ask for a palace, and the stricter one
  // holds: 5 and 8 give 8.
  const int32_t palace = std::max(info.RequireHQLevel, next->require_headquarters);
  // For a building not yet put up, a lack of study or of palace is put into words by Standing. The
  // sentences below speak of raising one that exists.
  if (level == 1 && (NeedsStudy(player, building) || palace > LevelOf(player, kPalace))) {
    return Standing(player, building);
  }
  if (palace > LevelOf(player, kPalace)) {
    return fmt::format("Muốn lên cấp {} thì Tướng phủ phải cấp {}, phủ ngài đang cấp {}.", level,
                       palace, LevelOf(player, kPalace));
  }
  if (next->require_lord > player.Game->Level) {
    return fmt::format("Muốn lên cấp {} thì chính ngài phải cấp {}, giờ ngài đang cấp {}. {}",
                       level, next->require_lord, player.Game->Level, NextRank(player));
  }
  const Figures figures(player, now);
  const Resource& stock = player.Game->Resource;
  // Gold is worked out with the player's figures, while food and stone are taken from the table as
  // they are. The order also decides which shortage is helped with first.
  const std::tuple<int32_t, int64_t, int64_t> costs[] = {
      {resource::kGold, DataHelper::CostGoldUpgradeBuilding(next->cost_gold, figures.model),
       stock.Gold},
      {resource::kFood, next->cost_food, stock.Food},
      {resource::kHoaCuong, next->cost_stone, stock.HoaCuong}};
  std::vector<std::string> all, missing;
  int32_t first_missing = 0;
  for (const auto& [id, cost, has] : costs) {
    // A resource that this level doesn't cost is left out of the price altogether.
    if (cost <= 0) continue;
    const std::string name = text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(id).Name));
    all.push_back(fmt::format("{} {}", Grouped(cost), name));
    if (has >= cost) continue;
    missing.push_back(fmt::format("{} {}", Grouped(cost - has), name));
    // Remembers just the first shortage, with 0 for none so far, because Supply gives a way to one
    // resource and a hint for each would make the answer long.
    if (first_missing == 0) first_missing = id;
  }
  const int64_t lasts =
      DataHelper::CostTimeUpgradeBuilding(next->seconds, figures.model.Castle(), figures.model);
  const std::string price =
      fmt::format("Lên cấp {} mất {}, tốn {}", level, Lasting(lasts), fmt::join(all, ", "));
  // The price is the same for everybody and may be told, but whether he can pay it would reveal
  // his stock, so the answer ends here.
  if (stores == Stores::Kept) return price + ".";
  if (!missing.empty()) {
    return fmt::format("{}, ngài còn thiếu {}. {}", price, fmt::join(missing, ", "),
                       Supply(player, first_missing, stores));
  }
  // An id other than 0 is the building that keeps the builders busy. Shortages are told before
  // this, so here he is known to have enough.
  if (const int32_t awaited = DataHelper::AwaitedBuilding(figures.model)) {
    return fmt::format("{}, ngài có đủ. Nhưng thợ đang bận làm {}, xong mới tới lượt nó.", price,
                       NameOf(RowOf<tables::BuildingInfo>(awaited).Name));
  }
  return price + ", ngài có đủ rồi: chạm vào nó trong thành, bấm Nâng cấp.";
}

std::string advice::HeldUp(const Player& player, int64_t now, Stores stores) {
  const Figures figures(player, now);
  if (const int32_t awaited = DataHelper::AwaitedBuilding(figures.model)) {
    return fmt::format("Thợ của ngài đang bận làm {}, xong mới làm nhà khác được. {}",
                       NameOf(RowOf<tables::BuildingInfo>(awaited).Name), Builders(player));
  }
  const Quest* quest = Leading(*player.Activity);
  const auto* asks = quest ? tables::QuestInfo::mapInfo.Find(quest->QuestId) : nullptr;
  const bool is_asked =
      asks != nullptr && asks->Action == quest_action::kBuildingLevel && !IsDone(*quest);
  // Without an open quest to raise a building, the palace stands in as the one to ask about, and
  // NextLevel then finds what is in its way.
  const int32_t building = is_asked ? asks->Params[0] : DataHelper::building::kHeadquarters;
  return fmt::format("Thợ của ngài đang rảnh. {} ấy à? {}",
                     NameOf(RowOf<tables::BuildingInfo>(building).Name),
                     NextLevel(player, building, now, stores));
}

// The first camp of the campaign that he hasn't beaten; its castle is null when he has beaten all.
struct NextFight {
  const tables::PvECastleInfo* castle = nullptr;
  size_t beaten = 0;
  int64_t men = 0;
};
static NextFight FightOf(const Player& player) {
  for (const auto& [id, reached] : player.Castle->Campaign) {
    const auto* castle = tables::PvECastleInfo::mapInfo.Find(id);
    // The number of beaten camps is also the index of the next one: after 3 victories
    // CampForces[3], the fourth camp, is waiting. A castle whose camps are all beaten is passed
    // over.
    const auto beaten = static_cast<size_t>(reached.FightingIndex);
    if (castle == nullptr || beaten >= castle->CampForces.size()) continue;
    NextFight next{castle, beaten};
    for (const int32_t troop : RowOf<tables::PvEForceInfo>(castle->CampForces[beaten]).Troops) {
      next.men += RowOf<tables::PvETroopInfo>(troop).Soldiers;
    }
    return next;
  }
  // The empty result has a null castle and 0 men, which NextCamp and MenAtNextCamp turn into their
  // answers for a finished campaign.
  return {};
}

int64_t advice::MenAtNextCamp(const Player& player) {
  return FightOf(player).men;
}

std::string advice::NextCamp(const Player& player) {
  const auto [castle, beaten, men] = FightOf(player);
  if (castle == nullptr) return "Các đồn ở Xuất chinh ngài hạ hết cả rồi.";
  return fmt::format(
      "Ngài bấm Xuất chinh ở góc dưới bên phải: đang đợi ngài là đồn thứ {} trong {} đồn tới {}, "
      "có {} quân.",
      beaten + 1, castle->CampForces.size(), NameOf(castle->Name), Grouped(men));
}

std::string advice::NextHero(const Player& player) {
  const tables::HeroInfo* nearest = nullptr;
  int32_t held = 0, needed = 0;
  for (const auto& [id, count] : player.Inventory->Cards) {
    const auto* hero = tables::HeroInfo::mapInfo.Find(id);
    if (hero == nullptr || count <= 0 || player.Heroes->Heroes_.contains(id)) continue;
    const int32_t needs = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero->SubID).NeedCard;
    // Compares shares of cards by cross-multiplying, in 64 bits so that the products fit. After 30
    // of 40, a hero with 20 of 25 wins, since 20 * 40 = 800 exceeds 30 * 25 = 750. The null test
    // is needed for the first hero: held and needed are still 0 then, and 0 <= 0 would turn
    // everyone away.
    if (needs <= 0 || (nearest != nullptr && int64_t{count} * needed <= int64_t{held} * needs)) {
      continue;
    }
    std::tie(nearest, held, needed) = std::tuple(hero, count, needs);
  }
  if (nearest == nullptr) return "";
  const std::string name = NameOf(nearest->Name);
  return held >= needed
             ? fmt::format("Ngài đủ thẻ của {} rồi: vào Chiêu mộ, mục Triệu tập mà mời về.", name)
             : fmt::format("Ngài gần đủ thẻ nhất là của {}: có {}, cần {}.", name, held, needed);
}

std::string advice::BestHero(const Player& player) {
  const auto& heroes = player.Heroes->Heroes_;
  const auto best =
      std::ranges::max_element(heroes, {}, [](const auto& entry) { return entry.second.Power; });
  // With no heroes max_element returns the end, which must not be dereferenced. Growth takes the
  // empty name as a sign to give general advice.
  return best == heroes.end() ? "" : NameOf(RowOf<tables::HeroInfo>(best->first).Name);
}

// Those of some items that he has.
static std::string Kept(const Player& player, int32_t first, int32_t last) {
  std::vector<std::string> kept;
  for (const auto& [item, count] : player.Inventory->Items) {
    // Takes items by a range of ids with both ends included, so the constants of the callers must
    // enclose nothing foreign.
    if (item < first || item > last || count <= 0) continue;
    kept.push_back(fmt::format("{} {}", count, NameOf(RowOf<tables::ItemInfo>(item).Name)));
  }
  return fmt::format("{}", fmt::join(kept, ", "));
}

std::string advice::Lessons(const Player& player) {
  constexpr int32_t kTea = 15, kPeach = 18;
  return Kept(player, kTea, kPeach);
}

std::string advice::Invitations(const Player& player) {
  constexpr int32_t kLetter = 9, kDecree = 10, kTicket = 53, kDecreeTicket = 54;
  // Two ranges are needed because the ids between them include those that Haste and Lessons tell
  // of.
  const std::string letters = Kept(player, kLetter, kDecree),
                    tickets = Kept(player, kTicket, kDecreeTicket);
  return letters + (letters.empty() || tickets.empty() ? "" : ", ") + tickets;
}

std::string advice::Haste(const Player& player) {
  constexpr int32_t kShortIncense = 11, kHourglass = 14;
  return Kept(player, kShortIncense, kHourglass);
}

std::string advice::Growth(const Player& player, Stores stores) {
  const std::string lessons = Lessons(player), hero = BestHero(player);
  // Advice to use up items needs the items, a hero to give them to and leave to speak of the
  // store. If one is lacking the answer stays general, and from palace level 10 on it turns to
  // gear and study instead of more fights.
  if (lessons.empty() || hero.empty() || stores == Stores::Kept) {
    if (!hero.empty() && LevelOf(player, DataHelper::building::kHeadquarters) >= kSeasoned) {
      return fmt::format(
          "Đến tầm ngài thì nâng trang bị, khảm ngọc cho {} trước, rồi học thêm Quân sự ở Viện "
          "nghiên cứu.",
          hero);
    }
    return "Ngài đánh thêm ở Xuất chinh cho tướng lên cấp, rồi mở Tướng, bấm Mặc nhanh.";
  }
  return fmt::format(
      "Ngài mở Tướng, chọn {}, chạm mầm cây mà bồi dưỡng cho lên cấp. Kho đồ đang có {}.", hero,
      lessons);
}

}  // namespace realm
