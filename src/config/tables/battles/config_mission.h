#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A part of a wave: one or more zombies of the same kind, who come one after the other from the same place. A
// mission usually has several waves, and a wave several rows. A row can also bring crates or zombie eggs.
struct ConfigMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int Mission = 0;             // the mission to which the row belongs, BattleConfig::missionID
    int Wave = 0;                // from 1
    std::uint8_t Alert = 0;      // not used yet
    int IDZombie = 0;            // ZombieRecord::zombieId, or the id of a crate or an egg: see kFirstCrate
    std::uint8_t Number = 0;     // how many zombies the row brings
    std::uint16_t Position = 0;  // the number of the spawn point, or of the route of flying zombies
    float Speed = 0;  // metres a second. Missions of the campaign ignore it and use ZombieRecord::zombieSpeed
    float timeWaitingSpawn = 0;  // seconds from the wave's start until the row's first zombie comes
    // How many zombies of the whole wave may be in the fight at once. All rows of a wave should have the same
    // number. If they differ, the last row decides.
    std::uint8_t maxZombies = 0;
    float timeDelay = 0;  // seconds between two zombies of the row
    // Instructions for the zombies, such as a route. docs/enemy_kinds.md describes the formats.
    std::string strAction;
    std::uint8_t spawnImmediately = 0;  // 1: the zombies come when the wave begins, even beyond maxZombies
    std::string highlightColor;         // a colour in which the zombies shine, hexadecimal; empty for none
    float baseScore = 0;                // not used yet
    std::uint8_t bonusForAR = 0;        // 1: bonus zombies, which only come in augmented reality (AR)

    ConfigMissionRecord CloneConfig() const { return *this; }

    // Whether the row's first zombie may come now. `wave` is the wave that runs, and `currentWaveTime` the
    // time at which this wave began (not its duration). Rows of earlier waves may always come.
    bool CheckSpawn(int wave, float currentWaveTime) const;

    // Crates have the ids from kFirstCrate on, and eggs those from kFirstEgg on. All lower ids, and those
    // from kAfterEggs on, are zombies.
    static constexpr int kFirstCrate = 65000, kFirstEgg = 65300, kAfterEggs = 100000;
    bool IsCrate() const { return IDZombie >= kFirstCrate && IDZombie < kFirstEgg; }
    bool IsEgg() const { return IDZombie >= kFirstEgg && IDZombie < kAfterEggs; }
    bool IsZombie() const { return !IsCrate() && !IsEgg(); }
};

// The waves of all missions.
class ConfigMission : public VAzaveziru::GConfigDataTable<ConfigMissionRecord> {
public:
    using Rows = std::vector<ConfigMissionRecord*>;

    // The mission's rows of zombies, sorted by wave and then by timeWaitingSpawn.
    Rows GetConfigByMission(int missionID) const;
    // All rows of the mission, also those of crates and eggs, in the order of the file.
    Rows GetAllConfigByMission(int missionID) const;
    Rows GetEggConfigByMission(int missionID) const;
    Rows GetCrateConfigByMission(int missionID) const;

    int GetNumberWaveByMission(int missionID) const;  // the last wave with zombies; 0 if there is none
    // The ids of the mission's zombies, crates and eggs, each once. In the table, the rows of a mission must
    // stand together: the search ends at the first row of another mission after them.
    std::vector<int> GetAllZombieId(int missionId) const;
    std::vector<int> GetMissionId(int fromwave, int towave) const;  // missions with zombies in these waves

    static std::vector<ConfigMissionRecord> CloneMission(const Rows& list);

    // ---- For two older modes whose waves never end, Endless and AR. The game doesn't use them now.
    //
    // These functions choose a random mission that has zombies in the waves from `fromwave` to `towave`, and
    // return copies of its rows. `mission` becomes the number of this mission.
    //
    // Each mode needs a table of its own, because the functions choose from all missions of the table. The
    // game has no such table now. The functions expect only the first waves in it. For later waves, they
    // choose a mission of earlier waves, and change the column Wave of the copies so that they begin with
    // `fromwave`.
    std::vector<ConfigMissionRecord> GetConfigEndlessMission(int fromwave, int towave, int& mission) const;
    std::vector<ConfigMissionRecord> GetConfigARMission(int fromwave, int towave, int& mission);
    bool IsBonusWave(int wave) const;  // whether any mission has bonus zombies in this wave of an AR battle

    std::uint8_t waveARoffset = 0;  // what the last GetConfigARMission added to the column Wave

private:
    // A block is five waves: block 1 is the waves 1 to 5, block 2 the waves 6 to 10, and so on.
    struct Blocks {
        int first, last;
    };
    std::vector<int> MissionsOfRandomBlock(Blocks blocks) const;
    // Returns copies of the zombie rows of one of `missions`, whose number it stores in `mission`.
    std::vector<ConfigMissionRecord> CloneRandomMission(const std::vector<int>& missions, int& mission) const;
};

}  // namespace Orvale
