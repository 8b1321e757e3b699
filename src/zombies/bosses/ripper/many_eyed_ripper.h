#pragma once

#include <deque>
#include <functional>
#include <optional>

#include "zombies/bosses/boss_frame.h"
#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

class GunController;

// One of the stones that he carries, and the copy of it that he throws.
struct StoneControl {
    DESCRIBED_RECORD()

    void Init(double health);
    engine::Vec3 Detach();  // gives where it was
    void Shot();
    bool IsDead() const { return hp <= 0; }
    engine::Ref<ZombiePartDetectOnHit> Part() const { return gameObject->Get<ZombiePartDetectOnHit>(); }

    engine::Ref<engine::SceneObject> gameObject, trailFx, view, flyingStone, explosionFx;
    double hp = 0;  // 0 also once it is thrown
    bool isStoneFlying = false;
    engine::Vec3 rotateAxis;
};

// What both Ripper bosses share: their health is in their eyes, which fire in volleys. Each charges first,
// and can be put out meanwhile. They come up to the player and stay there.
//
// Eyes and volleys are in many_eyed_ripper_eyes.cpp, stones and hits in many_eyed_ripper_hits.cpp.
class ManyEyedRipper : public ZombieRipperBase {
    DESCRIBED(ZombieRipperBase)
public:
    static constexpr float LaserChargeTime = 12, ChargeInterval = 2, FireInterval = 1,
                           AnimEndChargeTime = 0.5f;
    static constexpr float WanderMinRange = 15, IntervalTimeForAtk = 5;
    using ColliderRef = engine::Ref<FastCollider>;

    float AGENT_HEIGHT() const override { return 6.5f; }
    float AGENT_RADIUS() const override { return 2.5f; }
    int AGENT_PRIORITY() const override { return 50; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    bool IsReadyForAttack() override { return true; }
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    bool IsDeadExtention() override { return !eyes.empty() && GetAliveEyes() == 0; }
    PartRef OpenPart() const override;
    virtual bool HasEye(HitType, int /*bossLevel*/) const { return true; }
    // `figure` is a picture of him, as in the bestiary.
    void HideLackingEyes(engine::SceneObject& figure, int bossLevel) const;

    // ---- Hits
    bool CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) override;
    bool IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3 toPoint) override;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) override;
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}
    void Despawn(bool force) override;

    // ---- What guns may aim at: the living eyes and then the stones
    struct Aimed {
        PartRef part;
        Vec3 point;
    };
    using ZombieRipperBase::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    bool CheckAimableParts(std::vector<ColliderRef>& colliders) override;
    PartRef GetRandomHitPart(float percentAutoAimHitHead) override;
    std::optional<Aimed> GetGunHitInfo(const GunController& gun) const;  // the nearest to where it points
    std::optional<Aimed> GetGunHitInfo(Vec3 point, float distCheck) const;
    std::optional<Aimed> GetGunHitInfo(Vec3 point, Vec3 direction) const;  // the first that such a shot meets

    // ---- Called by their clips
    void PlayLeftFootSound() override { PlaySound(leftFootSound); }
    void PlayRightFootSound() override { PlaySound(rightFootSound); }
    void ShowDeadFX();
    void ShotFirstStone();
    void ShotSecondStone() { ShotStone(ZombiePart::Stone); }
    void TriggerWander() { Trigger(ZombieState::Howl); }
    void ResetEyeBlendType() { eyeBlendType = -1; }
    void SetRightEyeAnimReady() { SetEyeReady(HitType::RightEyeAttack); }
    void SetLeftEyeAnimReady() { SetEyeReady(HitType::LeftEyeAttack); }
    void SetRightUpAnimReady() { SetEyeReady(HitType::RightUpAttack); }
    void SetLeftUpAnimReady() { SetEyeReady(HitType::LeftUpAttack); }
    void SetRightDownAnimReady() { SetEyeReady(HitType::RightDownAttack); }
    void SetLeftDownAnimReady() { SetEyeReady(HitType::LeftDownAttack); }
    void SetAllReady();

