#include "guns/broken_thor/broken_thor_sub.h"

#include "core/util/geometry.h"
#include "engine/physics/physics.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

// With `handsOver` the ray does not appear at the wall at once. It moves there within a fifth of a second:
// its start comes from the muzzle, and its end from `mainEnd`, where the beam has ended before.
void BrokenThorSub::Reflect(bool handsOver, Vec3 surfaceNormal, Vec3 mainEnd) {
    normal = surfaceNormal;
    quat = Rotation::FromTo(Vec3::Forward(), normal);
    if (IsShown()) return;
    Show(true);
    firstDir = {};  // so that Randomize can choose any direction, and not only one near the latest
    Randomize();
    firstDir = firstTargetDir;
    isTransition = handsOver;
    transitionTime = 0;
    endPointTransitionStart = mainEnd;
    endPointTransitionEnd.reset();
    lastOrigin.reset();
}

void BrokenThorSub::Update(Vec3 muzzle, Vec3 reflectPoint) {
    const bool strikes = TakeStrike();  // whether the ray hurts its target in this frame
    // Near the player the ray is invisible, because it would hide the place at which he aims.
    constexpr float kInvisibleUntil = 5, kFadesIn = 15;  // metres
    const float distance = Distance(GameHub::instance()->player->Position(), reflectPoint);
    const float opacity = Clamp01((distance - kInvisibleUntil) / kFadesIn);
    lineRenderer->OwnMaterial().Set("_Color", Colour::White().WithAlpha(opacity));
    if (isTransition)
        DrawTransition(muzzle, reflectPoint);
    else if (zombie.IsAlive())
        Lash(reflectPoint, strikes);
    else
        FreeUpdate(reflectPoint);  // wanders over the surfaces nearby
}

// Looks for a surface at which the ray can end: first along `firstDir`, then from there along `secondDir`,
// and at last back towards the wall from which the ray comes.
BrokenThorRayBase::Probe BrokenThorSub::Wander(Vec3 start) {
    constexpr float kSecondReach = 4, kThirdReach = 10;  // metres
    // Metres. If the ray gets farther away from `start`, it chooses another direction.
    constexpr float kMostFromStart = 2, kMostFromStartToEnd = 5;
    if (!lastOrigin) lastOrigin = start;
    const Vec3 from = *lastOrigin;
    UpdateDir(/*forced=*/false);  // turns `firstDir` a little on
    Probe probe{from + firstDir * dist, {}};
    if (const auto first = Physics::Raycast(from, firstDir, dist, DDefine::WallLayerMask)) {
        probe = {(from + first->point) / 2, first->point};
    } else if (const auto second =
                   Physics::Raycast(probe.middle, secondDir, kSecondReach, DDefine::WallLayerMask)) {
        probe = {(from + second->point) / 2, second->point};
    } else {
        const Vec3 back =
            DUtil::GetRotatedVectorByAxis(-normal, Cross(firstDir, normal).Normalized(), reflAngle);
        const auto third = Physics::Raycast(probe.middle, back, kThirdReach, DDefine::WallLayerMask);
        probe.end = third ? third->point : probe.middle + back;
    }
    // An end that is much too far away is moved nearer, so that the ray stays short.
    if (Distance(probe.end, start) > 1.25f * dist) {
        probe.end = start + (probe.end - start).Normalized() * dist;
        probe.middle = start + (probe.middle - start).Normalized() * (0.5f * dist);
    }
    const bool isTooFar =
        Distance(from, start) > kMostFromStart || Distance(probe.end, start) > kMostFromStartToEnd;
    if (isTooFar) UpdateDir(/*forced=*/true);  // chooses another direction
    return probe;
}

void BrokenThorSub::Randomize() {
    constexpr float kFrom = 10, kTo = 80;  // degrees from the wall's normal, sideways and up or down
    constexpr float kMostAtOnce = 30;      // degrees from the ray's latest direction
    dist = kReach * AnyBetween(0.6f, 1);
    const float pitch = Sign() * AnyBetween(kFrom, kTo), yaw = Sign() * AnyBetween(kFrom, kTo);
    firstTargetDir = quat * (Rotation::Euler(pitch, yaw, 0) * Vec3::Forward());
    // Any direction along the wall.
    secondDir = quat * (Rotation::Euler(0, 0, AnyBetween(-180, 180)) * -Vec3::Up());
    const float angle = Angle(firstDir, firstTargetDir);
    if (firstDir != Vec3() && angle > kMostAtOnce)
        firstTargetDir = Slerp(firstDir, firstTargetDir, kMostAtOnce / angle);
    reflAngle = static_cast<float>(random.Range(10, 60));  // `random` is the ray's own, from the base class
}

}  // namespace Orvale
