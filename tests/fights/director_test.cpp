/*
 * Plays whole battles headlong through the real game and checks who wins, how many enemies are
 * counted and what is left afterwards. The fixture rewrites the rows of one mission before a
 * battle starts, and the tests then steer by running time, killing enemies or setting fields of
 * the running battle. Two counters carry much of the proof: countZb for enemies who have come, and
 * currZombieActive for slots in use, including those still waiting. Rows must be changed before
 * StartBattle, since the battle is planned from them.
 */
#include <algorithm>
#include <cmath>
#include <map>

#include "battle/bias_health_controller.h"
#include "battle/challenge_checker.h"
#include "battle/gameplay.h"
#include "battle/props/obj_window.h"
#include "battle/slowmotion_controller.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

// Mission 11, the first that can be lost, as four waves of plain walkers who come down the lane one by one.
class Director : public testing::Test {
protected:
    // The map is entered before the rows are fetched, and the changes go through pointers into the
    // mission's records, so they have to be in place when a test calls StartBattle.
    Director() {
        game.GoToMap();
        rows = ConfigManager::instance()->configMission()->GetConfigByMission(11);
        // Rounded up, so that no row falls beyond wave 4. Ten rows give 3 in a wave: rows 0 to 2
        // are wave 1 and row 9 is wave 4. Rounded down to 2, row 9 would land in wave 5.
        const int inWave = (static_cast<int>(rows.size()) + 3) / 4;
        for (int i = 0; ConfigMissionRecord * row : rows) {
            row->IDZombie = 1;
            row->strAction.clear();
            row->Wave = 1 + i / inWave;
            row->Position = i % 4;
            // The wait starts over with each wave: 0, 3.5, 7 and so on. It keeps arrivals apart,
            // which ReachLastEnemy relies on to be left with a single enemy.
            row->timeWaitingSpawn = 3.5f * static_cast<float>(i % inWave);
            row->maxZombies = 12;
            ++i;
        }
    }

    // Looked up at each call and not kept, so a test that starts several battles doesn't hold on
    // to an earlier one.
    static Gameplay& Battle() { return *Gameplay::instance(); }
    static PlayerController& Player() { return *DSystem::instance()->player; }
    static void KillAll() { ZombiePoolManager::Instance()->KillAllActiveZombies(&Player()); }
    static void KillPlayer() { Player().BeHit(1e9, ZombieModel::Homeless); }

    // Kills them as they come, but for the last, who is left walking.
    void ReachLastEnemy() {
        // The count is compared before anyone is killed. Once the last has come, the wait ends
        // without another KillAll; the other way round he would die in the same step.
        const auto isAlone = [] {
            if (Battle().countZb == Battle().totalZombie) return true;
            KillAll();
            return false;
        };
        game.RunUntil(isAlone, "the last enemy", 200);
        // Three seconds more let him get under way before a test measures or kills him.
        game.Run(3);
    }

    // Declared ahead of rows and built first, because the constructor's body needs a running game
    // before it can ask for the configuration.
    RealGame game{"mission11"};
    ConfigMission::Rows rows;
};

// No step is passed to RunBattle, so nobody shoots and the walkers decide the battle alone.
TEST_F(Director, APlayerWhoDoesNothingLosesAndIsOfferedTheMissionAgain) {
    game.StartBattle(11);
    const Outcome outcome = RunBattle(game);
    EXPECT_FALSE(outcome.isWin);
    EXPECT_EQ(outcome.health, 0);
    LeaveResult(game);
    // Mission 10 stays the highest completed one, and mission 11 is still what the user's data
    // gives for 11, so the loss neither advances nor removes it.
    EXPECT_EQ(DSystem::instance()->userData->BattleCompletedVal().Max(), 10);
    EXPECT_EQ(DSystem::instance()->userData->GetDicByBattleId(11).battleInfoID, 11);
}

TEST_F(Director, ALossHoldsWhenTheLastEnemyDiesAfterIt) {
    game.StartBattle(11);
    ReachLastEnemy();
    // The order is the point: the player falls first, then the last enemy. The 8 seconds leave
    // time for a late win to show itself before IsWin is read.
    KillPlayer();
    KillAll();
    game.Run(8);
    EXPECT_FALSE(DSystem::instance()->IsWin());
    LeaveResult(game);
    EXPECT_EQ(DSystem::instance()->userData->BattleCompletedVal().Max(), 10);
}

