#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/mesh.h"

namespace Orvale {

// The geometry of a cut. Faces are where triangles begin among a mesh's corners; the ring is the corners at
// which the two sides meet. A cut never renumbers anything, so both stay good for the next one.
namespace MeshCutting {

using Numbers = std::span<const std::uint32_t>;

constexpr std::uint8_t kRawFlesh = 128, kDeepInside = 255;

// Without those that an earlier cut has removed; its cap stays among them.
std::vector<std::uint32_t> BuildFilteredFaceList(const engine::Mesh& mesh, Numbers faces);
std::vector<std::uint32_t> CornersOf(const engine::Mesh& mesh, Numbers faces);
std::vector<std::uint32_t> CornersShown(const engine::Mesh& mesh);  // of all that no cut has removed

struct Centre {
    engine::Vec3 point;
    float diameter = 0;
};
Centre GetCenterPoint(const engine::Mesh& mesh, Numbers ring);  // of the box around them

// Faces that touch the ring become a cap that meets in its centre and looks along `normal`; the others
// vanish.
void ApplyDismembermentToMesh(engine::Mesh& mesh, Numbers faces, Numbers ring, engine::Vec3 normal);

// The faces as a mesh of their own around `centre`, closed by a cap that looks along `normal`. Empty when
// there is nothing sound to show.
engine::Mesh CreateDetachedMesh(const engine::Mesh& posed, Numbers faces, Numbers ring, engine::Vec3 centre,
                                engine::Vec3 normal);

// The triangles of some regions, by their numbers. Seams that this lays open are raw.
engine::Mesh SelectRegions(const engine::Mesh& mesh, const std::vector<bool>& isKept);

}  // namespace MeshCutting

}  // namespace Orvale
