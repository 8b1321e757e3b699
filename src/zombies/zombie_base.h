#pragma once

#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/bullet_hit.h"
#include "battle/hittable_object.h"
#include "engine/core/event.h"
#include "engine/core/tween.h"
#include "engine/scene/layers.h"
#include "terms/anim_attack_type.h"
#include "terms/appearance_type.h"
#include "terms/equip_type.h"
#include "terms/i_show_dmg_target.h"
#include "terms/show_hp_type.h"
#include "terms/zombie_behavior.h"
#include "terms/zombie_model.h"
#include "terms/zombie_state.h"
#include "zombies/body/ragdoll_effect.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace engine {
class Animator;
class Collider;
class Material;
class NavigationAgent;
class Picture;
class RigidBody;
class Solids;
class Visual;
enum class Avoidance : int;
}  // namespace engine

namespace Orvale {

class AnimationManager;
class AttackArea;
class Dismemberment;
class Eyes;
class HoleCap;
class IEnemyTarget;
class ObstacleBase;
class Protector;
class ShadowController;
enum class EffectID : int;
enum class EquipmentTypeNew : int;
enum class ModelStatus : int;

class Victim;
class WeakPoints;
class WeakPointsV2;
class ZombieEgg;
class ZombieEquipment;
class ZombieEquipmentNew;
class ZombieNormalNew;
class ZombieRagdoll;
class ZombieSbApEffControl;
class ZombieSoundPalette;
class ZombieStateManager;
class ZombieTraits;
struct ConfigGiftRewardRecord;
struct ConfigZombieBehaviorRecord;
struct HowToCut;
struct RaidbossPlayerInfo;
struct SpecialBullet;
struct ZombieBehitEvent;
struct ZombieRecord;
enum class ePopup : int;
enum class GunType : int;
enum class ShieldAnimation : int;

// A health bar that waits to be shown.
struct PosShowHP {
    float value = 0;
    ShowHPType hpType = ShowHPType::Total;
    bool operator==(const PosShowHP&) const = default;
};

// What every enemy is, from the plain walkers to the bosses. It is pooled and lives many lives:
//
//     Init, StartAction, hits, Dead, Despawn, DoDespawn
//
// so Init and StartAction reset whatever a life changes. A hit takes its damage at once; the flinch or the
// death follows in the enemy's next frame. Each section below has a source file of its own, and
// docs/enemies.md tells how a kind is added.
class ZombieBase : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    using Vec3 = engine::Vec3;
    using ObjectRef = engine::Ref<engine::SceneObject>;
    using PartRef = engine::Ref<ZombiePartDetectOnHit>;

    // What a pool holds that doesn't apply to a kind, so that no hit uses it up.
    static constexpr double kEndlessHP = std::numeric_limits<double>::max();
    static constexpr float kFarAway = std::numeric_limits<float>::max();
    static constexpr float IMMORTAL_TIME = 4;
    static constexpr float HeadShotModifer = 1.5f;
    static constexpr int NUM_ARISTOCRAT_EFF = 3, NUM_ARISTOCRAT_EFF_LOW = 1;
    static constexpr auto SHININESS_PROP = "_Shininess";

    static bool IsInBattle();  // running or paused
    static bool IsInAction();  // running

    ZombieBase();
    ~ZombieBase() override;

    // ================================================================ What it is (zombie_base.cpp)
    virtual ZombieModel ZOMBIE_TYPE() const = 0;
    ZombieModel GetZombieType() const { return ZOMBIE_TYPE(); }
    virtual bool IsBoss();
    virtual bool IsBossType() const { return _isBossType; }
    virtual bool CCImmune();  // to slows, freezes, locks and pushes
    virtual float _delayShowBoss() const { return 4; }
    bool IsRaidBoss_QZ2();
    bool IsRaidbossBossWalk() const;
    bool IsFarmMode() const;
    bool IsOnAir() const;             // flies or clings
    virtual bool IsFlyingZb() const;  // by its kind
    bool CanEffectByFlame() const;
    bool CanEffectByRoot() const;
    bool isGreenBloodZombie() const;
    bool isHatched() const { return false; }
    virtual bool CanBeShout() const { return true; }
    virtual bool CanAffect() const { return Object().IsActive(); }
    void SetBaseScore(float score) { baseScore = score; }

    Vec3 HeadPosition() const;
    ObjectRef ZombieStick() const;  // above its head
    virtual ObjectRef GetHpObject() { return &Object(); }
    ObjectRef GetBoneTransform(std::string_view boneName) const;  // absent for none
    virtual std::string GetLeftHandPath() const;
    virtual std::string GetRightHandPath() const;

    ZombieModel zombieModel = ZombieModel::None;  // of the template; ask ZOMBIE_TYPE
    engine::Ref<ZombieTraits> traits;             // what it can suffer, of the template
    ZombieRecord* zombieConfig = nullptr;
    int zombieID = 0;  // of that record
    int zbLevel = 1;
    int IDInMission = 0;
    int uuid = 0;  // another one in every life
    int zombie_WaveInBattle = 0;
    int index = 0;  // of its spawn point
    int equipType = 0;
    std::string id, nameZombie;
    double biashealth = 1;
    double armor = 0, speedRegenArmor = 0, rightAimBoss = 0;
    float baseScore = 0;
    bool lighting = false;

    ObjectRef bipTransform, headTop;
    PartRef headPart, bodyPart, pelvis, SpecialPart;
    std::vector<PartRef> listParts;
    engine::Ref<engine::Collider> colliderZb;
    engine::Ref<engine::RigidBody> rigZb;
    engine::Ref<ZombieEquipment> zombieEquipment;
    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;
    engine::Ref<ZombieSbApEffControl> zombieSbApEffControl;
    engine::Ref<Orvale::Eyes> Eyes;
    engine::Ref<ZombieSoundPalette> SoundCtrl;
    std::shared_ptr<Protector> protector;
    std::shared_ptr<WeakPoints> weakpoints;  // always there
    std::shared_ptr<WeakPointsV2> weakpoint;
    std::map<ZombiePart, std::shared_ptr<WeakPointsV2>> _weakpoints;

