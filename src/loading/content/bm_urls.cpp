/*
 * Works out the folders from which the game takes its content bundles. The download folder depends
 * only on whether there is a content server, while the output folder comes from the settings and
 * goes through InterpretPath, which fills in the variables.
 */
#include "loading/content/bm_urls.h"

#include "engine/core/log.h"
#include "engine/data/user_files.h"
#include "net/network_infos.h"

namespace Orvale {

DESCRIBE(BMUrls, downloadUrls, outputs, bundleTarget, useEditorTarget, downloadFromOutput, offlineCache)

namespace {

// The text that replaces "$(word)" in a path.
std::string PathVariable(std::string_view word, BuildPlatform platform) {
    if (word == "Platform") return std::string(engine::ToText(platform));
    if (word == "DataPath") return "file:///assets";
    if (word == "StreamingAssetsPath") return BMUrls::kPackagedRoot;
    if (word == "PersistentDataPath") return engine::UserFiles::Folder();
    // An unknown variable is logged and becomes empty text, and the rest of the path is still
    // used.
    engine::log::Error("Cannot solve enviroment var " + std::string(word));
    return {};
}

}  // namespace

std::string BMUrls::GetInterpretedDownloadUrl(BuildPlatform) const {
    if (!NetworkInfos::HasCdnServer()) return kPackagedRoot;
    return NetworkInfos::CdnUrl(NetworkInfos::CdnEventBundleOutputFolder());
}

std::string BMUrls::GetInterpretedOutputPath(BuildPlatform platform) const {
    // at() throws std::out_of_range if `outputs` has no entry for the platform.
    return BMUtility::InterpretPath(outputs.at(std::string(engine::ToText(platform))), platform);
}

std::string BMUtility::InterpretPath(std::string_view path, BuildPlatform platform) {
    constexpr std::string_view kBegin = "$(";
    std::string result;
    // In each turn `path` loses its text up to the next variable, and the variable itself.
    for (auto begin = path.find(kBegin); begin != path.npos; begin = path.find(kBegin)) {
        const auto end = path.find(')', begin);
        // Without a closing bracket, the rest of the path is kept as it stands.
        if (end == path.npos) break;
        const auto wordBegin = begin + kBegin.size();
        result += std::string(path.substr(0, begin)) +
                  PathVariable(path.substr(wordBegin, end - wordBegin), platform);
        path.remove_prefix(end + 1);
    }
    return result + std::string(path);
}

}  // namespace Orvale
