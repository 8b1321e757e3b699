#pragma once

#include <string>
#include <vector>

#include "core/singleton_mono.h"
#include "engine/core/ordered_map.h"
#include "game/records/promo_packs_data.h"

namespace Orvale {

// The promotion packs that the player has unlocked. The short-time event's own space has its own.
class PromotionSystem : public SingletonMono<PromotionSystem> {
    DESCRIBED(SingletonMono)
public:
    engine::OrderedMap<std::string, PromoPacksData>& Dic_PromoPacksUnlocked();  // by sku
    engine::OrderedMap<std::string, PromoPacksData> dic_PromoPacksUnlocked, EST_dic_PromoPacksUnlocked;

    int count_CheckGunRecommend = 0, count_CheckSkinCombo = 0;  // missions until these are offered

    std::vector<std::string> ForceShowNextTimeWorldMapPromoPacks;

    // There are no packs yet.
    void CheckUnlockPromotionPacks() {}
    void CheckShowPromotionPacks() {}

    bool UnlockPiggyBank() const;
    bool HasPiggyBankPack();
    void SetPiggyBankCountDown();  // it is full, and on offer for a time
    void PurchasePiggyBank(const std::function<void()>& /*onBought*/) {}  // there is no store yet
};

}  // namespace Orvale
