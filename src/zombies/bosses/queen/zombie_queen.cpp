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

// The boss "Queen". She flies from one attack point to the next, and attacks at each of them:
// - Usually she throws poison and lightning in turn. Before the lightning she howls for some seconds. If the
//   player does enough damage in this time, she doesn't strike.
// - When her armour breaks, she falls to the ground and lies there for a moment. After her next flight she
//   howls, her head and wings are weak points, and her armour grows again. Then she rushes at the player for
//   her strongest blow. If he breaks all weak points, he stops this blow.
//
// The code only sets triggers of her animator. Her state machine then follows the state that the animator
// plays (see OnFrame).
class ZombieQueen final : public ZombieClassic, public IProtectable {
    DESCRIBED(ZombieClassic)
public:
    using Phase = StateMachine::Phase;
    // She returns to BasicAtt before each attack. So AttackDone looks at her previous phase, `prevPhase`, to
    // find out which attack this is.
    enum class QueenPhase {
        Appear,    // her entrance
        BasicAtt,  // throws poison
        AvdAtt,    // howls, and then strikes with lightning
        KnowOut,   // has lain on the ground, and rushes next
        Utimate    // howls, and then rushes at the player
    };
    // Factors for her damage: for the blow after a rush, and for lightning. Poison uses ThrownRing::strength.
    static constexpr double UTIMATE_DMG_RATE = 2, AVD_DMG_RATE = 1;
    // The share of her health that the player has to take to stop the lightning. All damage since her last
    // lightning counts.
    static constexpr double WEAPOINT_ADV_THRESHOLE_BREAK = 0.2;
    static constexpr BossEnd kEnd{.blast = 0, .removal = 7, .result = 5};

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::Queen; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    ZombieStateManager* GetStateManager() const override { return nullptr; }
    // -1 stands for no state, which other enemies call ZombieState::None.
    ZombieState GetCurrentState() const override { return ZombieState{std::max(sm.cur_state(), 0)}; }
    void CacheStateManager() override {}
    // Hits on single parts don't make her flinch.
    void CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) override { beHitPart.clear(); }
    // A shot hits her head even if a wing is in front of it, because the head takes more damage.
    bool CheckHeadShot(BulletLine& line) override {
        return ZombieClassic::CheckHeadShot(line) || BossFrame::CheckOpenPart(*this, line);
    }
    void ListDetectExplosion() override;
    bool FindTargetPlayer() override { return FindRandomTargetPlayer(); }
    AnimAttackType GetAttackType() override { return lastAttackType; }  // chooses the wound on the screen
    bool isImmune() override { return appearing || sm.IsCurrentState(ZombieState::Appear); }
    void Move() override { Trigger(ZombieState::Move); }  // flies on, or rushes at the player
    void ReceiveDmg(double dmg) override;                 // enough damage stops her lightning
    void DestroyAllStones() override;                     // takes away her poison

    // ---- Called by events in her clips
    void AttackDone() override;
    void BackToBasicAttPhase();  // ends her special attacks; the next attack is poison

