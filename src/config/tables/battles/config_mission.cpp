#include "config/tables/battles/config_mission.h"

#include <algorithm>
#include <tuple>

#include "core/list_extensions.h"
#include "game/helpers/c_debug.h"
#include "game/time_scale_manager.h"

namespace Orvale {

// An empty cell counts as the text beside its field.
DESCRIBE(ConfigMissionRecord, ID, (Mission, "0"), (Wave, "0"), (Alert, "0"), (IDZombie, "0"), (Number, "0"),
         (Position, "0"), (Speed, "0"), (timeWaitingSpawn, "0"), (maxZombies, "0"), (timeDelay, "0"),
         strAction, (spawnImmediately, "0"), highlightColor, (baseScore, "0"), (bonusForAR, "0"))
CONFIG_TABLE(ConfigMission)

namespace {

constexpr int kWavesOfBlock = 5;
// The tables of the two modes without end stop before these waves.
constexpr int kFirstEndlessWaveWithoutRows = 46;
constexpr int kFirstARWaveWithoutRows = 21;

void AddOnce(std::vector<int>& ids, int id) {
    if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
}

void MoveWaves(std::vector<ConfigMissionRecord>& rows, int by) {
    for (ConfigMissionRecord& row : rows) row.Wave += by;
}

}  // namespace

bool ConfigMissionRecord::CheckSpawn(int wave, float currentWaveTime) const {
    if (Wave != wave) return Wave < wave;
    return TimeScaleManager::ScaledTime() >= currentWaveTime + timeWaitingSpawn;
}

// ---- Rows of one mission

ConfigMission::Rows ConfigMission::GetConfigByMission(int missionID) const {
    CDebug::Log("ConfigMission::GetConfigByMission");  // does nothing at present
    Rows rows = FindAll([&](const auto& row) { return row.Mission == missionID && row.IsZombie(); });
    std::ranges::stable_sort(rows, {},
                             [](const auto* row) { return std::tuple(row->Wave, row->timeWaitingSpawn); });
    return rows;
}

ConfigMission::Rows ConfigMission::GetAllConfigByMission(int missionID) const {
    return FindAll([&](const auto& row) { return row.Mission == missionID; });
}

ConfigMission::Rows ConfigMission::GetEggConfigByMission(int missionID) const {
    return FindAll([&](const auto& row) { return row.Mission == missionID && row.IsEgg(); });
}

ConfigMission::Rows ConfigMission::GetCrateConfigByMission(int missionID) const {
    return FindAll([&](const auto& row) { return row.Mission == missionID && row.IsCrate(); });
}

int ConfigMission::GetNumberWaveByMission(int missionID) const {
    const Rows rows = GetConfigByMission(missionID);
    return rows.empty() ? 0 : rows.back()->Wave;
}

std::vector<int> ConfigMission::GetAllZombieId(int missionId) const {
    std::vector<int> ids;
    for (const ConfigMissionRecord* row : records) {
        if (row->Mission == missionId)
            AddOnce(ids, row->IDZombie);
        else if (!ids.empty())
            break;  // the rows of a mission stand together, so the rest of the table need not be searched
    }
    return ids;
}

std::vector<int> ConfigMission::GetMissionId(int fromwave, int towave) const {
    std::vector<int> missions;
    for (const ConfigMissionRecord* row : records)
        if (row->IsZombie() && row->Wave >= fromwave && row->Wave <= towave) AddOnce(missions, row->Mission);
    return missions;
}

std::vector<ConfigMissionRecord> ConfigMission::CloneMission(const Rows& list) {
    std::vector<ConfigMissionRecord> copies;
    for (const ConfigMissionRecord* row : list) copies.push_back(row->CloneConfig());
    return copies;
}

// ---- The two modes without end, Endless and AR

// The missions of one of these blocks of waves. Blocks without missions are never chosen.
std::vector<int> ConfigMission::MissionsOfRandomBlock(Blocks blocks) const {
    std::vector<std::vector<int>> missionsOfBlocks;
    for (int block = blocks.first; block <= blocks.last; ++block) {
        const int lastWave = block * kWavesOfBlock;
        std::vector<int> missions = GetMissionId(lastWave - kWavesOfBlock + 1, lastWave);
        if (!missions.empty()) missionsOfBlocks.push_back(std::move(missions));
    }
    return ListExtensions::RandomElement(missionsOfBlocks);
}

std::vector<ConfigMissionRecord> ConfigMission::CloneRandomMission(const std::vector<int>& missions,
                                                                   int& mission) const {
    mission = ListExtensions::RandomElement(missions);  // 0 if the list is empty
    return missions.empty() ? std::vector<ConfigMissionRecord>{} : CloneMission(GetConfigByMission(mission));
}

std::vector<ConfigMissionRecord> ConfigMission::GetConfigEndlessMission(int fromwave, int towave,
                                                                        int& mission) const {
    std::vector<int> missions;
    if (fromwave < kFirstEndlessWaveWithoutRows) missions = GetMissionId(fromwave, towave);
    const bool isShifted = missions.empty();                  // whether the copies get other wave numbers
    if (isShifted) missions = MissionsOfRandomBlock({7, 9});  // the waves 31 to 45
    std::vector<ConfigMissionRecord> rows = CloneRandomMission(missions, mission);
    if (isShifted && !rows.empty()) MoveWaves(rows, fromwave - rows.front().Wave);
    return rows;
}

std::vector<ConfigMissionRecord> ConfigMission::GetConfigARMission(int fromwave, int towave, int& mission) {
    waveARoffset = 0;
    // Only the copies for the waves from 21 on get other wave numbers. For earlier waves, the copies keep the
    // numbers of the table. (GetConfigEndlessMission changes them whenever it needs a random block.)
    const bool isShifted = fromwave >= kFirstARWaveWithoutRows;
    std::vector<int> missions;
    if (!isShifted) missions = GetMissionId(fromwave, towave);
    if (missions.empty()) missions = MissionsOfRandomBlock({1, 4});  // the waves 1 to 20
    std::vector<ConfigMissionRecord> rows = CloneRandomMission(missions, mission);
    if (isShifted && !rows.empty()) {
        waveARoffset = static_cast<std::uint8_t>(fromwave - rows.front().Wave);
        MoveWaves(rows, waveARoffset);
    }
    return rows;
}

bool ConfigMission::IsBonusWave(int wave) const {
    if (wave >= kFirstARWaveWithoutRows) wave -= waveARoffset;  // the wave's number in the table
    return FindFirst(
        [&](const auto& row) { return row.IsZombie() && row.Wave == wave && row.bonusForAR == 1; });
}

}  // namespace Orvale
