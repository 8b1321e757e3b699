#include "engine/render/solid.h"

#include <algorithm>
#include <array>

namespace engine {

float NoiseOf(std::uint32_t number) {
    number = number * 747796405u + 2891336453u;
    number = ((number >> ((number >> 28) + 4)) ^ number) * 277803737u;
    return static_cast<float>((number >> 22 ^ number) & 0xFFFF) / 65536.0f;
}

std::uint32_t Mesh::Add(Vec3 position, Vec3 normal, const Colour& colour, float glow, int bone) {
    const auto corner = static_cast<std::uint32_t>(vertices.size());
    vertices.push_back({position,
                        {},
                        static_cast<std::uint8_t>(bone),
                        {ToByte(colour.r), ToByte(colour.g), ToByte(colour.b)},
                        ToByte(glow),
                        0,
                        0});
    SetNormal(corner, normal);
    return corner;
}

Vec3 Mesh::Normal(std::uint32_t corner) const {
    const auto& [x, y, z] = vertices[corner].normal;
    return Vec3{static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)} / 127;
}

void Mesh::SetNormal(std::uint32_t corner, Vec3 normal) {
    const Vec3 n = normal.Normalized() * 127;
    auto& [x, y, z] = vertices[corner].normal;
    x = ToInt<std::int8_t>(n.x), y = ToInt<std::int8_t>(n.y), z = ToInt<std::int8_t>(n.z);
}

