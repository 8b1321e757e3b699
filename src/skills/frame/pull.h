#pragma once

#include "player/player_controller.h"
#include "skills/frame/skill_launch.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// Whom a thing at that place draws in: not who is close already, nor whom a wall hides from the player.
inline bool IsDrawnTo(engine::Vec3 place, ZombieBase& enemy, const SkillLaunch& by) {
    constexpr float kClose = 1;
    return !enemy.isDead() && Distance(enemy.Position(), place) > kClose &&
           !enemy.isBehindWall(by.player->Object());
}

// A good step nearer at one go.
inline void PullTo(engine::Vec3 place, ZombieBase& enemy, const SkillLaunch& by) {
    constexpr float kPull = 90;
    if (IsDrawnTo(place, enemy, by))
        Holds::Push(enemy, (place - enemy.Position()).Flat().Normalized(), kPull);
}

}  // namespace Orvale
