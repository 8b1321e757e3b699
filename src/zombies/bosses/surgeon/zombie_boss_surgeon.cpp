#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "core/pace.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/navigation/navigation_agent.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/helpers/effect_paths.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_weakness_indicator.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/classic/zombie_walk_minion.h"
#include "zombies/first_blow.h"

namespace Orvale {

using engine::Time, engine::Vec3;

// The surgeon. Each arm has a weapon and health of its own, and which of them he still has decides how he
// attacks. Whatever he does he charges first, and the part that charges lies open: enough damage there breaks
// it off. Without arms he grows new ones, which costs him a fifth of his health.
class ZombieBossSurgeon final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    static constexpr float FAR_RANGE_ATTACK = 12, MELEE_RANGE_ATTACK = 4;
    static constexpr float SKILL_CHARGE_TIME = 3.8f;
    static constexpr float RECOVERY_CHARGE_TIME = 2, RECOVERY_STUN_TIME = 4, RECOVERY_STUN_REDUCE_TIME = 1;
    static constexpr float RECOVERY_JUMPBACK_TIME = 0.7f, RIGHT_HAND_DASH_FORWARD_TIME = 0.9f;
    static constexpr double RECOVERY_SACRIFICE_RATIO = 0.2, HAND_HP_RATIO = 0.05, ARMOR_HP_RATIO = 0.065;
    static constexpr double FIRST_HOLDS = 15;  // times as much
    static constexpr float ARM_GLOW_MAX_OFFSET = 0.8f;
    static constexpr BossEnd kEnd{.blast = 0, .removal = -1, .result = 5};

    enum class BossSurgeonState { CompleteBody, NoRightArm, NoLeftArm, NoArm };
    enum class ActionType { Shotgun, Sniper, KnifeClaw, Drill, Walk, Recovery };

    ZombieBossSurgeon() { fadesToStates = true; }
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::BossSurgeon; }
    float AGENT_RADIUS() const override { return 2; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int) override;
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    void OnBeHit(ZombiePart, Vec3, double) override {}
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    double HandleProtectedPart(double damage, ZombiePart part, bool hitByAoe) override;

    // ---- Called by his clips
    void FXAppear();
    void StartProtectPart();
    void FXAttackPhase1();
    void AttackDone() override;
    void DashForward();
    void DashEnd() { Land(); }
    void DashBackBegin() { MoveTo(cacheDashBeginPos, RECOVERY_JUMPBACK_TIME); }
    void FXPreRecovery();
    void JumpbackBegin() { MoveTo(moveTargetPos, RECOVERY_JUMPBACK_TIME); }
    void JumpbackEnd() { Land(); }
    void RecoveryDone() { Trigger(ZombieState::Idle); }
    void CallServant();

