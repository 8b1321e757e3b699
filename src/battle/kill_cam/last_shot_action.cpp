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

// It stays at work, unseen.
void ShowBattleUi(bool isShown) {
    HealthBar::ShowCanvas(isShown);
    if (!GuiManager::IsInstanceValid()) return;
    GuiManager& host = *GuiManager::instance();
    host.UIRoot().GetOrAdd<engine::CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
    if (host.showDamageController)
        host.showDamageController->Object().GetOrAdd<engine::CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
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
    PlayerCamera = camera, gunController = gun, zombieBase = zombie;
    TargetPosition = entry->JumpToEnd ? pointPartHit : pointHit;
    Begin->SetPlace(begin.Position(), begin.Turn());
    if (gun.Is(GunType::Vulcan) && gun.CurrentGun && !gun.CurrentGun->Barrels().empty())
        Begin->SetPosition(ListExtensions::RandomElement(gun.CurrentGun->Barrels())->Position());
    ChooseType();
    film =
        ListExtensions::RandomElement(LastShotDataConfigs->GetLastShotDataConfigByType(LastShotType).Prefabs);
    const auto record = film ? film->Content().Get<Orvale::LastShotData>() : nullptr;
    if (!record || !record->IsPlayable()) return false;

    SoundManager::instance()->PauseAllZombieMoveSound();  // or the shot's sound would end them for good
    SoundManager::instance()->MuteAllSound();
    ShowBattleUi(false);
    if (MuzzleEffect) MuzzleEffect->SetActive(!inActiveMuzzle);
    _prepareComplete = std::move(prepareComplete);
    _complete = std::move(complete);
    SetMyState(MyState::Play);
    if (VibrationHelper::instance()) VibrationHelper::instance()->PlayVibrationShort();
    if (entry->JumpToEnd) {
        countMove = LastShotData->TotalTimeMove;
        Fly();
    }
    return true;
}

void LastShotAction::ChooseType() {
    using enum Orvale::LastShotType;
    const bool isShort = Distance(Begin->Position(), TargetPosition) < LastShotDataConfigs->ShortRange ||
                         gunController->Is(GunType::ShotGun);
    const bool isLast = Gameplay::instance()->currentZombieDestroyed == Gameplay::instance()->totalZombie;
    if (gunController->Is(GunType::Vulcan))
        LastShotType = isLast ? VulcanLastZombie : isShort ? VulcanShortRange : VulcanNormal;
    else
        LastShotType =
            isLast ? (isShort ? ShortRangeLastZombie : NormalLastZombie) : (isShort ? ShortRange : Normal);
}

void LastShotAction::SetMyState(MyState next) {
    if (std::exchange(MyStateVal, next) == next) return;
    switch (next) {
        case MyState::Play:
            SetUpShot();
            return SetMyState(MyState::Move);
        case MyState::Move:
            countMove = 0;
            SoundManager::instance()->PlayAudio2D(EffectID::bulletFly, 0.5f);
            return;
        case MyState::EndPhase:
            countEndPhase = 0;
            return std::exchange(_prepareComplete, nullptr)(LastShotData->FlightInEndPhase());
        case MyState::SmoothCameraOut:
            countMove = 0;
            if (const auto vulcan = gunController->CurrentGun.As<VulcanGun>(); vulcan && zombieBase)
                vulcan->ForcedSetZombieState(*zombieBase);
            return;
        default:
            return;
    }
}

void LastShotAction::SetUpShot() {
    Contain->SetActive(true);
    if (LastShotData) {
        LastShotData->SplineCameraPositionEndPhase->Object().DestroyNow();
        LastShotData->Object().DestroyNow();
    }
    PlayGunShootSFX();
    LastShotData = film->Clone(MoveObject.Get())->Get<Orvale::LastShotData>();

    // Without a flight the carrier stands across the barrel.
    const Rotation alongShot = Rotation::Look(TargetPosition - Begin->Position());
    MoveObject->SetActive(true);
    MoveObject->SetPlace(Begin->Position(),
                         LastShotData->TotalTimeMove != 0 ? alongShot : Rotation::Look(-Begin->Right()));
    const Place& bullet = bulletByGunID->Bullet;
    for (const BulletByGunID& entry : ListBulletByGunID)
        if (entry.Bullet) entry.Bullet->SetActive(entry.Bullet == bullet);
    if (const auto behaviour = bullet ? bullet->Get<LastShotBullet>() : nullptr)
        behaviour->Init(*gunController);
    if (MuzzleEffect) FlashMuzzle();
    EndPhase->SetPlace(TargetPosition, alongShot);
    SceneObject& endPath = LastShotData->SplineCameraPositionEndPhase->Object();
    endPath.SetParent(EndPhase.Get(), SceneObject::Keep::Local);
    endPath.SetPlace(TargetPosition, alongShot);

    Camera->SetTurn(alongShot);
    UpdateMoveObject(0);
    cameraData = UpdateCameraMove(0);
    PutVeilAroundVictim();
    lastShotUI->ShowHide(true, TimeAnim);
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
    SoundManager& sounds = *SoundManager::instance();
    sounds.StopAllAudio2D();
    sounds.PlayAudio2D(DUtil::GetPathEffByID(shot), 0, 1, -0.5f);
    sounds.PlayAudio2D(EffectID::fireburst);
}

void LastShotAction::HideUI() { lastShotUI->ShowHide(false, TimeAnim); }

void LastShotAction::Disable() {
    SetMyState(MyState::None);
    _prepareComplete = _complete = nullptr;
    if (Contain) Contain->SetActive(false);
    ShowBattleUi(true);
}

void LastShotAction::Reset() { ListExtensions::EnableAll(ListGODisableWhenReview); }

// ---- Frame by frame

void LastShotAction::OnLateFrame() {
    countMove += Time::UnscaledDelta();
    switch (MyStateVal) {
        case MyState::Move:
            return Fly();
        case MyState::EndPhase:
            return GoRoundTarget();
        case MyState::SmoothCameraOut:
            return GlideBack();
        case MyState::Complete:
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
    constexpr float kDarkens = 0.4f;  // seconds
    const float length = LastShotData->TotalTimeEndPhase;
    const bool isOver = (countEndPhase += Time::UnscaledDelta()) >= length;
    UpdateMoveObject(Progress());
    cameraData = UpdateCameraEndPhase(isOver ? 1 : countEndPhase / length);
    Darken(countEndPhase / kDarkens);
    if (_complete && (Progress() >= 1 || isOver)) {
        MoveObject->SetActive(false);
        std::exchange(_complete, nullptr)(TimeSmoothCamera + std::max(length - countEndPhase, 0.0f));
        SoundManager::instance()->PlayAudio2D(EffectID::hitXray);
    }
    if (isOver) SetMyState(MyState::SmoothCameraOut);
}

void LastShotAction::GlideBack() {
    Camera->SetNear(kNear);
    const float share = countMove / TimeSmoothCamera;
    const engine::Elsewhere::Seat view = engine::Elsewhere::Of(PlayerCamera->Object());
    Show(Between(cameraData, {view.eye, view.turn, view.fieldOfView}, share));
    Darken(1 - share);
    if (share >= 1) SetMyState(MyState::Complete);
}

}  // namespace Orvale
