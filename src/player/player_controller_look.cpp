#include <cmath>
#include <numeric>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "battle/slowmotion_controller.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_gun_transform.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "debug/bot/player_auto_play.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/tree_tools.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_anim_event.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"
#include "guns/parts/custom_iron_sight.h"
#include "loading/device_info.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "tutorial/d_tutorial_manager.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr float kTurnSpeed = 17.5f;  // share of the way left, a second
constexpr float kSightsSeconds = 0.1f;
constexpr float kStraightUp = 89;  // beyond it he would look backwards, upside down

// Frames of any length count alike for the gun, which is told of the hand's way by the sixtieth of a second.
constexpr float kSixtieth = 1.0f / 60;  // seconds

struct HandsWay {
    Vec2 moved;
    float seconds = 0;
};
PerRun<HandsWay> handsWay;

void WidenSpread(GunController& gun, Vec2 moved) {
    handsWay->moved += moved;
    handsWay->seconds += Time::UnscaledDelta();
    if (handsWay->seconds < 0.75f * kSixtieth) return;
    const auto [way, seconds] = std::exchange(*handsWay, {});
    if (const float length = way.Length() * kSixtieth / seconds; length > 10)
        gun.DescreaseAccuracyMoving(length * 5);
}

bool HasFreePitch() { return DSystem::instance()->curSceneID == SceneID::RailRoad; }

}  // namespace

// ---- Limits

float PlayerController::ClampRotate(float angle) const {
    if (maximumX - minimumX >= 360) return angle;
    // Seen from the middle of the range, so that neither a range nor a drag through 0 is a special case.
    const float middle = (minimumX + maximumX) / 2, aside = DeltaAngle(middle, angle);
    if (std::abs(aside) <= maximumX - middle) return angle;
    return aside < 0 ? minimumX : maximumX;
}

void PlayerController::LockRotationAutoMode() {
    const Vec3 angles = Object().Angles();
    float pitch = DeltaAngle(0, angles.x);
    if (!HasFreePitch()) pitch = std::clamp(pitch, minimumY, maximumY);
    Object().SetAngles({pitch, ClampRotate(angles.y), 0});
}

bool PlayerController::IsViewHeld() const {
    return pow || LockRotation || AlreadyDead() || IsActiveSkillExplosiveTouch() ||
           CutSceneManager::isPlayingCutScene() || DTutorialManager::IsStopCameraInTutorial();
}

bool PlayerController::IgnoresDrag() const {
    return IsViewHeld() || LockMoveCam || ViewFlight::IsAway() ||
           DSystem::instance()->autoPlay().isAutoPlayBattle() || Gameplay::instance()->isLoadingEndlessWave;
}

// ---- Drags

void PlayerController::NewUpdateCamera(Vec2 touchDeltaPosition, int) {
    if (!IgnoresDrag()) TurnByHand(touchDeltaPosition, isAds ? gun->ZoomInAccuracyIncrease : 1);
}

// The next picture shows the whole turn. One that is still under way, as by a button, goes on beside it.
void PlayerController::TurnWithMouse(Vec2 moved) {
    if (IgnoresDrag()) return;
    const auto height = [](float view) { return std::tan(view / 2 / kDegreesPerRadian); };
    const float zoom = height(mainCamera->FieldOfView()) / height(gun->CameraController->DefaultCameraFov());
    const Vec2 turned = TurnByHand(moved, zoom);
    SetTurn(Rotation::Euler(0, turned.x, 0) * Turn() * Rotation::Euler(-turned.y, 0, 0));
}

Vec2 PlayerController::TurnByHand(Vec2 moved, float slowing) {
    WidenSpread(*gun, moved);
    return TurnBy(moved * (DSystem::instance()->userData->sensitivity * dragFactor * 0.2f * slowing));
}

void PlayerController::UpdateCamera(Vec2 touchDeltaPosition, SmoothType smType) {
    if (IgnoresDrag()) return;
    const bool isFast = DeviceInfo::instance()->performanceLevel == DeviceInfo::PerformanceLevel::High;
    const float gain = DSystem::instance()->userData->sensitivity * dragFactor * (isFast ? 0.18f : 0.2f);
    const float power = smType == SmoothType::SMOOTH_TYPE_2   ? 1
                        : smType == SmoothType::SMOOTH_TYPE_3 ? 0.75f
                                                              : 0;
    const auto respond = [&](float drag) { return gain * drag * std::pow(std::abs(drag / blX0), power); };
    TurnBy({respond(touchDeltaPosition.x), respond(touchDeltaPosition.y)});
    if (const float length = touchDeltaPosition.Length(); length > 2)
        gun->DescreaseAccuracyMoving(length * 5);
}

Vec2 PlayerController::GetAvarageDeltaPos(const std::vector<Vec2>& listIn) {
    return std::accumulate(listIn.begin(), listIn.end(), Vec2{});
}

