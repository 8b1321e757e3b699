#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "battle/level/butcher_points.h"
#include "core/is_one_of.h"
#include "core/state_machine.h"
#include "effects/sound_manager.h"
#include "engine/core/ease.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/physics/collider.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/played_state.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/gear/protector.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The butcher. He fights out of holes in the ground: he waits in one, jumps out of any, attacks once and
// jumps back. His knife is slow, and his head lies open meanwhile. Broken armour stuns him, and grows again
// below the ground.
//
// His state machine follows his animator.
class ZombieBossButcher final : public HoldsStill<ZombieWalkingBase>, public IProtectable {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6, .result = 2};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Butcher; }
    float AGENT_RADIUS() const override { return 0.8f; }
    float AGENT_HEIGHT() const override { return 2.8f; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    void CacheStateManager() override {}
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }

    bool IsOutOfReach() const override { return IsHiding(); }
    bool isImmune() override;
    bool CanPushBack() override;
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    void ChooseDestination() override;
    bool RotateTowardsPlayer(float deltaTime) override;
    void DestroyAllStones() override { poisons.HideAll(); }
    void OnEnterZombie(ZombieBase& zombie);

    void SetSlowMotion(float animSp) override;
    void ResumeSlowMotion() override;

    // ---- Called by his clips
    void PreparePoison() { poisons.Take(*this, std::trunc(rightAimBoss)); }
    void AttackDone() override;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnPhysicsStep() override {}
    void ResetLife() override;
    void PrepareStates() override {
        myRagdollState = RagdollState::None;  // that would end his clips, and his state follows them
        BossFrame::Join(*this);
    }
    void Enter(AppearanceType) override;
    void OpenHoles();

    void Trigger(ZombieState state);
    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateMove(StateMachine&, Phase phase);
    void StateJump(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateHowl(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);

    void ChooseJump();
    void TriggerJump();
    void TriggerAttack();
    void CheckIfDrop();
    void BossDrop();
    void LieOnGround();
    float PaceOfKnife(float step);
    bool IsHiding() const { return Position().y < -0.1f; }
    float Progress() const { return animator->State().progress; }
    static Vec3 Nearest(const std::vector<MapPoints<ButcherMovement>::Point>& points, Vec3 from);
    static bool IsSquadRaid() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }
    static void Sounds(EffectID id, std::initializer_list<float> delays);

    // From his template
    ThrownRing poisons;
    ObjectRef Knife;  // lies where he fell, once his body is gone
    engine::TemplateRef hole;
    float HideTimeMin = 3, HideTimeMax = 5;
    float AppearTime = 0.6f;  // the part of the clip in which he comes down
    float distanceDrop = 3.6f, dropSpeed = 15;
    float jumpTimeL = 0.22f, halfJumpTimeL = 0.11f;  // of a jump's clip
    float WeakPointMultiplier = 5, SlowTime = 0.4f, SlowDur = 3;

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    AnimAttackType curAttackType = AnimAttackType::Gun1;
    Vec3 appearFrom, appearTo, jump_from, jump_to, bossDropTargetPos;
    float jump_height = 0, countHidingTime = 0, moveDelay = 0, CountSlowTime = 0;
    bool jump_landing = false, jumpTrigged = false, canBeDrop = false, bossDropping = false;
    bool beHit = false;          // stunned since his last jump
    bool staggers = false;       // this rest ends in a stun: nothing else may begin
    bool butcherImmune = false;  // from a stun to the next jump
};
DESCRIBE(ZombieBossButcher, poisons, Knife, hole, HideTimeMin, HideTimeMax, AppearTime, distanceDrop,
         dropSpeed, jumpTimeL, halfJumpTimeL, WeakPointMultiplier, SlowTime, SlowDur, PreparePoison,
         AttackDone)

// On the butcher's trigger: tells him whom he runs into.
class ButcherColliderTrigger : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<ZombieBossButcher> butcher;

private:
    void OnTriggerEnter(engine::Collider& other) override {
        if (other.Object().Tag() != DDefine::ZombieTag) return;
        if (const auto zombie = other.Get<ZombieBase>(); zombie && zombie != butcher)
            butcher->OnEnterZombie(*zombie);
    }
};
DESCRIBE(ButcherColliderTrigger, butcher)

