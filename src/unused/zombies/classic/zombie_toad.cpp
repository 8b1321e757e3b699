/*
 * Moves an exploder by hops whose height comes from curves, while the explorer leads it over the
 * ground. ZombieUpdate picks the motion: Leap while there is a way point, otherwise JungleJump or
 * NormalJump by scene. These share the state in hop, which Move sets up for each hop, and they
 * finish through Land. BoomExplore handles the burst at the player, and Dead adds the splash.
 */
#include <optional>

#include "effects/effect_pool_manager.h"
#include "engine/animation/curve.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/physics.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/i_enemy_target.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_exploder.h"

namespace Orvale {

// Hops after its explorer and bursts at the player. One that has a way point leaps there first, and only
// then gets an explorer.
class ZombieToad final : public ZombieExploder {
    DESCRIBED(ZombieExploder)
public:
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Toad; }
    void CacheStateManager() override { SetStateManager<ZombieToadStateManager>(); }
    void ActiveShadow(bool) override {}
    bool SafeToMoveToPosition() override { return false; }
    void SetWayPoint(const ObjectRef& t) override { curWayPoint = t; }
    // The priority asked for is ignored; a toad has 100.
    void SetAgentPriority(int) override { ZombieWalk::SetAgentPriority(100); }

    void InitNavigation() override {
        // Does nothing while a way point is set, so Leap has to clear it before calling this.
        if (!curWayPoint) ZombieExploder::InitNavigation();
    }

    bool SetNavigationMaxSpeed(float maxSpeed) override {
        if (!ZombieExploder::SetNavigationMaxSpeed(maxSpeed)) return false;
        navAgent->SetAcceleration(1010);
        return true;
    }

    // The height of a hop is its own.
    Vec3 GetFollowingPos() const override {
        const Vec3 ground = explorer->Position();
        // While moving, the hop's height is kept and just x and z follow the explorer; in other
        // states the toad takes the explorer's full position.
        return GetCurrentState() == ZombieState::Move ? Vec3{ground.x, Position().y, ground.z} : ground;
    }

    void Move() override {
        // Starts the time at zero and forgets the last landing place. If no ground is found below,
        // the toad's own height serves as the ground.
        hop = {.height = engine::Random::Range(0.5f, 1.5f),
               .lastGroundY = GroundBelow(Position(), 10).value_or(Position().y)};
        ZombieExploder::Move();
    }

    void Land() {
        stateManager->nextState = ZombieState::Landing;
        stateManager->UpdateState();
    }

    void ZombieUpdate(float deltaTime) override {
        const ZombieState state = GetCurrentState();
        // Death comes before the way point, so that a toad killed in its leap is still updated as
        // dead.
        if (state == ZombieState::Dead) return UpdateDead();
        // Returns before the code below, which relies on an explorer that a leaping toad does not
        // have yet.
        if (curWayPoint) return Leap(deltaTime);
        if (state == ZombieState::Landing || state == ZombieState::Stand) PauseNavigation();
        if (state == ZombieState::Move && !beLocked && !isAnimPause && IsLiving())
            IsTerrainMap() ? JungleJump(deltaTime) : NormalJump(deltaTime);
        ZombieExploder::ZombieUpdate(deltaTime);
    }

    void AttackObstacle(ObstacleBase& obs) override {
        ZombieExploder::AttackObstacle(obs);
        if (!stopbyobstacle) return;
        // Keeps the height and puts the rest back to its defaults, so a hop cut short by an
        // obstacle leaves no time or landing place behind.
        hop = {.height = hop.height};
        SetHeight(explorer->Position().y);
    }

    using ZombieExploder::Dead;
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        // Tested before the base call, so that a second call for the same death makes no second
        // splash.
        if (!isDeadAlready) Splash();
        ZombieExploder::Dead(part, skill, strength, skillType);
    }

    void DeadDone(float timeLength) override {
        if (livingState != ZombieLivingState::ZOMBIE_DYING) return;
        timeDestroying = timeLength;
        RemoveAfter(0);
    }