private:
    // ---- A life
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame() override;
    void Rest();  // after a battle that she has survived
    void ResetLife() override;
    void PrepareStates() override { BossFrame::Join(*this); }
    void ShowModel() override {}
    void Enter(AppearanceType) override;
    void Trigger(ZombieState state);  // only tells her animator
    void SetPhase(QueenPhase next) { prevPhase = std::exchange(curPhase, next); }
    static engine::Ref<QueenRootBase> GetRootObj();  // the object with her route

    // ---- Her states
    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateMove(StateMachine&, Phase phase);
    void StateHowl(StateMachine&, Phase phase);
    void UpdateHowl(float seconds);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateDizzy(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);
    void OnDie();
    void DecideNextAction();

    // ---- Flights
    std::vector<Vec3> NextLeg();  // the points of her next flight
    void FlyLeg();
    void MoveComplete();
    void StartRush();
    void UpdateRush(float seconds);
    void FaceTarget();
    void UpdateFall();

    // ---- Attacks and what breaks them off
    void ThrowPoison();
    void LightningVolley();
    void Strike();
    void Hurt(double rate) {  // `rate` is a factor for her damage
        BossFrame::SoundBlow();
        targetPlayer()->BeHit(std::trunc(damage * rate), ZombieModel::Queen, this);
    }
    void OnProtectorStateChanged(StateMachine& armour);
    void BringDown();
    void OnAllWeakPointsBroken();
    void Interrupt();
    void EndRush();
    void ShowAll(const std::vector<ObjectRef>& effects, bool isShown);

    // ---- From her template
    ThrownRing leftPoison, rightPoison;    // the poison of each hand
    engine::TemplateRef _baseUIWeakpoint;  // the marker of a weak point on the screen
    std::string AttackEffStr;              // the effect of one bolt of lightning
    ObjectRef howlEff, ShieldObj;          // effects of her howl and of her armour
    std::vector<ObjectRef> EnergyObjs;     // effects that announce lightning
    float normalMoveDuration = 1;          // seconds of a flight to the next attack point
    engine::Ease normalMoveEase = engine::Ease::OutQuad;
    // Seconds: a howl, the time by which the howl of her entrance is longer, and her time on the ground.
    float HOWL_DURATION_BASE = 5, HOWL_DURATION_SHOWOFF = 1, STUN_DURATION = 3;
    int ATTACK_EFFECT_NUM = 3;  // bolts of lightning
    // In her rush she sways from side to side on her way to the player.
    float utimateMoveSpeed = 2;                 // metres a second towards the player
    float utimateMoveAmpSpeed = 1;              // metres a second to the side, at most
    float utimateMoveFreqSpeed = 2;             // how fast she sways, in radians a second
    float utimateMoveOffset = engine::kPi / 2;  // where the swaying begins, in radians

    engine::Ref<engine::Animator> animator;
    StateMachine sm;
    QueenPhase curPhase = QueenPhase::Appear, prevPhase = QueenPhase::Appear;  // see QueenPhase
    std::vector<engine::Ref<ZombieQueenMovePoint>> movePoints;
    std::size_t attackPointIndex = 0;  // the point in `movePoints` where her last flight ended
    engine::Tween tweenMove;           // her flight
    engine::NameHash lastesTrigger;    // the last trigger that she has set in her animator
    AnimAttackType lastAttackType = AnimAttackType::None;
    int attackCount = 0;         // attacks since the last lightning
    float delayAfterAction = 0;  // seconds until she flies on
    // Seconds since the present howl, time on the ground or rush began.
    float howlTime = 0, mov_time = 0, countMoveUtimate = 0;
    double tmpReceiveDmg = 0;  // all damage that she had taken up to her last lightning
    QueenFall fall;
    Vec3 cacheUtilmateDir, cacheUtilmateDirLeft;  // directions of her rush: to the player, and to the side
    // Whether the present state has done what it does only once, for example decided about the next action.
    bool triggerCalled = false;
    bool appearing = false;         // whether her entrance still goes on
    bool doAttack = false;          // whether she has begun her first attack
    bool behitDown = false;         // broken armour has brought her down
    bool moveUtimate = false;       // whether she rushes at the player
    bool cancelChanneling = false;  // the player has already interrupted the present howl or rush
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
    // Two of her states have no value of their own in ZombieState. So WaitingToAttack means that she is dizzy
    // on the ground, and HowlBack that she howls. Howl is only the short clip before HowlBack.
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
    constexpr float kMarkerSize = 1.3f;
    weakpoint = std::make_shared<WeakPointsV2>(*this, _baseUIWeakpoint, kMarkerSize);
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
    appearing = true;  // makes her immune; a hit before her first state would end her entrance for good
    curAppearType = AnimAppearType::Jump;
    DestroyAllStones();
    SetMoveSpeed(originalSpeed);
    const auto secondsToRegrow = static_cast<float>(armor / speedRegenArmor);
    // Broken armour only grows again when StateHowl calls StartRegen.
    protector = std::make_shared<Protector>(*this, armor, secondsToRegrow, /*autoRegen=*/false);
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
    const bool isPrepared = StepTowardsAction();
    if (!isPrepared) return;
    if (GameHub::instance()->IsGameEnd() && !isDeadAlready) return Rest();
    if (const auto state = PlayedState(*animator, kStates)) sm.SwitchState(*state);
    sm.Update(Time::Delta());
    ZombieBase::OnFrame();
    if (isDespawned) return;
    tweenMove.Speed(animator->Speed());  // if ice slows or stops her clips, her flight does the same
    UpdateRush(Time::Delta());
    if (!isDeadAlready && !behitDown) FaceTarget();
}

