#include <limits>

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/portals/teleport_blocker.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "game/events/zombie_events.h"
#include "game/performance/optimize_controller.h"
#include "guns/blaster/blaster.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "skills/abilities/sp_ab.h"
#include "skills/in_flight/flame.h"
#include "skills/in_flight/shock_wave.h"
#include "terms/e_popup.h"
#include "terms/skill_type.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "zombies/body/health_loss.h"
#include "zombies/body/part_groups.h"
#include "zombies/classic/zombie_state_manager.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_effect.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale {

using engine::Routine, engine::Vec3;

// ---- The reaction to the hits of the last frame: a flinch or the death
//
// Hits have already taken their damage. A living enemy flinches for each part that was hit. An enemy without
// health gets the push with which his body falls, and dies. A frozen enemy can't move, so his hits stay in
// the list and this function runs in every frame until the ice has gone.

void ZombieBase::BeHitDelay(Vec3 pointHit, Vec3 dir, ShowHPType showHpType,
                            std::vector<ZombiePart>& beHitPart) {
    attackCooldown = 0;
    if (TeleportBlocker::IsProtectedZb(*this)) return;
    ++behitCount;
    if (!LastShotPlayer) LastShotPlayer = DSystem::instance()->player;
    dir = (dir == Vec3{} ? Position() - LastShotPlayer->Position() : dir).Normalized();

    if (!isDead()) {
        // While the enemy is frozen, the health bar must not appear anew in every frame.
        const bool hasLostHealth = _curTotalHP != saveOldHPBulletHit;
        ReactAlive(pointHit, dir, beHitPart);
        if (showHpType == ShowHPType::Total && (beHitPart.empty() || hasLostHealth)) UpdateListHpShow();
    } else if (!isDeadByIceExplosion) {
        if (zombieSbApEffControl) zombieSbApEffControl->DeActiveEffect();
        ChooseDeathPush(pointHit, dir);
        if (showHpType == ShowHPType::Total && !isDeadAlready) AddFinalBehit();
        const ZombiePart last = beHitPart.back();
        beHitPart.clear();
        Dead(last, AnimSkill::None, AnimStrength::Normal);
    }
    saveOldHPBulletHit = _curTotalHP;
}

void ZombieBase::ReactAlive(Vec3 pointHit, Vec3 dir, std::vector<ZombiePart>& beHitPart) {
    constexpr float kPushOfLying = 0.75f;  // times the push of the gun, for an enemy who lies
    if (isInRagdoll && !myRagdollEff) {
        // This marks a case in the log that should not happen: the enemy lies, but nothing has pushed him.
        engine::log::Error("----1 ");
        return myRagdollEff.emplace().SetForceEffect(
            dir * (LastShotPlayer->gun->gunConfig->ragdollForce * kPushOfLying), pointHit);
    }
    if (!beingFrozen) return CheckStateManagerBehit(beHitPart);

    // Only the loss of a leg breaks the ice, because the enemy has to fall and crawl.
    const auto isLostLeg = [this](ZombiePart part) { return Has(PartGroups::Legs, part) && isExplode(part); };
    if (!stateManager || stateManager->style != ZombieStateManager::Style::Walk ||
        std::ranges::none_of(beHitPart, isLostLeg))
        return;
    zombieSbApEffControl->DeActiveEffect();
    for (const ZombiePart part : std::exchange(beHitPart, {}))
        stateManager->BeHit(part, AnimSkill::None, isExplode(part));
}

