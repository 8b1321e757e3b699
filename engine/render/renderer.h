#pragma once

#include <memory>

#include "engine/render/camera_shot.h"
#include "engine/render/display_settings.h"
#include "engine/render/painter.h"
#include "engine/render/png.h"

namespace engine {

// Draws what the cameras see, and the UI over it. A frame begins with Begin. DrawStill and then DrawRest are
// called for every shot, and Finish ends the frame. Needs a graphics context as long as it exists.
class Renderer {
public:
    Renderer();
    ~Renderer();

    void Begin(Vec2 screen, const DisplaySettings& settings);
    // Still solids have a function of their own because they need nothing else from the shot. So the graphics
    // driver can already draw them while the caller collects the rest of the shot. That saves time on
    // machines without a graphics chip.
    void DrawStill(const CameraShot& shot);
    void DrawRest(const CameraShot& shot);
    // Copies the picture to the window, with smooth edges and these effects, and paints the UI over it.
    // Camera and Air explain the effects.
    void Finish(Painter& ui, float vignette, float grey, Vec2 radialBlur);

    Pixels Read() const;  // the window's next content, which is not visible yet

private:
    struct Passes;
    std::unique_ptr<Passes> passes;
    Vec2 screen;
    int quality = 2;      // as in DisplaySettings
    bool isEmpty = true;  // no shot of this frame has been drawn for the screen yet
};

}  // namespace engine
