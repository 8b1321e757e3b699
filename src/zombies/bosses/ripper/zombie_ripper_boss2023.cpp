#include <array>
#include <utility>

#include "battle/gameplay.h"
#include "battle/skill_rolls.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_boss_action.h"
#include "core/is_one_of.h"
#include "core/util/geometry.h"
#include "engine/animation/animator.h"
#include "engine/animation/spline.h"
#include "engine/core/time.h"
#include "engine/scene/scene.h"
#include "game/d_system.h"
#include "player/player_controller.h"
#include "terms/skill_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/behaviours/animation_event_handler.h"
#include "zombies/body/weak_points.h"
#include "zombies/bosses/boss_string.h"
#include "zombies/bosses/my_branch2.h"
#include "zombies/bosses/phases/boss_actions.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/bosses/ripper/ripper_root.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(SkillRoute, Spline0, Spline1)
DESCRIBE(Ripper2023RootBase, Route)

// The boss "Vine Ripper". His fight has two phases:
// 1. He walks about and fires beams from his eyes, like the Great Ripper. His level says how many he has.
// 2. When he has lost enough health, he stands still and reaches for the player with vines from his hands. A
//    weak point rides on the tip of each vine. If the player breaks it, the vine turns back. After each blow
//    the boss gasps, and his body is open for a moment. In this phase nothing else of him can be hurt.
class ZombieRipperBoss2023 final : public ManyEyedRipper {
    DESCRIBED(ManyEyedRipper)
public:
    static constexpr BossEnd kEnd{.blast = 1, .removal = 7, .result = 7};
    // Metres. If the player is farther away, the boss doesn't use his vines.
    static constexpr float StartAttackRange = 50;
    static constexpr float LongestAction = 15;  // seconds, after which an action ends in any case
    // The share of his full health by which a weak point on a vine grows; see HandHp.
    static constexpr double AccumulateWeakpointRate = 0.1;

    // BeginLoop and EndPhase are no actions. They only divide his list; see BossActionSet.
    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, RoarAppear, BeginLoop, Wander, LeftHandLongAttack,
                          RightHandLongAttack, TwoHandLongAttack, LeftHandLongAttack_SplitHead,
                          RightHandLongAttack_SplitHead, TwoHandLongAttack_SplitHead, EndPhase, FlowerHit,
                          Stun, SpawnZombies)
    // He has two eyes at the levels 0 and 1, and four at level 2. At level `Max` he has six and a split head.
    DESCRIBED_NESTED_ENUM(BossLevel, int, Level0, Level1, Level2, Max)

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperBoss2023; }
    bool HasEye(HitType type, int bossLevel) const override;
    // Whether nothing of him can be hurt at the moment.
    bool IsOutOfReach() const override { return isMelee && !isOpen && !IsReaching() && !isDeadAlready; }
    engine::TemplateRef HurtEffect() const override;

    // ---- Hits
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    bool CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) override;
    bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float ragdollForce) override;
    // What counts as his head covers his whole body. If shots looked for it first, they would never hit the
    // eyes in front of it.
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override { return CheckBodyShot(line); }
    PartRef OpenPart() const override;
    using ManyEyedRipper::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    std::vector<ColliderRef> GetWeakPointColliers() override;

    // ---- Called by events in his clips
    void BeginSkill(int index);   // lets the left vine grow (kLeft), the right one (kRight) or both (kBoth)
    void DoTriggerPrepairDone();  // ends the present action