private:
    using Effects = std::vector<ObjectRef>;

    // ---- A life
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { StopAllSound(); }
    void OnLateFrame() override;
    void AimBeams();
    void BuildUpdateInit() override;
    void InitStateMachine() override;
    void Enter(AppearanceType appType) override;
    bool CanRagdoll() override { return false; }
    void TriggerMove() override { FadeTo("Walk", 0.15f); }
    void TriggerAnimator(ZombieState state) override;
    void OnBattleEvent(const BattleEvent& event);
    void PauseSound() { SoundManager::instance()->PauseLoopSound(kHum); }
    void ResumeSound() { SoundManager::instance()->ResumeLoopSound(kHum); }
    void PlaySound(EffectID id);
    void StopAllSound();

    // ---- His states
    void StateAppear(StateMachine& machine, Phase phase) override;
    void StateIdle(StateMachine& machine, Phase phase) override;
    void StateMove(StateMachine& machine, Phase phase) override;
    void StateAttack(StateMachine& machine, Phase phase) override;
    void StateDead(StateMachine& machine, Phase phase) override;
    void StateHowl(StateMachine& machine, Phase phase);
    bool CanAttackPlayer() override;
    void OnAttackPlayer() override;
    void DecideNextAction();
    void MoveTo(Vec3 place, float seconds);
    void UpdateMoving();
    void Land();

    // ---- His arms
    double ArmHp() const { return totalHP * HAND_HP_RATIO; }
    // He loses none before his first blow, unless he dies.
    bool KeepsArms() const { return first.IsAhead(*this) && !isDeadAlready; }
    bool HasLeftArm() const { return curLArmHP > 0 || KeepsArms(); }
    bool HasRightArm() const { return curRArmHP > 0 || KeepsArms(); }
    BossSurgeonState BodyState() const;
    void UpdateBodyState();
    void ShowArm(const ObjectRef& arm, ZombiePart parts, bool isThere, const ObjectRef& burst);
    void ShowGrowth(float share, float glow);
    void ShowBars(bool isStart);

    // ---- What he charges
    void UpdateChargingTime();
    void ChargingBreak();
    void RemoveProtect();
    void ResetHowl();
    void UpdateRecovery();
    void HealHp();

    static void Show(const Effects& effects);
    static void Hide(const Effects& effects);
    static void PlayCamera(CameraAnim::PosCamAnim shake) {
        DSystem::instance()->player->cameraAnim->PlayCamAnim(shake);
    }

    static constexpr int kHum = 1;  // the slot of his loop sound

    // From his template
    ObjectRef LeftArmObj, RightArmObj, LeftArmTrans, RightArmTrans;
    engine::Ref<ZombieWeaknessIndicator> WeaknessIndicator;
    ObjectRef ShotgunMuzzel, ShotgunBlood, ShotgunWarning, SniperMuzzel, SniperTrail, SniperBlood,
        SniperWarning, DrillDirt, DrillSmoke, HowlFx, Shockwave, LArmLost, RArmLost;
    Effects ShotgunTrail;

    BossSurgeonState currentBodyState = BossSurgeonState::CompleteBody;
    ActionType lastActionType = ActionType::Walk;
    Vec3 appearPos, moveTargetPos, cacheDashBeginPos;
    float countMovingTime = 0, movingBackTime = 0;
    bool isMoving = false;
    EffectID currentSoundId = EffectID::None;

    double partHpProtector = 0, totalHpProtector = 1;  // of the part that charges, beside the weak points
    float countChargeTime = 0, totalChargeTime = 1;
    float countStunTime = 0;          // after a broken recovery
    int countCancelRecoveryTime = 0;  // each makes the next one shorter
    FirstBlow first;
    bool chargeCanceled = false, isHeal = false;
};
DESCRIBE(ZombieBossSurgeon, LeftArmObj, RightArmObj, LeftArmTrans, RightArmTrans, WeaknessIndicator,
         ShotgunMuzzel, ShotgunBlood, ShotgunWarning, ShotgunTrail, SniperMuzzel, SniperTrail, SniperBlood,
         SniperWarning, DrillDirt, DrillSmoke, HowlFx, Shockwave, LArmLost, RArmLost, FXAppear,
         StartProtectPart, FXAttackPhase1, AttackDone, DashForward, DashEnd, DashBackBegin, FXPreRecovery,
         JumpbackBegin, JumpbackEnd, RecoveryDone, CallServant)

// ---- A life

void ZombieBossSurgeon::OnCreate() {
    ZombieWalkMinion::OnCreate();
    minAnimSpeed = 0.001f;
    OnZombieDie.Add([this] { curLArmHP = curRArmHP = 0; });
}

void ZombieBossSurgeon::OnEnable() {
    ZombieWalkMinion::OnEnable();
    DSystem::Events().AddEventHandler<&ZombieBossSurgeon::OnBattleEvent>(this);
    DSystem::instance()->OnGamePause.Add(this, &ZombieBossSurgeon::PauseSound);
    DSystem::instance()->OnGameResume.Add(this, &ZombieBossSurgeon::ResumeSound);
}

void ZombieBossSurgeon::OnDisable() {
    ZombieWalkMinion::OnDisable();
    DSystem::Events().RemoveEventHandler<&ZombieBossSurgeon::OnBattleEvent>(this);
    DSystem::instance()->OnGamePause.Remove(this, &ZombieBossSurgeon::PauseSound);
    DSystem::instance()->OnGameResume.Remove(this, &ZombieBossSurgeon::ResumeSound);
}

void ZombieBossSurgeon::Init(int zombieid, double biasHealth, ZombieEgg* egg, int) {
    ZombieWalkMinion::Init(zombieid, biasHealth, egg, 0);
    curLArmHP = curRArmHP = oldCurLArmHp = oldCurRArmHp = ArmHp();
    SetupPartHP();
}

