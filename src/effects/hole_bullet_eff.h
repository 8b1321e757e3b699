#pragma once

#include "engine/ui/image.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A bullet hole in a screen, from the pool of effects. No screen is shot at yet.
class HoleBulletEff final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Somewhere on a circle of radius `r` around `pos`, for `destroyTime` seconds.
    void ShowMe(engine::Vec3 pos, float r, float destroyTime);
    static void ShowMeAuto(engine::Vec3 pos, float r, float destroyTime);  // another one
    void ReAddParent();

private:
    void OnEnable() override;

    engine::Ref<engine::Image> hole1;
    bool autoShow = false;
    float delay = 0, alive = 1, radius = 0;
};

// One of a screen's own holes.
class BulletHoleCtrl final : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Show(float delay);  // the shot is heard at once

private:
    engine::Ref<engine::Image> hole1;
    float existTime = 1;
};

}  // namespace Orvale
