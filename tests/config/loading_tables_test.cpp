#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/loading/config_after_loading.h"
#include "config/tables/loading/config_before_loading.h"
#include "config/tables/loading/config_download.h"
#include "config/tables/loading/config_load_scene.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "engine/core/error.h"
#include "engine/scene/asset.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "unused/config/tables/loading/config_loading_tip.h"

namespace {

using engine::Vec3;
using Orvale::DSystem, Orvale::MissionType;
using testing::ElementsAre;

TEST(LoadingTables, CellsHoldVectorsAndPoints) {
    const std::pair<const char*, Vec3> vectors[] = {
        {"1.5|2|-3", {1.5f, 2, -3}}, {"1|2", {}}, {"1|2|3|4", {}}, {"", {}}};
    for (const auto& [cell, vector] : vectors)
        EXPECT_EQ(Orvale::ConfigBeforeLoadingRecord{.Position = cell}.VecPosition(), vector) << cell;
    EXPECT_THROW(Orvale::ConfigBeforeLoadingRecord{.Scale = "1,5|2|3"}.VecScale(), engine::Error);

    const struct {
        const char* cell;
        int side;
        const char* bone;
        int text;
    } points[] = {{"1|Head|2045", 1, "Head", 2045}, {"left|Head|text", 0, "Head", 0}, {"1|Head", 0, "", 0}};
    for (const auto& [cell, side, bone, text] : points) {
        const Orvale::ConfigBeforeLoadingRecord record{.WeakPoint2 = cell};
        EXPECT_TRUE(record.IndexAvaliable(3));
        EXPECT_EQ(record.GetLeftOrRightByIndex(3), side) << cell;
        EXPECT_EQ(record.GetZombieBoneNameByIndex(3), bone) << cell;
        EXPECT_EQ(record.GetWeakPoint2KeyResourceString(), text) << cell;
        for (const int other : {-1, 0, 2, 6}) EXPECT_FALSE(record.IndexAvaliable(other)) << other;
        EXPECT_EQ(record.GetKeyResourceStringByIndex(6), 0);
    }
}

TEST(LoadingTables, AnOfferWithoutAdsTakesThePlaceOfSomeItems) {
    engine::test::Game game;
    const auto system = game.Add<DSystem>();
    const auto ads = game.Add<Orvale::AdVideoManager>();
    ads->interstitialAdController = game.Add<Orvale::InterstitialAdController>();
    ads->interstitialAdController->config =
        engine::Assets::Load<Orvale::InterstitialAdRemoteConfig>("Utils/InterstitialAds");
    Orvale::ConfigAfterLoading table;
    const struct {
        int battle, panel, shown;
        MissionType mission = MissionType::Normal;
        int purchases = 0;
    } cases[] = {{8, 4, 14},
                 {3, 3, 14},
                 {13, 5, 14},
                 {9, 4, 4},
                 {8, 6, 6},
                 {8, 2, 2},
                 {8, 4, 4, MissionType::Extreme},
                 {8, 4, 4, MissionType::Normal, 1}};
    for (const auto& [battle, panel, shown, mission, purchases] : cases) {
        system->SetMissiontype(mission);
        system->userData->purchasedCount = purchases;
        Orvale::ConfigAfterLoadingRecord row{battle, panel, 20001, "Icon"};
        const auto* record = table.CheckOverrideConfigInterstitialAd(&row);
        EXPECT_EQ(record->LoadOutBattleType, shown) << battle << " " << panel;
        EXPECT_EQ(record->BattleInfoID, battle);
        EXPECT_EQ(record->KeyResourceString, shown == panel ? 20001 : 0);
        EXPECT_EQ(row.LoadOutBattleType, panel);
    }
    system->userData->purchasedCount = 0;
    ads->Object().Destroy();
    game.Frame();
    Orvale::ConfigAfterLoadingRecord row{8, 4};
    EXPECT_EQ(table.CheckOverrideConfigInterstitialAd(&row), &row);
    EXPECT_EQ(table.CheckOverrideConfigInterstitialAd(nullptr), nullptr);
}

TEST(LoadingTables, ABattleBelongsToTheFirstDownloadThatHoldsIt) {
    Orvale::ConfigDownload table;
    table.LoadFromString("BattleIDStart\tBattleIDEnd\n1\t10\n5\t20\n");
    EXPECT_EQ(table.GetConfigDownloadByID(10)->BattleIDStart, 1);
    EXPECT_EQ(table.GetConfigDownloadByID(11)->BattleIDStart, 5);
    EXPECT_EQ(table.GetConfigDownloadByID(21), nullptr);
}

TEST(LoadingTables, BundlesAreFoundWithAndWithoutExtension) {
    Orvale::ConfigStreamingAssetsBundles table;
    const std::string header = "Name\tstrHighPriority\tstrPersistentDataPath\n";
    table.LoadFromString(header + "Toys.qzobj\t true \tFalse\n");
    const auto* toys = table.GetConfigById("Toys");
    ASSERT_TRUE(toys);
    EXPECT_EQ(table.GetConfigById("Toys.qzobj"), toys);
    EXPECT_TRUE(toys->HighPriority);
    EXPECT_FALSE(toys->PersistentDataPath);
    EXPECT_EQ(table.GetConfigById("toys"), nullptr);
    for (const char* flag : {"", "1", "yes"})
        EXPECT_THROW(table.LoadFromString(header + "Toys.qzobj\tTrue\t" + flag + "\n"), engine::Error);
}

TEST(LoadingTables, ScenesAreNamedTwice) {
    engine::test::Game game;
    game.ExpectError(":4: Assert fail Bridge");
    game.ExpectError("Cannot Parse scene hospital");
    Orvale::ConfigLoadScene table;
    table.LoadFromString(
        "header\n36\tJungle1\tStreet\t\n44\t44\tHouse\t\n4\tBridge\tPrison\t\n2\thospital\tA\t\n");
    EXPECT_EQ(table.GetConfigBySceneID(Orvale::SceneID::Prison)->SceneName, "Prison");
    EXPECT_EQ(table.GetConfigBySceneID(Orvale::SceneID::Bridge), nullptr);
}

// 21 tips with the ids 1 to 21. The weights of all but these are 0.
std::string Tips(std::map<int, int> weights) {
    std::string text = "ID\tPercent\tGunId\n";
    for (int id = 1; id <= 21; ++id) text += engine::Format("{0}\t{1}\t0\n", id, weights[id]);
    return text;
}

TEST(LoadingTips, ComeOnceEachAndThenByWeight) {
    engine::test::Game game;
    game.Add<DSystem>()->SetMissiontype(MissionType::Trial);
    Orvale::ConfigLoadingTip table;
    table.LoadFromString(Tips({{4, 30}, {15, 10}, {19, 30}, {21, 20}, {7, 10}}));  // 19 and 21 are skipped
    EXPECT_EQ(table.sumPercent, 100);
    EXPECT_EQ(table.GetRecord()->ID, 4);
    EXPECT_EQ(table.GetRecord()->ID, 7);
    std::map<int, int> seen;
    for (int i = 0; i < 1000; ++i)
        if (const auto* tip = table.GetRecord()) ++seen[tip->ID];
    EXPECT_NEAR(seen[4] + seen[1], 310, 60);
    EXPECT_NEAR(seen[7], 100, 40);
    EXPECT_EQ(seen.count(19) + seen.count(21), 0u);
    EXPECT_THROW(table.LoadFromString("ID\tPercent\tGunId\n1\t1\t0\n"), engine::Error);
}

TEST(LoadingTips, TellOfABossThreeMissionsAhead) {
    engine::test::Game game;
    const auto system = game.Add<DSystem>();
    std::string battles = "header\n";
    for (int id = 1; id <= 20; ++id)
        battles +=
            engine::Format("{0}\t1\t0\t3\t1\t0\t0\t\t0\t{1}\t0\t1\t\t\t1\t0\t0\t0\n", id, id % 10 ? 0 : 7);
    Orvale::ConfigManager& configs = *Orvale::ConfigManager::instance();
    configs._configBattle.NewTable().LoadFromString(battles);
    configs.ConfigLoopMission.NewTable().LeaveEmpty();
    Orvale::ConfigLoadingTip table;
    table.LoadFromString(Tips({{4, 100}}));
    const std::pair<int, int> cases[] = {{7, 17}, {6, 4}, {17, 0}};
    for (const auto& [mission, tip] : cases) {
        system->curBattleIDSelect = mission;
        system->userData->DicMission()[0] = Orvale::MisssionInfo(mission);
        const auto* record = table.GetRecord();
        if (tip)
            EXPECT_EQ(record->ID, tip) << mission;
        else
            EXPECT_NE(record->ID, 17) << "the last battles look no further";
    }
    system->SetMissiontype(MissionType::AR);
    EXPECT_EQ(table.GetRecord()->ID, 16);
    system->SetMissiontype(MissionType::TrialSkin);
    EXPECT_EQ(table.GetRecord()->ID, 19);
}

}  // namespace
