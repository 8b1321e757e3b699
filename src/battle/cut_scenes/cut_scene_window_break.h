#pragma once

#include "battle/cut_scenes/cut_scene_obj_action.h"

namespace Orvale {

// Breaks a window: hides the pane (`Obj`), and plays `BrokenEffect` in the direction of `EffectDir`.
class CutSceneWindowBreak : public CutSceneObjAction {
    DESCRIBED(CutSceneObjAction)
private:
    void Begin() override;
    void End() override;

    engine::Ref<engine::SceneObject> BrokenEffect, EffectDir;
};

}  // namespace Orvale