TEST_F(Director, AWinHoldsWhenThePlayerIsHitAfterIt) {
    game.StartBattle(11);
    ReachLastEnemy();
    // An assertion, not an expectation: without the win, the hit that follows would prove nothing.
    ASSERT_TRUE(RunBattle(game, KillAll).isWin);
    // The hit comes between the win and the leaving of the result, when the mission could still be
    // booked as lost. The highest completed mission must rise from 10 to 11.
    KillPlayer();
    LeaveResult(game);
    EXPECT_EQ(DSystem::instance()->userData->BattleCompletedVal().Max(), 11);
}

// With two at a time, most of a wave still waits when the damage done calls the next one.
TEST_F(Director, WavesThatComeEarlyLoseAndDoubleNobody) {
    // Overrides the fixture's 12, which would let a small wave come in whole and leave nobody
    // waiting.
    for (ConfigMissionRecord* row : rows) row->maxZombies = 2;
    game.StartBattle(11);
    const auto& battle = Gameplay::instance();
    ASSERT_TRUE(RunBattle(game, KillAll).isWin);
    // The entry for the second wave turns to -1 when damage has called it. This guards the test
    // itself: if no wave came early, the counts below would match without showing anything.
    EXPECT_EQ(battle->_trackDmgPerWave.at(1), -1) << "no wave came early";
    // A waiting slot that got lost would make countZb too small, and one that was planned twice
    // would make it too large.
    EXPECT_EQ(battle->countZb, battle->totalZombie);
    // Bodies still count as active when the battle is won. The wait also ends below zero, so that
    // a slot given back twice is caught by the exact comparison that follows.
    game.RunUntil([&] { return battle->currZombieActive <= 0; }, "the last body to go", 20);
    EXPECT_EQ(battle->currZombieActive, 0);
    EXPECT_EQ(battle->currZombieAlive, 0);
}

TEST_F(Director, SlotsMarkedToEnterAtOnceDoSoInLaterWavesToo) {
    // Only wave 2 is marked, so the mark has to work at a change of waves and not just at the
    // start of the battle.
    for (ConfigMissionRecord* row : rows) row->spawnImmediately = row->Wave == 2;
    game.StartBattle(11);
    EXPECT_TRUE(RunBattle(game, KillAll).isWin);
    EXPECT_EQ(Battle().countZb, Battle().totalZombie);
}

TEST_F(Director, NoMoreAreInPlayThanTheWaveAllows) {
    // With no waiting time, the limit alone holds the others back. Nobody is killed either, so no
    // place becomes free and the count must stop at 3 for all of the 10 seconds.
    for (ConfigMissionRecord* row : rows) row->maxZombies = 3, row->timeWaitingSpawn = 0;
    game.StartBattle(11);
    game.Run(10);
    EXPECT_EQ(Battle().countZb, 3);
}

// The first slot of all, and the last, after whom no death is left to end the battle.
TEST_F(Director, AnEnemyThatCannotBeMadeIsStruckOff) {
    // With Number at 1 each of the two rows stands for one enemy, which makes the expected
    // shortfall exactly 2. One error is announced for each, as the test provokes them on purpose.
    for (ConfigMissionRecord* row : {rows.front(), rows.back()}) {
        row->IDZombie = 60000;
        row->Number = 1;
        game.ExpectError("Null zombie");
    }
    // Far later than the others, who are dead by then. The battle must therefore end on the failed
    // arrival itself.
    rows.back()->timeWaitingSpawn = 40;
    game.StartBattle(11);
    EXPECT_TRUE(RunBattle(game, KillAll).isWin);
    EXPECT_EQ(Battle().countZb, Battle().totalZombie - 2);
    game.Run(8);
    // The failed slots must also give back their places, or the counter would stay above zero
    // after the bodies are gone.
    EXPECT_EQ(Battle().currZombieActive, 0);
}

TEST_F(Director, APlanThatIsMadeAgainLeavesNoOldTurnsBehind) {
    for (ConfigMissionRecord* row : rows) row->timeWaitingSpawn = 5;
    game.StartBattle(11);
    // currZombieActive rises when a slot begins to wait, before its enemy is there. Stopping here
    // catches turns that are begun but not finished.
    game.RunUntil([] { return Battle().currZombieActive > 0; }, "slots that wait", 20);
    // The data, the waves and the start are done again in this order while the old turns still
    // have most of their 5 seconds to go.
    Battle().InitBattleData();
    Battle().InitZombieWaves();
    Battle().StartInitBattle();
    // 8 seconds outlast the old wait of 5, so a turn that survived would have brought its enemy
    // and shown in one of the two counters.
    game.Run(8);
    EXPECT_EQ(Battle().countZb, 0);
    EXPECT_EQ(Battle().currZombieActive, 0);
}