// At the end of a battle that she has survived, she stays in the air where she is.
void ZombieQueen::Rest() {
    constexpr float kFade = 0.3f;  // seconds
    ZombieBase::OnFrame();
    tweenMove.Kill();
    DestroyAllStones();
    ShowAll(EnergyObjs, false);
    ShowAll({howlEff, ShieldObj}, false);
    if (animator->State().name != "Idle" && !animator->IsFading()) animator->CrossFade("Idle", kFade);
}

// Tells her animator to enter a state. Her state machine follows when the animator plays that state.
void ZombieQueen::Trigger(ZombieState state) {
    using enum ZombieState;
    // A second hit changes nothing until the state that follows her last hit is over.
    const bool wasJustHit = sm.IsCurrentState(BeHit) || sm.prev_state() == engine::Index(BeHit);
    if (state == BeHit && wasJustHit) return;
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
    // A trigger that the animator has not used yet would take effect later, at the wrong moment.
    AnimatorParameterExtensions::ResetAllTriggers(animator);
    animator->SetTrigger(lastesTrigger);
}

void ZombieQueen::ShowAll(const std::vector<ObjectRef>& effects, bool isShown) {
    for (const ObjectRef& effect : effects) effect->SetActive(isShown);
}

// ---- Her entrance

// The object with her route. For her, the mission's `bossStr` can be the number of a route. A scene without
// this route, or a mission without such a number, uses the object "queen_root".
engine::Ref<QueenRootBase> ZombieQueen::GetRootObj() {
    const auto rootNamed = [](const std::string& name) {
        const auto found = engine::FindObject(name);
        return found ? found->Get<QueenRootBase>() : nullptr;
    };
    const auto route = engine::ParseInt(Gameplay::instance()->currBattle->bossStr);
    const auto rootOfRoute = route ? rootNamed(engine::Format("queen_root ({0})", *route)) : nullptr;
    return rootOfRoute ? rootOfRoute : rootNamed("queen_root");
}

void ZombieQueen::StateAppear(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    const auto root = GetRootObj();
    movePoints = root->movePoints;
    SetPosition(root->Position());
    SetTurn(engine::Rotation::Look(GetTargetPosition() - Position()));
    SetPhase(QueenPhase::Appear);
}

// ---- Her next action

// Called at the end of each flight and of each howl.
void ZombieQueen::DecideNextAction() {
    using enum QueenPhase;
    switch (curPhase) {
        case BasicAtt:
            if (protector->IsBroken()) {
                SetPhase(Utimate);
                return Trigger(ZombieState::Howl);
            }
            ++attackCount;
            if (attackCount >= 2) {
                SetPhase(AvdAtt);
                doAttack = true;
                return Trigger(ZombieState::Howl);
            }
            break;
        case AvdAtt:  // her howl is over, so the attack below is lightning
            attackCount = 0;
            tmpReceiveDmg = totalReceiveDmg;
            break;
        case Appear:  // her first attack is poison
            ++attackCount;
            break;
        case KnowOut:
            SetPhase(Utimate);
            return Trigger(ZombieState::Howl);
        case Utimate:
            return Trigger(ZombieState::Move);  // StateMove begins the rush
    }
    SetPhase(BasicAtt);  // even if this is the phase already, because AttackDone reads `prevPhase`
    doAttack = true;
    Trigger(ZombieState::Attack);
}

void ZombieQueen::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        triggerCalled = false;
        FindTargetPlayer();
    }
    if (phase != Phase::Update) return;
    delayAfterAction -= machine.deltaTime();
    if (delayAfterAction > 0 || !IsSafeToChangeState() || triggerCalled) return;
    triggerCalled = true;
    Move();
}

void ZombieQueen::StateMove(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    triggerCalled = false;
    if (curPhase == QueenPhase::Utimate)
        StartRush();
    else
        FlyLeg();
}

// ---- Flights

