// A late player's whole state, as the game server sends it at the start: how long it takes to
// decode, to merge into the player's models and to encode, beside Protocol Buffers with the same
// content.

#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <new>
#include <random>
#include <variant>

#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"
#include "protocol/wire/field_writer.h"
#include "protocol/wire/msg_decode.h"
#include "state.pb.h"

namespace {

// Makes one random tree of contents from the descriptor of state::State, turns it into both
// encodings and times each side on the same data. MakeBlob builds the tree once; Encoder writes it
// through wire::FieldWriter and Filler sets it in a message by reflection, both by visiting the
// variant in each field. The measured lambdas then decode, walk, merge or encode that fixed
// content again and again. The replaced operator new counts in this variable, which is not atomic,
// so the measured work has to stay on one thread.
int allocations = 0;

}  // namespace

// Replaces the global operator for the whole program. The default new[] comes through here too,
// while memory taken with malloc directly is not counted.
void* operator new(size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
  std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
  std::free(memory);
}

namespace {

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

// A model's fields with what they hold; both sides are filled from it.
struct Blob;
template <class T>
using Map = std::vector<std::pair<int32_t, T>>;
using Ints = std::vector<int32_t>;
using Longs = std::vector<int64_t>;
using Content = std::variant<bool, int32_t, int64_t, std::string, Ints, Longs,
                             std::vector<std::string>, std::unique_ptr<Blob>, std::vector<Blob>,
                             Map<int32_t>, Map<Ints>, Map<Longs>, Map<Blob>>;
struct Blob {
  // Each key is the field's number in Protocol Buffers less one. The alternative held decides
  // which overload of Encoder and Filler takes it.
  std::vector<std::pair<int32_t, Content>> fields;
};

constexpr int kHeroes = 120, kEquipment = 400, kNumbersInFlatModel = 16;

std::mt19937 chance(20261223);  // the same state every time
// One draw picks the bound, another the value from 1 up to it: the bound 5'000 and a draw of
// 12'345 give 1 + 2'345 = 2'346. All bounds are below 2^31, so Int and Numbers can narrow the
// result without loss.
int64_t Number() {
  const int64_t largest[] = {9, 100, 100, 5'000, 2'000'000, 2'000'000'000};
  return 1 + static_cast<int64_t>(chance()) % largest[chance() % 6];
}
int32_t Int() {
  return static_cast<int32_t>(Number());
}
std::string Text() {
  return chance() % 2 ? "Nguyễn Thị Định" : "thanhlong_1288";
}
template <class T>
std::vector<T> Numbers() {
  std::vector<T> numbers(kNumbersInFlatModel);
  for (T& number : numbers) number = static_cast<T>(Number());
  return numbers;
}

// How many entries a map or a repeated text or message gets; lists of numbers have a fixed length
// instead. Fields at depths 0 and 1 get 20, at 2 and 3 three, and deeper ones none, which ends the
// growth of nested lists. The three named fields are tested first and keep their size at any
// depth.
int CountOf(const FieldDescriptor& field, int depth) {
  const std::string& name = field.full_name();
  if (name == "state.Heroes.heroes_2") return kHeroes;
  if (name == "state.Inventory.equips_2" || name == "state.Inventory.equip_attributes_8") {
    return kEquipment;
  }
  return depth < 2 ? 20 : depth < 4 ? 3 : 0;
}

Blob MakeBlob(const Descriptor& model, int depth);

template <class T, class Make>
Content MakeMap(int count, Make make) {
  Map<T> map;
  for (int key = 1; key <= count; ++key) map.emplace_back(key, make());
  return map;
}

// Picks the alternative of Content by the field's type in the schema. A single message is made
// whatever the count says, so a message that held itself through single fields would never end.
Content MakeContent(const FieldDescriptor& field, int depth) {
  const auto blob = [&](const Descriptor& model) { return MakeBlob(model, depth + 1); };
  const int count = CountOf(field, depth);
  // A map has to be caught first: to the descriptor it is also a repeated message, and would
  // otherwise become a list of entries.
  if (field.is_map()) {
    const FieldDescriptor& value = *field.message_type()->map_value();
    if (!value.message_type()) return MakeMap<int32_t>(count, Int);
    // Protocol Buffers has no map to a repeated field, so a message wraps the list. Only the list
    // is kept here; Filler puts the wrapper back.
    if (value.message_type()->name() == "Ints") return MakeMap<Ints>(count, Numbers<int32_t>);
    if (value.message_type()->name() == "Longs") return MakeMap<Longs>(count, Numbers<int64_t>);
    return MakeMap<Blob>(count, [&] { return blob(*value.message_type()); });
  }
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_BOOL:
      return true;
    case FieldDescriptor::CPPTYPE_INT32:
      return field.is_repeated() ? Content(Numbers<int32_t>()) : Content(Int());
    case FieldDescriptor::CPPTYPE_INT64:
      return field.is_repeated() ? Content(Numbers<int64_t>()) : Content(Number());
    case FieldDescriptor::CPPTYPE_STRING:
      if (!field.is_repeated()) return Text();
      return std::vector<std::string>(static_cast<size_t>(count), Text());
    // What is left must be a message, as message_type() is null for any other type.
    default:
      break;
  }
  if (!field.is_repeated()) return std::make_unique<Blob>(blob(*field.message_type()));
  std::vector<Blob> blobs;
  for (int i = 0; i < count; ++i) blobs.push_back(blob(*field.message_type()));
  return blobs;
}

