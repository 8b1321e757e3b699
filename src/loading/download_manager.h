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

// Loads content bundles from the installed game, from the cache or from the content server. If a bundle
// builds on another one (its parent), the parent is loaded first. docs/loading.md tells how to add a bundle.
//
// Functions with a parameter `file` take the name of the bundle's file ("AK47.qzobj"). Those with
// `bundleName` take the same name without the suffix ("AK47").
//
//     co_await DownloadManager::Instance()->WaitDownload("AK47.qzobj");
//     if (const auto bundle = DownloadManager::Instance()->GetBundle("AK47.qzobj"))
//         bundle->Load<Template>("AK47_model");
class DownloadManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Names = std::vector<std::string>;
    using Transfer = std::shared_ptr<engine::BundleTransfer>;

    // The first call creates the manager, which then stays until the game ends.
    static const engine::Ref<DownloadManager>& Instance();

    // ---- The list of bundles. It comes from the content server, or else from the installed game.
    void Init(std::function<void()> callback = {});  // loads the list, and then calls `callback`
    static bool IsInited();                          // like ConfigLoaded, but doesn't create a manager
    static void SetIsInited(bool value);             // nothing calls this: Init sets the value itself
    static std::string& manualUrl();                 // if not empty, replaces the content server's address
    bool ConfigLoaded() const { return list.has_value(); }
    bool IsLoadingList() const { return listLoad.IsRunning(); }
    bool HasServer() const;  // without a content server, all bundles are installed with the game
    // The server could not be asked for its list, because the game was offline. Init has to be called again.
    bool isFailToLoadOrDownloadBMData = false;

    // The two parts of the list (see BundleList). They are empty until the list is loaded.
    std::vector<BundleData> BuiltBundles() const;
    std::vector<BundleBuildState> BuildStates() const;
    const BundleBuildState* GetBundleBuildState(const std::string& bundleName) const;  // null if not listed
    // Whether the list has a bundle of this name.
    bool IsBundleValid(const std::string& bundleName) const { return bundleDict.contains(bundleName); }
    // The parent, its parent and so on, in the order in which they are loaded: the direct parent is the last.
    Names GetDependList(const std::string& bundleName) const;
    Names GetAllBundles() const;       // file names
    Names GetAllSceneBundles() const;  // the bundles that contain a scene, without suffix
    // The files that are not on this device, without those that IsPreDownload leaves out.
    Names GetAllBundleToDownload(const Names& excludeBundles);
    // Whether GetAllBundleToDownload considers this bundle. A text in `excludeBundles` excludes each bundle
    // whose name contains this text.
    static bool IsPreDownload(const std::string& bundleName, const Names& excludeBundles);

    // ---- Addresses
    std::string FormatUrl(const std::string& file) const;  // the full address; empty before Init
    // These two take an address or only a file name.
    bool IsBundleUrl(const std::string& url) const;     // whether it ends with the suffix of bundles
    static bool IsAbsoluteUrl(const std::string& url);  // whether it names a server or a disk ("http://…")
    std::string StripBundleSuffix(const std::string& file) const;

    // ---- Requests
    // If the list of bundles isn't loaded yet, the request starts after that.
    void StartDownload(const std::string& file);
    // Ends when the bundle is loaded, or the request has failed or was refused. Afterwards GetBundle gives
    // the bundle, or null. With `skipWaiting` the load starts at once, otherwise in one of the next frames.
    // If the argument is absent, only bundles that are on the device start at once.
    engine::Routine<> WaitDownload(std::string file, std::optional<bool> skipWaiting = std::nullopt);
    void StopDownload(const std::string& file);  // a loaded bundle stays loaded
    // Like StopDownload, but also forgets a loaded bundle or a failure.
    void DisposeWWW(const std::string& file);
    void FreeMemory(const std::string& file);  // unloads the bundle; assets that were taken from it stay
    void ClearAll();                           // unloads all bundles; assets that were taken from them stay
    // On devices with little memory, unloads all bundles and destroys the assets that were taken from them.
    void Cleanup();
    void StopAll();  // drops all requests that wait or run

    // ---- The state of requests

    // These two are null until the bundle is loaded. GetWWW gives the transfer that has loaded the bundle.
    Transfer GetWWW(const std::string& file) const;
    std::shared_ptr<const engine::ContentBundle> GetBundle(const std::string& file) const;
    // Why the request has failed in all its tries, or was refused. Absent for all other bundles.
    std::optional<std::string> GetError(const std::string& file) const;
    bool IsUrlRequested(const std::string& file) const;  // also true after the request has ended
    // Whether the request waits for the list of bundles.
    bool IsInBeforeInitList(const std::string& file) const;
    // These two take the full address from FormatUrl.
    bool IsInWaitingList(const std::string& url) const;
    bool IsDownloadingWWW(const std::string& url) const;  // the request waits or runs
    bool IsDownloadBundle(const std::string& file) const { return IsDownloadingWWW(FormatUrl(file)); }
    // How many bundles are being loaded or downloaded. Requests that wait don't count.
    int ProcessingCount() const { return static_cast<int>(processingRequest.size()); }
    // Whether the bundle is on this device: installed with the game, or downloaded before.
    bool IsBundleCached(const std::string& file);
    bool IsBundleCachedShort(const std::string& bundleName);  // the same for a name without suffix

    // How much of these bundles and their parents has been downloaded, from 0 to 1. Also writes the text for
    // GetDownloadBundleDetail. With `resumeSupport`, which no caller uses at present, the progress never goes
    // back when a download starts again.
    float ProgressOfBundles(const Names& bundleFiles, bool resumeSupport = false);
    std::string GetTotalSize(const Names& bundleFiles) const;  // "1.25MB"; empty before the list is loaded
    std::string GetTotalSizeAll();                             // the size of all bundles that are not cached
    const std::string& GetDownloadBundleDetail() const { return bundleDownloadDetail; }  // "0.50MB/1.25MB"