namespace {

constexpr float kTopBrightness = 1.06f;

Colour Shade(const Colour& colour, float brightness) {
    return {colour.r * brightness, colour.g * brightness, colour.b * brightness, colour.a};
}

// A box has 24 corners: four for each side, which stand apart where its edges are rounded. Corner
// `side * 4 + i` of side `axis * 2 + (0 low, 1 high)` lies high on the next axis when i has bit 1, and on the
// one after when it has bit 2.
struct BoxTriangles {
    std::array<std::array<std::uint8_t, 6>, 6> sides;
    std::vector<std::uint8_t> edges;  // between the sides, and over the eight tips
};

Vec3 BoxCorner(int corner, Vec3 half, float round) {
    const int side = corner / 4, axis = side / 2;
    Vec3 p;
    p[axis] = side % 2 ? half[axis] : -half[axis];
    for (const int next : {1, 2}) {
        const int other = (axis + next) % 3;
        const float reach = half[other] - round;
        p[other] = corner & next ? reach : -reach;
    }
    return p;
}

int CornerOn(int axis, const std::array<int, 3>& high) {
    return (axis * 2 + high[axis]) * 4 + high[(axis + 1) % 3] + 2 * high[(axis + 2) % 3];
}

BoxTriangles MakeBoxTriangles() {
    BoxTriangles result;
    // Turns a triangle so that it can be seen from outside.
    const auto turned = [](int a, int b, int c) {
        const Vec3 half = Vec3::One();
        const Vec3 pa = BoxCorner(a, half, 0.2f), pb = BoxCorner(b, half, 0.2f),
                   pc = BoxCorner(c, half, 0.2f);
        if (Dot(Cross(pb - pa, pc - pa), pa + pb + pc) < 0) std::swap(b, c);
        return std::array{static_cast<std::uint8_t>(a), static_cast<std::uint8_t>(b),
                          static_cast<std::uint8_t>(c)};
    };
    const auto add = [&](int a, int b, int c) {
        for (const std::uint8_t corner : turned(a, b, c)) result.edges.push_back(corner);
    };
    for (int side = 0; side < 6; ++side) {
        const int first = side * 4;
        const auto a = turned(first, first + 1, first + 3), b = turned(first, first + 3, first + 2);
        std::ranges::copy(b, std::ranges::copy(a, result.sides[side].begin()).out);
    }
    for (int axis = 0; axis < 3; ++axis) {
        const int next = (axis + 1) % 3, along = (axis + 2) % 3;
        for (int i = 0; i < 4; ++i) {
            std::array<int, 3> low{}, high{};
            low[axis] = high[axis] = i % 2;
            low[next] = high[next] = i / 2;
            high[along] = 1;
            add(CornerOn(axis, low), CornerOn(axis, high), CornerOn(next, high));
            add(CornerOn(axis, low), CornerOn(next, high), CornerOn(next, low));
        }
    }
    for (int tip = 0; tip < 8; ++tip) {
        const std::array high{tip & 1, tip >> 1 & 1, tip >> 2 & 1};
        add(CornerOn(0, high), CornerOn(1, high), CornerOn(2, high));
    }
    return result;
}

// `from` and `to` are parts of its height. Where a slice ends within the box, its edges are sharp and its end
// face lies a little sunk, so that nothing flickers when a cut lays it open.
void AddBox(Mesh& mesh, const Solid& solid, bool isNear, float from = 0, float to = 1) {
    constexpr float kSunk = 0.004f;
    static const BoxTriangles triangles = MakeBoxTriangles();
    const Vec3 size = solid.size, half = size / 2;
    const float round = isNear ? std::min(solid.round, 0.46f * std::min({size.x, size.y, size.z})) : 0;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (int corner = 0; corner < 24; ++corner) {
        Vec3 p = BoxCorner(corner, half, round);
        const int axis = corner / 8;
        const float sunk = axis == 1 ? kSunk : 0;
        if (p.y > 0 && to < 1)
            p.y = to * size.y - half.y - sunk;
        else if (p.y < 0 && from > 0)
            p.y = from * size.y - half.y + sunk;
        const float height = p.y / size.y + 0.5f;
        Vec3 normal;
        normal[axis] = corner / 4 % 2 ? 1.0f : -1.0f;
        // Sides that taper or lean look up or down.
        if (axis == 0) normal.y = (half.x * (1 - solid.taper.x) - normal.x * solid.lean.x) / size.y;
        if (axis == 2) normal.y = (half.z * (1 - solid.taper.y) - normal.z * solid.lean.y) / size.y;
        p.x = p.x * LerpUnclamped(1, solid.taper.x, height) + solid.lean.x * height;
        p.z = p.z * LerpUnclamped(1, solid.taper.y, height) + solid.lean.y * height;
        mesh.Add(solid.place.Point(p), solid.place.Direction(normal),
                 Shade(solid.colour, LerpUnclamped(solid.foot, kTopBrightness, height)), solid.glow,
                 solid.bone);
    }
    for (int side = 0; side < 6; ++side)
        if (!(solid.open >> side & 1))
            for (const std::uint8_t corner : triangles.sides[side]) mesh.triangles.push_back(first + corner);
    if (round > 0)
        for (const std::uint8_t corner : triangles.edges) mesh.triangles.push_back(first + corner);
}

void AddCylinder(Mesh& mesh, const Solid& solid) {
    const Vec3 size = solid.size;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    const auto count = static_cast<std::uint32_t>(solid.sides);
    const Colour low = Shade(solid.colour, solid.foot), high = Shade(solid.colour, kTopBrightness);
    const float slope = size.x / 2 * (1 - solid.taper.x) / size.y;
    for (std::uint32_t i = 0; i < count; ++i) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        const Vec3 out{std::cos(angle), 0, std::sin(angle)};
        const Vec3 rim = out * Vec3{size.x / 2, 0, size.z / 2};
        const Vec3 foot = solid.place.Point(rim - Vec3{0, size.y / 2, 0});
        const Vec3 top =
            solid.place.Point(rim * solid.taper.x + Vec3{solid.lean.x, size.y / 2, solid.lean.y});
        const Vec3 normal = solid.place.Direction(out + Vec3{0, slope, 0});
        mesh.Add(foot, solid.place.Direction(-Vec3::Up()), low, solid.glow, solid.bone);
        mesh.Add(foot, normal, low, solid.glow, solid.bone);
        mesh.Add(top, normal, high, solid.glow, solid.bone);
        mesh.Add(top, solid.place.Direction(Vec3::Up()), high, solid.glow, solid.bone);
    }
    const auto add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        mesh.triangles.insert(mesh.triangles.end(), {first + a, first + b, first + c});
    };
    for (std::uint32_t i = 0; i < count; ++i) {
        const std::uint32_t a = i * 4, b = (i + 1) % count * 4;
        add(a + 1, a + 2, b + 2);
        add(a + 1, b + 2, b + 1);
        if (i < 2) continue;
        const std::uint32_t before = (i - 1) * 4;
        if (!(solid.open & Solid::kTop) && solid.taper.x > 0) add(3, a + 3, before + 3);
        if (!(solid.open & Solid::kBottom)) add(0, before, a);
    }
}

