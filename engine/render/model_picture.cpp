#include "engine/render/model_picture.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/render/environment.h"
#include "engine/render/solids.h"

namespace engine {

namespace {

constexpr int kSamplesAcross = 2;     // of a pixel
constexpr float kShadeReach = 0.03f;  // of half the picture: so far a part shades those behind it
constexpr float kShadow = 0.45f;
constexpr Colour kEdgeLight{0.5f, 0.34f, 0.26f, 0};

// The dusk's own light from above, below and behind, and a warm lamp at the viewer's left.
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
    const auto from = [&](Vec3 where, float wrap) {
        return std::max(0.0f, Dot(normal, where) * (1 - wrap) + wrap);
    };
    const float edge = 1 - std::abs(normal.z), up = normal.y * 0.5f + 0.5f;
    const Vec3 light = below * (1 - up) + above * up + lamp * from(lampFrom, 0.2f) +
                       fill * from(fillFrom, 0.3f) + rim * (edge * edge * up);
    const float glow = static_cast<float>(vertex.glow) / 255;
    constexpr float kLift = 0.035f;  // so that black stands out from a dark panel
    const Vec3 shown = Developed((colour * colour + Vec3::One() * kLift) *
                                 (light * (1 - glow) + Vec3::One() * (1.6f * glow)));
    return {shown.x, shown.y, shown.z, 1};
}

// Samples of a picture, several for each pixel, and how deep what they show lies.
struct Paper {
    struct Corner {
        Vec3 place;
        Colour colour;
    };

    int columns, rows;
    std::vector<Colour> samples = std::vector<Colour>(static_cast<std::size_t>(columns) * rows);
    std::vector<float> depths = std::vector<float>(samples.size(), kInfinity);

    void Add(const Corner& a, const Corner& b, const Corner& c);
    Colour Seen(int column, int row, float scale, int shadow) const;
};

void Paper::Add(const Corner& a, const Corner& b, const Corner& c) {
    const Vec3 toB = b.place - a.place, toC = c.place - a.place;
    const float area = toB.x * toC.y - toB.y * toC.x;
    if (std::abs(area) < 1e-6f) return;
    // How depth and colour change from one sample to the next, to the right and down.
    const auto slopes = [&](const auto& atB, const auto& atC) {
        return std::pair{(atB * toC.y + atC * -toB.y) * (1 / area),
                         (atC * toB.x + atB * -toC.x) * (1 / area)};
    };
    const auto [deeperRight, deeperDown] = slopes(toB.z, toC.z);
    const auto [colourRight, colourDown] = slopes(b.colour + a.colour * -1, c.colour + a.colour * -1);

    const std::array at{a.place, b.place, c.place};
    const auto [top, bottom] = std::minmax({a.place.y, b.place.y, c.place.y});
    for (int row = std::max(ToInt(top - 0.5f), 0); row <= std::min(ToInt(bottom), rows - 1); ++row) {
        const float y = static_cast<float>(row) + 0.5f;
        float from = kInfinity, to = -kInfinity;
        for (std::size_t i = 0; i < 3; ++i) {
            const Vec3 p = at[i], q = at[(i + 1) % 3];
            if ((p.y <= y) == (q.y <= y)) continue;
            const float x = p.x + (y - p.y) / (q.y - p.y) * (q.x - p.x);
            from = std::min(from, x), to = std::max(to, x);
        }
        if (from > to) continue;
        const int left = std::max(ToInt(std::ceil(from - 0.5f)), 0);
        const int end = std::min(ToInt(std::ceil(to - 0.5f)), columns);
        const float right = static_cast<float>(left) + 0.5f - a.place.x, down = y - a.place.y;
        float depth = a.place.z + deeperRight * right + deeperDown * down;
        Colour colour = a.colour + colourRight * right + colourDown * down;
        std::size_t i = static_cast<std::size_t>(row) * columns + left;
        for (int column = left; column < end; ++column, ++i) {
            if (depth < depths[i]) depths[i] = depth, samples[i] = colour;
            depth += deeperRight;
            colour = colour + colourRight;
        }
    }
}

// A sample with what its neighbours do to it: one that stands before it keeps the lamp's light away, and
// upper edges have that of the low moon behind them.
Colour Paper::Seen(int column, int row, float scale, int shadow) const {
    const std::size_t i = static_cast<std::size_t>(row) * columns + column;
    if (depths[i] == kInfinity) return Colour::Clear();
    const int edge = std::max(1, shadow / 2);
    const bool isEdge = row < edge || depths[i - static_cast<std::size_t>(edge) * columns] == kInfinity;
    const Colour lit = isEdge ? samples[i] + kEdgeLight : samples[i];
    float light = 1;
    if (column >= shadow && row >= shadow) {
        const float before =
            (depths[i] - depths[i - static_cast<std::size_t>(shadow) * (columns + 1)]) * scale;
        light -= kShadow * Clamp01(before / static_cast<float>(shadow) - 0.2f);
    }
    return {Clamp01(lit.r) * light, Clamp01(lit.g) * light, Clamp01(lit.b) * light, 1};
}

}  // namespace

ModelDrawing::ModelDrawing(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored) {
    const Matrix view =
        Matrix::Place({}, {}, {mirrored ? -1.0f : 1.0f, 1, 1}) * Matrix::Place({}, turn, Vec3::One());
    for (const Ref<Solids>& solids : top.GetAllBelow<Solids>(true)) {
        if (!solids->Shown()) continue;
        std::vector<Matrix> places;
        for (const Ref<SceneObject>& bone : solids->Bones())
            places.push_back(bone != &top && !bone->IsActiveSelf() ? Matrix{{}}
                                                                   : view * bone->ToWorldMatrix());
        solids->SetBones({});  // copies of a template look for their own
        Add(*solids->Shown(), places, material ? material : solids->SharedMaterial().Get());
    }
}

ModelDrawing::ModelDrawing(const Model& model, const Rotation& turn) {
    Add(model, std::vector(model.Bones().size(), Matrix::Place({}, turn, Vec3::One())), nullptr);
}

void ModelDrawing::Add(const Model& model, const std::vector<Matrix>& bones, const Material* material) {
    const Mesh& mesh = model.At(Model::Detail::Near);
    for (std::size_t first = 0; first + 2 < mesh.triangles.size(); first += 3) {
        if (bones[mesh.vertices[mesh.triangles[first]].bone].m[15] == 0) continue;  // hidden
        bool isSeen = false;
        for (std::size_t i = first; i < first + 3; ++i) {
            const std::uint32_t index = mesh.triangles[i];
            const Mesh::Vertex& vertex = mesh.vertices[index];
            const Vec3 place = bones[vertex.bone].Point(vertex.position);
            const Vec3 normal = bones[vertex.bone].Direction(mesh.Normal(index)).Normalized();
            isSeen |= normal.z < 0.01f;
            corners.push_back({place, LitCorner(vertex, normal, model, material)});
            low = {std::min(low.x, place.x), std::min(low.y, place.y)};
            high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        }
        if (!isSeen) corners.resize(corners.size() - 3);
    }
}

void ModelDrawing::Draw(std::vector<Colour>& picture, int width, int height, Vec2 middle, Vec2 right,
                        Vec2 up) const {
    const Vec2 size = high - low, centre = (low + high) / 2;
    const auto room = [](Vec2 half) { return std::max(half.Length() - 1, half.Length() / 2); };
    const float scale = 2 * std::min(room(right) / size.x, room(up) / size.y) * kSamplesAcross;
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
            Colour seen = Colour::Clear();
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
