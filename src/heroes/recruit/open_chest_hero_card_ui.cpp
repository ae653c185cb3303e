#include "heroes/recruit/open_chest_hero_card_ui.h"

#include <algorithm>

#include "data/player/player_model.h"
#include "framework/common_ui/dialog_anim.h"
#include "framework/common_ui/game_ui.h"
#include "framework/string_helper.h"
#include "items/inventory/item_use.h"
#include "models/player.h"
#include "tables/equipment.h"
#include "tables/heroes.h"

UI_BIND(OpenChestHeroCardUI, kingdoms, grid, inputCount, buttonOpen, OnTabChanged, Confirm, Close)

namespace {

void Open(const item_use::Use& use) {
  constexpr int32_t kFamousOnly = 31;  // such a chest leaves out those whom events bring
  GameUI::Instance().Open<OpenChestHeroCardUI>(
      "UI/OpenChestHeroCardUI", [use](OpenChestHeroCardUI& dialog, std::function<void()> close) {
        const bool famous =
            tables::ItemInfo::mapInfo.OrUnknown(use.itemId).UseHandler == kFamousOnly;
        const auto confirm = [&dialog, item = use.itemId](int32_t chests, int32_t hero) {
          item_use::Send(item, {hero}, chests, &dialog);
        };
        dialog.Show(use.itemId, std::min(use.count, 10), use.count,
                    famous ? std::set<int32_t>{13, 16} : std::set<int32_t>{}, confirm,
                    std::move(close));
      });
}
const bool kItems = item_use::Register(item_use::Screen::HeroCards, Open);

}  // namespace

void OpenChestHeroCardUI::OnCreated() {
  grid->Init(
      [this](HeroSummonCell& cell, const tables::HeroInfo& hero) {
        cell.Show(hero, StringHelper::FormatNumberDecimal(inputCount->Value() * cardCountPerChest));
      },
      [this](const tables::HeroInfo* hero) { buttonOpen->SetInteractable(hero != nullptr); });
  inputCount->change.Add(this, [this](int64_t) { grid->Refresh(); });
}

void OpenChestHeroCardUI::Show(int32_t itemChestId, int32_t initCount, int32_t chestCount,
                               std::set<int32_t> excludedSubIds, OnConfirm onConfirm,
                               std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  _onConfirm = std::move(onConfirm);
  _excludedSubIds = std::move(excludedSubIds);
  const tables::Ints& params = tables::ItemInfo::mapInfo.OrUnknown(itemChestId).Params;
  cardTalent = params.size() > 0 ? params[0] : 0;
  cardCountPerChest = params.size() > 1 ? params[1] : 0;
  inputCount->SetRange(1, chestCount);
  inputCount->SetValue(initCount);
  kingdoms->Show(std::max(0, Player().Index().KingdomId() - 1));
}

void OpenChestHeroCardUI::OnTabChanged(int kingdom) {
  grid->Show(HeroesOfKingdom(kingdom + 1, [this](const tables::HeroInfo& hero) {
    return hero.Talent == cardTalent && !_excludedSubIds.contains(hero.SubID);
  }));
}

void OpenChestHeroCardUI::Confirm() {
  const tables::HeroInfo* hero = grid->Chosen();
  if (hero != nullptr) _onConfirm(static_cast<int32_t>(inputCount->Value()), hero->id);
}
