#pragma once

#include <map>

#include "config/tables/liveops/config_elo_exchange_spin.h"
#include "liveops/event_kind.h"

namespace Orvale {

struct ELOConfigExchangeSpin : ELOConfig {
    using ELOConfig::ELOConfig;
    std::vector<std::string*> Skins() const override;
    Share Progress(const EventLiveOpsSingleData& data) const override;

    Orvale::ConfigELOExchangeSpinRewards* ConfigELOExchangeSpinRewards = Table();
    Orvale::ConfigELOExchangeSpinMilestones* ConfigELOExchangeSpinMilestones = Table();
    Orvale::ConfigELOExchangeSpinExchangeRewards* ConfigELOExchangeSpinExchangeRewards = Table();
};

struct EventLiveOpsExchangeSpinData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    std::vector<Prize> TakeUnclaimed() override;  // all but crystals, which are worth nothing elsewhere

    int Crystal = 0, SpinCount = 0;
    std::map<int, int> LastSpinRewards;       // what each draw of the last spin gave, by its number
    std::map<int, Prize> LastSpinPrizes;      // and what that pays, also without the event's tables
    std::vector<int> LastSpinClaimedRewards;  // the draws that he has been given
    std::vector<int> ClaimedMilestones;
    std::map<int, int> RewardReceivedCount, RewardExchangeCount;  // by the row's id
};

}  // namespace Orvale
