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

// The boss called Butcher. He drops into the battle, and then fights out of holes in the ground:
//   - He hides in a hole for some seconds, and jumps out of a random one.
//   - If his escort is dead, he howls for new helpers. Then he attacks once: with his knife if the player is
//     near, else with a bottle of poison.
//   - He jumps into the nearest hole.
// The blow with the knife is slow, and his head is a weak point during it. When his armour breaks, he is
// stunned. It grows again while he hides.
//
// His state machine follows his animator (played_state.h): `Trigger` only asks the animator for a state.
class ZombieBossButcher final : public HoldsStill<ZombieWalkingBase>, public IProtectable {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6, .result = 2};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Butcher; }
    float AGENT_RADIUS() const override { return 0.8f; }
    float AGENT_HEIGHT() const override { return 2.8f; }
    int AGENT_PRIORITY() const override { return 0; }  // other enemies make way for the boss
    int GetNavMeshAgentId() const override { return kGiantAgent; }
    void CacheStateManager() override {}
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }

    bool IsOutOfReach() const override { return IsHiding(); }
    bool isImmune() override;
    bool CanPushBack() override;
    // Hits on single parts don't make him flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    void ChooseDestination() override;
    bool RotateTowardsPlayer(float deltaTime) override;
    void DestroyAllStones() override { poisons.HideAll(); }  // the boss throws bottles, not stones
    void OnEnterZombie(ZombieBase& zombie);                  // the boss runs into another enemy

    void SetSlowMotion(float animSp) override;
    void ResumeSlowMotion() override;

    // ---- Called by his clips
    // Takes a bottle into his hand. `rightAimBoss` is the damage that breaks it.
    void PreparePoison() { poisons.Take(*this, std::trunc(rightAimBoss)); }
    void AttackDone() override;  // the moment at which the blow lands or the bottle flies

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void OnPhysicsStep() override {}  // the boss's states run in OnFrame
    void ResetLife() override;
    void PrepareStates() override {
        // A ragdoll would switch off his animator, which his states depend on.
        myRagdollState = RagdollState::None;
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
    void CheckIfDrop();  // begins the slide into a hole close by
    void BossDrop();     // moves him during this slide
    void LieOnGround();
    float PaceOfKnife(float step);
    bool IsHiding() const { return Position().y < -0.1f; }  // below the ground, in a hole
    float Progress() const { return animator->State().progress; }
    static Vec3 Nearest(const std::vector<MapPoints<ButcherMovement>::Point>& points, Vec3 from);
    // A battle of several players against him. He has no escort there.
    static bool IsSquadRaid() { return GameHub::instance()->missiontype() == MissionType::RaidBoss; }
    static void Sounds(EffectID id, std::initializer_list<float> delays);  // in seconds

    // These values come from his template.
    ThrownRing poisons;  // the bottles of poison
    ObjectRef Knife;     // lies on the ground after his death
    engine::TemplateRef hole;
    float HideTimeMin = 3, HideTimeMax = 5;          // seconds in a hole
    float AppearTime = 0.6f;                         // the part of the entrance's clip in which he comes down
    float distanceDrop = 3.6f;                       // metres; he slides into a hole that is nearer than this
    float dropSpeed = 15;                            // metres a second
    float jumpTimeL = 0.22f, halfJumpTimeL = 0.11f;  // parts of a jump's clip: the flight, and its way up
    float WeakPointMultiplier = 5;       // for the damage on his head during the blow with the knife
    float SlowTime = 0.4f, SlowDur = 3;  // seconds of that blow: see PaceOfKnife

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    AnimAttackType curAttackType = AnimAttackType::Gun1;  // Gun1 throws a bottle, Knife1 is the knife
    Vec3 appearFrom, appearTo, jump_from, jump_to, bossDropTargetPos;
    float jump_height = 0;       // metres
    float countHidingTime = 0;   // seconds until he comes out of his hole
    float moveDelay = 0;         // seconds until he does the next thing above the ground
    float CountSlowTime = 0;     // seconds since the blow with the knife began
    bool jump_landing = false;   // whether he has landed
    bool jumpTrigged = false;    // whether the next jump has been asked for
    bool canBeDrop = false;      // whether he may slide into a hole close by
    bool bossDropping = false;   // whether he slides into such a hole now
    bool beHit = false;          // whether he was stunned since his last jump, which only happens once
    bool staggers = false;       // whether a stun has been asked for, so that nothing else may begin
    bool butcherImmune = false;  // whether nothing hurts him: between a stun and the next jump
};
DESCRIBE(ZombieBossButcher, poisons, Knife, hole, HideTimeMin, HideTimeMax, AppearTime, distanceDrop,
         dropSpeed, jumpTimeL, halfJumpTimeL, WeakPointMultiplier, SlowTime, SlowDur, PreparePoison,
         AttackDone)

// A component of the collider that surrounds the Butcher. It tells him which enemies he runs into.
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
    weakpoints->SetWeakPoints(1, {});  // the boss has no weak point yet
    // His armour, which needs armor / speedRegenArmor seconds to grow back.
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor),
                                            /*autoRegen=*/false);  // only below the ground: see StateIdle
    InitNavigation();
    SetMoveSpeed(originalSpeed);
    BossFrame::Tread(*this, /*delay=*/1);  // the view shakes when the boss lands
}

