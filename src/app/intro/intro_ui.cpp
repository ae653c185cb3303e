/*
 * Puts the opening story on the screen: a picture behind, a speaker on the left or right with his
 * words, a finger beside a button, and a dark layer for the change of scenes. The Show methods
 * switch whole groups on and off, so that the overlay text, the talk and the talk that waits for a
 * click replace one another. The animations and fades are tasks that run over many frames and have
 * to be awaited by whoever needs their end. A tap goes through Continue to the callback stored by
 * Init; which step comes next is not decided here.
 */
#include "app/intro/intro_ui.h"

#include "data/sprites.h"
#include "framework/tween.h"
#include "platform/core/clock.h"
#include "platform/ui/screen.h"
#include "platform/view/theme.h"

UI_BIND(IntroUI, TextOverlay, TextTalk, TextTalkClick, nameLeft, nameRight, btnTalkNext,
        groupContent, dim, dark, chapter, objTransparentBg, objGroupTouch, touchSpot, clipRect,
        objArrow, fingerLeft, fingerRight, animTalk, heroLeft, heroRight, background,
        transitionOverlay, Continue)

namespace {

// The object around a text, which comes and goes with it.
Object& BoxOf(const Ref<ui::Label>& text) {
  // Each text used with this must have a parent in the layout, as the parent is taken without a
  // check.
  return *text->GetObject().Parent();
}

}  // namespace

// The name is a path below "Intro/": "NPC/abc" is looked up as "Intro/NPC/abc".
draw::TexturePtr StoryPicture(const std::string& name) {
  return GameAssets::GetPainting("Intro/" + name);
}

// Every later tap goes to this callback until another Init replaces it.
void IntroUI::Init(std::function<void()> onContinue) {
  _onContinue = std::move(onContinue);
  HideAll();
}

void IntroUI::Continue() {
  if (_onContinue) _onContinue();
}

// The background and the heroes keep their state; ShowBackground and HideHero change those.
void IntroUI::HideAll() {
  objGroupTouch->SetActive(false);
  groupContent->SetActive(false);
  BoxOf(TextOverlay).SetActive(false);
  transitionOverlay->SetShown(false);
}

// --- Places -------------------------------------------------------------------------------------

void IntroUI::ShowBackground(bool show) {
  // The picture and the pair of transparent layer and dimming exclude each other: with false the
  // picture goes, the other two come, and the heroes move outwards.
  background->SetEnabled(show);
  objTransparentBg->SetActive(!show);
  dim->SetShown(!show);  // what is said comes before the screen behind
  StandAside(!show);
}

// So that he hides little of a screen that is seen behind him.
void IntroUI::StandAside(bool aside) {
  constexpr float kUsual = 290, kAside = 365, kSmaller = 0.8f;  // his cloak ends behind his words
  const float away = aside ? kAside : kUsual;
  const auto move = [](Object& object, float to) {
    object.Place().SetAnchoredPosition({to, object.Place().AnchoredPosition().y});
  };
  // The side is the sign of the distance from the middle: aside, the left hero goes to x = -365
  // and the right one to 365. Only x changes, so the height set in the layout stays.
  for (const auto& [hero, name, side] :
       {std::tuple(heroLeft, nameLeft, -1.0f), std::tuple(heroRight, nameRight, 1.0f)}) {
    move(hero->GetObject(), side * away);
    move(BoxOf(name), side * away);  // it stands below him
    hero->GetObject().Place().SetScale(aside ? kSmaller : 1);
  }
}

// The new picture may have another shape than the last, so its size is worked out again at once.
void IntroUI::SetBackground(draw::TexturePtr texture) {
  background->SetTexture(std::move(texture));
  CoverScreen();
}

void IntroUI::OnUIRefresh() {
  CoverScreen();  // it may have been turned or folded
}

