#include "battle/gameplay.h"
#include "battle/level/markers.h"
#include "core/is_one_of.h"
#include "core/state_machine.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/gear/protector.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Vec3;

// Why the Sailor hops: he carries a container half way to the player to throw it from there, he comes nearer,
// or he goes back.
DESCRIBED_ENUM(SailorJumpType, int, JumpOnContainerForThrow = 0, JumpToPlayer = 1, JumpBack = 2)

// The Sailor. He never walks, but hops between five places: one at the back, two half way, two at the front.
// - At first he picks up a container at the back, hops half way, throws it, howls, and hops back for another.
// - Below half of his health he rages. He hops to the front, strikes three times and hops back half way. From
//   there he throws his anchor, again and again until the player shoots it down. Then he comes back.
// - When his armour breaks, he falls. Then he throws his anchor, or comes nearer in his rage.
//
// Each clip calls EndAnimCallback at its end. That makes him idle, and StateIdle at once begins `nextAction`.
class ZombieSailor final : public HoldsStill<ZombieWalkingBase>, public IProtectable {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 5, .result = 4};  // seconds after his death
    static constexpr float kHopBegins = 0.25f, kHopEnds = 1;  // seconds since the beginning of a hop's clip

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Sailor; }
    float AGENT_RADIUS() const override { return 2.5f; }
    float AGENT_HEIGHT() const override { return 6.5f; }
    int AGENT_PRIORITY() const override { return 50; }
    float _delayShowBoss() const override { return 1; }  // has no visible effect
    float GetRadius() const override { return 3.5f; }
    bool CanPushBack() override { return false; }
    void PushBackV2(float) override {}
    void PushBackV2(Vec3, float, bool) override {}
    void CacheStateManager() override {}
    void ChooseDestination() override {}
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    ZombieState GetCurrentState() const override {
        return sm ? ZombieState{sm->cur_state()} : ZombieState::None;
    }

    bool isImmune() override;
    // Hits on single parts don't make him flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    void DestroyAllStones() override;

    // ---- Called by his clips
    void EndAnimCallback() { Trigger(ZombieState::Idle); }
    void OnPickContainerDone();  // the container is in his hand now
    void OnThrowContainer();
    void OnThrowAnchor();
    void AttackDone() override;  // a blow lands

private:
    void ResetLife() override;
    void PrepareStates() override;
    void ShowModel() override;
    void Enter(AppearanceType) override;
    void OnFrame() override;
    void OnPhysicsStep() override {}
    void OnDestroy() override;

    void Trigger(ZombieState state);
    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateJump(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateHowl(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);

    void PickContainer();      // begins to pick up a container
    void MeleAttack();         // strikes the player, or hops back after three blows
    void LongRangeAttack();    // throws his anchor
    void JumpNextPos();        // in spite of its name, only chooses `nextpos`
    bool RandomNextJumpPos();  // chooses `nextpos` as `jumpType` says; false if there is no such place
    void OnProtectorStateChanged(StateMachine& states);
    bool IsAtFront() const { return curpos->nextpos.empty(); }
    static engine::Ref<JumpPos> AnyOf(const std::vector<engine::Ref<JumpPos>>& places);

    ThrownRing container, anchor;
    ObjectRef places;  // the parent of the five places between which he hops
    engine::Ref<engine::Animator> animator;
    std::optional<StateMachine> sm;

    engine::Ref<JumpPos> curpos, nextpos;       // where he stands, and where his next hop ends
    engine::Ref<OBThrowByZombie> thrownAnchor;  // the anchor that he has thrown in the current clip, or null
    SailorJumpType jumpType = SailorJumpType::JumpOnContainerForThrow;
    ZombieState nextAction = ZombieState::PickUpItem;
    bool rageMode = false;             // whether he has had less than half of his health
    bool jump_landing = false;         // whether he has landed from the current hop
    bool hasRisen = false;             // whether he gets up, or has got up, from the last fall
    float timeHurt = 0, jumptime = 0;  // seconds since he fell, and since the clip of the hop began
    int meleattacktype = 0;            // the last of his three blows, or 0 before the first
    int rageAttackCount = 0;           // how many blows he has struck in a row

    // Values of the animator's AttackType. The clip is the same for both throws of the anchor.
    static constexpr int kAnchor1 = 1, kAnchor2 = 2, kLeftStrike = 3, kRightStrike = 4, kCrush = 5;
};
DESCRIBE(ZombieSailor, container, anchor, EndAnimCallback, OnPickContainerDone, OnThrowContainer,
         OnThrowAnchor, AttackDone)

