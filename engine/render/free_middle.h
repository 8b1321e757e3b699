#pragma once

#include <span>

#include "engine/render/hole.h"
#include "engine/scene/component.h"

namespace engine {

struct Matrix;
class Model;
struct CameraShot;

// Cuts a hole around the middle of the screen into everything below its object, so that the enemy at whom the
// player aims stays visible. Effects have this hole even without this component.
class GivesWay final : public Component {
    DESCRIBED(Component)
public:
    // Whether things that are very close to the eye crumble to a few flakes, not only in the middle of the
    // picture. The solids of effects always do that.
    bool leavesFlakes = false;
};

// How far from the eye things have the hole of GivesWay. The game sets both distances in each frame.
struct FreeMiddle {
    static FreeMiddle& Current();

    float depth = 0;  // metres to the enemy at whom the player aims; 0 for no holes
    // Metres. If things leave flakes (see GivesWay), they do so when they are nearer than this.
    float flakesTo = 0;
    static constexpr float kReach = 0.2f;  // the radius of the hole, as a part of the picture's height

    // The hole in the picture of one camera.
    struct OnScreen {
        Vec2 centre;  // in pixels
        float reach;  // in pixels
        float depth;  // metres; 0, and so no hole, for a picture that isn't drawn onto the screen
    };
    OnScreen In(const CameraShot& shot) const;
    // Adds to `holes` what is cut out of a thing, if the thing gives way and is nearer than the enemy.
    void Open(const CameraShot& shot, const SceneObject& object, const Model& model,
              std::span<const Matrix> bones, HoleMask& holes) const;
};

}  // namespace engine
