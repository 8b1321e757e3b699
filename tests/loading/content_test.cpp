// The game with a content server, which misbehaves in every way that one can.
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>

#include "engine/data/content_bundle.h"
#include "engine/data/settings_store.h"
#include "engine/data/user_files.h"
#include "engine/net/web_request.h"
#include "engine/test/local_server.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "loading/bundle_util.h"
#include "loading/content/bm_urls.h"
#include "loading/content/bundle_list.h"
#include "loading/download_manager.h"
#include "net/network_infos.h"
#include "tests/support/real_game.h"

using namespace Orvale;
using engine::ContentBundle, engine::test::LocalServer;
using testing::ElementsAre;

namespace {

// What can go wrong with one answer. OtherBytes keeps the size and spoils the checksum, while
// OtherSize sends a page instead of the bundle.
enum class Trouble { BreaksOff, Late, Silent, Error, OtherBytes, OtherSize };

// A server whose files, list and planned troubles a test can change while the game runs against
// it. Tests publish or plan first, then call Start, then fetch and count the requests. Calls are
// answered beside the test's own thread, so what they share is touched under the mutex.
class Content : public testing::Test {
protected:
    // Begins with the packaged list, so the server's list also names the bundles that come with
    // the game. Bricks has Toys as its parent, on which several tests rest.
    Content() {
        list = BundleList::Packaged();
        Publish("Toys", {{"Note.txt", "ball"}});
        Publish("Bricks", {{"Note.txt", "brick"}}, "Toys");
        Publish("Toy_1", {{"Pictures/Toy_1.json", *engine::ReadFile("assets/Icons/Shield.json")}});
    }

    // Puts a bundle and the new list on the server under one lock, so no request can see the one
    // without the other. Each call takes the next version number: the constructor uses 1 to 3, so
    // Toys published again gets 4.
    void Publish(const std::string& name, const ContentBundle::BytesByName& content,
                 const std::string& parent = "") {
        const std::scoped_lock lock(mutex);
        // The reference stays good when the list is stored below, as a std::map does not move its
        // elements.
        const std::string& bytes = files[name + ".qzobj"] = ContentBundle::Pack(content);
        // The older entries of that name go first, since a list with the same name twice is
        // refused.
        std::erase_if(list.bundles, [&](const auto& bundle) { return bundle.name == name; });
        std::erase_if(list.buildStates, [&](const auto& state) { return state.bundleName == name; });
        list.bundles.push_back({.name = name, .parent = parent});
        list.buildStates.push_back({name, ++lastVersion, ContentBundle::Checksum(bytes), std::ssize(bytes)});
        files[BundleList::kFile] = list.Write();
    }
    // Changes the bytes only. The list keeps the old size and checksum, so a replaced bundle no
    // longer matches it.
    void Replace(const std::string& file, std::string bytes) {
        const std::scoped_lock lock(mutex);
        files[file] = std::move(bytes);
    }
    // Each request for the file uses up one trouble from the front; when none are left, it is
    // answered properly. A new plan takes the place of what was left of the old one.
    void Plan(const std::string& file, std::vector<Trouble> next) {
        const std::scoped_lock lock(mutex);
        troubles[file] = std::move(next);
    }
    int TimesAsked(const std::string& file) {
        const std::scoped_lock lock(mutex);
        return static_cast<int>(std::ranges::count(asked, file));
    }

