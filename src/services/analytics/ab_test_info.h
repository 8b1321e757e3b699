#pragma once

#include <string>
#include <vector>

#include "engine/scene/asset.h"

namespace Orvale {

// Tables that a campaign varies.
struct ABTestConfig {
    DESCRIBED_RECORD()
    std::string ConfigField;               // the registry's slot that holds them
    std::vector<std::string> ConfigPaths;  // their names
};

// A campaign: each player gets one of its variants of some tables.
struct ABTestInfo {
    DESCRIBED_RECORD()
    int Campaign = 0;
    std::vector<ABTestConfig> Configs;

    std::vector<std::string> GetConfigList() const;  // the slots of all its tables
};

// All campaigns.
class ABTestInfoData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::vector<ABTestInfo> ABTests;
};

}  // namespace Orvale
