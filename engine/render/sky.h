#pragma once

#include "engine/render/camera_shot.h"

namespace engine {

// Adds the colours of the sky as triangles that fill the picture behind everything. Their places are not in
// the world but on the screen, with x and y from -1 to 1.
void AddSky(EffectList& effects, const CameraShot& shot);
// Adds moon, stars and clouds far away in the world, and the reflection of the moon on the wet road.
void AddHeavens(CameraShot& shot);

}  // namespace engine
