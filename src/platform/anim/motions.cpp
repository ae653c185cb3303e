/*
 * Reads animation text into clips and switches, samples curves and pictures by time, and keeps
 * what was read. A request by name takes the text from the shelf or a file, puts the figure in for
 * each "$", parses it and stores the outcome under name and figure until SetMotionsText replaces
 * the text. Parsing goes through view::Read for the lines and Reader for their meaning. A fault in
 * the meaning is added to a list of problems and reading goes on, so a partly wrong text still
 * gives the clips that could be understood.
 */
#include "platform/anim/motions.h"

#include <fmt/format.h>

#include <map>

#include "platform/core/log.h"
#include "platform/files/files.h"
#include "platform/view/properties.h"

namespace anim {

namespace {

using view::Named;

constexpr view::Named<Value> kValues[] = {
    {"x", Value::X},
    {"y", Value::Y},
    {"turn", Value::Turn},
    {"scale", Value::Scale},
    {"scale-x", Value::ScaleX},
    {"scale-y", Value::ScaleY},
    {"alpha", Value::Alpha},
    {"fill", Value::Fill},
    {"shine", Value::Shine},
    {"show", Value::Show},
};
constexpr view::Named<Ease> kEases[] = {
    {"linear", Ease::Linear}, {"in", Ease::In},     {"out", Ease::Out},
    {"in-out", Ease::InOut},  {"step", Ease::Step},
};

// Turns the share of time gone between two keys into the share of the change. At 0.5, In gives
// 0.125, Out 0.875 and InOut 0.5. Step gives 0, so the earlier value holds until the next key is
// reached.
float Eased(Ease ease, float t) {
  switch (ease) {
    case Ease::In:
      return t * t * t;
    case Ease::Out:
      return 1 - (1 - t) * (1 - t) * (1 - t);
    case Ease::InOut:
      return t * t * (3 - 2 * t);
    case Ease::Step:
      return 0;
    case Ease::Linear:
      break;
  }
  return t;
}

class Reader {
 public:
  // Fills the caller's objects by reference, so both have to outlive the reader.
  Reader(Motions& motions, std::vector<view::Problem>& problems)
      : motions_(motions), problems_(problems) {}

  void Run(const std::vector<view::Line>& lines) {
    for (const view::Line& line : lines) {
      if (line.kind == "Clip") {
        ReadClip(line);
      } else if (line.kind == "Bool") {
        Motions::Switch one{line.name, Text(line, "yes"), Text(line, "no")};
        motions_.switches.push_back(std::move(one));
      } else {
        Report(line.place, "Clip or Bool was expected, not " + line.kind);
      }
    }
    // Checked only after all lines are read, since a Bool may stand above the clips it names. An
    // empty name passes: it means that this value of the parameter starts no clip.
    for (const Motions::Switch& one : motions_.switches) {
      for (const std::string& clip : {one.yes, one.no}) {
        if (!clip.empty() && motions_.Find(clip) == nullptr) {
          Report(lines.front().place, "there is no clip \"" + clip + "\"");
        }
      }
    }
  }

 private:
  void Report(const view::Place& place, std::string text) {
    problems_.push_back({std::string(place.file), place.line, std::move(text)});
  }

  static std::string Text(const view::Line& line, std::string_view word) {
    // The first setting with that word counts; a missing one and an empty one look the same to the
    // caller.
    for (const view::Setting& setting : line.settings) {
      if (setting.word == word) return setting.value;
    }
    return {};
  }

  void ReadClip(const view::Line& line) {
    Clip clip;
    clip.name = line.name;
    for (const view::Setting& setting : line.settings) {
      // An unknown word ends up as false through the second branch, so it is reported just like a
      // value that cannot be read.
      const bool known = setting.word == "length"
                             ? view::ReadText(setting.value, clip.length)
                             : setting.word == "loop" && view::ReadText(setting.value, clip.loops);
      if (!known)
        Report(setting.place, setting.word + "=" + setting.value + " does not fit a clip");
    }
    for (const view::Line& part : line.children) {
      if (part.kind == "Move") {
        ReadMove(part, clip);
      } else if (part.kind == "Frames") {
        ReadFrames(part, clip);
      } else if (part.kind == "Mark") {
        ReadMark(part, clip);
      } else {
        Report(part.place, "Move, Frames or Mark was expected, not " + part.kind);
      }
    }
    // Without a length of its own, a clip lasts until its latest key or mark: keys up to 0.5 and a
    // mark at 1.1 make it 1.1. Frames have no times, so a clip of frames alone stays at 0. Reading
    // the last key needs no test, because ReadMove stores no curve without keys.
    if (clip.length <= 0) {
      for (const Curve& curve : clip.curves) {
        clip.length = std::max(clip.length, curve.keys.back().time);
      }
      for (const Mark& mark : clip.marks) clip.length = std::max(clip.length, mark.time);
    }
    motions_.clips.push_back(std::move(clip));
  }

