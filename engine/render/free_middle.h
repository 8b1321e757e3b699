#pragma once

#include <span>

#include "engine/render/hole.h"
#include "engine/scene/component.h"

namespace engine {

struct Matrix;
class Model;
struct Shot;

// What lies below its object opens around the middle of the screen, so that it hides nobody who is aimed at.
// So do all effects.
class GivesWay final : public Component {
    DESCRIBED(Component)
public:
    bool leavesFlakes = false;  // in the whole picture, before who is near, as solids of effects do
};

// How far from the eye they do so.
struct FreeMiddle {
    static FreeMiddle& Current();

    float depth = 0;                       // metres; 0: nothing opens
    float flakesTo = 0;                    // metres: up to there only flakes are left, wherever it is
    static constexpr float kReach = 0.2f;  // around the middle, in parts of the picture's height

    // In pixels, as FreeMiddle.glsl takes it: place, reach, depth. Pictures that are no part of the screen
    // have none.
    Vec4 In(const Shot& shot) const;
    // Adds the cone that is cut out of a thing, if it gives way and reaches there.
    void Open(const Shot& shot, const SceneObject& object, const Model& model, std::span<const Matrix> bones,
              HoleMask& holes) const;
};

}  // namespace engine
