#pragma once

#include <vector>

#include "engine/render/camera_shot.h"
#include "engine/render/geometry.h"
#include "engine/render/program.h"
#include "engine/render/still_solids.h"

namespace engine {

// Draws the things that never move. Needs a graphics context.
class StillPass {
public:
    StillPass();
    void Draw(const CameraShot& shot);
    void Forget() { cornerCount = 0; }  // before it draws other solids

private:
    void Choose(const StillSolids& solids, const CameraView& view, LayerMask layers);

    Program program;
    Geometry geometry;
    std::size_t cornerCount = 0;
    int timesMoved = 0;
    std::vector<std::uint32_t> chosen, order;  // groups that are seen; their triangles
};

// The uniforms of Air.glsl.
void SetAir(Program& program, const CameraShot& shot);
void SetVeil(Program& program, const Veil& veil);                        // where a shader includes Veil
void SetFlashes(Program& program, std::span<const PointLight> flashes);  // the nearest eight

}  // namespace engine
