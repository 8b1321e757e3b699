#pragma once

#include <functional>
#include "engine/scene/component.h"

namespace Orvale {

// Points at the control that the player should press.
class TutorialHand : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<TutorialHand> Make(engine::SceneObject& screen);  // hidden

    void PlayAnimY(const engine::SceneObject& target);  // from below
    void PlayAnimX(const engine::SceneObject& target);  // from the left
    bool IsOn(const engine::SceneObject& widget) const { return IsActive() && pointsAt.Get() == &widget; }
    bool ShouldJump() const { return JumpEvent && JumpEvent(); }

    std::function<bool()> JumpEvent;  // true once what it leads the player to is done

private:
    void Point(const engine::SceneObject& target, engine::Vec2 direction);

    engine::Ref<const engine::SceneObject> pointsAt;
};

}  // namespace Orvale
