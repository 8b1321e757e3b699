/*
 * Names the six fields through which the config table knows a pack record.
 */
#include "unused/config/tables/shop/config_progression_packs.h"

namespace Orvale {

DESCRIBE(ConfigProgressionPacksRecord, id, price, fakePrice, purchaseId, bonus, packType)

}  // namespace Orvale
