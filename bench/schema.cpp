// What the player's state and the tables cost: a late player's whole state merged into the models,
// beside Protocol Buffers parsing the same (where its package is installed); one change beside few
// and many heroes; all tables and texts read.

#include <cstdio>
#include <filesystem>
#include <fstream>

#include "data/tables/table_file.h"
#include "data/texts.h"
#include "late_player.h"
#include "models/activity.h"
#include "models/battle.h"
#include "models/city.h"
#include "models/guild.h"
#include "models/heroes.h"
#include "models/inventory.h"
#include "models/mail.h"
#include "models/player.h"
#include "models/quests.h"

#ifdef HAVE_PROTOBUF
#include "realm/models/heroes.h"
#include "realm/player.h"
#include "state.pb.h"
#endif

namespace {

// The client's copy of the twelve roots.
class Mirror {
 public:
  // Passes each root the part of the message under its own number. A root the message does not
  // mention is left as it was, so a small change costs a lookup for most roots and a Sync only for
  // those it touches.
  void Merge(const MsgDecode& message) {
    for (const auto& [key, root] : roots_) {
      if (message.ContainKey(key)) root->Sync(message.getObject(key), nullptr);
    }
  }

 private:
  template <class Model>
  static std::pair<int32_t, Shared<SyncTable>> Root() {
    // Pairs the number under which a message carries this root with a new, empty model, held as
    // its base type so that all twelve fit in one list.
    return {Model::ROOT, Shared<Model>::Make()};
  }
  // Built anew for each Mirror, so timing a Mirror's construction includes creating these models.
  std::vector<std::pair<int32_t, Shared<SyncTable>>> roots_ = {
      Root<models::Index>(),     Root<models::Game>(),          Root<models::Heroes>(),
      Root<models::Inventory>(), Root<models::Castle>(),        Root<models::Battle>(),
      Root<models::Activity>(),  Root<models::Inbox>(),         Root<models::MSG>(),
      Root<models::Trade>(),     Root<models::Communication>(), Root<models::Price>()};
};

MsgDecode Decoded(const wire::Bytes& bytes) {
  MsgDecode message;
  if (!message.Decode(bytes)) std::abort();
  return message;
}

#ifdef HAVE_PROTOBUF
// The same content in their classes, by reflection.
class ToProtobuf {
 public:
  // Walks the fields of a realm type and copies each into the Protocol Buffers field numbered one
  // higher, since keys here may be 0 and field numbers there start at 1. Key 4 goes to field 5.
  // The schema must have a field for each key, because FindFieldByNumber gives null for a number
  // it lacks.
  static void Copy(const realm::Type& type, const void* object,
                   google::protobuf::Message& message) {
    for (const realm::Field& field : type.fields) {
      const void* place = realm::Place(object, field);
      Copy(field, place, message, *message.GetDescriptor()->FindFieldByNumber(field.key + 1));
    }
  }

 private:
  using Message = google::protobuf::Message;
  using Descriptor = google::protobuf::FieldDescriptor;
  template <class T>
  static const T& Of(const void* place) {
    // The cast is unchecked: T has to be the very type that the field's kind stands for.
    return *static_cast<const T*>(place);
  }

