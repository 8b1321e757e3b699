#pragma once

#include "battle/props/shuttling_object.h"
#include "engine/core/per_run.h"

namespace Orvale {

// A glass tank that an enemy breaks out of. Its object needs the tag "window".
class ObjTube : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    void Broken(const engine::SceneObject& zombie);
    void Broken(const engine::SceneObject& zombie, float delay);
    void PlayBrokenEffect(const engine::Rotation& turn);
    void PlaySmokeEffect();

private:
    void Burst(const engine::Rotation& turn);

    static inline engine::PerRun<int> curEffectIndex, curWaterEffectIndex;

    engine::Ref<engine::SceneObject> Obj, ShowObj;                   // whole, and broken
    engine::Ref<engine::SceneObject> EffectRoot, PoisonWaterEffect;  // shards and fumes, one for each child
};

}  // namespace Orvale