private:
    // The values of BeginSkill and `skillIndex`. The first two are also the places in `hands`.
    static constexpr int kNoVine = -1, kLeft = 0, kRight = 1, kBoth = 2;

    // One of his hands, and what grows from it.
    struct Hand {
        ZombiePart part;                            // the part that stands for the weak point
        ObjectRef weakpoint;                        // rides on the tip of the first vine
        std::vector<engine::Ref<MyBranch2>> vines;  // the first one strikes, and others are only for show
    };

    // ---- A life
    void BuildUpdateInit() override;
    void Enter(AppearanceType appType) override;
    void OnLateFrame() override;
    void OnDestroy() override;
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void TriggerAnimator(ZombieState state) override;
    ZombieState StateAfterHit() const override { return IsWeak() ? ZombieState::Idle : ZombieState::Move; }
    bool OnOtherIdleState() override;
    bool CanAttackPlayer() override;
    void OnAttackPlayer() override;
    void UpdateAttack(StateMachine& machine);
    void ChoosePhase();
    // Whether he has lost enough health for his second phase. `isMelee` says whether this phase has begun.
    bool IsWeak() const { return walk.PhaseAt(static_cast<float>(CurTotalHP() / totalHP)) > 0; }

    // ---- His eyes
    bool IsFiringVolleys() const override { return !isMelee; }
    void EndVolley() override { CancelCharging(); }
    // He has no action FlowerHit. The table's row of this name only says how much damage puts out an eye.
    double LaserBehitHp() const override { return WeakpointHpOf(ActionState::FlowerHit); }
    float BlendOf(const EyeControl& eye) const override;

    // ---- His vines
    const BossActionRecord& ConfigOf(ActionState action) const;
    double WeakpointHpOf(ActionState action) const;
    double HandHp();
    void PlayNextAction();
    void EndAction();
    void CancelCharging();  // the player has stopped a blow, or a volley is over
    void MakeVines();
    void RemoveVines();
    void RideVines();                   // moves the weak points with the tips of the vines
    void OnSkillFinishMove(int index);  // a vine has reached the player
    WeakPointsV2& WeaknessOf(const Hand& hand) const { return *_weakpoints.at(hand.part); }
    bool IsWhole(const Hand& hand) const;  // the hand's vine is on its way, and not stopped
    bool IsReaching() const;               // a vine with a weak point is on its way to the player
    // Whether this hand takes part in the present blow.
    bool Strikes(int hand) const { return skillIndex == hand || skillIndex == kBoth; }
    Hand* HandOf(ZombiePart part);

    bool FindTargetOf(SkillHit& hit) override;
    bool IsHurtBy(const SkillHit& hit) override;
    std::vector<PartRef> AimableParts() const override;

    // ---- From his template
    std::vector<BossActionSet> actionDatas;
    std::vector<ObjectRef> handTrans;          // the boss's left hand and his right hand
    ObjectRef lskillWeapoint, rskillWeapoint;  // the weak points of the left vine and of the right one
    engine::TemplateRef baseSkill;             // a vine
    engine::TemplateRef baseSubSkill;          // a second vine beside it, only with `useSubSkill`
    engine::TemplateRef playerBehitPrefab2;    // what a vine leaves on the player's screen
    bool useSubSkill = false;

    BossLevel bossLevel = BossLevel::Level0;
    BossActionWalk walk;
    ActionState lastAttackAction = ActionState::None;  // the last blow with a vine
    bool isMelee = false;           // the second phase; despite this name, the boss strikes from afar in it
    bool isOpen = false;            // whether the boss gasps, so that his body can be hurt
    bool isFacingPlayer = false;    // whether the boss has turned to the player for the present attack
    float countAttackDuration = 0;  // seconds

    std::array<Hand, 2> hands;
    int skillIndex = kNoVine;             // the vines of the present blow
    int countFinishSkill = 0;             // how many vines of this blow have reached the player
    bool moveWeakpoint = false;           // weak points ride on vines
    bool weakpointAttackSuccess = false;  // a vine has reached the player in this life
    int weakpointBrokenCount = 0;         // blows that the player has stopped, and volleys; see HandHp
};
DESCRIBE(ZombieRipperBoss2023, actionDatas, handTrans, lskillWeapoint, rskillWeapoint, baseSkill,
         baseSubSkill, playerBehitPrefab2, useSubSkill, BeginSkill, DoTriggerPrepairDone)

