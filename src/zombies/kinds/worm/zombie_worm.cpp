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

// The worm lives under the ground. It comes up at one of two points and spits at the player from there. When
// it has lost enough health, it dives and burrows to the other point. Nothing hurts the worm under the
// ground.
class ZombieWorm final : public ZombieNormalNew {
    DESCRIBED(ZombieNormalNew)
public:
    // The worm dives when it has lost more than this part of its whole health since it came up.
    static constexpr double HP_Rate_Lost_Will_Hide = 0.25;

    void SetWayPoint(const ObjectRef& waypoint) override { _waypoint = waypoint; }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const Vec3 forward = (GameHub::instance()->player->Position() - pos).Flat().Normalized();
        from = OnGround(pos);
        reachPos = from;
        if (_waypoint) {
            to = _waypoint->Position();
        } else {
            constexpr float kAngle = 60;  // degrees; half of them to each side
            const auto distance = static_cast<float>(Random::Range(4, 6));
            to = GetRandomPointInFront(pos, forward, kAngle, distance);
        }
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
    float GetAttackRange() override {
        constexpr float kReachesPoint = 0.2f;  // metres
        return IsMoveToTargetPoint ? kReachesPoint : ZombieNormalNew::GetAttackRange();
    }
    bool IsTargetReached(bool) override { return curDistanceToTarget < GetAttackRange(); }
    void SetAgentQuality(engine::Avoidance) override {}  // the worm passes below others, and avoids nobody
    void UpdateCheckStuck() override {}                  // OnWormAppear and OnWormMoveEffect do this instead
    void OnHiding(bool hides) override {                 // called after a dive, before the worm burrows on
        if (!hides) RandomNewPos();
    }
    void Dive() {
        ChangeTargetPoint();
        Sound(EffectID::blizzard_shot, Random::Range(-0.05f, 0.1f));
        StartHiding();
    }
    void PlayHideEff() { PlayGroundBurst(); }               // looks the same as PlayAppearEff
    void StartMoveEffect() { IsMoveToTargetPoint = true; }  // despite its name, this starts no effect
    void StopMoveEffect() { SoundManager::instance()->ZombieStopMove(*this); }
    void HideHPBar() { EffectPoolManager::instance()->HideHPBarZB(*GetHpObject(), /*force=*/true); }

