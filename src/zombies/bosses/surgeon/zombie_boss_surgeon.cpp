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

// The Surgeon. Each of his arms has a weapon and health of its own. How he attacks depends on his arms:
// - both arms: he fires from afar, with the left arm (Shotgun) or the right one (Sniper)
// - only the left arm: he comes near and slashes with its blade (KnifeClaw)
// - only the right arm: he dashes at the player with its drill (Drill)
// - no arm: he jumps back and grows new arms (Recovery), which costs him a fifth of his health
//
// Each of these actions begins with a charge. During the charge a part of him is open, and enough damage to
// this part cancels the action.
class ZombieBossSurgeon final : public ZombieWalkMinion {
    DESCRIBED(ZombieWalkMinion)
public:
    static constexpr float FAR_RANGE_ATTACK = 12, MELEE_RANGE_ATTACK = 4;  // metres
    static constexpr float SKILL_CHARGE_TIME = 3.8f;                       // seconds
    // Seconds of a recovery, in which he grows new arms: how much longer it charges than an attack, how long
    // he is stunned if the player breaks the charge, and by how much that makes the next charge shorter.
    static constexpr float RECOVERY_CHARGE_TIME = 2, RECOVERY_STUN_TIME = 4, RECOVERY_STUN_REDUCE_TIME = 1;
    static constexpr float RECOVERY_JUMPBACK_TIME = 0.7f, RIGHT_HAND_DASH_FORWARD_TIME = 0.9f;  // seconds
    // Parts of his full health: the price of new arms, the health of an arm, and the damage that breaks a
    // charge.
    static constexpr double RECOVERY_SACRIFICE_RATIO = 0.2, HAND_HP_RATIO = 0.05, ARMOR_HP_RATIO = 0.065;
    static constexpr double FIRST_HOLDS = 15;  // how many times as much damage his first charge takes
    static constexpr float ARM_GLOW_MAX_OFFSET = 0.8f;  // after this part of a recovery, new arms glow most
    // Seconds after his death. With -1, his body stays until the result.
    static constexpr BossEnd kEnd{.blast = 0, .removal = -1, .result = 5};

    enum class BossSurgeonState { CompleteBody, NoRightArm, NoLeftArm, NoArm };
    // The animator's AttackType has these numbers. Walk only means that he has had no action yet.
    enum class ActionType { Shotgun, Sniper, KnifeClaw, Drill, Walk, Recovery };

    ZombieBossSurgeon() { fadesToStates = true; }
    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::BossSurgeon; }
    float AGENT_RADIUS() const override { return 2; }
    int AGENT_PRIORITY() const override { return 0; }
    int GetNavMeshAgentId() const override { return kGiantAgent; }

    void Init(int zombieid, double biasHealth, ZombieEgg* egg, int) override;
    bool isImmune() override { return IsIn(ZombieState::Appear); }
    // Hits don't make him flinch.
    void OnBeHit(ZombiePart, Vec3, double) override {}
    void PlayAnimBehit(ZombiePart, AnimSkill) override {}
    bool CheckHeadShot(BulletLine& line) override { return BossFrame::CheckOpenPart(*this, line); }
    double HandleProtectedPart(double damage, ZombiePart part, bool hitByAoe) override;

    // ---- Called by his clips
    void FXAppear();          // the surgeon roars, which shakes the view
    void StartProtectPart();  // the charge begins. In spite of its name, the function opens a part to shots
    void FXAttackPhase1();    // the effects right before an attack lands
    void AttackDone() override;
    void DashForward();  // to the player, for the attack with the drill
    void DashEnd() { Land(); }
    void DashBackBegin() { MoveTo(cacheDashBeginPos, RECOVERY_JUMPBACK_TIME); }
    void FXPreRecovery();                                                    // the howl before a recovery
    void JumpbackBegin() { MoveTo(moveTargetPos, RECOVERY_JUMPBACK_TIME); }  // to the place of his entrance
    void JumpbackEnd() { Land(); }
    void RecoveryDone() { Trigger(ZombieState::Idle); }
    void CallServant();  // brings new helpers if the old ones are dead

