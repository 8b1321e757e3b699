#pragma once

#include <span>

#include "engine/render/material.h"
#include "engine/ui/widget.h"

namespace Orvale {

// Prepares the corners of a widget's picture for a material with an effect across the whole widget. Pictures
// lie in an atlas, so the material needs to know where on the widget a corner is. The engine draws widgets
// without materials, so the game never calls ModifyMesh.
class SetUIEffectUV : public engine::Component {
    DESCRIBED(engine::Component)
public:
    struct Vertex {
        engine::Vec2 position;  // in the space of Box::Area()
        engine::Vec2 uv;        // the place in the atlas
        engine::Colour colour;
    };

    // Writes each corner's place on the widget, from 0 to 1, into the red and green of its colour, and the
    // picture's place in the atlas into the material. The first and the third corner must lie opposite each
    // other.
    void ModifyMesh(std::span<Vertex> vertices) { ModifyMesh(vertices, graphic()); }
    void ModifyMesh(std::span<Vertex> vertices, const engine::Widget& widget);
    engine::Widget& graphic();

    // Pack two numbers from 0 to 1 into one. The variants differ in how many steps each number keeps. In
    // spite of its name, the last one has nothing to do with 128.
    static float UVToFloat(float x, float y) { return Steps(x, 4095) + Steps(y, 4095) * 4096; }
    static float UVToFloat_128(float x, float y) { return Steps(x, 100) * 128 + Steps(y, 100); }
    static float UVToFloat_128_(float x, float y) { return Steps(x, 255) + Steps(y, 255) * 256; }

    engine::Ref<engine::Material> material;

private:
    static float Steps(float share, float count);  // how many of `count` steps the share has reached

    bool isNew = false;  // the material doesn't need the place on the widget, so the colours stay as they are
    engine::Ref<engine::Widget> _graphic;
};

}  // namespace Orvale
