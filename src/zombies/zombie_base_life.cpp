#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "engine/core/per_run.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/free_middle.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "guns/gun_system.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/farm/farm_mode_manager.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/body/eyes.h"
#include "zombies/body/part_groups.h"
#include "zombies/body/weak_points.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/body/zombie_ragdoll.h"
#include "zombies/classic/animation/animation_manager.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/gear/protector.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_sb_ap_eff_control.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Time, engine::Vec3;

namespace {
engine::PerRun<int> curZombieId;  // the next `uuid`

// An enemy who was thrown into the air can die there. The dead have no collider that would stop them at the
// ground, so this function stops them. It returns true when the body has reached the ground.
bool LandsDead(ZombieBase& tossed) {
    if (!tossed.isDeadAlready) return false;
    const bool isFalling = tossed.rigZb && tossed.rigZb->Velocity().y < 0;
    if (!isFalling) return false;
    const auto ground =
        engine::Physics::Raycast(tossed.Position() + Vec3::Up(), -Vec3::Up(), 2, DDefine::WallLayerMask);
    if (!ground || tossed.Position().y > ground->point.y) return false;
    tossed.SetPosition(ground->point);
    return true;
}

}  // namespace

void ZombieBase::OnCreate() {
    hasRandomTextured = false;
    ListDetectExplosion();
    RefreshFastColliders();
    traits = Object().GetOrAdd<ZombieTraits>();
    colliderZb = Get<engine::Collider>();
    rigZb = Get<engine::RigidBody>();
    dismemberments = Object().GetAllBelow<Dismemberment>(/*withInactive=*/true);
    for (const PartRef& detector : Object().GetAllBelow<ZombiePartDetectOnHit>(/*withInactive=*/true))
        detector->Register();
}

// ---- Preparing a life

void ZombieBase::Init(int zombieid, double biasHealth, ZombieEgg* egg, int wave) {
    BaseInit(zombieid, biasHealth, egg, wave);
}

void ZombieBase::BaseInit(int zombieid, double biasHealth, ZombieEgg*, int wave) {
    zombieConfig = DSystem::instance()->GetConfigZombie()->GetZombieRecord(zombieid);
    if (!zombieConfig) throw engine::Error(engine::Format("--> zombie: there is no enemy {0}", zombieid));
    // The raids have an enemy table of their own, but the level comes from that of the campaign.
    const ZombieRecord* campaignRow = ConfigManager::instance()->configZombie()->GetZombieRecord(zombieid);
    zbLevel = campaignRow ? campaignRow->level : 1;
    zombieID = zombieid;
    zombie_WaveInBattle = wave + 1;
    biashealth = biasHealth;
    uuid = *curZombieId;
    ++*curZombieId;
    IsBoss();  // updates the answer of IsBossType

    StopAllRoutines();
    livingState = ZombieLivingState::ZOMBIE_INITIALIZING;
    initZombieState = InitState::INIT_STEP_BASE_1;
    FindBody();
    ForgetLastLife();

    attackSpeed = zombieConfig->attackSpeed;
    damage = zombieConfig->damage;
    armor = zombieConfig->armor * biashealth;
    speedRegenArmor = zombieConfig->speedRegenArmor * biashealth;
    rightAimBoss = zombieConfig->rightAimBoss * biashealth;
    // Templates that name no limits for the speed get the following ones, in metres a second.
    if (minAnimSpeed <= 0) minAnimSpeed = 0.0001f;
    if (maxAnimSpeed <= 0) maxAnimSpeed = ZOMBIE_TYPE() == ZombieModel::Dog ? 7 : 3;
    ResetHP();

    ResetDissolve();
    if (!replaceSkinMesh.empty() && replaceSkinMesh.front()->OwnMaterial().Has(SHININESS_PROP))
        defaultShininess = replaceSkinMesh.front()->OwnMaterial().Number(SHININESS_PROP);
}