private:
    using Effects = std::vector<ObjectRef>;

    // ---- From his entrance to his end
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override { StopAllSound(); }
    void OnLateFrame() override;
    void AimBeams();  // turns the beams of his shots to the player
    void BuildUpdateInit() override;
    void InitStateMachine() override;
    void Enter(AppearanceType appType) override;
    bool CanRagdoll() override { return false; }
    void TriggerMove() override { FadeTo("Walk", /*partOfLength=*/0.15f); }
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
    void MoveTo(Vec3 place, float seconds);  // begins a dash or a jump
    void UpdateMoving();
    void Land();  // ends a dash or a jump

    // ---- His arms
    double ArmHp() const { return totalHP * HAND_HP_RATIO; }
    // Before his first blow he loses no arm, unless he dies. So the first blow always comes from afar.
    bool KeepsArms() const { return first.IsAhead(*this) && !isDeadAlready; }
    bool HasLeftArm() const { return curLArmHP > 0 || KeepsArms(); }
    bool HasRightArm() const { return curRArmHP > 0 || KeepsArms(); }
    BossSurgeonState BodyState() const;
    void UpdateBodyState();  // shows the arms that he has now
    void ShowArm(const ObjectRef& arm, ZombiePart parts, bool isThere, const ObjectRef& burst);
    void ShowGrowth(float share, float glow);
    void ShowBars(bool isStart);

    // ---- Charges, and the recovery. Its state is called Howl.
    void UpdateChargingTime();
    void ChargingBreak();  // the player has done enough damage to the open part
    void RemoveProtect();  // closes the open part
    void ResetHowl();      // prepares a new attempt to recover
    void UpdateRecovery();
    void HealHp();  // brings his arms back, which costs him health in spite of the name

    static void Show(const Effects& effects);
    static void Hide(const Effects& effects);
    // Moves the player's view. He uses clips that are named after blows of the Troll, too.
    static void PlayCamera(CameraAnim::PosCamAnim shake) {
        DSystem::instance()->player->cameraAnim->PlayCamAnim(shake);
    }

    static constexpr int kHum = 1;  // the slot of the sound that hums as long as he lives

    // From his template
    ObjectRef LeftArmObj, RightArmObj;                       // the meshes of his arms
    ObjectRef LeftArmTrans, RightArmTrans;                   // where the rings appear on an arm that is open
    engine::Ref<ZombieWeaknessIndicator> WeaknessIndicator;  // the rings that show the open part
    // Effects. Those named Shotgun belong to the left arm, and those named Sniper to the right one.
    ObjectRef ShotgunMuzzel, ShotgunBlood, ShotgunWarning, SniperMuzzel, SniperTrail, SniperBlood,
        SniperWarning, DrillDirt, DrillSmoke, HowlFx, Shockwave, LArmLost, RArmLost;
    Effects ShotgunTrail;

    BossSurgeonState currentBodyState = BossSurgeonState::CompleteBody;
    ActionType lastActionType = ActionType::Walk;  // the current action, or the last one
    // The place of his entrance, the end of the current dash or jump, and where the last dash began.
    Vec3 appearPos, moveTargetPos, cacheDashBeginPos;
    bool isMoving = false;      // whether he dashes or jumps
    float countMovingTime = 0;  // seconds since the dash or jump began
    float movingBackTime = 0;   // seconds that the dash or jump takes
    EffectID currentSoundId = EffectID::None;

    double totalHpProtector = 1;      // how much damage breaks the current charge
    double partHpProtector = 0;       // how much more damage is needed to break it
    float totalChargeTime = 1;        // how many seconds the current charge takes
    float countChargeTime = 0;        // seconds left of it; 0 before a charge, below 0 when it is complete
    float countStunTime = 0;          // seconds that he is still stunned after a broken recovery
    int countCancelRecoveryTime = 0;  // how many recoveries the player has broken
    FirstBlow first;                  // tells whether he has struck in this fight
    bool chargeCanceled = false;      // whether the player has broken the current charge
    bool isHeal = false;              // whether the current recovery has brought his arms back
};
DESCRIBE(ZombieBossSurgeon, LeftArmObj, RightArmObj, LeftArmTrans, RightArmTrans, WeaknessIndicator,
         ShotgunMuzzel, ShotgunBlood, ShotgunWarning, ShotgunTrail, SniperMuzzel, SniperTrail, SniperBlood,
         SniperWarning, DrillDirt, DrillSmoke, HowlFx, Shockwave, LArmLost, RArmLost, FXAppear,
         StartProtectPart, FXAttackPhase1, AttackDone, DashForward, DashEnd, DashBackBegin, FXPreRecovery,
         JumpbackBegin, JumpbackEnd, RecoveryDone, CallServant)

