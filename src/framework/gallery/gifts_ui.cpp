/*
 * Shows a list of daily gifts by tab and lets them be marked as taken. The state lives in the
 * DailyGift items inside `rows_`; Take and TakeAll change their flag there, and Refresh then
 * redraws the rows and the button from it.
 */
#include "framework/gallery/gifts_ui.h"

UI_BIND(GiftRow, gift, giftName, hint, take, progress, tick)
UI_BIND(GiftsUI, list, rowTemplate, time, takeAll, empty, ShowTab, Take, TakeAll)

void GiftRow::Show(const DailyGift& shown) {
  gift->ShowGift(RewardTuple(shown.reward));
  giftName->SetText(shown.name);
  hint->SetText(shown.reason);
  take->SetShown(shown.Waits());
  tick->SetActive(shown.taken);
  progress->SetShown(shown.done < shown.need);
  // A `need` of 0 would divide by zero, hence at least 1.
  progress->SetValue(static_cast<float>(shown.done) / static_cast<float>(std::max(1, shown.need)));
  progress->SetText(fmt::format("{} / {}", shown.done, shown.need));
}

void GiftsUI::Show(std::vector<DailyGift> gifts, int64_t until) {
  time->SetEnd(until);
  rows_.Bind(*list, *rowTemplate, empty.Get());
  rows_.Show(std::move(gifts));
}

void GiftsUI::ShowTab(int tab) {
  rows_.Filter([tab](const DailyGift& gift) { return gift.tab == tab; });
  Refresh();
}

void GiftsUI::Take(GiftRow& row) {
  rows_.Of(row).taken = true;
  Refresh();
}

void GiftsUI::TakeAll() {
  // With a plain assignment, gifts taken earlier would become untaken, as Waits is false for them.
  for (DailyGift& gift : rows_.Shown()) gift.taken |= gift.Waits();
  Refresh();
}

void GiftsUI::Refresh() {
  takeAll->SetInteractable(std::ranges::any_of(rows_.Shown(), &DailyGift::Waits));
  rows_.Refresh();
}