void ZombieBase::FindBody() {
    Object().SetTag(std::string(DDefine::ZombieTag));
    bipTransform = ZombieBone::Find(Object(), BonePartName::Root);
    if (bipTransform) bipTransform->SetActive(true);
    RefreshFastColliders();
    if (const auto box = Get<engine::BoxCollider>()) defaultSize = box->Size();
    if (!zombieSbApEffControl)
        zombieSbApEffControl = Object().GetBelow<ZombieSbApEffControl>(/*withInactive=*/true);
    if (!Eyes) Eyes = Get<Orvale::Eyes>();
    if (!shadow) InitShadow();
    colliderZb->SetEnabled(false);
    colliderZb->SetTrigger(true);
    if (rigZb) rigZb->SetKinematic(true);
}

void ZombieBase::ForgetLastLife() {
    if (const auto fallen = Get<engine::GivesWay>()) fallen->SetEnabled(false);
    willStartAction = isStartedAction = isDeathReported = false;
    isFallDownHole = shouldUpdateFallPos = false;

    RemoveHoleCap();
    LastShotPlayer = nullptr;
    LastDamageDealer = nullptr;
    KilledByDamageSourceType = DamageSourceType::Normal;
    numOfDeadPart = 0;
    misspart = ZombiePart::None;
    isHeadshot = _instantKill = _cutBodyAndLeg = false;
    isDeadImmediate = isDeadByIceExplosion = deadByToxic = false;
    deadbyexplosion = dead_force_ragdoll = skip_ragdoll = false;
    skillRagdollForce = 0;
    _delayRagdoll = -1;
    lstBuff.clear();

    moveSpeed = attackTimer = 0;
    animSpeed = attackSpdModifier = 1;
    isCalculatedSpeed = false;
    curObs = nullptr;
    isbehindwall = true;
    ResetConditions();
}

void ZombieBase::ResetHP() {
    isDeadAlready = isDespawned = isDestroying = false;
    SetupZombieHP();
}

// In the two raids and the hijack, all parts have as much health as the whole enemy. In other battles, the
// head and the limbs have a share of it, or, if the enemy can't lose parts, pools that no hit can use up.
void ZombieBase::SetupZombieHP() {
    const MissionType mission = DSystem::instance()->missiontype();
    if (mission == MissionType::RaidBoss) {
        RaidBossController& raid = RaidBossController::Instance();
        totalHP = IsBoss() ? raid.GetHPBossRaidBossMode()
                           : raid.GetZombieRaidBossHP(zombieID, Gameplay::instance()->currWaveBattle);
        SetPools(totalHP, totalHP);
    } else if (mission == MissionType::RaidBoss_QZ2) {
        SetupMilestoneHP();
    } else if (mission == MissionType::FarmMode) {
        // In the hijack, the health grows with the power of the gun that the battle suggests.
        totalHP = GunSystem::instance()->GetGunPower(
                      FarmModeManager::Instance()->GetCurBattleConfig()->suggestGunLevel) *
                  zombieConfig->totalHP * FarmModeManager::Instance()->FARMMODE_ZOMBIEHP_SCALE;
        SetPools(totalHP, totalHP);
    } else {
        totalHP = biashealth * zombieConfig->totalHP;
        if (mission == MissionType::SideMission) totalHP = std::max(std::ceil(totalHP), 1.0);
        if (totalHP <= 0) totalHP = kEndlessHP;
        if (zombieConfig->canBeCutOff)
            SetPools(totalHP * HeadHP_Proportion, totalHP * BodyPartHP_Proportion);
        else
            SetPools(kEndlessHP, kEndlessHP);
    }
    const std::optional<double> replicaHealth = ReplicaHp();
    if (replicaHealth) {
        totalHP = *replicaHealth;
        SetPools(totalHP, totalHP);
    }
    // The enemy table can give each leg a health of its own.
    const std::pair<ZombiePart, float> legs[] = {{ZombiePart::LeftLegBelow, zombieConfig->lLegHP},
                                                 {ZombiePart::RightLegBelow, zombieConfig->rLegHP}};
    for (const auto& [leg, health] : legs)
        if (health > 0) LimbOf(leg)->SetHp(biashealth * health);

    // If this life has less health than the last one had, the difference must not count as damage.
    canLogDamage = false;
    SetCurTotalHP(totalHP);
    canLogDamage = true;
    oldCurTotalHp = totalHP;
    oldCurHeadHp = curHeadHP;
    oldCurBodyHp = curBodyHP;
    for (const Limb& limb : Limbs()) limb.oldHp = limb.hp;
    SetupPartHP();
}

