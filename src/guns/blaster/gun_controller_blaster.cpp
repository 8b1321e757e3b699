// The blaster's part of GunController. Each kill by a normal bolt gives the blaster a charge, and so do three
// bolts that hit without a kill. With three charges the view widens, and the next bolt is a charged one: it
// does more damage and uses up all charges.

#include "battle/battle_statistics.h"
#include "battle/bullet_hit.h"
#include "battle/cut_scenes/cut_scene_manager.h"
#include "config/tables/guns/config_gun_transform.h"
#include "core/pace.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/blaster/blaster.h"
#include "guns/blaster/blaster_parts.h"
#include "guns/gun_anim_event.h"
#include "loading/bundle_util.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr std::string_view efBlastBullet = "EF_Blaster", efBlastExplode = "EF_XBlasterExplode",
                           efBlastXMuzzel = "EF_XBlasterEMuzzel",
                           efBlastNormalMuzzel = "EF_NormalBlasterEMuzzel",
                           efBlastNormalBulletTrail = "EF_NormalBlaster_BulletTrail";
constexpr float kBlasterEffectSeconds = 1.2f;

TemplateRef BlasterEffect(std::string_view name) {
    const TemplateRef builtIn = Template::Named("Guns/Blaster/Effects/" + std::string(name));
    return builtIn ? builtIn : BundleUtil::LoadGameObject("Effects/Blaster/" + std::string(name), "Blaster");
}

}  // namespace

// The damage of a charged bolt, as a factor on that of a normal bolt.
double GunController::BlasterData::blasterXDmgRate() {
    return 1 + 0.02 * GameHub::instance()->userData->GunLevel();
}

// Called whenever the player takes up a gun. In spite of the name, this prepares only the blaster. For all
// other guns it ends the blaster's effects.
void GunController::InitForSpecialGun() {
    signalLight = nullptr;
    xdamageConvergence = nullptr;
    fovShiftValue = 0;
    if (!IsBlasterGun()) {
        BlasterPlaySoundIdle(/*play=*/false);
        ActiveConvergenceFx(false);  // the glow at the muzzle
        CameraController->StopShaking();
        return;
    }
    countBlasterBullet = 0;
    blasterOldFireRate = originalFirerate;
    if (gunAnim && gunAnim->SpecialTrans) {
        constexpr bool kWithInactive = true;
        signalLight = gunAnim->SpecialTrans->GetBelow<BlasterSignalLight>(kWithInactive);
        xdamageConvergence = gunAnim->SpecialTrans->GetBelow<BlasterXDamageConvergence>(kWithInactive);
    }
    SetSignalLight();
    ActiveConvergenceFx(false);
}

// Fills the pool with the blaster's bolts and effects.
void GunController::LoadGameObjBlasterNeeded() {
    for (const auto name :
         {efBlastBullet, efBlastExplode, efBlastXMuzzel, efBlastNormalMuzzel, efBlastNormalBulletTrail})
        FillPool(BlasterEffect(name), /*count=*/4);
}

// ---- The shot

