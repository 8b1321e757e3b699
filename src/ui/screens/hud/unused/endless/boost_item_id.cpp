#include "ui/screens/hud/unused/endless/boost_item_id.h"

namespace Orvale {

DESCRIBE(BoostItemID, ItemID)

}  // namespace Orvale
