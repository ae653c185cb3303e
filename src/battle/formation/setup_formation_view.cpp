/*
 * Draws one army on its field, with its troops, their plates and the mist, and opens the editor
 * for it. Init must come first, as it stores the data source and prepares the figures.
 * RefreshFormation then asks the source for the troop of each group and either lines up its men or
 * shows an empty place. Edit passes the source's armies to the editor and sends the result back
 * through the same source.
 */
#include "battle/formation/setup_formation_view.h"

#include <algorithm>

#include "battle/formation/force_screen.h"
#include "battle/formation/setup_battle_formation_ui.h"
#include "battle/playback/script.h"
#include "data/player/player.h"
#include "data/sprites.h"
#include "framework/game_control.h"
#include "framework/opening.h"
#include "framework/string_helper.h"
#include "framework/ui_helper.h"
#include "models/heroes.h"
#include "models/player.h"
#include "platform/core/world.h"
#include "platform/files/files.h"
#include "platform/ui/screen.h"
#include "platform/view/templates.h"
#include "tables/heroes.h"
#include "tables/rules.h"
#include "texts/common.h"

UI_BIND(SoldierFormationGroupView, Role, men, objNone, leader, callHero, placeOpens, LeaderIcon,
        kind, leaderName, Tactics, count, CallHero)
UI_BIND(FormationField)
UI_BIND(SetupFormationView, soldierSamples, Troops, fogOverlay, plates, edit, ShowUpdateFormation)

using namespace DataHelper::troop;

// --- A troop ------------------------------------------------------------------------------------

void SoldierFormationGroupView::Setup(int32_t leaderId, int32_t tacticsId, int32_t soldierType,
                                      std::vector<Ref<Object>> units) {
  objNone->SetActive(leaderId <= 0);
  leader->SetActive(leaderId > 0);
  // Stored before the early return, so that an empty place also lets go of its former men.
  Units = std::move(units);
  if (leaderId <= 0) return ShowPlace();
  SoldierType = soldierType;
  LeaderIcon->SetSprite(GameAssets::GetHeroAvatar(leaderId));
  kind->SetSprite(GameAssets::GetSoldierSign(soldierType));
  leaderName->SetText(UIHelper::HeroName(leaderId));
  // Not each layout has this picture, hence the check.
  if (Tactics) Tactics->SetSprite(GameAssets::GetFormationTacticsIcon(tacticsId));
}

void SoldierFormationGroupView::ShowPlace() {
  const bool open = battle::IsRoleOpen(Role);
  callHero->SetActive(open);
  placeOpens->SetShown(!open);
  // A closed place is no name of the men around it.
  constexpr float kFaint = 0.8f;
  objNone->GetOrAdd<ui::CanvasGroup>().alpha = open ? 1 : kFaint;
  if (open) return;
  const int32_t level = tables::CBRoleInfo::mapInfo.OrUnknown(Role).UnlockLevel;
  const auto* rank = tables::WarlordTitleInfo::mapInfo.Find(level);
  const models::Game& own = Player().Game();
  // Only a place that opens at the very next level tells how much glory is missing: with 500
  // needed and 420 owned it shows 80. Otherwise the level is named.
  const bool next = rank != nullptr && level == own.Level() + 1;
  placeOpens->SetText(next ? texts::RoleUnlocksSoon(
                                 StringHelper::FormatNumber(int64_t{rank->NeedGlory} - own.Glory()))
                           : texts::RoleUnlocksAt(level));
}

void SoldierFormationGroupView::ShowCount(int64_t soldiers) {
  count->SetText(StringHelper::FormatNumber(soldiers));
}

// --- The army -----------------------------------------------------------------------------------

void FormationField::OnStart() {
  GetObject().Get<ui::RawImage>()->SetTexture(
      draw::Texture::FromPng("battle-ground", [] { return files::Read("art/battle-ground.png"); }));
}

void SetupFormationView::Init(ForceScreen& screen, bool isDefense) {
  // Only borrowed, so the screen must outlive this view.
  _dataSource = &screen;
  _isDefense = isDefense;
  figures_.Copy(soldierSamples);
  for (const Ref<SoldierFormationGroupView> group : Troops) {
    group->on_call = [this](int role) { Edit(role); };
    for (const Ref<Object>& plate : {group->leader, group->objNone}) {
      // Moves the plates under one common parent so that they lie before all men; keeping the
      // world place leaves them where their troop stands.
      plate->SetParent(*plates, Object::Keep::WorldPlace);
    }
  }
}

