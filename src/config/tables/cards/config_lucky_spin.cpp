#include "config/tables/cards/config_lucky_spin.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(ConfigLuckySpinRecord, SpinIndex, goldSlot, cashSlot)
CONFIG_TABLE(ConfigLuckySpin)

namespace {

// Four rewards follow each other from `first`; a slot that is none of them is the first.
SpinnerRewardType RewardOfSlot(SpinnerRewardType first, int slot) {
    return static_cast<SpinnerRewardType>(engine::Index(first) + (slot >= 2 && slot <= 4 ? slot - 1 : 0));
}

}  // namespace

void ConfigLuckySpinRecord::ParseData() {
    if (cashSlot > 0 || goldSlot > 0) {
        RewardID2 = RewardOfSlot(SpinnerRewardType::Cash1, cashSlot);
        RewardID1 = goldSlot > 0 ? RewardOfSlot(SpinnerRewardType::Gold1, goldSlot) : RewardID2;
    } else {
        const int last = engine::Index(SpinnerRewardType::WheelTicket);
        RewardID1 = RewardID2 = static_cast<SpinnerRewardType>(engine::Random::Range(0, last + 1));
    }
}

ConfigLuckySpinRecord* ConfigLuckySpin::GetConfigBySpinIndex(int spin) const {
    if (isEmpty()) return nullptr;
    const int place = spin % count() == 0 ? count() : spin % count();
    return FindFirst([&](const auto& row) { return row.SpinIndex == place; });
}

}  // namespace Orvale