// Prepares the push with which the dead body falls. Usually the push is that of the gun. An enemy who dies in
// an entrance or another movement that nothing may break off drops without a push. Some hits throw the body
// much farther.
void ZombieBase::ChooseDeathPush(Vec3 pointHit, Vec3 dir) {
    constexpr float kThrownFar = 10000;
    const UpgradeWeaponRecord* record = LastShotPlayer->gun->gunConfig;
    if (!record) return myRagdollEff.emplace().SetForceEffect({}, pointHit);  // the player holds no gun
    const UpgradeWeaponRecord& gun = *record;
    const bool isNear = Distance(LastShotPlayer->Position(), Position()) <= gun.ragdollDistance;
    const int roll = engine::Random::Range(0, 100);
    // Guns can push enemies out of their entrance from close by.
    if (isNear && GetCurrentState() == ZombieState::Appear) {
        myRagdollState = RagdollState::DeadByShortGun;
        skip_ragdoll = false;
    }

    float force = gun.ragdollForce;
    const bool isThrownByGun =
        ApplyRagdollForGun(GunType{gun.gunType}) && roll < gun.ragdollPercent && isNear;
    const bool isThrown = isThrownByGun || dead_force_ragdoll || skillRagdollForce > 0;
    // A value of `skillRagdollForce`, which no hit has today.
    constexpr float kNoPush = std::numeric_limits<float>::lowest();
    if (Has(myRagdollState, RagdollState::DeadSpecialState) && !IsHitByBrokenThor() && isSpecicalState()) {
        force = 0;
    } else if (!skip_ragdoll && Has(myRagdollState, RagdollState::DeadByShortGun) && isThrown) {
        if (skillRagdollForce == kNoPush) {
            force = 0;
        } else if (skillRagdollForce > 0) {
            force = skillRagdollForce;
        } else if (dead_force_ragdoll) {
            force = kThrownFar;
            dir = (dir + Object().Up()).Normalized();
        }
    }
    myRagdollEff.emplace().SetForceEffect(dir * (force * PushFactor()), pointHit);
}

// BrokenThor is the lightning gun.
bool ZombieBase::IsHitByBrokenThor() const {
    return LastShotPlayer && LastShotPlayer->gun->IsBrokenThorActive();
}

// Enemies who crawl always flinch. The lightning gun lets all others twitch instead. The state manager has to
// hear of every hit, because the enemy may have lost a leg by it. For a hit without a flinch, the
// state manager gets ZombiePart::None.
void ZombieBase::CheckStateManagerBehit(std::vector<ZombiePart>& beHitPart) {
    const std::vector<ZombiePart> parts = std::exchange(beHitPart, {});
    if (!stateManager) return;
    const bool isShocked = IsHitByBrokenThor() && !isCrawl();
    for (const ZombiePart part : parts) {
        const bool flinches = isCrawl() || (!isShocked && !IsImmuBehit());
        stateManager->BeHit(flinches ? part : ZombiePart::None,
                            isShocked ? AnimSkill::Electric : AnimSkill::None, isExplode(part));
    }
}

// After each flinch, some guns let the enemy go on without flinching for a while. Returns true
// during such a pause. Otherwise a new pause begins, so this function must only be called once for each hit.
bool ZombieBase::IsImmuBehit() {
    if (!LastShotPlayer) return false;
    const auto& gun = LastShotPlayer->gun->CurrentGun;
    const float duration = gun && gun->IsMainWeapon() ? gun->ImmuBehitDuration(Position(), this) : 0;
    if (duration <= 0) return false;
    if (engine::Time::SinceSceneLoad() < _nextBehitTime) return true;
    _nextBehitTime = engine::Time::SinceSceneLoad() + duration;
    return false;
}

void ZombieBase::PlayAnimBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (stateManager) stateManager->BeHit(beHitPart, beHitSkill, /*isExplode=*/false);
}

void ZombieBase::PlayAnimBehitNoneCutStateBehit(ZombiePart beHitPart, AnimSkill beHitSkill) {
    if (GetCurrentState() != ZombieState::BeHit) ZombieBase::PlayAnimBehit(beHitPart, beHitSkill);
}

// ---- Skills that a hit sets off

// Newer skills listen to the event. LaunchSkillsOfHit starts the older ones, but not for grenades, drones and
// hits on things that are no flesh.
void ZombieBase::CheckZbBehit(const ZombieBehitEvent& hit, IDealDamage* lastDamDealer) {
    FireEventZbBehit(hit);
    const bool isFlesh = !Has(ZombiePart::Stone | ZombiePart::Enviroment, hit.beHitPart);
    if (!isFlesh || !hit.player || hit.isGrenade) return;
    const bool isDrone = lastDamDealer && lastDamDealer != hit.player->gun.Get();
    if (!isDrone) hit.player->LaunchSkillsOfHit(*this, hit.pointHit, hit.damage, hit.fromGun, hit.fromSpab);
}

