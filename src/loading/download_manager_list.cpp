// The functions of DownloadManager that answer questions about the list of bundles, their addresses, the
// cache and their sizes. download_manager.cpp has those that load bundles.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/net/bundle_cache.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "loading/content/bm_urls.h"
#include "loading/download_manager.h"

namespace Orvale {

namespace {

constexpr auto kListVersionKey = "BMDataVersion";  // counts how often the server's list was downloaded
constexpr float kListTimeout = 15;                 // seconds

engine::PerRun<bool> isListInited;
engine::PerRun<std::string> manualRootUrl;

std::string Megabytes(std::int64_t bytes) {
    return engine::ToText(static_cast<double>(bytes) / 1e6, "0.00") + "MB";
}

}  // namespace

bool DownloadManager::IsInited() { return isListInited; }
void DownloadManager::SetIsInited(bool value) { isListInited = value; }
std::string& DownloadManager::manualUrl() { return *manualRootUrl; }
bool DownloadManager::HasServer() const { return downloadRootUrl.starts_with("http"); }

void DownloadManager::Init(std::function<void()> callback) {
    listLoad = StartRoutine(StartX(std::make_shared<std::function<void()>>(std::move(callback))));
}

void DownloadManager::InitRootUrl() {
    BMUrls bmUrl;  // the settings in assets/Urls.json
    engine::FromJson(bmUrl, engine::Resources::Text("Urls").value_or("{}"));
    const BuildPlatform platform = BMUtility::GetRuntimePlatform();
    downloadRootUrl = !manualUrl().empty()       ? BMUtility::InterpretPath(manualUrl(), platform)
                      : bmUrl.downloadFromOutput ? bmUrl.GetInterpretedOutputPath(platform)
                                                 : bmUrl.GetInterpretedDownloadUrl(platform);
    if (downloadRootUrl.ends_with('/')) downloadRootUrl.pop_back();
}

engine::Routine<> DownloadManager::StartX(std::shared_ptr<std::function<void()>> callback) {
    InitRootUrl();
    const std::string url = FormatUrl(BundleList::kFile);
    engine::log::Info("Url: " + url);
    const bool isOnline = DSystem::instance() && DSystem::instance()->isNetworkAvailable();
    isFailToLoadOrDownloadBMData = HasServer() && !isOnline;

    std::optional<BundleList> serverList;
    if (HasServer() && isOnline) {
        const auto request = engine::WebRequests::Send({.url = url, .timeout = kListTimeout});
        while (!request->IsDone()) co_await engine::NextFrame();
        try {
            if (!request->Succeeded()) throw engine::Error(request->Error());
            serverList = BundleList::Read(request->Body());
            engine::log::Warning("Download BM.data");  // only a mark in the log: nothing is wrong
            engine::SettingsStore::SetInt(kListVersionKey,
                                          engine::SettingsStore::GetInt(kListVersionKey, 0) + 1);
        } catch (const std::exception& problem) {  // the game then uses the list of the installed bundles
            engine::log::Warning(std::string("Error Load StreamingAssets BM.data: ") + problem.what());
        }
    }
    Adopt(serverList ? std::move(*serverList) : BundleList::Packaged());

    for (const std::string& file : std::exchange(requestedBeforeInit, {}))
        Download(file, /*skipWaiting=*/false);
    isListInited = true;
    if (*callback) (*callback)();
}

void DownloadManager::Adopt(BundleList newList) {
    constexpr int kMostVersionsAhead = 4;
    bundleDict.clear();
    buildStatesDict.clear();
    cachedBundles.clear();
    uncachedBundles.clear();
    for (const BundleData& bundle : newList.bundles) bundleDict[bundle.name] = bundle;
    for (BundleBuildState& state : newList.buildStates) {
        // If the cache has a newer version of the bundle than the list, the newer version is used. At present
        // this never happens: downloads are cached by their address with the suffix ".qzobj", but the loop
        // asks for the address without it.
        for (int ahead = kMostVersionsAhead; ahead > 0 && HasServer(); --ahead) {
            if (!engine::BundleCache::Has(FormatUrl(state.bundleName), state.version + ahead)) continue;
            state.version += ahead;
            break;
        }
        buildStatesDict[state.bundleName] = state;
    }
    list = std::move(newList);
}

std::vector<BundleData> DownloadManager::BuiltBundles() const { return list.value_or(BundleList()).bundles; }
std::vector<BundleBuildState> DownloadManager::BuildStates() const {
    return list.value_or(BundleList()).buildStates;
}
const BundleBuildState* DownloadManager::GetBundleBuildState(const std::string& bundleName) const {
    return buildStatesDict.Find(bundleName);
}

DownloadManager::Names DownloadManager::GetDependList(const std::string& bundleName) const {
    if (!ConfigLoaded()) {
        CDebug::LogR("getDependList() should be call after download manger inited");
        return {};
    }
    Names parents;
    for (std::string name = bundleName; !name.empty();) {
        const BundleData* bundle = bundleDict.Find(name);
        if (!bundle) {
            CDebug::LogR("Cannot find parent bundle [" + name + "], Please check your bundle config.");
            break;
        }
        if (name != bundleName) parents.insert(parents.begin(), name);
        name = bundle->parent;
    }
    return parents;
}

DownloadManager::Names DownloadManager::GetAllBundles() const {
    Names files;
    for (const auto& [name, bundle] : bundleDict) files.push_back(FileOf(name));
    return files;
}

DownloadManager::Names DownloadManager::GetAllSceneBundles() const {
    Names names;
    for (const auto& [name, bundle] : bundleDict)
        if (bundle.sceneBundle) names.push_back(name);
    return names;
}

DownloadManager::Names DownloadManager::GetAllBundleToDownload(const Names& excludeBundles) {
    Names files;
    for (const auto& [name, bundle] : bundleDict)
        if (IsPreDownload(name, excludeBundles) && !IsBundleCachedShort(name)) files.push_back(FileOf(name));
    return files;
}

// False for guns, their skins and videos. They are downloaded when the player wants to see them.
bool DownloadManager::IsPreDownload(const std::string& bundleName, const Names& excludeBundles) {
    const auto isInName = [&](const std::string& text) { return bundleName.find(text) != std::string::npos; };
    if (std::ranges::any_of(excludeBundles, isInName)) return false;
    if (bundleName.starts_with("SkinVideo") || bundleName.starts_with("CardVideo")) return false;
    // The bundle of a gun is named "AK47", and the bundle of its second skin "AK47_2".
    const Names parts = engine::Split(bundleName, "_");
    const bool canBeGunOrSkin = parts.size() < 2 || (parts.size() == 2 && engine::ParseInt(parts[1]));
    if (!canBeGunOrSkin) return true;
    // If no gun has this name, the bundle is something else.
    return !ConfigManager::instance()->configItem()->GetConfigByName(parts[0]);
}

// ---- Addresses

std::string DownloadManager::FileOf(const std::string& bundleName) const {
    return bundleName + "." + list->bmConfiger.bundleSuffix;
}

std::string DownloadManager::FormatUrl(const std::string& file) const {
    if (downloadRootUrl.empty()) return {};
    std::string url = IsAbsoluteUrl(file) ? file : downloadRootUrl + "/" + engine::EscapeForUrl(file);
    if (DSystem::instance()) DSystem::instance()->downloadmanagerUrl = url;  // shown in the developers' panel
    return url;
}

bool DownloadManager::IsBundleUrl(const std::string& url) const {
    return list && engine::ToLower(url).ends_with(engine::ToLower(FileOf("")));  // FileOf("") is ".qzobj"
}

bool DownloadManager::IsAbsoluteUrl(const std::string& url) { return url.find("://") != std::string::npos; }

std::string DownloadManager::StripBundleSuffix(const std::string& file) const {
    const std::size_t suffixLength = IsBundleUrl(file) ? FileOf("").size() : 0;
    return file.substr(0, file.size() - suffixLength);
}

// ---- The cache

// LogR and LogY do nothing, so their texts only explain in which cases the result is null.
const BundleBuildState* DownloadManager::CacheableState(const std::string& file) const {
    const std::string name = StripBundleSuffix(file);
    if (!ConfigLoaded())
        CDebug::LogR("Cannot get bundle cache state before initialization finished.");
    else if (IsAbsoluteUrl(file))
        CDebug::LogY("BM cannot cache files downloaded by absolute url.");
    else if (!IsBundleValid(name))
        CDebug::LogY("BM cannot cache files out of the bundle list -> " + name);
    else
        return GetBundleBuildState(name);
    return nullptr;
}

bool DownloadManager::IsBundleCached(const std::string& file) {
    if (cachedBundles.contains(file)) return true;
    const auto* packaged = ConfigManager::instance()->ConfigStreamingAssetsBundles()->GetConfigById(file);
    if (packaged && packaged->HighPriority) {  // the file is on this device (see CreatWWW)
        cachedBundles.insert(file);
        return true;
    }
    if (uncachedBundles.contains(file)) return false;
    const BundleBuildState* state = CacheableState(file);
    if (!state) return false;
    const bool isCached =
        !HasServer() || engine::BundleCache::Has(FormatUrl(FileOf(state->bundleName)), state->version);
    (isCached ? cachedBundles : uncachedBundles).insert(file);
    return isCached;
}

bool DownloadManager::IsBundleCachedShort(const std::string& bundleName) {
    const bool hasSuffix = bundleName.find('.') != std::string::npos;
    // In this case the caller has passed a file name by mistake.
    if (hasSuffix) engine::log::Error("IsBundleCachedShort: " + bundleName);
    return IsBundleCached(bundleName + ".qzobj");
}

// ---- Sizes

// The bundles and all their parents, each of them once.
std::vector<const BundleBuildState*> DownloadManager::WithDependencies(const Names& bundleFiles) const {
    if (!ConfigLoaded()) return {};
    std::set<std::string> names;
    for (const std::string& file : bundleFiles) {
        if (!IsBundleUrl(file)) {
            CDebug::LogY("ProgressOfBundles only accept bundle files. " + file + " is not a bundle file.");
            continue;
        }
        names.insert(StripBundleSuffix(file));
        for (const std::string& parent : GetDependList(StripBundleSuffix(file))) names.insert(parent);
    }
    std::vector<const BundleBuildState*> states;
    for (const std::string& name : names) {
        if (const BundleBuildState* state = GetBundleBuildState(name))
            states.push_back(state);
        else
            CDebug::LogR("Cannot get progress of [" + name +
                         "]. It's not such bundle in bundle build states list.");
    }
    return states;
}

float DownloadManager::ProgressOfBundles(const Names& bundleFiles, bool resumeSupport) {
    std::int64_t total = 0, downloaded = 0;
    for (const BundleBuildState* state : WithDependencies(bundleFiles)) {
        const std::string url = FormatUrl(FileOf(state->bundleName));
        total += state->size;
        if (const WWWRequest* running = processingRequest.Find(url))
            downloaded +=
                static_cast<std::int64_t>(running->www->Progress() * static_cast<double>(state->size));
        else if (succeedRequest.contains(url))
            downloaded += state->size;
    }
    bundleDownloadDetail.clear();
    if (total == 0) return 0;
    // What the progress display shows. It is kept in DSystem, where each new download sets it to 0.
    std::int64_t& shown = DSystem::instance()->downloadCDNCurrentProcess;
    // With `resumeSupport` the shown amount never shrinks. When the download is complete, the amount stays as
    // it was, below the total.
    if (!resumeSupport || (downloaded != total && downloaded >= shown)) shown = downloaded;
    bundleDownloadDetail = Megabytes(shown) + "/" + Megabytes(total);
    return static_cast<float>(static_cast<double>(shown) / static_cast<double>(total));
}

std::string DownloadManager::GetTotalSize(const Names& bundleFiles) const {
    std::int64_t total = 0;
    for (const BundleBuildState* state : WithDependencies(bundleFiles)) total += state->size;
    return list ? Megabytes(total) : "";
}

std::string DownloadManager::GetTotalSizeAll() {
    std::int64_t total = 0;
    for (const auto& [name, state] : buildStatesDict)
        if (!IsBundleCached(FileOf(name))) total += state.size;
    return list ? Megabytes(total) : "";
}

}  // namespace Orvale
