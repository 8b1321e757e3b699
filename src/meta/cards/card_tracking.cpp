#include "meta/cards/card_tracking.h"

#include "engine/text/text.h"
#include "meta/cards/card_system_controller.h"
#include "services/analytics/tracked_event.h"
#include "services/analytics/tracking_records.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardInfoTracking, cardId, cardLevel, cardQuantity)
DESCRIBE(BoxInfoTracking, boxType, location, mileStone)

namespace {

// Outside of battles, analytics get 100 of 100 as the player's health.
TrackedEvent CardEventNamed(const char* name) {
    constexpr double kFullHealth = 100;
    return TrackedEvent(name).With("af_user_info", ToJson(UserInfoTracking::Now(kFullHealth, kFullHealth)));
}

}  // namespace

std::string CardTracking::OwnedCards() {
    std::vector<std::string> cards;
    if (const auto& system = CardSystemController::Instance())
        for (const auto& [id, info] : system->DicActiveCard())
            cards.push_back(ToJson(CardInfoTracking{id, info.Level, info.Quantity}));
    return '[' + Join(cards, ",") + ']';
}

void CardTracking::TrackCardEarn(const OrderedMap<int, int>& cards, const BoxInfoTracking& box) {
    Value earned;
    for (const auto& [id, count] : cards) earned[std::to_string(id)] = count;
    CardEventNamed("af_card_earn")
        .With("af_card_earn", earned.ToJson())
        .With("af_box_info", ToJson(box))
        .Send();
}

void CardTracking::TrackCardSpend(int cardId, int copies) {
    constexpr int kNoLevel = -1;
    CardEventNamed("af_card_spend")
        .With("af_card_spend", ToJson(CardInfoTracking{cardId, kNoLevel, copies}))
        .Send();
}

}  // namespace Orvale
