#pragma once

#include <vector>

#include "engine/scene/template.h"

namespace Orvale {

DESCRIBED_ENUM(LastShotType, int, Normal = 0, ShortRange = 1, NormalLastZombie = 2, ShortRangeLastZombie = 3,
               VulcanNormal = 4, VulcanShortRange = 5, VulcanLastZombie = 6)

struct LastShotDataConfig {
    DESCRIBED_RECORD()
    LastShotType Type = LastShotType::Normal;
    std::vector<engine::TemplateRef> Prefabs;  // each with a LastShotData
};

// The kill-cam's films, by the kind of shot.
class LastShotDataConfigs : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // Any of that type, else the first.
    LastShotDataConfig GetLastShotDataConfigByType(LastShotType type) const;

    std::vector<LastShotDataConfig> ListLastShotDataConfig;
    float ShortRange = 14;  // metres; also as far as a shotgun's kill is shown
};

}  // namespace Orvale
