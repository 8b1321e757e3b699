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
    Randomize();
}

void BrokenThorRayMain::Hide() {
    Show(false);
    RemoveReflect(true);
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

// The probes start at the player, so that the rays play around what he sees.
BrokenThorRayBase::Probe BrokenThorRayMain::Wander(Vec3) {
    constexpr float kSecondReach = 4, kToGround = 100;  // metres
    UpdateDir(false);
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
    if (Dot((probe.middle - from).Flat().Normalized(), forward.Flat().Normalized()) < 0.85f) UpdateDir(true);
    return probe;
}

void BrokenThorRayMain::Randomize() {
    const Rotation look = thor.player->Turn();
    const float near = thor.DistanceToNearObject;
    const bool isBeforeWall = near < kReach + 2;
    dist = isBeforeWall ? 0.6f * near : kReach * AnyBetween(0.6f, 1);
    const float pitch = Sign() * (isBeforeWall ? AnyBetween(0, 70) : AnyBetween(3, 4));
    firstTargetDir = look * (Rotation::Euler(pitch, AnyBetween(-45, 45), 0) * Vec3::Forward());
    secondDir = Rotation::Euler(0, look.EulerAngles().y, 0) *
                (Rotation::Euler(0, 0, AnyBetween(-180, 180)) * -Vec3::Up());
}

// ---- While he fires

void BrokenThorRayMain::Aim(const Focus& focus, int index) {
    constexpr float kOneAfterTheOther = 1 / 80.0f;  // of the transition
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
        const float turned = 360 / static_cast<float>(thor.NumOfRay()) * static_cast<float>(index) * 20;
        const Vec3 aside = DUtil::GetRotatedVectorByAxis(-Vec3::Up(), forward, turned * Time::Delta());
        DrawCurve(focus.from, CalMidPoint(focus.from + aside * 0.1f, end, AnyBetween(-0.5f, 0.5f)), end);
    }
    if (thor.IsStraight && isTransition) return;
    if (!focus.part) {
        const bool lashesOn = sub.IsShown() && sub.zombie.IsAlive();  // thrown back onto somebody
        if (strikes && !lashesOn) MainUIEvent::Current()->CountShot(*thor.gun, 1);
        return;
    }
    if (strikes) Strike(focus.from, *focus.part, true, focus.powerFirstBullet);
    CollisionPoint = focus.part->Position();
}

void BrokenThorRayMain::Reflect(bool handsOver, Vec3 normal) {
    if (!isTransition) sub.Reflect(handsOver, normal, CollisionPoint);
}

// ---- And afterwards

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
