#include "engine/render/model_picture.h"

#include <algorithm>
#include <cmath>

#include "engine/render/solids.h"

namespace engine {

namespace {

constexpr int kSamplesAcross = 2;    // of a pixel
constexpr float kInkWidth = 0.012f;  // of the picture's height
const Colour kPictureInk = Colour::Hex(0x14122A);

Colour LitCorner(const Mesh::Vertex& vertex, Vec3 normal, const Model& model, const Material* material) {
    Colour colour = Colour{static_cast<float>(vertex.colour[0]), static_cast<float>(vertex.colour[1]),
                           static_cast<float>(vertex.colour[2]), 255} *
                    (1.0f / 255);
    if (vertex.named > 0) {
        const Model::NamedColour& named = model.Colours()[vertex.named - 1u];
        const Colour* replaced = material ? material->Replacing(named.name) : nullptr;
        colour = colour * (replaced ? *replaced : named.colour) * (1 / Model::kPlainShade);
    }
    const float light = 0.95f + 0.5f * Dot(normal, Vec3{-0.25f, 0.8f, -0.55f});
    const Colour lift{0.07f, 0.07f, 0.08f, 0};  // so that black stands out from a dark panel
    return (colour * Lerp(light, 1.15f, static_cast<float>(vertex.glow) / 255) + lift).WithAlpha(1);
}

float Across(Vec3 a, Vec3 b, Vec2 point) {
    return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x);
}

// Marks what lies within `reach` of a mark, in a row (`step` 1) or in a column.
std::vector<char> Widened(const std::vector<char>& marks, int step, int reach) {
    std::vector<char> wide = marks;
    for (std::ptrdiff_t i = 0; i < std::ssize(marks); ++i)
        if (marks[i])
            for (int away = -reach; away <= reach; ++away)
                if (const auto j = i + away * step; j >= 0 && j < std::ssize(marks)) wide[j] = true;
    return wide;
}

}  // namespace

ModelPicture::ModelPicture(SceneObject& top, const Material* material, const Rotation& turn, bool mirrored) {
    const Matrix view =
        Matrix::Place({}, {}, {mirrored ? -1.0f : 1.0f, 1, 1}) * Matrix::Place({}, turn, Vec3::One());
    for (const Ref<Solids>& solids : top.GetAllBelow<Solids>(true)) {
        if (!solids->Shown()) continue;
        const Model& model = *solids->Shown();
        const Mesh& mesh = model.At(Model::Detail::Near);
        std::vector<Matrix> places;
        const std::vector<Ref<SceneObject>> bones = solids->Bones();
        for (const auto& bone : bones) places.push_back(view * bone->ToWorldMatrix());
        solids->SetBones({});  // copies of a template look for their own

        for (const std::uint32_t index : mesh.triangles) {
            const Mesh::Vertex& vertex = mesh.vertices[index];
            if (bones[vertex.bone] != &top && !bones[vertex.bone]->IsActiveSelf()) continue;
            const Vec3 normal{static_cast<float>(vertex.normal[0]), static_cast<float>(vertex.normal[1]),
                              static_cast<float>(vertex.normal[2])};
            const Vec3 place = places[vertex.bone].Point(vertex.position);
            corners.push_back(
                {place, LitCorner(vertex, places[vertex.bone].Direction(normal).Normalized(), model,
                                  material ? material : solids->SharedMaterial().Get())});
            low = {std::min(low.x, place.x), std::min(low.y, place.y)};
            high = {std::max(high.x, place.x), std::max(high.y, place.y)};
        }
    }
}

std::vector<Colour> ModelPicture::Draw(int width, int height) const {
    const int columns = width * kSamplesAcross, rows = height * kSamplesAcross;
    const Vec2 room{static_cast<float>(columns), static_cast<float>(rows)}, middle = (low + high) / 2;
    const int ink = std::max(kSamplesAcross, ToInt(room.y * kInkWidth));
    const float margin = 2 * static_cast<float>(ink + 1);
    const float scale = std::min((room.x - margin) / (high.x - low.x), (room.y - margin) / (high.y - low.y));
    const auto onPaper = [&](Vec3 p) {
        return Vec3{room.x / 2 + (p.x - middle.x) * scale, room.y / 2 - (p.y - middle.y) * scale, p.z};
    };

    std::vector<Colour> samples(static_cast<std::size_t>(columns) * rows, kPictureInk);
    std::vector<float> depths(samples.size(), kInfinity);
    std::vector<char> covered(samples.size());
    for (std::size_t first = 0; first + 2 < corners.size(); first += 3) {
        const Corner* corner = &corners[first];
        const Vec3 a = onPaper(corner[0].place), b = onPaper(corner[1].place), c = onPaper(corner[2].place);
        const float area = Across(a, b, {c.x, c.y});
        if (area == 0) continue;
        const auto [left, right] = std::minmax({a.x, b.x, c.x});
        const auto [top, bottom] = std::minmax({a.y, b.y, c.y});
        for (int y = std::max(ToInt(top), 0); y <= std::min(ToInt(bottom), rows - 1); ++y) {
            for (int x = std::max(ToInt(left), 0); x <= std::min(ToInt(right), columns - 1); ++x) {
                const Vec2 point{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
                const float u = Across(b, c, point) / area, v = Across(c, a, point) / area, w = 1 - u - v;
                const float depth = a.z * u + b.z * v + c.z * w;
                const std::size_t i = static_cast<std::size_t>(y) * columns + x;
                if (std::min({u, v, w}) < -1e-4f || depth >= depths[i]) continue;
                depths[i] = depth;
                samples[i] = corner[0].colour * u + corner[1].colour * v + corner[2].colour * w;
                covered[i] = true;
            }
        }
    }
    covered = Widened(Widened(covered, 1, ink), columns, ink);

    std::vector<Colour> picture(static_cast<std::size_t>(width) * height, Colour::Clear());
    for (int y = 0; y < rows; ++y) {
        for (int x = 0; x < columns; ++x) {
            const std::size_t i = static_cast<std::size_t>(y) * columns + x;
            if (!covered[i]) continue;
            const Colour seen{Clamp01(samples[i].r), Clamp01(samples[i].g), Clamp01(samples[i].b), 1};
            Colour& pixel =
                picture[static_cast<std::size_t>(y / kSamplesAcross) * width + x / kSamplesAcross];
            pixel = pixel + seen * (1.0f / (kSamplesAcross * kSamplesAcross));
        }
    }
    return picture;
}

}  // namespace engine
