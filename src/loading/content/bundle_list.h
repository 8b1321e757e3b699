#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

struct BundleData {
    DESCRIBED_RECORD()
    std::string name;  // without suffix
    std::vector<std::string> includs, dependAssets, includeGUIDs, dependGUIDs;
    bool sceneBundle = false;
    int priority = 0;    // higher ones are fetched first
    std::string parent;  // the bundle that has to be there before it
    std::vector<std::string> children;
};

struct BundleBuildState {
    DESCRIBED_RECORD()
    std::string bundleName;
    int version = -1;
    std::uint32_t crc = 0;
    std::int64_t size = -1;
    std::int64_t changeTime = -1;
    std::vector<std::string> lastBuildDependencies;
};

struct BMConfiger {
    DESCRIBED_RECORD()
    bool compress = true, deterministicBundle = false;
    std::string bundleSuffix = "assetBundle", buildOutputPath;
    bool useCache = true, useCRC = false;
    int downloadThreadsCount = 1, downloadRetryTime = 2, bmVersion = 0;
};

// What bundles there are: the content of the file "BM.data".
struct BundleList {
    static constexpr auto kFile = "BM.data";

    std::vector<BundleData> bundles;
    std::vector<BundleBuildState> buildStates;
    BMConfiger bmConfiger;

    // Of the folders in assets/bundles. A file "Bundle.json" in one sets fields of its BundleData.
    static BundleList Packaged();
    // Raises an error unless all of it is sound.
    static BundleList Read(std::string_view bytes);
    std::string Write() const;

    // Writes all that a content server needs into a folder: the packaged bundles and their list.
    static void Publish(const std::string& folder);
};

}  // namespace Orvale