private:
    struct Hop {
        float height = 1, timeJump = 0, lastGroundY = 0;
        // Both are empty at the start of a hop: no landing place found, and no curve value to
        // compare with.
        std::optional<float> nextGroundY = {}, preCurveValue = {};
        bool jumpBlock = false;  // it stays down until the next hop
    };

    static bool IsTerrainMap() { return GameHub::instance()->curSceneID == SceneID::Jungle1; }
    bool IsWet() const override { return true; }
    void ResetLife() override { hop = {}; }
    void Splash() { EffectPoolManager::instance()->SpawnEffAt(boomExplore, Position()); }
    void SetHeight(float y) { SetPosition(Position().Flat() + Vec3::Up() * y); }

    static std::optional<float> GroundBelow(Vec3 point, float within) {
        const auto hit =
            engine::Physics::Raycast(point + Vec3::Up(), -Vec3::Up(), within, DDefine::WallLayerMask);
        return hit ? std::optional(hit->point.y) : std::nullopt;
    }

    void BlowUp() override { BoomExplore(); }

    void BoomExplore() {
        // If he couldn't die by his own hand, there is neither damage nor splash.
        if (!DieByOwnHand()) return;
        if (IsTargetInBlast()) targetPlayer()->BeHit(damage, ZombieModel::Toad, this);
        Splash();
    }

    void NormalJump(float deltaTime) {
        const float share = curve.At(hop.timeJump += deltaTime);
        SetHeight(share * hop.height + explorer->Position().y);
        // A low share also occurs as a hop begins, so half a second must have passed before it
        // counts as landing.
        if (share < 0.01f && hop.timeJump > 0.5f) Land();
    }

    // On rough ground it looks for where it will land while it falls.
    void JungleJump(float deltaTime) {
        if (hop.jumpBlock) return;
        const float share = terrainCurve.At(hop.timeJump += deltaTime);
        const float y = share * hop.height + hop.lastGroundY;
        // With height 1, last ground at 2 and a share of 0.3, y is 2.3; if the next ground is at
        // 2.4, the toad is put at 2.4 and the hop ends.
        hop.jumpBlock = hop.nextGroundY && y <= *hop.nextGroundY;
        SetHeight(hop.jumpBlock ? *hop.nextGroundY : y);
        if (hop.jumpBlock) return Land();
        // Goes on only when the curve has fallen since the last frame. On the first frame the old
        // value is empty, which compares as less than any number, so it returns.
        if (std::exchange(hop.preCurveValue, share) <= share) return;
        // A ray that finds nothing leaves the last ground found in place.
        if (const auto ground = GroundBelow(Position(), 4)) hop.nextGroundY = ground;
    }

    void Leap(float deltaTime) {
        constexpr float kLeapTime = 0.8f;
        if (beLocked || !IsLiving()) return;
        stateManager->Move();
        const Vec3 goal = curWayPoint->Position();
        // The leap takes 0.8 seconds: after 0.4 progress is 0.5, halfway to the goal, with the
        // arc's height at that point added.
        const float progress = (hop.timeJump += deltaTime) / kLeapTime;
        // The downward curve is for a goal below the start; level ground uses the upward one.
        const engine::Curve& arc = zombieStartPos.y > goal.y ? curveJumpDown : curveJumpUp;
        SetPosition(Lerp(zombieStartPos, goal, progress) + Vec3::Up() * (hop.height * arc.At(progress)));
        if (progress <= 1) return;
        // Cleared first, as InitNavigation returns without effect while a way point is set.
        curWayPoint = nullptr;
        InitNavigation();
        Land();
    }

    engine::Curve curve, terrainCurve, curveJumpDown, curveJumpUp;
    Hop hop;
};
DESCRIBE(ZombieToad, curve, terrainCurve, curveJumpDown, curveJumpUp, Land)

}  // namespace Orvale
