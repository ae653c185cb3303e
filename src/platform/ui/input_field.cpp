/*
 * Lets the player edit a text, with a caret, a chosen part, an input method's unfinished letters
 * and the on-screen keyboard. Hear takes text and keys; changes go through Write or Edit, which
 * clean the text, store it and tell listeners. ShowText then fills the label and leads to
 * ShowCaret, which places the marks and the caret and moves the text so that the caret is seen.
 * The value is UTF-8 and all places in it are byte offsets at the start of a letter. One field in
 * a world has the focus at a time.
 */
#include "platform/ui/input_field.h"

#include <utility>

#include "platform/core/clock.h"
#include "platform/core/world.h"
#include "platform/device/device.h"
#include "platform/text/fonts.h"
#include "platform/text/unicode.h"
#include "platform/ui/canvas.h"
#include "platform/ui/screen.h"
#include "platform/ui/stage.h"
#include "platform/view/bind.h"
#include "platform/view/properties.h"

namespace ui {

namespace {

struct FocusHolder {
  Ref<InputField> field;
};

// Kept with the world, so that another world has a focus of its own.
Ref<InputField>& Holder() {
  return World::Instance().Part<FocusHolder>().field;
}

// Steps over the bytes of the form 10xxxxxx that continue a UTF-8 letter: behind "a•", at 4, it
// passes 3 and 2 and returns 1. At 0 it stays.
size_t Before(std::string_view text, size_t at) {
  if (at > 0) --at;
  while (at > 0 && (static_cast<uint8_t>(text[at]) & 0xC0) == 0x80) --at;
  return at;
}

size_t After(std::string_view text, size_t at) {
  if (at < text.size()) text::Next(text, at);
  return at;
}

size_t Letters(std::string_view text) {
  size_t letters = 0;
  for (size_t at = 0; at < text.size(); text::Next(text, at)) ++letters;
  return letters;
}

bool IsBreak(char32_t code) {
  // Tab to carriage return covers line feed, vertical tab and form feed as well; the others are
  // Unicode's next line, line separator and paragraph separator.
  return (code >= '\t' && code <= '\r') || code == 0x85 || code == 0x2028 || code == 0x2029;
}

// Ends of lines and tabs, with the blanks around them, part words as one blank does.
std::string InOneLine(std::string_view text) {
  std::string line;
  bool parts = false;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at;
    const char32_t code = text::Next(text, at);
    if (IsBreak(code)) {
      parts = true;
      while (line.ends_with(' ')) line.pop_back();
    } else if (!parts || code != ' ') {
      // The blank is written when the next word comes, so breaks at the beginning or end leave
      // none: "a \n\t b" becomes "a b", and "a\n" becomes "a".
      if (std::exchange(parts, false) && !line.empty()) line += ' ';
      line += text.substr(begin, at - begin);
    }
  }
  return line;
}

// Blanks alone are nothing that anybody could read.
bool SaysNothing(std::string_view text) {
  // An empty text counts as saying nothing, too.
  return text.find_first_not_of(" \n") == text.npos;
}

constexpr std::string_view kDot = "•";

struct Extent {
  float from, to;
};

// How far a text is moved in its room, so that the marked part is seen; not at all when it fits.
float MoveInto(Extent room, Extent text, Extent mark, float moved) {
  if (text.to - text.from <= room.to - room.from) return 0;
  const auto keep = [&moved](float least, float most) {
    // When the two bounds cross, the lower one wins.
    moved = std::max(least, std::min(moved, most));
  };
  // With room 0 to 100, text 0 to 250 and the mark at 180, a move of 0 becomes -80, which puts the
  // mark at the right edge.
  keep(room.from - mark.from, room.to - mark.to);
  // Comes last, so that no gap opens at an end of the room while text is hidden beyond the other:
  // here -150 to 0 is allowed, and -80 stays.
  keep(room.to - text.to, room.from - text.from);
  return moved;
}

// Over the letters that are chosen, or under those that an input method is at work on.
class Marking : public Shape {
 public:
  void Mark(std::vector<Rect> areas) {
    // ShowCaret leads here in each frame with focus; equal areas must not cost a new mesh.
    if (areas == areas_) return;
    areas_ = std::move(areas);
    Rebuild();
  }
  // As far as the text, which may be longer than its box.
  Rect Reach() const override { return GetObject().Parent()->Get<Label>()->Reach(); }

