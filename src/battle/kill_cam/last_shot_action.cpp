#include "battle/kill_cam/last_shot_action.h"

#include <algorithm>
#include <utility>

#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_bullet.h"
#include "battle/kill_cam/last_shot_data.h"
#include "battle/kill_cam/last_shot_ui.h"
#include "config/tables/guns/config_weapon.h"
#include "core/list_extensions.h"
#include "effects/health_bar.h"
#include "effects/sound_manager.h"
#include "effects/vibration_helper.h"
#include "engine/core/time.h"
#include "engine/render/elsewhere.h"
#include "engine/render/particle_system.h"
#include "engine/ui/canvas_group.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_controller.h"
#include "guns/vulcan/vulcan_gun.h"
#include "player/player_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Rotation, engine::SceneObject, engine::Time;

DESCRIBE(LastShotAction::BulletByGunID, GunID, PicName, JumpToEnd, Bullet)
DESCRIBE(LastShotAction, Contain, Begin, MoveObject, EndPhase, MuzzleEffect, Camera, BulletCamera,
         ListBulletByGunID, ListGODisableWhenReview, lastShotUI, TimeSmoothCamera, TimeScaleAfterHitFrom,
         TimeScaleAfterHitTo, DurationToUpdateTimeScale, TimeScaleForExplode, TimeAnim, MyStateVal, Stop,
         Reset)

namespace {

// Makes the HUD transparent instead of switching it off, so that the HUD goes on working.
void ShowBattleUi(bool isShown) {
    HealthBar::ShowCanvas(isShown);
    if (!GuiManager::IsInstanceValid()) return;
    GuiManager& host = *GuiManager::instance();
    const float alpha = isShown ? 1 : 0;
    host.UIRoot().GetOrAdd<engine::CanvasGroup>()->SetAlpha(alpha);
    if (host.showDamageController)
        host.showDamageController->Object().GetOrAdd<engine::CanvasGroup>()->SetAlpha(alpha);
}

}  // namespace

LastShotAction::BulletByGunID::BulletByGunID(const ItemConfig& gun)
    : GunID(gun.idItem), PicName(gun.picName) {}

void LastShotAction::OnCreate() {
    ManualSingletonMono::OnCreate();
    LastShotDataConfigs = engine::Assets::Load<Orvale::LastShotDataConfigs>("LastShotData/LastShotDatas");
    for (const auto& camera : {Camera, BulletCamera}) camera->SetNear(kNear);
    Contain->SetActive(false);
}

// Whether a hit is near enough for a kill-cam. This function only limits the distance for shotguns, measured
// from the muzzle (OBFire). CameraSlowMotion limits it for all guns.
bool LastShotAction::CanTriggerLastShot(const PlayerController& player, Vec3 pointHit) {
    if (!instance()) return false;
    return !player.gun || !player.gun->Is(GunType::ShotGun) ||
           Distance(player.gun->OBFire().Position(), pointHit) <= instance()->LastShotDataConfigs->ShortRange;
}

// ---- The start and the end

bool LastShotAction::Init(engine::Camera& camera, GunController& gun, ZombieBase& zombie, bool inActiveMuzzle,
                          const SceneObject& begin, Vec3 pointHit, Vec3 pointPartHit,
                          Callback prepareComplete, Callback complete) {
    const auto entry = std::ranges::find(ListBulletByGunID, gun.gunID, &BulletByGunID::GunID);
    if (entry == ListBulletByGunID.end()) return false;
    bulletByGunID = &*entry;
    PlayerCamera = camera;
    gunController = gun;
    zombieBase = zombie;
    TargetPosition = entry->JumpToEnd ? pointPartHit : pointHit;
    Begin->SetPlace(begin.Position(), begin.Turn());
    // The Vulcan has several barrels. Its film starts at a random barrel.
    if (gun.Is(GunType::Vulcan) && gun.CurrentGun && !gun.CurrentGun->Barrels().empty())
        Begin->SetPosition(ListExtensions::RandomElement(gun.CurrentGun->Barrels())->Position());
    ChooseType();
    film =
        ListExtensions::RandomElement(LastShotDataConfigs->GetLastShotDataConfigByType(LastShotType).Prefabs);
    const auto record = film ? film->Content().Get<Orvale::LastShotData>() : nullptr;
    if (!record || !record->IsPlayable()) return false;

    // PlayGunShootSFX stops all sounds for good. Loops such as enemies' steps are paused before, so that they
    // can go on after the film.
    SoundManager::instance()->PauseAllZombieMoveSound();
    SoundManager::instance()->MuteAllSound();
    ShowBattleUi(false);
    if (MuzzleEffect) MuzzleEffect->SetActive(!inActiveMuzzle);
    _prepareComplete = std::move(prepareComplete);
    _complete = std::move(complete);
    SetMyState(MyState::Play);
    if (VibrationHelper::instance()) VibrationHelper::instance()->PlayVibrationShort();
    if (entry->JumpToEnd) {
        // The flight counts as over, so that Fly begins the end phase at once.
        countMove = LastShotData->TotalTimeMove;
        Fly();
    }
    return true;
}

