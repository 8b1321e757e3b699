/*
 * Finds where a ray or a fresh touch meets a posed body, and cuts a hole there. OfClick sends one
 * ray per body through Cast and keeps the nearest hit. Cast stores the body and direction with the
 * hit, because Punch needs both later.
 */
#include "unused/zombies/cuts/body_hit.h"

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "zombies/cuts/zur_decals_projector.h"

namespace Orvale {

using engine::Vec3;

std::optional<BodyHit> BodyHit::Cast(engine::Solids& body, Vec3 from, Vec3 direction) {
    const auto hit = MeshRaycast::Raycast(from, direction, body.Posed());
    return hit ? std::optional(BodyHit{*hit, body, direction}) : std::nullopt;
}

std::optional<BodyHit> BodyHit::OfClick(const std::vector<engine::Ref<engine::Solids>>& bodies) {
    const auto& touches = engine::Input::Touches();
    // Counts just the first touch, and just in the frame in which it begins.
    if (touches.empty() || !touches.front().Began()) return {};
    const engine::Camera& camera = *engine::Camera::Main();
    std::optional<BodyHit> nearest;
    for (const auto& each : bodies) {
        const auto hit = Cast(*each, camera.Position(), camera.DirectionAt(touches.front().position));
        if (hit && (!nearest || hit->distance < nearest->distance)) nearest = hit;
    }
    return nearest;
}

void BodyHit::Punch(engine::HoleMask& mask, float bulletSize) const {
    constexpr float kDepth = 10;
    const engine::Mesh& mesh = body->Shown()->InRegions();
    // triangleIndex is the place of the triangle's first corner in the list of corners, and that
    // corner's bone stands for the whole triangle.
    const int bone = mesh.vertices[mesh.triangles[triangleIndex]].bone;
    ZURDecalsProjector::Project(point, direction, *body, bone, mask, bulletSize / 2, kDepth);
}

}  // namespace Orvale
