#pragma once

#include "engine/scene/component.h"

namespace engine {

// The player's ears. The one switched on last counts; without any, one hears from where the camera is.
class SoundListener final : public Component {
    DESCRIBED(Component)
public:
    // A place as the ears see it: x right, y up, z ahead.
    static Vec3 FromEars(Vec3 position);

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
