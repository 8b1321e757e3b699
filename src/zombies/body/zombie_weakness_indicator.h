#pragma once

#include "engine/render/visual.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Two rings before a protected part of a boss, so that it never hides them.
class ZombieWeaknessIndicator : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Ref<engine::SceneObject> root);
    void Reset() { UpdateProgress(0, 0); }
    void UpdateProgress(float innerValue, float outterValue);

private:
    void OnLateFrame() override;

    engine::Ref<engine::Visual> outerRing, innerRing;
    engine::Ref<engine::SceneObject> root;
    float clearance = 1;  // towards the eye
};

}  // namespace Orvale
