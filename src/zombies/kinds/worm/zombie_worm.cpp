#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/behaviours/walking.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Random, engine::Time;

// Burrows between two points and spits from where it has come up. Hurt enough, it dives and goes to the other
// one.
class ZombieWorm final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    static constexpr double HP_Rate_Lost_Will_Hide = 0.25;

    void SetWayPoint(const ObjectRef& waypoint) override { _waypoint = waypoint; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const Vec3 forward = (GameHub::instance()->player->Position() - pos).Flat().Normalized();
        reachPos = from = OnGround(pos);
        to = _waypoint ? _waypoint->Position()
                       : GetRandomPointInFront(pos, forward, 60, static_cast<float>(Random::Range(4, 6)));
        IsMoveToTargetPoint = _isMoveFoward = true;
        if (!targetPoint) targetPoint = engine::SceneObject::Create(Name() + " target point");
        ChangeTargetPosition();
        const bool hasStarted = ZombieNormalNew::StartAction(zombieID, appType, pos, index, zombieRotate);
        StartHiding();
        _moveEffect->SetActive(true);
        return hasStarted;
    }
    void Despawn(bool force) override {
        ZombieNormalNew::Despawn(force);
        _moveEffect->SetActive(false);
    }

    // ---- Under the ground
    ObjectRef GetTarget() override {
        return IsMoveToTargetPoint ? targetPoint : ZombieNormalNew::GetTarget();
    }
    Vec3 GetDestination() override { return GetTargetPosition(); }
    float GetAttackRange() override { return IsMoveToTargetPoint ? 0.2f : ZombieNormalNew::GetAttackRange(); }
    bool IsTargetReached(bool) override { return curDistanceToTarget < GetAttackRange(); }
    void SetAgentQuality(engine::Avoidance) override {}  // it passes below the others
    void UpdateCheckStuck() override {}                  // its states do
    void OnHiding(bool hides) override {
        if (!hides) RandomNewPos();
    }
    void Dive() {
        ChangeTargetPoint();
        Sound(EffectID::blizzard_shot, Random::Range(-0.05f, 0.1f));
        StartHiding();
    }
    void PlayHideEff() { PlayGroundBurst(); }
    void StartMoveEffect() { IsMoveToTargetPoint = true; }
    void StopMoveEffect() { SoundManager::instance()->ZombieStopMove(*this); }
    void HideHPBar() { EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), true); }

    // ---- Above it
    void Surface() {
        IsMoveToTargetPoint = false;
        reachPos = Position();
        PlayAppearEff();
        Sound(EffectID::blizzard_shot);
        StartCheckHide();
    }
    void PlayAppearEff() { PlayGroundBurst(); }
    void CreateObj() {
        poison.Take(*this);
        attackType = AttackType::ThrowSlow;
    }
    void ThrowObj() {
        CreateObj();
        poison.Throw(*this);
    }
    AnimAttackType GetAttackType() override { return AnimAttackType::DogBite; }
    ObjectRef GetHpObject() override { return headTop; }
    void SetBoxCollierDefault() override {
        boxCollider->SetCentre({0, 2, 0});
        boxCollider->SetSize({1.5f, 4, 1.5f});
    }

    bool CanAffect() const override { return Object().IsActive() && colliderZb->IsEnabled(); }
    bool IsOutOfReach() const override { return !CanAffect(); }
    void BeHit(PartHit hit) override {
        if (!CanAffect()) return;
        ZombieNormalNew::BeHit(std::move(hit));
        CheckHide();
    }
    void BeHitSkill(SkillHit hit) override {
        if (!CanAffect()) return;
        ZombieNormalNew::BeHitSkill(hit);
        CheckHide();
    }
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        SetBool(DAnimParam::IsDead, true);
        StopAndDie(part, skill, strength, skillType);
    }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}

    std::string _appearEffect;
    ObjectRef _moveEffect;