private:
    struct WWWRequest {
        std::string requestString;  // the file name
        std::string url;            // the full address
        int triedTimes = 0;         // how many tries have begun
        int priority = -1;          // the highest starts first; -1 in requests that were refused
        std::string bundleName;
        Transfer www;       // null while the request waits
        std::string error;  // empty unless the request has failed
    };
    using Requests = engine::OrderedMap<std::string, WWWRequest>;

    void OnFrame() override;
    void Publish(std::string folder) { BundleList::Publish(folder); }  // called by scripts

    // The work of Init. The callback is in a shared_ptr, because a routine can't have a std::function as its
    // parameter (see engine/core/routine.h).
    engine::Routine<> StartX(std::shared_ptr<std::function<void()>> callback);
    void InitRootUrl();              // finds out from where bundles are loaded
    void Adopt(BundleList newList);  // replaces the list

    // Requests the bundle and its parents.
    void Download(const std::string& file, bool skipWaiting);
    void AddRequestToWaitingList(const std::string& bundleName, bool skipWaiting);  // without the parents
    // Whether all parents of the bundle are loaded.
    bool IsBundleDependenciesReady(const std::string& bundleName) const;
    void StartTransfer(WWWRequest request);  // moves the request to `processingRequest`, and calls CreatWWW
    void CreatWWW(WWWRequest& request);      // starts the first or next try
    void CheckTransfers();                   // looks which transfers have ended
    void ServeWaitingList();                 // starts the requests that need not wait any longer
    void Fail(WWWRequest request, std::string error);
    std::string FileOf(const std::string& bundleName) const;  // adds the suffix
    // The bundle's record if the cache can hold this file, or else null.
    const BundleBuildState* CacheableState(const std::string& file) const;
    // The records of these bundles and of all their parents.
    std::vector<const BundleBuildState*> WithDependencies(const Names& bundleFiles) const;

    engine::RoutineHandle listLoad;  // runs while the list is loaded
    std::optional<BundleList> list;  // absent until it is loaded
    // The two parts of the list, by the bundle's name.
    engine::OrderedMap<std::string, BundleData> bundleDict;
    engine::OrderedMap<std::string, BundleBuildState> buildStatesDict;
    std::string downloadRootUrl;  // the folder with all bundles, on the content server or in the game

    Names requestedBeforeInit;                // files whose requests wait for the list of bundles
    std::vector<WWWRequest> waitingRequests;  // the highest priority first
    Requests processingRequest, succeedRequest, failedRequest;  // by the bundle's address
    std::set<std::string> cachedBundles, uncachedBundles;  // answers that IsBundleCached has given before
    int countDelayToDownload = 0;                          // frames since the waiting list was last served
    std::string bundleDownloadDetail;                      // see GetDownloadBundleDetail
};

}  // namespace Orvale
