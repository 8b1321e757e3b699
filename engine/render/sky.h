#pragma once

#include "engine/render/effect_list.h"
#include "engine/render/environment.h"

namespace engine {

// The sky as a few triangles that fill the picture: x and y from -1 to 1, z at the far end.
void AddSky(EffectList& effects, const Air& air, const View& view);
// Moon, stars and clouds, far away in the world.
void AddHeavens(EffectList& effects, const Air& air, const View& view);

}  // namespace engine
