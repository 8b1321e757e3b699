#pragma once

#include "battle/props/dynamic_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// A prop that plays its clip only at the first touch.
class ObjectPlayAnimOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
public:
    virtual void OnEnd();  // called by the clip at its end: from now on enemies walk around the prop

private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

}  // namespace Orvale
