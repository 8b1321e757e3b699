#include "effects/mesh_raycast.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "engine/core/log.h"
#include "engine/text/format.h"

namespace Orvale::MeshRaycast {

using engine::Matrix, engine::Mesh, engine::Vec3;

namespace {

// The distance along the ray at which it hits the triangle, or nothing. This is the Möller-Trumbore
// algorithm: `u` and `v` are the place on the triangle, measured from `a` along its sides to `b` and `c`.
std::optional<float> RayIntersectsTriangle(Vec3 from, Vec3 direction, Vec3 a, Vec3 b, Vec3 c) {
    const Vec3 across = Cross(direction, c - a), back = Cross(from - a, b - a);
    const float area = Dot(b - a, across);
    const bool isParallel = std::abs(area) < 1e-9f;
    if (isParallel) return {};
    const float u = Dot(from - a, across) / area, v = Dot(direction, back) / area;
    const float distance = Dot(c - a, back) / area;
    const bool isInside = u >= 0 && v >= 0 && u + v <= 1;
    return isInside && distance > 0 ? std::optional(distance) : std::nullopt;
}

}  // namespace

std::vector<Hit> RaycastAll(Vec3 from, Vec3 direction, const Mesh& mesh, const Matrix& toWorld) {
    std::vector<Hit> hits;
    for (std::size_t first = 0; first < mesh.triangles.size(); first += 3) {
        const auto corner = [&](std::size_t i) {
            return toWorld.Point(mesh.vertices[mesh.triangles[first + i]].position);
        };
        const Vec3 a = corner(0), b = corner(1), c = corner(2);
        if (const auto distance = RayIntersectsTriangle(from, direction, a, b, c))
            hits.push_back({from + direction * *distance, Cross(b - a, c - a).Normalized(), *distance,
                            static_cast<int>(first)});
    }
    return hits;
}

std::optional<Hit> RaycastFirst(Vec3 from, Vec3 direction, const Mesh& mesh) {
    const std::vector<Hit> hits = RaycastAll(from, direction, mesh);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

std::optional<Hit> Raycast(Vec3 from, Vec3 direction, const Mesh& mesh, const Matrix& toWorld) {
    const std::vector<Hit> hits = RaycastAll(from, direction, mesh, toWorld);
    if (hits.empty()) return {};
    return std::ranges::min(hits, {}, &Hit::distance);
}

std::optional<Hit> RaycastTimed(Vec3 from, Vec3 direction, const Mesh& mesh, const Matrix& toWorld) {
    const auto start = std::chrono::steady_clock::now();
    const auto hit = Raycast(from, direction, mesh, toWorld);
    const std::chrono::duration<float> spent = std::chrono::steady_clock::now() - start;
    engine::log::Info(engine::Format("<color=green>====Total time: {0}</color>", spent.count()));
    return hit;
}

int GetTriangleIndex(Vec3 from, Vec3 direction, const Mesh& mesh, const Matrix& toWorld) {
    const auto hit = Raycast(from, direction, mesh, toWorld);
    return hit ? hit->triangleIndex : -1;
}

int GetSubmeshIndexForTriangle(const Mesh& mesh, int triangleIndex) {
    if (triangleIndex < 0 || triangleIndex >= std::ssize(mesh.triangles)) return -1;
    return mesh.regions.empty() ? 0 : mesh.regions[static_cast<std::size_t>(triangleIndex / 3)];
}

}  // namespace Orvale::MeshRaycast
