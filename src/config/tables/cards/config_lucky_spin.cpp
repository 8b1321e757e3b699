#include "config/tables/cards/config_lucky_spin.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(ConfigLuckySpinRecord, SpinIndex, goldSlot, cashSlot)
CONFIG_TABLE(ConfigLuckySpin)

namespace {

// `first` is Cash1 or Gold1. Both are followed by three better prizes, which are the slots 2 to 4. Any other
// slot means `first`.
SpinnerRewardType RewardOfSlot(SpinnerRewardType first, int slot) {
    const bool isBetter = slot >= 2 && slot <= 4;
    return static_cast<SpinnerRewardType>(engine::Index(first) + (isBetter ? slot - 1 : 0));
}

}  // namespace

void ConfigLuckySpinRecord::ParseData() {
    if (cashSlot > 0 || goldSlot > 0) {
        RewardID2 = RewardOfSlot(SpinnerRewardType::Cash1, cashSlot);
        RewardID1 = goldSlot > 0 ? RewardOfSlot(SpinnerRewardType::Gold1, goldSlot) : RewardID2;
    } else {
        // The last reward, EST_Coin, is only for the short-time event.
        const int last = engine::Index(SpinnerRewardType::WheelTicket);
        RewardID1 = static_cast<SpinnerRewardType>(engine::Random::Range(0, last + 1));
        RewardID2 = RewardID1;
    }
}

ConfigLuckySpinRecord* ConfigLuckySpin::GetConfigBySpinIndex(int spin) const {
    if (isEmpty()) return nullptr;
    const int remainder = spin % count();
    const int index = remainder == 0 ? count() : remainder;  // the rows count from 1
    return FindFirst([&](const auto& row) { return row.SpinIndex == index; });
}

}  // namespace Orvale