// The points of her next flight, which ends at the next attack point. The first flight belongs to her
// entrance: it goes along all Appear points and ends before the point AppearEnd. Also sets `attackPointIndex`
// to the end of the flight.
std::vector<Vec3> ZombieQueen::NextLeg() {
    using PointType = ZombieQueenMovePoint::PointType;
    std::vector<Vec3> leg;
    for (std::size_t i = 0; i < movePoints.size(); ++i) {
        const std::size_t index = (attackPointIndex + i) % movePoints.size();
        const ZombieQueenMovePoint& point = *movePoints[index];
        const PointType type = point.pointType;
        const bool isOnWay =
            appearing ? type == PointType::Appear : type == PointType::Move || type == PointType::Attack;
        const bool isStart = i == 0;  // the attack point where she is now
        const bool isEnd = appearing ? type == PointType::AppearEnd : !isStart && type == PointType::Attack;
        if (isOnWay) leg.push_back(point.Position());
        if (!isEnd) continue;
        attackPointIndex = index;
        return leg;
    }
    return {};
}

void ZombieQueen::FlyLeg() {
    constexpr float kNear = 0.1f;  // metres
    std::vector<Vec3> points = NextLeg();
    if (points.empty()) return;
    if (points.size() <= 2) points = {points.back()};  // there is nothing between start and end
    if (Distance(points.front(), Position()) > kNear) points.insert(points.begin(), Position());
    tweenMove =
        engine::Tween::Run(Object(), normalMoveDuration,
                           [this, path = engine::SmoothPath(points)](float t) { SetPosition(path.At(t)); })
            .Ease(normalMoveEase)
            .OnEnd([this] { MoveComplete(); });
}

void ZombieQueen::MoveComplete() {
    delayAfterAction = 1;
    if (isDeadAlready || triggerCalled) return;
    triggerCalled = true;
    if (appearing) return Trigger(ZombieState::Howl);
    // She has left her last hit behind, so her animator must not react to it any more.
    if (lastesTrigger == "Behit") animator->ResetTrigger("Behit");
    DecideNextAction();
}

void ZombieQueen::FaceTarget() {
    constexpr float kNearlyThere = 1;  // degrees
    const Vec3 toTarget = GetTargetPosition() - Position();
    if (Angle(Object().Forward(), toTarget) > kNearlyThere) SetTurn(engine::Rotation::Look(toTarget));
}

// ---- Howls

// Her shield never shows in a raid, because there all damage goes through her armour.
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
        weakpoint->Deactive(/*playBreak=*/false);
        if (!rushesNext) return;
        protector->StartRegen();
        const double healthOfWeakPoint = std::trunc(totalHP / 10);
        weakpoint->SetWeakPoints(healthOfWeakPoint,
                                 {ZombiePart::Head, ZombiePart::LeftWing, ZombiePart::RightWing});
    } else if (phase == Phase::Exit) {
        howlEff->SetActive(false);
        ShowAll(EnergyObjs, false);
        if (isRaid) ShieldObj->SetActive(false);
    } else {
        UpdateHowl(machine.deltaTime());
    }
}

void ZombieQueen::UpdateHowl(float seconds) {
    howlTime += seconds;
    if (howlTime < HOWL_DURATION_BASE) return;
    if (appearing) {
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
        // She still howls, so the animator has missed the trigger of her next action. The next frame chooses
        // an action again.
        triggerCalled = false;
    }
}

void ZombieQueen::ReceiveDmg(double dmg) {
    ZombieClassic::ReceiveDmg(dmg);
    if (curPhase != QueenPhase::AvdAtt || cancelChanneling) return;
    const double damageToStopHer = std::trunc(totalHP * WEAPOINT_ADV_THRESHOLE_BREAK);
    if (totalReceiveDmg - tmpReceiveDmg >= damageToStopHer) Interrupt();
}

void ZombieQueen::OnAllWeakPointsBroken() {
    weakpoint->Deactive(/*playBreak=*/false);
    if (!cancelChanneling) Interrupt();
}

// The player has stopped her lightning or her rush. She staggers in the air, but doesn't fall.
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
    weakpoint->Deactive(/*playBreak=*/false);
}

void ZombieQueen::EndRush() {
    weakpoint->Deactive(/*playBreak=*/false);
    moveUtimate = false;
}

// ---- Attacks

// A rush ends with a blow. Like every attack, this blow belongs to the phase BasicAtt, and `prevPhase` then
// says which attack it is.
void ZombieQueen::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter && curPhase == QueenPhase::Utimate) SetPhase(QueenPhase::BasicAtt);
}

