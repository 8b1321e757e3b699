/*
 * Tests ray hits on a mesh of two parallel triangles, the region each belongs to, and the hit
 * point once the mesh is placed by a matrix.
 */
#include "effects/mesh_raycast.h"

#include <gtest/gtest.h>

namespace {

using namespace Orvale;
using engine::Vec3;

TEST(MeshRaycast, FindsTheNearestTriangleFromEitherSide) {
    engine::Mesh mesh;
    // The farther triangle is added first, so finding the nearer one cannot come from list order.
    // Results are offsets into the corner list: 0 for the far one, 3 for the near.
    for (const float z : {5.0f, 2.0f})
        for (const Vec3 corner : {Vec3{0, 0, z}, Vec3{0, 1, z}, Vec3{1, 0, z}})
            mesh.triangles.push_back(mesh.Add(corner, -Vec3::Forward(), {}, 0, 0));
    mesh.regions = {4, 7};

    // A ray through (0.5, 0.5) lies on the slanted edge and still hits; (0.6, 0.6) is outside. The
    // last ray runs within the plane z = 2 and misses.
    const struct {
        Vec3 from, direction;
        int triangle, region;
    } rays[] = {{{0.2f, 0.2f, 0}, Vec3::Forward(), 3, 7},   {{0.2f, 0.2f, 9}, -Vec3::Forward(), 0, 4},
                {{0.2f, 0.2f, 3}, Vec3::Forward(), 0, 4},   {{0.5f, 0.5f, 0}, Vec3::Forward(), 3, 7},
                {{0.6f, 0.6f, 0}, Vec3::Forward(), -1, -1}, {{0.2f, -1, 2}, Vec3::Up(), -1, -1}};
    for (const auto& [from, direction, triangle, region] : rays) {
        EXPECT_EQ(MeshRaycast::GetTriangleIndex(from, direction, mesh), triangle);
        EXPECT_EQ(MeshRaycast::GetSubmeshIndexForTriangle(mesh, triangle), region);
    }

    const Vec3 from{0.2f, 0.2f, 0};
    // RaycastFirst takes the first triangle in the list, at 5, although the one at 2 is nearer.
    EXPECT_EQ(MeshRaycast::RaycastFirst(from, Vec3::Forward(), mesh)->distance, 5);
    // Scaling comes before moving: the near triangle goes from z = 2 to 2 * 2 + 1 = 5.
    const auto moved = engine::Matrix::Place({0, 0, 1}, {}, Vec3::One() * 2);
    EXPECT_EQ(MeshRaycast::RaycastTimed(from, Vec3::Forward(), mesh, moved)->point, Vec3(0.2f, 0.2f, 5));
}

}  // namespace
