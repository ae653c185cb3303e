/*
 * Gathers all that a player may ask about by name, each with its use, where it comes from and what
 * is next, in sentences fitted to the one who asks. ThingsFor builds the list anew at each call:
 * helpers append to the same vector from the rule tables, and many of them look into the player's
 * state to choose a sentence. The player is only read, never changed. Words in braces within the
 * sentences are left in the text as they are, so they must get past fmt unharmed. The small
 * questions at the end, such as the level of a building, serve the longer answers above.
 */
#include "realm/server/things.h"

#include <algorithm>
#include <map>

#include "data/rules/buildings.h"
#include "data/rules/features.h"
#include "data/rules/heroes.h"
#include "data/rules/indexes.h"
#include "data/rules/research.h"
#include "data/rules/rewards.h"
#include "platform/text/unicode.h"
#include "realm/models/activity.h"
#include "realm/models/battle.h"
#include "realm/models/city.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/player.h"
#include "realm/server/people.h"
#include "realm/server/topics/parts.h"
#include "tables/battles.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/guild.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "tables/shops.h"

namespace realm {
namespace {

// The building that his craft raises, perhaps a later one.
std::string Office(const HAbilities& has, const Player& lord) {
  // The first job in table order whose craft is among his six slots decides, and later matches are
  // not told. A craft of 0 or less is passed over, or else a slot that holds 0 would match it.
  for (const tables::JobInfo& job : tables::JobInfo::mapInfo) {
    const int32_t craft = DataHelper::CraftFor(job.Building);
    const int32_t all[] = {has.Slot1, has.Slot2, has.Slot3, has.Slot4, has.Slot5, has.Slot6};
    if (craft <= 0 || std::ranges::find(all, craft) == std::end(all)) continue;
    const std::string name = NameOf(RowOf<tables::BuildingInfo>(job.Building).Name);
    // Level 0 means that it isn't built yet, so the sentence speaks of later instead of sending
    // the player to a post he can't fill.
    if (LevelOf(lord, job.Building) == 0) {
      return fmt::format(" Sau này dựng {} thì cho người ấy coi, hợp lắm.", name);
    }
    return fmt::format(" Việc trong thành thì hợp coi {}: ngài giao ở Tướng, mục Chức vụ.", name);
  }
  return "";
}

// How many of his lord's heroes are stronger.
int64_t StrongerThan(const Hero& hero, const Player& lord) {
  // Strictly greater, so neither he himself nor his equals count. With powers of 900, 700 and 700
  // both of the last have one above them, and Place calls each the second of three.
  return std::ranges::count_if(
      lord.Heroes->Heroes_, [&hero](const auto& other) { return other.second.Power > hero.Power; });
}
std::string Place(const Hero& hero, const Player& lord) {
  const int64_t stronger = StrongerThan(hero, lord);
  return stronger == 0 ? "mạnh nhất dưới trướng ngài"
                       : fmt::format("mạnh thứ {} trong {} tướng của ngài", stronger + 1,
                                     lord.Heroes->Heroes_.size());
}

// Invitations bring only those of one's own land.
std::string WaysToCards(const tables::HeroInfo& hero, const Player& asker) {
  // The land is checked first, since for a hero of another land neither of the two ways below is
  // told. After that, ChieuMo above 0 means that invitations may bring his cards.
  const auto& person = tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID);
  if (hero.Kingdom != asker.Index->KingdomId) return std::string(topics::kHeroesOfOtherLands);
  return person.ChieuMo > 0 ? "Ngài mời ở Chiêu mộ thì có khi được thẻ người ấy."
                            : "Ngài vào Chiêu mộ, mục Triệu tập, chạm người ấy là thấy thẻ ở đâu.";
}

// Has two quite different answers: for a hero who already serves, his level, rank, use in battle
// and post, and for any other, the price in cards and the way to them.
std::string About(const tables::HeroInfo& hero, const Player& asker, advice::Stores stores) {
  const auto own = asker.Heroes->Heroes_.find(hero.id);
  if (own != asker.Heroes->Heroes_.end()) {
    // Entries with a leader count as places in the army. He is worth sending while fewer heroes
    // are stronger than there are places: with 5 places, the one with 4 above him still fits, the
    // one with 5 above him doesn't.
    const auto& army = asker.Battle->PvpAtkForce1;
    const auto places =
        std::ranges::count_if(army, [](const auto& one) { return one.second.LeaderId > 0; });
    return fmt::format(
        "Người ấy theo ngài rồi, cấp {}, {}: {}.{}", own->second.Level, Place(own->second, asker),
        StrongerThan(own->second, asker) < places ? "cứ cho ra trận, bấm Tự xếp là có chỗ"
                                                  : "ra trận thì đã đủ người mạnh hơn",
        Office(own->second.Ability, asker));
  }
  // No entry for his cards means none held.
  const auto cards = asker.Inventory->Cards.find(hero.id);
  const int32_t held = cards == asker.Inventory->Cards.end() ? 0 : cards->second;
  const bool leads_him =
      tables::KingdomInfo::mapInfo.OrUnknown(asker.Index->KingdomId).Leader == hero.id;
  // The order of the cases matters. Having enough cards comes before all others, so nobody is told
  // how to find what he already has. Then come the leader of the player's own land and two heroes
  // with their own way, and WaysToCards answers for the rest. Unless the stores are to be told,
  // both the count and the case of enough cards are left out, as either would speak of what he
  // holds. The words in braces are arguments, not part of the format, so fmt leaves them alone.
  return fmt::format("Tướng bậc {}, đất {}. Mời về cần {} thẻ{}. {}", hero.Talent,
                     NameOf(tables::KingdomInfo::mapInfo.OrUnknown(hero.Kingdom).Name),
                     tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).NeedCard,
                     stores == advice::Stores::Told ? fmt::format(", ngài có {}", held) : "",
                     stores == advice::Stores::Told &&
                             held >= tables::HeroSubIDInfo::mapInfo.OrUnknown(hero.SubID).NeedCard
                         ? "Đủ thẻ rồi: ngài vào Chiêu mộ, mục Triệu tập mà mời về."
                     : leads_him               ? "{founder}"
                     : hero.SubID == kTrungNhi ? "{Trung Nhi}"
                     : hero.SubID == kTrieuThiTrinh
                         ? "{her post} Đủ thẻ thì bà về: ngài vào Chiêu mộ, mục Triệu tập mà xem."
                         : WaysToCards(hero, asker));
}