    engine::Event<> OnZombieInit, OnMissPartChange, OnSpeedChanged;
    engine::Event<ZombiePartDetectOnHit*, double> OnZombiePartHit;
    engine::Event<ZombiePart, double> OnHpDecreased;
    engine::Event<> OnZombieDie;        // once a life
    engine::Event<> OnDead;             // after its death is counted
    engine::Event<> OnZombieDestroyed;  // its body begins to go
    engine::Event<> OnDespawn;          // and is gone

    // ---- Health
    bool BigTarget() const override { return IsBossType(); }
    double OldCurTotalHP() const override { return oldCurTotalHp; }
    double TotalHP() const override { return totalHP; }
    double CurTotalHP() const override { return _curTotalHP; }
    ObjectRef ShowDmgTrans() const override { return ZombieStick(); }
    float ScaleRate() const override { return 1; }
    void SetCurTotalHP(double value);  // tells the director of a loss

    // The pools of an arm or a leg: of all of it, and of its upper and its lower piece.
    struct Limb {
        ZombiePart upper, lower;
        double &hp, &oldHp, &midHp, &belowHp;

        void SetHp(double value) const {
            if (hp >= 0) oldHp = hp;
            hp = value;
        }
    };
    std::optional<Limb> LimbOf(ZombiePart piece);  // none for what is no piece of a limb
    std::array<Limb, 4> Limbs();

    virtual void UpdateListHpShow();
    void AddFinalBehit();

    double totalHP = 0;
    double curHeadHP = kEndlessHP, curBodyHP = kEndlessHP;
    double curLArmHP = kEndlessHP, curRArmHP = kEndlessHP, curLLegHP = kEndlessHP, curRLegHP = kEndlessHP;
    double curLArmMidHP = kEndlessHP, curLArmBelowHP = kEndlessHP, curRArmMidHP = kEndlessHP,
           curRArmBelowHP = kEndlessHP;
    double curLLegMidHP = kEndlessHP, curLLegBelowHP = kEndlessHP, curRLegMidHP = kEndlessHP,
           curRLegBelowHP = kEndlessHP;
    double curHeadUpperHP = kEndlessHP, curHeadBelowHP = kEndlessHP;
    double curBodySubHP = 0, maxBodySubHP = 0;  // until the next hole in its chest
    double oldCurTotalHp = 0, oldCurHeadHp = 0, oldCurBodyHp = 0;
    double oldCurLArmHp = 0, oldCurRArmHp = 0, oldCurLLegHp = 0, oldCurRLegHp = 0;
    double saveOldHPBulletHit = 0;
    float HeadHP_Proportion = 0.8f, BodyPartHP_Proportion = 0.4f;  // of the total
    bool canLogDamage = true;
    std::vector<PosShowHP> listHpShow;
    int indexShowHPBar = 0;

    // ---- The classic kinds are animated by a state manager; the newer ones have none
    virtual void CacheStateManager() = 0;
    virtual ZombieState GetCurrentState() const;
    template <class T>
    void SetStateManager() {
        if (!ReuseStateManager(typeid(T))) TakeStateManager(std::make_shared<T>());
    }
    template <class T>
    void ChangeStateManager() {
        SetStateManager<T>();
    }
    virtual bool IsBeyondFlinching() const { return false; }  // a burning one in its last rush
    virtual void Explose(bool /*despawn*/) {}                 // a scientist at his death
    virtual void DropPoison() {}                              // and when he is hit
    std::shared_ptr<ZombieStateManager> stateManager;
    std::shared_ptr<AnimationManager> animManager;

    // ================================================================ A life (zombie_base_life.cpp)
    virtual void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    void BaseInit(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    virtual void UpdateInit();  // one step
    // False while it is not initialised; the kind then calls it again. `zombieRotate` is the yaw.
    virtual bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate);
    bool IsInitialized() const { return !isDespawned && initZombieState == InitState::INIT_END; }
    bool IsActing() const { return isStartedAction && !isDespawned; }
    bool IsLiving() const { return livingState == ZombieLivingState::ZOMBIE_LIVING; }
    ZombieLivingState GetLivingState() const { return livingState; }
    void ResetHP();
    void SetupZombieHP();
    void SetupPartHP();
    virtual std::optional<double> ReplicaHp() { return {}; }  // of a boss's copy of herself
    void HandlePartWhenRevive();
    virtual void SetAppearanceType(AppearanceType type) { zombieAppType = type; }
    static bool isJumpWindowAppear(AppearanceType appType);

    ZombieLivingState livingState = ZombieLivingState::ZOMBIE_DESPAWNED;
    InitState initZombieState = InitState::INIT_NONE;
    bool isStartedAction = false, willStartAction = false;
    float immortal_Timer = 0;
    AppearanceType zombieAppType = AppearanceType::Normal;
    AnimAppearType curAppearType = AnimAppearType::None;
    Vec3 zombieStartPos;
    float zombieRotateY = 0, timeappear = 0, LossyRadius = 0;
    float AppearHeight = 0, AppearDistanceOfAnimationJumpAnyHeight = 0,
          AppearHeightOfAnimationJumpRunAnyHeight = 0;
    bool SkipFalldownStep0 = false, attackAfterAppear = false;

    // ---- What the director, the pool and the bot ask of all, and only some kinds have
    virtual void SetWayPoint(const ObjectRef&) {}
    virtual bool IsWalkingKind() const { return false; }  // one of the classic walkers
    virtual bool IsOutOfReach() const { return false; }   // hidden or curled up: no shot hurts it now
    virtual bool IsWarningBeforeExplode() const { return false; }
    ZombiePart GetWeakPart() const;  // the first that is not broken
    virtual bool CanRevive(const ZombieNormalNew&) const { return false; }
    virtual void Angry() { SetMoveSpeedFactor(1.5f); }
    virtual void DestroyAllStones() {}
    int route = 0;  // of those that fly or crawl
    engine::Ref<AttackArea> AttackAreaRef;
    float fallDownHeight = 0;

    // ================================================================ What a shot meets
    // (zombie_base_bullets.cpp) Finds what the shot meets of this enemy, appends it to the shot's hits, and
    // counts it against how much the shot can go through. `blockRaycast` ends the shot here.
    virtual bool IsBulletHit(Vec3 fromPoint, Vec3 toPoint, float radius, std::vector<BulletHit>& bulletHits,
                             int penetrateLimit, bool isArmorPiercing, int& penetrateCount,
                             bool& blockRaycast);
    // A shot on its way through one enemy.
    struct BulletLine {
        Vec3 fromPoint, toPoint;
        float radius;
        std::vector<BulletHit>& bulletHits;
        bool& blockRaycast;
        int localPenetrate = 0;
    };
    virtual bool CheckHeadShot(BulletLine& line);
    bool CheckHeadShot(BulletLine& line, FastCollider& head);
    bool CheckBodyShot(BulletLine& line);

