#include "config/tables/system/config_feature_ab_test.h"

namespace Orvale {

DESCRIBE(ConfigFeatureABTestRecord, FeatureName, Variant)
CONFIG_TABLE(ConfigFeatureABTest)

void ConfigFeatureABTest::OnDataLoaded() { RebuildIndexField("FeatureName"); }

std::string ConfigFeatureABTest::GetABTestVariant(std::string_view featureName) const {
    const ConfigFeatureABTestRecord* feature = FindRecordByIndex("FeatureName", featureName);
    return feature ? feature->Variant : "";
}

}  // namespace Orvale
