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
  // A castle that the player has reached: it bears his flag once it is taken.
  void ShowCastle(int32_t FightingIndex, bool fullOccupied, ObjectPool<Object>& effects);
  void ShowCoLoaUnlocked();
  void ShowProgress(int beaten, int forces);  // hidden once all forces are beaten
  bool IsRevealed() const { return revealed_; }
  void SetTappable(bool tappable);
  // Name and seal fade where the edge of `view`, or one of `above`, would cut them.
  void ShowSignsWithin(const Transform& view, const Refs<Object>& above);

  int32_t Id = 0;
  bool IsBigCastle = false;
  Ref<Object> reached;
  Ref<ui::CanvasGroup> seal;  // until the castle is reached
  Ref<Object> ahead;          // the sign that another castle has to fall first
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

// Draws the land that the player has reached; the painted world is shown through it.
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
  Refs<Object> above;  // the title and the close button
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
  int captured_ = -1;  // the revision of the reached land that is drawn
};