std::vector<Thing> Buildings(const Player& asker) {
  namespace building = DataHelper::building;
  // Only buildings listed here are told. Being a map, it gives them by rising id, whatever the
  // order of these lines.
  static const std::map<int32_t, const char*> uses = {
      {building::kFarm, "Làm ra lương thực. Cho đủ người cày thì kho mới đầy."},
      {building::kWorkshop, "Làm ra vàng. Cho đủ thợ vào thì vàng về đều."},
      {building::kHouse, "Chỗ ở cho dân: dân đông mới đủ người cày, người làm thợ."},
      {building::kTrainingGround, "Gom dân binh, để Doanh trại luyện thành quân."},
      {building::kQuarry, "Đục ra đá hoa cương để nâng nhà."},
      {building::kBarracks, "Tuyển quân ở đấy, quân đông cũng ở đấy."},
      {building::kMilitaryAcademy, "Khích lệ quân ở đấy: nhiệt huyết cao thì đánh hăng hơn."},
      {building::kLab, "Học cách luyện quân mới, học cho ruộng với phường làm được nhiều hơn."},
      {building::kWarehouse, "Chứa vàng với lương. Kho cao thì chứa được nhiều."},
      {building::kHiddenWarehouse, "Giấu của: thành bị đánh thì của trong ấy vẫn còn nguyên."},
      {building::kSpyCentre, "Cho người đi dò thành kẻ khác trước khi đánh."},
      {building::kTemple, "Giữ cho lòng dân cao, sản lượng khỏi giảm."},
      {building::kShieldFactory, "Làm khiên cho bộ binh."},
      {building::kBowFactory, "Làm cung cho cung thủ."},
      {building::kElephantFactory, "Nuôi voi cho tượng binh."},
      {building::kHorseFactory, "Nuôi ngựa cho kỵ binh."},
      {building::kSwordFactory, "Rèn đao cho đao binh."},
      {building::kHeadquarters, "Phủ cao đến đâu thì nhà khác được cao đến đó."}};
  std::vector<Thing> told;
  told.reserve(uses.size());
  constexpr std::pair<int32_t, const char*> kHeld[] = {
      {building::kShieldFactory, "{held shields} "},
      {building::kBowFactory, "{held bows} "},
      {building::kElephantFactory, "{held elephants} "},
      {building::kHorseFactory, "{held horses} "},
      {building::kSwordFactory, "{held swords} "}};
  for (const auto& [id, use] : uses) {
    // Only the five that make arms or raise animals have such an opening. For the others find
    // gives the end, and the source is just what Standing says.
    const auto* held = std::ranges::find(kHeld, id, &std::pair<int32_t, const char*>::first);
    told.push_back({.name = NameOf(RowOf<tables::BuildingInfo>(id).Name),
                    .use = use,
                    .source = (held == std::end(kHeld) ? "" : held->second) + Standing(asker, id),
                    .next = fmt::format("{{next level {}}}", id)});
  }
  std::ranges::reverse(told);  // who names the palace mostly asks what it opens
  // Some are called by one word.
  for (const auto& [id, name] : {std::pair(building::kFarm, "Ruộng"),
                                 {building::kWorkshop, "Phường"},
                                 {building::kLab, "Viện"},
                                 {building::kHouse, "Nhà dân"}}) {
    // Finds the entry made above by the same name and adds a copy of it under the short one. Each
    // id here must also be in uses, or find would return the end and there would be nothing to
    // copy. push_back may be given an element of its own vector, even when it has to grow.
    const std::string whole = NameOf(RowOf<tables::BuildingInfo>(id).Name);
    told.push_back(*std::ranges::find(told, whole, &Thing::name));
    told.back().name = name;
  }
  return told;
}

