/*
 * Lays out the rewards of a gift as cells, turns them in one after the other and then lets the
 * player close the screen. Show returns the cells of the former call to their pools, lets Fill
 * take new ones and note them in entries_, and has Arrange and FitList size the result. A Reveal
 * task then waits on each entry that has an object, and the one for the last calls EndReveal.
 * Until then showing_rewards_ makes HideGiftRewards do nothing; afterwards it starts FadeOut,
 * which ends in Leave. OnUIRemoved clears the state for the next showing.
 */
#include "framework/common_ui/receive_reward_ui.h"

#include <algorithm>

#include "data/player_settings.h"
#include "data/texts.h"
#include "framework/common_ui/broadcast_server_msg_bar.h"
#include "framework/item_texts.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "platform/core/clock.h"
#include "platform/ui/layout.h"
#include "platform/ui/movements.h"
#include "platform/view/theme.h"
#include "tables/city.h"
#include "tables/equipment.h"
#include "tables/heroes.h"
#include "texts/common.h"

UI_BIND(ReceiveRewardUI, canvasGroup, giftTitle, btnConfirm, groupAllowSkip, toggleSkipPlayAnimVfx,
        animBGVFX, giftHero, giftItem, giftCard, giftEquip, giftExpHero, giftMark, effectReward,
        list, HideGiftRewards, ToggleSkipPlayAnimValueChanged)

namespace {
constexpr float kFadeSeconds = 0.15f;
constexpr float kGlance = 0.3f;  // what is there for a shorter time nobody has seen
constexpr size_t kFew = 4;       // things, that a glance takes in

// The two overloads let Cells work alike for plain objects, such as the marks, and for components.
Object& ObjectOf(Object& object) {
  return object;
}
Object& ObjectOf(Component& component) {
  return component.GetObject();
}
}  // namespace

template <class View>
View& ReceiveRewardUI::Cells<View>::Take() {
  View& view = pool_.Get();
  ObjectOf(view).SetSiblingIndex(-1);
  // Remembered here because StoreAll gives back just what is listed in shown_.
  shown_.emplace_back(&view);
  return view;
}

template <class View>
void ReceiveRewardUI::Cells<View>::StoreAll() {
  for (const Ref<View>& view : shown_) {
    // A reference that has become empty has nothing to give back to the pool.
    if (view) pool_.Store(*view);
  }
  shown_.clear();
}

void ReceiveRewardUI::OnCreated() {
  heroes_.Begin(*giftHero);
  items_.Begin(*giftItem);
  cards_.Begin(*giftCard);
  equips_.Begin(*giftEquip);
  experience_.Begin(*giftExpHero);
  marks_.Begin(*giftMark);
  // Read before FitList first changes the height, so the template's own height stays the upper
  // limit for later showings.
  if (list) most_height_ = list->GetObject().Place().Height();
  if (effectReward) dust_.Begin(*effectReward);
}

// Without a value in `plays` the player's setting decides and the toggle may be offered; a value
// overrides the setting for this showing and keeps the toggle hidden.
void ReceiveRewardUI::Show(const models::Gift* gift, const std::string& title,
                           std::optional<bool> plays, const RewardMark& besides) {
  constexpr float kUsualBoard = 560, kBoardEnds = 200;
  giftTitle->SetText(title.empty() ? texts::RewardsTitle() : title);
  giftTitle->GetObject().Parent()->Place().SetWidth(
      std::max(kUsualBoard, giftTitle->PreferredWidth() + kBoardEnds));
  allow_skip_ = !plays;
  const bool skipPlayAnim = plays ? !*plays : PlayerSettings::SkipPlayRewardAnimVFX;
  if (allow_skip_) toggleSkipPlayAnimVfx->SetOnSilently(skipPlayAnim);
  if (animBGVFX) animBGVFX->Play("reward-bar", skipPlayAnim ? 1 : 0);
  // Must come before Fill: it also empties entries_, which would otherwise still name the cells of
  // the former gift.
  StoreRewards();
  groupAllowSkip->SetActive(false);
  btnConfirm->SetActive(false);
  // Locked until EndReveal, which every path below reaches unless the screen leaves at once or is
  // removed.
  canvasGroup->interactable = false;
  canvasGroup->alpha = 1;
  showing_rewards_ = true;

  if (gift != nullptr) Fill(*gift);
  // The marks are added after the gift's contents, so they come last in the reveal.
  for (int i = 0; i < besides.count; ++i) {
    Object& mark = marks_.Take();
    mark.FindBelow("icon")->Get<ui::Image>()->SetSprite(besides.picture);
    Add(mark, besides.name);
  }
  Arrange(*giftItem);
  Arrange(*giftExpHero);
  FitList();
  // Experience rows leave empty entries, so the last entry with an object is sought from the back.
  // With {item, item, none} it is the second item.
  const auto last = std::find_if(entries_.rbegin(), entries_.rend(),
                                 [](const Ref<Object>& entry) { return static_cast<bool>(entry); });
  // Nothing was recognised or given, so the screen leaves instead of standing empty.
  if (entries_.empty()) {
    showing_rewards_ = false;
    return Leave();
  }
  // Only experience rows are there: no burst to wait for, so closing is allowed at once.
  if (last == entries_.rend()) return EndReveal();
  const Object* last_one = last->Get();
  const std::vector<Ref<Object>> entries = entries_;  // skipping may end it within the loop
  for (size_t slot = 0; slot < entries.size(); ++slot) {
    if (!entries[slot]) continue;
    // The slot also counts empty entries, and it sets how long the cell waits for its turn.
    if (!skipPlayAnim) TurnIn(*entries[slot], static_cast<int>(slot));
    StartTask(Reveal(entries[slot], entries[slot].Get() == last_one));
  }
}

