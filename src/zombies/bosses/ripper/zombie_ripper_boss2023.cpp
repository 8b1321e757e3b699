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

// The second Ripper boss. From afar he fires his eyes in volleys; his level says how many he has. Weaker, he
// stands and reaches for the player with vines: who shoots off what rides on their tips breaks the blow. Then
// his body lies open for a while. In this phase nothing else of him can be hurt.
class ZombieRipperBoss2023 final : public ManyEyedRipper {
    DESCRIBED(ManyEyedRipper)
public:
    static constexpr BossEnd kEnd{.blast = 1, .removal = 7, .result = 7};
    static constexpr float StartAttackRange = 50, LongestAction = 15;
    static constexpr double AccumulateWeakpointRate = 0.1;

    DESCRIBED_NESTED_ENUM(ActionState, int, None, Idle, RoarAppear, BeginLoop, Wander, LeftHandLongAttack,
                          RightHandLongAttack, TwoHandLongAttack, LeftHandLongAttack_SplitHead,
                          RightHandLongAttack_SplitHead, TwoHandLongAttack_SplitHead, EndPhase, FlowerHit,
                          Stun, SpawnZombies)
    DESCRIBED_NESTED_ENUM(BossLevel, int, Level0, Level1, Level2, Max)

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::RipperBoss2023; }
    bool HasEye(HitType type, int bossLevel) const override;
    bool IsOutOfReach() const override { return isMelee && !isOpen && !IsReaching() && !isDeadAlready; }
    engine::TemplateRef HurtEffect() const override;

    // ---- Hits
    void OnBeHit(ZombiePart part, Vec3 hitPos, double damage) override;
    bool CanCauseDamageOn(ZombiePart part, Vec3 hitPos, double dmg) override;
    bool BeHitWithoutAnim(const PlayerRef& player, double dmg, float ragdollForce) override;
    // His body would swallow the shots at eyes before it.
    using ZombieBase::CheckHeadShot;
    bool CheckHeadShot(BulletLine& line) override { return CheckBodyShot(line); }
    PartRef OpenPart() const override;
    using ManyEyedRipper::CheckAimablePart;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override;
    std::vector<ColliderRef> GetWeakPointColliers() override;

    // ---- Called by his clips
    void BeginSkill(int index);  // 0: the left vine grows, 1: the right one, 2: both
    void DoTriggerPrepairDone();

private:
    // One of his arms, the vine that grows from it and what rides on its tip.
    struct Hand {
        ZombiePart part;
        ObjectRef weakpoint;
        std::vector<engine::Ref<MyBranch2>> vines;  // the first is the one that strikes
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
    bool IsWeak() const { return walk.PhaseAt(static_cast<float>(CurTotalHP() / totalHP)) > 0; }

    // ---- His eyes
    bool IsFiringVolleys() const override { return !isMelee; }
    void EndVolley() override { CancelCharging(); }
    double LaserBehitHp() const override { return WeakpointHpOf(ActionState::FlowerHit); }
    float BlendOf(const EyeControl& eye) const override;

    // ---- His vines
    const BossActionRecord& ConfigOf(ActionState action) const;
    double WeakpointHpOf(ActionState action) const;
    double HandHp();
    void PlayNextAction();
    void EndAction();
    void CancelCharging();
    void MakeVines();
    void RemoveVines();
    void RideVines();
    void OnSkillFinishMove(int index);
    WeakPointsV2& WeaknessOf(const Hand& hand) const { return *_weakpoints.at(hand.part); }
    bool IsReaching() const;
    bool Strikes(int hand) const { return skillIndex == hand || skillIndex == 2; }
    Hand* HandOf(ZombiePart part);

    bool FindTargetOf(SkillHit& hit) override;
    bool IsHurtBy(const SkillHit& hit) override;
    std::vector<PartRef> AimableParts() const override;

    // From his template
    std::vector<BossActionSet> actionDatas;
    std::vector<ObjectRef> handTrans;
    ObjectRef lskillWeapoint, rskillWeapoint;
    engine::TemplateRef baseSkill, baseSubSkill, playerBehitPrefab2;
    bool useSubSkill = false;

    BossLevel bossLevel = BossLevel::Level0;
    BossActionWalk walk;
    ActionState lastAttackAction = ActionState::None;  // the last blow with a vine
    bool isMelee = false, isOpen = false, isFacingPlayer = false;
    float countAttackDuration = 0;

    std::array<Hand, 2> hands;
    int skillIndex = -1;  // as BeginSkill got it, while the blow lasts
    int countFinishSkill = 0;
    bool moveWeakpoint = false;
    bool weakpointAttackSuccess = false;
    int weakpointBrokenCount = 0;  // each makes the next vine tougher, until one has reached the player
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
    skillIndex = -1;
    weakpointBrokenCount = 0;
    animator->SetFloat("BossLevel", bossLevel == BossLevel::Max ? 1 : 0);
    animator->SetInt("AttackType", 0);

    const bool isFirstLife = !hands[0].weakpoint;
    hands[0].part = ZombiePart::LeftWing, hands[0].weakpoint = lskillWeapoint;
    hands[1].part = ZombiePart::RightWing, hands[1].weakpoint = rskillWeapoint;
    for (Hand& hand : hands) {
        hand.weakpoint->SetActive(false);
        if (isFirstLife)
            _weakpoints[hand.part] = std::make_shared<WeakPointsV2>(*this, weakpointUI, 3.0f);
        else
            WeaknessOf(hand).Deactive(false);
    }
    if (!isFirstLife) return;
    const auto opening = animator->Behaviour<AnimationEventHandler>();
    opening->Entered.Add([this] { isOpen = isMelee; });
    opening->Exit.Add([this] { isOpen = false; });
}

