#pragma once

#include <vector>

#include "platform/draw/canvas.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"
#include "platform/ui/pointer.h"

namespace ui {

// What is seen of the world, in the order in which it is drawn. The lists are kept until the tree
// changes, and answer what lies under the pointer, too.
class Stage {
 public:
  static Stage& Instance();  // of this world
  Stage();

  void FitCanvases();
  void DrawFrame();
  void DrawThrough(Camera& camera);  // into what Canvas::Begin was told last

  // The camera that shows a canvas, or whatever stands on one or in a scene; none for what lies on
  // the screen itself.
  Camera* CameraOf(const Canvas& canvas);
  Camera* CameraOf(const Object& object);
  Rect ScreenRectOf(const Object& object);                    // in pixels
  Rect ScreenRectOf(const Object& object, const Rect& part);  // of its own rectangle
  std::vector<Graphic*> InOrder();  // all that is drawn, what lies below first
  void FindHits(Vec2 screen_position, std::vector<Hit>& hits);
  void Forget() { known_tree_ = 0; }  // a canvas is sorted anew

 private:
  // Its part in the picture, by class; kept in Kind::drawn_as.
  enum class Part : uint8_t { Unknown, None, Graphic, Group, Clip, Face, Canvas, Camera };
  static Part PartOf(const Component& component);

  struct Item {
    Part part;
    Component* component;
    int end = 0;  // for what holds for the items after it: up to here
  };
  // A canvas with all that is drawn on it, but for those below it with a sorting of their own.
  struct Sheet {
    Canvas* canvas = nullptr;
    Canvas* root = nullptr;
    std::vector<Item> items;
  };
  // In a scene: a graphic, or a sheet.
  struct Figure {
    Graphic* graphic;
    int sheet;
    const Object* object;
    float z = 0;
    int order = 0;
  };
  struct Light {  // what the groups above leave over
    float alpha = 1;
    float sink = 0;
    bool grey = false;
  };

  void Refresh();
  void Visit(const Object& object, int sheet);
  int AddSheet(Canvas& canvas, int above);
  void SortCameras();
  void RaiseForKeyboard();
  void SortFigures();
  void DrawItems(const std::vector<Item>& items, int from, int to, Light light);
  void DrawSheet(const Sheet& sheet);
  void DrawGraphic(Graphic& graphic, Light light, float unit);
  void DrawAnew(Graphic& graphic, Light light, float unit);
  static bool IsReachable(const Object& object, Vec2 world);

  draw::Canvas& canvas_ = draw::Canvas::Instance();
  uint32_t known_tree_ = 0;
  std::vector<Sheet> sheets_;
  int sheet_count_ = 0;
  std::vector<int> sorted_;  // the sheets on screens, in the order in which they are drawn
  std::vector<Figure> figures_;
  std::vector<Camera*> cameras_;  // by depth
  Rect seen_;                     // of the world, by what is drawn into now
};

}  // namespace ui
