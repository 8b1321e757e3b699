#pragma once

#include "battle/cut_scenes/cut_scene_obj_action.h"
#include "engine/core/tween.h"

namespace Orvale {

// Turns a prop from one angle to another, once or again and again.
class CutSceneObjActionRotate : public CutSceneObjAction {
    DESCRIBED(CutSceneObjAction)
public:
    DESCRIBED_NESTED_ENUM(Style, int, Once = 0, Loop = 1, PingPong = 2)

private:
    void Begin() override;
    void End() override;

    engine::Vec3 from, to, OriginalRotation;
    float duration = 1;
    Style style = Style::Once;
    engine::Tween rotate;
};

}  // namespace Orvale
