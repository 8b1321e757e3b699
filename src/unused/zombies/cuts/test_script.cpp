/*
 * Ties a bullet hole and the bones of its cap to a moving body. A click gives a hit; FitCap casts
 * further rays around it, and ProcessHit stores each point found as a position with bone weights.
 * After that, OnLateFrame works out these points from the current bones in each frame and places
 * the cap by them.
 */
#include "unused/zombies/cuts/test_script.h"

#include <cmath>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(TestScript, renderer, holeCapMesh, hitCenterTrans, bulletSize)

namespace {

constexpr float kCapModelRadius = 0.05f;

// Weighs each corner by the area of the triangle opposite to it. A point on a gives (1, 0, 0), and
// the centre gives a third to each.
Vec3 Barycentric(Vec3 point, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 areas{Cross(b - point, c - point).Length(), Cross(c - point, a - point).Length(),
                     Cross(a - point, b - point).Length()};
    return areas / (areas.x + areas.y + areas.z);
}

}  // namespace

void TestScript::OnSceneStart() {
    renderer->SetThroughMask(renderTexture);
    const std::vector<Bone>& bones = holeCapMesh->Bones();  // the first is its own object
    listBoneHoleCap.assign(bones.begin() + 1, bones.end());
}

TestScript::HitCache TestScript::ProcessHit(const BodyHit& hit) {
    const engine::Mesh posed = hit.body && hit.body->Shown() ? hit.body->Posed() : engine::Mesh();
    // Without a body or a shown mesh, posed is empty, so this one test catches those cases as well
    // as an index past the end.
    if (hit.triangleIndex + 3 > std::ssize(posed.triangles)) {
        engine::log::Error(hit.body ? "Invalid mesh data!" : "No SkinnedMeshRenderer found on hit collider!");
        throw engine::Error("SkinnedMeshRenderer is null");
    }
    const std::uint32_t* corners = &posed.triangles[hit.triangleIndex];
    HitCache cache;
    cache.skinnedMesh = hit.body;
    // The shares are measured on the posed mesh, where the ray hit, but applied below to the
    // unposed corners. Both meshes must therefore number their corners alike.
    cache.barycentric = Barycentric(hit.point, posed.vertices[corners[0]].position,
                                    posed.vertices[corners[1]].position, posed.vertices[corners[2]].position);
    for (const float share : {cache.barycentric.x, cache.barycentric.y, cache.barycentric.z}) {
        const engine::Mesh::Vertex& corner = hit.body->Shown()->InRegions().vertices[*corners++];
        cache.hitPointLocal += corner.position * share;
        // Corners on the same bone add up: shares of 0.5, 0.3 and 0.2 on bones 4, 4 and 7 give 0.8
        // for bone 4 and 0.2 for bone 7.
        if (share > 0) cache.hitBoneWeights[corner.bone] += share;
    }
    for (const auto& [bone, weight] : cache.hitBoneWeights)
        cache.relevantBones.push_back(hit.body->Bones()[bone]);
    return cache;
}

Vec3 TestScript::UpdateHitPoint(const HitCache& cache) {
    Vec3 point;
    auto bone = cache.relevantBones.begin();
    // Walks the weights and relevantBones side by side, so both must keep the order in which
    // ProcessHit filled them.
    for (const auto& [index, weight] : cache.hitBoneWeights)
        point += (*bone++)->ToWorld(cache.hitPointLocal) * weight;
    return point;
}

Vec3 TestScript::UpdateHitPoints(const Bone& capBone) const {
    const auto cache = hitCacheDict.find(capBone);
    if (cache != hitCacheDict.end()) return UpdateHitPoint(cache->second);
    engine::log::Error("No hit cache found for this Transform!");
    return {};
}

// A bone whose ray misses the body stays where it was.
void TestScript::FitCap(const BodyHit& hit) {
    hitCenter = ProcessHit(hit);
    // Holds the direction of the shot, in spite of its name.
    rayOrigin = hit.direction;
    holeCapMesh->Object().SetActive(true);
    Vec3 side = Cross(rayOrigin, Vec3::Up());
    // For a shot nearly straight up or down, the product with up is close to zero and gives no
    // side, so forward is used.
    if (side.Length() < 0.001f) side = Cross(rayOrigin, Vec3::Forward());
    // Fits the cap's model to the hole: a bulletSize of 0.22 gives 0.11 / 0.05 = 2.2.
    const float width = bulletSize / 2 / kCapModelRadius;
    for (float angle = 0; const Bone& bone : listBoneHoleCap) {
        const Vec3 outward = side * std::cos(angle) + Cross(rayOrigin, side) * std::sin(angle);
        // Spreads the bones evenly around the hole: with eight of them, 45 degrees apart.
        angle += 2 * engine::kPi / static_cast<float>(listBoneHoleCap.size());
        // Starts a little back along the shot, so that the ray doesn't begin on or behind the
        // surface.
        const Vec3 from = hit.point + outward * (bulletSize / 2) - rayOrigin * 0.1f;
        const auto rim = BodyHit::Cast(*renderer, from, rayOrigin);
        if (!rim) continue;
        cacheTriangle.push_back(rim->triangleIndex);
        // Replaces what an earlier click stored for this bone.
        hitCacheDict[bone] = ProcessHit(*rim);
        bone->SetLocalScale({width, width, 1});
    }
}

// Late, when the body has its pose. Each solid of the cap points along the shot, with its top outward.
void TestScript::OnLateFrame() {
    if (const auto hit = BodyHit::OfClick({renderer})) {
        listHistPos.push_back(hit->point);
        hit->Punch(*renderTexture, bulletSize);
        FitCap(*hit);
    }
    // Until a click has met the body there is no point to follow.
    if (!hitCenter.skinnedMesh) return;
    const Vec3 centre = UpdateHitPoint(hitCenter);
    hitCenterTrans->SetPlace(centre, Rotation::Look(rayOrigin));
    for (const auto& [bone, cache] : hitCacheDict) {
        const Vec3 point = UpdateHitPoint(cache);
        bone->SetPlace(point, Rotation::Look(rayOrigin, point - centre));
    }
}

}  // namespace Orvale
