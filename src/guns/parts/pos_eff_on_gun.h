#pragma once

#include "guns/gun_anim_event.h"

namespace Orvale {

// Marks the place at which a gun's muzzle flash plays. Models without this mark play it at the muzzle.
class PosEffOnGun : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Gives the marked place of this gun, or its muzzle.
    static engine::SceneObject& In(GunAnimEvent& gun);
};

}  // namespace Orvale
