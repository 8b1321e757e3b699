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
    return static_cast<int>(std::ranges::count_if(
        table()->records, [=](const auto& spin) { return spin->unlockmission <= reached; }));
}

const ConfigSpinRecord* MysteryEventController::CurSpinRecord() const {
    return ConfigManager::instance()->ConfigSpin()->GetConfigById(CurSpinId);
}

std::vector<std::string> MysteryEventController::ToSaveDataString() const {
    std::vector<std::string> texts;
    for (const auto& [id, data] : datas) texts.push_back(data.ToJsonString());
    return texts;
}

int BossChallengeNewUserEventController::GetCoefficient(int tier, bool isFirstDay) {
    return (tier <= 6 ? 6 : tier <= 11 ? 4 : 3) + isFirstDay;
}

int BossChallengeNewUserEventController::GetCoefficient(bool isFirstTimeCurentEvent, bool isFirtTimeDay,
                                                        int tier) {
    return isFirstTimeCurentEvent ? 5 : GetCoefficient(tier, isFirtTimeDay);
}

}  // namespace Orvale
