#pragma once

#include <vector>

#include "engine/render/effect_list.h"
#include "engine/render/environment.h"
#include "engine/render/moving_solids.h"
#include "engine/render/painter.h"
#include "engine/render/point_light.h"
#include "engine/render/veil.h"
#include "engine/scene/layers.h"

namespace engine {

class RenderTexture;
class StillSolids;

DESCRIBED_ENUM(CameraClear, int, Sky, Colour, Depth, Nothing)

// What one camera draws in one frame, and onto what. Drawables add themselves.
struct CameraShot {
    CameraView view;
    LayerMask layers;
    CameraClear clear = CameraClear::Sky;
    Colour background;
    RenderTexture* target = nullptr;  // none: the screen
    Air air;
    Veil veil;
    std::uint64_t stage = 0;  // 0: the world

    StillSolids* still = nullptr;
    MovingSolids moving;
    std::vector<PointLight> lamps;
    std::vector<PointLight> flashes;  // lamps that still solids don't know; the nearest eight count
    EffectList ground;                // marks on the ground, below the shadows of figures
    EffectList effects;
    Painter* flat = nullptr;  // pictures and texts that stand in the world
    // Of what is drawn over the world.
    struct Front {
        Vec3 fillFrom, fill;
        std::vector<PointLight> flashes;
        EffectList effects;
    } front;

    // Lets `flat` paint there, in metres.
    void PlaceFlat(Vec3 position, const Rotation& turn, Vec3 scale = Vec3::One()) const;
    void AddPicture(const Picture& picture, Vec3 centre, const Rotation& turn, Vec2 size,
                    const Colour& colour, bool addsLight) const;
};

}  // namespace engine
