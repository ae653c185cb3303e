/*
 * Takes a page counted from 0 and writes it from 1: Show(0, 3) gives 1/3.
 */
#include "framework/kit/page_turner.h"

#include "platform/text/format.h"

UI_BIND(PageTurner, pageText, prev, next)

void PageTurner::Show(int page, int pages) {
  pageText->SetText(pages > 0 ? text::Format("{0}/{1}", page + 1, pages) : "--/--");
  prev->SetInteractable(page > 0);
  next->SetInteractable(page + 1 < pages);
}