// ---- From his entrance to his end

void ZombieSailor::ResetLife() {
    animator = Get<engine::Animator>();
    rageMode = false;
    rageAttackCount = 0;
}

void ZombieSailor::PrepareStates() {
    myRagdollState = RagdollState::None;
    BossFrame::Join(*this);
    sm.emplace();
    using enum ZombieState;
    sm->RegisterState(Appear, this, &ZombieSailor::StateAppear);
    sm->RegisterState(Idle, this, &ZombieSailor::StateIdle);
    sm->RegisterState(Jump, this, &ZombieSailor::StateJump);
    sm->RegisterState(BeHit, this, &ZombieSailor::StateBeHit);
    sm->RegisterState(Attack, this, &ZombieSailor::StateAttack);
    sm->RegisterState(Howl, this, &ZombieSailor::StateHowl);
    sm->RegisterState(Dead, this, &ZombieSailor::StateDead);
    // Throw and PickUpItem need no code: the events in their clips do everything.
}

void ZombieSailor::ShowModel() {
    ZombieWalkingBase::ShowModel();
    if (!places) {
        places = engine::Template::Named("Prefab/SetUpScene/SailorJumpPoint")->Clone();
        OnDead.Add([this] { Trigger(ZombieState::Dead); });
    }
    curpos = places->Child(0).Get<JumpPos>();  // the place at the back
    nextpos = nullptr;
}

void ZombieSailor::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    Trigger(ZombieState::Appear);
    nextAction = ZombieState::PickUpItem;
    SetMoveSpeed(originalSpeed);
    const auto secondsToRegrow = static_cast<float>(armor / speedRegenArmor);
    protector = std::make_shared<Protector>(*this, armor, secondsToRegrow, /*autoRegen=*/true);
    protector->OnStateChangeHandler().Add([this](StateMachine& states) { OnProtectorStateChanged(states); });
    weakpoints->SetWeakPoints(/*multiplier=*/1, {});  // the boss has no weak points yet
}

void ZombieSailor::OnFrame() {
    if (!StepTowardsAction()) return;
    rageMode = rageMode || CurTotalHP() < totalHP / 2;
    sm->Update(engine::Time::Delta());
    ZombieBase::OnFrame();
}

void ZombieSailor::OnDestroy() {
    DestroyAllStones();
    container.DestroyAll();
    anchor.DestroyAll();
    if (places) places->Destroy();
}

void ZombieSailor::DestroyAllStones() {
    container.HideAll();
    anchor.HideAll();
}

void ZombieSailor::Trigger(ZombieState state) {
    if (!animator || !BossFrame::MayEnter(*this, state)) return;
    animator->SetInt("State", engine::Index(state));
    // Without this trigger, the animator wouldn't play the clip of a hop or of the anchor twice in a row.
    animator->SetTrigger("ResetAttack");
    sm->SwitchState(state);
}

// ---- His actions, one after the other

void ZombieSailor::StateAppear(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    Object().SetPlace(curpos->Position(), engine::Rotation::Euler(0, zombieRotateY, 0));
    SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);  // several bosses share this sound
    BossFrame::Tread(*this, /*delay=*/0.5f);
}

