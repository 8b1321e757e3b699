#include "engine/render/solid.h"

#include <algorithm>
#include <array>

namespace engine {

// The constants are those of a common hash function. They have no meaning of their own.
float NoiseOf(std::uint32_t number) {
    number = number * 747796405u + 2891336453u;
    number = ((number >> ((number >> 28) + 4)) ^ number) * 277803737u;
    return static_cast<float>((number >> 22 ^ number) & 0xFFFF) / 65536.0f;
}

std::uint32_t Mesh::Add(Vec3 position, Vec3 normal, const Colour& colour, float glow, int bone) {
    const auto corner = static_cast<std::uint32_t>(vertices.size());
    vertices.push_back({.position = position,
                        .normal = {},
                        .bone = static_cast<std::uint8_t>(bone),
                        .colour = {ToByte(colour.r), ToByte(colour.g), ToByte(colour.b)},
                        .glow = ToByte(glow),
                        .named = 0,
                        .wound = 0});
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
    x = ToInt<std::int8_t>(n.x);
    y = ToInt<std::int8_t>(n.y);
    z = ToInt<std::int8_t>(n.z);
}

namespace {

constexpr float kTopBrightness = 1.06f;  // Solid::foot is the brightness at the other end

Colour Shade(const Colour& colour, float brightness) {
    return {colour.r * brightness, colour.g * brightness, colour.b * brightness, colour.a};
}

// A box has 24 corners, four for each of its six sides. Where the edges are rounded, the corners of
// neighbouring sides stand apart, and triangles fill the gap between them.
// - Sides are numbered `axis * 2 + end`. `end` is 0 at the lower end of the axis and 1 at the upper end.
// - The corners of a side are numbered `side * 4 + i`, with i from 0 to 3. If i contains bit 1, the corner
//   lies at the upper end of the next axis. If i contains bit 2, the corner lies at the upper end of the
//   axis after that.
constexpr int kBoxCorners = 24;
struct BoxTriangles {
    std::array<std::array<std::uint8_t, 6>, 6> sides;
    std::vector<std::uint8_t> edges;  // between two sides, and at the eight tips, where three sides meet
};

// The place of a corner in a box of twice the size `half`.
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

// The number of the corner at one of the eight tips. `ends` tells which tip, with 0 or 1 for each axis, and
// `axis` which of the three sides that meet there.
int CornerOn(int axis, const std::array<int, 3>& ends) {
    return (axis * 2 + ends[axis]) * 4 + ends[(axis + 1) % 3] + 2 * ends[(axis + 2) % 3];
}

BoxTriangles MakeBoxTriangles() {
    BoxTriangles result;
    // Puts the corners of a triangle into the order in which it can be seen from outside. Any rounded box
    // serves to find that out.
    const auto turned = [](int a, int b, int c) {
        constexpr float kRound = 0.2f;
        const Vec3 half = Vec3::One();
        const Vec3 pa = BoxCorner(a, half, kRound), pb = BoxCorner(b, half, kRound),
                   pc = BoxCorner(c, half, kRound);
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
    // The twelve edges: four along each axis. Each lies between a side of `axis` and a side of `next`.
    for (int axis = 0; axis < 3; ++axis) {
        const int next = (axis + 1) % 3, along = (axis + 2) % 3;
        for (int i = 0; i < 4; ++i) {
            std::array<int, 3> lowTip{};  // the two tips that the edge connects
            lowTip[axis] = i % 2;
            lowTip[next] = i / 2;
            std::array<int, 3> highTip = lowTip;
            highTip[along] = 1;
            add(CornerOn(axis, lowTip), CornerOn(axis, highTip), CornerOn(next, highTip));
            add(CornerOn(axis, lowTip), CornerOn(next, highTip), CornerOn(next, lowTip));
        }
    }
    for (int tip = 0; tip < 8; ++tip) {
        const std::array ends{tip & 1, tip >> 1 & 1, tip >> 2 & 1};
        add(CornerOn(0, ends), CornerOn(1, ends), CornerOn(2, ends));
    }
    return result;
}

// Adds a box, or the slice of it between `from` and `to`, which are parts of its height. Where the slice ends
// within the box, its edges are sharp. Its end face lies a little inside the slice, because two faces at the
// same place would flicker when a cut opens the box there.
void AddBox(Mesh& mesh, const Solid& solid, bool isNear, float from = 0, float to = 1) {
    constexpr float kSunk = 0.004f;  // metres
    static const BoxTriangles triangles = MakeBoxTriangles();
    const Vec3 size = solid.size, half = size / 2;
    const float largestRound = 0.46f * std::min({size.x, size.y, size.z});  // leaves a part of each side flat
    const float round = isNear ? std::min(solid.round, largestRound) : 0;
    const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (int corner = 0; corner < kBoxCorners; ++corner) {
        Vec3 p = BoxCorner(corner, half, round);
        const int axis = corner / 8;
        const bool isEndFace = axis == 1;
        const float sunk = isEndFace ? kSunk : 0;
        if (p.y > 0 && to < 1)
            p.y = to * size.y - half.y - sunk;
        else if (p.y < 0 && from > 0)
            p.y = from * size.y - half.y + sunk;
        const float height = p.y / size.y + 0.5f;
        Vec3 normal;
        const bool isUpperEnd = corner / 4 % 2;
        normal[axis] = isUpperEnd ? 1.0f : -1.0f;
        // The sides of a box that tapers or leans face up or down a little.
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
    // If a cylinder tapers, its sides face up a little.
    const float slope = size.x / 2 * (1 - solid.taper.x) / size.y;
    // Four corners at each angle: of the lower end, of the side's lower and upper edge, and of the upper end.
    for (std::uint32_t i = 0; i < count; ++i) {
        const float angle = 2 * kPi * static_cast<float>(i) / static_cast<float>(count);
        const Vec3 out{std::cos(angle), 0, std::sin(angle)};
        const Vec3 rim = out * Vec3{size.x / 2, 0, size.z / 2};
        const Vec3 foot = solid.place.Point(rim - Vec3{0, size.y / 2, 0});
        // `taper.x` applies to the depth too, so that the top is as round as the foot.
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
        // The ends are fans of triangles that all begin at the first angle.
        if (i < 2) continue;
        const std::uint32_t before = (i - 1) * 4;
        const bool hasTop = !(solid.open & Solid::kTop) && solid.taper.x > 0;
        const bool hasBottom = !(solid.open & Solid::kBottom);
        if (hasTop) add(3, a + 3, before + 3);
        if (hasBottom) add(0, before, a);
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
            // No index, only a number that differs from corner to corner.
            const auto cornerNumber = first + static_cast<std::uint32_t>(y * 131 + x);
            const float brightness =
                LerpUnclamped(solid.foot, 1, height) * (1 - solid.uneven * NoiseOf(cornerNumber));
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

// A piece of a hollow ball. If the outlines of two pieces have an edge in common, there is no gap between
// them.
void AddShell(Mesh& mesh, const Solid& solid) {
    const Vec3 outer = solid.size / 2, inner = outer - Vec3::One() * solid.thick;
    std::vector<Vec3> rim;
    Vec3 middle;
    for (const Vec2 degrees : solid.outline) {
        rim.push_back(Rotation::Euler(-degrees.y, degrees.x, 0).Forward());
        middle += rim.back();
    }
    middle = middle.Normalized();
    // `seenFrom` is the direction from which the triangle must be visible.
    const auto add = [&](Vec3 a, Vec3 b, Vec3 c, Vec3 seenFrom, float brightness) {
        Vec3 normal = Cross(b - a, c - a);
        if (Dot(normal, seenFrom) < 0) {
            std::swap(b, c);
            normal = -normal;
        }
        for (const Vec3 corner : {a, b, c}) {
            const float height = corner.y / solid.size.y + 0.5f;  // from 0 at the foot to 1
            const Colour colour =
                Shade(solid.colour, brightness * LerpUnclamped(solid.foot, kTopBrightness, height));
            mesh.triangles.push_back(mesh.Add(solid.place.Point(corner), solid.place.Direction(normal),
                                              colour, solid.glow, solid.bone));
        }
    };
    for (std::size_t i = 0; i < rim.size(); ++i) {
        constexpr float kOutside = 1, kInside = 0.6f, kEdge = 0.85f;  // brightness
        const Vec3 a = rim[i], b = rim[(i + 1) % rim.size()];
        const Vec3 away = a + b - middle * Dot(a + b, middle);  // from the middle of the piece to this edge
        add(middle * outer, a * outer, b * outer, middle, kOutside);
        add(middle * inner, a * inner, b * inner, -middle, kInside);
        add(a * outer, b * outer, b * inner, away, kEdge);
        add(a * outer, b * inner, a * inner, away, kEdge);
    }
}

// The triangles of a mirrored solid would only be seen from inside. So the order of their corners is
// reversed, beginning with the index `first`.
void TurnIfMirrored(Mesh& mesh, const Solid& solid, std::size_t first) {
    const Vec3 right = solid.place.Direction(Vec3::Right()), up = solid.place.Direction(Vec3::Up());
    if (Dot(Cross(right, up), solid.place.Direction(Vec3::Forward())) >= 0) return;
    for (std::size_t i = first; i < mesh.triangles.size(); i += 3)
        std::swap(mesh.triangles[i + 1], mesh.triangles[i + 2]);
}

}  // namespace

void AddSolid(Mesh& mesh, const Solid& solid, bool isNear) {
    const std::size_t first = mesh.triangles.size(), firstCorner = mesh.vertices.size();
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
    // A solid that shines by itself, such as a lamp, needs no normals for its light. Solid.glsl uses them to
    // enlarge it when it is far away, so they point away from its middle.
    if (solid.glow < 1) return;
    for (std::size_t corner = firstCorner; corner < mesh.vertices.size(); ++corner)
        mesh.SetNormal(static_cast<std::uint32_t>(corner),
                       mesh.vertices[corner].position - solid.place.Point({}));
}

void AddSolidInRegions(Mesh& mesh, const Solid& solid) {
    constexpr bool kIsNear = true;
    const auto setRegionOfNewTriangles = [&](int region) {
        mesh.regions.resize(mesh.triangles.size() / 3, static_cast<std::uint8_t>(region));
    };
    if (solid.slices.empty()) {
        AddSolid(mesh, solid, kIsNear);
        setRegionOfNewTriangles(solid.region);
        return;
    }

    constexpr std::uint32_t kBottomFace = 8, kTopFace = 12;  // the numbers of their first corners in a box
    const std::size_t first = mesh.triangles.size();
    const Solid::Slice* below = nullptr;
    for (const Solid::Slice& slice : solid.slices) {
        const auto corner = static_cast<std::uint32_t>(mesh.vertices.size());
        if (below)
            mesh.seams.push_back(
                {{below->region, slice.region}, {corner - kBoxCorners + kTopFace, corner + kBottomFace}});
        AddBox(mesh, solid, kIsNear, below ? below->top : 0, slice.top);
        setRegionOfNewTriangles(slice.region);
        below = &slice;
    }
    TurnIfMirrored(mesh, solid, first);
}

}  // namespace engine
