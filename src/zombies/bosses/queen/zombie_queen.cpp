#include <cmath>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "core/animator_parameter_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/math/smooth_path.h"
#include "engine/scene/scene.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/played_state.h"
#include "zombies/bosses/queen/queen_fall.h"
#include "zombies/bosses/queen/queen_root_base.h"
#include "zombies/classic/zombie_classic.h"
#include "zombies/gear/protector.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The queen. She flies from one attack point to the next, and throws poison there or howls for a volley of
// lightning, which enough damage breaks off. Broken armour brings her down, and she answers with a rush: then
// her head and her wings lie open.
//
// Her state machine follows her animator.
class ZombieQueen final : public ZombieClassic, public IProtectable {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    enum class QueenPhase { Appear, BasicAtt, AvdAtt, KnowOut, Utimate };
    // Times her damage. That of her poison is the `strength` of what she throws.
    static constexpr double UTIMATE_DMG_RATE = 2, AVD_DMG_RATE = 1;
    static constexpr double WEAPOINT_ADV_THRESHOLE_BREAK = 0.2;
    static constexpr BossEnd kEnd{.blast = 0, .removal = 7, .result = 5};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Queen; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }
    void CacheStateManager() override {}
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    bool CheckHeadShot(BulletLine& line) override {  // her head counts for more than a wing before it
        return ZombieClassic::CheckHeadShot(line) || BossFrame::CheckOpenPart(*this, line);
    }
    void ListDetectExplosion() override;
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    AnimAttackType GetAttackType() override { return lastAttackType; }
    bool isImmune() override { return appearing || sm.IsCurrentState(ZombieState::Appear); }
    void Move() override { Trigger(ZombieState::Move); }
    void ReceiveDmg(double dmg) override;
    void DestroyAllStones() override;

    // ---- Called by her clips
    void AttackDone() override;
    void BackToBasicAttPhase();

private:
    // ---- A life
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Rest();
    void ResetLife() override;
    void PrepareStates() override { BossFrame::Join(*this); }
    void ShowModel() override {}
    void Enter(AppearanceType) override;
    void Trigger(ZombieState state);
    void SetPhase(QueenPhase next) { prevPhase = std::exchange(curPhase, next); }
    static engine::Ref<QueenRootBase> GetRootObj();

    // ---- Her states
    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateMove(StateMachine&, Phase phase);
    void StateHowl(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateDizzy(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);
    void OnDie();
    void DecideNextAction();

    // ---- Flights
    std::vector<Vec3> NextLeg();
    void FlyLeg();
    void MoveComplete();
    void StartRush();
    void UpdateRush(float step);
    void FaceTarget();
    void UpdateFall();

    // ---- Attacks and what breaks them off
    void ThrowPoison();
    void LightningVolley();
    void Strike();
    void Hurt(double times) {
        BossFrame::SoundBlow();
        targetPlayer()->BeHit(std::trunc(damage * times), ZombieModel::Queen, this);
    }
    void OnProtectorStateChanged(StateMachine& armour);
    void BringDown();
    void OnAllWeakPointsBroken();
    void Interrupt();
    void EndRush();
    void ShowAll(const std::vector<ObjectRef>& effects, bool isShown);

    // From her template
    ThrownRing leftPoison, rightPoison;
    engine::TemplateRef _baseUIWeakpoint;
    std::string AttackEffStr;  // one bolt
    ObjectRef howlEff, ShieldObj;
    std::vector<ObjectRef> EnergyObjs;
    float normalMoveDuration = 1;
    engine::Ease normalMoveEase = engine::Ease::OutQuad;
    float HOWL_DURATION_BASE = 5, HOWL_DURATION_SHOWOFF = 1, STUN_DURATION = 3;
    int ATTACK_EFFECT_NUM = 3;
    // Her rush: metres a second ahead and aside, and how fast she swings from side to side.
    float utimateMoveSpeed = 2, utimateMoveAmpSpeed = 1, utimateMoveFreqSpeed = 2,
          utimateMoveOffset = engine::kPi / 2;

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    QueenPhase curPhase = QueenPhase::Appear, prevPhase = QueenPhase::Appear;
    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    std::size_t attackPointIndex = 0;  // where her last flight ended
    engine::Tween tweenMove;
    engine::NameHash lastesTrigger;
    AnimAttackType lastAttackType = AnimAttackType::None;
    int attackCount = 0;
    float delayAfterAction = 0, howlTime = 0, mov_time = 0, countMoveUtimate = 0;
    double tmpReceiveDmg = 0;  // at her last volley
    QueenFall fall;
    Vec3 cacheUtilmateDir, cacheUtilmateDirLeft;
    bool triggerCalled = false;  // what a state does once is done
    bool appearing = false, doAttack = false, behitDown = false, moveUtimate = false;
    bool cancelChanneling = false;  // in this howl already
};
DESCRIBE(ZombieQueen, leftPoison, rightPoison, _baseUIWeakpoint, AttackEffStr, howlEff, ShieldObj, EnergyObjs,
         normalMoveDuration, normalMoveEase, HOWL_DURATION_BASE, HOWL_DURATION_SHOWOFF, STUN_DURATION,
         ATTACK_EFFECT_NUM, utimateMoveSpeed, utimateMoveAmpSpeed, utimateMoveFreqSpeed, utimateMoveOffset,
         AttackDone, BackToBasicAttPhase)

