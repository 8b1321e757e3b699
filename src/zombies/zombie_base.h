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
    float value = 0;  // the share of the health that is left, from 0 to 1
    ShowHPType hpType = ShowHPType::Total;
    bool operator==(const PosShowHP&) const = default;
};

// The base of all enemies, from the plain walkers to the bosses. The object of an enemy is used again and
// again. Each of its lives runs through these calls:
//
//     Init, StartAction, hits, Dead, Despawn, DoDespawn
//
// Init and StartAction reset everything that a life changes. A hit takes its damage at once, but the flinch
// or the death follows only in the enemy's next frame. Each section below has a source file of its own.
// docs/enemies.md shows how to add a kind of enemy.
class ZombieBase : public HittableObject, public IShowDmgTarget {
    DESCRIBED(HittableObject)
public:
    using Vec3 = engine::Vec3;
    using ObjectRef = engine::Ref<engine::SceneObject>;
    using PartRef = engine::Ref<ZombiePartDetectOnHit>;

    // Besides the total health, parts of the body have health pools of their own. If a kind of enemy does not
    // use a pool, the pool holds this value, so that no hit can use it up.
    static constexpr double kEndlessHP = std::numeric_limits<double>::max();
    static constexpr float kFarAway = std::numeric_limits<float>::max();
    static constexpr float IMMORTAL_TIME = 4;  // seconds; see `immortal_Timer`
    // A hit on the head takes 1.5 times its damage from the total health.
    static constexpr float HeadShotModifer = 1.5f;
    // The Aristocrat, a gun skin, leaves glowing marks on the enemies that it hits. An enemy shows at most
    // NUM_ARISTOCRAT_EFF marks, and a boss twice as many. Nothing uses the number for weak devices (LOW).
    static constexpr int NUM_ARISTOCRAT_EFF = 3, NUM_ARISTOCRAT_EFF_LOW = 1;
    static constexpr auto SHININESS_PROP = "_Shininess";

    static bool IsInBattle();  // a battle is running or paused
    static bool IsInAction();  // a battle is running, and not paused

    ZombieBase();
    ~ZombieBase() override;

    // ================================================================ What it is (zombie_base.cpp)
    virtual ZombieModel ZOMBIE_TYPE() const = 0;
    ZombieModel GetZombieType() const { return ZOMBIE_TYPE(); }
    virtual bool IsBoss();
    virtual bool IsBossType() const { return _isBossType; }  // the last answer of IsBoss
    virtual bool CCImmune();  // whether slows, freezes, locks and pushes do nothing to this enemy
    virtual float _delayShowBoss() const { return 4; }  // seconds that CreateVisualGift waits
    bool IsRaidBoss_QZ2();                              // the boss of the daily raid, who can't be killed
    bool IsRaidbossBossWalk() const;  // whether nothing pushes this boss back: one of two in the squad raid
    bool IsFarmMode() const;          // whether this is the armoured car of a hijack
    bool IsOnAir() const;             // flies, or clings to a wall or a ceiling
    virtual bool IsFlyingZb() const;  // the kind can fly
    bool CanEffectByFlame() const;    // the enemy dances in flames; other kinds only lose health
    bool CanEffectByRoot() const;     // roots can hold the enemy
    bool isGreenBloodZombie() const;
    bool isHatched() const { return false; }          // nothing calls this function
    virtual bool CanBeShout() const { return true; }  // the cry of a shouter can make this enemy stronger
    virtual bool CanAffect() const { return Object().IsActive(); }  // guns and skills may aim at the enemy
    void SetBaseScore(float score) { baseScore = score; }

    Vec3 HeadPosition() const;
    ObjectRef ZombieStick() const;  // the place above the head from which damage numbers rise
    virtual ObjectRef GetHpObject() { return &Object(); }         // the object that the health bar belongs to
    ObjectRef GetBoneTransform(std::string_view boneName) const;  // absent if there is no such bone
    // Paths of bones, from a hand to a fingertip. A ragdoll needs them.
    virtual std::string GetLeftHandPath() const;
    virtual std::string GetRightHandPath() const;

    ZombieModel zombieModel = ZombieModel::None;  // as the template says; code asks ZOMBIE_TYPE instead
    engine::Ref<ZombieTraits> traits;             // from the template: what the enemy can suffer
    ZombieRecord* zombieConfig = nullptr;         // the row of the enemy table
    int zombieID = 0;                             // the number of that row
    int zbLevel = 1;                              // the variant of the kind
    int IDInMission = 0;                          // the row of the mission table that sends this enemy
    int uuid = 0;                                 // a new number in every life
    int zombie_WaveInBattle = 0;                  // the enemy's wave, counted from 1
    int index = 0;                                // the number of the spawn point
    int equipType = 0;                            // nothing uses this type and the next two texts
    std::string id, nameZombie;
    double biashealth = 1;                  // a factor of the mission for the enemy's health
    double armor = 0, speedRegenArmor = 0;  // the armour of a boss, and how much of it he regains in a second
    double rightAimBoss = 0;  // in spite of its name, the health of the poison that some bosses throw
    float baseScore = 0;      // nothing uses this score yet
    bool lighting = false;    // whether the present chain of lightning has struck the enemy

    ObjectRef bipTransform, headTop;  // the root bone, and the top of the head
    PartRef headPart, bodyPart, pelvis;
    PartRef SpecialPart;             // shots hit this part before any other of the body
    std::vector<PartRef> listParts;  // all parts that shots can hit
    // One shape around the whole body, for touches and ray casts. Shots look at `fastColliders` instead.
    engine::Ref<engine::Collider> colliderZb;
    engine::Ref<engine::RigidBody> rigZb;
    engine::Ref<ZombieEquipment> zombieEquipment;            // the gear of a classic enemy
    engine::Ref<ZombieEquipmentNew> zombieEquipmentNew;      // the gear of a newer kind
    engine::Ref<ZombieSbApEffControl> zombieSbApEffControl;  // the effect of fire, ice, poison and the like
    engine::Ref<Orvale::Eyes> Eyes;
    engine::Ref<ZombieSoundPalette> SoundCtrl;
    std::shared_ptr<Protector> protector;  // the armour of a boss
    // There are two generations of weak points. Parts in `weakpoints` take more damage, and this list always
    // exists. Weak points of the class WeakPointsV2 break. A kind has one set of these for several parts
    // (`weakpoint`), or a set for each part (`_weakpoints`).
    std::shared_ptr<WeakPoints> weakpoints;
    std::shared_ptr<WeakPointsV2> weakpoint;
    std::map<ZombiePart, std::shared_ptr<WeakPointsV2>> _weakpoints;

    engine::Event<> OnZombieInit, OnMissPartChange, OnSpeedChanged;  // the second one: a part is lost
    // The number is the total health that the hit took, and for OnHpDecreased the damage of the hit.
    engine::Event<ZombiePartDetectOnHit*, double> OnZombiePartHit;
    engine::Event<ZombiePart, double> OnHpDecreased;
    engine::Event<> OnZombieDie;        // the enemy dies; once in a life
    engine::Event<> OnDead;             // follows OnZombieDie, and can come again in the same life
    engine::Event<> OnZombieDestroyed;  // the body begins to dissolve
    engine::Event<> OnDespawn;          // the body has gone

    // ---- Health
    bool BigTarget() const override { return IsBossType(); }
    double OldCurTotalHP() const override { return oldCurTotalHp; }
    double TotalHP() const override { return totalHP; }
    double CurTotalHP() const override { return _curTotalHP; }
    ObjectRef ShowDmgTrans() const override { return ZombieStick(); }
    float ScaleRate() const override { return 1; }
    void SetCurTotalHP(double value);  // also reports a loss of health to the director of the battle

    // The health pools of an arm or a leg: `hp` for the whole limb, `midHp` for its upper and `belowHp` for
    // its lower piece. `oldHp` is the value of `hp` before the last change.
    struct Limb {
        ZombiePart upper, lower;
        double &hp, &oldHp, &midHp, &belowHp;