// ---- A life

void ZombieRipperBoss2023::BuildUpdateInit() {
    bossLevel = BossLevel{BossStringValue(ZOMBIE_TYPE(), BossStr::SubBossId)};
    ManyEyedRipper::BuildUpdateInit();
    walk = BossActionWalk(
        BossActionWalk::Choose(actionDatas, BossStringValue(ZOMBIE_TYPE(), BossStr::ActionId)));
    lastAttackAction = ActionState::None;
    isMelee = isOpen = isFacingPlayer = moveWeakpoint = weakpointAttackSuccess = false;
    skillIndex = kNoVine;
    weakpointBrokenCount = 0;
    // The present animator doesn't read this. PlayNextAction chooses the clips for a split head.
    animator->SetFloat("BossLevel", bossLevel == BossLevel::Max ? 1 : 0);
    animator->SetInt("AttackType", 0);

    constexpr float kMarkerSize = 3;
    const bool isFirstLife = !hands[kLeft].weakpoint;
    hands[kLeft].part = ZombiePart::LeftWing;
    hands[kLeft].weakpoint = lskillWeapoint;
    hands[kRight].part = ZombiePart::RightWing;
    hands[kRight].weakpoint = rskillWeapoint;
    for (Hand& hand : hands) {
        hand.weakpoint->SetActive(false);
        if (isFirstLife)
            _weakpoints[hand.part] = std::make_shared<WeakPointsV2>(*this, weakpointUI, kMarkerSize);
        else
            WeaknessOf(hand).Deactive(/*playBreak=*/false);
    }
    if (!isFirstLife) return;
    // The animator's state "Gasp" has this behaviour. It opens his body for as long as the state lasts.
    const auto opening = animator->Behaviour<AnimationEventHandler>();
    opening->Entered.Add([this] { isOpen = isMelee; });
    opening->Exit.Add([this] { isOpen = false; });
}

void ZombieRipperBoss2023::Enter(AppearanceType appType) {
    ManyEyedRipper::Enter(appType);
    RemoveVines();
    // In spite of its name, ToggleDead only hides the player's controls, here during the boss's entrance.
    MainUIEvent::Current()->ToggleDead(/*on=*/true, /*hidePlayer=*/true);
}

void ZombieRipperBoss2023::OnDestroy() {
    RemoveVines();
    ManyEyedRipper::OnDestroy();
}

void ZombieRipperBoss2023::OnLateFrame() {
    ManyEyedRipper::OnLateFrame();
    const bool rests = isMelee && !IsInAttack() && CheckAnimState(ZombieState::Idle);
    if (rests) {
        animator->SetBool("PrepareDone", false);
        isBehit = false;
    }
    if (!DSystem::instance()->IsGameEnd()) RideVines();
}

void ZombieRipperBoss2023::StateAppear(StateMachine& machine, Phase phase) {
    ManyEyedRipper::StateAppear(machine, phase);
    if (phase == Phase::Exit) BossFrame::BeginFight();
}

void ZombieRipperBoss2023::StateDead(StateMachine& machine, Phase phase) {
    ManyEyedRipper::StateDead(machine, phase);
    if (phase != Phase::Enter) return;
    isOpen = moveWeakpoint = false;
    for (Hand& hand : hands) {
        for (const auto& vine : hand.vines)
            if (vine->IsMoving()) vine->CancelMove();
        hand.weakpoint->SetActive(false);
        WeaknessOf(hand).Deactive(/*playBreak=*/false);
    }
    BossFrame::Fall(*this, kEnd);
}

void ZombieRipperBoss2023::TriggerAnimator(ZombieState state) {
    constexpr int kVolley = 0, kVines = 2;
    if (state == ZombieState::Attack) animator->SetInt("AttackType", isMelee ? kVines : kVolley);
    ManyEyedRipper::TriggerAnimator(state);
}

