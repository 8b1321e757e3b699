#pragma once

#include "engine/scene/asset.h"

namespace PimLibs {

DESCRIBED_ENUM(ABTEST_SYSTEM, int, None = 0, DeltaDNA = 1, FireBase = 2)  // who decides on the variant

struct ABTestingInfo {
    DESCRIBED_RECORD()
    ABTEST_SYSTEM System = ABTEST_SYSTEM::None;
    bool CanSwitch = false;
    std::string DecisionPoint, Parameter;
    std::vector<std::string> Variants, Configs;  // Configs: the tables under test
    std::string Applied;
};

class ABTestingInfoData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::int64_t VersionL() const;
    std::string ToString() const;

    std::string Version = "1.0.0";
    std::vector<ABTestingInfo> Info;
};

}  // namespace PimLibs
