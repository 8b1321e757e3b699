#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What happens to a prop, at its time.
class CutSceneObjAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Action();
    void Done();

protected:
    virtual void Begin() {}
    virtual void End() {}  // only if it has begun

    engine::Ref<engine::SceneObject> Obj;
    bool isStoreOriginal = true;  // the prop is put back at the end

private:
    engine::Routine<> BeginInTime();

    float StartTime = 0;
    bool hasBegun = false;
};

}  // namespace Orvale
