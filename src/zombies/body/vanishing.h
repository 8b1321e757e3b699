#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// The end of what has come off an enemy: it lies for a while, then dissolves.
class Vanishing {
public:
    enum class Stage { Stays, Lies, Dissolves, Gone };

    void Begin(float lies, float dissolves);
    void Reset(engine::SceneObject& thing);     // whole again, and it stays
    Stage Advance(engine::SceneObject& thing);  // by one frame; all that is drawn on and below it goes

private:
    static void Show(engine::SceneObject& thing, float dissolved);

    Stage stage = Stage::Stays;
    float counter = 0, timedissolve = 0;
};

}  // namespace Orvale