// ---- A life

void ZombieBossButcher::OnCreate() {
    using enum ZombieState;
    ZombieWalkingBase::OnCreate();
    animator = Get<engine::Animator>();
    OnZombieDie.Add([this] { Trigger(Dead); });
    sm.RegisterState(Appear, this, &ZombieBossButcher::StateAppear);
    sm.RegisterState(Idle, this, &ZombieBossButcher::StateIdle);
    sm.RegisterState(Move, this, &ZombieBossButcher::StateMove);
    sm.RegisterState(BeHit, this, &ZombieBossButcher::StateBeHit);
    sm.RegisterState(Attack, this, &ZombieBossButcher::StateAttack);
    sm.RegisterState(Dead, this, &ZombieBossButcher::StateDead);
    sm.RegisterState(Jump, this, &ZombieBossButcher::StateJump);
    sm.RegisterState(Howl, this, &ZombieBossButcher::StateHowl);
}

void ZombieBossButcher::ResetLife() {
    sm.Reset();
    animator->BeginAnew();
    animator->SetSpeed(1);
    Knife->SetActive(false);
    curAttackType = AnimAttackType::Gun1;
    jumpTrigged = canBeDrop = bossDropping = beHit = butcherImmune = false;
    moveDelay = 0;
}

void ZombieBossButcher::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    SetPosition(zombieStartPos);
    OpenHoles();
    poisons.HideAll();
    curAppearType = AnimAppearType::Jump;
    Trigger(ZombieState::Appear);
    weakpoints->SetWeakPoints(1, {});
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor), false);
    InitNavigation();
    SetMoveSpeed(originalSpeed);
    BossFrame::Tread(*this, 1);
}

// The ground shows where he may come from, for as long as the place stands.
void ZombieBossButcher::OpenHoles() {
    const auto& place = ButcherMovement::instance();
    if (place->Find("Mouths")) return;
    const auto mouths = engine::SceneObject::Create("Mouths", &place->Object());
    for (const auto& point : place->HidePos) hole->Clone(mouths.Get())->SetPosition(point->Position().Flat());
}

void ZombieBossButcher::OnDestroy() {
    poisons.DestroyAll();
    if (Knife) Knife->Destroy();
}

void ZombieBossButcher::OnFrame() {
    constexpr Played<ZombieState> kStates[] = {
        {"AppearJump", ZombieState::Appear}, {"AppearAngry", ZombieState::Appear},
        {"Idle", ZombieState::Idle},         {"Behit", ZombieState::BeHit},
        {"Walk", ZombieState::Move},         {"Jump2", ZombieState::Jump},
        {"AttackGun", ZombieState::Attack},  {"AttackKnife", ZombieState::Attack},
        {"Dead", ZombieState::Dead},         {"Howl", ZombieState::Howl}};
    if (!StepTowardsAction()) return;
    if (isDead()) animator->SetSpeed(1);  // also who dies held still has to fall, or the battle never ends
    CheckIfDrop();
    BossDrop();
    if (const auto state = PlayedState(*animator, kStates)) sm.SwitchState(*state);
    sm.Update(Time::Delta());
    ZombieBase::OnFrame();
}

void ZombieBossButcher::Trigger(ZombieState state) {
    constexpr std::pair<ZombieState, const char*> kTriggers[] = {
        {ZombieState::Idle, "Idle"}, {ZombieState::Move, "Walk"},     {ZombieState::BeHit, "Behit"},
        {ZombieState::Dead, "Dead"}, {ZombieState::Appear, "Appear"}, {ZombieState::Jump, "Jump"},
        {ZombieState::Howl, "Angry"}};
    if (!BossFrame::MayEnter(*this, state)) return;
    if (state == ZombieState::Attack)
        return animator->SetTrigger(curAttackType == AnimAttackType::Knife1 ? "AttackKnife" : "AttackGun");
    if (state == ZombieState::Dead)
        for (const char* blow : {"AttackKnife", "AttackGun"}) animator->ResetTrigger(blow);
    for (const auto& [of, name] : kTriggers) {
        if (state == ZombieState::Dead) animator->ResetTrigger(name);  // what he was about to do
        if (of == state) animator->SetTrigger(name);
    }
}

