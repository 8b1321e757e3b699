// What the next missions need, fetched while the player is on the map.
#include <gmock/gmock.h>

#include <filesystem>
#include <mutex>

#include "config/config_manager.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "engine/data/files.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/test/local_server.h"
#include "game/d_system.h"
#include "loading/content/bundle_list.h"
#include "loading/content/bundle_names.h"
#include "loading/download_manager.h"
#include "loading/silent_partial_download_controller.h"
#include "net/network_infos.h"
#include "tests/support/real_game.h"
#include "ui/screens/settings/download_all_controller.h"

namespace Orvale::test {
namespace {

using State = SilentPartialDownloadController::MyState;
using engine::UserFiles;

constexpr auto kFile = "Convoy.qzobj";  // on the list of what is fetched ahead

// The server writes its log of requests in callbacks while the test reads it, so both sides take
// the mutex. Each test lays down local files and settings first, then calls Start and waits for
// the controller to reach Done.
class BackgroundDownload : public testing::Test {
protected:
    // The body runs after all members are built, so the published folder already exists when the
    // bundle list is written into it.
    BackgroundDownload() { BundleList::Publish(published.Path()); }

    // On the map, with a package that lacks the file.
    void Start() {
        NetworkInfos::CdnServer() = server.url + "/";
        game.RunUntil([] { return bool(DSystem::instance()); }, "the game");
        // Without its row the file counts as not shipped in the package, which gives the
        // controller something to fetch. The row has to go before the map is entered.
        auto& packaged = ConfigManager::instance()->ConfigStreamingAssetsBundles()->records;
        std::erase_if(packaged, [](const auto* row) { return row->Name == kFile; });
        game.GoToMap();
    }
    static State StateNow() { return (*SilentPartialDownloadController::Instance)->myState; }
    void RunUntilDone() {
        game.RunUntil([] { return StateNow() == State::Done; }, "the end of the download");
    }
    std::string Published() const { return engine::ReadFile(published.Path() + "/" + kFile).value(); }
    // Returns a copy, so the caller can inspect it after the lock is released.
    std::vector<std::string> Asked() {
        const std::scoped_lock lock(mutex);
        return asked;
    }

    std::string tag = "first";
    RealGame game{"mission11"};

private:
    // A query string is cut off before the file name is taken; with no '?' the find gives npos and
    // substr keeps the whole path.
    void Serve(const engine::test::LocalServer::Call& call) {
        const std::string file = std::filesystem::path(call.path.substr(0, call.path.find('?'))).filename();
        const auto bytes = engine::ReadFile(published.Path() + "/" + file);
        // Requests for other files are answered but not logged, which keeps the expected lists
        // short.
        if (file == kFile) {
            // A header holding "bytes=100-" is logged as "bytes=100", and a request without a
            // range is logged by its method, such as "HEAD".
            const std::size_t range = call.text.find("bytes=");
            const std::scoped_lock lock(mutex);
            asked.push_back(range == call.text.npos
                                ? call.method
                                : call.text.substr(range, call.text.find('-', range) - range));
        }
        bytes ? call.AnswerFile(*bytes, "ETag: " + tag + "\r\n") : call.Answer("404 Not Found", "");
    }

    const engine::TemporaryFolder published;
    std::mutex mutex;
    std::vector<std::string> asked;
    // Declared last because its callback uses the folder, the mutex and the log: they are built
    // before it and destroyed after it.
    engine::test::LocalServer server{[this](const auto& call) { Serve(call); }};
};

TEST_F(BackgroundDownload, BringsAFileThatIsThenPackaged) {
    Start();
    RunUntilDone();
    EXPECT_EQ(UserFiles::Read(kFile), Published());
    EXPECT_THAT(Asked(), testing::ElementsAre("HEAD", "bytes=0"));
    DownloadManager::Instance()->StartDownload(kFile);
    game.RunUntil([] { return !DownloadManager::Instance()->IsDownloadBundle(kFile); }, kFile);
    EXPECT_TRUE(DownloadManager::Instance()->GetBundle(kFile));
    // Still the two requests from the background fetch, so loading the bundle used the local copy
    // and not the server.
    EXPECT_EQ(Asked().size(), 2u);
}

// The first round keeps the stored ETag equal to the served one, so the 100 bytes on disk are
// continued. The second stores "older", so the download starts again from byte 0.
TEST_F(BackgroundDownload, GoesOnWhereAKillHasCutItUnlessTheFileHasChanged) {
    for (const bool isChanged : {false, true}) {
        const std::string part = Published().substr(0, 100);
        UserFiles::Write(kFile, part);
        engine::SettingsStore::SetText("ETag_Convoy.qzobj", isChanged ? "older" : tag);
        engine::SettingsStore::Flush();
        const std::size_t before = Asked().size();
        Start();
        RunUntilDone();
        // The log grows over both rounds. Entry `before` is this round's HEAD, and the one after
        // it carries the range.
        EXPECT_EQ(Asked().at(before + 1), isChanged ? "bytes=0" : "bytes=100");
        EXPECT_EQ(UserFiles::Read(kFile), Published());
        game.Restart();
    }
}

TEST_F(BackgroundDownload, WhatIsNotTheListedFileNeverBecomesAPartOfTheGame) {
    // Length and ETag both match the published file, so only the content can give this copy away.
    UserFiles::Write(kFile, std::string(Published().size(), 'x'));
    engine::SettingsStore::SetText("ETag_Convoy.qzobj", tag);
    Start();
    RunUntilDone();
    EXPECT_EQ(UserFiles::Size(kFile), 0);
    // The row removed in Start must not have come back for a rejected file.
    EXPECT_FALSE(ConfigManager::instance()->ConfigStreamingAssetsBundles()->GetConfigById(kFile));
}

TEST_F(BackgroundDownload, TheSettingsFetchWhatIsMissingAtOnce) {
    Start();
    (*SilentPartialDownloadController::Instance)->SetEnabled(false);
    // The closing wait gives the downloads time to begin; otherwise the check below could find
    // nothing downloading and end at once.
    game.Play(
        "tap settingBtn\nwait 1 seconds\ntap goDownloads\nwait for buttons1\ntap buttons1\nwait 2 seconds");
    game.RunUntil([] { return !DownloadAllController::IsDownloading(); }, "all bundles");
    for (const std::string& file : ListedBundles("ListBundleToDownload100Missions"))
        EXPECT_TRUE(DownloadManager::Instance()->IsBundleCached(file)) << file;
}

// Uses no fixture, so no server address is set and no list is published: the controller must still
// end in Done, with nothing queued.
TEST(WithoutAServer, NothingIsFetched) {
    RealGame game("mission11");
    game.GoToMap();
    game.Run(1);
    EXPECT_EQ((*SilentPartialDownloadController::Instance)->myState, State::Done);
    EXPECT_TRUE((*SilentPartialDownloadController::Instance)->ListToDownload.empty());
    EXPECT_FALSE(DownloadAllController::IsOffered());
}

}  // namespace
}  // namespace Orvale::test