  static std::string Target(const view::Line& line) {
    // The empty name is what Player::Find takes for the moving object itself.
    return line.name == "self" ? std::string() : line.name;
  }

  void ReadMove(const view::Line& line, Clip& clip) {
    Ease ease = Ease::Linear;
    // The ease gets a pass of its own because every curve of the line copies it, wherever on the
    // line it stands.
    for (const view::Setting& setting : line.settings) {
      if (setting.word == "ease" && !view::ReadNamed(setting.value, kEases, ease)) {
        Report(setting.place, "there is no ease \"" + setting.value + "\"");
      }
    }
    for (const view::Setting& setting : line.settings) {
      if (setting.word == "ease") continue;
      // Each remaining setting becomes one curve: x=0:-80,0.5:80 gives the keys (0, -80) and (0.5,
      // 80). Times may repeat but must not fall, as Curve::At relies on their order. One bad key
      // drops the whole curve.
      Curve curve{Target(line), Value::X, ease, {}};
      bool fits = view::ReadNamed(setting.word, kValues, curve.value);
      for (const std::string_view key : view::SplitList(setting.value)) {
        const size_t colon = key.find(':');
        Key read{0, 0};
        fits = fits && colon != std::string_view::npos &&
               view::ReadText(key.substr(0, colon), read.time) &&
               view::ReadText(key.substr(colon + 1), read.value) &&
               (curve.keys.empty() || read.time >= curve.keys.back().time);
        curve.keys.push_back(read);
      }
      if (fits && !curve.keys.empty()) {
        clip.curves.push_back(std::move(curve));
      } else {
        Report(setting.place, setting.word + "=" + setting.value + " is no movement");
      }
    }
  }

  // "run-*8" are the eight from run-0 to run-7.
  void ReadFrames(const view::Line& line, Clip& clip) {
    Frames frames;
    frames.object = Target(line);
    const std::string sprites = Text(line, "sprites");
    for (const std::string_view name : view::SplitList(sprites)) {
      const size_t star = name.find('*');
      int count = 0;
      if (star == std::string_view::npos) {
        frames.sprites.emplace_back(name);
      } else if (view::ReadText(name.substr(star + 1), count)) {
        for (int i = 0; i < count; ++i) {
          frames.sprites.push_back(std::string(name.substr(0, star)) + std::to_string(i));
        }
      }
    }
    // A count that is 0 or cannot be read adds no name, so the list can be empty although sprites
    // were given. It must not be stored then: Frames::At clamps to the last index and needs at
    // least one.
    if (frames.sprites.empty()) return Report(line.place, "frames want sprites=NAME,NAME");
    clip.frames.push_back(std::move(frames));
  }

  void ReadMark(const view::Line& line, Clip& clip) {
    Mark mark{0, line.name, std::nullopt};
    for (const view::Setting& setting : line.settings) {
      if (setting.word == "text") {
        mark.text = setting.value;
      } else if (setting.word != "at" || !view::ReadText(setting.value, mark.time)) {
        Report(setting.place, setting.word + "=" + setting.value + " does not fit a mark");
      }
    }
    // Going in before the first later mark keeps the list sorted, and marks of the same time stay
    // in the order of the text. PassMarks calls them in that order.
    const auto later = std::find_if(clip.marks.begin(), clip.marks.end(),
                                    [&](const Mark& other) { return other.time > mark.time; });
    clip.marks.insert(later, std::move(mark));
  }

