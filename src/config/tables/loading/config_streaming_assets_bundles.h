#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigStreamingAssetsBundlesRecord {
    DESCRIBED_RECORD()
    std::string Name;  // "Toys.qzobj"
    std::string strHighPriority;
    std::string strPersistentDataPath;

    bool HighPriority = false;  // need not be downloaded
    bool PersistentDataPath = false;

    void ParseData();
};

// The content bundles that come with the application.
class ConfigStreamingAssetsBundles : public VAzaveziru::GConfigDataTable<ConfigStreamingAssetsBundlesRecord> {
public:
    ConfigStreamingAssetsBundlesRecord* GetConfigById(std::string id) const;  // with or without ".qzobj"

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