  // Appends to a repeated field. Reflection insists on the call that matches the field's type, so
  // the type is looked up here and callers can pass either width.
  static void Add(Message& message, const Descriptor& field, int64_t number) {
    if (field.cpp_type() == Descriptor::CPPTYPE_INT32) {
      message.GetReflection()->AddInt32(&message, &field, static_cast<int32_t>(number));
    } else {
      message.GetReflection()->AddInt64(&message, &field, number);
    }
  }
  // All numbers of a flat struct, in order.
  static void AddNumbers(const realm::Type& type, const void* object, Message& message,
                         const Descriptor& field) {
    int key = 0;
    for (const realm::Field& number : type.fields) {
      // Fills skipped keys with 0, so that a number's position in the list equals its key. Keys 0,
      // 1 and 3 give four entries, the third being 0. This needs the fields in ascending order of
      // key.
      for (; key < number.key; ++key) Add(message, field, 0);
      const void* place = static_cast<const std::byte*>(object) + number.offset;
      // One element kind holds for the whole type, so a flat struct is either all 32-bit or all
      // 64-bit numbers.
      Add(message, field,
          type.element == realm::Field::Int ? Of<int32_t>(place) : Of<int64_t>(place));
      ++key;
    }
  }
  // Reflection shows a map as a repeated list of entry messages, with the key in field 1 and the
  // value in field 2.
  static void SetKey(Message& entry, int32_t key) {
    entry.GetReflection()->SetInt32(&entry, entry.GetDescriptor()->FindFieldByNumber(1), key);
  }
  static Message& Value(Message& entry) {
    // MutableMessage creates the value if the entry has none yet.
    return *entry.GetReflection()->MutableMessage(&entry,
                                                  entry.GetDescriptor()->FindFieldByNumber(2));
  }

