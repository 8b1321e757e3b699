#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Something that happens to a prop during an opening scene, `StartTime` seconds after its start.
class CutSceneObjAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Action();  // called when the scene starts; calls Begin after `StartTime`
    void Done();    // called when the scene is over; calls End if the prop has begun

protected:
    virtual void Begin() {}
    virtual void End() {}  // called only if Begin has been called

    engine::Ref<engine::SceneObject> Obj;  // the prop
    bool isStoreOriginal = true;           // whether the prop gets its old look back when the scene is over

private:
    engine::Routine<> BeginInTime();

    float StartTime = 0;
    bool hasBegun = false;
};

}  // namespace Orvale
