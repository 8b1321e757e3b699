#pragma once

#include "battle/props/dynamic_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// Plays its clip at the first touch only.
class ObjectPlayAnimOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
public:
    virtual void OnEnd();  // for its clip to call: from now on enemies walk around it

private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

}  // namespace Orvale
