#pragma once

#include "engine/animation/animator.h"

namespace Orvale {

// Moves a queen down to the ground below her, at her death or when broken armour brings her down. Her clips
// decide when she begins to fall and when she has landed.
class QueenFall {
public:
    void Begin(engine::Vec3 place);  // `place` is where she flies now
    // Call this in each frame. Returns where she is now.
    engine::Vec3 Follow(const engine::Animator& animator);
    // For a dead queen, instead of Follow: moves her down, and turns her until she lies level.
    void LayDown(engine::SceneObject& queen, const engine::Animator& animator);
    bool HasLanded() const { return step == Step::Lies; }

private:
    enum class Step { Waits, Falls, Lies };

    engine::Vec3 from, to;
    Step step = Step::Waits;
};

}  // namespace Orvale