    // The address has to be set before the game goes to the map. After a Restart a test calls this
    // again.
    void Start() {
        NetworkInfos::CdnServer() = server.url + "/";
        game.GoToMap();
    }
    // The bundle's note; empty when it has not come.
    std::string Fetch(const std::string& file) {
        DownloadManager& downloads = *DownloadManager::Instance();
        downloads.StartDownload(file);
        // The wait ends on failure too, and then there is no bundle to read. A bundle that has
        // come must have a text called Note, or value() throws.
        game.RunUntil([&] { return !downloads.IsDownloadBundle(file); }, file);
        return downloads.GetBundle(file) ? downloads.GetBundle(file)->Text("Note").value() : "";
    }

private:
    // Answers one request by its bare file name, without folder or query, so the same file is
    // found whatever path the game puts before it.
    void Serve(const LocalServer::Call& call) {
        std::unique_lock lock(mutex);
        const std::filesystem::path path = call.path.substr(0, call.path.find('?'));
        // A bundle such as Old Toy is asked for as Old%20Toy.qzobj and has to be found under its
        // real name.
        const std::string file = engine::Replace(path.filename().string(), "%20", " ");
        // Noted before the file is looked up, so TimesAsked also counts requests that end in a
        // 404.
        asked.push_back(file);
        if (!files.contains(file)) return call.Answer("404 Not Found", "");
        // A copy, as the trouble may change it and it is used after the lock is released.
        std::string bytes = files[file];
        if (troubles[file].empty()) return call.Answer("200 OK", bytes);
        const Trouble trouble = troubles[file].front();
        troubles[file].erase(troubles[file].begin());
        // Released before the slow answers. A silent one waits until the caller hangs up, and with
        // the lock held the test and the other requests would wait with it.
        lock.unlock();
        if (trouble == Trouble::BreaksOff) return call.AnswerHalf(bytes);
        if (trouble == Trouble::Silent) return call.WaitForHangUp();
        if (trouble == Trouble::Late) std::this_thread::sleep_for(std::chrono::milliseconds(200));
        // Turning over one bit of the last byte leaves the size right, so only the checksum can
        // tell.
        if (trouble == Trouble::OtherBytes) bytes.back() ^= 1;
        if (trouble == Trouble::OtherSize) bytes = "<html>Please log in to this network</html>";
        call.Answer(trouble == Trouble::Error ? "503 Busy" : "200 OK", bytes);
    }

    std::mutex mutex;
    BundleList list;
    int lastVersion = 0;
    std::map<std::string, std::string> files{{"qzstatus.qzobj", "alive"}};
    std::map<std::string, std::vector<Trouble>> troubles;
    std::vector<std::string> asked;
    // Declared after what Serve uses, so it starts when all that is ready and is destroyed before
    // it. The game comes later still and is gone before its server.
    LocalServer server{[this](const auto& call) { Serve(call); }};

protected:
    test::RealGame game;
};

}  // namespace

TEST_F(Content, ComesByTheServersListOnceAndAgainInANewVersion) {
    Start();
    // Set only when the server's list was taken; with a damaged list the same setting is absent.
    EXPECT_EQ(engine::SettingsStore::GetInt("BMDataVersion"), 1);
    EXPECT_FALSE(DownloadManager::Instance()->IsBundleCached("Bricks.qzobj"));
    EXPECT_EQ(Fetch("Bricks.qzobj"), "brick");
    // Only Bricks was asked for: starting a bundle brings its parent as well.
    EXPECT_TRUE(DownloadManager::Instance()->GetBundle("Toys.qzobj")) << "its parent";

    // Toys gets a new version while Bricks keeps its own. After the restart Bricks is therefore
    // taken from the cache, with one request in all, and Toys is fetched a second time.
    Publish("Toys", {{"Note.txt", "kite"}});
    game.Restart();
    Start();
    EXPECT_EQ(Fetch("Bricks.qzobj"), "brick") << "a cached one waits for its parent";
    EXPECT_EQ(Fetch("Toys.qzobj"), "kite");
    EXPECT_EQ(TimesAsked("Bricks.qzobj"), 1);
    EXPECT_EQ(TimesAsked("Toys.qzobj"), 2);
    EXPECT_EQ(TimesAsked("AK47.qzobj"), 0) << "it is packaged";
}

