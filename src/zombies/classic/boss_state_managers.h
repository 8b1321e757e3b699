#pragma once

#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

// The base of the state managers of the Chief, the Queen and the Butcher. Such a boss leaps into the battle,
// can howl, and flinches only at a few kinds of hits. When he dies, he keeps his hat and shield, which other
// enemies lose.
//
// Only the Chief still uses his manager. The Queen and the Butcher have an animator now.
class LeapingBossStateManager : public ZombieStateManager {
public:
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void Howl() override { Request(ZombieState::Howl); }
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;

protected:
    LeapingBossStateManager(Style style, StateManagerID id, AnimGlobalState set, const StateNames& names,
                            std::initializer_list<AnimSkill> guardBreakers)
        : ZombieStateManager(style, id, set, names), guardBreakers(guardBreakers) {}

    void InitCurrentLayer() override;
    void OnIdleAfter(const AnimationInfo& previous) override;
    void StripGear() override {}

private:
    std::vector<AnimSkill> guardBreakers;  // the kinds of hits at which the boss flinches
};

class ZombieChiefStateManager final : public LeapingBossStateManager {
public:
    ZombieChiefStateManager();
};

class ZombieQueenStateManager final : public LeapingBossStateManager {
public:
    ZombieQueenStateManager();
    void Howl() override;
};

class ZombieButcherStateManager final : public LeapingBossStateManager {
public:
    ZombieButcherStateManager();
    void Move() override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

}  // namespace Orvale