TEST_F(Director, ThoseWhoComeThroughAPortalAreLateAndCountOnce) {
    // One slot at a time with a known wait of 2 seconds, so that any further delay can be
    // measured.
    for (ConfigMissionRecord* row : rows) row->maxZombies = 1, row->timeWaitingSpawn = 2;
    game.StartBattle(11);
    game.RunUntil([] { return Battle().currZombieActive > 0; }, "a slot that waits", 20);
    // Changed while the slot is already waiting, so the portal is chosen when the wait is over and
    // not when it begins.
    DSystem::instance()->SetMissiontype(MissionType::AR);
    // After 2.5 seconds the wait of 2 is over and still nobody has come. At 3.5 he is there, so
    // the portal adds between half a second and one and a half.
    game.Run(2.5f);
    EXPECT_EQ(Battle().countZb, 0);
    game.Run(1);
    EXPECT_EQ(Battle().countZb, 1);
    // The slot was counted when it began to wait, and his arrival must not count it a second time.
    EXPECT_EQ(Battle().currZombieActive, 1);
}

TEST_F(Director, TheOlderWayToSpawnKeepsToTheLessonsLimit) {
    for (ConfigMissionRecord* row : rows) row->timeWaitingSpawn = 2;
    game.StartBattle(11);
    // The waves have been set going here, but the wait of 2 seconds leaves time to stop their
    // spawning before the first enemy. The assertion below makes sure of it.
    game.RunUntil([] { return Battle().currentWaveTrack == 0; }, "the first wave", 20);
    Battle().StopAllSpawnZombieCoroutine();
    ASSERT_EQ(Battle().countZb, 0);
    Battle().LimitForNewTutorial = true;
    // Slots 0 and 1 are asked for by hand. With the usual spawning stopped, countZb moves through
    // this routine alone.
    Battle().StartRoutine(Battle().SpawnZombieAtSpawnPoint(0, {0, 1}, 0));
    game.Run(12);
    EXPECT_EQ(Battle().countZb, 1);
    Battle().LimitForNewTutorial = false;
    // One frame is enough: the second slot had served its time and was held back by the limit
    // only.
    game.Frame();
    EXPECT_EQ(Battle().countZb, 2);
}

TEST_F(Director, AChallengeIsWonBySurvivingAndLostByEscapes) {
    // Both passes differ in a single escape. As failedParam is 1, that one is enough to lose.
    for (const bool escapes : {false, true}) {
        game.StartBattle(11);
        // Set after StartBattle, on the battle that is now running, so each pass begins with a
        // fresh checker.
        Battle().challengeChecker = std::make_unique<ChallengeChecker>(
            ChallengeChecker{.failedCondition = ChallengeFailedCondtion::ZombieEscape, .failedParam = 1});
        Battle().challengeChecker->SetUpChallengeSurvival(2);
        if (escapes) Battle().ZombieEscape();
        const Outcome outcome = RunBattle(game, [] { Battle().UpdateChallengeObjective(); });
        EXPECT_EQ(outcome.isWin, !escapes);
        // Nobody was killed and the player lives, so neither of the usual endings can have decided
        // the outcome.
        EXPECT_EQ(Battle().currentZombieDestroyed, 0);
        EXPECT_FALSE(Player().isDead());
        LeaveResult(game);
    }
}

TEST_F(Director, RewardsOfAKindAreMergedAndDropsAreLimited) {
    game.StartBattle(11);
    using enum eTypeLuckyGift;
    const auto add = [](eTypeLuckyGift kind, std::uint8_t value, int number) {
        ConfigLuckyMissionGiftRecord reward;
        reward.typeGift = kind, reward.value = value, reward.number = number;
        Battle().AddTotalReward(reward);
    };
    // Merging goes by kind and value together. The two entries of GameMoney with value 0 become
    // 150, while the 7 with value 1 stay apart, which leaves three rewards and not two or four.
    add(GameMoney, 0, 100);
    add(PayMoney, 0, 3);
    add(GameMoney, 1, 7);
    add(GameMoney, 0, 50);
    EXPECT_EQ(Battle().totalReward.size(), 3u);
    EXPECT_EQ(Battle().GetRewardAmount(GameMoney), 150);
    // A limit itself is still allowed and one more is refused: the two lines test either side of
    // it, for two different kinds.
    EXPECT_TRUE(Battle().CanAddItemDrop(eTypeGiftReward::GameMoney, Battle().cashLimit));
    EXPECT_FALSE(Battle().CanAddItemDrop(eTypeGiftReward::Event, Battle().tokenLimit + 1));
}

