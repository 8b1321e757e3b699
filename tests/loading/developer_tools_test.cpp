// The tools with which developers look at bundles, and the panel of the older mission screen.
#include "engine/core/log.h"
#include "engine/data/content_bundle.h"
#include "game/d_system.h"
#include "loading/content/bundle_list.h"
#include "loading/download_manager.h"
#include "net/network_infos.h"
#include "tests/loading/web_folder.h"
#include "tests/support/real_game.h"
#include "unused/loading/read_qzobj_file.h"
#include "unused/loading/test_download_manager.h"
#include "unused/ui/screens/mission/download_scene_ctrl.h"

namespace Orvale::test {
namespace {

using engine::ContentBundle;

// Puts a bundle on the server, adds it to the caller's list and stores the list again, so the list
// is right after each call. The suffix is part of the file's name and has to be set before the
// first call. Older entries are not removed, so each name may be added only once.
void PutBundle(WebFolder& web, BundleList& list, const std::string& name, const std::string& parent,
               const ContentBundle::BytesByName& content) {
    const std::string bytes = ContentBundle::Pack(content);
    web.Put("/Data_v4/" + name + "." + list.bmConfiger.bundleSuffix, bytes);
    list.bundles.push_back({.name = name, .parent = parent});
    list.buildStates.push_back({name, 1, ContentBundle::Checksum(bytes), std::ssize(bytes)});
    web.Put("/Data_v4/BM.data", list.Write());
}

TEST(DeveloperTools, WriteATextOfABundleToTheLog) {
    engine::test::Game game;
    game.ExpectError("Convoy has no text Nothing");
    // The component takes both names from the JSON and does its work in the frame that follows.
    game.FromJson(R"({"ReadQzobjFile": {"bundleName": "Convoy", "fileName": "Nothing"}})");
    game.Frame();
}

TEST(DeveloperTools, TakeTheDownloadManagerThroughAllItCanDo) {
    WebFolder web;
    BundleList list;
    list.bmConfiger.bundleSuffix = "assetBundle()";
    const auto scene = [&](const std::string& name, const std::string& parent) {
        // For sub/LA-A this gives LA-A. Without a slash find gives npos, and adding 1 wraps to 0,
        // so the whole name is kept.
        const std::string file = name.substr(name.find('/') + 1);
        PutBundle(web, list, name, parent,
                  {{"Scenes/" + file + ".json", R"({"children": [{"name": ")" + file + R"(Worker"}]})"}});
    };
    const auto asset = [&](const std::string& name, const std::string& parent, const std::string& content) {
        PutBundle(web, list, name, parent, {{content + ".json", "{}"}});
    };
    for (const char* name : {"LA", "LB", "LC", "LD"}) scene(name, "");
    asset("AA", "", "Shared");
    scene("sub/LA-A", "LA");
    asset("AB-A", "LB", "worker");
    scene("LB-A", "AA");
    asset("AA-A", "AA", "worker");
    // Each has the name that is one letter shorter as its parent, which makes a chain from LAAAAA
    // down to LA.
    for (const std::string name : {"LAA", "LAAA", "LAAAA", "LAAAAA"})
        scene(name, name.substr(0, name.size() - 1));
    asset("ACA", "AA", "Cube");
    asset("ACB", "AA", "Sphere");

    engine::test::Game game;
    NetworkInfos::CdnServer() = web.Url() + "/";
    // Made by hand, as this bare game does not go through its usual start, and kept when scenes
    // are loaded.
    game.Add<DSystem>()->Object().Root().Persist();
    // No status file is put on this server, so the network is declared available directly, before
    // Init.
    DSystem::instance()->SetIsNetworkAvailable(true);
    DownloadManager::Instance()->Init();
    bool isOver = false;
    // The end is known only from a line in the log. Once seen it stays noted, whatever is logged
    // after it.
    const int listener = engine::log::AddListener(
        [&](auto, std::string_view line) { isOver = isOver || line.find("TEST finished") != line.npos; });
    // LE is the one that was not published above, so its failure is part of the run.
    game.ExpectError("Cannot download bundle [LE]");
    game.Add<TestDownloadManager>();
    EXPECT_TRUE(ComesTrue(game, [&] { return isOver; }));
    // The listener holds a reference to isOver and must not outlive it.
    engine::log::RemoveListener(listener);
}

TEST(OlderDownloadPanel, FetchesABattlesContentAndGoes) {
    WebFolder web;
    BundleList list = BundleList::Packaged();
    web.Put("/qzstatus.qzobj", "alive");
    // Starts from the packaged list, so the real game finds its own bundles in it next to Toys.
    PutBundle(web, list, "Toys", "", {{"Note.txt", "ball"}});
    RealGame game;
    NetworkInfos::CdnServer() = web.Url() + "/";
    game.GoToMap();
    const auto panel = game.Spawn<DownloadSceneCtrl>("Prefab/UI/Unused/DownloadSceneCtrl");
    const auto button = panel->Object().GetBelow<engine::Button>(true);
    // Without a list of missing bundles a click has nothing to fetch and just closes the panel.
    button->Click();
    EXPECT_FALSE(panel->IsActive()) << "nobody has asked for anything";
    // Toys is not there yet, so the button is offered; the click starts the download and takes the
    // button away.
    panel->CheckDownloadScene("", 0, {"Toys"});
    EXPECT_TRUE(button->IsActive());
    button->Click();
    EXPECT_FALSE(button->IsActive());
    // Checking again during the download must not offer the button a second time. When Toys has
    // come, the panel closes by itself, and a further check leaves it closed.
    panel->CheckDownloadScene("", 0, {"Toys"});
    EXPECT_FALSE(button->IsActive()) << "it is on its way";
    game.RunUntil([&] { return !panel->IsActive(); }, "the end of the download");
    EXPECT_TRUE(DownloadManager::Instance()->GetBundle("Toys.qzobj"));
    panel->CheckDownloadScene("", 0, {"Toys"});
    EXPECT_FALSE(panel->IsActive()) << "nothing is missing";
}

}  // namespace
}  // namespace Orvale::test
