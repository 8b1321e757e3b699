#include "config/tables/enemies/config_zombie.h"
#include "core/is_one_of.h"
#include "core/state_machine.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "game/game_hub.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "player/i_enemy_target.h"
#include "terms/damage_type.h"
#include "terms/effect_id.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/boss_state_managers.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/gear/protector.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The boss called Chief. He jumps into the battle, walks up to the player and strikes him. While he strikes,
// his right forearm is a weak point. When his armour breaks, he is thrown back.
//
// His state manager decides about his state and shows the clips, which come from the animation tables (the
// set "Boss_Chief"). The state machine `sm` follows the state manager, and moves him as each state needs it.
class ZombieChief final : public ZombieWalkingBase, public IProtectable {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 2.5f, .removal = 7};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Chief; }
    float AGENT_RADIUS() const override { return 1; }
    float AGENT_HEIGHT() const override { return 3; }
    int AGENT_PRIORITY() const override { return 0; }  // other enemies make way for the Chief
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ObjectRef GetHpObject() override { return hpObject ? hpObject : ZombieBase::GetHpObject(); }

    void CacheStateManager() override { SetStateManager<ZombieChiefStateManager>(); }
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    void ChooseDestination() override;
    bool isImmune() override { return stateManager && stateManager->currentState == ZombieState::Appear; }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    void BeHitSkill(SkillHit hit) override;
    void OnTargetHit() override {
        BossFrame::SoundBlow();
        ZombieWalkingBase::OnTargetHit();
    }
    ZombieStateManager* GetStateManager() const override { return stateManager.get(); }
    void DeadDone(float) override {}  // BossFrame::Fall removes him
    void ApplyRagdollByGunForceInSecond(Vec3, Vec3, float, float, bool) override {}

private:
    void PrepareStates() override;
    void Enter(AppearanceType) override;
    void OnFrame() override;
    void OnPhysicsStep() override;

    void StateAppear(Phase phase);
    void StateIdle(Phase phase);
    void StateMove(Phase phase);
    void StateBeHit(Phase phase);
    void StateAttack(Phase phase);
    void StateDead(Phase phase);
    void LeaveStateWhileLocked();
    void OnPlayerReached();
    void KnockBack();
    bool CheckTargetReached() {
        const float ownRadius = 1.5f * Object().LocalScale().x;  // a larger Chief also reaches farther
        return Distance(Position(), GetTargetPosition()) < GetAttackRange() + ownRadius;
    }

    ObjectRef hpObject;             // the place of his health bar; absent for the usual place
    float WeakPointMultiplier = 8;  // for the damage on his forearm
    float KNOCK_BACK_DISTANCE = 3;  // metres
    std::optional<StateMachine> sm;
};
DESCRIBE(ZombieChief, hpObject, WeakPointMultiplier, KNOCK_BACK_DISTANCE)

// ---- A life

void ZombieChief::PrepareStates() {
    CacheStateManager();
    BossFrame::Join(*this);
    sm.emplace();
    constexpr std::pair<ZombieState, void (ZombieChief::*)(Phase)> kHandlers[] = {
        {ZombieState::Appear, &ZombieChief::StateAppear}, {ZombieState::Idle, &ZombieChief::StateIdle},
        {ZombieState::Move, &ZombieChief::StateMove},     {ZombieState::BeHit, &ZombieChief::StateBeHit},
        {ZombieState::Attack, &ZombieChief::StateAttack}, {ZombieState::Dead, &ZombieChief::StateDead}};
    for (const auto& [state, handler] : kHandlers)
        sm->RegisterState(engine::Index(state),
                          [this, handler = handler](StateMachine&, Phase phase) { (this->*handler)(phase); });
}

void ZombieChief::Enter(AppearanceType) {
    Appear(AnimAppearType::Jump);
    InitNavigation();
    SetMoveSpeed(originalSpeed);
    // His armour, which needs armor / speedRegenArmor seconds to grow back.
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor),
                                            /*autoRegen=*/true);
    weakpoints->SetWeakPoints(1, {});  // the Chief has no weak point yet
    Sound(EffectID::ButcherHowl);
    BossFrame::Tread(*this, /*delay=*/1.1f);  // the tread comes when the Chief lands
}

void ZombieChief::OnFrame() {
    if (!IsInitialized() || !isStartedAction) return;
    ZombieBase::OnFrame();
    FollowBetweenSteps();
    UpdateAnimation();
}