void GunController::BlasterFireDone(Vec3 fromPoint, Vec3 desPoint, bool freezeBySkin, bool powerFirstBullet) {
    const int hitsBefore = *BattleStatistics::hitBulletCount;
    const std::vector<BulletHit> hits = Trace(fromPoint, desPoint);  // also counts a hit, if there is one
    Blaster::Shot shot{.hitPart = GetPartHit(hits),
                       .penetrateLimit = penetrateLimit,
                       .freezeBySkin = freezeBySkin,
                       .powerFirstBullet = powerFirstBullet,
                       .hasHit = *BattleStatistics::hitBulletCount > hitsBefore};
    // The next three calls also set `desPoint`, `damType` and BlasterDmgState.
    shot.direction = GetGunDirection(hits, desPoint, shot.desPoint).Normalized();
    shot.damage = GetDamage(shot.damType);
    BlasterCalculateDmg(shot.damage);
    shot.dmgState = BlasterDmgState;

    // If an enemy stands so near that the muzzle reaches him, the bolt starts at the player's eye.
    constexpr float kPointBlank = 0.5f;  // metres before the muzzle
    const Vec3 muzzle = OBFire().Position();
    const bool isPointBlank = Dot(shot.desPoint - muzzle, shot.direction) < kPointBlank;
    if (const auto bolt = PoolSpawn(BlasterEffect(efBlastBullet), isPointBlank ? fromPoint : muzzle))
        bolt->Get<Blaster>()->Init(*this, shot);

    const bool isCharged = BlasterDmgState == eBlasterDmgState::xDmg;
    SpawnBlasterEffect(isCharged ? efBlastXMuzzel : efBlastNormalMuzzel, muzzle, shot.direction);
    if (isCharged)
        UpdateGunStatus();  // shows that the charges are used up
    else if (const auto trail = SpawnBlasterEffect(efBlastNormalBulletTrail, muzzle, shot.desPoint - muzzle))
        trail->Get<BlasterNormalTrail>()->SetDestination(shot.desPoint);
    UpdateAccuracy();
}

// Decides whether the next bolt is a charged one. If so, `dmg` rises, and all charges are used up.
void GunController::BlasterCalculateDmg(double& dmg) {
    BlasterDmgState = BlasterXdmgStatus() ? eBlasterDmgState::xDmg : eBlasterDmgState::Normal;
    if (BlasterDmgState == eBlasterDmgState::Normal) return;
    blasterCountKill = 0;
    dmg *= BlasterData::blasterXDmgRate();
}

Ref<SceneObject> GunController::SpawnBlasterEffect(std::string_view name, Vec3 position, Vec3 forward) {
    const TemplateRef effect = BlasterEffect(name);
    return effect ? spawnPool().SpawnFor(kBlasterEffectSeconds, effect, position, Rotation::Look(forward))
                  : nullptr;
}

// Shows the explosion of a charged bolt. The explosion itself does no damage.
void GunController::SpawnXBlaster(Vec3 position) {
    FitBurstToView(SpawnBlasterEffect(efBlastExplode, position, Vec3::Up()));
}

void GunController::FitBurstToView(const Ref<SceneObject>& burst) const {
    // Metres from the eye. Nearer bursts are made smaller, because they would hide the view.
    constexpr float kFullSizeFrom = 7;
    if (!burst) return;
    const float distance = Distance(burst->Position(), playerController->mainCamera->Position());
    burst->SetLocalScale(Vec3::One() * std::clamp(distance / kFullSizeFrom, 0.02f, 1.0f));
}

// ---- The charges. The names below call them kills: `blasterCountKill` is the number of charges.

// Called when a bolt has killed an enemy. Only normal bolts of this gun give a charge.
void GunController::BlasterKillZb(const Blaster* blaster) {
    if (blaster && blaster->currentDmgState == eBlasterDmgState::Normal && blaster->gun == this) {
        ResetBulletCount();
        IncreaseCountKill();
    }
    UpdateGunStatus();
}

// Called for each enemy whom a normal bolt hits. A bolt that passes through several enemies counts only once,
// and bolts do not count while the skill Explosive Touch aims for the player.
void GunController::OnBulletHitZombie(const Blaster& blasterBullet) {
    if (!blasterBullet.firstHit || blasterBullet.gun != this ||
        playerController->IsActiveSkillExplosiveTouch())
        return;
    ++countBlasterBullet;
    CheckNonHitTarget();
}

// Three bolts that have hit without killing anybody give a charge as well.
void GunController::CheckNonHitTarget() {
    if (countBlasterBullet < BlasterData::NON_HIT_THRESHOLD) return;
    ResetBulletCount();
    IncreaseCountKill();
    UpdateGunStatus();
}