void ZombieRipperBoss2023::Enter(AppearanceType appType) {
    ManyEyedRipper::Enter(appType);
    RemoveVines();
    MainUIEvent::Current()->ToggleDead(true, true);
}

void ZombieRipperBoss2023::OnDestroy() {
    RemoveVines();
    ManyEyedRipper::OnDestroy();
}

void ZombieRipperBoss2023::OnLateFrame() {
    ManyEyedRipper::OnLateFrame();
    if (isMelee && !IsInAttack() && CheckAnimState(ZombieState::Idle)) {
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
        WeaknessOf(hand).Deactive(false);
    }
    BossFrame::Fall(*this, kEnd);
}

void ZombieRipperBoss2023::TriggerAnimator(ZombieState state) {
    if (state == ZombieState::Attack) animator->SetInt("AttackType", isMelee ? 2 : 0);
    ManyEyedRipper::TriggerAnimator(state);
}

// He changes his ways only at rest, and stands from then on: his vines grow from there.
void ZombieRipperBoss2023::ChoosePhase() {
    if (isCharging || IsInAttack() || !CheckAnimState(ZombieState::Idle)) return;
    isMelee = IsWeak();
    if (isMelee && hands[0].vines.empty()) MakeVines();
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
    if (!IsIn(ZombieState::Idle) || isMelee || IsWeak() || (isFacing && !isBehit && OnOtherIdleState()))
        return;
    isNavMoving = false;
    ResumeNavigation();
    Trigger(ZombieState::Move);
}

// ---- His attacks

// When he has just become weak, he doesn't wander: he comes to rest first.
bool ZombieRipperBoss2023::OnOtherIdleState() {
    return isMelee == IsWeak() && ManyEyedRipper::OnOtherIdleState();
}

// He gasps his fill first, or a broken blow would be worth nothing.
void ZombieRipperBoss2023::OnAttackPlayer() {
    if (!isMelee || (!CheckAnimState(ZombieState::BeHit) && !Plays("Gasp"))) ManyEyedRipper::OnAttackPlayer();
}

// Weak, he comes to rest wherever he is, and reaches for the player from then on.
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
        isMelee ? PlayNextAction() : PrepareVolley();
    }
    if (InTransition() || !isFacingPlayer) return;
    if (IsInAttack()) {
        if (!isMelee || (countAttackDuration += Time::Delta()) < LongestAction) return;
        EndAction();
        machine.SwitchState(ZombieState::Idle);
    } else if (CheckAnimState(ZombieState::Idle)) {
        machine.SwitchState(ZombieState::Idle);
    } else if (!isMelee && !IsWeak() && !OnOtherIdleState() && CheckAnimState(ZombieState::Move)) {
        Trigger(ZombieState::Move);
    }
}

void ZombieRipperBoss2023::PlayNextAction() {
    using enum ActionState;
    RemoveDisabledFxs();
    SetIsInAttack(true);
    SetIsCharging(true);
    const BossActionWalk::Step& step = walk.Next();
    const int action = static_cast<int>(engine::ParseEnum<ActionState>(step.action));
    const int hand = action - static_cast<int>(LeftHandLongAttack);
    const bool isBlow = hand >= 0 && hand <= 2, isSplit = bossLevel == BossLevel::Max;
    if (isBlow) {
        SetupTransition();
        lastAttackAction = ActionState{action + (isSplit ? 3 : 0)};
    }
    animator->SetBool("PrepareDone", false);
    animator->SetInt("MeleeAttackHand", isBlow ? hand : 3);
    animator->SetInt("BossPhaseType", isBlow && isSplit ? 1 : 0);
    animator->SetTrigger("MeleeAttackTrigger");
    if (step.summons >= 0) Gameplay::instance()->Summon(step.summons);
}

