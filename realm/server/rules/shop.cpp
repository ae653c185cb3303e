/*
 * Sells things for cash or other resources and hands them over. The shop handlers take the price
 * and then pass the reward through Sold, while the lucky draw gives its prizes directly. The
 * market's board isn't stored but computed anew from the tables, and the person's notes remember
 * what was bought from it and when a buyer comes for the player's own pieces. Jobs registered with
 * RegisterPassing do what time brings: they settle the player's offers, change the draw and renew
 * the sales.
 */
#include <algorithm>

#include "data/rules/equipment.h"
#include "data/rules/indexes.h"
#include "data/rules/offers.h"
#include "data/rules/rewards.h"
#include "models/inventory.h"
#include "realm/messages/shops.h"
#include "realm/models/activity.h"
#include "realm/models/inventory.h"
#include "realm/models/mail.h"
#include "realm/models/player.h"
#include "realm/models/quests.h"
#include "realm/server/figures.h"
#include "realm/server/people.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "tables/shops.h"

// What is sold: by the realm, by its players, and by luck.
namespace realm {
namespace {

// One gift is built, given and returned, so what an answer shows is what the player got. Callers
// take the price before they call this.
Gift Sold(Turn& turn, const tables::IntLists& rewards, int32_t count) {
  const Gift gift = Promised(turn.player(), rewards, count);
  Give(turn.player(), gift);
  ++turn.person().notes["did purchases"];
  return gift;
}

// A negative price marks a row that isn't for sale; zero is a valid price.
const tables::ShopInfo& Offer(int32_t id) {
  const tables::ShopInfo* offer = tables::ShopInfo::mapInfo.Find(id);
  Turn::Require(offer != nullptr && offer->Cash >= 0, "Món này không bán.");
  return *offer;
}

void Buy(Turn& turn, const ask::BuyCommonShop& asked) {
  const tables::ShopInfo& offer = Offer(asked.shop_id);
  Turn::Require(asked.quantity > 0, "Chưa chọn số lượng.");
  Turn::Require(asked.quantity <= 10'000, "Mỗi lần chỉ bán tối đa một vạn món.");
  // Widened before multiplying: 10,000 pieces at 300,000 make three billion, more than 32 bits
  // hold. The check for a positive quantity keeps the sum from going below zero.
  PayCash(turn.player(), int64_t{offer.Cash} * asked.quantity);
  turn.Answer(BuyCommonShopResponse{.Reward = Sold(turn, offer.Reward, asked.quantity)});
}

void BuyPrivilege(Turn& turn, const ask::BuyVipItem& asked) {
  const tables::ShopInfo& offer = Offer(asked.shop_id);
  // The flag chooses the currency only; the amount stands in Cash either way.
  Pay(turn.player(), offer.UseHungBaoOrCash > 0 ? resource::kHungBao : resource::kCash, offer.Cash);
  Sold(turn, offer.Reward, 1);
}

// False means that this list doesn't offer the id, so the caller may try the next one. An id that
// is offered but already bought ends the request instead. On success it is marked as bought until
// Renew clears the list.
template <class Sales>
bool Take(Sales& sales, int32_t id) {
  const auto& offered = sales.SaleOffListId;
  if (std::ranges::find(offered, id) == offered.end()) return false;
  Turn::Require(std::ranges::find(sales.BoughtList, id) == sales.BoughtList.end(),
                "Món này đã mua rồi.");
  sales.BoughtList.push_back(id);
  return true;
}

void BuySale(Turn& turn, const ask::BuySaleOff& asked) {
  Player& player = turn.player();
  Activity& activity = *player.Activity;
  // The first list that offers the id takes it, and || leaves the rest untouched. The ranges of
  // kHourly, kDaily and kWeekly don't overlap, so an id belongs to one list only.
  Turn::Require(Take(activity.HourlySaleOff, asked.shop_id) ||
                    Take(activity.DailySaleOff, asked.shop_id) ||
                    Take(activity.WeeklySaleOff, asked.shop_id),
                "Món này không còn giảm giá.");
  const tables::SaleOffInfo& sale = RowOf<tables::SaleOffInfo>(asked.shop_id);
  Pay(player, sale.UseHungBaoOrCash > 0 ? resource::kHungBao : resource::kCash, asked.cash);
  turn.Answer(BuySaleOffResponse{.Reward = Sold(turn, sale.Reward, 1)});
}

// One for one.
void Exchange(Turn& turn, const ask::ExchangeCash& asked) {
  Player& player = turn.player();
  Turn::Require(asked.to_cash > 0, "Chưa chọn số lượng.");
  Pay(player, resource::kHungBao, asked.to_cash);
  player.Game->Cash += asked.to_cash;
}

// --- The players' market. What was sold comes again the next day. ---

std::string SoldNote(int32_t offer) {
  return fmt::format("offer {} sold", offer);
}

// What people gladly pay for a piece.
int32_t WorthOf(const Equip& piece) {
  // Quality 3 with 2 stars makes 9 * 3 * 4 = 108. Level and gems don't count. Market builds its
  // prices on this, and OfferPiece measures a player's price by it.
  return 9 * piece.Quality * (2 + piece.Star);
}

// Everything but the time of creation follows from a piece's place in the table, so Browse and
// BuyFromMarket build the same offers and a record id means the same thing in both. Reordering
// EquipInfo would change ids, prices and what the sold notes refer to.
std::vector<TradeRecord> Market(Turn& turn) {
  const int64_t today = DataHelper::findServerDay(turn.realm.Clock());
  std::vector<TradeRecord> offers;
  static constexpr const char* kSellers[] = {"Thợ Rèn",  "Chợ Viềng",  "Bà Lụa",   "Kẻ Chợ",
                                             "Lão Sắt",  "Phố Hiến",   "Anh Khóa", "Cô Nụ",
                                             "Trùm Gốm", "Làng Gióng", "Bến Nghé"};
  int32_t id = 0;
  for (const tables::EquipInfo& info : tables::EquipInfo::mapInfo) {
    // Skipped before the count goes up, so the ids of what is offered have no gaps. Seals, of type
    // 6, fall out here.
    if (info.Type > 5) continue;
    ++id;
    TradeRecord& offer = offers.emplace_back();
    offer.Id = 5000 + id;
    offer.OwnerId = "900";
    // 7 and 11 share no factor, so any eleven ids in a row name each seller once: id 1 takes place
    // 7, id 2 takes 14 % 11 = 3.
    offer.OwnerName = kSellers[id * 7 % std::ssize(kSellers)];
    // Spread backwards from secondsOfDay(today): id 2 lies 1822 + 548 = 2370 seconds before it.
    offer.CreateAt = DataHelper::secondsOfDay(today) - id * 911 - id * id * 137 % 7000;
    offer.Equip = {.Id = 5000 + id,
                   .EquipId = info.id,
                   .Gem1 = -1,
                   .Gem2 = -1,
                   .Gem3 = -1,
                   .Quality = 1 + id % 5,
                   .Star = id % 4,
                   .Level = std::min(5 + id, RowOf<tables::QualityInfo>(1 + id % 5).MaxLevel)};
    // Id 6 has quality 2 and 2 stars, so it costs 72 + 18 + 30 % 7 = 92.
    offer.Price = WorthOf(offer.Equip) + 3 * id + id * 5 % 7;
  }
  const auto& notes = turn.person().notes;
  // The note holds the day of the sale, so an offer returns when the day number changes and no
  // note needs to be removed.
  std::erase_if(offers, [&](const TradeRecord& offer) {
    const auto sold = notes.find(SoldNote(offer.Id));
    return sold != notes.end() && sold->second == today;
  });
  return offers;
}

// The summaries count the whole market, not just the page. KindSummary ignores the filter and
// holds the total in place 0; GroupSummary counts types within the chosen kind. Its six places are
// enough for types 0 to 5, which Market lets through. Kind 0 asks for everything, and the type is
// then ignored.
void Browse(Turn& turn, const ask::FetchFromMarket& asked) {
  const auto kind_of = [](const TradeRecord& offer) -> const tables::EquipInfo& {
    return RowOf<tables::EquipInfo>(offer.Equip.EquipId);
  };
  FetchFromMarketResponse page;
  page.KindSummary.assign(10, 0);
  page.GroupSummary.assign(6, 0);
  std::vector<TradeRecord> fitting;
  for (const TradeRecord& offer : Market(turn)) {
    const tables::EquipInfo& info = kind_of(offer);
    ++page.KindSummary[0];
    if (info.Kind < 10) ++page.KindSummary[static_cast<size_t>(info.Kind)];
    const bool right_kind = asked.kind == 0 || info.Kind == asked.kind;
    if (right_kind) ++page.GroupSummary[static_cast<size_t>(info.Type)];
    if (right_kind && (asked.kind == 0 || info.Type == asked.type)) fitting.push_back(offer);
  }
  page.BoardSize = static_cast<int32_t>(fitting.size());
  // Pages count from 0, and a negative page is read as the first. Page 2 of 20 starts at 40; with
  // 45 fitting offers it holds five, and a page past the end is empty while BoardSize still gives
  // the full number.
  const int32_t from = std::max(0, asked.page_num) * std::max(0, asked.page_size);
  for (int32_t i = from; i < std::min(page.BoardSize, from + asked.page_size); ++i) {
    page.ListRecord.push_back(fitting[static_cast<size_t>(i)]);
  }
  turn.Answer(page);
}

void BuyFromMarket(Turn& turn, const ask::BuyFromMarket& asked) {
  Player& player = turn.player();
  const std::vector<TradeRecord> market = Market(turn);
  // Looked up in a freshly built market, so the price comes from there and not from the request,
  // and what was already sold today isn't found. The iterator points into this local list, which
  // must live until the end.
  const auto offer = std::ranges::find(market, asked.record_id, &TradeRecord::Id);
  Turn::Require(offer != market.end(), "Món này đã có người mua.");
  Turn::Require(
      static_cast<int32_t>(player.Inventory->Equips.size()) < player.Inventory->MaxEquipSize,
      "Kho trang bị đã đầy. Ngài mở rộng kho, hoặc bán bớt món cũ.");
  PayCash(player, offer->Price);
  // The offer's id belongs to the market. In the inventory the piece gets an id of its own, which
  // has to stand both as the key and in the record.
  const int32_t id = NextEquipId(player);
  Equip& bought = player.Inventory->Equips[id] = offer->Equip;
  bought.Id = id;
  ++turn.person().notes["did purchases"];
  turn.person().notes[SoldNote(offer->Id)] = DataHelper::findServerDay(turn.realm.Clock());
}

std::string BuyerNote(int32_t record) {
  return fmt::format("buyer of {}", record);
}

// Moves a piece from the inventory to the player's offers and settles at once whether and when
// somebody will buy it. SellPieces carries that out later.
void OfferPiece(Turn& turn, const ask::AddToMarket& asked) {
  Player& player = turn.player();
  Turn::Require(player.Trade->Records.size() < 5,
                "Mỗi người chỉ bày năm món. Ngài chờ có người mua đã.");
  const auto piece = player.Inventory->Equips.find(asked.equip_id);
  Turn::Require(piece != player.Inventory->Equips.end(), "Trang bị không còn.");
  // Built while the piece is still in the inventory, because the floor price is read from this
  // model.
  const Figures figures(player, turn.realm.Clock());
  const int64_t lowest =
      DataHelper::EquipmentMinPrice(figures.model.Inventory().Equips()[asked.equip_id]);
  Turn::Require(asked.price > 0 && asked.price >= lowest, "Giá này thấp hơn giá sàn của chợ.");
  TradeRecord& record = player.Trade->Records.emplace_back();
  // The count starts at 0 and only goes up, so the first offer is 1 and no later one meets the
  // buyer note of an earlier one.
  record.Id = static_cast<int32_t>(++turn.person().notes["offers"]);
  record.OwnerId = turn.person().id;
  record.OwnerName = player.Index->UserName;
  record.CreateAt = turn.realm.Clock();
  record.Price = asked.price;
  // Copied before the erase, which makes the iterator invalid.
  record.Equip = piece->second;
  player.Inventory->Equips.erase(piece);
  // The less is asked for it, the sooner somebody buys it; nobody pays more than on the market.
  constexpr int64_t kSoonest = 10 * 60;
  // Whole multiples of the floor, squared below. With a floor of 100, a price of 199 counts as 1
  // and sells after 10 minutes, 250 counts as 2 and takes 40, and 300 takes 90.
  const int64_t times = asked.price / std::max<int64_t>(1, lowest);
  // Above both the floor and its worth, a piece gets no buyer note, and SellPieces sends it back
  // after a day. At the floor there is always a buyer.
  if (asked.price <= std::max<int64_t>(lowest, WorthOf(record.Equip))) {
    turn.person().notes[BuyerNote(record.Id)] = turn.realm.Clock() + kSoonest * times * times;
  }
}

// At most one offer leaves in each pass; others that are due wait for the next ones.
void SellPieces(Realm&, Person& person, int64_t now) {
  constexpr int64_t kPatience = 24 * 3600, kShareOfMarket = 10;  // one part in so many
  std::vector<TradeRecord>& records = person.player.Trade->Records;
  const auto leaves = std::ranges::find_if(records, [&](const TradeRecord& record) {
    const auto buyer = person.notes.find(BuyerNote(record.Id));
    // With a buyer note the piece leaves at the noted time, without one a day after it was
    // offered.
    return now >= (buyer == person.notes.end() ? record.CreateAt + kPatience : buyer->second);
  });
  if (leaves == records.end()) return;
  // A copy, since erasing from the vector ends the life of what the iterator points to.
  const TradeRecord record = *leaves;
  records.erase(leaves);
  const std::string piece = NameOf(RowOf<tables::EquipInfo>(record.Equip.EquipId).Name);
  // Removes the note and tells by the same step whether there was a buyer.
  const bool sold = person.notes.erase(BuyerNote(record.Id)) > 0;
  // The market's share is rounded down in the seller's favour: of 95 it keeps 9 and pays out 86.
  const int32_t paid = record.Price - record.Price / kShareOfMarket;
  Gift& letter =
      WriteTo(person, now, "Chợ", sold ? "Đã bán được hàng" : "Hàng không ai mua",
              sold ? fmt::format("Có người mua {} của ngài. Chợ giữ lại một phần mười.", piece)
                   : fmt::format("{} của ngài bày cả ngày không ai mua, chợ gửi trả.", piece));
  if (sold) {
    letter.Resources[0] = {.ResourceType = resource::kCash, .Quantity = paid};
  } else {
    letter.Equips[0] = record.Equip;
  }
}

// --- The lucky draw ---

// Whose cards it brings: people of all lands, and who is honoured in each as he is in the player's.
std::vector<int32_t> DrawnHeroes(int32_t kingdom) {
  std::vector<int32_t> heroes;
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    const auto* person = tables::HeroSubIDInfo::mapInfo.Find(hero.SubID);
    if (person == nullptr || person->QuaySo <= 0) continue;
    // Of the heroes who share a SubID, only the first one of the player's kingdom is drawn. If the
    // kingdom has none with that SubID, all of them are.
    const auto& own = DataHelper::GetHeroesBySubId(kingdom, hero.SubID);
    if (own.empty() || own.front() == hero.id) heroes.push_back(hero.id);
  }
  return heroes;
}

// The set follows from the two-hour slot that now falls in, and only the card depends on the
// player's kingdom as well. Called again within a slot it gives the same rewards. There are always
// 13, and the handlers below take any other number as a draw not yet filled.
void NewRewards(Player& player, int64_t now) {
  constexpr int32_t kHelmet = 8, kCards = 4;  // their places
  const std::vector<int32_t> heroes = DrawnHeroes(player.Index->KingdomId);
  Jackpot& draw = player.Activity->Jackpot;
  // The next full multiple of 7200: 10,000 gives 10,000 - 2,800 + 7,200 = 14,400.
  draw.NextRefreshAt = now - now % 7200 + 7200;
  draw.Rewards.clear();
  for (int32_t i = 0; i < 13; ++i) {
    // From 0 to 96. In slot 100 place 0 gets 100 % 97 = 3, which makes 21,500 gold.
    const auto luck = static_cast<int32_t>((now / 7200 + i * 31) % 97);
    const std::vector<int32_t> rewards[] = {
        {reward::kResource, resource::kGold, 20000 + luck * 500},
        {reward::kItem, 11 + luck % 8, 2},
        {reward::kGem, 11 + 10 * (luck % 8), 1},
        {reward::kResource, resource::kFood, 30000}};
    const std::vector<int32_t> helmet = {reward::kEquipment, 13 + luck % 18, 3, 10, 2};
    Gift gift;
    // Without any hero to draw, this place falls back to the ordinary rewards, here gold, since 4
    // % 4 = 0.
    if (i == kCards && !heroes.empty()) {
      const int32_t hero = heroes[static_cast<size_t>(now / 7200) % heroes.size()];
      Fill(gift, std::vector{int32_t{reward::kCard}, hero, 5});
    } else {
      Fill(gift, i == kHelmet ? helmet : rewards[static_cast<size_t>(i) % 4]);
    }
    draw.Rewards.push_back(gift);
  }
}

void LookAtDraw(Turn& turn, const ask::FetchJackpot&) {
  Jackpot& draw = turn.player().Activity->Jackpot;
  if (draw.Rewards.size() != 13) NewRewards(turn.player(), turn.realm.Clock());
  draw.CurCashReward += 3;  // others play, too
}

// Also before the eyes of who looks at them.
void ChangeInTime(Realm&, Person& person, int64_t now) {
  const Jackpot& draw = person.player.Activity->Jackpot;
  // An empty draw is left alone; LookAtDraw fills it at the first look.
  if (!draw.Rewards.empty() && draw.NextRefreshAt <= now) NewRewards(person.player, now);
}

void ChangeDraw(Turn& turn, const ask::ChangeJackpotReward& asked) {
  PayCash(turn.player(), asked.cash);
  // Moves the time 0 to 49 slots ahead to reach another set. NewRewards derives the next refresh
  // from that moved time, up to 98 hours off, so the line below must set it again afterwards.
  NewRewards(turn.player(), turn.realm.Clock() + 7200 * (turn.realm.Clock() % 50));
  turn.player().Activity->Jackpot.NextRefreshAt = turn.realm.Clock() + 7200;
}

void Draw(Turn& turn, const ask::BuyJackpot& asked) {
  Player& player = turn.player();
  Jackpot& draw = player.Activity->Jackpot;
  Turn::Require(draw.Rewards.size() == 13, "Vòng quay chưa có quà.");
  const bool ten = asked.jackpot_type == 10;
  // Free tickets pay for single draws only; a draw of ten always costs cash.
  if (!ten && draw.FreeTicket > 0) {
    --draw.FreeTicket;
  } else {
    PayCash(player, player.Price->Prices[ten ? 10 : 9]);
  }
  BuyJackpotResponse answer;
  for (int i = 0; i < (ten ? 10 : 1); ++i) {
    // Each draw is made from all the places again, so one reward can come twice. The answer keeps
    // only the place of the last one.
    answer.Index = turn.Luck(draw.Rewards.size());
    const Gift& won = draw.Rewards[static_cast<size_t>(answer.Index)];
    Give(player, won);
    // Gives each cell the next free number. The gifts number their cells for themselves, so under
    // their own keys a second prize would overwrite the first.
    const auto show = [](auto& all, const auto& cells) {
      for (const auto& [place, cell] : cells) all[static_cast<int32_t>(all.size())] = cell;
    };
    show(answer.Reward.Resources, won.Resources);
    show(answer.Reward.Items, won.Items);
    show(answer.Reward.Gems, won.Gems);
    show(answer.Reward.Equips, won.Equips);
    show(answer.Reward.Cards, won.Cards);
  }
  if (ten) {
    draw.LastDraw10At = turn.realm.Clock();
    ++draw.AccumDraw10;
  }
  turn.Answer(answer);
}

const bool kRules = Register({Buy, BuyPrivilege, BuySale, Exchange, Browse, BuyFromMarket,
                              OfferPiece, LookAtDraw, ChangeDraw, Draw}) &&
                    RegisterPassing(SellPieces) && RegisterPassing(ChangeInTime);

// What costs less changes by itself: small things by the hour, chests by the week.
struct Round {
  // Both ends are included.
  int32_t first, last;  // of the sales
  // The shift is added to the time before it is divided into periods and taken off the boundary
  // again, so it decides where a period begins.
  int64_t period, shift;
};
constexpr int64_t kHour = 3600, kDay = 24 * kHour, kZone = 7 * kHour;
// The Unix epoch fell on a Thursday, three days after a Monday. With this shift weeks turn on
// Mondays, and with kZone at midnight of UTC+7.
constexpr int64_t kMonday = 3 * kDay;  // of the first week that was ever counted
constexpr Round kHourly = {1, 12, kHour, 0};
constexpr Round kDaily = {21, 28, kDay, kZone};
constexpr Round kWeekly = {41, 48, 7 * kDay, kZone + kMonday};

// Six ids at a time move round the range as the period number grows. Day 20,000 starts at 120,000
// % 8 = 0 and offers 21 to 26; the next day offers 27, 28 and then 21 to 24. Since all follows
// from the time, missed periods are simply skipped. Clearing BoughtList makes the offers buyable
// again.
template <class Sales>
void Renew(Sales& sales, int64_t now, const Round& round) {
  if (sales.NextRefreshAt > now) return;
  constexpr int64_t kOffered = 6;
  const int64_t number = (now + round.shift) / round.period;
  sales.NextRefreshAt = (number + 1) * round.period - round.shift;
  sales.BoughtList.clear();
  sales.SaleOffListId.clear();
  for (int64_t i = number * kOffered; i < (number + 1) * kOffered; ++i) {
    sales.SaleOffListId.push_back(round.first +
                                  static_cast<int32_t>(i % (round.last - round.first + 1)));
  }
}

const bool kPassing = RegisterPassing([](Realm&, Person& person, int64_t now) {
  Activity& activity = *person.player.Activity;
  Renew(activity.HourlySaleOff, now, kHourly);
  Renew(activity.DailySaleOff, now, kDaily);
  Renew(activity.WeeklySaleOff, now, kWeekly);
  // Kept as long as the list of ids beside it, after that list may have been renewed.
  activity.HourlySaleOff.SaleOffListPrice.resize(activity.HourlySaleOff.SaleOffListId.size());
});

}  // namespace
}  // namespace realm
