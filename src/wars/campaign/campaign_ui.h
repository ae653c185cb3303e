#pragma once

#include <vector>

#include "framework/object_pool.h"
#include "framework/ui_controller.h"
#include "platform/ui/button.h"
#include "platform/ui/camera.h"
#include "platform/ui/canvas.h"
#include "platform/ui/scroll_view.h"
#include "platform/ui/slider.h"
#include "platform/view/bind.h"

// A castle on the campaign's map.
class MapCastleUnit : public Component {
 public:
  void ShowHidden();  // a sealed shape in the mist, as long as nobody has come near
  // Out of the clouds: taken, with the flag of the player's kingdom, or being fought for.
  void ShowCastle(int32_t FightingIndex, bool fullOccupied, ObjectPool<Object>& effects);
  void ShowCoLoaUnlocked();
  void ShowProgress(int beaten, int forces);  // nothing once all are beaten
  bool IsRevealed() const { return revealed_; }
  void SetTappable(bool tappable);
  // A name or seal that the edge of the map would cut, or what lies above it, fades instead.
  void ShowSignsWithin(const Transform& view, const Refs<Object>& above);

  int32_t Id = 0;
  bool IsBigCastle = false;
  Ref<Object> reached;
  Ref<ui::CanvasGroup> seal;  // seen until it is reached
  Ref<Object> ahead;          // on its roof: another castle has to fall first
  Ref<ui::Label> castleName, beatenForces;
  Ref<ui::Image> building, castleFlag;
  Ref<ui::Slider> progress;
  Ref<ui::CanvasGroup> plate;

 private:
  ui::Button& Building() const;
  void Reveal();

  Ref<Object> objFighting;
  bool revealed_ = false;
};

// The land that has been reached: drawn by a camera of its own, and the mask of the painted world.
class CampaignReveal : public Component {
 public:
  void Open(Vec2 place);

  Ref<ui::Camera> cameraReveal;
  Ref<Object> objReveal;
};

// The land of the campaign with its castles. Clouds hide what the player has yet to reach.
class CampaignUI : public UIController {
 public:
  void SelectCastle(const MapCastleUnit& castle);
  void TellWhyClosed(const MapCastleUnit& castle);
  void FocusCastle(int32_t castleId);
  void ScrollTo(Vec2 scrollValue);  // 0, 0 is below on the left, 1, 1 above on the right

  Ref<ui::ScrollView> scrollRect;
  Ref<Object> backgroundWorld, effectFighting;
  Ref<ui::RawImage> world, clouds;
  Ref<Object> winds;  // each child carries clouds to and fro
  Ref<ui::Image> bank;
  Ref<Object> aim, call;  // below and above the castle that is to be taken next
  Refs<MapCastleUnit> listCastles;
  Refs<Object> above;  // title and button
  Ref<ui::Image> ownerCoLoaGuild;
  Color mapCloudColor;

  void OnCreated() override;

 protected:
  void OnUIStart() override;
  void OnUIActive() override;
  void OnUIDeactive() override;
  void OnUIRefresh() override;

 private:
  MapCastleUnit* Castle(int32_t id) const;
  void PlaceCastles();
  void PlaceClouds();
  void PartClouds();
  void ShowNextAim();
  void RefreshMap();
  void RefreshCoLoaCastle();
  void CaptureMap();

  ObjectPool<Object> poolFightingEffects;
  std::vector<Ref<Object>> banks_;
  Vec2 view_;  // the screen that the map was last seen on
  bool needFocusCapital = true;
  int captured_ = -1;  // the mask's revision when it was drawn
};
