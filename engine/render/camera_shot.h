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

// What a camera removes before it draws. Sky and Colour replace the whole picture. Depth keeps the picture of
// earlier cameras, but draws everything over it. With Nothing, near things in that picture can still hide
// what this camera draws.
DESCRIBED_ENUM(CameraClear, int, Sky, Colour, Depth, Nothing)

// What one camera draws in one frame, and onto what. Camera::MakeShot begins the shot, and drawables add
// themselves.
struct CameraShot {
    CameraView view;
    LayerMask layers;
    CameraClear clear = CameraClear::Sky;
    Colour background;
    RenderTexture* target = nullptr;  // null for the screen
    Air air;
    Veil veil;
    std::uint64_t stage = 0;  // 0 for the world

    StillSolids* still = nullptr;  // the scenery
    MovingSolids moving;
    std::vector<PointLight> lamps;    // lamps that never move, and so can also light still solids
    std::vector<PointLight> flashes;  // lights that move or last only a moment; only the eight nearest count
    EffectList ground;                // marks on the ground, below the shadows of figures
    EffectList effects;
    Painter* flat = nullptr;  // pictures and texts that stand in the world
    // The foreground, such as the player's gun, which is drawn over the world (foreground.h).
    struct Front {
        Vec3 fillFrom;                    // the direction from which its fill light comes
        Vec3 fill;                        // the fill light itself, linear (see Shine)
        std::vector<PointLight> flashes;  // only these moving lights reach the foreground
        EffectList effects;
    } front;

    // From now on, `flat` paints at this place in the world, in metres.
    void PlaceFlat(Vec3 position, const Rotation& turn, Vec3 scale = Vec3::One()) const;
    // Adds a picture to `flat`. With `addsLight` the picture hides only half of what is behind it, and so
    // seems to glow.
    void AddPicture(const Picture& picture, Vec3 centre, const Rotation& turn, Vec2 size,
                    const Colour& colour, bool addsLight) const;
};

}  // namespace engine
