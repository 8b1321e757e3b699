#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The numbers of one action of a boss, for example of a blow or a throw. Each boss reads only the columns
// that he needs. Times are in seconds.
struct BossActionRecord {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;  // the second line explains the columns

    int Id = 0;
    int ZombieModel = 0;      // the boss, as the number of a ZombieModel
    int BossSubId = 0;        // the boss's level, which is the third number in BattleConfig::bossStr
    float ActionStateId = 0;  // the action, a whole number from the boss's own enumeration ActionState
    float MainHp = 0;         // not used
    // The health of the boss's weak points, or of the thing that he throws. This number is multiplied by the
    // power that the game suggests for the battle, or in a daily raid by the power of the player's own guns.
    float WeakpointHp = 0;
    float DmgToPlayer = 0;  // the player's full health is 100
    int Loop = 0;           // not used
    int DmgReceive = 0;     // not used
    float IdleTime = 0;     // how long the boss pauses after the action
    // Some bosses slow down before a blow, so that the player can hit a weak point. SlowMotionDelay is how
    // long the boss Chief first moves at full speed. SlowMotionTime is how long the boss Sailor stays slow.
    float SlowMotionDelay = 0;
    float SlowMotionTime = 0;
    float KnockBackTime = 0;  // not used
    // Which thing the boss throws, by its number in his list. If the boss Rocky throws stones in a shape,
    // this is the number of the shape.
    int StoneIndex = 0;
    int Quantity = 0;            // Rocky: how many small stones he throws at once
    float AnimTime = 0;          // Rocky: how long he waits with both hands raised before he strikes
    float Speed = 0;             // Ripper: how fast his vines grow; Queen: how fast her ball of blood sways
    float Size = 0;              // Queen: how far her ball of blood sways
    float StoneRandomRange = 0;  // Rocky: how many metres his small stones can land beside their targets
    float Distance = 0;          // not used
    float WeakpointDmgRate = 0;  // not used
};

class ConfigBossAction : public VAzaveziru::GConfigDataTable<BossActionRecord> {
public:
    // The numbers of a certain action, for a boss of the level `subId`. Without `actionStateId`, the result
    // is the boss's first row. Null if there is no such row.
    BossActionRecord* GetRecord(int zombieModel, int subId) const;
    BossActionRecord* GetRecord(int zombieModel, int subId, int actionStateId) const;

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

}  // namespace Orvale