  // Copies one field according to its kind. Nested models go back to the Copy above, so the two
  // functions descend through the state together.
  static void Copy(const realm::Field& from, const void* place, Message& message,
                   const Descriptor& to) {
    using realm::Field;
    const auto& with = *message.GetReflection();
    switch (from.kind) {
      case Field::Bool:
        with.SetBool(&message, &to, Of<bool>(place));
        break;
      case Field::Int:
        with.SetInt32(&message, &to, Of<int32_t>(place));
        break;
      case Field::Long:
        with.SetInt64(&message, &to, Of<int64_t>(place));
        break;
      case Field::Text:
        with.SetString(&message, &to, Of<std::string>(place));
        break;
      case Field::Ints:
        for (int32_t number : Of<std::vector<int32_t>>(place)) Add(message, to, number);
        break;
      case Field::Longs:
        for (int64_t number : Of<std::vector<int64_t>>(place)) Add(message, to, number);
        break;
      case Field::Texts:
        for (const auto& text : Of<std::vector<std::string>>(place))
          with.AddString(&message, &to, text);
        break;
      case Field::IntMap:
        for (const auto& [key, number] : Of<std::map<int32_t, int32_t>>(place)) {
          // AddMessage appends without looking for an equal key. That is enough here, as the keys
          // of a std::map are unique.
          Message& entry = *with.AddMessage(&message, &to);
          SetKey(entry, key);
          entry.GetReflection()->SetInt32(&entry, entry.GetDescriptor()->FindFieldByNumber(2),
                                          number);
        }
        break;
      case Field::MapOfInts:
        for (const auto& [key, numbers] : Of<std::map<int32_t, std::vector<int32_t>>>(place)) {
          Message& entry = *with.AddMessage(&message, &to);
          SetKey(entry, key);
          Message& value = Value(entry);
          // A map in Protocol Buffers cannot have a repeated value, so the list sits in a message
          // of its own, as that message's first field.
          for (int32_t number : numbers) Add(value, *value.GetDescriptor()->field(0), number);
        }
        break;
      case Field::Model:
        // A model whose element kind is not Model is flat and becomes a plain list of numbers; any
        // other becomes a message with fields.
        if (from.model->element != Field::Model) {
          AddNumbers(*from.model, place, message, to);
        } else {
          Copy(*from.model, place, *with.MutableMessage(&message, &to));
        }
        break;
      case Field::ModelList:
        // Only the elements are copied, in the order entries gives them. Their keys are dropped,
        // as a repeated field has no place for them.
        for (const auto& [key, element] : from.many->entries(place)) {
          Copy(*from.model, element, *with.AddMessage(&message, &to));
        }
        break;
      case Field::ModelMap:
        for (const auto& [key, element] : from.many->entries(place)) {
          Message& entry = *with.AddMessage(&message, &to);
          SetKey(entry, key);
          Message& value = Value(entry);
          // The same choice as for a single model, except that a flat one needs the wrapping
          // message that map values require.
          if (from.model->element != Field::Model) {
            AddNumbers(*from.model, element, value, *value.GetDescriptor()->field(0));
          } else {
            Copy(*from.model, element, value);
          }
        }
        break;
      default:
        break;  // no model of a late player has others
    }
  }
};
#endif

// Goes down to every number of a payload, and leaves texts and lists where they are.
int64_t Sum(const wire::Value& value);
// Reads a block field by field, straight from its bytes and without building a MsgDecode. It and
// the overload below call each other until plain numbers are reached.
int64_t Sum(wire::BytesView blob) {
  int64_t sum = 0;
  wire::FieldReader reader(blob);
  for (wire::Field field; reader.Next(field);) sum += Sum(field.value);
  return sum;
}
int64_t Sum(const wire::Value& value) {
  if (value.IsInt()) return value.Int();
  if (value.IsLong()) return value.Long();
  if (value.IsBlock()) return Sum(value.Block());
  // Texts and lists of numbers match none of the cases and add 0. Of a map only the entries count,
  // not the keys.
  int64_t sum = 0;
  if (value.IsBlockArray()) {
    for (const wire::Value& element : value.GetElements()) sum += Sum(element);
  } else if (value.IsMap()) {
    for (const auto& [key, entry] : value.GetEntries()) sum += Sum(entry);
  }
  return sum;
}

// Measures the same player decoded, decoded and merged, and encoded, and sets these beside
// Protocol Buffers where it is available.
void WholeState() {
  const realm::Player player = LatePlayer::Make(120);
  const wire::Bytes bytes = realm::Blob(player);
  // Each run starts with an empty Mirror, so creating and destroying all the models is part of the
  // time, as is the decoding.
  const Cost ours = Measure(300, [&] {
    Mirror mirror;
    mirror.Merge(Decoded(bytes));
  });
  int64_t sum = 0;
  const Cost decoded = Measure(300, [&] { sum += Sum(bytes); });
  const Cost encoded = Measure(100, [&] { sum += realm::Blob(player)[0]; });
  // Gives the sum a visible use, so that the compiler cannot leave out the decoding and encoding
  // that feed it.
  if (sum == 0) std::abort();
  std::printf("A late player's whole state: 120 heroes, 400 pieces of equipment, %zu bytes\n",
              bytes.size());
  std::printf("  decoded                              %7.0f us  %6ld allocations\n",
              decoded.microseconds, static_cast<long>(decoded.allocations));
  std::printf("  decoded and merged into the models   %7.0f us  %6ld allocations\n",
              ours.microseconds, static_cast<long>(ours.allocations));
  std::printf("  encoded by the local realm           %7.0f us  %6ld allocations\n",
              encoded.microseconds, static_cast<long>(encoded.allocations));
#ifdef HAVE_PROTOBUF
  proto::Player message;
  // The copy by reflection is slow but happens once, outside the timed work.
  ToProtobuf::Copy(realm::TypeOf<realm::Player>(), &player, message);
  const std::string theirs = message.SerializeAsString();
  // A new message on each run, to match the new Mirror above: both sides pay for creating and
  // destroying their objects.
  const Cost parse = Measure(300, [&] {
    proto::Player parsed;
    if (!parsed.ParseFromString(theirs)) std::abort();
  });
  std::printf("  parsed by Protocol Buffers           %7.0f us  %6ld allocations, %zu bytes\n",
              parse.microseconds, static_cast<long>(parse.allocations), theirs.size());
  // Both are our time over their parsing time, so smaller is better for us: 70 us against 100 us
  // prints 0.70.
  std::printf("  ratio %.2f (aim: at most 0.7), decoded alone %.2f (aim: at most 0.33)\n",
              ours.microseconds / parse.microseconds, decoded.microseconds / parse.microseconds);
  const Cost serialized = Measure(100, [&] { sum += message.SerializeAsString()[0]; });
  std::printf("  serialized by Protocol Buffers       %7.0f us  %6ld allocations\n",
              serialized.microseconds, static_cast<long>(serialized.allocations));
#endif
}

// Merges one small change into a state of 10 and then of 1,000 heroes. Similar times mean that the
// cost follows the size of the change and not that of the state.
void OneChange() {
  std::printf("A change to one hero\n");
  for (const int heroes : {10, 1000}) {
    const realm::Player player = LatePlayer::Make(heroes);
    realm::Player next = player;
    // Hero 7 exists in both states, as ids run from 1, and is drawn with the same values in each.
    next.Heroes->Heroes_[7].Level += 1;
    next.Heroes->Heroes_[7].Weapon.Level += 1;
    // With one argument Blob encodes the whole player, with two only what differs between them.
    const wire::Bytes whole = realm::Blob(player), change = realm::Blob(player, next);
    Mirror mirror;
    mirror.Merge(Decoded(whole));
    // The mirror is kept between runs, unlike in WholeState, so no models are built anew for it.
    // The same bytes are decoded and merged each time.
    const Cost cost = Measure(20'000, [&] { mirror.Merge(Decoded(change)); });
    std::printf("  beside %4d others                    %7.2f us  %6ld allocations\n", heroes - 1,
                cost.microseconds, static_cast<long>(cost.allocations));
  }
}

std::string ReadWhole(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  // The string gets its full size first, so the file is read in one piece without growing a
  // buffer. For a missing file file_size throws, which ends the program.
  std::string bytes(std::filesystem::file_size(path), '\0');
  file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
  return bytes;
}

void Content() {
  const std::filesystem::path folder = CONTENT_FOLDER;
  // The paths are put together before the timing, so that formatting them does not count as
  // reading.
  std::vector<std::pair<const tables::Table*, std::filesystem::path>> files;
  for (const tables::Table& table : tables::All()) {
    // A table without this mark is passed over, and no file is looked for under its name.
    if (table.loaded)
      files.emplace_back(&table, folder / fmt::format("Excels/{}.bytes", table.name));
  }
  const std::filesystem::path texts[] = {folder / "Excels/localization_vi.bytes",
                                         folder / "Texts/ClientText_VI.bytes"};
  size_t size = 0;
  const Cost bytes = Measure(200, [&] {
    // Set back on each run, so that the printed size is that of one pass and not of 200.
    size = 0;
    for (const auto& [table, path] : files) size += ReadWhole(path).size();
    for (const auto& path : texts) size += ReadWhole(path).size();
  });
  // Reads the files again as well as parsing them. Its ratio to the plain reading therefore starts
  // at about 1, and the aim of 1.5 leaves parsing half the time of reading.
  const Cost all = Measure(200, [&] {
    for (const auto& [table, path] : files) {
      const std::string file = ReadWhole(path);
      // ReadFile gets a view of bytes that belong to file, which is gone at the end of this turn.
      tables::ReadFile(*table, {reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    }
    for (const auto& path : texts) {
      // A new map on each run, so texts are not added to those of the run before.
      GameAssets::TextMap map;
      map.Read(path.string(), ReadWhole(path));
    }
  });
  std::printf("%zu tables and the texts of a language, %zu bytes\n", files.size(), size);
  std::printf("  bytes read                           %7.0f us\n", bytes.microseconds);
  std::printf("  read and ready for use               %7.0f us\n", all.microseconds);
  std::printf("  ratio %.2f (aim: at most 1.5)\n", all.microseconds / bytes.microseconds);
}

}  // namespace

// Content comes last, so the two parts on the player's state run before this program has read any
// table.
int main() {
  WholeState();
  OneChange();
  Content();
}
