#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// A bullet hole in a screen, from the pool of effects.
class HoleBulletEff final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Somewhere on a circle of radius `r` around `pos`, for `destroyTime` seconds.
    void ShowMe(engine::Vec3 pos, float r, float destroyTime);
    static void ShowMeAuto(engine::Vec3 pos, float r, float destroyTime);  // another one
    void ReAddParent();

private:
    void OnEnable() override;
    engine::Routine<> ShowLater();

    engine::Ref<engine::Image> hole1;
    bool autoShow = false;
    float delay = 0, alive = 1, radius = 0;
};

}  // namespace Orvale