TEST_F(Director, AWeakPlayerMeetsTougherEnemiesInSteps) {
    game.StartBattle(11);
    BiasHealthRemoteConfig& steps = *BiasHealthController::Instance()->BiasHealthRemoteConfig;
    EXPECT_EQ(steps.GetBiasMultiply(0.1), 1) << "not in early missions";
    // Moves the first mission concerned to the running one. Before that even a share of 0.1 gives
    // a factor of 1.
    steps.MissionBegin = 11;
    // A share that lies on a bound belongs to the step above: 0.19 gives 5 but 0.2 gives 2.5. NaN
    // fails each comparison for order, and has to end at the harmless factor 1.
    const std::pair<double, double> cases[] = {
        {0.19, 5}, {0.2, 2.5}, {0.3, 1.5}, {0.4, 1}, {std::nan(""), 1}};
    for (const auto& [share, factor] : cases) EXPECT_EQ(steps.GetBiasMultiply(share), factor) << share;
}

TEST_F(Director, AnExplosionReachesOnlyNearWindowsThatAreWhole) {
    game.StartBattle(11);
    const auto window = engine::FindFirst<ObjWindow>();
    // One unit above the window's position, so the distance is known to be 1: a range of 1.1
    // reaches it and 0.9 doesn't.
    const engine::Vec3 place = window->Position() + engine::Vec3::Up();
    EXPECT_EQ(Battle().GetWindowInRange(place, 1.1f), std::vector{window});
    EXPECT_TRUE(Battle().GetWindowInRange(place, 0.9f).empty());
    // An inactive object is how a broken window looks to the search; the range of 1.1 that found
    // it before now finds nothing.
    window->Object().SetActive(false);
    EXPECT_TRUE(Battle().GetWindowInRange(place, 1.1f).empty());
}

TEST_F(Director, AStreakOfNearKillsSlowsTheTimeOnceAndGivesItBack) {
    // The delay of 25 is far longer than what the test runs between its last two streaks, so the
    // second refusal doesn't depend on close timing.
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission())
        row->SlowmotionActiveRatio = 1, row->SlowmotionDelayTime = 25;
    game.StartBattle(11);
    SlowmotionController& slow = *SlowmotionController::Instance();
    // Ten head kills are reported in one go, straight ahead at the given distance. No enemy has to
    // die for it, as the controller is called directly.
    const auto streakAt = [&](float distance) {
        for (int kill = 0; kill < 10; ++kill)
            slow.OnZombieDead(ZombiePart::Head, Player().Position() + engine::Vec3{0, 0, distance});
        game.Run(0.5f);
        return engine::Time::Scale();
    };
    // 2.9 is too near and 21 too far. These refused streaks must not start the delay, or the one
    // at 10 would be refused as well.
    EXPECT_EQ(streakAt(2.9f), 1);
    EXPECT_EQ(streakAt(21), 1);
    EXPECT_LT(streakAt(10), 0.5f);
    game.Run(2);
    // A scale of 1 says two things here: the slowed time was given back, and the new streak didn't
    // slow it again.
    EXPECT_EQ(streakAt(10), 1) << "the next one must wait";
}

TEST_F(Director, LightningJumpsToTheNearestAndVisitsNobodyTwice) {
    // The first wave enters at once, so that enough enemies are alive together before any has gone
    // far.
    for (ConfigMissionRecord* row : rows) row->spawnImmediately = row->Wave == 1;
    game.StartBattle(11);
    ZombiePoolManager& pool = *ZombiePoolManager::Instance();
    game.RunUntil([&] { return pool.NumOfActiveZombie() >= 4; }, "a crowd");
    const auto crowd = pool.GetLivingZombie();
    // The places are given out of order: number 0 stands at 100, number 1 at 104, number 2 at 102
    // and number 3 at 109. A search that merely followed the list would go wrong.
    for (int i = 0; const float x : {0.0f, 4.0f, 2.0f, 9.0f}) crowd[i++]->SetPosition({100 + x, 0, 0});
    using Chain = std::vector<engine::Ref<ZombiePartDetectOnHit>>;
    // The 9 limits how many are struck and the 4 how far a jump goes. From 100 it goes to 102,
    // then on to 104 and not back; 109 is 5 away and ends the chain.
    EXPECT_EQ(pool.GetListColliderLightning(crowd[0]->bodyPart, 9, 4),
              (Chain{crowd[0]->bodyPart, crowd[2]->bodyPart, crowd[1]->bodyPart}));
    // The same reach with a limit of 2 stops at 102, so the first one counts towards the limit.
    EXPECT_EQ(pool.GetListColliderLightning(crowd[0]->bodyPart, 2, 4).size(), 2);
    // Those at 100 and 102 are found. The one at 104 is exactly 4 away and isn't.
    EXPECT_EQ(pool.GetZombieInRange({100, 0, 0}, 4).size(), 2) << "the edge is outside";
}

