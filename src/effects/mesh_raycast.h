#pragma once

#include <optional>
#include <vector>

#include "engine/math/matrix.h"
#include "engine/render/mesh.h"

// A ray against the triangles that are drawn, from either side. It asks every one of them: colliders are far
// quicker. The ray's direction has length 1. Without a matrix, all is in the mesh's own space.
namespace Orvale::MeshRaycast {

struct Hit {
    engine::Vec3 point, normal;
    float distance = 0;
    int triangleIndex = 0;  // of its first corner in the mesh's `triangles`
};

// All in the mesh's order, the first of those, and the nearest.
std::vector<Hit> RaycastAll(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                            const engine::Matrix& toWorld = {});
std::optional<Hit> RaycastFirst(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh);
std::optional<Hit> Raycast(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                           const engine::Matrix& toWorld = {});
// For tools: the nearest, and a line in the log on how long it took.
std::optional<Hit> RaycastTimed(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                                const engine::Matrix& toWorld);

// Both are -1 where there is none. A mesh's parts are its regions.
int GetTriangleIndex(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                     const engine::Matrix& toWorld = {});
int GetSubmeshIndexForTriangle(const engine::Mesh& mesh, int triangleIndex);

}  // namespace Orvale::MeshRaycast