TEST_F(Content, IsTriedThreeTimesAndNeverOpenedUnlessItIsTheListedOne) {
    Start();
    using enum Trouble;
    for (const auto& [trouble, reason] : {std::pair(BreaksOff, "Toys.qzobj|"),
                                          {Error, "503"},
                                          {OtherBytes, "wrong checksum"},
                                          {OtherSize, "wrong size"}}) {
        // Three troubles use up all the tries of one download. Bricks is asked for, but it is its
        // parent that fails, and Bricks must fail with it instead of being opened alone.
        Plan("Toys.qzobj", {trouble, trouble, trouble});
        game.ExpectError(reason);
        game.ExpectError("its parent Toys has failed");
        EXPECT_EQ(Fetch("Bricks.qzobj"), "") << reason;
        EXPECT_FALSE(DownloadManager::Instance()->IsBundleCached("Toys.qzobj"));
    }
    // Four kinds of trouble with three tries each; a failed download does not keep the next from
    // starting afresh.
    EXPECT_EQ(TimesAsked("Toys.qzobj"), 12);
    // Two bad answers and then a late but good one: the third try still counts.
    Plan("Toys.qzobj", {BreaksOff, OtherBytes, Late});
    EXPECT_EQ(Fetch("Toys.qzobj"), "ball");
}

TEST_F(Content, ASilentServerIsGivenUp) {
    Start();
    // With the patience cut to 0.1, three silent answers are soon given up.
    engine::BundleTransfer::patience = 0.1f;
    Plan("Toys.qzobj", std::vector(3, Trouble::Silent));
    game.ExpectError("does not answer");
    DownloadManager::Instance()->StartDownload("Toys.qzobj");
    while (DownloadManager::Instance()->IsDownloadBundle("Toys.qzobj")) game.Frame();
}

TEST_F(Content, ADamagedCacheIsFetchedAgain) {
    Start();
    Fetch("Toys.qzobj");
    // Spoils every file in the cache, whatever it is called.
    for (const auto& file :
         std::filesystem::recursive_directory_iterator(engine::UserFiles::Path("BundleCache")))
        if (file.is_regular_file()) engine::WriteFile(file.path(), "rubbish");
    // The bundle is still in memory and would be given from there; freeing it makes the next fetch
    // look at the spoiled cache.
    DownloadManager::Instance()->FreeMemory("Toys.qzobj");
    EXPECT_EQ(Fetch("Toys.qzobj"), "ball");
}

TEST_F(Content, ADamagedListMakesWayForThePackagedOne) {
    // Packs a list whose other two parts are in order, so that only the bundles are at fault.
    const auto listOf = [](const char* bundles) {
        return ContentBundle::Pack(
            {{"BundleData.json", bundles}, {"BuildStates.json", "[]"}, {"BMConfiger.json", "{}"}});
    };
    // In turn: no bundle at all, one that lacks two parts, broken JSON, a name given twice, a
    // bundle that is its own parent, and a name that climbs out of the folder. Each must be
    // refused as a whole, leaving the packaged list, which knows AK47.
    for (const std::string& damaged :
         {std::string("<html>"), ContentBundle::Pack({{"BundleData.json", "[]"}}), listOf("[{"),
          listOf(R"([{"name": "A"}, {"name": "A"}])"), listOf(R"([{"name": "A", "parent": "A"}])"),
          listOf(R"([{"name": "../A"}])")}) {
        Replace(BundleList::kFile, damaged);
        Start();
        EXPECT_TRUE(DownloadManager::Instance()->IsBundleValid("AK47")) << damaged;
        EXPECT_FALSE(engine::SettingsStore::Has("BMDataVersion"));
        game.Restart();
    }
}