 protected:
  void Build(draw::Mesh& mesh, const Rect&) override {
    for (const Rect& area : areas_) mesh.AddSolid(area, {});
  }

 private:
  std::vector<Rect> areas_;
};

// The room for whole lines. A field that is higher than what the on-screen keyboard leaves has
// risen to the top of the screen, with its lower part hidden.
Extent RoomForLines(const Rect& box, float line) {
  const Screen& screen = Screen::Instance();
  const Input::Keyboard& keyboard = Input::Instance().keyboard;
  const auto height = static_cast<float>(screen.height);
  // Turns pixels into units: a field of 500 and a keyboard of 900 on a screen of 1200 hide 200
  // pixels, which are 100 units when the screen has 600.
  float hidden = (keyboard.field.h + screen.keyboard - height) * screen.units.y / height;
  if (!keyboard.open || hidden < 0) hidden = 0;
  const float top = box.y + box.h;
  // Rounds down to whole lines: a box of 250 with 100 hidden and lines of 40 has room for 3, so
  // 120 from its top.
  return {top - std::floor((box.h - hidden) / line) * line, top};
}

// Where the letters from one byte to another stand, a rectangle a line.
std::vector<Rect> AreasOf(const Label& label, size_t from, size_t to) {
  // The end must lie within the label's text, because After stays at the text's end and the loop
  // would go on for ever.
  std::vector<Rect> areas;
  while (from < to) {
    const Rect here = label.Layout().CaretAt(from);
    from = After(label.Text(), from);
    const Rect next = label.Layout().CaretAt(from);
    // The caret behind this letter is on another line, as after a line break, so there is no width
    // to measure here.
    if (next.y != here.y) continue;
    if (!areas.empty() && areas.back().y == here.y) {
      areas.back().w = next.x - areas.back().x;
    } else {
      areas.push_back({here.x, here.y, next.x - here.x, here.h});
    }
  }
  return areas;
}

}  // namespace

InputField* InputField::Focused() {
  return Holder().Get();
}

void InputField::OnCreated() {
  Selectable::OnCreated();
  // Follow moves a long text beyond its room; without the clip it would be drawn outside the
  // field.
  Part("text").GetObject().Parent()->GetOrAdd<Clip>();
}

void InputField::OnEnabled() {
  Selectable::OnEnabled();
  if (Object* mark = GetObject().FindBelow("focus")) mark->SetActive(false);
  ShowText();
}

void InputField::OnDisabled() {
  // Going away ends the focus in the usual way: unfinished letters are written and listeners hear
  // of the end.
  Unfocus();
  Selectable::OnDisabled();
}

// Returns the named label below the field and makes what is lacking. A label that is already there
// keeps its own style, so the style below is for new ones.
Label& InputField::Part(std::string_view name) {
  Object* object = GetObject().FindBelow(name);
  if (object == nullptr) {
    constexpr float kMargin = 16;
    object = &Object::Create(std::string(name), GetObject());
    object->Place().Stretch();
    object->Place().SetOffsets({kMargin, 0}, {-kMargin, 0});
  }
  if (Label* label = object->Get<Label>()) return *label;
  Label& label = object->Add<Label>();
  text::Style style;
  style.rich = false;
  style.wrap = rules_.lines;
  style.down = rules_.lines ? text::Side::Start : text::Side::Middle;
  label.SetStyle(style);
  // Taps must reach the field, not the text over it.
  label.SetTakesPointer(false);
  if (name == "placeholder") label.SetAlpha(0.5f);
  return label;
}

