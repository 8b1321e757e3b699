#include "game/records/promo_packs_data.h"

#include "engine/data/wall_clock.h"

namespace Orvale {

DESCRIBE(PromoPacksData, sku, purchaseId, limitShow, priorityPopUp, orderInShop, pacingMission, date_EndPromo,
         waitPacingMission, items)

bool PromoPacksData::IsLive() const {
    return date_EndPromo == engine::DateTime() || date_EndPromo > engine::WallClock::Now();
}

}  // namespace Orvale