  Motions& motions_;
  std::vector<view::Problem>& problems_;
};

struct Shelf {
  std::map<std::string, std::string, std::less<>> texts;
  std::map<std::string, std::shared_ptr<const Motions>, std::less<>> motions;  // "Soldier soldier1"
};

Shelf& All() {
  // Made on first use and never deleted, so it is there for static initialisers and for whatever
  // still runs at exit.
  static auto* shelf = new Shelf;
  return *shelf;
}

const std::string* FindText(std::string_view name) {
  const auto found = All().texts.find(name);
  if (found != All().texts.end()) return &found->second;
  const std::string path = "anim/" + std::string(name) + ".anim";
  if (!files::Exists(path)) {
    logging::Error("Anim", "there is no {}", path);
    return nullptr;
  }
  // Nodes of a map do not move, so the pointer stays good while other texts are added.
  return &All().texts.emplace(name, files::Read(path)).first->second;
}

}  // namespace

float Curve::At(float time) const {
  if (keys.empty()) return 0;
  if (time <= keys.front().time) return keys.front().value;
  if (time >= keys.back().time) return keys.back().value;
  // Finds the first key later than `time`. The two returns above make sure that there is one and
  // that its time is greater than that of the key before, so the division is never by zero. With
  // -80 at 0 and 80 at 0.5, linear, time 0.25 gives 0.
  size_t next = 1;
  while (keys[next].time <= time) ++next;
  const Key& a = keys[next - 1];
  const Key& b = keys[next];
  return a.value + (b.value - a.value) * Eased(ease, (time - a.time) / (b.time - a.time));
}

const draw::Sprite* Frames::At(float part) const {
  const auto count = static_cast<float>(sprites.size());
  // Half of eight pictures is index 4; the very end would be 8 and is clamped to 7.
  const auto index = static_cast<size_t>(std::clamp(part * count, 0.0f, count - 1));
  found_.resize(sprites.size());
  // Looked up when first shown. A null result is not remembered, so a missing sprite is asked for
  // again.
  if (found_[index] == nullptr) found_[index] = draw::FindSprite(sprites[index]);
  return found_[index];
}

const Clip* Motions::Find(std::string_view name) const {
  // The first of several clips with one name wins. The pointer leads into `clips` and holds as
  // long as that list is left alone.
  for (const Clip& clip : clips) {
    if (clip.name == name) return &clip;
  }
  return nullptr;
}

Motions ReadMotions(std::string_view text, std::string_view file,
                    std::vector<view::Problem>& problems) {
  Motions motions;
  const std::vector<view::Line> lines = view::Read(text, file, problems);
  // Run takes the place of the first line for some of its reports, so it must not get an empty
  // list.
  if (!lines.empty()) Reader(motions, problems).Run(lines);
  return motions;
}

std::shared_ptr<const Motions> FindMotions(std::string_view name, std::string_view figure) {
  const std::string key = fmt::format("{} {}", name, figure);
  const auto found = All().motions.find(key);
  if (found != All().motions.end()) return found->second;
  std::shared_ptr<const Motions> motions;
  if (const std::string* text = FindText(name)) {
    std::string own = *text;
    // Done in the raw text before it is parsed, so it works in every name: for the figure
    // soldier1, "$-run-*8" reads as "soldier1-run-*8". An empty figure just removes the sign.
    for (size_t at = own.find('$'); at != std::string::npos; at = own.find('$', at)) {
      own.replace(at, 1, figure);
    }
    std::vector<view::Problem> problems;
    motions =
        std::make_shared<const Motions>(ReadMotions(own, std::string(name) + ".anim", problems));
    for (const view::Problem& problem : problems) logging::Error("Anim", "{}", problem.Line());
  }
  // A null is stored too, so a name without a file is not searched for again with the same figure.
  return All().motions.emplace(key, std::move(motions)).first->second;
}

void SetMotionsText(std::string_view name, std::string_view text) {
  All().texts[std::string(name)] = text;
  // Drops what was read for every figure of this name, remembered failures included. The space
  // keeps "run" from also dropping "runner". Whoever holds the old motions keeps them until they
  // ask again.
  std::erase_if(All().motions, [&](const auto& known) {
    return known.first.starts_with(std::string(name) + " ");
  });
}

}  // namespace anim