void ZombieRipperBoss2023::EndAction() {
    animator->SetBool("PrepareDone", true);
    SetIsInAttack(false);
    SetIsCharging(false);
}

void ZombieRipperBoss2023::DoTriggerPrepairDone() {
    if (!isBehit && (IsInAttack() || isCharging)) EndAction();
}

void ZombieRipperBoss2023::CancelCharging() {
    ManyEyedRipper::EndVolley();
    skillIndex = -1;
    ++weakpointBrokenCount;
}

// ---- His eyes

bool ZombieRipperBoss2023::HasEye(HitType type, int bossLevel) const {
    using enum HitType;
    const BossLevel level{bossLevel};
    return level == BossLevel::Max || IsOneOf(type, {RightUpAttack, LeftUpAttack}) ||
           (level == BossLevel::Level2 && IsOneOf(type, {RightDownAttack, LeftDownAttack}));
}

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
    static const BossActionRecord kNone{.WeakpointHp = 0.1f, .Speed = 1};
    const BossActionRecord* const found = BossFrame::NumbersOf(*this, static_cast<int>(action));
    return found ? *found : kNone;
}

double ZombieRipperBoss2023::WeakpointHpOf(ActionState action) const {
    return DSystem::instance()->GetBossWeapointHpRate() * ConfigOf(action).WeakpointHp;
}

double ZombieRipperBoss2023::HandHp() {
    if (weakpointAttackSuccess) weakpointBrokenCount = 0;
    return WeakpointHpOf(lastAttackAction) + totalHP * weakpointBrokenCount * AccumulateWeakpointRate;
}

