#include "zombies/cuts/cache_mesh_collider.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/scene_object.h"
#include "zombies/cuts/bone_part.h"

namespace Orvale {

using engine::Ref, engine::Vec3;

DESCRIBE(HoleCap, holeCapMesh, hitCenterTrans, listBoneHoleCap)

std::optional<CacheMeshCollider::SurfacePoint> CacheMeshCollider::Raycast(const engine::Mesh& posed,
                                                                          Vec3 from, Vec3 direction,
                                                                          float length) {
    constexpr float kSeenFromFront = 1e-9f;  // `facing` is higher if the ray meets the triangle's outer side
    std::optional<SurfacePoint> nearest;
    for (std::size_t face = 0; face < posed.triangles.size(); face += 3) {
        const auto& first = posed.vertices[posed.triangles[face]];
        const Vec3 ab = posed.vertices[posed.triangles[face + 1]].position - first.position;
        const Vec3 ac = posed.vertices[posed.triangles[face + 2]].position - first.position;
        const Vec3 across = Cross(direction, ac), start = from - first.position;
        const float facing = Dot(ab, across);
        if (facing <= kSeenFromFront) continue;  // also skips triangles that a cut has removed
        // The ray meets the triangle's plane at first + u * ab + v * ac.
        const float u = Dot(start, across) / facing;
        if (u < 0 || u > 1) continue;
        const Vec3 turned = Cross(start, ab);
        const float v = Dot(direction, turned) / facing, distance = Dot(ac, turned) / facing;
        // The ray goes past the triangle.
        const bool passesTriangle = v < 0 || u + v > 1;
        if (passesTriangle || distance < 0 || distance > length) continue;
        length = distance;
        nearest = SurfacePoint{from + direction * distance, first.bone};
    }
    return nearest;
}

std::optional<CacheMeshCollider::SurfacePoint> CacheMeshCollider::Hit(
    std::vector<Ref<HoleCap>>& holes, engine::Solids& skin, Vec3 hitPoint, Vec3 fromPoint, float bulletSize,
    const std::function<bool(Vec3)>& accepts) {
    constexpr float kBeyondHitPoint = 1.5f;  // metres; `hitPoint` can be in front of the body
    constexpr float kBetweenHoles = 0.015f;  // metres
    const Vec3 scale = skin.Object().Scale(), direction = (hitPoint - fromPoint).Normalized();
    if (std::min({scale.x, scale.y, scale.z}) <= 0) return {};
    const engine::Mesh bakedMesh = skin.Posed();
    const auto hit =
        Raycast(bakedMesh, fromPoint, direction, Distance(fromPoint, hitPoint) + kBeyondHitPoint);
    const auto isTooNear = [&](const Ref<HoleCap>& cap) {
        return Distance(hit->point, cap->GetCenter()) <= bulletSize / 2 + cap->GetRadius() + kBetweenHoles;
    };
    if (!hit || std::ranges::any_of(holes, isTooNear) || !accepts(hit->point)) return {};

    const auto ring = HoleCap::GetHits(bakedMesh, bulletSize, hit->point, direction);
    const auto cap = ring.empty() ? nullptr : TakeXRayObject("Mesh_MeatRing_01", skin.Object());
    if (!cap) return {};
    holes.push_back(cap->Get<HoleCap>());
    holes.back()->Hit(skin, bulletSize, direction, *hit, ring);
    return hit;
}

std::vector<HoleCap::SurfacePoint> HoleCap::GetHits(const engine::Mesh& posed, float bulletSize,
                                                    Vec3 hitPoint, Vec3 hitNormal) {
    // How many metres the rim can be in front of the middle or behind it. The chest of a runner is slanted.
    constexpr float kSlant = 0.09f;
    Vec3 side = Cross(hitNormal, Vec3::Up());
    // A shot straight up or down has no such side.
    if (side.Length() < 0.001f) side = Cross(hitNormal, Vec3::Forward());
    const Vec3 upwards = Cross(hitNormal, side);
    std::vector<SurfacePoint> hits;
    for (int i = 0; i < 8; ++i) {
        const float angle = static_cast<float>(i) * engine::kPi / 4;
        const Vec3 origin = hitPoint +
                            (side * std::cos(angle) + upwards * std::sin(angle)) * (bulletSize / 2) -
                            hitNormal * kSlant;
        const auto hit = CacheMeshCollider::Raycast(posed, origin, hitNormal, 2 * kSlant);
        if (!hit) return {};
        hits.push_back(*hit);
    }
    return hits;
}

HoleCap::HitCache HoleCap::ProcessHit(const SurfacePoint& hit, engine::Solids& skinnedMesh) {
    const auto& bone = skinnedMesh.Bones()[static_cast<std::size_t>(hit.bone)];
    return {bone, bone->ToLocal(hit.point)};
}

Vec3 HoleCap::UpdateHitPoint(const HitCache& hitCache) {
    return hitCache.bone->ToWorld(hitCache.hitPointLocal);
}

void HoleCap::Hit(engine::Solids& skinnedMesh, float bulletSize, Vec3 hitNormal, const SurfacePoint& hit,
                  const std::vector<SurfacePoint>& hits) {
    constexpr float kModelRadius = 0.05f;  // of the ring in the model, in metres
    _radius = bulletSize / 2;
    SetPosition(hit.point);
    SetDissolve(1);
    hitCenter = ProcessHit(hit, skinnedMesh);
    rayOrigin = hitCenter.bone->DirectionToLocal(hitNormal);
    ring.clear();
    for (const SurfacePoint& point : hits) ring.push_back(ProcessHit(point, skinnedMesh));
    const float width = _radius / kModelRadius / Object().Scale().x;
    for (const auto& bone : listBoneHoleCap) bone->SetLocalScale({width, width, 1});
    OnLateFrame();
}

// Keeps the ring on the body. Each solid faces along the shot, and its top points away from the middle.
void HoleCap::OnLateFrame() {
    if (ring.empty()) return;
    const Vec3 centre = UpdateHitPoint(hitCenter), along = hitCenter.bone->DirectionToWorld(rayOrigin);
    hitCenterTrans->SetPlace(centre, engine::Rotation::Look(along));
    for (std::size_t i = 0; i < std::min(ring.size(), listBoneHoleCap.size()); ++i) {
        const Vec3 point = UpdateHitPoint(ring[i]);
        listBoneHoleCap[i]->SetPlace(point, engine::Rotation::Look(along, point - centre));
    }
}

}  // namespace Orvale
