#include "tutorial/tutorial_hand.h"

#include "engine/input/screen.h"
#include "engine/scene/template.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"
#include "ui/guide/quick_tutorial.h"

namespace Orvale {

DESCRIBE(TutorialHand)

namespace {

constexpr float kHandSwing = 30;           // pixels that the hand moves away from the control and back
constexpr float kHandSwingSeconds = 0.5f;  // the time from one end of the hand's swing to the other

engine::Vec2 MiddleOnScreen(const engine::SceneObject& widget) {
    engine::Canvas::LayoutNow();
    return widget.Get<engine::Box>()->AreaOnScreen().Centre();
}

}  // namespace

engine::Ref<TutorialHand> TutorialHand::Make(engine::SceneObject& screen) {
    const auto hand = engine::Template::Named("Prefab/UI/Tutorial/TutorialHand")->Clone(&screen);
    hand->SetActive(false);
    return hand->Get<TutorialHand>();
}

void TutorialHand::OnFrame() {
    if (QuickTutorial::IsGuideShown()) Object().SetActive(false);
}

void TutorialHand::PlayAnimY(engine::SceneObject& target) {
    const bool isInUpperHalf = MiddleOnScreen(target).y >= engine::Screen::Size().y / 2;
    PointFrom({0, isInUpperHalf ? -1.0f : 1.0f}, target);
}

void TutorialHand::PlayAnimX(engine::SceneObject& target, const engine::SceneObject* panelTransform) {
    const float middle = panelTransform ? MiddleOnScreen(*panelTransform).x : engine::Screen::Size().x / 2;
    const bool isRightOfMiddle = MiddleOnScreen(target).x > middle;
    PointFrom({isRightOfMiddle ? -1.0f : 1.0f, 0}, target);
}

// `side` is the side of the control on which the hand is: {1, 0} is right, and {0, 1} is above. The picture
// shows a hand that points up, and the position of the hand is that of its fingertip.
void TutorialHand::PointFrom(engine::Vec2 side, engine::SceneObject& target) {
    Object().SetParent(&target, engine::SceneObject::Keep::Local);
    Object().SetActive(true);
    constexpr float kPointsUp = 0, kPointsDown = 180, kPointsRight = 270;  // degrees
    const float angle = side.x != 0 ? kPointsRight : side.y > 0 ? kPointsDown : kPointsUp;
    // A hand on the right side points to the left. It is the mirror image of the hand that points to the
    // right.
    const bool isMirrored = side.x > 0;
    Object().SetLocalAngles({0, 0, angle});
    Object().SetLocalScale({1, isMirrored ? -1.0f : 1.0f, 1});
    const engine::Vec2 size = target.Get<engine::Box>()->Size();
    const engine::Vec2 edge{side.x * size.x / 2, side.y * size.y / 2};  // from the middle of the control
    engine::Box& box = *Get<engine::Box>();
    box.SetOffset(edge + side * kHandSwing);
    swing.Kill();
    swing = box.SlideTo(edge, kHandSwingSeconds)
                .Ease(engine::Ease::Linear)
                .Loops(engine::Tween::kEndless, engine::Tween::Loop::BackAndForth);
}

}  // namespace Orvale
