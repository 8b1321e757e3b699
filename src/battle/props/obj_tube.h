#pragma once

#include "battle/props/shuttling_object.h"
#include "engine/core/per_run.h"

namespace Orvale {

// A glass tank out of which an enemy breaks. Enemies only find it if its object has the tag "window".
class ObjTube : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    // These two functions break the tank, the second after `delay` seconds. The shards fly in the direction
    // in which the enemy faces.
    void Broken(const engine::SceneObject& zombie);
    void Broken(const engine::SceneObject& zombie, float delay);
    void PlayBrokenEffect(const engine::Rotation& turn);  // shows the shards; doesn't break the tank
    void PlaySmokeEffect();                               // shows the fumes

private:
    void Burst(const engine::Rotation& turn);

    static inline engine::PerRun<int> curEffectIndex, curWaterEffectIndex;  // the children to play next

    engine::Ref<engine::SceneObject> Obj, ShowObj;  // the whole and the broken tank
    // The children of these two are effects of shards and of fumes, which are played in turns.
    engine::Ref<engine::SceneObject> EffectRoot, PoisonWaterEffect;
};

}  // namespace Orvale
