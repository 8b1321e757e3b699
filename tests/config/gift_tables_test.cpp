/*
 * Checks tables for levels, gifts, spins, boosters and the map, and a controller that builds its
 * screen from a prefab. Each table test loads short texts and asks for rows at, between and past
 * the written ones, since tables differ in whether they throw, give null or reuse a row. They also
 * differ in how strictly they read names, so the accepted spellings are pinned per table. The
 * controller test runs in order: a failed Init, a good one, then Show and Hide.
 */
#include <gmock/gmock.h>

#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "config/tables/cards/config_spin.h"
#include "config/tables/cards/config_timing_gift.h"
#include "config/tables/gear/config_supply_box.h"
#include "config/tables/progress/config_level_up.h"
#include "config/tables/progress/config_rank_icon.h"
#include "config/tables/rewards/config_resource_convert_to_gold.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "config/tables/screens/config_tutorial.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "unused/config/tables/progress/config_medal.h"
#include "unused/config/tables/rewards/config_mystery_reward.h"
#include "unused/meta/spinner/timing_gift_controller.h"

namespace {

using engine::Error, engine::Format;

// Writes levels 1 to count, each paying level * 100 in the third cell. A loop row, if given, goes
// ahead of them.
std::string Levels(int count, std::string_view loop) {
    std::string text = "header\n" + std::string(loop);
    for (int level = 1; level <= count; ++level)
        text += Format("{0}\t1\t{1}\t3\t20\tIcon\t2\n", level, level * 100);
    return text;
}

TEST(LevelUp, LevelsBeyondTheTablePayMoreAndMoreCash) {
    Orvale::ConfigLevelUp table;
    // Row 0 holds the cash added per level past the end and does not count as a level, so the
    // maximum stays 50.
    table.LoadFromString(Levels(50, "0\t0\t200\t9\t9\tLoop\t9\n"));
    EXPECT_EQ(table.maxLevelConfig, 50);
    EXPECT_EQ(table.GetConfigByLevel(7)->gameMoney, 700);
    const auto* beyond = table.GetConfigByLevel(53);
    // Level 53 pays the 5000 of level 50 plus 3 * 200. Other fields are copied from level 50 and
    // not from the loop row, hence payMoney 3 and not 9.
    EXPECT_EQ(beyond->gameMoney, 5600);
    EXPECT_EQ(beyond->level, 53);
    EXPECT_EQ(beyond->payMoney, 3);
    EXPECT_EQ(beyond->boostNum, 2);
    EXPECT_EQ(table.GetConfigByLevel(53), beyond);

    // The sum must stop at the largest int instead of wrapping. Level 53 was derived as 5600 a
    // moment ago, so loading must also drop the rows kept from the former table.
    table.LoadFromString(Levels(50, "0\t0\t2147483647\t9\t9\tLoop\t9\n"));
    for (const int level : {51, 52, 53, 200}) EXPECT_EQ(table.GetConfigByLevel(level)->gameMoney, 2147483647);
    // Without a loop row the last level's cash is repeated; a gap between levels is refused.
    table.LoadFromString(Levels(50, ""));
    EXPECT_EQ(table.GetConfigByLevel(60)->gameMoney, 5000);
    EXPECT_THROW(table.LoadFromString("header\n1\t1\t1\t1\t1\tIcon\t1\n3\t1\t1\t1\t1\tIcon\t1\n"), Error);
}

TEST(GiftTables, BadgesLackWhatTheirCellsLeaveOut) {
    Orvale::ConfigRankIcon table;
    table.LoadFromString("header\n1\tBack\t\tStar\t\t\t\t\t\t\n2\t\t\t\t\t\t\t\t3\t0.5\n");
    EXPECT_EQ(table.GetConfigByLevel(1)->back1, "Back");
    // An empty icon5 cell reads as "E". Level 9 is past the end and uses the last row.
    EXPECT_EQ(table.GetConfigByLevel(1)->icon5, "E");
    EXPECT_EQ(table.GetConfigByLevel(9)->obIndexNeo, 3);
}

TEST(GiftTables, ReadTheirKinds) {
    // Names match in either letter case and a number is taken as the enum's value. Unknown or
    // empty names become Gold1 and do not throw.
    const std::pair<const char*, Orvale::SpinnerRewardType> cases[] = {
        {"goldjackpot", Orvale::SpinnerRewardType::GoldJackpot},
        {"Cash1", Orvale::SpinnerRewardType::Cash1},
        {"12", Orvale::SpinnerRewardType::LootBox},
        {"Diamonds", Orvale::SpinnerRewardType::Gold1},
        {"", Orvale::SpinnerRewardType::Gold1}};
    for (const auto& [name, kind] : cases) {
        Orvale::ConfigAFKRewards table;
        table.LoadFromString(Format("header\n1\t{0}\t1\t1\t1\n", name));
        EXPECT_EQ(table.GetConfigByID(1)->RewardType, kind) << name;
    }
    // Medal buffs, in contrast, need the exact spelling: "health" becomes NONE.
    Orvale::MedalRecord medal{.buffSTR = "health"};
    medal.ParseData();
    EXPECT_EQ(medal.buff, Orvale::MedalBuff::NONE);
    medal.buffSTR = "HEALTH";
    medal.ParseData();
    EXPECT_EQ(medal.buff, Orvale::MedalBuff::HEALTH);
}

TEST(GiftTables, SpinsNameTheMissionThatOpensThem) {
    // The cell holds key:value pairs parted by bars, and the key must be written exactly
    // "mission". A missing value gives 0, the last mission pair wins, and a third field is
    // ignored, so "mission:1|mission:2:3" gives 2. A value that is no number throws.
    const std::pair<const char*, int> cases[] = {{"mission:25|color:red", 25},
                                                 {"", 0},
                                                 {"Mission:25", 0},
                                                 {"mission", 0},
                                                 {"mission:1|mission:2:3", 2}};
    for (const auto& [extend, mission] : cases) {
        Orvale::ConfigSpinRecord spin{.extend = extend};
        spin.ParseData();
        EXPECT_EQ(spin.unlockmission, mission) << extend;
    }
    EXPECT_THROW(Orvale::ConfigSpinRecord{.extend = "mission:soon"}.ParseData(), Error);
}

TEST(GiftTables, BoostersStayOnTheirLastLevel) {
    Orvale::ConfigSupplyBox table;
    // There is no level cell: a booster's level is the position of its row among those of the same
    // type, counted from 1, and rows of other types may stand between.
    table.LoadFromString(
        "header\nDamage\t0.1\t1\t1\t1\t1\nCash\t0.5\t1\t1\t1\t1\nDamage\t0.2\t1\t1\t1\t1\nDamage\t0."
        "3\t1\t1\t1\t1\n");
    const std::pair<int, float> levels[] = {{1, 0.1f}, {2, 0.2f}, {3, 0.3f}, {5, 0.3f}};
    for (const auto& [level, value] : levels)
        EXPECT_EQ(table.GetConfigByBoosterType(Orvale::BoosterType::Damage, level)->Value, value);
    // Level 0 and a type without rows throw, whereas a level past the end reuses the last row.
    // Type names are case-sensitive here.
    EXPECT_THROW(table.GetConfigByBoosterType(Orvale::BoosterType::Damage, 0), Error);
    EXPECT_THROW(table.GetConfigByBoosterType(Orvale::BoosterType::Ammo, 1), Error);
    EXPECT_THROW(table.LoadFromString("header\ndamage spray\t0.1\t1\t1\t1\t1\n"), Error);
    EXPECT_THROW(table.LoadFromString("header\ndamage\t0.1\t1\t1\t1\t1\n"), Error);
}

TEST(GiftTables, ThingsHaveAValueInGold) {
    Orvale::ConfigResourceConvertToGold table;
    table.LoadFromString("header\n1\tCASH\tMoney\t1000\t1\n2\tCARD\tFire\t1\t5\n3\tCARD\tIce\t1\t7\n");
    // For CASH the name is not compared, so "Fire" still finds the Money row. For CARD it has to
    // match.
    EXPECT_EQ(table.GetResourceDetail("CASH", "Fire")->id, 1);
    EXPECT_EQ(table.GetResourceDetail("CARD", "Ice")->id, 3);
    EXPECT_EQ(table.GetResourceDetail("CARD", "Wind"), nullptr);
    EXPECT_EQ(table.GetResourceDetail("GOLD", ""), nullptr);
}

TEST(GiftTables, MysteryRewardsAreGroupedBySpin) {
    Orvale::ConfigMysteryReward table;
    const std::string rest = "\t1\t\t\t\t\t9\t\t\t\t1\t1\tRare\t\n";
    // The first cell joins two numbers: 1203 is spin 12 with id 3, and 501 is spin 5 with id 1.
    // GetConfigById takes the joined number, though the row's own id is the short one.
    table.LoadFromString("header\n1203" + rest + "1204" + rest + "501" + rest);
    EXPECT_EQ(table.GetRecordsBySpinId(12)->size(), 2u);
    EXPECT_EQ(table.GetRecordsBySpinId(12)->front()->id, 3);
    EXPECT_EQ(table.GetConfigById(1203)->id, 3);
    EXPECT_EQ(table.GetConfigById(1203)->GetNumber(), 1);
    EXPECT_EQ(table.GetRecordsBySpinId(13), nullptr);
}

TEST(GiftTables, TheLastFreeSpinTimeStays) {
    Orvale::ConfigTimingGiftFreeTime table;
    EXPECT_THROW(table.GetTimeToSpin(0), Error);
    table.LoadFromString("header\n1\t60\n2\t120\n3\t300\n");
    // The count starts at 0, so 1 is the second row, and counts past the end keep the last time.
    // An empty table has no last time and throws.
    EXPECT_EQ(table.GetTimeToSpin(1), 120);
    EXPECT_EQ(table.GetTimeToSpin(10), 300);
}

TEST(MapTables, FeaturesOpenWithMissions) {
    Orvale::ConfigIconOnMapUI table;
    table.LoadFromString("header\n7\tQuest\tE\tQuests\t4\n8\tQuest\tE\tQuests\t9\n9\tMail\tM\tMail\t2\n");
    EXPECT_EQ(table.GetName(), "ConfigPointOnMap");
    // Two rows name Quest, with missions 4 and 9, and the answer is 4. A feature without a row
    // gives -1.
    EXPECT_EQ(table.GetMissionUnlockByFunctionName("Quest"), 4);
    EXPECT_EQ(table.GetMissionUnlockByFunctionName("RaidBoss"), -1);
    EXPECT_EQ(table.GetRandomIDEasy(), 7);
    EXPECT_EQ(table.GetRandomIDHard(), 0);
}

TEST(MapTables, TutorialsKnowTheirEnds) {
    // Writes 12 steps that differ just in their number and in one text cell, which is filled for
    // step 3 alone.
    const auto steps = [](const char* third) {
        std::string text = "header\n";
        for (int step = 1; step <= 12; ++step)
            text += Format("{0}\t9\t0\t0\t0\t0\t0\t0\t0\t0\t0\t\t\t\t0\t0\t0\t0\t0\t0\t\t\t{1}\t0\n", step,
                           step == 3 ? third : "");
        return text;
    };
    Orvale::ConfigTutorial table;
    table.LoadFromString(steps(""));
    // The end is one past the last step, 12 + 1. Phase one shares it until a step's text contains
    // EndPhaseONE, and then ends at that step, 3.
    EXPECT_EQ(table.GetEndTuto(), 13);
    EXPECT_EQ(table.GetEndTutoPhaseONE(), 13);
    table.LoadFromString(steps("then EndPhaseONE"));
    EXPECT_EQ(table.GetEndTutoPhaseONE(), 3);
}

TEST(TimingGiftController, MakesItsScreenFromTheTemplate) {
    engine::test::Game game;
    const auto controller = game.Add<Orvale::TimingGiftController>();
    controller->PrefabPath = "Prefab/Test/";
    controller->PrefabName = "Missing";
    // A prefab that can't be found makes Init throw and leaves guiObject unset, so Init can be
    // called again once the name is right.
    EXPECT_THROW(controller->Init(), Error);
    EXPECT_FALSE(controller->guiObject);

    controller->PrefabName = "LuckySpinner";
    std::vector<bool> shown;
    // Init builds the screen hidden and does not raise this event: just Show and Hide are
    // recorded, as true and then false.
    controller->OnShowUI.Add([&](bool isShown) { shown.push_back(isShown); });
    EXPECT_EQ(controller->Init(), controller->guiObject);
    EXPECT_FALSE(controller->luckySpinner->Object().IsActive());
    controller->Show({});
    EXPECT_TRUE(controller->luckySpinner->Object().IsActive());
    controller->Hide({});
    EXPECT_THAT(shown, testing::ElementsAre(true, false));
}

}  // namespace
