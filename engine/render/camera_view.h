#pragma once

#include "engine/math/matrix.h"
#include "engine/math/rect.h"

namespace engine {

// Where a camera stands and what it sees.
struct CameraView {
    Vec3 eye;
    Rotation turn;
    float fieldOfView = 60;         // degrees from the lower to the upper edge
    float near = 0.05f, far = 400;  // metres; only what lies between is drawn
    Rect screen;                    // the part of the picture that the camera fills, in pixels

    float Aspect() const { return screen.height > 0 ? screen.width / screen.height : 1; }
    Matrix ToScreen() const;  // from the world to the picture, whose edges are at -1 and 1

    // Solids are drawn into a viewport that is twice as wide and high as the picture, and only its middle is
    // shown. So nothing is clipped at the edges of the picture, which would be slow without a graphics chip.
    Matrix ToViewport() const { return kToViewport * ToScreen(); }
    static constexpr Matrix kToViewport{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};

    // Like ToViewport, but presses all depths into the nearest 2 % of the range. Whatever is drawn with this
    // matrix lies before everything else.
    Matrix ToFront() const {
        return Matrix{{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.02f, 0, 0, 0, -0.98f, 1}} * ToViewport();
    }

    // How many pixels a metre covers at a distance of one metre.
    float PixelsPerMetre() const { return screen.height / 2 / std::tan(fieldOfView / kDegreesPerRadian / 2); }
};

// Whether a box or a ball may be in the picture. `toScreen` comes from CameraView::ToScreen.
bool IsInView(const Matrix& toScreen, Vec3 low, Vec3 high);
bool IsInView(const Matrix& toScreen, Vec3 centre, float radius);

}  // namespace engine
