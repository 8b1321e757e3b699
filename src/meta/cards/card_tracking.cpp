#include "meta/cards/card_tracking.h"

#include "engine/services/analytics.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/cards/card_system_controller.h"
#include "services/analytics/tracking_records.h"

namespace Orvale {

using namespace engine;

DESCRIBE(CardInfoTracking, cardId, cardLevel, cardQuantity)
DESCRIBE(BoxInfoTracking, boxType, location, mileStone)

namespace {

AnalyticsEvent CardEventNamed(const char* name) {
    const DSystem& game = *DSystem::instance();
    const UserInfoTracking user{
        game.userData->GunLevel(), GunSystem::instance()->GetTrackingFirePower(), 100, 100, "",
        game.userData->RankLevel()};
    return {name,
            {{"af_user_info", ToJson(user)},
             {"af_session_count", std::to_string(game.userData->totalSession_Count)},
             {"af_max_mission_id", std::to_string(game.GetHighestMissionId_ForTracking())},
             {"af_min_mission_id", std::to_string(game.GetLowestMissionID())},
             {"af_card_info", CardTracking::OwnedCards()}}};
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
    AnalyticsEvent event = CardEventNamed("af_card_earn");
    event.parameters["af_card_earn"] = earned.ToJson();
    event.parameters["af_box_info"] = ToJson(box);
    Analytics::Current().Log(std::move(event));
}

void CardTracking::TrackCardSpend(int cardId, int copies) {
    AnalyticsEvent event = CardEventNamed("af_card_spend");
    event.parameters["af_card_spend"] = ToJson(CardInfoTracking{cardId, -1, copies});
    Analytics::Current().Log(std::move(event));
}

}  // namespace Orvale
