#pragma once

#include <array>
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

// The Ripper boss. All of his health is in his six eyes. He comes up to the player and stays there, and fires them
// in volleys: each eye charges first, and can be put out meanwhile. Weak, he hurls the two stones that he carries.
//
// Eyes and volleys are in ripper_boss_eyes.cpp, stones and hits in ripper_boss_hits.cpp.
class ZombieRipperBoss final : public ZombieRipperBase {
    DESCRIBED(ZombieRipperBase)
public:
    static constexpr float LaserChargeTime = 12, ChargeInterval = 2, FireInterval = 1, AnimEndChargeTime = 0.5f;
    static constexpr float WanderMinRange = 15, IntervalTimeForAtk = 5;
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 10, .result = 8};
    enum class AttackType { Normal, Crit };
    using ColliderRef = engine::Ref<FastCollider>;

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperBoss; }
    float AGENT_HEIGHT() const override { return 6.5f; }
    float AGENT_RADIUS() const override { return 2.5f; }
    int AGENT_PRIORITY() const override { return 50; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    bool IsReadyForAttack() override { return true; }
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    bool IsDeadExtention() override { return !eyes.empty() && GetAliveEyes() == 0; }
    PartRef OpenPart() const override;

    // ---- Hits
    bool CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) override;
    void BeHit(PartHit hit) override;
    void BeHitSkill(SkillHit hit) override;
    void HandleFireDamage(double dmg, const std::vector<ZombiePart>& parts) override;
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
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

    // ---- Called by his clips
    void PlayLeftFootSound() override { PlaySound(leftFootSound); }
    void PlayRightFootSound() override { PlaySound(rightFootSound); }
    void ShowDeadFX();
    void ShotFirstStone();
    void ShotSecondStone() { ShotStone(ZombiePart::Stone); }
    void DoneCritAttack() { isInCritAtk = false; }
    void SetupDestPoint();
    void ResetWander() { wanderPoint.reset(); }
    void TriggerWander() { Trigger(ZombieState::Howl); }
    void ResetEyeBlendType() { eyeBlendType = -1; }
    void SetRightEyeAnimReady() { SetEyeReady(HitType::RightEyeAttack); }
    void SetLeftEyeAnimReady() { SetEyeReady(HitType::LeftEyeAttack); }
    void SetRightUpAnimReady() { SetEyeReady(HitType::RightUpAttack); }
    void SetLeftUpAnimReady() { SetEyeReady(HitType::LeftUpAttack); }
    void SetRightDownAnimReady() { SetEyeReady(HitType::RightDownAttack); }
    void SetLeftDownAnimReady() { SetEyeReady(HitType::LeftDownAttack); }
    void SetAllReady();

private:
    // One eye, with the beam that it fires. In a volley it is linked to the one that fires before it and the next.
    class EyeControl {
    public:
        EyeControl(ZombieRipperBoss& zombie, RipperLaser& laser, const ObjectRef& eye, HitType hitType);
        void Init(double hp);
        void Setup(float firingDelay, float chargingTimer, bool triggerAnim);
        void Update(float step);
        void LateUpdate();
        bool BeHit(double dmg, bool behittable, double& dealt, ObjectRef& hpObj);  // true: it was still to fire
        void StopCharging();
        void StopFiring();
        void Unlink();
        void HideDeathFx() { deathFx->SetActive(false); }

        bool IsDead() const { return hp <= 0; }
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
        void Disappear();
        WeakPointsV2& Weakness() const { return *zombie._weakpoints.at(Part->part); }

        ZombieRipperBoss& zombie;
        ObjectRef deathFx;
        engine::Ref<engine::ParticleSystem> chargeFx;
        double hp = 0, maxHp = 1;
        double beHitHp = 0;  // until its beam is put out
        float chargingTimer = 0;
        bool triggerAnim = true;  // it fires with a clip of its own
        bool hasDoneAction = false;
        int audioChannel = -1;
    };

    // ---- A life
    void BuildUpdateInit() override;
    void MakeEyes();
    void InitStateMachine() override;
    void ZombieUpdate() override;
    void OnLateFrame() override;
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateWander(StateMachine& machine, Phase phase);
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateBeHit(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void UpdateAttack(StateMachine& machine);
    bool OnOtherIdleState() override;
    bool CanAttackPlayer() override;
    void TriggerAnimator(ZombieState state) override;
    float DistanceToPlayer() const;

    // ---- Eyes
    EyeControl& EyeOf(HitType type) { return eyes[static_cast<std::size_t>(type) - 3]; }
    int GetAliveEyes() const;
    void SetIsCharging(bool value);
    void SetupForAttack();
    void UpdateLasers(float step);
    void SetEyeReady(HitType type);
    void SilenceEyes();
    void Flinch(HitType type);

    // ---- Stones and hits
    double StoneMaxHp() const { return std::max(1.0, 0.5 * totalHP / 6); }
    double LaserBehitHp() const { return std::max(1.0, 0.2 * totalHP / 6); }
    StoneControl* StoneOf(ZombiePart part);
    bool HasStone() const;
    bool HitStone(StoneControl& stone, double dmg);
    void ShotStone(ZombiePart part);
    void UpdateStone(StoneControl& stone, float step);
    void ShareAmongEyes(const SkillHit& hit);
    void StartEffects(SkillHit hit);
    void DieOf(const SkillHit& hit);
    engine::TemplateRef HitFxOf(ZombiePart part) override;
    std::optional<Aimed> Nearest(const std::function<Vec3(Vec3)>& on, float distCheck) const;
    std::vector<PartRef> AimableParts() const;
    void ShowOnlyBarOf(ObjectRef& shown, const ObjectRef& next);

    // From his template
    std::vector<StoneControl> stoneTFs;  // the part of the first is Enviroment, of the second Stone
    std::vector<ObjectRef> stoneFxs;
    ObjectRef deadFx;
    engine::TemplateRef deathEyeFxPrefab, chargedEyeFxPrefab, stoneBehitFx, weakpointUI;
    Clip rageSound, wpExlosionSound, rightFootSound, leftFootSound, eyeDeadSound, bodyExplosionSound, stoneBehitSound,
        stone1OnPlayerSound, stone2OnPlayerSound;

    std::deque<EyeControl> eyes;  // by hit type
    ObjectRef curHpEyeObj, curHpStoneObj;
    AttackType attackType = AttackType::Normal;
    int normalAttackCount = 0;
    int eyeBlendType = -1;  // shots of this volley, less one
    float movementTime = 0;  // since his last attack
    float idleBehitTimer = 0, beHitTimer = 0;
    Vec3 originPos;
    std::optional<Vec3> wanderPoint;
    bool isCharging = false, isFacingPlayer = false;
    bool hasCrit = false, isInCritAtk = false;
};

}  // namespace Orvale