// Few things stand in the middle, many in rows of equal length.
void ReceiveRewardUI::Arrange(const Component& sample) {
  const Object& group = *sample.GetObject().Parent();
  auto* grid = group.Get<ui::Grid>();
  if (grid == nullptr) return;
  // Counts only active children, since the sample and stored cells may stand in the same group.
  const auto shown = std::ranges::count_if(group.Children(),
                                           [](const auto& child) { return child->IsActiveSelf(); });
  // The surrounding layout has to be settled first, or the width read below could be an outdated
  // one.
  if (auto* around = group.Parent()->Get<ui::LayoutGroup>()) around->SettleNow();
  const float cell = grid->Cell().x + grid->Gap();
  // A row of n cells has only n - 1 gaps, so one gap is added to the width before dividing. At
  // least one column is kept however narrow the group is.
  const int room = std::max(1, static_cast<int>((group.Place().Width() + grid->Gap()) / cell));
  const int count = std::max(1, static_cast<int>(shown));
  // Both divisions round up. Seven things with room for five need 2 rows, and (7 + 1) / 2 gives 4
  // columns: rows of 4 and 3 instead of 5 and 2.
  const int rows = (count + room - 1) / room;
  grid->SetColumns((count + rows - 1) / rows);
}

// As high as what it holds, so that this stands in the middle. A few things are shown large.
void ReceiveRewardUI::FitList() {
  if (!list) return;
  Object& content = list->Content();
  // Settled now because the height of the content is read right below.
  if (auto* group = content.Get<ui::LayoutGroup>()) group->SettleNow();
  Transform& place = list->GetObject().Place();
  place.SetHeight(std::min(most_height_, content.Place().Height()));
  constexpr float kLarge = 1.4f, kAlone = 1.8f;
  const bool learnt = std::ranges::any_of(entries_, [](const auto& entry) { return !entry; });
  // One thing is shown at 1.8, two to four at 1.4, more at 1. An empty entry marks an experience
  // row, and with one of those the scale stays 1.
  const float scale = entries_.size() > kFew || learnt ? 1 : entries_.size() > 1 ? kLarge : kAlone;
  place.SetScale({scale, scale});
}

// What no table knows is left out.
void ReceiveRewardUI::Fill(const models::Gift& gift) {
  // The order of the loops is the order of the reveal: heroes, items, cards, gems, equipment,
  // resources, then experience. Items, gems and resources share the cells of items_.
  const auto hero_name = [](int32_t id) { return GameAssets::NameOf<tables::HeroInfo>(id); };
  const auto name = [](int32_t kind, int32_t id) {
    const int32_t tuple[] = {kind, id};
    return UIHelper::GetRewardName(tuple);
  };
  for (const models::Hero& hero : gift.Heroes()) {
    if (!tables::HeroInfo::mapInfo.Contains(hero.Id())) continue;
    GiftView& view = heroes_.Take();
    view.ShowGift(hero);
    Add(view.GetObject(), hero_name(hero.Id()));
  }
  for (const auto& [key, cell] : gift.Items()) {
    if (!tables::ItemInfo::mapInfo.Contains(cell.ItemType())) continue;
    ItemView& view = items_.Take();
    view.ShowItem(cell.ItemType(), int64_t{cell.Quantity()});
    Add(view.GetObject(), name(2, cell.ItemType()));
  }
  for (const auto& [key, cell] : gift.Cards()) {
    if (!tables::HeroInfo::mapInfo.Contains(cell.HeroId())) continue;
    HeroCardView& view = cards_.Take();
    view.Show(cell.HeroId(), cell.Quantity());
    Add(view.GetObject(), hero_name(cell.HeroId()));
  }
  for (const auto& [key, cell] : gift.Gems()) {
    if (!tables::GemInfo::mapInfo.Contains(cell.GemId())) continue;
    ItemView& view = items_.Take();
    view.ShowGem(cell.GemId(), cell.Quantity());
    Add(view.GetObject(), name(5, cell.GemId()));
  }
  for (const auto& [key, equip] : gift.Equips()) {
    if (equip.empty() || !tables::EquipInfo::mapInfo.Contains(equip.EquipId())) continue;
    EquipCell& view = equips_.Take();
    view.ShowEquipOverview(equip);
    Add(view.GetObject(), name(3, equip.EquipId()));
  }
  for (const auto& [key, cell] : gift.Resources()) {
    if (!tables::ResourceTypeInfo::mapInfo.Contains(cell.ResourceType())) continue;
    ItemView& view = items_.Take();
    view.ShowResource(cell.ResourceType(), cell.Quantity());
    Add(view.GetObject(), name(1, cell.ResourceType()));
  }
  for (const auto& [key, cell] : gift.UpdatedHeroes()) {
    if (!tables::HeroInfo::mapInfo.Contains(static_cast<int32_t>(cell.HeroType()))) continue;
    experience_.Take().Show(cell);
    // An empty entry counts the row for FitList and for the skip toggle, but Show starts no
    // movement for it.
    entries_.emplace_back();
  }
}