// Where the castle leads.
const Thing kScreens[] = {
    {"Chiêu mộ", "Mời người tài ở đấy, mỗi lần mất một vé hay một Thư mời.",
     "Nút ở hàng dưới màn hình. Mỗi lần mời mất một vé hay một Thư mời, hết thì trả ngọc, giá ghi "
     "trên nút."},
    {"Tướng phủ vươn cao", "Kích hoạt một lần bằng ngọc, rồi phủ lên tới mốc nào là có quà mốc ấy.",
     "Ở Lễ hội, mép phải. Kích hoạt một lần bằng ngọc, rồi phủ lên tới mốc nào là có quà mốc ấy."},
    {"Xu võ đài", "Đem đổi đồ ở Thi tài, Võ đài, mục Cửa hàng.",
     "Thắng vòng nào ở Võ đài, hay đoán trúng người thắng ở Bầu chọn, là có xu vòng ấy."},
    {"Xu hội", "Đem đổi đồ ở Bang hội, mục Cửa hàng hội.",
     "Góp cho hội thì được điểm, đem điểm vào Nghiên cứu của hội thì có xu."},
    {"Xu Bình Loạn", "Đem đổi đồ ở Thi tài, Bình Loạn, mục Cửa hàng.",
     "Đánh góp thủ lĩnh giặc lần nào là có xu lần ấy."},
    {"Triệu tập", "Gom đủ thẻ của ai thì mời người ấy về ở đấy.",
     "Ngài mở Chiêu mộ ở hàng dưới, vào mục Triệu tập."},
    {"Xuất chinh", "Đánh giặc ở đấy: thắng thì có vàng, lương với uy danh.",
     "Nút to ở góc dưới bên phải."},
    {"Đối thủ", "Thành của những người quanh đây: dò thám, đánh, báo thù đều ở đấy.",
     "Nút ở hàng dưới màn hình, hình hai thanh gươm."},
    {"Chiến báo", "Ghi lại các trận đã đánh: ai đến, mất gì, được gì.",
     "Ngài mở Đối thủ ở hàng dưới, bấm Chiến báo."},
    {"Thi tài", "Vào Võ đài, Thanh Đàm, Cổ Loa với Bình Loạn là từ đấy.",
     "Nút ở mép phải màn hình, dưới Lễ hội. {ready}"},
    {"Giá hời", "Hàng bớt giá trong chốc lát, giá cũ bị gạch đi.",
     "Ở Chợ, ngay mục đầu: đồng hồ ghi tới lúc đổi hàng."},
    {"Kho tàng", "Lương, vàng, khí giới, voi ngựa bán lấy ngọc.", "Một mục ở Chợ, hàng dưới."},
    {"Hội hoa mai", "Làm việc ngày hội để nhặt cánh mai với hoa mai, rồi đổi lấy quà.",
     "Ở Lễ hội, mép phải: làm việc ngày hội là nhặt được hoa, đem đổi lấy quà."},
    {"Anh hùng hội tụ", "Rút thẻ tướng ở đấy, đủ mốc thì thêm quà.", "Ở Lễ hội, mép phải."},
    {"Giờ vàng", "Ngày hội có quà thêm cho ai nạp đủ mốc ngọc, đồng hồ ghi tới lúc hết.",
     "Ở Lễ hội, mép phải: đồng hồ ghi còn bao lâu."},
    {"Thẻ tháng", "Mua một lần thì ngày nào cũng có quà để nhận.",
     "Ở Quà, mép phải, giá ghi trên nút."},
    {"Hòm thư", "Thư của triều đình với người quen, có khi kèm quà.",
     "Phong thư cạnh tên ngài, góc trên bên trái."},
    {"Tin tức", "Có gì mới thì báo ở đấy.", "Ngài mở Hòm thư, mục Tin tức."},
    {"Trò chuyện", "Nói với thiên hạ, với hội, hay nhắn riêng một người.",
     "Ô có câu chuyện mới nhất ở góc dưới bên trái."},
    {"Sổ trận", "Xem lại từng cuộc giao chiến trong trận.",
     "Ở Thanh Đàm là nút ở mép phải, ở Cổ Loa thì ngài chạm vào dòng tin trận."},
    {"Thành tích", "Những việc lớn làm dần, đủ mốc là có thưởng.",
     "Ngài chạm cuốn sổ ở góc dưới bên trái, mục Thành tích."},
    {"Phong hàm", "Tướng được phong hàm thì mạnh thêm. Học quan chế thì mở thêm hàm.",
     "Ngài chạm chân dung mình, vào Cài đặt, bấm Phong hàm."}};

}  // namespace

