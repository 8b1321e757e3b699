/*
 * Takes a boost's icon name from its picture's path.
 */
#include "unused/ui/screens/mission/loadout/inventory_boost_control.h"

namespace Orvale {

DESCRIBE(InventoryBoostControl, boostItem, iconX, icon, iconInfinity, numlbBoost, lbTimeTrial, InventoryClick)

void InventoryBoostControl::Init() {
    if (!icon || !icon->ShownPicture()) return;
    const std::string& path = icon->ShownPicture()->Path();
    // "a/b/cash" gives "cash"; without a slash, npos + 1 wraps to 0 and the whole path stays.
    iconName = path.substr(path.rfind('/') + 1);
}

}  // namespace Orvale
