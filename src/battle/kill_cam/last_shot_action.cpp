#include "battle/kill_cam/last_shot_action.h"

#include <algorithm>
#include <cmath>

#include "battle/gameplay.h"
#include "battle/kill_cam/last_shot_props.h"
#include "core/list_extensions.h"
#include "effects/health_bar.h"
#include "effects/sound_manager.h"
#include "effects/vibration_helper.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "engine/ui/canvas_group.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/hud/overlays/show_damage_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LastShotAction::BulletByGunID, GunID, JumpToEnd, Bullet)
DESCRIBE(LastShotAction, Contain, MoveObject, EndPhase, MuzzleEffect, Camera, ListBulletByGunID, lastShotUI,
         catalogue, TimeSmoothCamera, TimeScaleAfterHitFrom, TimeScaleAfterHitTo, DurationToUpdateTimeScale,
         TimeScaleForExplode, TimeAnim, MyStateVal)

namespace {

float Swing(int channel, float time) { return 2 * PerlinNoise(static_cast<float>(channel), time) - 1; }

Vec3 ShakeOffset(int firstChannel, float time, Vec3 amplitude, Vec3 frequency) {
    return amplitude * Vec3{Swing(firstChannel, time * frequency.x),
                            Swing(firstChannel + 1, time * frequency.y),
                            Swing(firstChannel + 2, time * frequency.z)};
}

// It stays at work, unseen.
void ShowBattleUi(bool isShown) {
    HealthBar::ShowCanvas(isShown);
    if (!GuiManager::IsInstanceValid()) return;
    GuiManager& host = *GuiManager::instance();
    host.UIRoot().GetOrAdd<CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
    if (host.showDamageController)
        host.showDamageController->Object().GetOrAdd<CanvasGroup>()->SetAlpha(isShown ? 1 : 0);
}

}  // namespace

void LastShotAction::OnSceneStart() { Camera->SetNear(0.01f); }

bool LastShotAction::CanTriggerLastShot(const PlayerController& player, Vec3 pointHit) {
    return instance() &&
           (!player.gun->Is(GunType::ShotGun) ||
            Distance(player.gun->OBFire().Position(), pointHit) <= instance()->catalogue->ShortRange);
}

const LastShotAction::BulletByGunID* LastShotAction::BulletOf(const GunController& gun) const {
    const auto entry = std::ranges::find(ListBulletByGunID, gun.gunID, &BulletByGunID::GunID);
    return entry == ListBulletByGunID.end() ? nullptr : &*entry;
}

// ---- The start

void LastShotAction::Init(engine::Camera& camera, GunController& gun, Vec3 pointHit, Vec3 pointPartHit,
                          Callback prepareComplete, Callback complete) {
    const BulletByGunID& own = *BulletOf(gun);
    PlayerCamera = camera;
    Begin = gun.OBFire().Position();
    if (gun.Is(GunType::Vulcan) && gun.CurrentGun && !gun.CurrentGun->Barrels().empty())
        Begin = ListExtensions::RandomElement(gun.CurrentGun->Barrels())->Position();
    TargetPosition = own.JumpToEnd ? pointPartHit : pointHit;
    _prepareComplete = std::move(prepareComplete);
    _complete = std::move(complete);

    SoundManager::instance()->MuteAllSound();
    ShowBattleUi(false);
    ChooseType(gun);
    SetUpRig();
    for (const BulletByGunID& entry : ListBulletByGunID)
        if (entry.Bullet) entry.Bullet->SetActive(entry.Bullet == own.Bullet);
    if (const auto bullet = own.Bullet ? own.Bullet->Get<LastShotBullet>() : nullptr) bullet->Init(gun);
    PlayGunShootSFX(gun);
    lastShotUI->ShowHide(true, TimeAnim);
    if (VibrationHelper::instance()) VibrationHelper::instance()->PlayVibrationShort();

    MyStateVal = MyState::Move;
    countMove = own.JumpToEnd ? record->TotalTimeMove : 0;
    if (!own.JumpToEnd) SoundManager::instance()->PlayAudio2D(EffectID::bulletFly, 0.5f);
    Fly();
}

void LastShotAction::ChooseType(const GunController& gun) {
    using enum Orvale::LastShotType;
    const bool isShort = Distance(Begin, TargetPosition) < catalogue->ShortRange || gun.Is(GunType::ShotGun);
    const bool isLast = Gameplay::instance()->currentZombieDestroyed == Gameplay::instance()->totalZombie;
    if (gun.Is(GunType::Vulcan))
        LastShotType = isLast ? VulcanLastZombie : isShort ? VulcanShortRange : VulcanNormal;
    else
        LastShotType =
            isLast ? (isShort ? ShortRangeLastZombie : NormalLastZombie) : (isShort ? ShortRange : Normal);
}

void LastShotAction::SetUpRig() {
    if (record) {
        record->SplineCameraPositionEndPhase->Object().DestroyNow();
        record->Object().DestroyNow();
    }
    const Rotation alongShot = Rotation::Look(TargetPosition - Begin);
    Contain->SetActive(true);
    MoveObject->SetActive(true);
    MoveObject->SetPlace(Begin, alongShot);
    EndPhase->SetPlace(TargetPosition, alongShot);
    record = ListExtensions::RandomElement(catalogue->GetLastShotDataConfigByType(LastShotType).Prefabs)
                 ->Clone(MoveObject.Get())
                 ->Get<LastShotData>();
    record->SplineCameraPositionEndPhase->Object().SetParent(EndPhase.Get(), SceneObject::Keep::Local);
    cameraData.rotation = alongShot;

    MuzzleEffect->SetPlace(Begin, alongShot);
    for (const auto& flash : MuzzleEffect->GetAllBelow<ParticleSystem>()) {
        flash->SetSpeed(record->MuzzleEffectSpeed);
        flash->SetInRealTime(true);
        flash->Clear();
        flash->Play();
    }
}

