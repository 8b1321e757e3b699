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

constexpr int kUnlimited = std::numeric_limits<int>::max();  // a value of `attackCount`
constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6, .result = 1.75f};

int OneToThree() { return engine::Random::Range(1, 4); }

}  // namespace

// ---- A life

int ZombieWalkRaidboss::GetNavMeshAgentId() const { return kGiantAgent; }

// Ignores the wave: he always counts as an enemy of the first one.
void ZombieWalkRaidboss::Init(int zombieid, double biasHealth, ZombieEgg* egg, int /*wave*/) {
    ZombieWalkMinion::Init(zombieid, biasHealth, egg, /*wave=*/0);
}

void ZombieWalkRaidboss::PrepareStates() {
    ZombieWalkMinion::PrepareStates();
    BossFrame::Join(*this);
}

void ZombieWalkRaidboss::Enter(AppearanceType) {
    isInitAttack = isStunned = false;
    attackWait = 0;
    const float secondsToRegrow = static_cast<float>(armor) / static_cast<float>(speedRegenArmor);
    protector = std::make_shared<Protector>(*this, armor, secondsToRegrow, /*autoRegen=*/true);
    Trigger(ZombieState::Appear);
    SetMoveSpeed(originalSpeed);
}

void ZombieWalkRaidboss::ZombieUpdate() {
    attackWait -= Time::Delta();
    if (isDead() || !protector->IsBroken() || isStunned) return;
    isStunned = true;
    Trigger(ZombieState::BeHit);
}

bool ZombieWalkRaidboss::IsArmourGrowing() const { return protector && protector->IsRegen(); }

void ZombieWalkRaidboss::TriggerAnimator(ZombieState state) {
    constexpr float kFade = 0.2f;  // seconds
    using enum ZombieState;
    if (state == Attack) animator->SetInt("AttackType", engine::Index(curAttackType));
    if (state == BeHit || state == Dead) return animator->CrossFade(state == Dead ? "Dead" : "Behit", kFade);
    ZombieWalkMinion::TriggerAnimator(state);
}

// ---- His target

// In a squad raid he attacks the player who has died least often, and among equals the nearest one.
bool ZombieWalkRaidboss::FindTargetPlayer() {
    std::vector<PlayerRef> living =
        RaidBossController::IsInBattle() ? FindAlivePlayers() : std::vector<PlayerRef>();
    if (living.empty()) {
        SetTargetPlayer(GameHub::instance()->player.Get());
        return false;
    }
    const auto deathsAndDistance = [this](const PlayerRef& player) {
        return std::pair(RaidbossPlayerInfo::Of(player->id).dead, Distance(player->Position(), Position()));
    };
    SetTargetPlayer(std::ranges::min(living, {}, deathsAndDistance).Get());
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
    if (explorer) explorer->SetTurn(Turn());  // the invisible agent that he follows
    return isFacing;
}

// ---- His entrance: he falls from the sky

void ZombieWalkRaidboss::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) isInitAttack = true;
    if (phase == Phase::Update) Drop();
    if (phase != Phase::Enter) return;
    const RaidBossController& raid = RaidBossController::Instance();
    appearFrom = zombieStartPos = raid.appearPosStart();
    appearTo = raid.appearPosEnd;
    SetPosition(appearFrom);
    Object().LookAt(Position() + (GameHub::instance()->player->Position() - Position()).Flat());
    appearWaitTime = 0.5f;  // seconds until he falls
    shadow->SetActive(false);
    BossFrame::Tread(*this, 1.2f);  // after 1.2 seconds his landing shakes the view
    for (const float delay : {0.0f, 2.0f}) Sound(EffectID::ButcherHowl, /*addPitch=*/0, /*volume=*/1, delay);
    for (const float delay : {3.0f, 4.0f})
        Sound(EffectID::ButcherKnifeAttack, /*addPitch=*/0, /*volume=*/1, delay);
    FindTargetPlayer();
}

void ZombieWalkRaidboss::Drop() {
    constexpr float kNear = 0.05f;  // metres
    appearWaitTime -= Time::Delta();
    if (appearWaitTime > 0) return;
    if (Distance(Position(), appearTo) >= kNear) {
        const float share = engine::Clamp01(animator->State().progress / AppearTime);
        return SetPosition(Lerp(appearFrom, appearTo, share * share * share));  // faster and faster
    }
    const bool hasJustLanded = !shadow->IsActive();
    if (hasJustLanded && FxAppear) FxAppear->SetActive(true);
    shadow->SetActive(true);
    ReturnToIdle();
}