std::string InputField::Trimmed() const {
  // For three blanks the start is limited to 3, since substr would throw at npos. The length 0 - 3
  // then wraps to a huge number, which substr cuts to nothing.
  const size_t from = std::min(value_.find_first_not_of(' '), value_.size());
  return value_.substr(from, value_.find_last_not_of(' ') + 1 - from);
}

// What the player would not see is no part of a text, but a dot stands for anything.
std::string InputField::Seen(std::string_view text, std::string_view before) const {
  std::string whole = rules_.lines ? std::string(text) : InOneLine(text);
  // Must happen before Allowed, which drops tabs and would join the words beside them.
  std::ranges::replace(whole, '\t', ' ');
  return rules_.secret ? whole : text::Drawn(whole, before);
}

std::string InputField::Allowed(std::string_view text) const {
  std::string allowed;
  for (size_t at = 0; at < text.size();) {
    const size_t begin = at;
    const char32_t code = text::Next(text, at);
    // Dropping the carriage return leaves one break of a pair "\r\n".
    if (code == '\r' || (code < ' ' && !(rules_.lines && code == '\n'))) continue;
    if (rules_.digits && (code < '0' || code > '9')) continue;
    allowed += text.substr(begin, at - begin);
  }
  if (rules_.limit <= 0) return allowed;
  // The limit counts UTF-16 units, not bytes or letters: most emoji take two. Zero or less means
  // no limit.
  return std::string(text::Utf16Prefix(allowed, static_cast<size_t>(rules_.limit)));
}

void InputField::Set(std::string_view text, bool tell) {
  std::string allowed = Allowed(Seen(text));
  // Compared after cleaning, so that setting the same text again leaves the caret and unfinished
  // letters alone.
  if (allowed == value_) return;
  value_ = std::move(allowed);
  caret_ = anchor_ = value_.size();
  composing_.clear();
  ShowText();
  if (tell) change(value_);
}

void InputField::Edit(std::string text, size_t caret) {
  caret_ = anchor_ = caret;
  // Starts the blinking anew, so that the caret is visible right after an edit.
  blink_from_ = clocks::GameSeconds();
  // This looks into the text itself and is good until the replacement below, whose argument is
  // worked out first.
  const std::string_view before = std::string_view(text).substr(0, caret);
  // A mark whose letter was taken away goes along.
  text.replace(caret, text.npos, Seen(text.substr(caret), before));
  const bool other = text != value_;
  value_ = std::move(text);
  ShowText();
  // Told last, when the value, the caret and the label agree.
  if (other) change(value_);
}

// What does not fit any more is not written; the text behind the caret stays whole.
void InputField::Write(std::string_view text) {
  // The new text takes the place of the chosen part, so writing an empty one deletes that part.
  const size_t from = From(), to = To();
  std::string written = Allowed(Seen(text, value_.substr(0, from)));
  if (rules_.limit > 0) {
    // What stays after the chosen part is gone: with 8 units, 3 of them chosen, 5 are taken, and a
    // limit of 10 leaves room for 5.
    const size_t taken = text::Utf16Length(value_) - text::Utf16Length(Chosen());
    const auto limit = static_cast<size_t>(rules_.limit);
    // The comparison keeps the unsigned subtraction from wrapping when nothing is left.
    written = text::Utf16Prefix(written, limit > taken ? limit - taken : 0);
  }
  // Some of what the input method sent was left out, so its idea of the text is no longer right
  // and it must begin anew.
  if (Letters(written) < Letters(text)) ++Input::Instance().keyboard.turn;
  // Must come before Edit, whose ShowText would put the unfinished letters in once more.
  composing_.clear();
  Edit(value_.substr(0, from) + written + value_.substr(to), from + written.size());
}

std::string InputField::Chosen() const {
  return value_.substr(From(), To() - From());
}

void InputField::MoveCaret(size_t caret) {
  caret_ = anchor_ = caret;
  blink_from_ = clocks::GameSeconds();
  ShowCaret();
}

void InputField::MoveLine(float lines) {
  const text::Layout& layout = Part("text").Layout();
  const Rect mark = layout.CaretAt(caret_);
  // Aims at the middle of the other line. With y up, a caret at 40 and 20 high gives 30 for the
  // line below and 70 for the one above.
  MoveCaret(layout.PositionAt({mark.x, mark.y + mark.h * (0.5f - lines)}));
}