// Lists resources, then items, then cards, each named from its own table, as "amount name" with
// commas between. An empty gift gives an empty string.
std::string GoodsOf(const Gift& gift) {
  std::vector<std::string> goods;
  for (const auto& [place, cell] : gift.Resources) {
    const int32_t name = tables::ResourceTypeInfo::mapInfo.OrUnknown(cell.ResourceType).Name;
    goods.push_back(fmt::format("{} {}", Grouped(cell.Quantity), NameOf(name)));
  }
  for (const auto& [place, cell] : gift.Items) {
    const int32_t name = tables::ItemInfo::mapInfo.OrUnknown(cell.ItemType).Name;
    goods.push_back(fmt::format("{} {}", Grouped(cell.Quantity), NameOf(name)));
  }
  for (const auto& [place, cell] : gift.Cards) {
    const int32_t name = tables::HeroInfo::mapInfo.OrUnknown(cell.HeroId).Name;
    goods.push_back(fmt::format("{} thẻ {}", cell.Quantity, NameOf(name)));
  }
  return fmt::format("{}", fmt::join(goods, ", "));
}

// Takes the first offer in table order that fits. An empty answer means that no such page sells
// the item, and ThingsFor then looks further.
std::string SoldAt(int32_t item) {
  static const std::map<int32_t, std::string_view> pages = {{0, "Ngài mua được ngay lúc dùng"},
                                                            {2, "Chợ, mục Nâng cấp có bán"},
                                                            {3, "Chợ, mục Kho tàng có bán"},
                                                            {4, "Chợ, mục Đặc biệt có bán"}};
  for (const tables::ShopInfo& offer : tables::ShopInfo::mapInfo) {
    // Offers with a handler outside these pages, without a price in Cash or without a reward are
    // passed over, so brings is read only when there is one.
    const auto page = pages.find(offer.Handler);
    if (page == pages.end() || offer.Cash <= 0 || offer.Reward.empty()) continue;
    // Only the first reward is looked at, as kind, id and amount. One of {reward::kItem, 12, 5}
    // with a Cash of 40 answers for item 12 and tells of 5 for 40.
    const tables::Ints& brings = offer.Reward[0];
    if (brings[0] != reward::kItem || brings[1] != item) continue;
    return fmt::format("{}: {} ngọc được {}.", page->second, offer.Cash, brings[2]);
  }
  return "";
}

// What one buys in the middle of a war.
static std::string SoldInWar(int32_t item) {
  constexpr int32_t kLastOnTiles = 4;
  for (const tables::TileBattleShopInfo& offer : tables::TileBattleShopInfo::mapInfo) {
    // Reward is a flat row here, not a list of rows as in the other shop, and its second number is
    // the item. Offers up to id 4 belong to one war, those after it to the other.
    if (offer.Reward[1] != item) continue;
    return fmt::format(
        "Vào trận {} rồi ngài bấm Mua, trả bằng {}.",
        offer.id <= kLastOnTiles ? "Thanh Đàm" : "Cổ Loa",
        text::Lower(NameOf(RowOf<tables::ResourceTypeInfo>(offer.NeedResType).Name)));
  }
  return "";
}

