#include "ui/screens/mission/unused/loadout/equipped_boost_control.h"

namespace Orvale {

DESCRIBE(EquippedBoostControl, boostItem, EquippedClick)

}  // namespace Orvale
