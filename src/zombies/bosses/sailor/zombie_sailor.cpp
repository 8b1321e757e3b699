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

DESCRIBED_ENUM(SailorJumpType, int, JumpOnContainerForThrow = 0, JumpToPlayer = 1, JumpBack = 2)

// The Sailor. He never walks: he hops from place to place, throws a container from half way, howls and hops
// back for the next one. Below half his health he rages: he comes up for three blows, and then throws his
// anchor.
//
// `nextAction` is what he does as soon as a clip has ended, so every clip must call EndAnimCallback.
class ZombieSailor final : public HoldsStill<ZombieWalkingBase>, public IProtectable {
    DESCRIBED(ZombieWalkingBase)
public:
    using Phase = StateMachine::Phase;
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 5, .result = 4};
    static constexpr float kHopBegins = 0.25f, kHopEnds = 1;  // seconds after a jump's clip has begun

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Sailor; }
    float AGENT_RADIUS() const override { return 2.5f; }
    float AGENT_HEIGHT() const override { return 6.5f; }
    int AGENT_PRIORITY() const override { return 50; }
    float _delayShowBoss() const override { return 1; }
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
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    void DestroyAllStones() override;

    // ---- Called by his clips
    void EndAnimCallback() { Trigger(ZombieState::Idle); }
    void OnPickContainerDone();
    void OnThrowContainer();
    void OnThrowAnchor();
    void AttackDone() override;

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

    void PickContainer();
    void MeleAttack();
    void LongRangeAttack();
    void JumpNextPos();
    bool RandomNextJumpPos();
    void OnProtectorStateChanged(StateMachine& states);
    bool IsAtFront() const { return curpos->nextpos.empty(); }
    static engine::Ref<JumpPos> AnyOf(const std::vector<engine::Ref<JumpPos>>& places);

    ThrownRing container, anchor;
    ObjectRef places;
    engine::Ref<engine::Animator> animator;
    std::optional<StateMachine> sm;

    engine::Ref<JumpPos> curpos, nextpos;
    engine::Ref<OBThrowByZombie> thrownAnchor;  // since his last clip
    SailorJumpType jumpType = SailorJumpType::JumpOnContainerForThrow;
    ZombieState nextAction = ZombieState::PickUpItem;
    bool rageMode = false, jump_landing = false, hasRisen = false;
    float timeHurt = 0, jumptime = 0;
    int meleattacktype = 0, rageAttackCount = 0;
};
DESCRIBE(ZombieSailor, container, anchor, EndAnimCallback, OnPickContainerDone, OnThrowContainer,
         OnThrowAnchor, AttackDone)

// ---- A life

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
}

void ZombieSailor::ShowModel() {
    ZombieWalkingBase::ShowModel();
    if (!places) {
        places = engine::Template::Named("Prefab/SetUpScene/SailorJumpPoint")->Clone();
        OnDead.Add([this] { Trigger(ZombieState::Dead); });
    }
    curpos = places->Child(0).Get<JumpPos>();
    nextpos = nullptr;
}

void ZombieSailor::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    Trigger(ZombieState::Appear);
    nextAction = ZombieState::PickUpItem;
    SetMoveSpeed(originalSpeed);
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor), true);
    protector->OnStateChangeHandler().Add([this](StateMachine& states) { OnProtectorStateChanged(states); });
    weakpoints->SetWeakPoints(1, {});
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
    animator->SetTrigger("ResetAttack");  // or a hop would not follow a hop, nor an anchor an anchor
    sm->SwitchState(state);
}

// ---- What he does next

void ZombieSailor::StateAppear(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    Object().SetPlace(curpos->Position(), engine::Rotation::Euler(0, zombieRotateY, 0));
    SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);
    BossFrame::Tread(*this, 0.5f);
}

