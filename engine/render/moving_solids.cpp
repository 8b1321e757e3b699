#include "engine/render/moving_solids.h"

#include "engine/render/material.h"

namespace engine {

void MovingSolids::Add(const Ref<Model>& model, std::span<const Matrix> bones,
                       std::span<const PointLight> lamps, const SolidLook& look) {
    Vec3 low = Vec3::One() * kInfinity, high = -low;
    float scale = 0;
    for (const Matrix& bone : bones) {
        const float* m = bone.m;
        // The second column of the matrix is the bone's upward direction, and the last one is its place.
        const Vec3 up{m[4], m[5], m[6]}, place{m[12], m[13], m[14]};
        if (up == Vec3{}) continue;  // a hidden bone is scaled to nothing
        low = Min(low, place);
        high = Max(high, place);
        scale = std::max(scale, up.Length());
    }
    if (scale == 0 || look.tint.a <= 0) return;  // nothing of the thing can be seen
    const Vec3 centre = (low + high) / 2;
    const bool isSeenThrough = look.tint.a < 1;
    things.push_back({.model = model,
                      .firstRow = static_cast<int>(rows.size()),
                      .centre = centre,
                      .radius = (high - low).Length() / 2 + model->Reach() * scale,
                      .scale = scale,
                      .castsShadow = look.castsShadow && !isSeenThrough && !look.isInFront,
                      .isDissolving = look.dissolved > 0,
                      .isSeenThrough = isSeenThrough,
                      .isInFront = look.isInFront});

    for (std::size_t i = 0; look.holes && i < std::min(look.holes->size(), Hole::kMost); ++i) {
        const Hole& hole = (*look.holes)[i];
        const bool isInWorld = hole.bone < 0;
        if (isInWorld) {
            things.back().holes.push_back(hole);
            continue;
        }
        const Matrix& bone = bones[static_cast<std::size_t>(hole.bone)];
        // The 0 is the bone, which no shader reads: the hole is now in places of the world.
        things.back().holes.push_back(
            {0, bone.Point(hole.point), bone.Direction(hole.way), hole.radius * scale});
    }

    const Wash& wash = look.wash;
    rows.push_back({wash.dark.x, wash.dark.y, wash.dark.z, wash.amount});
    rows.push_back({wash.bright.x, wash.bright.y, wash.bright.z, wash.glow});
    const float* root = bones.front().m;  // the first bone is the object that shows the model
    const Vec3 foot = look.foot.value_or(Vec3{root[12], root[13], root[14]});
    // Light needs only three of a row's four numbers. The fourth numbers of the six rows hold other values.
    const float fourthNumbers[] = {look.dissolved, foot.x, foot.y, foot.z, 0, 0};
    int sideNumber = 0;
    for (const Vec3 axis : {Vec3::Right(), Vec3::Up(), Vec3::Forward()}) {
        for (const Vec3 side : {-axis, axis}) {
            Vec3 light;
            for (const PointLight& lamp : lamps) light += lamp.On(centre, side);
            rows.push_back({light.x, light.y, light.z, fourthNumbers[sideNumber]});
            ++sideNumber;
        }
    }
    for (const Matrix& bone : bones)
        for (int row = 0; row < 3; ++row)
            rows.push_back({bone.m[row], bone.m[4 + row], bone.m[8 + row], bone.m[12 + row]});

    const auto addColour = [&](const Colour& colour) {
        const Colour shown = colour * look.tint;
        rows.push_back({shown.r, shown.g, shown.b, look.tint.a});
    };
    addColour(Colour::White());  // for corners without a named colour, which only get the tint
    // Corners with a named colour hold only how bright their shade of it is. For the plain colour they hold
    // kPlainShade, which the factor 1 / kPlainShade makes up for.
    for (const auto& [name, modelColour] : model->Colours()) {
        const Colour* replacement = look.material ? look.material->Replacing(name) : nullptr;
        addColour((replacement ? *replacement : modelColour) * (1 / Model::kPlainShade));
    }
}

}  // namespace engine
