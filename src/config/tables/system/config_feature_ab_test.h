#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigFeatureABTestRecord {
    DESCRIBED_RECORD()
    std::string FeatureName;
    std::string Variant;  // "Base" is the unchanged feature
};

// Which variant of a feature this player has: A/B tests vary the whole table.
class ConfigFeatureABTest : public VAzaveziru::GConfigDataTable<ConfigFeatureABTestRecord> {
public:
    std::string GetABTestVariant(std::string_view featureName) const;  // empty for other features

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
