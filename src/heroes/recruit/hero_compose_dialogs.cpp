/*
 * Three dialogs about hero cards: a chart of which cards make which, one that makes cards out of
 * others, and one that breaks them up. The last two share a pattern: Limit fits the count entry to
 * the cards held, RefreshCurrent redraws from the entry's value, and a change of the inventory
 * runs both again. Making can step down into a material that is itself made of others, along a
 * path kept in _nodes whose front is what is being made. Confirm sends the count in the entry to
 * the server.
 */
#include "heroes/recruit/hero_compose_dialogs.h"

#include <algorithm>
#include <limits>

#include "calls/heroes.h"
#include "data/player/player.h"
#include "data/rules/indexes.h"
#include "data/rules/stock.h"
#include "data/texts.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/dialogs.h"
#include "framework/kit/model_watch.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "messages/common.h"
#include "models/inventory.h"
#include "models/player.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "platform/text/format.h"
#include "tables/heroes.h"
#include "texts/common.h"
#include "texts/heroes.h"

UI_BIND(HeroComposeChartRow, materialCards, meterialNames, goalCard, goalHeroName, ShowHeroProfile)
UI_BIND(HeroComposeChartUI, kingdoms, m_tableView, rowTemplate, OnTabChanged)
UI_BIND(HeroComposeCardUI, InfoMaterials, Cells, NodeArrows, inputCount, make, SelectMaterial,
        BackToParent, Confirm)
UI_BIND(HeroDecomposeCardUI, Cell, inputCount, CardCount, Confirm)

namespace {

const tables::HeroInfo& Hero(int32_t id) {
  return tables::HeroInfo::mapInfo.OrUnknown(id);
}

int32_t Cards(int32_t heroId) {
  return stock::GetHeroCardCount(heroId);
}

void FollowCards(const UIController& dialog, std::function<void()> redraw) {
  ModelWatch::On(dialog).Watch(
      [](PlayerState& player) { return ModelWatch::Objects{&player.Inventory()}; },
      std::move(redraw));
}

}  // namespace

// --- The chart ---

void HeroComposeChartRow::Show(int32_t heroId) {
  hero_ = heroId;
  goalHeroName->SetText(UIHelper::HeroName(Hero(heroId)));
  goalCard->Show(heroId, 1);
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(heroId);
  for (int i = 0; i < materialCards.Count(); ++i) {
    // The row has a fixed number of places: a hero with fewer materials leaves the rest hidden,
    // and materials beyond the places are not shown. Both states are set because the row is
    // reused.
    const bool there = i < static_cast<int>(materials.size());
    materialCards[i]->SetShown(there);
    meterialNames[i]->SetShown(there);
    if (!there) continue;
    const int32_t material = materials[static_cast<size_t>(i)];
    materialCards[i]->Show(material, kCardsToCompose);
    meterialNames[i]->SetText(NameOnCard(Hero(material)));
  }
}

void HeroComposeChartUI::OnCreated() {
  rows_.Bind(*m_tableView, *rowTemplate,
             [](HeroComposeChartRow& row, int32_t hero) { row.Show(hero); });
}

void HeroComposeChartUI::Show() {
  // Kingdoms count from 1 and tabs from 0; a kingdom id of 0 ends on the first tab instead of -1.
  kingdoms->Show(std::max(0, Player().Index().KingdomId() - 1));
}

void HeroComposeChartUI::OnTabChanged(int kingdom) {
  std::vector<int32_t> heroes = HeroesOfKingdom(kingdom + 1, [](const tables::HeroInfo& hero) {
    return !DataHelper::GetHeroMaterials(hero.id).empty();
  });
  // Talent is negated to put the highest first, and the id settles ties: talents 80 (id 12), 95
  // (id 30) and 80 (id 7) come out as 30, 7, 12.
  std::ranges::sort(heroes, {}, [](int32_t id) { return std::pair(-Hero(id).Talent, id); });
  rows_.Show(std::move(heroes));
}

// --- Making ---

void HeroComposeCardUI::OnCreated() {
  inputCount->change.Add(this, [this](int64_t) { RefreshCurrent(); });
}

void HeroComposeCardUI::Show(int32_t heroId) {
  _nodes = {heroId};
  Refresh();
  // A change of the inventory doesn't go through Refresh, which would push the player's count up
  // to the most again.
  FollowCards(*this, [this] {
    Limit();
    RefreshCurrent();
  });
}

void HeroComposeCardUI::Refresh() {
  InfoMaterials->SetText(texts::CombineInfo(UIHelper::HeroName(Hero(_nodes.front()))));
  Limit();
  // Asks for more than there can be and lets the range cut it down, so Limit must have run before.
  // RefreshCurrent then follows outright, since another hero may allow the very same count.
  inputCount->SetValue(std::numeric_limits<int32_t>::max());
  RefreshCurrent();
  FitBoard(*this);
}

void HeroComposeCardUI::Limit() {
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(_nodes.front());
  // Starts from the largest number so that the scarcest material decides. With 7 and 10 cards
  // held, 7 / 3 = 2 and 10 / 3 = 3, so the range is 1 to 2; with 2 cards of one of them it is 0 to
  // 0. Without materials nothing can be made, hence the 0.
  int32_t most = materials.empty() ? 0 : std::numeric_limits<int32_t>::max();
  for (const int32_t material : materials) {
    most = std::min(most, Cards(material) / kCardsToCompose);
  }
  inputCount->SetRange(std::min(1, most), most);
}

