// Moves the bullet and the camera of a kill-cam as its film (LastShotData) describes.

#include <algorithm>
#include <cmath>

#include "battle/kill_cam/last_shot_action.h"
#include "battle/kill_cam/last_shot_data.h"
#include "engine/core/ease.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

namespace {

// The first noise channel of each movement. ShakeOffset uses three channels from there on. No two movements
// share a channel, or they would look alike.
constexpr int kShakeBeforeLookAt = 1, kSpinShake = 4, kShakeAfterLookAt = 5, kShakeTurn = 8;

// Noise from about -1 to 1.
float Swing(int channel, float time) {
    return 2 * engine::PerlinNoise(static_cast<float>(channel), time) - 1;
}

Vec3 ShakeOffset(int firstChannel, float time, Vec3 amplitude, Vec3 frequency) {
    return amplitude * Vec3{Swing(firstChannel, time * frequency.x),
                            Swing(firstChannel + 1, time * frequency.y),
                            Swing(firstChannel + 2, time * frequency.z)};
}

Vec3 ShakeBeforeLookAt(const LastShotData& film, float progress) {
    return ShakeOffset(kShakeBeforeLookAt, film.TotalTimeMove * progress,
                       film.BeforeLookAtShakePositionAmplitude, film.BeforeLookAtShakePositionFrequency) *
           film.BeforeLookAtShakePositionModifier.At(progress);
}

Vec3 ShakeAfterLookAt(const LastShotData& film, float progress) {
    return ShakeOffset(kShakeAfterLookAt, film.TotalTimeMove * progress,
                       film.AfterLookAtShakePositionAmplitude, film.AfterLookAtShakePositionFrequency) *
           film.AfterLookAtShakePositionModifier.At(progress);
}

Rotation ShakeTurn(const LastShotData& film, float progress) {
    const float reach = film.ShakeYawAndPitchAmplitude.At(progress);
    const float pace = film.ShakeYawAndPitchFrequency.At(progress);
    return Rotation::Euler(ShakeOffset(kShakeTurn, engine::Time::UnscaledNow(),
                                       {reach, reach, film.ShakeRollAmplitude.At(progress)},
                                       {pace, pace, film.ShakeRollFrequency.At(progress)}));
}

// Moves the camera on a circle around its line of sight.
Vec3 SpinOffset(const LastShotData& film, float progress, const Rotation& camera) {
    const float angle =
        film.SpinAngleModifier.At(progress) +
        film.SpinShakeAmplitude * Swing(kSpinShake, film.TotalTimeMove * progress * film.SpinShakeFrequency);
    return Rotation::AngleAxis(angle, camera.Forward()) * camera.Right() *
           film.SpinOffsetModifier.At(progress);
}

}  // namespace

void LastShotAction::UpdateMoveObject(float progress) {
    MoveObject->SetPosition(
        Lerp(Begin->Position(), TargetPosition, LastShotData->GetBulletPositionByNormalize(progress)));
}

LastShotAction::CameraData LastShotAction::UpdateCameraMove(float progress) {
    const Orvale::LastShotData& record = *LastShotData;
    Vec3 position = record.GetCameraPositionByNormalize(progress);
    Vec3 lookAt = MoveObject->Position();
    if (record.DistanceOverride)
        position = lookAt + (position - lookAt).Normalized() * record.DistanceOverrideModifier.At(progress);
    else
        lookAt = record.GetCameraLookAtByNormalize(progress);
    // The shake is relative to the direction in which the camera looked in the last frame.
    if (record.CameraShake)
        position += Rotation::Look(Camera->Object().Forward()) * ShakeBeforeLookAt(record, progress);

    float fov = record.GetCameraFieldOfViewByNormalize(progress);
    // `ZoomWidth` metres fill the picture at the distance of the point at which the camera looks.
    if (record.DollyZoom)
        fov = 2 * std::atan2(record.ZoomWidth.At(progress), 2 * Distance(position, lookAt)) *
              engine::kDegreesPerRadian;
    Rotation turn =
        Rotation::Look(lookAt - position) * Rotation::Euler(record.GetAdditionalRotateByNormalize(progress));
    if (record.CameraSpin) position += SpinOffset(record, progress, turn);
    if (record.CameraShake) {
        position += Rotation::Look(turn.Forward()) * ShakeAfterLookAt(record, progress);
        turn = turn * ShakeTurn(record, progress);
    }
    CutAway(position);
    return Show({position, turn, fov});
}

