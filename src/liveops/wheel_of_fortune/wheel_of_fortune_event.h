#pragma once

#include <array>
#include <map>

#include "config/tables/liveops/config_elo_event_ticket_pack.h"
#include "config/tables/liveops/config_elo_quest.h"
#include "config/tables/liveops/config_elo_wheel_of_fortune_detail.h"
#include "config/tables/liveops/config_elo_wheel_rate.h"
#include "liveops/event_kind.h"

namespace Orvale {

// The tables of a wheel of fortune. ELOConfig explains the functions. Table() loads the table that has the
// name of the field's type.
struct ELOConfigWheelOfFortune : ELOConfig {
    using ELOConfig::ELOConfig;
    // The cells with the names of skins. The schedule can replace these names.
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

// The player's progress in a wheel of fortune.
struct EventLiveOpsWheelOfFortuneData : EventLiveOpsSingleData {
    DESCRIBED_RECORD(EventLiveOpsSingleData)
    void Take(const EventOffer& offer) override;  // adds the tickets that the player has bought

    std::array<int, 10> SpinHistory = {};  // how often the player has won each slot
    int RemainTicket = 0;
    // The progress of each quest, and how often the player has claimed its tickets. The key is the quest's
    // DailyQuestType.
    std::map<int, int> QuestProgress, QuestMilestone;
};

}  // namespace Orvale
