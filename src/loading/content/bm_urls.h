#pragma once

#include <map>
#include <string>

#include "engine/core/describe.h"

namespace Orvale {

DESCRIBED_ENUM(BuildPlatform, int, WebPlayer = 0, Standalones = 1, IOS = 2, Android = 3, WP8 = 4, WebGL = 5,
               WinStoreApp = 6)

// The settings in assets/Urls.json, which say where the game gets its content bundles. Only `outputs` and
// `downloadFromOutput` are used.
struct BMUrls {
    DESCRIBED_RECORD()
    static constexpr auto kPackagedRoot = "file:///assets/bundles";  // the bundles that come with the game

    std::map<std::string, std::string> downloadUrls;
    std::map<std::string, std::string> outputs;  // folders with bundles, by the name of the platform
    BuildPlatform bundleTarget = BuildPlatform::Standalones;
    bool useEditorTarget = false;
    bool downloadFromOutput = false;  // takes the bundles from `outputs`, not from the content server
    bool offlineCache = false;

    // The bundles' folder on the content server, or kPackagedRoot without a server. The folder is the same
    // for all platforms.
    std::string GetInterpretedDownloadUrl(BuildPlatform platform) const;
    std::string GetInterpretedOutputPath(BuildPlatform platform) const;  // the platform's folder in `outputs`
};

namespace BMUtility {
inline BuildPlatform GetRuntimePlatform() { return BuildPlatform::Standalones; }  // all computers
// Replaces the variables in a path: $(Platform), $(DataPath), $(PersistentDataPath) and
// $(StreamingAssetsPath).
std::string InterpretPath(std::string_view path, BuildPlatform platform);
}  // namespace BMUtility

}  // namespace Orvale
