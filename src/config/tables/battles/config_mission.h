#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// One row of a wave: so many objects of one kind that come one after the other from one place.
struct ConfigMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;
    int Wave = 0;  // from 1
    std::uint8_t Alert = 0;
    int IDZombie = 0;  // or a crate or an egg
    std::uint8_t Number = 0;
    std::uint16_t Position = 0;  // the spawn point
    float Speed = 0;
    float timeWaitingSpawn = 0;   // from the wave's start to the first object
    std::uint8_t maxZombies = 0;  // of the wave that are alive at once
    float timeDelay = 0;          // between two objects
    std::string strAction;        // for the zombies
    std::uint8_t spawnImmediately = 0;
    std::string highlightColor;
    float baseScore = 0;
    std::uint8_t bonusForAR = 0;

    ConfigMissionRecord CloneConfig() const { return *this; }

    // Whether the row's turn has come, `wave` having begun at currentWaveTime.
    bool CheckSpawn(int wave, float currentWaveTime) const;

    static constexpr int kFirstCrate = 65000, kFirstEgg = 65300, kAfterEggs = 100000;
    bool IsCrate() const { return IDZombie >= kFirstCrate && IDZombie < kFirstEgg; }
    bool IsEgg() const { return IDZombie >= kFirstEgg && IDZombie < kAfterEggs; }
    bool IsZombie() const { return !IsCrate() && !IsEgg(); }
};

// The waves of missions. Rows of crates and eggs stand among those of zombies, and most finders leave them
// out.
class ConfigMission : public VAzaveziru::GConfigDataTable<ConfigMissionRecord> {
public:
    using Rows = std::vector<ConfigMissionRecord*>;

    Rows GetConfigByMission(int missionID) const;  // zombies, by wave and then by the time they wait
    Rows GetAllConfigByMission(int missionID) const;
    Rows GetEggConfigByMission(int missionID) const;
    Rows GetCrateConfigByMission(int missionID) const;

    int GetNumberWaveByMission(int missionID) const;       // 0 without zombies
    std::vector<int> GetAllZombieId(int missionId) const;  // each once, of the mission's first block of rows
    std::vector<int> GetMissionId(int fromwave, int towave) const;  // those with zombies in these waves

    static std::vector<ConfigMissionRecord> CloneMission(const Rows& list);

    // The zombies of a random mission for a mode without end, which asks for the waves it comes to next.
    // Beyond the written waves, or where there are none, a random block of five waves takes their place.
    std::vector<ConfigMissionRecord> GetConfigEndlessMission(int fromwave, int towave, int& mission) const;
    std::vector<ConfigMissionRecord> GetConfigARMission(int fromwave, int towave, int& mission);
    bool IsBonusWave(int wave) const;

    std::uint8_t waveARoffset = 0;  // what was added to the waves of the last AR mission's rows

private:
    // Waves 5n-4 to 5n, for n in a range.
    struct Blocks {
        int first, last;
    };
    std::vector<int> MissionsOfRandomBlock(Blocks blocks) const;
    std::vector<ConfigMissionRecord> CloneRandomMission(const std::vector<int>& missions, int& mission) const;
};

}  // namespace Orvale