// Her clip has reached the moment of the blow.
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

// She throws her first poison in any case, so that even the strongest player is hit once. If her armour
// breaks before that, she only falls afterwards.
void ZombieQueen::ThrowPoison() {
    const bool isFirst = leftPoison.first.IsAhead(*this);
    const double healthOfBall = std::trunc(totalHP / 30);  // the player can shoot the balls down
    lastAttackType = AnimAttackType::None;
    for (ThrownRing* hand : {&leftPoison, &rightPoison}) {
        hand->Take(*this, healthOfBall);
        SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
        hand->Throw(*this);
    }
    if (isFirst && protector->IsBroken()) BringDown();
}

// An obstacle between her and the player is struck instead of him.
void ZombieQueen::LightningVolley() {
    const bool reachesPlayer = BossFrame::StrikeWithLightning(AttackEffStr, ATTACK_EFFECT_NUM,
                                                              headCollider->Position(), GetTargetPosition());
    if (!reachesPlayer) return;
    lastAttackType = AnimAttackType::None;
    Hurt(AVD_DMG_RATE);
}

void ZombieQueen::StartRush() {
    // This flight is skipped, but `attackPointIndex` moves to its end. There her next flight begins.
    NextLeg();
    const Vec3 toTarget = GetTargetPosition() - Position();
    moveUtimate = true;
    countMoveUtimate = 0;
    cacheUtilmateDir = toTarget.Normalized();
    cacheUtilmateDirLeft = Cross(cacheUtilmateDir, Vec3::Up()).Normalized();
    SetTurn(engine::Rotation::Look(toTarget));
}

void ZombieQueen::UpdateRush(float seconds) {
    constexpr float kReach = 5;  // metres; the distance at which she strikes the player
    if (!moveUtimate || beingFrozen || !IsInAction()) return;
    const float swing = std::sin(utimateMoveOffset + utimateMoveFreqSpeed * countMoveUtimate);
    countMoveUtimate += seconds;
    const Vec3 velocity =
        cacheUtilmateDirLeft * (utimateMoveAmpSpeed * swing) + cacheUtilmateDir * utimateMoveSpeed;
    SetPosition(Position() + velocity * seconds);
    if (Distance(Position(), GetTargetPosition()) > kReach) return;
    moveUtimate = false;
    doAttack = true;
    Trigger(ZombieState::Attack);
}

// The blow at the end of her rush.
void ZombieQueen::Strike() {
    lastAttackType = AnimAttackType::RightHandDown;
    Hurt(UTIMATE_DMG_RATE);
    attackCount = 0;
    SetPhase(QueenPhase::BasicAtt);
    weakpoint->Deactive(/*playBreak=*/false);
}

// ---- Broken armour brings her down

void ZombieQueen::OnProtectorStateChanged(StateMachine& armour) {
    if (isDeadAlready) return;  // armour also grows again after her death
    if (armour.IsCurrentState(Protector::STATE_PROTECT)) ShieldObj->SetActive(!IsRaidBoss_QZ2());
    const bool hasThrownPoison = !leftPoison.first.IsAhead(*this);  // see ThrowPoison
    if (armour.IsCurrentState(Protector::STATE_BROKEN) && hasThrownPoison) BringDown();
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

// She lies on the ground.
void ZombieQueen::StateDizzy(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        triggerCalled = false;
        mov_time = 0;
    }
    if (phase == Phase::Exit) behitDown = false;
    if (phase != Phase::Update) return;
    mov_time += machine.deltaTime();
    if (mov_time < STUN_DURATION || triggerCalled) return;
    triggerCalled = true;
    if (lastesTrigger == "Behit") animator->ResetTrigger("Behit");
    // The phase KnowOut makes her rush at the player after her next flight. If her last attack was a rush,
    // she doesn't need the phase: DecideNextAction then chooses a rush because her armour is broken.
    if (prevPhase != QueenPhase::Utimate) SetPhase(QueenPhase::KnowOut);
}

// ---- Her end

void ZombieQueen::OnDie() {
    Trigger(ZombieState::Dead);
    moveUtimate = false;
    ShieldObj->SetActive(false);
    const PlayerRef& player = GameHub::instance()->player;
    if (player->IsPow()) player->PlayerUnPow();  // the player's rage, which slows all enemies, ends with her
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