void ZombieBase::FireEventZbBehit(const ZombieBehitEvent& hit) {
    DSystem::Events().HandleEvent(ZombieBehitEvent{hit});
}

// Some cards of the player act on the enemies whom he hits.
void ZombieBase::TriggerBulletCards(const PlayerRef& player, bool powerFirstBullet) {
    if (!player) return;
    if (powerFirstBullet) player->cardEquipment->TriggerPowerFirstBullet(this);
    player->cardEquipment->TriggerIceBullet(this);
}

// Fire, the ice of a skin, poison, roots and pushes exclude each other: a hit has the first of these effects
// that applies.
void ZombieBase::BulletHitZombie(const PartHit& hit) {
    constexpr float kUsualPush = 0.5f, kDeersPush = 9000;  // metres; no hit has the second push today
    OnBeHit(hit.beHitPart, hit.pointHit, hit.damage);
    const PlayerRef& player = hit.player;
    if (hit.damageType == DamageType::Fire || hit.byFlameThrower) {
        ZombieEffect::instance()->PlayAristocratEffectOnZombie(player, /*detector=*/nullptr, this,
                                                               /*removeRecord=*/true);
        // Kinds that dance in flames have three clips for it.
        const AnimSkill burning =
            CanEffectByFlame() ? AnimSkill{engine::Index(AnimSkill::OnFire1) + engine::Random::Range(0, 3)}
                               : AnimSkill::Fire;
        BeHitSkill({.player = player,
                    .skill = burning,
                    .damage = hit.damage,
                    .pointHit = Position(),
                    .dir = Position(),  // a fire comes from no side
                    .skillType = Skill_Type::FireEnvir,
                    .freezeBySkin = hit.freezeBySkin,
                    .gunDmg = true,
                    .specialMissionType = Gameplay::instance()->specialMissionType});
    } else if (player && hit.freezeBySkin) {
        FreezeBySkin(player, hit.pointHit);
    } else if (player && player->gun->isToxicEffect()) {
        ToxicEffect(player, hit.damage);
    } else if (player && player->gun->HasWildLotusEffect()) {
        WildLotusEffect(player, hit.damage, player->gun->wildLotusExlodeDelay);
    } else if (hit.Has("pushback") && CanPushBack()) {
        PushBack(hit.dir, kUsualPush);
    } else if (hit.Has("deer_effect") && CanPushBack()) {
        // Pushes him back and to the side.
        const float side = Object().DirectionToLocal(hit.dir).x >= 0 ? 1 : -1;
        PushBack(Object().Right() * side - Object().Forward(), kDeersPush);
    }
    if (player && hit.damageType == DamageType::Trapper && !eff_Trapper)
        player->InitTrapperEff(*this, hit.damage);
    checkEffectOnZb = true;
    TriggerBulletCards(player, hit.powerFirstBullet);
}

// A burning bullet calls BulletHitZombie, which calls BeHitSkill, and that calls this function. So OnBeHit is
// called twice for one shot. Kinds that count their hits take this into account.
void ZombieBase::ApplySpecialEffect(const SkillHit& hit) {
    OnBeHit(hit.part, hit.pointHit, hit.damage);
    if (!beingFrozen && hit.player) {
        if (hit.freezeBySkin)
            FreezeBySkin(hit.player, hit.pointHit);
        else
            StartSkillEffects(hit);
    }
    BehitSound(hit.blaster);
}

