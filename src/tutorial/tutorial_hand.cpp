#include "tutorial/tutorial_hand.h"

#include "engine/ui/box.h"

namespace Orvale {

DESCRIBE(TutorialHand)

void TutorialHand::PlayAnimY(const engine::SceneObject& target) {
    const engine::Rect area = target.Get<engine::Box>()->AreaOnScreen();
    engine::Tween::KillAllOf(Object());
    Object().SetActive(true);
    SetPosition({area.Centre().x, area.y - area.height / 2, 0});
    engine::Tween::Move(Object(), Position() - engine::Vec3{0, area.height / 3, 0}, 0.4f)
        .Ease(engine::Ease::InOutSine)
        .Loops(-1, engine::Tween::Loop::BackAndForth)
        .Unscaled();
}

}  // namespace Orvale