namespace {

// What the mist leaves free is drawn once, small, for all armies of the run.
struct MistMask {
  draw::TexturePtr texture;
};

draw::TexturePtr DrawMistMask() {
  // A reference to the part kept in World, so the texture made below is there again at the next
  // call.
  draw::TexturePtr& texture = World::Instance().Part<MistMask>().texture;
  const ui::Screen& screen = ui::Screen::Instance();
  if (!texture) {
    // A quarter of the screen each way, so 1920 x 1080 gives 480 x 270. The lower bound of 1
    // avoids a texture without size.
    texture = draw::Texture::Target(std::max(1, screen.width / 4), std::max(1, screen.height / 4));
  }
  Object* scene = view::Instantiate("UI/FormationMist", World::Instance().Root());
  if (auto* camRevealFog = scene ? scene->GetBelow<ui::Camera>() : nullptr) {
    camRevealFog->target = texture;
    camRevealFog->Render();
  }
  // The scene is needed only for this one rendering. If it could not be made, the texture is
  // returned as it is.
  if (scene) scene->Destroy();
  return texture;
}

}  // namespace

void SetupFormationView::Show() {
  mist_ = DrawMistMask();
  // Noted after drawing, so that OnFrame can tell by a different revision that the mask has to be
  // drawn again.
  mist_revision_ = mist_->Revision();
  fogOverlay->SetMaterial({.kind = draw::Material::Kind::Mask, .mask = mist_});
}

// A phone may have thrown away what was drawn.
void SetupFormationView::OnFrame() {
  if (mist_ && mist_->Revision() != mist_revision_) Show();
}

void SetupFormationView::RefreshFormation() {
  for (const Ref<SoldierFormationGroupView> group : Troops) {
    // Must come before Setup, which overwrites the type and the men needed here.
    figures_.Dismiss(group->SoldierType, group->Units);
    const std::optional<battle::Troop> troop = _dataSource->GetTroop(group->Role);
    if (troop && (*troop)[kDeployedSoldiers] > 0 && IsSeen(*troop)) {
      SetupFomartion(*group, *troop);
    } else {
      // A leader of 0 makes Setup show the empty place, whether the troop is missing, has no
      // soldiers or must not be seen.
      group->Setup(0, 0, 0, {});
    }
  }
}

// The story shows an army of heroes whom the player does not have yet.
bool SetupFormationView::IsSeen(const battle::Troop& troop) const {
  const int32_t leader = troop[kLeaderId];
  if (troop[kRole] < 0 || troop[kSoldierType] <= 0 || leader <= 0) return false;
  // Until the intro is finished, a complete troop is enough; afterwards its leader must also be
  // among the source's heroes.
  if (!GameControl::Instance().IsIntroFinished()) return true;
  const battle::Heroes heroes = _dataSource->GetListHeroes();
  return std::ranges::any_of(heroes, [&](const auto& hero) { return hero->Id() == leader; });
}

void SetupFormationView::SetupFomartion(SoldierFormationGroupView& group,
                                        const battle::Troop& troop) {
  const int32_t type = troop[kSoldierType];
  // The number of figures is derived from the soldiers and the type, while ShowCount below shows
  // the real number of soldiers.
  const int figures = battle::BattleHelper::ConvertBattleSoldiers(troop[kDeployedSoldiers], type);
  std::vector<Ref<Object>> units = figures_.LineUp(*group.men, type, figures);
  group.Setup(troop[kLeaderId], troop[kTactic], type, std::move(units));
  group.ShowCount(troop[kDeployedSoldiers]);
}

// The place is a role when an empty place calls for a hero, and kNowhere when the whole field was
// tapped.
void SetupFormationView::Edit(int place) {
  const auto submit = [this](SetupBattleFormationUI& editor, const std::vector<ForceData>& forces,
                             int force) {
    // The editor closes only when the submission succeeds, so a failed one leaves the player's
    // changes on the screen.
    _dataSource->Submit(forces, force, CloseOnSuccess(editor));
  };
  // The soldiers are passed as a function and so counted when the editor asks; the forces and
  // heroes are read once, at opening. ClosesWith ties the editor to this view, whose pointer both
  // lambdas hold.
  OpenScreen<SetupBattleFormationUI>(
      ClosesWith(this),
      SetupBattleFormationUI::Armies{.forces = _dataSource->GetForcesDataList(),
                                     .chosen = _dataSource->GetSelectedForceIndex(),
                                     .heroes = _dataSource->GetListHeroes(),
                                     .soldiers = [this] { return _dataSource->GetTotalSoldiers(); },
                                     .place = place,
                                     .may_change_heroes = _dataSource->IsAllowChangeHero(),
                                     .may_change_soldiers = _dataSource->IsAllowChangeSoldiers(),
                                     .is_defense = _isDefense},
      submit);
}
