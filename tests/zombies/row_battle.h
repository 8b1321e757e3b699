#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "tests/support/arena.h"

namespace Orvale::test {

// The kind of each row of the enemy table, but for those that BossSweep and tests/modes have.
inline std::map<int, int> KindsByRow() {
    std::map<int, int> kinds;
    for (const auto& file : std::filesystem::directory_iterator("assets/Config/Zombie/ConfigZombie")) {
        const std::string theme = file.path().stem();
        if (theme == "Bosses" || theme == "Convoy") continue;
        std::ifstream table(file.path());
        for (std::string line; std::getline(table, line);) {
            const auto cells = engine::Split(line, "\t");
            if (const auto row = engine::ParseInt(cells[0])) kinds[*row] = *engine::ParseInt(cells[1]);
        }
    }
    return kinds;
}

// The first row of each kind.
inline std::vector<int> RowsOfKinds() {
    std::map<int, int> rows;
    for (const auto& [row, kind] : KindsByRow()) rows.emplace(kind, row);
    std::vector<int> found;
    for (const auto& [kind, row] : rows) found.push_back(row);
    return found;
}

// A real battle with one row of the table, through the real director: one enemy a wave, who comes as he does
// in the missions that have him.
class RowBattle : public testing::Test {
protected:
    using Enemy = engine::Ref<ZombieBase>;

    static constexpr int kMission = 11;  // the first in which the player is not spared

    void Begin(int row, const std::string& gun = "AK47", int skin = 0) {
        constexpr int kBurningHazmat = 172, kPatient = 216;  // their death would take the next ones along
        swept = row;
        ConfigMission& missions = *ConfigManager::instance()->configMission();
        ConfigMissionRecord usual;
        for (int mission = 100; mission > 0; --mission)
            for (const ConfigMissionRecord* slot : missions.GetConfigByMission(mission))
                if (slot->IDZombie == swept) usual = *slot;
        int wave = 0;
        for (ConfigMissionRecord* slot : missions.GetConfigByMission(kMission)) {
            slot->IDZombie = swept;
            slot->Wave = ++wave;
            slot->Position = usual.Position;
            slot->strAction = usual.strAction;
            slot->timeWaitingSpawn = 0;
            if (swept == kBurningHazmat || swept == kPatient) slot->maxZombies = 1;
        }
        game.Equip(0, gun, skin);
        game.Begin(kMission);
        DropThoseMadeAhead();
    }

    // The load makes every enemy of a battle. A slot without one takes it from the pool when its turn comes.
    static void DropThoseMadeAhead() {
        for (GPWave& wave : Gameplay::instance()->gamePlayWaves)
            for (const GPWave::Slot& slot : wave.zombieList) {
                if (slot->hasEntered) continue;
                const auto made = std::exchange(slot->zombieTrans, {});
                ZombiePoolManager::Instance()->DeSpawnZombie(*made);
                made->DestroyNow();
            }
    }

    Enemy WaitForNext() {
        Enemy next;
        const auto hasCome = [&] {
            for (const Enemy& enemy : ZombiePoolManager::Instance()->ZombiesActive())
                if (enemy->IsLiving() && enemy->zombieID == swept) next = enemy;
            return static_cast<bool>(next);
        };
        game.RunUntil(hasCome, "the enemy to enter");
        return next;
    }

    // Some lie in wait until they hear a shot, a deer until it is hit, and a Ripper until it is aimed at.
    void WaitUntilHurt(ZombieBase& enemy) {
        game.AimAtTheSky();
        game.Shoot();
        if (enemy.ZOMBIE_TYPE() == ZombieModel::Deer) Arena::Hit(enemy, ZombiePart::BodyUpper, 1);
        const double before = game.Player().CurrentHpRate();
        const auto isHurt = [&] {
            if (enemy.ZOMBIE_TYPE() == ZombieModel::RipperNormal) game.AimAt(enemy.bodyPart->Position());
            return game.Player().CurrentHpRate() < before;
        };
        game.RunUntil(isHurt, "a blow", 90);
    }

    GunBattle game{"mission11"};
    int swept = 0;
};

}  // namespace Orvale::test
