#include "unused/meta/medals/medal_system_helper.h"

#include "battle/gameplay.h"
#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "game/game_hub.h"

namespace Orvale {

MedalSystemHelper* MedalSystemHelper::Instance() {
    static engine::PerRun<MedalSystemHelper> helper;
    return &*helper;
}

bool MedalSystemHelper::IsShowMedalIconHUD() const {
    const bool isSpecial =
        Gameplay::IsInstanceValid() && Gameplay::instance()->specialMissionType != SpecialMissionType::NONE;
    return !isSpecial &&
           !IsOneOf(GameHub::instance()->missiontype(), {MissionType::TrialSkin, MissionType::RaidBoss});
}

FeatSaveData MedalSystemHelper::Stored(std::int16_t feat) const {
    const auto found = _featProgress.find(feat);
    return found != _featProgress.end() ? found->second : FeatSaveData{};
}

}  // namespace Orvale
