#pragma once

#include "engine/render/drawable.h"
#include "engine/render/environment.h"

namespace engine {

// Everything below this component's object is drawn over the world, so that the player's gun never sinks into
// a wall or an enemy. This foreground has a fill light of its own. Moving lights, such as the flash of a
// shot, only reach the foreground if they are below this object, too.
class Foreground final : public Drawable {
    DESCRIBED(Drawable)
public:
    void Prepare(CameraShot& shot) override;

private:
    Shine fill{Colour::Hex(0xE6CCD6), 0.62f};
    Vec3 fillFrom{-0.6f, 0.65f, -0.3f};  // the direction of this light, seen from the camera
};

}  // namespace engine