void ZombieRipperBoss2023::MakeVines() {
    const auto root = engine::FindFirst<Ripper2023RootBase>();
    const auto route = static_cast<std::size_t>(BossStringValue(ZOMBIE_TYPE(), BossStr::Route));
    const SkillRoute& way = root->Route[route < root->Route.size() ? route : 0];
    const Vec3 player = PlayerController::GetPlayerPostion(), forward = (player - Position()).Normalized();
    const float size = Object().LocalScale().x;
    const auto [left, right] = DUtil::TwoPosAppearInfrontPlayer(Position(), forward, 1.3f * size, 20, size);
    for (int i = 0; i < 2; ++i) {
        Hand& hand = hands[static_cast<std::size_t>(i)];
        const auto add = [&](const engine::TemplateRef& kind, Vec3 from) {
            const auto vine = kind->Clone()->Get<MyBranch2>();
            const float speed =
                ConfigOf(i ? ActionState::RightHandLongAttack : ActionState::LeftHandLongAttack).Speed;
            vine->Init(i, 3, speed, i ? way.Spline1 : way.Spline0, from, player + Vec3::Up());
            vine->Object().SetActive(false);
            hand.vines.push_back(vine);
        };
        add(baseSkill, i ? right : left);
        hand.vines.front()->FinishedMove.Add([this](int index) { OnSkillFinishMove(index); });
        if (useSubSkill) add(baseSubSkill, handTrans[static_cast<std::size_t>(i)]->Position());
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
    const float speed =
        ConfigOf(index == 0 ? ActionState::LeftHandLongAttack : ActionState::TwoHandLongAttack).Speed;
    const double health = HandHp();
    for (int i = 0; i < 2; ++i) {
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

void ZombieRipperBoss2023::RideVines() {
    if (!moveWeakpoint || skillIndex < 0) return;
    bool stands = false;
    for (int i = 0; i < 2; ++i) {
        if (!Strikes(i)) continue;
        Hand& hand = hands[static_cast<std::size_t>(i)];
        WeakPointsV2& weakness = WeaknessOf(hand);
        hand.weakpoint->SetPosition(hand.vines.front()->SimulateMovingPoint());
        if (weakness.IsActive() && weakness.IsBroken(hand.part)) {
            weakness.Deactive(true);
            for (const auto& vine : hand.vines) vine->CancelMove();
            hand.weakpoint->SetActive(false);
        }
        stands |= weakness.IsActive();
    }
    if (!stands) CancelCharging();
}

// Of a blow with two vines the second one still hits when the first one has. A vine whose weak point has just
// been broken doesn't: RideVines takes it back.
void ZombieRipperBoss2023::OnSkillFinishMove(int index) {
    Hand& hand = hands[static_cast<std::size_t>(index)];
    if (DSystem::instance()->IsGameEnd() || WeaknessOf(hand).IsBroken(hand.part)) return;
    const auto together = countFinishSkill++ + std::ranges::count_if(hands, [this](const Hand& each) {
                              return WeaknessOf(each).IsActive();
                          });
    if (!isDead()) {
        BossFrame::SoundBlow();
        const double whole = std::exchange(damage, DamageOfEach(together));
        AttackDone();
        damage = whole;
        weakpointAttackSuccess = true;
        DoTriggerPrepairDone();
    }
    hand.weakpoint->SetActive(false);
    WeaknessOf(hand).Deactive(false);
    moveWeakpoint = IsReaching();
    if (skillIndex != 2 || countFinishSkill > 1) skillIndex = -1;
}

engine::TemplateRef ZombieRipperBoss2023::HurtEffect() const {
    return isMelee && lastAttackAction != ActionState::None ? playerBehitPrefab2 : playerBehitPrefab;
}

// ---- Hits

bool ZombieRipperBoss2023::IsReaching() const {
    return std::ranges::any_of(hands, [this](const Hand& hand) { return WeaknessOf(hand).IsActive(); });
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
    // A hit counts also where he has an eye only in higher levels.
    const bool isLostEye = IsOneOf(part, {Head, Hat, Special, RipperBossBud_LU, RipperBossBud_LD,
                                          RipperBossBud_RU, RipperBossBud_RD}) &&
                           !EyeOf(GetHitType(part, hitPos, ZombieState::Attack));
    return isLostEye || ManyEyedRipper::CanCauseDamageOn(part, hitPos, dmg);
}

void ZombieRipperBoss2023::OnBeHit(ZombiePart part, Vec3 hitPos, double damage) {
    if (part == ZombiePart::None) return;  // the effects of a hit that has counted
    const HitType type = GetHitType(part, hitPos, ZombieState::Attack);
    double dealt = 1.5 * damage;
    bool flinches = true;
    const Hand* const hand = HandOf(part);
    if (hand) {
        const auto stands = [](const Hand& one, const WeakPointsV2& weakness) {
            return weakness.IsActive() && !weakness.IsBroken(one.part);
        };
        if (WeaknessOf(*hand).IsActive()) WeaknessOf(*hand).UpdateHPOnly(part, dealt);
        flinches = skillIndex == 2 ? std::ranges::none_of(
                                         hands, [&](const Hand& one) { return stands(one, WeaknessOf(one)); })
                                   : !stands(*hand, WeaknessOf(*hand));
    } else if (EyeControl* const eye = EyeOf(type)) {
        flinches = HitEye(*eye, damage, IsInAttack(), dealt);
    }
    if (dealt > 0) SubTotalHP(dealt);
    const bool mayFlinch = isCharging && (hand || (!InTransition() && !isMelee));
    if (flinches && mayFlinch && !isBehit) Flinch(static_cast<float>(type) / 11);
}

bool ZombieRipperBoss2023::BeHitWithoutAnim(const PlayerRef& player, double dmg, float ragdollForce) {
    return (!isMelee || isOpen) && ManyEyedRipper::BeHitWithoutAnim(player, dmg, ragdollForce);
}

// Lightning strikes his body whether it is open or not.
bool ZombieRipperBoss2023::IsHurtBy(const SkillHit& hit) {
    return hit.skillType == Skill_Type::Lightning || ManyEyedRipper::IsHurtBy(hit);
}

bool ZombieRipperBoss2023::FindTargetOf(SkillHit& hit) {
    const bool isLightning = hit.skillType == Skill_Type::Lightning;
    const bool isAtBody = isLightning || (isMelee && !isCharging && isOpen);
    const bool isAtHands = !isAtBody && isMelee && isCharging && IsReaching();
    if (!isAtBody && !isAtHands) return ManyEyedRipper::FindTargetOf(hit);
    const bool isAimed = hit.gunDmg && !DUtil::IsGrenade(hit.skillType);
    if (isAimed && hit.part == ZombiePart::None) ManyEyedRipper::FindTargetOf(hit);  // the part that it meets
    if (isAtBody && hit.part == ZombiePart::None) hit.part = ZombiePart::BodyUpper;
    if (isAtBody || isAimed || hit.part != ZombiePart::None) return true;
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