// Begins his second phase, but only while he rests. His vines are made for the place where he stands then, so
// he never walks again in this life.
void ZombieRipperBoss2023::ChoosePhase() {
    if (isCharging || IsInAttack() || !CheckAnimState(ZombieState::Idle)) return;
    isMelee = IsWeak();
    if (isMelee && hands[kLeft].vines.empty()) MakeVines();
    animator->SetBool("PrepareDone", false);
    isBehit = false;
}

void ZombieRipperBoss2023::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        RemoveDisabledFxs();
        animator->SetBool("Wander", false);
    }
    if (phase == Phase::Exit) animator->ResetTrigger("Idle");
    if (phase != Phase::Update || beLocked || InTransition()) return;
    ChoosePhase();
    const bool isFacing = RotateTowardsPlayer(Time::Delta());
    if (!HasLivingTarget()) return;
    if (CanAttackPlayer()) return OnAttackPlayer();
    if (!IsIn(ZombieState::Idle) || isMelee || IsWeak()) return;
    const bool wanders = isFacing && !isBehit && OnOtherIdleState();
    if (wanders) return;
    isNavMoving = false;
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

// ---- His attacks

// When his second phase is due, he no longer wanders. He has to rest, so that ChoosePhase can begin this
// phase.
bool ZombieRipperBoss2023::OnOtherIdleState() {
    return isMelee == IsWeak() && ManyEyedRipper::OnOtherIdleState();
}

// After each blow he gasps and his body is open. His next attack waits until this is over: otherwise the
// player would gain nothing by stopping a blow.
void ZombieRipperBoss2023::OnAttackPlayer() {
    const bool isGasping = CheckAnimState(ZombieState::BeHit) || Plays("Gasp");
    if (!isMelee || !isGasping) ManyEyedRipper::OnAttackPlayer();
}

// When his second phase is due, he stops wherever he is and rests; see ChoosePhase. Near the player, this
// function also starts his wandering between two volleys.
bool ZombieRipperBoss2023::CanAttackPlayer() {
    if (isMelee) return DistanceToPlayer() < StartAttackRange;
    if (IsWeak()) {
        if (!IsIn(ZombieState::Idle)) Trigger(ZombieState::Idle);
        return false;
    }
    if (movementTime > IntervalTimeForAtk) {
        movementTime = 0;
        return true;
    }
    if (DistanceToPlayer() < WanderMinRange) TriggerWander();
    return false;
}

void ZombieRipperBoss2023::StateAttack(StateMachine& machine, Phase phase) {
    if (phase == Phase::Update) return UpdateAttack(machine);
    SetupTransition();
    countAttackDuration = 0;
    if (phase == Phase::Exit) {
        attackTimer = movementTime = 0;
        if (!isMelee && IsInAttack()) return;
        animator->ResetTrigger("Attack");
        animator->ResetTrigger("MeleeAttackTrigger");
    } else if (!IsInAttack()) {
        isFacingPlayer = false;
        animator->SetBool("FacePlayer", false);
        animator->SetBool("Wander", false);
    }
}

void ZombieRipperBoss2023::UpdateAttack(StateMachine& machine) {
    if (RotateTowardsPlayer(Time::Delta()) && !isFacingPlayer) {
        isFacingPlayer = true;
        animator->SetBool("FacePlayer", true);
        ResetMove();
        if (isMelee)
            PlayNextAction();
        else
            PrepareVolley();
    }
    if (InTransition() || !isFacingPlayer) return;
    if (IsInAttack()) {
        if (!isMelee) return;
        countAttackDuration += Time::Delta();
        if (countAttackDuration < LongestAction) return;
        EndAction();
        machine.SwitchState(ZombieState::Idle);
    } else if (CheckAnimState(ZombieState::Idle)) {
        machine.SwitchState(ZombieState::Idle);
    } else if (!isMelee && !IsWeak() && !OnOtherIdleState() && CheckAnimState(ZombieState::Move)) {
        Trigger(ZombieState::Move);
    }
}