        void SetHp(double value) const {
            if (hp >= 0) oldHp = hp;
            hp = value;
        }
    };
    std::optional<Limb> LimbOf(ZombiePart piece);  // empty if the part does not belong to a limb
    std::array<Limb, 4> Limbs();

    virtual void UpdateListHpShow();  // lets the health bar show the present health
    void AddFinalBehit();             // lets the health bar show once that no health is left

    double totalHP = 0;
    double curHeadHP = kEndlessHP, curBodyHP = kEndlessHP;
    double curLArmHP = kEndlessHP, curRArmHP = kEndlessHP, curLLegHP = kEndlessHP, curRLegHP = kEndlessHP;
    double curLArmMidHP = kEndlessHP, curLArmBelowHP = kEndlessHP, curRArmMidHP = kEndlessHP,
           curRArmBelowHP = kEndlessHP;
    double curLLegMidHP = kEndlessHP, curLLegBelowHP = kEndlessHP, curRLegMidHP = kEndlessHP,
           curRLegBelowHP = kEndlessHP;
    double curHeadUpperHP = kEndlessHP, curHeadBelowHP = kEndlessHP;  // the top of the head, and the jaw
    // Hits on the chest lower `curBodySubHP`. When enough of this pool is lost, a shot can make a hole
    // through the chest, and the pool is filled up again. The gun decides how much is enough.
    double curBodySubHP = 0, maxBodySubHP = 0;
    double oldCurTotalHp = 0, oldCurHeadHp = 0, oldCurBodyHp = 0;  // before the last change
    double oldCurLArmHp = 0, oldCurRArmHp = 0, oldCurLLegHp = 0, oldCurRLegHp = 0;
    double saveOldHPBulletHit = 0;  // the total health after the last reaction to hits
    // The shares of the total health in the pool of the head and in that of each limb.
    float HeadHP_Proportion = 0.8f, BodyPartHP_Proportion = 0.4f;
    bool canLogDamage = true;           // whether a loss of health is reported to the director of the battle
    std::vector<PosShowHP> listHpShow;  // the bars that were asked for in this life
    int indexShowHPBar = 0;             // the next of these bars to show

    // ---- Only the classic kinds (`src/zombies/classic`) have a state manager, which plays their clips
    virtual void CacheStateManager() = 0;
    virtual ZombieState GetCurrentState() const;
    template <class T>
    void SetStateManager() {
        if (!ReuseStateManager(typeid(T))) TakeStateManager(std::make_shared<T>());
    }

    template <class T>
    void ChangeStateManager() {  // the same as SetStateManager
        SetStateManager<T>();
    }
    virtual bool IsBeyondFlinching() const { return false; }  // true for a burning enemy in his last rush
    virtual void Explose(bool /*despawn*/) {}                 // called when a scientist dies
    virtual void DropPoison() {}                              // a scientist drops the poison in his hand
    std::shared_ptr<ZombieStateManager> stateManager;
    std::shared_ptr<AnimationManager> animManager;