// The whole screen, behind notches too; what is too long on one side is cut off.
void IntroUI::CoverScreen() {
  const draw::TexturePtr& picture = background->GetTexture();
  if (!picture) return;
  const Vec2 view = ui::Screen::Instance().units;
  const Vec2 size{static_cast<float>(picture->Width()), static_cast<float>(picture->Height())};
  Transform& place = background->GetObject().Place();
  // The larger of the two ratios fills both directions and keeps the picture's shape. For a view
  // of 1280 x 720 and a picture of 1000 x 500 they are 1.28 and 1.44; the picture becomes 1440 x
  // 720 and loses 160 of its width at the edges. The smaller ratio would leave bars.
  place.SetSize(size * std::max(view.x / size.x, view.y / size.y));
  place.SetWorldPosition({0, 0});
}

// --- Words --------------------------------------------------------------------------------------

void IntroUI::ShowOverlayText(const std::string& message) {
  groupContent->SetActive(false);
  TextOverlay->SetText(message);
  chapter->SetActive(!message.empty());
  // Only a text over an existing picture lets the picture show through. An empty text, or one
  // without a picture, stands on the dark colour.
  const bool has_place = !message.empty() && background->GetTexture() != nullptr;
  dark->SetColor(view::ThemeColor(has_place ? "clear" : "ink"));
  BoxOf(TextOverlay).SetActive(true);
}

void IntroUI::ShowTextTalk(const std::string& message) {
  groupContent->SetActive(true);
  BoxOf(TextOverlay).SetActive(false);
  BoxOf(TextTalkClick).SetActive(false);
  BoxOf(TextTalk).SetActive(true);
  TextTalk->SetText(message);
  // ShowTextTalkClick and the talk animation switch this button off, so it has to be switched on
  // again for words that any tap may pass.
  btnTalkNext->SetEnabled(true);
}

void IntroUI::ShowTextTalkClick(const std::string& message) {
  btnTalkNext->SetEnabled(false);
  groupContent->SetActive(true);
  BoxOf(TextOverlay).SetActive(false);
  BoxOf(TextTalk).SetActive(false);
  BoxOf(TextTalkClick).SetActive(true);
  TextTalkClick->SetText(message);
}

void IntroUI::ShowHero(draw::TexturePtr heroTexture, const std::string& heroName, bool left) {
  // The tie picks references to the fields, so the same lines below serve both sides. Only one
  // speaker is seen at a time: the other side loses its picture and its name first.
  const auto& [hero, name] = left ? std::tie(heroLeft, nameLeft) : std::tie(heroRight, nameRight);
  const auto& [other, others_name] =
      left ? std::tie(heroRight, nameRight) : std::tie(heroLeft, nameLeft);
  other->SetShown(false);
  BoxOf(others_name).SetActive(false);
  hero->SetTexture(std::move(heroTexture));
  // After SetTexture, so that the size fits the new picture and not the one before.
  hero->SetNativeSize();
  hero->SetShown(true);
  name->SetText(heroName);
  BoxOf(name).SetActive(true);
}

void IntroUI::HideHero() {
  // Switching the animator off also ends the wait in PlayAnimTextTalk, which then gives the next
  // button back.
  animTalk->SetEnabled(false);
  for (const auto& hero : {heroLeft, heroRight}) hero->SetShown(false);
  for (const auto& name : {nameLeft, nameRight}) BoxOf(name).SetActive(false);
}

Task IntroUI::PlayAnimTextTalk(bool left) {
  btnTalkNext->SetEnabled(false);
  animTalk->SetEnabled(true);
  // A hero whose object is already active has stepped in before, so the "continue" clip is chosen
  // instead of his entrance.
  const bool speaks_on = (left ? heroLeft : heroRight)->GetObject().IsActive();
  animTalk->Play(speaks_on ? (left ? "intro-talk-continue" : "intro-talk-continue2")
                           : (left ? "intro-talk" : "intro-talk2"));
  // A hero whom nobody knows before the role has come is hidden at once.
  while (animTalk->IsEnabled() && animTalk->Progress() < 1) co_await NextFrame();
  btnTalkNext->SetEnabled(true);
}

