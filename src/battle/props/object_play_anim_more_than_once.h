#pragma once

#include "battle/props/dynamic_object.h"
#include "engine/physics/collider.h"

namespace Orvale {

// Plays the clip with "First" in its name, and from then on the one with "Loop".
class ObjectPlayAnimMoreThanOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

}  // namespace Orvale
