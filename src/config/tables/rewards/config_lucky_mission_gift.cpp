#include "config/tables/rewards/config_lucky_mission_gift.h"

#include "core/is_one_of.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(ConfigLuckyMissionGiftRecord, ID, Type, value, number, percent)

void ConfigLuckyMissionGift::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

std::vector<ConfigLuckyMissionGiftRecord*> ConfigLuckyMissionGift::GetRandomListLuckyMissionGift() const {
    constexpr std::size_t kMostGifts = 4;
    std::vector<ConfigLuckyMissionGiftRecord*> gifts;
    for (ConfigLuckyMissionGiftRecord* row : records) {
        const bool isLucky = row->percent > static_cast<float>(GameHub::instance()->random.Range(0, 100));
        const bool hasThisKind = IsOneOf(row->typeGift, gifts, &ConfigLuckyMissionGiftRecord::typeGift);
        if (isLucky && !hasThisKind) gifts.push_back(row);
        if (gifts.size() == kMostGifts) break;
    }
    return gifts;
}

}  // namespace Orvale
