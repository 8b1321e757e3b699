/*
 * Loads short texts into the quest and achievement tables and checks what their lookups return.
 * Most tests build a table of their own, fill it through LoadFromString, whose text starts with a
 * header line, and then ask it by id, position, type or chance. TableText writes such a text from
 * just the columns that matter to a test. The last test reads the game's own daily quests through
 * ConfigManager instead.
 */
#include <gmock/gmock.h>

#include <set>

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "config/tables/progress/config_google_achievement.h"
#include "config/tables/progress/config_quest.h"
#include "config/tables/progress/config_quest_new.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "table_rows.h"
#include "unused/config/tables/progress/config_achievement_v2.h"
#include "unused/game/records/achievement_v2_item_data.h"

namespace {

using namespace Orvale;
using test::TableText;
using testing::ElementsAre;

TEST(QuestTables, RatesAddUp) {
    ConfigDailyQuest table;
    const auto rates = [&] {
        std::vector<int> rates;
        for (const auto* quest : table) rates.push_back(quest->rate);
        return rates;
    };
    // Loading turns each rate into a running sum: 30, 30 + 0, 30 + 50, 80 + 20. The second load
    // must start again from nothing, or there would be eight rows and sums above 100.
    for (int load = 0; load < 2; ++load)
        table.LoadFromString(TableText<DailyQuestRecord>(
            "index questType counter rate", {"9 4 10 30", "8 5 10 0", "7 4 20 50", "6 4 20 20"}));
    EXPECT_THAT(rates(), ElementsAre(30, 30, 80, 100));
    EXPECT_EQ(table.CountAvailableQuest(), 4);
    // Positions count from 0, so 1 is the second row, whose index is 8.
    EXPECT_EQ(table.GetQuest(1)->index, 8);
    EXPECT_EQ(table.GetQuestByTypeAndCounter(4, 20)->index, 7);
    EXPECT_EQ(table.GetQuestByTypeAndCounter(5, 20), nullptr);

    // The sum is kept in 16 bits: 32767 + 1 wraps to -32768. Only one of these three sums is above
    // zero, and the count is 1; above, all four were, even that of quest 8, which adds nothing.
    table.LoadFromString(TableText<DailyQuestRecord>("index rate", {"1 0", "2 32767", "3 1"}));
    EXPECT_THAT(rates(), ElementsAre(0, 32767, -32768));
    EXPECT_EQ(table.CountAvailableQuest(), 1);
}

TEST(QuestTables, MissionsBeyondTheTablePayMore) {
    const auto load = [](ConfigQuestMission& table, const char* loop) {
        std::string text = "header\n" + std::string(loop);
        for (int mission = 1; mission <= 10; ++mission) text += std::to_string(mission) + "\t3\t900\n";
        table.LoadFromString(text);
    };
    // The row of mission 0 holds what each mission after the tenth adds. Mission 13 is three
    // beyond, so it has 3 + 3 * 1 skulls and pays 900 + 3 * 100. Skulls stop at 255 and rewards at
    // 2147483647. A reward that wrapped in 32 bits would be 898 for mission 12, negative for 13
    // and 896 for 14, so a check of the sign alone would not do. Without that row the tenth
    // mission's values stay.
    const struct {
        const char* loop;
        int mission, skulls, reward;
    } cases[] = {{"0\t1\t100\n", 10, 3, 900},
                 {"0\t1\t100\n", 13, 6, 1200},
                 {"0\t100\t100\n", 13, 255, 1200},
                 {"0\t0\t2147483647\n", 12, 3, 2147483647},
                 {"0\t0\t2147483647\n", 13, 3, 2147483647},
                 {"0\t0\t2147483647\n", 14, 3, 2147483647},
                 {"", 13, 3, 900}};
    for (const auto& [loop, mission, skulls, reward] : cases) {
        ConfigQuestMission table;
        load(table, loop);
        const auto* record = table.GetMissionRecord(mission);
        EXPECT_EQ(record->missionId, mission);
        EXPECT_EQ(record->numberOfSkull, skulls) << loop << mission;
        EXPECT_EQ(record->totalReward, reward) << loop << mission;
        // Asking again gives the same record, not a second one made for the same mission.
        EXPECT_EQ(table.GetMissionRecord(mission), record);
    }
    // Mission 2 is left out, and a gap in the numbers makes the load throw.
    EXPECT_THROW(ConfigQuestMission().LoadFromString("header\n1\t1\t1\n3\t1\t1\n"), engine::Error);
}

TEST(QuestTables, EmptyCellsOfMainQuestsMeanSomething) {
    ConfigQuest table;
    // The -1 and 1 expected below stand in no cell of this row, so they come from empty ones: each
    // field has its own default, which need not be 0.
    table.LoadFromString("header\n4\t\t12\t50\t\t\t\t\t\t\t\t\t\t0\n");
    const QuestRecord& quest = *table.GetQuest(4);
    EXPECT_EQ(quest.counter(), 50);
    EXPECT_EQ(quest.idObject, -1);
    EXPECT_EQ(quest.conditionObjId, -1);
    EXPECT_EQ(quest.maxObjCounter, -1);
    EXPECT_EQ(quest.skull, 1);
    EXPECT_EQ(quest.loop, 0);
}

TEST(QuestTables, AchievementsAreNamedExactly) {
    engine::test::Game game;
    game.ExpectError("Config error! Cannot parse zombieHunter");
    game.ExpectError("Config error! Cannot parse ");
    ConfigGoogleAchievement table;
    // The lower-case z keeps zombieHunter from matching, and the empty cell after it is the second
    // error. The row is kept all the same and is found under FirstSpin, the value that a failed
    // parse leaves.
    table.LoadFromString("header\na\tExplorer\tIncreasement\t5\nb\tzombieHunter\t\t1\n");
    EXPECT_EQ(table.GetConfigByAchievementType(AchievementName::Explorer)->AchievementType,
              AchievementType::Increasement);
    EXPECT_EQ(table.GetConfigByAchievementType(AchievementName::FirstSpin)->ID, "b");
    EXPECT_EQ(table.GetConfigByAchievementType(AchievementName::ZombieHunter), nullptr);
}

TEST(QuestTables, RandomQuestsAreDifferent) {
    engine::test::Game game;
    ConfigQuestNew table;
    table.LoadFromString(TableText<NewQuestRecord>("id rate", {"1 75", "2 25", "3 0", "4 0"}));
    int first = 0;
    for (int i = 0; i < 1000; ++i) first += table.GetRandomQuest(1).front()->id == 1;
    EXPECT_NEAR(first, 750, 60);
    // Asking for 3 draws by weight and ends with the two quests that have one. Asking for 4, as
    // many as there are rows, returns the whole table in its order, even the quests of rate 0.
    const auto two = table.GetRandomQuest(3);
    EXPECT_EQ(two.size(), 2u);  // the others have no weight
    EXPECT_NE(two.front(), two.back());
    EXPECT_EQ(table.GetRandomQuest(4), table.records);
}

TEST(QuestTables, FamiliesOfAchievementsShowTheStepThatThePlayerIsAt) {
    ConfigAchievementV2 table;
    table.LoadFromString(TableText<AchievementV2Record>(
        "achievementId nameId nameIndex objectiveType",
        {"1 50 1 9", "2 50 2 9", "3 50 3 9", "4 60 0 9", "5 70 1 12", "6 70 2 12"}));
    EXPECT_EQ(table.GetNextAchievement(*table.GetAchievement(2))->achievementId, 3);
    EXPECT_EQ(table.GetNextAchievement(*table.GetAchievement(3)), nullptr);
    EXPECT_EQ(table.GetStartAchievement(70)->achievementId, 5);

    std::vector<int> shown;
    const auto show = [&](const AchievementV2Record& row) { shown.push_back(row.achievementId); };
    table.DoActionOnStartAchievements(show);
    EXPECT_THAT(shown, ElementsAre(1, 4, 5));

    // With the second number at 0, 1 or 2, family 50 shows its step 1, 2 or 3. At 3 it has no step
    // left and drops out, unless the third number is above 0, as with 99, which brings back the
    // last step. Family 60 has no progress and so shows its start. The total counts the four rows
    // that pass the filter, shown or not.
    const struct {
        AchievementV2ItemData progress;  // of family 50
        std::vector<int> shown;
    } cases[] = {{{3, 0, 0}, {1, 4}},
                 {{3, 1, 0}, {2, 4}},
                 {{3, 2, 0}, {3, 4}},
                 {{3, 3, 0}, {4}},
                 {{3, 3, 99}, {3, 4}}};
    for (const auto& [progress, steps] : cases) {
        shown.clear();
        int total = 0;
        table.DoActionOnFirstAchievementsOfType(
            {{50, progress}}, [](const auto& row) { return row.objectiveType == 9; }, show, total);
        EXPECT_EQ(shown, steps) << progress.claimCount;
        EXPECT_EQ(total, 4);
    }
}

// Drawing rolls 1 to 100 until it has enough different quests, and saved ones are found again by type and
// goal.
TEST(ShippedQuests, CanBeDrawnAndFoundAgain) {
    engine::test::Game game;
    // The set outlives the loop over the tables, so a pair of type and goal may not come back in
    // another table either.
    std::set<std::pair<int, int>> known;
    for (const ConfigDailyQuest* quests : ConfigManager::instance()->configDailyQuest()) {
        EXPECT_EQ(quests->records.back()->rate, 100);
        for (const DailyQuestRecord* quest : *quests)
            EXPECT_TRUE(known.emplace(quest->questType, quest->counter).second) << quest->questId;
    }
}

}  // namespace
