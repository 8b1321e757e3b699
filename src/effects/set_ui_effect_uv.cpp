#include "effects/set_ui_effect_uv.h"

#include <cmath>

#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(SetUIEffectUV, isNew, material)

engine::Widget& SetUIEffectUV::graphic() {
    if (!_graphic) _graphic = Get<engine::ColouredWidget>();
    return *_graphic;
}

void SetUIEffectUV::ModifyMesh(std::span<Vertex> vertices, const engine::Widget& widget) {
    if (!IsEnabled() || !Object().IsActive() || vertices.size() < 3) return;
    const engine::Rect area = widget.Box().Area();
    const auto asByte = [](float share) { return std::round(engine::Clamp01(share) * 255) / 255; };
    if (!isNew)
        for (Vertex& vertex : vertices)
            vertex.colour = {asByte((vertex.position.x - area.x) / area.width),
                             asByte((vertex.position.y - area.y) / area.height), 0, 1};
    const engine::Vec2 first = vertices[0].uv, span = vertices[2].uv - first;
    if (material)
        material->Set("_CustomTextureTransform", engine::Vec4{1 / span.x, 1 / span.y, first.x, first.y});
}

float SetUIEffectUV::Steps(float share, float count) { return std::floor(engine::Clamp01(share) * count); }

}  // namespace Orvale
