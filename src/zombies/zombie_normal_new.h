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

// The animator's controller knows these enumerations by their numbers. The values Type1 to Type3 are
// different clips for the same movement, so that enemies don't all move alike. For an enemy who crawls,
// MoveType tells which arms he still has. WaitressClaw is the first strike of all kinds that charge.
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

// The newer enemies. The older ones are in zombies/classic.
//
// A navigation agent moves the enemy, and the states of his animator decide what he does. This class only
// sets the animator's parameters. The behaviours that belong to its states (zombies/behaviours) call this
// class, for example when a blow lands or a walk begins. An enemy who has lost a leg crawls on. When he dies,
// his body falls as a ragdoll.
class ZombieNormalNew : public ZombieBase {
    DESCRIBED(ZombieBase)
public:
    static constexpr auto AnimatorBundle = "Z_Animator_Normal";
    // Layers of the animator. The second one only moves the legs, and only while an enemy flinches from a hit
    // there.
    static constexpr int Base_Layer = 0, LegsBehit_Layer = 1;
    // Whether several kinds share a controller. The other kinds keep the controller of their template.
    static bool UsesSharedAnimator(ZombieModel zombieModel);
    static std::string GetRuntimeAnimatorName(ZombieModel zombieModel);

    ZombieNormalNew();
    ~ZombieNormalNew() override;

    // ================================================================ A life (zombie_normal_new.cpp)
    ZombieModel ZOMBIE_TYPE() const override { return zombieModel; }
    void CacheStateManager() override {}  // only the older enemies have a state manager
    void InitMeshes() override {}         // only the older enemies need this
    // Once for each template: finds the colliders and bodies of the bones, and reports missing bones as
    // errors.
    virtual void PrepareTemplate();
    virtual void LoadSounds() {}
    // `biasHealth` is a factor for the health. `egg` is ignored. Waves count from 0.
    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override;
    // `index` is the number of the spawn point, and `zombieRotate` the direction in degrees.
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override;
    void SetAppearanceType(AppearanceType type) override;
    virtual void OnHiding(bool /*hides*/) {}  // when a snail hides in its shell, or a worm in the ground

    void SetColorCloth() override;
    void SetColorCloth(engine::Colour colour) override;
    virtual void EnableShadow(bool on);
    virtual void ForedUpdateShadow(bool on);  // whether the shadow follows the body in each frame
    ObjectRef GetBoneTransform(std::string_view boneName) const;  // the enemy's own object for a missing bone
    bool IsSaw() override;  // whether the player can see the enemy; this has nothing to do with a saw

    // ---- The animator. Parameters that its controller lacks are ignored.
    engine::Ref<engine::Animator> GetAnimator() const override { return animator; }
    virtual void SetBool(engine::NameHash id, bool value);
    virtual void SetFloat(engine::NameHash id, float value);
    virtual void SetInteger(engine::NameHash id, int value);
    virtual void SetTrigger(engine::NameHash id);
    virtual void ResetTrigger(engine::NameHash id);
    template <class Choice>
    void SetChoice(engine::NameHash id, Choice choice) {  // chooses one clip of a blend
        SetFloat(id, static_cast<float>(choice));
    }
    void ClearBools(std::initializer_list<engine::NameHash> ids);
    // No hit or skill makes the enemy flinch until a state of the animator allows it again.
    void LockFlinches();
    bool GetBool(engine::NameHash id) const;
    void SetLayerWeight(int layer, float weight);
    float GetLayerWeightVal(int layer) const;
    bool InBlockStep() const;  // whether a clip plays that nothing may interrupt, such as an entrance
    void SetEnableAnimation(bool) override {}  // only the older enemies need this

    // ---- The box around the enemy. Only shots that meet it are tested against the parts of the body.
    virtual void SetBoxCollierDefault();
    virtual void SetBoxCollierLostLeg();
    virtual void UpdateBoxCollierCenter();   // moves the box to the pelvis
    virtual void RestoreBoxCollierCenter();  // moves the box back to its usual place
    void UpdateBoxCollider();     // called in each frame of an entrance: the box follows the pelvis
    void EndUpdateBoxCollider();  // the entrance is over

