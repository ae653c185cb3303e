/*
 * Turns objects described by a Type into keyed fields for clients, fills objects from requests,
 * and shows objects as text. The write functions pick a mode and run through Changes, which walks
 * the fields, compares them with an earlier state or the type's blank object, and comes back here
 * for nested objects, which travel as blobs. AddEntries gathers the keys of several states into
 * one object, which can then be handed to WriteAgain as what the client had. Objects come as
 * untyped pointers, so each must really be of the Type passed with it.
 */
#include "realm/type.h"

#include <fmt/format.h>

#include <algorithm>

#include "realm/show.h"

namespace realm {
namespace {

using Ints = std::vector<int32_t>;
using Longs = std::vector<int64_t>;
using Texts = std::vector<std::string>;
using IntMap = std::map<int32_t, int32_t>;

// The numbers of a flat struct as they travel.
template <class T>
std::vector<T> Numbers(const Type& type, const void* object) {
  // Keys serve as indexes, so the last field must have the highest key. Keys 0 and 2 give three
  // numbers, the middle one 0.
  std::vector<T> numbers(type.fields.empty() ? 0 : type.fields.back().key + size_t{1});
  for (const Field& field : type.fields) numbers[field.key] = Of<T>(object, field);
  // A type with or_none gives an empty list in place of nothing but zeros; others keep their full
  // length.
  const bool nothing = std::ranges::all_of(numbers, [](T number) { return number == 0; });
  return nothing && type.or_none ? std::vector<T>() : numbers;
}

// What changed between two maps of numbers. Clients never lose a key: what is gone becomes 0.
IntMap Changed(const IntMap& before, const IntMap& now, bool all) {
  // Starts from the new state and takes out what is unchanged, unless all is set. From {1: 5, 2:
  // 7, 3: 4} to {1: 5, 2: 9} this leaves {2: 9, 3: 0}; with all, 1: 5 stays too.
  IntMap changes = now;
  for (const auto& [key, value] : before) {
    // Inserts only where the key is missing, so gone is true just for a key that now lacks, and
    // the 0 is then already in place.
    const auto [place, gone] = changes.try_emplace(key, 0);
    if (!all && !gone && place->second == value) changes.erase(place);
  }
  return changes;
}

// A plain list has no keys to tell a part by, so it is sent whole in either mode.
Ints Arrayed(const Ints&, const Ints& now, bool) {
  return now;
}
// Flattens the changes to key, value, key, value: {2: 9, 3: 0} becomes 2, 9, 3, 0.
Ints Arrayed(const IntMap& before, const IntMap& now, bool all) {
  Ints pairs;
  for (const auto& [key, value] : Changed(before, now, all)) {
    pairs.insert(pairs.end(), {key, value});
  }
  return pairs;
}

// Walks an object's fields and writes those the mode asks for. Whole is for an object the client
// doesn't have and leaves out what equals the blank one; Difference leaves out what equals before;
// All writes such fields too.
class Changes {
 public:
  // Again: all of it, for a client that has had the entries of `before`, in whatever state.
  enum class Mode { Whole, Difference, All, Again };
  Changes(wire::FieldWriter& out, Mode mode)
      : out_(out), mode_(mode), always_(mode == Mode::All || mode == Mode::Again) {}

  void Write(const Type& type, const void* before, const void* now) {
    for (const Field& field : type.fields) {
      // Without an earlier state the blank object stands in, so the comparisons below never meet a
      // null.
      Write(field, before != nullptr ? before : type.blank, now);
    }
  }

 private:
  template <class T>
  bool Send(const Field& field, const void* before, const void* now) const {
    return always_ || Of<T>(before, field) != Of<T>(now, field);
  }

