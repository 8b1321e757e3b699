#pragma once

#include "engine/scene/component.h"

namespace Orvale {

enum class GunType : int;

// A prop that shots wear down and break. No place has one yet.
class ControlDynamicObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void BeHit(engine::Vec3 point, GunType gunType) = 0;
};

}  // namespace Orvale
