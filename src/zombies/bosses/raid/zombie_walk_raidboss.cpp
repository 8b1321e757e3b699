#include "zombies/bosses/raid/zombie_walk_raidboss.h"

#include <algorithm>
#include <limits>

#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "game/game_hub.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/gear/protector.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(ZombieWalkRaidboss, farAttackThreshold, timeWaitAttack, AppearTime, FxAppear)

namespace {

constexpr int kUntilReconsidered = std::numeric_limits<int>::max();
constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6, .result = 1.75f};

int SomeAttacks() { return engine::Random::Range(1, 4); }

}  // namespace

// ---- A life

int ZombieWalkRaidboss::GetNavMeshAgentId() const { return kGiantAgent; }

void ZombieWalkRaidboss::Init(int zombieid, double biasHealth, ZombieEgg* egg, int) {
    ZombieWalkMinion::Init(zombieid, biasHealth, egg, 0);
}

void ZombieWalkRaidboss::PrepareStates() {
    ZombieWalkMinion::PrepareStates();
    BossFrame::Join(*this);
}

void ZombieWalkRaidboss::Enter(AppearanceType) {
    isInitAttack = isStunned = false;
    attackWait = 0;
    protector = std::make_shared<Protector>(
        *this, armor, static_cast<float>(armor) / static_cast<float>(speedRegenArmor), true);
    Trigger(ZombieState::Appear);
    SetMoveSpeed(originalSpeed);
}

void ZombieWalkRaidboss::ZombieUpdate() {
    attackWait -= Time::Delta();
    if (!isDead() && protector->IsBroken() && !std::exchange(isStunned, true)) Trigger(ZombieState::BeHit);
}

bool ZombieWalkRaidboss::IsArmourGrowing() const { return protector && protector->IsRegen(); }

void ZombieWalkRaidboss::TriggerAnimator(ZombieState state) {
    using enum ZombieState;
    if (state == Attack) animator->SetInt("AttackType", engine::Index(curAttackType));
    if (state == BeHit || state == Dead) return animator->CrossFade(state == Dead ? "Dead" : "Behit", 0.2f);
    ZombieWalkMinion::TriggerAnimator(state);
}

// ---- Whom he attacks

bool ZombieWalkRaidboss::FindTargetPlayer() {
    std::vector<PlayerRef> living =
        RaidBossController::IsInBattle() ? FindAlivePlayers() : std::vector<PlayerRef>();
    if (living.empty()) {
        SetTargetPlayer(GameHub::instance()->player.Get());
        return false;
    }
    const auto order = [this](const PlayerRef& player) {
        return std::pair(RaidbossPlayerInfo::Of(player->id).dead, Distance(player->Position(), Position()));
    };
    SetTargetPlayer(std::ranges::min(living, {}, order).Get());
    return true;
}

bool ZombieWalkRaidboss::HasTarget() const { return targetPlayer() && !targetPlayer()->isDead(); }

bool ZombieWalkRaidboss::CheckTargetReached() {
    return (GetTargetPosition() - Position()).Flat().Length() <= farAttackThreshold;
}

void ZombieWalkRaidboss::ChooseDestination() {
    if (navAgent && navAgent->IsOnMesh()) navAgent->SetDestination(GetTargetPosition());
}

bool ZombieWalkRaidboss::RotateTowardsPlayer(float deltaTime) {
    if (GameHub::instance()->IsGameEnd()) return true;
    const bool isFacing = explorer && ZombieWalkMinion::RotateTowardsPlayer(deltaTime);
    if (explorer) explorer->SetTurn(Turn());
    return isFacing;
}

// ---- His entrance

void ZombieWalkRaidboss::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) isInitAttack = true;
    if (phase == Phase::Update) Drop();
    if (phase != Phase::Enter) return;
    const RaidBossController& raid = RaidBossController::Instance();
    appearFrom = zombieStartPos = raid.appearPosStart();
    appearTo = raid.appearPosEnd;
    SetPosition(appearFrom);
    Object().LookAt(Position() + (GameHub::instance()->player->Position() - Position()).Flat());
    appearWaitTime = 0.5f;
    shadow->SetActive(false);
    BossFrame::Tread(*this, 1.2f);
    for (const float delay : {0.0f, 2.0f}) Sound(EffectID::ButcherHowl, 0, 1, delay);
    for (const float delay : {3.0f, 4.0f}) Sound(EffectID::ButcherKnifeAttack, 0, 1, delay);
    FindTargetPlayer();
}