// Ends the present state as soon as it has lasted long enough and its clip is over.
void ZombieWalkRaidboss::ReturnToIdle() {
    stateWait -= Time::Delta();
    if (stateWait <= 0 && Plays("Idle")) Trigger(ZombieState::Idle);
}

// ---- His next action

void ZombieWalkRaidboss::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Exit) isInitAttack = false;
    if (phase == Phase::Enter) {
        if (!explorer) InitNavigation();
        curAttackType = AnimAttackType::None;
        const bool comesFromEntrance = std::exchange(isInitAttack, false);
        if (comesFromEntrance) ConsiderAttack();
    }
    if (phase != Phase::Update || !IsSafeToChangeState()) return;
    if (!HasTarget()) return ConsiderAttack();
    if (!RotateTowardsPlayer(Time::Delta()) || attackWait > 0) return;
    if (attackCount <= 0)
        ConsiderAttack();
    else if (CheckTargetReached())
        OnPlayerReached();
    else
        Trigger(ZombieState::Move);
}

// Chooses a target and begins a new series of attacks:
// - If the target is near, he strikes until something changes.
// - If the target stands higher or lower than he does, he attacks one to three times from afar.
// - Otherwise chance decides. Either he attacks one to three times from afar, or he walks to another player.
void ZombieWalkRaidboss::ConsiderAttack() {
    FindTargetPlayer();
    if (!HasTarget()) return;
    const bool isNear = CheckTargetReached(), isLevel = IsStandingOnSameHeightWithTarget();
    const bool staysHere = !isLevel || isNear || engine::Random::Range(0, 2) == 1;
    if (staysHere) {
        attackCount = isLevel && isNear ? kUnlimited : OneToThree();
        return TriggerAttack();
    }
    constexpr int kSecondNearest = 1;
    attackCount = kUnlimited;
    if (const PlayerRef other = FindNearestTarget(kSecondNearest)) SetTargetPlayer(other.Get());
    if (IsStandingOnSameHeightWithTarget())
        Trigger(ZombieState::Move);
    else
        TriggerAttack();
}

// After a stun, while his armour grows again, he has another blow and another attack from afar.
void ZombieWalkRaidboss::TriggerAttack() {
    using enum AnimAttackType;
    const bool isMelee = CheckTargetReached() && IsStandingOnSameHeightWithTarget();
    if (IsArmourGrowing())
        curAttackType = isMelee ? Knife2 : Gun2;
    else
        curAttackType = isMelee ? Knife1 : Gun1;
    Trigger(ZombieState::Attack);
}

void ZombieWalkRaidboss::OnPlayerReached() {
    if (!IsSafeToChangeState()) return;
    if (!HasTarget())
        FindTargetPlayer();
    else if (attackWait > 0 || !IsReadyForAttack())
        Trigger(ZombieState::Idle);
    else
        TriggerAttack();
}

// Walks until the target is near enough for a blow. If the target stands higher or lower than he does, he
// stops and attacks from afar.
void ZombieWalkRaidboss::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        moveDelay = 0.5f;  // seconds in which he only turns to the target
        PutExplorerOnBody();
        ResumeNavigation();
        UpdateNavigationSpeed(moveSpeed);
    }
    if (phase == Phase::Exit) PauseNavigation();
    if (phase != Phase::Update || animator->IsFading()) return;
    const bool isFacing = RotateTowardsPlayer(Time::Delta());
    moveDelay -= Time::Delta();
    if (moveDelay > 0 || !isFacing) return;
    if (attackWait > 0) return Trigger(ZombieState::Idle);
    if (HasTarget() && IsStandingOnSameHeightWithTarget()) {
        if (CheckTargetReached()) return OnPlayerReached();
        UpdateNavigation(/*forceUpdate=*/false, Time::Delta());
    } else if (HasTarget() && attackCount > 0) {
        TriggerAttack();
    } else {
        ConsiderAttack();
    }
}

void ZombieWalkRaidboss::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        stateWait = StateWaitTime;
        currentStunTime = StunMaxTime;
    } else if (phase == Phase::Exit) {
        isStunned = false;
    } else if (currentStunTime > 0) {
        currentStunTime -= Time::Delta();
        if (currentStunTime <= 0) animator->SetTrigger("Idle");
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
