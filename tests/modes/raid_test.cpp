/*
 * Plays the daily raid from its room to the result, and checks its bosses, tries, records, pass
 * and stored data. RaidGame opens the room, starts a fight and waits for its clock; the tests then
 * add damage directly or let the bot shoot, and Leave lets the clock run out. Nearly all state
 * sits in the one RaidBossManager_QZ2 and its saved data, so what a try costs or a milestone pays
 * is read from there before and after a step. Days pass by a call to the game's time service or by
 * moving the clock during a restart.
 */
#include "battle/battle_statistics.h"
#include "config/config_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/liveops/config_raidboss.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/data/files.h"
#include "engine/text/format.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/pass_premium_type.h"
#include "tests/modes/modes_game.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {
namespace {

using Payment = DayTries::Payment;

// The twenty-fifth mission is won, and the daily raid is open.
class RaidGame : public RealGame {
public:
    explicit RaidGame(std::string_view entries = "{}") : RealGame("raid", entries) { GoToMap(); }

    static RaidBossManager_QZ2& Raid() { return *RaidBossManager_QZ2::instance(); }
    static DSystem& Player() { return *DSystem::instance(); }
    // Gives the tries left as free, ticket and ad, in this order: "1 0 2" is one free try, no
    // ticket and two ads.
    static std::string Tries() {
        const DayTries tries = Raid().Tries();
        return engine::Format("{0} {1} {2}", tries.Left(Payment::Free), tries.Left(Payment::Ticket),
                              tries.Left(Payment::Ad));
    }
    void Open() { Play("tap RaidBossIcon\nwait 1 seconds"); }
    // The order matters: the season is checked once the server's time is there, and the pass is
    // bought only when a season is known, because it belongs to that season.
    void BuyPass() {
        RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
        PassSystem::instance()->CheckRaidSeason();
        RunUntil([] { return PassSystem::instance()->SeasonOf(EventID::BATTLEPASS_RAIDBOSS) != 0; },
                 "a season");
        PassSystem::instance()->BuyPass(PassPremiumType::Premium, EventID::BATTLEPASS_RAIDBOSS);
    }
    void Start(const std::string& button = "startBtn") {
        Play("tap " + button);
        WaitForBattle();
        // The battle begins before the fight does; the clock waits for the boss's entrance, so
        // damage and time are counted from here.
        RunUntil([] { return Raid().startCountDown; }, "the boss", 30);
    }
    // Measured against the milestone of the moment. That one grows when a milestone is reached, so
    // Fill(1) is worth more later in a fight than at its start.
    static void Fill(double milestones) { Raid().CountDamage(milestones * Raid().current_Damage_MileStone); }
    void Decide() {
        // With one second left the fight ends by its clock, whatever damage has been done.
        Raid().raidBoss_TimeCountDown = 1;
        RunBattle(*this);
    }
    void Leave() {
        Decide();
        LeaveResult(*this);
        Run(1);
    }
};

// One suite entry is made for each row of the boss table. The heading line is taken off, and the
// last row must end with a newline to be counted.
int CountBosses() {
    const std::string table = engine::ReadFile("assets/Config/RaidBoss/RaidbossConfig.txt").value_or("");
    return static_cast<int>(std::ranges::count(table, '\n')) - 1;
}

class RaidBosses : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Each, RaidBosses, testing::Range(0, CountBosses()));