void ZombieBase::StartSkillEffects(const SkillHit& hit) {
    const PlayerRef& player = hit.player;
    GunController& gun = *player->gun;
    const bool isGrenade = hit.skillType == Skill_Type::FireMiniGrenade;
    if (isGrenade) ZombieBase::PlayAnimBehit(RandomPartBelowHead(), AnimSkill::None);
    constexpr ZombiePart kWholeBody = ZombiePart::None;  // no single part burns
    if (hit.skillType == Skill_Type::FireEnvir || hit.damageType == DamageType::Fire) {
        SetZombieOnFire(player, hit.damage, kWholeBody);
    } else if (hit.skillType == Skill_Type::CrystalFire) {
        SetZombieOnFire(player, gun.CrystalXDamageRate * hit.damage, gun.CrystalAffectedTime,
                        /*useDefaultEffect=*/true, kWholeBody);
    } else if (hit.skillType == Skill_Type::Lava) {
        SetZombieOnFire(player, gun.lavaSubDmgRate * hit.damage, gun.lavaBurnDuration,
                        /*useDefaultEffect=*/true, kWholeBody);
        ZombieBase::PlayAnimBehit(hit.part, hit.skill);  // lava asks for the same flinch twice
    }
    ZombieBase::PlayAnimBehit(hit.part, hit.skill);

    if ((hit.flame || hit.shockWave || isGrenade) && gun.isToxicEffect())
        ToxicEffect(player, hit.damage);
    else if (gun.HasWildLotusEffect())
        WildLotusEffect(player, hit.damage, gun.wildLotusExlodeDelay);
    if (hit.damageType == DamageType::Trapper) player->InitTrapperEff(*this, hit.damage);
}

// Freezing also does damage. Several pellets of one shot can hit an enemy, but only the first one freezes
// him.
void ZombieBase::FreezeBySkin(const PlayerRef& player, Vec3 pointHit) {
    if (zombieSbApEffControl->HasBegunNow(Skill_Type::Ice)) return;
    const int freezeTime = engine::ToInt(GunSkinManager::GetFreezeTime(player->gun->gunID));  // seconds
    zombieSbApEffControl->InitializeSpAb(player, DSystem::instance()->GetTotalIceSkill(), pointHit,
                                         Skill_Type::Ice, /*isRagdoll=*/true, freezeTime);
}

void ZombieBase::ToxicEffect(const PlayerRef& player, double damage) {
    // The rate is for a second, and the poison does damage about twice a second.
    constexpr double kEachTime = 0.5;
    CrystalToxicEffect(player, player->gun->toxicDamageRate * damage * kEachTime,
                       player->gun->toxicDamageTime, toxicDamageDependOnCurHP);
}

// The enemy looks poisoned until he dies, but the damage comes only now.
void ZombieBase::BeHitTechPoison(const PlayerRef& player, double dmg) {
    CrystalToxicEffect(player, /*damage=*/0, engine::kInfinity, toxicDamageDependOnCurHP);
    onToxicDamage = 0;  // CrystalToxicEffect has made 1 of the 0
    SubTotalHP(dmg);
    UpdateListHpShow();
}

// Roots hold the enemy, and explode after `delay` seconds.
void ZombieBase::WildLotusEffect(const PlayerRef& player, double damage, float delay) {
    if (CCImmune() || !CanEffectByRoot() || beingRoot) return;
    beingRoot = true;
    counterCheckStuck = 3 * timeCheckStuck();  // an enemy held by roots must not count as stuck
    SkillSpAbConfig lotus = DSystem::instance()->GetTotalWildLotusSkill();
    lotus.totalDam = damage;
    zombieSbApEffControl->InitializeSpAb(player, lotus, /*pointHit=*/{}, Skill_Type::WildLotus,
                                         /*isRagdoll=*/false, /*freezeTime=*/0, /*rootTime=*/delay);
}

// With some gun skins, the dead explode. Decimator and Virus are two kinds of such explosions.
void ZombieBase::DecimatorEffect() {
    if (isDead() && LastShotPlayer) LastShotPlayer->UseDecimatorExplosion(*this);
}

void ZombieBase::VirusEffect() {
    if (isDead() && LastShotPlayer && LastShotPlayer->gun->HasVirusEffect())
        LastShotPlayer->UseVirusExplosion(Position());
}

void ZombieBase::CheckElectricEffects() {
    if (LastShotPlayer) LastShotPlayer->gun->CreateElectricEffect(*this);
}

void ZombieBase::BehitSound(Blaster* blaster) {
    if (!blaster) return;
    SoundManager::instance()->PlayAudio2D(blaster->currentDmgState == Blaster::DmgState::Normal
                                              ? EffectID::Blaster_ZB_BehitNormal
                                              : EffectID::Blaster_ZB_BehitXDmg);
}

