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
    // Clears the picture as `shot.clear` says, and draws the still solids. They need nothing else from the
    // shot, so the graphics driver can already draw them while the caller collects the rest of the shot. That
    // saves time on machines without a graphics chip.
    void DrawStill(const CameraShot& shot);
    void DrawRest(const CameraShot& shot);  // draws everything but the still solids
    // Copies the picture to the window, with smooth edges and these effects, and paints the UI over it.
    // `vignette` darkens the corners, `grey` takes colours away (1 for all), and `radialBlur` smears the
    // picture outwards (x is how far, y how strongly).
    void Finish(Painter& ui, float vignette, float grey, Vec2 radialBlur);

    Pixels Read() const;  // the window's next content, which is not visible yet

private:
    struct Passes;
    std::unique_ptr<Passes> passes;
    Vec2 screen;  // the size of the window, in pixels
    // As in DisplaySettings: 1 leaves out the smoothing of edges, 0 also the shadows of figures.
    int quality = 2;
    bool isEmpty = true;  // no shot of this frame has been drawn for the screen yet
};

}  // namespace engine
