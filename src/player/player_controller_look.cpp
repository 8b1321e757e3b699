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

// In each frame, the view turns towards `destinationRot` by a share of the remaining angle: the frame's
// length in seconds times kTurnSpeed.
constexpr float kTurnSpeed = 17.5f;
constexpr float kSightsSeconds = 0.1f;  // the time in which the gun moves before his eye, or back
constexpr float kStraightUp = 89;       // degrees; beyond this he would look backwards, upside down

// Fast drags make the gun less accurate. The gun expects the length of a drag in a sixtieth of a second, so
// the drags of shorter frames are added up first. Then the gun spreads equally at every frame rate.
constexpr float kSixtieth = 1.0f / 60;  // seconds

struct RecentDrag {
    Vec2 moved;
    float seconds = 0;
};
PerRun<RecentDrag> recentDrag;

void WidenSpread(GunController& gun, Vec2 moved) {
    constexpr float kSlowDrag = 10;  // pixels in a sixtieth of a second; up to here the gun stays accurate
    recentDrag->moved += moved;
    recentDrag->seconds += Time::UnscaledDelta();
    // At 60 frames a second, some frames are a little shorter than a sixtieth. They are complete, too.
    if (recentDrag->seconds < 0.75f * kSixtieth) return;
    const auto [sum, seconds] = std::exchange(*recentDrag, {});
    const float length = sum.Length() * kSixtieth / seconds;
    // The spread is a percentage. It grows by 5 for each pixel, up to the gun's limit.
    if (length > kSlowDrag) gun.DescreaseAccuracyMoving(length * 5);
}

// In this place the player may look straight up and down.
bool HasFreePitch() { return DSystem::instance()->curSceneID == SceneID::RailRoad; }

}  // namespace

// ---- Limits

float PlayerController::ClampRotate(float angle) const {
    if (maximumX - minimumX >= 360) return angle;
    // Angles are compared with the middle of the range. So it does not matter if the range goes through 0
    // degrees.
    const float middle = (minimumX + maximumX) / 2, aside = DeltaAngle(middle, angle);
    if (std::abs(aside) <= maximumX - middle) return angle;
    return aside < 0 ? minimumX : maximumX;
}

// Brings the view back within the player's limits. The bot calls this after it has turned his object.
void PlayerController::LockRotationAutoMode() {
    const Vec3 angles = Object().Angles();
    // This pitch is positive downwards, while the limits count upwards. This makes no difference as long as
    // he can look equally far up and down, as in all places of the game.
    float pitch = DeltaAngle(0, angles.x);
    if (!HasFreePitch()) pitch = std::clamp(pitch, minimumY, maximumY);
    Object().SetAngles({pitch, ClampRotate(angles.y), 0});
}

// Whether the view stands still: neither drags nor `destinationRot` turn it. In a rage (`pow`) the game
// itself turns the view from one enemy to the next.
bool PlayerController::IsViewHeld() const {
    return pow || LockRotation || AlreadyDead() || IsActiveSkillExplosiveTouch() ||
           CutSceneManager::isPlayingCutScene() || DTutorialManager::IsStopCameraInTutorial();
}

// Whether drags of a finger or the mouse have no effect. The view may still turn to `destinationRot`.
bool PlayerController::IgnoresDrag() const {
    return IsViewHeld() || LockMoveCam || ViewFlight::IsAway() ||
           DSystem::instance()->autoPlay().isAutoPlayBattle() || Gameplay::instance()->isLoadingEndlessWave;
}

// ---- Drags

// Turns the view by the drag of a finger, in pixels. Behind the sights the view turns more slowly:
// `ZoomInAccuracyIncrease` is a factor of 0.75, by which the gun also spreads less there.
void PlayerController::NewUpdateCamera(Vec2 touchDeltaPosition, int /*smType*/) {
    if (!IgnoresDrag()) TurnByHand(touchDeltaPosition, isAds ? gun->ZoomInAccuracyIncrease : 1);
}

// Unlike a finger, the mouse turns the view at once, without smoothing. If the view is still turning to
// `destinationRot`, for example after a click on the turn-round button, that turn goes on as well.
void PlayerController::TurnWithMouse(Vec2 moved) {
    if (IgnoresDrag()) return;
    // When the camera is zoomed in, the same movement of the mouse turns the view less.
    const auto heightOfView = [](float fieldOfView) { return std::tan(fieldOfView / 2 / kDegreesPerRadian); };
    const float zoom =
        heightOfView(mainCamera->FieldOfView()) / heightOfView(gun->CameraController->DefaultCameraFov());
    const Vec2 turned = TurnByHand(moved, zoom);
    // The yaw turns round the world's vertical axis, and the pitch round the player's own axis.
    SetTurn(Rotation::Euler(0, turned.x, 0) * Turn() * Rotation::Euler(-turned.y, 0, 0));
}

