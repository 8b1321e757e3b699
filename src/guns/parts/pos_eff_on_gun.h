#pragma once

#include "guns/gun_anim_event.h"

namespace Orvale {

// Marks the place of a gun's flash where that is not its muzzle.
class PosEffOnGun : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::SceneObject& In(GunAnimEvent& gun);
};

}  // namespace Orvale