void ZombieSailor::StateIdle(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    // In his rage an anchor that was not shot down is followed by the next.
    const auto sent = std::exchange(thrownAnchor, nullptr);
    if (sent && rageMode && !sent->Destroyed()) return LongRangeAttack();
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
                nextAction = Jump;
                Trigger(Jump);
            } else if (jumpType == SailorJumpType::JumpToPlayer) {
                MeleAttack();
            } else {
                rageMode ? LongRangeAttack() : PickContainer();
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

// ---- Hops

engine::Ref<JumpPos> ZombieSailor::AnyOf(const std::vector<engine::Ref<JumpPos>>& places) {
    return places[static_cast<std::size_t>(engine::Random::Range(0, static_cast<int>(places.size())))];
}

void ZombieSailor::JumpNextPos() {
    if (!curpos->nextpos.empty()) nextpos = AnyOf(curpos->nextpos);
    if (!nextpos) nextpos = curpos;
}

// In his rage he does not go back all the way.
bool ZombieSailor::RandomNextJumpPos() {
    const bool isBack = jumpType == SailorJumpType::JumpBack;
    const std::vector<engine::Ref<JumpPos>>& choice = isBack ? curpos->prevertpos : curpos->nextpos;
    if (choice.empty()) return false;
    const auto pick = AnyOf(choice);
    if (isBack && rageMode && pick->prevertpos.empty()) return false;
    nextpos = pick;
    return true;
}

void ZombieSailor::StateJump(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        jumptime = 0;
        jump_landing = false;
    }
    if (phase != Phase::Update) return;
    jumptime += machine.deltaTime() * animator->Speed();  // ice holds him in the air
    const float way = engine::Clamp01((jumptime - kHopBegins) / (kHopEnds - kHopBegins));
    SetPosition(
        Lerp(curpos->Position(), nextpos->Position(), jump_landing ? 1 : Eased(engine::Ease::OutQuad, way)));
    RotateTowardsPlayer(machine.deltaTime());
    if (jumptime <= kHopEnds || std::exchange(jump_landing, true)) return;
    BossFrame::Tread(*this);
    curpos = nextpos;
}

// ---- The container

void ZombieSailor::OnPickContainerDone() {
    if (sm->IsCurrentState(ZombieState::PickUpItem)) container.Take(*this, std::trunc(rightAimBoss));
}

void ZombieSailor::OnThrowContainer() {
    if (isDead()) return;
    weakpoints->SetWeakPoints(1, {});
    container.Throw(*this);
}

// ---- His armour breaks: he falls, and answers with the anchor, or in his rage by coming closer.

void ZombieSailor::OnProtectorStateChanged(StateMachine& states) {
    if (!states.IsCurrentState(Protector::STATE_BROKEN) || isDead()) return;
    Trigger(ZombieState::BeHit);
    const bool comes = rageMode && !IsAtFront();
    if (comes) jumpType = SailorJumpType::JumpToPlayer;
    nextAction = comes ? ZombieState::Jump : ZombieState::Attack;
}

void ZombieSailor::StateBeHit(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        timeHurt = 0;
        hasRisen = false;
        thrownAnchor = nullptr;
        container.Drop();
        anchor.Drop();
    }
    if (phase != Phase::Update || (timeHurt += machine.deltaTime()) <= (IsAtFront() ? 0.5f : 3)) return;
    if (!std::exchange(hasRisen, true)) animator->SetTrigger("FallReturn");
}

// ---- Blows and the anchor

void ZombieSailor::LongRangeAttack() {
    animator->SetInt("AttackType", engine::Random::Range(1, 3));
    nextAction = ZombieState::Howl;
    Trigger(ZombieState::Attack);
}

// Three in a row, then a hop back.
void ZombieSailor::MeleAttack() {
    if (rageAttackCount > 2) {
        rageAttackCount = 0;
        jumpType = SailorJumpType::JumpBack;
        if (!RandomNextJumpPos()) nextpos = curpos;
        nextAction = ZombieState::Jump;
        return Trigger(ZombieState::Jump);
    }
    meleattacktype = 3 + rageAttackCount++;
    animator->SetInt("AttackType", meleattacktype);
    nextAction = ZombieState::Attack;
    protector->RegenImmediate();
    Trigger(ZombieState::Attack);
}

void ZombieSailor::StateAttack(StateMachine&, Phase phase) {
    using enum ZombiePart;
    if (phase == Phase::Exit) weakpoints->SetWeakPoints(1, {});
    if (phase != Phase::Enter) return;
    if (!rageMode || !IsAtFront())
        anchor.Take(*this, std::trunc(rightAimBoss));
    else if (meleattacktype == 3)
        weakpoints->SetWeakPoints(20, {LeftArmUpper, LeftArmBelow});
    else if (meleattacktype == 4)
        weakpoints->SetWeakPoints(20, {RightArmUpper, RightArmBelow});
    else
        weakpoints->SetWeakPoints(10, {BodyBelow});
}

void ZombieSailor::OnThrowAnchor() {
    thrownAnchor = anchor.InHand();
    anchor.Throw(*this);
}

void ZombieSailor::AttackDone() {
    hasAttackPlayer = false;
    BossFrame::SoundBlow();
    if (const auto& player = GameHub::instance()->player)
        player->BeHit(damage, ZOMBIE_TYPE(), this, false, nullptr);
}

void ZombieSailor::StateHowl(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);
}

// ---- Hits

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
