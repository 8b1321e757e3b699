#include "engine/render/moving_solids.h"

namespace engine {

void MovingSolids::Add(const Ref<Model>& model, std::span<const Matrix> bones,
                       std::span<const PointLight> lamps, const SolidLook& look) {
    Vec3 low = Vec3::One() * kInfinity, high = -low;
    float scale = 0;
    for (const Matrix& bone : bones) {
        const float* m = bone.m;
        if (m[0] == 0 && m[5] == 0 && m[10] == 0) continue;  // hidden
        low = Min(low, {m[12], m[13], m[14]});
        high = Max(high, {m[12], m[13], m[14]});
        scale = std::max(scale, Vec3{m[4], m[5], m[6]}.Length());
    }
    if (scale == 0) return;
    const Vec3 centre = (low + high) / 2;
    things.push_back({model, static_cast<int>(rows.size()), centre,
                      (high - low).Length() / 2 + model->Reach() * scale, look.castsShadow,
                      look.dissolved > 0});

    rows.push_back({look.tint.r, look.tint.g, look.tint.b, look.dissolved});
    rows.push_back({look.flash.r, look.flash.g, look.flash.b, look.flash.a});
    for (const Vec3 axis : {Vec3::Right(), Vec3::Up(), Vec3::Forward()}) {
        for (const Vec3 side : {-axis, axis}) {
            Vec3 light;
            for (const PointLight& lamp : lamps) light += lamp.On(centre, side);
            rows.push_back({light.x, light.y, light.z, 0});
        }
    }
    for (const Matrix& bone : bones)
        for (int row = 0; row < 3; ++row)
            rows.push_back({bone.m[row], bone.m[4 + row], bone.m[8 + row], bone.m[12 + row]});
}

}  // namespace engine
