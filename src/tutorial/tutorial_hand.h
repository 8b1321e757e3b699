#pragma once

#include <functional>

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

// Points at the control that the player should press, as a child of it. It goes when the guide speaks.
class TutorialHand : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<TutorialHand> Make(engine::SceneObject& screen);  // hidden

    void PlayAnimY(engine::SceneObject& target);  // from the side of the screen's middle
    // From the side of the panel's middle, or else of the screen's.
    void PlayAnimX(engine::SceneObject& target, const engine::SceneObject* panelTransform = nullptr);
    bool IsOn(const engine::SceneObject& widget) const { return IsActive() && Object().Parent() == &widget; }
    bool ShouldJump() const { return JumpEvent && JumpEvent(); }

    std::function<bool()> JumpEvent;  // true once what it leads the player to is done

private:
    void OnFrame() override;
    void PointFrom(engine::Vec2 side, engine::SceneObject& target);

    engine::Tween t;
};

}  // namespace Orvale
