/*
 * Puts a name and its figures into labels; without a next label, the later figure is dropped.
 */
#include "city/detail_row.h"

UI_BIND(DetailRow, text, figure, next)

void DetailRow::Show(const std::string& what, const std::string& amount, const std::string& later) {
  text->SetText(what);
  figure->SetText(amount);
  if (next) next->SetText(later);
}
