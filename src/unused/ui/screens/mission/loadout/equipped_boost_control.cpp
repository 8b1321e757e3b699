/*
 * Describes the slot's boost and click, whose code is in the header.
 */
#include "unused/ui/screens/mission/loadout/equipped_boost_control.h"

namespace Orvale {

DESCRIBE(EquippedBoostControl, boostItem, EquippedClick)

}  // namespace Orvale