// `slowing` is a factor: with 0.5 the view turns half as far. Usually a drag turns it by 0.2 degrees a pixel.
Vec2 PlayerController::TurnByHand(Vec2 moved, float slowing) {
    WidenSpread(*gun, moved);
    return TurnBy(moved * (DSystem::instance()->userData->sensitivity * dragFactor * 0.2f * slowing));
}

// The older way to turn the view. Nothing calls this function; NewUpdateCamera has taken its place.
void PlayerController::UpdateCamera(Vec2 touchDeltaPosition, SmoothType smType) {
    if (IgnoresDrag()) return;
    // `gain` is in degrees a pixel. On fast devices the same drag turns the view a tenth less.
    const bool isFast = DeviceInfo::instance()->performanceLevel == DeviceInfo::PerformanceLevel::High;
    const float gain = DSystem::instance()->userData->sensitivity * dragFactor * (isFast ? 0.18f : 0.2f);
    // With a power of 0 the view turns in proportion to the drag, with 1 in proportion to its square. A drag
    // of `blX0` pixels turns it equally far with every power.
    const float power = smType == SmoothType::SMOOTH_TYPE_2   ? 1
                        : smType == SmoothType::SMOOTH_TYPE_3 ? 0.75f
                                                              : 0;
    const auto respond = [&](float drag) { return gain * drag * std::pow(std::abs(drag / blX0), power); };
    TurnBy({respond(touchDeltaPosition.x), respond(touchDeltaPosition.y)});
    // Unlike WidenSpread, this counts the drag of each frame by itself, and from 2 pixels on.
    if (const float length = touchDeltaPosition.Length(); length > 2)
        gun->DescreaseAccuracyMoving(length * 5);
}

// Returns the sum of the drags, not their average.
Vec2 PlayerController::GetAvarageDeltaPos(const std::vector<Vec2>& listIn) {
    return std::accumulate(listIn.begin(), listIn.end(), Vec2{});
}

// Turns `destinationRot` to the right and up, as far as the player's limits allow. Returns the part of
// `degrees` by which the view has turned.
//
// If the limits have changed so that he looks beyond them, the view is also brought back within them. The
// returned value does not contain this correction.
Vec2 PlayerController::TurnBy(Vec2 degrees) {
    const Vec3 angles = destinationRot.EulerAngles();
    // The yaw is measured from the middle of the range. Otherwise a fast drag beyond one end could come out
    // at the other.
    const float middle = (minimumX + maximumX) / 2, reach = maximumX - middle;
    const Vec2 before{DeltaAngle(middle, angles.y), -DeltaAngle(0, angles.x)};
    Vec2 after = before + degrees;
    if (reach < 180) after.x = std::clamp(after.x, -reach, reach);
    after.y = HasFreePitch() ? std::clamp(after.y, -kStraightUp, kStraightUp)
                             : std::clamp(after.y, minimumY, maximumY);
    rotationX = middle + after.x;
    rotationY = after.y;
    destinationRot = Rotation::Euler(-rotationY, rotationX, 0);
    // Leaves the correction out: the result lies between 0 and the wish.
    const auto upToWish = [](float turned, float wish) {
        return std::clamp(turned, std::min(wish, 0.0f), std::max(wish, 0.0f));
    };
    return {upToWish(after.x - before.x, degrees.x), upToWish(after.y - before.y, degrees.y)};
}

// Lets the view turn to `newRot`. The other fields have no effect on the game: see UpdateCameraUnstable.
void PlayerController::SetPlayerRotation(const Rotation& newRot) {
    destinationRot = destinationRot_Idle = newRot;
    isUnstable = false;
    unstableState = UnstableState::Long;
}

// This function has no effect on the game: nothing calls it, and nothing sets `isUnstable` to true.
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

// Turns the player's object towards `destinationRot` in each frame, until UnLoad ends the battle.
Routine<> PlayerController::AlwaysRotateObject() {
    for (; canBeRotated; co_await NextFrame()) {
        // The bot turns the object itself, so this routine rests while it plays. Nothing sets
        // `use_swicht_dir`, with which the bot could leave a turn to this routine.
        PlayerAutoPlay& bot = DSystem::instance()->autoPlay();
        if (IsViewHeld() || (bot.isAutoPlayBattle() && !bot.use_swicht_dir) ||
            (isUnstable && gun->Is(GUNID::Sniper_AWM)))
            continue;
        // In slow motion, game time passes slowly. The division lets the view turn as quickly as at other
        // times.
        const auto& slowMotion = SlowmotionController::Instance();
        const float slowing = slowMotion ? slowMotion->GetCurrentSlowingValue() : 1;
        SetTurn(Lerp(Turn(), destinationRot, Clamp01(Time::Delta() * kTurnSpeed / slowing)));
        if (Angle(Turn(), destinationRot) < 1) bot.use_swicht_dir = false;
    }
}