void ZombieBossSurgeon::BuildUpdateInit() {
    ZombieWalkMinion::BuildUpdateInit();
    navmeshAgentTypeId = kGiantAgent;
    for (const ObjectRef& effect : {ShotgunMuzzel, ShotgunBlood, ShotgunWarning, SniperMuzzel, SniperTrail,
                                    SniperBlood, SniperWarning, DrillDirt, DrillSmoke, HowlFx, Shockwave,
                                    LArmLost, RArmLost, ObjectRef(&WeaknessIndicator->Object())})
        effect->SetActive(false);
    Hide(ShotgunTrail);
    currentBodyState = BossSurgeonState::NoArm;  // UpdateBodyState finds another one, and shows his arms
    isMoving = false;
    countCancelRecoveryTime = 0;
}

void ZombieBossSurgeon::InitStateMachine() {
    ZombieWalkMinion::InitStateMachine();
    sm->RegisterState(ZombieState::Howl, this, &ZombieBossSurgeon::StateHowl);
    BossFrame::Join(*this);
}

void ZombieBossSurgeon::Enter(AppearanceType appType) {
    ZombieWalkMinion::Enter(appType);
    appearPos = moveTargetPos = Position();
    PlaySound(EffectID::SurgeonAppear);
    UpdateBodyState();
    ShowBars(true);
}

void ZombieBossSurgeon::FXAppear() {
    PlaySound(EffectID::SurgeonLostHand);
    PlayCamera(CameraAnim::PosCamAnim::TrollPowAttack);
}

void ZombieBossSurgeon::OnLateFrame() {
    if (IsActing()) {
        UpdateBodyState();
        ShowBars(false);
    }
    ZombieWalkMinion::OnLateFrame();
    AimBeams();
}

// Whatever his clip does with the arm.
void ZombieBossSurgeon::AimBeams() {
    Effects beams{SniperBlood, SniperTrail};
    beams.insert(beams.end(), ShotgunTrail.begin(), ShotgunTrail.end());
    const Vec3 aim = DSystem::instance()->player->mainCamera->Position() - Vec3::Up() * 0.5f;
    for (const ObjectRef& beam : beams) beam->SetTurn(engine::Rotation::Look(aim - beam->Position()));
}

void ZombieBossSurgeon::ShowBars(bool isStart) {
    using enum TripleBarType;
    MainUIEvent* const hud = MainUIEvent::Current().Get();
    if (!hud) return;
    hud->UpdateTripleBar(Main, CurTotalHP(), totalHP, oldCurTotalHp, isStart);
    hud->UpdateTripleBar(Sub1, curLArmHP, ArmHp(), oldCurLArmHp, isStart);
    hud->UpdateTripleBar(Sub2, curRArmHP, ArmHp(), oldCurRArmHp, isStart);
}

void ZombieBossSurgeon::TriggerAnimator(ZombieState state) {
    ZombieWalkMinion::TriggerAnimator(state);
    if (state == ZombieState::Howl) animator->SetTrigger("Howl");
}

void ZombieBossSurgeon::PlaySound(EffectID id) { SoundManager::instance()->PlayAudio2D(currentSoundId = id); }

void ZombieBossSurgeon::StopAllSound() {
    SoundManager::instance()->StopAudio2D(DUtil::GetPathEffByID(currentSoundId));
    SoundManager::instance()->StopLoopSound(kHum);
}

void ZombieBossSurgeon::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt != BattleEvent::BattleState::End) return;
    WeaknessIndicator->Object().SetActive(false);
    StopAllSound();
}

void ZombieBossSurgeon::Show(const Effects& effects) {
    Hide(effects);
    for (const ObjectRef& effect : effects) effect->SetActive(true);
}

void ZombieBossSurgeon::Hide(const Effects& effects) {
    for (const ObjectRef& effect : effects) effect->SetActive(false);
}

// ---- His arms

ZombieBossSurgeon::BossSurgeonState ZombieBossSurgeon::BodyState() const {
    using enum BossSurgeonState;
    if (!HasLeftArm()) return HasRightArm() ? NoLeftArm : NoArm;
    return HasRightArm() ? CompleteBody : NoRightArm;
}

void ZombieBossSurgeon::UpdateBodyState() {
    using enum BossSurgeonState;
    const BossSurgeonState next = BodyState();
    if (std::exchange(currentBodyState, next) == next) return;
    ShowArm(LeftArmObj, PartGroups::LeftArm, HasLeftArm(), LArmLost);
    ShowArm(RightArmObj, PartGroups::RightArm, HasRightArm(), RArmLost);
    Find("Seams/LeftArmBelow")->SetActive(HasLeftArm());
    Find("Seams/RightArmBelow")->SetActive(HasRightArm());
    if (next == CompleteBody) ShowGrowth(1, 0);
    if (!HasLeftArm()) Hide({ShotgunBlood, ShotgunWarning});
    if (!HasRightArm()) Hide({SniperBlood, SniperWarning});
    if (next == NoArm) DecideNextAction();
}