// ---- A life

void ZombieQueen::OnCreate() {
    using enum ZombieState;
    ZombieClassic::OnCreate();
    animator = Get<engine::Animator>();
    OnZombieDie.Add(this, &ZombieQueen::OnDie);
    sm.RegisterState(Appear, this, &ZombieQueen::StateAppear);
    sm.RegisterState(Idle, this, &ZombieQueen::StateIdle);
    sm.RegisterState(ZombieState::Move, this, &ZombieQueen::StateMove);
    sm.RegisterState(BeHit, this, &ZombieQueen::StateBeHit);
    sm.RegisterState(WaitingToAttack, this, &ZombieQueen::StateDizzy);
    sm.RegisterState(Attack, this, &ZombieQueen::StateAttack);
    sm.RegisterState(HowlBack, this, &ZombieQueen::StateHowl);
    sm.RegisterState(ZombieState::Dead, this, &ZombieQueen::StateDead);
}

void ZombieQueen::OnDestroy() {
    leftPoison.DestroyAll();
    rightPoison.DestroyAll();
}

void ZombieQueen::DestroyAllStones() {
    leftPoison.HideAll();
    rightPoison.HideAll();
}

void ZombieQueen::ListDetectExplosion() {
    ZombieClassic::ListDetectExplosion();
    for (const ZombiePart wing : {ZombiePart::LeftWing, ZombiePart::RightWing})
        if (const PartRef part = GetPart(wing)) listDetectExplosion.push_back(part->Object());
}

void ZombieQueen::ResetLife() {
    sm.Reset();
    animator->BeginAnew();
    animator->SetSpeed(1);
    tweenMove.Kill();
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, 1.3f);
    weakpoint->AllWeakpointBreakHandler.Add([this] { OnAllWeakPointsBroken(); });
    ShowAll(EnergyObjs, false);
    ShowAll({howlEff, ShieldObj}, false);
    curPhase = prevPhase = QueenPhase::Appear;
    attackPointIndex = 0;
    attackCount = 0;
    delayAfterAction = 0;
    tmpReceiveDmg = 0;
    appearing = doAttack = behitDown = moveUtimate = cancelChanneling = false;
}

void ZombieQueen::Enter(AppearanceType) {
    BossFrame::KeepPace(*this, *animator);
    appearing = true;  // a blow before her first state would end her entrance for good
    curAppearType = AnimAppearType::Jump;
    DestroyAllStones();
    SetMoveSpeed(originalSpeed);
    protector = std::make_shared<Protector>(*this, armor, static_cast<float>(armor / speedRegenArmor), false);
    protector->OnStateChangeHandler().Add([this](StateMachine& armour) { OnProtectorStateChanged(armour); });
    Trigger(ZombieState::Appear);
    BossFrame::Watch(*this);
}

void ZombieQueen::OnFrame() {
    constexpr Played<ZombieState> kStates[] = {{"Idle", ZombieState::Idle},
                                               {"Move", ZombieState::Move},
                                               {"Attack", ZombieState::Attack},
                                               {"Attack1", ZombieState::Attack},
                                               {"Behit_Start", ZombieState::BeHit},
                                               {"Dead", ZombieState::Dead},
                                               {"DeadEnd", ZombieState::Dead},
                                               {"Appear", ZombieState::Appear},
                                               {"Howl", ZombieState::Howl},
                                               {"HowlLoop", ZombieState::HowlBack},
                                               {"Dizzy", ZombieState::WaitingToAttack}};
    if (!StepTowardsAction()) return;
    if (GameHub::instance()->IsGameEnd() && !isDeadAlready) return Rest();
    if (const auto state = PlayedState(*animator, kStates)) sm.SwitchState(*state);
    sm.Update(Time::Delta());
    ZombieBase::OnFrame();
    if (isDespawned) return;
    tweenMove.Speed(animator->Speed());  // ice holds her in the air
    UpdateRush(Time::Delta());
    if (!isDeadAlready && !behitDown) FaceTarget();
}

