#pragma once

#include <string>
#include <vector>

#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/view/bind.h"

// What moves in the painted city: people, boats, birds, smoke. One graphic draws them all. Their
// ways come with the pictures.
class CityLife : public ui::Graphic {
 public:
  bool above = false;  // over the roofs

  void OnCreated() override;
  void Draw(draw::Canvas& canvas, const Affine2& place, float alpha) override;

 private:
  struct Stop {
    Vec2 at;
    float size;
    float way;  // from the first stop to this one
  };
  struct Mover {
    std::vector<const draw::Sprite*> pictures;
    std::vector<Stop> stops;
    float pace = 0;
    float begin = 0;         // how far along its way it starts
    bool comes_back = true;  // at its way's end; else it starts anew
  };
  static void DrawOne(const Mover& mover, double time, draw::Canvas& canvas, const Affine2& place,
                      Color color);

  std::vector<Mover> movers_;
};

// The painted city: the season's ground with the buildings in their places.
class CityPicture : public Component {
 public:
  static constexpr Vec2 kSize{2000, 1200};
  static constexpr float kBeyond = 110;  // mirrored above and below, where bars lie

  void SetSeason(int season);  // 1 is spring
  void Cover(Vec2 view);       // scales the city until it fills the view
  float Scale() const { return GetObject().Place().Scale().x; }

  void OnCreated() override;

  Ref<ui::RawImage> ground;
  Refs<Object> listBuildings;  // by id
  Ref<Object> signs;           // the names and marks of all, over every roof

 private:
  int season_ = 0;
  std::string trees_;  // the atlas of the season's buildings
};

// Every building has its name and level below it, a locked one while it is pressed. All that hangs
// on a building gives way to buttons, to the edge of the screen and to names before it, and goes
// with its building. A name moves a little before it goes.
class BuildingSigns : public Component {
 public:
  void OnLateFrame() override;

  Refs<Object> listBuildings;
  Ref<Object> signs, buttons;
  Ref<ui::CanvasGroup> news;  // what is announced now and then

 private:
  struct Board {
    Ref<ui::CanvasGroup> group;
    bool covered = false;
    void Fade(bool shown) const;
  };
  struct Sign {
    Ref<ui::Selectable> building;
    Board name, locked;
    Vec2 hangs;  // the name's place while nothing covers it
    bool IsLocked() const { return locked.group->GetObject().IsActiveSelf(); }
  };
  void Collect();
  void FindCovered();

  std::vector<Ref<ui::Selectable>> covering_;
  std::vector<Rect> taken_;  // by buttons and names
  std::vector<Sign> signs_;
  Vec2 looked_at_;
  int frames_ = 0;
};
