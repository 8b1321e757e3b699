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

// Rocky. He walks up, throws a stone now and then, and strikes. Whoever empties his armour drives him back.
//
// He runs by tables (the set "Boss"), which also decide when he throws.
class ZombieBoss1 final : public HoldsStill<SoaksDamage<ZombieWalkingBase, true>> {
    DESCRIBED(ZombieWalkingBase)
public:
    static constexpr float MOVE_DELAY_PERIOD = 1;
    static constexpr BossEnd kEnd{.blast = 3.5f, .removal = 8};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Rocky; }
    float AGENT_RADIUS() const override { return 2.5f; }
    float AGENT_HEIGHT() const override { return 3.3f; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    float RaidbossRadius() const override { return 1; }
    AnimAttackType GetAttackType() override { return cacheAttackType; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int) override;
    void CacheStateManager() override { SetStateManager<ZombieBossStateManager>(); }
    bool FindTargetPlayer() override;
    void ChooseDestination() override;
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    void ReduceHPBySkill(AnimSkill, double) override {}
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
    bool IsInReach();
    bool IsReachOnHeightPlayer();
    static bool IsSquadRaid() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }

    ThrownRing stones;
    AnimAttackType cacheAttackType = AnimAttackType::None;
    int currentAttackCount = 0;  // left on this target
    float moveDelay = 0, deltaDrewBack = 2;
    Vec3 drewBack;
    bool hasStone = false, enterCollider = false;  // a fence holds him
};
DESCRIBE(ZombieBoss1, stones)

// ---- A life

void ZombieBoss1::Init(int zombieid, double biasHealth, ZombieEgg* egg, int) {
    giftDropEnabled = false;
    ZombieWalkingBase::Init(zombieid, biasHealth, egg, 0);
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
    if (!StepTowardsAction()) return;
    const float step = Time::PhysicsStep();
    const bool isHeld =  // the player's rage keeps it from growing
        soaking.State() == SoakingArmour::eBossState::RegenArmor && GameHub::instance()->player->IsPow();
    if (!isDead() && !isHeld && soaking.Update(step, speedRegenArmor)) Stagger();
    if (stateManager) Act(step);
    ZombieBase::OnPhysicsStep();
}

// ---- His states

void ZombieBoss1::Act(float step) {
    using enum ZombieState;
    if (isDead()) stateManager->currentState = Dead;
    if (beLocked && !IsOneOf(stateManager->currentState, {Idle, BeHit, Dead, Appear})) {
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
        case Dead:
            if (std::exchange(stateManager->prevState, Dead) != Dead) Fall();
            return;
        case Appear:
            PauseNavigation();
            moveDelay = 0.6f;
            return;
        case Throw:
            if (!std::exchange(hasStone, true))
                stones.Take(*this, IsSquadRaid() ? std::trunc(rightAimBoss) : 0);
            cacheAttackType = AnimAttackType::ThrowStone;
            RotateTowardsPlayer(step);
            return PauseNavigation();
        default:
            return;
    }
}

void ZombieBoss1::UpdateIdle(float step) {
    if (beLocked) return;
    deltaDrewBack = 2;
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
    ResumeNavigation();  // the tables may bring him here without a rest
    SetNavigationMaxSpeed(isAnimPause ? 0 : moveSpeed);
    if (IsSafeToChangeState() && IsStopable(step)) {
        ZombieBase::Idle();
        PauseNavigation();
        moveDelay = MOVE_DELAY_PERIOD;
        stopDelay = kNoStopDelay;
    } else if (IsReachOnHeightPlayer()) {
        drewBack = {};
        stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, false);
    } else if (IsInReach()) {
        OnPlayerReached(step);
    } else {
        UpdateNavigation(false, step);
    }
}

bool ZombieBoss1::IsInReach() {
    return Distance(Position(), GetTargetPosition()) < GetAttackRange() + AGENT_RADIUS();
}

bool ZombieBoss1::IsReachOnHeightPlayer() {
    const Vec3 way = GetTargetPosition() - Position();
    return IsSquadRaid() && std::abs(way.y) > 3 && way.Flat().Length() < 8;
}

void ZombieBoss1::OnPlayerReached(float step) {
    StopNavigation();  // also while he rests: his explorer would walk on to the player
    if (stateManager->IsLock() || !IsReadyForAttack()) return;
    if (!IsSafeToChangeState()) return;
    UpdateNavigation(true, step);
    RotateTowardsPlayer(step);
    explorer->SetTurn(Turn());
    Attack(GetTarget(), ZombieModel::None);
}

// ---- His armour is empty

void ZombieBoss1::Stagger() {
    drewBack = {};
    if (beLocked || IsSquadRaid()) return;
    stateManager->BeHit(ZombiePart::None, AnimSkill::Fire, false);
    drewBack = (Position() - GetTargetPosition()).Normalized().Flat();
}

void ZombieBoss1::SlideBack(float step) {
    moveDelay = 0.2f;
    if (std::exchange(hasStone, false)) stones.Drop();
    if (!explorer || enterCollider) return PauseNavigation();
    deltaDrewBack = std::max(deltaDrewBack - step / 7, 0.0f);
    const Vec3 next = explorer->Position() + drewBack * (deltaDrewBack * step);
    if (engine::Navigation::Nearest(next, 1)) {
        const auto ground =
            engine::Physics::Raycast(next + Vec3::Up(), -Vec3::Up(), 100, DDefine::WallLayerMask);
        explorer->SetPosition({next.x, ground ? ground->point.y : 0.0f, next.z});
        UpdateNavigation(true, step);
    }
    PauseNavigation();
}

void ZombieBoss1::OnTriggerEnter(engine::Collider& other) {
    if (const auto grenade = other.Get<GrenadesController>()) grenade->BumBum();
    enterCollider |= other.Object().Layer() == engine::Index(DLayer::Fence);
}

void ZombieBoss1::OnTriggerExit(engine::Collider& other) {
    enterCollider &= other.Object().Layer() != engine::Index(DLayer::Fence);
}

// ---- Targets and stones

bool ZombieBoss1::FindTargetPlayer() {
    if (targetPlayer() && !targetPlayer()->isDead() && currentAttackCount >= 1) return true;
    const std::vector<PlayerRef> alive = IsSquadRaid() ? FindAlivePlayers() : std::vector<PlayerRef>();
    IEnemyTarget* const last = targetPlayer();
    IEnemyTarget* next = GameHub::instance()->player.Get();
    for (int draw = 0; draw < 20 && !alive.empty(); ++draw) {
        next =
            alive[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(alive.size())))].Get();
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
    if (--currentAttackCount <= 0) FindTargetPlayer();
}

void ZombieBoss1::OnTargetHit() {
    BossFrame::SoundBlow();
    targetPlayer()->BeHit(damage, ZombieModel::None, this);
    targetPlayer()->isDead() ? void(ShuffledDestination()) : CountAttack();
}

void ZombieBoss1::ThrowDone() {
    stateManager->UnLockAll();
    hasStone = false;
    stones.Throw(*this);
    CountAttack();
}

// ---- Slow and frozen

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
