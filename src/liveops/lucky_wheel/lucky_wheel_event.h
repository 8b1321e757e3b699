#pragma once

#include "config/tables/liveops/config_elo_lucky_wheel.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

struct ELOConfigLuckyWheel : ELOConfig {
    using ELOConfig::ELOConfig;
    std::vector<std::string*> Skins() const override {
        return SkinsIn(*ConfigELOLuckyWheelDetail, &ConfigELOLuckyWheelDetailRecord::Val);
    }
    Share Progress(const EventLiveOpsSingleData& data) const override;

    Orvale::ConfigELOLuckyWheelDetail* ConfigELOLuckyWheelDetail = Table();
    Orvale::ConfigELOLuckyWheelPrice* ConfigELOLuckyWheelPrice = Table();
    Orvale::ConfigELOLuckyWheelRate* ConfigELOLuckyWheelRate = Table();
};

struct EventLiveOpsLuckyWheelData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)

    std::vector<int> ListIDCollected;  // rewards that are won
    std::int64_t NextPopupTimer = 0;   // before it the event doesn't announce itself again
};

std::vector<ConfigEventLiveOpsRecord> ListEventLuckyWheelActivated();  // those that run now

}  // namespace Orvale