// Pulls the enemy down to this height, and almost stops his clips.
void ZombieBase::MoveZombieDown(float yPosition) {
    constexpr float kAlmostStill = 0.01f, kSeconds = 0.1f;
    if (CCImmune() || hasDeactivateParasite() || IsZombieActivatedParasite()) return;
    SetAnimationSpeed(kAlmostStill);
    engine::Tween::Move(Object(), {Position().x, yPosition, Position().z}, kSeconds);
}

// ---- Numbers, popups, sounds and blood that the player notices

// The damage type decides how the number above the enemy looks. Some skills have a look of their own.
DamageType ZombieBase::ShownTypeOf(const SkillHit& hit) {
    DamageType type = hit.damageType;
    if (hit.blaster && Has(PartGroups::HeadAndItsGear, hit.part))
        type = type == DamageType::Critical ? DamageType::CritHeadshot : DamageType::Headshot;
    switch (hit.skillType) {
        case Skill_Type::Lightning:
            type = DamageType::Lightning;
            break;
        case Skill_Type::WildLotusExplode:
            type = DamageType::WildLotus;
            break;
        case Skill_Type::SunShine:
            type = DamageType::SunShine;
            break;
        case Skill_Type::Bomb:
            type = DamageType::Bomb;
            break;
        default:
            break;
    }
    return type;
}

void ZombieBase::ShowDmgInfo(const SkillHit& hit) {
    if (!hit.player || !hit.player->IsRelatingToMain()) return;
    HealthLoss::Show(*this, hit.damage, ShownTypeOf(hit), HeadPosition());
}

// Kinds without a head have the chest or the feet instead.
Vec3 ZombieBase::HeadPosition() const {
    const PartRef& highest = headPart ? headPart : bodyPart;
    return highest ? highest->Position() : Position();
}

// Some kinds of enemies call this function before they take the damage of a skill. In spite of its name, it
// shows at most a popup. Above all, it corrects the damage type of the hit, and the damage of grenades.
void ZombieBase::CheckShowDamageInfo(SkillHit& hit) {
    if (!hit.player) return;
    if (hit.blaster || hit.shockWave || hit.flame) {
        hit.damageType = hit.flame       ? hit.flame->damageType
                         : hit.shockWave ? hit.shockWave->damageType
                                         : hit.blaster->GetDamageType();
        ShowSkillPopup(hit.player, hit.damageType);
    } else if (hit.skillType == Skill_Type::FireMiniGrenade) {
        hit.damage = std::max(hit.damage, hit.player->gun->GetDamage(hit.damageType));
        if (hit.spab && GUNID{hit.spab->GunId} == GUNID::RocketLauncher)
            hit.damage = hit.spab->fireSpABConfig->totalDam;
        return ShowSkillPopup(hit.player, hit.damageType);
    }
    using enum Skill_Type;
    if (IsOneOf(hit.skillType, {Zeus, ZeusChain, BeerRush, Boat, CrystalElectric}))
        hit.damageType = DamageType::Normal;
    if (hit.skillType == Hades) hit.damageType = DamageType::Fire;
}

// Shows the popup of a damage type. That of the skin Aristocrat comes at most once in some seconds.
void ZombieBase::ShowSkillPopup(const PlayerRef& player, DamageType damageType) {
    if (isDead() || IsOneOf(damageType, {DamageType::Normal, DamageType::Trapper})) return;
    if (damageType == DamageType::Aristocrat) {
        if (_showAristocratDamage) return;
        SetShowAristocratDamage(true);
    }
    if (player->IsRelatingToMain()) ShowPopup(damageType);
}

// The HUD chooses the popup by the damage type. The overload below shows the given popup, and can name an
// amount of gold.
void ZombieBase::ShowPopup(DamageType damageType) {
    if (const auto hud = MainUIEvent::Current()) hud->ShotPopupByDamageType(damageType, ePopup::None);
}

void ZombieBase::ShowPopup(ePopup popup, Vec3 pos, int gold) {
    const auto& controller = GuiManager::instance()->shotPopupController;
    if (controller && controller->shotPopup) controller->shotPopup->CreateShotEffect(popup, pos, gold);
}

