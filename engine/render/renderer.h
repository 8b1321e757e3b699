#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/render/effect_list.h"
#include "engine/render/moving_solids.h"
#include "engine/render/painter.h"
#include "engine/render/png.h"
#include "engine/render/still_solids.h"

namespace engine {

class RenderTexture;

// What one camera draws, and onto what.
struct Shot {
    View view;
    LayerMask layers;
    enum class Clear { Sky, Colour, Depth, Nothing };
    Clear clear = Clear::Sky;
    Colour background;
    RenderTexture* target = nullptr;  // none: the screen

    Air air;
    StillSolids* still = nullptr;
    const MovingSolids* moving = nullptr;
    std::vector<PointLight> lamps,
        flashes;                 // flashes are new this frame: the still things don't know them yet
    EffectList ground, effects;  // marks on the ground, below the shadows; and all the rest
};

// Draws pictures, with the graphics card or without one. Needs a graphics context while it lives.
class Renderer {
public:
    Renderer();
    ~Renderer();

    void Begin(Vec2 screen, const MovingSolids& moving);
    void Draw(const Shot& shot);
    // Smooths what was drawn and puts it in the window; then the UI over it.
    void Finish(Painter& ui, float vignette = 1.25f);

    Pixels Read() const;  // what is in the window, before it is shown

private:
    struct Passes;
    std::unique_ptr<Passes> passes;
    Vec2 screen;
};

}  // namespace engine
