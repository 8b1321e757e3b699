#pragma once

#include <span>

#include "engine/render/material.h"
#include "engine/ui/widget.h"

namespace Orvale {

// Prepares the corners of a widget's picture for a material whose effect runs from 0 to 1 across it. The
// engine paints widgets without materials, so nothing calls it.
class SetUIEffectUV : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Vertex {
        engine::Vec2 position;  // seen from the widget
        engine::Vec2 uv;        // in the atlas
        engine::Colour colour;
    };

    // The first and the third corner lie opposite each other.
    void ModifyMesh(std::span<Vertex> vertices) { ModifyMesh(vertices, graphic()); }
    void ModifyMesh(std::span<Vertex> vertices, const engine::Widget& widget);
    engine::Widget& graphic();

    // Two numbers from 0 to 1 in one.
    static float UVToFloat(float x, float y) { return Steps(x, 4095) + Steps(y, 4095) * 4096; }
    static float UVToFloat_128(float x, float y) { return Steps(x, 100) * 128 + Steps(y, 100); }
    static float UVToFloat_128_(float x, float y) { return Steps(x, 255) + Steps(y, 255) * 256; }

    engine::Ref<engine::Material> material;

private:
    static float Steps(float share, float count);

    bool isNew = false;  // its material does without the corners' colours
    engine::Ref<engine::Widget> _graphic;
};

}  // namespace Orvale
