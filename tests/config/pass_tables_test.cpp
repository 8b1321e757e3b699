#include <gmock/gmock.h>

#include "config/tables/liveops/config_battle_pass_intro.h"
#include "config/tables/liveops/config_pass_rule.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "engine/core/error.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "liveops/passes/pass_system.h"
#include "table_rows.h"

namespace {

using namespace Orvale;
using test::TableText;
using testing::ElementsAre, testing::IsEmpty;

TEST(PassTables, IntrosNameTheirMissions) {
    ConfigBattlePassIntro table;
    table.LoadFromString("header\n3\tBATTLEPASS_DAILY\t7\t5|10|20\t true \n");
    const auto* intro = table.GetConfigByEventID(EventID::BATTLEPASS_DAILY);
    EXPECT_THAT(intro->PacingMission, ElementsAre(5, 10, 20));
    EXPECT_TRUE(intro->ResetBannerNewSession);
    EXPECT_EQ(table.GetConfigByEventID(EventID::BATTLEPASS_RAIDBOSS), nullptr);
    for (const char* cells : {"battlepass_daily\t7\t5\tTrue", "BATTLEPASS_DAILY\t7\t5||20\tTrue",
                              "BATTLEPASS_DAILY\t7\t5\t1", "BATTLEPASS_DAILY\t7\t\tTrue"})
        EXPECT_THROW(table.LoadFromString(engine::Format("header\n3\t{0}\n", cells)), engine::Error) << cells;
}

TEST(PassTables, TiersFollowThePlayer) {
    engine::test::Game game;
    ConfigRaidPass table;
    table.LoadFromString(TableText<ConfigRaidPassRecord>(
        "ID level Reward2 triggerOffer",
        {"10 0 Skin false", "11 1 Gold false", "14 2 Skin true", "13 3 skin false", "12 9 Skin false"}));
    const struct {
        EventID event;
        int raidTier, next;  // 0: none
    } cases[] = {{EventID::BATTLEPASS_RAIDBOSS, 1, 2}, {EventID::BATTLEPASS_RAIDBOSS, -1, 1},
                 {EventID::BATTLEPASS_RAIDBOSS, 3, 9}, {EventID::BATTLEPASS_RAIDBOSS, 9, 0},
                 {EventID::BATTLEPASS_DAILY, 9, 3},    {EventID::BATTLEPASS_EXTREME, 1, 0}};
    PassSystem::instance()->DailyPassData().passTier = 2;
    for (const auto& [event, raidTier, next] : cases) {
        PassSystem::instance()->RaidPassData().passTier = raidTier;
        const auto* tier = table.GetConfigNextTier(event);
        EXPECT_EQ(tier ? tier->level : 0, next) << engine::ToText(event) << " " << raidTier;
    }
    EXPECT_EQ(table.GetTotalConfigsUpToTier(2).size(), 3u);
    EXPECT_EQ(table.GetConfigByTier(3)->ID, 13);
    EXPECT_EQ(table.GetConfigHighestTier()->ID, 14);

    const std::pair<int, int> skins[] = {{10, 0}, {14, 1}, {12, 2}, {13, -1}, {99, -1}};
    for (const auto& [id, order] : skins) EXPECT_EQ(table.GetPremiumPassSkinOrder(id), order) << id;
}

TEST(PassTables, TextsAreSplitIntoLines) {
    ConfigPassRule rules;
    rules.LoadFromString("header\n1\tWin;;Collect\t2\n2\tOther\t2\n");
    EXPECT_THAT(rules.GetRuleByEventId(EventID::BATTLEPASS_DAILY), ElementsAre("Win", "", "Collect"));
    EXPECT_THAT(rules.GetRuleByEventId(EventID::BATTLEPASS_RAIDBOSS), IsEmpty());

    ConfigPassBenefits benefits;
    benefits.LoadFromString("header\n1\ta\tGold\t5\t2\tnone\n2\ta;b\tGold;Cash\t5;6\t2\tpremium_plus\n");
    const auto event = EventID::BATTLEPASS_DAILY;
    const auto plus = PassPremiumType::Premium_Plus;
    EXPECT_THAT(benefits.GetBenefitsByEventId_PassType(event, plus), ElementsAre("a", "b"));
    EXPECT_THAT(benefits.GetRewardByEventId_PassType(event, plus), ElementsAre("Gold", "Cash"));
    EXPECT_THAT(benefits.GetRewardValueByEventId_PassType(event, plus), ElementsAre("5", "6"));
    EXPECT_THAT(benefits.GetRewardByEventId_PassType(event, PassPremiumType::Premium), IsEmpty());
    EXPECT_THROW(benefits.LoadFromString("header\n1\ta\tGold\t5\t2\tgolden\n"), engine::Error);
}

TEST(PassTables, UnknownQuestsGiveUsualExperience) {
    ConfigQuestPassEXP table;
    table.LoadFromString("header\n1\tKill\t60\n2\tWin\t120\n3\tPlay\t120\n4\tTotal\t900\n");
    EXPECT_EQ(table.GetRecordByQuestId("Play")->id, 3);
    EXPECT_EQ(table.GetRecordByQuestId("Dance")->id, 2);
    EXPECT_EQ(table.GetRecordByQuestEXP(900)->id, 4);
    EXPECT_EQ(table.GetRecordByQuestEXP(7)->id, 1);
    EXPECT_EQ(table.GetTotalQuestEXP(), table.GetLastRecord());
}

TEST(PassTables, SeasonsHavePremiumSkins) {
    ConfigQuestPassGunSkin table;
    table.LoadFromString("header\n1\t1\t5\t1\tA\n2\t1\t9\t2\tB\n3\t2\t5\t2\tC\n4\t1\t9\t2\tD\n");
    EXPECT_THAT(table.GetAllSkins(1), ElementsAre("B", "D"));
    EXPECT_THAT(table.GetAllSkins(), ElementsAre("A", "B", "C", "D"));
    EXPECT_EQ(table.GetConfig(1, 9, 2)->id, 2);
    EXPECT_EQ(table.GetConfig(2, 9, 2), nullptr);
    EXPECT_EQ(table.GetMaxSeasonBeforeLoop(), 2);
}

TEST(PassTables, TheTowerHasMilestones) {
    ConfigTowerPass table;
    table.LoadFromString(
        "header\n2\tCash\t5\tRifle_1\t1\tgold\t1\n6\tSaw_2\t1\tSaw_2\t1\t\t0\n10\tGold\t1\t\t0\t\t0\n");
    EXPECT_EQ(table.GetNextMilestone(5)->ID, 10);
    EXPECT_EQ(table.GetNextMilestone(10), nullptr);
    EXPECT_EQ(table.GetConfigHighestLevel()->ID, 10);
    EXPECT_EQ(table.GetConfigs(2, 6).size(), 2u);
    EXPECT_THAT(table.GetAllSkins(1, 6), ElementsAre("Rifle_1", "Saw_2", "Saw_2"));
    EXPECT_THAT(table.GetAllSkins(7, 10), IsEmpty());
}

}  // namespace