static void AddSkills(std::vector<Thing>& told) {
  constexpr const char* kBooks =
      "Chợ, mục Đặc biệt có Tráp binh thư, cho chọn một cuốn. Có sách thì mở Tướng, vào Kỹ năng mà "
      "dạy.";
  for (const tables::StrategyInfo& one : tables::StrategyInfo::mapInfo) {
    told.push_back({.name = NameOf(one.Name),
                    .use = "Kế sách của tướng. " + NameOf(one.ActiveEffectDesc),
                    .source = kBooks,
                    .next = "{points of strategies}"});
  }
  // These have no next step, and the three texts are given by position: name, use, source.
  for (const tables::HAbilityInfo& one : tables::HAbilityInfo::mapInfo) {
    told.push_back({NameOf(one.Name), "Kỹ năng của tướng. " + NameOf(one.Description),
                    "Ngài mở Tướng, chọn người, vào Kỹ năng mà đổi."});
  }
}

static void AddStudies(std::vector<Thing>& told, const Player& asker) {
  constexpr int32_t kNewLand = 6;  // is also what people do in their homes
  // The order is fixed by the table: the Type of a study, counted from 1, picks its page here.
  // Type 1 is the first pair and Type 5 the last, so a new page goes where its Type says.
  constexpr std::pair<const char*, const char*> kPages[] = {
      {"Nông thương",
       "Học cho ruộng, phường nghề với dân làm được nhiều hơn, thợ xây rẻ và nhanh hơn."},
      {"Quân sự", "Học luyện từng loại quân, rồi cho quân ấy mạnh thêm."},
      {"Binh khí", "Học xong thì nâng cấp, nâng phẩm chất, khảm ngọc cho trang bị được."},
      {"Quan chế", "Học xong thì phong được hàm cao hơn cho tướng, tướng đi việc cũng nhanh hơn."},
      {"Xưởng trại", "Học cho xưởng với trại làm ra nhiều khí giới, voi ngựa hơn."}};
  const auto where = [](const char* page) {
    return fmt::format("Học ở Viện nghiên cứu, mục {}.", page);
  };
  for (const auto& [page, use] : kPages) {
    told.push_back({.name = fmt::format("Nghiên cứu {}", page),
                    .use = use,
                    .source = where(page),
                    .is_whole = true});
  }
  for (const tables::ResearchPosInfo& one : tables::ResearchPosInfo::mapInfo) {
    // A row without studies has nothing to describe, and Child[0] below would not exist.
    if (one.Child.empty() || one.id == kNewLand) continue;
    int64_t ends = 0;  // while it is studied
    // The player's list goes by single studies, while a row holds several in Child. If one of
    // these is under way, its end becomes that of the row, and 0 stays as the sign that none is.
    for (const auto& [study, end] : asker.Activity->Researching) {
      if (std::ranges::find(one.Child, study) != one.Child.end()) ends = end;
    }
    told.push_back({.name = NameOf(one.Name),
                    .use = NameOf(RowOf<tables::ResearchInfo>(one.Child[0]).Description),
                    .source = where(kPages[static_cast<size_t>(one.Type - 1)].first),
                    .next = ends == 0 ? ""
                                      : fmt::format("Viện nghiên cứu đang học, tới {} thì xong.",
                                                    HourOf(ends)),
                    .is_whole = true});
  }
}

static void AddGear(std::vector<Thing>& told) {
  constexpr int32_t kSets = 6;  // then come seals
  constexpr const char* kSold = "Chợ, mục Chợ có người bán từng món, lấy ngọc.";
  for (const tables::EquipKindInfo& one : tables::EquipKindInfo::mapInfo) {
    // Both loops leave out kinds above kSets, so neither the seals nor their single pieces are
    // told as parts of a set of six.
    if (one.id > kSets) continue;
    told.push_back({.name = NameOf(one.Name),
                    .use = "Bộ đồ có sáu món, tướng mặc đủ thì mạnh thêm.",
                    .source = kSold,
                    .is_whole = true});
  }
  for (const tables::EquipInfo& one : tables::EquipInfo::mapInfo) {
    if (one.Kind > kSets) continue;
    told.push_back({.name = NameOf(one.Name),
                    .use = fmt::format("Một món của {}, cho tướng mặc.",
                                       NameOf(RowOf<tables::EquipKindInfo>(one.Kind).Name)),
                    .source = kSold,
                    .is_whole = true});
  }
}

