#pragma once

#include "engine/render/visual.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Two rings around a weak point of the Surgeon, which fill up. They float a little in front of him, so that
// his body never hides them.
class ZombieWeaknessIndicator : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Ref<engine::SceneObject> root);  // `root` is the part that the rings mark
    void Reset() { UpdateProgress(0, 0); }
    void UpdateProgress(float innerValue, float outterValue);  // how full each ring is, from 0 to 1

private:
    void OnLateFrame() override;

    engine::Ref<engine::Visual> outerRing, innerRing;
    engine::Ref<engine::SceneObject> root;
    float clearance = 1;  // metres from the part towards the player's eye
};

}  // namespace Orvale