  // Picks Whole or Difference by whether before is null, not by this writer's mode. Under All, a
  // nested object therefore still leaves out fields at their first value.
  static wire::Bytes BlobOf(const Type& type, const void* before, const void* now) {
    wire::FieldWriter blob;
    WriteChanges(blob, type, before, now);
    return blob.Take();
  }
  // Of an object that the client has.
  wire::Bytes KnownBlobOf(const Type& type, const void* before, const void* now) const {
    // Again has to reach down into nested objects, as their maps may also have lost entries that
    // the client still holds.
    if (mode_ != Mode::Again) return BlobOf(type, before, now);
    wire::FieldWriter blob;
    WriteAgain(blob, type, before, now);
    return blob.Take();
  }
  // For a map entry the client lacks. If all its fields are at their first value, the blob would
  // be empty, so a bare key 0 is written to keep it from being so.
  static wire::Bytes NewBlobOf(const Type& type, const void* now) {
    wire::Bytes blob = BlobOf(type, nullptr, now);
    if (!blob.empty()) return blob;
    wire::FieldWriter nothing;  // an empty blob in a map would remove its key
    nothing.KeyOnly(0);
    return nothing.Take();
  }

  void Write(const Field& field, const void* before, const void* now) {
    const uint8_t key = field.key;
    switch (field.kind) {
      case Field::Bool:
        if (Send<bool>(field, before, now)) out_.Boolean(key, Of<bool>(now, field));
        break;
      case Field::Int:
        if (Send<int32_t>(field, before, now)) out_.Int(key, Of<int32_t>(now, field));
        break;
      case Field::Long:
        if (Send<int64_t>(field, before, now)) out_.Long(key, Of<int64_t>(now, field));
        break;
      case Field::Text:
        if (Send<std::string>(field, before, now)) out_.Text(key, Of<std::string>(now, field));
        break;
      case Field::Bytes:
        if (Send<wire::Bytes>(field, before, now)) out_.Block(key, Of<wire::Bytes>(now, field));
        break;
      case Field::Ints:
        if (Send<Ints>(field, before, now)) out_.Ints(key, Of<Ints>(now, field));
        break;
      case Field::Longs:
        if (Send<Longs>(field, before, now)) out_.Longs(key, Of<Longs>(now, field));
        break;
      case Field::Texts:
        if (Send<Texts>(field, before, now)) out_.TextArray(key, Of<Texts>(now, field));
        break;
      case Field::IntMap: {
        // Under Again the client's values are unknown, so unchanged numbers are sent as well, and
        // keys it had that are gone are sent as 0.
        const IntMap changes =
            Changed(Of<IntMap>(before, field), Of<IntMap>(now, field), mode_ == Mode::Again);
        if (!changes.empty() || always_) out_.IntMap(key, changes);
        break;
      }
      case Field::MapOfInts:
        WriteArrays<Ints>(field, before, now);
        break;
      case Field::MapOfPairs:
        WriteArrays<IntMap>(field, before, now);
        break;
      case Field::Model:
        WriteModel(field, Place(before, field), Place(now, field));
        break;
      case Field::ModelList:
        WriteList(field, Place(before, field), Place(now, field));
        break;
      case Field::ModelMap:
        // Models made up of numbers of one sort travel as plain arrays, without a blob for each
        // element.
        if (field.model->element == Field::Int) {
          WriteFlatMap<int32_t>(field, Place(before, field), Place(now, field));
        } else if (field.model->element == Field::Long) {
          WriteFlatMap<int64_t>(field, Place(before, field), Place(now, field));
        } else {
          WriteMap(field, Place(before, field), Place(now, field));
        }
        break;
      case Field::Formation:
      case Field::Nested:
        break;  // only clients send them
    }
  }

  template <class T>
  void WriteArrays(const Field& field, const void* before, const void* now) {
    std::map<int32_t, Ints> changes;
    const auto& old = Of<std::map<int32_t, T>>(before, field);
    for (const auto& [inner, value] : Of<std::map<int32_t, T>>(now, field)) {
      const auto known = old.find(inner);
      const bool is_new = known == old.end();
      if (is_new || always_ || known->second != value) {
        // For a map of pairs only the changed pairs go out: {7: {1: 5, 2: 3}} turned into {7: {1:
        // 5, 2: 4}} sends 7 with 2, 4. Under Again it sends 1, 5, 2, 4.
        changes[inner] = Arrayed(is_new ? T() : known->second, value, mode_ == Mode::Again);
      }
    }
    for (const auto& [inner, value] : old) {
      // A key that is gone is sent with an empty array.
      if (!Of<std::map<int32_t, T>>(now, field).contains(inner)) changes[inner] = {};
    }
    if (!changes.empty() || always_) out_.IntArrayMap(field.key, changes);
  }

