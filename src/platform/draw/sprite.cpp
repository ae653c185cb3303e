/*
 * Keeps the sprites by name and fills them from atlases, each a JSON list and a PNG picture.
 * Install reads both files and points the sprites to a texture whose loader gets its pixels from
 * an Arrival, decoded ahead by worker threads or at the latest when the texture asks for it.
 * Unloading empties sprites but never deletes them, so a pointer from FindSprite stays valid. The
 * maps have no lock; the workers touch nothing but the Arrivals.
 */
#include "platform/draw/sprite.h"

#include <atomic>
#include <chrono>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <thread>

#include "platform/core/log.h"
#include "platform/draw/canvas.h"
#include "platform/json/json.h"

namespace draw {
namespace {

// In pixels of the picture, rows counted from the top; right and bottom are just past the end.
struct PixelArea {
  int left, top, right, bottom;
};

struct Shelf {
  // Sprites stay for good: a label or list may still hold one whose atlas has gone.
  std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites;
  // The texture of each loaded atlas, by which UnloadAtlas recognizes its sprites.
  std::map<std::string, TexturePtr, std::less<>> atlases;
  // From another name to a sprite's own; FindSprite follows one step, not a chain.
  std::map<std::string, std::string, std::less<>> further_names;
};

Shelf& All() {
  // Never destroyed, so that sprites can still be used while other statics are taken down at the
  // end.
  static Shelf& shelf = *new Shelf();
  return shelf;
}

// Makes an empty sprite for a new name. Without a texture it counts as missing for FindSprite and
// SpriteNames.
Sprite& Named(std::string_view name) {
  auto& sprites = All().sprites;
  auto found = sprites.find(name);
  if (found == sprites.end()) {
    found = sprites.emplace(std::string(name), std::make_unique<Sprite>()).first;
    found->second->name = name;
  }
  return *found->second;
}

// An empty list gives `otherwise`; any other count than N is an error of the file.
template <size_t N>
std::array<float, N> Numbers(const json::Value& row, const char* key,
                             std::array<float, N> otherwise = {}) {
  const json::Value::List& items = row[key].Items();
  if (items.empty()) return otherwise;
  if (items.size() != N) throw json::Error(fmt::format("\"{}\" takes {} numbers", key, N));
  std::array<float, N> numbers;
  for (size_t i = 0; i < N; ++i) numbers[i] = static_cast<float>(items[i].Number());
  return numbers;
}

// From pixels to units: 12 pixels at a scale of 2 are 6.
Edges ReadEdges(const json::Value& row, const char* key, float scale) {
  const auto n = Numbers<4>(row, key);
  return {n[0] / scale, n[1] / scale, n[2] / scale, n[3] / scale};
}

// Resets the sprite in place, since others may hold its address; the name is carried over the
// reset.
void Empty(Sprite& sprite) {
  Canvas::Instance().ForgetTraces();
  std::string name = std::move(sprite.name);
  sprite = Sprite{};
  sprite.name = std::move(name);
}

struct Atlas {
  int width = 0, height = 0;
  std::vector<Sprite> sprites;
  std::vector<PixelArea> areas;
};

// Smoothing looks over a sprite's edge. Where a picture fills its area to the edge, the edge goes
// on into the gap behind it, so that tiles and grounds show no seams.
void Widen(Image& image, const std::vector<PixelArea>& areas) {
  constexpr int kGap = 2;
  const auto pixel = [&](int x, int y) -> Color& {
    return image.pixels[static_cast<size_t>(y) * image.width + x];
  };
  for (const PixelArea& own : areas) {
    const PixelArea wide{std::max(own.left - kGap, 0), std::max(own.top - kGap, 0),
                         std::min(own.right + kGap, image.width),
                         std::min(own.bottom + kGap, image.height)};
    // One pixel in the outermost rows or columns that isn't fully clear is enough.
    bool solid = false;
    for (int x = own.left; x < own.right && !solid; ++x) {
      solid = pixel(x, own.top).a != 0 || pixel(x, own.bottom - 1).a != 0;
    }
    for (int y = own.top; y < own.bottom && !solid; ++y) {
      solid = pixel(own.left, y).a != 0 || pixel(own.right - 1, y).a != 0;
    }
    if (!solid) continue;
    // The widened area may not touch another sprite's pixels, or it would overwrite them.
    const bool is_free = std::none_of(areas.begin(), areas.end(), [&](const PixelArea& other) {
      return &other != &own && other.left < wide.right && other.right > wide.left &&
             other.top < wide.bottom && other.bottom > wide.top;
    });
    if (!is_free) continue;
    for (int y = wide.top; y < wide.bottom; ++y) {
      const bool inside = y >= own.top && y < own.bottom;
      for (int x = wide.left; x < wide.right; ++x) {
        // Jumps over the sprite's own pixels: with columns 10 to 19 of its own, just 8, 9, 20 and
        // 21 are written.
        if (inside && x == own.left) x = own.right;
        if (x >= wide.right) break;
        // Clamping takes the nearest pixel of the edge, and in the corners the corner's.
        pixel(x, y) =
            pixel(std::clamp(x, own.left, own.right - 1), std::clamp(y, own.top, own.bottom - 1));
      }
    }
  }
}

Atlas ReadList(const std::string& text) {
  Atlas atlas;
  const json::Value file = json::Parse(text);
  const float scale = static_cast<float>(file["scale"].Number(1));
  const auto size = Numbers<2>(file, "size");
  // Written this way round, the test also refuses what is not a number. It must come before the
  // divisions below.
  if (!(scale > 0)) throw json::Error("\"scale\" must be above 0");
  atlas.width = static_cast<int>(size[0]);
  atlas.height = static_cast<int>(size[1]);
  for (const auto& [key, row] : file["sprites"].AllMembers()) {
    const auto at = Numbers<4>(row, "at");
    const auto pivot = Numbers<2>(row, "pivot", {0.5f, 0.5f});
    // Widen reaches into the picture by these areas without asking again, so none may lie outside.
    if (at[0] < 0 || at[1] < 0 || !(at[2] > 0) || !(at[3] > 0) || at[0] + at[2] > size[0] ||
        at[1] + at[3] > size[1]) {
      throw json::Error(fmt::format("\"{}\" lies outside of the picture", key));
    }
    Sprite sprite;
    sprite.name = key;
    sprite.part = {at[0] / size[0], at[1] / size[1], at[2] / size[0], at[3] / size[1]};
    sprite.border = ReadEdges(row, "border", scale);
    sprite.outside = ReadEdges(row, "outside", scale);
    // The size leaves out what stands outside: 64 pixels at a scale of 2 with 4 pixels outside on
    // either side are 32 - 2 - 2 = 28 wide.
    sprite.size = {at[2] / scale - sprite.outside.left - sprite.outside.right,
                   at[3] / scale - sprite.outside.top - sprite.outside.bottom};
    sprite.pivot = {pivot[0], pivot[1]};
    atlas.sprites.push_back(std::move(sprite));
    atlas.areas.push_back({static_cast<int>(at[0]), static_cast<int>(at[1]),
                           static_cast<int>(at[0] + at[2]), static_cast<int>(at[1] + at[3])});
  }
  return atlas;
}

// An atlas' picture on its way from the file. Whoever needs it first decodes it: a thread that
// works ahead, or the frame that draws with it.
class Arrival {
 public:
  // Only the header is read here, so a picture that doesn't match its list fails at loading and
  // not in the middle of a frame.
  Arrival(std::string name, std::string png, const Atlas& atlas)
      : name_(std::move(name)), png_(std::move(png)), areas_(atlas.areas) {
    if (PngSize(png_) != std::pair(atlas.width, atlas.height)) {
      throw std::runtime_error("the picture is not of the size that the list says");
    }
  }

