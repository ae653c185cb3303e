/*
 * Decides what using an item leads to. UseItem turns away empty counts and unusable items, then
 * picks a screen, a notice or a direct request by the item's UseHandler. OpenChests puts a
 * question in between if a resource would overflow. Uses end in Send, which shows the rewards and
 * closes the asking screen on success; renaming sends a request of its own.
 */
#include "items/inventory/item_use.h"

#include <algorithm>

#include "calls/account.h"
#include "calls/inventory.h"
#include "data/player/player.h"
#include "data/rules/books.h"
#include "data/rules/stock.h"
#include "data/rules/vip.h"
#include "framework/common_ui/message_ui.h"
#include "framework/dialogs.h"
#include "framework/item_texts.h"
#include "framework/opening.h"
#include "heroes/hero_detail_ui.h"
#include "heroes/recruit/hero_recruit_ui.h"
#include "heroes/recruit/open_chest_hero_card_ui.h"
#include "heroes/skills/hero_learn_strategy_ui.h"
#include "items/inventory/use_multi_item_ui.h"
#include "messages/inventory.h"
#include "models/heroes.h"
#include "models/mail.h"
#include "platform/core/object.h"
#include "platform/core/while_alive.h"
#include "shop/vip_ui.h"
#include "tables/equipment.h"
#include "texts/common.h"
#include "texts/items.h"

namespace item_use {
namespace {

// Caps a plain use, and the smaller of the two counts passed to the chest screen.
constexpr int32_t kMostAtOnce = 10;

// Values of UseHandler in the item table; one without a case in UseItem leads to the plain
// request.
enum Handler : int32_t {
  kVipPoints = 1,
  kVipTime = 3,
  kHeroes = 8,
  kRename = 20,
  kArmsChest = 26,
  kResourceChest = 27,
  kFamousCards = 31,
  kCards = 32,
  kStrategies = 33,
};

// What a chest adds to each of its resources.
struct Chest {
  std::vector<int32_t> resources;
  int64_t amount = 0;

  // One resource above its maximum is enough. With a maximum of 1000, 900 held and 60 in each
  // chest, one chest fits (960) and two don't (1020).
  bool Overflows(int32_t count) const {
    const PlayerState& player = Player();
    return std::ranges::any_of(resources, [&](int32_t resource) {
      const int64_t most = stock::GetMaxResource(resource, player);  // none: as much as one gets
      return most > 0 && most < stock::GetResource(resource, player) + amount * count;
    });
  }
};

Chest ChestOf(const tables::ItemInfo& item) {
  const tables::Ints& params = item.Params;
  // An arms chest adds the same amount to five resources; a resource chest names its one resource
  // and the amount in Params. The size tests guard the indexing.
  if (item.UseHandler == kArmsChest && !params.empty()) return {{30, 31, 32, 33, 34}, params[0]};
  if (item.UseHandler == kResourceChest && params.size() > 1) return {{params[0]}, params[1]};
  // Without resources Overflows is false, so such an item is sent without a question.
  return {};
}

void Rename() {
  const InputDialogUI::Words words{.title = texts::RealmNameTitle(),
                                   .message = texts::RealmNameMessage(),
                                   .placeholder = texts::RealmNamePlaceholder()};
  OpenScreen<InputDialogUI>(words, [](InputDialogUI& dialog, const std::string& name) {
    // An empty name sends nothing and keeps the dialog open.
    if (name.empty()) return dialog.inputField->Focus();
    NET_Rename(name, CloseOnSuccess(dialog));
  });
}

// A pack gives one of its books.
void ChooseBook(const tables::ItemInfo& pack) {
  // The choice screen is handed to Send as `asked`, so it closes once the server has agreed.
  OpenScreen<HeroLearnStrategyUI>(
      Template{"UseManualStrategyItemPackUI"}, DataHelper::BooksIn(pack),
      [id = pack.id](UIController& choice, int32_t book) { Send(id, {book}, 1, &choice); });
}

// As many chests at once as the player says.
void UseChests(int32_t itemId, int32_t count) {
  // A single chest leaves no number to ask for.
  if (count == 1) return OpenChests(itemId, 1);
  OpenScreen<UseMultiItemUI>(&UseMultiItemUI::ShowUseItem, itemId, std::min(count, kMostAtOnce),
                             count);
}

}  // namespace

bool CanUse(int32_t itemId) {
  const tables::ItemInfo* item = tables::ItemInfo::mapInfo.Find(itemId);
  return item != nullptr && item->Usable > 0;
}

void UseItem(int32_t itemId, int32_t count) {
  if (count <= 0) return;
  // Comes before CanUse, so an item that calls heroes leads to recruiting even if its row isn't
  // marked usable.
  if (UIHelper::CallsHeroes(itemId)) return OpenScreen<HeroRecruitUI>();
  if (!CanUse(itemId)) return;
  const tables::ItemInfo& item = tables::ItemInfo::mapInfo.OrUnknown(itemId);
  switch (item.UseHandler) {
    case kVipPoints:
      if (vip::VipLevel() < vip::kTopVipLevel) return VipUseItemUI::OpenPoints();
      return ShowMessage(texts::Notice(), texts::PrivilegeIsHighest());
    case kVipTime:
      return VipUseItemUI::OpenTime();
    case kHeroes:
      return OpenOwnHeroDetail();
    case kFamousCards:
    case kCards:
      return OpenScreen<OpenChestHeroCardUI>(itemId, count);
    case kStrategies:
      return ChooseBook(item);
    case kRename:
      return Rename();
    case kArmsChest:
    case kResourceChest:
      return UseChests(itemId, count);
    default:
      return Send(itemId, {}, std::min(count, kMostAtOnce));
  }
}

void OpenChests(int32_t itemId, int32_t count, Ref<UIController> asked) {
  if (!ChestOf(tables::ItemInfo::mapInfo.OrUnknown(itemId)).Overflows(count)) {
    return Send(itemId, {}, count, asked);
  }
  Ask({.title = texts::UseChestTitle(), .message = texts::UseChestQuestion(), .yes = texts::Open()},
      [itemId, count, asked] { Send(itemId, {}, count, asked); });
}

void Send(int32_t itemId, const std::vector<int32_t>& params, int32_t count,
          Ref<UIController> asked) {
  // `held` is captured to keep what Await returned alive as long as the callback.
  const auto answered = [asked, held = lost_answers::Await(asked.Get())](
                            const std::shared_ptr<UseItemResponse>& reply) {
    if (!reply->Success()) return;
    if (reply->Reward && reply->Reward->Version() > 0) ShowRewards(reply->Reward);
    // A refused use has returned above, so its screen stays open; a use without a screen has
    // nothing to close.
    if (asked) asked->Close();
  };
  if (params.empty()) return NET_UseItem(itemId, count, answered);
  NET_UseItemParams(itemId, params, count, answered);
}

}  // namespace item_use
