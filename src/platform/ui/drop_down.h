#pragma once

#include <string>
#include <vector>

#include "platform/core/event.h"
#include "platform/ui/selectable.h"

namespace ui {

// One of several entries, chosen from a list that opens below it. While it is open, the list is the
// child "Dropdown List": its rows are the children of the first child of its first child, after the
// sample that they are made of. The hidden child "Template" says how the list looks.
class DropDown : public Selectable {
 public:
  Event<int> change;

  int Value() const { return value_; }  // -1 without entries
  void SetValue(int value) { Set(value, true); }
  void SetValueSilently(int value) { Set(value, false); }

  const std::vector<std::string>& Entries() const { return entries_; }
  // The value stays when there is still such an entry, else it becomes the first; silently. An open
  // list stays open when it has as many entries as before.
  void SetEntries(std::vector<std::string> entries);

  bool IsOpen() const { return static_cast<bool>(list_); }
  void Open();
  void Close();
  static bool CloseOpenOne();  // for the back key; false when no list is open

  void OnPointerClick(const PointerEvent& event) override;
  void OnDisabled() override;
  void CopyFrom(const Component& sample, const Copies& copies) override;

 private:
  void Set(int value, bool tell);
  void ShowValue();
  void FillList(Object& content, Object& sample);
  void PutList(Object& list, float height);

  std::vector<std::string> entries_;
  int value_ = -1;
  Ref<Object> list_;
  Ref<Object> blocker_;  // takes the tap beside the list
};

}  // namespace ui