// Those who guard a chest of the campaign have names.
static void AddGuards(std::vector<Thing>& told) {
  constexpr int32_t kFirstNamed = 451;
  for (const tables::PvECastleInfo& castle : tables::PvECastleInfo::mapInfo) {
    for (const int32_t force : castle.CampForces) {
      const tables::Ints& troops = RowOf<tables::PvEForceInfo>(force).Troops;
      // The first troop of a force decides: from kFirstNamed on it has a name of its own, and the
      // force is told under it. Other forces are skipped.
      if (troops[0] < kFirstNamed) continue;
      int64_t men = 0;
      // Counts the whole force, the named one included: troops with 100, 50 and 50 soldiers make
      // 200.
      for (const int32_t troop : troops) men += RowOf<tables::PvETroopInfo>(troop).Soldiers;
      told.push_back(
          {.name = NameOf(RowOf<tables::PvETroopInfo>(troops[0]).Name),
           .use = fmt::format("Tướng giặc giữ rương trên đường tới {}, có {} quân. Ngài so "
                              "với quân mình rồi hãy đánh.",
                              NameOf(castle.Name), Grouped(men)),
           .is_hero = true});
    }
  }
}

static void AddRanks(std::vector<Thing>& told, const Player& asker) {
  for (const tables::WarlordTitleInfo& one : tables::WarlordTitleInfo::mapInfo) {
    // The id of a title is also the level it belongs to, so comparing it with the player's level
    // tells whether he has it. If not, NeedGlory is the full sum and the rest is what he lacks:
    // 5000 needed with 4200 in hand leaves 800.
    told.push_back({.name = NameOf(one.Name),
                    .use = fmt::format("Đó là chức của người cấp {}, lên bằng uy danh.", one.id),
                    .source = asker.Game->Level >= one.id
                                  ? "Ngài lên tới chức ấy rồi."
                                  : fmt::format("Chức ấy cần {} uy danh, ngài còn thiếu {}.",
                                                Grouped(one.NeedGlory),
                                                Grouped(one.NeedGlory - asker.Game->Glory)),
                    .is_whole = true});
  }
}

// The castles of the campaign, each behind the one before.
static void AddCastles(std::vector<Thing>& told, const Player& asker) {
  // The name of the castle one row up. The way to a castle not yet reached is told by it, so the
  // table's rows must follow the order of the campaign.
  std::string before;
  for (const tables::PvECastleInfo& castle : tables::PvECastleInfo::mapInfo) {
    const std::string name = NameOf(castle.Name);
    const auto reached = asker.Castle->Campaign.find(castle.id);
    const size_t camps = castle.CampForces.size();
    std::string way = fmt::format("Ngài hạ xong {} thì mới đánh tới đấy được.", before);
    if (reached != asker.Castle->Campaign.end()) {
      // FightingIndex serves as the number of camps beaten. At 3 of 5 the player is told to go on,
      // at 5 that all are done.
      const auto beaten = static_cast<size_t>(reached->second.FightingIndex);
      way = beaten >= camps
                ? "Ngài hạ hết đồn ở đấy rồi."
                : fmt::format("Ngài hạ được {} trong {} đồn ở đấy. Vào Xuất chinh mà đánh tiếp.",
                              beaten, camps);
    }
    // A castle without camps isn't told itself, yet its name is still kept for the next one.
    if (camps > 0) told.push_back({.name = name, .use = way, .source = way});
    before = name;
  }
}

// The answers begin with a space because they are added to the end of the item's use, and an item
// that no rule fits adds nothing. The rules are tried in turn and the first that fits wins.
static const char* WhereUsed(int32_t item) {
  constexpr int32_t kInvitations[] = {9, 10, 53, 54};
  if (std::ranges::find(kInvitations, item) != std::end(kInvitations))
    return " Ngài dùng ở Chiêu mộ, hàng dưới.";
  // Chests are known by the first word of their shown name, not by id, so this depends on the
  // wording in the tables.
  if (NameOf(RowOf<tables::ItemInfo>(item).Name).starts_with("Rương ")) {
    return " Ngài mở Kho đồ, mục Vật phẩm, chọn nó rồi bấm Dùng.";
  }
  // Both ends of each range belong to it: 11 to 14 are for haste, 15 to 18 for lessons.
  constexpr int32_t kFirstHaste = 11, kLastHaste = 14, kFirstLesson = 15, kLastLesson = 18;
  if (item >= kFirstHaste && item <= kLastHaste) {
    return " Ngài chạm nhà đang xây, bấm Rút ngắn là dùng được.";
  }
  return item >= kFirstLesson && item <= kLastLesson
             ? " Ngài mở Tướng, chọn người, chạm mầm cây cạnh thanh kinh nghiệm mà cho dùng."
             : "";
}