// Shows his holes on the ground. They belong to the map, and stay when he is dead.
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
    if (!StepTowardsAction()) return;  // the boss is still being prepared
    // He may die while a skill has stopped his animator. He still has to fall, or the battle would never end.
    if (isDead()) animator->SetSpeed(1);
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
    // Death cancels whatever he was about to do.
    if (state == ZombieState::Dead)
        for (const char* blow : {"AttackKnife", "AttackGun"}) animator->ResetTrigger(blow);
    for (const auto& [stateOfTrigger, name] : kTriggers) {
        if (state == ZombieState::Dead) animator->ResetTrigger(name);
        if (stateOfTrigger == state) animator->SetTrigger(name);
    }
}

void ZombieBossButcher::Sounds(EffectID id, std::initializer_list<float> delays) {
    for (const float delay : delays) SoundManager::instance()->PlayAudio2D(id, delay);
}

// ---- His entrance: he drops from above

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
        constexpr float kIsThere = 0.05f;                                               // metres
        const float fallen = engine::Clamp01(std::pow(Progress() / AppearTime, 3.0f));  // slow at first
        if (Distance(Position(), appearTo) >= kIsThere)
            SetPosition(Lerp(appearFrom, appearTo, fallen));
        else
            ActiveShadow(true);
        RotateTowardsPlayer(Time::Delta());
    } else {
        moveDelay = 0.5f;
        if (!IsSquadRaid()) Gameplay::instance()->CallServant();  // the boss's escort comes
    }
}

// ---- The choice of his next action

// He decides while he rests, unless a skill slows or holds him (IsSafeToChangeState):
//   - If his armour is broken, it begins to grow below the ground. Above the ground he is stunned, but only
//     once between two jumps, and not before his first throw.
//   - In a hole he waits, and then jumps out.
//   - Above the ground he waits too (`moveDelay`). After a jump or a howl he attacks; otherwise he jumps into
//     a hole.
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
        countHidingTime -= Time::Delta();
        if (countHidingTime <= 0) return TriggerJump();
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
    const bool hasAsked = jumpTrigged || curAttackType != AnimAttackType::None;
    if (hasAsked) return;                                    // the animator hasn't left the idle state yet
    const float FarAttackThreshole = IsSquadRaid() ? 2 : 8;  // metres; the knife reaches a player within them
    if (!IsSquadRaid() && Gameplay::instance()->IsAllServantDead()) return Trigger(ZombieState::Howl);
    // His first attack is always a throw, because the first bottle is much harder to destroy (first_blow.h).
    const bool usesKnife =
        !poisons.first.IsAhead(*this) && Distance(Position(), GetTargetPosition()) <= FarAttackThreshole;
    curAttackType = usesKnife ? AnimAttackType::Knife1 : AnimAttackType::Gun1;
    Trigger(ZombieState::Attack);
}

// He calls new helpers. His escort comes when the clip has ended.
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

// Walking. The animator goes to this state by itself after he has thrown a bottle.
void ZombieBossButcher::StateMove(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        animator->ResetTrigger("Walk");
        canBeDrop = false;
        if (IsHiding()) return Trigger(ZombieState::Idle);
        if (!IsSafeToChangeState()) return;
        moveDelay = 0;
        // The explorer is the object that walks ahead on the navigation mesh. His body follows it.
        PutExplorerOnBody();
        explorer->SetTurn(Turn());
        ResumeNavigation();
    } else if (phase == Phase::Update) {
        UpdateNavigation(/*forceUpdate=*/false, Time::Delta());
    } else {
        PauseNavigation();
    }
}

void ZombieBossButcher::ChooseDestination() {
    if (navAgent && navAgent->IsOnMesh()) navAgent->SetDestination(GetTargetPosition());
}

// Gives true when he faces the player.
bool ZombieBossButcher::RotateTowardsPlayer(float deltaTime) {
    constexpr float kTolerance = 2.5f;  // degrees
    constexpr float kQuickness = 2.5f;  // the part of the remaining turn that he makes in a second
    const Vec3 toPlayer = GetHorizontalDir(GetTargetPosition());
    if (GameHub::instance()->IsGameEnd() || toPlayer == Vec3{} ||
        Angle(Object().Forward().Flat(), toPlayer) <= kTolerance)
        return true;
    SetTurn(Slerp(Turn(), engine::Rotation::Look(toPlayer), engine::Clamp01(kQuickness * deltaTime)));
    return false;
}

// ---- Jumps: into a hole, and out of another one

Vec3 ZombieBossButcher::Nearest(const std::vector<MapPoints<ButcherMovement>::Point>& points, Vec3 from) {
    return (*std::ranges::min_element(
                points, {}, [from](const auto& point) { return Distance(point->Position(), from); }))
        ->Position();
}