// ---- From his entrance to his end

void ZombieBossSurgeon::OnCreate() {
    ZombieWalkMinion::OnCreate();
    minAnimSpeed = 0.001f;  // the clips of a frozen surgeon almost stand still
    // At his death he also loses both arms.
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
    ZombieWalkMinion::Init(zombieid, biasHealth, egg, /*wave=*/0);  // the surgeon is always of the first wave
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
    // He has both arms. UpdateBodyState shows them, because it sees a change from this wrong state.
    currentBodyState = BossSurgeonState::NoArm;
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
    ShowBars(/*isStart=*/true);
}

// The sound for a lost arm is also his roar, here and when he calls helpers.
void ZombieBossSurgeon::FXAppear() {
    PlaySound(EffectID::SurgeonLostHand);
    PlayCamera(CameraAnim::PosCamAnim::TrollPowAttack);
}

void ZombieBossSurgeon::OnLateFrame() {
    if (IsActing()) {
        UpdateBodyState();
        ShowBars(/*isStart=*/false);
    }
    ZombieWalkMinion::OnLateFrame();
    AimBeams();
}

// The beams of his shots point at the player, even if the clip turns the arm elsewhere.
void ZombieBossSurgeon::AimBeams() {
    constexpr float kBelowEyes = 0.5f;  // metres
    Effects beams{SniperBlood, SniperTrail};
    beams.insert(beams.end(), ShotgunTrail.begin(), ShotgunTrail.end());
    const Vec3 aim = DSystem::instance()->player->mainCamera->Position() - Vec3::Up() * kBelowEyes;
    for (const ObjectRef& beam : beams) beam->SetTurn(engine::Rotation::Look(aim - beam->Position()));
}

// Three bars show his health and that of each arm. Without `isStart`, only changed values are set.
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

void ZombieBossSurgeon::PlaySound(EffectID id) {
    currentSoundId = id;
    SoundManager::instance()->PlayAudio2D(id);
}

void ZombieBossSurgeon::StopAllSound() {
    SoundManager::instance()->StopAudio2D(DUtil::GetPathEffByID(currentSoundId));
    SoundManager::instance()->StopLoopSound(kHum);
}

void ZombieBossSurgeon::OnBattleEvent(const BattleEvent& event) {
    if (event.BattleStateEvt != BattleEvent::BattleState::End) return;
    WeaknessIndicator->Object().SetActive(false);
    StopAllSound();
}

// Hides the effects first, so that those that are visible already begin anew.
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
    const BossSurgeonState before = std::exchange(currentBodyState, next);
    if (next == before) return;
    ShowArm(LeftArmObj, PartGroups::LeftArm, HasLeftArm(), LArmLost);
    ShowArm(RightArmObj, PartGroups::RightArm, HasRightArm(), RArmLost);
    Find("Seams/LeftArmBelow")->SetActive(HasLeftArm());
    Find("Seams/RightArmBelow")->SetActive(HasRightArm());
    if (next == CompleteBody) ShowGrowth(/*share=*/1, /*glow=*/0);
    if (!HasLeftArm()) Hide({ShotgunBlood, ShotgunWarning});
    if (!HasRightArm()) Hide({SniperBlood, SniperWarning});
    if (next == NoArm) DecideNextAction();  // the surgeon begins to grow new arms at once
}

// Shots can hit an arm only if he has it. When he loses it, the effect `burst` plays.
void ZombieBossSurgeon::ShowArm(const ObjectRef& arm, ZombiePart parts, bool isThere,
                                const ObjectRef& burst) {
    const bool isLost = arm->IsActiveSelf() && !isThere;
    arm->SetActive(isThere);
    for (const PartRef& part : listParts) {
        if (!Has(parts, part->part)) continue;
        if (isThere)
            part->HealPart();
        else
            part->DisableDetect();
    }
    if (!isLost) return;
    Show({burst});
    PlaySound(EffectID::SurgeonLostHand);
}

// `share` is how much of his arms has grown, and `glow` how much they glow. Both go from 0 to 1.
void ZombieBossSurgeon::ShowGrowth(float share, float glow) {
    for (const ObjectRef& arm : {LeftArmObj, RightArmObj}) {
        engine::Material& skin = arm->Get<engine::Solids>()->OwnMaterial();
        skin.Set("_DissolveThreshold", 1 - share);
        skin.Set("_EmissionColor", engine::Colour{0.9f * glow, 0.15f * glow, 0.2f * glow});
    }
}

