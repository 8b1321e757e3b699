#pragma once

#include <vector>

#include "engine/animation/animator.h"

namespace Orvale {

// Lifts the pieces of an explosion above where its clip has put them.
class RemapExplosionPosition : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Reset() { anim->BeginAnew(); }

private:
    void OnLateFrame() override;

    std::vector<engine::Ref<engine::SceneObject>> animObjs;
    float heightOffset = 0, time = 0;
    engine::Ref<engine::Animator> anim;
};

}  // namespace Orvale