// After the battle she stays where she is.
void ZombieQueen::Rest() {
    constexpr float kFade = 0.3f;  // seconds
    ZombieBase::OnFrame();
    tweenMove.Kill();
    DestroyAllStones();
    ShowAll(EnergyObjs, false);
    ShowAll({howlEff, ShieldObj}, false);
    if (animator->State().name != "Idle" && !animator->IsFading()) animator->CrossFade("Idle", kFade);
}

void ZombieQueen::Trigger(ZombieState state) {
    using enum ZombieState;
    if (state == BeHit && (sm.IsCurrentState(BeHit) || sm.prev_state() == engine::Index(BeHit))) return;
    if (!BossFrame::MayEnter(*this, state)) return;
    switch (state) {
        case Idle:
            lastesTrigger = "Idle";
            break;
        case ZombieState::Move:
            lastesTrigger = "Move";
            break;
        case Attack:
            lastesTrigger = curPhase == QueenPhase::Utimate ? "Attack1" : "Attack";
            break;
        case BeHit:
            lastesTrigger = "Behit";
            break;
        case ZombieState::Dead:
            lastesTrigger = "Dead";
            break;
        case Appear:
            lastesTrigger = "Appear";
            break;
        case Howl:
            lastesTrigger = "Howl";
            break;
        default:
            break;
    }
    AnimatorParameterExtensions::ResetAllTriggers(animator);
    animator->SetTrigger(lastesTrigger);
}

void ZombieQueen::ShowAll(const std::vector<ObjectRef>& effects, bool isShown) {
    for (const ObjectRef& effect : effects) effect->SetActive(isShown);
}

// ---- She comes

engine::Ref<QueenRootBase> ZombieQueen::GetRootObj() {
    const auto named = [](const std::string& name) {
        const auto found = engine::FindObject(name);
        return found ? found->Get<QueenRootBase>() : nullptr;
    };
    const auto route = engine::ParseInt(Gameplay::instance()->currBattle->bossStr);
    const auto own = route ? named(engine::Format("queen_root ({0})", *route)) : nullptr;
    return own ? own : named("queen_root");
}

void ZombieQueen::StateAppear(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    const auto root = GetRootObj();
    movePoints = root->movePoints;
    SetPosition(root->Position());
    SetTurn(engine::Rotation::Look(GetTargetPosition() - Position()));
    SetPhase(QueenPhase::Appear);
}

// ---- What she does next

void ZombieQueen::DecideNextAction() {
    using enum QueenPhase;
    switch (curPhase) {
        case BasicAtt:
            if (protector->IsBroken()) {
                SetPhase(Utimate);
                return Trigger(ZombieState::Howl);
            }
            if (++attackCount >= 2) {
                SetPhase(AvdAtt);
                doAttack = true;
                return Trigger(ZombieState::Howl);
            }
            break;
        case AvdAtt:
            attackCount = 0;
            tmpReceiveDmg = totalReceiveDmg;
            break;
        case Appear:
            ++attackCount;
            break;
        case KnowOut:
            SetPhase(Utimate);
            return Trigger(ZombieState::Howl);
        case Utimate:
            return Trigger(ZombieState::Move);
    }
    SetPhase(BasicAtt);  // also if it is that already: the phase before decides which attack this is
    doAttack = true;
    Trigger(ZombieState::Attack);
}

void ZombieQueen::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        triggerCalled = false;
        FindTargetPlayer();
    }
    if (phase == Phase::Update && (delayAfterAction -= machine.deltaTime()) <= 0 && IsSafeToChangeState() &&
        !std::exchange(triggerCalled, true))
        Move();
}

void ZombieQueen::StateMove(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    triggerCalled = false;
    curPhase == QueenPhase::Utimate ? StartRush() : FlyLeg();
}

// ---- Flights

// From where the last one ended to the next attack point; the first of all from her entrance to its end.
std::vector<Vec3> ZombieQueen::NextLeg() {
    using enum ZombieQueenMovePoint::PointType;
    std::vector<Vec3> leg;
    for (std::size_t i = 0; i < movePoints.size(); ++i) {
        const std::size_t index = (attackPointIndex + i) % movePoints.size();
        const ZombieQueenMovePoint& point = *movePoints[index];
        const bool isEnd = appearing ? point.pointType == AppearEnd : i > 0 && point.pointType == Attack;
        if (appearing ? point.pointType == ZombieQueenMovePoint::PointType::Appear
                      : point.pointType == ZombieQueenMovePoint::PointType::Move || point.pointType == Attack)
            leg.push_back(point.Position());
        if (!isEnd) continue;
        attackPointIndex = index;
        return leg;
    }
    return {};
}