TEST_F(Director, ImmortalityThatEndsGivesTheMissionsHealthBack) {
    game.StartBattle(11);
    // Read before the cheat is touched, so that 150 is known to be the mission's own figure when
    // the health is compared with it afterwards.
    EXPECT_EQ(Player().maxHP(), 150);
    CheatManager::instance()->SetIsImmortal(true);
    CheatManager::instance()->SetIsImmortal(false);
    EXPECT_EQ(Player().curHP(), 150);
}

// Won, lost and left in turn, in a scene that stays and in one that is loaded anew.
TEST_F(Director, ADroneGoesForTheWeakestAttackerElseTheNearest) {
    game.StartBattle(11);
    game.RunUntil([] { return ZombiePoolManager::Instance()->ZombiesActive().size() >= 2; }, "two enemies");
    // Asks anew at each call. It gives the nearest only as long as no attacker is registered;
    // afterwards the same call gives the weakest of them.
    const auto nearest = [] { return Battle().FindDroneTargetZombie(Player(), 100); };
    // Waits for somebody within 100 but nobody within 1, so there is a target and the range is
    // seen to count.
    game.RunUntil([&] { return nearest() && !Battle().FindDroneTargetZombie(Player(), 1); }, "one in sight");
    Gameplay::Zombie other;
    const auto findOther = [&] {
        // Takes another enemy whom the battle itself accepts as a target. Otherwise the drone
        // might pass him over for a reason other than his health.
        for (const auto& each : ZombiePoolManager::Instance()->ZombiesActive())
            if (each != nearest() && Battle().CheckIfValidTarget(each, Player().Object(), 100)) other = each;
        return static_cast<bool>(other);
    };
    game.RunUntil(findOther, "a second in sight");
    EXPECT_GE(Distance(other->Position(), Player().Position()),
              Distance(nearest()->Position(), Player().Position()));

    // He is farther off but has 1 health left, so distance and weakness now speak for different
    // enemies.
    other->SetCurTotalHP(1);
    // Must come before the other is registered: until then nearest() still gives the near one.
    Battle().AddAttackingPlayerZombie(Player().id, nearest());
    Battle().AddAttackingPlayerZombie(Player().id, other);
    EXPECT_TRUE(nearest() == other);
}

// The brute stands in for a boss.
class BossBattle : public Director {
protected:
    static constexpr int kBrute = 10;

    // Runs after the fixture's own constructor, whose rows it changes further. The boss is written
    // into the battle's record before StartBattle, and the player is made immortal so that a long
    // test isn't cut short by his death.
    BossBattle() {
        for (BattleConfig* battle : *ConfigManager::instance()->configBattle())
            if (battle->battleInfoID == 11) battle->bossID = kBrute, battle->bossStr = "1;0";
        rows.back()->IDZombie = kBrute;  // so that his template is loaded
        game.StartBattle(11);
        CheatManager::instance()->SetIsImmortal(true);
        game.RunUntil([] { return Boss() && Boss()->IsActing(); }, "the boss", 20);
    }
    static Gameplay::Zombie Boss() { return DSystem::instance()->boss(); }
};