Blob MakeBlob(const Descriptor& model, int depth) {
  Blob blob;
  for (int i = 0; i < model.field_count(); ++i) {
    const FieldDescriptor& field = *model.field(i);
    // Number 3 becomes key 2; Filler adds the one again to find the field.
    blob.fields.emplace_back(field.number() - 1, MakeContent(field, depth));
  }
  return blob;
}

struct Encoder {
  wire::FieldWriter& writer;
  int32_t key = 0;

  static void Write(wire::FieldWriter& writer, const Blob& blob) {
    // Each field gets its own Encoder with its key, and std::visit picks the overload by the type
    // held. A new alternative in Content needs an overload here and in Filler.
    for (const auto& [key, content] : blob.fields) std::visit(Encoder{writer, key}, content);
  }
  void operator()(bool value) const { writer.Boolean(key, value); }
  void operator()(int32_t value) const { writer.Int(key, value); }
  void operator()(int64_t value) const { writer.Long(key, value); }
  void operator()(const std::string& value) const { writer.Text(key, value); }
  void operator()(const Ints& value) const { writer.Ints(key, value); }
  void operator()(const Longs& value) const { writer.Longs(key, value); }
  void operator()(const std::vector<std::string>& value) const { writer.TextArray(key, value); }
  void operator()(const std::unique_ptr<Blob>& value) const {
    writer.Nested(key, [&](wire::FieldWriter& inner) { Write(inner, *value); });
  }
  void operator()(const std::vector<Blob>& value) const { writer.NestedArray(key, value, Write); }
  void operator()(const Map<int32_t>& value) const { writer.IntMap(key, value); }
  void operator()(const Map<Ints>& value) const { writer.IntArrayMap(key, value); }
  void operator()(const Map<Longs>& value) const { writer.LongArrayMap(key, value); }
  void operator()(const Map<Blob>& value) const { writer.NestedMap(key, value, Write); }
};

// The same into a message of Protocol Buffers.
struct Filler {
  Message& message;
  const FieldDescriptor* field = nullptr;

  static void Fill(Message& message, const Blob& blob) {
    for (const auto& [key, content] : blob.fields) {
      // The lookup gives null for an unknown number, so the blob must have been made from this
      // message's own descriptor.
      std::visit(Filler{message, message.GetDescriptor()->FindFieldByNumber(key + 1)}, content);
    }
  }
  const google::protobuf::Reflection& Access() const { return *message.GetReflection(); }

  void operator()(bool value) const { Access().SetBool(&message, field, value); }
  void operator()(int32_t value) const { Access().SetInt32(&message, field, value); }
  void operator()(int64_t value) const { Access().SetInt64(&message, field, value); }
  void operator()(const std::string& value) const { Access().SetString(&message, field, value); }
  void operator()(const Ints& value) const {
    // Adding appends, so filling the same message twice would double its lists.
    for (const int32_t number : value) Access().AddInt32(&message, field, number);
  }
  void operator()(const Longs& value) const {
    for (const int64_t number : value) Access().AddInt64(&message, field, number);
  }
  void operator()(const std::vector<std::string>& value) const {
    for (const std::string& text : value) Access().AddString(&message, field, text);
  }
  void operator()(const std::unique_ptr<Blob>& value) const {
    Fill(*Access().MutableMessage(&message, field), *value);
  }
  void operator()(const std::vector<Blob>& value) const {
    for (const Blob& blob : value) Fill(*Access().AddMessage(&message, field), blob);
  }
  template <class T>
  void operator()(const Map<T>& value) const {
    for (const auto& [key, item] : value) {
      // By reflection a map is a repeated field of entry messages, each with a key and a value
      // field. A second Filler, aimed at the entry, sets the value.
      Message& entry = *Access().AddMessage(&message, field);
      const Filler inner{entry, entry.GetDescriptor()->map_value()};
      entry.GetReflection()->SetInt32(&entry, entry.GetDescriptor()->map_key(), key);
      if constexpr (std::is_same_v<T, int32_t>) {
        inner(item);
      } else {
        Message& held = *entry.GetReflection()->MutableMessage(&entry, inner.field);
        if constexpr (std::is_same_v<T, Blob>) {
          Fill(held, item);
        } else {
          // The list goes into the first field of the wrapper that MakeContent left out.
          Filler{held, held.GetDescriptor()->field(0)}(item);
        }
      }
    }
  }
};

