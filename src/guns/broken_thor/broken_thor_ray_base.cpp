#include "guns/broken_thor/broken_thor_ray_base.h"

#include <algorithm>
#include <cmath>

#include "core/util/geometry.h"
#include "engine/core/time.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "player/player_controller.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using namespace engine;

BrokenThorRayBase::BrokenThorRayBase(BrokenThorController& thor, const TemplateRef& original)
    : thor(thor),
      obj(original->Clone(thor.rays.Get())),
      pointGlow(obj->Child(0)),
      lineRenderer(obj->Get<Line>()),
      random(obj.Id()) {
    Show(false);
}

// ---- Strikes

void BrokenThorRayBase::SetupDamTime(float offset) {
    nextTimeCauseDmg = Time::SinceSceneLoad() + thor.FireRate() + offset;
}

bool BrokenThorRayBase::TakeStrike() { return thor.TakeStrike(nextTimeCauseDmg); }

// Each frame picks another part, so that the ray jumps over the enemy's body. The search begins anywhere but
// at the last part, and skips parts that can't be hit now.
Ref<ZombiePartDetectOnHit> BrokenThorRayBase::PickPart() {
    const auto& colliders = zombie->fastColliders;
    const int count = static_cast<int>(colliders.size());
    const int first = random.Range(0, std::max(count - 1, 1));
    for (int i = 0; i < count; ++i) {
        const auto& collider = colliders[static_cast<std::size_t>((first + i) % count)];
        if (!collider || !collider->IsActive()) continue;
        if (const auto part = collider->Get<ZombiePartDetectOnHit>()) return part;
    }
    return nullptr;
}

Ref<ZombiePartDetectOnHit> BrokenThorRayBase::Lash(Vec3 origin, bool strikes) {
    constexpr float kFarthest = 100;         // metres
    constexpr float kHeightOfCurve = 0.75f;  // metres
    const auto part = zombie->CanAffect() ? PickPart() : nullptr;
    const bool isNear = part && Distance(part->Position(), origin) <= kFarthest;
    const Vec3 end = isNear ? part->Position() : origin;
    DrawCurve(origin, CalMidPoint(origin, end, kHeightOfCurve), end);
    if (part && strikes) Strike(origin, *part, /*isFocused=*/false, /*powerFirstBullet=*/false);
    return part;
}

void BrokenThorRayBase::Strike(Vec3 origin, ZombiePartDetectOnHit& part, bool isFocused,
                               bool powerFirstBullet) const {
    constexpr float kUpward = 25;    // degrees of the push
    constexpr float kAside = 0.25f;  // how much of the push goes to a side
    const auto struck = part.zombieBase();
    if (!struck || struck->isDead()) return;
    const Vec3 back = (origin - part.Position()).Flat().Normalized();
    const Vec3 raised = DUtil::GetRotatedVectorByAxis(back, Cross(back, Vec3::Up()), kUpward);
    const float side = Random::Value() < 0.5f ? kAside : -kAside;
    thor.CountStrike();
    ZombieTally::BulletHit();
    if (part.part == ZombiePart::Head) ZombieTally::HeadShot(thor.player, *struck);
    part.BeHit(thor.player, part.Position(), (raised + Cross(raised, Vec3::Up()) * side).Normalized(),
               /*freezeBySkin=*/false, /*extraeffect=*/"", /*fromGun=*/true, /*dameDealer=*/nullptr,
               powerFirstBullet);
    thor.Sound.HitZombie(*struck, isFocused);
    constexpr Colour kCharred{0.745f, 0.233f, 0, 1};
    if (struck->isDead()) struck->SetColor(kCharred);
}

// ---- Drawing

void BrokenThorRayBase::DrawCurve(Vec3 from, Vec3 middle, Vec3 to) {
    constexpr int kPoints = 20;
    constexpr float kMiddle = (kPoints - 1) / 2.0f;
    std::vector<Vec3> points(kPoints);
    for (int i = 0; i < kPoints; ++i) {
        // The ray shakes most in its middle, and not at all at its ends.
        const float inside = kMiddle - std::abs(kMiddle - static_cast<float>(i));
        points[static_cast<std::size_t>(i)] =
            DUtil::CalculateQuadraticBezierPoint(static_cast<float>(i) / (kPoints - 1), from, middle, to) +
            AnyShake() * (0.01f * inside);
    }
    pointGlow->SetPosition(to);
    lineRenderer->SetPoints(std::move(points));
}

void BrokenThorRayBase::DrawPath(const std::vector<Vec3>& path) {
    // The ray shakes everywhere but at the muzzle, and a little less at its end.
    std::vector<Vec3> points = path;
    for (std::size_t i = 1; i < points.size(); ++i)
        points[i] += AnyShake() * (0.05f * (i + 1 == points.size() ? 0.75f : 1));
    pointGlow->SetPosition(points.empty() ? Vec3() : points.back());
    lineRenderer->SetPoints(std::move(points));
}

// The point that bends a ray: it lies `height` metres beside the middle of the ray, on any side.
Vec3 BrokenThorRayBase::CalMidPoint(Vec3 origin, Vec3 end, float height) {
    const Vec3 way = (end - origin).Normalized();
    const Vec3 aside = Cross(way, Cross(way, Vec3::Up()));
    return (origin + end - way * 0.1f) / 2 +
           DUtil::GetRotatedVectorByAxis(aside, way, AnyBetween(0, 360)) * height;
}

// ---- Wandering

void BrokenThorRayBase::UpdateDir(bool forced) {
    // In a second the ray would turn by this many times the angle that is left. Small angles count as kLeast
    // degrees, so that the ray gets there.
    constexpr float kTurns = 1.43f, kLeast = 10;
    constexpr float kAlmostThere = 0.9999f;  // the cosine of the angle that is left
    const float angle = Angle(firstDir, firstTargetDir);
    if (angle > 0) {
        const float share = Clamp01(kTurns * std::max(angle, kLeast) * Time::Delta() / angle);
        firstDir = Slerp(firstDir, firstTargetDir, share);
    }
    if (!forced && Dot(firstDir, firstTargetDir) <= kAlmostThere) return;
    firstDir = firstTargetDir;
    Randomize();
    lastOrigin.reset();
}

void BrokenThorRayBase::FreeUpdate(Vec3 start) {
    const Probe probe = Wander(start);
    CollisionPoint = probe.end;
    DrawCurve(start, probe.middle, probe.end);
}

// ---- Transitions

void BrokenThorRayBase::DrawTransition(Vec3 startFrom, Vec3 startTo) {
    if (!endPointTransitionEnd) endPointTransitionEnd = Wander(startTo).end;
    const float share = TransitionShare();
    const Vec3 start = Lerp(startFrom, startTo, share);
    const Vec3 end = Lerp(endPointTransitionStart, *endPointTransitionEnd, share);
    // The ray leaves its start in the direction in which the player looks.
    DrawCurve(start, start + thor.PlayerForward * Dot(end - start, thor.PlayerForward), end);
    CheckTransition();
}

void BrokenThorRayBase::CheckTransition() {
    if (transitionTime >= 1) isTransition = false;
    transitionTime += Time::Delta() * kTransitionRate;
}

float BrokenThorRayBase::EaseInCirc(float x) { return 1 - std::sqrt(1 - std::min(x * x, 1.0f)); }
float BrokenThorRayBase::EaseOutCirc(float x) { return std::sqrt(1 - std::min((x - 1) * (x - 1), 1.0f)); }

}  // namespace Orvale
