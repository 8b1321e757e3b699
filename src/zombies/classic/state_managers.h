#pragma once

#include "zombies/classic/zombie_state_manager.h"

// A state manager for each kind of classic enemy. ZombieStateManager explains what it does.
namespace Orvale {

// ---- Enemies who walk upright (walker_state_managers.cpp)

// Only walkers can lie down and stand up again. When an explosion tears off a walker's leg, he becomes a
// crawler, and ZombieCrawlStateManager takes over.
class ZombieWalkStateManager : public ZombieStateManager {
public:
    ZombieWalkStateManager();

    void Throw(AnimAttackType atType) override { RequestAttack(ZombieState::Throw, atType); }
    void Buff(AnimAttackType atType) override { RequestAttack(ZombieState::Buff, atType); }
    void Jump() override { RequestPlain(ZombieState::Jump); }
    void ClimbUp() override { RequestPlain(ZombieState::ClimbUp, AnimLock::Disappear); }
    void ClimbDown() override { RequestPlain(ZombieState::ClimbDown, AnimLock::Disappear); }
    void LieDown() override { Request(ZombieState::LieDown); }
    void StandUp() override { Request(ZombieState::StandUp); }
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }
    void SetMoveType() override;
    void SetMoveSpeed(float speed) override;
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;

protected:
    using ZombieStateManager::ZombieStateManager;
    AnimGlobalState SetFor(const ZombieBase& zombie) const override;
    void OnIdleAfter(const AnimationInfo& previous) override;
    virtual void StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill);  // lets the enemy flinch
    // Walking, fast walking and running have three clips each. This returns the first of the three, as a
    // number of AnimMoveType; the other two follow it. `speed` is in metres a second.
    static int FirstGaitAt(float speed);
};

// An enemy who can rush at the player.
class ZombieAthleteStateManager final : public ZombieWalkStateManager {
public:
    ZombieAthleteStateManager();
    void SetMoveSpeed(float speed) override;

private:
    void StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;
};

// An enemy who carries a bottle of poison, and explodes when he dies.
class ZombieScientistStateManager final : public ZombieWalkStateManager {
public:
    ZombieScientistStateManager();
    void Throw(AnimAttackType atType) override { Attack(atType); }  // the tables have no state for a throw
    void SetMoveSpeed(float speed) override;
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

// ---- All other enemies (state_managers.cpp)

// A walker who has lost a leg.
class ZombieCrawlStateManager final : public ZombieStateManager {
public:
    ZombieCrawlStateManager();
};

// A walker who carries a shield. When he loses it, ZombieWalkStateManager takes over.
class ZombieShieldStateManager final : public ZombieStateManager {
public:
    ZombieShieldStateManager();
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

// The Ceiling Crawler, who comes along a route on the ceiling.
class ZombieCeilingStateManager final : public ZombieStateManager {
public:
    ZombieCeilingStateManager();
};

// The Vampire Bat, which flies along a route.
class ZombieDesmodusStateManager final : public ZombieStateManager {
public:
    ZombieDesmodusStateManager();
};

// The Boomer and the Toad attack by exploding (ZombieExploder).
class ZombieBoomerStateManager final : public ZombieStateManager {
public:
    ZombieBoomerStateManager();
};

class ZombieToadStateManager final : public ZombieStateManager {
public:
    ZombieToadStateManager();
    void BeHit(ZombiePart, AnimSkill, bool) override {}  // the Toad never flinches
};

class ZombieDogStateManager final : public ZombieStateManager {
public:
    ZombieDogStateManager();
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;

private:
    void OnIdleAfter(const AnimationInfo& previous) override;
};

// ZombieTroll describes the states of his fight.
class ZombieTrollStateManager final : public ZombieStateManager {
public:
    ZombieTrollStateManager();
    // His tables give the speed of his clips in tenths of a metre a second.
    void SetMoveSpeed(float speed) override { WriteFloat("Speed", speed * 10); }
    void Howl() override { RequestUnlocked(ZombieState::Howl); }
    void HowlBack() override { Request(ZombieState::HowlBack); }
    void WaitingToAttack() override { RequestUnlocked(ZombieState::WaitingToAttack); }
    void Run() override { RequestUnlocked(ZombieState::Run); }
    void Increase() override { RequestUnlocked(ZombieState::Increase); }
    void PowHit() override { RequestUnlocked(ZombieState::PowHit); }
    void PowFail() override { RequestUnlocked(ZombieState::PowFail); }
    void MoveBack() override { RequestUnlocked(ZombieState::MoveBack); }
    // Only lets him walk again. ZombieTroll changes the route.
    void ResetRoute() override { RequestUnlocked(ZombieState::Move); }
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

// In spite of its name, this manager is only for Rocky, the first boss.
class ZombieBossStateManager final : public ZombieStateManager {
public:
    ZombieBossStateManager();
    void Throw(AnimAttackType atType) override { RequestAttack(ZombieState::Throw, atType); }
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }

private:
    void OnIdleAfter(const AnimationInfo& previous) override;
};

}  // namespace Orvale
