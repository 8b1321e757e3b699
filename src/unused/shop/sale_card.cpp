/*
 * Runs the two endless effects of a sale card as routines and does the small sums of its sales.
 * The moving outline keeps its routine in a handle, so it can be stopped and started anew; the
 * shaking value keeps none and runs on by itself.
 */
#include "unused/shop/sale_card.h"

#include <utility>

#include "config/tables/shop/config_recommend.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "unused/shop/promotions/promo_pack_item.h"

namespace Orvale {

DESCRIBE(SaleCard, itemsPos, TweenOutline, xvaluegroup, tweenpos1, tweenpos2, tweenpos3)

namespace {
constexpr float kOutlineSpeed = 200, kOutlineRests = 3, kValueRests = 7;
constexpr int kNoReloadBooster = 1;
}  // namespace

void SaleCard::StartOutlineMove(float delay) {
    // Two routines would pull the one outline to and fro, so an earlier one ends first.
    StopOutlineEff();
    outline = StartRoutine(RunOutline(delay));
}

void SaleCard::StopOutlineEff() {
    outline.Stop();
    TweenOutline->SetActive(false);
}

engine::Routine<> SaleCard::RunOutline(float delay) {
    // The caller's delay counts for the first round; later rounds wait kOutlineRests.
    for (;; delay = kOutlineRests) {
        co_await engine::Seconds(delay);
        TweenOutline->SetActive(true);
        for (const auto& [from, to] : {std::pair(tweenpos1, tweenpos2), {tweenpos2, tweenpos3}}) {
            // The seconds come from the length, so both legs run at one speed: 300 units take 1.5
            // seconds.
            const float seconds = engine::Distance(from, to) / kOutlineSpeed;
            TweenOutline->SetLocalPosition(from);
            engine::Tween::MoveLocal(*TweenOutline, to, seconds);
            co_await engine::Seconds(seconds);
        }
        TweenOutline->SetActive(false);
    }
}

void SaleCard::LoopPlayxValueEffect() { StartRoutine(ShakeValue()); }

engine::Routine<> SaleCard::ShakeValue() {
    for (;;) {
        co_await engine::Seconds(kValueRests);
        for (const auto& motion : xvaluegroup->GetAllBelow<engine::Motion>(true)) motion->Restart();
    }
}

float SaleCard::UpdateTweenDelay(float currentdelay, float delayoffset) const {
    for (const auto& item : itemsPos->GetAllBelow<PromoPackItem>())
        currentdelay = item->UpdateTweenDelay(currentdelay, delayoffset);
    return currentdelay;
}

bool SaleCard::IsSaleOffNoreload(const RecommendPackRecord& pack) {
    return pack.name == "No reload" && GameHub::instance()->userData->idBoostSale == kNoReloadBooster;
}

int SaleCard::PercentOff(int price, int salePrice) {
    // A price of 0 would divide by zero. From 300 to 200 gives 10000 / 300, cut to 33.
    return price == 0 ? 0 : (price - salePrice) * 100 / price;
}

}  // namespace Orvale
