#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "zombies/bosses/boss_frame.h"
#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

class GunController;

// One of the two stones that a Ripper boss carries. The player can shoot a stone off until the boss
// throws it.
struct StoneControl {
    DESCRIBED_RECORD()

    void Init(double health);
    engine::Vec3 Detach();  // hides the carried stone, and returns where it was
    void Shot();            // throws the stone
    bool IsDead() const { return hp <= 0; }
    engine::Ref<ZombiePartDetectOnHit> Part() const { return gameObject->Get<ZombiePartDetectOnHit>(); }

    // The carried stone is `gameObject`, with its picture `view` and the effect `trailFx`. `flyingStone` is a
    // copy that appears only when he throws the stone, and `explosionFx` shows that it has been shot off.
    engine::Ref<engine::SceneObject> gameObject, trailFx, view, flyingStone, explosionFx;
    double hp = 0;  // 0 if the stone has been shot off or thrown
    bool isStoneFlying = false;
    engine::Vec3 rotateAxis;  // the flying stone spins around this axis
};

// The common base of the Great Ripper (ZombieRipperBoss) and the Vine Ripper (ZombieRipperBoss2023). All
// their health is in their eyes, which fire beams in volleys. Before an eye fires, it charges for some
// seconds. If the player does enough damage to it in this time, the eye is put out and doesn't fire in this
// volley.
//
// Such a boss walks up to the player, wanders to and fro in front of him, and stops for each volley.
//
// The eyes and volleys are in many_eyed_ripper_eyes.cpp, the stones and hits in many_eyed_ripper_hits.cpp.
class ManyEyedRipper : public ZombieRipperBase {
    DESCRIBED(ZombieRipperBase)
public:
    // The times of a volley, in seconds; see PrepareVolley.
    static constexpr float LaserChargeTime = 12;  // from a volley's start to its first beam, if all eyes live
    static constexpr float ChargeInterval = 2;    // the time from one eye's charging to the next one's
    static constexpr float FireInterval = 1;      // the time from one beam to the next
    static constexpr float AnimEndChargeTime = 0.5f;  // for each of the clips before and after charging
    static constexpr float WanderMinRange = 15;       // metres; nearer to the player he wanders
    static constexpr float IntervalTimeForAtk = 5;    // seconds from one volley to the next
    using ColliderRef = engine::Ref<FastCollider>;

    float AGENT_HEIGHT() const override { return 6.5f; }
    float AGENT_RADIUS() const override { return 2.5f; }
    int AGENT_PRIORITY() const override { return 50; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    bool IsReadyForAttack() override { return true; }
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    // He also dies when his last eye is dead.
    bool IsDeadExtention() override { return !eyes.empty() && GetAliveEyes() == 0; }
    PartRef OpenPart() const override;
    // Whether he has this eye at this level.
    virtual bool HasEye(HitType, int /*bossLevel*/) const { return true; }
    // For pictures of him, as in the bestiary: `figure` is a copy of his model.
    void HideLackingEyes(engine::SceneObject& figure, int bossLevel) const;

    // ---- Hits
    // Despite its name, this also does the damage if the part is a stone. It then returns false, because the
    // boss himself isn't hurt.
    bool CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) override;
    bool IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3 toPoint) override;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) override;
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}  // the function Flinch does this instead
    void Despawn(bool force) override;

    // ---- What guns may aim at: first the living eyes, then the stones
    struct Aimed {
        PartRef part;
        Vec3 point;
    };
    using ZombieRipperBase::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    bool CheckAimableParts(std::vector<ColliderRef>& colliders) override;
    PartRef GetRandomHitPart(float percentAutoAimHitHead) override;
    // The eye or stone that is nearest to the line on which the gun points.
    std::optional<Aimed> GetGunHitInfo(const GunController& gun) const;
    // The eye or stone that is nearest to `point`, if it is less than `distCheck` metres away.
    std::optional<Aimed> GetGunHitInfo(Vec3 point, float distCheck) const;
    // The first eye or stone that a shot from `point` in this direction meets.
    std::optional<Aimed> GetGunHitInfo(Vec3 point, Vec3 direction) const;

    // ---- Called by events in their clips
    void PlayLeftFootSound() override { PlaySound(leftFootSound); }
    void PlayRightFootSound() override { PlaySound(rightFootSound); }
    void ShowDeadFX();
    void ShotFirstStone();
    void ShotSecondStone() { ShotStone(ZombiePart::Stone); }
    void TriggerWander() { Trigger(ZombieState::Howl); }  // Ripper bosses wander in the state Howl
    void ResetEyeBlendType() { eyeBlendType = -1; }       // no eye has fired in this volley yet
    // The clip of this eye has reached the moment at which the beam may show.
    void SetRightEyeAnimReady() { SetEyeReady(HitType::RightEyeAttack); }
    void SetLeftEyeAnimReady() { SetEyeReady(HitType::LeftEyeAttack); }
    void SetRightUpAnimReady() { SetEyeReady(HitType::RightUpAttack); }
    void SetLeftUpAnimReady() { SetEyeReady(HitType::LeftUpAttack); }
    void SetRightDownAnimReady() { SetEyeReady(HitType::RightDownAttack); }
    void SetLeftDownAnimReady() { SetEyeReady(HitType::LeftDownAttack); }
    void SetAllReady();