// While the bullet flies the last part of its way, the camera glides from the bullet to its path round the
// target.
LastShotAction::CameraData LastShotAction::UpdateCameraEndPhase(float normalizedEndPhase) {
    const Vec3 position = LastShotData->GetCameraPositionEndPhaseByNormalize(normalizedEndPhase);
    CameraData pose{position, Rotation::Look(TargetPosition - position),
                    LastShotData->GetCameraFieldOfViewEndPhaseByNormalize(normalizedEndPhase)};
    if (Progress() < 1) {
        // UpdateCameraMove also moves the camera, but the call of Show below moves it again.
        const float flightLeft = (1 - Progress()) / (1 - LastShotData->NormalTimeEndPhase);
        pose = Between(pose, UpdateCameraMove(Progress()), Eased(engine::Ease::InOutSine, flightLeft));
    }
    CutAway(pose.position);
    return Show(pose);
}

LastShotAction::CameraData LastShotAction::Between(const CameraData& from, const CameraData& to,
                                                   float share) {
    return {Lerp(from.position, to.position, share), Lerp(from.rotation, to.rotation, engine::Clamp01(share)),
            engine::Lerp(from.fov, to.fov, share)};
}

// When a wall, a tree or another enemy stands between the victim and a camera that is near him, the camera
// doesn't draw that thing: it leaves out everything that is clearly nearer to it than the victim.
void LastShotAction::CutAway(Vec3 camera) {
    constexpr float kNearVictim = 6, kRoomAroundVictim = 1, kThick = 0.15f;  // metres
    constexpr engine::LayerMask kHides =
        DDefine::WallLayerMask | GlobalLayersMask::StaticObjectMask | GlobalLayersMask::DynamicObjectMask |
        GlobalLayersMask::ZombieMask |
        ~engine::Physics::kCastLayers;  // trees, which casts leave out by default
    const Vec3 toCamera = camera - TargetPosition;
    const auto isOther = [this](const engine::RaycastHit& hit) {
        return hit.collider->Object().GetAbove<ZombieBase>() != zombieBase;
    };
    const float distance = toCamera.Length();
    const bool isHidden =
        distance < kNearVictim &&
        std::ranges::any_of(
            engine::Physics::SphereCastAll(TargetPosition, kThick, toCamera, distance, kHides), isOther);
    Camera->SetNear(isHidden ? std::max(kNear, distance - kRoomAroundVictim) : kNear);
}

LastShotAction::CameraData LastShotAction::Show(const CameraData& pose) {
    Camera->Object().SetPlace(pose.position, pose.rotation);
    for (const auto& camera : {Camera, BulletCamera}) camera->SetFieldOfView(pose.fov);
    return pose;
}

// While the film shows the victim's bones, everything around him is dark. Otherwise the player would have to
// look for the bones among cars and crates.
void LastShotAction::PutVeilAroundVictim() {
    constexpr float kRoom = 0.2f;   // metres around the victim that stay light
    constexpr float kFades = 0.9f;  // metres from there to full darkness
    const Vec3 head = zombieBase->HeadPosition(), feet = zombieBase->Position();
    const float reach = Distance(head, feet) / 2 + kRoom;
    veil = {(head + feet) / 2, reach, reach + kFades};
    Darken(0);
}

void LastShotAction::Darken(float share) {
    constexpr float kDark = 0.92f;  // 1 is black
    veil.amount = kDark * engine::Clamp01(share);
    for (const auto& camera : {Camera, BulletCamera}) camera->SetVeil(veil);
}

}  // namespace Orvale
