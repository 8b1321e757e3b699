#pragma once

#include <optional>
#include <vector>

#include "engine/math/matrix.h"
#include "engine/render/mesh.h"

// Finds the triangles of a mesh that a ray hits, from either side. Every triangle is tested, so a ray against
// colliders (engine::Physics) is far quicker. The ray's direction must have length 1. `toWorld` is the place
// of the mesh; without it, ray and hits are in the mesh's own space.
namespace Orvale::MeshRaycast {

struct Hit {
    engine::Vec3 point, normal;
    float distance = 0;
    int triangleIndex = 0;  // where the triangle's three corners begin in Mesh::triangles, so a multiple of 3
};

// All hits, in the order of the mesh's triangles.
std::vector<Hit> RaycastAll(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                            const engine::Matrix& toWorld = {});
// The hit on the first triangle of the mesh, which need not be the nearest hit.
std::optional<Hit> RaycastFirst(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh);
// The nearest hit.
std::optional<Hit> Raycast(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                           const engine::Matrix& toWorld = {});
// The nearest hit, for developers: also writes into the log how many seconds the search took.
std::optional<Hit> RaycastTimed(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                                const engine::Matrix& toWorld);

// Hit::triangleIndex of the nearest hit, or -1 if the ray hits nothing.
int GetTriangleIndex(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh,
                     const engine::Matrix& toWorld = {});
// The region of the mesh that the triangle belongs to, or -1 if there is no such triangle. A mesh without
// regions counts as region 0.
int GetSubmeshIndexForTriangle(const engine::Mesh& mesh, int triangleIndex);

}  // namespace Orvale::MeshRaycast
