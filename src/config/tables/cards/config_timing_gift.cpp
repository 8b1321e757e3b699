#include "config/tables/cards/config_timing_gift.h"

#include <algorithm>

#include "engine/core/error.h"

namespace Orvale {

DESCRIBE(ConfigTGItemData, idItem, spinPanelID, iconName, amount, colorID, giftType, giftTypeId,
         freeSpinRate0, freeSpinRate1, goldSpinRate0, goldSpinRate1)
DESCRIBE(ConfigTGBonusRuleData, numSpin, rewardtype, rewardvalue, icon)
DESCRIBE(ConfigTGFreeTimeData, id, timeToSpin)
CONFIG_TABLE(ConfigTimingGiftItem)  // no slot holds the other two tables, so they need no such line

void ConfigTimingGiftItem::OnDataLoaded() { RebuildIndexField("idItem"); }
void ConfigTimingGiftBonusRule::OnDataLoaded() { RebuildIndexField("numSpin"); }
void ConfigTimingGiftFreeTime::OnDataLoaded() { RebuildIndexField("id"); }

std::vector<ConfigTGItemData*> ConfigTimingGiftItem::GetAllItemOfSpin(std::uint8_t spinPanelID) const {
    return FindAll([&](const auto& item) { return item.spinPanelID == spinPanelID; });
}

int ConfigTimingGiftFreeTime::GetTimeToSpin(int index) const {
    if (index < 0 || isEmpty()) throw engine::Error(GetName() + " has no such time");
    return records[std::min(index, count() - 1)]->timeToSpin;
}

}  // namespace Orvale
