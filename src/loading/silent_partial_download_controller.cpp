#include "loading/silent_partial_download_controller.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/data/content_bundle.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/net/web_request.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/content/bundle_names.h"
#include "loading/download_manager.h"
#include "ui/screens/mission/mission_info_view.h"

namespace Orvale {

using engine::Format, engine::SettingsStore, engine::UserFiles;

DESCRIBE(SilentPartialDownloadController, missionStart, missionEnd)

engine::PerRun<engine::Ref<SilentPartialDownloadController>> SilentPartialDownloadController::Instance;

namespace {

constexpr int kLeastMissionsWon = 3;
constexpr int kTries = 3;                                         // for each block, before a longer pause
constexpr int kPartialContent = 206, kRangeNotSatisfiable = 416;  // HTTP statuses
constexpr std::int64_t chunkSize = 0x80000;                       // bytes of a block: half a megabyte
constexpr float kSecondsToRetry = 3, kSecondsBetweenTries = 1;    // the longer pause, and the usual one

using Answer = std::shared_ptr<const engine::WebRequest>;

// An empty `range` asks for the whole file.
engine::Routine<Answer> Ask(std::string method, std::string url, std::string range) {
    engine::WebQuery query{.url = url, .method = method};
    if (!range.empty()) query.headers.emplace_back("Range", range);
    const Answer answer = engine::WebRequests::Send(query);
    while (!answer->IsDone()) co_await engine::NextFrame();
    co_return answer;
}

std::string ErrorOf(const engine::WebRequest& answer) {
    return answer.Error().empty() ? "status " + std::to_string(answer.Status()) : answer.Error();
}

std::string TagKey(const std::string& file) { return "ETag_" + file; }  // in the settings store

// Whether the downloaded file is complete and undamaged: its size and checksum are those in the list of
// bundles.
bool IsAsListed(const std::string& file) {
    const std::string name = file.substr(0, file.find('.'));
    const BundleBuildState* listed = DownloadManager::Instance()->GetBundleBuildState(name);
    if (!listed || UserFiles::Size(file) != listed->size) return false;
    return engine::ContentBundle::Checksum(UserFiles::Read(file).value_or("")) == listed->crc;
}

// Adds a row for the file to the table of installed bundles. The row is there until the game closes.
void RegisterAsPackaged(const std::string& file) {
    auto& table = *ConfigManager::instance()->ConfigStreamingAssetsBundles();
    table.BeginLoadAppend();
    table.LoadFromString("Name\tHighPriority\tPersistentDataPath\n" + file + "\tTrue\tTrue", file);
    table.EndLoadAppend();
}

}  // namespace

void SilentPartialDownloadController::OnCreate() { *Instance = this; }
void SilentPartialDownloadController::OnSceneStart() { myState = MyState::Init; }

bool SilentPartialDownloadController::MayDownload() const {
    // ACTION_PHRASE stands for a running battle.
    return DSystem::instance()->isNetworkAvailable() &&
           DSystem::instance()->gameCurState != GameState::GAME_STATE_ACTION_PHRASE &&
           DownloadManager::Instance()->ProcessingCount() < 1;
}

void SilentPartialDownloadController::OnFrame() {
    const DSystem& game = *DSystem::instance();
    if (myState == MyState::Download && currentIndex < downloadList.size()) Item().isPaused = !MayDownload();
    if (myState == MyState::Init && game.gameCurState == GameState::GAME_STATE_MAP &&
        game.userData->BattleCompletedVal().Max() >= kLeastMissionsWon)
        Begin();
}

void SilentPartialDownloadController::Begin() {
    constexpr int kNoBattle = 0;  // the player has not chosen any of these battles
    DownloadManager& downloads = *DownloadManager::Instance();
    const MissingBundles missing = MissionInfoView::GetSceneToDownload(kNoBattle, missionStart, missionEnd);
    const auto add = [&](const std::string& name) {
        if (!downloads.IsBundleCachedShort(name) && !IsOneOf(name, ListToDownload))
            ListToDownload.push_back(name);
    };
    // `missing` also lists the guns in the player's hands, but these are downloaded elsewhere.
    for (const auto* names : {&missing.scenes, &missing.zombies}) std::ranges::for_each(*names, add);
    for (const std::string& file : ListedBundles("ListBundlePreDownload"))
        add(engine::Replace(file, ".qzobj", ""));
    for (const std::string& name : ListToDownload)
        downloadList.push_back({.url = downloads.FormatUrl(name + ".qzobj"), .filename = name + ".qzobj"});
    myState = MyState::Download;
    StartRoutine(DownloadRoutine());
}

void SilentPartialDownloadController::CanceledDownloadBundles(const std::vector<std::string>& files) {
    for (DownloadItem& item : downloadList) {
        if (item.isDone || !IsOneOf(item.filename, files)) continue;
        item.isCanceled = true;
        engine::log::Info("⛔ Marked as canceled: " + item.filename);
    }
}

engine::Routine<> SilentPartialDownloadController::DownloadRoutine() {
    for (; currentIndex < downloadList.size(); ++currentIndex) {
        if (Item().isCanceled) continue;
        try {
            co_await Fetch();
        } catch (const std::exception& error) {  // the disk is full, or the name is no valid file name
            engine::log::Error(Format("--> background download: {0}: {1}", Item().filename, error.what()));
        }
    }
    engine::log::Warning("All files downloaded!");
    myState = MyState::Done;
}

engine::Routine<> SilentPartialDownloadController::Fetch() {
    // A file that an earlier run has completed can be used offline, too.
    if (!DSystem::instance()->isNetworkAvailable() && IsAsListed(Item().filename)) {
        Finish();
        co_return;
    }
    bool isSizeKnown = co_await AskSize();
    while (!isSizeKnown) {
        co_await engine::Seconds(kSecondsToRetry);
        isSizeKnown = co_await AskSize();
    }
    if (Item().isCanceled) {
        engine::log::Warning("⛔ Cancelled before downloading: " + Item().filename);
        co_return;
    }
    StartAgainIfChanged();
    Item().downloadedBytes = UserFiles::Size(Item().filename);
    // If the size is unknown, the answer to the first block shows whether the file is complete.
    bool needsBlock = Item().totalBytes < 1 || Item().downloadedBytes < Item().totalBytes;
    while (needsBlock) needsBlock = co_await FetchBlock();
    if (!Item().isCanceled) Finish();
}

engine::Routine<bool> SilentPartialDownloadController::AskSize() {
    const Answer answer = co_await Ask("HEAD", Item().url, "");
    if (!answer->Succeeded()) {
        engine::log::Warning(
            Format("🟡 HEAD failed for {0}: {1} → retrying in 3s...", Item().filename, ErrorOf(*answer)));
        co_return false;
    }
    Item().etag = answer->Header("ETag");
    Item().totalBytes = engine::ParseInt(answer->Header("Content-Length")).value_or(-1);
    co_return true;
}

// Deletes the downloaded part if the file on the server has changed since then. The settings store keeps the
// ETag of the version to which the part belongs.
void SilentPartialDownloadController::StartAgainIfChanged() {
    const std::string key = TagKey(Item().filename);
    if (UserFiles::Size(Item().filename) > 0 && SettingsStore::GetText(key) != Item().etag)
        UserFiles::Remove(Item().filename);
    SettingsStore::SetText(key, Item().etag);
    SettingsStore::Flush();
}

engine::Routine<bool> SilentPartialDownloadController::FetchBlock() {
    co_await engine::Until([this] { return !Item().isPaused; });
    const std::int64_t firstByte = Item().downloadedBytes;
    const std::string range = Format("bytes={0}-{1}", firstByte, firstByte + chunkSize - 1);
    for (int attempt = 1; attempt <= kTries; ++attempt) {
        const Answer answer = co_await Ask("GET", Item().url, range);
        const bool isBehindEnd = answer->Status() == kRangeNotSatisfiable;  // the file is already complete
        if (isBehindEnd) co_return false;
        if (Item().isCanceled) {
            engine::log::Info("⛔ Cancelled during downloading: " + Item().filename);
            co_return false;
        }
        if (answer->Succeeded()) {
            // Some servers can't send a part of a file. Their answer is the whole file.
            const bool isWholeFile = answer->Status() != kPartialContent;
            if (isWholeFile) UserFiles::Remove(Item().filename);
            UserFiles::Append(Item().filename, answer->Body());
            Item().downloadedBytes = UserFiles::Size(Item().filename);
            const bool isLast = isWholeFile || std::ssize(answer->Body()) < chunkSize ||
                                (Item().totalBytes > 0 && Item().downloadedBytes >= Item().totalBytes);
            co_return !isLast;
        }
        engine::log::Warning(
            Format("GET retry {0} failed for {1}: {2}", attempt, Item().filename, ErrorOf(*answer)));
        co_await engine::Seconds(kSecondsBetweenTries);
    }
    engine::log::Warning("🟡 GET failed 3 times → retrying block...");
    co_await engine::Seconds(kSecondsToRetry);
    co_return true;  // the next call asks for the same block again
}

void SilentPartialDownloadController::Finish() {
    DownloadItem& item = Item();
    item.isDone = true;
    if (!IsAsListed(item.filename)) {  // the next run of the game downloads the file again
        UserFiles::Remove(item.filename);
        return engine::log::Warning("--> background download: " + item.filename +
                                    " is not the file in the list");
    }
    RegisterAsPackaged(item.filename);
    engine::log::Warning(Format("✅ Done File {0}: {1}", currentIndex, item.filename));
}

}  // namespace Orvale
