#pragma once

#include <array>
#include <optional>

#include "zombies/kinds/bounding.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

class ZigZagPathHelper;

// Grazes until a gun hits it, glares, and dashes at the player in a zigzag; after one thrust it fights like a
// walker. It grazes where an `AttackNow` way point leads it. Without one it takes a mouthful and grows angry
// by itself.
class ZombieDeer final : public Bounding<ZombieSpecialNew> {
    DESCRIBED(ZombieSpecialNew)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Deer; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Deer; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void EnableEyes(bool on);
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    // ---- Only guns make it flinch
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override;
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    void SetAnimBehitSkill(Skill_Type skillType, bool fromGun) override;

    // ---- Walking and grazing
    void SetAgentSpeed() override {}  // its states do
    void SetWalkSpeed();
    void ForcedUpdateTransformToAgent();
    Vec3 NextPatrolPos();  // to its left and right in turn
    bool IsTargetReached(bool) override { return curDistanceToTarget < GetAttackRange() + 0.25f; }
    void UpdateIsTargetReached() override;
    Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle) override;

    // ---- The dash. Whatever moves it off its path has a new one laid.
    void GenZigZagPath();
    void ForcedUpdateGetNextZigZagPointDestination();
    void CheckRangeAttack() override;
    void UnlockZombie() override;
    void StopPushBack() override;
    void StopThrowUp() override;

private:
    struct Patrol {
        std::array<Vec3, 2> ends;
        bool isRightNext = false;
    };
    Patrol InitPatrolPos() const;

    std::vector<ObjectRef> MyEyes;
    engine::Ref<ZigZagPathHelper> zigZagPathHelper;
    std::optional<Patrol> patrol;
    bool cacheGunDmg = false;  // of the last hit
};

}  // namespace Orvale
