#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The file of battles ends at some point, but the game goes on. ConfigBattle then computes battles: it
// repeats written ones with stronger enemies. This row is for a segment of the computed battles.
struct ConfigLoopMissionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    int CheckpointMission = 0;  // the first battle of the segment, which ends where the next row's begins
    float IncreaseRate = 0;     // how much health the enemies gain with each battle: 0.016 is 1.6 %
    int LoopStart = 0, LoopEnd = 0;  // the first and the last of the written battles that are repeated
    // Factors for the health of the enemies and for the reward in cash, by the battle's difficulty.
    float Easy = 0, Normal = 0, Hard = 0, Hell = 0, RIP = 0;
    float CashEasy = 0, CashNormal = 0, CashHard = 0, CashHell = 0, CashRIP = 0;
    // The power that the game suggests for a battle is the factor of its enemies' health, divided by this
    // number.
    float PowerRequirement = 0;

    void ParseData();  // only checks the row
};

// The rows are sorted by CheckpointMission. The campaign and the tower have a table of this type each.
class ConfigLoopMission : public VAzaveziru::GConfigDataTable<ConfigLoopMissionRecord> {
public:
    ConfigLoopMissionRecord* GetConfigById(int id) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
