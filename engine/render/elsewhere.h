#pragma once

#include <optional>

#include "engine/scene/component.h"

namespace engine {

// Beside a camera: lets it look from another place for a while. Its object and the foreground stay behind,
// unseen, and go on with whatever they do.
class Elsewhere final : public Component {
    DESCRIBED(Component)
public:
    struct Seat {
        Vec3 eye;
        Rotation turn;
        float fieldOfView = 60;
    };
    std::optional<Seat> seat;  // none: the camera's own

    // Where the camera of an object looks from now.
    static Seat Of(const SceneObject& camera);
};

}  // namespace engine