void LastShotAction::ChooseType() {
    using enum Orvale::LastShotType;
    // Shotguns only have the films of kills from nearby.
    const bool isShort = Distance(Begin->Position(), TargetPosition) < LastShotDataConfigs->ShortRange ||
                         gunController->Is(GunType::ShotGun);
    const Gameplay& battle = *Gameplay::instance();
    // The victim himself is already counted as destroyed.
    const bool isLast = battle.currentZombieDestroyed == battle.totalZombie;
    if (gunController->Is(GunType::Vulcan) && isLast)
        LastShotType = VulcanLastZombie;
    else if (gunController->Is(GunType::Vulcan))
        LastShotType = isShort ? VulcanShortRange : VulcanNormal;
    else if (isLast)
        LastShotType = isShort ? ShortRangeLastZombie : NormalLastZombie;
    else
        LastShotType = isShort ? ShortRange : Normal;
}

void LastShotAction::SetMyState(MyState next) {
    if (MyStateVal == next) return;
    MyStateVal = next;
    switch (next) {
        case MyState::Play:
            SetUpShot();
            return SetMyState(MyState::Move);
        case MyState::Move:
            countMove = 0;
            SoundManager::instance()->PlayAudio2D(EffectID::bulletFly, /*delay=*/0.5f);
            return;
        case MyState::EndPhase:
            countEndPhase = 0;
            // The callback is taken out first, so that it can't be called twice.
            return std::exchange(_prepareComplete, nullptr)(LastShotData->FlightInEndPhase());
        case MyState::SmoothCameraOut:
            countMove = 0;
            // The Vulcan turns nobody to stone during a kill-cam, so the victim turns to stone here.
            if (const auto vulcan = gunController->CurrentGun.As<VulcanGun>(); vulcan && zombieBase)
                vulcan->ForcedSetZombieState(*zombieBase);
            return;
        default:
            return;
    }
}

void LastShotAction::SetUpShot() {
    Contain->SetActive(true);
    // Removes the last film. Its path round the target hangs below EndPhase, and is removed separately.
    if (LastShotData) {
        LastShotData->SplineCameraPositionEndPhase->Object().DestroyNow();
        LastShotData->Object().DestroyNow();
    }
    PlayGunShootSFX();
    LastShotData = film->Clone(MoveObject.Get())->Get<Orvale::LastShotData>();

    // In a film without a flight the carrier of the bullet is turned to the left of the barrel. At
    // present every film has a flight.
    const Rotation alongShot = Rotation::Look(TargetPosition - Begin->Position());
    const bool hasFlight = LastShotData->TotalTimeMove != 0;
    MoveObject->SetActive(true);
    MoveObject->SetPlace(Begin->Position(), hasFlight ? alongShot : Rotation::Look(-Begin->Right()));
    const Place& bullet = bulletByGunID->Bullet;
    for (const BulletByGunID& entry : ListBulletByGunID)
        if (entry.Bullet) entry.Bullet->SetActive(entry.Bullet == bullet);
    if (const auto behaviour = bullet ? bullet->Get<LastShotBullet>() : nullptr)
        behaviour->Init(*gunController);
    if (MuzzleEffect) FlashMuzzle();
    EndPhase->SetPlace(TargetPosition, alongShot);
    // The camera's path round the target must not fly with the rest of the film.
    SceneObject& endPath = LastShotData->SplineCameraPositionEndPhase->Object();
    endPath.SetParent(EndPhase.Get(), SceneObject::Keep::Local);
    endPath.SetPlace(TargetPosition, alongShot);

    Camera->SetTurn(alongShot);
    UpdateMoveObject(0);
    cameraData = UpdateCameraMove(0);
    PutVeilAroundVictim();
    lastShotUI->ShowHide(/*isShow=*/true, TimeAnim);
}

