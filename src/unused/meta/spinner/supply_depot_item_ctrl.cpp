/*
 * Tweens a gift's border between sizes, ending any running tween first so that two never pull at
 * one scale.
 */
#include "unused/meta/spinner/supply_depot_item_ctrl.h"

namespace Orvale {

DESCRIBE(SupplyDepotItemCtrl)

using namespace engine;

void SupplyDepotItemCtrl::OnSceneStart() { mScale = border->Object().LocalScale(); }

void SupplyDepotItemCtrl::ScaleBorder(Vec3 scale) {
    Tween::KillAllOf(border->Object());
    Tween::Scale(border->Object(), scale, 0.3f);
}

}  // namespace Orvale
