/*
 * Closes wounds with triangles the mesh already has: those along the ring stay, and their corners
 * outside it are pulled to the middle of the ring's bounding box. The body is changed in place and
 * keeps its vertex numbers, while pieces and selections of regions are new meshes, filled through
 * MeshCopier with numbers of their own. If a piece and a cut use the same mesh, the piece has to
 * be made first, because the cut hides the triangles it is copied from.
 */
#include "zombies/cuts/mesh_cutting.h"

#include <algorithm>
#include <cmath>

#include "engine/math/numbers.h"

namespace Orvale {

using engine::Mesh, engine::Vec3;

namespace {

bool IsIn(MeshCutting::Numbers ring, std::uint32_t corner) {
    return std::ranges::find(ring, corner) != ring.end();
}

bool Touches(const Mesh& mesh, std::uint32_t face, MeshCutting::Numbers ring) {
    return std::ranges::any_of(std::span(mesh.triangles).subspan(face, 3),
                               [&](std::uint32_t corner) { return IsIn(ring, corner); });
}

// Copies triangles of a mesh into a new one. A vertex that several triangles share is copied only once.
class MeshCopier {
public:
    // Keeps a reference to the source, which therefore has to outlive the copier.
    explicit MeshCopier(const Mesh& source) : source(source), oldToNew(source.vertices.size(), kNotCopied) {}

    // Calls `change` with the old and the new number of each vertex that it copies.
    template <class Change>
    void Take(std::uint32_t face, const Change& change) {
        // In a new copier, triangles {5, 6, 7} and {7, 6, 8} become {0, 1, 2} and {2, 1, 3}. The
        // second call runs `change` for 8 alone, so what the first did to the shared vertices
        // stays.
        for (const std::uint32_t corner : std::span(source.triangles).subspan(face, 3)) {
            std::uint32_t& copy = oldToNew[corner];
            if (copy == kNotCopied) {
                copy = static_cast<std::uint32_t>(mesh.vertices.size());
                mesh.vertices.push_back(source.vertices[corner]);
                change(corner, copy);
            }
            mesh.triangles.push_back(copy);
        }
    }

