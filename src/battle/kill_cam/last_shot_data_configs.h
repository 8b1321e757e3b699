#pragma once

#include <vector>

#include "engine/scene/template.h"

namespace Orvale {

// The kinds of shot that have films of their own. They depend on the distance (ShortRange is a kill from
// nearby), on whether the victim is the battle's last enemy, and on whether the gun is the Vulcan.
DESCRIBED_ENUM(LastShotType, int, Normal = 0, ShortRange = 1, NormalLastZombie = 2, ShortRangeLastZombie = 3,
               VulcanNormal = 4, VulcanShortRange = 5, VulcanLastZombie = 6)

struct LastShotDataConfig {
    DESCRIBED_RECORD()
    LastShotType Type = LastShotType::Normal;
    std::vector<engine::TemplateRef> Prefabs;  // the films; each template has a LastShotData
};

// Lists the films of the kill-cam for each kind of shot.
class LastShotDataConfigs : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    // A random entry of this type. For a type without entries it is the first entry of the list.
    LastShotDataConfig GetLastShotDataConfigByType(LastShotType type) const;

    std::vector<LastShotDataConfig> ListLastShotDataConfig;
    // Metres up to which a kill is from nearby. A shotgun gets no film from farther away.
    float ShortRange = 14;
};

}  // namespace Orvale
