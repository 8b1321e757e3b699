#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// Battles from CheckpointMission on are copies of written ones, over and over, that grow harder.
struct ConfigLoopMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int CheckpointMission = 0;  // the first battle of this segment; the next row's is the next segment
    float IncreaseRate = 0;     // of the health, a battle
    int LoopStart = 0;          // the written battles that are repeated
    int LoopEnd = 0;
    float Easy = 0, Normal = 0, Hard = 0, Hell = 0, RIP = 0;                      // factors of the health
    float CashEasy = 0, CashNormal = 0, CashHard = 0, CashHell = 0, CashRIP = 0;  // and of the reward
    float PowerRequirement = 0;  // health for which a power of 1 is suggested

    void ParseData();
};

// How the game goes on after its written battles. Rows are in the order of their checkpoints.
class ConfigLoopMission : public VAzaveziru::GConfigDataTable<ConfigLoopMissionRecord> {
public:
    ConfigLoopMissionRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
