#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigStreamingAssetsBundlesRecord {
    DESCRIBED_RECORD()
    std::string Name;  // a file name, such as "Toys.qzobj"
    std::string strHighPriority;
    std::string strPersistentDataPath;

    // ParseData converts these from the two texts. Despite its name, HighPriority means that the bundle is on
    // the device. PersistentDataPath says where: true for the user's files, false for the game's own files.
    bool HighPriority = false;
    bool PersistentDataPath = false;

    void ParseData();
};

// The bundles that are on the device already: they came with the game, or have been downloaded before. A
// bundle is a folder of assets that can be downloaded on its own.
class ConfigStreamingAssetsBundles : public VAzaveziru::GConfigDataTable<ConfigStreamingAssetsBundlesRecord> {
public:
    ConfigStreamingAssetsBundlesRecord* GetConfigById(std::string id) const;  // with or without ".qzobj"

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