// Plays the next action of his second phase. In ActionState three blows follow one another: with the left
// vine, with the right one and with both. After them come the same three blows for a split head.
void ZombieRipperBoss2023::PlayNextAction() {
    using enum ActionState;
    RemoveDisabledFxs();
    SetIsInAttack(true);
    SetIsCharging(true);
    const BossActionWalk::Step& step = walk.Next();
    const int action = static_cast<int>(engine::ParseEnum<ActionState>(step.action));
    const int hand = action - static_cast<int>(LeftHandLongAttack);
    const bool isBlow = hand >= kLeft && hand <= kBoth;
    const bool isHeadSplit = bossLevel == BossLevel::Max;
    if (isBlow) {
        SetupTransition();
        constexpr int kToSplitHead =
            static_cast<int>(LeftHandLongAttack_SplitHead) - static_cast<int>(LeftHandLongAttack);
        lastAttackAction = ActionState{action + (isHeadSplit ? kToSplitHead : 0)};
    }
    constexpr int kNoHand = 3;
    animator->SetBool("PrepareDone", false);
    animator->SetInt("MeleeAttackHand", isBlow ? hand : kNoHand);
    animator->SetInt("BossPhaseType", isBlow && isHeadSplit ? 1 : 0);
    animator->SetTrigger("MeleeAttackTrigger");
    if (step.summons >= 0) Gameplay::instance()->Summon(step.summons);
}

void ZombieRipperBoss2023::EndAction() {
    animator->SetBool("PrepareDone", true);
    SetIsInAttack(false);
    SetIsCharging(false);
}

// While he flinches, there is nothing to end: the player has stopped the blow, so CancelCharging was called.
void ZombieRipperBoss2023::DoTriggerPrepairDone() {
    if (!isBehit && (IsInAttack() || isCharging)) EndAction();
}

// The player has stopped a blow with vines. The end of a volley calls this, too.
void ZombieRipperBoss2023::CancelCharging() {
    ManyEyedRipper::EndVolley();
    skillIndex = kNoVine;
    ++weakpointBrokenCount;
}

// ---- His eyes

bool ZombieRipperBoss2023::HasEye(HitType type, int bossLevel) const {
    using enum HitType;
    const BossLevel level{bossLevel};
    if (level == BossLevel::Max) return true;
    const bool isUpper = IsOneOf(type, {RightUpAttack, LeftUpAttack});
    const bool isLower = IsOneOf(type, {RightDownAttack, LeftDownAttack});
    return isUpper || (level == BossLevel::Level2 && isLower);
}

// The numbers for six eyes lie between 0 and 1, and those for fewer eyes above 1.
float ZombieRipperBoss2023::BlendOf(const EyeControl& eye) const {
    if (bossLevel == BossLevel::Max) return ManyEyedRipper::BlendOf(eye);
    switch (eye.hitType) {
        case HitType::RightUpAttack:
            return 1.4f;
        case HitType::LeftUpAttack:
            return 1.6f;
        case HitType::LeftDownAttack:
            return 1.8f;
        default:
            return 2;
    }
}

// ---- His vines

const BossActionRecord& ZombieRipperBoss2023::ConfigOf(ActionState action) const {
    static const BossActionRecord kNone{.WeakpointHp = 0.1f, .Speed = 1};  // for an action without a row
    const BossActionRecord* const found = BossFrame::NumbersOf(*this, static_cast<int>(action));
    return found ? *found : kNone;
}

double ZombieRipperBoss2023::WeakpointHpOf(ActionState action) const {
    return DSystem::instance()->GetBossWeapointHpRate() * ConfigOf(action).WeakpointHp;
}

// The health of the weak point on a vine. Until the first vine has reached the player, each stopped blow and
// each volley makes the next weak point tougher, so that even the strongest player is hit once.
double ZombieRipperBoss2023::HandHp() {
    if (weakpointAttackSuccess) weakpointBrokenCount = 0;
    return WeakpointHpOf(lastAttackAction) + totalHP * weakpointBrokenCount * AccumulateWeakpointRate;
}

