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

constexpr int kLeastMissionsWon = 3, kTries = 3, kRangeNotSatisfiable = 416, kPartialContent = 206;
constexpr std::int64_t chunkSize = 0x80000;
constexpr float kSecondsToRetry = 3, kSecondsBetweenTries = 1;

using Answer = std::shared_ptr<const engine::WebRequest>;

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

std::string TagKey(const std::string& file) { return "ETag_" + file; }

// Only what the server's list describes becomes part of the game.
bool IsListedOne(const std::string& file) {
    const std::string name = file.substr(0, file.find('.'));
    const BundleBuildState* listed = DownloadManager::Instance()->GetBundleBuildState(name);
    if (!listed || UserFiles::Size(file) != listed->size) return false;
    return engine::ContentBundle::Checksum(UserFiles::Read(file).value_or("")) == listed->crc;
}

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
    DownloadManager& downloads = *DownloadManager::Instance();
    const MissingBundles missing = MissionInfoView::GetSceneToDownload(0, missionStart, missionEnd);
    const auto add = [&](const std::string& name) {
        if (!downloads.IsBundleCachedShort(name) && !IsOneOf(name, ListToDownload))
            ListToDownload.push_back(name);
    };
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
        } catch (const std::exception& error) {  // a name that leads out of the player's folder, a full disk
            engine::log::Error(Format("--> background download: {0}: {1}", Item().filename, error.what()));
        }
    }
    engine::log::Warning("All files downloaded!");
    myState = MyState::Done;
}

engine::Routine<> SilentPartialDownloadController::Fetch() {
    if (!DSystem::instance()->isNetworkAvailable() && IsListedOne(Item().filename)) {
        Finish();
        co_return;
    }
    bool isKnown = co_await AskSize();
    while (!isKnown) {
        co_await engine::Seconds(kSecondsToRetry);
        isKnown = co_await AskSize();
    }
    if (Item().isCanceled) {
        engine::log::Warning("⛔ Cancelled before downloading: " + Item().filename);
        co_return;
    }
    StartAgainIfChanged();
    Item().downloadedBytes = UserFiles::Size(Item().filename);
    bool goesOn = Item().totalBytes < 1 || Item().downloadedBytes < Item().totalBytes;
    while (goesOn) goesOn = co_await FetchBlock();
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

// The tag is stored with the first block, so that a part of an older file is never continued.
void SilentPartialDownloadController::StartAgainIfChanged() {
    const std::string key = TagKey(Item().filename);
    if (UserFiles::Size(Item().filename) > 0 && SettingsStore::GetText(key) != Item().etag)
        UserFiles::Remove(Item().filename);
    SettingsStore::SetText(key, Item().etag);
    SettingsStore::Flush();
}

engine::Routine<bool> SilentPartialDownloadController::FetchBlock() {
    co_await engine::Until([this] { return !Item().isPaused; });
    const std::int64_t first = Item().downloadedBytes;
    const std::string range = Format("bytes={0}-{1}", first, first + chunkSize - 1);
    for (int attempt = 1; attempt <= kTries; ++attempt) {
        const Answer answer = co_await Ask("GET", Item().url, range);
        if (answer->Status() == kRangeNotSatisfiable) co_return false;
        if (Item().isCanceled) {
            engine::log::Info("⛔ Cancelled during downloading: " + Item().filename);
            co_return false;
        }
        if (answer->Succeeded()) {
            // A server that knows no ranges sends all of it.
            const bool isAll = answer->Status() != kPartialContent;
            if (isAll) UserFiles::Remove(Item().filename);
            UserFiles::Append(Item().filename, answer->Body());
            Item().downloadedBytes = UserFiles::Size(Item().filename);
            const bool isLast = isAll || std::ssize(answer->Body()) < chunkSize ||
                                (Item().totalBytes > 0 && Item().downloadedBytes >= Item().totalBytes);
            co_return !isLast;
        }
        engine::log::Warning(
            Format("GET retry {0} failed for {1}: {2}", attempt, Item().filename, ErrorOf(*answer)));
        co_await engine::Seconds(kSecondsBetweenTries);
    }
    engine::log::Warning("🟡 GET failed 3 times → retrying block...");
    co_await engine::Seconds(kSecondsToRetry);
    co_return true;
}

void SilentPartialDownloadController::Finish() {
    DownloadItem& item = Item();
    item.isDone = true;
    if (!IsListedOne(item.filename)) {
        UserFiles::Remove(item.filename);
        return engine::log::Warning("--> background download: " + item.filename +
                                    " is not the file in the list");
    }
    RegisterAsPackaged(item.filename);
    engine::log::Warning(Format("✅ Done File {0}: {1}", currentIndex, item.filename));
}

}  // namespace Orvale
