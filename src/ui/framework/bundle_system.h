#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/ordered_map.h"
#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"
#include "engine/scene/component.h"

// Downloads content bundles for the framework. The game doesn't use this: it never makes a BundleSystem,
// because its bundles come through Orvale::DownloadManager. Classes of the framework that look for bundles
// find no BundleSystem::Instance, and take built-in assets instead.
namespace PimLibs::Delivery {

// Where a bundle comes from: only the server (CDN), only the built-in assets (Local), or the server and, if
// it doesn't have the bundle, the built-in assets (All).
DESCRIBED_ENUM(BundleMode, int, CDN = 0, Local = 1, All = 2)
// `None` is for bundles that were never asked for, and for those whose download has succeeded.
DESCRIBED_ENUM(DownloadPhase, int, None = 0, InQueue = 1, Donwloading = 2, Fail = 3)

// What the built-in list "BundlesConfig" says about a bundle.
struct BundleHdr {
    DESCRIBED_RECORD()
    std::int32_t Size = 0;  // bytes
    BundleMode Mode = BundleMode::CDN;
};

// What the list "crc32.txt" says about a bundle's file. Its fields have the names that this list uses.
struct BundleInfo {
    DESCRIBED_RECORD()
    static constexpr std::uint32_t kUnknown = 0xFFFFFFFF;
    std::uint32_t Item1 = kUnknown;            // checksum
    std::string Item2 = std::string(32, '0');  // hash, as 32 hexadecimal digits
    std::uint32_t Item3 = kUnknown;            // version
};

struct DataVersion {
    DESCRIBED_RECORD()
    std::string dataVersion;  // the folder on the server that belongs to this build of the game
};
struct BundleVersion {
    DESCRIBED_RECORD()
    std::string version;      // the folder on the server with the newest content
    std::string buildNumber;  // only for the log
};
struct BundleEventInfo {  // not in use
    std::string FROM, TIME_START, TIME_END, FOLDER_DATAEVENT;
};

// One bundle: what is known about it, how far its download is and, in the end, its content.
class DownloadBundle {
public:
    explicit DownloadBundle(std::string name) : Name(std::move(name)) {}

    const std::string Name;
    BundleInfo Info;
    BundleHdr Hdr;
    DownloadPhase Phase = DownloadPhase::None;
    std::string Error;  // why the last download has failed; empty if it has not
    static constexpr std::int64_t kNoError = 0, kNoServer = -1, kTimeout = -2, kNotFound = -3;
    std::int64_t ErrorCode = kNoError;                   // a code of the line above, or the HTTP status
    std::shared_ptr<const engine::ContentBundle> Value;  // null until the bundle is loaded

    // The checksum, version and hash of the content that was loaded last. The settings store keeps them for
    // the next run. Only the version is set and used by this file; the others are 0 until a caller sets them.
    std::uint32_t CachedCrc32() const { return StoredNumber("_crc32"); }
    std::uint32_t CachedVersion() const { return StoredNumber("_version"); }
    std::string CachedHash() const;
    void SetCachedCrc32(std::uint32_t value) { Store("_crc32", std::to_string(value)); }
    void SetCachedVersion(std::uint32_t value) { Store("_version", std::to_string(value)); }
    void SetCachedHash(const std::string& value) { Store("_hash256", value); }

    bool IsLocal() const { return Hdr.Mode == BundleMode::Local; }
    bool IsCached() const { return CachedVersion() != 0 && CachedVersion() == Info.Item3; }
    // Whether the content is available without a download. This is also true before the content is loaded.
    bool IsReady() const { return IsLocal() || IsCached() || Value; }
    bool IsQueued() const { return Phase == DownloadPhase::InQueue; }
    bool IsDownloading() const { return Phase == DownloadPhase::Donwloading; }
    bool IsDownloadFailed() const { return Phase == DownloadPhase::Fail; }

    float downloadProgress() const { return IsReady() ? 1 : progress; }  // from 0 to 1
    std::int32_t bundleSize() const { return Hdr.Size; }
    std::int32_t downloadedSize() const {
        return static_cast<std::int32_t>(static_cast<double>(downloadProgress()) * Hdr.Size);
    }
    float bundleSizeMb() const { return static_cast<float>(bundleSize()) / kMegabyte; }
    float downloadedSizeMb() const { return static_cast<float>(downloadedSize()) / kMegabyte; }

private:
    friend class BundleSystem;
    static constexpr float kMegabyte = 1 << 20;  // bytes

    std::uint32_t StoredNumber(const char* key) const;
    void Store(const char* key, const std::string& value);
    void SetError(std::string error, std::int64_t code);
    void ClearError() { SetError("", kNoError); }
    void Adopt(std::shared_ptr<const engine::ContentBundle> bundle);  // makes this the loaded content
    // Loads the content from a downloaded file. Returns false if the bytes are damaged, or if their checksum
    // is not the one that the server's list names.
    bool Open(const std::string& file, const std::string& bytes);

