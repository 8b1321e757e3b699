#pragma once

#include <array>
#include <map>

#include "config/tables/liveops/config_elo_event_ticket_pack.h"
#include "config/tables/liveops/config_elo_quest.h"
#include "config/tables/liveops/config_elo_wheel_of_fortune_detail.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

struct ELOConfigWheelOfFortune : ELOConfig {
    using ELOConfig::ELOConfig;
    std::vector<std::string*> Skins() const override {
        return SkinsIn(*ConfigELOWheelOfFortuneDetail, &ConfigELOWheelOfFortuneDetailRecord::Val);
    }
    Share Progress(const EventLiveOpsSingleData& data) const override;
    std::optional<EventOffer> OfferOf(const std::string& eventName, const std::string& sku) const override;

    Orvale::ConfigELOWheelOfFortuneDetail* ConfigELOWheelOfFortuneDetail = Table();
    Orvale::ConfigELOQuest* ConfigELOQuest = Table();
    Orvale::ConfigELOEventTicketPack* ConfigELOEventTicketPack = Table();
    Orvale::ConfigELOWheelOfFortuneRate* ConfigELOWheelOfFortuneRate = Table();
};

struct EventLiveOpsWheelOfFortuneData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    void Take(const EventOffer& offer) override;

    std::array<int, 10> SpinHistory = {};  // how often each slot was won
    int RemainTicket = 0;
    std::map<int, int> QuestProgress, QuestMilestone;  // by the quest's type; the second counts its claims
};

}  // namespace Orvale