void ZombieBase::SetShowAristocratDamage(bool shown) {
    _showAristocratDamage = shown;
    if (shown) StartRoutine(ResetShowAristocrat(_resetAristocratDamageTime));
}

Routine<> ZombieBase::ResetShowAristocrat(float delay) {
    co_await engine::Seconds(delay);
    _showAristocratDamage = false;
}

void ZombieBase::ShowHeadKill() {
    if (!CameraSlowMotion::IsRunning()) {
        StartRoutine(SoundHeadshotDelay());
        StartRoutine(HeadshotEffectDelay());
    }
    ShowBloodOnScreen();
}

void ZombieBase::ShowBloodOnScreen() {
    constexpr float kSplashRange = 5;  // metres
    if (!LastShotPlayer || OptimizeController::GetCurPerformance() == PerformanceType::LOW ||
        AutoDetectCountry::IsKR() ||
        Distance(Position(), LastShotPlayer->mainCamera->Position()) > kSplashRange)
        return;
    const auto& controller = GuiManager::instance()->playerBehitController;
    if (controller && controller->playerBehit)
        controller->playerBehit->CreateBehitEffect(
            ePlayerBehit::Center,
            isGreenBloodZombie() ? AnimAttackType::ZombieBlood_Green : AnimAttackType::ZombieBlood);
}

Routine<bool> ZombieBase::AfterTheShot() {
    co_await engine::EndOfFrame();
    constexpr int kBulletFlies = 1;
    while (Gameplay::instance()->playingLastShotSniperStep == kBulletFlies) co_await engine::NextFrame();
    co_return IsInAction();
}

void ZombieBase::AddShotEffectForSniper(ePopup ep) {
    if (LastShotPlayer && LastShotPlayer->gun->Is(GUNID::Sniper_AWM)) StartRoutine(ShotEffectDelay(ep));
}

Routine<> ZombieBase::ShotEffectDelay(ePopup ep) { return HeadshotEffectDelay(ep, /*pos=*/{}, /*gold=*/0); }

// This overload shows a popup, and the one without arguments shows the burst of a head.
Routine<> ZombieBase::HeadshotEffectDelay(ePopup popup, Vec3 pos, int gold) {
    const bool goesOn = co_await AfterTheShot();
    if (goesOn) ShowPopup(popup, pos, gold);
}

Routine<> ZombieBase::SoundHeadshotDelay() {
    co_await AfterTheShot();
    while (CameraSlowMotion::IsRunning()) co_await engine::NextFrame();
    if (IsInAction()) SoundManager::instance()->PlayHeadShotSound();
}

Routine<> ZombieBase::HeadshotEffectDelay() {
    co_await AfterTheShot();
    while (CameraSlowMotion::IsRunning()) co_await engine::NextFrame();
    if (IsInAction()) ZombieEffect::instance()->PlayEffectHeadShotDead(HeadPosition(), LastShotPlayer, this);
}

// The hat of a season falls off or bursts when the head has no health left.
Routine<> ZombieBase::HeadShotEquipmentDelay() {
    constexpr bool kFliesOff = true;  // and not just down
    const bool goesOn = co_await AfterTheShot();
    if (!goesOn || !hasPumpkin || !zombieEquipment || !zombieEquipment->eventHat) co_return;
    Equipment& hat = *zombieEquipment->eventHat;
    if (IsOneOf(hat.equipmentType, {EquipmentType::EventHat1, EquipmentType::EventHat2})) {
        if (hat.Object().IsActive()) hat.DropAndDeactive(kFliesOff);
    } else if (hat.equipmentType == EquipmentType::EventNoelHat) {
        ShowHeadPumpkin(/*value=*/false, /*setHasPumpkin=*/false);
        ShowEffDeadHeadshotNoelHat();
    } else if (hat.equipmentType == EquipmentType::EventHalloweenPumpkin) {
        ShowHeadPumpkin(/*value=*/false, /*setHasPumpkin=*/false);
        ShowEffDeadPumpkin();
    }
}

}  // namespace Orvale
