/*
 * Answers questions about the mystery spins, such as how many are unlocked and which record is
 * current, turns their progress into JSON texts, and works out the coefficients of a boss
 * challenge. The spins come from the config tables and the progress from a map by spin id, while
 * the coefficients depend on their arguments alone.
 */
#include "unused/liveops/older_event_controllers.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/cards/config_spin.h"
#include "game/d_system.h"

namespace Orvale {

DESCRIBE(MysteryEventData, id, ReceivedMysteryRewards, ReceivedMysteryRewardsType, MysteryReceivedRank,
         NumHitPurchase, SpinCount, SpinDate)

MysteryEventController::~MysteryEventController() = default;
FeatureEventModel::~FeatureEventModel() = default;

std::string MysteryEventData::ToJsonString() const { return engine::ToJson(*this); }

int MysteryEventController::NumOfSpin() {
    const int reached = DSystem::instance()->GetHighestMissionID();
    auto& table = ConfigManager::instance()->ConfigSpin;
    if (table()->records.empty()) table.Drop();  // there may be one by now
    // With spins unlocked by missions 1, 10 and 20, a player who has reached 12 gets 2.
    return static_cast<int>(std::ranges::count_if(
        table()->records, [=](const auto& spin) { return spin->unlockmission <= reached; }));
}

const ConfigSpinRecord* MysteryEventController::CurSpinRecord() const {
    return ConfigManager::instance()->ConfigSpin()->GetConfigById(CurSpinId);
}

std::vector<std::string> MysteryEventController::ToSaveDataString() const {
    std::vector<std::string> texts;
    // The map gives the texts in order of spin id, and a spin has an entry once CurSpinData has
    // been asked for it.
    for (const auto& [id, data] : datas) texts.push_back(data.ToJsonString());
    return texts;
}

// ---- The boss challenge

namespace {

struct CoefficientReward {
    int tier, value;  // up to this tier
};
constexpr CoefficientReward kCoefficients[] = {{6, 6}, {11, 4}, {16, 3}};

}  // namespace

// Tier 6 gives index 0, tier 7 gives 1 and tier 12 gives 2. Tiers above 16 stay on the last row,
// because the second test stops the index there.
int BossChallengeNewUserEventController::GetCoefficientIndex(int tier) {
    int index = 0;
    while (tier > kCoefficients[index].tier && index + 1 < std::ssize(kCoefficients)) ++index;
    return index;
}

int BossChallengeNewUserEventController::GetCoefficient(int tier, bool isFirstDay) {
    // The first day adds 1, as true counts as 1 in the sum: tier 8 gives 4, or 5 on its first day.
    return kCoefficients[GetCoefficientIndex(tier)].value + isFirstDay;
}

int BossChallengeNewUserEventController::GetCoefficient(bool isFirstTimeCurentEvent, bool isFirtTimeDay,
                                                        int tier) {
    // The first time in an event gives 5 whatever the tier and the day.
    return isFirstTimeCurentEvent ? 5 : GetCoefficient(tier, isFirtTimeDay);
}

}  // namespace Orvale
