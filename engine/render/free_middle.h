#pragma once

#include <span>

#include "engine/render/hole.h"
#include "engine/scene/component.h"

namespace engine {

struct Matrix;
class Model;
struct CameraShot;

// What lies below its object opens around the middle of the screen, so that it hides nobody who is aimed at.
// So do all effects.
class GivesWay final : public Component {
    DESCRIBED(Component)
public:
    // Close to the eye only flakes of it are left, wherever in the picture. Solids of effects always do that.
    bool leavesFlakes = false;
};

// How far from the eye they do so.
struct FreeMiddle {
    static FreeMiddle& Current();

    float depth = 0;                       // metres; 0: nothing opens
    float flakesTo = 0;                    // metres: nearer than this, things that leave flakes do so
    static constexpr float kReach = 0.2f;  // around the middle, in parts of the picture's height

    // Pictures that are no part of the screen have none: their depth is 0.
    struct OnScreen {
        Vec2 centre;  // in pixels
        float reach;  // in pixels
        float depth;  // metres
    };
    OnScreen In(const CameraShot& shot) const;
    // Adds the cone that is cut out of a thing, if it gives way and reaches there.
    void Open(const CameraShot& shot, const SceneObject& object, const Model& model,
              std::span<const Matrix> bones, HoleMask& holes) const;
};

}  // namespace engine
