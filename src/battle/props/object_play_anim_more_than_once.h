#pragma once

#include "battle/props/dynamic_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// At the first touch this prop plays the clip with "First" in its name, and at each later touch the clip with
// "Loop" in its name.
class ObjectPlayAnimMoreThanOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

}  // namespace Orvale
