#include "tutorial/tutorial_hand.h"

#include "engine/input/screen.h"
#include "engine/scene/template.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"
#include "ui/guide/quick_tutorial.h"

namespace Orvale {

DESCRIBE(TutorialHand)

namespace {

constexpr float kHandSwing = 30;  // pixels
constexpr float kHandSwingSeconds = 0.5f;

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
    PointFrom({0, MiddleOnScreen(target).y >= engine::Screen::Size().y / 2 ? -1.0f : 1.0f}, target);
}

void TutorialHand::PlayAnimX(engine::SceneObject& target, const engine::SceneObject* panelTransform) {
    const float middle = panelTransform ? MiddleOnScreen(*panelTransform).x : engine::Screen::Size().x / 2;
    PointFrom({MiddleOnScreen(target).x > middle ? -1.0f : 1.0f, 0}, target);
}

// Unturned it points up, with its fingertip at its own position.
void TutorialHand::PointFrom(engine::Vec2 side, engine::SceneObject& target) {
    Object().SetParent(&target, engine::SceneObject::Keep::Local);
    Object().SetActive(true);
    Object().SetLocalAngles({0, 0, side.x != 0 ? 270.0f : side.y > 0 ? 180.0f : 0.0f});
    Object().SetLocalScale({1, side.x > 0 ? -1.0f : 1.0f, 1});
    const engine::Vec2 size = target.Get<engine::Box>()->Size(),
                       edge{side.x * size.x / 2, side.y * size.y / 2};
    engine::Box& box = *Get<engine::Box>();
    box.SetOffset(edge + side * kHandSwing);
    t.Kill();
    t = box.SlideTo(edge, kHandSwingSeconds)
            .Ease(engine::Ease::Linear)
            .Loops(-1, engine::Tween::Loop::BackAndForth);
}

}  // namespace Orvale
