/*
 * Decides which hero holds which title and turns the title into attributes. Proclaim opens titles
 * from finished research as entries with holder 0, Grant fills or empties them, and AddTitle reads
 * them back for one hero. The warlord is kept apart from that map, in the player's index and among
 * his heroes, and is named through LeadOthers.
 */
#include <algorithm>

#include "realm/messages/heroes.h"
#include "realm/models/activity.h"
#include "realm/models/heroes.h"
#include "realm/models/inventory.h"
#include "realm/models/player.h"
#include "realm/server/people.h"
#include "realm/server/rules/heroes.h"
#include "tables/city.h"
#include "tables/heroes.h"
#include "tables/rules.h"

// The titles that a lord grants: research opens them, a hero holds one.
namespace realm {
namespace {

constexpr int32_t kWarlord = 13, kOpensTitle = 21;  // a title, an effect of research

void Grant(Turn& turn, const ask::AssignGeneralTitle& asked) {
  Player& player = turn.player();
  const auto title = player.Heroes->Titles.find(asked.title_id);
  // A title is open when it has an entry, even a vacant one. The warlord's is refused here because
  // it isn't held through this map.
  Turn::Require(title != player.Heroes->Titles.end() && title->first != kWarlord,
                "Hàm này chưa mở.");
  // Removal needs only the title, so the hero in the request is ignored.
  if (asked.is_remove) {
    title->second = 0;
    return;
  }
  const Hero& hero = HeroOf(player, asked.hero_id);
  Turn::Require(hero.Id != player.Index->Warlord, "Đại nguyên soái không nhận hàm khác.");
  // Whatever the hero held is vacated first, which keeps him to one title. A former holder of the
  // new one is simply overwritten.
  TakeTitle(player, hero.Id);
  title->second = hero.Id;
}

void LeadOthers(Turn& turn, const ask::AssignWarlord& asked) {
  Player& player = turn.player();
  const Hero& hero = HeroOf(player, asked.hero_id);
  Turn::Require(RowOf<tables::HeroInfo>(hero.Id).Kingdom == player.Index->KingdomId,
                "Chủ tướng phải là người trong nước.");
  // A hero who becomes warlord gives up his ordinary title. Both copies of the warlord's id are
  // then set together and must stay equal.
  TakeTitle(player, hero.Id);
  player.Index->Warlord = player.Heroes->WarlordId = hero.Id;
}

// Opens what was studied.
void Proclaim(Realm&, Person& person, int64_t) {
  Player& player = person.player;
  std::map<int32_t, int32_t>& titles = player.Heroes->Titles;
  for (const auto& [id, done] : player.Activity->Researched) {
    const auto* research = tables::ResearchInfo::mapInfo.Find(id);
    if (research && research->Effect.size() > 1 && research->Effect[0] == kOpensTitle) {
      // Leaves an existing entry as it is, so repeated passes don't drop the present holder.
      titles.try_emplace(research->Effect[1], 0);
    }
  }
}

const bool kRules = Register({Grant, LeadOthers}) && RegisterPassing(Proclaim);

}  // namespace

void TakeTitle(Player& player, int32_t hero) {
  for (auto& [title, holder] : player.Heroes->Titles) {
    if (holder == hero) holder = 0;
  }
}

void AddTitle(const Player& player, Hero& hero) {
  const auto& titles = player.Heroes->Titles;
  const auto held =
      std::ranges::find(titles, hero.Id, [](const auto& title) { return title.second; });
  // The warlord comes first, then a title from the map, then 0 for none.
  hero.Title = hero.Id == player.Index->Warlord ? kWarlord : held == titles.end() ? 0 : held->first;
  const auto* title = tables::GeneralTitleInfo::mapInfo.Find(hero.Title);
  const auto* grade = tables::WarlordTitleInfo::mapInfo.Find(player.Game->Level);
  if (title == nullptr || grade == nullptr) return;
  const bool leads = hero.Title == kWarlord;
  // The warlord adds title and grade: 10 and 20 give 30. Others get the grade's flat bonus only
  // where their title gives something: 10 with a bonus of 5 gives 15, but 0 stays 0.
  const auto gain = [&](int32_t of_title, int32_t of_grade) {
    if (leads) return of_title + of_grade;
    return of_title > 0 ? of_title + grade->Bonus : 0;
  };
  // These add to what is already there, so a second call on the same attributes would count the
  // title twice.
  hero.Attributes.Strength += gain(title->Strength, grade->Strength);
  hero.Attributes.Intelligence += gain(title->Intelligence, grade->Intelligence);
  hero.Attributes.Soldiers += title->Soldiers + (leads ? grade->Soldiers : 0);
}

}  // namespace realm
