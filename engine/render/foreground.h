#pragma once

#include "engine/render/drawable.h"
#include "engine/render/environment.h"

namespace engine {

// What lies below its object is drawn over the world, so that a gun never sinks into a wall or an enemy. It
// has a fill light of its own, and of the lights that move only those below this object reach it.
class Foreground final : public Drawable {
    DESCRIBED(Drawable)
public:
    void Prepare(CameraShot& shot) override;

private:
    Shine fill{Colour::Hex(0xE6CCD6), 0.62f};
    Vec3 fillFrom{-0.6f, 0.65f, -0.3f};  // seen from the camera
};

}  // namespace engine
