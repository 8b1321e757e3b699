#pragma once

#include "engine/render/camera_shot.h"

namespace engine {

// The sky as a few triangles that fill the picture: x and y from -1 to 1, z at the far end.
void AddSky(EffectList& effects, const CameraShot& shot);
// Moon, stars and clouds, far away in the world, and the moon on the wet road.
void AddHeavens(CameraShot& shot);

}  // namespace engine