void AddBall(Mesh& mesh, const Solid& solid) {
    const Vec3 half = solid.size / 2;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    const auto around = static_cast<std::uint32_t>(solid.sides), rings = around * 3 / 4;
    for (std::uint32_t ring = 0; ring <= rings; ++ring) {
        const float down = static_cast<float>(ring) / static_cast<float>(rings);
        for (std::uint32_t i = 0; i < around; ++i) {
            const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(around);
            const float width = std::sin(kPi * down);
            const Vec3 out{width * std::cos(angle), std::cos(kPi * down), width * std::sin(angle)};
            mesh.Add(solid.place.Point(out * half),
                     solid.place.Direction({out.x / half.x, out.y / half.y, out.z / half.z}),
                     Shade(solid.colour, LerpUnclamped(kTopBrightness, solid.foot, down)), solid.glow,
                     solid.bone);
        }
    }
    for (std::uint32_t ring = 0; ring < rings; ++ring) {
        for (std::uint32_t i = 0; i < around; ++i) {
            const std::uint32_t a = first + ring * around + i, b = first + ring * around + (i + 1) % around;
            if (ring > 0) mesh.triangles.insert(mesh.triangles.end(), {a, b, b + around});
            if (ring + 1 < rings) mesh.triangles.insert(mesh.triangles.end(), {a, b + around, a + around});
        }
    }
}

void AddSheet(Mesh& mesh, const Solid& solid) {
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    const int across = std::max(1, solid.across), up = std::max(1, solid.up);
    const Vec3 normal = solid.place.Direction(Vec3::Forward());
    for (int y = 0; y <= up; ++y) {
        const float height = static_cast<float>(y) / static_cast<float>(up);
        const float width = solid.size.x * LerpUnclamped(1, solid.taper.x, height);
        for (int x = 0; x <= across; ++x) {
            const float side = static_cast<float>(x) / static_cast<float>(across);
            const Vec3 p = solid.place.Point(
                {(side - 0.5f) * width + solid.lean.x * height, (height - 0.5f) * solid.size.y, 0});
            const float brightness =
                LerpUnclamped(solid.foot, 1, height) *
                (1 - solid.uneven * NoiseOf(first + static_cast<std::uint32_t>(y * 131 + x)));
            mesh.Add(p, normal, Shade(solid.colour, brightness), solid.glow, solid.bone);
        }
    }
    const auto row = static_cast<std::uint32_t>(across + 1);
    for (std::uint32_t y = 0; y < static_cast<std::uint32_t>(up); ++y) {
        for (std::uint32_t x = 0; x + 1 < row; ++x) {
            const std::uint32_t a = first + y * row + x, above = a + row;
            mesh.triangles.insert(mesh.triangles.end(), {a, a + 1, above + 1, a, above + 1, above});
        }
    }
}

