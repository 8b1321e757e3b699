#pragma once

#include <optional>

#include "engine/scene/component.h"

namespace engine {

// Stands beside a Camera, and lets it look from another place for a while, for example when a boss appears.
// The camera's own object stays where it is. The foreground, such as the player's gun, isn't drawn then.
class Elsewhere final : public Component {
    DESCRIBED(Component)
public:
    struct Seat {
        Vec3 eye;
        Rotation turn;
        float fieldOfView = 60;
    };
    std::optional<Seat> seat;  // without a seat, the camera looks from its own object

    // From where the camera on an object looks now.
    static Seat Of(const SceneObject& camera);
};

}  // namespace engine
