#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The boss "Great Ripper". He fires volleys of beams from his six eyes. Once in his life, when he is weak, he
// throws the two stones that he carries.
class ZombieRipperBoss final : public ManyEyedRipper {
    DESCRIBED(ManyEyedRipper)
public:
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 10, .result = 8};
    enum class AttackType { Normal, Crit };  // a volley, or the throw of his stones

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperBoss; }
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;

    // ---- Called by events in his clips
    void DoneCritAttack() { isInCritAtk = false; }  // the throw of his stones is over
    // SetupDestPoint lets him wander back to the place of his entrance, and ResetWander ends this.
    void SetupDestPoint();
    void ResetWander() { wanderPoint.reset(); }

private:
    void BuildUpdateInit() override;
    void ZombieUpdate() override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void UpdateAttack(StateMachine& machine);
    void SetupForAttack();
    bool CanAttackPlayer() override;
    void TriggerAnimator(ZombieState state) override;
    bool IsFiringVolleys() const override { return attackType == AttackType::Normal; }
    // A fifth of an eye's health.
    double LaserBehitHp() const override { return std::max(1.0, 0.2 * totalHP / CountEyes()); }

    AttackType attackType = AttackType::Normal;
    float idleBehitTimer = 0;         // seconds until a hit between two attacks makes him flinch again
    std::optional<Vec3> wanderPoint;  // the place to which he wanders now, if any
    bool isFacingPlayer = false;      // whether the boss has turned to the player for the present attack
    bool hasCrit = false;             // whether the boss has begun to throw his stones in this life
    bool isInCritAtk = false;         // whether the boss is throwing his stones
};
DESCRIBE(ZombieRipperBoss, DoneCritAttack, SetupDestPoint, ResetWander)

void ZombieRipperBoss::BuildUpdateInit() {
    ManyEyedRipper::BuildUpdateInit();
    attackType = AttackType::Normal;
    idleBehitTimer = 0;
    wanderPoint.reset();
    isFacingPlayer = hasCrit = isInCritAtk = false;
}

void ZombieRipperBoss::ZombieUpdate() {
    idleBehitTimer -= Time::Delta();
    ManyEyedRipper::ZombieUpdate();
}

void ZombieRipperBoss::TriggerAnimator(ZombieState state) {
    ManyEyedRipper::TriggerAnimator(state);
    if (state == ZombieState::Attack) animator->SetInt("AttackType", static_cast<int>(attackType));
}

void ZombieRipperBoss::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) RemoveDisabledFxs();
    if (phase != Phase::Update || beLocked) return;
    RotateTowardsPlayer(Time::Delta());
    if (isBehit) return;
    if (HasLivingTarget() && CanAttackPlayer()) return OnAttackPlayer();
    if (OnOtherIdleState()) return;
    isNavMoving = false;
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

// The invisible agent that he follows walks back to the place where he has entered.
void ZombieRipperBoss::SetupDestPoint() {
    if (wanderPoint || !navAgent) return;
    wanderPoint = originPos;
    ResumeNavigation();
    PutExplorerOnBody();
    navAgent->SetDestination(originPos);
}

// ---- His attacks

// Also chooses the attack, and starts his wandering if there is none.
bool ZombieRipperBoss::CanAttackPlayer() {
    if (!IsSafeToChangeState()) return false;
    const bool isWeak = CurTotalHP() < 0.2 * totalHP || GetAliveEyes() <= 2;
    if (!hasCrit && isWeak && HasStone()) {
        hasCrit = isInCritAtk = true;
        attackType = AttackType::Crit;
    } else if (movementTime > IntervalTimeForAtk) {
        attackType = AttackType::Normal;
    } else {
        if (DistanceToPlayer() < WanderMinRange) TriggerWander();
        return false;
    }
    movementTime = 0;
    return true;
}

void ZombieRipperBoss::StateAttack(StateMachine& machine, Phase phase) {
    if (phase == Phase::Update) return UpdateAttack(machine);
    SetupTransition();
    if (phase == Phase::Exit) {
        attackTimer = movementTime = 0;
        wanderPoint.reset();
        if (!IsInAttack() && !isInCritAtk) animator->ResetTrigger("Attack");
    } else if (!IsInAttack()) {
        isFacingPlayer = false;
        animator->SetBool("FacePlayer", false);
    }
}

void ZombieRipperBoss::SetupForAttack() {
    if (attackType == AttackType::Crit)
        RemoveDisabledFxs();  // the clip calls ShotFirstStone and ShotSecondStone
    else
        PrepareVolley();
}

void ZombieRipperBoss::UpdateAttack(StateMachine& machine) {
    if (RotateTowardsPlayer(Time::Delta()) && !isFacingPlayer) {
        isFacingPlayer = true;
        animator->SetBool("FacePlayer", true);
        ResetMove();
        SetupForAttack();
    }
    if (InTransition() || !isFacingPlayer) return;
    if (CheckAnimState(ZombieState::Idle))
        machine.SwitchState(ZombieState::Idle);
    else if (!IsInAttack() && !isInCritAtk && !OnOtherIdleState() && CheckAnimState(ZombieState::Move))
        Trigger(ZombieState::Move);
}

// ---- Hits

void ZombieRipperBoss::OnBeHit(ZombiePart part, Vec3 hitPos, double damage) {
    // With Attack, GetHitType tells the eyes apart, whatever he does now.
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    EyeControl* const eye = EyeOf(type);
    if (!eye || eye->IsDead()) return;
    const bool isVolley = IsInAttack() && IsFiringVolleys();
    double dealt = 0;
    const bool isPutOut = HitEye(*eye, damage, isVolley, dealt);
    if (dealt > 0) SubTotalHP(dealt);

    // Between two attacks any hit can make him flinch, but only every few seconds. While his eyes charge, he
    // flinches when one of them is put out. While they fire and while he throws stones, he never does.
    const bool mayFlinch = !isInCritAtk && (!IsInAttack() || (isVolley && isCharging));
    const bool isAnyHitEnough = !IsInAttack() && idleBehitTimer <= 0;
    const bool flinches = isAnyHitEnough || (isPutOut && !isBehit);
    if (!mayFlinch || !flinches) return;
    idleBehitTimer = 5;
    Flinch(static_cast<float>(type) * 0.125f);  // the hit types of the eyes end at 8
}

void ZombieRipperBoss::StateDead(StateMachine& machine, Phase phase) {
    ManyEyedRipper::StateDead(machine, phase);
    if (phase == Phase::Enter) BossFrame::Fall(*this, kEnd);
}

}  // namespace Orvale
