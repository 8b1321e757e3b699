#include "engine/render/model_picture.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/environment.h"
#include "engine/render/solids.h"

namespace engine {

namespace {

constexpr int kSamplesAcross = 2;     // samples in the width of a pixel, and in its height
constexpr float kShadeReach = 0.03f;  // how far a part casts its shadow, as a part of half the picture
constexpr Matrix kHiddenBone{{}};     // the place of a bone that isn't shown
constexpr float kShadow = 0.45f;      // how much light the shadow takes away
// Added to upper edges, as if a low moon were behind them.
constexpr Colour kEdgeLight{0.5f, 0.34f, 0.26f, 0};

// The colour of a corner in the light of the icons. From above, below and behind comes the light of the
// default Air. A warm lamp at the viewer's left and a weak light from the right are added.
Colour LitCorner(const Mesh::Vertex& vertex, Vec3 normal, const Model& model, const Material* material) {
    static const Air dusk;
    static const Vec3 lampFrom = Vec3{-0.5f, 0.75f, -0.6f}.Normalized(),
                      lamp = Shine{Colour::Hex(0xFFE2C4), 2.1f}.Linear();
    static const Vec3 fillFrom = Vec3{0.7f, 0.1f, -0.6f}.Normalized(),
                      fill = Shine{dusk.fill.colour, 0.55f}.Linear();
    static const Vec3 above = dusk.above.Linear(), below = dusk.below.Linear(), rim = dusk.rim.Linear();

    Vec3 colour = Vec3{static_cast<float>(vertex.colour[0]), static_cast<float>(vertex.colour[1]),
                       static_cast<float>(vertex.colour[2])} /
                  255;
    if (vertex.named > 0) {
        const Model::NamedColour& named = model.Colours()[vertex.named - 1u];
        const Colour* replaced = material ? material->Replacing(named.name) : nullptr;
        const Colour& own = replaced ? *replaced : named.colour;
        colour = colour * Vec3{own.r, own.g, own.b} / Model::kPlainShade;
    }
    // How much of a light the surface gets. With a higher `wrap`, some light reaches sides that face away.
    const auto shareFrom = [&](Vec3 direction, float wrap) {
        return std::max(0.0f, Dot(normal, direction) * (1 - wrap) + wrap);
    };
    const float edge = 1 - std::abs(normal.z), up = normal.y * 0.5f + 0.5f;
    const Vec3 light = below * (1 - up) + above * up + lamp * shareFrom(lampFrom, 0.2f) +
                       fill * shareFrom(fillFrom, 0.3f) + rim * (edge * edge * up);
    const float glow = static_cast<float>(vertex.glow) / 255;
    constexpr float kLift = 0.035f;       // makes black things visible on a dark panel
    constexpr float kLightOfGlow = 1.6f;  // replaces the light on surfaces that glow
    const Vec3 shown = Developed((colour * colour + Vec3::One() * kLift) *
                                 (light * (1 - glow) + Vec3::One() * (kLightOfGlow * glow)));
    return {shown.x, shown.y, shown.z, 1};
}

// A picture that is being drawn. It has several samples for each pixel, and keeps the distance of the thing
// that each sample shows. So triangles can be added in any order.
struct Paper {
    struct Corner {
        Vec3 place;
        Colour colour;
    };

    int columns, rows;
    std::vector<Colour> samples = std::vector<Colour>(static_cast<std::size_t>(columns) * rows);
    std::vector<float> depths = std::vector<float>(samples.size(), kInfinity);

