#include "guns/parts/pos_eff_on_gun.h"

#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(PosEffOnGun)

engine::SceneObject& PosEffOnGun::In(GunAnimEvent& gun) {
    const auto marked = gun.Object().GetBelow<PosEffOnGun>();
    return marked ? marked->Object() : gun.Muzzle();
}

}  // namespace Orvale