    float progress = 0;
};

// To use this class, set the fields below, call Setup, and then call Download for each bundle. In the
// following frames, the record that Download returns tells how far the bundle is.
class BundleSystem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The type has its namespaces here, because DownloadBundle is also the name of a function of this class.
    using Record = std::shared_ptr<PimLibs::Delivery::DownloadBundle>;
    struct Observer {
        std::function<void(float)> OnNext;  // gets the progress in each frame
        std::function<void(const std::string&)> OnError;
        std::function<void()> OnCompleted;
    };

    // Two keys in the settings store, and the name of the file that tells the newest version.
    static constexpr auto BundlesVersion = "BundleManifestVersion", BundleBuildVersion = "BundleBuildVersion",
                          BundleServerVersion = "bundle_server_version";
    static inline engine::Ref<BundleSystem> Instance;
    // If this is set, the first check forgets which bundles were downloaded in earlier runs.
    static inline engine::PerRun<bool> NeedToClearCachedVersion;
    // A request fails if no byte has arrived for so many real seconds.
    static inline engine::PerRun<float> RequestTimeout{10};

    // ---- Settings. The code that makes the BundleSystem sets them before Setup.
    std::string ServerUrl;  // host and path. If this is empty, the server is not asked for its newest content
    int BuildNumber = 0;    // not used here
    std::string BuildFlavor;  // not used here
    // The folder on the server that holds the bundles. If UseBuildUrl is set, the server tells which it is.
    std::string Url;
    // The bundle that GetManifestBundle returns, and the extension of all bundle files.
    std::string BundleManifestName = "Bundles", Bundle_Ext = ".vkb";
    bool UseBuildUrl = true;
    bool IsAutoCheck = true;    // whether each call of Download also calls CheckSystemReady
    bool BypassCaches = false;  // whether proxies must get each file anew from the server

    void Setup() { isSetUp = true; }                // no download begins before this call
    bool IsReady() const { return OnSystemReady; }  // whether the list of checksums has been read
    engine::Stream<bool> OnSystemReady;             // the value of IsReady, for code that subscribes to it
    // Starts reading the lists of bundles, unless the server has already told its newest version in this run.
    void CheckSystemReady();

    // GetBundle returns the record of a bundle, and makes it if it is missing. This downloads nothing.
    Record GetBundle(const std::string& name);
    Record GetBundle(const std::string& name, const BundleHdr& header);
    Record GetManifestBundle() { return GetBundle(BundleManifestName); }  // not used here
    std::vector<Record> GetDownloadBundles() const;  // all records, even without a download
    // Ends the bundle's download, unloads its content and forgets its record. `withObjects` also destroys the
    // assets that were loaded from the bundle, unless the bundle is built in.
    void RemoveBundle(const std::string& name, bool withObjects);

    // Download and DownloadBundle start a download. Download returns the record, and DownloadBundle tells the
    // observer the progress.
    Record Download(const std::string& name) { return Download(GetBundle(name)); }
    Record Download(const Record& record);
    engine::RoutineHandle DownloadBundle(const Record& record, Observer observer);
    static Observer GetDebugLogger(const std::string& name);  // an observer that logs everything
    // Nothing raises `published`, so the observer is never called.
    int Subscribe(std::function<void(const Record&)> observer) { return published.Add(std::move(observer)); }

    // The built-in list "BundlesConfig". `reload` reads its file again.
    const engine::OrderedMap<std::string, BundleHdr>& GetBundleConfig(bool reload = false);
    static void PrepareCachingFolder();                    // tells engine::BundleCache its folder
    static std::string strimExt(const std::string& name);  // the name up to its first dot

    // Two numbers in the settings store, 1 until they are set. Nothing in this class depends on them.
    static int BundleManifestVersion();
    static void SetBundleManifestVersion(int version);
    static int BuildVersion();
    static void SetBuildVersion(int version);

    std::optional<PimLibs::Delivery::DataVersion> DataVersion;
    std::optional<PimLibs::Delivery::BundleVersion> BundleVersion;
    int downloadCount = 0;  // the number of requests that are running

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Routine<> CheckSystem();
    engine::Routine<> FindNewestContent();
    engine::Routine<> ReadServersChecksums();
    void ReadPackagedLists();
    bool ReadChecksums(const std::string& text);
    std::string AddressOf(const std::string& folder) const;

    engine::Routine<> Fetch(Record record);
    engine::Routine<> FetchFromServer(Record record);
    void OpenPackaged(PimLibs::Delivery::DownloadBundle& record) const;
    static engine::Routine<> Tell(Record record, std::shared_ptr<const Observer> observer);

    engine::OrderedMap<std::string, Record> bundles;
    std::vector<Record> queues;  // bundles that wait for their download, or are being downloaded
    // The whole list of checksums. RemoveBundle deletes a record; if the bundle gets a new one, the record's
    // data comes from here.
    engine::OrderedMap<std::string, BundleInfo> checksums;
    std::optional<engine::OrderedMap<std::string, BundleHdr>> _bundleConfig;
    engine::Event<const Record&> published;
    bool isSetUp = false, isCheckingSystem = false;
    bool cdnServer = false;  // whether the server has told its newest version in this run
};

}  // namespace PimLibs::Delivery