// ---- Which action comes next

// The right arm also reaches far when he has only the drill, because he dashes at the player with it.
bool ZombieBossSurgeon::CanAttackPlayer() {
    const float reach = HasRightArm() ? FAR_RANGE_ATTACK : MELEE_RANGE_ATTACK;
    return Distance(Position(), GetTargetPosition()) < reach;
}

void ZombieBossSurgeon::OnAttackPlayer() {
    if (!IsSafeToChangeState()) return;
    if (HasLivingTarget())
        DecideNextAction();
    else
        FindTargetPlayer();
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
    if (currentBodyState == NoRightArm)
        lastActionType = ActionType::KnifeClaw;
    else if (currentBodyState == NoLeftArm)
        lastActionType = ActionType::Drill;
    else
        lastActionType = ActionType{engine::Random::Range(0, 2)};  // Shotgun or Sniper
    Trigger(ZombieState::Attack);
    animator->SetInt("AttackType", static_cast<int>(lastActionType));
}

void ZombieBossSurgeon::StateAppear(StateMachine& machine, Phase phase) {
    ZombieWalkMinion::StateAppear(machine, phase);
    if (phase == Phase::Exit && IsLiving())
        SoundManager::instance()->PlayLoopSound(kHum, EffectID::SurgeonLoop);
}

// SetupTransition begins a pause of two seconds, in which the animator changes to the next clip. As long as
// InTransition is true, his states wait.
void ZombieBossSurgeon::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) {
        SetupTransition();
        animator->ResetTrigger("Cancel");
    } else if (phase == Phase::Update && !InTransition() && !beLocked) {
        const bool facesPlayer = RotateTowardsPlayer(Time::Delta());
        if (!facesPlayer) return;
        if (CanAttackPlayer())
            OnAttackPlayer();
        else
            DecideNextAction();
    }
}

void ZombieBossSurgeon::StateMove(StateMachine& machine, Phase phase) {
    if (phase != Phase::Update) return ZombieWalkMinion::StateMove(machine, phase);
    if (!HasLivingTarget()) FindTargetPlayer();
    RotateTowardsPlayer(Time::Delta());
    if (moveDelay > 0) {
        moveDelay -= Time::Delta();
        if (moveDelay <= 0) SetOut();
    } else if (CanAttackPlayer()) {
        OnAttackPlayer();
    } else {
        UpdateNavigation(/*forceUpdate=*/false, Time::Delta());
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
    // When the player breaks a charge, the clip fades for a moment, and may still call this function.
    if (isDead() || chargeCanceled) return;
    RemoveProtect();
    first.Land(*this);
    if (!targetPlayer()) return;
    double hurt = damage;  // the two attacks from near do twice as much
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
            hurt *= 2;
            break;
        case ActionType::Drill:
            PlayCamera(BossCenter);
            hurt *= 2;
            break;
        default:
            return;
    }
    targetPlayer()->BeHit(hurt, ZombieModel::None, this);
}

// ---- Dashes and jumps

void ZombieBossSurgeon::DashForward() {
    constexpr float kSearchRadius = 10;  // metres around the goal in which there may be walkable ground
    if (chargeCanceled) return;
    cacheDashBeginPos = Position();
    const Vec3 player = DSystem::instance()->player->Position();
    const Vec3 goal = player + (Position() - player).Normalized() * MELEE_RANGE_ATTACK;
    MoveTo(engine::Navigation::Nearest(goal, kSearchRadius).value_or(goal), RIGHT_HAND_DASH_FORWARD_TIME);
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
    // In each frame he goes this part of the remaining way, so he becomes faster and arrives in time.
    const float share = engine::Clamp01(countMovingTime / movingBackTime);
    SetPosition(Lerp(Position(), moveTargetPos, ShareOfFrame(share)));
    PutExplorerOnBody();
}

void ZombieBossSurgeon::Land() {
    isMoving = false;
    Show({DrillDirt, DrillSmoke});
}

// ---- Charges: the arm that attacks is open, and in a recovery his body

