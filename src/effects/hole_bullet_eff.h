#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// A bullet hole in a screen, with the sound of a shot. The holes come from the pool of effects.
class HoleBulletEff final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows this hole for `destroyTime` seconds, at a random place on the circle with radius `r` around
    // `pos`.
    void ShowMe(engine::Vec3 pos, float r, float destroyTime);
    static void ShowMeAuto(engine::Vec3 pos, float r, float destroyTime);  // does the same with a new hole
    void ReAddParent();  // moves the hole below the EffectPoolManager again

private:
    void OnEnable() override;
    engine::Routine<> ShowLater();

    engine::Ref<engine::Image> hole1;
    // With `autoShow`, this object shows another hole `delay` seconds after it was switched on. That hole
    // stays for `alive` seconds.
    bool autoShow = false;
    float delay = 0, alive = 1, radius = 0;
};

}  // namespace Orvale
