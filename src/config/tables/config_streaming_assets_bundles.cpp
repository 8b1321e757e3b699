#include "config/tables/config_streaming_assets_bundles.h"

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ConfigStreamingAssetsBundlesRecord, Name, strHighPriority, strPersistentDataPath)
CONFIG_TABLE(ConfigStreamingAssetsBundles)

void ConfigStreamingAssetsBundlesRecord::ParseData() {
    const auto flag = [](const std::string& cell) {
        const auto value = engine::ParseBool(engine::Trim(cell));
        if (!value) throw engine::Error("\"" + cell + "\" is neither \"True\" nor \"False\"");
        return *value;
    };
    HighPriority = flag(strHighPriority);
    PersistentDataPath = flag(strPersistentDataPath);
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