    void Add(const Corner& a, const Corner& b, const Corner& c);
    // The colour of a sample, with shadows and edge light. `scale` is the number of samples in a metre, and
    // `shadow` the reach of shadows in samples.
    Colour Seen(int column, int row, float scale, int shadow) const;
};

void Paper::Add(const Corner& a, const Corner& b, const Corner& c) {
    const Vec3 toB = b.place - a.place, toC = c.place - a.place;
    const float area = toB.x * toC.y - toB.y * toC.x;
    if (std::abs(area) < 1e-6f) return;
    // How a value changes from one sample to the next, to the right and down, if it changes by `atB` and
    // `atC` on the way from `a` to the other two corners.
    const auto slopes = [&](const auto& atB, const auto& atC) {
        return std::pair{(atB * toC.y + atC * -toB.y) * (1 / area),
                         (atC * toB.x + atB * -toC.x) * (1 / area)};
    };
    const auto [deeperRight, deeperDown] = slopes(toB.z, toC.z);
    const auto [colourRight, colourDown] = slopes(b.colour + a.colour * -1, c.colour + a.colour * -1);

    // In each row, the triangle covers the samples between its left and its right side. The middle of a
    // sample counts, which is 0.5 farther than its number.
    const std::array places{a.place, b.place, c.place};
    const auto [top, bottom] = std::minmax({a.place.y, b.place.y, c.place.y});
    for (int row = std::max(ToInt(top - 0.5f), 0); row <= std::min(ToInt(bottom), rows - 1); ++row) {
        const float y = static_cast<float>(row) + 0.5f;
        float left = kInfinity, right = -kInfinity;
        for (std::size_t i = 0; i < 3; ++i) {
            const Vec3 p = places[i], q = places[(i + 1) % 3];
            const bool crossesRow = (p.y <= y) != (q.y <= y);
            if (!crossesRow) continue;
            const float x = p.x + (y - p.y) / (q.y - p.y) * (q.x - p.x);
            left = std::min(left, x);
            right = std::max(right, x);
        }
        if (left > right) continue;
        const int first = std::max(ToInt(std::ceil(left - 0.5f)), 0);
        const int end = std::min(ToInt(std::ceil(right - 0.5f)), columns);
        const float fromA = static_cast<float>(first) + 0.5f - a.place.x, belowA = y - a.place.y;
        float depth = a.place.z + deeperRight * fromA + deeperDown * belowA;
        Colour colour = a.colour + colourRight * fromA + colourDown * belowA;
        std::size_t i = static_cast<std::size_t>(row) * columns + first;
        for (int column = first; column < end; ++column, ++i) {
            if (depth < depths[i]) {
                depths[i] = depth;
                samples[i] = colour;
            }
            depth += deeperRight;
            colour = colour + colourRight;
        }
    }
}

Colour Paper::Seen(int column, int row, float scale, int shadow) const {
    const std::size_t i = static_cast<std::size_t>(row) * columns + column;
    if (depths[i] == kInfinity) return Colour::Clear();
    // A sample is on an upper edge if the picture is empty a little above it.
    const int edge = std::max(1, shadow / 2);
    const bool isEdge = row < edge || depths[i - static_cast<std::size_t>(edge) * columns] == kInfinity;
    const Colour lit = isEdge ? samples[i] + kEdgeLight : samples[i];
    // The lamp is at the upper left. Something there that is nearer to the viewer casts a shadow here.
    float light = 1;
    if (column >= shadow && row >= shadow) {
        const std::size_t towardsLamp = i - static_cast<std::size_t>(shadow) * (columns + 1);
        // A step of up to a fifth of the shadow's reach casts no shadow.
        const float nearerBy = (depths[i] - depths[towardsLamp]) * scale;  // in samples
        light -= kShadow * Clamp01(nearerBy / static_cast<float>(shadow) - 0.2f);
    }
    return {Clamp01(lit.r) * light, Clamp01(lit.g) * light, Clamp01(lit.b) * light, 1};
}

}  // namespace

ModelDrawing::ModelDrawing(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored) {
    const Matrix view =
        Matrix::Place({}, {}, {mirrored ? -1.0f : 1.0f, 1, 1}) * Matrix::Place({}, turn, Vec3::One());
    for (const Ref<Solids>& solids : top.GetAllBelow<Solids>(/*withInactive=*/true)) {
        if (!solids->Shown()) continue;
        std::vector<Matrix> places;
        for (const Ref<SceneObject>& bone : solids->Bones()) {
            const bool isHidden = bone != &top && !bone->IsActiveSelf();
            places.push_back(isHidden ? kHiddenBone : view * bone->ToWorldMatrix());
        }
        // Forgets the bones: `top` may belong to a template, whose copies must look for their own bones.
        solids->SetBones({});
        Add(*solids->Shown(), places, material ? material : solids->SharedMaterial().Get());
    }
}

ModelDrawing::ModelDrawing(const Model& model, const Rotation& turn) {
    Add(model, std::vector(model.Bones().size(), Matrix::Place({}, turn, Vec3::One())), nullptr);
}

void ModelDrawing::Add(const Model& model, const std::vector<Matrix>& bones, const Material* material) {
    const Mesh& mesh = model.At(Model::Detail::Near);
    for (std::size_t first = 0; first + 2 < mesh.triangles.size(); first += 3) {
        const Matrix& boneOfTriangle = bones[mesh.vertices[mesh.triangles[first]].bone];
        if (boneOfTriangle.m[15] == 0) continue;  // only kHiddenBone has a 0 there
        bool facesViewer = false;
        for (std::size_t i = first; i < first + 3; ++i) {
            const std::uint32_t index = mesh.triangles[i];
            const Mesh::Vertex& vertex = mesh.vertices[index];
            const Vec3 place = bones[vertex.bone].Point(vertex.position);
            const Vec3 normal = bones[vertex.bone].Direction(mesh.Normal(index)).Normalized();
            facesViewer |= normal.z < 0.01f;  // the viewer looks along the z axis
            corners.push_back({place, LitCorner(vertex, normal, model, material)});
            low = {std::min(low.x, place.x), std::min(low.y, place.y)};
            high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        }
        if (!facesViewer) corners.resize(corners.size() - 3);
    }
}

void ModelDrawing::Draw(std::vector<Colour>& picture, int width, int height, Vec2 middle, Vec2 right,
                        Vec2 up) const {
    const Vec2 size = high - low, centre = (low + high) / 2;
    // One pixel stays free at each edge, unless the box is tiny.
    const auto usable = [](Vec2 toEdge) { return std::max(toEdge.Length() - 1, toEdge.Length() / 2); };
    const float scale = 2 * std::min(usable(right) / size.x, usable(up) / size.y) * kSamplesAcross;
    const Vec2 x = right.Normalized() * scale, y = up.Normalized() * scale;
    Paper paper{width * kSamplesAcross, height * kSamplesAcross};
    const auto onPaper = [&](const Corner& corner) {
        const Vec2 place =
            middle * kSamplesAcross + x * (corner.place.x - centre.x) + y * (corner.place.y - centre.y);
        return Paper::Corner{{place.x, static_cast<float>(paper.rows) - place.y, corner.place.z},
                             corner.colour};
    };
    for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
        paper.Add(onPaper(corners[i]), onPaper(corners[i + 1]), onPaper(corners[i + 2]));

    const int shadow =
        std::max(1, ToInt(std::min(right.Length(), up.Length()) * kShadeReach * kSamplesAcross));
    for (int row = 0; row < height; ++row) {
        for (int column = 0; column < width; ++column) {
            Colour seen = Colour::Clear();  // the average of the pixel's samples
            for (int i = 0; i < kSamplesAcross * kSamplesAcross; ++i)
                seen = seen + paper.Seen(column * kSamplesAcross + i % kSamplesAcross,
                                         row * kSamplesAcross + i / kSamplesAcross, scale, shadow);
            if (seen.a == 0) continue;
            seen = seen * (1.0f / (kSamplesAcross * kSamplesAcross));
            Colour& pixel = picture[static_cast<std::size_t>(row) * width + column];
            pixel = seen + pixel * (1 - seen.a);
        }
    }
}

}  // namespace engine