protected:
    // One eye and its beam. In a volley each eye knows the one that fires before it (`prev`) and the one that
    // fires after it (`next`).
    class EyeControl {
    public:
        EyeControl(ManyEyedRipper& zombie, RipperLaser& laser, const ObjectRef& eye, HitType hitType);
        void Init(double hp);
        void Hide();  // for an eye that this boss lacks at his level
        // Prepares a shot. The eye fires after `firingDelay` seconds and begins to charge after
        // `chargingTimer` seconds. Without `triggerAnim` it fires together with the others, in one clip.
        void Setup(float firingDelay, float chargingTimer, bool triggerAnim);
        void Update(float step);
        void LateUpdate();
        // Does the damage and returns true if this puts out an eye that has not fired yet. `behittable` says
        // whether the eye can be put out now. `dealt` becomes the health that it has lost, and `hpObj` the
        // eye's object if it still needs a health bar.
        bool BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj);
        void StopCharging();
        void StopFiring();
        void Unlink();  // takes the eye out of the order of the volley
        void HideDeathFx() { deathFx->SetActive(false); }

        bool IsDead() const { return hp <= 0; }
        bool isThere = true;  // false for an eye that he doesn't have at his level
        // Whether the eye is neither dead nor put out.
        bool IsUsable() const { return !IsDead() && !Laser.IsEyeHit; }
        bool IsActive() const { return FiringDelay > 0 || firingTimer > 0; }  // still has to fire, or fires

        const HitType hitType;
        RipperLaser& Laser;
        ObjectRef gameObject;
        ColliderRef collider;
        PartRef Part;
        EyeControl *prev = nullptr, *next = nullptr;
        float FiringDelay = 0;           // seconds until it fires
        float firingTimer = 0;           // seconds that its beam still lasts
        bool isFiringAnimReady = false;  // the eye's clip allows the beam to show

    private:
        void Charge();
        void Fire();
        WeakPointsV2& Weakness() const { return *zombie._weakpoints.at(Part->part); }

        ManyEyedRipper& zombie;
        ObjectRef deathFx;
        engine::Ref<engine::ParticleSystem> chargeFx;
        double hp = 0, maxHp = 1;
        double beHitHp = 0;          // how much more damage puts the eye out
        float chargingTimer = 0;     // seconds until it begins to charge
        bool triggerAnim = true;     // whether the eye fires alone, with its own clip
        bool hasDoneAction = false;  // the eye has fired in this volley, or was put out
        int audioChannel = -1;       // plays the sound of charging; -1 for none
    };

    // ---- What differs between the two bosses
    virtual bool IsFiringVolleys() const = 0;
    virtual void EndVolley();
    virtual double LaserBehitHp() const = 0;  // the damage that puts out an eye
    // A number for this eye, for animators that blend the clips of the eyes. The present ones don't read it.
    // The hit types of the eyes are 3 to 8, so the numbers go from 0 to 1.
    virtual float BlendOf(const EyeControl& eye) const { return (static_cast<float>(eye.hitType) - 3) / 5; }
    // Finds the part that a skill hits, and writes it into `hit`. False if the caller has nothing left to do,
    // because the skill hits nothing, or because this function has already shared the damage out.
    virtual bool FindTargetOf(SkillHit& hit);
    // Also does the damage if the skill hits a stone, like CanCauseDamageOn.
    virtual bool IsHurtBy(const SkillHit& hit) {
        return CanCauseDamageOn(hit.part, hit.pointHit, hit.damage);
    }
    virtual std::vector<PartRef> AimableParts() const;
    virtual ZombieState StateAfterHit() const { return ZombieState::Move; }  // follows a flinch

    // ---- A life
    void BuildUpdateInit() override;
    void InitStateMachine() override;
    void ZombieUpdate() override;
    void CheckDead() override;
    void OnLateFrame() override;
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateWander(StateMachine& machine, Phase phase);
    void StateBeHit(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    bool OnOtherIdleState() override;
    void TriggerAnimator(ZombieState state) override;
    float DistanceToPlayer() const;

    // ---- Eyes
    EyeControl* EyeOf(HitType type);  // null if he doesn't have this eye
    int CountEyes() const;            // all eyes that he has at his level, also dead ones
    int GetAliveEyes() const;         // how many eyes live
    void SetIsCharging(bool value);
    void PrepareVolley();
    void SetEyeReady(HitType type);
    void SilenceEyes();  // ends all charging and all beams
    // Does the damage of a hit to the eye. The arguments and the result are those of EyeControl::BeHit.
    bool HitEye(EyeControl& eye, double damage, bool behittable, double& dealt);
    void Flinch(float hitType);
    // The damage of one blow if so many blows hit the player together.
    double DamageOfEach(std::ptrdiff_t together) const;

    // ---- Stones and hits
    StoneControl* StoneOf(ZombiePart part);
    bool HasStone() const;
    bool HitIfStone(ZombiePart part, double dmg);  // true if the part is a stone, also one that is gone
    void SpreadOverEyes(const SkillHit& hit);
    void StartEffects(SkillHit hit);  // such as fire or ice

    std::deque<EyeControl> eyes;  // in the order of HitType
    engine::TemplateRef weakpointUI;
    float movementTime = 0;   // seconds since his last attack
    Vec3 originPos;           // the place of his entrance
    bool isCharging = false;  // an attack has begun, and the player can still stop it

private:
    void MakeEyes();
    void UpdateLasers(float step);
    bool HitStone(StoneControl& stone, double dmg);
    void ShotStone(ZombiePart part);  // throws the stone that has this part
    void UpdateStone(StoneControl& stone, float step);
    // Half of an eye's health.
    double StoneMaxHp() const { return std::max(1.0, 0.5 * totalHP / CountEyes()); }
    void DieOf(const SkillHit& hit);
    engine::TemplateRef HitFxOf(ZombiePart part) override;
    // The eye or stone that is nearest to a line or a point, if it is less than `distCheck` metres away. For
    // the place of an eye or stone, `on` returns the nearest place on the line, or the point itself.
    std::optional<Aimed> Nearest(const std::function<Vec3(Vec3)>& on, float distCheck) const;
    void ShowOnlyBarOf(ObjectRef& shown, const ObjectRef& next);

    // ---- From the template
    std::vector<StoneControl> stoneTFs;  // the part of the first one is Enviroment, of the second one Stone
    std::vector<ObjectRef> stoneFxs;
    ObjectRef deadFx;  // gore, at his death
    engine::TemplateRef deathEyeFxPrefab, chargedEyeFxPrefab, stoneBehitFx;
    Clip rageSound, wpExlosionSound, rightFootSound, leftFootSound, eyeDeadSound, bodyExplosionSound,
        stoneBehitSound, stone1OnPlayerSound, stone2OnPlayerSound;

    ObjectRef curHpEyeObj, curHpStoneObj;  // the eye and the stone whose health bars are visible, or null
    int normalAttackCount = 0;             // volleys in this life
    int eyeBlendType = -1;                 // the number of the last eye that fired in this volley, from 0
    float beHitTimer = 0;                  // seconds for which he still has to flinch
};

}  // namespace Orvale