private:
    void OnDestroy() override {
        if (targetPoint) targetPoint->Destroy();
        poison.DestroyAll();
        ZombieNormalNew::OnDestroy();
    }
    static Vec3 OnGround(Vec3 point) {
        return engine::Navigation::Nearest(point, 2.5f, {{}, engine::AreaMask::Named("Humanoid")})
            .value_or(point);
    }
    static Vec3 GetRandomPointInFront(Vec3 origin, Vec3 forward, float angle, float distance) {
        return OnGround(origin + engine::Rotation::Euler(0, Random::Range(-angle / 2, angle / 2), 0) *
                                     forward * distance);
    }
    // Not to where the ground is cut off from its goal.
    void RandomNewPos() {
        const auto aside = static_cast<float>(Random::Range(-4, 4));
        const auto ahead = static_cast<float>(Random::Range(-2, 2));
        const auto way = engine::Navigation::Path(
            reachPos, reachPos + Object().Forward() * ahead + Object().Right() * aside);
        if (way) NewAgent->Warp(way.corners.back());
    }
    void ChangeTargetPosition() { targetPoint->SetPosition(_isMoveFoward ? to : from); }
    void ChangeTargetPoint() {
        _isMoveFoward = !_isMoveFoward;
        ChangeTargetPosition();
    }
    void PlayGroundBurst() { EffectPoolManager::instance()->SpawnEffAt(_appearEffect, Position()); }

    void StartCheckHide() {
        checkHide = true;
        hpRateAtAppear = CurTotalHP() / totalHP;
        colliderZb->SetEnabled(true);
    }
    void StartHiding() {
        checkHide = false;
        colliderZb->SetEnabled(false);
    }
    void CheckHide() {
        if (!checkHide || isDead() || hpRateAtAppear - CurTotalHP() / totalHP <= HP_Rate_Lost_Will_Hide)
            return;
        checkHide = false;
        SetTrigger(DAnimParam::BehitTrigger);
    }

    ThrownRing poison;
    ObjectRef _waypoint, targetPoint;
    Vec3 from, to, reachPos;  // its two points, and the one at which it has come up last
    bool IsMoveToTargetPoint = false, _isMoveFoward = true, checkHide = false;
    double hpRateAtAppear = 1;
};
DESCRIBE(ZombieWorm, poison, _appearEffect, _moveEffect)

class OnWormAppear : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->CheckStuck();  // only remembers where it is
        zombie->Surface();
    }
    void Exit() override {
        if (zombie->CanAffect()) zombie->DoCheckStuck();
    }
};
DESCRIBE(OnWormAppear)

class OnWormAttack : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        if (!moment.ComesNow(progress > 0.09f)) return;
        zombie->ThrowObj();
        zombie->Sound(EffectID::wormAttack);
    }
};
DESCRIBE(OnWormAttack)

class OnWormHide : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Dive(); }
    void Frame(float progress) override {
        if (!moment.ComesNow(progress > 0.35f)) return;
        zombie->PlayHideEff();
        zombie->HideHPBar();
    }
    void Exit() override { zombie->HideHPBar(); }
};
DESCRIBE(OnWormHide)

// Beside OnMove, which takes it along and makes its sound.
class OnWormMoveEffect : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        timeEndMove = Time::Now() + HideTime;
        zombie->StartMoveEffect();
        zombie->SetBool(DAnimParam::ReadyForAppear, false);
        counter = 10;
    }
    void Frame(float) override {
        if (moment.ComesNow(zombie->IsTargetReached(false))) zombie->StopMoveEffect();
        if (Time::Now() > timeEndMove) zombie->SetBool(DAnimParam::ReadyForAppear, true);
        if (IsFading() || (counter -= Time::Delta()) > 0) return;
        counter = Time::Scale() >= 2 ? 3 : 1;
        zombie->DoCheckStuck();
    }

    float HideTime = 3, timeEndMove = 0, counter = 0;
};
DESCRIBE(OnWormMoveEffect, HideTime)

}  // namespace Orvale
