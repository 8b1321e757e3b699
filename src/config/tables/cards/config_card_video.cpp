/*
 * Registers the columns that link a card to its film.
 */
#include "config/tables/cards/config_card_video.h"

namespace Orvale {

DESCRIBE(ConfigCardVideoRecord, ID, Bundle)
CONFIG_TABLE(ConfigCardVideo)

}  // namespace Orvale