void ZombieBossSurgeon::ShowArm(const ObjectRef& arm, ZombiePart parts, bool isThere,
                                const ObjectRef& burst) {
    const bool isLost = arm->IsActiveSelf() && !isThere;
    arm->SetActive(isThere);
    for (const PartRef& part : listParts)
        if (Has(parts, part->part)) isThere ? part->HealPart() : part->DisableDetect();
    if (!isLost) return;
    Show({burst});
    PlaySound(EffectID::SurgeonLostHand);
}

// The share of his arms that has grown, and how they glow meanwhile.
void ZombieBossSurgeon::ShowGrowth(float share, float glow) {
    for (const ObjectRef& arm : {LeftArmObj, RightArmObj}) {
        engine::Material& skin = arm->Get<engine::Solids>()->OwnMaterial();
        skin.Set("_DissolveThreshold", 1 - share);
        skin.Set("_EmissionColor", engine::Colour{0.9f * glow, 0.15f * glow, 0.2f * glow});
    }
}

// ---- What he does next

bool ZombieBossSurgeon::CanAttackPlayer() {
    return Distance(Position(), GetTargetPosition()) <
           (HasRightArm() ? FAR_RANGE_ATTACK : MELEE_RANGE_ATTACK);
}

void ZombieBossSurgeon::OnAttackPlayer() {
    if (!IsSafeToChangeState()) return;
    HasLivingTarget() ? DecideNextAction() : void(FindTargetPlayer());
}

void ZombieBossSurgeon::DecideNextAction() {
    using enum BossSurgeonState;
    if (DSystem::instance()->IsGameEnd() || isDeadAlready) return;
    UpdateBodyState();
    if (currentBodyState == NoArm) {
        lastActionType = ActionType::Recovery;
        return Trigger(ZombieState::Howl);
    }
    if (!CanAttackPlayer()) return Trigger(ZombieState::Move);
    lastActionType = currentBodyState == NoRightArm  ? ActionType::KnifeClaw
                     : currentBodyState == NoLeftArm ? ActionType::Drill
                                                     : ActionType{engine::Random::Range(0, 2)};
    Trigger(ZombieState::Attack);
    animator->SetInt("AttackType", static_cast<int>(lastActionType));
}

void ZombieBossSurgeon::StateAppear(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateAppear(machine, phase);
    if (phase == Phase::Exit && IsLiving())
        SoundManager::instance()->PlayLoopSound(kHum, EffectID::SurgeonLoop);
}

void ZombieBossSurgeon::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        SetupTransition();
        animator->ResetTrigger("Cancel");
    } else if (phase == Phase::Update && !InTransition() && !beLocked && RotateTowardsPlayer(Time::Delta())) {
        CanAttackPlayer() ? OnAttackPlayer() : DecideNextAction();
    }
}

void ZombieBossSurgeon::StateMove(StateMachine& machine, Phase phase) {
    if (phase != Phase::Update) return ZombieWalkMinion::StateMove(machine, phase);
    if (!HasLivingTarget()) FindTargetPlayer();
    RotateTowardsPlayer(Time::Delta());
    if (moveDelay > 0) {
        if ((moveDelay -= Time::Delta()) <= 0) SetOut();
    } else if (CanAttackPlayer()) {
        OnAttackPlayer();
    } else {
        UpdateNavigation(false, Time::Delta());
    }
}

void ZombieBossSurgeon::StateAttack(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        animator->ResetTrigger("Cancel");
        isMoving = chargeCanceled = false;
        countChargeTime = 0;
        SetupTransition();
    } else if (phase == Phase::Exit) {
        SetupTransition();
        RemoveProtect();
    } else {
        UpdateChargingTime();
        if (InTransition()) return;
        UpdateMoving();
        if (CheckAnimState(ZombieState::Idle)) machine.SwitchState(ZombieState::Idle);
    }
}