void GunController::UpdateGunStatus() {
    if (!IsBlasterGun()) return;  // a bolt may arrive after the gun was changed
    SetSignalLight();
    ActiveConvergenceFx(BlasterXdmgStatus());
    BlasterCalculateFirerate();
}

// `blasterOldFireRate` is the rate with which the gun was taken up. After a reload an awakened card can make
// `originalFirerate` faster (ReCalculateGunFireRate). Only a blaster with all three charges keeps that rate:
// with fewer charges, the next change of their number brings the old rate back.
void GunController::BlasterCalculateFirerate() {
    fireRate = ToInt(lastFirerate * (BlasterXdmgStatus() ? originalFirerate : blasterOldFireRate));
}

// Called when a gun of any type is ready to fire.
void GunController::BlasterUpdateSpecialFxOnGun(bool isGunBlaster) {
    if (isGunBlaster) SetSignalLight();
    ActiveConvergenceFx(isGunBlaster && BlasterXdmgStatus());
}

void GunController::SetSignalLight() {
    if (signalLight && playerController->IsMain()) signalLight->SetSignal(blasterCountKill);
}

// The glow at the muzzle of a charged blaster, and its sound.
void GunController::ActiveConvergenceFx(bool active) {
    if (xdamageConvergence) xdamageConvergence->SetActiveObj(active);
    if (active)
        SoundManager::instance()->PlayLoopSound(kChargedSoundSlot, EffectID::Blaster_XDmgReady);
    else
        SoundManager::instance()->StopLoopSound(kChargedSoundSlot);
}

// Starts or stops the hum of a blaster in the player's hands. There is no hum before the end of the film with
// which a battle begins (`isBeginSoundIdle`).
void GunController::BlasterPlaySoundIdle(bool play) {
    if (!isBeginSoundIdle) return;
    const bool hums = play && IsBlasterGun();
    if (blasterIsPlayerSoundIdle == hums) return;
    blasterIsPlayerSoundIdle = hums;
    if (hums)
        PlaySoundLoop(Index(EffectID::Blaster_Idle));
    else
        StopSound();
}

// ---- Frame by frame

void GunController::UpdateBlaster() {
    if (!IsBlasterGun()) return;
    if (GameHub::instance()->isGameEnded) {
        StopSound();
        SoundManager::instance()->StopLoopSound(kChargedSoundSlot);
    }
    const float shiftPerSecond = BlasterXdmgStatus() ? 5 : -2.5f;  // the view widens faster than it narrows
    fovShiftValue = Clamp01(fovShiftValue + shiftPerSecond * Time::Delta());
    UpdateFovShift(fovShiftValue);
}

// `shift` goes from 0 for the normal view to 1 for the view of a charged blaster. The sights have a view of
// their own.
void GunController::UpdateFovShift(float shift) {
    constexpr float kSlow = 0.05f, kFast = 0.1f;  // the share of the change that a sixtieth of a second takes
    Camera& camera = *playerController->mainCamera;
    if (playerController->isAds) {
        const auto fovOfSights = static_cast<float>(playerController->gunADS->ADSFov);
        camera.SetFieldOfView(Lerp(camera.FieldOfView(), fovOfSights, ShareOfFrame(kFast)));
        camera.Object().SetLocalPosition({});
        return;
    }
    // During a film, or while the HUD's controls are hidden, something else moves the camera.
    const auto hud = MainUIEvent::Current();
    if (CutSceneManager::isPlayingCutScene() || (hud && !hud->ControllUI()->IsActive())) return;
    const float fov = DEFAULT_CAM_FOV + shift * blasterFovXDmg;
    camera.SetFieldOfView(Lerp(camera.FieldOfView(), fov, ShareOfFrame(kSlow)));
    Vec3 place = camera.Object().LocalPosition();
    place.z = Lerp(place.z, shift * blasterCameraXDmg, ShareOfFrame(kFast));
    camera.Object().SetLocalPosition(place);
}

}  // namespace Orvale
