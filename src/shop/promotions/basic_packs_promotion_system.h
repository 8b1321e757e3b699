#pragma once

#include <cstdint>

#include "engine/core/per_run.h"
#include "terms/price_type.h"

namespace Orvale {

struct BasicPackPromotionData {
    bool isActive = false;
    std::int64_t RemainingTime = 0;  // ticks
};

// The day's better price for cash or gold, which a lack of either brings on. There are no such packs yet.
class BasicPacksPromotionSystem {
public:
    static void Init() {}
    static void CheckActivePack(PriceType) {}
    static std::int64_t RemainingTime(PriceType currency) {
        if (currency == PriceType::PriceTypeGame) return CashPackPromotionData->RemainingTime;
        return currency == PriceType::PriceTypePay ? GoldPackPromotionData->RemainingTime : -1;
    }

    static inline engine::PerRun<BasicPackPromotionData> CashPackPromotionData, GoldPackPromotionData;
};

}  // namespace Orvale
