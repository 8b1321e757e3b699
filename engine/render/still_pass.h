#pragma once

#include <vector>

#include "engine/render/camera_shot.h"
#include "engine/render/geometry.h"
#include "engine/render/program.h"
#include "engine/render/still_solids.h"

namespace engine {

// Draws the things that never move. The pass keeps their corners on the graphics card from frame to frame.
// Needs a graphics context.
class StillPass {
public:
    StillPass();
    void Draw(const CameraShot& shot);
    void Forget() { cornerCount = 0; }  // has to be called before the pass draws another StillSolids

private:
    // Selects the triangles that the camera can see, at the detail that their distance needs.
    void Choose(const StillSolids& solids, const CameraView& view, LayerMask layers);

    Program program;
    Geometry geometry;
    // StillSolids::Corners().size() and TimesMoved() when the corners were last copied as a whole.
    std::size_t cornerCount = 0;
    int timesMoved = 0;
    std::vector<std::uint32_t> chosen;  // the groups that are seen
    std::vector<std::uint32_t> order;   // the corners of their triangles
};

// These set the variables of shaders that include Air.glsl or Veil.glsl, or that have flashes.
void SetAir(Program& program, const CameraShot& shot);
void SetVeil(Program& program, const Veil& veil);
void SetFlashes(Program& program, std::span<const PointLight> flashes);  // uses the first eight

}  // namespace engine