void ZombieChief::OnPhysicsStep() {
    if (!StepTowardsAction()) return;  // the Chief is still being prepared
    if (isDead()) stateManager->currentState = ZombieState::Dead;
    if (beLocked) LeaveStateWhileLocked();
    const int state = engine::Index(stateManager->currentState);
    if (sm->IsCurrentState(state))
        sm->Update(Time::PhysicsStep());
    else
        sm->SwitchState(state);
    ZombieBase::OnPhysicsStep();
}

// A skill holds him (`beLocked`): he breaks off his blow or his walk.
void ZombieChief::LeaveStateWhileLocked() {
    using enum ZombieState;
    const ZombieState state = stateManager->currentState;
    if (IsOneOf(state, {Idle, BeHit, Dead, Appear})) return;
    stateManager->UnLockAll();
    if (state == Attack)  // only the clip for broken armour can interrupt a blow
        stateManager->BeHit(ZombiePart::None, AnimSkill::RunOutAmor, /*isExplode=*/false);
    else
        ZombieBase::Idle();
}

// ---- His states

void ZombieChief::StateAppear(Phase phase) {
    if (phase == Phase::Enter) FindTargetPlayer();
    if (phase == Phase::Exit && GameHub::instance()->missiontype() == MissionType::RaidBoss_QZ2)
        RaidBossManager_QZ2::instance()->startCountDown = true;
}

void ZombieChief::StateIdle(Phase phase) {
    if (phase != Phase::Update || beLocked) return;
    if (CheckTargetReached())
        OnPlayerReached();
    else if (IsSafeToChangeState())
        Move();
}

void ZombieChief::StateMove(Phase phase) {
    if (phase == Phase::Exit) return PauseNavigation();
    if (phase == Phase::Enter) {
        ResumeNavigation();
        SetNavigationMaxSpeed(moveSpeed);
        return ChooseDestination();
    }
    if (beLocked) return;
    UpdateNavigation(/*forceUpdate=*/false, Time::PhysicsStep());
    if (CheckTargetReached()) OnPlayerReached();
}

void ZombieChief::StateBeHit(Phase phase) {
    if (phase == Phase::Enter) return KnockBack();
    if (phase == Phase::Update) return UpdateNavigationPosition(/*forceUpdate=*/false, Time::PhysicsStep());
    PauseNavigation();
    // The explorer is the object that walks ahead on the navigation mesh. His body turns with the explorer,
    // so the explorer first takes over the direction that the body has now.
    if (explorer) explorer->SetTurn(Turn());
    stateManager->UnLock(AnimLock::BeHitting);
}

void ZombieChief::StateAttack(Phase phase) {
    if (phase == Phase::Enter)
        return weakpoints->SetWeakPoints(WeakPointMultiplier, {ZombiePart::RightArmBelow});
    if (phase == Phase::Exit) return weakpoints->SetWeakPoints(1, {});
    if (CheckTargetReached()) {
        RotateTowardsPlayer(Time::PhysicsStep());
    } else if (IsSafeToChangeState()) {
        stateManager->UnLock(AnimLock::Attacking);
        Move();
    }
}

void ZombieChief::StateDead(Phase phase) {
    if (phase == Phase::Enter) BossFrame::Fall(*this, kEnd);
}

void ZombieChief::OnPlayerReached() {
    if (stateManager->IsLock() || !IsReadyForAttack() || !IsSafeToChangeState()) return;
    if (targetPlayer()->isDead())
        FindTargetPlayer();
    else
        Attack(GetTarget(), ZombieModel::None);  // None: with the usual sound of a blow
}

void ZombieChief::ChooseDestination() {
    if (navAgent && navAgent->IsOnMesh() && !navAgent->IsPathPending())
        navAgent->SetDestination(OriginalDestination());
}

// Sends him away from the player. If there is no room behind him, he goes back to the place where he came in.
void ZombieChief::KnockBack() {
    if (!navAgent) return;
    ResumeNavigation();
    SetNavigationMaxSpeed(moveSpeed);
    constexpr float kNearMesh = 1;  // metres
    const Vec3 away = (Position() - GetTargetPosition()).Normalized();
    const auto place = engine::Navigation::Nearest(Position() + away * KNOCK_BACK_DISTANCE, kNearMesh);
    navAgent->SetDestination(place.value_or(zombieStartPos));
}

// ---- Skills

// Against him, skills lose the bonus of a clip's first bullet, and their damage counts as normal damage.
void ZombieChief::BeHitSkill(SkillHit hit) {
    hit.powerFirstBullet = false;
    hit.damageType = DamageType::Normal;
    ZombieWalkingBase::BeHitSkill(hit);
}

}  // namespace Orvale