void ZombieBossSurgeon::AttackDone() {
    using enum CameraAnim::PosCamAnim;
    if (isDead() || chargeCanceled) return;  // his clip goes on while it fades
    RemoveProtect();
    first.Land(*this);
    if (!targetPlayer()) return;
    double blow = damage;
    switch (lastActionType) {
        case ActionType::Shotgun:
            Show({ShotgunMuzzel, Shockwave});
            Hide({ShotgunBlood});
            PlaySound(EffectID::SurgeonShotgun);
            PlayCamera(GrenadesExplosion);
            break;
        case ActionType::Sniper:
            Show({SniperMuzzel, Shockwave});
            Hide({SniperBlood, SniperWarning});
            PlaySound(EffectID::SurgeonSniper);
            PlayCamera(BossCenter);
            break;
        case ActionType::KnifeClaw:
            Hide({ShotgunBlood, ShotgunWarning});
            PlayCamera(BossLeft);
            blow *= 2;
            break;
        case ActionType::Drill:
            PlayCamera(BossCenter);
            blow *= 2;
            break;
        default:
            return;
    }
    targetPlayer()->BeHit(blow, ZombieModel::None, this);
}

// ---- Dashes and jumps

void ZombieBossSurgeon::DashForward() {
    if (chargeCanceled) return;
    cacheDashBeginPos = Position();
    const Vec3 player = DSystem::instance()->player->Position();
    const Vec3 goal = player + (Position() - player).Normalized() * MELEE_RANGE_ATTACK;
    MoveTo(engine::Navigation::Nearest(goal, 10).value_or(goal), RIGHT_HAND_DASH_FORWARD_TIME);
}

void ZombieBossSurgeon::MoveTo(Vec3 place, float seconds) {
    isMoving = true;
    countMovingTime = 0;
    movingBackTime = seconds;
    moveTargetPos = place;
    Show({DrillDirt});
}

void ZombieBossSurgeon::UpdateMoving() {
    if (!isMoving) return;
    countMovingTime += Time::Delta();
    const float share = engine::Clamp01(countMovingTime / movingBackTime);
    SetPosition(Lerp(Position(), moveTargetPos, ShareOfFrame(share)));
    PutExplorerOnBody();
}

void ZombieBossSurgeon::Land() {
    isMoving = false;
    Show({DrillDirt, DrillSmoke});
}

// ---- What he charges lies open

void ZombieBossSurgeon::StartProtectPart() {
    using enum ActionType;
    using enum ZombiePart;
    const bool isLeft = IsOneOf(lastActionType, {Shotgun, KnifeClaw}),
               isRight = IsOneOf(lastActionType, {Sniper, Drill});
    if ((isLeft && !HasLeftArm()) || (isRight && !HasRightArm()) || isDeadAlready) return;
    weakpoints->SetWeakPoints(1, isLeft    ? std::vector{LeftArmBelow, LeftArmUpper}
                                 : isRight ? std::vector{RightArmBelow, RightArmUpper}
                                           : std::vector{BodyUpper, BodyBelow});
    WeaknessIndicator->Object().SetActive(true);
    WeaknessIndicator->Init(isLeft ? LeftArmTrans : isRight ? RightArmTrans : ObjectRef(&bodyPart->Object()));
    partHpProtector = totalHpProtector = totalHP * ARMOR_HP_RATIO * (first.IsAhead(*this) ? FIRST_HOLDS : 1);

    countChargeTime = totalChargeTime =
        SKILL_CHARGE_TIME +
        (IsIn(ZombieState::Howl)
             ? RECOVERY_CHARGE_TIME - RECOVERY_STUN_REDUCE_TIME * static_cast<float>(countCancelRecoveryTime)
             : 0);
    chargeCanceled = false;
    if (isLeft) Show({ShotgunWarning, ShotgunBlood});
    if (lastActionType == Sniper) Show({SniperBlood});
    if (lastActionType == KnifeClaw) PlaySound(EffectID::SurgeonKnifeClaw);
    if (lastActionType != Recovery) return;
    ShowGrowth(0, 0);
    for (const ObjectRef& arm : {LeftArmObj, RightArmObj}) arm->SetActive(true);
}

void ZombieBossSurgeon::UpdateChargingTime() {
    if (beingRoot || beingFrozen || countChargeTime <= 0) return;
    countChargeTime -= Time::Delta();
    const float progress = std::min((totalChargeTime - countChargeTime) / totalChargeTime, 1.0f);
    WeaknessIndicator->UpdateProgress(progress, static_cast<float>(1 - partHpProtector / totalHpProtector));
    if (IsIn(ZombieState::Howl))
        ShowGrowth(progress, progress < ARM_GLOW_MAX_OFFSET ? progress / ARM_GLOW_MAX_OFFSET : 1 - progress);
}

