#pragma once

#include "skills/frame/skill_launch.h"
#include "skills/pickups/gun_pickup.h"

// What crystals do when they burst: those that lie about, and those that hang above heads. Their bodies are
// the seven children of `Prefab/Skill/Crystals`, named after the colours and switched off.
namespace Orvale::Crystals {

// Red strikes, orange burns, yellow leaves a totem of lightning, green poisons, blue freezes, violet stuns,
// and the rainbow does it all: to everybody within `reach` at any height, with `factor` times the launch's
// damage. What lasts does so for `seconds`, and poison hurts each half second by `poison` of a second's
// damage.
void Burst(SkillLaunch& launch, CrystalSkillType colour, engine::Vec3 place, float reach, float factor,
           float seconds, float poison = 0.5f);

// Of the children that have a colour's name, the one.
void ShowColour(const engine::SceneObject& body, CrystalSkillType colour);

}  // namespace Orvale::Crystals
