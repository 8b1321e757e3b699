#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/number_list.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_level_design_position.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "guns/gun_system.h"
#include "zombies/zombie_base.h"

// Turns the rows of a mission into waves, and each wave into slots. A slot stands for one enemy, who is made
// here and waits out of sight.
namespace Orvale {

namespace {

// The battle load of a boss battle makes no more enemies of a kind than this. Other battles make all of them.
constexpr int kMostPreparedOfAKind = 8;

// An entry "Summon:group,variant" in ExtentData says that a boss calls this enemy into the fight.
void ReadSummon(WaveZombie& slot, const ConfigLevelDesignPositionRecord& position) {
    for (const std::string& entry : engine::Split(position.ExtentData, ";", engine::EmptyParts::Drop)) {
        const auto parts = engine::Split(entry, ":");
        if (entry.find("Summon") == entry.npos || parts.size() < 2) continue;
        const std::vector<int> numbers = NumberList(parts[1], ",");
        slot.Summoned = true;
        slot.SummonGroup = numbers.at(0);
        slot.SummonVariant = numbers.at(1);
    }
}

}  // namespace

void Gameplay::InitZombieWaves() {
    // If the battle is played again, routines of the last attempt may still run.
    StopAllSpawnZombieCoroutine();
    // The hijack has no rows: its armoured car comes without waves.
    if (GameHub::instance()->missiontype() != MissionType::FarmMode) {
        ReadMissionRows();
        currZombieActive = 0;
        currZombieAlive = 0;
        activeZombieCounts.clear();
        liveZombieCounts.clear();
        currWaveBattle = -1;
    }
    CalculateAllZombieBattle();
}

void Gameplay::ReadMissionRows() {
    ConfigManager& tables = *ConfigManager::instance();
    const MissionType type = GameHub::instance()->missiontype();
    const bool isRaid = IsRaidBattle();
    const ConfigMission* table =
        isRaid ? tables.configMissionRaidboss() : tables.GetConfigMission(UseSpawnZombieVersion, missionID);
    listConfigMissionRecord = table->GetConfigByMission(missionID);
    // The last row belongs to the last wave. Here the waves count from 1.
    numberWaveBattle = listConfigMissionRecord.empty() ? 0 : listConfigMissionRecord.back()->Wave;

    const ConfigZombie* zombies = isRaid ? tables.configZombieRaidBoss() : tables.configZombie();
    const double bias = std::max(currBattle->biasHealthZombie, 1.0);
    for (const ConfigMissionRecord* row : listConfigMissionRecord) {
        ZombieRecord* const zombie = zombies->GetZombieRecord(row->IDZombie);
        // A row with several enemies adds the health of only one, so ZombieBeHit starts the next wave
        // earlier.
        if (zombie) {
            _totalHpPerWave[row->Wave] += bias * zombie->totalHP;
            _trackDmgPerWave.try_emplace(row->Wave, 0);
        }
        // Only missions of the campaign use the speed from the table of enemies.
        const float speed = zombie && type == MissionType::Normal ? zombie->zombieSpeed : row->Speed;
        listZombieBattle.insert(listZombieBattle.end(), row->Number, {zombie, row, speed});
    }
}

void Gameplay::CalculateAllZombieBattle() {
    gamePlayWaves.clear();
    const float delayFactor = DelayFactor();
    for (int number = 1; number <= numberWaveBattle; ++number)
        gamePlayWaves.push_back(PlanWave(number, delayFactor));
    CountKinds();
}

// The stronger a player is for a mission, the less he waits for its enemies. With ten times the suggested
// power, a quarter of the delay is left. The delays between the enemies of one row always stay the same.
float Gameplay::DelayFactor() const {
    if (UseSpawnZombieVersion != 2 || GameHub::instance()->missiontype() != MissionType::Normal) return 1;
    const double suggested =
        currBattle->SuggestPower > 0 ? currBattle->SuggestPower : currBattle->suggestGunPower;
    if (suggested <= 0) return 1;
    const CheatManager& cheats = *CheatManager::Instance();
    const double power =
        cheats.UsePowerRatio() ? suggested * cheats.PowerRatio() : GunSystem::instance()->GetFirePowerUI();
    constexpr double kHighestRatio = 10, kMostSaved = 0.75;
    const double ratio = std::clamp(power / suggested, 1.0, kHighestRatio);
    return static_cast<float>(1 - kMostSaved * (ratio - 1) / (kHighestRatio - 1));
}

GPWave Gameplay::PlanWave(int number, float delayFactor) const {
    std::vector<ConfigLevelDesignPositionRecord*> positions;
    if (UseSpawnZombieVersion == 2)
        positions =
            ConfigManager::instance()->GetConfigLevelDesignPosition(missionID)->GetAllConfigsByMissionID(
                missionID);

    GPWave wave;
    const ConfigMissionRecord* lastRow = nullptr;
    float delay = 0;
    for (int index = 0; index < std::ssize(listZombieBattle); ++index) {
        const auto& [zombie, row, speed] = listZombieBattle[index];
        if (row->Wave != number) continue;
        const bool isFirstOfRow = row != lastRow;
        lastRow = row;
        delay = isFirstOfRow ? delayFactor * row->timeWaitingSpawn : delay + row->timeDelay;
        // The position of an enemy that flies is the number of its route, and no spawn point.
        const bool isKnownPosition =
            row->Position < zombieSpawnPoints.size() || (zombie && IsZombieCanFly(zombie->zombieType));
        WaveZombie& slot =
            wave.zombies.emplace_back(WaveZombie{.index = index,
                                                 .spawnPoint = isKnownPosition ? row->Position : 0,
                                                 .delayTime = delay,
                                                 .idInMission = row->ID});
        const auto position = std::ranges::find(positions, row->ID, &ConfigLevelDesignPositionRecord::ID);
        if (position != positions.end()) ReadSummon(slot, **position);
        // Every row has these two values for the whole wave, and the last row decides.
        wave.alert = row->Alert == 1;
        wave.maxZombies = std::min<int>(row->maxZombies, GetMaxZombieByDevice());
    }
    wave.totalAmountZombie = static_cast<int>(wave.zombies.size());
    wave.remainZombie = wave.totalAmountZombie;
    return wave;
}

// Sets how many enemies of each kind are prepared: as many as the wave with the most of them has.
void Gameplay::CountKinds() {
    CountByKind bosses;
    if (IsCentralBossMission()) SetBossNumber(bosses);
    if (gamePlayWaves.empty() && IsTimedBattle()) maxSpawnZombie = bosses;  // a fight with the boss alone
    for (const GPWave& wave : gamePlayWaves) {
        CountByKind counts = bosses;
        for (const WaveZombie& slot : wave.zombies)
            if (const ZombieRecord* zombie = listZombieBattle[slot.index].zombie)
                ++counts[zombie->zombieType];
        for (const auto& [kind, count] : counts) {
            maxSpawnZombie[kind] = std::max(maxSpawnZombie[kind], count);
            SetMaxZombieType(kind);
        }
    }
}

// Only lowers the number of prepared enemies to its limit.
void Gameplay::SetMaxZombieType(int kind) {
    maxSpawnZombie[kind] = std::min(maxSpawnZombie[kind], kMostPreparedOfAKind);
}

int Gameplay::MaxZombieSpawnInBattle(ZombieModel kind) const {
    const auto count = maxSpawnZombie.find(engine::Index(kind));
    return count == maxSpawnZombie.end() ? 0 : count->second;
}

// ---- Slots

GPWave::Slot Gameplay::MakeSlot(const WaveZombie& planned) const {
    const auto& [zombie, row, speed] = listZombieBattle[planned.index];
    return std::make_shared<ZombieSpawned>(ZombieSpawned{.zombieId = row->IDZombie,
                                                         .zombieIdInMission = planned.idInMission,
                                                         .zombieType = zombie ? zombie->zombieType : 0,
                                                         .spawnPointIndex = planned.spawnPoint,
                                                         .zombieMoveSpeed = speed,
                                                         .zombieAction = row->strAction,
                                                         .spawnImmediately = row->spawnImmediately == 1,
                                                         .highlightColor = row->highlightColor,
                                                         .baseScore = row->baseScore,
                                                         .isBonus = row->bonusForAR == 1});
}

// Makes the slot's enemy, who then waits at ZOMBIE_HIDDEN_PLACE. False if the pool has no such enemy.
bool Gameplay::CreateZombie(ZombieSpawned& slot, int wave, ZombieEgg* egg) {
    slot.zombieTrans = SpawnInitZombieType(slot.zombieId, slot.zombieType, egg, wave);
    if (!slot.zombieTrans) return false;
    slot.zombieBase = slot.zombieTrans->Get<ZombieBase>();
    slot.zombieBase->IDInMission = slot.zombieIdInMission;
    return true;
}

// Makes every enemy during the load, because making them in the fight would cost time there.
void Gameplay::LoadWaveNormal() {
    totalZombie = 0;
    curSpawnedZombie.clear();
    for (int index = 0; GPWave & wave : gamePlayWaves) {
        wave.zombieList.clear();
        for (const WaveZombie& planned : wave.zombies) {
            ZombieSpawned& slot = *wave.zombieList.emplace_back(MakeSlot(planned));
            // The number of the row only serves error messages. With version 0 they don't get it.
            if (UseSpawnZombieVersion == 0) slot.zombieIdInMission = 0;
            if (!CreateZombie(slot, index)) engine::log::Error("Null zombie " + engine::ToText(slot.Kind()));
            ++curSpawnedZombie[slot.zombieType];
            ++totalZombie;
        }
        ++index;
    }
}

// The enemies of a boss battle can come several times, so not all are made during the load. SpawnZombie makes
// those beyond MaxZombieSpawnInBattle when their turn comes. Battles with beacons are loaded in the same way.
void Gameplay::LoadWaveBoss() {
    totalZombie = 0;
    const GPWave::Slot boss = InitBoss();
    for (GPWave& wave : gamePlayWaves) {
        wave.zombileBoss = boss;
        wave.otherBoss.clear();
        wave.zombieList.clear();
        for (const WaveZombie& planned : wave.zombies) {
            const GPWave::Slot slot = wave.zombieList.emplace_back(MakeSlot(planned));
            if (curSpawnedZombie[slot->zombieType] < MaxZombieSpawnInBattle(slot->Kind())) {
                ++curSpawnedZombie[slot->zombieType];
                if (CreateZombie(*slot, /*wave=*/0) && slot->zombieBase->IsBoss())
                    wave.otherBoss.push_back(slot);
            }
            ++totalZombie;
        }
    }
}

}  // namespace Orvale
