#pragma once

#include <map>
#include <string>

#include "engine/core/describe.h"

namespace Orvale {

DESCRIBED_ENUM(BuildPlatform, int, WebPlayer = 0, Standalones = 1, IOS = 2, Android = 3, WP8 = 4, WebGL = 5,
               WinStoreApp = 6)

// Where bundles come from: assets/Urls.json.
struct BMUrls {
    DESCRIBED_RECORD()
    static constexpr auto kPackagedRoot = "file:///assets/bundles";  // the root of a game without a server

    std::map<std::string, std::string> downloadUrls, outputs;  // by the platform's name
    BuildPlatform bundleTarget = BuildPlatform::Standalones;
    bool useEditorTarget = false, downloadFromOutput = false, offlineCache = false;

    std::string GetInterpretedDownloadUrl(BuildPlatform platform) const;
    std::string GetInterpretedOutputPath(BuildPlatform platform) const;
};

namespace BMUtility {
inline BuildPlatform GetRuntimePlatform() { return BuildPlatform::Standalones; }
// Fills in $(Platform), $(DataPath), $(PersistentDataPath) and $(StreamingAssetsPath).
std::string InterpretPath(std::string_view path, BuildPlatform platform);
}  // namespace BMUtility

}  // namespace Orvale
