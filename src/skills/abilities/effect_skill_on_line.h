#pragma once

#include "engine/render/effect.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// One link of a chain of lightning, which follows its two ends. It destroys its object when it is over.
class EffectSkillOnLine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayEffect(engine::Ref<engine::SceneObject> goStart, engine::Ref<engine::SceneObject> goEnd,
                    float timeAlive);

private:
    void OnFrame() override;
    void OnDestroy() override;

    engine::Ref<engine::SceneObject> goNode1, goNode2;
    engine::Ref<engine::Effect> bolt;
};

}  // namespace Orvale
