#include "config/tables/cards/config_lucky_spinner_reward.h"

#include "engine/text/format.h"

namespace Orvale {

DESCRIBE(ConfigLuckySpinnerRewardRecord, ID, strRewardType, BaseCash, InputReward)
DESCRIBE(AFKRewardRecord, ID, strRewardType, Amount, Mins, show)
CONFIG_TABLE(ConfigLuckySpinnerReward)
CONFIG_TABLE(ConfigAFKRewards)

namespace {

// Accepts a name, in which capital letters don't matter, or a number. Any other text gives Gold1.
SpinnerRewardType SpinnerRewardNamed(const std::string& text) {
    if (const auto* kind = DescribedEnum(SpinnerRewardType{}).Find(text))
        return static_cast<SpinnerRewardType>(kind->value);
    if (const auto number = engine::ParseInt(text)) return static_cast<SpinnerRewardType>(*number);
    return SpinnerRewardType::Gold1;
}

}  // namespace

void ConfigLuckySpinnerRewardRecord::ParseData() { RewardType = SpinnerRewardNamed(strRewardType); }
void AFKRewardRecord::ParseData() { RewardType = SpinnerRewardNamed(strRewardType); }

void ConfigLuckySpinnerReward::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

void ConfigAFKRewards::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

}  // namespace Orvale