    engine::Ref<engine::Animator> animator;
    engine::Ref<engine::NavigationAgent> NewAgent;    // moves the enemy
    engine::Ref<engine::NavigationAgent> CheckAgent;  // finds a free place for an enemy who has just appeared
    engine::Ref<engine::NavigationAgent> Agent;       // only for kinds that hop: they follow this agent
    engine::Ref<engine::BoxCollider> boxCollider;
    engine::Ref<engine::RigidBody> rigidbody;
    ObjectRef Pelvis;
    std::vector<ObjectRef> rays;        // points from which the enemy looks at his target; if empty, the head
    std::vector<ObjectRef> seeDetects;  // points of the enemy that the player can see; IsSaw tests them
    std::vector<engine::Ref<engine::Model>> ModelsByLevel;
    std::vector<engine::Colour> ColorsByLevel;

    EquipmentState equipmentState = EquipmentState::None;
    BodyState bodyState = BodyState::Full;
    int LevelState = 1;  // chooses clips: the enemy's level, unless his gear needs the clips of another one
    MoveSuperType moveSuperType = MoveSuperType::Walk;
    MoveType moveType = MoveType::Type1;
    IdleType idleType = IdleType::Type1;
    AttackType attackType = AttackType::LeftHandDown;
    // The current blow if the enemy strikes with an arm that has lost its hand, else Head.
    AttackType zombieBoneAttackType = AttackType::Head;
    BehitType behitType = BehitType::Head;
    BehitSkillType behitSkillType = BehitSkillType::Normal;
    WallJumpType wallJumpType = WallJumpType::Type1;
    // Whether the enemy flinches from a skill. The function isSpecicalState() is unrelated, and always false
    // here.
    bool IsSpecicalState = false;

    // ================================================================ Walking (zombie_normal_new_move.cpp)
    engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const override { return NewAgent; }
    virtual void InitAgent();
    // An agent that is off finds no path, and others walk through it. An agent that is stopped only stands.
    virtual void SetAgentEnable(bool value);
    virtual void SetAgentIsStopped(bool value);
    // Decides whether the walking clip or the agent moves the enemy, and then calls ApplyAgentSpeed.
    virtual void SetAgentSpeed();
    void SetAgentPriority(int priority) override;
    void SetAgentQuality(engine::Avoidance type) override;
    // Calculates the speed with gear and buffs. `randomAnim` also chooses new clips for walking and standing.
    void CalcularMoveSpeed(bool randomAnim);
    virtual void ApplyMoveSpeed(bool randomAnim);  // chooses the clips that fit the speed
    void SetMoveSpeed(float newSpeed) override;
    void BuffMoveSpeed(float multiplier) override;
    void StopBuffMoveSpeed() override;

    virtual Vec3 GetDestination();
    virtual void UpdateDestination();
    // The player has moved, or his double has appeared, so the enemy needs another goal.
    void PlayerPositionChanged() override { DesPosition = ShuffledDestination(); }
    void SetWayPoint(const ObjectRef& waypoint) override;  // the object of the next jump, or null
    void JumpDone();
    virtual void UpdateRotation();  // turns the enemy towards `desRot`
    // Changes `desRot` by the part `counter` (0 to 1) of the way to the target. `skipY`: not up or down.
    virtual void UpdateLookAtTarget(bool isAttackObjectInteraction, float counter, bool skipY);
    // For a crawler. `raycast` lays him flat on the ground; otherwise he turns to where he crawls.
    void UpdateLostLegRotation(bool raycast);
    void ForcedSetDesRot(const engine::Rotation& rotation) { desRot = rotation; }

    // Move an enemy who has just appeared aside if others stand there already.
    virtual void DetectPositionAvailable();
    virtual void UpdatePositionAvailable();
    virtual void ResetCheckPositionAvailable();

    ObjectRef GetTarget() override;
    float GetAttackRange() override;
    bool IsTargetReached(bool raycast) override;    // with `raycast`, the enemy must also see his target
    virtual void UpdateIsTargetReached();           // lets the enemy attack, or jump, if he is near enough
    virtual void SetIsTargetReached(bool value);    // tells the animator whether the enemy can attack
    void OnNearTargetOffset(Vec3 offset) override;  // moves an enemy who is too close to the player

    engine::Ref<Orvale::WayPointPath> WayPointPath;  // the jump that the enemy heads for, if any
    Vec3 DesPosition;                                // the place near the player that the enemy walks to
    engine::Rotation desRot;                         // the direction that the enemy turns to

