#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "guns/special_bullet.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

// Some things that skills throw or send out, such as footballs and spirits, carry special ammunition. These
// functions load the ammunition, put it on enemies, and give the thing the colour by which players know its
// kind.
namespace Charges {

// Gives ammunition for Put. `All` gives every kind at once, and `None` an empty list. `level` chooses the row
// of ConfigSpecialBullet.
std::vector<SpecialBullet> Load(SpecialBulletType kind, int level);
// Puts the enemy under the debuff of each kind in the list.
void Put(const std::vector<SpecialBullet>& charge, ZombieBase& enemy);
// Logs an error for each kind that ConfigSpecialBullet lacks at this level. A skill calls this when it is
// loaded.
void Check(int level);

engine::Colour ColourOf(SpecialBulletType kind);
// Gives the thing this colour: all its effects, and the parts whose colour is called "charge" in the model.
void Paint(const engine::SceneObject& thing, SpecialBulletType kind);

}  // namespace Charges
}  // namespace Orvale
