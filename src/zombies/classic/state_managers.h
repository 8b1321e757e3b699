#pragma once

#include "zombies/classic/zombie_state_manager.h"

namespace Orvale {

// ---- Those who walk upright (walker_state_managers.cpp). They alone lie down, and become crawlers.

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
    virtual void StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill);
    static int FirstGaitAt(float speed);  // of the three looks of a gait, whose numbers follow each other
};

class ZombieAthleteStateManager final : public ZombieWalkStateManager {
public:
    ZombieAthleteStateManager();
    void SetMoveSpeed(float speed) override;

private:
    void StateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;
};

class ZombieScientistStateManager final : public ZombieWalkStateManager {
public:
    ZombieScientistStateManager();
    void Throw(AnimAttackType atType) override { Attack(atType); }
    void SetMoveSpeed(float speed) override;
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void Dead(ZombiePart beDeadPart, AnimSkill beHitSkill, AnimStrength beHitStrength) override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

// ---- A walker's other forms, and the kinds that have one set (state_managers.cpp)

class ZombieCrawlStateManager final : public ZombieStateManager {
public:
    ZombieCrawlStateManager();
};

class ZombieShieldStateManager final : public ZombieStateManager {
public:
    ZombieShieldStateManager();
    void BeHit(ZombiePart beHitPart, AnimSkill beHitSkill, bool isExplode) override;
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

class ZombieCeilingStateManager final : public ZombieStateManager {
public:
    ZombieCeilingStateManager();
};

class ZombieDesmodusStateManager final : public ZombieStateManager {
public:
    ZombieDesmodusStateManager();
};

class ZombieBoomerStateManager final : public ZombieStateManager {
public:
    ZombieBoomerStateManager();
};

class ZombieToadStateManager final : public ZombieStateManager {
public:
    ZombieToadStateManager();
    void BeHit(ZombiePart, AnimSkill, bool) override {}
};

class ZombieDogStateManager final : public ZombieStateManager {
public:
    ZombieDogStateManager();
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;

private:
    void OnIdleAfter(const AnimationInfo& previous) override;
};

class ZombieTrollStateManager final : public ZombieStateManager {
public:
    ZombieTrollStateManager();
    void SetMoveSpeed(float speed) override { WriteFloat("Speed", speed * 10); }
    void Howl() override { RequestUnlocked(ZombieState::Howl); }
    void HowlBack() override { Request(ZombieState::HowlBack); }
    void WaitingToAttack() override { RequestUnlocked(ZombieState::WaitingToAttack); }
    void Run() override { RequestUnlocked(ZombieState::Run); }
    void Increase() override { RequestUnlocked(ZombieState::Increase); }
    void PowHit() override { RequestUnlocked(ZombieState::PowHit); }
    void PowFail() override { RequestUnlocked(ZombieState::PowFail); }
    void MoveBack() override { RequestUnlocked(ZombieState::MoveBack); }
    void ResetRoute() override { RequestUnlocked(ZombieState::Move); }
    void OnStateChanged(const AnimationInfo& previous, const AnimationInfo& current) override;
};

class ZombieBossStateManager final : public ZombieStateManager {
public:
    ZombieBossStateManager();
    void Throw(AnimAttackType atType) override { RequestAttack(ZombieState::Throw, atType); }
    void Appear(AnimAppearType apType) override { AppearLocked(apType); }

private:
    void OnIdleAfter(const AnimationInfo& previous) override;
};

}  // namespace Orvale