void ZombieQueen::FlyLeg() {
    std::vector<Vec3> way = NextLeg();
    if (way.empty()) return;
    if (way.size() <= 2) way = {way.back()};
    if (Distance(way.front(), Position()) > 0.1f) way.insert(way.begin(), Position());
    tweenMove =
        engine::Tween::Run(Object(), normalMoveDuration,
                           [this, path = engine::SmoothPath(way)](float t) { SetPosition(path.At(t)); })
            .Ease(normalMoveEase)
            .OnEnd([this] { MoveComplete(); });
}

void ZombieQueen::MoveComplete() {
    delayAfterAction = 1;
    if (isDeadAlready || std::exchange(triggerCalled, true)) return;
    if (appearing) return Trigger(ZombieState::Howl);
    if (lastesTrigger == "Behit") animator->ResetTrigger("Behit");
    DecideNextAction();
}

void ZombieQueen::FaceTarget() {
    const Vec3 way = GetTargetPosition() - Position();
    if (Angle(Object().Forward(), way) > 1) SetTurn(engine::Rotation::Look(way));
}

// ---- Howls

void ZombieQueen::StateHowl(StateMachine& machine, Phase phase) {
    const bool isRaid = IsRaidBoss_QZ2();
    if (phase == Phase::Enter) {
        SoundManager::instance()->PlayAudio2D(EffectID::QueenHowl);
        howlTime = 0;
        triggerCalled = cancelChanneling = false;
        howlEff->SetActive(appearing);
        if (appearing) ShieldObj->SetActive(!isRaid);
        const bool rushesNext = curPhase == QueenPhase::Utimate;
        if (doAttack && !rushesNext) ShowAll(EnergyObjs, true);
        weakpoint->Deactive(false);
        if (!rushesNext) return;
        protector->StartRegen();
        weakpoint->SetWeakPoints(std::trunc(totalHP / 10),
                                 {ZombiePart::Head, ZombiePart::LeftWing, ZombiePart::RightWing});
    } else if (phase == Phase::Exit) {
        howlEff->SetActive(false);
        ShowAll(EnergyObjs, false);
        if (isRaid) ShieldObj->SetActive(false);
    } else if ((howlTime += machine.deltaTime()) < HOWL_DURATION_BASE) {
        return;
    } else if (appearing) {
        if (howlTime < HOWL_DURATION_BASE + HOWL_DURATION_SHOWOFF) return;
        appearing = false;
        triggerCalled = true;
        BossFrame::BeginFight();
        FindTargetPlayer();
        DecideNextAction();
    } else if (!triggerCalled) {
        triggerCalled = true;
        DecideNextAction();
    } else if (howlTime >= 2 * HOWL_DURATION_BASE) {
        triggerCalled = false;  // the animator has missed it
    }
}

void ZombieQueen::ReceiveDmg(double dmg) {
    ZombieClassic::ReceiveDmg(dmg);
    if (curPhase == QueenPhase::AvdAtt && !cancelChanneling &&
        totalReceiveDmg - tmpReceiveDmg >= std::trunc(totalHP * WEAPOINT_ADV_THRESHOLE_BREAK))
        Interrupt();
}

void ZombieQueen::OnAllWeakPointsBroken() {
    weakpoint->Deactive(false);
    if (!cancelChanneling) Interrupt();
}

void ZombieQueen::Interrupt() {
    cancelChanneling = true;
    behitDown = false;
    Trigger(ZombieState::BeHit);
    BackToBasicAttPhase();
    EndRush();
}

void ZombieQueen::BackToBasicAttPhase() {
    attackCount = 0;
    SetPhase(QueenPhase::BasicAtt);
    delayAfterAction = 1;
    weakpoint->Deactive(false);
}

void ZombieQueen::EndRush() {
    weakpoint->Deactive(false);
    moveUtimate = false;
}

// ---- Attacks

void ZombieQueen::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter && curPhase == QueenPhase::Utimate) SetPhase(QueenPhase::BasicAtt);
}

void ZombieQueen::AttackDone() {
    hasAttackPlayer = false;
    if (!targetPlayer() || isDeadAlready) return;
    if (prevPhase == QueenPhase::Utimate)
        Strike();
    else if (prevPhase == QueenPhase::AvdAtt)
        LightningVolley();
    else
        ThrowPoison();
}

