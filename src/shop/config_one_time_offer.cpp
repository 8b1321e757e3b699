#include "shop/config_one_time_offer.h"

namespace Orvale {

DESCRIBE(ConfigOneTimeOfferRecord, Sku, Price, PackValue)
DESCRIBE(ConfigOneTimeOffer, MissionUnlock, SessionTrigger, BattleTrigger, PurchaseMileStone, Pack1, Pack2)

}  // namespace Orvale