void InputField::PressKey(Key key) {
  switch (key) {
    case Key::Backspace: {
      if (caret_ != anchor_) return Write("");
      // At the very beginning nothing is taken away, and Edit tells no change because the text is
      // the same.
      const size_t from = Before(value_, caret_);
      return Edit(value_.substr(0, from) + value_.substr(caret_), from);
    }
    case Key::Delete:
      if (caret_ != anchor_) return Write("");
      return Edit(value_.substr(0, caret_) + value_.substr(After(value_, caret_)), caret_);
    case Key::Left:
      // With a chosen part, the arrow goes to its edge and does not step further.
      return MoveCaret(caret_ == anchor_ ? Before(value_, caret_) : From());
    case Key::Right:
      return MoveCaret(caret_ == anchor_ ? After(value_, caret_) : To());
    case Key::Up:
      return MoveLine(-1);
    case Key::Down:
      return MoveLine(1);
    case Key::Home:
      return MoveCaret(0);
    case Key::End:
      return MoveCaret(value_.size());
    case Key::SelectAll:
      MoveCaret(value_.size());
      // MoveCaret has put both ends together and shown an empty choice, so the anchor is set
      // afterwards and the marks are shown again.
      anchor_ = 0;
      return ShowMarks();
    case Key::Copy:
    case Key::Cut:
      // A secret text must not get into the clipboard, where it could be read.
      if (caret_ == anchor_ || rules_.secret) return;
      Device::Instance().clipboard->SetText(Chosen());
      if (key == Key::Cut) Write("");
      return;
    case Key::Paste:
      // Pasting goes through Write, so the same rules and limit hold as for typing.
      return Write(Device::Instance().clipboard->GetText());
    case Key::Enter: {
      if (rules_.lines) return Write("\n");
      // A listener of submit may destroy the field; the reference tells whether it is still there.
      const Ref<InputField> self = this;
      if (!SaysNothing(value_)) submit(value_);
      if (self) Unfocus();
      return;
    }
    default:
      return;
  }
}

// Expects texts, compositions and keys; whatever is neither of the first two is treated as a key.
void InputField::Hear(const Input::Happening& happening) {
  using Kind = Input::Happening::Kind;
  if (happening.kind == Kind::Text) {
    Write(happening.text);
  } else if (happening.kind == Kind::Compose) {
    // The value stays as it is until the input method sends its final text. An empty composition
    // brings the chosen part back into view.
    composing_ = Allowed(happening.text);
    ShowText();
  } else if (composing_.empty()) {  // else the input method needs the key itself
    PressKey(happening.key);
  }
}

void InputField::Focus() {
  if (IsFocused() || !CanBeTapped()) return;
  // The other field goes first: its Unfocus empties the holder and closes the keyboard, which
  // would undo the lines below.
  if (InputField* other = Focused()) other->Unfocus();
  Holder() = this;
  caret_ = anchor_ = value_.size();
  blink_from_ = clocks::GameSeconds();
  if (Object* mark = GetObject().FindBelow("focus")) mark->SetActive(true);
  Input::Keyboard& keyboard = Input::Instance().keyboard;
  keyboard.open = true;
  ++keyboard.turn;
  keyboard.field = Stage::Instance().ScreenRectOf(GetObject());
  keyboard.lines = rules_.lines;
  keyboard.digits = rules_.digits;
  ShowText();
}

void InputField::Unfocus() {
  if (!IsFocused()) return;
  // Emptied before any listener is called, so that one which asks finds no focus and a second
  // Unfocus returns at once.
  Holder() = nullptr;
  Input::Instance().keyboard.open = false;
  // Unfinished letters become part of the value, as if they had been typed to the end.
  if (!composing_.empty()) Write(std::string(composing_));
  // Emptied, so that the placeholder is seen again.
  if (SaysNothing(value_)) Edit("", 0);
  anchor_ = caret_;
  if (Object* mark = GetObject().FindBelow("focus")) mark->SetActive(false);
  ShowText();
  end(value_);
}

