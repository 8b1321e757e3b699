#pragma once

#include "engine/animation/parameter.h"
#include "terms/skill_type.h"
#include "zombies/gear/equipment_state.h"
#include "zombies/zombie_base.h"

namespace engine {
class BoxCollider;
class Joint;
class Model;
class Ragdoll;
class SoundClip;
}  // namespace engine

namespace Orvale {

class EquipmentNew;
class WayPointPath;

DESCRIBED_ENUM(BodyState, int, Full = 0, LostLeg = 1)
DESCRIBED_ENUM(IdleType, int, Type1 = 0, Type2 = 1, Type3 = 2)
DESCRIBED_ENUM(MoveType, int, Type1 = 0, Type2 = 1, Type3 = 2)
DESCRIBED_ENUM(WallJumpType, int, Type1 = 0, Type2 = 1, Type3 = 2)
DESCRIBED_ENUM(MoveSuperType, int, Walk = 0, WalkFast = 1, Run = 2)
DESCRIBED_ENUM(AttackType, int, LeftHandDown = 0, LeftHandUp = 1, RightHandDown = 2, RightHandUp = 3,
               Head = 4, Throw = 5, ThrowSlow = 6, RushAttack = 7, WaitressClaw = 8)
DESCRIBED_ENUM(BehitType, int, Head = 0, BodyUpper = 1, BodyBelow = 2, LeftArmUpper = 3, LeftArmBelow = 4,
               RightArmUpper = 5, RightArmBelow = 6, LeftLegUpper = 7, LeftLegBelow = 8, RightLegUpper = 9,
               RightLegBelow = 10)
DESCRIBED_ENUM(BehitSkillType, int, Normal = 0, Fire = 1, Lightning = 2)

// The newer enemies: a navigation agent takes them along, and the states of their animator decide what they
// do. This class sets the animator's parameters; the behaviours on its states (zombies/behaviours) call back
// when a blow lands or a walk begins. They carry gear as things of their own, crawl on without a leg, and die
// as the ragdoll of their template.
class ZombieNormalNew : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    static constexpr auto AnimatorBundle = "Z_Animator_Normal";
    static constexpr int Base_Layer = 0, LegsBehit_Layer = 1;
    static bool UsesSharedAnimator(ZombieModel zombieModel);  // the others keep that of their template
    static std::string GetRuntimeAnimatorName(ZombieModel zombieModel);

    ZombieNormalNew();
    ~ZombieNormalNew() override;

    // ================================================================ A life (zombie_normal_new.cpp)
    ZombieModel ZOMBIE_TYPE() const override { return zombieModel; }
    void CacheStateManager() override {}
    void InitMeshes() override {}
    virtual void PrepareTemplate();  // finds its bones' colliders and bodies; a missing bone is an error
    virtual void LoadSounds() {}
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override;
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void SetAppearanceType(AppearanceType type) override;
    virtual void OnHiding(bool /*hides*/) {}  // a snail in its shell, a worm in the ground

    void SetColorCloth() override;
    void SetColorCloth(engine::Colour colour) override;
    virtual void EnableShadow(bool on);
    virtual void ForedUpdateShadow(bool on);
    ObjectRef GetBoneTransform(std::string_view boneName) const;  // itself for none
    bool IsSaw() override;

    // ---- Its animator. A parameter that the controller lacks is passed over.
    engine::Ref<engine::Animator> GetAnimator() const override { return animator; }
    virtual void SetBool(engine::NameHash id, bool value);
    virtual void SetFloat(engine::NameHash id, float value);
    virtual void SetInteger(engine::NameHash id, int value);
    virtual void SetTrigger(engine::NameHash id);
    virtual void ResetTrigger(engine::NameHash id);
    template <class Choice>
    void SetChoice(engine::NameHash id, Choice choice) {  // among the clips of a blend
        SetFloat(id, static_cast<float>(choice));
    }
    void ClearBools(std::initializer_list<engine::NameHash> ids);
    void LockFlinches();  // until its states unlock them: neither hits nor skills make it flinch
    bool GetBool(engine::NameHash id) const;
    void SetLayerWeight(int layer, float weight);
    float GetLayerWeightVal(int layer) const;
    bool InBlockStep() const;  // a clip plays that nothing may break off
    void SetEnableAnimation(bool) override {}