  void WriteModel(const Field& field, const void* before, const void* now) {
    if (field.model->element == Field::Int) return WriteFlat<int32_t>(field, before, now);
    if (field.model->element == Field::Long) return WriteFlat<int64_t>(field, before, now);
    // In the other modes before belongs to the blank object. Passing it on would make the nested
    // write a Difference, and flat numbers inside that are all 0 would be dropped, though a new
    // object must carry them.
    const bool known = mode_ == Mode::Difference || mode_ == Mode::Again;
    const wire::Bytes blob = KnownBlobOf(*field.model, known ? before : nullptr, now);
    if (!blob.empty() || always_) out_.Block(field.key, blob);
  }

  template <class T>
  void WriteFlat(const Field& field, const void* before, const void* now) {
    const std::vector<T> numbers = Numbers<T>(*field.model, now);
    // Readers of a new object expect its numbers to be there.
    if (mode_ == Mode::Difference && numbers == Numbers<T>(*field.model, before)) return;
    // The numbers are empty if the type has no fields, or has or_none and all are 0. A new object
    // then goes without them, while a Difference sends the empty array to clear what the client
    // had.
    if (mode_ == Mode::Whole && numbers.empty()) return;
    if constexpr (std::is_same_v<T, int32_t>) {
      out_.Ints(field.key, numbers);
    } else {
      out_.Longs(field.key, numbers);
    }
  }

  // Compares the lists by their written blobs and sends the whole list if one differs, so a change
  // in one of three elements sends all three. Each element is written as new, without regard to
  // what stood in its place.
  void WriteList(const Field& field, const void* before, const void* now) {
    const auto list = [&](const void* many) {
      std::vector<wire::Bytes> blobs;
      for (const auto& [place, element] : field.many->entries(many)) {
        blobs.push_back(BlobOf(*field.model, nullptr, element));
      }
      return blobs;
    };
    const std::vector<wire::Bytes> blobs = list(now);
    if (always_ || blobs != list(before)) out_.BlockArray(field.key, blobs);
  }

  void WriteMap(const Field& field, const void* before, const void* now) {
    std::map<int32_t, wire::Bytes> changes;
    for (const auto& [key, element] : field.many->entries(now)) {
      const void* known = field.many->find(before, key);
      wire::Bytes blob = known != nullptr ? KnownBlobOf(*field.model, known, element)
                                          : NewBlobOf(*field.model, element);
      // An empty blob here means that a known element hasn't changed. It must be left out, since
      // the client would take it for a removal.
      if (!blob.empty()) changes[key] = std::move(blob);
    }
    for (const auto& [key, element] : field.many->entries(before)) {
      // Needs the old keys: from {1, 2} to {2, 3}, 1 goes out empty, 2 with its changes if it has
      // some, and 3 as new.
      if (field.many->find(now, key) == nullptr) changes[key] = {};
    }
    if (!changes.empty() || always_) out_.BlockMap(field.key, changes);
  }

  template <class T>
  void WriteFlatMap(const Field& field, const void* before, const void* now) {
    std::map<int32_t, std::vector<T>> changes;
    for (const auto& [key, element] : field.many->entries(now)) {
      const void* known = field.many->find(before, key);
      std::vector<T> numbers = Numbers<T>(*field.model, element);
      // The null check has to come before the comparison, which reads the known element. One
      // changed number sends the element's whole array.
      if (always_ || known == nullptr || numbers != Numbers<T>(*field.model, known)) {
        changes[key] = std::move(numbers);
      }
    }
    for (const auto& [key, element] : field.many->entries(before)) {
      if (field.many->find(now, key) == nullptr) changes[key] = {};
    }
    if (changes.empty() && !always_) return;
    if constexpr (std::is_same_v<T, int32_t>) {
      out_.IntArrayMap(field.key, changes);
    } else {
      out_.LongArrayMap(field.key, changes);
    }
  }

