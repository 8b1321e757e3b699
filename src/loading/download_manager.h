#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/net/bundle_transfer.h"
#include "engine/scene/component.h"
#include "loading/content/bundle_list.h"

namespace Orvale {

// Fetches content bundles by their file names ("AK47.qzobj"), each after those it is built on: out of the
// game's own package, the cache or the content server. docs/loading.md tells how to add one.
//
//     co_await DownloadManager::Instance()->WaitDownload("AK47.qzobj");
//     if (const auto bundle = DownloadManager::Instance()->GetBundle("AK47.qzobj"))
//         bundle->Load<Template>("AK47_model");
class DownloadManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    using Transfer = std::shared_ptr<engine::BundleTransfer>;

    static const engine::Ref<DownloadManager>& Instance();  // made by its first use, and there for the run

    // ---- The list
    void Init(std::function<void()> callback = {});
    static bool IsInited();
    static void SetIsInited(bool value);
    static std::string& manualUrl();  // in place of the content server's address
    bool ConfigLoaded() const { return list.has_value(); }
    bool IsLoadingList() const { return listLoad.IsRunning(); }
    bool HasServer() const;                     // else all content is packaged
    bool isFailToLoadOrDownloadBMData = false;  // the server's list is still to be fetched

    std::vector<BundleData> BuiltBundles() const;
    std::vector<BundleBuildState> BuildStates() const;
    const BundleBuildState* GetBundleBuildState(const std::string& bundleName) const;
    bool IsBundleValid(const std::string& name) const { return bundleDict.contains(name); }
    Names GetDependList(const std::string& bundleName) const;  // outermost first
    Names GetAllBundles() const;
    Names GetAllSceneBundles() const;  // without suffix
    Names GetAllBundleToDownload(const Names& excludeBundles);
    static bool IsPreDownload(const std::string& bundleName, const Names& excludeBundles);

    // ---- Addresses
    std::string FormatUrl(const std::string& name) const;
    bool IsBundleUrl(const std::string& url) const;
    static bool IsAbsoluteUrl(const std::string& url);
    std::string StripBundleSuffix(const std::string& requestString) const;

    // ---- Requests
    void StartDownload(const std::string& url);
    // Ends when it has come, has failed or was refused.
    engine::Routine<> WaitDownload(std::string url, std::optional<bool> skipWaiting = std::nullopt);
    void StopDownload(const std::string& url);
    void DisposeWWW(const std::string& url);
    void FreeMemory(const std::string& url);
    void ClearAll();
    void Cleanup();  // only on devices with little memory
    void StopAll();

    // ---- How they stand
    Transfer GetWWW(const std::string& url) const;  // none unless it has come
    std::shared_ptr<const engine::ContentBundle> GetBundle(const std::string& url) const;  // the same
    std::optional<std::string> GetError(const std::string& url) const;  // after the last try, or when refused
    bool IsUrlRequested(const std::string& url) const;
    bool IsInWaitingList(const std::string& url) const;
    bool IsInBeforeInitList(const std::string& url) const;
    bool IsDownloadingWWW(const std::string& url) const;
    bool IsDownloadBundle(const std::string& name) const { return IsDownloadingWWW(FormatUrl(name)); }
    int ProcessingCount() const { return static_cast<int>(processingRequest.size()); }
    bool IsBundleCached(const std::string& url);
    bool IsBundleCachedShort(const std::string& name);  // without suffix

    float ProgressOfBundles(const Names& bundleFiles, bool resumeSupport = false);
    std::string GetTotalSize(const Names& bundleFiles) const;  // "1.25MB"
    std::string GetTotalSizeAll();                             // of all that is not cached
    const std::string& GetDownloadBundleDetail() const { return bundleDownloadDetail; }

private:
    struct WWWRequest {
        std::string requestString, url;
        int triedTimes = 0;
        int priority = -1;
        std::string bundleName;
        Transfer www;
        std::string error;
    };
    using Requests = engine::OrderedMap<std::string, WWWRequest>;

    void OnFrame() override;
    void Publish(std::string folder) { BundleList::Publish(folder); }

    engine::Routine<> StartX(std::shared_ptr<std::function<void()>> callback);
    void InitRootUrl();
    void Adopt(BundleList next);

    void Download(const std::string& file, bool skipWaiting);
    void AddRequestToWaitingList(const std::string& bundleName, bool skipWaiting);
    bool IsBundleDependenciesReady(const std::string& bundleName) const;
    void StartTransfer(WWWRequest request);
    void CreatWWW(WWWRequest& request);
    void CheckTransfers();
    void ServeWaitingList();
    void Fail(WWWRequest request, std::string error);
    std::string FileOf(const std::string& bundleName) const;
    const BundleBuildState* CacheableState(const std::string& url) const;
    std::vector<const BundleBuildState*> WithDependencies(const Names& bundleFiles) const;

    engine::RoutineHandle listLoad;
    std::optional<BundleList> list;
    engine::OrderedMap<std::string, BundleData> bundleDict;
    engine::OrderedMap<std::string, BundleBuildState> buildStatesDict;
    std::string downloadRootUrl;

    Names requestedBeforeInit;
    std::vector<WWWRequest> waitingRequests;
    Requests processingRequest, succeedRequest, failedRequest;
    std::set<std::string> cachedBundles, uncachedBundles;
    int countDelayToDownload = 0;
    std::string bundleDownloadDetail;
};

}  // namespace Orvale
