#pragma once

#include "engine/render/visual.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Two rings on the HUD over a protected part of a boss.
class ZombieWeaknessIndicator : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Ref<engine::SceneObject> root);
    void Reset() { UpdateProgress(0, 0); }
    void UpdateProgress(float innerValue, float outterValue);

private:
    void OnFrame() override;

    engine::Ref<engine::Visual> outerRing, innerRing;
    engine::Ref<engine::SceneObject> root;
};

}  // namespace Orvale
