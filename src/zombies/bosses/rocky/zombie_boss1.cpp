#include <limits>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/abilities/grenades_controller.h"
#include "terms/d_layer.h"
#include "terms/effect_id.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/soaking_armour.h"
#include "zombies/classic/state_managers.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The boss "Rocky". He walks up to the player and strikes. On his way he throws a stone now and then. His
// armour takes the damage of each hit. When the armour is used up, he staggers back.
//
// The animation tables (docs/enemy_kinds.md) choose his states, and also decide when he throws. In the squad
// raid, where several players fight together, he can appear as well, and then changes his target from time to
// time.
//
// In his base class, `true` means that the burst of a patient (BoneCorpse) hurts him in spite of his armour.
// HoldsStill: while he is frozen, the stones that he has thrown stand still, too.
class ZombieBoss1 final : public HoldsStill<SoaksDamage<ZombieWalkingBase, true>> {
    DESCRIBED(ZombieWalkingBase)
public:
    static constexpr float MOVE_DELAY_PERIOD = 1;  // seconds that he rests after he has stopped
    static constexpr BossEnd kEnd{.blast = 3.5f, .removal = 8};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Rocky; }
    float AGENT_RADIUS() const override { return 2.5f; }
    float AGENT_HEIGHT() const override { return 3.3f; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    float RaidbossRadius() const override { return 1; }  // nothing reads this
    AnimAttackType GetAttackType() override { return cacheAttackType; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) override;
    void CacheStateManager() override { SetStateManager<ZombieBossStateManager>(); }
    bool FindTargetPlayer() override;
    void ChooseDestination() override;
    // Hits on single parts don't make him flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    void ReduceHPBySkill(AnimSkill, double) override {}  // lasting effects take no health from him
    void OnTargetHit() override;
    void ThrowDone() override;
    void DestroyAllStones() override { stones.HideAll(); }

    void SetSlowMotion(float animSp) override;
    void ResumeSlowMotion() override;

private:
    void PrepareStates() override;
    void Enter(AppearanceType) override;
    void OnFrame() override;
    void OnPhysicsStep() override;
    void OnDestroy() override { stones.DestroyAll(); }
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

    void Act(float step);
    void UpdateIdle(float step);
    void UpdateMove(float step);
    void SlideBack(float step);
    void Stagger();
    void Fall();
    void OnPlayerReached(float step);
    void CountAttack();
    bool IsInReach();              // the target is near enough for a blow
    bool IsReachOnHeightPlayer();  // the target is near, but stands too high or too low
    static bool IsSquadRaid() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }

    ThrownRing stones;
    // ThrowStone from a throw until his next blow, else None.
    AnimAttackType cacheAttackType = AnimAttackType::None;
    int currentAttackCount = 0;  // attacks until he looks for another target
    float moveDelay = 0;         // seconds until he walks on
    float deltaDrewBack = 2;     // how fast he staggers back, in metres a second; this speed falls on the way
    Vec3 drewBack;               // the direction in which he staggers back; zero if he stays where he is
    bool hasStone = false;       // whether the boss holds a stone
    bool enterCollider = false;  // whether the boss touches a fence, which stops him
};
DESCRIBE(ZombieBoss1, stones)

// ---- A life

// Ignores the wave: he always counts as an enemy of the first one.
void ZombieBoss1::Init(int zombieid, double biasHealth, ZombieEgg* egg, int /*wave*/) {
    giftDropEnabled = false;  // in spite of this name: his death doesn't count for the player's combo
    ZombieWalkingBase::Init(zombieid, biasHealth, egg, /*wave=*/0);
}

void ZombieBoss1::PrepareStates() {
    CacheStateManager();
    soaking.Fill(armor);
    BossFrame::Join(*this);
    myRagdollState = RagdollState::None;
}

void ZombieBoss1::Enter(AppearanceType) {
    stones.HideAll();
    hasStone = false;
    moveDelay = 0;
    enterCollider = false;
    Appear(IsSquadRaid() ? AnimAppearType::FallDown : AnimAppearType::None);
    InitNavigation();
    SetMoveSpeed(originalSpeed);
    BossFrame::Tread(*this);
    Sound(EffectID::ButcherHowl);
}

void ZombieBoss1::OnFrame() {
    if (!IsInitialized() || !isStartedAction) return;
    ZombieBase::OnFrame();
    FollowBetweenSteps();
    UpdateAnimation();
}