    // ================================================================ A life (zombie_base_life.cpp)
    // Prepares a life. `biasHealth` is a factor for the health, and `wave` is counted from 0. Nothing uses
    // `egg` today.
    virtual void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    void BaseInit(int zombieid, double biasHealth, ZombieEgg* egg, int wave);
    virtual void UpdateInit();  // does the next step of InitState
    // Begins the fight. Returns false while the steps of InitState are not finished. The class of the kind
    // then calls StartAction again later. `zombieRotate` is in degrees around the vertical axis, and `index`
    // is the number of the spawn point.
    virtual bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate);
    bool IsInitialized() const { return !isDespawned && initZombieState == InitState::INIT_END; }
    // Whether the body takes part in the battle, alive or dead.
    bool IsActing() const { return isStartedAction && !isDespawned; }
    bool IsLiving() const { return livingState == ZombieLivingState::ZOMBIE_LIVING; }
    ZombieLivingState GetLivingState() const { return livingState; }
    void ResetHP();        // clears the flags of the last death, and calls SetupZombieHP
    void SetupZombieHP();  // fills all pools
    void SetupPartHP();    // fills the pools of the pieces, according to those of the limbs and head
    // The health of a copy that a boss makes of herself. Empty for all other enemies.
    virtual std::optional<double> ReplicaHp() { return {}; }
    void HandlePartWhenRevive();  // gives a revived enemy his lost parts back
    virtual void SetAppearanceType(AppearanceType type) { zombieAppType = type; }
    static bool isJumpWindowAppear(AppearanceType appType);

    ZombieLivingState livingState = ZombieLivingState::ZOMBIE_DESPAWNED;
    InitState initZombieState = InitState::INIT_NONE;
    bool isStartedAction = false;
    bool willStartAction = false;  // StartAction was called too early, and has to be called again
    float immortal_Timer = 0;      // counts down from IMMORTAL_TIME, but protects from nothing
    AppearanceType zombieAppType = AppearanceType::Normal;
    AnimAppearType curAppearType = AnimAppearType::None;
    Vec3 zombieStartPos;
    float zombieRotateY = 0;  // degrees
    float timeappear = 0;     // the game's time at which this life began
    float LossyRadius = 0;    // metres; half the width of the body
    // Metres that some entrances need, as the spawn point says: how high the enemy starts, and how far and
    // how high it leaps.
    float AppearHeight = 0, AppearDistanceOfAnimationJumpAnyHeight = 0,
          AppearHeightOfAnimationJumpRunAnyHeight = 0;
    bool SkipFalldownStep0 = false;  // the enemy falls through a broken ceiling at once, without sinking in
    bool attackAfterAppear = false;  // the enemy attacks from the place of his entrance

    // ---- Questions and commands for all enemies, to which only some kinds react
    virtual void SetWayPoint(const ObjectRef&) {}
    virtual bool IsWalkingKind() const { return false; }  // whether the class is a ZombieWalkingBase
    virtual bool IsOutOfReach() const { return false; }   // hidden or curled up, so that no shot hurts it now
    virtual bool IsWarningBeforeExplode() const { return false; }
    ZombiePart GetWeakPart() const;  // the first weak point that is not broken
    virtual bool CanRevive(const ZombieNormalNew&) const { return false; }  // whether this one revives others
    virtual void Angry() { SetMoveSpeedFactor(1.5f); }
    virtual void DestroyAllStones() {}      // removes the things that this enemy throws
    int route = 0;                          // the number of the route, for kinds that fly or crawl
    engine::Ref<AttackArea> AttackAreaRef;  // the area from which a flying enemy attacks
    float fallDownHeight = 0;               // metres from which the enemy drops if he appears as a limp body

    // ================================================================ What a shot meets
    // (zombie_base_bullets.cpp)

    // Finds the parts and the gear of this enemy on the line of a shot, and appends them to `bulletHits`.
    // Each hit raises `penetrateCount`, and the shot ends when this number reaches `penetrateLimit`. A true
    // `blockRaycast` tells the caller that the shot ends at this enemy.
    virtual bool IsBulletHit(Vec3 fromPoint, Vec3 toPoint, float radius, std::vector<BulletHit>& bulletHits,
                             int penetrateLimit, bool isArmorPiercing, int& penetrateCount,
                             bool& blockRaycast);
    // A shot on its way through one enemy.
    struct BulletLine {
        Vec3 fromPoint, toPoint;
        float radius;
        std::vector<BulletHit>& bulletHits;
        bool& blockRaycast;
        int localPenetrate = 0;  // how many hits on this enemy were recorded
    };
    // These functions look for a hit, record it in `line`, and return whether there is one.
    virtual bool CheckHeadShot(BulletLine& line);
    bool CheckHeadShot(BulletLine& line, FastCollider& head);
    bool CheckBodyShot(BulletLine& line);

    virtual PartRef GetPart(ZombiePart type) const;
    PartRef GetCachePart(ZombiePart part);  // the same as GetPart, but remembers the answer
    // The part nearest to a point. With `priorityBody`, the chest wins if it is within the radius.
    PartRef GetPartNearHitPoint(Vec3 hitPoint, float radius, bool priorityBody) const;
    // The part nearest to the line from `fromPoint` through `hitPoint`, measured as an angle.
    PartRef GetPartNearHitPointByAngle(Vec3 fromPoint, Vec3 hitPoint) const;
    void RefreshFastColliders();
    virtual void ListDetectExplosion();  // fills `listDetectExplosion`
    virtual float GetRadius() const;
    Vec3 Size() const { return size == Vec3{} ? defaultSize : size; }

    // ---- Parts at which automatic aiming may aim
    virtual bool CheckAimablePart(const ZombiePartDetectOnHit& part);  // whether to aim at this part
    // Adds one part of the enemy to the list: the first of chest, head and chassis that can be aimed at.
    virtual void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders);
    // Adds several parts. Returns false if the kind has no such list; then the caller asks CheckAimablePart.
    virtual bool CheckAimableParts(std::vector<engine::Ref<FastCollider>>& colliders);
    virtual PartRef GetRandomHitPart(float percentAutoAimHitHead);  // the chance of the head is in per cent
    std::vector<ZombiePart> GetWeakpointParts() const;
    virtual std::vector<engine::Ref<FastCollider>> GetWeakPointColliers();
    virtual double GetCurArmor();
    virtual float ShownArmour() const;  // the share of the armour that the boss bar shows, from 0 to 1
    virtual PartRef OpenPart() const;   // the open weak point of a boss, or else his head

    std::vector<engine::Ref<FastCollider>> fastColliders;
    engine::Ref<FastCollider> headCollider;
    // A blast reaches the enemy if it reaches one of these places.
    std::vector<ObjectRef> listDetectExplosion;
    Vec3 size, defaultSize{1, 2, 1};  // metres; a `size` of zero stands for the default
    bool isHeadshot = false;          // whether the last shot that was tested meets the head

    // ================================================================ Damage (zombie_base_damage.cpp)
    void BeHit() override {}                // a hit without an amount of damage does nothing
    virtual void BeHit(PartHit hit);        // by bullets, blades and drones, on one part of the body
    virtual void BeHitSkill(SkillHit hit);  // by skills, blasts, fire and the bolts of blasters
    // Takes health without a flinch. Returns false if the enemy can't take the damage now. If the damage
    // kills, `skillRagdollForce` pushes the body.
    virtual bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float skillRagdollForce);
    virtual void ReduceHPBySkill(AnimSkill skill, double damage);  // from the total and from every part
    virtual bool SubTotalHP(double damage);                        // true when no health is left
    virtual bool SubHeadHP(double damage);                         // true when the head has no health left
    // For a shot at the head, which also takes total health, and for which the player may have a bonus. The
    // result is `deadByHead`, or true if this hit has killed.
    virtual bool SubHeadHP(PartHit& hit, bool deadByHead);
    // True as soon as the enemy's health is used up. `isDeadAlready` becomes true later, when the battle
    // counts his death.
    bool isDead();
    bool isExplode(ZombiePart part);  // the part has no health left

    // ---- The classes of the kinds override these functions to change a hit, or to react to it
    virtual bool CanCauseDamageOn(ZombiePart, Vec3 /*hitPos*/, double /*dmg*/) { return true; }
    // Both functions return the damage that is left, behind a protected part and behind armour.
    virtual double HandleProtectedPart(double inDmg, ZombiePart, bool /*hitByAoe*/) { return inDmg; }
    virtual double OnProtect(double damage, ZombiePart beHitPart, const SpecialBullet& specialBullet);
    // Both functions count the damage to weak points that can break.
    virtual void HandleWeakpointV2Behit(bool isGunDmg, ZombiePart hitpart, double dmg);
    virtual void HandleWeakpointV2BehitSkill(bool isGunDmg, ZombiePart hitpart, double dmg);
    virtual void ReceiveDmg(double dmg) { totalReceiveDmg += dmg; }  // before armour takes its share
    // The damage that has got through armour and gear.
    virtual void ReceiveDmgToHp(double dmg) { totalReceiveDmgToHp += dmg; }
    virtual void OnPartStruck(ZombiePartDetectOnHit&) {}  // before any damage
    // For parts other than the head, the trunk, the limbs, hats and shields.
    virtual void BehitOrtherPart(double /*damage*/, ZombiePart, DamageType) {}
    // Follows a hit that has not killed.
    virtual void OnBeHit(ZombiePart, Vec3 /*hitPos*/, double /*damage*/) {}
    virtual void BehitDone(double /*dmg*/) {}  // the last step of BeHit
    virtual void PlayHitFx(Vec3, ZombiePart) {}
    virtual void CheckBloodyBulletHole(const PlayerRef&, ZombiePartDetectOnHit*, Vec3 /*hitPoint*/) {}
    // The damage type with which a hit on this kind is counted and shown.
    virtual DamageType GetCustomDmgType(DamageType input) { return input; }
    virtual DamageType GetCustomDmgType(DamageType input, ZombiePart) { return input; }

    // The Mortis, a gun skin, can do more damage to frozen enemies. For skills, `cacheFrozen` also remembers
    // that an enemy was frozen before, until the next such damage.
    double GetMortisHitDamage(const PlayerRef& player, double damage);
    double GetMortisSkillDamage(const PlayerRef& player, double damage, Skill_Type skillType);
    void CalculatePlayerDamOnZombie(double damage);  // credits the damage to the shooter in the squad raid
    // The player's special ammunition. With `gunDmg`, it also tries its debuff on this enemy.
    const SpecialBullet& CheckSpecialBullet(const PlayerRef& player, bool gunDmg, DamageType damageType);
    // True when an energy shield has taken the whole hit.
    bool CheckDamOnEnergyShield(const SpecialBullet& specialBullet, Vec3 pointHit, double damage,
                                const PlayerRef& player);
    void SetBonusBehitDamageRate(float rate) { bonusBehitDamageRate = rate; }
    void ResetBonusBehitDamageRate() { bonusBehitDamageRate = 0; }
    double CalculateBehitDamageWithBonus(double damage) const {
        return damage * bonusBehitDamageRate + damage;
    }
    static bool CheckReward();     // whether shots at gear count for quests in this battle
    bool CheckMainPlayer() const;  // false in the squad raid if a teammate has shot this enemy last
    Vec3 LastPointHit() const { return _pointHit; }
    void ThrowZombiePartHitEvent(ZombiePartDetectOnHit* part, double damage) {
        OnZombiePartHit(part, damage);
    }

    double ReceivedDmg = 0;  // the damage of the last hit, as the player sees it
    double totalReceiveDmg = 0, totalReceiveDmgToHp = 0;
    float bonusBehitDamageRate = 0;  // 0.2 lets each shot do 20 % more damage
    int numOfDeadPart = 0;           // limbs that have no health left; the third one kills
    PlayerRef LastShotPlayer;
    IDealDamage* LastDamageDealer = nullptr;
    DamageSourceType KilledByDamageSourceType = DamageSourceType::Normal;
    bool checkEffectOnZb = false;  // whether BulletHitZombie has already followed the last hit

    // ================================================================ After a hit
    // (zombie_base_reactions.cpp)
    // Lets the enemy flinch or die, in the frame after the hits on `beHitPart`.
    virtual void BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                            std::vector<ZombiePart>& beHitPart);
    virtual void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart);  // plays the flinches
    // Whether the enemy doesn't flinch now, because the gun only lets enemies flinch from time to time.
    virtual bool IsImmuBehit();
    virtual void PlayAnimBehit(ZombiePart beHitPart, AnimSkill beHitSkill);  // plays a flinch
    // The same as PlayAnimBehit, but does nothing while the enemy is still flinching from an earlier hit.
    virtual void PlayAnimBehitNoneCutStateBehit(ZombiePart beHitPart, AnimSkill beHitSkill);
    virtual void CheckZbBehit(const ZombieBehitEvent& hit, IDealDamage* lastDamDealer);  // sets off skills
    void FireEventZbBehit(const ZombieBehitEvent& hit);
    virtual void ShowDmgInfo(const SkillHit& hit);       // shows the damage above the enemy
    static DamageType ShownTypeOf(const SkillHit& hit);  // decides how the damage number looks
    virtual void CheckShowDamageInfo(SkillHit& hit);     // corrects the damage, and can show a popup
    void AddShotEffectForSniper(ePopup ep);              // shows the popup, but only for a sniper rifle
    bool showAristocratDamage() const { return _showAristocratDamage; }
    void SetShowAristocratDamage(bool shown);  // true keeps the popup of this skin away for some seconds
    engine::Routine<> HeadshotEffectDelay(ePopup popup, Vec3 pos, int gold);  // shows any popup after a shot

    // The effects of a hit on an enemy who has survived it: of a bullet, and of a skill.
    virtual void BulletHitZombie(const PartHit& hit);
    virtual void ApplySpecialEffect(const SkillHit& hit);
    virtual void BehitSound(Blaster* blaster);
    void ToxicEffect(const PlayerRef& player, double damage);
    // Roots hold the enemy, and explode after `delay` seconds.
    void WildLotusEffect(const PlayerRef& player, double damage, float delay);
    // Let the body of a killed enemy explode, if the player's gun skin does this.
    void DecimatorEffect();
    void VirusEffect();

    static void ShowPopup(DamageType damageType);
    static void ShowPopup(ePopup popup, Vec3 pos, int gold);
    // Waits for the end of the frame, and of a film that shows a sniper's last shot. The result is false if
    // the fight does not go on afterwards.
    static engine::Routine<bool> AfterTheShot();

    int behitCount = 0;  // frames with hits since the current step of its script began

    // ================================================================ Limbs (zombie_base_limbs.cpp)
    // What a gun does to parts of a body, as `dismembermentType` in its table says. With CutAndExplode, limbs
    // are cut off and the trunk bursts. With Fire, a killed enemy loses a piece of a limb.
    enum class Cut { Nothing, Cut, CutAndExplode, Explode, Fire };
    static Cut CutOf(const PlayerRef& player);
    // Cuts off a piece if the hit has used up its health. With `useCutWhenDropBody`, a dead body is cut in
    // two at the waist, where it would burst otherwise.
    void PartTakeDamage(const PlayerRef& player, DamageType damageType, ZombiePart part, double dmg,
                        Vec3 hitPoint, bool useCutWhenDropBody);
    void PartTakeDamageByFire(double dmg);
    // Lets a part of a killed enemy burst, or cuts the body in two.
    void CheckExplodeBody(const PlayerRef& player, bool gunDmg, DamageType damageType, Vec3 pointHit,
                          bool useCutWhenDropBody);
    // A whole limb or the head bursts. With `hasSpawnPart`, a piece of it flies off.
    void ExplodePartGroup(ZombiePartDetectOnHit& handler, Vec3 hitPoint, bool hasSpawnPart);
    void ExplodeAllPartAfterDead();
    void DismemberPart(ZombiePart part, const HowToCut& how);
    // Makes a hole through the enemy's chest.
    void DecalProjector(const PlayerRef& player, ZombiePart part, Vec3 hitPoint);
    void RemoveHoleCap();                    // closes all such holes
    bool PartCanDismember(ZombiePart part);  // the model has a cut at this part
    bool CanUseDismember() const;            // the model has cuts, and this battle shows them
    bool CanZombieBeCutOff() const;          // the enemy table allows this enemy to lose parts while he lives
    bool IsLostPart(ZombiePart parts) const { return Has(misspart, parts); }  // at least one of these parts
    void CheckAddLostPart(ZombiePart parts) { misspart |= parts; }
    virtual void CallOnMissPartChange();
    bool isCrawl() const { return curLLegHP <= 0 || curRLegHP <= 0; }
    // Whether a kill-cam would show something, and whether the tables allow one for this part.
    virtual bool CanTriggerLastShot(const PlayerRef& player, ZombiePartDetectOnHit* handler);
    bool CanUseXray(const PlayerRef& player, ZombiePart part) const;
    // Starts the kill-cam. `partTakeDamageCallback` cuts the body when the film has reached the part.
    void TriggerCameraSlowMotionAtPart(const PlayerRef& player, ZombiePart zombiePart, Vec3 pointHit,
                                       Vec3 pointPartHit, std::function<void()> partTakeDamageCallback);
    // DropPart and Saw_DropPart throw loose limbs, in battles that don't cut bodies apart.
    virtual void DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir);
    virtual void Saw_DropPart(const PlayerRef& player, ZombiePart part, Vec3 dir);
    // The dead body bursts, and burns the enemies around it for a share of their health.
    void ExploseAfterDead(float damAsPercent, float radius);
    virtual void ForceDropItemAndPlayEffect(ZombiePartDetectOnHit*) {}  // called when a limb was cut off
    virtual void ForcedLostBody() {}                                    // a saw has gone through the chest
    virtual void ForcedLostLegs() {}                                    // a saw has gone through the legs
    virtual void Explode(ZombiePart) {}  // the part bursts, for example at the end of a kill-cam

    ZombiePart misspart = ZombiePart::None;  // all parts that are lost
    std::vector<engine::Ref<Dismemberment>> dismemberments;
    std::vector<engine::Ref<HoleCap>> holesCap;  // the flesh around the holes through the enemy's chest

    // ================================================================ Death (zombie_base_death.cpp)
    // Most code calls the first overload. It adds the kill to the player's combo and calls the second one,
    // which a kind overrides with its own way of dying. That override calls BaseDead, which counts the kill.
    virtual void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength);
    virtual void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void BaseDead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    virtual void DeadDone(float timeLength);  // lets the body lie for so many seconds and a little longer
    void DespawnAfter(float waitingTime);
    virtual void Despawn(bool force);                    // the body dissolves; `force` is ignored
    virtual void DoDespawn();                            // the object goes back into the pool
    void DeadImmediate(Vec3 position, ZombiePart part);  // the enemy bursts where a hit has struck him
    void DeadImmediately();                              // the enemy dies and vanishes
    void ZombieDisappear();                              // the enemy vanishes without dying
    virtual bool IsDeadExtention() { return false; }     // a further reason for which a kind counts as dead
    virtual bool isImmune() { return false; }            // whether hits do nothing now
    // Whether a shot at this spot would take no health. The crosshair shows it.
    virtual bool IsImmuneSpot(const ZombiePartDetectOnHit&, Vec3 /*toPoint*/) { return false; }
    virtual bool IsHitShield() { return false; }  // hits strike sparks instead of drawing blood
    virtual void ForcedDropItems() {}             // called when the enemy dies
    virtual void DoDead() {}                      // called when a boss's body blows up
    // Blows up a dead boss, which can win the battle.
    virtual engine::Routine<> PlayBoomEffect(float waitingTime);
    // Ends what SlowNotChangeMoveType has started.
    void StopSomeCoroutineOnDead() { _slowZombieNotChangeMoveTypeIE.Stop(); }

    // An enemy whose hat is a parasite doesn't die at first. He falls, the parasite wakes up, and he gets up.
    void ZombieWaitToLieDown(bool shouldUpdateFallPos, AnimSkill skill);
    void WaitToLieDown(float timeWaitToLieDown);  // no time in spite of its name: 0.5 adds a push to the fall
    void StopStandUpAction();                     // ends such a fall, and getting up
    virtual void LieDown() {}
    virtual void StandUp() {}

    virtual void ShowHPBar();                  // the next bar of `listHpShow`
    void OnEquipDestroy(EquipType equipType);  // shows that this gear has no health left
    void OnEquipmentDestroy();                 // credits the gear to the shooter in the squad raid
    void RemoveAllArrow();
    void CreateArrow(GunController& gun, ZombiePartDetectOnHit& part, engine::SceneObject& arrow,
                     const BulletHit& bulletHit);

    // Whether the battle has counted the enemy's death. isDead() is true earlier, as soon as his health is
    // used up.
    bool isDeadAlready = false;
    bool isDestroying = false;  // the body lies, and will dissolve
    bool isDespawned = false;   // the body has gone
    bool ForceDead = false;     // OnFrame has repeated a death that was counted, but never carried out
    // How the enemy died, which decides what becomes of the body.
    bool isDeadImmediate = false, isDeadByIceExplosion = false, deadByToxic = false, deadbyexplosion = false;
    bool dead_force_ragdoll = false;   // the killing hit throws the body far
    bool skip_ragdoll = false;         // the killing hit does not throw the body
    bool giftDropEnabled = true;       // in spite of its name, whether the kill counts for the player's combo
    bool showCommerationBuff = false;  // a gun skin adds something to the enemy's gift
    const ConfigGiftRewardRecord* bonusRewardBuff = nullptr;  // nothing reads this value
    float timeDead = 0;                                       // the game's time at which the enemy died
    float timeDestroying = 0;                                 // seconds that the dead body lies
    // Where and at which part a hit has burst the enemy.
    Vec3 posEffexplore;
    ZombiePart partDead = ZombiePart::None;
    // For a host whose parasite wakes up.
    bool isWaitingToLieDown = false;
    bool isFallDownHole = false;       // the host has fallen into a hole in the ground, and dies after all
    bool shouldUpdateFallPos = false;  // whether LieDown notes the place of the fall
    // Seconds: how long the host lies at least, and a random pause before he gets up.
    float timeWaitToStandUp = 0, randomTimeStandUp = 0;

    // ================================================================ Falling (zombie_base_ragdoll.cpp)
    virtual RagdollBoneType GetRagDollBoneType() const { return RagdollBoneType::HumanBone; }
    // A body that falls limply is a ragdoll. The first overload of ApplyRagdoll lets the enemy fall, with the
    // push in `myRagdollEff`. It ignores `reuseRagdoll`. The second one only prepares the push, for a skill
    // that has killed.
    virtual bool CheckRagdoll() { return !isSpecicalState(); }  // nothing calls this function
    virtual void ApplyRagdoll(RagdollBoneType boneType, bool despawn, bool reuseRagdoll);

    virtual void ApplyRagdoll(const PlayerRef& player, Vec3 pointHit, Vec3 dir, bool isRagdoll,
                              Blaster* blaster);
    virtual void MakeRagdoll(Vec3 force, Vec3 pointHit);
    virtual void ApplyRagdollByGunForceInSecond(Vec3 direction, Vec3 pointHit, float duration, float force,
                                                bool reuseRagdoll);
    virtual engine::Routine<> ApplyRagdolWithDuration(RagdollBoneType boneType, float duration);
    static bool ApplyRagdollForGun(GunType guntype);  // whether such a gun can throw the dead
    bool ApplyNormalRagdoll();                        // false if the enemy is not due to fall, or has fallen
    bool IsRagdolling() const { return myRagdoll != nullptr; }
    void RemoveRagdoll(bool EnableAnim);      // also drops the push
    void RemoveRagdollWithEff(bool keepEff);  // keeps the push if `keepEff` is true; else clips play again
    void RemoveRagdollForce();                // drops the push only
    void FreezeRagdoll();
    virtual engine::Routine<> RemoveRagdollDelay(float delay);
    virtual engine::Routine<> RemoveRagdollForceDelay(float delay);
    virtual engine::Routine<> FreezeRagdollDelay(float delay);
    virtual void SetEnableAnimation(bool enabled);
    virtual void ApplySlowMotion(bool /*slowmotion*/) {}  // a kill-cam that films this enemy begins or ends

    // ---- The skill ZeroGravity lets enemies float, and then smashes them against the ground
    virtual bool StartZeroGravityEffect();
    virtual void EndZeroGravityEffect();
    void FloatingInAir(bool isFloating);  // false ends all movements of this skill; true does nothing
    // The enemy moves down and up in turn, `amountSmash` movements in all. Each takes `duration` seconds.
    // After each movement down, the callback is called. With `isInvisible`, the enemy stays where he is, and
    // only the time passes. Returns the seconds that all of this takes.
    float BeSmash(int amountSmash, float duration,
                  std::function<void(ZombieBase&, int step)> onMoveDownComplete, bool isInvisible);

    virtual void Shouted(BuffType buffType, float buffRate);  // another enemy's cry makes this one stronger
    bool CanAddAristocratEff();  // whether the enemy can carry one more mark of the Aristocrat
    void AddAristocratEff();
    virtual engine::Routine<> CreateVisualGift();  // in spite of its name, only waits

    std::shared_ptr<ZombieRagdoll> myRagdoll;         // while a classic enemy falls or lies; see IsRagdolling
    std::optional<RagdollEffect> myRagdollEff;        // the push that the next fall begins with
    RagdollState myRagdollState = RagdollState::All;  // the deaths after which the body may fall limply
    // How hard a killing skill pushes the body. 0 stands for the push of the gun, the lowest float for no
    // push.
    float skillRagdollForce = 0;
    bool isInRagdoll = false;  // the enemy lies, but lives and will get up
    bool isAffectZeroGravity = false;
    int countAristocratEff = 0;     // the marks of the Aristocrat that the enemy has now
    std::vector<BuffType> lstBuff;  // the cries that have an effect; one of each kind

    // ================================================================ Target, way and sight
    // (zombie_base_target.cpp)
    IEnemyTarget* targetPlayer() const { return targetObject ? _targetPlayer : nullptr; }
    void SetTargetPlayer(IEnemyTarget* target);
    // Both functions choose a player or his double as the target, and always return true.
    virtual bool FindTargetPlayer();
    virtual bool FindRandomTargetPlayer();
    virtual bool FindBeacon();  // makes the nearest beacon the target, but always returns false
    std::vector<PlayerRef> FindAlivePlayers();
    // An order of 0 finds the nearest player, 1 the second nearest. The result is empty outside the squad
    // raid.
    PlayerRef FindNearestTarget(int order);
    bool CheckRefreshTarget();  // looks for another target if the present one is gone or far away
    void FindAndGoToTarget();
    virtual bool IsAffectedByHologram();  // a double of the player (`hologram`) can draw this enemy
    virtual ObjectRef GetTarget();        // the object to walk to and to hit
    Vec3 GetTargetPosition() { return GetTarget()->Position(); }
    Vec3 OriginalDestination() { return GetTargetPosition(); }  // the same as GetTargetPosition
    bool IsStandingOnSameHeightWithTarget();
    virtual void UpdateDistanceToTarget();
    virtual bool IsTargetReached(bool raycast);  // the argument is ignored here
    virtual float GetAttackRange();
    virtual float RaidbossRadius() const { return 3; }  // nothing calls this function

    // Looks for a target again. Returns a place from which the enemy can attack it.
    virtual Vec3 ShuffledDestination();
    Vec3 GetRandomPos(Vec3 origin);  // a random place around `origin`, within the enemy's attack range
    void MoveNextPos();              // sends the enemy to the next place of his patrol
    void RefreshNavigationDest();    // makes the present place of the target the goal
    Vec3 GetHorizontalDir(Vec3 target) const { return (target - Position()).Flat().Normalized(); }
    // Where the enemy will be in so many seconds.
    virtual Vec3 GetExtimatePositionByTime(float /*time*/) { return Position(); }
    // Moves an enemy who has come too near to his target.
    virtual void OnNearTargetOffset(Vec3 offset) { SetPosition(Position() + offset); }
    // Both functions send an enemy who walks to a new goal.
    virtual void ChooseDestination() {}
    virtual void ChangeDestination() {}
    virtual void Teleport(Vec3) {}
    virtual void WarpOutZombie(Vec3) {}      // moves the enemy there within half a second
    virtual void PlayerPositionChanged() {}  // the enemy needs another place from which to attack

    virtual engine::Ref<engine::Animator> GetAnimator() const;
    virtual engine::Ref<engine::NavigationAgent> GetNavMeshAgent() const;
    virtual void SetApplyRootMotion(bool value);  // whether the clips move the enemy through the scene
    virtual void SetAgentPriority(int) {}
    virtual void SetAgentQuality(engine::Avoidance) {}

    // ---- A battle would never end if an enemy got stuck out of sight, so the game removes such an enemy
    virtual float timeCheckStuck() const { return 10; }  // seconds between two checks
    virtual void UpdateCheckStuck();
    virtual void DoCheckStuck();
    virtual bool CheckStuck();  // whether the enemy is out of sight, and hasn't moved since the last check
    virtual bool CheckStuckPosition();  // only asks whether the enemy hasn't moved
    void DoStuck();                     // removes the enemy
    bool IsSafeForTooLong();            // nothing could have hurt the enemy for a minute

    // Whether something hides the enemy's head from an eye at this place.
    virtual bool isBehindWall(Vec3 eyePos);
    bool isBehindWall(const engine::SceneObject& eye);
    bool isBehindWallExtent(Vec3 eyePos);  // the whole head is hidden, not only its centre
    // For automatic fire and the bot. Until the enemy has been in clear view once, nothing may stand within
    // `radius` metres of the line of sight.
    bool isBehindWallAutoplay(float radius, Vec3 eyePos);
    bool isBehindWallAutoplay(float radius, const engine::SceneObject& eye);
    bool isExposed();                       // whether the player has had a clear view of the enemy
    virtual bool IsSaw() { return false; }  // whether the player sees the enemy, and nothing about a saw

    void RotateTowards(Vec3 direction, float speed, float minAngle);  // does nothing below `minAngle` degrees
    // Carries the enemy round `centre`, and returns his place.
    virtual Vec3 RotateAround(Vec3 centre, Vec3 axis, float angle);
    virtual void LookAtTarget();

    enum class CheckStuckState { Checking, Done };
    CheckStuckState checkStuckState = CheckStuckState::Checking;
    float counterCheckStuck = 10;          // seconds until the next check
    float secondsSafe = 0;                 // seconds without a break in which nothing could hurt the enemy
    float curDistanceToTarget = kFarAway;  // metres along the ground
    // If developers let the game run faster than this, UpdateAgent corrects the way of the enemy.
    float timeScaleToUpdateAgent = 2;
    bool CacheApplyRootMotion = false;
    bool isbehindwall = true, onceExposed = false;  // the last answers of isBehindWall and isExposed
    float exposureDuration = 0;                     // nothing reads this value
    // How much the bot wants to shoot this enemy, and the reasons that add up to it.
    float shouldAttackPoint = 0, pointDistance = 0, pointAimDistance = 0, pointWeakening = 0, pointAttack = 0;
    float pointReachTime = 0, pointRotationTime = 0, pointCurrentTarget = 0;

    // ================================================================ Its script (zombie_base_script.cpp)
    // The text lists rows of ConfigZombieBehavior, for example "12;13". "0" stands for no script.
    virtual void SetAction(const std::string& strAction);
    void ApplyNextBehavior();
    void UpdateChangeBehavior();  // goes on to the next behaviour when a trigger fires
    virtual void HearShot();      // the player has fired, which can be a trigger
    // The parameter of a trigger, or nothing if the present behaviour has no such trigger.
    std::optional<float> GetConditionParam(TriggerBehavior condition) const;
    void EndActionEffect();  // lets the enemy escape or vanish if his script ends like this

    // The behaviours that are still to come, and the triggers that end the present one.
    std::vector<int> listActionId, curTriggerId;
    ZombieBehavior curBehavior = ZombieBehavior::None;
    const ConfigZombieBehaviorRecord* curBehaviorDetail = nullptr;
    Vec3 CurTargetPos;
    float curTargetPosRadius = 0;      // metres around `CurTargetPos` in which the enemy has arrived
    std::vector<std::string> loopPos;  // the names of the places that the enemy patrols
    engine::Ref<Victim> curVictim;     // a bystander whom the enemy attacks instead of the player
    // The game's times at which the behaviour began, and at which a patrol goes on to its next place.
    float timeStartBehavior = 0, timemovetonextpos = 0;
    int hearShotCount = 0;   // the player's shots since the present behaviour began
    bool hasEscape = false;  // the enemy has escaped or vanished at the end of his script

    // ================================================================ Attacks and speed
    // (zombie_base_actions.cpp)
    virtual void Attack(const ObjectRef& obstacleObject, ZombieModel model);
    virtual void AttackDone();   // the clip has reached the moment of the blow
    virtual void OnTargetHit();  // the blow hurts the player, or whatever else is the target
    virtual AnimAttackType GetAttackType() { return AnimAttackType::None; }
    virtual void CheckAttackSpeed();  // lets the next attack begin when `attackTimer` has run out
    virtual bool IsReadyForAttack() { return attackTimer <= 0; }
    // Milliseconds between two blows.
    float AttackSpeed() const { return attackSpdModifier * static_cast<float>(attackSpeed); }
    bool CanAttackByStick() const;
    void CheckNearTarget();  // an enemy who has come too near steps back

    // In this class, these functions play a clip of a classic enemy.
    virtual void Idle();
    virtual void Move();
    void Jump();
    void Appear(AnimAppearType type);
    void Throw();
    void Buff();
    virtual bool IsJumping() { return false; }
    virtual bool CanThrow();
    bool CanBuff() const { return curLArmHP > 0 && curRArmHP > 0 && !isCrawl(); }  // has all its limbs
    void UnlockBeHit();  // the present flinch is over, and the next one may begin
    virtual void ResetAfterPushing();
    virtual void ThrowDone() {}   // the clip has reached the moment at which the thing leaves the hand
    virtual void PowHitDone() {}  // the clip has reached the moment of a charged blow
    virtual void ChangeStateDone(float /*timeLength*/) {}  // the clip of ZombieState::ChangeState is over
    virtual void OnAnimationChanged(std::string_view /*anim*/, std::string_view /*prev*/) {}
    virtual void OnWeaponCancel() {}  // the thing to throw was destroyed in the enemy's hand
    virtual void PlayShieldAnimation(ShieldAnimation anim, float speed);
    bool Equipped(EquipmentTypeNew type) const;
    virtual int PlaySound(const std::string& name, float pitch, bool loop, float fadeDuration, float volume,
                          int priority, bool forcePlay, float delay);
    virtual void StopSound(const std::string& name, float fadeDuration);
    // A channel is the number that PlaySound returns.
    virtual void StopSound(int channel, float fadeDuration);
    void Sound(EffectID id, float addPitch = 0, float volume = 1, float delay = 0);  // once, from its place

    // `originalSpeed` is the speed of a healthy enemy, in metres a second. Skills slow an enemy down with
    // SetAnimationSpeed, which changes the pace of his clips and of his steps.
    float ClampSpeed(float speed) const;
    virtual void SetOriginalSpeed(float speed) { originalSpeed = ClampSpeed(speed); }
    virtual void SetMoveSpeed(float newSpeed);
    virtual void SetMoveSpeedFactor(float factor) { SetMoveSpeed(originalSpeed * factor); }
    virtual void SetAnimationSpeed(float animSp);  // 1 for the usual pace
    virtual void ResetAnimationSpeed();
    // Loudspeakers make enemies faster. The first two functions are for an enemy who hears one, and the third
    // is for the enemy who wears it.
    virtual void BuffMoveSpeed(float multiplier);
    virtual void StopBuffMoveSpeed();
    virtual void EquipmentBuffMoveSpeed(EquipmentTypeNew type);

    // ---- Skills can pull an enemy to a place or to another enemy
    // With `useCollision`, the enemy waits while another one stands in his way.
    void SetMoveToPosition(Vec3 point, float speed, bool useCollision);
    void SetMoveToZombie(const engine::Ref<ZombieBase>& zombie, float speed, bool useCollision);
    virtual void UpdateMoveToPosition();                               // moves the enemy on, in each frame
    void UpdateMoveToPosition(Vec3 point) { targetPosition = point; }  // changes the goal
    void StopMoveToPosition();  // calls StopMovePosition, unless the enemy is slowing down already
    void StopMovePosition();    // lets the enemy slow down until he stands
    virtual bool SafeToMoveToPosition() { return true; }  // nothing calls this function

    double damage = 0;            // the damage of one blow
    int attackSpeed = 0;          // in spite of its name, milliseconds between two blows
    float attackSpdModifier = 1;  // a factor for that time
    float attackTimer = 0;        // seconds until the next blow may come
    // Seconds since the last attack, counted down from 1. Only the bot reads them: it prefers to shoot at
    // enemies who have just attacked.
    float attackCooldown = 0;
    bool hasAttackPlayer = false;      // a blow is under way
    bool rushAttack = false;           // the enemy charges at the player
    bool stopbyobstacle = false;       // a fence or the like stops the enemy
    bool isAnimPause = false;          // the clips stand still; nothing stops them today
    engine::Ref<ObstacleBase> curObs;  // the fence or the like that the enemy hits instead of the player
    float originalSpeed = 0, moveSpeed = 0;  // metres a second: usually, and now
    // Factors for the speed: another enemy's help raises the first, and skills of the player lower the
    // second.
    float moveSpeedBuff = 1, animSpeed = 1;
    float minAnimSpeed = 0, maxAnimSpeed = 0;  // the lowest and the highest speed that his clips can show
    bool IsMoveToPosition = false;             // a skill pulls the enemy

    // ================================================================ Conditions (zombie_base_status.cpp)
    // For the first overload, `damage` is that of the shot, and the fire takes a share of it several times a
    // second. For the second one, it is what the fire takes each time. `duration` is in seconds, and
    // `useDefaultEffect` shows flames on the enemy.
    void SetZombieOnFire(const PlayerRef& player, double damage, ZombiePart part);
    void SetZombieOnFire(const PlayerRef& player, double damage, float duration, bool useDefaultEffect,
                         ZombiePart part);
    void StopOnFire();
    // Each time that fire does damage, HandleFireDamage takes the health, and BeFire shows the number.
    virtual void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts);
    virtual void BeFire();
    // Poisons the enemy. The poison does damage about twice a second: each time `damage`, or, if
    // `sharePerSecond` is above 0, a share of the present health.
    void CrystalToxicEffect(const PlayerRef& player, double damage, float duration, double sharePerSecond);
    virtual void BeToxic();  // the poison does damage once

    // The player's rage and some skills slow an enemy down for a while (SetSlowMotion, SlowZombie). Others
    // slow him until ForceUnSlowZombie is called. If both act at once, the first kind counts, and the second
    // kind acts again when the first one ends. A rate of 0.3 leaves 30 % of the speed.
    virtual void SetSlowMotion(float animSp);
    virtual void ResumeSlowMotion();              // in spite of its name, ends the slow motion
    void SlowZombie(float rate, float duration);  // seconds; below 0 until UnSlowZombie is called
    void UnSlowZombie();
    void ForceSlowZombie(float rate, float duration);
    void ForceUnSlowZombie();
    void SlowNotChangeMoveType(float rate, float duration);  // also the attacks; a walk stays a walk
    // Here, a rate of 0.3 takes 30 % of the speed away, and adds 30 % to the time between two blows.
    void SlowZombieActionSpeed(float rate);
    virtual void SlowDown() { SlowDown(0.3f); }
    virtual void SlowDown(float rate) { SetMoveSpeed(originalSpeed * rate); }
    virtual void StopMove();
    virtual void ResumeMove() { SetMoveSpeed(originalSpeed * slowRateEffect); }
    virtual void ObstacleDown() {}  // the obstacle in the enemy's way has fallen

    // A frozen enemy stands still. The reason is "ice" or "stun", and UnfreezeZombie only acts if it gets the
    // same reason.
    virtual void FreezeZombie(const std::string& reason, const ObjectRef& stunEffect);
    virtual void UnfreezeZombie(const std::string& reason);
    void DoFreezeSkill(const PlayerRef& player, float duration);  // with ice that does no damage
    void ResetFreezeState();                                      // ends freezes and slows
    virtual void SpawnStunEffect(ObjectRef effect);  // if there is no object, the usual stars appear
    virtual void SetupStunAnchor(engine::SceneObject& effect);
    virtual void DespawnStunEffect(const PlayerRef& player);
    void DeactiveRootEffect();  // the roots let go of the enemy

    // A locked enemy can't walk, but his clips go on.
    using Unlocked = std::function<void(ZombieBase&)>;
    virtual void LockZombie(bool useStun, const ObjectRef& stunEffect);
    virtual void LockZombieInDuration(float seconds, Unlocked callback, bool useStun,
                                      const ObjectRef& stunEffect);
    virtual void UnlockZombie();
    void CheckUnlock();

    // The versions were added for newer skills, and differ in the enemies whom they refuse to push. This
    // class only notes that an enemy is pushed. The classes of the kinds move him. For PushBack, `force` is
    // the length of the push in metres.
    virtual bool CanPushBack();
    virtual bool CanPushBackV2();
    virtual void PushBack(Vec3 dir, float force);
    virtual void PushBackV2(float force);
    virtual void PushBackV2(Vec3 dir, float force, bool isOnPlane);
    virtual void PushBackV3(Vec3 dir, float force, bool isOnPlane);
    virtual void StopPushBack();
    virtual void ThrowUp(float force);
    virtual void StopThrowUp();

    // Whether a skill holds or slows the enemy.
    bool BeingCC() const { return beingFrozen || beLocked || beingSlow || beingRoot; }
    bool IsSafeToChangeState() const;  // no skill and no tutorial holds or slows the enemy
    virtual bool isSpecicalState();    // in a movement that nothing may break off, such as an entrance
    // Within `range` of the centre, and not behind it. The lightning gun (BrokenThor) asks this.
    virtual bool InRangeBrokenThor(Vec3 forward, Vec3 center, float range);

    // Some classic enemies wear a parasite instead of a hat. It sleeps until its host has lost all his
    // health. Then it wakes up and raises him once. Until he stands again, hits do nothing to him.
    virtual bool hasParasite();
    virtual bool hasDeactivateParasite();    // the parasite still sleeps
    bool IsZombieActivatedParasite() const;  // the parasite is awake, and raises its host
    virtual bool IsZombieWearingUnActivatedParasite() { return ZombieBase::hasDeactivateParasite(); }
    // These three belong to a newer kind, the parasite that jumps onto other enemies.
    virtual bool CanParasitic() { return false; }
    virtual void StartParasitic() {}
    virtual void UpdateParasitic() {}

    bool beingFire = false, beingToxic = false, beingSlow = false, beingFrozen = false, beingRoot = false;
    bool beLocked = false, isPushBack = false, isThrowUp = false;
    bool cacheFrozen = false;         // see GetMortisSkillDamage
    bool freezebyvulcan = false;      // the Vulcan gun holds the enemy
    bool isNotLockSlowState = false;  // while ForceSlowZombie runs: `beingSlow` stays as it is
    bool useStunFx = false;           // the stars of a stun end when the lock ends
    bool isBeingShockedByStaticBowArrow = false, stabbedByStaticBowArrow = false;
    std::string freezeReason;
    PlayerRef fireSourcePlayer, toxicPlayer;
    float onFireTime = -1, onToxicTime = -1;  // seconds that fire and poison still last
    // Seconds until fire and poison do damage again.
    float onFireTakeDamageDelay = 0.2f, onToxicTakeDamageDelay = 0.2f;
    double onFireDamage = 0, onToxicDamage = 0;  // what fire and poison do each time
    double toxicDamageDependOnCurHP = 0;         // see CrystalToxicEffect
    std::vector<ZombiePart> onFireParts;
    engine::Ref<Flame> currentflame;
    float slowRateEffect = 1;                               // the rate of ForceSlowZombie
    float lockTime = 0, timePushBack = 0, timeThrowUp = 0;  // the game's times at which these conditions end
    ObjectRef stune_eff, eff_Trapper;  // the stars of a stun, and a trap that a skill has put on the enemy

    // ================================================================ Its look (zombie_base_look.cpp)
    void InitShadow();
    virtual void ActiveShadow(bool isActive);
    // Makes the models of the template when the template is loaded. The enemies made from it already have
    // them.
    virtual void InitMeshes();
    void RandomTexture();  // gives all models the texture of the look that was chosen
    ObjectRef GenerateMissingMesh(ModelStatus index);  // the model of a body that lacks some limbs
    // Notes which meshes are shown now, and their textures.
    void PrepairMesh(std::vector<ObjectRef> meshes, ModelStatus modelStt);
    virtual void GetSkinnedMeshFromChild();  // notes all meshes below the enemy, except his gear

    virtual bool canBeChangeTexture() const { return true; }
    virtual void SetTexture(const engine::Ref<engine::Picture>& tex, float shininess, float timeBackToNormal);
    virtual void SetNormalTex();
    bool UsingNormalTex() const { return isBackToNormalTex; }
    void SetColor(engine::Colour colour);
    void SetColor(engine::Colour colour, float timeBackToNormal);  // for so many seconds
    // Gives the clothes their usual colour, or another one.
    virtual void SetColorCloth() {}
    virtual void SetColorCloth(engine::Colour) {}
    void SetShininess(float value) { SetMatProperty(SHININESS_PROP, value); }
    void SetMatProperty(const std::string& matProp, float value);
    virtual std::string GetNameMainTex() const;
    virtual std::string GetNameBumpMap() const;
    virtual std::string GetNameNormapMap() const;
    void SetHighlightColor(const std::string& color);  // hexadecimal; empty for none

    void DissolveMesh();            // begins to dissolve the body, after which DoDespawn is called
    void SetDissolve(float value);  // from 1 for a whole body to 0 for nothing
    void UpdateDissolve();
    void ResetDissolve();
    virtual float TimeDissolve() const { return 0.35f; }        // seconds
    float DissolveRemainTime() const { return countDissolve; }  // seconds

    // Some enemies can wear the hat of a season, such as a pumpkin. If `value` is true, a random choice
    // decides whether the hat appears. If it is false, the hat is hidden, and `setHasPumpkin` also clears
    // `hasPumpkin`.
    void ShowHeadPumpkin(bool value, bool setHasPumpkin);
    void ShowEffDeadPumpkin();
    void ShowEffDeadHeadshotNoelHat();

    engine::Ref<engine::Solids> mainMesh;
    std::vector<ObjectRef> skinnedMesh, lstMesh;  // the meshes that are shown now, and those of all variants
    // The meshes that change their texture and dissolve.
    std::vector<engine::Ref<engine::Solids>> replaceSkinMesh;
    int maxMeshRandom = 0, randomMeshIndex = 0;  // how many variants there are, and which one was chosen
    ObjectRef shadow;
    engine::Ref<ShadowController> shadowController;
    engine::Ref<engine::Visual> shadowRenderer;
    // `isInitPumpkin`: the enemy can wear the hat of a season. `hasPumpkin`: he wears one in this life.
    bool hideShadow = false, isInitPumpkin = false, hasPumpkin = false, isDissolve = false;
    std::function<void(ZombieBase&)> backToNormalTexHandler;  // called once, when a passing texture ends

    // ---- Nothing in the game depends on the following today. It is kept so that all enemies have the same
    // functions.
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

    static constexpr float kSpeedInRage = 0.02f;  // of the usual pace, while the player rages
    static bool IsRaging();                       // the player rages, so that enemies almost stand still
    // Whether something stands between two places. The line of sight is as thick as `radius`.
    static bool IsBlocked(Vec3 from, Vec3 to, engine::LayerMask layers, float radius = 0);
    static bool IsCloth(const engine::Material& material);  // clothes have a shader of their own
    bool IsHitByBrokenThor() const;
    void BeginLife(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate);
    void ResetConditions();                   // ends fire, poison, slows, freezes and the like
    void SetPools(double head, double limb);  // 0 for a pool that no hit can use up
    float PushFactor() const { return beingSlow ? 0.01f : 1; }  // a slow body must not fly off at full speed
    // Prepares the push for the body of an enemy whom a skill has killed.
    void PrepareKillingPush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster);
    // The same for an enemy who dies in a movement that nothing may break off, where only a blaster pushes.
    // For all others, this function does nothing and returns false.
    bool PrepareSpecialStatePush(const PlayerRef& player, Vec3 pointHit, Vec3 dir, Blaster* blaster);
    void ShowBloodOnScreen();  // if the player stands close
    void UpdateBackToNormalColor();
    void UpdateBackToNormalTex();
    void UpdateToxic();
    virtual void OnHeldNoLonger() {}  // a freeze or a root has ended

    std::vector<ZombiePart> _beHitPart;          // the parts whose hits still wait for a reaction
    Vec3 _pointHit, _dir;                        // the place and the direction of the last hit
    Vec3 prePos;                                 // the place in the last frame
    ShowHPType _showHpType = ShowHPType::Total;  // the health bar that the last hit concerns
    bool _deadbyHead = false;                    // the last hit has killed by the head
    bool _instantKill = false;                   // a hit has killed whatever health was left
    bool _cutBodyAndLeg = false;                 // a saw has cut the body in two
    bool _needRebindAnimator = false;            // the body was despawned, so the next life prepares it again
    bool _isBossDrop = false, _playedAnimDead = false;  // nothing reads the first one
    bool isUsedMatFromCDN = false;  // the template's materials stay; SetNormalTex does nothing
    float _delayRagdoll = -1;       // seconds from the death to the fall, if the body has burst
    engine::Subscription _delayRagdollDisposable;
    engine::RoutineHandle IEWaitLieDown, IEStandUp;

