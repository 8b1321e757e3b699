#include "battle/props/obstacle_base.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/curve.h"
#include "engine/physics/collider.h"
#include "engine/render/effect.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/i_enemy_target.h"
#include "services/auto_detect_country.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/walking.h"
#include "zombies/kinds/bounding.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// Hops near and lashes out with its tongue. At level 2 it hops on, and bursts at the player's feet.
class ZombieToadNew final : public Bounding<BurstingZombie> {
    DESCRIBED(BurstingZombie)
public:
    void InitAgent() override {
        Bounding::InitAgent();
        NewAgent->SetAcceleration(1010);
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = Bounding::StartAction(zombieID, appType, pos, index, zombieRotate);
        tongue->SetActive(false);
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        return hasStarted;
    }

    float GetAttackRange() override { return Bounding::GetAttackRange() + (Bursts() ? 0 : alphaDistance); }
    float GetAttackRangeByCheat() { return GetAttackRange(); }
    static bool IsTerrainMap() { return GameHub::instance()->curSceneID == SceneID::Jungle1; }
    void OnPlayerReached() {
        if (Bursts() && IsSafeToChangeState()) BoomExplore();
    }
    void CheckRangeAttack() override {
        if (Bursts()) {
            if (IsTargetReached(false)) BoomExplore();
        } else if (IsAgentInRange()) {
            SetAgentIsStopped(true);
            SoundManager::instance()->ZombieStopMove(*this);
        }
    }

    // Short hops are low.
    void OnJump(Vec3 from, float progress) {
        if (isDead() || !IsLiving()) return;
        const Vec3 way = NewAgent->Position() - from;
        const float height = engine::Clamp01(way.Flat().Length() / 2) * curve.At(progress);
        SetPosition(from + way * engine::Clamp01(progress) + Vec3::Up() * height);
        if (way.Flat() != Vec3{})
            desRot =
                engine::Rotation::Look(Lerp(Object().Forward(), way.Flat(), engine::Clamp01(5 * progress)));
        CheckRangeAttack();
    }

    void BoomExplore() {
        if (isDeadAlready) return;
        if (targetPlayer() && Distance(GetTargetPosition(), Position()) <= rangeExplore)
            targetPlayer()->BeHit(damage, ZOMBIE_TYPE(), this);
        constexpr float kRing = 2;  // metres from its middle, at size 1
        constexpr engine::Colour kSlime{0.55f, 0.88f, 0.23f};
        engine::Effect::Play("Prefab/Effect/ColouredBlast", Pelvis->Position())->SetTint(kSlime);
        engine::Effect::Play("Prefab/Effect/Ring", Position())->SetTint(kSlime).SetSize(rangeExplore / kRing);
        livingState = ZombieLivingState::ZOMBIE_DYING;
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }

private:
    bool Bursts() const { return zbLevel == 2; }

    void OnCreate() override {
        Bounding::OnCreate();
        if (EffectPoolManager::IsInstanceValid()) EffectPoolManager::instance()->InitOneTime(boomExplore, 5);
    }
    // It breaks no windows, and a fence holds it up even while it appears.
    void OnTriggerEnter(engine::Collider& other) override {
        if (other.Object().Tag() != DDefine::FenceTag) return;
        const auto obstacle = other.Get<ObstacleBase>();
        if (obstacle && targetPlayer() && isBehindWall(GetTargetPosition())) AttackObstacle(*obstacle);
    }
    void DeadEffect() override {
        tongue->SetActive(false);
        if (!AutoDetectCountry::IsKR()) Bounding::DeadEffect();
    }

    float alphaDistance = 3;  // that its tongue adds to its reach
    float rangeExplore = 0;
    engine::Curve curve;  // the height of a hop
    ObjectRef tongue;     // its attack's clip switches it on
};
DESCRIBE(ZombieToadNew, alphaDistance, rangeExplore, curve, tongue)

// It crouches while its agent finds the next landing.
class OnToadReleaseAgent : public Walking<ZombieToadNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->AgentUpdate();
        ReleaseAgent();
        startPoint = zombie->Position();
    }
    void Frame(float) override {
        if (IsFading()) return;
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
        zombie->CheckRangeAttack();
    }
    void Exit() override {
        zombie->SetAgentIsStopped(true);
        if (CatchUpAgent(*zombie, startPoint, 0.4f)) zombie->CheckRangeAttack();
    }

    Vec3 startPoint;
};
DESCRIBE(OnToadReleaseAgent)

class OnToadJump : public ZombieStateBehaviour<ZombieToadNew> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetAgentIsStopped(true);
        from = zombie->Position();
    }
    void Frame(float progress) override { zombie->OnJump(from, progress); }
    void Exit() override { zombie->OnJump(from, 1); }

    Vec3 from;
};
DESCRIBE(OnToadJump)

}  // namespace Orvale