// Makes the vines for the rest of this life. They grow from his present place to the player's.
void ZombieRipperBoss2023::MakeVines() {
    constexpr float kAhead = 1.3f, kAngle = 20;  // where vines begin: metres in front of him, degrees aside
    constexpr int kStrands = 3;                  // of each vine; Init ignores this number
    const auto root = engine::FindFirst<Ripper2023RootBase>();
    const auto routeNumber = static_cast<std::size_t>(BossStringValue(ZOMBIE_TYPE(), BossStr::Route));
    const SkillRoute& route = root->Route[routeNumber < root->Route.size() ? routeNumber : 0];
    const Vec3 player = PlayerController::GetPlayerPostion(), forward = (player - Position()).Normalized();
    const float size = Object().LocalScale().x;
    // In spite of its name, this function finds points in front of any place, here in front of the boss.
    const auto [left, right] =
        DUtil::TwoPosAppearInfrontPlayer(Position(), forward, kAhead * size, kAngle, size);
    for (const int i : {kLeft, kRight}) {
        const bool isLeft = i == kLeft;
        Hand& hand = hands[static_cast<std::size_t>(i)];
        const auto addVine = [&](const engine::TemplateRef& kind, Vec3 from) {
            const auto vine = kind->Clone()->Get<MyBranch2>();
            const float speed =
                ConfigOf(isLeft ? ActionState::LeftHandLongAttack : ActionState::RightHandLongAttack).Speed;
            vine->Init(i, kStrands, speed, isLeft ? route.Spline0 : route.Spline1, from, player + Vec3::Up());
            vine->Object().SetActive(false);
            hand.vines.push_back(vine);
        };
        addVine(baseSkill, isLeft ? left : right);
        hand.vines.front()->FinishedMove.Add([this](int index) { OnSkillFinishMove(index); });
        if (useSubSkill) addVine(baseSubSkill, handTrans[static_cast<std::size_t>(i)]->Position());
    }
}

void ZombieRipperBoss2023::RemoveVines() {
    for (Hand& hand : hands) {
        for (const auto& vine : hand.vines)
            if (vine) vine->Object().Destroy();
        hand.vines.clear();
    }
}

void ZombieRipperBoss2023::BeginSkill(int index) {
    countFinishSkill = 0;
    skillIndex = index;
    moveWeakpoint = true;
    // The right vine alone is as fast as both together. Its own speed in the table isn't used here.
    const float speed =
        ConfigOf(index == kLeft ? ActionState::LeftHandLongAttack : ActionState::TwoHandLongAttack).Speed;
    const double health = HandHp();
    for (const int i : {kLeft, kRight}) {
        if (!Strikes(i)) continue;
        Hand& hand = hands[static_cast<std::size_t>(i)];
        for (const auto& vine : hand.vines) {
            vine->Object().SetActive(true);
            vine->BeginMove(speed);
        }
        hand.weakpoint->SetActive(true);
        hand.weakpoint->SetPosition(handTrans[static_cast<std::size_t>(i)]->Position());
        WeaknessOf(hand).SetWeakPoints(health, {hand.part});
    }
}

// Moves the weak points with the tips of their vines. If one is broken, its vine turns back.
void ZombieRipperBoss2023::RideVines() {
    if (!moveWeakpoint || skillIndex == kNoVine) return;
    bool isAnyLeft = false;
    for (const int i : {kLeft, kRight}) {
        if (!Strikes(i)) continue;
        Hand& hand = hands[static_cast<std::size_t>(i)];
        WeakPointsV2& weakness = WeaknessOf(hand);
        hand.weakpoint->SetPosition(hand.vines.front()->SimulateMovingPoint());
        if (weakness.IsActive() && weakness.IsBroken(hand.part)) {
            weakness.Deactive(/*playBreak=*/true);
            for (const auto& vine : hand.vines) vine->CancelMove();
            hand.weakpoint->SetActive(false);
        }
        isAnyLeft |= weakness.IsActive();
    }
    if (!isAnyLeft) CancelCharging();
}

