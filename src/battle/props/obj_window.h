#pragma once

#include "battle/props/shuttling_object.h"
#include "engine/core/per_run.h"

namespace Orvale {

// A window pane that bursts when it is shot, or when an enemy comes through it.
class ObjWindow : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    void Broken(const engine::SceneObject& zombie);    // breaks the pane for an enemy who comes through it
    void BrokenFrom(const engine::SceneObject& from);  // breaks the pane for a shot; `from` is who shot

private:
    void OnCreate() override;
    void Burst(const engine::SceneObject& by, engine::Vec3 position, const engine::Rotation& turn);

    static inline engine::PerRun<int> curEffectIndex;  // the child of `EffectRoot` to play next

    engine::Ref<engine::SceneObject> Obj, EffectRoot;  // the glass; the effects that are played in turns
    bool checkDir = false;  // the pane only bursts for somebody who faces it roughly head-on
};

}  // namespace Orvale