TEST_P(RaidBosses, MilestonesMakeThemStrongerAndPayCashAndABox) {
    RaidGame game;
    const auto cash = game.Player().gameMoney();
    game.Open();
    // Each day brings the next boss of the table: the parameter 0 stays on the first day with id
    // 1, and 3 waits three days for id 4.
    for (int day = 0; day < GetParam(); ++day) game.Play("call TimeService.PassDays 1\nwait 2 seconds");
    EXPECT_EQ(game.Player().raidbossInfo->id, GetParam() + 1);
    game.Start();
    // One of the two free tries was taken by the start.
    EXPECT_EQ(game.Tries(), "1 0 2");
    const double first = game.Raid().current_Damage_MileStone;
    CheatManager::instance()->SetBotFights(true);
    game.RunUntil([] { return RaidGame::Raid().totalDamage > 0; }, "a hit", 20);
    ZombieBase& boss = *game.Raid().CurrentRaidBoss;
    // Takes all his health at once without adding to the counted damage. Further hits have to fill
    // his bar again, and he must still be alive after them.
    boss.SubTotalHP(boss.TotalHP());  // shots to the head take more than they count
    const double before = game.Raid().totalDamage;
    game.RunUntil([&] { return RaidGame::Raid().totalDamage > 3 * before; }, "hits that fill his bar", 30);
    CheatManager::instance()->SetBotFights(false);
    // Worth two and a half milestones, yet only the first is reached and the surplus does not
    // count for the second.
    game.Fill(2.5);
    EXPECT_EQ(game.Raid().bossMilestone_inBattle, 1) << "a hit fills one bar at most";
    EXPECT_GT(game.Raid().current_Damage_MileStone, first);
    EXPECT_FALSE(game.Raid().CurrentRaidBoss->isDead());
    // Reaches the second milestone, which is the one stored after the battle.
    game.Fill(1);
    // Worked out before the battle ends, while the milestones of this fight are in place. The
    // argument is false for a fight and true for a sweep.
    const int pay = engine::ToInt(game.Raid().CalculateCashReward(false));
    game.Decide();
    game.Play("wait for Continue");
    EXPECT_TRUE(game.Player().isWin);
    EXPECT_EQ(BattleStatistics::SurvivalSeconds(), 60) << "without the entrance";
    EXPECT_GT(Distance(game.Raid().CurrentRaidBoss->HeadPosition(), game.Player().player->Position()), 10)
        << "he stands whole behind the figures";
    EXPECT_EQ(game.Player().gameMoney(), cash + pay);
    // The box is owed from the moment the result shows, and only opening it takes it off the list.
    EXPECT_EQ(OwedPrizes::All().size(), 1u);
    game.Play(
        "tap Continue\nwait for go_ButtonOpenFull\nwait 1 seconds\n"
        "tap go_ButtonOpenFull\nwait for btn_Skip\ntap btn_Skip\n"
        "wait until PopUpBoxGacha.openBoxGacha_CurrentState DONE_SHOW\ntap go_ButtonOpenFull");
    EXPECT_TRUE(OwedPrizes::All().empty()) << "the box is open";
    LeaveResult(game);
    game.Run(1);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_RaidBossView>());
    EXPECT_EQ(game.Raid().GetMileStoneCurrentBoss(), 2);
    EXPECT_GT(game.Raid().highestDamage, first);
}

TEST_P(RaidBosses, BlowsDuringTheirEntranceDoNotEndIt) {
    RaidGame game;
    game.Open();
    for (int day = 0; day < GetParam(); ++day) game.Play("call TimeService.PassDays 1\nwait 2 seconds");
    game.Play("tap startBtn");
    game.WaitForBattle();
    // RunUntil asks this again and again, so everything alive is struck at each look until the
    // clock starts. The entrance must survive all these blows.
    const auto begins = [&] {
        game.Player().zombilePool->KillAllActiveZombies(game.Player().player.Get());
        return game.Raid().startCountDown;
    };
    game.RunUntil(begins, "the fight", 30);
    game.Leave();
}

// The room is opened first, because that tells which boss is the day's.
TEST(Raid, TheClockAlsoStartsForABossWhoTellsNothingOfHisEntrance) {
    RaidGame game;
    game.Open();
    ConfigManager& tables = *ConfigManager::instance();
    const int id = game.Player().raidbossInfo->bossId;
    // Copied by value, as the loop overwrites records in the same table.
    const ZombieRecord rocky = *tables.configZombie()->GetConfigByZombieModel(ZombieModel::Rocky);
    for (ConfigZombie* table : {tables.configZombie(), tables.configZombieRaidBoss()}) {
        ZombieRecord& boss = *table->GetZombieRecord(id);
        boss = rocky;
        // The copy brought Rocky's own number with it. The old one is put back, so a search for
        // the day's boss still finds this record.
        boss.zombieId = id;
    }
    game.Start();
    EXPECT_EQ(game.Player().boss()->ZOMBIE_TYPE(), ZombieModel::Rocky);
}

