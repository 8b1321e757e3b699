#pragma once

#include <array>
#include <optional>

#include "zombies/kinds/bounding.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

class ZigZagPathHelper;

// The deer grazes until a gun hits it. Then it stands still and glares at the player, dashes at him in a
// zigzag, and thrusts its antlers at him. From then on it fights like a walker.
//
// The deer only grazes if its spawn point leads to a way point of the type `AttackNow`, in spite of this
// name. Without such a way point it soon grows angry by itself.
class ZombieDeer final : public Bounding<ZombieSpecialNew> {
    DESCRIBED(ZombieSpecialNew)
public:
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::Deer; }
    AnimAttackType GetAttackType() override { return AnimAttackType::Deer; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void EnableEyes(bool on);  // shows the eyes of an angry deer
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;

    // ---- Only guns make it flinch
    using ZombieBase::BeHit;
    void BeHit(PartHit hit) override;
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    void SetAnimBehitSkill(Skill_Type skillType, bool fromGun) override;

    // ---- Walking and grazing
    void SetAgentSpeed() override {}  // the states of its animator set the speed
    void SetWalkSpeed();
    void ForcedUpdateTransformToAgent();  // brings the body to the agent; AgentUpdate does the opposite
    Vec3 NextPatrolPos();                 // the next place to graze, to its left and right in turn
    bool IsTargetReached(bool) override {
        constexpr float kFarther = 0.25f;  // metres; it attacks from a little farther away than its row says
        return curDistanceToTarget < GetAttackRange() + kFarther;
    }
    void UpdateIsTargetReached() override;
    Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle) override;

    // ---- The dash. Whatever moves the deer off its path, such as a push, also clears the path.
    // GenZigZagPath makes a new path only if there is none.
    void GenZigZagPath();
    void ForcedUpdateGetNextZigZagPointDestination();  // sends the agent to the next bend of the path
    void CheckRangeAttack() override;                  // stops the agent where the deer reaches the player
    void UnlockZombie() override;
    void StopPushBack() override;
    void StopThrowUp() override;

private:
    struct Patrol {
        std::array<Vec3, 2> ends;  // left, right
        bool isRightNext = false;
    };
    Patrol InitPatrolPos() const;

    std::vector<ObjectRef> MyEyes;
    engine::Ref<ZigZagPathHelper> zigZagPathHelper;
    std::optional<Patrol> patrol;  // empty until the deer has grazed in this life
    bool cacheGunDmg = false;      // whether the last hit came from a gun
};

}  // namespace Orvale