void LastShotAction::FlashMuzzle() {
    MuzzleEffect->SetPosition(Begin->Position());
    MuzzleEffect->LookAt(TargetPosition);
    for (const auto& flash : MuzzleEffect->GetAllBelow<engine::ParticleSystem>()) {
        flash->SetSpeed(LastShotData->MuzzleEffectSpeed);
        flash->SetInRealTime(true);
        flash->Clear();
        flash->Play();
    }
}

void LastShotAction::PlayGunShootSFX() const {
    const GunController& gun = *gunController;
    const EffectID shot = gun.Is(GUNID::Magnum)   ? EffectID::MagnumBullet
                          : gun.Is(GUNID::XM1014) ? EffectID::xm1014_shoot
                          : gun.Is(GUNID::AK47)   ? EffectID::s_gun_ak47_shoot
                          : gun.Is(GUNID::MGL)    ? EffectID::Mgl_shoot
                                                  : EffectID::NormalBullet;
    constexpr float kNoDelay = 0, kFullVolume = 1, kLowerPitch = -0.5f;
    SoundManager& sounds = *SoundManager::instance();
    sounds.StopAllAudio2D();
    sounds.PlayAudio2D(DUtil::GetPathEffByID(shot), kNoDelay, kFullVolume, kLowerPitch);
    sounds.PlayAudio2D(EffectID::fireburst);
}

// Only takes the black bars away. The HUD comes back in Disable.
void LastShotAction::HideUI() { lastShotUI->ShowHide(/*isShow=*/false, TimeAnim); }

void LastShotAction::Disable() {
    SetMyState(MyState::None);
    _prepareComplete = _complete = nullptr;
    if (Contain) Contain->SetActive(false);
    ShowBattleUi(true);
}

// Doesn't reset the film: switches the objects of ListGODisableWhenReview on. The game lists none there.
void LastShotAction::Reset() { ListExtensions::EnableAll(ListGODisableWhenReview); }

// ---- Frame by frame

void LastShotAction::OnLateFrame() {
    // This also counts in the end phase, because the bullet is still on its way then.
    countMove += Time::UnscaledDelta();
    switch (MyStateVal) {
        case MyState::Move:
            return Fly();
        case MyState::EndPhase:
            return GoRoundTarget();
        case MyState::SmoothCameraOut:
            return GlideBack();
        case MyState::Complete:
            // The last picture stays until CameraSlowMotion calls Disable.
            return SetMyState(MyState::None);
        default:
            return;
    }
}

float LastShotAction::Progress() const {
    return LastShotData->TotalTimeMove > 0 ? countMove / LastShotData->TotalTimeMove : 1;
}

void LastShotAction::Fly() {
    UpdateMoveObject(Progress());
    UpdateCameraMove(Progress());
    if (Progress() >= LastShotData->NormalTimeEndPhase) SetMyState(MyState::EndPhase);
}

void LastShotAction::GoRoundTarget() {
    constexpr float kDarkens = 0.4f;  // seconds until everything around the victim is dark
    const float length = LastShotData->TotalTimeEndPhase;
    countEndPhase += Time::UnscaledDelta();
    const bool isOver = countEndPhase >= length;
    UpdateMoveObject(Progress());
    cameraData = UpdateCameraEndPhase(isOver ? 1 : countEndPhase / length);
    Darken(countEndPhase / kDarkens);
    const bool hasArrived = Progress() >= 1 || isOver;
    if (_complete && hasArrived) {
        MoveObject->SetActive(false);
        const float secondsOfEndPhase = std::max(length - countEndPhase, 0.0f);
        // The argument is the time until the camera is back at the player's eye.
        std::exchange(_complete, nullptr)(TimeSmoothCamera + secondsOfEndPhase);
        SoundManager::instance()->PlayAudio2D(EffectID::hitXray);
    }
    if (isOver) SetMyState(MyState::SmoothCameraOut);
}

void LastShotAction::GlideBack() {
    Camera->SetNear(kNear);
    const float share = countMove / TimeSmoothCamera;
    // The place from which the player's camera looks at this moment.
    const engine::Elsewhere::Seat view = engine::Elsewhere::Of(PlayerCamera->Object());
    Show(Between(cameraData, {view.eye, view.turn, view.fieldOfView}, share));
    Darken(1 - share);
    if (share >= 1) SetMyState(MyState::Complete);
}

}  // namespace Orvale