    // ---- The box that shots meet first
    virtual void SetBoxCollierDefault();
    virtual void SetBoxCollierLostLeg();
    virtual void UpdateBoxCollierCenter();
    virtual void RestoreBoxCollierCenter();
    void UpdateBoxCollider();  // follows the pelvis while it appears
    void EndUpdateBoxCollider();

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::NavigationAgent> NewAgent;
    engine::Ref<engine::NavigationAgent> CheckAgent;  // finds it a free place on the ground when it appears
    engine::Ref<engine::NavigationAgent> Agent;       // of kinds that follow one
    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<engine::RigidBody> rigidbody;
    ObjectRef Pelvis;
    std::vector<ObjectRef> rays;        // from where it looks for its target; none: its head
    std::vector<ObjectRef> seeDetects;  // where the player looks for it
    std::vector<engine::Ref<engine::Model>> ModelsByLevel;
    std::vector<engine::Colour> ColorsByLevel;

    EquipmentState equipmentState = EquipmentState::None;
    BodyState bodyState = BodyState::Full;
    int LevelState = 1;
    MoveSuperType moveSuperType = MoveSuperType::Walk;
    MoveType moveType = MoveType::Type1;
    IdleType idleType = IdleType::Type1;
    AttackType attackType = AttackType::LeftHandDown;
    AttackType zombieBoneAttackType = AttackType::Head;  // the blow, if it is one with a stump; else Head
    BehitType behitType = BehitType::Head;
    BehitSkillType behitSkillType = BehitSkillType::Normal;
    WallJumpType wallJumpType = WallJumpType::Type1;
    bool IsSpecicalState = false;  // it reels from a skill

    // ================================================================ Walking (zombie_normal_new_move.cpp)
    engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const override { return NewAgent; }
    virtual void InitAgent();
    virtual void SetAgentEnable(bool value);
    virtual void SetAgentIsStopped(bool value);
    virtual void SetAgentSpeed();
    void SetAgentPriority(int priority) override;
    void SetAgentQuality(engine::Avoidance type) override;
    void CalcularMoveSpeed(bool randomAnim);
    virtual void ApplyMoveSpeed(bool randomAnim);
    void SetMoveSpeed(float newSpeed) override;
    void BuffMoveSpeed(float multiplier) override;
    void StopBuffMoveSpeed() override;

