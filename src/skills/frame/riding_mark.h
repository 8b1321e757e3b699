#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A mark on the chest of an enemy, which faces the player. It bursts when its time is over, when the enemy
// dies, or at the end of the battle. ZombieTraits::chestMark says where exactly an enemy carries the mark.
//
// This adds a mark for seven seconds. The function is called when the mark bursts; `alive` is null if the
// enemy has died:
//
//     launch->AddMark(*enemy, mark, [by = launch](Vec3 place, ZombieBase* alive) { … }, 7);
class RidingMark : public SkillMark {
    DESCRIBED(SkillMark)
protected:
    void OnLateFrame() override;
    // Where the mark is. `turn` points from the enemy to the player.
    virtual engine::Vec3 Seat(ZombieBase& enemy, const engine::Rotation& turn) const;

private:
    engine::Routine<> Live() override;
    void OnBattleEnd() override { Burst(); }
};

// Many marks can end at the same time. `co_await NextBlast()` before each blast spreads them over several
// frames.
engine::Routine<> NextBlast();

}  // namespace Orvale
