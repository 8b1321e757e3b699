#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Points at the control that the player should press. So far only from below.
class TutorialHand : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayAnimY(const engine::SceneObject& target);
};

}  // namespace Orvale
