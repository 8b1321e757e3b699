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

// The framework's own content bundles. The game makes no BundleSystem: its bundles come through
// Orvale::DownloadManager.
namespace PimLibs::Delivery {

// From the server alone, from the package alone, or from the first of them that has it.
DESCRIBED_ENUM(BundleMode, int, CDN = 0, Local = 1, All = 2)
DESCRIBED_ENUM(DownloadPhase, int, None = 0, InQueue = 1, Donwloading = 2, Fail = 3)

struct BundleHdr {
    DESCRIBED_RECORD()
    std::int32_t Size = 0;
    BundleMode Mode = BundleMode::CDN;
};

struct BundleInfo {
    DESCRIBED_RECORD()
    static constexpr std::uint32_t kUnknown = 0xFFFFFFFF;
    std::uint32_t Item1 = kUnknown;            // the file's checksum
    std::string Item2 = std::string(32, '0');  // its hash
    std::uint32_t Item3 = kUnknown;            // its version
};

struct DataVersion {
    DESCRIBED_RECORD()
    std::string dataVersion;  // the server's folder for this build
};
struct BundleVersion {
    DESCRIBED_RECORD()
    std::string version, buildNumber;  // the folder of the newest content
};
struct BundleEventInfo {
    std::string FROM, TIME_START, TIME_END, FOLDER_DATAEVENT;
};

// One bundle, and how far it is.
class DownloadBundle {
public:
    explicit DownloadBundle(std::string name) : Name(std::move(name)) {}

    const std::string Name;
    BundleInfo Info;
    BundleHdr Hdr;
    DownloadPhase Phase = DownloadPhase::None;
    std::string Error;
    std::int64_t ErrorCode = 0;  // -1 no server, -2 it fell silent, -3 no such bundle, else the HTTP status
    std::shared_ptr<const engine::ContentBundle> Value;

    // What the device holds of it. These outlive the run.
    std::uint32_t CachedCrc32() const { return StoredNumber("_crc32"); }
    std::uint32_t CachedVersion() const { return StoredNumber("_version"); }
    std::string CachedHash() const;
    void SetCachedCrc32(std::uint32_t value) { Store("_crc32", std::to_string(value)); }
    void SetCachedVersion(std::uint32_t value) { Store("_version", std::to_string(value)); }
    void SetCachedHash(const std::string& value) { Store("_hash256", value); }

    bool IsLocal() const { return Hdr.Mode == BundleMode::Local; }
    bool IsCached() const { return CachedVersion() != 0 && CachedVersion() == Info.Item3; }
    bool IsReady() const { return IsLocal() || IsCached() || Value; }
    bool IsQueued() const { return Phase == DownloadPhase::InQueue; }
    bool IsDownloading() const { return Phase == DownloadPhase::Donwloading; }
    bool IsDownloadFailed() const { return Phase == DownloadPhase::Fail; }

    float downloadProgress() const { return IsReady() ? 1 : progress; }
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
    void End(std::string error, std::int64_t code);
    void Adopt(std::shared_ptr<const engine::ContentBundle> bundle);
    bool Open(const std::string& file, const std::string& bytes);  // only when it is the listed one

    float progress = 0;
};

class BundleSystem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Record = std::shared_ptr<PimLibs::Delivery::DownloadBundle>;
    struct Observer {
        std::function<void(float)> OnNext;
        std::function<void(const std::string&)> OnError;
        std::function<void()> OnCompleted;
    };

    static constexpr auto BundlesVersion = "BundleManifestVersion", BundleBuildVersion = "BundleBuildVersion",
                          BundleServerVersion = "bundle_server_version";
    static inline engine::Ref<BundleSystem> Instance;
    static inline engine::PerRun<bool> NeedToClearCachedVersion;  // at the first check
    static inline engine::PerRun<float> RequestTimeout{10};       // real seconds without a byte

    // ---- What its maker sets
    std::string ServerUrl;  // host and path; without it nothing is asked
    int BuildNumber = 0;
    std::string BuildFlavor;
    std::string Url;  // of the content; found anew by each check when UseBuildUrl is set
    std::string BundleManifestName = "Bundles", Bundle_Ext = ".vkb";
    bool UseBuildUrl = true;
    bool IsAutoCheck = true;    // each download first sees to it that the lists are there
    bool BypassCaches = false;  // of hosts on the way

    void Setup() { isSetUp = true; }
    bool IsReady() const { return OnSystemReady; }  // the checksums are known
    engine::Stream<bool> OnSystemReady;
    void CheckSystemReady();

    Record GetBundle(const std::string& name);
    Record GetBundle(const std::string& name, const BundleHdr& header);
    Record GetManifestBundle() { return GetBundle(BundleManifestName); }
    std::vector<Record> GetDownloadBundles() const;
    void RemoveBundle(const std::string& name, bool withObjects);

    Record Download(const std::string& name) { return Download(GetBundle(name)); }
    Record Download(const Record& record);
    engine::RoutineHandle DownloadBundle(const Record& record, Observer observer);
    static Observer GetDebugLogger(const std::string& name);
    int Subscribe(std::function<void(const Record&)> observer) { return published.Add(std::move(observer)); }

    const engine::OrderedMap<std::string, BundleHdr>& GetBundleConfig(bool reload = false);
    static void PrepareCachingFolder();
    static std::string strimExt(const std::string& name);

    static int BundleManifestVersion();
    static void SetBundleManifestVersion(int version);
    static int BuildVersion();
    static void SetBuildVersion(int version);

    std::optional<PimLibs::Delivery::DataVersion> DataVersion;
    std::optional<PimLibs::Delivery::BundleVersion> BundleVersion;
    int downloadCount = 0;  // requests on their way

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
    std::vector<Record> queues;
    engine::OrderedMap<std::string, BundleInfo> checksums;  // for records that are made again
    std::optional<engine::OrderedMap<std::string, BundleHdr>> _bundleConfig;
    engine::Event<const Record&> published;
    bool isSetUp = false, isCheckingSystem = false;
    bool cdnServer = false;  // its version file has been read
};

}  // namespace PimLibs::Delivery
