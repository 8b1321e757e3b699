#pragma once

#include "engine/scene/component.h"

namespace engine {

// Marks the place of the player's ears. If there are several, the one that was switched on last counts. If
// there is none, the player hears from the place of the camera.
class SoundListener final : public Component {
    DESCRIBED(Component)
public:
    // Where a place in the world is when seen from the ears: x is to the right, y up, and z ahead.
    static Vec3 FromEars(Vec3 position);

private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace engine