void ZombieBoss1::OnPhysicsStep() {
    const bool isPrepared = StepTowardsAction();
    if (!isPrepared) return;
    const float step = Time::PhysicsStep();
    // During the player's rage his armour doesn't grow.
    const bool isArmourHeld =
        soaking.State() == SoakingArmour::eBossState::RegenArmor && GameHub::instance()->player->IsPow();
    const bool isArmourUsedUp = !isDead() && !isArmourHeld && soaking.Update(step, speedRegenArmor);
    if (isArmourUsedUp) Stagger();
    if (stateManager) Act(step);
    ZombieBase::OnPhysicsStep();
}

// ---- His states. The animation tables change them, and this code does what belongs to the present one.

void ZombieBoss1::Act(float step) {
    using enum ZombieState;
    if (isDead()) stateManager->currentState = Dead;
    // While a skill holds him in its place, he can't walk, attack or throw.
    const bool mayStayInState = IsOneOf(stateManager->currentState, {Idle, BeHit, Dead, Appear});
    if (beLocked && !mayStayInState) {
        stateManager->UnLockAll();
        ZombieBase::Idle();
    }
    switch (stateManager->currentState) {
        case Idle:
            return UpdateIdle(step);
        case Move:
            return UpdateMove(step);
        case Attack:
            cacheAttackType = AnimAttackType::None;
            RotateTowardsPlayer(step);
            return;
        case BeHit:
            return SlideBack(step);
        case Dead: {
            const bool hasJustDied = stateManager->prevState != Dead;
            stateManager->prevState = Dead;
            if (hasJustDied) Fall();
            return;
        }
        case Appear:
            PauseNavigation();
            moveDelay = 0.6f;
            return;
        case Throw: {
            const bool hadStone = std::exchange(hasStone, true);
            // In the squad raid a stone has the health `rightAimBoss`. Elsewhere the first hit destroys it.
            if (!hadStone) stones.Take(*this, IsSquadRaid() ? std::trunc(rightAimBoss) : 0);
            cacheAttackType = AnimAttackType::ThrowStone;
            RotateTowardsPlayer(step);
            return PauseNavigation();
        }
        default:
            return;
    }
}

void ZombieBoss1::UpdateIdle(float step) {
    if (beLocked) return;
    deltaDrewBack = 2;  // ready for the next time that he staggers
    if (IsInReach()) return OnPlayerReached(step);
    if (moveDelay > 0) {
        moveDelay -= step;
        RotateTowardsPlayer(step);
    } else if (IsSafeToChangeState()) {
        ResumeNavigation();
        if (IsMovable()) Move();
    }
}

void ZombieBoss1::UpdateMove(float step) {
    ResumeNavigation();  // the tables can begin a walk right after another state, without Idle
    SetNavigationMaxSpeed(isAnimPause ? 0 : moveSpeed);
    if (IsSafeToChangeState() && IsStopable(step)) {
        ZombieBase::Idle();
        PauseNavigation();
        moveDelay = MOVE_DELAY_PERIOD;
        stopDelay = kNoStopDelay;
    } else if (IsReachOnHeightPlayer()) {
        // He can't strike the target, who stands too high or too low. So he staggers on the spot and stops.
        drewBack = {};
        stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, /*isExplode=*/false);
    } else if (IsInReach()) {
        OnPlayerReached(step);
    } else {
        UpdateNavigation(/*forceUpdate=*/false, step);
    }
}

bool ZombieBoss1::IsInReach() {
    return Distance(Position(), GetTargetPosition()) < GetAttackRange() + AGENT_RADIUS();
}

// In the squad raid players stand at different heights. True if the target is near, but too high or too low.
bool ZombieBoss1::IsReachOnHeightPlayer() {
    constexpr float kTooHigh = 3, kNear = 8;  // metres
    const Vec3 toTarget = GetTargetPosition() - Position();
    return IsSquadRaid() && std::abs(toTarget.y) > kTooHigh && toTarget.Flat().Length() < kNear;
}

void ZombieBoss1::OnPlayerReached(float step) {
    // Also needed while he rests: otherwise the agent that he follows would walk on to the player.
    StopNavigation();
    if (stateManager->IsLock() || !IsReadyForAttack()) return;
    if (!IsSafeToChangeState()) return;
    UpdateNavigation(/*forceUpdate=*/true, step);
    RotateTowardsPlayer(step);
    explorer->SetTurn(Turn());
    Attack(GetTarget(), ZombieModel::None);
}

