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

// The toad hops towards the player. A toad of level 1 stops at a distance and strikes him with its tongue. A
// toad of level 2 hops on, and bursts at his feet.
//
// Each hop has two states. First the toad crouches, while its navigation agent runs ahead to the next
// landing. Then the toad leaps to its agent.
class ZombieToadNew final : public Bounding<BurstingZombie> {
    DESCRIBED(BurstingZombie)
public:
    void InitAgent() override {
        constexpr float kFullSpeedAtOnce = 1010;  // metres a second, each second: no time to speed up
        Bounding::InitAgent();
        NewAgent->SetAcceleration(kFullSpeedAtOnce);
    }
    bool StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) override {
        const bool hasStarted = Bounding::StartAction(zombieID, appType, pos, index, zombieRotate);
        tongue->SetActive(false);
        SoundManager::instance()->ZombieBeginMove(*this, ZOMBIE_TYPE());
        return hasStarted;
    }

    float GetAttackRange() override { return Bounding::GetAttackRange() + (Bursts() ? 0 : alphaDistance); }

    // ---- Nothing calls these three
    float GetAttackRangeByCheat() { return GetAttackRange(); }
    static bool IsTerrainMap() { return GameHub::instance()->curSceneID == SceneID::Jungle1; }
    void OnPlayerReached() {
        if (Bursts() && IsSafeToChangeState()) BoomExplore();
    }

    // ---- Its hops and its attack
    // In range of the player, a toad of level 2 bursts, and a toad of level 1 stops.
    void CheckRangeAttack() override {
        if (Bursts()) {
            if (IsTargetReached(/*raycast=*/false)) BoomExplore();
        } else if (IsAgentInRange()) {
            SetAgentIsStopped(true);
            SoundManager::instance()->ZombieStopMove(*this);
        }
    }

    // Moves the toad to its place after the part `progress` of a hop from `from` to its agent.
    void OnJump(Vec3 from, float progress) {
        constexpr float kFullHeightFrom = 2;  // metres; shorter hops are lower
        constexpr float kTurns = 5;           // with 5, the toad faces its landing after a fifth of the hop
        if (isDead() || !IsLiving()) return;
        const Vec3 toLanding = NewAgent->Position() - from;
        const float partOfHeight = engine::Clamp01(toLanding.Flat().Length() / kFullHeightFrom);
        const float height = partOfHeight * curve.At(progress);
        SetPosition(from + toLanding * engine::Clamp01(progress) + Vec3::Up() * height);
        if (toLanding.Flat() != Vec3{})
            desRot = engine::Rotation::Look(
                Lerp(Object().Forward(), toLanding.Flat(), engine::Clamp01(kTurns * progress)));
        CheckRangeAttack();
    }

    // The toad bursts. The player is hurt only if he is near enough.
    void BoomExplore() {
        if (isDeadAlready) return;
        if (targetPlayer() && Distance(GetTargetPosition(), Position()) <= rangeExplore)
            targetPlayer()->BeHit(damage, ZOMBIE_TYPE(), this);
        constexpr float kRadiusOfRing = 2;  // metres, at size 1
        constexpr engine::Colour kSlime{0.55f, 0.88f, 0.23f};
        engine::Effect::Play("Prefab/Effect/ColouredBlast", Pelvis->Position())->SetTint(kSlime);
        engine::Effect::Play("Prefab/Effect/Ring", Position())
            ->SetTint(kSlime)
            .SetSize(rangeExplore / kRadiusOfRing);  // the ring shows how far the blast reaches
        livingState = ZombieLivingState::ZOMBIE_DYING;
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal, Skill_Type::None);
    }

private:
    bool Bursts() const { return zbLevel == 2; }  // the toad doesn't use its tongue

    void OnCreate() override {
        constexpr int kPooledEffects = 5;
        Bounding::OnCreate();
        if (EffectPoolManager::IsInstanceValid())
            EffectPoolManager::instance()->InitOneTime(boomExplore, kPooledEffects);
    }
    // Replaces the function of ZombieNormalNew. The toad doesn't break windows. Unlike others, it also
    // attacks a fence while it still appears.
    void OnTriggerEnter(engine::Collider& other) override {
        if (other.Object().Tag() != DDefine::FenceTag) return;
        const auto obstacle = other.Get<ObstacleBase>();
        if (obstacle && targetPlayer() && isBehindWall(GetTargetPosition())) AttackObstacle(*obstacle);
    }
    void DeadEffect() override {  // in Korea without the bloody effect
        tongue->SetActive(false);
        if (!AutoDetectCountry::IsKR()) Bounding::DeadEffect();
    }

    float alphaDistance = 3;  // metres that the tongue adds to its attack range
    float rangeExplore = 0;   // metres within which its blast hurts the player
    engine::Curve curve;      // the height of a hop in metres, by the part of the hop
    ObjectRef tongue;         // the clip of its attack shows it
};
DESCRIBE(ZombieToadNew, alphaDistance, rangeExplore, curve, tongue)

// The toad crouches while its agent runs ahead.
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
        constexpr float kSecondsOfWay = 0.4f;  // for an agent that has had no time to run ahead
        zombie->SetAgentIsStopped(true);
        if (CatchUpAgent(*zombie, startPoint, kSecondsOfWay)) zombie->CheckRangeAttack();
    }

    Vec3 startPoint;
};
DESCRIBE(OnToadReleaseAgent)

// The toad leaps to its agent.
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