// In the daily raid, enemies become stronger with each milestone that the damage to the boss has reached.
void ZombieBase::SetupMilestoneHP() {
    const double scale = ConfigManager::instance()->configRaidBossHPScale()->GetBiasHP(
        RaidBossManager_QZ2::instance()->bossMilestone_inBattle);
    totalHP = scale * zombieConfig->totalHP * biashealth;
    SetPools(totalHP, totalHP);
    if (!IsBoss()) return;
    armor = scale * zombieConfig->armor * biashealth;
    speedRegenArmor = scale * zombieConfig->speedRegenArmor * biashealth;
    rightAimBoss = scale * zombieConfig->rightAimBoss;
    if (protector) protector->SetMaxArmor(armor);
}

// The trunk has no limit of its own: only the loss of the total health kills there.
void ZombieBase::SetPools(double head, double limb) {
    curHeadHP = head > 0 ? head : kEndlessHP;
    curBodyHP = kEndlessHP;
    for (const Limb& each : Limbs()) each.SetHp(limb > 0 ? limb : kEndlessHP);
}

// A piece comes off when its pool is used up. The pools of most pieces are smaller than the pool of the
// whole limb or head, so that a forearm, for example, comes off before the whole arm.
void ZombieBase::SetupPartHP() {
    constexpr double kStrong = 0.9f, kWeak = 0.7f;  // shares of the health of the whole limb or head
    for (const Limb& limb : Limbs()) {
        const bool isArm = Has(PartGroups::Arms, limb.upper);
        limb.midHp = limb.hp * (isArm ? kStrong : 1);
        limb.belowHp = limb.hp * (isArm ? kWeak : 1);
    }
    curHeadUpperHP = kWeak * curHeadHP;
    curHeadBelowHP = kStrong * curHeadHP;
    curBodySubHP = maxBodySubHP = _curTotalHP;
}

// A revived enemy loses his forearms more easily: the pools that hold them have only half the health of the
// arm.
void ZombieBase::HandlePartWhenRevive() {
    misspart = ZombiePart::None;
    for (const Limb& limb : Limbs()) {
        if (Has(PartGroups::Arms, limb.upper))
            limb.midHp = limb.hp / 2;
        else
            limb.midHp = limb.belowHp = limb.hp;
    }
}

// Does one of the BASE steps, and goes on to the next one. The SUB steps belong to the classes of the kinds,
// which also go on themselves. Only a small part of INIT_STEP_SUB_2 is here.
void ZombieBase::UpdateInit() {
    using enum InitState;
    if (IsBossType()) DSystem::instance()->BigTargetHp = this;
    switch (initZombieState) {
        case INIT_STEP_BASE_1:
            if (shadowRenderer) shadowRenderer->SetEnabled(true);
            ShowHeadPumpkin(/*value=*/false, /*setHasPumpkin=*/true);
            // The parasite must be able to raise a whole host, so no part of him can come off.
            if (hasParasite()) {
                SetPools(kEndlessHP, kEndlessHP);
                SetupPartHP();
                zombieEquipment->hat->SetupHPParasite(totalHP);
            }
            Object().SetLocalScale(zombieConfig->scale);
            break;
        case INIT_STEP_BASE_2:
            myRagdollState =
                RagdollState::DeadByShortGun | RagdollState::DeadSpecialState | RagdollState::DeadBySkill;
            RemoveRagdoll(/*EnableAnim=*/true);
            break;
        case INIT_STEP_BASE_3:
            OnZombieInit();
            break;
        case INIT_STEP_BASE_4:
            listHpShow.clear();
            indexShowHPBar = 0;
            saveOldHPBulletHit = totalHP;
            immortal_Timer = IMMORTAL_TIME;
            break;
        case INIT_STEP_SUB_2:
            _isBossDrop = _playedAnimDead = false;
            return;
        default:
            return;
    }
    initZombieState = InitState{engine::Index(initZombieState) + 1};
}

