#include "tutorial/tutorial_hand.h"

#include "engine/scene/template.h"
#include "engine/ui/box.h"
#include "engine/ui/canvas.h"

namespace Orvale {

DESCRIBE(TutorialHand)

engine::Ref<TutorialHand> TutorialHand::Make(engine::SceneObject& screen) {
    const auto hand = engine::Template::Named("Prefab/UI/Tutorial/TutorialHand")->Clone(&screen);
    hand->SetActive(false);
    return hand->Get<TutorialHand>();
}

void TutorialHand::PlayAnimY(const engine::SceneObject& target) { Point(target, {0, 1}); }
void TutorialHand::PlayAnimX(const engine::SceneObject& target) { Point(target, {1, 0}); }

void TutorialHand::Point(const engine::SceneObject& target, engine::Vec2 direction) {
    engine::Canvas::LayoutNow();
    pointsAt = &target;
    const engine::Rect area = target.Get<engine::Box>()->AreaOnScreen();
    engine::Tween::KillAllOf(Object());
    Object().SetActive(true);
    const engine::Vec3 along{direction.x, direction.y, 0};
    const float reach = (direction.x ? area.width : area.height) / 2 + area.height / 2;
    Object().SetLocalAngles({0, 0, 90 * direction.y});
    SetPosition(engine::Vec3{area.Centre().x, area.Centre().y, 0} - along * reach);
    engine::Tween::Move(Object(), Position() - along * (area.height / 3), 0.4f)
        .Ease(engine::Ease::InOutSine)
        .Loops(-1, engine::Tween::Loop::BackAndForth)
        .Unscaled();
}

}  // namespace Orvale
