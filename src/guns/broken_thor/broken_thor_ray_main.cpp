#include "guns/broken_thor/broken_thor_ray_main.h"

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "game/helpers/d_define.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

BrokenThorRayMain::BrokenThorRayMain(BrokenThorController& thor, const TemplateRef& original)
    : BrokenThorRayBase(thor, original), sub(thor, original) {
    Reset();
}

void BrokenThorRayMain::Reset() {
    StopTransition();
    Randomize();
    firstDir = firstTargetDir;
    Randomize();  // the first call chose where the ray begins, and this one where it turns to
}

void BrokenThorRayMain::Hide() {
    Show(false);
    RemoveReflect(/*immediately=*/true);
}

// ---- While nobody fires

void BrokenThorRayMain::Idle(Vec3 muzzle) {
    const bool strikes = TakeStrike();
    if (isTransition) {
        DrawTransition(muzzle, muzzle);
        sub.Show(false);
    } else if (!zombie.IsAlive()) {
        FreeUpdate(muzzle);
    } else if (const auto part = Lash(muzzle, strikes)) {
        sub.CollisionPoint = part->Position();
    }
}

// Looks for a surface at which the ray can end: first along `firstDir`, then from there along `secondDir`,
// and at last on the ground ahead. The search starts at the player's eyes and not at the muzzle, so that the
// rays wander where he looks.
BrokenThorRayBase::Probe BrokenThorRayMain::Wander(Vec3) {
    constexpr float kSecondReach = 4, kToGround = 100;  // metres
    UpdateDir(/*forced=*/false);
    const Vec3 from = thor.PlayerPos, forward = thor.PlayerForward;
    Probe probe{from + firstDir * dist, {}};
    if (const auto first = Physics::Raycast(from, firstDir, dist, DDefine::WallLayerMask)) {
        probe = {(from + first->point) / 2, first->point};
    } else if (const auto second =
                   Physics::Raycast(probe.middle, secondDir, kSecondReach, DDefine::WallLayerMask)) {
        probe.end = second->point;
    } else {
        const Vec3 above = from + forward * 2 + Vec3::Up() * 0.1f;
        const auto ground = Physics::Raycast(above, -Vec3::Up(), kToGround, DDefine::WallLayerMask);
        probe.end = ground ? ground->point : above - Vec3::Up();
        probe.middle = (from + probe.end) / 2;
    }
    constexpr float kStillAhead = 0.85f;  // the cosine of the angle to the player's view
    const Vec3 direction = (probe.middle - from).Flat().Normalized();
    if (Dot(direction, forward.Flat().Normalized()) < kStillAhead) UpdateDir(/*forced=*/true);
    return probe;
}

void BrokenThorRayMain::Randomize() {
    const Rotation look = thor.player->Turn();
    const float near = thor.DistanceToNearObject;
    const bool isBeforeWall = near < kReach + 2;
    dist = isBeforeWall ? 0.6f * near : kReach * AnyBetween(0.6f, 1);
    // Degrees up or down. Before a wall the ray may go anywhere on it, else it stays nearly level.
    const float pitch = Sign() * (isBeforeWall ? AnyBetween(0, 70) : AnyBetween(3, 4));
    firstTargetDir = look * (Rotation::Euler(pitch, AnyBetween(-45, 45), 0) * Vec3::Forward());
    // Any direction at right angles to the player's level view.
    secondDir = Rotation::Euler(0, look.EulerAngles().y, 0) *
                (Rotation::Euler(0, 0, AnyBetween(-180, 180)) * -Vec3::Up());
}

// ---- While the player fires

void BrokenThorRayMain::Aim(const Focus& focus, int index) {
    constexpr float kOneAfterTheOther = 1 / 80.0f;  // the part of a transition by which each ray starts later
    if (focus.handsOver && !isTransition && thor.IsStraight) {
        isTransition = true;
        transitionTime = -static_cast<float>(index) * kOneAfterTheOther;
        easeAction = EaseInCirc;
    }
    const bool strikes = TakeStrike();
    const Vec3 forward = thor.PlayerForward;
    Vec3 end = focus.to;
    if (thor.IsStraight && isTransition) {
        end = Lerp(CollisionPoint, end, TransitionShare());
        CheckTransition();
    }
    if (!thor.IsStraight) {
        DrawPath(thor.slidePath);
    } else if (isTransition) {
        DrawCurve(focus.from, focus.from + forward * Dot(end - focus.from, forward), end);
    } else {
        // Each ray bends to another side, and the random height lets it tremble. `turned` is in degrees a
        // second: at 60 frames a second the rays spread over a third of the circle.
        const float turned = 360 / static_cast<float>(thor.NumOfRay()) * static_cast<float>(index) * 20;
        const Vec3 aside = DUtil::GetRotatedVectorByAxis(-Vec3::Up(), forward, turned * Time::Delta());
        DrawCurve(focus.from, CalMidPoint(focus.from + aside * 0.1f, end, AnyBetween(-0.5f, 0.5f)), end);
    }
    if (thor.IsStraight && isTransition) return;  // during a transition the ray hurts nobody
    if (!focus.part) {
        // If a wall throws the ray back onto an enemy, the strike of `sub` is counted, and this one is not.
        const bool subStrikes = sub.IsShown() && sub.zombie.IsAlive();
        if (strikes && !subStrikes) MainUIEvent::Current()->CountShot(*thor.gun, /*bullets=*/1);
        return;
    }
    if (strikes) Strike(focus.from, *focus.part, /*isFocused=*/true, focus.powerFirstBullet);
    CollisionPoint = focus.part->Position();
}

void BrokenThorRayMain::Reflect(bool handsOver, Vec3 normal) {
    if (!isTransition) sub.Reflect(handsOver, normal, CollisionPoint);
}

// ---- When the player stops firing

void BrokenThorRayMain::RemoveReflect(bool immediately) {
    if (!immediately) return SetupTransition();
    isTransition = false;
    sub.Show(false);
}

void BrokenThorRayMain::SetupTransition() {
    isTransition = true;
    transitionTime = 0;
    endPointTransitionStart = sub.CollisionPoint;
    endPointTransitionEnd.reset();
    easeAction = EaseOutCirc;
}

void BrokenThorRayMain::ReturnToIdle() {
    SetupTransition();
    sub.Show(false);
    if (const auto part = zombie.IsAlive() ? PickPart() : nullptr) CollisionPoint = part->Position();
    endPointTransitionStart = CollisionPoint;
}

}  // namespace Orvale