void ZombieSailor::StateIdle(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    // In his rage he throws the next anchor at once, unless the player has shot down the last one.
    const auto lastAnchor = std::exchange(thrownAnchor, nullptr);
    if (lastAnchor && rageMode && !lastAnchor->Destroyed()) return LongRangeAttack();
    switch (nextAction) {
        using enum ZombieState;
        case Attack:
            return rageMode && IsAtFront() ? MeleAttack() : LongRangeAttack();
        case Jump:
            if (jumpType == SailorJumpType::JumpOnContainerForThrow) {
                nextAction = Throw;
                JumpNextPos();
                Trigger(Jump);
            } else if (RandomNextJumpPos()) {
                nextAction = Jump;  // the boss hops on until there is no further place in this direction
                Trigger(Jump);
            } else if (jumpType == SailorJumpType::JumpToPlayer) {
                MeleAttack();
            } else if (rageMode) {
                LongRangeAttack();
            } else {
                PickContainer();
            }
            return;
        case Throw:
            nextAction = Howl;
            return Trigger(Throw);
        case Howl:
            nextAction = Jump;
            jumpType = rageMode ? SailorJumpType::JumpToPlayer : SailorJumpType::JumpBack;
            return Trigger(Howl);
        case PickUpItem:
            return PickContainer();
        default:
            return;
    }
}

void ZombieSailor::PickContainer() {
    nextAction = ZombieState::Jump;
    jumpType = SailorJumpType::JumpOnContainerForThrow;
    Trigger(ZombieState::PickUpItem);
}

// ---- Hops. `nextpos` of a place lists the places nearer to the player, and `prevertpos` those behind it.

engine::Ref<JumpPos> ZombieSailor::AnyOf(const std::vector<engine::Ref<JumpPos>>& places) {
    return places[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(places.size())))];
}

// Chooses a place that is nearer to the player. If there is none, he hops on the spot.
void ZombieSailor::JumpNextPos() {
    if (!curpos->nextpos.empty()) nextpos = AnyOf(curpos->nextpos);
    if (!nextpos) nextpos = curpos;
}

bool ZombieSailor::RandomNextJumpPos() {
    const bool isBack = jumpType == SailorJumpType::JumpBack;
    const std::vector<engine::Ref<JumpPos>>& choice = isBack ? curpos->prevertpos : curpos->nextpos;
    if (choice.empty()) return false;
    const auto pick = AnyOf(choice);
    const bool wouldLeaveHalfWay = isBack && rageMode && pick->prevertpos.empty();
    if (wouldLeaveHalfWay) return false;  // in his rage he doesn't go back further
    nextpos = pick;
    return true;
}

void ZombieSailor::StateJump(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        jumptime = 0;
        jump_landing = false;
    }
    if (phase != Phase::Update) return;
    jumptime += machine.deltaTime() * animator->Speed();  // when ice stops his clip, he hangs in the air
    const float progress = engine::Clamp01((jumptime - kHopBegins) / (kHopEnds - kHopBegins));
    const float share = jump_landing ? 1 : Eased(engine::Ease::OutQuad, progress);  // of the way
    SetPosition(Lerp(curpos->Position(), nextpos->Position(), share));
    RotateTowardsPlayer(machine.deltaTime());
    if (jumptime <= kHopEnds) return;
    const bool hasLandedBefore = std::exchange(jump_landing, true);
    if (hasLandedBefore) return;
    BossFrame::Tread(*this);
    curpos = nextpos;
}

// ---- The container

// In spite of its name, `rightAimBoss` is the health of the things that he throws. The value comes from the
// table of all enemies.
void ZombieSailor::OnPickContainerDone() {
    if (sm->IsCurrentState(ZombieState::PickUpItem)) container.Take(*this, std::trunc(rightAimBoss));
}

void ZombieSailor::OnThrowContainer() {
    if (isDead()) return;
    weakpoints->SetWeakPoints(/*multiplier=*/1, {});
    container.Throw(*this);
}

// ---- His armour breaks, and he falls