void ZombieBossSurgeon::StartProtectPart() {
    using enum ActionType;
    using enum ZombiePart;
    const bool isLeft = IsOneOf(lastActionType, {Shotgun, KnifeClaw}),
               isRight = IsOneOf(lastActionType, {Sniper, Drill});
    if ((isLeft && !HasLeftArm()) || (isRight && !HasRightArm()) || isDeadAlready) return;
    std::vector<ZombiePart> openParts;
    ObjectRef placeOfRings;
    if (isLeft) {
        openParts = {LeftArmBelow, LeftArmUpper};
        placeOfRings = LeftArmTrans;
    } else if (isRight) {
        openParts = {RightArmBelow, RightArmUpper};
        placeOfRings = RightArmTrans;
    } else {
        openParts = {BodyUpper, BodyBelow};
        placeOfRings = ObjectRef(&bodyPart->Object());
    }
    weakpoints->SetWeakPoints(/*multiplier=*/1, openParts);
    WeaknessIndicator->Object().SetActive(true);
    WeaknessIndicator->Init(placeOfRings);
    totalHpProtector = totalHP * ARMOR_HP_RATIO * (first.IsAhead(*this) ? FIRST_HOLDS : 1);
    partHpProtector = totalHpProtector;

    const float extraTimeOfRecovery =
        RECOVERY_CHARGE_TIME - RECOVERY_STUN_REDUCE_TIME * static_cast<float>(countCancelRecoveryTime);
    totalChargeTime = SKILL_CHARGE_TIME + (IsIn(ZombieState::Howl) ? extraTimeOfRecovery : 0);
    countChargeTime = totalChargeTime;
    chargeCanceled = false;
    if (isLeft) Show({ShotgunWarning, ShotgunBlood});
    if (lastActionType == Sniper) Show({SniperBlood});
    if (lastActionType == KnifeClaw) PlaySound(EffectID::SurgeonKnifeClaw);
    if (lastActionType != Recovery) return;
    ShowGrowth(/*share=*/0, /*glow=*/0);
    for (const ObjectRef& arm : {LeftArmObj, RightArmObj}) arm->SetActive(true);
}

void ZombieBossSurgeon::UpdateChargingTime() {
    if (beingRoot || beingFrozen || countChargeTime <= 0) return;
    countChargeTime -= Time::Delta();
    const float progress = std::min((totalChargeTime - countChargeTime) / totalChargeTime, 1.0f);
    WeaknessIndicator->UpdateProgress(progress, static_cast<float>(1 - partHpProtector / totalHpProtector));
    if (!IsIn(ZombieState::Howl)) return;
    const float glow = progress < ARM_GLOW_MAX_OFFSET ? progress / ARM_GLOW_MAX_OFFSET : 1 - progress;
    ShowGrowth(progress, glow);
}

// Returns how much of the damage hurts him. While a part is open, hits on it only help to break the charge,
// and so do skills and explosions. Else his head and body take only half of the damage, as long as he has an
// arm.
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
    if (isMoving) Land();  // a dash ends at once
    animator->SetTrigger("Cancel");
    countStunTime = RECOVERY_STUN_TIME;  // only read in a recovery; the stun in an attack ends with its clip
    RemoveProtect();
    SoundManager::instance()->StopAudio2D(DUtil::GetPathEffByID(currentSoundId));
    if (IsIn(ZombieState::Howl)) CallServant();
}

void ZombieBossSurgeon::RemoveProtect() {
    weakpoints->SetWeakPoints(/*multiplier=*/1, {});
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

// ---- His recovery: he grows new arms
// 1. He howls and jumps back to the place of his entrance.
// 2. He charges, and his arms grow. Now the player can break the charge.
// 3. If the player breaks it, the arms shrink while the Surgeon is stunned. Then step 2 begins again.
// 4. Else he loses a fifth of his health and has both arms again.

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
    const bool isCharged = countChargeTime < 0;  // 0 would mean that no charge has begun
    if (countStunTime > 0) {
        countStunTime -= Time::Delta();
        const float share = std::max(countStunTime / RECOVERY_STUN_TIME, 0.0f);
        ShowGrowth(share, /*glow=*/share);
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
    const bool isKilledByPrice = SubTotalHP(std::trunc(totalHP * RECOVERY_SACRIFICE_RATIO));
    if (isKilledByPrice) return Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    UpdateBodyState();
    ShowBars(/*isStart=*/true);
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
