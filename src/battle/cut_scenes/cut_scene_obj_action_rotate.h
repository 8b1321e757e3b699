#pragma once

#include "battle/cut_scenes/cut_scene_obj_action.h"
#include "engine/core/tween.h"

namespace Orvale {

// Turns a prop from one angle to another, once or again and again.
class CutSceneObjActionRotate : public CutSceneObjAction {
    DESCRIBED(CutSceneObjAction)
public:
    // Loop jumps back to the first angle each time, PingPong turns back.
    DESCRIBED_NESTED_ENUM(Style, int, Once = 0, Loop = 1, PingPong = 2)

private:
    void Begin() override;
    void End() override;

    engine::Vec3 from, to, OriginalRotation;  // angles in degrees
    float duration = 1;                       // seconds from one angle to the other
    Style style = Style::Once;
    engine::Tween rotate;
};

}  // namespace Orvale