// A vine has reached the player. In a blow with two vines each of them strikes. A vine whose weak point has
// just been broken doesn't: RideVines takes it back.
void ZombieRipperBoss2023::OnSkillFinishMove(int index) {
    Hand& hand = hands[static_cast<std::size_t>(index)];
    if (DSystem::instance()->IsGameEnd() || WeaknessOf(hand).IsBroken(hand.part)) return;
    const auto stillReaching =
        std::ranges::count_if(hands, [this](const Hand& each) { return WeaknessOf(each).IsActive(); });
    const auto together = countFinishSkill + stillReaching;  // all vines that strike in this blow
    ++countFinishSkill;
    if (!isDead()) {
        BossFrame::SoundBlow();
        // AttackDone reads `damage`.
        const double wholeDamage = std::exchange(damage, DamageOfEach(together));
        AttackDone();
        damage = wholeDamage;
        weakpointAttackSuccess = true;
        DoTriggerPrepairDone();
    }
    hand.weakpoint->SetActive(false);
    WeaknessOf(hand).Deactive(/*playBreak=*/false);
    moveWeakpoint = IsReaching();
    const bool isBlowOver = skillIndex != kBoth || countFinishSkill > 1;
    if (isBlowOver) skillIndex = kNoVine;
}

engine::TemplateRef ZombieRipperBoss2023::HurtEffect() const {
    return isMelee && lastAttackAction != ActionState::None ? playerBehitPrefab2 : playerBehitPrefab;
}

// ---- Hits

bool ZombieRipperBoss2023::IsReaching() const {
    return std::ranges::any_of(hands, [this](const Hand& hand) { return WeaknessOf(hand).IsActive(); });
}

bool ZombieRipperBoss2023::IsWhole(const Hand& hand) const {
    const WeakPointsV2& weakness = WeaknessOf(hand);
    return weakness.IsActive() && !weakness.IsBroken(hand.part);
}

ZombieRipperBoss2023::Hand* ZombieRipperBoss2023::HandOf(ZombiePart part) {
    const auto found = std::ranges::find(hands, part, &Hand::part);
    return found == hands.end() ? nullptr : &*found;
}

bool ZombieRipperBoss2023::CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) {
    using enum ZombiePart;
    const Hand* const hand = HandOf(part);
    if (isMelee && isCharging) return hand && WeaknessOf(*hand).IsActive();
    if (isMelee)
        return isOpen &&
               !IsOneOf(part, {RipperBossBud_LU, RipperBossBud_LD, RipperBossBud_RU, RipperBossBud_RD});
    // At lower levels he lacks some eyes. A hit on the place of such an eye counts all the same.
    const bool isPlaceOfEye = IsOneOf(
        part, {Head, Hat, Special, RipperBossBud_LU, RipperBossBud_LD, RipperBossBud_RU, RipperBossBud_RD});
    const bool isLackingEye = isPlaceOfEye && !EyeOf(GetHitType(part, hitPos, ZombieState::Attack));
    return isLackingEye || ManyEyedRipper::CanCauseDamageOn(part, hitPos, dmg);
}

void ZombieRipperBoss2023::OnBeHit(ZombiePart part, Vec3 hitPos, double damage) {
    // StartEffects sets off effects without a part. The damage of their hit has counted already.
    if (part == ZombiePart::None) return;
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    double dealt = 1.5 * damage;  // as much as HitEye does
    bool stopsHim = true;         // the hit has put out an eye or stopped a blow
    const Hand* const hand = HandOf(part);
    if (hand) {
        if (WeaknessOf(*hand).IsActive()) WeaknessOf(*hand).UpdateHPOnly(part, dealt);
        if (skillIndex == kBoth)
            stopsHim = std::ranges::none_of(hands, [this](const Hand& each) { return IsWhole(each); });
        else
            stopsHim = !IsWhole(*hand);
    } else if (EyeControl* const eye = EyeOf(type)) {
        stopsHim = HitEye(*eye, damage, /*behittable=*/IsInAttack(), dealt);
    }
    if (dealt > 0) SubTotalHP(dealt);
    const bool mayFlinch = isCharging && (hand || (!InTransition() && !isMelee));
    if (stopsHim && mayFlinch && !isBehit) Flinch(static_cast<float>(type) / 11);  // below 1; see Flinch
}

