#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigFeatureABTestRecord {
    DESCRIBED_RECORD()
    std::string FeatureName;
    std::string Variant;  // "Base" for the usual version
};

// Which version of a feature the player gets. An A/B test replaces this whole table for some of the players.
class ConfigFeatureABTest : public VAzaveziru::GConfigDataTable<ConfigFeatureABTestRecord> {
public:
    std::string GetABTestVariant(std::string_view featureName) const;  // empty for an unknown feature

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