// As people call them who have learned of them elsewhere.
constexpr std::pair<std::string_view, const char*> kAlsoCalled[] = {
    {"Triệu Thị Trinh", "Bà Triệu"},
    {"Trưng Trắc", "Bà Trưng"},
    {"Trưng Trắc", "Trưng Vương"},
    {"Quang Trung", "Nguyễn Huệ"},
    {"Trần Hưng Đạo", "Trần Quốc Tuấn"},
    {"Lý Công Uẩn", "Lý Thái Tổ"},
    {"Lê Lợi", "Lê Thái Tổ"},
    {"Đinh Bộ Lĩnh", "Đinh Tiên Hoàng"},
    {"Lê Hoàn", "Lê Đại Hành"}};

// Looks for the name anywhere in what was said, both sides in small letters and without marks, so
// "ba trieu o dau" finds Triệu Thị Trinh by her other name. The hero's own name is tried first,
// then those from the table above.
bool IsNamed(const tables::HeroInfo& hero, std::string_view said) {
  const auto plain = [](std::string_view words) {
    return text::WithoutMarks(InSmallLetters(words));
  };
  const std::string line = plain(said), name = NameOf(hero.Name);
  return line.find(plain(name)) != line.npos ||
         std::ranges::any_of(kAlsoCalled, [&](const auto& known) {
           // The left name is compared as it stands, marks and all, so it must be spelled just as
           // the hero's name in the tables. Only the other name is made plain.
           return known.first == name && line.find(plain(known.second)) != line.npos;
         });
}

std::vector<Thing> ThingsFor(const Player& asker, advice::Stores stores) {
  std::vector<Thing> told = Buildings(asker);
  told.insert(told.end(), std::begin(kScreens), std::end(kScreens));
  for (const tables::ItemInfo& item : tables::ItemInfo::mapInfo) {
    Thing thing{NameOf(item.Name), NameOf(item.EffectDetail), SoldAt(item.id)};
    // An item without a name can't be asked for, and one without an effect has nothing to tell.
    // This is checked before WhereUsed adds its words, which would hide an empty use.
    if (thing.name.empty() || thing.use.empty()) continue;
    thing.use += WhereUsed(item.id);
    // The market goes first, then the shops of the wars. If neither has the item, the last branch
    // below says that it comes only in gifts.
    if (thing.source.empty()) thing.source = SoldInWar(item.id);
    constexpr int32_t kTickets[] = {53, 54}, kBlossoms[] = {84, 85};
    // For tickets and blossoms the source is replaced even if a shop was found above.
    if (std::ranges::find(kTickets, item.id) != std::end(kTickets)) {
      thing.source = topics::kHoursOfTickets;
    } else if (std::ranges::find(kBlossoms, item.id) != std::end(kBlossoms)) {
      thing.source = "Ở Lễ hội, mép phải: làm việc ngày hội của Hội hoa mai mà nhặt.";
    } else if (thing.source.empty()) {
      thing.source = "Món ấy Chợ không bán, chỉ có trong quà: Lễ hội, Quà, việc trong cuốn sổ.";
    }
    // The player's own count is told only when his stores may be spoken of. An item that he has no
    // entry for counts as 0.
    if (stores == advice::Stores::Told) {
      const auto own = asker.Inventory->Items.find(item.id);
      thing.owned = fmt::format("Kho đồ của ngài có {} {}.",
                                own == asker.Inventory->Items.end() ? 0 : own->second, thing.name);
    }
    told.push_back(std::move(thing));
  }
  // The tasks are made for this loop alone, so the name can be moved out of each. A task that
  // brings nothing gets no sentence about a reward.
  for (advice::Task& one : advice::Tasks(asker)) {
    const std::string reward = one.brings.empty() ? "" : fmt::format(" Xong được {}.", one.brings);
    told.push_back({.name = std::move(one.name), .use = one.asks + reward, .is_whole = true});
  }
  AddSkills(told);
  AddStudies(told, asker);
  AddGear(told);
  AddGuards(told);
  AddRanks(told, asker);
  AddCastles(told, asker);
  for (const tables::HeroInfo& hero : tables::HeroInfo::mapInfo) {
    // Of the forms that a hero has in different lands, only the one this player would get is told.
    // If ComesAs turns hero 3021 into 1021, then 3021 is skipped here and 1021 is told on its own
    // turn. Ids from kFirstNpc on are left out altogether.
    if (hero.id >= DataHelper::kFirstNpc || ComesAs(asker, hero) != hero.id) continue;
    const std::string name = NameOf(hero.Name);
    Thing thing{.name = name,
                .use = About(hero, asker, stores),
                .source = NameOf(RowOf<tables::HeroStoryInfo>(hero.Story).Story),
                .is_hero = true};
    // Advice on raising him is given only for a hero who already serves. It is set before the
    // copies below are made, so that they carry it too.
    if (asker.Heroes->Heroes_.contains(hero.id)) {
      thing.raised =
          "Ngài mở Tướng, chọn người ấy, chạm mầm cây cạnh thanh kinh nghiệm rồi mời trà, cơm hay "
          "rượu nếp. Cho ra trận cũng lên cấp dần. {lessons}";
    }
    // Adds a full copy for each other name, so a hero with two of them is told three times. This
    // must come before the move below, which leaves thing without its contents.
    for (const auto& [known, too] : kAlsoCalled) {
      if (name != known) continue;
      told.push_back(thing);
      told.back().name = too;
    }
    told.push_back(std::move(thing));
  }
  return told;
}

