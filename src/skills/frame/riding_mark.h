#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A mark that sits on its enemy's chest and faces the player. One that is left when the battle ends bursts
// then. How far from the chest each kind of enemy carries it stands in his ZombieTraits.
//
//     launch->AddMark(*enemy, mark, [by = launch](Vec3 place, ZombieBase* alive) { … }, 7);
class RidingMark : public SkillMark {
    DESCRIBED(SkillMark)
protected:
    void OnLateFrame() override;
    virtual engine::Vec3 Seat(ZombieBase& enemy, const engine::Rotation& turn) const;

private:
    engine::Routine<> Live() override;
    void OnBattleEnd() override { Burst(); }
};

// Many marks may end at once. Each blast waits for its turn, so that few strike in one frame.
engine::Routine<> NextBlast();

}  // namespace Orvale
