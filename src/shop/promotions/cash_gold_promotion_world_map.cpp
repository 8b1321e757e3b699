#include "shop/promotions/cash_gold_promotion_world_map.h"

#include "engine/data/date_time.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/promotions/basic_packs_promotion_system.h"

namespace Orvale {

DESCRIBE(CashGoldPromotionWorldMap, _content, _txtRemainingTime)

void CashGoldPromotionWorldMap::OnFrame() {
    using Promotions = BasicPacksPromotionSystem;
    const bool isForCash = Promotions::IsActive(PriceType::PriceTypeGame);
    const bool isForGold = Promotions::IsActive(PriceType::PriceTypePay);
    // The Outbreak has its own cash, and the bonus doesn't apply to it.
    const bool isShown = isForGold || (isForCash && !EventShortTimeController::IsInSpecialSpace());
    _content->SetActive(isShown);
    if (!isShown) return;
    const engine::TimeSpan left(
        Promotions::RemainingTime(isForCash ? PriceType::PriceTypeGame : PriceType::PriceTypePay));
    _txtRemainingTime->SetText(left.ToText("hh\\:mm\\:ss"));
}

}  // namespace Orvale