void ZombieQueen::ThrowPoison() {
    const bool isFirst = leftPoison.first.IsAhead(*this);
    lastAttackType = AnimAttackType::None;
    for (ThrownRing* hand : {&leftPoison, &rightPoison}) {
        hand->Take(*this, std::trunc(totalHP / 30));
        SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
        hand->Throw(*this);
    }
    if (isFirst && protector->IsBroken()) BringDown();
}

// What stands in its way takes it.
void ZombieQueen::LightningVolley() {
    if (!BossFrame::StrikeWithLightning(AttackEffStr, ATTACK_EFFECT_NUM, headCollider->Position(),
                                        GetTargetPosition()))
        return;
    lastAttackType = AnimAttackType::None;
    Hurt(AVD_DMG_RATE);
}

void ZombieQueen::StartRush() {
    NextLeg();  // she leaves it out: after the rush she flies on from its end
    const Vec3 way = GetTargetPosition() - Position();
    moveUtimate = true;
    countMoveUtimate = 0;
    cacheUtilmateDir = way.Normalized();
    cacheUtilmateDirLeft = Cross(cacheUtilmateDir, Vec3::Up()).Normalized();
    SetTurn(engine::Rotation::Look(way));
}

void ZombieQueen::UpdateRush(float step) {
    constexpr float kReach = 5;  // metres
    if (!moveUtimate || beingFrozen || !IsInAction()) return;
    const float swing = std::sin(utimateMoveOffset + utimateMoveFreqSpeed * countMoveUtimate);
    countMoveUtimate += step;
    SetPosition(Position() +
                (cacheUtilmateDirLeft * (utimateMoveAmpSpeed * swing) + cacheUtilmateDir * utimateMoveSpeed) *
                    step);
    if (Distance(Position(), GetTargetPosition()) > kReach) return;
    moveUtimate = false;
    doAttack = true;
    Trigger(ZombieState::Attack);
}

void ZombieQueen::Strike() {
    lastAttackType = AnimAttackType::RightHandDown;
    Hurt(UTIMATE_DMG_RATE);
    attackCount = 0;
    SetPhase(QueenPhase::BasicAtt);
    weakpoint->Deactive(false);
}

// ---- Broken armour brings her down

void ZombieQueen::OnProtectorStateChanged(StateMachine& armour) {
    if (isDeadAlready) return;  // it mends itself meanwhile
    if (armour.IsCurrentState(Protector::STATE_PROTECT)) ShieldObj->SetActive(!IsRaidBoss_QZ2());
    if (armour.IsCurrentState(Protector::STATE_BROKEN) && !leftPoison.first.IsAhead(*this)) BringDown();
}

void ZombieQueen::BringDown() {
    Trigger(ZombieState::BeHit);
    animator->SetTrigger("Fall");
    behitDown = true;
    ShieldObj->SetActive(false);
    EndRush();
}

void ZombieQueen::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Update && behitDown) return UpdateFall();
    if (phase != Phase::Enter) return;
    fall.Begin(Position());
    leftPoison.Drop();
    rightPoison.Drop();
    delayAfterAction = 1;
    animator->ResetTrigger("Attack");
    animator->ResetTrigger("Attack1");
}

void ZombieQueen::UpdateFall() {
    tweenMove.Kill();
    SetPosition(fall.Follow(*animator));
}

void ZombieQueen::StateDizzy(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        triggerCalled = false;
        mov_time = 0;
    }
    if (phase == Phase::Exit) behitDown = false;
    if (phase != Phase::Update || (mov_time += machine.deltaTime()) < STUN_DURATION ||
        std::exchange(triggerCalled, true))
        return;
    if (lastesTrigger == "Behit") animator->ResetTrigger("Behit");
    if (prevPhase != QueenPhase::Utimate) SetPhase(QueenPhase::KnowOut);
}

// ---- Her end

void ZombieQueen::OnDie() {
    Trigger(ZombieState::Dead);
    moveUtimate = false;
    ShieldObj->SetActive(false);
    const PlayerRef& player = GameHub::instance()->player;
    if (player->IsPow()) player->PlayerUnPow();
    fall.Begin(Position());
    leftPoison.Drop();
    rightPoison.Drop();
    BossFrame::Fall(*this, kEnd);
}

void ZombieQueen::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        tweenMove.Kill();
        animator->SetTrigger("Fall");
    }
    if (phase == Phase::Update) fall.LayDown(Object(), *animator);
}

}  // namespace Orvale
