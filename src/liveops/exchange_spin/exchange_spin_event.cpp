#include "liveops/exchange_spin/exchange_spin_event.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/ui/palette.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(EventLiveOpsExchangeSpinData, Crystal, SpinCount, LastSpinRewards, LastSpinPrizes,
         LastSpinClaimedRewards, ClaimedMilestones, RewardReceivedCount, RewardExchangeCount)

static const bool isExchangeSpinRegistered =
    EventKind::Register({.id = EventID::EVENT_EXCHANGE_SPIN,
                         .titles = {102648},
                         .picture = "Icons/Events/Exchange",
                         .colour = engine::Palette::Mint,
                         .screen = Screen_ELO_ExchangeSpinView::DescribedType,
                         .progress = EventLiveOpsExchangeSpinData::DescribedType,
                         .tables = EventKind::Load<ELOConfigExchangeSpin>,
                         .trackEnter = AppsflyerEventTracking::TrackEnterEventExchangeSpin});

std::vector<Prize> EventLiveOpsExchangeSpinData::TakeUnclaimed() {
    std::vector<Prize> prizes;
    for (const auto& [draw, prize] : LastSpinPrizes) {
        if (prize.kind == Prize::Kind::Crystal || IsOneOf(draw, LastSpinClaimedRewards)) continue;
        LastSpinClaimedRewards.push_back(draw);
        prizes.push_back(prize);
    }
    return prizes;
}

std::vector<std::string*> ELOConfigExchangeSpin::Skins() const {
    auto skins =
        SkinsIn(*ConfigELOExchangeSpinExchangeRewards, &ConfigELOExchangeSpinExchangeRewardRecord::RewardID);
    const auto won = SkinsIn(*ConfigELOExchangeSpinRewards, &ConfigELOExchangeSpinRewardRecord::RewardID);
    skins.insert(skins.end(), won.begin(), won.end());
    return skins;
}

ELOConfig::Share ELOConfigExchangeSpin::Progress(const EventLiveOpsSingleData& data) const {
    const int spins = static_cast<const EventLiveOpsExchangeSpinData&>(data).SpinCount;
    const auto& milestones = ConfigELOExchangeSpinMilestones->records;
    return {std::ranges::count_if(milestones,
                                  [&](const auto* milestone) { return milestone->SpinRequire <= spins; }),
            std::ssize(milestones)};
}

}  // namespace Orvale