TEST_F(BossBattle, ASummonWaitsUntilTheLastOnesEnemiesAreDead) {
    std::vector<GPWave::Slot> slots;
    for (const int group : {5, 6}) {
        // A copy of a planned slot, cleared of any enemy that the original already has. An empty
        // zombieBase then means that this group hasn't come yet.
        slots.push_back(std::make_shared<ZombieSpawned>(*Battle().gamePlayWaves[0].zombieList[0]));
        slots.back()->zombieTrans = nullptr, slots.back()->zombieBase = nullptr;
        const WaveZombie planned{.delayTime = 0.5f, .idInMission = 900 + group, .SummonGroup = group};
        Battle().gamePlayWaves[Battle().GetCurrentWave()].zombiesOfBoss.emplace_back(planned, slots.back());
    }
    // There is no group at 7, so the first one comes. The call for 1 follows while that one is
    // alive, and must bring nobody.
    for (const int index : {7, 1}) {
        Battle().Summon(index);
        game.Run(2);
    }
    ASSERT_TRUE(slots[0]->zombieBase) << "a group that there isn't means the first";
    EXPECT_FALSE(slots[1]->zombieBase);

    // Without health he counts as dead, which is all that the next summons waits for.
    slots[0]->zombieBase->SetCurTotalHP(0);
    Battle().Summon(1);
    game.Run(1);
    ASSERT_TRUE(slots[1]->zombieBase);

    slots[1]->zombieBase->SetCurTotalHP(0);
    game.Run(8);
    Battle().Summon(0);
    game.Run(2);
    // The slot held a dead enemy before, so it isn't enough that it is filled: he must be acting
    // and alive.
    EXPECT_TRUE(slots[0]->zombieBase->IsActing() && !slots[0]->zombieBase->isDead()) << "a group comes again";
}

TEST_F(BossBattle, TheRageSlowsTheBossAndTurnsThePlayerToHim) {
    game.Run(3);
    const engine::Vec3 stood = Boss()->Position();
    // Set directly, which starts the rage without the player having to earn it.
    Battle().zombiesState = Gameplay::eZombiesState::BeginSlow;
    game.Run(2);
    EXPECT_TRUE(Player().IsPow());
    EXPECT_LT(Distance(stood, Boss()->Position()), 0.5f);
    // The boss has hardly moved in the 2 seconds, so the small angle comes from the player's
    // turning.
    EXPECT_LT(engine::Angle(Player().Object().Forward(), Boss()->Position() - Player().Position()), 10);
}

TEST_F(BossBattle, ServantsGoAtItsCallAndTheNextWavesCome) {
    Battle().CallServant();
    // One call more than there are waves, so that the count has to wrap. With four waves it goes
    // 0, 1, 2, 3 and back to 0, and the servants must come then too.
    for (std::size_t call = 0; call <= Battle().gamePlayWaves.size(); ++call) {
        game.RunUntil([] { return !Battle().IsAllServantDead(); }, "servants", 30);
        const int wave = Battle().GetCurrentWave();
        Battle().TrollCallServant();
        // The old servants are dead by 1.9 seconds while the wave is still the same; it changes by
        // 2.2. Both sides of that moment are checked.
        game.Run(1.9f);
        EXPECT_TRUE(Battle().IsAllServantDead());
        EXPECT_EQ(Battle().GetCurrentWave(), wave);
        game.Run(0.3f);
        EXPECT_EQ(Battle().GetCurrentWave(), (wave + 1) % std::ssize(Battle().gamePlayWaves));
    }
    EXPECT_FALSE(Boss()->isDead());
}

TEST_F(BossBattle, IsFoundByItsBosssKind) {
    const int kind = engine::Index(Boss()->GetZombieType());
    // The search goes by the boss's kind, not by his row, and finds the battle that the fixture
    // has given him. A kind that is no battle's boss gives -1.
    EXPECT_EQ(std::get<0>(Gameplay::GetBattleIdClosestWithZbType(kind)), 11);
    EXPECT_EQ(Gameplay::GetRaidBossStri(kind), "1;0");
    EXPECT_EQ(std::get<0>(Gameplay::GetBattleIdClosestWithZbType(engine::Index(ZombieModel::Homeless))), -1);
}