    virtual PartRef GetPart(ZombiePart type) const;
    PartRef GetCachePart(ZombiePart part);
    PartRef GetPartNearHitPoint(Vec3 hitPoint, float radius, bool priorityBody) const;
    PartRef GetPartNearHitPointByAngle(Vec3 fromPoint, Vec3 hitPoint) const;
    void RefreshFastColliders();
    virtual void ListDetectExplosion();
    virtual float GetRadius() const;
    Vec3 Size() const { return size == Vec3{} ? defaultSize : size; }

    // ---- What aiming may pick
    virtual bool CheckAimablePart(const ZombiePartDetectOnHit& part);
    virtual void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders);
    virtual bool CheckAimableParts(std::vector<engine::Ref<FastCollider>>& colliders);
    virtual PartRef GetRandomHitPart(float percentAutoAimHitHead);
    std::vector<ZombiePart> GetWeakpointParts() const;
    virtual std::vector<engine::Ref<FastCollider>> GetWeakPointColliers();
    virtual double GetCurArmor();
    virtual float ShownArmour() const;  // the share on a boss's bar
    virtual PartRef OpenPart() const;   // a boss's open weak point, else what can be hurt now

    std::vector<engine::Ref<FastCollider>> fastColliders;
    engine::Ref<FastCollider> headCollider;
    std::vector<ObjectRef> listDetectExplosion;  // where blasts look for it
    Vec3 size, defaultSize{1, 2, 1};
    bool isHeadshot = false;  // the last shot that was tested

    // ================================================================ Damage (zombie_base_damage.cpp)
    void BeHit() override {}
    virtual void BeHit(PartHit hit);
    virtual void BeHitSkill(SkillHit hit);
    // False when he does not take the hit.
    virtual bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce);
    virtual void ReduceHPBySkill(AnimSkill skill, double damage);
    virtual bool SubTotalHP(double damage);  // true when the pool is empty
    virtual bool SubHeadHP(double damage);
    virtual bool SubHeadHP(PartHit& hit, bool deadByHead);  // true when it has killed; may raise the damage
    bool isDead();
    bool isExplode(ZombiePart part);  // its pool is used up

    virtual bool CanCauseDamageOn(ZombiePart, Vec3 /*hitPos*/, double /*dmg*/) { return true; }
    virtual double HandleProtectedPart(double inDmg, ZombiePart, bool /*hitByAoe*/) { return inDmg; }
    virtual double OnProtect(double damage, ZombiePart beHitPart, const SpecialBullet& specialBullet);
    virtual void HandleWeakpointV2Behit(bool isGunDmg, ZombiePart hitpart, double dmg);
    virtual void HandleWeakpointV2BehitSkill(bool isGunDmg, ZombiePart hitpart, double dmg);
    virtual void ReceiveDmg(double dmg) { totalReceiveDmg += dmg; }
    virtual void ReceiveDmgToHp(double dmg) { totalReceiveDmgToHp += dmg; }
    virtual void OnPartStruck(ZombiePartDetectOnHit&) {}  // before any damage
    virtual void BehitOrtherPart(double /*damage*/, ZombiePart, DamageType) {}
    virtual void OnBeHit(ZombiePart, Vec3 /*hitPos*/, double /*damage*/) {}  // and has lived through it
    virtual void BehitDone(double /*dmg*/) {}
    virtual void PlayHitFx(Vec3, ZombiePart) {}
    virtual void CheckBloodyBulletHole(const PlayerRef&, ZombiePartDetectOnHit*, Vec3 /*hitPoint*/) {}
    virtual DamageType GetCustomDmgType(DamageType input) { return input; }
    virtual DamageType GetCustomDmgType(DamageType input, ZombiePart) { return input; }

    double GetMortisHitDamage(const PlayerRef& player, double damage);
    double GetMortisSkillDamage(const PlayerRef& player, double damage, Skill_Type skillType);
    void CalculatePlayerDamOnZombie(double damage);
    const SpecialBullet& CheckSpecialBullet(const PlayerRef& player, bool gunDmg, DamageType damageType);
    bool CheckDamOnEnergyShield(const SpecialBullet& specialBullet, Vec3 pointHit, double damage,
                                const PlayerRef& player);
    void SetBonusBehitDamageRate(float rate) { bonusBehitDamageRate = rate; }
    void ResetBonusBehitDamageRate() { bonusBehitDamageRate = 0; }
    double CalculateBehitDamageWithBonus(double damage) const {
        return damage * bonusBehitDamageRate + damage;
    }
    static bool CheckReward();     // this battle counts for quests
    bool CheckMainPlayer() const;  // its death counts for the player
    Vec3 LastPointHit() const { return _pointHit; }
    void ThrowZombiePartHitEvent(ZombiePartDetectOnHit* part, double damage) {
        OnZombiePartHit(part, damage);
    }

    double ReceivedDmg = 0;  // of the last hit, as the player is shown it
    double totalReceiveDmg = 0, totalReceiveDmgToHp = 0;
    float bonusBehitDamageRate = 0;
    int numOfDeadPart = 0;
    PlayerRef LastShotPlayer;
    IDealDamage* LastDamageDealer = nullptr;
    DamageSourceType KilledByDamageSourceType = DamageSourceType::Normal;
    bool checkEffectOnZb = false;

    // ================================================================ After a hit
    // (zombie_base_reactions.cpp)
    virtual void BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                            std::vector<ZombiePart>& beHitPart);
    virtual void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart);
    virtual bool IsImmuBehit();
    virtual void PlayAnimBehit(ZombiePart beHitPart, AnimSkill beHitSkill);
    virtual void PlayAnimBehitNoneCutStateBehit(ZombiePart beHitPart, AnimSkill beHitSkill);
    virtual void CheckZbBehit(const ZombieBehitEvent& hit, IDealDamage* lastDamDealer);  // sets off skills
    void FireEventZbBehit(const ZombieBehitEvent& hit);
    virtual void ShowDmgInfo(const SkillHit& hit);
    static DamageType ShownTypeOf(const SkillHit& hit);
    virtual void CheckShowDamageInfo(SkillHit& hit);
    void AddShotEffectForSniper(ePopup ep);
    bool showAristocratDamage() const { return _showAristocratDamage; }
    void SetShowAristocratDamage(bool shown);
    engine::Routine<> HeadshotEffectDelay(ePopup popup, Vec3 pos, int gold);

    virtual void BulletHitZombie(const PartHit& hit);  // what a bullet starts on one that lives
    virtual void ApplySpecialEffect(const SkillHit& hit);
    virtual void BehitSound(Blaster* blaster);
    void ToxicEffect(const PlayerRef& player, double damage);
    void WildLotusEffect(const PlayerRef& player, double damage, float delay);
    void DecimatorEffect();
    void VirusEffect();

    static void ShowPopup(DamageType damageType);
    static void ShowPopup(ePopup popup, Vec3 pos, int gold);
    // Waits for the frame's end and the sniper's last shot; false when the fight does not go on then.
    static engine::Routine<bool> AfterTheShot();

    int behitCount = 0;

    // ================================================================ Limbs (zombie_base_limbs.cpp)
    enum class Cut { Nothing, Cut, CutAndExplode, Explode, Fire };
    static Cut CutOf(const PlayerRef& player);  // what his gun does to parts
    void PartTakeDamage(const PlayerRef& player, DamageType damageType, ZombiePart part, double dmg,
                        Vec3 hitPoint, bool useCutWhenDropBody);
    void PartTakeDamageByFire(double dmg);
    void CheckExplodeBody(const PlayerRef& player, bool gunDmg, DamageType damageType, Vec3 pointHit,
                          bool useCutWhenDropBody);
    void ExplodePartGroup(ZombiePartDetectOnHit& handler, Vec3 hitPoint, bool hasSpawnPart);
    void ExplodeAllPartAfterDead();
    void DismemberPart(ZombiePart part, const HowToCut& how);
    void DecalProjector(const PlayerRef& player, ZombiePart part, Vec3 hitPoint);  // a hole through its chest
    void RemoveHoleCap();
    bool PartCanDismember(ZombiePart part);
    bool CanUseDismember() const;
    bool CanZombieBeCutOff() const;
    bool IsLostPart(ZombiePart parts) const { return Has(misspart, parts); }  // any of them
    void CheckAddLostPart(ZombiePart parts) { misspart |= parts; }
    virtual void CallOnMissPartChange();
    bool isCrawl() const { return curLLegHP <= 0 || curRLegHP <= 0; }
    virtual bool CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler);
    bool CanUseXray(const PlayerRef& player, ZombiePart part) const;
    // The cut waits until the kill-cam has reached the part.
    void TriggerCameraSlowMotionAtPart(const PlayerRef& player, ZombiePart zombiePart, Vec3 pointHit,
                                       Vec3 pointPartHit, std::function<void()> partTakeDamageCallback);
    virtual void DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir);
    virtual void Saw_DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir);
    void ExploseAfterDead(float damAsPercent, float radius);
    virtual void ForceDropItemAndPlayEffect(ZombiePartDetectOnHit*) {}
    virtual void ForcedLostBody() {}
    virtual void ForcedLostLegs() {}
    virtual void Explode(ZombiePart) {}

    ZombiePart misspart = ZombiePart::None;
    std::vector<engine::Ref<Dismemberment>> dismemberments;
    std::vector<engine::Ref<HoleCap>> holesCap;

    // ================================================================ Death (zombie_base_death.cpp)
    virtual void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength);
    virtual void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void BaseDead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    virtual void DeadDone(float timeLength);  // its body stays for so long
    void DespawnAfter(float waitingTime);
    virtual void Despawn(bool force);                    // its body dissolves
    virtual void DoDespawn();                            // back into the pool
    void DeadImmediate(Vec3 position, ZombiePart part);  // burst by a hit there
    void DeadImmediately();                              // dies and vanishes
    void ZombieDisappear();                              // vanishes without dying
    virtual bool IsDeadExtention() { return false; }
    virtual bool isImmune() { return false; }
    // Whether a shot there would take nothing. The crosshair shows it.
    virtual bool IsImmuneSpot(const ZombiePartDetectOnHit&, Vec3 /*toPoint*/) { return false; }
    virtual bool IsHitShield() { return false; }  // hits strike sparks in place of blood
    virtual void ForcedDropItems() {}
    virtual void DoDead() {}
    virtual engine::Routine<> PlayBoomEffect(float waitingTime);  // a boss's end
    void StopSomeCoroutineOnDead() { _slowZombieNotChangeMoveTypeIE.Stop(); }

    void ZombieWaitToLieDown(bool shouldUpdateFallPos, AnimSkill skill);  // a parasite's host falls instead
    void WaitToLieDown(float timeWaitToLieDown);
    void StopStandUpAction();
    virtual void LieDown() {}
    virtual void StandUp() {}

    virtual void ShowHPBar();
    void OnEquipDestroy(EquipType equipType);
    void OnEquipmentDestroy();
    void RemoveAllArrow();
    void CreateArrow(GunController& gun, ZombiePartDetectOnHit& part, engine::SceneObject& arrow,
                     const BulletHit& bulletHit);

    bool isDeadAlready = false, isDestroying = false, isDespawned = false;
    bool ForceDead = false, isDeadImmediate = false, isDeadByIceExplosion = false, deadByToxic = false;
    bool deadbyexplosion = false, dead_force_ragdoll = false, skip_ragdoll = false;
    bool giftDropEnabled = true, showCommerationBuff = false;
    const ConfigGiftRewardRecord* bonusRewardBuff = nullptr;
    float timeDead = 0, timeDestroying = 0;
    Vec3 posEffexplore;
    ZombiePart partDead = ZombiePart::None;
    bool isWaitingToLieDown = false, isFallDownHole = false;
    bool shouldUpdateFallPos = false;
    float timeWaitToStandUp = 0, randomTimeStandUp = 0;

    // ================================================================ Falling (zombie_base_ragdoll.cpp)
    virtual RagdollBoneType GetRagDollBoneType() const { return RagdollBoneType::HumanBone; }
    virtual bool CheckRagdoll() { return !isSpecicalState(); }
    virtual void ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool reuseRagdoll);
    // Prepares the push of a killing hit.
    virtual void ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                              Blaster* blaster);
    virtual void MakeRagdoll(Vec3 force, Vec3 pointHit);
    virtual void ApplyRagdollByGunForceInSecond(Vec3 direction, Vec3 pointHit, float duration, float force,
                                                bool reuseRagdoll);
    virtual engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType boneType, float duration);
    static bool ApplyRagdollForGun(GunType guntype);
    bool ApplyNormalRagdoll();
    bool IsRagdolling() const { return myRagdoll != nullptr; }
    void RemoveRagdoll(bool EnableAnim);
    void RemoveRagdollWithEff(bool keepEff);
    void RemoveRagdollForce();
    void FreezeRagdoll();
    virtual engine::Routine<> RemoveRagdollDelay(float delay);
    virtual engine::Routine<> RemoveRagdollForceDelay(float delay);
    virtual engine::Routine<> FreezeRagdollDelay(float delay);
    virtual void SetEnableAnimation(bool enabled);
    virtual void ApplySlowMotion(bool /*slowmotion*/) {}
    virtual bool StartZeroGravityEffect();
    virtual void EndZeroGravityEffect();
    void FloatingInAir(bool isFloating);  // false ends whatever moves it there
    // Down to where it floated from and up again, in turn; tells each time that it is down. Gives the
    // seconds.
    float BeSmash(int amountSmash, float duration,
                  std::function<void(ZombieBase&, int step)> onMoveDownComplete, bool isInvisible);
    virtual void Shouted(BuffType buffType, float buffRate);
    bool CanAddAristocratEff();
    void AddAristocratEff();
    virtual engine::Routine<> CreateVisualGift();

    std::shared_ptr<ZombieRagdoll> myRagdoll;
    std::optional<RagdollEffect> myRagdollEff;
    RagdollState myRagdollState = RagdollState::All;
    float skillRagdollForce = 0;
    bool isInRagdoll = false, isAffectZeroGravity = false;
    int countAristocratEff = 0;
    std::vector<BuffType> lstBuff;

    // ================================================================ Target, way and sight
    // (zombie_base_target.cpp)
    IEnemyTarget* targetPlayer() const { return targetObject ? _targetPlayer : nullptr; }
    void SetTargetPlayer(IEnemyTarget* target);
    virtual bool FindTargetPlayer();
    virtual bool FindRandomTargetPlayer();
    virtual bool FindBeacon();
    std::vector<PlayerRef> FindAlivePlayers();
    PlayerRef FindNearestTarget(int order);
    bool CheckRefreshTarget();
    void FindAndGoToTarget();
    virtual bool IsAffectedByHologram();
    virtual ObjectRef GetTarget();
    Vec3 GetTargetPosition() { return GetTarget()->Position(); }
    Vec3 OriginalDestination() { return GetTargetPosition(); }
    bool IsStandingOnSameHeightWithTarget();
    virtual void UpdateDistanceToTarget();
    virtual bool IsTargetReached(bool raycast);
    virtual float GetAttackRange();
    virtual float RaidbossRadius() const { return 3; }

    virtual Vec3 ShuffledDestination();
    Vec3 GetRandomPos(Vec3 origin);
    void MoveNextPos();
    void RefreshNavigationDest();
    Vec3 GetHorizontalDir(Vec3 target) const { return (target - Position()).Flat().Normalized(); }
    virtual Vec3 GetExtimatePositionByTime(float /*time*/) { return Position(); }
    virtual void OnNearTargetOffset(Vec3 offset) { SetPosition(Position() + offset); }
    virtual void ChooseDestination() {}
    virtual void ChangeDestination() {}
    virtual void Teleport(Vec3) {}
    virtual void WarpOutZombie(Vec3) {}
    virtual void PlayerPositionChanged() {}

    virtual engine::Ref<engine::Animator> GetAnimator() const;
    virtual engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const;
    virtual void SetApplyRootMotion(bool value);
    virtual void SetAgentPriority(int) {}
    virtual void SetAgentQuality(engine::Avoidance) {}

    virtual float timeCheckStuck() const { return 10; }
    virtual void UpdateCheckStuck();
    virtual void DoCheckStuck();
    virtual bool CheckStuck();  // out of sight, and where it was at the last check
    virtual bool CheckStuckPosition();
    void DoStuck();
    bool IsSafeForTooLong();

    virtual bool isBehindWall(Vec3 eyePos);
    bool isBehindWall(const engine::SceneObject& eye);
    bool isBehindWallExtent(Vec3 eyePos);  // all of its head is
    bool isBehindWallAutoplay(float radius, Vec3 eyePos);
    bool isBehindWallAutoplay(float radius, const engine::SceneObject& eye);
    bool isExposed();  // has been in clear view in this life
    virtual bool IsSaw() { return false; }

    void RotateTowards(Vec3 direction, float speed, float minAngle);
    virtual Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle);
    virtual void LookAtTarget();

    enum class CheckStuckState { Checking, Done };
    CheckStuckState checkStuckState = CheckStuckState::Checking;
    float counterCheckStuck = 10;
    float secondsSafe = 0;                 // on end, in which nothing could hurt it
    float curDistanceToTarget = kFarAway;  // along the ground
    float timeScaleToUpdateAgent = 2;
    bool CacheApplyRootMotion = false;
    bool isbehindwall = true, onceExposed = false;
    float exposureDuration = 0;
    // How much the bot wants to shoot it, and why.
    float shouldAttackPoint = 0, pointDistance = 0, pointAimDistance = 0, pointWeakening = 0, pointAttack = 0;
    float pointReachTime = 0, pointRotationTime = 0, pointCurrentTarget = 0;

    // ================================================================ Its script (zombie_base_script.cpp)
    virtual void SetAction(const std::string& strAction);  // "12;13": rows of ConfigZombieBehavior
    void ApplyNextBehavior();
    void UpdateChangeBehavior();
    virtual void HearShot();
    std::optional<float> GetConditionParam(TriggerBehavior condition) const;  // none: no such trigger now
    void EndActionEffect();

    std::vector<int> listActionId, curTriggerId;
    ZombieBehavior curBehavior = ZombieBehavior::None;
    const ConfigZombieBehaviorRecord* curBehaviorDetail = nullptr;
    Vec3 CurTargetPos;
    float curTargetPosRadius = 0;
    std::vector<std::string> loopPos;  // the places that it patrols
    engine::Ref<Victim> curVictim;
    float timeStartBehavior = 0, timemovetonextpos = 0;
    int hearShotCount = 0;
    bool hasEscape = false;

    // ================================================================ Attacks and speed
    // (zombie_base_actions.cpp)
    virtual void Attack(const ObjectRef& obstacleObject, ZombieModel model);
    virtual void AttackDone();  // the blow lands
    virtual void OnTargetHit();
    virtual AnimAttackType GetAttackType() { return AnimAttackType::None; }
    virtual void CheckAttackSpeed();
    virtual bool IsReadyForAttack() { return attackTimer <= 0; }
    float AttackSpeed() const { return attackSpdModifier * static_cast<float>(attackSpeed); }
    bool CanAttackByStick() const;
    void CheckNearTarget();

    virtual void Idle();
    virtual void Move();
    void Jump();
    void Appear(AnimAppearType type);
    void Throw();
    void Buff();
    virtual bool IsJumping() { return false; }
    virtual bool CanThrow();
    bool CanBuff() const { return curLArmHP > 0 && curRArmHP > 0 && !isCrawl(); }
    void UnlockBeHit();
    virtual void ResetAfterPushing();
    virtual void ThrowDone() {}
    virtual void PowHitDone() {}
    virtual void ChangeStateDone(float /*timeLength*/) {}
    virtual void OnAnimationChanged(std::string_view /*anim*/, std::string_view /*prev*/) {}
    virtual void OnWeaponCancel() {}
    virtual void PlayShieldAnimation(ShieldAnimation anim, float speed);
    bool Equipped(EquipmentTypeNew type) const;
    virtual int PlaySound(const std::string& name, float pitch, bool loop, float fadeDuration, float volume,
                          int priority, bool forcePlay, float delay);
    virtual void StopSound(const std::string& name, float fadeDuration);
    virtual void StopSound(int channel, float fadeDuration);
    void Sound(EffectID id, float addPitch = 0, float volume = 1, float delay = 0);  // once, from where it is

    float ClampSpeed(float speed) const;
    virtual void SetOriginalSpeed(float speed) { originalSpeed = ClampSpeed(speed); }
    virtual void SetMoveSpeed(float newSpeed);
    virtual void SetMoveSpeedFactor(float factor) { SetMoveSpeed(originalSpeed * factor); }
    virtual void SetAnimationSpeed(float animSp);
    virtual void ResetAnimationSpeed();
    virtual void BuffMoveSpeed(float multiplier);
    virtual void StopBuffMoveSpeed();
    virtual void EquipmentBuffMoveSpeed(EquipmentTypeNew type);

    // ---- Pulled by a skill
    void SetMoveToPosition(Vec3 point, float speed, bool useCollision);
    void SetMoveToZombie(const engine::Ref<ZombieBase>& zombie, float speed, bool useCollision);
    virtual void UpdateMoveToPosition();
    void UpdateMoveToPosition(Vec3 point) { targetPosition = point; }
    void StopMoveToPosition();  // if it is being pulled
    void StopMovePosition();
    virtual bool SafeToMoveToPosition() { return true; }

    double damage = 0;    // of one blow
    int attackSpeed = 0;  // milliseconds between two
    float attackSpdModifier = 1, attackTimer = 0, attackCooldown = 0;
    bool hasAttackPlayer = false, rushAttack = false, stopbyobstacle = false;
    bool isAnimPause = false;          // its clips stand still; nothing stops them today
    engine::Ref<ObstacleBase> curObs;  // what it hits in place of the player
    float originalSpeed = 0, moveSpeed = 0, moveSpeedBuff = 1, animSpeed = 1;
    float minAnimSpeed = 0, maxAnimSpeed = 0;  // what its clips can show
    bool IsMoveToPosition = false;

    // ================================================================ Conditions (zombie_base_status.cpp)
    void SetZombieOnFire(const PlayerRef& player, double damage, ZombiePart part);
    void SetZombieOnFire(const PlayerRef& player, double damage, float duration, bool useDefaultEffect,
                         ZombiePart part);
    void StopOnFire();
    virtual void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts);
    virtual void BeFire();
    void CrystalToxicEffect(const PlayerRef& player, double damage, float duration, double sharePerSecond);
    virtual void BeToxic();

    // A passing slow lies over a forced one, which lasts until ForceUnSlowZombie.
    virtual void SetSlowMotion(float animSp);
    virtual void ResumeSlowMotion();
    void SlowZombie(float rate, float duration);  // below 0: without an end
    void UnSlowZombie();
    void ForceSlowZombie(float rate, float duration);
    void ForceUnSlowZombie();
    void SlowNotChangeMoveType(float rate, float duration);
    void SlowZombieActionSpeed(float rate);
    virtual void SlowDown() { SlowDown(0.3f); }
    virtual void SlowDown(float rate) { SetMoveSpeed(originalSpeed * rate); }
    virtual void StopMove();
    virtual void ResumeMove() { SetMoveSpeed(originalSpeed * slowRateEffect); }
    virtual void ObstacleDown() {}

    // Reasons are "ice" and "stun"; only the one that froze it thaws it.
    virtual void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect);
    virtual void UnfreezeZombie(const std::string& reason);
    void DoFreezeSkill(const PlayerRef& player, float duration);
    void ResetFreezeState();
    virtual void SpawnStunEffect(ObjectRef effect);  // absent: the usual one
    virtual void SetupStunAnchor(engine::SceneObject& effect);
    virtual void DespawnStunEffect(const PlayerRef& player);
    void DeactiveRootEffect();

    using Unlocked = std::function<void(ZombieBase&)>;
    virtual void LockZombie(bool useStun, const ObjectRef& stunEffect);
    virtual void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                                      const ObjectRef& stunEffect);
    virtual void UnlockZombie();
    void CheckUnlock();

    virtual bool CanPushBack();
    virtual bool CanPushBackV2();
    virtual void PushBack(Vec3 dir, float force);
    virtual void PushBackV2(float force);
    virtual void PushBackV2(Vec3 dir, float force, bool isOnPlane);
    virtual void PushBackV3(Vec3 dir, float force, bool isOnPlane);
    virtual void StopPushBack();
    virtual void ThrowUp(float force);
    virtual void StopThrowUp();

    bool BeingCC() const { return beingFrozen || beLocked || beingSlow || beingRoot; }
    bool IsSafeToChangeState() const;
    virtual bool isSpecicalState();  // in a movement that nothing may break off
    virtual bool InRangeBrokenThor(Vec3 forward, Vec3 center, float range);

    virtual bool hasParasite();
    virtual bool hasDeactivateParasite();
    bool IsZombieActivatedParasite() const;
    virtual bool IsZombieWearingUnActivatedParasite() { return ZombieBase::hasDeactivateParasite(); }
    virtual bool CanParasitic() { return false; }
    virtual void StartParasitic() {}
    virtual void UpdateParasitic() {}

    bool beingFire = false, beingToxic = false, beingSlow = false, beingFrozen = false, beingRoot = false;
    bool beLocked = false, isPushBack = false, isThrowUp = false;
    bool cacheFrozen = false, freezebyvulcan = false, isNotLockSlowState = false, useStunFx = false;
    bool isBeingShockedByStaticBowArrow = false, stabbedByStaticBowArrow = false;
    std::string freezeReason;
    PlayerRef fireSourcePlayer, toxicPlayer;
    float onFireTime = -1, onFireTakeDamageDelay = 0.2f, onToxicTime = -1, onToxicTakeDamageDelay = 0.2f;
    double onFireDamage = 0, onToxicDamage = 0, toxicDamageDependOnCurHP = 0;
    std::vector<ZombiePart> onFireParts;
    engine::Ref<Flame> currentflame;
    float slowRateEffect = 1, lockTime = 0, timePushBack = 0, timeThrowUp = 0;
    ObjectRef stune_eff, eff_Trapper;

    // ================================================================ Its look (zombie_base_look.cpp)
    void InitShadow();
    virtual void ActiveShadow(bool isActive);
    virtual void InitMeshes();  // on the template, when it is loaded
    void RandomTexture();
    ObjectRef GenerateMissingMesh(ModelStatus index);
    void PrepairMesh(std::vector<ObjectRef> meshes, ModelStatus modelStt);
    virtual void GetSkinnedMeshFromChild();

    virtual bool canBeChangeTexture() const { return true; }
    virtual void SetTexture(const engine::Ref<engine::Picture>& tex, float shininess, float timeBackToNormal);
    virtual void SetNormalTex();
    bool UsingNormalTex() const { return isBackToNormalTex; }
    void SetColor(engine::Colour colour);
    void SetColor(engine::Colour colour, float timeBackToNormal);
    virtual void SetColorCloth() {}
    virtual void SetColorCloth(engine::Colour) {}
    void SetShininess(float value) { SetMatProperty(SHININESS_PROP, value); }
    void SetMatProperty(const std::string& matProp, float value);
    virtual std::string GetNameMainTex() const;
    virtual std::string GetNameBumpMap() const;
    virtual std::string GetNameNormapMap() const;
    void SetHighlightColor(const std::string& color);  // hexadecimal; empty: none

    void DissolveMesh();
    void SetDissolve(float value);  // 1: whole
    void UpdateDissolve();
    void ResetDissolve();
    virtual float TimeDissolve() const { return 0.35f; }
    float DissolveRemainTime() const { return countDissolve; }

    void ShowHeadPumpkin(bool value, bool setHasPumpkin);
    void ShowEffDeadPumpkin();
    void ShowEffDeadHeadshotNoelHat();

    engine::Ref<engine::Solids> mainMesh;
    std::vector<ObjectRef> skinnedMesh, lstMesh;
    std::vector<engine::Ref<engine::Solids>> replaceSkinMesh;  // what changes its texture and dissolves
    int maxMeshRandom = 0, randomMeshIndex = 0;
    ObjectRef shadow;
    engine::Ref<ShadowController> shadowController;
    engine::Ref<engine::Visual> shadowRenderer;
    bool hideShadow = false, isInitPumpkin = false, hasPumpkin = false, isDissolve = false;
    std::function<void(ZombieBase&)> backToNormalTexHandler;

    // ---- Nothing calls or reads these today. They complete what can be asked of an enemy.
    bool shouldUpdateMoveType = false, shouldUpdatePosStandUp = false, isCalculatedSpeed = false;
    Vec3 pushbackDir;
    static int GetStringNameId(int model);
    bool ShowBossHP() { return IsBoss(); }
    engine::Ref<engine::RigidBody> bipRig() const;
    bool isDeadHeadShot() const;
    void BeHitTechPoison(const PlayerRef& player, double dmg);
    void MoveZombieDown(float yPosition);
    virtual engine::Routine<> BossEffGold(float delay, ObjectRef anchor);
    virtual void AddCrossbowTrialScoreStep2() {}
    void OnDoneGetGiftReward(const PlayerRef& player, bool result, const ConfigGiftRewardRecord* bonus);
    void RemoveAllArrowOnPart(ZombiePart part);
    virtual void LogTotalDamage() {}
    engine::Routine<> StartMoveAgain();
    void RestoreZombieActionSpeed();
    bool IsZombieLocked() const { return beLocked; }
    void SetCastShadow(bool cast);
    virtual void InitBulletHole() {}
    void ResetMaterials() { SetNormalTex(); }
    void UpdateMaterial() {}
    static engine::Ref<ZombieBase>& zbHighlightForTutor();  // the enemy that the tutorial points at
    static bool& highlightingForNewTutor();
    static int& zombieFullHealthCounter();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;
    void OnDisable() override { _delayRagdollDisposable.Dispose(); }

    static constexpr float kSpeedInRage = 0.02f;
    static bool IsRaging();  // the player is
    static bool IsBlocked(Vec3 from, Vec3 to, engine::LayerMask layers, float radius = 0);
    static bool IsCloth(const engine::Material& material);
    bool IsHitByBrokenThor() const;
    void BeginLife(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate);
    void ResetConditions();  // what the last life may have left running
    void SetPools(double head, double limb);
    float PushFactor() const { return beingSlow ? 0.01f : 1; }
    void PrepareKillingPush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster);
    bool PrepareSpecialStatePush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster);
    void ShowBloodOnScreen();  // of a player who stands close
    void UpdateBackToNormalColor();
    void UpdateBackToNormalTex();
    void UpdateToxic();
    virtual void OnHeldNoLonger() {}  // after a freeze or a root

    std::vector<ZombiePart> _beHitPart;  // hit since its last frame
    Vec3 _pointHit, _dir, prePos;
    ShowHPType _showHpType = ShowHPType::Total;
    bool _deadbyHead = false, _instantKill = false;
    bool _cutBodyAndLeg = false, _needRebindAnimator = false, _isBossDrop = false, _playedAnimDead = false;
    bool isUsedMatFromCDN = false;
    float _delayRagdoll = -1;
    engine::Subscription _delayRagdollDisposable;
    engine::RoutineHandle IEWaitLieDown, IEStandUp;