// From above the ground he jumps into the nearest hole. When he comes out again, he first moves to a random
// hole.
void ZombieBossButcher::ChooseJump() {
    const ButcherMovement& place = *ButcherMovement::instance();
    if (Position().y >= 0) {
        jump_to = Nearest(place.HidePos, Position());
    } else {
        const int randomHole = engine::Random::Range(0, static_cast<int>(place.HidePos.size()));
        SetPosition(place.HidePos[static_cast<std::size_t>(randomHole)]->Position());
        jump_to = Nearest(place.ShowAfterPos, Position());
    }
    jump_from = Position();
    jump_height = std::clamp((jump_to - jump_from).Flat().Length(), 1.0f, 3.0f);
}

// Until kTakeOff he crouches. Then he flies for the part `jumpTimeL` of the clip, and lands.
void ZombieBossButcher::StateJump(StateMachine&, Phase phase) {
    constexpr float kTakeOff = 0.25f;  // part of the clip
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
        const float half = flown / halfJumpTimeL;  // up to 1 he rises, from 1 to 2 he falls
        const float lift = half <= 1 ? Eased(Ease::OutCubic, half) : 1 - Eased(Ease::InExpo, half - 1);
        SetPosition(Lerp(jump_from, jump_to, Eased(Ease::OutQuad, flown / jumpTimeL)) +
                    Vec3::Up() * (jump_height * lift));
    }
    RotateTowardsPlayer(Time::Delta());
}

// If he is above the ground and close to a hole, he slides into the hole at once instead of jumping.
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
    constexpr float kIsThere = 0.1f;  // metres
    if (Distance(Position(), bossDropTargetPos) > kIsThere) return;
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
        // Otherwise a skill that slows or holds him decides about the speed.
        if (hasKnife && IsSafeToChangeState()) animator->SetSpeed(PaceOfKnife(Time::Delta()));
    } else {
        weakpoints->SetWeakPoints(1, {});
        animator->SetSpeed(1);
    }
}

// How fast the clip of the knife plays, so that the player has time to shoot at the head. It slows down to
// kSlow within `SlowTime` seconds. `SlowDur` seconds after the beginning of the blow it becomes faster and
// faster again.
float ZombieBossButcher::PaceOfKnife(float step) {
    constexpr float kSlow = 0.15f;  // part of his usual speed
    CountSlowTime += step;
    const float sinceSlow = std::max(CountSlowTime - SlowDur, 0.0f);
    const float slowness = Eased(engine::Ease::OutQuad, std::min(CountSlowTime / SlowTime, 1.0f));
    return 1 - (1 - kSlow) * slowness + sinceSlow * sinceSlow;
}

void ZombieBossButcher::AttackDone() {
    hasAttackPlayer = false;
    CDebug::Log("AttackDone");
    if (isDead()) return;
    if (curAttackType == AnimAttackType::Knife1) {
        Sounds(EffectID::ButcherKnifeAttack, {0, 0.35f});
        if (targetPlayer()) targetPlayer()->BeHit(damage, /*myModel=*/ZombieModel::None, this);
        return;
    }
    if (!poisons.InHand()) PreparePoison();  // the clip should have done so before
    Sounds(EffectID::fire_explosion, {0});
    poisons.Throw(*this);
}

// ---- Hits

// The stun after his armour has broken.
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

// Holograms are doubles of the player. They can't push him.
bool ZombieBossButcher::CanPushBack() {
    using enum ZombieState;
    return !(LastShotPlayer && LastShotPlayer->isHologram) &&
           IsOneOf(GetCurrentState(), {Idle, Move, Attack, BeHit, Run, Stand});
}

// While he walks, he kills all other enemies in his way.
void ZombieBossButcher::OnEnterZombie(ZombieBase& zombie) {
    constexpr double kDeadly = 10'000'000;
    using enum ZombieState;
    CDebug::Log("Enter zombie");
    const auto& states = zombie.stateManager;
    if (!zombie.IsLiving() || !sm.IsCurrentState(Move) ||
        (states && !IsOneOf(states->currentState, {Move, Attack})))
        return;
    zombie.BeHitSkill({.skill = AnimSkill::Fire,
                       .damage = kDeadly,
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

// ---- His death

// He may die in a hole or in the air. Then his body would be hidden or would float.
void ZombieBossButcher::LieOnGround() {
    constexpr float kSeconds = 0.2f;
    const Vec3 ground =
        IsHiding() ? Nearest(ButcherMovement::instance()->ShowAfterPos, Position()) : Position().Flat();
    engine::Tween::Move(Object(), ground, kSeconds).Ease(engine::Ease::InQuad);
}

void ZombieBossButcher::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    ActiveShadow(true);
    canBeDrop = bossDropping = false;
    LieOnGround();
    poisons.Drop();
    BossFrame::Fall(*this, kEnd);
    constexpr float kKnifeFalls = 1.75f;  // seconds after his death
    constexpr float kKnifeSize = 1.75f;   // on its own it is larger than in his hand
    engine::Timer::After(
        kKnifeFalls,
        [this] {
            Knife->SetParent(Object().Parent());
            Knife->SetPosition(Position());
            Knife->SetLocalScale(Vec3::One() * kKnifeSize);
            Knife->SetActive(true);
        },
        this);
}

}  // namespace Orvale
