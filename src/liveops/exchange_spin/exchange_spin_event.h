#pragma once

#include <map>

#include "config/tables/liveops/config_elo_exchange_spin.h"
#include "liveops/event_kind.h"

namespace Orvale {

// The tables of an exchange: an event in which the player spins for prizes and crystals, and buys things with
// the crystals. The three tables contain the prizes of the spins, the milestones, which give crystals for
// many spins, and the things to buy.
struct ELOConfigExchangeSpin : ELOConfig {
    using ELOConfig::ELOConfig;
    // The cells with the names of skins. The schedule can replace these names.
    std::vector<std::string*> Skins() const override;
    Share Progress(const EventLiveOpsSingleData& data) const override;

    Orvale::ConfigELOExchangeSpinRewards* ConfigELOExchangeSpinRewards = Table();
    Orvale::ConfigELOExchangeSpinMilestones* ConfigELOExchangeSpinMilestones = Table();
    Orvale::ConfigELOExchangeSpinExchangeRewards* ConfigELOExchangeSpinExchangeRewards = Table();
};

// The player's progress in an exchange. He can buy ten spins at once. "The last spin" then means all ten, and
// its prizes are called draws, with the numbers 0 to 9.
struct EventLiveOpsExchangeSpinData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    std::vector<Prize> TakeUnclaimed() override;  // without crystals, which are of use only during the event

    int Crystal = 0;    // how many crystals the player has
    int SpinCount = 0;  // all spins in this event; ten at once count as ten
    // The draws of the last spin: the number of each draw, and the id of its row in the table of prizes.
    std::map<int, int> LastSpinRewards;
    // The same draws as prizes. They can be given to the player even when the event's tables are gone.
    std::map<int, Prize> LastSpinPrizes;
    std::vector<int> LastSpinClaimedRewards;  // the draws that the player has claimed
    std::vector<int> ClaimedMilestones;       // the ids of their rows
    std::map<int, int> RewardReceivedCount;   // how often the player has won each prize, by its id
    std::map<int, int> RewardExchangeCount;   // how often he has bought each thing for crystals, by its id
};

}  // namespace Orvale
