#pragma once

#include "engine/ui/image.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

// A bullet hole that a screen owns, and shoots into itself.
class BulletHoleCtrl final : public ObjectToPool {
    DESCRIBED(ObjectToPool)
public:
    void Show(float delay);  // the shot is heard at once

private:
    engine::Ref<engine::Image> hole1;
    float existTime = 1;
};

}  // namespace Orvale