// Measures how fast the view turns, so that the gun can lag behind.
void PlayerController::UpdateRotVelocity() {
    const Vec3 angles = Object().Angles();
    // DeltaAngle goes from the present angle back to the last one, so turns to the left and up are positive.
    const Vec2 turned{DeltaAngle(angles.y, lastPlayerEuler.y), DeltaAngle(angles.x, lastPlayerEuler.x)};
    const float seconds = Time::UnscaledDelta();  // can be 0: tests run frames in which no time passes
    CurrentRotVelocity = seconds > 0 ? turned * (kSixtieth / seconds) : Vec2();
    lastPlayerEuler = angles;
}

void PlayerController::UpdateRotVelocityDirection() {
    using enum PlayerRotVelocityDirection;
    const Vec2 velocity = CurrentRotVelocity;
    const bool isSideways = std::abs(velocity.x) >= std::abs(velocity.y);
    auto direction = velocity.y > 0 ? Up : Down;
    if (isSideways) direction = velocity.x > 0 ? Left : Right;
    if (velocity.SquaredLength() <= NoneDirectionThreshold) direction = None;  // the threshold is a square
    const auto before = std::exchange(CurrentRotVelocityDirection, direction);
    if (before != direction) OnRotVelocityDirectionChanged(before, direction);
}

// ---- The sights

// Begins or ends aiming down the sights (ADS): moves the gun before the player's eye, and zooms.
void PlayerController::ActiveADS(bool active) {
    constexpr float kFlashInSights = 0.33f;  // smaller, as the muzzle flash is just below what he aims at
    for (const auto& anim : {gun->gunAnim, gun->gunAnimL})
        if (anim) anim->SetFlashSize(active ? kFlashInSights : 1);
    const auto foldingSight = gun->gunModelChild ? gun->gunModelChild->GetBelow<CustomIronSight>() : nullptr;
    const auto stock = gun->gunModelChild ? engine::FindNearestBelow(*gun->gunModelChild, "Stock") : nullptr;
    if (!active) {
        if (stock) stock->SetActive(true);
        if (foldingSight) foldingSight->DeactiveIronSight();
        gun->ResetHandPositionTween(kSightsSeconds);
        gun->TweenFieldOfView(gun->CameraController->DefaultCameraFov());
        GunBuffs::SetInterval(*gun, "Sights", 1);  // ends the change of the fire rate
        return;
    }
    isTriggerAdsBtn = true;  // nothing reads this
    const GunTransformRecord* const sights = gunADS;
    if (!sights || sights->ADSFov == 0) return;
    const bool hasOwnSights = sights->gunId != 0;  // guns without a record of their own use that of gun 0

    // `hlocalPosition` is where the hands usually hold the gun. A gun without sights of its own stays there,
    // unless the table has no such place (0).
    Vec3 position = gun->gunRecord->hlocalPosition, angles = gun->gunRecord->hlocalRotation.EulerAngles();
    if (hasOwnSights || (position == Vec3() && angles == Vec3())) {
        position = {sights->adsPositionX, sights->adsPositionY, sights->adsPositionZ};
        angles = {sights->adsRotationX, sights->adsRotationY, sights->adsRotationZ};
    }
    SoundManager::instance()->PlayAudio2D(EffectID{sights->IDSfxActiveADS});
    if (foldingSight) foldingSight->ActiveIronSight();
    if (stock) stock->SetActive(false);  // the stock would hide what he aims at
    gun->MoveHandPosition(position, angles, kSightsSeconds);
    // Behind the sights the gun fires more slowly. With the factor of 0.75 for its spread, the time between
    // two shots is 1.25 times as long.
    GunBuffs::SetInterval(*gun, "Sights", 2 - gun->ZoomInAccuracyIncrease);
    gun->TweenFieldOfView(static_cast<float>(sights->ADSFov));
}

// Ends aiming down the sights. The object `gunHolder` is not involved.
void PlayerController::ResetGunHolder() {
    ActiveADS(false);
    isTriggerAdsBtn = true;  // nothing reads this
    isAds = false;
}

}  // namespace Orvale
