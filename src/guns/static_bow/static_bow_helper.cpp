#include "guns/static_bow/static_bow_helper.h"

#include "config/config_manager.h"
#include "game/game_hub.h"

namespace Orvale::StaticBowHelper {

const StaticBowLevelRecord& CurrentLevelRecord() {
    constexpr int kHighest = 5;  // used for every bow, whatever its level is
    return *ConfigManager::instance()->configStaticBowLevel()->GetConfigByLevel(kHighest);
}

bool CanCameraFollowArrow() {
    const std::string place = engine::ToText(GameHub::instance()->curSceneID);
    const auto* record =
        ConfigManager::instance()->configStaticBowSceneCameraFollow()->GetConfigBySceneId(place);
    return record && record->cameraCanFollowArrow == 1;
}

}  // namespace Orvale::StaticBowHelper
