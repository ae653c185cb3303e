/*
 * Turns numbers of items, heroes, buildings and levels into picture names and looks these up among
 * the loaded sprites. Small pictures are only looked up; large ones go through Kept, which loads
 * them from PNG files on demand and holds a limited number. Names and colours that a design may
 * change come from a JSON file, read once on the first call of Instance().
 */
#include "data/sprites.h"

#include <deque>

#include "platform/files/files.h"
#include "platform/files/settings.h"

namespace GameAssets {

namespace {

constexpr int kLastPortrait = 137, kBoss = 145, kSharedPortrait = 138;
constexpr size_t kPortraitsKept = 24;

int Portrait(int hero) {
  // Heroes up to 137 and hero 145 have their own portraits; the others share 138, so hero 140 gets
  // picture 138.
  return hero <= kLastPortrait || hero == kBoss ? hero : kSharedPortrait;
}

Sprite At(const std::vector<std::string>& names, int index) {
  // A list in the JSON may be shorter than the code expects; places outside it give null.
  if (index < 0 || index >= static_cast<int>(names.size())) return nullptr;
  return draw::FindSprite(names[static_cast<size_t>(index)]);
}

void ReadColor(const resources::Settings& json, Color& color) {
  json.Read([&color](const json::Value& written) {
    const auto known = Color::Parse(written.Text());
    if (!known) throw json::Error(fmt::format("there is no colour {}", written.Text()));
    color = *known;
  });
}

Shared ReadShared() {
  Shared shared;
  const resources::Settings json("Settings/GameAssets");
  // Pairs each JSON name with the place to fill. Of the two materials only the colour is read;
  // their kind stays as declared.
  for (const auto& [name, color] : {std::pair("ColorTabOn", &shared.ColorTabOn),
                                    {"ColorTabOff", &shared.ColorTabOff},
                                    {"PvEColorTabOn", &shared.PvEColorTabOn},
                                    {"PvEColorTabOff", &shared.PvEColorTabOff},
                                    {"EventColorTabOn", &shared.EventColorTabOn},
                                    {"EventColorTabOff", &shared.EventColorTabOff},
                                    {"ColorTabChatOn", &shared.ColorTabChatOn},
                                    {"ColorTabChatOff", &shared.ColorTabChatOff},
                                    {"ShinyMaterial", &shared.ShinyMaterial.color},
                                    {"CastleLockedMaterial", &shared.CastleLockedMaterial.color}}) {
    ReadColor(json[name], *color);
  }
  shared.SpriteTabChatOn = json["SpriteTabChatOn"].Text();
  shared.SpriteTabChatOff = json["SpriteTabChatOff"].Text();
  shared.ButtonSprites = json["ButtonSprites"].Texts();
  shared.VIPSprites = json["VIPSprites"].Texts();
  shared.VIPIconSprites = json["VIPIconSprites"].Texts();
  return shared;
}

// The pictures of heroes are large: the last ones stay.
Sprite Kept(const std::string& name) {
  // Names in the order of loading, oldest first. It must match what Kept has added, or sprites
  // would stay for good.
  static std::deque<std::string> kept;
  // A hit does not move the name to the back, so age counts from loading, not from last use.
  if (const Sprite known = draw::FindSprite(name)) return known;
  const draw::TexturePtr picture = GetPainting(name);
  // A missing picture takes no place in the queue and is looked for again at the next call.
  if (!picture) return nullptr;
  // Makes room before adding: the 25th picture pushes out the one loaded first.
  if (kept.size() >= kPortraitsKept) {
    draw::RemoveSprite(kept.front());
    kept.pop_front();
  }
  kept.push_back(name);
  return draw::AddSprite(name, picture);
}

}  // namespace

Sprite Family::operator()(int number) const {
  if (number <= 0 && !none.empty()) return draw::FindSprite(none);
  // Numbers above the limit share its picture: GetGuildRankBG(7) looks for "rank4".
  const Sprite found = draw::FindSprite(fmt::format("{}{}", name, std::min(number, most)));
  // Only positive numbers fall back to the unknown picture; 0 and below stay null if nothing is
  // found.
  return found || number <= 0 ? found : draw::FindSprite(unknown);
}

Sprite GetResearchIcon(int type, int row, int column) {
  return draw::FindSprite(fmt::format("{}_{}_{}", type, column, row));
}

draw::TexturePtr GetPainting(std::string_view name) {
  const std::string path = fmt::format("art/{}.png", name);
  if (!files::Exists(path)) return nullptr;
  // The reader holds its own copy of the path, so it does not depend on this call's variables.
  return draw::Texture::FromPng(path, [path] { return files::Read(path); });
}

Sprite GetBuildingView(int building) {
  return Kept(fmt::format("Building/{}", building));
}

Sprite GetEquipView(int equip) {
  return Kept(fmt::format("Equip/{}", equip));
}

Sprite GetHeroImage(int hero) {
  return Kept(fmt::format("Hero/{}", Portrait(hero)));
}

Sprite GetHeroFigure(int hero) {
  return Kept(fmt::format("Intro/NPC/{}", Portrait(hero)));
}

Sprite GetHeroCaller(int hero) {
  return Kept(fmt::format("Caller/{}", Portrait(hero)));
}

Sprite GetHeroAvatar(int hero) {
  return draw::FindSprite(fmt::format("Avatar/{}", Portrait(hero)));
}

Sprite GetHeroHead(int hero) {
  return draw::FindSprite(fmt::format("Head/{}", Portrait(hero)));
}

Sprite GetVIpSprite(int level) {
  // Levels 1 to 5 give place 0, level 6 gives place 1.
  return At(Instance().VIPSprites, (level - 1) / 5);
}

Sprite GetVIpSpriteIcon(int level) {
  // Without the shift by one, level 4 gives place 0 and level 5 already place 1.
  return At(Instance().VIPIconSprites, level / 5);
}

ButtonSprites GetButtonSprites(ButtonType type) {
  // Each type owns two names in a row, so Purple, which is 1, takes places 2 and 3. The first
  // serves as both highlighted and disabled, the second as pressed. The list must follow the order
  // of ButtonType.
  const int first = static_cast<int>(type) * 2;
  const std::vector<std::string>& names = Instance().ButtonSprites;
  return {At(names, first), At(names, first + 1), At(names, first)};
}

const Shared& Instance() {
  static const Shared shared = ReadShared();
  return shared;
}

}  // namespace GameAssets