  // On any thread.
  void Decode() {
    // A second caller waits until the first is done. Errors are caught inside: an exception would
    // leave the flag unset, and the next caller would decode bytes that are already gone.
    std::call_once(once_, [this] {
      try {
        // The file's bytes move into a temporary, which is freed as soon as the picture is read.
        image_ = ReadPng(std::exchange(png_, {}));
        Widen(image_, areas_);
      } catch (const std::exception& error) {
        error_ = error.what();
      }
    });
  }

  // To be called once, as it moves the picture out. A damaged one becomes a single clear pixel, so
  // drawing can go on.
  Image Take() {
    Decode();
    if (error_.empty()) return std::move(image_);
    logging::Error("draw", "{}: {}", name_, error_);
    return Image::Of(1, 1);
  }

 private:
  std::string name_, png_;
  std::vector<PixelArea> areas_;
  std::once_flag once_;
  Image image_;
  std::string error_;
};

using Arrivals = std::vector<std::weak_ptr<Arrival>>;

bool& DecodesAhead() {
  static bool decodes_ahead = true;
  return decodes_ahead;
}

// In the order given, on a few threads that leave the main one room. They end with the program.
void DecodeAhead(Arrivals arrivals) {
  // The destructor of such a future waits for its thread. Kept here, unfinished ones don't hold up
  // the caller; just those that are done get dropped.
  static std::vector<std::future<void>> workers;
  std::erase_if(workers, [](const std::future<void>& worker) {
    return worker.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  });
  struct Queue {
    Arrivals arrivals;
    std::atomic<size_t> next = 0;
  };
  // Shared by the workers, as it must outlive this call.
  const auto queue = std::make_shared<Queue>();
  queue->arrivals = std::move(arrivals);
  // The number of cores may be reported as 0, hence at least 1. With 8 cores, 20 atlases get 4
  // threads and 3 atlases get 3.
  const size_t threads = std::min<size_t>(queue->arrivals.size(),
                                          std::max(std::thread::hardware_concurrency() / 2, 1u));
  for (size_t i = 0; i < threads; ++i) {
    workers.push_back(std::async(std::launch::async, [queue] {
      // Each index goes to one thread; whoever gets one past the end stops.
      for (size_t at = queue->next++; at < queue->arrivals.size(); at = queue->next++) {
        // An arrival that has been taken or dropped meanwhile is skipped; the lock keeps the
        // others alive while they decode.
        if (const auto arrival = queue->arrivals[at].lock()) arrival->Decode();
      }
    }));
  }
}

// Both files are read and checked before anything is changed, so when this throws, an atlas loaded
// earlier under the name stays as it was.
std::shared_ptr<Arrival> Install(const std::string& name, const ReadFile& read) {
  Atlas atlas = ReadList(read(name + ".json"));
  const auto arrival = std::make_shared<Arrival>(name, read(name + ".png"), atlas);
  // The first load takes the arrival and lets go of it. A later one reads the files again, so
  // `read` is copied and must keep working as long as the texture may load.
  const auto load = [name, read, first = arrival]() mutable {
    if (first) return std::exchange(first, nullptr)->Take();
    try {
      const Atlas again = ReadList(read(name + ".json"));
      return Arrival(name, read(name + ".png"), again).Take();
    } catch (const std::exception& error) {
      logging::Error("draw", "{} can't be loaded again: {}", name, error.what());
      return Image::Of(1, 1);
    }
  };
  const TexturePtr texture = Texture::FromLoader(atlas.width, atlas.height, load);
  // Sprites that the new list no longer has vanish with this; the others are filled again below,
  // at the same address.
  UnloadAtlas(name);
  for (Sprite& sprite : atlas.sprites) {
    sprite.texture = texture;
    Sprite& kept = Named(sprite.name);
    kept = std::move(sprite);
  }
  All().atlases[name] = texture;
  Canvas::Instance().ForgetTraces();
  return arrival;
}

}  // namespace

const Sprite* FindSprite(std::string_view name) {
  const auto& [sprites, atlases, further_names] = All();
  auto found = sprites.find(name);
  // An emptied sprite is treated like an unknown one, so its name may still lead to another.
  if (found == sprites.end() || !found->second->texture) {
    const auto other = further_names.find(name);
    if (other == further_names.end()) return nullptr;
    found = sprites.find(other->second);
  }
  return found != sprites.end() && found->second->texture ? found->second.get() : nullptr;
}

void NameSprites(std::map<std::string, std::string, std::less<>> names) {
  All().further_names = std::move(names);
}

// The views point into the sprites, so use them before one of these is loaded or emptied again.
std::vector<std::string_view> SpriteNames() {
  std::vector<std::string_view> names;
  for (const auto& [name, sprite] : All().sprites) {
    if (sprite->texture) names.push_back(sprite->name);
  }
  return names;
}

bool LoadAtlas(const std::string& name, const ReadFile& read) {
  return LoadAtlases({name}, read);
}

// An atlas that fails is logged and left out while the others still load; the result is true when
// none failed.
bool LoadAtlases(const std::vector<std::string>& names, const ReadFile& read) {
  Arrivals arrivals;
  for (const std::string& name : names) {
    try {
      arrivals.push_back(Install(name, read));
    } catch (const std::exception& error) {
      logging::Error("draw", "{}: {}", name, error.what());
    }
  }
  // Compared before the list is moved away.
  const bool all = arrivals.size() == names.size();
  if (DecodesAhead()) DecodeAhead(std::move(arrivals));
  return all;
}

// Holds for atlases loaded from now on; each is then decoded when its texture first asks for the
// pixels.
void DecodeOnlyWhatIsDrawn() {
  DecodesAhead() = false;
}

void UnloadAtlas(std::string_view name) {
  const auto found = All().atlases.find(name);
  if (found == All().atlases.end()) return;
  // Goes by texture, not by name: a sprite that another atlas has since replaced is left alone.
  for (auto& [key, sprite] : All().sprites) {
    if (sprite->texture == found->second) Empty(*sprite);
  }
  All().atlases.erase(found);
}

namespace {
std::map<std::string, int, std::less<>>& AtlasUsers() {
  static std::map<std::string, int, std::less<>> users;
  return users;
}
}  // namespace

SharedAtlases::SharedAtlases(std::vector<std::string> names, const ReadFile& read)
    : names_(std::move(names)) {
  std::vector<std::string> missing;
  for (const std::string& name : names_) {
    // Only the first user loads. A name given twice counts twice, and the destructor takes both
    // away again. The count also rises when loading fails, so the next user doesn't try again
    // while this one lives.
    if (AtlasUsers()[name]++ == 0) missing.push_back(name);
  }
  if (!missing.empty()) LoadAtlases(missing, read);
}

SharedAtlases::~SharedAtlases() {
  for (const std::string& name : names_) {
    if (--AtlasUsers()[name] == 0) UnloadAtlas(name);
  }
}

// Shows the whole texture: 128 pixels at a scale of 2 are 64 units. Without a texture, a sprite
// already under this name stays as it is.
const Sprite* AddSprite(std::string name, TexturePtr texture, float scale) {
  if (!texture) return nullptr;
  Sprite& sprite = Named(name);
  Empty(sprite);
  sprite.part = {0, 0, 1, 1};
  sprite.size = {static_cast<float>(texture->Width()) / scale,
                 static_cast<float>(texture->Height()) / scale};
  sprite.texture = std::move(texture);
  return &sprite;
}

void RemoveSprite(std::string_view name) {
  const auto found = All().sprites.find(name);
  if (found != All().sprites.end()) Empty(*found->second);
}

}  // namespace draw
