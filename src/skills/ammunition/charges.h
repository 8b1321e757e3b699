#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "guns/special_bullet.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

// Ammunition that the things of skills carry. One knows its kind by their colour.
namespace Charges {

// Ready to be put on enemies: all kinds for All, nothing for None.
std::vector<SpecialBullet> Load(SpecialBulletType kind, int level);
void Put(const std::vector<SpecialBullet>& charge, ZombieBase& enemy);
void Check(int level);  // names the kinds that the table lacks, once, when a skill is loaded

engine::Colour ColourOf(SpecialBulletType kind);
// What its model calls "charge", and the tint of its effects.
void Paint(const engine::SceneObject& thing, SpecialBulletType kind);

}  // namespace Charges
}  // namespace Orvale