  wire::FieldWriter& out_;
  Mode mode_;
  bool always_;  // also what has its first value
};

// Reads seven roles from consecutive keys: with first_key 5, role 0 is at key 5 and role 6 at key
// 11. A role with an empty list gets no entry.
Formation ReadFormation(const MsgDecode& fields, int32_t first_key) {
  Formation formation;
  for (int32_t role = 0; role <= 6; ++role) {
    const Ints troop = fields.getObject(first_key + role).Ints();
    if (troop.empty()) continue;
    auto& numbers = formation[role];
    // Copies no more than the fixed array holds; numbers beyond that are dropped.
    std::copy_n(troop.begin(), std::min(troop.size(), numbers.size()), numbers.begin());
  }
  return formation;
}

// Unlike ShowInt, gives nothing for 0, so that ShowObject leaves the field out.
std::string ShowNumber(int64_t number) {
  return number == 0 ? "" : fmt::to_string(number);
}

// An empty result means that the field has nothing to show, and ShowObject then drops it with its
// key.
std::string ShowField(const Field& field, const void* object) {
  switch (field.kind) {
    case Field::Bool:
      return Of<bool>(object, field) ? "true" : "";
    case Field::Int:
      return ShowNumber(Of<int32_t>(object, field));
    case Field::Long:
      return ShowNumber(Of<int64_t>(object, field));
    case Field::Text:
      return Quoted(Of<std::string>(object, field));
    case Field::Bytes:
      return ShowList(Of<wire::Bytes>(object, field));
    case Field::Ints:
      return ShowList(Of<Ints>(object, field));
    case Field::Longs:
      return ShowList(Of<Longs>(object, field));
    case Field::Texts: {
      std::vector<std::string> texts;
      // ShowList joins with spaces, so the quotes are what keeps "a b" apart from "a" and "b".
      for (const auto& text : Of<Texts>(object, field)) texts.push_back(Quoted(text));
      return ShowList(texts);
    }
    case Field::IntMap:
      return ShowNumbers(Of<IntMap>(object, field));
    case Field::MapOfInts: {
      auto lists = Of<std::map<int32_t, Ints>>(object, field);
      // Works on a copy. ShowMap would still print the key of an empty list, and the text would
      // differ from that of an object without the entry.
      std::erase_if(lists, [](const auto& entry) { return entry.second.empty(); });
      return ShowMap(lists, ShowList<Ints>);
    }
    case Field::MapOfPairs:
      return ShowMap(Of<std::map<int32_t, IntMap>>(object, field), ShowNumbers<IntMap>);
    case Field::Model:
      return Show(*field.model, Place(object, field));
    case Field::ModelList:
    case Field::ModelMap: {
      std::vector<std::pair<int32_t, std::string>> shown;
      for (const auto& [key, element] : field.many->entries(Place(object, field))) {
        // An element that shows as nothing keeps its key here, so an entry with only first values
        // still differs from a missing one.
        shown.emplace_back(key, Show(*field.model, element));
      }
      return ShowMap(shown, [](const std::string& text) { return text; });
    }
    case Field::Formation:
    case Field::Nested:
      return ShowMap(Of<Formation>(object, field), ShowList<std::array<int32_t, 10>>);
  }
  return "";
}

}  // namespace

// A null before marks an object new to the client. Otherwise only differences are written, and an
// unchanged object writes nothing at all.
void WriteChanges(wire::FieldWriter& fields, const Type& type, const void* before,
                  const void* now) {
  using Mode = Changes::Mode;
  Changes(fields, before == nullptr ? Mode::Whole : Mode::Difference).Write(type, before, now);
}

void WriteAll(wire::FieldWriter& fields, const Type& type, const void* now) {
  Changes(fields, Changes::Mode::All).Write(type, nullptr, now);
}

// Only the keys of the maps in had matter, not their values: they tell which entries the client
// must be told to drop.
void WriteAgain(wire::FieldWriter& fields, const Type& type, const void* had, const void* now) {
  Changes(fields, Changes::Mode::Again).Write(type, had, now);
}

// Adds the entries of now that all lacks, at every depth, and keeps the values already there: {1:
// 5} with {1: 8, 2: 3} becomes {1: 5, 2: 3}. What was gathered before is never removed.
void AddEntries(const Type& type, void* all, const void* now) {
  const auto add = []<class Map>(Map& to, const Map& from) { to.insert(from.begin(), from.end()); };
  for (const Field& field : type.fields) {
    switch (field.kind) {
      case Field::IntMap:
        add(Of<IntMap>(all, field), Of<IntMap>(now, field));
        break;
      case Field::MapOfInts:
        add(Of<std::map<int32_t, Ints>>(all, field), Of<std::map<int32_t, Ints>>(now, field));
        break;
      case Field::MapOfPairs:
        for (const auto& [key, pairs] : Of<std::map<int32_t, IntMap>>(now, field)) {
          // The index creates the inner map even if pairs is empty, so the outer key is remembered
          // too.
          add(Of<std::map<int32_t, IntMap>>(all, field)[key], pairs);
        }
        break;
      case Field::Model:
        AddEntries(*field.model, Place(all, field), Place(now, field));
        break;
      case Field::ModelMap:
        for (const auto& [key, element] : field.many->entries(Place(now, field))) {
          AddEntries(*field.model, field.many->add(Place(all, field), key), element);
        }
        break;
      default:
        break;  // travels whole
    }
  }
}

// Fills asked field by field, in the order of the type. When it throws, the fields before the bad
// one have already been set, so asked mustn't be used then.
void ReadAll(const MsgDecode& request, const Type& type, void* asked) {
  for (const Field& field : type.fields) {
    switch (field.kind) {
      case Field::Bool:
        Of<bool>(asked, field) = request.getBoolean(field.key);
        break;
      case Field::Int:
        Of<int32_t>(asked, field) = request.getInt(field.key);
        break;
      case Field::Long:
        Of<int64_t>(asked, field) = request.getLong(field.key);
        break;
      case Field::Text:
        Of<std::string>(asked, field) = request.getObject(field.key).Text();
        break;
      case Field::Ints:
        Of<Ints>(asked, field) = request.getObject(field.key).Ints();
        break;
      case Field::Formation:
        // The roles lie among the request's own fields from this key on, so the six keys after it
        // belong to them too. A Nested one has its own blob, with keys from 0.
        Of<Formation>(asked, field) = ReadFormation(request, field.key);
        break;
      case Field::Nested: {
        const wire::BytesView bytes = request.getObject(field.key).Block();
        MsgDecode formation;
        if (!formation.Decode(wire::Bytes(bytes.begin(), bytes.end()))) {
          throw wire::DecodeError("a malformed formation");
        }
        Of<Formation>(asked, field) = ReadFormation(formation, 0);
        break;
      }
      default:
        throw wire::DecodeError(fmt::format("no request has a field like {}", field.name));
    }
  }
}

// Flat types show as a list with their zeros, as in [4 0 6], because position tells the key.
// Others show by key without what is empty, as in {1: 5, 3: true}.
std::string Show(const Type& type, const void* object) {
  if (type.element == Field::Int) return ShowList(Numbers<int32_t>(type, object));
  if (type.element == Field::Long) return ShowList(Numbers<int64_t>(type, object));
  std::vector<std::pair<int32_t, std::string>> shown;
  for (const Field& field : type.fields) shown.emplace_back(field.key, ShowField(field, object));
  return ShowObject(shown);
}

}  // namespace realm
