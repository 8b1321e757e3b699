#pragma once

#include <memory>

#include "engine/render/camera_shot.h"
#include "engine/render/display_settings.h"
#include "engine/render/painter.h"
#include "engine/render/png.h"

namespace engine {

// Puts shots together on the screen. Needs a graphics context while it lives.
//     Begin, then for every shot DrawStill and DrawRest, then Finish
class Renderer {
public:
    Renderer();
    ~Renderer();

    void Begin(Vec2 screen, const DisplaySettings& settings);
    // Still solids come first: on machines that draw with the processor they keep it busy while the caller
    // puts the rest of the shot together.
    void DrawStill(const CameraShot& shot);
    void DrawRest(const CameraShot& shot);
    // Smooths what was drawn and puts it in the window, if anything was; then the UI over it.
    void Finish(Painter& ui, float vignette, float grey, Vec2 radialBlur);

    Pixels Read() const;  // what is in the window, before it is shown

private:
    struct Passes;
    std::unique_ptr<Passes> passes;
    Vec2 screen;
    int quality = 2;
    bool isEmpty = true;  // nothing was drawn onto the screen
};

}  // namespace engine
