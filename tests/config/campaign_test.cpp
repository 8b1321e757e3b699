/*
 * Checks the shipped campaign by its tables alone, without playing a battle: the waves, places,
 * loading pages, ambushes, rewards and estimated length of missions 1 to 80, and the first 60
 * floors of the tower. The Campaign fixture reads the real configuration, and its helpers lead
 * from a mission's number to its battle and on to its enemies. The limits in the tests are rules
 * of balance, so a change to a table can fail here although the code is unchanged.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>
#include <utility>

#include "battle/weather/weather_manager.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_loop_mission.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/battles/config_player_moving.h"
#include "config/tables/battles/config_player_position.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_equipment.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/loading/config_before_loading.h"
#include "config/tables/rewards/config_gift_reward_limit.h"
#include "engine/test/game.h"
#include "game/data_player_default.h"
#include "terms/battle_difficulty.h"
#include "terms/scene_id.h"
#include "terms/zombie_model.h"

// Plays the missions that ship on paper. docs/balance.md tells what they are meant to be like.
namespace {

using namespace Orvale;
using testing::AllOf, testing::AnyOf, testing::Ge, testing::Le;

constexpr int kMissions = 80;
constexpr int kByLevels = 40;  // later ones have the health and the cash of computed missions
constexpr int kBigEnemy = 10;
constexpr int kTutorialLevel = 10;

class Campaign : public testing::Test {
protected:
    // Members are initialised in the order they are declared, so the game is there before the
    // ConfigManager is asked for.
    engine::test::Game game;
    ConfigManager& configs = *ConfigManager::instance();

    const BattleConfig& Battle(int mission) {
        return *configs.configBattle()->GetConfigByID(mission, false, MissionType::Normal);
    }
    // The battle decides twice: its SpawnV2 selects the table of missions, and its missionID the
    // rows in it.
    ConfigMission::Rows Enemies(int mission) {
        const BattleConfig& battle = Battle(mission);
        return configs.GetConfigMission(battle.SpawnV2, battle.missionID)
            ->GetConfigByMission(battle.missionID);
    }
};

TEST_F(Campaign, WavesAreWellFormed) {
    for (int mission = 1; mission <= kMissions; ++mission) {
        SCOPED_TRACE(mission);
        const auto enemies = Enemies(mission);
        ASSERT_FALSE(enemies.empty());
        // One lookup is compared with the other that collects all rows of the mission. If the rows
        // of a mission are not in order in the table, the two differ.
        EXPECT_EQ(enemies,
                  configs.GetConfigMission(Battle(mission).SpawnV2, mission)->GetAllConfigByMission(mission))
            << "not in order";
        int wave = 0, bigOnes = 0;
        for (std::size_t i = 0; i < enemies.size(); ++i) {
            const ConfigMissionRecord& enemy = *enemies[i];
            // A row either belongs to the wave of the row before or opens the next one, so waves
            // can neither skip a number nor come back. Since the count begins at 0, the first row
            // may be in wave 0 or 1.
            EXPECT_THAT(enemy.Wave, AnyOf(wave, wave + 1));
            wave = enemy.Wave;
            EXPECT_GE(enemy.Number, 1);
            // Only the last row of a wave has to set maxZombies; the others are not checked for
            // it.
            const bool isLastOfWave = i + 1 == enemies.size() || enemies[i + 1]->Wave != wave;
            if (isLastOfWave) EXPECT_GE(enemy.maxZombies, 1);
            if (enemy.IDZombie == kBigEnemy) {
                ++bigOnes;
                EXPECT_EQ(wave, enemies.back()->Wave);
            }
        }
        // The comparison counts as 1 or 0: every tenth mission without a boss has exactly one big
        // enemy, and all others have none.
        EXPECT_EQ(bigOnes, mission % 10 == 0 && Battle(mission).bossID == 0);
    }
}

TEST_F(Campaign, BattlesCanBePlayed) {
    std::set<int> scenes;
    for (int mission = 1; mission <= kMissions + 1; ++mission) {
        SCOPED_TRACE(mission);
        // Here the battle is taken as written, so a mission without a row of its own cannot pass
        // on computed values. The loop also includes the mission after the last, which
        // DifficultyAndRewardRise needs as well.
        const BattleConfig& battle =
            *configs.configBattle()->GetConfigByID(mission, true, MissionType::Normal);
        const auto difficulty = static_cast<BattleDifficulty>(battle.difficultInfo);
        // The reward limit is looked up by the name of the difficulty. That lookup gives null for
        // an unknown name and also for one that occurs twice, so either mistake fails here.
        EXPECT_TRUE(configs.ConfigGiftRewardLimit()->GetConfig(engine::ToText(difficulty)));
        EXPECT_GE(battle.biasHealthZombie, 1);
        if (battle.strSetWeather != "0") EXPECT_TRUE(WeatherManager::Parse(battle.strSetWeather).prefabData);
        const int scene = configs.configPosition()->GetConfigByID(battle.idPosition)->idScene;
        scenes.insert(scene);
        EXPECT_TRUE(configs.configPlayerPos()->GetConfigBySceneId(scene, battle.PlayerPos));
    }
    EXPECT_EQ(scenes.size(), 5u);
    EXPECT_TRUE(configs.ConfigGiftRewardLimit()->GetConfig("Boss"));
}

// The first mission brings three. Rows that look alike share a page.
TEST_F(Campaign, AnEnemysLoadingPageStandsBeforeHisFirstMission) {
    std::map<int, int> first;
    // Missions are walked upwards and try_emplace keeps what is already there, so each enemy stays
    // with the earliest mission he appears in.
    for (int mission = 1; mission <= kMissions; ++mission)
        for (const ConfigMissionRecord* enemy : Enemies(mission)) first.try_emplace(enemy->IDZombie, mission);
    ConfigBeforeLoading pages;
    pages.LoadFromAssetPath("Config/ConfigBeforeLoadingNormal");
    const auto lookOf = [&](int enemy) {
        const ZombieRecord& row = *configs.configZombie()->GetZombieRecord(enemy);
        return std::pair(row.zombieType, row.level);
    };
    std::set<std::pair<int, int>> shown;
    for (const ConfigBeforeLoadingRecord* page : pages) {
        shown.insert(lookOf(page->ZombieID));
        // An enemy who has a page but appears in no mission makes the lookup throw, which fails
        // the test. Those from the first mission are free of the check on the page's mission.
        if (first.at(page->ZombieID) > 1)
            EXPECT_EQ(page->BattleInfoID, first.at(page->ZombieID)) << "enemy " << page->ZombieID;
    }
    // The look is compared instead of the id, so one page can serve several rows with the same
    // type and level. Enemies first met in a boss mission need no page.
    for (const auto& [enemy, mission] : first)
        if (Battle(mission).bossID == 0)
            EXPECT_TRUE(shown.contains(lookOf(enemy))) << enemy << " has no page";
}

// Nobody meets a kind there first, not even who climbs as fast as his power grows.
TEST_F(Campaign, TheTowersFloorsHaveCrowdsOfTheirOwnAndEachTenthIsASummit) {
    // The allowed mission rises by one every five floors: up to floor 4 an enemy must have
    // appeared by mission 15, on floor 60 by mission 27.
    constexpr int kFloors = 60, kOpensWith = 15, kFloorsAMission = 5;
    std::map<int, int> first;
    for (int mission = 1; mission <= kMissions; ++mission)
        for (const ConfigMissionRecord* enemy : Enemies(mission)) first.try_emplace(enemy->IDZombie, mission);
    std::size_t before = 0;
    // A start far above any real value, so that the first floor passes the comparison with the one
    // before.
    double health = 1e9;
    for (int floor = 1; floor <= kFloors; ++floor) {
        SCOPED_TRACE(floor);
        const BattleConfig& battle = *configs.configTowerMode()->GetConfigByID(floor, MissionType::Extreme);
        const auto enemies = configs.configMission()->GetConfigByMission(battle.missionID);
        ASSERT_FALSE(enemies.empty());
        int bigOnes = 0;
        for (const ConfigMissionRecord* enemy : enemies) {
            EXPECT_EQ(enemy->Speed, configs.configZombie()->GetZombieRecord(enemy->IDZombie)->zombieSpeed);
            bigOnes += enemy->IDZombie == kBigEnemy;
            if (enemy->IDZombie != kBigEnemy)
                EXPECT_LE(first.at(enemy->IDZombie), kOpensWith + floor / kFloorsAMission) << enemy->IDZombie;
        }
        const bool isSummit = floor % 10 == 0;
        EXPECT_EQ(bigOnes, isSummit);
        if (isSummit) EXPECT_GT(enemies.size(), before);
        before = enemies.size();
        // The exchange stores this floor's load and gives back that of the floor before. The load
        // is the health factor times the number of rows: after a floor of 100, the next must stay
        // under 160.
        const double last = std::exchange(health, battle.biasHealthZombie * static_cast<double>(before));
        EXPECT_LT(health, last * 1.6) << "who is just strong enough for the last one stays here for good";
    }
    const ConfigLoopMission& loops = *configs.ConfigLoopTowerMode();
    // A copied floor must keep its last digit for the summits to stay on every tenth. If copies
    // began at floor 61 with floor 41, floor 70 would copy floor 50, a summit again.
    for (const ConfigLoopMissionRecord* loop : loops)
        EXPECT_EQ(loop->CheckpointMission % 10, loop->LoopStart % 10) << "the summits move";
}

TEST_F(Campaign, NeighboursDifferInTwoOfPlaceWeatherWalksAndPortals) {
    const auto scene = [&](int mission) {
        return configs.configPosition()->GetConfigByID(Battle(mission).idPosition)->idScene;
    };
    const auto walks = [&](int mission) {
        return configs.configPlayerMoving()->GetConfigsById(mission).size();
    };
    // Four comparisons are added up as 0 or 1, and at least two must differ between a mission and
    // the next. The first pair compared is 3 and 4.
    for (int one = 3, other = 4; other <= kMissions; ++one, ++other)
        EXPECT_GE((scene(one) != scene(other)) + (Battle(one).strSetWeather != Battle(other).strSetWeather) +
                      (walks(one) != walks(other)) + (Battle(one).gift != Battle(other).gift),
                  2)
            << one;
}

// One strikes hard, once, and is seen coming. Bosses and the tower have the stage to themselves.
TEST_F(Campaign, EachStreetFromTheSixthOnHasAnAmbushButNoneWhileThePlayerWalks) {
    constexpr int kFirst = 6, kFirstWithMore = 12, kFirstRow = 187, kLastRow = 191;
    // Gives one wave number for each ambush row, so the length of the result is the number of
    // ambushes, and the numbers can be held against the waves in which the player walks.
    const auto ambushes = [](const ConfigMission::Rows& enemies) {
        std::vector<int> waves;
        for (const ConfigMissionRecord* enemy : enemies)
            if (enemy->IDZombie >= kFirstRow && enemy->IDZombie <= kLastRow) waves.push_back(enemy->Wave);
        return waves;
    };
    for (int mission = 1; mission <= kMissions; ++mission) {
        SCOPED_TRACE(mission);
        const std::vector<int> waves = ambushes(Enemies(mission));
        // None before mission 6 or with a boss, one from 6 to 11, and up to four from 12 on.
        const int most = mission < kFirst || Battle(mission).bossID ? 0 : mission < kFirstWithMore ? 1 : 4;
        // The lower bound is the smaller of the maximum and 1. So 0 means exactly none, 1 exactly
        // one, and 4 anything from one to four.
        EXPECT_THAT(waves, testing::SizeIs(AllOf(Ge(std::min(most, 1)), Le(most))));
        for (const auto* walk : configs.configPlayerMoving()->GetConfigsById(mission))
            EXPECT_THAT(waves, testing::Not(testing::Contains(walk->Wave)));
    }
    for (int floor = 1; floor <= 60; ++floor) {
        const BattleConfig& battle = *configs.configTowerMode()->GetConfigByID(floor, MissionType::Extreme);
        EXPECT_THAT(ambushes(configs.configMission()->GetConfigByMission(battle.missionID)),
                    testing::IsEmpty());
    }
}

TEST_F(Campaign, DifficultyAndRewardRise) {
    for (int mission = 2; mission <= kMissions + 1; ++mission) {
        SCOPED_TRACE(mission);
        // Missions 41, 61 and 81 may be easier than the one just before. They are compared with
        // the mission twenty earlier instead, 41 with 21 for example, so each such start still
        // lies above the last.
        const bool isBreather = mission > kByLevels && mission % 20 == 1;
        // Both battles are copied, so the second lookup cannot change the first one before they
        // are compared.
        const BattleConfig before = Battle(mission - (isBreather ? 20 : 1)), now = Battle(mission);
        EXPECT_GT(now.biasHealthZombie, before.biasHealthZombie);
        EXPECT_GT(now.gamemoney, before.gamemoney);
        const auto power = [](const BattleConfig& battle) {
            // A battle without a suggested power falls back on its suggested gun power, so written
            // and computed missions can be compared.
            return battle.SuggestPower > 0 ? battle.SuggestPower : battle.suggestGunPower;
        };
        EXPECT_GT(power(now), power(before));
        EXPECT_GE(now.difficultInfo, before.difficultInfo);
    }
}

// What a shot at a boss's open part counts: at a Ripper's eye twice, half as much again each time. Of those
// at a Chief, who is wide and comes straight on, three in four hit.
double WorthOfShotAt(const ZombieRecord& boss) {
    using enum ZombieModel;
    const ZombieModel kind{boss.zombieType};
    // The caller already counts only half of all shots as hits. Three in four is 1.5 times that,
    // and the Ripper's eye gives 2 * 1.5 = 3.
    if (kind == Chief || kind == Chief2023) return 1.5;
    return kind == RipperBoss || kind == RipperBoss2023 ? 3 : kind == Queen2024 ? 2 : 1;
}

// Half of the player's shots hit. He needs three seconds to see an enemy, and kills one after the other. In
// play a third of the time falls away, since they come in packs and he is stronger.
TEST_F(Campaign, MissionsLastAMinuteOrTwo) {
    for (int mission = 1; mission <= kMissions; ++mission) {
        const BattleConfig& battle = Battle(mission);
        double now = 0, waveBegan = 0;
        int wave = 1;
        for (const ConfigMissionRecord* enemy : Enemies(mission)) {
            // A wave begins when the last enemy of the wave before is dead, so the clock at that
            // moment becomes the start for the spawn times that follow.
            if (std::exchange(wave, enemy->Wave) != enemy->Wave) waveBegan = now;
            // An enemy cannot be shot before he has come and been seen, nor before the one ahead
            // of him is dead; the later of the two counts.
            now = std::max(now, waveBegan + enemy->timeWaitingSpawn + 3);
            const ZombieRecord& kind = *configs.configZombie()->GetZombieRecord(enemy->IDZombie);
            double health = kind.totalHP;
            for (const int id : kind.EquipmentIDs)
                health += configs.configEquipmentNew()->GetEquipmentItemNew(id)->Hp;
            // Seconds are health divided by the damage that lands: two enemies of 100 health with
            // a factor of 1, against a gun power of 20, take 200 / 10 = 20 seconds.
            now += enemy->Number * health * battle.biasHealthZombie / (0.5 * battle.suggestGunPower);
        }
        // The boss is counted after all the enemies, with his armour as extra health. A mission
        // for which no such record is found adds nothing.
        if (const ZombieRecord* boss = configs.configZombie()->GetZombieRecord(battle.bossID))
            now += (boss->totalHP + boss->armor) * battle.biasHealthZombie /
                   (0.5 * battle.suggestGunPower * WorthOfShotAt(*boss));
        // A boss mission may be shorter, from 45 seconds, the others last at least 60, and none
        // exceeds 150. With the third that falls away in play, 150 becomes about 100.
        EXPECT_THAT(now, AllOf(Ge(battle.bossID ? 45 : 60), Le(150))) << mission;
    }
}

// What a new player has left when the tutorial has bought levels 2 to 10, and the second gun of the table.
std::int64_t MoneyAfterTutorial(ConfigManager& configs, const BattleConfig& firstBattle) {
    // Starts from the default money plus the reward of the first battle, and subtracts nine level
    // prices and the gun's. The result is signed, so a shortfall shows as a negative number.
    std::int64_t money = DataPlayerDefault::Default_GameMoney + firstBattle.gamemoney;
    for (int level = 2; level <= kTutorialLevel; ++level)
        money -= configs.configUpgradeDPS()->GetConfigByLevel(level)->price;
    return money - configs.configItem()->records[1]->price;
}

TEST_F(Campaign, TheTutorialCanPayForWhatItBuys) {
    // The gun is found by its place in the table, not by its id. The checks that follow pin down
    // which one that is, so reordering the table fails here before the sum can mislead.
    const ItemConfig& gun = *configs.configItem()->records[1];
    EXPECT_EQ(gun.idItem, 10);
    EXPECT_EQ(gun.isDefault, 0);
    EXPECT_EQ(gun.priceType, 2);
    EXPECT_NE(gun.priceTypeUnlock, 5);
    EXPECT_GT(gun.price, 0);
    // Ending with exactly nothing is still enough.
    EXPECT_GE(MoneyAfterTutorial(configs, Battle(1)), 0);
}

}  // namespace
