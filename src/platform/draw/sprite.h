#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/draw/texture.h"

namespace draw {

struct Edges {
  float left = 0, top = 0, right = 0, bottom = 0;
  friend bool operator==(const Edges&, const Edges&) = default;
};

// A named part of a picture. Lengths are design pixels, whatever the picture's own scale. Sprites
// are never freed: after its atlas has gone, one draws nothing and takes up no room.
struct Sprite {
  std::string name;
  TexturePtr texture;
  Rect part;      // in the texture, 0..1, y from the top
  Vec2 size;      // natural size of the rectangle it fills, without what lies outside
  Edges border;   // keep their size when the sprite is stretched; measured from the picture's edge
  Edges outside;  // room for shadows and ornaments that stand out of the rectangle
  Vec2 pivot{0.5f, 0.5f};  // where it stands, from the upper left, 0..1
};

// By name, over all that is loaded; the latest wins. None when missing.
const Sprite* FindSprite(std::string_view name);
std::vector<std::string_view> SpriteNames();

// Further names for sprites, in place of earlier ones: {"item11", "incense"}. They answer where no
// sprite has that name itself.
void NameSprites(std::map<std::string, std::string, std::less<>> names);

// NAME.png and NAME.json: {"size":[w,h],"scale":1,"sprites":{"name":{"at":[x,y,w,h],
// "border":[l,t,r,b],"outside":[l,t,r,b],"pivot":[px,py]}}}, all in pixels of the picture.
// Says whether the lists and files were there; errors are logged. The pictures are decoded on other
// threads, the first named first, and a frame that draws with one waits for it. `read` gives a
// file's bytes, and throws when it can't.
using ReadFile = std::function<std::string(const std::string&)>;
bool LoadAtlas(const std::string& name, const ReadFile& read);
bool LoadAtlases(const std::vector<std::string>& names, const ReadFile& read);
void UnloadAtlas(std::string_view name);
void DecodeOnlyWhatIsDrawn();  // from now on, in programs that draw little, such as tests

// Atlases that some screens need: there as long as one of those screens is.
class SharedAtlases {
 public:
  SharedAtlases(std::vector<std::string> names, const ReadFile& read);
  ~SharedAtlases();
  SharedAtlases(const SharedAtlases&) = delete;
  SharedAtlases& operator=(const SharedAtlases&) = delete;

 private:
  std::vector<std::string> names_;
};

// A single picture as a sprite of this name, in place of an older one.
const Sprite* AddSprite(std::string name, TexturePtr texture, float scale = 1);
void RemoveSprite(std::string_view name);

}  // namespace draw