// ---- Entering the battle

bool ZombieBase::isJumpWindowAppear(AppearanceType appType) {
    return appType >= AppearanceType::Jump_Window_1 && appType <= AppearanceType::Jump_Window_4;
}

bool ZombieBase::IsRaging() {
    const Gameplay::eZombiesState state = Gameplay::instance()->zombiesState;
    return state == Gameplay::eZombiesState::BeginSlow || state == Gameplay::eZombiesState::SlowMotion;
}

void ZombieBase::BeginLife(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) {
    this->zombieID = zombieID;
    this->index = index;
    ZombieRecord* row = DSystem::instance()->GetConfigZombie()->GetZombieRecord(zombieID);
    if (row) zombieConfig = row;
    zbLevel = zombieConfig->level;
    zombieAppType = appType;
    zombieRotateY = zombieRotate;
    zombieStartPos = prePos = pos;
    timeappear = Time::Now();
    LossyRadius = ZombieBase::GetRadius();

    moveSpeedBuff = 1;
    checkStuckState = CheckStuckState::Checking;
    counterCheckStuck = timeCheckStuck();
    secondsSafe = 0;
    cacheCheckStuck = Gameplay::ZOMBIE_HIDDEN_PLACE;
    ResetConditions();
    isInRagdoll = isWaitingToLieDown = ForceDead = hasAttackPlayer = false;
    timeDead = shouldAttackPoint = 0;
    livingState = ZombieLivingState::ZOMBIE_LIVING;
}

bool ZombieBase::StartAction(int zombieID, AppearanceType appType, Vec3 pos, int index, float zombieRotate) {
    constexpr float kShakesGround = 2.5f;  // times the usual size; larger enemies shake the camera
    // Metres. Enemies who jump through a window don't all land in one place.
    constexpr float kJitter = 0.5f;
    BeginLife(zombieID, appType, pos, index, zombieRotate);
    ResetFreezeState();
    if (Object().LocalScale().x >= kShakesGround)
        DSystem::instance()->player->cameraAnim->PlayCamAnim(CameraAnim::PosCamAnim::GrenadesExplosion);
    if (!IsInitialized()) {
        willStartAction = true;
        return false;
    }
    if (isJumpWindowAppear(appType)) {
        zombieStartPos.x += engine::Random::Range(-kJitter, kJitter);
        zombieStartPos.z += engine::Random::Range(-kJitter, kJitter);
    }
    isStartedAction = true;
    colliderZb->SetEnabled(true);
    _beHitPart.clear();
    ShowHeadPumpkin(/*value=*/true, /*setHasPumpkin=*/true);
    SetNormalTex();
    SetColor(engine::Colour::White());
    SetDissolve(1);
    if (IsRaging()) SetSlowMotion(kSpeedInRage);
    if (const auto hud = MainUIEvent::Current(); hud && IsBoss()) {
        hud->ShowBossHp(true);
        hud->UpdateBossHeathBar(*this, /*isStart=*/true);
    }
    ApplySlowMotion(false);
    return true;
}

// ---- Every frame

