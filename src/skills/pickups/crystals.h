#pragma once

#include "skills/frame/skill_launch.h"
#include "skills/pickups/gun_pickup.h"

// What crystals do when they burst. There are two kinds: the player shoots those that hover in his view
// (crystal_item.cpp), and others hang above enemies (over_enemies/prisma_skill.cpp). Both look like the
// children of `Prefab/Skill/Crystals`, which are named after the seven colours and switched off.
namespace Orvale::Crystals {

// Bursts a crystal. This reaches everybody within `reach` metres, at any height. The colour says what
// happens:
// - red strikes
// - orange burns
// - yellow leaves a totem of lightning
// - green poisons
// - blue freezes
// - violet stuns
// - the rainbow does all of this at once
//
// The damage is `factor` times that of the launch. Lasting effects take `seconds`, and spread the damage
// over this time. Each half second, poison takes `poison` times the damage for a second.
void Burst(SkillLaunch& launch, CrystalSkillType colour, engine::Vec3 place, float reach, float factor,
           float seconds, float poison = 0.5f);

// Shows the child that has the name of this colour, and hides those of the other colours. Children with other
// names stay as they are.
void ShowColour(const engine::SceneObject& body, CrystalSkillType colour);

}  // namespace Orvale::Crystals
