#include "config/tables/loading/config_streaming_assets_bundles.h"

#include "config/true_or_false.h"

namespace Orvale {

DESCRIBE(ConfigStreamingAssetsBundlesRecord, Name, strHighPriority, strPersistentDataPath)
CONFIG_TABLE(ConfigStreamingAssetsBundles)

void ConfigStreamingAssetsBundlesRecord::ParseData() {
    HighPriority = TrueOrFalse(strHighPriority);
    PersistentDataPath = TrueOrFalse(strPersistentDataPath);
}

void ConfigStreamingAssetsBundles::OnDataLoaded() {
    RebuildIndexField("Name");
    ParseRecords();
}

ConfigStreamingAssetsBundlesRecord* ConfigStreamingAssetsBundles::GetConfigById(std::string id) const {
    if (id.find(".qzobj") == id.npos) id += ".qzobj";
    return FindFirst([&](const auto& bundle) { return bundle.Name == id; });
}

}  // namespace Orvale