TEST_F(Content, AServerThatIsNotAliveIsAskedForNothingElse) {
    Replace("qzstatus.qzobj", "closed");
    Start();
    EXPECT_FALSE(DSystem::instance()->isNetworkAvailable());
    EXPECT_EQ(TimesAsked(BundleList::kFile), 0);

    Replace("qzstatus.qzobj", "alive");
    // The status is asked for again without a restart, and once it says alive the server's list
    // follows by itself.
    DSystem::instance()->QuickCheckNetworkShell(nullptr, {});
    game.RunUntil([] { return DownloadManager::Instance()->IsBundleValid("Toys"); }, "the server's list");
}

TEST_F(Content, ASkinThatFailedSaysSoAndCanBeAskedForAgain) {
    Start();
    std::vector<std::string> answers;
    const auto ask = [&] {
        // One callback gives the skin's name and the other a number, and both write to the same
        // list, so the order of all answers can be checked.
        DSystem::instance()->RequestDownloadSkinFromCDN(
            "Toy_1", [&](const std::string& skin) { answers.push_back(skin); },
            [&](int reason) { answers.push_back(std::to_string(reason)); });
    };
    Plan("Toy_1.qzobj", std::vector(3, Trouble::Error));
    game.ExpectError("503");
    ask();
    ask();
    // The first request answers 0 at once and the second, made while the download runs, adds
    // nothing yet. The failure then gives -1 to both, which makes three.
    game.RunUntil([&] { return answers.size() == 3; }, "the failure, for both");
    ask();
    ask();
    // The same again with a good answer: 0, then the name twice, so six. The last request finds
    // the skin there and gets 1 at once.
    game.RunUntil([&] { return answers.size() == 6; }, "the skin");
    ask();
    EXPECT_THAT(answers, ElementsAre("0", "-1", "-1", "0", "Toy_1", "Toy_1", "1"));
}

TEST(ContentServer, IsReachedOverHttpsUnlessItIsATestsOwn) {
    engine::test::Game game;
    for (const char* server : {"cdn.example.com/game/", "http://cdn.example.com/game/"}) {
        NetworkInfos::CdnServer() = server;
        EXPECT_EQ(NetworkInfos::CdnUrl("BM.data"), "https://cdn.example.com/game/BM.data");
    }
}

TEST(ContentServer, CanBeFilledFromThePackage) {
    engine::test::Game game;
    const engine::TemporaryFolder folder;
    BundleList::Publish(folder.Path());
    const BundleList list = BundleList::Read(*engine::ReadFile(folder.Path() + "/BM.data"));
    // Without this an empty list would pass the loop below unchecked.
    EXPECT_FALSE(list.buildStates.empty());
    for (const BundleBuildState& state : list.buildStates) {
        const std::string bytes = engine::ReadFile(folder.Path() + "/" + state.bundleName + ".qzobj").value();
        EXPECT_EQ(std::ssize(bytes), state.size);
        EXPECT_EQ(ContentBundle::Checksum(bytes), state.crc);
    }
}

TEST_F(Content, OneWhoseParentWasStoppedDoesNotWaitForEver) {
    Start();
    DownloadManager& downloads = *DownloadManager::Instance();
    downloads.StartDownload("Bricks.qzobj");
    // Bricks has brought its parent along; stopping the parent must end Bricks with an error, and
    // a later request must still be able to fetch both.
    downloads.StopDownload("Toys.qzobj");
    game.ExpectError("its parent Toys");
    game.Run(0.2f);
    EXPECT_FALSE(downloads.IsDownloadBundle("Bricks.qzobj"));
    EXPECT_EQ(Fetch("Bricks.qzobj"), "brick");
}

