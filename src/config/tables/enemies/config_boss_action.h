#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// A step of what a boss does. Times are in seconds, health and damage are shares of 1.
struct BossActionRecord {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;

    int Id = 0;
    int ZombieModel = 0;
    int BossSubId = 0;
    float ActionStateId = 0;
    float MainHp = 0;  // how far the step takes the boss's health
    float WeakpointHp = 0;
    float DmgToPlayer = 0;
    int Loop = 0;
    int DmgReceive = 0;
    float IdleTime = 0;
    float SlowMotionDelay = 0;
    float SlowMotionTime = 0;
    float KnockBackTime = 0;
    int StoneIndex = 0;  // of the thing that it throws
    int Quantity = 0;
    float AnimTime = 0;
    float Speed = 0;
    float Size = 0;
    float StoneRandomRange = 0;
    float Distance = 0;
    float WeakpointDmgRate = 0;  // what hits on the weak point are multiplied with
};

class ConfigBossAction : public VAzaveziru::GConfigDataTable<BossActionRecord> {
public:
    BossActionRecord* GetRecord(int zombieModel, int subId) const;
    BossActionRecord* GetRecord(int zombieModel, int subId, int actionStateId) const;

private:
    void OnDataLoaded() override { RebuildIndexField("Id"); }
};

}  // namespace Orvale
