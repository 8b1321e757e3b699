#pragma once

#include "battle/props/shuttling_object.h"
#include "engine/core/per_run.h"

namespace Orvale {

// A pane that bursts at the first shot or enemy.
class ObjWindow : public ShuttlingObject {
    DESCRIBED(ShuttlingObject)
public:
    void Broken(const engine::SceneObject& zombie);
    void BrokenFrom(const engine::SceneObject& from);  // who shot

private:
    void OnCreate() override;
    void Burst(const engine::SceneObject& by, engine::Vec3 position, const engine::Rotation& turn);

    static inline engine::PerRun<int> curEffectIndex;

    engine::Ref<engine::SceneObject> Obj, EffectRoot;  // the glass; the bursts, one for each child
    bool checkDir = false;                             // only what comes roughly head-on breaks it
};

}  // namespace Orvale