void HeroComposeCardUI::RefreshCurrent() {
  const auto steps = static_cast<int>(_nodes.size());
  for (int i = 0; i < NodeArrows.Count(); ++i) {
    // Arrows appear once the player has gone at least one step down; arrow i names _nodes[i].
    const bool there = steps > 1 && i < steps;
    NodeArrows[i]->SetShown(there);
    if (there) {
      NodeArrows[i]->SetText(
          GameAssets::GetLocalizeText(Hero(_nodes[static_cast<size_t>(i)]).Name));
    }
  }
  const int64_t count = inputCount->Value();
  make->SetEnableButton(count > 0);
  const int32_t made = _nodes.front();
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(made);
  // Shows what is gained and, in brackets, the total after it: making 2 with 5 held reads 2 (7).
  Cells[0]->Show(Hero(made),
                 text::Format("<color=gain>{0}</color> ({1})", count, Cards(made) + count));
  for (int i = 1; i < Cells.Count(); ++i) {
    const bool there = i <= static_cast<int>(materials.size());
    // Cell 0 is the goal, so cell i belongs to material i - 1. The cell's parent is switched,
    // which takes away what surrounds the cell too.
    Cells[i]->GetObject().Parent()->SetActive(there);
    if (!there) continue;
    const int32_t material = materials[static_cast<size_t>(i) - 1];
    Cells[i]->Show(Hero(material), text::Format("<color=gain>{0}</color>/{1}",
                                                count * kCardsToCompose, Cards(material)));
  }
}

void HeroComposeCardUI::SelectMaterial(int index) {
  const DataHelper::Ids& materials = DataHelper::GetHeroMaterials(_nodes.front());
  if (index >= static_cast<int>(materials.size())) return;
  const int32_t material = materials[static_cast<size_t>(index)];
  // The path can't grow longer than there are arrows to show it.
  const bool deeper = static_cast<int>(_nodes.size()) < NodeArrows.Count();
  if (!deeper || DataHelper::GetHeroMaterials(material).empty()) return;
  _nodes.insert(_nodes.begin(), material);
  Refresh();
}

void HeroComposeCardUI::BackToParent(int count) {
  // Dropping `count` steps puts the hero of that arrow in front: {C, B, A} with 1 becomes {B, A}.
  // At least one hero always stays, since the other methods read the front without a check.
  if (count <= 0 || count >= static_cast<int>(_nodes.size())) return;
  _nodes.erase(_nodes.begin(), _nodes.begin() + count);
  Refresh();
}

void HeroComposeCardUI::Confirm() {
  const auto count = static_cast<int32_t>(inputCount->Value());
  if (count <= 0) return ShowMessage(texts::CombineTitle(), texts::CardsTooFew());
  // Hero and count are copied here, so the request matches the question even if the dialog changes
  // while it is open.
  const auto combine = [made = _nodes.front(), count](const OnSuccess& answered) {
    NET_HeroFusionCard(made, DataHelper::GetHeroMaterials(made), count,
                       [answered](const auto& reply) {
                         if (reply->Success()) ShowRewards(reply->Reward);
                         answered(reply->Success());
                       });
  };
  AskThenRequest({.title = texts::CombineTitle(),
                  .message = texts::CombineQuestion(UIHelper::HeroName(_nodes.front())),
                  .request = combine,
                  .after = WhileAlive(this, [this] { Refresh(); })});
}

// --- Breaking up ---

void HeroDecomposeCardUI::OnCreated() {
  inputCount->change.Add(this, [this](int64_t) { RefreshCurrent(); });
}

void HeroDecomposeCardUI::Show(int32_t heroId) {
  hero_id_ = heroId;
  Limit();
  inputCount->SetValue(_currentCount);
  RefreshCurrent();
  FollowCards(*this, [this] {
    Limit();
    RefreshCurrent();
  });
}

void HeroDecomposeCardUI::Limit() {
  // _currentCount is how many cards are held, not how many are chosen; Show uses it to choose them
  // all at first.
  _currentCount = Cards(hero_id_);
  inputCount->SetRange(std::min(1, _currentCount), _currentCount);
}

void HeroDecomposeCardUI::RefreshCurrent() {
  const int64_t count = inputCount->Value();
  // With 10 held and 4 chosen, the card says that 6 are left.
  Cell->Show(Hero(hero_id_),
             texts::LeftAfter(StringHelper::FormatNumberDecimal(_currentCount - count)));
  // The gain is KimBai for one card times the count, looked up by SubID like the number of cards
  // needed.
  CardCount->SetText(StringHelper::FormatNumberDecimal(
      tables::HeroSubIDInfo::mapInfo.OrUnknown(Hero(hero_id_).SubID).KimBai * count));
}

void HeroDecomposeCardUI::Confirm() {
  if (inputCount->Value() <= 0) {
    return ShowMessage(texts::BreakCardsTitle(), texts::NothingToBreak());
  }
  NET_HeroDestroyCard(hero_id_, static_cast<int32_t>(inputCount->Value()), CloseOnSuccess(*this));
}
