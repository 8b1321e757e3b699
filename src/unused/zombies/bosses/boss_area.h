#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// A round area in which a boss moves.
class BossArea : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> getTarget();  // has just moved to another place on its rim

private:
    void OnCreate() override;

    float radius = 0;
    engine::Ref<engine::SceneObject> target, _tf;  // its centre; without one its own object
};

}  // namespace Orvale
