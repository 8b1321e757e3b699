/*
 * Describes the two base classes of card effects, listing none of their fields.
 */
#include "meta/cards/card_activity.h"

namespace Orvale {

DESCRIBE(CardActivity)
DESCRIBE(CardAwakenActivity)

}  // namespace Orvale
