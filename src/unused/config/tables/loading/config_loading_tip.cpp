/*
 * Chooses the hint for a loading screen from the kind of mission and from what was already shown.
 * Fixed occasions come first and return a row by its place in the table; otherwise a first pass
 * hands out unseen tips in table order, and after that a weighted draw decides. The first pass
 * records IDs in view, which loading clears.
 */
#include "unused/config/tables/loading/config_loading_tip.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "engine/core/error.h"
#include "engine/core/random.h"
#include "game/d_system.h"
#include "game/misssion_info.h"

namespace Orvale {

DESCRIBE(ConfigLoadingTipRecord, ID, Percent, GunId)

namespace {

// Places in the table.
constexpr int kArPlace = 15, kBossPlace = 16, kSkinTrialPlace = 18, kOtherSkippedPlace = 20;

bool IsBossNear() {
    const int mission = DSystem::instance()->GetCurMissionSelect().battleInfoID;
    ConfigBattle* battles = ConfigManager::instance()->configBattle();
    // The mission looked at must lie below MaxNonLoopMission: with a maximum of 100, mission 96
    // checks 99, while 97 stops here.
    if (mission >= battles->MaxNonLoopMission() - ConfigLoadingTip::kMissionsAhead) return false;
    const BattleConfig* battle =
        battles->GetConfigByID(mission + ConfigLoadingTip::kMissionsAhead, false, MissionType::Normal);
    return battle && battle->bossID != 0;
}

}  // namespace

void ConfigLoadingTip::OnDataLoaded() {
    RebuildIndexField("ID");
    view.clear();
    sumPercent = 0;
    for (const ConfigLoadingTipRecord* tip : records) sumPercent += tip->Percent;
    // Place 20 is the highest one used, so this check must come before any row is taken by place.
    if (count() <= kOtherSkippedPlace) throw engine::Error("there must be at least 21 tips");
    skipped.insert(skipped.end(), {records[kSkinTrialPlace], records[kOtherSkippedPlace]});
}

ConfigLoadingTipRecord* ConfigLoadingTip::GetConfigLoadingTipByID(std::uint8_t ID) const {
    return FindRecordByIndex("ID", ID);
}

bool ConfigLoadingTip::IsSkipped(const ConfigLoadingTipRecord* tip) const {
    // Compares row addresses, not IDs.
    return std::ranges::find(skipped, tip) != skipped.end();
}

ConfigLoadingTipRecord* ConfigLoadingTip::GetRecord() {
    const MissionType mission = DSystem::instance()->missiontype();
    if (mission == MissionType::AR) return records[kArPlace];
    if (mission == MissionType::TrialSkin) return records[kSkinTrialPlace];
    if ((mission == MissionType::Normal || mission == MissionType::EventShortTime) && IsBossNear())
        return records[kBossPlace];

    for (ConfigLoadingTipRecord* tip : records) {
        // Tips of weight 0 are passed over here without entering view.
        if (std::ranges::find(view, tip->ID) != view.end() || tip->ID == kNewMapTip || tip->Percent == 0 ||
            IsSkipped(tip))
            continue;
        view.push_back(tip->ID);
        return tip;
    }
    const int drawn = engine::Random::Range(0, 100);
    int sum = 0;
    for (ConfigLoadingTipRecord* tip : records) {
        // Weights of 30, 20 and 50 with a draw of 40 give sums of 30, then 50, so the second tip
        // wins. A skipped tip still adds its weight, which passes to the next tip allowed.
        sum += tip->Percent;
        if (sum >= drawn && !IsSkipped(tip)) return tip;
    }
    return nullptr;
}

}  // namespace Orvale
