#include "framework/gallery/gifts_ui.h"

#include "framework/common_ui/dialog_anim.h"

UI_BIND(GiftRow, gift, giftName, hint, take, progress, tick)
UI_BIND(GiftsUI, list, rowTemplate, tabStrip, time, takeAll, empty, ShowTab, Take, TakeAll, Close)

void GiftRow::Show(const DailyGift& shown) {
  gift->ShowGift(RewardTuple(shown.reward));
  giftName->SetText(shown.name);
  hint->SetText(shown.reason);
  const bool ready = shown.done >= shown.need;
  take->GetObject().SetActive(ready && !shown.taken);
  tick->SetActive(shown.taken);
  progress->GetObject().SetActive(!ready);
  if (!ready) progress->SetValue(static_cast<float>(shown.done) / static_cast<float>(shown.need));
  progress->SetText(fmt::format("{} / {}", shown.done, shown.need));
}

void GiftsUI::Show(std::vector<DailyGift> gifts, int64_t until, std::function<void()> onClose) {
  DialogAnim::Of(*this).PlayShow(std::move(onClose));
  gifts_ = std::move(gifts);
  time->SetEnd(until);
  rows_.Bind(
      *list, *rowTemplate,
      [this](GiftRow& row, int index) {
        row.index = index;
        row.Show(gifts_[static_cast<size_t>(index)]);
      },
      empty.Get());
  ShowTab(0);
}

void GiftsUI::ShowTab(int tab) {
  std::vector<int> shown;
  bool any = false;
  for (int i = 0; i < std::ssize(gifts_); ++i) {
    const DailyGift& gift = gifts_[static_cast<size_t>(i)];
    if (gift.tab == tab) shown.push_back(i);
    any = any || (gift.tab == tab && !gift.taken && gift.done >= gift.need);
  }
  takeAll->SetInteractable(any);
  rows_.Show(std::move(shown));
}

void GiftsUI::Take(GiftRow& row) {
  gifts_[static_cast<size_t>(row.index)].taken = true;
  rows_.Refresh();
}

void GiftsUI::TakeAll() {
  for (const int index : rows_.Items()) {
    DailyGift& gift = gifts_[static_cast<size_t>(index)];
    gift.taken = gift.taken || gift.done >= gift.need;
  }
  takeAll->SetInteractable(false);
  rows_.Refresh();
}

void GiftsUI::Close() {
  DialogAnim::Of(*this).Close();
}
