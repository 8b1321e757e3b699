#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_category.h"
#include "config/tables/enemies/config_zombie_preview.h"
#include "config/tables/screens/config_resource_string.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/encyclopedia/zombie_category_controller.h"
#include "table_rows.h"
#include "unused/config/tables/battles/config_step_distance.h"

namespace {

using namespace Orvale;
using engine::Error, engine::Vec3;
using test::TableText;
using testing::ElementsAre, testing::Pair;

ZombieRecord Parsed(ZombieRecord zombie) {
    zombie.ParseData();
    return zombie;
}

TEST(ZombieTables, ReadScaleAndGear) {
    EXPECT_THAT(Parsed({.strEquipmentIDs = "12;5"}).EquipmentIDs, ElementsAre(12, 5));
    EXPECT_TRUE(Parsed({}).EquipmentIDs.empty());
    for (const char* wrong : {"12;;5", "12;65536", "12;"})
        EXPECT_THROW(Parsed({.strEquipmentIDs = wrong}), Error) << wrong;

    EXPECT_EQ(Parsed({.strLocalScale = "1;2;0.5"}).scale, Vec3(1, 2, 0.5f));
    EXPECT_EQ(Parsed({.strLocalScale = "1;2"}).scale, Vec3());
}

TEST(ZombieTables, KnowWhereTheirTemplatesAre) {
    const struct {
        const char *path, *bundle, *prefab, *resources;
    } cases[] = {{"Assets/Resources/Zombies/Z1.prefab", "", "Z1", "Zombies/Z1"},
                 {"Assets/Resources/Prefab/Zombies/Z1.prefab", "", "Z1", "Prefab/Zombies/Z1"},
                 {"Assets/AssetBundles/Z1.prefab", "Z_Boss", "Z1", ""},
                 {"", "", "", ""}};
    for (const auto& [path, bundle, prefab, resources] : cases) {
        const ZombieRecord zombie = Parsed({.bundleName = bundle, .assetDatabasePath = path});
        EXPECT_EQ(zombie.prefabName, prefab) << path;
        EXPECT_EQ(zombie.resourcesPath, resources) << path;
    }
    for (const char* wrong : {"Assets/Zombies/Z1.prefab", "Assets/Resources/Z1.prefab"})
        EXPECT_THROW(Parsed({.assetDatabasePath = wrong}), Error) << wrong;
}

TEST(ZombieTables, NamePartsForTheXray) {
    const auto count = [](const char* cell) {
        int shown = 0;
        for (const auto& [part, isShown] : Parsed({.canTriggerXrayPart = cell}).canTriggerXrayPartDic)
            shown += isShown;
        return shown;
    };
    EXPECT_EQ(count(""), 0);
    EXPECT_EQ(count("FALSE"), 0);
    EXPECT_EQ(count("TRUE"), 11);
    EXPECT_EQ(count("Head;LeftLegUpper"), 2);
    EXPECT_TRUE(Parsed({.canTriggerXrayPart = "RipperBossBud_RD"})
                    .canTriggerXrayPartDic.at(ZombiePart::RipperBossBud_RD));
    EXPECT_THROW(count("Head;Neck"), Error);
}

TEST(ZombieTables, FindEnemiesByIdAndKind) {
    engine::test::Game game;
    ConfigZombie table;
    table.LoadFromString(TableText<ZombieRecord>("zombieId zombieType level",
                                                 {"1 1 1", "2 1 2", "9 9 1", "25 25 1", "41 41 1"}));
    EXPECT_EQ(table.GetZombieType(2), 1);
    EXPECT_EQ(table.GetZombieType(7), -1);
    EXPECT_EQ(table.GetConfigByZombieModel(ZombieModel::Homeless)->zombieId, 1);
    EXPECT_EQ(table.GetConfigByZombieModel(ZombieModel::Homeless, 2)->zombieId, 2);
    EXPECT_EQ(table.GetConfigByZombieModel(ZombieModel::Homeless, 3), nullptr);
    EXPECT_EQ(table.GetResourcePath(ZombieModel::Queen), "");
    const std::pair<int, bool> bosses[] = {{1, false}, {9, true}, {25, true}, {41, false}, {7, false}};
    for (const auto& [id, isBoss] : bosses) EXPECT_EQ(table.GetIsBoss(id), isBoss) << id;
}

TEST(ZombieTables, PreviewsListTheirNotes) {
    const ZombiePreviewRecord preview{.notes = "0:Spits|1:Thin skull|Loud|1:a:b",
                                      .zombieTargetPart = "Mouth|Head"};
    EXPECT_THAT(preview.ListNotes(), ElementsAre(Pair(0, "Spits"), Pair(1, "Thin skull")));
    EXPECT_THAT(preview.ListTargetPart(), ElementsAre("Mouth", "Head"));
}

TEST(ZombieTables, StepsGiveSpeeds) {
    ConfigStepDistance table;
    table.LoadFromString(TableText<StepDistance>("id distance time", {"112 3 2", "1700 1 4"}));
    EXPECT_EQ(table.GetSpeed(1, AnimMovingType::Crawl, SpeedMovingType::Fast), 1.5f);
    EXPECT_EQ(table.GetSpeed(17, AnimMovingType::Walk, SpeedMovingType::Slow), 0.25f);
}

// ---- The player's collection

TEST(ZombieCategories, UnlockWithTheirMissions) {
    engine::test::Game game;
    auto& user = *game.Add<DSystem>()->userData;
    const auto collection = game.Add<ZombieCategoryController>();
    ConfigZombieCategory table;
    table.LoadFromString(
        "header\n"
        "Homeless\t1\t3\t0\tfalse\t\t0;0;1;1\t1\n"
        "Homeless\t2\t7\t0\tfalse\t\t0;0;1;1\t1\n"
        "Nurse\t1\t3\t0\ttrue\t\t0;0;1;1\t1\n"
        "Police\t1\t90\t0\tfalse\t\t0;0;1;1\t1\n");
    const auto unlocked = [&] {
        std::vector<std::pair<ZombieModel, int>> all;
        for (const auto* enemy : table.GetListUnlockedZombie())
            all.emplace_back(enemy->ZombieModel, enemy->Level);
        return all;
    };
    EXPECT_TRUE(unlocked().empty());
    user.battleCompleted.ListVal = {1, 5, 8, 9};
    EXPECT_THAT(unlocked(), ElementsAre(Pair(ZombieModel::Homeless, 1)));
    user.EST_battleCompleted.ListVal = {3, 3};
    collection->ClaimedRewards = {{ZombieModel::Police, 1}};
    EXPECT_THAT(unlocked(), ElementsAre(Pair(ZombieModel::Homeless, 1), Pair(ZombieModel::Nurse, 1),
                                        Pair(ZombieModel::Police, 1)));
}

TEST(ZombieCategories, PlaceTheirPictures) {
    engine::test::Game game;
    const std::pair<const char*, std::array<float, 4>> cases[] = {{"1;2;3;4.5", {1, 2, 3, 4.5f}},
                                                                  {"1;2;3", {1, 2, 3, 0}},
                                                                  {"1;2;3;4;5", {1, 2, 3, 4}},
                                                                  {"1;x;3;4", {1, 0, 3, 4}}};
    for (const auto& [cell, place] : cases) {
        ConfigZombieCategoryRecord enemy{.ZombieModel = ZombieModel::Dog, .strImageRectTransform = cell};
        if (cell != cases[0].first) game.ExpectError("Assert config fail; Zombie = Dog");
        enemy.ParseData();
        EXPECT_EQ(enemy.ImageRectTransform, place) << cell;
    }
}

TEST(ZombieCategories, RateByThresholds) {
    engine::test::Game game;
    test::Fill<ResourceStringRecord>(ConfigManager::instance()->ConfigResourceString, "id Val",
                                     {"1 low", "2 middle", "3 high", "4 slow"});
    ConfigZombieCategoryStats table;
    table.LoadFromString("header\nDamage\t50\t2\nDamage\t0\t1\nSpeed\t0\t4\nDamage\t100\t3\n");
    const std::pair<float, std::optional<std::string>> cases[] = {
        {-1, {}}, {0, "low"}, {75, "middle"}, {100, "high"}, {1000, "high"}};
    for (const auto& [value, text] : cases)
        EXPECT_EQ(table.GetStatValue(ZombieCategoryStats::Damage, value), text) << value;
    EXPECT_EQ(table.GetStatValue(ZombieCategoryStats::Toughness, 5), std::nullopt);
}

}  // namespace