// After the fall he throws his anchor. In his rage he hops nearer instead, or strikes if he is at the front.
void ZombieSailor::OnProtectorStateChanged(StateMachine& states) {
    if (!states.IsCurrentState(Protector::STATE_BROKEN) || isDead()) return;
    Trigger(ZombieState::BeHit);
    const bool comesNearer = rageMode && !IsAtFront();
    if (comesNearer) jumpType = SailorJumpType::JumpToPlayer;
    nextAction = comesNearer ? ZombieState::Jump : ZombieState::Attack;
}

void ZombieSailor::StateBeHit(StateMachine& machine, Phase phase) {
    constexpr float kLiesAtFront = 0.5f, kLiesElsewhere = 3;  // seconds until he gets up
    if (phase == Phase::Enter) {
        timeHurt = 0;
        hasRisen = false;
        thrownAnchor = nullptr;
        container.Drop();
        anchor.Drop();
    }
    if (phase != Phase::Update) return;
    timeHurt += machine.deltaTime();
    if (timeHurt <= (IsAtFront() ? kLiesAtFront : kLiesElsewhere)) return;
    const bool isRising = std::exchange(hasRisen, true);
    if (!isRising) animator->SetTrigger("FallReturn");
}

// ---- Blows and the anchor

void ZombieSailor::LongRangeAttack() {
    animator->SetInt("AttackType", engine::Random::Range(kAnchor1, kAnchor2 + 1));
    nextAction = ZombieState::Howl;
    Trigger(ZombieState::Attack);
}

// He strikes three times in a row, and then hops back. Before each blow his armour is whole again.
void ZombieSailor::MeleAttack() {
    constexpr int kBlowsInARow = 3;
    if (rageAttackCount >= kBlowsInARow) {
        rageAttackCount = 0;
        jumpType = SailorJumpType::JumpBack;
        if (!RandomNextJumpPos()) nextpos = curpos;
        nextAction = ZombieState::Jump;
        return Trigger(ZombieState::Jump);
    }
    meleattacktype = kLeftStrike + rageAttackCount;
    ++rageAttackCount;
    animator->SetInt("AttackType", meleattacktype);
    nextAction = ZombieState::Attack;
    protector->RegenImmediate();
    Trigger(ZombieState::Attack);
}

// Before a throw he takes the anchor into his hand. While he strikes, hits on the part that strikes do many
// times the damage.
void ZombieSailor::StateAttack(StateMachine&, Phase phase) {
    using enum ZombiePart;
    if (phase == Phase::Exit) weakpoints->SetWeakPoints(/*multiplier=*/1, {});
    if (phase != Phase::Enter) return;
    if (!rageMode || !IsAtFront())
        anchor.Take(*this, std::trunc(rightAimBoss));
    else if (meleattacktype == kLeftStrike)
        weakpoints->SetWeakPoints(/*multiplier=*/20, {LeftArmUpper, LeftArmBelow});
    else if (meleattacktype == kRightStrike)
        weakpoints->SetWeakPoints(/*multiplier=*/20, {RightArmUpper, RightArmBelow});
    else
        weakpoints->SetWeakPoints(/*multiplier=*/10, {BodyBelow});
}

void ZombieSailor::OnThrowAnchor() {
    thrownAnchor = anchor.InHand();
    anchor.Throw(*this);
}

void ZombieSailor::AttackDone() {
    hasAttackPlayer = false;
    BossFrame::SoundBlow();
    if (const auto& player = GameHub::instance()->player) player->BeHit(damage, ZOMBIE_TYPE(), this);
}

void ZombieSailor::StateHowl(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);
}

bool ZombieSailor::isImmune() {
    using enum ZombieState;
    return IsOneOf(GetCurrentState(), {Appear, Jump, Throw, PickUpItem});
}

void ZombieSailor::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    container.Drop();
    BossFrame::Fall(*this, kEnd);
}

}  // namespace Orvale