double ZombieBossSurgeon::HandleProtectedPart(double damage, ZombiePart part, bool hitByAoe) {
    if ((hitByAoe || weakpoints->HasWeak(part)) && partHpProtector > 0) {
        partHpProtector -= damage;
        if (partHpProtector <= 0) ChargingBreak();
        return 0;
    }
    const bool isArmoured = currentBodyState != BossSurgeonState::NoArm &&
                            IsOneOf(part, {ZombiePart::Head, ZombiePart::BodyUpper, ZombiePart::BodyBelow});
    return isArmoured ? std::trunc(damage / 2) : damage;
}

void ZombieBossSurgeon::ChargingBreak() {
    chargeCanceled = true;
    if (isMoving) Land();  // his dash ends where he is hit
    animator->SetTrigger("Cancel");
    countStunTime = RECOVERY_STUN_TIME;
    RemoveProtect();
    SoundManager::instance()->StopAudio2D(DUtil::GetPathEffByID(currentSoundId));
    if (IsIn(ZombieState::Howl)) CallServant();
}

void ZombieBossSurgeon::RemoveProtect() {
    weakpoints->SetWeakPoints(1, {});
    partHpProtector = countChargeTime = 0;
    WeaknessIndicator->Object().SetActive(false);
    Hide({ShotgunBlood, ShotgunWarning, SniperBlood, SniperWarning});
}

void ZombieBossSurgeon::FXAttackPhase1() {
    if (chargeCanceled) return;
    if (lastActionType == ActionType::Shotgun) Show(ShotgunTrail);
    if (lastActionType == ActionType::Sniper) Show({SniperTrail, SniperWarning});
    if (lastActionType != ActionType::Drill) return;
    Show({SniperWarning, SniperBlood});
    PlaySound(EffectID::SurgeonDrill);
}

void ZombieBossSurgeon::FXPreRecovery() {
    Show({HowlFx});
    PlaySound(EffectID::SurgeonLostHand);
}

void ZombieBossSurgeon::CallServant() {
    if (Gameplay::instance()->IsAllServantDead()) Gameplay::instance()->CallServant();
    PlaySound(EffectID::SurgeonLostHand);
}

// ---- He grows new arms

void ZombieBossSurgeon::StateHowl(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        SetupTransition();
        ResetHowl();
        PlayCamera(CameraAnim::PosCamAnim::TrollHowl);
    } else if (phase == Phase::Exit) {
        RemoveProtect();
    } else {
        UpdateChargingTime();
        UpdateMoving();
        if (!InTransition()) UpdateRecovery();
    }
}

void ZombieBossSurgeon::ResetHowl() {
    isMoving = isHeal = false;
    countChargeTime = countStunTime = 0;
    animator->ResetTrigger("RecoveryDone");
    animator->ResetTrigger("Cancel");
    moveTargetPos = appearPos;
}

void ZombieBossSurgeon::UpdateRecovery() {
    const bool isCharged = countChargeTime < 0;  // it stands at 0 while nothing charges
    if (countStunTime > 0) {
        countStunTime -= Time::Delta();
        const float left = std::max(countStunTime / RECOVERY_STUN_TIME, 0.0f);
        ShowGrowth(left, left);
        if (countStunTime > 0) return;
        ++countCancelRecoveryTime;
        ResetHowl();
        animator->SetTrigger("StunDone");
        StartProtectPart();
    } else if (isCharged && !isHeal) {
        animator->SetTrigger("RecoveryDone");
        HealHp();
    }
}

void ZombieBossSurgeon::HealHp() {
    isHeal = true;
    RemoveProtect();
    numOfDeadPart = 0;
    misspart = ZombiePart::None;
    curRArmHP = curLArmHP = ArmHp();
    SetupPartHP();
    if (SubTotalHP(std::trunc(totalHP * RECOVERY_SACRIFICE_RATIO)))
        return Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    UpdateBodyState();
    ShowBars(true);
}

// ---- His end

void ZombieBossSurgeon::StateDead(StateMachine& machine, Phase phase) {
    if (phase != Phase::Enter) return;
    ZombieWalkMinion::StateDead(machine, phase);
    WeaknessIndicator->Object().SetActive(false);
    SoundManager::instance()->StopLoopSound(kHum);
    BossFrame::Fall(*this, kEnd);
}

}  // namespace Orvale
