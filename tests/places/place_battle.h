/*
 * Builds a battle in a chosen place by overwriting the configuration rows of one mission before
 * that battle starts. The constructor sets the mission's row and parks all its enemy slots, Send
 * wakes the slots one after another, and Begin starts the battle and waits until it is ready. Row
 * and Slots hand out the live records of the tables, so edits belong before Begin.
 */
#pragma once

#include <string>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "debug/cheats/cheat_manager.h"
#include "tests/support/gun_battle.h"

namespace Orvale::test {

// Rows of the table of positions.
enum Place : std::uint8_t { kCity = 1, kJungle = 2, kManor = 4, kHarbour = 7, kRailRoad = 8, kWinter = 206 };

// A battle in a place of the test's choice: without weather, walks and portals, and nobody comes unless he is
// sent.
class PlaceBattle : public GunBattle {
public:
    // kNever lies far above the waits of 1, 2, 3 and so on that Send gives out, so a slot it has
    // not touched stays parked.
    static constexpr int kMission = 12, kNever = 100'000;

    explicit PlaceBattle(Place place) : GunBattle("mission11") {
        Row().idPosition = place, Row().PlayerPos = 0, Row().strSetWeather = "0", Row().gift = "";
        for (ConfigMissionRecord* slot : Slots()) {
            slot->IDZombie = slot->Wave = 1;
            slot->Position = 0;  // each point keeps a place for its next one
            slot->timeWaitingSpawn = kNever;
            slot->strAction.clear();
        }
    }

    // Before the battle.
    static BattleConfig& Row(int mission = kMission) {
        return *ConfigManager::instance()->configBattle()->GetConfigByID(mission, true, MissionType::Normal);
    }
    void Send(int row, int spawnPoint, const std::string& action = {}) {
        // The first call takes slot 0 with a wait of 1, the second slot 1 with a wait of 2, so the
        // enemies come one by one.
        ConfigMissionRecord& slot = *Slots().at(sent++);
        slot.IDZombie = row, slot.Position = spawnPoint, slot.strAction = action,
        slot.timeWaitingSpawn = static_cast<float>(sent);
    }

    void Begin() {
        StartBattle(kMission);
        CutSceneManager::instance()->CutSceneDone();
        WaitUntilReady();
        CheatManager::instance()->SetIsImmortal(true);
    }
    engine::Ref<ZombieBase> FirstEnemy() {
        RunUntil([] { return !Enemies().empty(); }, "the enemy");
        // The wait comes first because front() of an empty vector is undefined.
        return Enemies().front();
    }
    // The vector is returned by value, so a caller may switch enemies off while it walks through
    // it.
    static std::vector<engine::Ref<ZombieBase>> Enemies() {
        return ZombiePoolManager::Instance()->ZombiesActive();
    }
    static bool IsAtPlayer(const ZombieBase& enemy) {
        return (enemy.Position() - Player().Position()).Flat().Length() < 3.5f;
    }

private:
    static ConfigMission::Rows Slots() {
        return ConfigManager::instance()->configMission()->GetConfigByMission(kMission);
    }

    std::size_t sent = 0;
};

}  // namespace Orvale::test
