#pragma once

#include "engine/animation/animator.h"

namespace Orvale {

// How a queen comes down to the ground below her: her clips tell how far she is.
class QueenFall {
public:
    void Begin(engine::Vec3 place);
    engine::Vec3 Follow(const engine::Animator& animator);
    void LayDown(engine::SceneObject& queen, const engine::Animator& animator);  // dead
    bool HasLanded() const { return step == 2; }

private:
    engine::Vec3 from, to;
    int step = 0;  // 1 while she falls
};

}  // namespace Orvale