// He calls again as soon as all are dead, who lie there still.
TEST_F(Director, EachOfTheSurgeonsSprintersComesRunning) {
    constexpr int kSurgeonsMission = 45;
    game.StartBattle(kSurgeonsMission);
    CheatManager::instance()->SetIsImmortal(true);
    game.RunUntil([] { return DSystem::instance()->boss()->IsActing(); }, "the boss", 20);
    // Skips the dead, who stay in the list of active ones for a while. Otherwise the last call's
    // body would pass for a new sprinter.
    const auto sprinter = []() -> Gameplay::Zombie {
        for (const auto& each : ZombiePoolManager::Instance()->ZombiesActive())
            if (!each->IsBoss() && !each->isDead()) return each;
        return {};
    };
    Gameplay::Zombie fallen;
    for (int call = 0; call < 4; ++call) {
        Battle().CallServant();
        game.RunUntil([&] { return static_cast<bool>(sprinter()); }, "a sprinter", 10);
        const Gameplay::Zombie first = sprinter();
        // Nothing to compare in the first pass. Later the one before must still lie there, dead
        // and not removed, or the test would miss the case it is about.
        EXPECT_TRUE(!fallen || (fallen->isDead() && !fallen->isDespawned))
            << "his body is taken for the next";
        fallen = first;
        const engine::Vec3 from = first->Position();
        // More than 4 units in 6 seconds is a run; one who stayed where he appeared would time out
        // here.
        game.RunUntil([&] { return Distance(first->Position(), from) > 4; }, "his run", 6);
        // Spawning stops before the killing, so nobody new slips in between the deaths and the
        // next call.
        Battle().StopAllSpawnZombieCoroutine();
        for (const auto& each : ZombiePoolManager::Instance()->ZombiesActive()) {
            if (each->IsBoss() || each->isDead()) continue;
            each->SetCurTotalHP(0);
            each->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
        }
        // A frame passes so that the deaths are noticed before the wave is set back.
        game.Frame();
        Battle().IncreaseCurrentWave(-1, false);  // the same ones again
    }
}