void ReceiveRewardUI::Add(Object& shown, const std::string& name) {
  entries_.emplace_back(&shown);
  const Object* caption = shown.FindBelow("caption");
  // A cell without a caption is fine, and an empty name leaves the caption as it is.
  if (auto* label = caption && !name.empty() ? caption->Get<ui::Label>() : nullptr)
    label->SetText(name);
}

// Each a little after the one before, with gold dust as it comes.
void ReceiveRewardUI::TurnIn(Object& shown, int place) {
  auto& group = shown.GetOrAdd<ui::CanvasGroup>();
  // The first slot starts at once, the third after two steps.
  const float wait = view::ThemeTime("reward-step") * static_cast<float>(place);
  // The cell is opaque by half of its turn while its width still grows. `came` lives in the
  // closure and lets the dust rise once; the order of the tests matters, as std::exchange sets it
  // only when the turn is really under way.
  const auto show = [this, &group, came = false](float turned) mutable {
    group.alpha = std::min(1.0f, turned * 2);
    const float width = TweenFunc::tweenTo(turned, TweenFunc::Back_EaseOut);
    group.GetObject().Place().SetScale({width, 1});
    if (turned > 0 && turned < 1 && !std::exchange(came, true)) RaiseDust(group.GetObject());
  };
  ui::Movements::Instance().RunAfter(wait, group, view::ThemeTime("reward"), show);
}

void ReceiveRewardUI::RaiseDust(const Object& from) {
  if (!effectReward) return;
  anim::SkeletalAnimation& dust = dust_.Take();
  dust.GetObject().Place().SetWorldPosition(from.Place().WorldPosition());
  dust.Play("animtion0", 1);
}

Task ReceiveRewardUI::Reveal(Ref<Object> shown, bool last) {
  // Held as a Ref because the cell may go away during the waits below; the loop then ends by
  // itself.
  const Ref<ui::CanvasGroup> group = &shown->GetOrAdd<ui::CanvasGroup>();
  // Without a movement the glance is waited for instead, so that the closing button doesn't appear
  // in the same moment as the rewards.
  if (!ui::Movements::Instance().IsRunning(*group)) co_await Seconds(kGlance);
  while (group && ui::Movements::Instance().IsRunning(*group)) co_await NextFrame();
  if (last) EndReveal();
}

void ReceiveRewardUI::EndReveal() {
  showing_rewards_ = false;
  btnConfirm->SetActive(true);
  canvasGroup->interactable = true;
  groupAllowSkip->SetActive(allow_skip_ && entries_.size() > kFew);  // few are there at once
}

void ReceiveRewardUI::HideGiftRewards() {
  // A second call during the fade is ignored, so only one FadeOut runs.
  if (showing_rewards_ || hiding_rewards_) return;
  hiding_rewards_ = true;
  StartTask(FadeOut());
}

// What is announced meanwhile would run unseen behind it.
void ReceiveRewardUI::OnFrame() {
  BroadcastServerMsgBar::Hold();
}

Task ReceiveRewardUI::FadeOut() {
  ActionEaseInverval fade(kFadeSeconds, TweenFunc::Back_EaseOut);
  while (!fade.IsFinished()) {
    // Back_EaseOut goes beyond 1 before it settles, hence the clamp.
    canvasGroup->alpha = 1 - std::clamp(fade.Step(clocks::FrameSeconds()), 0.0f, 1.0f);
    co_await NextFrame();
  }
  // Opaque again before leaving, so the fade leaves no trace on the group.
  canvasGroup->alpha = 1;
  Leave();
}

void ReceiveRewardUI::OnUIRemoved() {
  // If hiding_rewards_ stayed true, HideGiftRewards would refuse to close the next showing.
  showing_rewards_ = hiding_rewards_ = false;
  StoreRewards();
}

void ReceiveRewardUI::StoreRewards() {
  items_.StoreAll();
  cards_.StoreAll();
  equips_.StoreAll();
  heroes_.StoreAll();
  experience_.StoreAll();
  marks_.StoreAll();
  dust_.StoreAll();
  // The entries refer to the cells just stored, so both are dropped together.
  entries_.clear();
}

void ReceiveRewardUI::ToggleSkipPlayAnimValueChanged() {
  PlayerSettings::SkipPlayRewardAnimVFX = toggleSkipPlayAnimVfx->IsOn();
}

bool ReceiveRewardUI::OnBackKey() {
  // Goes through the same check as any other closing, so during the reveal the key hides nothing.
  HideGiftRewards();
  return true;
}