// A piece of a hollow ball, which neighbours with the same points in their outlines join without a gap.
void AddShell(Mesh& mesh, const Solid& solid) {
    const Vec3 outer = solid.size / 2, inner = outer - Vec3::One() * solid.thick;
    std::vector<Vec3> rim;
    Vec3 middle;
    for (const Vec2 degrees : solid.outline) {
        rim.push_back(Rotation::Euler(-degrees.y, degrees.x, 0).Forward());
        middle += rim.back();
    }
    middle = middle.Normalized();
    const auto add = [&](Vec3 a, Vec3 b, Vec3 c, Vec3 seenFrom, float brightness) {
        Vec3 normal = Cross(b - a, c - a);
        if (Dot(normal, seenFrom) < 0) std::swap(b, c), normal = -normal;
        for (const Vec3 corner : {a, b, c})
            mesh.triangles.push_back(mesh.Add(
                solid.place.Point(corner), solid.place.Direction(normal),
                Shade(solid.colour,
                      brightness * LerpUnclamped(solid.foot, kTopBrightness, corner.y / solid.size.y + 0.5f)),
                solid.glow, solid.bone));
    };
    for (std::size_t i = 0; i < rim.size(); ++i) {
        constexpr float kInside = 0.6f, kEdge = 0.85f;
        const Vec3 a = rim[i], b = rim[(i + 1) % rim.size()], away = a + b - middle * Dot(a + b, middle);
        add(middle * outer, a * outer, b * outer, middle, 1);
        add(middle * inner, a * inner, b * inner, -middle, kInside);
        add(a * outer, b * outer, b * inner, away, kEdge);
        add(a * outer, b * inner, a * inner, away, kEdge);
    }
}

void TurnIfMirrored(Mesh& mesh, const Solid& solid, std::size_t first) {
    const Vec3 right = solid.place.Direction(Vec3::Right()), up = solid.place.Direction(Vec3::Up());
    if (Dot(Cross(right, up), solid.place.Direction(Vec3::Forward())) >= 0) return;
    for (std::size_t i = first; i < mesh.triangles.size(); i += 3)
        std::swap(mesh.triangles[i + 1], mesh.triangles[i + 2]);
}

}  // namespace

void AddSolid(Mesh& mesh, const Solid& solid, bool isNear) {
    const std::size_t first = mesh.triangles.size(), corners = mesh.vertices.size();
    switch (solid.shape) {
        case Solid::Shape::Box:
            AddBox(mesh, solid, isNear);
            break;
        case Solid::Shape::Cylinder:
            AddCylinder(mesh, solid);
            break;
        case Solid::Shape::Ball:
            AddBall(mesh, solid);
            break;
        case Solid::Shape::Sheet:
            AddSheet(mesh, solid);
            break;
        case Solid::Shape::Shell:
            AddShell(mesh, solid);
            break;
    }
    TurnIfMirrored(mesh, solid, first);
    // What shines needs no normals for its light. They tell the shader where to widen it from afar instead.
    for (std::size_t corner = corners; solid.glow >= 1 && corner < mesh.vertices.size(); ++corner)
        mesh.SetNormal(static_cast<std::uint32_t>(corner),
                       mesh.vertices[corner].position - solid.place.Point({}));
}

void AddSolidInRegions(Mesh& mesh, const Solid& solid) {
    const auto note = [&](int region) {
        mesh.regions.resize(mesh.triangles.size() / 3, static_cast<std::uint8_t>(region));
    };
    if (solid.slices.empty()) return AddSolid(mesh, solid, true), note(solid.region);

    constexpr std::uint32_t kCorners = 24, kBottomFace = 8, kTopFace = 12;
    const std::size_t first = mesh.triangles.size();
    const Solid::Slice* below = nullptr;
    for (const Solid::Slice& slice : solid.slices) {
        const auto corner = static_cast<std::uint32_t>(mesh.vertices.size());
        if (below)
            mesh.seams.push_back(
                {{below->region, slice.region}, {corner - kCorners + kTopFace, corner + kBottomFace}});
        AddBox(mesh, solid, true, below ? below->top : 0, slice.top);
        note(slice.region);
        below = &slice;
    }
    TurnIfMirrored(mesh, solid, first);
}

}  // namespace engine