void InputField::OnPointerClick(const PointerEvent& event) {
  if (!CanBeTapped()) return;
  const bool had_focus = IsFocused();
  Focus();
  // The tap that gives the focus leaves the caret at the end. Later taps place it, but not while
  // the label shows dots or unfinished letters, as its offsets are then not those of the value.
  if (!had_focus || rules_.secret || !composing_.empty()) return;
  const Label& label = Part("text");
  const size_t touched = label.Layout().PositionAt(event.In(label.GetObject()));
  const size_t caret = std::min(touched, value_.size());
  // What the input method wrote may no longer stand before the caret.
  if (caret != caret_) ++Input::Instance().keyboard.turn;
  MoveCaret(caret);
}

void InputField::ShowText() {
  // At the end its parts go first.
  const Object* label = GetObject().FindBelow("text");
  if (label != nullptr && label->IsDestroyed()) return;
  std::string shown = value_;
  // It stands in the place of what is chosen, which comes back when it is given up.
  if (!composing_.empty()) shown.replace(From(), To() - From(), composing_);
  if (rules_.secret) {
    std::string dots;
    // Each dot takes three bytes, so offsets in the label differ from those in the value;
    // ShowCaret converts them.
    for (size_t letters = Letters(shown); letters > 0; --letters) dots += kDot;
    shown = std::move(dots);
  }
  Part("text").SetText(shown);
  Label& placeholder = Part("placeholder");
  // Without a text of its own, the field leaves what the label already says.
  if (!rules_.placeholder.empty()) placeholder.SetText(rules_.placeholder);
  // Goes by what is shown, not by the value: the first unfinished letter hides it.
  placeholder.SetShown(shown.empty());
  ShowCaret();
}

// The caret is a child of the text and so moves along when Follow shifts it. Its pivot is the
// middle of its lower edge, where ShowCaret puts the letter's place.
Object& InputField::Caret() {
  Object& text = Part("text").GetObject();
  if (Object* caret = text.FindChild("caret")) return *caret;
  Object& caret = Object::Create("caret", text);
  caret.Place().SetPivot({0.5f, 0});
  Image& image = caret.Add<Image>();
  image.SetPlain(true);
  image.SetTakesPointer(false);
  return caret;
}

void InputField::ShowMarks() {
  // Offsets in the value do not fit the row of dots.
  if (rules_.secret) return;
  Label& label = Part("text");
  const auto mark = [&](const char* name, uint8_t alpha, std::vector<Rect> areas) {
    Object* object = label.GetObject().FindChild(name);
    if (object == nullptr) {
      // An object is made once there is something to mark; later an empty list still has to reach
      // it, to remove the old marks.
      if (areas.empty()) return;
      object = &Object::Create(name, label.GetObject());
      object->Place().Stretch();
      auto& marking = object->Add<Marking>();
      marking.SetTakesPointer(false);
      Color color = label.GetColor();
      color.a = alpha;
      marking.SetColor(color);
    }
    object->Get<Marking>()->Mark(std::move(areas));
  };
  // While letters are being composed they stand in place of the chosen part, so its offsets mean
  // nothing in the label.
  mark("chosen", 64, composing_.empty() ? AreasOf(label, From(), To()) : std::vector<Rect>());
  std::vector<Rect> lines = AreasOf(label, From(), From() + composing_.size());
  // Leaves a thin line along the bottom of each area.
  for (Rect& line : lines) line.h = 2;
  mark("composed", 255, std::move(lines));
}

