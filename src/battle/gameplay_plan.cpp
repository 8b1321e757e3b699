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

// From a mission's rows to its waves and slots, and an enemy that waits out of sight for each slot.
namespace Orvale {

namespace {

constexpr int kMostPreparedOfAKind = 8;

// A row's "Summon:group,variant" says that a boss brings its enemies in.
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
    StopAllSpawnZombieCoroutine();  // of a battle that is played again: their waves are about to go
    if (GameHub::instance()->missiontype() != MissionType::FarmMode) {
        ReadMissionRows();
        currZombieActive = currZombieAlive = 0;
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
    numberWaveBattle = listConfigMissionRecord.empty() ? 0 : listConfigMissionRecord.back()->Wave;

    const ConfigZombie* zombies = isRaid ? tables.configZombieRaidBoss() : tables.configZombie();
    const double bias = std::max(currBattle->biasHealthZombie, 1.0);
    for (const ConfigMissionRecord* row : listConfigMissionRecord) {
        ZombieRecord* const zombie = zombies->GetZombieRecord(row->IDZombie);
        if (zombie) {  // once for a row, however many enemies it brings
            _totalHpPerWave[row->Wave] += bias * zombie->totalHP;
            _trackDmgPerWave.try_emplace(row->Wave, 0);
        }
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

// A player who is far too strong for a mission waits less for its enemies: a quarter, at ten times the power.
float Gameplay::DelayFactor() const {
    if (UseSpawnZombieVersion != 2 || GameHub::instance()->missiontype() != MissionType::Normal) return 1;
    const double suggested =
        currBattle->SuggestPower > 0 ? currBattle->SuggestPower : currBattle->suggestGunPower;
    if (suggested <= 0) return 1;
    const CheatManager& cheats = *CheatManager::Instance();
    const double power =
        cheats.UsePowerRatio() ? suggested * cheats.PowerRatio() : GunSystem::instance()->GetFirePowerUI();
    return static_cast<float>(1 - 0.75 * (std::clamp(power / suggested, 1.0, 10.0) - 1) / 9);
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
        delay =
            std::exchange(lastRow, row) == row ? delay + row->timeDelay : delayFactor * row->timeWaitingSpawn;
        const bool isOnMap =
            row->Position < zombieSpawnPoints.size() || (zombie && IsZombieCanFly(zombie->zombieType));
        WaveZombie& slot =
            wave.zombies.emplace_back(WaveZombie{index, isOnMap ? row->Position : 0, delay, row->ID});
        const auto position = std::ranges::find(positions, row->ID, &ConfigLevelDesignPositionRecord::ID);
        if (position != positions.end()) ReadSummon(slot, **position);
        wave.alert = row->Alert == 1;
        wave.maxZombies = std::min<int>(row->maxZombies, GetMaxZombieByDevice());
    }
    wave.remainZombie = wave.totalAmountZombie = static_cast<int>(wave.zombies.size());
    return wave;
}

// How many of each kind to prepare: as many as its fullest wave has.
void Gameplay::CountKinds() {
    CountByKind bosses;
    if (IsCentralBossMission()) SetBossNumber(bosses);
    if (gamePlayWaves.empty() && IsTimedBattle()) maxSpawnZombie = bosses;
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

bool Gameplay::CreateZombie(ZombieSpawned& slot, int wave, ZombieEgg* egg) {
    slot.zombieTrans = SpawnInitZombieType(slot.zombieId, slot.zombieType, egg, wave);
    if (!slot.zombieTrans) return false;
    slot.zombieBase = slot.zombieTrans->Get<ZombieBase>();
    slot.zombieBase->IDInMission = slot.zombieIdInMission;
    return true;
}

// Every enemy is made now, so that the fight makes none.
void Gameplay::LoadWaveNormal() {
    totalZombie = 0;
    curSpawnedZombie.clear();
    for (int index = 0; GPWave & wave : gamePlayWaves) {
        wave.zombieList.clear();
        for (const WaveZombie& planned : wave.zombies) {
            ZombieSpawned& slot = *wave.zombieList.emplace_back(MakeSlot(planned));
            if (UseSpawnZombieVersion == 0) slot.zombieIdInMission = 0;
            if (!CreateZombie(slot, index)) engine::log::Error("Null zombie " + engine::ToText(slot.Kind()));
            ++curSpawnedZombie[slot.zombieType];
            ++totalZombie;
        }
        ++index;
    }
}

// A boss's escort comes again and again: only a few of each kind are made ahead.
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
                if (CreateZombie(*slot, 0) && slot->zombieBase->IsBoss()) wave.otherBoss.push_back(slot);
            }
            ++totalZombie;
        }
    }
}

}  // namespace Orvale
