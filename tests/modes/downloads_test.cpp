// The tower, the farm mode and the encyclopedia when their content has to be fetched from a server first.
#include <gmock/gmock.h>

#include <filesystem>

#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "engine/data/files.h"
#include "engine/data/settings_store.h"
#include "engine/test/local_server.h"
#include "loading/download_manager.h"
#include "loading/silent_partial_download_controller.h"
#include "meta/encyclopedia/zombie_category_view.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_mode_flow.h"
#include "net/network_infos.h"
#include "tests/modes/modes_game.h"
#include "tests/support/guide.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale::test {
namespace {

// Runs the game against a server of its own on this machine. A test names the bundles that the
// package shall lack, and the game has to fetch them by its usual way.
class ModesWithServer : public testing::Test {
protected:
    // On the map, with a package that lacks these bundles.
    RealGame& Start(const std::vector<std::string>& unpackaged, std::string_view entries = "{}") {
        // Ends the game of an earlier call before it builds the next, so a reference from that
        // call is dead afterwards. The loops below take a new one in each round.
        game.emplace("modes", entries);
        BundleList::Publish(published.Path());
        // The folder is filled and the address set before any frames are run here, so that the
        // game finds both when it asks.
        NetworkInfos::CdnServer() = server.url + "/";
        game->RunUntil([] { return bool(DSystem::instance()); }, "the game");
        (*SilentPartialDownloadController::Instance)->SetEnabled(false);  // it would bring them ahead
        // Done before the map opens, where the icons and cards look for their content. The rows
        // are found by file name: "P90" is the row "P90.qzobj".
        for (const std::string& name : unpackaged)
            ConfigManager::instance()
                ->ConfigStreamingAssetsBundles()
                ->GetConfigById(name + ".qzobj")
                ->HighPriority = false;
        game->GoToMap();
        return *game;
    }
    static bool Has(const std::string& bundle) {
        return DownloadManager::Instance()->IsBundleCachedShort(bundle);
    }

private:
    // The order of these members matters. They end in reverse: first the game, then the server
    // that it may still call, then the folder that the server reads.
    const engine::TemporaryFolder published;
    engine::test::LocalServer server{[this](const auto& call) {
        // Drops the folders and the query: "/a/P90.qzobj?v=1" gives "P90.qzobj". Without a
        // question mark find gives npos and substr keeps the whole path.
        const std::string file = std::filesystem::path(call.path.substr(0, call.path.find('?'))).filename();
        const auto bytes = engine::ReadFile(published.Path() + "/" + file);
        call.Answer(bytes ? "200 OK" : "404 Not Found", bytes.value_or(""));
    }};
    std::optional<RealGame> game;
};

TEST_F(ModesWithServer, TheGuidePointsAgainWhenTheContentHasCome) {
    const struct {
        int mission;
        const char *bundle, *key;
        MissionType type;
    } cases[] = {{15, "TowerMode", "first_time_download_tower", MissionType::Extreme},
                 {22, "Convoy", "first_time_download_farm_mode", MissionType::FarmMode}};
    for (const auto& [mission, bundle, key, type] : cases) {
        SCOPED_TRACE(bundle);
        // The save stands one mission short of the unlock, at 14 for the tower. The flags of the
        // tower are 1 in its own case and 0 in the farm's, so that just one guide has something to
        // show.
        RealGame& game = Start(
            {bundle}, engine::Format(R"({{"highestMissionWonId": {0}, "first_time_unlock_tower_mode": {1},
            "first_time_download_tower": {1}, "first_time_unlock_gacha_card_box": 0, "skip_tutorial": 0}})",
                                     mission - 1, int{type == MissionType::Extreme}));
        FollowGuide(game);
        // The mission is won after the older guides are done, and Refresh makes the map notice it.
        DSystem::instance()->userData->highestMissionWonId = mission;
        ControlMapView::instance()->Refresh();
        EXPECT_FALSE(Has(bundle));
        int tapsOnIcon = 0;
        game.RunUntil(
            [&] {
                const std::string tapped = TapWherePointed(game);
                // Counts taps on what is neither the guide's own text nor the start button. Two
                // are expected: one that begins the download and one when the content is there.
                tapsOnIcon += !tapped.empty() && tapped != "guide" && tapped != "btnStart";
                return tapped == "btnStart";
            },
            "the start button");
        EXPECT_EQ(tapsOnIcon, 2);
        // The default is 1, so a key that was never written fails here too.
        EXPECT_EQ(engine::SettingsStore::GetInt(key, 1), 0);
        game.WaitForBattle();
        EXPECT_EQ(DSystem::instance()->missiontype(), type);
    }
}

TEST_F(ModesWithServer, TheFarmCardFetchesAGunBeforeItStarts) {
    RealGame& game = Start({"P90"});
    // Carried without being on the device, so the card offers the download in place of the start.
    GunBattle::Equip(1, "P90");
    game.Play("tap Battle_FarmModeIcon\nwait for _btnDownload");
    EXPECT_FALSE(Has("P90"));
    game.Play("tap _btnDownload\nwait for btnStart\ntap btnStart");
    game.WaitForBattle();
    EXPECT_EQ(DSystem::instance()->missiontype(), MissionType::FarmMode);
}

TEST_F(ModesWithServer, TheTowerOpensAndFetchesTheGunOfItsFloor) {
    const std::string gun = "P90";
    RealGame& game = Start({gun, "Teleport"}, R"({"GunLevel": 45, "current_tower": 16})");
    // What the tower needs to open is there already; otherwise the tap would begin a download and
    // the floor's own gun would not be tested.
    for (const std::string& bundle : TowerModeFlow::GetListBundleToDownload())
        ASSERT_TRUE(Has(bundle)) << bundle;
    game.Play("tap TowerModeIcon\nwait 1 seconds");
    ASSERT_TRUE(TowerInfoView::Instance);
    // The answer is the name of the bundle that is still lacking, or an empty text once it is
    // there, as for the gun below.
    EXPECT_EQ(TowerInfoView::Instance->CheckCutSceneBundle("Teleport"), "Teleport");
    game.Play("tap _btnDownload\nwait for btnStart");
    EXPECT_EQ(TowerInfoView::Instance->CheckCutSceneBundle(gun), "");
    DSystem::instance()->UnlockGunByEvent(gun, 0);
    game.Play("tap btnStart");
    game.WaitForBattle();
    EXPECT_EQ(GunBattle::Gun().gunID, DSystem::instance()->GetGunID(gun));
}

TEST_F(ModesWithServer, TheEncyclopediasPicturesComeAheadOnceItHasBeenShownElseWhenItOpens) {
    // The entry is the reverse of wasShown: 1 for a first time that is still to come, 0 when it is
    // over.
    for (const bool wasShown : {false, true}) {
        RealGame& game = Start({"ZombieEquipment_New"},
                               engine::Format(R"({{"first_time_zombie_category": {0}}})", int{!wasShown}));
        game.Run(3);
        // Three seconds on the map bring the pictures just for somebody who has seen the
        // encyclopedia. The other has them after opening it, which the loop below checks in both
        // rounds.
        EXPECT_EQ(Has("ZombieEquipment_New"), wasShown);
        game.Play("tap ZombieCategoryIcon\nwait 3 seconds");
        for (const auto& cell : engine::FindAll<ZombieCategoryCell>())
            EXPECT_TRUE(cell->HasPicture()) << cell->zbRecord->name;
    }
}

}  // namespace
}  // namespace Orvale::test