void ZombieBossButcher::Sounds(EffectID id, std::initializer_list<float> delays) {
    for (const float delay : delays) SoundManager::instance()->PlayAudio2D(id, delay);
}

// ---- He comes down

void ZombieBossButcher::StateAppear(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        appearFrom = zombieStartPos;
        appearTo = ButcherMovement::instance()->AppearPos.front()->Position();
        ActiveShadow(false);
        Sounds(EffectID::ButcherHowl, {0, 2});
        Sounds(EffectID::ButcherKnifeAttack, {3, 4});
        FindTargetPlayer();
        canBeDrop = false;
    } else if (phase == Phase::Update) {
        if (Distance(Position(), appearTo) >= 0.05f)
            SetPosition(Lerp(appearFrom, appearTo, engine::Clamp01(std::pow(Progress() / AppearTime, 3.0f))));
        else
            ActiveShadow(true);
        RotateTowardsPlayer(Time::Delta());
    } else {
        moveDelay = 0.5f;
        if (!IsSquadRaid()) Gameplay::instance()->CallServant();
    }
}

// ---- What he does next

void ZombieBossButcher::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        curAttackType = AnimAttackType::None;
        jumpTrigged = staggers = false;
        countHidingTime = engine::Random::Range(HideTimeMin, HideTimeMax);
        animator->ResetTrigger("Behit");
        canBeDrop = true;
        FindTargetPlayer();
    }
    if (phase != Phase::Update || staggers || !IsSafeToChangeState() || bossDropping) return;
    if (protector->IsBroken()) {
        if (IsHiding()) {
            protector->StartRegen();
        } else if (!poisons.first.IsAhead(*this) && !beHit) {
            beHit = staggers = true;
            return Trigger(ZombieState::BeHit);
        }
    }
    if (IsHiding()) {
        if ((countHidingTime -= Time::Delta()) <= 0) return TriggerJump();
        return StopNavigation();
    }
    if (moveDelay > 0) {
        moveDelay -= Time::Delta();
        RotateTowardsPlayer(Time::Delta());
    } else if (IsOneOf(ZombieState{machine.prev_state()}, {ZombieState::Jump, ZombieState::Howl})) {
        TriggerAttack();
    } else {
        TriggerJump();
    }
}

void ZombieBossButcher::TriggerJump() {
    if (!std::exchange(jumpTrigged, true)) Trigger(ZombieState::Jump);
}

void ZombieBossButcher::TriggerAttack() {
    if (jumpTrigged || curAttackType != AnimAttackType::None) return;  // once in this rest
    const float FarAttackThreshole = IsSquadRaid() ? 2 : 8;
    if (!IsSquadRaid() && Gameplay::instance()->IsAllServantDead()) return Trigger(ZombieState::Howl);
    const bool isNear =
        !poisons.first.IsAhead(*this) && Distance(Position(), GetTargetPosition()) <= FarAttackThreshole;
    curAttackType = isNear ? AnimAttackType::Knife1 : AnimAttackType::Gun1;
    Trigger(ZombieState::Attack);
}

void ZombieBossButcher::StateHowl(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        animator->ResetTrigger("Angry");
        if (IsHiding()) return;
        Sounds(EffectID::ButcherHowl, {0});
        Sounds(EffectID::ButcherKnifeAttack, {1, 2});
    } else if (phase == Phase::Exit && !IsHiding() && !IsSquadRaid() && !isDeadAlready) {
        Gameplay::instance()->CallServant();
    }
}

void ZombieBossButcher::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        animator->ResetTrigger("Walk");
        canBeDrop = false;
        if (IsHiding()) return Trigger(ZombieState::Idle);
        if (!IsSafeToChangeState()) return;
        moveDelay = 0;
        PutExplorerOnBody();
        explorer->SetTurn(Turn());  // which he follows
        ResumeNavigation();
    } else if (phase == Phase::Update) {
        UpdateNavigation(false, Time::Delta());
    } else {
        PauseNavigation();
    }
}

