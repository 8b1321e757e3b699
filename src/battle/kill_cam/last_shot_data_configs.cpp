#include "battle/kill_cam/last_shot_data_configs.h"

#include "core/list_extensions.h"

namespace Orvale {

DESCRIBE(LastShotDataConfig, Type, Prefabs)
DESCRIBE(LastShotDataConfigs, ListLastShotDataConfig, ShortRange)

LastShotDataConfig LastShotDataConfigs::GetLastShotDataConfigByType(LastShotType type) const {
    std::vector<LastShotDataConfig> ofType = ListLastShotDataConfig;
    std::erase_if(ofType, [type](const LastShotDataConfig& entry) { return entry.Type != type; });
    if (ofType.empty() && !ListLastShotDataConfig.empty()) return ListLastShotDataConfig.front();
    return ListExtensions::RandomElement(ofType);
}

}  // namespace Orvale