TEST_F(Content, TellsWhatIsLeftToFetchAndHowFarItIs) {
    Publish("Big", {{"Note.txt", std::string(1'500'000, 'x')}}, "Toys");
    Start();
    DownloadManager& downloads = *DownloadManager::Instance();
    // The argument names what to leave out: Brick keeps Bricks.qzobj from the result.
    const auto left = downloads.GetAllBundleToDownload({"Brick"});
    EXPECT_THAT(left, testing::IsSupersetOf({"Big.qzobj", "Toys.qzobj", "Toy_1.qzobj"}));
    for (const char* file : {"Bricks.qzobj", "M249.qzobj", "M249_1.qzobj", "CardVideoPayback.qzobj"})
        EXPECT_EQ(std::ranges::count(left, file), 0) << file;

    const std::string size = downloads.GetTotalSize({"Big.qzobj", "Toys.qzobj", "Big.txt"});
    // A megabyte is a million bytes here: 1,500,000 and the little that Toys adds give 1.50, where
    // 1,048,576 to the megabyte would give 1.43.
    EXPECT_EQ(size, "1.50MB");
    EXPECT_EQ(downloads.ProgressOfBundles({"Big.qzobj"}), 0);
    Fetch("Big.qzobj");
    EXPECT_EQ(downloads.ProgressOfBundles({"Big.qzobj"}), 1);
    // The detail takes no bundles itself but follows the last call of ProgressOfBundles, so the
    // order of these lines matters. After a call with none it is empty.
    EXPECT_EQ(downloads.GetDownloadBundleDetail(), size + "/" + size);
    EXPECT_EQ(downloads.ProgressOfBundles({}), 0);
    EXPECT_EQ(downloads.GetDownloadBundleDetail(), "");
}

TEST_F(Content, AnEnemysBundleComesOnALaterAskAndAgainAfterItWasUnloaded) {
    Publish("Old Toy", {{"Toy.json", R"({"name": "Toy"})"}});
    Start();
    const auto toy = [] { return bool(BundleUtil::LoadGameObjectFromBundle("Old Toy", "Toy")); };
    // The first request finds nothing and only starts the download, so callers have to ask again,
    // as the wait below does.
    EXPECT_FALSE(toy());
    game.RunUntil(toy, "the toy", 10);
    BundleUtil::UnloadBundleZombie("Old Toy");
    EXPECT_FALSE(DownloadManager::Instance()->GetWWW("Old Toy.qzobj"));
    game.RunUntil(toy, "the cached toy", 10);
}

TEST(GunBundles, GiveTheirAssetsByPathUntilTheyAreCleared) {
    engine::test::Game game;
    BundleUtil::PushSkinBundleToList("AK47.qzobj", ContentBundle::BuiltIn("AK47.qzobj"));
    // The content of another gun is pushed under a name that is already there, and the AK47 model
    // must still be found afterwards.
    BundleUtil::PushSkinBundleToList("AK47", ContentBundle::BuiltIn("P90.qzobj"));
    BundleUtil::PushSkinBundleToList("AK47_1", ContentBundle::BuiltIn("AK47_1.qzobj"));
    EXPECT_TRUE(BundleUtil::GetGunModelFromGunBundle("Guns/AK47"));
    EXPECT_TRUE(BundleUtil::GetGunAnimClipFromGunBundle("AK47/GunShoot"));
    EXPECT_TRUE(BundleUtil::LoadMaterial("DataEvents/AK47_1", false, "AK47_1"));
    // The same path without the bundle's name finds nothing.
    EXPECT_FALSE(BundleUtil::LoadMaterial("DataEvents/AK47_1", false, ""));
    EXPECT_TRUE(BundleUtil::LoadGameObject("Prefab/UI/HintArrow", "AK47")) << "a built-in one";
    BundleUtil::ClearCache();
    EXPECT_FALSE(BundleUtil::GetGunModelFromGunBundle("Guns/AK47"));
}

TEST(ContentServer, APathsVariablesAreFilledIn) {
    engine::test::Game game;
    game.ExpectError("Cannot solve enviroment var Moon");
    // A known variable is replaced by its value; an unknown one is reported and replaced by
    // nothing, so the x after it stays.
    EXPECT_EQ(BMUtility::InterpretPath("out/$(Platform)/$(Moon)x", BuildPlatform::IOS), "out/IOS/x");
}