private:
    friend class ZombieExploder;  // puts the steps of a hit together in its own way

    bool ReuseStateManager(const std::type_info& type);
    void TakeStateManager(std::shared_ptr<ZombieStateManager> manager);

    void FindBody();
    void ForgetLastLife();
    void SetupMilestoneHP();
    std::vector<std::shared_ptr<WeakPointsV2>> WeakPointSets() const;
    void UpdateWeakPoints();

    static ZombiePart RandomPartBelowHead();
    const SpecialBullet& ModifyDamage(PartHit& hit);
    void TakeDamageOnPart(PartHit& hit, double gearDamage);
    void TakeHeadDamage(PartHit& hit);
    void TakeBodyDamage(const PartHit& hit);
    void TakeLimbDamage(const PartHit& hit, const Limb& limb);
    void WearLimb(const Limb& limb, double damage, bool mustHold);
    void TakeGearDamage(const PartHit& hit);
    void DieOfHit(const PartHit& hit);
    void DieFrozen(const PlayerRef& player);
    bool AdmitsSkill(SkillHit& hit);
    void TakeSkillDamage(SkillHit& hit);
    void DieOfSkill(const SkillHit& hit);
    void CountRaidBossDamage(double damage);
    RaidbossPlayerInfo& ShootersRaidRecord() const;
    double BoostedByMortis(const PlayerRef& player, double damage);

    void ReactAlive(Vec3 pointHit, Vec3 dir, std::vector<ZombiePart>& beHitPart);
    void ChooseDeathPush(Vec3 pointHit, Vec3 dir);
    void StartSkillEffects(const SkillHit& hit);
    void TriggerBulletCards(const PlayerRef& player, bool powerFirstBullet);
    void CheckElectricEffects();
    void FreezeBySkin(const PlayerRef& player, Vec3 pointHit);
    void ShowSkillPopup(const PlayerRef& player, DamageType damageType);
    void ShowHeadKill();
    engine::Routine<> ShotEffectDelay(ePopup ep);
    engine::Routine<> SoundHeadshotDelay();
    engine::Routine<> HeadshotEffectDelay();
    engine::Routine<> HeadShotEquipmentDelay();
    engine::Routine<> ResetShowAristocrat(float delay);

    bool CanBeDismembered() const;
    bool MayShowKillCam(const PlayerRef& player, bool gunDmg, ZombiePart part, Vec3 pointHit);
    engine::Routine<> RunKillCam(PlayerRef player, ZombiePart part, Vec3 pointHit, Vec3 pointPartHit,
                                 std::shared_ptr<std::function<void()>> cut);
    void CutAfterKillCam(const PartHit& hit, bool mayShow);
    bool CutArm(ZombiePart part, const Limb& arm, double dmg, bool hasForce);  // true when a piece has gone
    bool CutLeg(ZombiePart part, const Limb& leg, double dmg, bool nearTop, bool hasForce);
    void CutHead(double dmg, bool hasForce);
    void CutBody(const PlayerRef& player, ZombiePart part, Vec3 hitPoint, bool inTwo, bool hasForce);
    void CutBySkill(const SkillHit& hit);
    void CutBySaw(const PlayerRef& player, ZombiePart part);
    ZombiePart LostGroups();
    void ThrowPieces(const PlayerRef& player, ZombiePart parts, Vec3 dir);

    bool FallsForParasite(AnimSkill skill);
    void DeactivateWeakPoints();
    void TakeDeath(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void CountKill(ZombiePart part, Skill_Type skillType);
    void DropGear();
    void CreditRaidKill(bool gearAlone);
    engine::Routine<> DestroyedMe(float waitingTime);
    engine::Routine<> LieDownRoutine(bool isPushed);
    engine::Routine<> ExpireAristocratEff();
    float RemainingRage() const;  // of one that it slows; else 0

    void HeadForVictim(const std::string& name);
    void HeadForPlaces(const std::string& target);
    void UpdateAgent();
    void ReportStuck();
    void IfCanKeepMove();
    void UpdateFire();
    bool IsHitByHologram() const;
    void MarkPushBack();
    engine::Routine<> UnSlowAfter(float duration);
    engine::Routine<> EndSlowNotChangeMoveType(float duration);
    void RememberTextures(engine::Solids& mesh);

    double _curTotalHP = 0;
    bool _isBossType = false;
    bool isDeathReported = false;  // to the director's count of the living
    mutable ObjectRef _zombieStick;
    std::map<ZombiePart, PartRef> zbPart;

    IEnemyTarget* _targetPlayer = nullptr;
    ObjectRef targetObject;  // the target may be destroyed
    PlayerRef _lastTargetPlayer;
    Vec3 cacheCheckStuck;

    float _nextBehitTime = 0, _resetAristocratDamageTime = 5;
    bool _showAristocratDamage = false;
    engine::RoutineHandle despawnWait, _slowZombieNotChangeMoveTypeIE;
    Unlocked callback;
    Vec3 posStartZeroGravity;
    engine::Rotation rotStartZeroGravity;
    engine::Tween _smashSequence;

    Vec3 targetPosition;
    engine::Ref<ZombieBase> targetMoveToZb;
    float moveToSpeed = 1;
    bool useCollideMoving = false, collideMovingLock = false;
    bool isBraking = false;
    engine::Tween speedTween;

    std::vector<engine::Ref<engine::Picture>> customTextures, customNormalMap;
    std::map<engine::Ref<engine::Solids>, engine::Ref<engine::Picture>> defaultTexs;
    engine::Colour currentCol;
    float defaultShininess = 0, colorTimer = 0, texTimer = 0, countDissolve = 0;
    bool hasRandomTextured = false, isBackToNormalColor = true, isBackToNormalTex = true;
};

}  // namespace Orvale