// Goes down to every number, text and list of a payload, as a merge does.
int64_t Walk(const wire::Value& value);
// Reads the block as fields, and the two overloads call each other for whatever is nested. The sum
// serves to make use of every number that was read.
int64_t Walk(wire::BytesView blob) {
  int64_t sum = 0;
  wire::FieldReader reader(blob);
  for (wire::Field field; reader.Next(field);) sum += Walk(field.value);
  return sum;
}
int64_t Walk(const wire::Value& value) {
  if (value.IsInt()) return value.Int();
  if (value.IsLong()) return value.Long();
  if (value.IsBlock()) return Walk(value.Block());
  int64_t sum = 0;
  if (value.IsBlockArray()) {
    for (const wire::Value& element : value.GetElements()) sum += Walk(element);
  } else if (value.IsMap()) {
    for (const auto& [key, entry] : value.GetEntries()) sum += Walk(entry);
  }
  return sum;
}

struct Player {
  models::Trade trade;
  models::Activity activity;
  models::MSG msg;
  models::Inbox inbox;
  models::Price price;
  models::Battle battle;
  models::Communication communication;
  models::Inventory inventory;
  models::Heroes heroes;
  models::Castle castle;
  models::Game game;
  models::Index index;

  void Sync(const MsgDecode& message) {
    SyncClientObject* const roots[] = {&trade,  &activity, &msg,           &inbox,
                                       &price,  &battle,   &communication, &inventory,
                                       &heroes, &castle,   &game,          &index};
    // The keys count up along roots, so the order of that list matters: trade takes 109, activity
    // 110, and so on to index at 120. A model put in between would shift all that follow it.
    int32_t key = 109;
    for (SyncClientObject* root : roots) root->Sync(message.getObject(key++), nullptr);
  }
};

// The quickest of many runs, in microseconds, and the allocations of one.
struct Cost {
  double time = 1e9;
  int allocated = 0;
};
// Keeps the least time, since other work of the machine can only lengthen a run. What the run
// creates locally is also destroyed within the measured span. The allocations are those of the
// last run.
template <class Run>
Cost Measure(Run run) {
  using Clock = std::chrono::steady_clock;
  Cost cost;
  for (int i = 0; i < 300; ++i) {
    const int before = allocations;
    const auto begin = Clock::now();
    run();
    const std::chrono::duration<double, std::micro> time = Clock::now() - begin;
    cost.time = std::min(cost.time, time.count());
    cost.allocated = allocations - before;
  }
  return cost;
}

void Print(const char* what, const Cost& ours, const Cost& theirs) {
  std::printf(
      "%-24s %8.0f us %7d allocations   protobuf %8.0f us %7d allocations   %.1f times as fast\n",
      what, ours.time, ours.allocated, theirs.time, theirs.allocated, theirs.time / ours.time);
}

}  // namespace

int main() {
  const Blob state = MakeBlob(*state::State::descriptor(), 0);
  wire::FieldWriter writer;
  Encoder::Write(writer, state);
  const wire::Bytes ours = writer.Take();
  state::State filled;
  Filler::Fill(filled, state);
  const std::string theirs = filled.SerializeAsString();
  std::printf("%zu bytes; %zu as Protocol Buffers\n", ours.size(), theirs.size());

  // Volatile, so that the compiler has to store the sums and can't leave out the walk.
  volatile int64_t sink = 0;
  // Measured once and printed beside both rows of decoding, so the second row sets our decoding
  // with the merge against their parsing alone.
  const Cost parse = Measure([&] {
    state::State parsed;
    if (!parsed.ParseFromString(theirs)) std::abort();
  });
  Print("decode", Measure([&] {
          MsgDecode message;
          if (!message.Decode(ours)) std::abort();
          for (const wire::Field& field : message.Fields()) sink = sink + Walk(field.value);
        }),
        parse);
  Print("decode and merge", Measure([&] {
          MsgDecode message;
          message.Decode(ours);
          Player player;
          player.Sync(message);
        }),
        parse);
  Print("encode", Measure([&] {
          wire::FieldWriter again;
          Encoder::Write(again, state);
          if (again.View().size() != ours.size()) std::abort();
        }),
        Measure([&] {
          std::string again;
          filled.SerializeToString(&again);
        }));
}