TEST(Raid, TriesAreFreeThenTicketsThenAdsAndMidnightBringsTheNextBoss) {
    RaidGame game(R"({"raidBossTicket": 1})");
    game.Open();
    const int boss = game.Raid().current_SaveData_RaidBoss_QZ2.current_RaidBoss_Id;
    // Each row shows what is left after its start: two free tries, then the one ticket, then two
    // ads, each with its own button. After the fifth fight nothing is left.
    for (const auto& [button, left] : {std::pair("startBtn", "1 1 2"),
                                       {"startBtn", "0 1 2"},
                                       {"startBtnByTicket", "0 0 2"},
                                       {"startBtnByAds", "0 0 1"},
                                       {"startBtnByAds", "0 0 0"}}) {
        game.Start(button);
        EXPECT_EQ(game.Tries(), left);
        game.Leave();
    }
    game.Play("wait for outOfAttemptBtn\ncall TimeService.PassDays 1\nwait for startBtn");
    // Midnight refills the free tries and the ads but not the ticket.
    EXPECT_EQ(game.Tries(), "2 0 2");
    EXPECT_NE(game.Raid().current_SaveData_RaidBoss_QZ2.current_RaidBoss_Id, boss);
}

TEST(Raid, TheDaysQuestLeadsToTheRoom) {
    RaidGame game;
    DailyQuestManager::Open_Raidboss();
    game.Run(1);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_RaidBossView>());
    game.Start();
}

TEST(Raid, ALateAdGivesOneTryAndStartsNothing) {
    RaidGame game;
    game.Open();
    // Takes away both free tries, so a free one that shows up later can only come from the ad.
    game.Raid().CheatAddLimitPerDay(-2);
    game.Raid().action_SweepComplete();
    // Clicked twice while the first ad is still to end. One try and one used ad are the result,
    // not two.
    game.Play(
        "set Ads.seconds 5\ncall RaidBoss_QZ2_View.OnClickPlayByAds\ncall "
        "RaidBoss_QZ2_View.OnClickPlayByAds");
    // He leaves the room while the ad runs, so its end finds him on the map and may not start a
    // battle there.
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
    game.Run(20);
    EXPECT_EQ(game.Player().gameCurState, GameState::GAME_STATE_MAP);
    // Starting again from the last flush proves that the try was stored and not only held in
    // memory.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    game.Raid().Init();
    EXPECT_EQ(game.Tries(), "1 0 1");
}

// Before he has seen the raid again.
TEST(Raid, AKillDuringAnAdLeavesHisRecordsAndTheTryAlsoOnTheNextDay) {
    // On the same day he has just the try from the ad. A day later the two new free ones are added
    // to it, which makes 3, and the ad is counted against the new day.
    for (const auto& [days, tries] : {std::pair(0, "1 0 1"), {1, "3 0 1"}}) {
        RaidGame game;
        game.Open();
        game.Raid().SaveHighestDamage(900, 3);
        game.Raid().CheatAddLimitPerDay(-2);
        game.Raid().action_SweepComplete();
        LoseGameDuringAd(game, "startBtnByAds", days);
        EXPECT_EQ(game.Tries(), tries);
        EXPECT_EQ(game.Raid().current_SaveData_RaidBoss_QZ2.lst_BossMileStone.at(0), 3);
        EXPECT_EQ(game.Raid().GetMileStoneCurrentBoss(), days == 0 ? 3 : 0) << "the next boss is another one";
        // Opening the room must not give the try a second time or take it away.
        game.Open();
        game.Run(1);
        EXPECT_EQ(game.Tries(), tries);
    }
}

TEST(Raid, AStoredBossWhoIsGoneAndAWrongMidnightAreMendedWithoutTries) {
    // The save is JSON inside JSON, hence the escaped quotes. It names boss 99, who is not in the
    // table, and a midnight far in the future, while both counts of tries are plausible and have
    // to stay.
    RaidGame game(R"({"raidBoss_SaveData_QZ2":
        "{\"configId\": 99, \"raidBoss_Limit_Perday\": 0, \"raidBoss_Limit_Ads_Perday\": 1, \"timeGenerateNewBoss\": 700000000000000000, \"lst_Boss_Id\": [7]}"})");
    game.Open();
    EXPECT_EQ(game.Tries(), "0 0 1");
    // The wrong midnight is replaced by the coming one, without counting as a new day that would
    // refill the tries.
    EXPECT_EQ(game.Raid().current_SaveData_RaidBoss_QZ2.timeGenerateNewBoss,
              engine::DateTime(2025, 3, 6).Ticks());
    EXPECT_EQ(game.Player().raidbossInfo->id, 1);
}

