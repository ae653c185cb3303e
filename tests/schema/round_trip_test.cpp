/*
 * Fills what the schema describes with random content, sends it through the writers and readers,
 * and compares how both sides print. `Fill` walks the field descriptions and descends into nested
 * models, while `Merge` carries one model's changes into a client object. The tests take models,
 * replies, requests and table files in turn. Seeds are fixed numbers, so a failure comes back on
 * the next run.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <random>

#include "data/tables/table_file.h"
#include "realm/mirror.h"

// Whatever the schema knows, with random content, from one side to the other.
namespace realm {
namespace {

// All values come from one generator, so each depends on the number of draws before it. A field
// added to a type changes the content of what is filled after it.
class Fill {
 public:
  explicit Fill(uint32_t seed) : random_(seed) {}

  // `depth` is 0 for the outermost object and grows by one with each model inside another; `Value`
  // uses it to keep nested lists short.
  void Object(const Type& type, void* object, int depth = 0) {
    for (const Field& field : type.fields) Value(field, Place(object, field), depth);
  }

  // Writes a random id into the first four bytes, then the columns at their offsets. A caller that
  // needs distinct ids has to overwrite the id afterwards.
  void Row(const tables::Table& table, void* row) {
    *static_cast<int32_t*>(row) = Int();
    for (const tables::Column& column : table.columns) {
      void* place = At(row, column.offset);
      switch (column.kind) {
        case tables::Column::Int:
          Put(place, Int());
          break;
        case tables::Column::Long:
          Put(place, Long());
          break;
        case tables::Column::Float:
          // Dividing by 7 gives fractions as well: 1 becomes about 0.142857.
          Put(place, static_cast<float>(Int()) / 7);
          break;
        case tables::Column::String: {
          const std::string text = Text();
          // The row holds only a view, and `text` is gone at the end of this case, so the view has
          // to point at the kept bytes.
          const void* kept = tables::KeepForEver(text.data(), text.size());
          Put(place, std::string_view(static_cast<const char*>(kept), text.size()));
          break;
        }
        case tables::Column::Ints:
          Put(place, Numbers());
          break;
        case tables::Column::IntLists:
          // The empty list in the middle must survive between two filled ones.
          Put(place, tables::IntLists{Numbers(), {}, Numbers()});
          break;
      }
    }
  }

 private:
  static void* At(void* object, size_t offset) { return static_cast<std::byte*>(object) + offset; }
  // T follows from the argument, and nothing checks it against the memory behind `place`. The
  // caller must pass exactly the stored type: an `Int()` writes four bytes, a `Long()` eight.
  template <class T>
  static void Put(void* place, T value) {
    *static_cast<T*>(place) = std::move(value);
  }

  // From 0 to end - 1, as the distribution includes both its bounds; `end` must be at least 1.
  int Below(int end) { return std::uniform_int_distribution(0, end - 1)(random_); }
  // Small, large, negative and extreme numbers, never 0: that would hide a lost field.
  int64_t Long() {
    // INT32_MAX and its successor lie on both sides of what 32 bits can hold.
    static constexpr int64_t kEdges[] = {
        1,   -1, 127, 128, INT32_MAX, int64_t{INT32_MAX} + 1, INT64_MAX, -(int64_t{1} << 62),
        -64, -65};
    // The shift binds tighter than the `|`, so the lowest bit is set last and the result cannot be
    // 0: 5 << 3 | 1 is 41. A 32 bit draw moved by at most 31 stays below the sign bit, so negative
    // numbers come from the edges alone.
    return Below(2) ? kEdges[Below(10)] : static_cast<int64_t>(random_()) << Below(32) | 1;
  }
  int32_t Int() {
    static constexpr int32_t kEdges[] = {1, -1, 127, 128, INT32_MAX, INT32_MIN, -64, -65};
    return Below(2) ? kEdges[Below(8)] : static_cast<int32_t>(random_() | 1);
  }
  // One time in three another text is appended, which makes one and a half pieces on average.
  std::string Text() {
    static constexpr const char* kTexts[] = {"a", "Đại Việt", "giáp 甲", "😀", " x, \"y\" "};
    std::string text = kTexts[Below(5)];
    return Below(3) ? text : text + Text();
  }
  tables::Ints Numbers() { return Below(3) ? tables::Ints{Int(), Int()} : tables::Ints{Int()}; }
  template <class T, class Make>
  std::vector<T> List(Make make) {
    // One to three elements, because an empty list would look like a lost one.
    std::vector<T> list(1 + Below(3));
    for (T& element : list) element = make();
    return list;
  }
  template <class T, class Make>
  std::map<int32_t, T> Map(Make make) {
    std::map<int32_t, T> map;
    // The loop includes 0, so it runs one to three times, and 21 times in one case out of eight.
    // `emplace` drops a key that is already there, so the map may end up smaller, but not empty.
    for (int i = Below(8) ? Below(3) : 20; i >= 0; --i) map.emplace(Int(), make());
    return map;
  }

  void Value(const Field& field, void* place, int depth) {
    const auto number = [this] { return Int(); };
    switch (field.kind) {
      case Field::Bool:
        // False would look the same as a field that got lost.
        return Put(place, true);
      case Field::Int:
        return Put(place, Int());
      case Field::Long:
        return Put(place, Long());
      case Field::Text:
        return Put(place, Text());
      case Field::Bytes:
        return Put(place, List<uint8_t>([this] { return uint8_t(Int()); }));
      case Field::Ints:
        return Put(place, List<int32_t>(number));
      case Field::Longs:
        return Put(place, List<int64_t>([this] { return Long(); }));
      case Field::Texts:
        return Put(place, List<std::string>([this] { return Text(); }));
      case Field::IntMap:
        return Put(place, Map<int32_t>(number));
      case Field::MapOfInts:
        return Put(place, Map<std::vector<int32_t>>([&] { return List<int32_t>(number); }));
      case Field::MapOfPairs:
        return Put(place, Map<std::map<int32_t, int32_t>>([&] { return Map<int32_t>(number); }));
      case Field::Model:
        return Object(*field.model, place, depth + 1);
      case Field::ModelList:
      case Field::ModelMap:
        // Only the outermost object gets up to three entries. Three at every level would multiply,
        // to 27 after three levels.
        for (int i = depth > 0 ? 1 : 1 + Below(3); i > 0; --i) {
          // Each entry is filled before the next one is added, so no address is used after the
          // container has grown.
          Object(*field.model, field.many->add(place, Int()), depth + 1);
        }
        return;
      case Field::Formation:
      case Field::Nested: {
        std::array<int32_t, 10> troop;
        for (int32_t& value : troop) value = Int();
        // Both entries, 0 and 6, carry the same ten numbers.
        return Put(place, Formation{{0, troop}, {6, troop}});
      }
    }
  }

  std::mt19937 random_;
};

// What a server sends so that a client's `object` becomes `now`, by one of the writers.
void Merge(const Type& type, const void* before, const void* now, const SharedBase& object,
           decltype(WriteChanges)* write = WriteChanges) {
  // Wraps the object as the only field of a nameless message, so the writer handles it like any
  // nested model and the reader below finds it as the first field.
  const Field whole{0, Field::Model, 0, "", &type, nullptr};
  const Type message{"", Field::Model, false, {&whole, 1}, type.blank, nullptr, nullptr};
  wire::FieldWriter fields;
  write(fields, message, before, now);
  const wire::Bytes bytes = fields.Take();
  wire::FieldReader reader(bytes);
  wire::Field field;
  // Fails as well when the writer found nothing to write. The assertion leaves only this function;
  // the calling test goes on to its own comparison.
  ASSERT_TRUE(reader.Next(field));
  const_cast<SyncClientObject*>(object.Object())->Sync(field.value, nullptr);
}

// Also the distance between the seeds of `first` and `next`: 0 and 2, then 1 and 3, so no two
// objects share one.
constexpr uint32_t kRounds = 2;

// One client object goes through all the states of a round, so whatever a step fails to remove
// shows up in the next comparison.
TEST(RoundTrip, ModelsBecomeWhatTheServerHas) {
  for (const ModelPair& pair : ModelPairs()) {
    SCOPED_TRACE(pair.type->name);
    for (uint32_t round = 0; round < kRounds; ++round) {
      const auto first = pair.type->make(), next = pair.type->make();
      Fill(round).Object(*pair.type, first.get());
      Fill(round + kRounds).Object(*pair.type, next.get());
      const SharedBase object = pair.make();

      Merge(*pair.type, nullptr, first.get(), object);
      ASSERT_EQ(Show(*object.Object()), Show(*pair.type, first.get()));
      Merge(*pair.type, first.get(), next.get(), object);
      ASSERT_EQ(Show(*object.Object()), Show(*pair.type, next.get()));
      // Two empty prints would be equal too, so this asks for some content.
      ASSERT_GT(Show(*object.Object()).size(), 2u);

      // A lost connection: nobody knows how much of that came through before all was emptied.
      const auto had = pair.type->make();
      // The client may hold entries of either state, so `had` collects both for `WriteAgain` to
      // start from.
      AddEntries(*pair.type, had.get(), first.get());
      AddEntries(*pair.type, had.get(), next.get());
      Merge(*pair.type, had.get(), pair.type->blank, object, WriteAgain);
      ASSERT_EQ(Show(*object.Object()), Show(*pair.type, pair.type->blank));
      Merge(*pair.type, had.get(), first.get(), object, WriteAgain);
      ASSERT_EQ(Show(*object.Object()), Show(*pair.type, first.get()));
    }
  }
}

TEST(RoundTrip, RepliesArriveAsTheyWereSent) {
  for (const ReplyPair& pair : ReplyPairs()) {
    SCOPED_TRACE(pair.type->name);
    for (uint32_t round = 0; round < kRounds; ++round) {
      const auto sent = pair.type->make();
      Fill(round).Object(*pair.type, sent.get());
      wire::FieldWriter fields;
      WriteAll(fields, *pair.type, sent.get());
      // Status, id and command travel in the same message as the reply's own fields, and reading
      // must keep them apart.
      fields.Int(NetMessage::STATUS, 0);
      fields.Long(NetMessage::ID, 1);
      fields.Int(NetMessage::CMD, 1);
      MsgDecode payload;
      ASSERT_TRUE(payload.Decode(fields.Take()));
      const auto read = pair.make();
      read->Init(std::make_shared<NetMessage>(std::move(payload)));
      ASSERT_EQ(pair.show(*read), Show(*pair.type, sent.get()));
    }
  }
}

TEST(RoundTrip, RequestsArriveAsTheyWereAsked) {
  for (const RequestPair& pair : RequestPairs()) {
    SCOPED_TRACE(pair.type->name);
    for (uint32_t round = 0; round < kRounds; ++round) {
      const auto asked = pair.type->make(), heard = pair.type->make();
      Fill(round).Object(*pair.type, asked.get());
      MsgDecode payload;
      ASSERT_TRUE(payload.Decode(pair.ask(asked.get()).Data->toByteArray()));
      ReadAll(payload, *pair.type, heard.get());
      ASSERT_EQ(Show(*pair.type, heard.get()), Show(*pair.type, asked.get()));
    }
  }
}

// Compares bytes instead of rows: what was read from the first file is written again and must give
// the same file.
TEST(RoundTrip, TablesAreReadAsTheyWereWritten) {
  for (const tables::Table& table : tables::All()) {
    SCOPED_TRACE(table.name);
    tables::Writer written, again;
    std::vector<int32_t> ids;
    for (uint32_t seed = 0; seed < 20; ++seed) {
      // Zeroed and aligned memory for one row. The division rounds down, and the extra element
      // covers the rest.
      std::vector<std::max_align_t> row(table.row_size / sizeof(std::max_align_t) + 1);
      Fill(seed).Row(table, row.data());
      // Ids run from -5 to 14, so negative ones and 0 are included.
      ids.push_back(static_cast<int32_t>(seed) - 5);
      // The random id could repeat, and then `Get` could not tell two rows apart.
      std::memcpy(row.data(), &ids.back(), sizeof(int32_t));
      written.Row(table, row.data());
    }
    const std::string& file = written.Bytes();
    ASSERT_TRUE(
        tables::ReadFile(table, {reinterpret_cast<const uint8_t*>(file.data()), file.size()}));
    // Fetched in the order of writing, since the comparison depends on it.
    for (const int32_t id : ids) again.Row(table, table.rows->Get(id));
    ASSERT_EQ(again.Bytes(), file);
    // The rows sit in the shared table and would otherwise outlast this test.
    table.rows->Clear();
  }
}

}  // namespace
}  // namespace realm