void InputField::ShowCaret() {
  ShowMarks();
  Object& caret = Caret();
  // On for 0.6 of each second: 2.5 seconds after the last edit it is seen, at 2.7 it is not.
  const bool blinks_on = std::fmod(clocks::GameSeconds() - blink_from_, 1.0) < 0.6;
  caret.SetActive(IsFocused() && blinks_on);
  if (!IsFocused() && moved_ == Vec2{}) return;  // one that was moved may have room again
  Label& label = Part("text");
  const size_t before = composing_.empty() ? caret_ : From();
  size_t at = before + composing_.size();
  if (rules_.secret) {
    // Counts dots, not bytes: behind "ä", two bytes long, one dot comes before the caret, so the
    // offset is 3.
    at = kDot.size() * (Letters(value_.substr(0, before)) + Letters(composing_));
  }
  const Rect mark = label.Layout().CaretAt(at);
  caret.Get<Image>()->SetColor(label.GetColor());
  caret.Place().SetSize({2, mark.h});
  caret.Place().SetPosition({mark.x, mark.y});
  Follow(mark);
}

// A text without room is moved so that the caret stays inside the field, and the lines around it.
void InputField::Follow(const Rect& mark) {
  const Label& label = Part("text");
  Transform& place = label.GetObject().Place();
  const Rect box = place.LocalRect();
  const Rect text = label.Layout().Bounds();
  // The place without this field's own shift, so that the shift is not added again in each frame.
  const Vec2 rests = place.AnchoredPosition() - moved_;
  if (rules_.lines) {
    const Extent room = RoomForLines(box, mark.h);
    // Keeps a neighbouring line in view if there is room, else shares what is left: in a room of
    // 50 with lines of 20 it is 15 on both sides.
    const float around = std::min(mark.h, (room.to - room.from - mark.h) / 2);
    moved_.y = MoveInto(room, {text.y, text.y + text.h},
                        {mark.y - around, mark.y + mark.h + around}, moved_.y);
  } else {
    const float last = label.Layout().CaretAt(label.Text().size()).x;  // behind blanks, too
    moved_.x = MoveInto({box.x, box.x + box.w}, {text.x, std::max(text.x + text.w, last)},
                        {mark.x, mark.x}, moved_.x);
  }
  place.SetAnchoredPosition(rests + moved_);
}

void InputField::OnFrame() {
  if (!IsFocused()) return;
  ShowCaret();
  // The field may have moved since, for instance to make way for the keyboard.
  Input::Instance().keyboard.field = Stage::Instance().ScreenRectOf(GetObject());
}

void InputField::SetPlaceholder(std::string_view text) {
  rules_.placeholder = text;
  Part("placeholder").SetText(text);
}

void InputField::SetLimit(int units) {
  rules_.limit = units;
  // Sends the present text through the rules again, so a longer one is cut at once and listeners
  // hear of it.
  Set(std::string(value_), true);
}

void InputField::SetLines(bool lines) {
  rules_.lines = lines;
  Label& label = Part("text");
  // Starts from the label's present style, so that whatever else was set there is kept.
  text::Style style = label.Style();
  style.wrap = lines;
  style.down = lines ? text::Side::Start : text::Side::Middle;
  label.SetStyle(style);
}

void InputField::SetDigits(bool digits) {
  rules_.digits = digits;
}

void InputField::SetSecret(bool secret) {
  rules_.secret = secret;
  ShowText();
}

void InputField::CopyFrom(const Component& sample, const Copies& copies) {
  Selectable::CopyFrom(sample, copies);
  const auto& other = static_cast<const InputField&>(sample);
  rules_ = other.rules_;
  value_ = other.value_;
  // Focus, unfinished letters and the shift are not copied; the text reaches the copy's label when
  // it is enabled.
  caret_ = anchor_ = value_.size();
}

// The value is not read; initialising it registers the words as the program starts.
static const bool input_field_words = view::AddProperties<InputField>({
    {"text", view::SetBy<&InputField::SetValueSilently>},
    {"placeholder", view::SetBy<&InputField::SetPlaceholder>},
    {"limit", view::SetBy<&InputField::SetLimit>},
    {"lines", view::SetBy<&InputField::SetLines>},
    {"digits", view::SetBy<&InputField::SetDigits>},
    {"secret", view::SetBy<&InputField::SetSecret>},
});

UI_BIND(InputField, change, end, submit)

}  // namespace ui
