// The way of a request: it waits in `waitingRequests` until the parents of its bundle are loaded. While its
// transfer runs, it is in `processingRequest`. At the end it goes to `succeedRequest` or `failedRequest`.
#include "loading/download_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/host/device.h"
#include "ui/screens/settings/download_all_controller.h"

namespace Orvale {

DESCRIBE(DownloadManager, Publish)

namespace {
constexpr int NumberFameDelay = 5;   // frames between two looks at the waiting list
constexpr int kLittleMemory = 2000;  // megabytes
engine::Ref<DownloadManager> downloadManager;
}  // namespace

const engine::Ref<DownloadManager>& DownloadManager::Instance() {
    if (!downloadManager) {
        const auto object = engine::SceneObject::Create("Download Manager");
        object->Persist();
        downloadManager = object->Add<DownloadManager>();
    }
    return downloadManager;
}

// ---- Requests

void DownloadManager::StartDownload(const std::string& file) {
    if (ConfigLoaded())
        Download(file, /*skipWaiting=*/IsBundleCached(file));
    else if (!IsInBeforeInitList(file))
        requestedBeforeInit.push_back(file);
}

engine::Routine<> DownloadManager::WaitDownload(std::string file, std::optional<bool> skipWaiting) {
    while (!ConfigLoaded()) co_await engine::NextFrame();
    Download(file, skipWaiting.value_or(IsBundleCached(file)));
    while (IsDownloadBundle(file)) co_await engine::NextFrame();
}

void DownloadManager::Download(const std::string& file, bool skipWaiting) {
    const std::string url = FormatUrl(file), name = StripBundleSuffix(file);
    if (processingRequest.contains(url) || succeedRequest.contains(url)) return;
    engine::log::Info("--> download: request " + file);
    if (!IsBundleUrl(file) || !IsBundleValid(name) || !GetBundleBuildState(name)) {
        engine::log::Error("--> download: Cannot download bundle [" + name +
                           "]. It's not in the bundle config.");
        failedRequest[url] = {.requestString = file, .url = url, .error = "not in the bundle list"};
        return;
    }
    // A parent that must be downloaded waits for its turn, and then the bundle has to wait for this parent.
    for (const std::string& parent : GetDependList(name))
        AddRequestToWaitingList(parent, skipWaiting && IsBundleCached(FileOf(parent)));
    AddRequestToWaitingList(name, skipWaiting);
}

// In spite of its name, starts the transfer at once if `skipWaiting` is true and all parents are loaded.
void DownloadManager::AddRequestToWaitingList(const std::string& bundleName, bool skipWaiting) {
    WWWRequest request{.requestString = FileOf(bundleName),
                       .url = FormatUrl(FileOf(bundleName)),
                       .priority = bundleDict.at(bundleName).priority,
                       .bundleName = bundleName};
    if (processingRequest.contains(request.url) || succeedRequest.contains(request.url)) return;
    failedRequest.erase(request.url);
    const bool startsNow = skipWaiting && IsBundleDependenciesReady(bundleName);
    // If a request for the same bundle waits already, the new one replaces it only if the new one starts now
    // or has another priority.
    const auto earlier = std::ranges::find(waitingRequests, request.url, &WWWRequest::url);
    if (earlier != waitingRequests.end()) {
        if (earlier->priority == request.priority && !startsNow) return;
        waitingRequests.erase(earlier);
    }
    if (startsNow) return StartTransfer(std::move(request));
    const auto firstWithLowerPriority = std::ranges::find_if(
        waitingRequests, [&](const WWWRequest& other) { return other.priority < request.priority; });
    waitingRequests.insert(firstWithLowerPriority, std::move(request));
}

bool DownloadManager::IsBundleDependenciesReady(const std::string& bundleName) const {
    return std::ranges::all_of(GetDependList(bundleName),
                               [&](const std::string& parent) { return GetWWW(FileOf(parent)) != nullptr; });
}

// ---- Transfers

void DownloadManager::StartTransfer(WWWRequest request) {
    CreatWWW(request);
    const std::string url = request.url;
    processingRequest[url] = std::move(request);
    // A bundle on this device is loaded at once. Its request ends here, so that callers need not wait a
    // frame.
    const bool isLoaded = processingRequest[url].www->Bundle() != nullptr;
    if (isLoaded) CheckTransfers();
}

void DownloadManager::CreatWWW(WWWRequest& request) {
    using engine::BundleTransfer;
    ++request.triedTimes;
    const std::string& file = request.requestString;
    const auto* packaged = ConfigManager::instance()->ConfigStreamingAssetsBundles()->GetConfigById(file);
    const BundleBuildState state = buildStatesDict.contains(request.bundleName)
                                       ? buildStatesDict.at(request.bundleName)
                                       : BundleBuildState();
    // In spite of its name, HighPriority means that the file is on this device already. With
    // PersistentDataPath the file is among the player's files, because it was downloaded in the background.
    // Otherwise it came with the game.
    if (packaged && packaged->HighPriority)
        request.www =
            packaged->PersistentDataPath ? BundleTransfer::FromUserFile(file) : BundleTransfer::BuiltIn(file);
    else if (!HasServer())
        request.www = BundleTransfer::BuiltIn(file);
    else
        request.www = BundleTransfer::Download(request.url, {state.version, state.size, state.crc});
    DownloadAllController::ClearCache();  // the settings then count anew which bundles are missing
}

void DownloadManager::OnFrame() {
    if (!ConfigLoaded()) return;
    CheckTransfers();
    if (countDelayToDownload == 0) ServeWaitingList();
    countDelayToDownload = (countDelayToDownload + 1) % (NumberFameDelay + 1);
}

// A transfer that has failed is tried again, until it has had all its tries. Finished requests leave the
// list.
void DownloadManager::CheckTransfers() {
    for (auto entry = processingRequest.begin(); entry != processingRequest.end();) {
        WWWRequest& request = entry->second;
        request.www->Update();
        if (!request.www->Error().empty() && request.triedTimes <= list->bmConfiger.downloadRetryTime)
            CreatWWW(request);
        else if (request.www->Bundle()) {
            engine::log::Info("--> download: done " + request.url);
            // IsBundleCached may have been asked with or without the suffix.
            uncachedBundles.erase(request.requestString);
            uncachedBundles.erase(request.bundleName);
            cachedBundles.insert(request.requestString);
            succeedRequest[entry->first] = std::move(request);
            entry = processingRequest.erase(entry);
            continue;
        } else if (request.www->IsDone()) {
            const std::string error = request.www->Error();
            Fail(std::move(request), error);
            entry = processingRequest.erase(entry);
            continue;
        }
        ++entry;
    }
}

void DownloadManager::Fail(WWWRequest request, std::string error) {
    engine::log::Error("Fail " + request.url + "|" + error);
    engine::log::Info("--> download: fail " + request.url);
    const std::string url = request.url;
    request.error = std::move(error);
    failedRequest[url] = std::move(request);
}

// Starts the requests whose parents are loaded. If a parent has failed or was stopped, that parent will never
// be loaded, so the request fails, too.
void DownloadManager::ServeWaitingList() {
    const auto isLost = [this](const std::string& name) {  // whether `name` is neither loaded nor requested
        return !GetWWW(FileOf(name)) && !IsDownloadBundle(FileOf(name));
    };
    // The loop needs a copy, because it changes the list.
    for (const WWWRequest& request : std::vector(waitingRequests)) {
        const Names parents = GetDependList(request.bundleName);
        const auto lostParent = std::ranges::find_if(parents, isLost);
        const bool canStillSucceed = lostParent == parents.end();
        if (canStillSucceed && !IsBundleDependenciesReady(request.bundleName)) continue;
        std::erase_if(waitingRequests, [&](const WWWRequest& other) { return other.url == request.url; });
        if (canStillSucceed)
            StartTransfer(request);
        else
            Fail(request, "its parent " + *lostParent + " has failed");
    }
}

// ---- Stopping and unloading

void DownloadManager::StopDownload(const std::string& file) {
    std::erase(requestedBeforeInit, file);
    const std::string url = FormatUrl(file);
    std::erase_if(waitingRequests, [&](const WWWRequest& request) { return request.url == url; });
    processingRequest.erase(url);
}

void DownloadManager::DisposeWWW(const std::string& file) {
    StopDownload(file);
    succeedRequest.erase(FormatUrl(file));
    failedRequest.erase(FormatUrl(file));
}

void DownloadManager::FreeMemory(const std::string& file) {
    if (const auto bundle = GetBundle(file)) bundle->Unload(/*withObjects=*/false);
    succeedRequest.erase(FormatUrl(file));
}

// The requests stay in `succeedRequest`. So GetBundle still gives the bundles, but no assets are found in
// them.
void DownloadManager::ClearAll() {
    for (const auto& [url, request] : succeedRequest) request.www->Bundle()->Unload(/*withObjects=*/false);
}

void DownloadManager::Cleanup() {
    if (engine::Device::Current().memory > kLittleMemory) return;
    for (const auto& [url, request] : succeedRequest) request.www->Bundle()->Unload(/*withObjects=*/true);
}

void DownloadManager::StopAll() {
    requestedBeforeInit.clear();
    waitingRequests.clear();
    processingRequest.clear();
}

// ---- The state of requests

DownloadManager::Transfer DownloadManager::GetWWW(const std::string& file) const {
    const WWWRequest* request = succeedRequest.Find(FormatUrl(file));
    return request ? request->www : nullptr;
}

std::shared_ptr<const engine::ContentBundle> DownloadManager::GetBundle(const std::string& file) const {
    const Transfer transfer = GetWWW(file);
    return transfer ? transfer->Bundle() : nullptr;
}

std::optional<std::string> DownloadManager::GetError(const std::string& file) const {
    const WWWRequest* request = failedRequest.Find(FormatUrl(file));
    return request ? std::optional(request->error) : std::nullopt;
}

bool DownloadManager::IsUrlRequested(const std::string& file) const {
    return IsInBeforeInitList(file) || IsDownloadBundle(file) || GetWWW(file) || GetError(file);
}

bool DownloadManager::IsInWaitingList(const std::string& url) const {
    return IsOneOf(url, waitingRequests, &WWWRequest::url);
}

bool DownloadManager::IsInBeforeInitList(const std::string& file) const {
    return IsOneOf(file, requestedBeforeInit);
}

bool DownloadManager::IsDownloadingWWW(const std::string& url) const {
    return IsInWaitingList(url) || processingRequest.contains(url);
}

}  // namespace Orvale
