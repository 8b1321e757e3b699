#include "engine/render/foreground.h"

#include "engine/render/camera_shot.h"

namespace engine {

DESCRIBE(Foreground, fill, fillFrom)

void Foreground::Prepare(CameraShot& shot) {
    shot.front.fill = fill.Linear();
    shot.front.fillFrom = shot.view.turn * fillFrom;
}

}  // namespace engine
