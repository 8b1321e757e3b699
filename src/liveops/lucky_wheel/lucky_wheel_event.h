#pragma once

#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

// The tables of a lucky wheel: the prizes, the price of each spin, and how likely each rarity is.
struct ELOConfigLuckyWheel : ELOConfig {
    using ELOConfig::ELOConfig;
    // The cells with the names of skins. The schedule can replace these names.
    std::vector<std::string*> Skins() const override {
        return SkinsIn(*ConfigELOLuckyWheelDetail, &ConfigELOLuckyWheelDetailRecord::Val);
    }
    Share Progress(const EventLiveOpsSingleData& data) const override;

    Orvale::ConfigELOLuckyWheelDetail* ConfigELOLuckyWheelDetail = Table();
    Orvale::ConfigELOLuckyWheelPrice* ConfigELOLuckyWheelPrice = Table();
    Orvale::ConfigELOLuckyWheelRate* ConfigELOLuckyWheelRate = Table();
};

// The player's progress on a lucky wheel.
struct EventLiveOpsLuckyWheelData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)

    std::vector<int> ListIDCollected;  // the ids of the prizes that the player has won
    std::int64_t NextPopupTimer = 0;   // the event isn't announced before this second (since 1970)
};

std::vector<ConfigEventLiveOpsRecord> ListEventLuckyWheelActivated();  // the lucky wheels that run now

}  // namespace Orvale