// Tells in which form a hero comes to this player. The leader of any land is always himself. For
// others HeroOnCard looks up the form for the player's land by SubID, and 0 from it means that
// there is none, so the hero stays as he is.
int32_t ComesAs(const Player& player, const tables::HeroInfo& hero) {
  const auto& lands = tables::KingdomInfo::mapInfo;
  if (std::ranges::find(lands, hero.id, &tables::KingdomInfo::Leader) != lands.end()) {
    return hero.id;
  }
  const int32_t own = DataHelper::HeroOnCard(player.Index->KingdomId, hero.SubID);
  return own == 0 ? hero.id : own;
}

// Here who is a SubID, not the id of a hero, so any form of the same person counts.
bool Serves(const Player& player, int32_t who) {
  return std::ranges::any_of(player.Heroes->Heroes_, [who](const auto& hero) {
    return tables::HeroInfo::mapInfo.OrUnknown(hero.first).SubID == who;
  });
}

// A building without an entry has level 0, which the callers here read as not built.
int32_t LevelOf(const Player& player, int32_t building) {
  const auto found = player.Castle->Buildings.find(building);
  return found == player.Castle->Buildings.end() ? 0 : found->second.Level;
}

// Only the spy centre waits for a study: it does so until the bit of spies is set in the player's
// GameFeature.
bool NeedsStudy(const Player& player, int32_t building) {
  return building == DataHelper::building::kSpyCentre &&
         (player.Game->GameFeature & feature::kSpies) == 0;
}

// Tells the first thing that applies: that it stands, that the palace is too low, that a study is
// lacking, or that it can be built now. The palace is checked before the study, so a player who
// lacks both hears of the palace. With a palace at 5 and 8 required, he is told both numbers.
std::string Standing(const Player& player, int32_t building) {
  const int32_t own = LevelOf(player, building);
  const int32_t palace = LevelOf(player, DataHelper::building::kHeadquarters);
  const int32_t needed = RowOf<tables::BuildingInfo>(building).RequireHQLevel;
  if (own > 0) {
    return fmt::format(
        "Ở ngay trong thành ngài, đang cấp {}{}.", own,
        needed > 1 ? fmt::format(", dựng được từ lúc Tướng phủ cấp {}", needed) : "");
  }
  if (needed > palace) {
    return fmt::format("Tướng phủ cấp {} mới dựng được, phủ ngài đang cấp {}.", needed, palace);
  }
  if (NeedsStudy(player, building)) {
    // OpensFeature gives the id of a row in the table of studies, whose name is then shown.
    const int32_t study = research::OpensFeature(feature::kSpies);
    return fmt::format("Ngài học “{}” ở Viện nghiên cứu đã, rồi mới dựng được.",
                       NameOf(RowOf<tables::ResearchPosInfo>(study).Name));
  }
  return "Ngài dựng được rồi đấy: chạm vào nền nhà trong thành, bấm Nâng cấp.";
}

}  // namespace realm
