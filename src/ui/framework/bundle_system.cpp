#include "ui/framework/bundle_system.h"

#include <algorithm>
#include <chrono>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/data/files.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/data/wall_clock.h"
#include "engine/net/bundle_cache.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "net/network_infos.h"

namespace PimLibs::Delivery {

DESCRIBE(BundleHdr, Size, Mode)
DESCRIBE(BundleInfo, Item1, Item2, Item3)
DESCRIBE(DataVersion, dataVersion)
DESCRIBE(BundleVersion, version, buildNumber)
DESCRIBE(BundleSystem)

using engine::ContentBundle, engine::Format, engine::SettingsStore;

namespace {

constexpr auto kStoredChecksums = "crc32_cached";

using Answer = std::shared_ptr<const engine::WebRequest>;

// Requests a small file, and waits until the request has succeeded or failed.
engine::Routine<Answer> AskForList(std::string url) {
    const Answer answer = engine::WebRequests::Send({.url = url, .timeout = *BundleSystem::RequestTimeout});
    while (!answer->IsDone()) co_await engine::NextFrame();
    co_return answer;
}

std::string ResultOf(const engine::WebRequest& answer) {
    if (answer.Succeeded()) return "Success";
    const bool hasAnswered = answer.Status() != 0;
    return hasAnswered ? "ProtocolError" : "ConnectionError";
}

// No value if the text names no version. Some networks, for example in hotels, answer every request with a
// page for their login.
std::optional<BundleVersion> ReadBundleVersion(const std::string& text) {
    const engine::ForeignRecords foreign;  // skips members for which the record has no field
    BundleVersion version;
    try {
        engine::FromJson(version, text);
    } catch (const std::exception&) {
        return std::nullopt;
    }
    return version.version.empty() ? std::nullopt : std::optional(version);
}

// Without a game, as in some tests, the network counts as available.
bool HasNetwork() {
    const auto& game = Orvale::DSystem::instance();
    return !game || game->isNetworkAvailable();
}

}  // namespace

// ---- One bundle

std::uint32_t DownloadBundle::StoredNumber(const char* key) const {
    return engine::ParseInt<std::uint32_t>(SettingsStore::GetText(Name + key)).value_or(0);
}

// The hash has 128 bits (32 hexadecimal digits), although its key in the settings store says 256.
std::string DownloadBundle::CachedHash() const {
    const std::string hash = SettingsStore::GetText(Name + "_hash256");
    const bool isHash = hash.size() == 32 && hash.find_first_not_of("0123456789abcdefABCDEF") == hash.npos;
    return isHash ? hash : std::string(32, '0');
}

void DownloadBundle::Store(const char* key, const std::string& value) {
    SettingsStore::SetText(Name + key, value);
}

void DownloadBundle::SetError(std::string error, std::int64_t code) {
    Error = std::move(error);
    ErrorCode = code;
}

void DownloadBundle::Adopt(std::shared_ptr<const ContentBundle> bundle) {
    Value = std::move(bundle);
    progress = 1;
    SetCachedVersion(Info.Item3);
    ClearError();
}

// Contain logs an error that the action raises, and then returns false. `where` is null, because a
// DownloadBundle is no object of the engine.
bool DownloadBundle::Open(const std::string& file, const std::string& bytes) {
    return ContentBundle::Checksum(bytes) == Info.Item1 &&
           engine::Contain(/*where=*/nullptr, [&] { Adopt(ContentBundle::Open(file, bytes)); });
}

// ---- The records

void BundleSystem::OnCreate() {
    Instance = this;
    Object().Root().Persist();  // so this object stays when the scene changes
}

BundleSystem::Record BundleSystem::GetBundle(const std::string& name) {
    Record& record = bundles[name];
    if (record) return record;
    record = std::make_shared<PimLibs::Delivery::DownloadBundle>(name);
    if (const BundleInfo* info = checksums.Find(name)) record->Info = *info;
    if (const BundleHdr* header = _bundleConfig ? _bundleConfig->Find(name) : nullptr) record->Hdr = *header;
    return record;
}

BundleSystem::Record BundleSystem::GetBundle(const std::string& name, const BundleHdr& header) {
    const Record record = GetBundle(name);
    record->Hdr = header;
    return record;
}

std::vector<BundleSystem::Record> BundleSystem::GetDownloadBundles() const {
    std::vector<Record> records;
    for (const auto& [name, record] : bundles) records.push_back(record);
    return records;
}

void BundleSystem::RemoveBundle(const std::string& name, bool withObjects) {
    if (!bundles.contains(name)) return;
    const Record record = bundles.at(name);
    if (record->Value) record->Value->Unload(withObjects);
    record->Phase = DownloadPhase::None;
    std::erase(queues, record);
    bundles.erase(name);
}

// ---- The lists of bundles
//
// A check has three steps:
// 1. ReadPackagedLists reads the lists that come with the game. Only the first check does this.
// 2. FindNewestContent asks the server for the folder with the newest content.
// 3. ReadServersChecksums reads the list of checksums in this folder.

void BundleSystem::CheckSystemReady() {
    if (cdnServer || isCheckingSystem || !HasNetwork()) return;
    isCheckingSystem = true;
    StartRoutine(CheckSystem());
}

engine::Routine<> BundleSystem::CheckSystem() {
    try {
        if (!DataVersion) ReadPackagedLists();
        if (UseBuildUrl && !ServerUrl.empty()) co_await FindNewestContent();
        co_await ReadServersChecksums();
    } catch (const std::exception& error) {
        engine::log::Error(std::string("Bundle Error = ") + error.what());
    }
    isCheckingSystem = false;
}

void BundleSystem::ReadPackagedLists() {
    for (const auto& [name, header] : GetBundleConfig()) {
        const Record record = GetBundle(name, header);
        if (*NeedToClearCachedVersion) record->SetCachedVersion(0);
    }
    NeedToClearCachedVersion = false;
    engine::FromJson(DataVersion.emplace(), engine::Resources::Text("DataVersions").value_or("{}"));
    engine::log::Info("Data Ver: " + DataVersion->dataVersion);
    engine::log::Info("crc32 url: " + engine::Resources::Folder() + "/crc32.txt");
    ReadChecksums(engine::Resources::Text("crc32").value_or(""));
}

// SafeUrl changes an address to HTTPS, except for a local test server.
std::string BundleSystem::AddressOf(const std::string& folder) const {
    return Orvale::NetworkInfos::SafeUrl(ServerUrl) + "/" + folder;
}

// The server has a folder for this build. A file in it names the folder with the newest content. If the
// server doesn't answer, the built-in copy of this file is read.
engine::Routine<> BundleSystem::FindNewestContent() {
    Url = AddressOf(DataVersion->dataVersion);
    engine::log::Info("Use CDN................. " + Url);
    const std::int64_t now = engine::WallClock::Now().Ticks() / engine::TimeSpan::kSecond;
    // The time makes each address different, so that no cache answers with an old file.
    const std::string address = Format("{0}/{1}.json?t={2}", Url, BundleServerVersion, now);
    engine::log::Info("Bundle Version URL: " + address);
    const Answer answer = co_await AskForList(address);
    BundleVersion = answer->Succeeded() ? ReadBundleVersion(answer->Body()) : std::nullopt;
    cdnServer = BundleVersion.has_value();
    if (!cdnServer) {
        // In case other code has made a record for this file.
        RemoveBundle(BundleServerVersion, /*withObjects=*/true);
        const auto packaged = ContentBundle::BuiltIn(BundleServerVersion + Bundle_Ext);
        BundleVersion = ReadBundleVersion(packaged->Text(BundleServerVersion).value_or(""));
    }
    if (!BundleVersion) {
        engine::log::Warning(Format("Bundle Error = {0}|{1}", ResultOf(*answer), answer->Status()));
        co_return;
    }
    engine::log::Info("Have Sever.................");
    engine::log::Info("Bundle Ver: " + BundleVersion->version);
    engine::log::Info("Bundle Build: " + BundleVersion->buildNumber);
    Url = AddressOf(BundleVersion->version);
    engine::log::Info("URL: " + Url);
}

// Stores each list that could be read. If the server gives none later, the stored list is used.
engine::Routine<> BundleSystem::ReadServersChecksums() {
    bool hasRead = false;
    if (!Url.empty()) {
        const Answer answer = co_await AskForList(Orvale::NetworkInfos::SafeUrl(Url) + "/crc32.txt");
        hasRead = answer->Succeeded() && ReadChecksums(answer->Body());
        if (hasRead) SettingsStore::SetText(kStoredChecksums, answer->Body());
    }
    if (!hasRead) hasRead = ReadChecksums(SettingsStore::GetText(kStoredChecksums));
    if (hasRead) OnSystemReady = true;
    co_await engine::NextFrame();  // until then, `isCheckingSystem` is set and no download begins
}

// If the text is empty or damaged, this changes nothing and returns false.
bool BundleSystem::ReadChecksums(const std::string& text) {
    if (text.empty()) return false;
    return engine::Contain(this, [&] {
        const engine::ForeignRecords foreign;  // skips members for which BundleInfo has no field
        const engine::Value list = engine::Value::ParseJson(text);
        std::vector<std::pair<std::string, BundleInfo>> entries;
        for (const auto& [name, value] : list.AsObject()) {
            BundleInfo& info = entries.emplace_back(name, BundleInfo()).second;
            engine::ReadFields(&info, BundleInfo::DescribedType(), value);
        }
        for (const auto& [name, info] : entries) {
            // The name becomes part of a file's path, so it must not lead out of the folder.
            if (!engine::IsInnerPath(name)) {
                engine::log::Error("No bundle can be called " + name);
                continue;
            }
            checksums[name] = info;
            GetBundle(name)->Info = info;
        }
    });
}

const engine::OrderedMap<std::string, BundleHdr>& BundleSystem::GetBundleConfig(bool reload) {
    if (_bundleConfig && !reload) return *_bundleConfig;
    _bundleConfig.emplace();
    const engine::Value list =
        engine::Value::ParseJson(engine::Resources::Text("BundlesConfig").value_or("{}"));
    for (const auto& [name, value] : list.AsObject())
        engine::ReadFields(&(*_bundleConfig)[name], BundleHdr::DescribedType(), value);
    return *_bundleConfig;
}

// ---- Downloads

BundleSystem::Record BundleSystem::Download(const Record& record) {
    if (IsAutoCheck) CheckSystemReady();
    if (record->Value) return record;
    if (!Orvale::IsOneOf(record, queues)) queues.push_back(record);
    if (!record->IsDownloading()) record->Phase = DownloadPhase::InQueue;
    return record;
}

// Starts the waiting downloads, and removes those that have ended from the queue.
void BundleSystem::OnFrame() {
    if (!isSetUp || isCheckingSystem) return;
    for (const Record& record : std::vector(queues)) {
        if (record->IsQueued()) {
            record->Phase = DownloadPhase::Donwloading;
            StartRoutine(Fetch(record));
        } else if (!record->IsDownloading()) {
            std::erase(queues, record);
        }
    }
}

// Looks for the bundle on the server, then in the built-in assets. Its mode can exclude one of the two.
engine::Routine<> BundleSystem::Fetch(Record record) {
    if (!record->IsLocal()) {
        if (IsReady())
            co_await FetchFromServer(record);
        else
            record->SetError("Can't connect to server.", record->kNoServer);
    }
    if (!record->Value && record->Hdr.Mode != BundleMode::CDN) OpenPackaged(*record);
    record->Phase = record->Value ? DownloadPhase::None : DownloadPhase::Fail;
}

void BundleSystem::OpenPackaged(PimLibs::Delivery::DownloadBundle& record) const {
    if (Orvale::IsOneOf(record.Name, ContentBundle::BuiltInNames()))
        record.Adopt(ContentBundle::BuiltIn(record.Name + Bundle_Ext));
    else
        record.SetError("BundleNotFound", record.kNotFound);
}

// Loads the bundle's file from the cache. If the cache lacks the newest version, this downloads the file.
engine::Routine<> BundleSystem::FetchFromServer(Record record) {
    using Clock = std::chrono::steady_clock;  // real time, because the game's clock can stand still
    const std::string file = record->Name + Bundle_Ext;
    const std::string url = Orvale::NetworkInfos::SafeUrl(Url) + "/" + engine::EscapeForUrl(file);
    const std::uint32_t version = record->Info.Item3;
    const auto cached = engine::BundleCache::Read(url, version);
    if (cached && record->Open(file, *cached)) co_return;

    engine::WebQuery query;
    query.url = url;
    if (BypassCaches) {
        query.headers.emplace_back("Cache-Control", "max-age=0, no-cache, no-store");
        query.headers.emplace_back("Pragma", "no-cache");
    }
    record->ClearError();
    ++downloadCount;
    const auto request = engine::WebRequests::Send(query);
    Clock::time_point lastArrival = Clock::now();
    std::size_t bytesReceived = 0;
    bool isGivenUp = false;
    while (!request->IsDone()) {
        co_await engine::EndOfFrame();
        record->progress = request->Progress();
        if (request->Body().size() != bytesReceived) lastArrival = Clock::now();
        bytesReceived = request->Body().size();
        if (request->IsDone()) break;
        const bool isStalled = Clock::now() - lastArrival >= std::chrono::duration<float>(*RequestTimeout);
        isGivenUp = isStalled || !record->IsDownloading();  // RemoveBundle ends a download, too
        if (isGivenUp) request->Cancel();
    }
    --downloadCount;
    if (isGivenUp) {
        record->SetError("Download Timeout", record->kTimeout);
    } else if (!request->Succeeded()) {
        const std::string& error = request->Error();
        record->SetError(error.empty() ? Format("status {0}", request->Status()) : error, request->Status());
    } else if (record->Open(file, request->Body())) {
        engine::Contain(this, [&] { engine::BundleCache::Write(url, version, request->Body()); });
    } else {  // a damaged file is reported in the same way as a missing one
        record->SetError("BundleNotFound", record->kNotFound);
    }
    co_await engine::NextFrame();  // until then, the record's Phase says that the download is running
}

engine::RoutineHandle BundleSystem::DownloadBundle(const Record& record, Observer observer) {
    Download(record);
    return StartRoutine(Tell(record, std::make_shared<const Observer>(std::move(observer))));
}

// Tells the observer about the bundle's progress until the download has ended.
engine::Routine<> BundleSystem::Tell(Record record, std::shared_ptr<const Observer> observer) {
    while (record->IsQueued() || record->IsDownloading()) {
        observer->OnNext(record->downloadProgress());
        co_await engine::NextFrame();
    }
    if (record->Value) {
        observer->OnNext(1);
        observer->OnCompleted();
    } else {
        observer->OnError(record->Error);
    }
}

// An observer that logs everything. In spite of the "%", the logged progress goes from 0 to 1.
BundleSystem::Observer BundleSystem::GetDebugLogger(const std::string& name) {
    return {[name](float value) { engine::log::Info(Format("{0}={1}%", name, value)); },
            [](const std::string& error) { engine::log::Error(error); },
            [name] { engine::log::Info(name + " Download done!!!!"); }};
}

// ---- The cache's folder, names and stored numbers

void BundleSystem::PrepareCachingFolder() {
    constexpr auto kFolder = "NobrechtCached";
    engine::BundleCache::SetFolder(kFolder);
    engine::log::Info("Cache folder: " + engine::UserFiles::Path(kFolder));
}

std::string BundleSystem::strimExt(const std::string& name) {
    const std::size_t dot = name.find('.');
    return dot == 0 ? name : name.substr(0, dot);  // a name that begins with a dot stays whole
}

int BundleSystem::BundleManifestVersion() { return SettingsStore::GetInt(BundlesVersion, /*missing=*/1); }
void BundleSystem::SetBundleManifestVersion(int version) { SettingsStore::SetInt(BundlesVersion, version); }
int BundleSystem::BuildVersion() { return SettingsStore::GetInt(BundleBuildVersion, /*missing=*/1); }
void BundleSystem::SetBuildVersion(int version) { SettingsStore::SetInt(BundleBuildVersion, version); }

}  // namespace PimLibs::Delivery
