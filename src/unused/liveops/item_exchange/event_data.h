#pragma once

#include <string>
#include <vector>

#include "engine/core/enum_info.h"
#include "engine/data/date_time.h"

namespace Orvale {

DESCRIBED_ENUM(eEventReward, int, PayMoney = 0, AidKit = 1, Grenades = 2, InfiniteBullets = 3, BuffDamage = 4,
               DoubleMoney = 5, NoReload = 6, FireRate = 7, DoubleCritical = 8, NeverRepair = 9)

// A reward for so many of the event's items, once.
struct EventItemData {
    std::string idEventItem;
    std::string vitualIDEventItem;  // under which it is noted as claimed
    int numberEventItem = 0;
    eEventReward rewardType = eEventReward::PayMoney;
    int numberReward = 0;
};

// An older kind of event, whose battles drop items to exchange. Nothing makes one.
struct EventData {
    EventData() = default;
    // JSON, or "noevent"; raises an error for what is neither.
    explicit EventData(std::string_view definition);
    bool DropEventItem() const;  // true when the player has got one

    std::string mapIcon, eventItemIcon;
    engine::DateTime startDate, endDateItemDropping, endDateExchangingItem;
    float droppingRate = 0;  // per cent
    std::vector<EventItemData> requireList;
    std::string currentIdEventItem;
    bool isActive = false;
};

}  // namespace Orvale
