#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/render/mesh.h"

namespace Orvale {

// Cuts meshes apart. In these functions
// - `faces` are triangles: for each its first index in Mesh::triangles,
// - `ring` is the list of vertices around the cut, where the body and the piece meet.
// A cut never deletes triangles or vertices. It only makes triangles invisible, by giving them the same
// vertex three times. So the numbers of a CutPlan stay right for later cuts.
namespace MeshCutting {

using Numbers = std::span<const std::uint32_t>;

constexpr std::uint8_t kRawFlesh = 128, kDeepInside = 255;  // values of Mesh::Vertex::wound

// Those of the faces that are still visible. The flesh that closes an earlier cut is visible, too.
std::vector<std::uint32_t> BuildFilteredFaceList(const engine::Mesh& mesh, Numbers faces);
std::vector<std::uint32_t> CornersOf(const engine::Mesh& mesh, Numbers faces);
std::vector<std::uint32_t> CornersShown(const engine::Mesh& mesh);  // of all visible triangles

struct Centre {
    engine::Vec3 point;
    float diameter = 0;  // metres from corner to corner of the box
};
Centre GetCenterPoint(const engine::Mesh& mesh, Numbers ring);  // of the box around these vertices

// Cuts the faces off the body. Those at the ring stay and close the wound: they meet in its middle, and face
// in the direction of `normal`. All others become invisible.
void ApplyDismembermentToMesh(engine::Mesh& mesh, Numbers faces, Numbers ring, engine::Vec3 normal);

// Makes the piece that falls off: a new mesh of these faces, whose origin is at `centre`. Flesh that faces in
// the direction of `normal` closes the wound. The mesh is empty if a number in it is infinite or invalid.
engine::Mesh CreateDetachedMesh(const engine::Mesh& posed, Numbers faces, Numbers ring, engine::Vec3 centre,
                                engine::Vec3 normal);

// The part of a mesh that consists of some regions. `isKept` has an entry for each region. Where a region is
// missing, its neighbour shows raw flesh.
engine::Mesh SelectRegions(const engine::Mesh& mesh, const std::vector<bool>& isKept);

}  // namespace MeshCutting

}  // namespace Orvale