// Unlike PlayAnimTextTalk this leaves the next button alone: ShowTextTalkClick has already
// switched it off, and it must stay off here.
Task IntroUI::PlayAnimTextTalkClick(bool left) {
  animTalk->SetEnabled(true);
  const bool speaks_on = (left ? heroLeft : heroRight)->GetObject().IsActive();
  animTalk->Play(speaks_on ? (left ? "intro-click-continue" : "intro-click2-continue")
                           : (left ? "intro-talk-click" : "intro-talk-click2"));
  while (animTalk->Progress() < 1) co_await NextFrame();
}

// --- The finger ---------------------------------------------------------------------------------

void IntroUI::ShowTouch(const Object& rectTouch) {
  // The finger prefers the right side; PointFrom changes that where the right has too little room.
  Surround(rectTouch, {12, 10});
  PointFrom(false);
}

void IntroUI::Surround(const Object& target, Vec2 around) {
  constexpr float kHigher = 2;
  const Transform& place = target.Place();
  // Its middle, wherever the target has its pivot.
  const Vec2 size = place.Size();
  // The centre of the local rectangle is turned into world coordinates, because the target belongs
  // to another screen with its own place and scale.
  const Vec2 middle = place.ToWorld() * place.LocalRect().Center();
  objGroupTouch->SetActive(true);
  clipRect->Place().SetWorldPosition(middle);
  clipRect->Place().SetSize(size);
  touchSpot->Place().SetWorldPosition(middle);
  // The clip has just the size of the target, the visible frame is larger by the margin: 100 x 40
  // with a margin of 12 x 10 gives a frame of 112 x 50. The small lift comes last, as setting the
  // world position again would undo it.
  touchSpot->Place().SetSize(size + around);
  touchSpot->Place().SetPosition(touchSpot->Place().Position() + Vec2{0, kHigher});
}

void IntroUI::PointFrom(bool left) {
  const Transform& frame = touchSpot->Place();
  // Free width on either side if the frame stood in the middle. In a group 1000 wide, a frame of
  // 200 leaves 400; standing at x = 350 it has 750 to its left and 50 to its right. A finger 120
  // wide that should come from the right then comes from the left.
  const float to_edge = (objGroupTouch->Place().Size().x - frame.Size().x) / 2;
  const float middle = frame.Position().x;
  const float room = to_edge + (left ? middle : -middle);
  // The other side is taken without being measured, so a frame nearly as wide as the group gets
  // its finger there in any case.
  if (room < fingerLeft->Place().Size().x) left = !left;
  objArrow->SetActive(true);
  fingerLeft->SetActive(left);
  fingerRight->SetActive(!left);
}

// --- Darkness -----------------------------------------------------------------------------------

Task IntroUI::ShowFadeOut(float duration) {
  // The layer stays shown and fully dark at the end, so the scene can be changed behind it until
  // ShowFadeIn or HideAll takes it away.
  ActionEaseInverval fade(duration, TweenFunc::Circ_EaseOut);
  transitionOverlay->SetShown(true);
  for (transitionOverlay->SetAlpha(0); !fade.IsFinished(); co_await NextFrame()) {
    transitionOverlay->SetAlpha(fade.Step(clocks::FrameSeconds()));
  }
  // Sets the exact end value, whatever the last eased step gave.
  transitionOverlay->SetAlpha(1);
}

Task IntroUI::ShowFadeIn(float duration) {
  // The same curve as in ShowFadeOut, taken from 1: the darkness goes quickly at first and slowly
  // at the end.
  ActionEaseInverval fade(duration, TweenFunc::Circ_EaseOut);
  transitionOverlay->SetShown(true);
  for (transitionOverlay->SetAlpha(1); !fade.IsFinished(); co_await NextFrame()) {
    transitionOverlay->SetAlpha(1 - fade.Step(clocks::FrameSeconds()));
  }
  transitionOverlay->SetAlpha(0);
  // Hidden altogether and not just transparent, so the layer is out of the way of the scene.
  transitionOverlay->SetShown(false);
}