    // ================================================================ Attacks and gear
    // (zombie_normal_new_attack.cpp)
    void CheckAttackSpeed() override;  // counts down the time until the next attack
    void ResetAttackTimer();           // starts this time anew
    // Chooses a clip for the next attack. The result says at which parts of the clip (0 to 1) its first and
    // its second blow land; 0 means that there is no such blow.
    virtual engine::Vec2 SetAnimAttack();
    void AttackDone() override;               // a blow lands and does its damage
    void AttackDone(bool isAttackFisrt);      // the same for a clip with two blows: the first or the second
    virtual void AttackFirstDone();           // the strike at the end of a charge lands
    void OnTargetHit() override;              // the blow hurts the player
    AnimAttackType GetAttackType() override;  // the mark that the last blow leaves on the player's screen
    virtual void AttackObstacle(ObstacleBase& obstacle);
    virtual void BeginAttackLoop();  // the enemy begins to drill, which hurts again and again
    void AttackLoopHit();
    void EndAttackLoop();
    virtual void UpdateAttack(float normalizedTime);  // called in each frame of an attack, for the gear
    void UpdateOnAttackLoop() {}                      // nothing calls this today
    virtual void CheckRangeAttack() {}                // for enemies who hop: called during each hop

    // What happens to gear: EquipmentNewDead and the ForcedDropItem functions let it fall, then a clip plays,
    // and DropEquipmentDone makes the enemy go on without it. Despite its name, ForcedDropItem() drops
    // nothing and does the same as DropEquipmentDone.
    void CheckOverrideEquipmentState(EquipmentState state);  // adapts clips and walk to the gear
    // Change to the clips for the gear and for the level: by the part `blend` (0 to 1) of the way.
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
    // A hit on the arm that holds a knife also damages the knife.
    void ForcedBehitItemLeftKnife();
    void ForcedBehitItemRightKnife();
    // Whether the death of this enemy can be shown in the kill-cam ("last shot").
    bool CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler) override;

    // ================================================================ Reactions
    // (zombie_normal_new_reactions.cpp)
    // Reacts to the parts that were hit in this frame: limbs are lost, and the enemy flinches.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override;
    // Lets the enemy flinch from a skill. With `fromGun`, his gear may prevent that.
    virtual void SetAnimBehitSkill(Skill_Type skillType, bool fromGun);
    void PlayAnimBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;  // a flinch from a skill
    // The same, but gear can't prevent this flinch.
    void PlayAnimBehitNoneCutStateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) override;
    void ApplySpecialEffect(const SkillHit& hit) override;
    void BulletHitZombie(const PartHit& hit) override;
    void CheckBloodyBulletHole(const PlayerRef& player, ZombiePartDetectOnHit* detector,
                               Vec3 hitPoint) override;

    bool CCImmune() override { return InBlockStep(); }  // no skill can slow, hold or push the enemy now
    bool isSpecicalState() override { return false; }   // the newer enemies have InBlockStep instead
    void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect) override;
    void UnfreezeZombie(const std::string& reason) override;
    virtual void UnfreezeResetPath();  // lets the enemy go on after a freeze
    void LockZombie(bool useStun, const ObjectRef& stunEffect) override;
    void UnlockZombie() override;
    bool CanPushBack() override { return !InBlockStep(); }
    void PushBack(Vec3 dir, float force) override;  // `force` is the way in metres
    void StopPushBack() override;
    virtual bool CanThrowUp() { return !InBlockStep(); }
    void ThrowUp(float force) override;  // `force` is ignored
    void StopThrowUp() override;

    void Explode(ZombiePart part) override;  // the enemy loses this limb or his head
    void ForcedLostLegs() override;          // a saw has cut off both legs
    void ForcedLostBody() override;          // a saw has cut through the trunk
    void LostLegDone();                      // the enemy has fallen, and now crawls

    bool IsZombieWearingUnActivatedParasite() override { return false; }  // only older enemies wear parasites
    bool CanParasitic() override;     // whether a parasite can jump onto the enemy and control him
    void StartParasitic() override;   // a parasite takes control
    void UpdateParasitic() override;  // while the parasite controls the enemy, he doesn't flinch

    // ================================================================ Death and revival
    // (zombie_normal_new_death.cpp)
    using ZombieBase::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override;
    bool HandleDead(ZombiePart part);  // shows how the body dies; false if it bursts or falls apart
    void Despawn(bool force) override;

    bool CheckRagdoll() override { return true; }  // whether the body may fall as a ragdoll now
    virtual void SetRagdollEnable(bool on);
    // The second overload of ApplyRagdoll prepares the push of a killing skill, and the first one pushes the
    // body.
    void ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool reuseRagdoll) override;
    // Lets the enemy lie as a ragdoll for `duration` seconds. If he still lives then, he goes on.
    engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType boneType, float duration) override;
    void ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                      Blaster* blaster) override;
    virtual float forceModify() const;  // a factor for the pushes on the ragdoll, smaller in slow motion
    // The body of the ragdoll that tells whether the enemy has come to rest.
    virtual int IndexMainRigidbody() const { return 1; }

    virtual bool WaitingRevive();           // whether the enemy may be revived, so that his death has to wait
    bool TypeZombieCanRevive() const;       // whether enemies of this kind can be revived
    bool IsFullParts() const;               // whether the enemy has his head and all limbs
    virtual void UpdateAddWaitingRevive();  // waits for a revival, or counts the death when it is too late
    void AddListIsReviving(const engine::Ref<ZombieNormalNew>& reviver);
    void RemoveListIsReviving(const engine::Ref<ZombieNormalNew>& reviver);
    bool IsReviving() const { return !ListIsReviving.empty(); }
    void Revive(float heal);  // the enemy gets up with this share of his full health
    void ReviveDone();

    // The colliders and bodies of the bones. "Bip" stands for the skeleton.
    std::vector<engine::Ref<engine::Collider>> BipColliders;
    std::vector<engine::Ref<engine::RigidBody>> BipRigidbodies;
    engine::Ref<engine::Joint> headJoint;

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(engine::Collider& other) override;

    // The part of Init that every kind needs.
    void InitBody(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    // Three ways to die. Dead() lets the body fall as a ragdoll, and a mad genius may revive it. StopAndDie
    // has neither a ragdoll nor a revival. DieByClip plays the clip to which the controller goes on "IsDead".
    void StopAndDie(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void DieByClip(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void DespawnNextFrame();
    void RestoreParts();
    void ShowLevel();
    void ApplyAgentSpeed();  // the agent only steers while the walking clip moves the enemy
    void ScaleHealthBar(Vec3 times);

    bool isAttackFisrt = true;  // whether the last blow was the first of its clip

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

    std::vector<engine::Ref<engine::SoundClip>> clips;  // sounds from the enemy's bundle
    engine::Ref<engine::Ragdoll> ragdoll;
    float interval = 0.1f;  // seconds until a crawling enemy next turns to where he goes
    Vec3 velocityDesPos;    // the current speeds of two smooth movements, which SmoothDamp keeps here
    engine::Vec4 velocityDesRot;
    std::int64_t checkNavMeshFrameCount = 0;  // the frame in which the search for a free place began
    bool detectPositionAvailable = true;      // false while CheckAgent searches
    bool _isAppear = false;                   // the enemy is entering the battle
    bool cacheAgentEnable = false;            // whether `NewAgent` was on before the last SetAgentEnable
    bool wasWalking = false;                  // whether the enemy walks on after a freeze or a push

    struct Death {
        ZombiePart part = ZombiePart::None;
        AnimSkill skill = AnimSkill::None;
        AnimStrength strength = AnimStrength::Normal;
        Skill_Type skillType = Skill_Type::None;
    } death;  // how the enemy died; kept until the death is counted
    // The enemy is dead, or waits for a revival. `isDeadAlready` is set only when his death has been counted.
    bool hasFallen = false;
    // From this frame on, the game looks whether the body has come to rest.
    std::optional<std::int64_t> frameStartCheckWaitingRevive;
    std::optional<float> counterCheckWaitingRevive;  // seconds until the enemy can't be revived any more
    std::vector<engine::Ref<ZombieNormalNew>> ListIsReviving;  // the Mad Geniuses who are reviving him
    float reviveHeal = 0;  // the share of the full health that a revival gives the enemy
};

}  // namespace Orvale
