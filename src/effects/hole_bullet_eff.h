#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A bullet hole in a screen. No screen is shot at yet, so there is no template of it.
class HoleBulletEff final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Somewhere on a circle of radius `r` around `pos`, for `destroyTime` seconds.
    void ShowMe(engine::Vec3 pos, float r, float destroyTime);
};

}  // namespace Orvale
