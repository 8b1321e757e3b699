#pragma once

#include <functional>

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// A hand that points at the control which the player should press. It becomes a child of this control, and
// disappears as soon as the guide (Mara) speaks.
class TutorialHand : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<TutorialHand> Make(engine::SceneObject& screen);  // the new hand is hidden

    // The hand points at `target` from above or from below, whichever is nearer to the middle of the screen.
    void PlayAnimY(engine::SceneObject& target);
    // The same from the left or from the right. With `panelTransform`, the middle of this panel counts
    // instead of that of the screen.
    void PlayAnimX(engine::SceneObject& target, const engine::SceneObject* panelTransform = nullptr);
    bool IsOn(const engine::SceneObject& widget) const { return IsActive() && Object().Parent() == &widget; }
    bool ShouldJump() const { return JumpEvent && JumpEvent(); }

    // Whether the player has done what the hand leads him to. Screens then let the hand jump on to the next
    // control.
    std::function<bool()> JumpEvent;

private:
    void OnFrame() override;
    // Puts the hand on this side of the control, and lets it swing towards the control and back.
    void PointFrom(engine::Vec2 side, engine::SceneObject& target);

    engine::Tween swing;
};

}  // namespace Orvale