void ZombieBossButcher::ChooseDestination() {
    if (navAgent && navAgent->IsOnMesh()) navAgent->SetDestination(GetTargetPosition());
}

bool ZombieBossButcher::RotateTowardsPlayer(float deltaTime) {
    const Vec3 way = GetHorizontalDir(GetTargetPosition());
    if (GameHub::instance()->IsGameEnd() || way == Vec3{} || Angle(Object().Forward().Flat(), way) <= 2.5f)
        return true;
    SetTurn(Slerp(Turn(), engine::Rotation::Look(way), engine::Clamp01(2.5f * deltaTime)));
    return false;
}

// ---- Into a hole and out of another

Vec3 ZombieBossButcher::Nearest(const std::vector<MapPoints<ButcherMovement>::Point>& points, Vec3 from) {
    return (*std::ranges::min_element(
                points, {}, [from](const auto& point) { return Distance(point->Position(), from); }))
        ->Position();
}

void ZombieBossButcher::ChooseJump() {
    const ButcherMovement& place = *ButcherMovement::instance();
    if (Position().y >= 0) {
        jump_to = Nearest(place.HidePos, Position());
    } else {
        SetPosition(place
                        .HidePos[static_cast<std::size_t>(
                            engine::Random::Range(0, static_cast<int>(place.HidePos.size())))]
                        ->Position());
        jump_to = Nearest(place.ShowAfterPos, Position());
    }
    jump_from = Position();
    jump_height = std::clamp((jump_to - jump_from).Flat().Length(), 1.0f, 3.0f);
}

void ZombieBossButcher::StateJump(StateMachine&, Phase phase) {
    constexpr float kTakeOff = 0.25f;  // of the clip
    if (phase == Phase::Enter) {
        animator->ResetTrigger("Jump");
        ChooseJump();
        moveDelay = 0.5f;
        ActiveShadow(false);
        butcherImmune = canBeDrop = jump_landing = false;
    } else if (phase == Phase::Exit) {
        if (isDeadAlready) return;
        SetPosition(jump_to);
        ActiveShadow(!IsHiding());
        beHit = false;
    } else if (const float flown = Progress() - kTakeOff; flown > jumpTimeL) {
        SetPosition(jump_to);
        if (!std::exchange(jump_landing, true)) BossFrame::Tread(*this);
    } else if (flown > 0) {
        using engine::Ease, engine::Eased;
        const float half = flown / halfJumpTimeL,
                    lift = half <= 1 ? Eased(Ease::OutCubic, half) : 1 - Eased(Ease::InExpo, half - 1);
        SetPosition(Lerp(jump_from, jump_to, Eased(Ease::OutQuad, flown / jumpTimeL)) +
                    Vec3::Up() * (jump_height * lift));
    }
    RotateTowardsPlayer(Time::Delta());
}

// A hole close by takes him in at once.
void ZombieBossButcher::CheckIfDrop() {
    if (IsHiding() || !canBeDrop || bossDropping || isDeadAlready) return;
    for (const auto& point : ButcherMovement::instance()->HidePos) {
        if (Distance(point->Position(), Position()) >= distanceDrop) continue;
        bossDropping = true;
        bossDropTargetPos = point->Position();
        colliderZb->SetEnabled(false);
        return Trigger(ZombieState::Idle);
    }
}

void ZombieBossButcher::BossDrop() {
    if (!bossDropping) return;
    SetPosition(MoveTowards(Position(), bossDropTargetPos, dropSpeed * Time::Delta()));
    if (Distance(Position(), bossDropTargetPos) > 0.1f) return;
    bossDropping = canBeDrop = false;
    colliderZb->SetEnabled(true);
    Trigger(ZombieState::Idle);
}

// ---- Knife and poison