    Mesh mesh;

private:
    static constexpr std::uint32_t kNotCopied = ~0u;
    const Mesh& source;
    std::vector<std::uint32_t> oldToNew;
};

}  // namespace

std::vector<std::uint32_t> MeshCutting::BuildFilteredFaceList(const Mesh& mesh, Numbers faces) {
    std::vector<std::uint32_t> visible;
    for (const std::uint32_t face : faces) {
        const bool isTriangle = face % 3 == 0 && face < mesh.triangles.size();
        // Two corners are enough to compare, because a hidden triangle has the same vertex three
        // times.
        if (isTriangle && mesh.triangles[face] != mesh.triangles[face + 1]) visible.push_back(face);
    }
    return visible;
}

std::vector<std::uint32_t> MeshCutting::CornersOf(const Mesh& mesh, Numbers faces) {
    std::vector<std::uint32_t> corners;
    // The numbers aren't checked here, and a vertex that several faces share is listed once for
    // each of them.
    for (const std::uint32_t face : faces)
        corners.insert(corners.end(), &mesh.triangles[face], &mesh.triangles[face] + 3);
    return corners;
}

std::vector<std::uint32_t> MeshCutting::CornersShown(const Mesh& mesh) {
    std::vector<std::uint32_t> faces(mesh.triangles.size() / 3);
    for (std::uint32_t i = 0; i < faces.size(); ++i) faces[i] = 3 * i;
    return CornersOf(mesh, BuildFilteredFaceList(mesh, faces));
}

MeshCutting::Centre MeshCutting::GetCenterPoint(const Mesh& mesh, Numbers ring) {
    // Without this, the box would stay between infinity and minus infinity, and its middle would
    // be NaN.
    if (ring.empty()) return {};
    Vec3 low = Vec3::One() * engine::kInfinity, high = -low;
    for (const std::uint32_t corner : ring) {
        low = Min(low, mesh.vertices[corner].position);
        high = Max(high, mesh.vertices[corner].position);
    }
    // The middle of the box doesn't depend on how densely the vertices lie: x values of 1, 1, 1
    // and 4 give 2.5, where their mean would be 1.75.
    return {(low + high) / 2, Distance(low, high)};
}

void MeshCutting::ApplyDismembermentToMesh(Mesh& mesh, Numbers faces, Numbers ring, Vec3 normal) {
    const Vec3 centre = GetCenterPoint(mesh, ring).point;
    for (const std::uint32_t face : BuildFilteredFaceList(mesh, faces)) {
        const auto corners = std::span(mesh.triangles).subspan(face, 3);
        if (!Touches(mesh, face, ring)) {
            corners[1] = corners[2] = corners[0];  // makes the triangle invisible
            continue;
        }
        for (const std::uint32_t corner : corners) {
            // This moves every triangle that uses the vertex, so `faces` has to contain all
            // visible ones around it, or the body is dragged into the wound.
            if (!IsIn(ring, corner)) mesh.vertices[corner].position = centre;
            mesh.vertices[corner].wound = kDeepInside;
            mesh.SetNormal(corner, normal);
        }
    }
    // Has to come after the loop, which marks the ring's corners as kDeepInside along with the
    // others.
    for (const std::uint32_t corner : ring) mesh.vertices[corner].wound = kRawFlesh;
}

Mesh MeshCutting::CreateDetachedMesh(const Mesh& posed, Numbers faces, Numbers ring, Vec3 centre,
                                     Vec3 normal) {
    MeshCopier piece(posed);
    std::vector<bool> isTaken(posed.triangles.size() / 3);
    for (const std::uint32_t face : faces) {
        isTaken[face / 3] = true;
        piece.Take(face, [&](std::uint32_t corner, std::uint32_t copy) {
            piece.mesh.vertices[copy].position -= centre;
            if (IsIn(ring, corner)) piece.mesh.vertices[copy].wound = kRawFlesh;
        });
    }
    // The triangles on the other side of the ring belong to the body. Copies of them close the piece: their
    // other corners are all in the middle of the wound.
    for (std::uint32_t face = 0; !ring.empty() && face < posed.triangles.size(); face += 3) {
        if (isTaken[face / 3] || !Touches(posed, face, ring)) continue;
        // Ring vertices that the piece already has are reused without a call of this function, so
        // they keep their position and normal from the first loop.
        piece.Take(face, [&](std::uint32_t corner, std::uint32_t copy) {
            Mesh::Vertex& vertex = piece.mesh.vertices[copy];
            vertex.position = IsIn(ring, corner) ? vertex.position - centre : Vec3{};
            vertex.wound = IsIn(ring, corner) ? kRawFlesh : kDeepInside;
            piece.mesh.SetNormal(copy, normal);
        });
    }
    const auto isFinite = [](const Mesh::Vertex& vertex) {
        // One infinite or NaN coordinate spoils the whole sum of squares, so a single test covers
        // all three.
        return std::isfinite(vertex.position.SquaredLength());
    };
    return std::ranges::all_of(piece.mesh.vertices, isFinite) ? std::move(piece.mesh) : Mesh{};
}

Mesh MeshCutting::SelectRegions(const Mesh& mesh, const std::vector<bool>& isKept) {
    // The vertices of the faces between a region that stays and one that doesn't.
    std::vector<std::uint32_t> opened;
    // Each side of a seam has four consecutive vertices: corners 8 and 20 stand for 8 to 11 and 20
    // to 23. Both sides are listed because either may be the one that stays, and numbers that no
    // kept triangle uses have no effect.
    for (const Mesh::Seam& seam : mesh.seams)
        if (isKept[seam.regions[0]] != isKept[seam.regions[1]])
            for (std::uint32_t i = 0; i < 4; ++i)
                opened.insert(opened.end(), {seam.corners[0] + i, seam.corners[1] + i});

    MeshCopier selection(mesh);
    for (std::uint32_t triangle = 0; triangle < mesh.regions.size(); ++triangle) {
        if (!isKept[mesh.regions[triangle]]) continue;
        // Region numbers stay as they were, one for each copied triangle.
        selection.mesh.regions.push_back(mesh.regions[triangle]);
        selection.Take(triangle * 3, [&](std::uint32_t corner, std::uint32_t copy) {
            if (IsIn(opened, corner)) selection.mesh.vertices[copy].wound = kRawFlesh;
        });
    }
    return std::move(selection.mesh);
}

}  // namespace Orvale
