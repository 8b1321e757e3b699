#pragma once

#include "engine/math/matrix.h"
#include "engine/math/rect.h"

namespace engine {

// Where a camera stands and what it sees.
struct CameraView {
    Vec3 eye;
    Rotation turn;
    float fieldOfView = 60;  // upright, in degrees
    float near = 0.05f, far = 400;
    Rect screen;  // the part of the picture it fills, in pixels

    float Aspect() const { return screen.height > 0 ? screen.width / screen.height : 1; }
    Matrix ToScreen() const;  // from the world to -1 to 1

    // Solids are drawn into a viewport twice as wide and high as the picture, of which only the middle is
    // kept: what reaches over the picture's edge needn't be clipped there, which is slow without a graphics
    // chip.
    Matrix ToViewport() const { return kToViewport * ToScreen(); }
    static constexpr Matrix kToViewport{{0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}};

    // The same with all depths pressed into the first few millimetres, so that nothing else comes before.
    Matrix ToFront() const {
        return Matrix{{1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0.02f, 0, 0, 0, -0.98f, 1}} * ToViewport();
    }

    // Pixels that a metre covers at a distance of one metre.
    float PixelsPerMetre() const { return screen.height / 2 / std::tan(fieldOfView / kDegreesPerRadian / 2); }
};

// Tells whether a box can be seen, from the matrix to the screen.
bool IsInView(const Matrix& toScreen, Vec3 low, Vec3 high);
bool IsInView(const Matrix& toScreen, Vec3 centre, float radius);

}  // namespace engine
