/*
 * Builds the mesh of one piece of a shell, once plain and once mirrored, and proves from its
 * triangles alone that it has no gaps and that its faces look outwards.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/render/solid.h"

namespace {

using engine::Matrix, engine::Solid, engine::Vec3;

// Rounded to a ten-thousandth, so that corners at the same place get the same key even if they are
// separate vertices or differ by a rounding error.
std::string Key(Vec3 p) {
    return std::to_string(std::lround(p.x * 1e4f)) + ' ' + std::to_string(std::lround(p.y * 1e4f)) + ' ' +
           std::to_string(std::lround(p.z * 1e4f));
}

// Each edge of a face is that of another one, the other way round.
TEST(Solid, APieceOfAShellIsClosedAndSeenFromOutside) {
    for (const float side : {1.0f, -1.0f}) {
        Solid piece;
        piece.shape = Solid::Shape::Shell;
        piece.size = {0.2f, 0.2f, 0.3f};
        piece.outline = {{-30, 10}, {25, 5}, {40, 30}, {10, 60}, {-35, 50}};
        piece.thick = 0.01f;
        // A side of -1 mirrors the piece, which by itself would turn every triangle round and make
        // it face inwards.
        piece.place = Matrix::Place({1, 2, 3}, {}, {side, 1, 1});
        engine::Mesh mesh;
        AddSolid(mesh, piece, true);

        std::map<std::pair<std::string, std::string>, int> edges;
        float volume = 0;
        for (std::size_t i = 0; i < mesh.triangles.size(); i += 3) {
            const auto corner = [&](std::size_t at) {
                // The remainder makes corner 3 the first one again, so the last edge closes the
                // triangle.
                return mesh.vertices[mesh.triangles[i + at % 3]].position - Vec3{1, 2, 3};
            };
            // The signed volume between the triangle and the piece's own origin. Over a closed
            // body these add up to its volume, positive only if the faces are wound to the
            // outside.
            volume += Dot(corner(0), Cross(corner(1), corner(2))) / 6;
            // The stored normal must point to the same side as the winding.
            EXPECT_GT(
                Dot(mesh.Normal(mesh.triangles[i]), Cross(corner(1) - corner(0), corner(2) - corner(0))), 0);
            for (std::size_t at = 0; at < 3; ++at) ++edges[{Key(corner(at)), Key(corner(at + 1))}];
        }
        EXPECT_GT(volume, 0);
        for (const auto& [edge, count] : edges) {
            // An edge found twice in the same direction would mean doubled faces or one that is
            // turned round.
            EXPECT_EQ(count, 1);
            EXPECT_TRUE(edges.contains({edge.second, edge.first}));
        }
    }
}

}  // namespace
