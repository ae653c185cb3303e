/*
 * Puts gifts into places by index and hides the places left over. With a room, Arrange first
 * clones as many places as the gifts need and lays them out in a centred grid at the largest scale
 * that fits. OnFrame repeats that for the same count when the room's size has changed.
 */
#include "framework/kit/treasures.h"

#include <algorithm>

#include "data/rules/offers.h"
#include "framework/item_texts.h"
#include "models/mail.h"
#include "platform/core/object.h"

UI_BIND(Treasures, places, room)

void Treasures::Show(const SyncArrayObject<models::Gift>& gifts) {
  if (room) Arrange(static_cast<int>(gifts.size()));
  for (int i = 0; i < places.Count(); ++i) {
    GiftView& place = *places[i];
    const auto at = static_cast<size_t>(i);
    // An empty gift hides its place but keeps its index, so the grid has a hole there.
    const bool there = at < gifts.size() && !DataHelper::IsEmptyGift(gifts[at]);
    place.SetShown(there);
    if (!there) continue;
    place.ShowGift(gifts[at]);
    place.GetObject().Get<GiftItemTipView>()->SetGift(UIHelper::GetGiftName(gifts[at]));
  }
}

// Also when the phone is turned.
void Treasures::OnFrame() {
  if (room && arranged_ > 0 && room->Place().Size() != arranged_for_) Arrange(arranged_);
}

void Treasures::Arrange(int count) {
  constexpr float kGap = 16;
  // The template must hold at least one place even with a room: the first is the sample. Places
  // are added and never taken away; Show hides the surplus.
  const Object& sample = places[0]->GetObject();
  while (places.Count() < count) places.Add(*sample.Clone(*room).Get<GiftView>());
  const Vec2 size = room->Place().Size();
  arranged_ = count;
  arranged_for_ = size;
  const float width = sample.Place().Width() + kGap, height = sample.Place().Height() + kGap;
  float scale = 0;
  int columns = 1;
  // Tries each number of columns. Five cells of 100 by 100, gap included, in a room of 300 by 200:
  // one column fits at 0.4, two at 0.67, three at 1, so three win. A tie keeps fewer columns.
  for (int tried = 1; tried <= count; ++tried) {
    const int rows = (count + tried - 1) / tried;
    const float fits = std::min({1.0f, size.x / (static_cast<float>(tried) * width),
                                 size.y / (static_cast<float>(rows) * height)});
    if (fits > scale) {
      scale = fits;
      columns = tried;
    }
  }
  const int rows = (count + columns - 1) / columns;
  for (int i = 0; i < count; ++i) {
    // A last row that isn't full is centred by its own length: with five in three columns it holds
    // two, at x -0.5 and 0.5.
    const int row = i / columns, in_row = std::min(columns, count - row * columns);
    const float x = static_cast<float>(i % columns) - static_cast<float>(in_row - 1) / 2;
    const float y = static_cast<float>(rows - 1) / 2 - static_cast<float>(row);
    Transform& place = places[i]->GetObject().Place();
    place.SetScale(scale);
    place.SetAnchoredPosition({x * width * scale, y * height * scale});
  }
}
