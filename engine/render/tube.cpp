#include "engine/render/tube.h"

#include <cmath>

#include "engine/math/rotation.h"

namespace engine {

void AddRing(Mesh& mesh, Vec3 centre, Vec3 right, Vec3 up, float radius, int sides, const Colour& colour) {
    for (int corner = 0; corner < sides; ++corner) {
        const float angle = 2 * kPi * static_cast<float>(corner) / static_cast<float>(sides);
        const Vec3 outward = right * std::cos(angle) + up * std::sin(angle);
        mesh.Add(centre + outward * radius, outward, colour, /*glow=*/0, /*bone=*/0);
    }
}

void JoinRings(Mesh& mesh, int sides, bool isClosed) {
    const auto corners = static_cast<std::uint32_t>(mesh.vertices.size());
    const auto ringSize = static_cast<std::uint32_t>(sides);
    const std::uint32_t notJoined = isClosed ? 0 : ringSize;  // an open tube's last ring has no next one
    for (std::uint32_t ring = 0; ring + notJoined < corners; ring += ringSize)
        for (std::uint32_t k = 0; k < ringSize; ++k) {
            const std::uint32_t nextRing = (ring + ringSize) % corners, beside = (k + 1) % ringSize;
            mesh.triangles.insert(mesh.triangles.end(), {ring + beside, ring + k, nextRing + beside,
                                                         nextRing + beside, ring + k, nextRing + k});
        }
}

Mesh Tube::Whole() const {
    Mesh mesh;
    Grow(mesh, /*share=*/1);
    JoinRings(mesh, sides, /*isClosed=*/false);
    return mesh;
}

Vec3 Tube::PlaceAt(float node) const {
    const auto before = std::min(ToInt<std::size_t>(node), nodes.size() - 1);
    return Lerp(nodes[before].place, nodes[std::min(before + 1, nodes.size() - 1)].place,
                node - static_cast<float>(before));
}

void Tube::Grow(Mesh& mesh, float share) const {
    constexpr float kPointed = 3;  // the number of nodes over which the end of a growing tube narrows
    const auto last = static_cast<float>(nodes.size() - 1);
    // The node that the tip has reached. For a whole tube it is beyond the last node, so that the end of the
    // tube is as thick as the rest.
    const float tip = share * (last + kPointed);
    mesh.vertices.clear();
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const auto node = static_cast<float>(i);
        // Each ring faces back along the tube, half-way between the directions of the pieces beside it.
        const Vec3 back = (i > 0 ? nodes[i - 1].place - nodes[i].place : Vec3{}) +
                          (i + 1 < nodes.size() ? nodes[i].place - nodes[i + 1].place : Vec3{});
        const Rotation turn =
            Rotation::Look(back == Vec3{} ? Vec3::Forward() : back.Normalized(), nodes[i].up.Normalized());
        // The square root makes the tip round instead of sharp.
        const float radiusHere = radius * std::sqrt(Clamp01((tip - node) / kPointed));
        const float shareOfLength = last > 0 ? node / last : 0;
        AddRing(mesh, PlaceAt(std::min(node, tip)), turn * Vec3::Right(), turn * Vec3::Up(), radiusHere,
                sides, colours.At(shareOfLength));
    }
}

}  // namespace engine