void ZombieBossButcher::StateAttack(StateMachine&, Phase phase) {
    const bool hasKnife = curAttackType == AnimAttackType::Knife1;
    if (phase == Phase::Enter) {
        CountSlowTime = 0;
        animator->ResetTrigger("AttackKnife");
        animator->ResetTrigger("AttackGun");
        canBeDrop = true;
        if (!hasKnife) return;
        weakpoints->SetWeakPoints(WeakPointMultiplier, {ZombiePart::Head});
        Sounds(EffectID::ButcherKnifeAttack, {0, 1});
    } else if (phase == Phase::Update) {
        RotateTowardsPlayer(Time::Delta());
        if (hasKnife && IsSafeToChangeState()) animator->SetSpeed(PaceOfKnife(Time::Delta()));
    } else {
        weakpoints->SetWeakPoints(1, {});
        animator->SetSpeed(1);
    }
}

// Slower and slower, then for a while as slow as that, and faster and faster.
float ZombieBossButcher::PaceOfKnife(float step) {
    constexpr float kSlow = 0.15f;  // of his usual pace
    CountSlowTime += step;
    const float sinceSlow = std::max(CountSlowTime - SlowDur, 0.0f);
    return 1 - (1 - kSlow) * Eased(engine::Ease::OutQuad, std::min(CountSlowTime / SlowTime, 1.0f)) +
           sinceSlow * sinceSlow;
}

void ZombieBossButcher::AttackDone() {
    hasAttackPlayer = false;
    CDebug::Log("AttackDone");
    if (isDead()) return;
    if (curAttackType == AnimAttackType::Knife1) {
        Sounds(EffectID::ButcherKnifeAttack, {0, 0.35f});
        if (targetPlayer()) targetPlayer()->BeHit(damage, ZombieModel::None, this);
        return;
    }
    if (!poisons.InHand()) PreparePoison();
    Sounds(EffectID::fire_explosion, {0});
    poisons.Throw(*this);
}

// ---- Hits

void ZombieBossButcher::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        canBeDrop = true;
        poisons.Drop();
    }
    if (phase != Phase::Exit) return;
    moveDelay = 0;
    butcherImmune = true;
}

bool ZombieBossButcher::isImmune() {
    return sm.IsCurrentState(ZombieState::Appear) || (butcherImmune && !IsHiding());
}

bool ZombieBossButcher::CanPushBack() {
    using enum ZombieState;
    return !(LastShotPlayer && LastShotPlayer->isHologram) &&
           IsOneOf(GetCurrentState(), {Idle, Move, Attack, BeHit, Run, Stand});
}

// Those in his way die while he walks.
void ZombieBossButcher::OnEnterZombie(ZombieBase& zombie) {
    using enum ZombieState;
    CDebug::Log("Enter zombie");
    const auto& states = zombie.stateManager;
    if (!zombie.IsLiving() || !sm.IsCurrentState(Move) ||
        (states && !IsOneOf(states->currentState, {Move, Attack})))
        return;
    zombie.BeHitSkill({.skill = AnimSkill::Fire,
                       .damage = 10'000'000,
                       .pointHit = Position(),
                       .dir = zombie.Position() + Vec3::Up() - Position(),
                       .isRagdoll = true});
}

void ZombieBossButcher::SetSlowMotion(float animSp) {
    ZombieWalkingBase::SetSlowMotion(animSp);
    poisons.SlowMotion(animSp);
}

void ZombieBossButcher::ResumeSlowMotion() {
    ZombieWalkingBase::ResumeSlowMotion();
    poisons.SlowMotion(1);
}

// ---- His end

// Also who dies over a hole or in it.
void ZombieBossButcher::LieOnGround() {
    const Vec3 ground =
        IsHiding() ? Nearest(ButcherMovement::instance()->ShowAfterPos, Position()) : Position().Flat();
    engine::Tween::Move(Object(), ground, 0.2f).Ease(engine::Ease::InQuad);
}

void ZombieBossButcher::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    ActiveShadow(true);
    canBeDrop = bossDropping = false;
    LieOnGround();
    poisons.Drop();
    BossFrame::Fall(*this, kEnd);
    engine::Timer::After(
        1.75f,
        [this] {
            Knife->SetParent(Object().Parent());
            Knife->SetPosition(Position());
            Knife->SetLocalScale(Vec3::One() * 1.75f);
            Knife->SetActive(true);
        },
        this);
}

}  // namespace Orvale
