#pragma once

#include "engine/scene/asset.h"

namespace PimLibs {

// The service that chooses the variant of a player.
DESCRIBED_ENUM(ABTEST_SYSTEM, int, None = 0, DeltaDNA = 1, FireBase = 2)

// An A/B test: different players get different variants of some configuration tables.
struct ABTestingInfo {
    DESCRIBED_RECORD()
    // The next four fields are for the service that chooses the variant. The game doesn't use them.
    ABTEST_SYSTEM System = ABTEST_SYSTEM::None;
    bool CanSwitch = false;
    std::string DecisionPoint, Parameter;
    std::vector<std::string> Variants;  // the names of all variants
    std::vector<std::string> Configs;   // the names of the tables that are tested
    std::string Applied;                // the variant that this player has
};

// The list of all A/B tests.
class ABTestingInfoData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::int64_t VersionL() const;  // the version as a number; see VersionNumber
    std::string ToString() const;

    std::string Version = "1.0.0";
    std::vector<ABTestingInfo> Info;
};

}  // namespace PimLibs