TEST(BattlesInARow, LeaveNothingBehind) {
    RealGame game("mission11");
    // Each mission is won, then fought by the bot for a while and given up; mission 11 is lost at
    // the end. Thus the three ways out of a battle are covered, and two different missions follow
    // each other.
    const auto round = [&] {
        const auto killAll = [] {
            ZombiePoolManager::Instance()->KillAllActiveZombies(DSystem::instance()->player.Get());
        };
        for (const int mission : {3, 11}) {
            game.StartBattle(mission);
            EXPECT_TRUE(RunBattle(game, killAll).isWin);
            LeaveResult(game);

            game.StartBattle(mission);
            CheatManager::instance()->SetBotFights(true);
            game.Run(12);
            CheatManager::instance()->SetBotFights(false);
            GiveUp(game);
        }
        game.StartBattle(11);
        game.Run(5);
        DSystem::instance()->player->BeHit(1e9, ZombieModel::Homeless);
        EXPECT_FALSE(RunBattle(game).isWin);
        LeaveResult(game);
        game.Run(5);
        game.ForgetFlushes();
        // Checked only after the result has been left and 5 seconds have passed. A slowed time or
        // an enemy that outlives its battle would carry over into the next one.
        EXPECT_EQ(engine::Time::Scale(), 1);
        EXPECT_TRUE(engine::FindAll<ZombieBase>(true).empty());
    };
    round();
    round();
    // A sanitized build stops after two rounds and leaves out the measuring of memory.
    if (kIsSanitized) return;
    round();
    round();
    round();  // the pools have grown to their size by now
    // A limb is kept from the first time that it is cut off, which is up to chance.
    const auto count = [] {
        return std::ranges::count_if(engine::FindAll<engine::Component>(true), [](const auto& one) {
            return !one->Name().starts_with("detached_part");
        });
    };
    // Taken before the measured rounds, of which there may be five, so a component left over in
    // each battle adds up.
    const auto components = count();
    const auto growth = [&] {
        const std::int64_t bytes = BytesInUse();
        round();
        return BytesInUse() - bytes;
    };
    // Something may still be loaded for the first time. A leak grows in every round.
    std::int64_t least = growth();
    // The smallest growth counts, and measuring stops once it is below 100'000. Growths of 400'000
    // and then 60'000 pass; a leak of 150'000 a round stays at 150'000 through all five and fails.
    for (int again = 0; again < 4 && least >= 100'000; ++again) least = std::min(least, growth());
    EXPECT_LT(least, 100'000);
    // A small allowance on top of the detached limbs that are already left out.
    EXPECT_LE(count(), components + 20);
}

TEST(BattlesInARow, AddNothingToAPlaceThatStaysLoaded) {
    RealGame game("mission11");
    const auto namesInBattle = [&] {
        game.StartBattle(3);
        std::map<std::string, int> names;
        for (const auto& one : engine::FindAll<engine::Component>(true))
            if (!one.As<engine::SoundSource>()) ++names[one->Name()];  // each sound's pool fills up to five
        GiveUp(game);
        return names;
    };
    // The first visit is thrown away, because things are created then that stay for later visits.
    namesInBattle();
    auto before = namesInBattle();
    // A name that wasn't there before is entered as 0 by the lookup, so even a single new
    // component fails.
    for (const auto& [name, count] : namesInBattle()) EXPECT_LE(count, before[name]) << name;
}

TEST_F(Director, TheRageTurnsThePlayerToAnEnemyWhoAllButStandsAndEndsOnTime) {
    game.StartBattle(11);
    ReachLastEnemy();
    // The last slot of the last wave is the one whom ReachLastEnemy has left alive.
    const auto enemy = Battle().gamePlayWaves.back().zombieList.back()->zombieBase;
    // Measured from the camera and not from the player's body, since the view is what has to point
    // at the enemy.
    const auto offAim = [&] {
        return engine::Angle(Player().mainCamera->Object().Forward(),
                             enemy->Position() - Player().mainCamera->Position());
    };
    // With one enemy left, the random choice can only give him or nobody, so this waits until he
    // can be chosen.
    game.RunUntil([&] { return Battle().FindZombieRandom(Player().mainCamera->Object()) == enemy; },
                  "the enemy to be in sight", 30);
    const engine::Vec3 stood = enemy->Position();
    Battle().zombiesState = Gameplay::eZombiesState::BeginSlow;
    // One second before the end the rage must still hold. The 4 seconds after it cover the end and
    // leave about 3 in which he has to walk more than 1.
    game.Run(Battle().timePow - 1);
    EXPECT_TRUE(Player().IsPow());
    EXPECT_LT(Distance(stood, enemy->Position()), 0.5f);
    EXPECT_LT(offAim(), 10);
    game.Run(4);
    EXPECT_FALSE(Player().IsPow());
    EXPECT_GT(Distance(stood, enemy->Position()), 1);
}

TEST_F(Director, TheRageEndsAtOnceWhenNobodyIsInSight) {
    // Nobody comes within the test, neither after a wait nor at once.
    for (ConfigMissionRecord* row : rows) row->timeWaitingSpawn = 1000, row->spawnImmediately = 0;
    game.StartBattle(11);
    Battle().zombiesState = Gameplay::eZombiesState::BeginSlow;
    // The first frame still begins the rage; with nobody to turn to it must be over within the
    // next tenth of a second.
    game.Frame();
    EXPECT_TRUE(Player().IsPow());
    game.Run(0.1f);
    EXPECT_FALSE(Player().IsPow());
}

TEST_F(Director, AllStandStillUntilTheyAreResumed) {
    game.StartBattle(11);
    ReachLastEnemy();
    const ZombieBase& enemy = *Battle().gamePlayWaves.back().zombieList.back()->zombieBase;
    for (const bool isPaused : {true, false}) {
        isPaused ? Battle().PauseAllZombie() : Battle().ResumeAllZombie();
        // Gives him a moment to stop or to set off, so that the second which is measured holds one
        // state only.
        game.Run(0.3f);
        const engine::Vec3 stood = enemy.Position();
        game.Run(1);
        // One comparison for both passes: he must stand when paused, and must move when resumed.
        EXPECT_EQ(Distance(stood, enemy.Position()) < 0.05f, isPaused);
    }
}

TEST_F(Director, OfEqualOtherTargetsTheFirstCounts) {
    game.StartBattle(11);
    // A second target that takes no part in the battle, there only to be told apart from the real
    // player.
    const auto twin = engine::SceneObject::CreateInert("Twin")->Add<PlayerController>();
    EXPECT_FALSE(Battle().GetTargetZb());
    // The twin is added before the player and once more after him. He comes first until he is
    // removed, and then the player moves up in spite of the second entry.
    for (IEnemyTarget* each : {twin.Get(), &Player(), twin.Get()}) Battle().AddZbTarget(each);
    EXPECT_EQ(Battle().GetTargetZb(), twin.Get());
    Battle().RemoveZbTarget(twin.Get());
    EXPECT_EQ(Battle().GetTargetZb(), &Player());
}

TEST_F(Director, ASpeedBuffIsNeitherRenewedNorStacked) {
    game.StartBattle(11);
    ReachLastEnemy();
    ZombieBase& enemy = *Battle().gamePlayWaves.back().zombieList.back()->zombieBase;
    Battle().BuffMoveSpeed(enemy, 2, 1);
    game.Run(0.8f);
    // Asked for at 0.8 of a buff that lasts 1. It must not raise the factor from 2 to 3.
    Battle().BuffMoveSpeed(enemy, 3, 5);
    EXPECT_EQ(enemy.moveSpeedBuff, 2);
    // At 1.2 the first buff is over. Had the second renewed it, it would last until 5.8.
    game.Run(0.4f);
    EXPECT_EQ(enemy.moveSpeedBuff, 1);
}

}  // namespace