// ---- He staggers when his armour is used up

void ZombieBoss1::Stagger() {
    drewBack = {};
    if (beLocked || IsSquadRaid()) return;
    // This only chooses the clip: he staggers as if fire had hit him.
    stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, /*isExplode=*/false);
    drewBack = (Position() - GetTargetPosition()).Normalized().Flat();
}

// Moves him back, slower and slower, as long as there is ground behind him and no fence.
void ZombieBoss1::SlideBack(float step) {
    constexpr float kSlowing = 7;               // seconds in which he gets slower by one metre a second
    constexpr float kNear = 1, kFarDown = 100;  // metres to the navigation mesh, and to the ground
    moveDelay = 0.2f;
    const bool hadStone = std::exchange(hasStone, false);
    if (hadStone) stones.Drop();
    if (!explorer || enterCollider) return PauseNavigation();
    deltaDrewBack = std::max(deltaDrewBack - step / kSlowing, 0.0f);
    const Vec3 next = explorer->Position() + drewBack * (deltaDrewBack * step);
    if (engine::Navigation::Nearest(next, kNear)) {
        const auto ground =
            engine::Physics::Raycast(next + Vec3::Up(), -Vec3::Up(), kFarDown, DDefine::WallLayerMask);
        explorer->SetPosition({next.x, ground ? ground->point.y : 0.0f, next.z});
        UpdateNavigation(/*forceUpdate=*/true, step);
    }
    PauseNavigation();
}

void ZombieBoss1::OnTriggerEnter(engine::Collider& other) {
    if (const auto grenade = other.Get<GrenadesController>()) grenade->BumBum();  // the grenade goes off
    enterCollider |= other.Object().Layer() == engine::Index(DLayer::Fence);
}

void ZombieBoss1::OnTriggerExit(engine::Collider& other) {
    enterCollider &= other.Object().Layer() != engine::Index(DLayer::Fence);
}

// ---- Targets and stones

// Keeps the target for two to four attacks. In the squad raid he then takes another player at random. In
// other battles there is only one.
bool ZombieBoss1::FindTargetPlayer() {
    const bool keepsTarget = targetPlayer() && !targetPlayer()->isDead() && currentAttackCount >= 1;
    if (keepsTarget) return true;
    constexpr int kMostTries = 20;  // to find another player than the last one
    const std::vector<PlayerRef> alive = IsSquadRaid() ? FindAlivePlayers() : std::vector<PlayerRef>();
    IEnemyTarget* const last = targetPlayer();
    IEnemyTarget* next = GameHub::instance()->player.Get();
    for (int i = 0; i < kMostTries && !alive.empty(); ++i) {
        const int choice = engine::Random::Range(0, static_cast<int>(alive.size()));
        next = alive[static_cast<std::size_t>(choice)].Get();
        if (next != last || alive.size() == 1) break;
    }
    SetTargetPlayer(next);
    currentAttackCount = engine::Random::Range(2, 5);
    return true;
}

void ZombieBoss1::ChooseDestination() {
    if (navAgent && navAgent->IsOnMesh())
        navAgent->SetDestination(IsSquadRaid() ? ShuffledDestination() : OriginalDestination());
}

void ZombieBoss1::CountAttack() {
    --currentAttackCount;
    if (currentAttackCount <= 0) FindTargetPlayer();
}

void ZombieBoss1::OnTargetHit() {
    BossFrame::SoundBlow();
    targetPlayer()->BeHit(damage, ZombieModel::None, this);
    if (targetPlayer()->isDead())
        ShuffledDestination();  // called only because it also chooses another target
    else
        CountAttack();
}

void ZombieBoss1::ThrowDone() {
    stateManager->UnLockAll();
    hasStone = false;
    stones.Throw(*this);
    CountAttack();
}

// ---- When he is slowed or frozen, his stones are, too

void ZombieBoss1::SetSlowMotion(float animSp) {
    ZombieWalkingBase::SetSlowMotion(animSp);
    drewBack = drewBack * animSp;
    stones.SlowMotion(animSp);
}

void ZombieBoss1::ResumeSlowMotion() {
    ZombieWalkingBase::ResumeSlowMotion();
    stones.SlowMotion(slowRateEffect);
}

// ---- His end

void ZombieBoss1::Fall() {
    StopNavigation();
    stones.Drop();
    BossFrame::Fall(*this, kEnd);
}

}  // namespace Orvale