void ZombieWalkRaidboss::Drop() {
    if ((appearWaitTime -= Time::Delta()) > 0) return;
    if (Distance(Position(), appearTo) >= 0.05f) {
        const float share = engine::Clamp01(animator->State().progress / AppearTime);
        return SetPosition(Lerp(appearFrom, appearTo, share * share * share));
    }
    if (!shadow->IsActive() && FxAppear) FxAppear->SetActive(true);
    shadow->SetActive(true);
    ReturnToIdle();
}

// Once a state has lasted long enough, and its clip has ended.
void ZombieWalkRaidboss::ReturnToIdle() {
    if ((stateWait -= Time::Delta()) <= 0 && Plays("Idle")) Trigger(ZombieState::Idle);
}

// ---- What he does next

void ZombieWalkRaidboss::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) isInitAttack = false;
    if (phase == Phase::Enter) {
        if (!explorer) InitNavigation();
        curAttackType = AnimAttackType::None;
        if (std::exchange(isInitAttack, false)) ConsiderAttack();
    }
    if (phase != Phase::Update || !IsSafeToChangeState()) return;
    if (!HasTarget()) return ConsiderAttack();
    if (!RotateTowardsPlayer(Time::Delta()) || attackWait > 0) return;
    if (attackCount <= 0)
        ConsiderAttack();
    else
        CheckTargetReached() ? OnPlayerReached() : Trigger(ZombieState::Move);
}

void ZombieWalkRaidboss::ConsiderAttack() {
    FindTargetPlayer();
    if (!HasTarget()) return;
    const bool isNear = CheckTargetReached(), isLevel = IsStandingOnSameHeightWithTarget();
    if (!isLevel || isNear || engine::Random::Range(0, 2) == 1) {
        attackCount = isLevel && isNear ? kUntilReconsidered : SomeAttacks();
        return TriggerAttack();
    }
    attackCount = kUntilReconsidered;
    if (const PlayerRef other = FindNearestTarget(1)) SetTargetPlayer(other.Get());
    IsStandingOnSameHeightWithTarget() ? Trigger(ZombieState::Move) : TriggerAttack();
}

void ZombieWalkRaidboss::TriggerAttack() {
    const bool isMelee = CheckTargetReached() && IsStandingOnSameHeightWithTarget();
    // While his armour grows again he has another blow of each sort.
    curAttackType = AnimAttackType{engine::Index(isMelee ? AnimAttackType::Knife1 : AnimAttackType::Gun1) +
                                   IsArmourGrowing()};
    Trigger(ZombieState::Attack);
}

void ZombieWalkRaidboss::OnPlayerReached() {
    if (!IsSafeToChangeState()) return;
    if (!HasTarget())
        FindTargetPlayer();
    else
        attackWait > 0 || !IsReadyForAttack() ? Trigger(ZombieState::Idle) : TriggerAttack();
}

void ZombieWalkRaidboss::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        moveDelay = 0.5f;
        PutExplorerOnBody();
        ResumeNavigation();
        UpdateNavigationSpeed(moveSpeed);
    }
    if (phase == Phase::Exit) PauseNavigation();
    if (phase != Phase::Update || animator->IsFading()) return;
    const bool isFacing = RotateTowardsPlayer(Time::Delta());
    if ((moveDelay -= Time::Delta()) > 0 || !isFacing) return;
    if (attackWait > 0) return Trigger(ZombieState::Idle);
    if (HasTarget() && IsStandingOnSameHeightWithTarget()) {
        if (CheckTargetReached()) return OnPlayerReached();
        UpdateNavigation(false, Time::Delta());
    } else {
        HasTarget() && attackCount > 0 ? TriggerAttack() : ConsiderAttack();
    }
}

void ZombieWalkRaidboss::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        stateWait = StateWaitTime;
        currentStunTime = StunMaxTime;
    } else if (phase == Phase::Exit) {
        isStunned = false;
    } else if (currentStunTime > 0) {
        if ((currentStunTime -= Time::Delta()) <= 0) animator->SetTrigger("Idle");
    } else {
        ReturnToIdle();
    }
}

void ZombieWalkRaidboss::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        stateWait = StateWaitTime;
        --attackCount;
    } else if (phase == Phase::Exit) {
        attackWait = timeWaitAttack;
    } else {
        RotateTowardsPlayer(Time::Delta());
        ReturnToIdle();
    }
}

void ZombieWalkRaidboss::StrikeTarget() {
    BossFrame::SoundBlow();
    if (targetPlayer()) targetPlayer()->BeHit(damage, ZombieModel::None, this);
}

void ZombieWalkRaidboss::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) BossFrame::Fall(*this, kEnd);
}

}  // namespace Orvale