void ZombieBase::OnFrame() {
    if (!IsActing()) return;
    if (attackCooldown > 0) attackCooldown -= Time::Delta();
    UpdateCheckStuck();
    CheckUnlock();
    CheckNearTarget();
    CheckAttackSpeed();
    if (IsLiving() && !_beHitPart.empty() && IsInAction()) {
        // While a sniper's last shot is filmed, the victim must not fall before the bullet has reached him.
        const int filmStep = Gameplay::instance()->playingLastShotSniperStep;
        const bool isWaitingForBullet = filmStep == 1 || filmStep == 2;
        if (!isWaitingForBullet) BeHitDelay(_pointHit, _dir, _showHpType, _beHitPart);
    }

    // The armour of a slowed enemy also regenerates more slowly. Without `animManager`, which only classic
    // enemies have, the factor is the walking speed in metres a second.
    if (protector) protector->Update(Time::Delta() * (animManager ? animManager->curAnimSpeed : moveSpeed));
    UpdateWeakPoints();
    constexpr float kAboveGround = 0.013f;  // metres, so that the ground doesn't hide the shadow
    if (shadow && !shadowController)
        shadow->SetLocalPosition(shadow->LocalPosition().Flat() + Vec3{0, kAboveGround, 0});
    if (!IsBossType() && indexShowHPBar < std::ssize(listHpShow)) ShowHPBar();
    // The director of the battle has counted the death, but the enemy still stands. He dies now, once more
    // and for good.
    if (IsLiving() && !ForceDead && isDeadAlready && isDead()) {
        isDeadAlready = false;
        ForceDead = true;
        Dead(ZombiePart::None, AnimSkill::None, AnimStrength::Normal);
    }

    UpdateChangeBehavior();
    UpdateMoveToPosition();
    if (isPushBack && Time::Now() > timePushBack) StopPushBack();
    if (isThrowUp && (Time::Now() > timeThrowUp || LandsDead(*this))) StopThrowUp();
    // While the parasite raises its host, fire does nothing.
    if (beingFire && IsZombieActivatedParasite()) return;
    if (beingFire) UpdateFire();
    if (beingToxic && !DSystem::instance()->IsGameEnd()) UpdateToxic();
    if (immortal_Timer > 0) immortal_Timer -= Time::Delta();
    if (DSystem::instance()->missiontype() == MissionType::AR && Gameplay::instance()->currWaveBattle == 0)
        MainUIEvent::Current()->AddTargetCrosshair(uuid, bodyPart->fastCollider);
    UpdateAgent();
}

// After the end of the battle, the markers that show where to shoot disappear.
void ZombieBase::UpdateWeakPoints() {
    const bool isOver = DSystem::instance()->IsGameEnd();
    if (isOver) weakpoints->SetWeakPoints(/*multiplier=*/1, {});
    weakpoints->Update();
    for (const auto& points : WeakPointSets()) {
        if (isOver)
            points->Deactive(/*playBreak=*/false);
        else
            points->UpdatePosition();
    }
}

void ZombieBase::OnPhysicsStep() {
    constexpr float kLongestDeath = 3.5f;  // seconds
    constexpr float kFloats = 0.01f;  // of the usual gravity, so that a slowed or frozen body almost floats
    if (!IsActing()) return;
    if (myRagdoll && myRagdollState != RagdollState::None && (beingSlow || beingFrozen) && !IsBossType())
        myRagdoll->BalanceGraviy(kFloats);
    // Usually the clip of the death calls DeadDone. The next lines are for deaths without a clip.
    const bool isLyingDead = livingState == ZombieLivingState::ZOMBIE_DYING && !isDestroying && !isDissolve;
    if (isLyingDead && Time::Now() > timeDead + kLongestDeath && !IsBoss()) DeadDone(/*timeLength=*/0);
    if (GetCurrentState() == ZombieState::Dead && IsBoss() && !_playedAnimDead) {
        _playedAnimDead = true;
        StartRoutine(CreateVisualGift());
    }
}

void ZombieBase::OnLateFrame() {
    if (!IsActing() || !IsInAction()) return;
    UpdateDistanceToTarget();
    UpdateDissolve();
    UpdateBackToNormalColor();
    UpdateBackToNormalTex();
}

}  // namespace Orvale
