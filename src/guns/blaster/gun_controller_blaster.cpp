// Kills charge the blaster, and so do bolts that hit, three like one kill. With three charges the view
// widens, and the next bolt is the strong one.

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

double GunController::BlasterData::blasterXDmgRate() {
    return 1 + 0.02 * GameHub::instance()->userData->GunLevel();
}

void GunController::InitForSpecialGun() {
    signalLight = nullptr;
    xdamageConvergence = nullptr;
    fovShiftValue = 0;
    if (!IsBlasterGun()) {
        BlasterPlaySoundIdle(false);
        ActiveConvergenceFx(false);
        CameraController->StopShaking();
        return;
    }
    countBlasterBullet = 0;
    blasterOldFireRate = originalFirerate;
    if (gunAnim && gunAnim->SpecialTrans) {
        signalLight = gunAnim->SpecialTrans->GetBelow<BlasterSignalLight>(true);
        xdamageConvergence = gunAnim->SpecialTrans->GetBelow<BlasterXDamageConvergence>(true);
    }
    SetSignalLight();
    ActiveConvergenceFx(false);
}

void GunController::LoadGameObjBlasterNeeded() {
    for (const auto name :
         {efBlastBullet, efBlastExplode, efBlastXMuzzel, efBlastNormalMuzzel, efBlastNormalBulletTrail})
        FillPool(BlasterEffect(name), 4);
}

// ---- The shot

void GunController::BlasterFireDone(Vec3 fromPoint, Vec3 desPoint, bool freezeBySkin, bool powerFirstBullet) {
    const int hitsBefore = *BattleStatistics::hitBulletCount;
    const std::vector<BulletHit> hits = Trace(fromPoint, desPoint);
    Blaster::Shot shot{.hitPart = GetPartHit(hits),
                       .penetrateLimit = penetrateLimit,
                       .freezeBySkin = freezeBySkin,
                       .powerFirstBullet = powerFirstBullet,
                       .hasHit = *BattleStatistics::hitBulletCount > hitsBefore};
    shot.direction = GetGunDirection(hits, desPoint, shot.desPoint).Normalized();
    shot.damage = GetDamage(shot.damType);
    BlasterCalculateDmg(shot.damage);
    shot.dmgState = BlasterDmgState;

    // An enemy may stand nearer than the muzzle reaches: then the bolt starts at the eye.
    const Vec3 muzzle = OBFire().Position();
    const bool isPointBlank = Dot(shot.desPoint - muzzle, shot.direction) < 0.5f;
    if (const auto bolt = PoolSpawn(BlasterEffect(efBlastBullet), isPointBlank ? fromPoint : muzzle))
        bolt->Get<Blaster>()->Init(*this, shot);

    const bool isCharged = BlasterDmgState == eBlasterDmgState::xDmg;
    SpawnBlasterEffect(isCharged ? efBlastXMuzzel : efBlastNormalMuzzel, muzzle, shot.direction);
    if (isCharged)
        UpdateGunStatus();
    else if (const auto trail = SpawnBlasterEffect(efBlastNormalBulletTrail, muzzle, shot.desPoint - muzzle))
        trail->Get<BlasterNormalTrail>()->SetDestination(shot.desPoint);
    UpdateAccuracy();
}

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

void GunController::SpawnXBlaster(Vec3 position) {
    FitBurstToView(SpawnBlasterEffect(efBlastExplode, position, Vec3::Up()));
}

void GunController::FitBurstToView(const Ref<SceneObject>& burst) const {
    constexpr float kFullSizeFrom = 7;  // metres
    if (!burst) return;
    const float distance = Distance(burst->Position(), playerController->mainCamera->Position());
    burst->SetLocalScale(Vec3::One() * std::clamp(distance / kFullSizeFrom, 0.02f, 1.0f));
}

// ---- The charge

void GunController::BlasterKillZb(const Blaster* blaster) {
    if (blaster && blaster->currentDmgState == eBlasterDmgState::Normal && blaster->gun == this) {
        ResetBulletCount();
        IncreaseCountKill();
    }
    UpdateGunStatus();
}

void GunController::OnBulletHitZombie(const Blaster& blasterBullet) {
    if (!blasterBullet.firstHit || blasterBullet.gun != this ||
        playerController->IsActiveSkillExplosiveTouch())
        return;
    ++countBlasterBullet;
    CheckNonHitTarget();
}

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

// A reload also gives the Blaster the faster rate of an awakened card (ReCalculateGunFireRate). The Blaster keeps
// that rate while it is charged; without a charge only until the charge changes.
void GunController::BlasterCalculateFirerate() {
    fireRate = ToInt(lastFirerate * (BlasterXdmgStatus() ? originalFirerate : blasterOldFireRate));
}

void GunController::BlasterUpdateSpecialFxOnGun(bool isGunBlaster) {
    if (isGunBlaster) SetSignalLight();
    ActiveConvergenceFx(isGunBlaster && BlasterXdmgStatus());
}

void GunController::SetSignalLight() {
    if (signalLight && playerController->IsMain()) signalLight->SetSignal(blasterCountKill);
}

void GunController::ActiveConvergenceFx(bool active) {
    if (xdamageConvergence) xdamageConvergence->SetActiveObj(active);
    if (active)
        SoundManager::instance()->PlayLoopSound(kChargedSoundSlot, EffectID::Blaster_XDmgReady);
    else
        SoundManager::instance()->StopLoopSound(kChargedSoundSlot);
}

void GunController::BlasterPlaySoundIdle(bool play) {
    if (!isBeginSoundIdle) return;
    const bool hums = play && IsBlasterGun();
    if (std::exchange(blasterIsPlayerSoundIdle, hums) == hums) return;
    hums ? PlaySoundLoop(Index(EffectID::Blaster_Idle)) : StopSound();
}

// ---- Frame by frame

void GunController::UpdateBlaster() {
    if (!IsBlasterGun()) return;
    if (GameHub::instance()->isGameEnded) {
        StopSound();
        SoundManager::instance()->StopLoopSound(kChargedSoundSlot);
    }
    fovShiftValue = Clamp01(fovShiftValue + (BlasterXdmgStatus() ? 5 : -2.5f) * Time::Delta());
    UpdateFovShift(fovShiftValue);
}

void GunController::UpdateFovShift(float shift) {
    Camera& camera = *playerController->mainCamera;
    if (playerController->isAds) {
        camera.SetFieldOfView(Lerp(camera.FieldOfView(), static_cast<float>(playerController->gunADS->ADSFov),
                                   ShareOfFrame(0.1f)));
        camera.Object().SetLocalPosition({});
        return;
    }
    const auto hud = MainUIEvent::Current();
    if (CutSceneManager::isPlayingCutScene() || (hud && !hud->ControllUI()->IsActive())) return;
    camera.SetFieldOfView(
        Lerp(camera.FieldOfView(), DEFAULT_CAM_FOV + shift * blasterFovXDmg, ShareOfFrame(0.05f)));
    Vec3 place = camera.Object().LocalPosition();
    place.z = Lerp(place.z, shift * blasterCameraXDmg, ShareOfFrame(0.1f));
    camera.Object().SetLocalPosition(place);
}

}  // namespace Orvale