void LastShotAction::PlayGunShootSFX(const GunController& gun) const {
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
    MyStateVal = MyState::None;
    _prepareComplete = _complete = nullptr;
    if (Contain) Contain->SetActive(false);
    ShowBattleUi(true);
}

// ---- Frame by frame

void LastShotAction::OnLateFrame() {
    countMove += Time::UnscaledDelta();
    switch (MyStateVal) {
        case MyState::None:
            return;
        case MyState::Move:
            return Fly();
        case MyState::EndPhase:
            return GoRoundTarget();
        case MyState::SmoothCameraOut:
            return GlideBack();
        case MyState::Complete:
            MyStateVal = MyState::None;
    }
}

float LastShotAction::Progress() const {
    return record->TotalTimeMove > 0 ? record->ProgressAt(countMove) : 1;
}

void LastShotAction::Fly() {
    UpdateMoveObject(Progress());
    Show(UpdateCameraMove(Progress()));
    if (Progress() < record->NormalTimeEndPhase) return;
    MyStateVal = MyState::EndPhase;
    countEndPhase = 0;
    std::exchange(_prepareComplete, nullptr)(record->FlightInEndPhase());
}

// An end phase that is over before the flight still brings the bullet home.
void LastShotAction::GoRoundTarget() {
    countEndPhase += Time::UnscaledDelta();
    const bool isOver = countEndPhase >= record->TotalTimeEndPhase;
    UpdateMoveObject(Progress());
    Show(UpdateCameraEndPhase(isOver ? 1 : countEndPhase / record->TotalTimeEndPhase));
    if (_complete && (Progress() >= 1 || isOver)) Arrive();
    if (!isOver) return;
    MyStateVal = MyState::SmoothCameraOut;
    countMove = 0;
}

void LastShotAction::Arrive() {
    MoveObject->SetActive(false);
    std::exchange(_complete,
                  nullptr)(TimeSmoothCamera + std::max(record->TotalTimeEndPhase - countEndPhase, 0.0f));
    SoundManager::instance()->PlayAudio2D(EffectID::hitXray);
}

void LastShotAction::GlideBack() {
    const float share = Clamp01(countMove / TimeSmoothCamera);
    Camera->Object().SetPlace(Lerp(cameraData.position, PlayerCamera->Position(), share),
                              Lerp(cameraData.rotation, PlayerCamera->Turn(), share));
    Camera->SetFieldOfView(Lerp(cameraData.fov, PlayerCamera->FieldOfView(), share));
    if (share >= 1) MyStateVal = MyState::Complete;
}

// ---- Where bullet and camera are

void LastShotAction::UpdateMoveObject(float progress) {
    MoveObject->SetPosition(Lerp(Begin, TargetPosition, record->GetBulletPositionByNormalize(progress)));
}

LastShotAction::CameraData LastShotAction::UpdateCameraMove(float progress) const {
    const LastShotData& film = *record;
    const float time = film.TotalTimeMove * progress;
    Vec3 position = film.GetCameraPositionByNormalize(progress), lookAt = MoveObject->Position();
    if (film.DistanceOverride)
        position = lookAt + (position - lookAt).Normalized() * film.DistanceOverrideModifier.At(progress);
    else
        lookAt = film.GetCameraLookAtByNormalize(progress);
    if (film.CameraShake)
        position += Rotation::Look(cameraData.rotation.Forward()) *
                    ShakeOffset(1, time, film.BeforeLookAtShakePositionAmplitude,
                                film.BeforeLookAtShakePositionFrequency) *
                    film.BeforeLookAtShakePositionModifier.At(progress);

    const float fov =
        film.DollyZoom
            ? 2 * std::atan2(film.ZoomWidth.At(progress), 2 * Distance(position, lookAt)) * kDegrees
            : film.CameraFieldOfView.At(progress);
    Rotation turn =
        Rotation::Look(lookAt - position) * Rotation::Euler(film.GetAdditionalRotateByNormalize(progress));
    if (film.CameraSpin) {
        const float angle = film.SpinAngleModifier.At(progress) +
                            film.SpinShakeAmplitude * Swing(4, time * film.SpinShakeFrequency);
        position +=
            Rotation::AngleAxis(angle, turn.Forward()) * turn.Right() * film.SpinOffsetModifier.At(progress);
    }
    if (film.CameraShake) {
        position += Rotation::Look(turn.Forward()) *
                    ShakeOffset(5, time, film.AfterLookAtShakePositionAmplitude,
                                film.AfterLookAtShakePositionFrequency) *
                    film.AfterLookAtShakePositionModifier.At(progress);
        const float nod = film.ShakeYawAndPitchAmplitude.At(progress),
                    pace = film.ShakeYawAndPitchFrequency.At(progress);
        turn = turn * Rotation::Euler(ShakeOffset(8, Time::UnscaledNow(),
                                                  {nod, nod, film.ShakeRollAmplitude.At(progress)},
                                                  {pace, pace, film.ShakeRollFrequency.At(progress)}));
    }
    return {position, turn, fov};
}

LastShotAction::CameraData LastShotAction::UpdateCameraEndPhase(float normalizedEndPhase) const {
    const Vec3 position = record->GetCameraPositionEndPhaseByNormalize(normalizedEndPhase);
    return {position, Rotation::Look(TargetPosition - position),
            record->CameraFieldOfViewEndPhase.At(normalizedEndPhase)};
}

void LastShotAction::Show(const CameraData& pose) {
    cameraData = pose;
    Camera->Object().SetPlace(pose.position, pose.rotation);
    Camera->SetFieldOfView(pose.fov);
}

}  // namespace Orvale
