// A request waits until those of its parents have come, runs, and ends among the finished or the failed ones.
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

// ---- Asking

void DownloadManager::StartDownload(const std::string& url) {
    if (ConfigLoaded())
        Download(url, IsBundleCached(url));
    else if (!IsInBeforeInitList(url))
        requestedBeforeInit.push_back(url);
}

engine::Routine<> DownloadManager::WaitDownload(std::string url, std::optional<bool> skipWaiting) {
    while (!ConfigLoaded()) co_await engine::NextFrame();
    Download(url, skipWaiting.value_or(IsBundleCached(url)));
    while (IsDownloadBundle(url)) co_await engine::NextFrame();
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
    for (const std::string& parent : GetDependList(name))
        AddRequestToWaitingList(parent, skipWaiting && IsBundleCached(FileOf(parent)));
    AddRequestToWaitingList(name, skipWaiting);
}

void DownloadManager::AddRequestToWaitingList(const std::string& bundleName, bool skipWaiting) {
    WWWRequest request{.requestString = FileOf(bundleName),
                       .url = FormatUrl(FileOf(bundleName)),
                       .priority = bundleDict.at(bundleName).priority,
                       .bundleName = bundleName};
    if (processingRequest.contains(request.url) || succeedRequest.contains(request.url)) return;
    failedRequest.erase(request.url);
    const bool startsNow = skipWaiting && IsBundleDependenciesReady(bundleName);
    const auto same = std::ranges::find(waitingRequests, request.url, &WWWRequest::url);
    if (same != waitingRequests.end()) {
        if (same->priority == request.priority && !startsNow) return;
        waitingRequests.erase(same);
    }
    if (startsNow) return StartTransfer(std::move(request));
    const auto lower = std::ranges::find_if(
        waitingRequests, [&](const WWWRequest& other) { return other.priority < request.priority; });
    waitingRequests.insert(lower, std::move(request));
}

bool DownloadManager::IsBundleDependenciesReady(const std::string& bundleName) const {
    return std::ranges::all_of(GetDependList(bundleName),
                               [&](const std::string& parent) { return GetWWW(FileOf(parent)) != nullptr; });
}

// ---- Transfers

// What is on the device is there in the same frame.
void DownloadManager::StartTransfer(WWWRequest request) {
    CreatWWW(request);
    const std::string url = request.url;
    processingRequest[url] = std::move(request);
    if (processingRequest[url].www->Bundle()) CheckTransfers();
}

void DownloadManager::CreatWWW(WWWRequest& request) {
    using engine::BundleTransfer;
    ++request.triedTimes;
    const std::string& file = request.requestString;
    const auto* packaged = ConfigManager::instance()->ConfigStreamingAssetsBundles()->GetConfigById(file);
    const BundleBuildState state = buildStatesDict.contains(request.bundleName)
                                       ? buildStatesDict.at(request.bundleName)
                                       : BundleBuildState();
    if (packaged && packaged->HighPriority)
        request.www =
            packaged->PersistentDataPath ? BundleTransfer::FromUserFile(file) : BundleTransfer::BuiltIn(file);
    else if (!HasServer())
        request.www = BundleTransfer::BuiltIn(file);
    else
        request.www = BundleTransfer::Download(request.url, {state.version, state.size, state.crc});
    DownloadAllController::ClearCache();
}

void DownloadManager::OnFrame() {
    if (!ConfigLoaded()) return;
    CheckTransfers();
    if (countDelayToDownload == 0) ServeWaitingList();
    countDelayToDownload = (countDelayToDownload + 1) % (NumberFameDelay + 1);
}

void DownloadManager::CheckTransfers() {
    for (auto entry = processingRequest.begin(); entry != processingRequest.end();) {
        WWWRequest& request = entry->second;
        request.www->Update();
        if (!request.www->Error().empty() && request.triedTimes <= list->bmConfiger.downloadRetryTime)
            CreatWWW(request);
        else if (request.www->Bundle()) {
            engine::log::Info("--> download: done " + request.url);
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

// One whose parent will never come, because it has failed or was stopped, fails with it.
void DownloadManager::ServeWaitingList() {
    const auto isLost = [this](const std::string& name) {
        return !GetWWW(FileOf(name)) && !IsDownloadBundle(FileOf(name));
    };
    for (const WWWRequest& request : std::vector(waitingRequests)) {
        const Names parents = GetDependList(request.bundleName);
        const auto lost = std::ranges::find_if(parents, isLost);
        if (lost == parents.end() && !IsBundleDependenciesReady(request.bundleName)) continue;
        std::erase_if(waitingRequests, [&](const WWWRequest& other) { return other.url == request.url; });
        if (lost == parents.end())
            StartTransfer(request);
        else
            Fail(request, "its parent " + *lost + " has failed");
    }
}

// ---- Letting go

void DownloadManager::StopDownload(const std::string& url) {
    std::erase(requestedBeforeInit, url);
    const std::string address = FormatUrl(url);
    std::erase_if(waitingRequests, [&](const WWWRequest& request) { return request.url == address; });
    processingRequest.erase(address);
}

void DownloadManager::DisposeWWW(const std::string& url) {
    StopDownload(url);
    succeedRequest.erase(FormatUrl(url));
    failedRequest.erase(FormatUrl(url));
}

void DownloadManager::FreeMemory(const std::string& url) {
    if (const auto bundle = GetBundle(url)) bundle->Unload(false);
    succeedRequest.erase(FormatUrl(url));
}

void DownloadManager::ClearAll() {
    for (const auto& [url, request] : succeedRequest) request.www->Bundle()->Unload(false);
}

void DownloadManager::Cleanup() {
    if (engine::Device::Current().memory > kLittleMemory) return;
    for (const auto& [url, request] : succeedRequest) request.www->Bundle()->Unload(true);
}

void DownloadManager::StopAll() {
    requestedBeforeInit.clear();
    waitingRequests.clear();
    processingRequest.clear();
}

// ---- How they stand

DownloadManager::Transfer DownloadManager::GetWWW(const std::string& url) const {
    const WWWRequest* request = succeedRequest.Find(FormatUrl(url));
    return request ? request->www : nullptr;
}

std::shared_ptr<const engine::ContentBundle> DownloadManager::GetBundle(const std::string& url) const {
    const Transfer transfer = GetWWW(url);
    return transfer ? transfer->Bundle() : nullptr;
}

std::optional<std::string> DownloadManager::GetError(const std::string& url) const {
    const WWWRequest* request = failedRequest.Find(FormatUrl(url));
    return request ? std::optional(request->error) : std::nullopt;
}

bool DownloadManager::IsUrlRequested(const std::string& url) const {
    return IsInBeforeInitList(url) || IsDownloadBundle(url) || GetWWW(url) || GetError(url);
}

bool DownloadManager::IsInWaitingList(const std::string& url) const {
    return IsOneOf(url, waitingRequests, &WWWRequest::url);
}

bool DownloadManager::IsInBeforeInitList(const std::string& url) const {
    return IsOneOf(url, requestedBeforeInit);
}

bool DownloadManager::IsDownloadingWWW(const std::string& url) const {
    return IsInWaitingList(url) || processingRequest.contains(url);
}

}  // namespace Orvale