TEST(Raid, OnlyThePassAllowsASweepWhichPaysTheBestMilestone) {
    RaidGame game;
    game.Open();
    // Refused without the pass, and it costs nothing: the sweep below still starts from two free
    // tries.
    EXPECT_FALSE(game.Raid().OnShowPopUpSweep(Payment::Free));
    game.BuyPass();
    // A sweep has no fight of its own, so the best milestone is stored here for it to pay by.
    game.Raid().SaveHighestDamage(100, 4);
    const auto cash = game.Player().gameMoney();
    EXPECT_TRUE(game.Raid().OnShowPopUpSweep(Payment::Free));
    EXPECT_EQ(game.Tries(), "1 0 2");
    EXPECT_EQ(game.Player().gameMoney(), cash + engine::ToInt(game.Raid().CalculateCashReward(true)));
    ASSERT_EQ(OwedPrizes::All().size(), 1u);
    EXPECT_EQ(OwedPrizes::BoxOf(OwedPrizes::All()[0]).totalCard, 18);
    game.Play("call TimeService.PassDays 11\nwait 3 seconds");
    EXPECT_FALSE(game.Raid().OnShowPopUpSweep(Payment::Free)) << "its season is over";
}

TEST(Raid, ThePassBringsAFifthMoreDamageAndARevive) {
    // The index is hasPass: 0 without the pass, 1 with it.
    double firstHits[2];
    for (const bool hasPass : {false, true}) {
        RaidGame game;
        // Bought in both rounds and taken away again in one, so the two games go through the same
        // steps and differ only in the pass.
        game.BuyPass();
        if (!hasPass) PassSystem::instance()->RaidPassData().passPremium_Type = 0;
        game.Open();
        game.Start();
        EXPECT_EQ(game.Player().player->canRevive_RaidBoss, hasPass);
        CheatManager::instance()->SetBotFights(true);
        game.RunUntil([] { return RaidGame::Raid().totalDamage > 0; }, "a hit", 20);
        firstHits[hasPass] = game.Raid().totalDamage;
        PlayerController& player = *game.Player().player;
        int lives = 0;
        // Every blow is deadly. Without the pass the first one ends him; with it he is revived
        // once and needs a second. The limit of 5 ends the loop if he never dies.
        for (; lives < 5 && !player.isDead(); ++lives) player.BeHit(1e9, ZombieModel::None, nullptr, true);
        EXPECT_EQ(lives, hasPass ? 2 : 1);
    }
    EXPECT_NEAR(firstHits[1] / firstHits[0], 1.2, 0.01);
}

TEST(BestDamage, OfAnOlderVersionIsBroughtOnceToWhatHisLevelDoesNow) {
    constexpr double kTenLevelsLater = 0.454;
    // Both saves carry records without any sign that they were already converted: one for the farm
    // mode and two for the raid.
    RaidGame game(R"({"GunLevel": 25, "farmmode_data": "{\"highestDamage\": 1000}", "raidBoss_SaveData_QZ2":
                      "{\"configId\": 1, \"lst_Boss_Id\": [323], \"lst_Highest_Damage\": [2000], \"lst_LastBattle_Damage\": [500]}"})");
    // The second start reads what the first one saved. The farm record goes from 1000 to 454 and
    // must stay there; converted again it would fall to about 206.
    for (int start = 0; start < 2; ++start) {
        game.Open();
        const RaidBossSaveData_QZ2& raid = game.Raid().current_SaveData_RaidBoss_QZ2;
        EXPECT_NEAR(ModesGame::Farm().UserFarmModeData().highestDamage, 1000 * kTenLevelsLater, 1);
        EXPECT_NEAR(raid.lst_Highest_Damage.at(0), 2000 * kTenLevelsLater, 1);
        EXPECT_NEAR(raid.lst_LastBattle_Damage.at(0), 500 * kTenLevelsLater, 1);
        game.Raid().CheatAddLimitPerDay(0);  // saves
        game.Restart();
        game.GoToMap();
    }
}

}  // namespace
}  // namespace Orvale::test