// Gives how far it went that way. When he stood beyond a limit, which may have moved, the way back isn't
// counted.
Vec2 PlayerController::TurnBy(Vec2 degrees) {
    const Vec3 angles = destinationRot.EulerAngles();
    // Seen from the middle of the range, so that no flick comes out at its other end.
    const float middle = (minimumX + maximumX) / 2, reach = maximumX - middle;
    const Vec2 before{DeltaAngle(middle, angles.y), -DeltaAngle(0, angles.x)};
    Vec2 after = before + degrees;
    if (reach < 180) after.x = std::clamp(after.x, -reach, reach);
    after.y = HasFreePitch() ? std::clamp(after.y, -kStraightUp, kStraightUp)
                             : std::clamp(after.y, minimumY, maximumY);
    rotationX = middle + after.x, rotationY = after.y;
    destinationRot = Rotation::Euler(-rotationY, rotationX, 0);
    const auto part = [](float turned, float wish) {
        return std::clamp(turned, std::min(wish, 0.0f), std::max(wish, 0.0f));
    };
    return {part(after.x - before.x, degrees.x), part(after.y - before.y, degrees.y)};
}

void PlayerController::SetPlayerRotation(const Rotation& newRot) {
    destinationRot = destinationRot_Idle = newRot;
    isUnstable = false;
    unstableState = UnstableState::Long;
}

void PlayerController::UpdateCameraUnstable() {
    const DSystem& system = *DSystem::instance();
    if (system.missiontype() == MissionType::AR || !gun->Is(GUNID::Sniper_AWM) ||
        system.gameCurState != GameState::GAME_STATE_ACTION_PHRASE || unstableState != UnstableState::None)
        return;
    unstableState = UnstableState::Long;
    isUnstable = false;
    destinationRot_Idle = Turn();
}

// ---- Turning

void PlayerController::StartRotate() {
    rotating.Stop();
    if (IsMain()) rotating = StartRoutine(AlwaysRotateObject());
}

Routine<> PlayerController::AlwaysRotateObject() {
    for (; canBeRotated; co_await NextFrame()) {
        PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
        if (IsViewHeld() || (bot.isAutoPlayBattle() && !bot.use_swicht_dir) ||
            (isUnstable && gun->Is(GUNID::Sniper_AWM)))
            continue;
        // As quick in slow motion as at any other time.
        const auto& slowMotion = SlowmotionController::Instance();
        const float slowing = slowMotion ? slowMotion->GetCurrentSlowingValue() : 1;
        SetTurn(Lerp(Turn(), destinationRot, Clamp01(Time::Delta() * kTurnSpeed / slowing)));
        if (Angle(Turn(), destinationRot) < 1) bot.use_swicht_dir = false;
    }
}

void PlayerController::UpdateRotVelocity() {
    const Vec3 angles = Object().Angles();
    const Vec2 turned{DeltaAngle(angles.y, lastPlayerEuler.y), DeltaAngle(angles.x, lastPlayerEuler.x)};
    const float seconds = Time::UnscaledDelta();  // none while another window has the mouse
    CurrentRotVelocity = seconds > 0 ? turned * (kSixtieth / seconds) : Vec2();
    lastPlayerEuler = angles;
}

void PlayerController::UpdateRotVelocityDirection() {
    using enum PlayerRotVelocityDirection;
    const Vec2 way = CurrentRotVelocity;

    auto direction =
        std::abs(way.x) >= std::abs(way.y) ? (way.x > 0 ? Left : Right) : (way.y > 0 ? Up : Down);
    if (way.SquaredLength() <= NoneDirectionThreshold) direction = None;
    const auto before = std::exchange(CurrentRotVelocityDirection, direction);
    if (before != direction) OnRotVelocityDirectionChanged(before, direction);
}

// ---- The sights

void PlayerController::ActiveADS(bool active) {
    constexpr float kFlashInSights = 0.33f;  // it burns just below what he aims at
    for (const auto& anim : {gun->gunAnim, gun->gunAnimL})
        if (anim) anim->SetFlashSize(active ? kFlashInSights : 1);
    const auto folding = gun->gunModelChild ? gun->gunModelChild->GetBelow<CustomIronSight>() : nullptr;
    const auto stock = gun->gunModelChild ? engine::FindNearestBelow(*gun->gunModelChild, "Stock") : nullptr;
    if (!active) {
        if (stock) stock->SetActive(true);
        if (folding) folding->DeactiveIronSight();
        gun->ResetHandPositionTween(kSightsSeconds);
        gun->TweenFieldOfView(gun->CameraController->DefaultCameraFov());
        GunBuffs::SetInterval(*gun, "Sights", 1);
        return;
    }
    isTriggerAdsBtn = true;
    const GunTransformRecord* const sights = gunADS;
    if (!sights || sights->ADSFov == 0) return;
    const bool hasOwn = sights->gunId != 0;  // else they are those of all other guns

    Vec3 position = gun->gunRecord->hlocalPosition, angles = gun->gunRecord->hlocalRotation.EulerAngles();
    if (hasOwn || (position == Vec3() && angles == Vec3())) {
        position = {sights->adsPositionX, sights->adsPositionY, sights->adsPositionZ};
        angles = {sights->adsRotationX, sights->adsRotationY, sights->adsRotationZ};
    }
    SoundManager::instance()->PlayAudio2D(EffectID{sights->IDSfxActiveADS});
    if (folding) folding->ActiveIronSight();
    if (stock) stock->SetActive(false);  // it would hide what he aims at
    gun->MoveHandPosition(position, angles, kSightsSeconds);
    GunBuffs::SetInterval(*gun, "Sights", 2 - gun->ZoomInAccuracyIncrease);
    gun->TweenFieldOfView(static_cast<float>(sights->ADSFov));
}

void PlayerController::ResetGunHolder() {
    ActiveADS(false);
    isTriggerAdsBtn = true;
    isAds = false;
}

}  // namespace Orvale