    virtual Vec3 GetDestination();
    virtual void UpdateDestination();
    void PlayerPositionChanged() override { DesPosition = ShuffledDestination(); }
    void SetWayPoint(const ObjectRef& waypoint) override;
    void JumpDone();
    virtual void UpdateRotation();
    virtual void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY);
    void UpdateLostLegRotation(bool raycast);
    void ForcedSetDesRot(const engine::Rotation& rotation) { desRot = rotation; }

    virtual void DetectPositionAvailable();
    virtual void UpdatePositionAvailable();
    virtual void ResetCheckPositionAvailable();

    ObjectRef GetTarget() override;
    float GetAttackRange() override;
    bool IsTargetReached(bool raycast) override;
    virtual void UpdateIsTargetReached();
    virtual void SetIsTargetReached(bool value);
    void OnNearTargetOffset(Vec3 offset) override;

    engine::Ref<Orvale::WayPointPath> WayPointPath;  // the jump that it heads for
    Vec3 DesPosition;                                // near the player
    engine::Rotation desRot;

    // ================================================================ Attacks and gear
    // (zombie_normal_new_attack.cpp)
    void CheckAttackSpeed() override;
    void ResetAttackTimer();
    virtual engine::Vec2 SetAnimAttack();  // chooses one; when in its clip up to two blows land, 0 for none
    void AttackDone() override;
    void AttackDone(bool isAttackFisrt);
    virtual void AttackFirstDone();  // of a charge
    void OnTargetHit() override;
    AnimAttackType GetAttackType() override;
    virtual void AttackObstacle(ObstacleBase& obstacle);
    virtual void BeginAttackLoop();
    void AttackLoopHit();
    void EndAttackLoop();
    virtual void UpdateAttack(float normalizedTime);
    void UpdateOnAttackLoop() {}
    virtual void CheckRangeAttack() {}

    void CheckOverrideEquipmentState(EquipmentState state);
    void UpdateEquipmentState(float blend);
    void UpdateLevelState(float blend);
    engine::Ref<EquipmentNew> GetEquipmentNew(EquipmentTypeNew type) const;
    void ThrowEquipment(EquipmentTypeNew type);
    virtual void EquipmentNewDead(EquipmentTypeNew type);
    void DropEquipmentDone();
    void ForcedDropItem();
    void ForcedDropItemLeftHand();
    void ForcedDropItemRightHand();
    void ForcedDropItems() override;
    void ForceDropItemAndPlayEffect(ZombiePartDetectOnHit* detector) override;
    void ForcedBehitItemLeftKnife();
    void ForcedBehitItemRightKnife();
    bool CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) override;

    // ================================================================ Reactions
    // (zombie_normal_new_reactions.cpp)
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    virtual void SetAnimBehitSkill(Skill_Type skillType, bool fromGun);
    void PlayAnimBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;
    void PlayAnimBehitNoneCutStateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;
    void ApplySpecialEffect(const SkillHit& hit) override;
    void BulletHitZombie(const PartHit& hit) override;
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* detector,
                               Vec3 hitPoint) override;

    bool CCImmune() override { return InBlockStep(); }
    bool isSpecicalState() override { return false; }
    void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) override;
    void UnfreezeZombie(const std::string& reason) override;
    virtual void UnfreezeResetPath();
    void LockZombie(bool useStun, const ObjectRef& stunEffect) override;
    void UnlockZombie() override;
    bool CanPushBack() override { return !InBlockStep(); }
    void PushBack(Vec3 dir, float force) override;
    void StopPushBack() override;
    virtual bool CanThrowUp() { return !InBlockStep(); }
    void ThrowUp(float force) override;
    void StopThrowUp() override;

    void Explode(ZombiePart part) override;
    void ForcedLostLegs() override;
    void ForcedLostBody() override;
    void LostLegDone();

    bool IsZombieWearingUnActivatedParasite() override { return false; }
    bool CanParasitic() override;
    void StartParasitic() override;
    void UpdateParasitic() override;

    // ================================================================ Death and revival
    // (zombie_normal_new_death.cpp)
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;
    bool HandleDead(ZombiePart part);  // whether the body stays
    void Despawn(bool force) override;

    bool CheckRagdoll() override { return true; }
    virtual void SetRagdollEnable(bool on);
    void ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool reuseRagdoll) override;
    engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) override;
    void ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                      Blaster* blaster) override;
    virtual float forceModify() const;
    virtual int IndexMainRigidbody() const { return 1; }

    virtual bool WaitingRevive();
    bool TypeZombieCanRevive() const;
    bool IsFullParts() const;
    virtual void UpdateAddWaitingRevive();
    void AddListIsReviving(const engine::Ref<ZombieNormalNew>& reviver);
    void RemoveListIsReviving(const engine::Ref<ZombieNormalNew>& reviver);
    bool IsReviving() const { return !ListIsReviving.empty(); }
    void Revive(float heal);  // with this share of its health
    void ReviveDone();

    std::vector<engine::Ref<engine::Collider>> BipColliders;
    std::vector<engine::Ref<engine::RigidBody>> BipRigidbodies;
    engine::Ref<engine::Joint> headJoint;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

    // What Init does for every kind.
    void InitBody(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    // Without a ragdoll, and he is not revived.
    void StopAndDie(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    // By the clip to which his controller goes on "IsDead".
    void DieByClip(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void DespawnNextFrame();
    void RestoreParts();
    void ShowLevel();
    void ApplyAgentSpeed();  // as fits the root motion
    void ScaleHealthBar(Vec3 times);

    bool isAttackFisrt = true;  // of two blows

private:
    void FindUsualParts();
    void RestoreBody();
    void StartAnimator(AppearanceType appType);
    void StartWalker();
    void StartGear();
    bool HasClothColour() const { return zbLevel >= 1 && zbLevel <= std::ssize(ColorsByLevel); }
    bool HasLayer(int layer) const;
    void InterruptWalk();
    void ContinueWalk();
    void HidePart(ZombiePartDetectOnHit& detector);
    AttackType ChooseAttack();
    bool IsShieldedFromFlinch();
    void PushRagdoll(const RagdollEffect& effect, bool isLate);
    void PushCutBody(engine::RigidBody& body);
    void FinishDeath();

    std::vector<engine::Ref<engine::SoundClip>> clips;  // that come with its bundle
    engine::Ref<engine::Ragdoll> ragdoll;
    float interval = 0.1f;  // until a crawler next looks where it goes
    Vec3 velocityDesPos;
    engine::Vec4 velocityDesRot;
    std::int64_t checkNavMeshFrameCount = 0;
    bool detectPositionAvailable = true, _isAppear = false, cacheAgentEnable = false, wasWalking = false;

    struct Death {
        ZombiePart part = ZombiePart::None;
        AnimSkill skill = AnimSkill::None;
        AnimStrength strength = AnimStrength::Normal;
        Skill_Type skillType = Skill_Type::None;
    } death;                 // that waits for a revival
    bool hasFallen = false;  // dead, or waiting
    std::optional<std::int64_t> frameStartCheckWaitingRevive;
    std::optional<float> counterCheckWaitingRevive;
    std::vector<engine::Ref<ZombieNormalNew>> ListIsReviving;
    float reviveHeal = 0;
};

}  // namespace Orvale
