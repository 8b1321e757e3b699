#include "engine/render/tube.h"

#include <cmath>

#include "engine/math/rotation.h"

namespace engine {

void AddRing(Mesh& mesh, Vec3 centre, Vec3 right, Vec3 up, float radius, int sides, const Colour& colour) {
    for (int corner = 0; corner < sides; ++corner) {
        const float angle = 2 * kPi * static_cast<float>(corner) / static_cast<float>(sides);
        const Vec3 outward = right * std::cos(angle) + up * std::sin(angle);
        mesh.Add(centre + outward * radius, outward, colour, 0, 0);
    }
}

void JoinRings(Mesh& mesh, int sides, bool isClosed) {
    const auto corners = static_cast<std::uint32_t>(mesh.vertices.size()),
               around = static_cast<std::uint32_t>(sides);
    for (std::uint32_t ring = 0; ring + (isClosed ? 0 : around) < corners; ring += around)
        for (std::uint32_t k = 0; k < around; ++k) {
            const std::uint32_t next = (ring + around) % corners, beside = (k + 1) % around;
            mesh.triangles.insert(mesh.triangles.end(), {ring + beside, ring + k, next + beside,
                                                         next + beside, ring + k, next + k});
        }
}

Mesh Tube::Whole() const {
    Mesh mesh;
    Grow(mesh, 1);
    JoinRings(mesh, sides, false);
    return mesh;
}

Vec3 Tube::PlaceAt(float node) const {
    const auto before = std::min(ToInt<std::size_t>(node), nodes.size() - 1);
    return Lerp(nodes[before].place, nodes[std::min(before + 1, nodes.size() - 1)].place,
                node - static_cast<float>(before));
}

void Tube::Grow(Mesh& mesh, float share) const {
    constexpr float kPointed = 3;  // nodes
    const auto last = static_cast<float>(nodes.size() - 1);
    const float tip = share * (last + kPointed);
    mesh.vertices.clear();
    for (std::size_t i = 0; i < nodes.size(); ++i) {
        const auto node = static_cast<float>(i);
        const Vec3 back = (i > 0 ? nodes[i - 1].place - nodes[i].place : Vec3{}) +
                          (i + 1 < nodes.size() ? nodes[i].place - nodes[i + 1].place : Vec3{});
        const Rotation turn =
            Rotation::Look(back == Vec3{} ? Vec3::Forward() : back.Normalized(), nodes[i].up.Normalized());
        AddRing(mesh, PlaceAt(std::min(node, tip)), turn * Vec3::Right(), turn * Vec3::Up(),
                radius * std::sqrt(Clamp01((tip - node) / kPointed)), sides,
                colours.At(last > 0 ? node / last : 0));
    }
}

}  // namespace engine
