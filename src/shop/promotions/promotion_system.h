#pragma once

#include <string>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A promotion pack that the player can buy now.
struct PromoPacksData {
    std::string sku;
};

// The promotion packs that the player has unlocked. The short-time event's own space has its own.
class PromotionSystem : public SingletonMono<PromotionSystem> {
    DESCRIBED(SingletonMono)
public:
    engine::OrderedMap<std::string, PromoPacksData>& Dic_PromoPacksUnlocked();  // by sku
    engine::OrderedMap<std::string, PromoPacksData> dic_PromoPacksUnlocked, EST_dic_PromoPacksUnlocked;

    bool UnlockPiggyBank() const;
    bool HasPiggyBankPack();
};

}  // namespace Orvale