private:
    friend class ZombieExploder;  // calls the private steps of a hit in an order of its own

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
    bool AdmitsSkill(SkillHit& hit);  // also sets `gunDmg` for weapons whose hits arrive as skills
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
    // CutArm and CutLeg return true if they have cut off a piece.
    bool CutArm(ZombiePart part, const Limb& arm, double dmg, bool hasForce);
    bool CutLeg(ZombiePart part, const Limb& leg, double dmg, bool nearTop, bool hasForce);
    void CutHead(double dmg, bool hasForce);
    void CutBody(const PlayerRef& player, ZombiePart part, Vec3 hitPoint, bool inTwo, bool hasForce);
    void CutBySkill(const SkillHit& hit);
    void CutBySaw(const PlayerRef& player, ZombiePart part);
    ZombiePart LostGroups();
    void ThrowPieces(const PlayerRef& player, ZombiePart parts, Vec3 dir);

    bool FallsForParasite(AnimSkill skill);  // see ZombieWaitToLieDown
    void DeactivateWeakPoints();
    void TakeDeath(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType);
    void CountKill(ZombiePart part, Skill_Type skillType);
    void DropGear();
    void CreditRaidKill(bool gearAlone);
    engine::Routine<> DestroyedMe(float waitingTime);
    engine::Routine<> LieDownRoutine(bool isPushed);
    engine::Routine<> ExpireAristocratEff();
    float RemainingRage() const;  // seconds that the player's rage still slows this enemy, or 0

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
    bool isDeathReported = false;  // Gameplay has taken the enemy off the list of the living
    mutable ObjectRef _zombieStick;
    std::map<ZombiePart, PartRef> zbPart;

    IEnemyTarget* _targetPlayer = nullptr;
    ObjectRef targetObject;  // the target may be destroyed
    PlayerRef _lastTargetPlayer;
    Vec3 cacheCheckStuck;

    float _nextBehitTime = 0;              // seconds since the scene was loaded; see IsImmuBehit
    float _resetAristocratDamageTime = 5;  // seconds until the popup of the Aristocrat can come again
    bool _showAristocratDamage = false;    // the popup has come, and does not come again for now
    engine::RoutineHandle despawnWait, _slowZombieNotChangeMoveTypeIE;
    Unlocked callback;
    Vec3 posStartZeroGravity;
    engine::Rotation rotStartZeroGravity;
    engine::Tween _smashSequence;

    Vec3 targetPosition;
    engine::Ref<ZombieBase> targetMoveToZb;
    float moveToSpeed = 1;
    bool useCollideMoving = false;   // the argument `useCollision` of SetMoveToPosition
    bool collideMovingLock = false;  // the enemy waits for another one in front of him
    bool isBraking = false;
    engine::Tween speedTween;

    std::vector<engine::Ref<engine::Picture>> customTextures, customNormalMap;
    std::map<engine::Ref<engine::Solids>, engine::Ref<engine::Picture>> defaultTexs;
    engine::Colour currentCol;
    float defaultShininess = 0;
    float colorTimer = 0, texTimer = 0;  // the game's times at which a passing colour or texture ends
    float countDissolve = 0;             // seconds until the body has dissolved
    bool hasRandomTextured = false, isBackToNormalColor = true, isBackToNormalTex = true;
};

}  // namespace Orvale
