#pragma once

#include <optional>
#include <vector>

#include "engine/render/mesh.h"

// A ray against the triangles that are drawn, from either side. It asks every one of them: colliders are far
// quicker. The ray is given in the mesh's own space, with a direction of length 1.
namespace Orvale::MeshRaycast {

struct Hit {
    engine::Vec3 point, normal;
    float distance = 0;
    int triangleIndex = 0;  // of its first corner in the mesh's `triangles`
};

std::vector<Hit> RaycastAll(engine::Vec3 from, engine::Vec3 direction,
                            const engine::Mesh& mesh);  // in its order
std::optional<Hit> Raycast(engine::Vec3 from, engine::Vec3 direction,
                           const engine::Mesh& mesh);  // the nearest

// Both are -1 where there is none. A mesh's parts are its regions.
int GetTriangleIndex(engine::Vec3 from, engine::Vec3 direction, const engine::Mesh& mesh);
int GetSubmeshIndexForTriangle(const engine::Mesh& mesh, int triangleIndex);

}  // namespace Orvale::MeshRaycast
