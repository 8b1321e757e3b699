#include "engine/render/moving_solids.h"

namespace engine {

void MovingSolids::Add(const Ref<Model>& model, std::span<const Matrix> bones, const SolidLook& look) {
    const int firstRow = static_cast<int>(rows.size());
    rows.push_back({look.tint.r, look.tint.g, look.tint.b, look.dissolved});
    rows.push_back({look.flash.r, look.flash.g, look.flash.b, look.flash.a});
    Vec3 low = Vec3::One() * kInfinity, high = -low;
    float scale = 0;
    for (const Matrix& bone : bones) {
        const float* m = bone.m;
        for (int row = 0; row < 3; ++row) rows.push_back({m[row], m[4 + row], m[8 + row], m[12 + row]});
        if (m[0] == 0 && m[5] == 0 && m[10] == 0) continue;  // hidden
        low = Min(low, {m[12], m[13], m[14]});
        high = Max(high, {m[12], m[13], m[14]});
        scale = std::max(scale, Vec3{m[4], m[5], m[6]}.Length());
    }
    if (scale == 0) low = high = {};
    things.push_back({model, firstRow, (low + high) / 2, (high - low).Length() / 2 + model->Reach() * scale,
                      look.castsShadow, look.dissolved > 0});
}

}  // namespace engine
