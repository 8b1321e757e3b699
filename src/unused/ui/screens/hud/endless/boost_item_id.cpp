/*
 * Describes a component that holds one boost id and nothing else.
 */
#include "unused/ui/screens/hud/endless/boost_item_id.h"

namespace Orvale {

DESCRIBE(BoostItemID, ItemID)

}  // namespace Orvale
