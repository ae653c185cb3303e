#include "platform/draw/sprite.h"

#include <map>
#include <memory>
#include <nlohmann/json.hpp>

#include "platform/core/log.h"

namespace draw {
namespace {

using nlohmann::json;

struct Shelf {
  // Sprites stay for good: a label or list may still hold one whose atlas has gone.
  std::map<std::string, std::unique_ptr<Sprite>, std::less<>> sprites;
  std::map<std::string, TexturePtr, std::less<>> atlases;
};

Shelf& All() {
  static Shelf& shelf = *new Shelf();
  return shelf;
}

Sprite& Named(std::string_view name) {
  auto& sprites = All().sprites;
  auto found = sprites.find(name);
  if (found == sprites.end()) {
    found = sprites.emplace(std::string(name), std::make_unique<Sprite>()).first;
    found->second->name = name;
  }
  return *found->second;
}

std::vector<float> Numbers(const json& row, const char* key, std::vector<float> otherwise) {
  const auto found = row.find(key);
  if (found == row.end()) return otherwise;
  const auto numbers = found->get<std::vector<float>>();
  if (numbers.size() != otherwise.size()) {
    throw std::runtime_error(fmt::format("\"{}\" takes {} numbers", key, otherwise.size()));
  }
  return numbers;
}

Edges ReadEdges(const json& row, const char* key, float scale) {
  const auto n = Numbers(row, key, {0, 0, 0, 0});
  return {n[0] / scale, n[1] / scale, n[2] / scale, n[3] / scale};
}

void Empty(Sprite& sprite) {
  std::string name = std::move(sprite.name);
  sprite = Sprite{};
  sprite.name = std::move(name);
}

}  // namespace

const Sprite* FindSprite(std::string_view name) {
  const auto& sprites = All().sprites;
  const auto found = sprites.find(name);
  return found != sprites.end() && found->second->texture ? found->second.get() : nullptr;
}

bool LoadAtlas(const std::string& name,
               const std::function<std::string(const std::string&)>& read) {
  try {
    const json atlas = json::parse(read(name + ".json"));
    const float scale = atlas.value("scale", 1.0f);
    const auto size = Numbers(atlas, "size", {0, 0});
    if (!(scale > 0) || !(size[0] > 0) || !(size[1] > 0)) {
      throw std::runtime_error("\"size\" and \"scale\" must be above 0");
    }
    std::vector<Sprite> read_sprites;
    for (const auto& [key, row] : atlas.at("sprites").items()) {
      const auto at = Numbers(row, "at", {0, 0, 0, 0});
      const auto pivot = Numbers(row, "pivot", {0.5f, 0.5f});
      Sprite sprite;
      sprite.name = key;
      sprite.part = {at[0] / size[0], at[1] / size[1], at[2] / size[0], at[3] / size[1]};
      sprite.border = ReadEdges(row, "border", scale);
      sprite.outside = ReadEdges(row, "outside", scale);
      sprite.size = {at[2] / scale - sprite.outside.left - sprite.outside.right,
                     at[3] / scale - sprite.outside.top - sprite.outside.bottom};
      sprite.pivot = {pivot[0], pivot[1]};
      read_sprites.push_back(std::move(sprite));
    }
    TexturePtr texture =
        Texture::FromPng(name + ".png", [read, file = name + ".png"] { return read(file); });
    if (!texture) return false;
    UnloadAtlas(name);
    for (Sprite& sprite : read_sprites) {
      sprite.texture = texture;
      Sprite& kept = Named(sprite.name);
      kept = std::move(sprite);
    }
    All().atlases[name] = std::move(texture);
    return true;
  } catch (const std::exception& error) {
    logging::Error("draw", "{}.json: {}", name, error.what());
    return false;
  }
}

void UnloadAtlas(std::string_view name) {
  const auto found = All().atlases.find(name);
  if (found == All().atlases.end()) return;
  for (auto& [key, sprite] : All().sprites) {
    if (sprite->texture == found->second) Empty(*sprite);
  }
  All().atlases.erase(found);
}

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