    // ---- Above the ground
    void Surface() {
        IsMoveToTargetPoint = false;
        reachPos = Position();
        PlayAppearEff();
        Sound(EffectID::blizzard_shot);
        StartCheckHide();
    }
    void PlayAppearEff() { PlayGroundBurst(); }
    void CreateObj() {  // prepares the poison that ThrowObj throws
        poison.Take(*this);
        attackType = AttackType::ThrowSlow;
    }
    void ThrowObj() {  // spits
        CreateObj();
        poison.Throw(*this);
    }
    // The mark that the worm's poison leaves on the player's screen.
    AnimAttackType GetAttackType() override { return AnimAttackType::DogBite; }
    ObjectRef GetHpObject() override { return headTop; }
    void SetBoxCollierDefault() override {
        boxCollider->SetCentre({0, 2, 0});  // metres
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

    std::string _appearEffect;  // the ground bursts, when the worm comes up and when it dives
    ObjectRef _moveEffect;      // a mound of earth that moves with the worm

private:
    void OnDestroy() override {
        if (targetPoint) targetPoint->Destroy();
        poison.DestroyAll();
        ZombieNormalNew::OnDestroy();
    }
    static Vec3 OnGround(Vec3 point) {
        constexpr float kFarthestGround = 2.5f;  // metres
        const engine::NavigationFilter walkers{{}, engine::AreaMask::Named("Humanoid")};
        return engine::Navigation::Nearest(point, kFarthestGround, walkers).value_or(point);
    }
    static Vec3 GetRandomPointInFront(Vec3 origin, Vec3 forward, float angle, float distance) {
        const engine::Rotation turn = engine::Rotation::Euler(0, Random::Range(-angle / 2, angle / 2), 0);
        return OnGround(origin + turn * forward * distance);
    }
    // Puts the worm on a random place near the one where it came up last. A path must lead there. From ground
    // that is cut off, the worm could not go on to its next point.
    void RandomNewPos() {
        const auto aside = static_cast<float>(Random::Range(-4, 4));  // metres
        const auto ahead = static_cast<float>(Random::Range(-2, 2));
        const Vec3 place = reachPos + Object().Forward() * ahead + Object().Right() * aside;
        const auto path = engine::Navigation::Path(reachPos, place);
        if (path) NewAgent->Warp(path.corners.back());
    }
    void ChangeTargetPosition() { targetPoint->SetPosition(_isMoveFoward ? to : from); }
    void ChangeTargetPoint() {
        _isMoveFoward = !_isMoveFoward;
        ChangeTargetPosition();
    }
    void PlayGroundBurst() { EffectPoolManager::instance()->SpawnEffAt(_appearEffect, Position()); }

    void StartCheckHide() {  // from now on hits count, and can make the worm dive
        checkHide = true;
        hpRateAtAppear = CurTotalHP() / totalHP;
        colliderZb->SetEnabled(true);
    }
    void StartHiding() {  // from now on nothing hurts the worm
        checkHide = false;
        colliderZb->SetEnabled(false);
    }
    // Makes the worm dive if it has lost enough health.
    void CheckHide() {
        if (!checkHide || isDead()) return;
        const double lostSinceAppear = hpRateAtAppear - CurTotalHP() / totalHP;
        if (lostSinceAppear <= HP_Rate_Lost_Will_Hide) return;
        checkHide = false;
        SetTrigger(DAnimParam::BehitTrigger);  // leads to the state in which OnWormHide calls Dive
    }

    ThrownRing poison;
    ObjectRef _waypoint;               // the mission's choice for `to`, or null
    ObjectRef targetPoint;             // an empty object at the point to which the worm burrows
    Vec3 from, to;                     // the two points at which it comes up
    Vec3 reachPos;                     // where it came up last
    bool IsMoveToTargetPoint = false;  // whether the worm burrows to targetPoint, not to the player
    bool _isMoveFoward = true;         // true if targetPoint is at `to`, false if at `from`
    bool checkHide = false;            // whether the worm is above the ground, and dives after enough damage
    double hpRateAtAppear = 1;         // the worm's health when it came up, as a part of its whole health
};
DESCRIBE(ZombieWorm, poison, _appearEffect, _moveEffect)

// The worm comes up.
class OnWormAppear : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->CheckStuck();  // the result doesn't matter; this remembers the place for the check in Exit
        zombie->Surface();
    }
    void Exit() override {
        if (zombie->CanAffect()) zombie->DoCheckStuck();
    }
};
DESCRIBE(OnWormAppear)

// The worm spits once in each clip.
class OnWormAttack : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->ResetAttackTimer(); }
    void Frame(float progress) override {
        constexpr float kSpits = 0.09f;  // a part of the clip
        if (!moment.ComesNow(progress > kSpits)) return;
        zombie->ThrowObj();
        zombie->Sound(EffectID::wormAttack);
    }
};
DESCRIBE(OnWormAttack)

// The worm dives.
class OnWormHide : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override { zombie->Dive(); }
    void Frame(float progress) override {
        constexpr float kIsUnderground = 0.35f;  // a part of the clip
        if (!moment.ComesNow(progress > kIsUnderground)) return;
        zombie->PlayHideEff();
        zombie->HideHPBar();
    }
    void Exit() override { zombie->HideHPBar(); }
};
DESCRIBE(OnWormHide)

// The worm burrows. The same state has the behaviour OnMove, which moves the worm and plays its sound. This
// one decides when the worm may come up, and checks whether it is stuck.
class OnWormMoveEffect : public ZombieStateBehaviour<ZombieWorm> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        timeEndMove = Time::Now() + HideTime;
        zombie->StartMoveEffect();
        zombie->SetBool(DAnimParam::ReadyForAppear, false);
        counter = kUntilFirstCheck;
    }
    void Frame(float) override {
        if (moment.ComesNow(zombie->IsTargetReached(/*raycast=*/false))) zombie->StopMoveEffect();
        if (Time::Now() > timeEndMove) zombie->SetBool(DAnimParam::ReadyForAppear, true);
        if (IsFading()) return;
        counter -= Time::Delta();
        if (counter > 0) return;
        const bool isFastGame = Time::Scale() >= 2;
        counter = isFastGame ? kBetweenChecksInFastGame : kBetweenChecks;
        zombie->DoCheckStuck();
    }

    // Seconds of game time.
    static constexpr float kUntilFirstCheck = 10, kBetweenChecks = 1, kBetweenChecksInFastGame = 3;

    float HideTime = 3;     // seconds for which the worm stays under the ground at least
    float timeEndMove = 0;  // the time at which HideTime has passed
    float counter = 0;      // seconds until the next check whether it is stuck
};
DESCRIBE(OnWormMoveEffect, HideTime)

}  // namespace Orvale
