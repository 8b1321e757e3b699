#pragma once

#include "engine/render/effect.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// One link of a chain of lightning: a bolt between two enemies, which follows both of them. The link destroys
// its object after `timeAlive` seconds.
class EffectSkillOnLine : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the bolt from `goStart` to `goEnd`.
    void PlayEffect(engine::Ref<engine::SceneObject> goStart, engine::Ref<engine::SceneObject> goEnd,
                    float timeAlive);

private:
    void OnFrame() override;
    void OnDestroy() override;

    engine::Ref<engine::SceneObject> goNode1, goNode2;  // the objects at the two ends of the bolt
    engine::Ref<engine::Effect> bolt;
};

}  // namespace Orvale
