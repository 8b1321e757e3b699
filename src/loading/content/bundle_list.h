#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/describe.h"

namespace Orvale {

// The next three records are the parts of a bundle list. The fields without a comment are not used, but a
// list on a server may have them.

// How a bundle depends on other bundles.
struct BundleData {
    DESCRIBED_RECORD()
    std::string name;  // without suffix
    std::vector<std::string> includs, dependAssets, includeGUIDs, dependGUIDs;
    bool sceneBundle = false;  // the bundle contains a scene
    int priority = 0;          // bundles with a higher priority are downloaded first
    std::string parent;        // the bundle that has to be loaded before this one; empty for none
    std::vector<std::string> children;
};

// The current file of a bundle.
struct BundleBuildState {
    DESCRIBED_RECORD()
    std::string bundleName;  // without suffix
    int version = -1;        // rises with each change, so that the cache doesn't give an old file
    std::uint32_t crc = 0;   // the checksum; a download that differs is refused
    std::int64_t size = -1;  // bytes
    std::int64_t changeTime = -1;
    std::vector<std::string> lastBuildDependencies;
};

// Settings for all bundles. Only `bundleSuffix` and `downloadRetryTime`, the number of further tries after a
// failed download, are used.
struct BMConfiger {
    DESCRIBED_RECORD()
    bool compress = true, deterministicBundle = false;
    std::string bundleSuffix = "assetBundle", buildOutputPath;
    bool useCache = true, useCRC = false;
    int downloadThreadsCount = 1, downloadRetryTime = 2, bmVersion = 0;
};

// Says which bundles there are. A content server has this list as the file "BM.data".
struct BundleList {
    static constexpr auto kFile = "BM.data";

    std::vector<BundleData> bundles;
    std::vector<BundleBuildState> buildStates;
    BMConfiger bmConfiger;

    // Makes the list of the bundles that come with the game, the folders in assets/bundles. The fields of a
    // BundleData can be set in a file "Bundle.json" in the bundle's folder.
    static BundleList Packaged();
    // Reads the content of "BM.data". Raises an error if anything in the list is wrong.
    static BundleList Read(std::string_view bytes);
    std::string Write() const;

    // Writes everything that a content server needs into a folder: all bundles that come with the game, and
    // their list.
    static void Publish(const std::string& folder);
};

}  // namespace Orvale