bool ZombieRipperBoss2023::BeHitWithoutAnim(const PlayerRef& player, double dmg, float ragdollForce) {
    return (!isMelee || isOpen) && ManyEyedRipper::BeHitWithoutAnim(player, dmg, ragdollForce);
}

// Lightning strikes his body whether it is open or not.
bool ZombieRipperBoss2023::IsHurtBy(const SkillHit& hit) {
    return hit.skillType == Skill_Type::Lightning || ManyEyedRipper::IsHurtBy(hit);
}

// Finds the part that a skill hits. Lightning always hits his body, and other skills do if it is open. While
// vines reach for the player, skills hit the weak points on them. Otherwise his eyes take the damage.
bool ZombieRipperBoss2023::FindTargetOf(SkillHit& hit) {
    const bool isLightning = hit.skillType == Skill_Type::Lightning;
    const bool isAtBody = isLightning || (isMelee && !isCharging && isOpen);
    const bool isAtHands = !isAtBody && isMelee && isCharging && IsReaching();
    if (!isAtBody && !isAtHands) return ManyEyedRipper::FindTargetOf(hit);
    const bool isAimed = hit.gunDmg && !DUtil::IsGrenade(hit.skillType);
    const bool needsPart = hit.part == ZombiePart::None;
    if (isAimed && needsPart) ManyEyedRipper::FindTargetOf(hit);  // the part on the line of the shot
    if (isAtBody && hit.part == ZombiePart::None) hit.part = ZombiePart::BodyUpper;
    if (isAtBody || isAimed || hit.part != ZombiePart::None) return true;
    // A blast does its whole damage to the weak point of each vine.
    for (const Hand& hand : hands) {
        if (!WeaknessOf(hand).IsActive()) continue;
        SkillHit whole = hit;
        whole.part = hand.part;
        BeHitSkill(whole);
    }
    return false;
}

// ---- What guns may aim at

std::vector<ZombieRipperBoss2023::PartRef> ZombieRipperBoss2023::AimableParts() const {
    if (!isMelee) return ManyEyedRipper::AimableParts();
    std::vector<PartRef> parts;
    for (const Hand& hand : hands)
        if (WeaknessOf(hand).IsActive()) parts.push_back(hand.weakpoint->Get<ZombiePartDetectOnHit>());
    if (parts.empty() && isOpen) parts.push_back(headCollider->Get<ZombiePartDetectOnHit>());
    return parts;
}

bool ZombieRipperBoss2023::CheckAimablePart(const ZombiePartDetectOnHit& part) {
    return isMelee ? IsOneOf(&part, AimableParts(), &PartRef::Get) : ManyEyedRipper::CheckAimablePart(part);
}

std::vector<ZombieRipperBoss2023::ColliderRef> ZombieRipperBoss2023::GetWeakPointColliers() {
    if (!isMelee) return ManyEyedRipper::GetWeakPointColliers();
    std::vector<ColliderRef> colliders;
    for (const PartRef& part : AimableParts()) colliders.push_back(part->fastCollider);
    return colliders;
}

ZombieRipperBoss2023::PartRef ZombieRipperBoss2023::OpenPart() const {
    if (!isMelee) return ManyEyedRipper::OpenPart();
    const std::vector<PartRef> parts = AimableParts();
    return parts.empty() ? nullptr : parts.front();
}

}  // namespace Orvale