protected:
    // One eye, with the beam that it fires. In a volley it is linked to the one that fires before it and the
    // next.
    class EyeControl {
    public:
        EyeControl(ManyEyedRipper& zombie, RipperLaser& laser, const ObjectRef& eye, HitType hitType);
        void Init(double hp);
        void Hide();  // it is none of his in this life
        void Setup(float firingDelay, float chargingTimer, bool triggerAnim);
        void Update(float step);
        void LateUpdate();
        // True when the eye was still to fire.
        bool BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj);
        void StopCharging();
        void StopFiring();
        void Unlink();
        void HideDeathFx() { deathFx->SetActive(false); }

        bool IsDead() const { return hp <= 0; }
        bool isThere = true;
        bool IsUsable() const { return !IsDead() && !Laser.IsEyeHit; }
        bool IsActive() const { return FiringDelay > 0 || firingTimer > 0; }

        const HitType hitType;
        RipperLaser& Laser;
        ObjectRef gameObject;
        ColliderRef collider;
        PartRef Part;
        EyeControl *prev = nullptr, *next = nullptr;
        float FiringDelay = 0, firingTimer = 0;
        bool isFiringAnimReady = false;

    private:
        void Charge();
        void Fire();
        WeakPointsV2& Weakness() const { return *zombie._weakpoints.at(Part->part); }

        ManyEyedRipper& zombie;
        ObjectRef deathFx;
        engine::Ref<engine::ParticleSystem> chargeFx;
        double hp = 0, maxHp = 1;
        double beHitHp = 0;  // until its beam is put out
        float chargingTimer = 0;
        bool triggerAnim = true;  // it fires with a clip of its own
        bool hasDoneAction = false;
        int audioChannel = -1;
    };

    // ---- In which they differ
    virtual bool IsFiringVolleys() const = 0;
    virtual void EndVolley();
    virtual double LaserBehitHp() const = 0;
    virtual float BlendOf(const EyeControl& eye) const { return (static_cast<float>(eye.hitType) - 3) / 5; }
    // Puts the hit where it counts. False when nothing is left to do: it met nothing, or was shared out.
    virtual bool FindTargetOf(SkillHit& hit);
    virtual bool IsHurtBy(const SkillHit& hit) {
        return CanCauseDamageOn(hit.part, hit.pointHit, hit.damage);
    }
    virtual std::vector<PartRef> AimableParts() const;
    virtual ZombieState StateAfterHit() const { return ZombieState::Move; }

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
    EyeControl* EyeOf(HitType type);
    int CountEyes() const;
    int GetAliveEyes() const;
    void SetIsCharging(bool value);
    void PrepareVolley();
    void SetEyeReady(HitType type);
    void SilenceEyes();
    bool HitEye(EyeControl& eye, double damage, bool behittable, double& dealt);
    void Flinch(float hitType);
    double DamageOfEach(std::ptrdiff_t together) const;

    // ---- Stones and hits
    StoneControl* StoneOf(ZombiePart part);
    bool HasStone() const;
    bool HitIfStone(ZombiePart part, double dmg);  // true for the part of a stone
    void SpreadOverEyes(const SkillHit& hit);
    void StartEffects(SkillHit hit);

    std::deque<EyeControl> eyes;  // by hit type
    engine::TemplateRef weakpointUI;
    float movementTime = 0;  // since the last attack
    Vec3 originPos;
    bool isCharging = false;

private:
    void MakeEyes();
    void UpdateLasers(float step);
    bool HitStone(StoneControl& stone, double dmg);
    void ShotStone(ZombiePart part);
    void UpdateStone(StoneControl& stone, float step);
    double StoneMaxHp() const { return std::max(1.0, 0.5 * totalHP / CountEyes()); }
    void DieOf(const SkillHit& hit);
    engine::TemplateRef HitFxOf(ZombiePart part) override;
    std::optional<Aimed> Nearest(const std::function<Vec3(Vec3)>& on, float distCheck) const;
    void ShowOnlyBarOf(ObjectRef& shown, const ObjectRef& next);

    // From the template
    std::vector<StoneControl> stoneTFs;  // the part of the first is Enviroment, of the second Stone
    std::vector<ObjectRef> stoneFxs;
    ObjectRef deadFx;
    engine::TemplateRef deathEyeFxPrefab, chargedEyeFxPrefab, stoneBehitFx;
    Clip rageSound, wpExlosionSound, rightFootSound, leftFootSound, eyeDeadSound, bodyExplosionSound,
        stoneBehitSound, stone1OnPlayerSound, stone2OnPlayerSound;

    ObjectRef curHpEyeObj, curHpStoneObj;
    int normalAttackCount = 0;
    int eyeBlendType = -1;  // shots of this volley, less one
    float beHitTimer = 0;
};

}  // namespace Orvale
