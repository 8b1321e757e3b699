#pragma once

#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

// Those of the large first bosses. They leap in, flinch only at what breaks their guard, howl when they are
// told to, and keep what they wear in death.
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
    std::vector<AnimSkill> guardBreakers;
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
