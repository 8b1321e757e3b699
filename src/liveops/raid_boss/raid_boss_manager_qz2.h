#pragma once

#include <functional>
#include <string>
#include <vector>
#include "core/singleton.h"
#include "engine/core/referable.h"

namespace Orvale {

class ZombieBase;

// The fight against a raid boss. There is none yet.
class RaidBossManager_QZ2 : public Singleton<RaidBossManager_QZ2> {
public:
    RaidBossManager_QZ2();
    ~RaidBossManager_QZ2();

    std::vector<std::string> GetListBundleNames() const { return {}; }
    static void IncreaseRaidPassEXP() {}  // there is no raid pass either
    int CurrentBossId() const;
    int GetMileStoneCurrentBoss() const;  // the player's best
    void CountDamage(double damage) { damageDealt += damage; }

    void SaveHighestDamage(double damage, int /*milestone*/) {
        highestDamage = std::max(highestDamage, damage);
    }
    void SetUpMileStone(double damage) { mileStoneDamage = damage; }
    float MileStonePercent() const {
        return mileStoneDamage > 0 ? static_cast<float>(damageDealt / mileStoneDamage) : 0;
    }
    double CalculateCashReward(int /*milestone*/) const { return 0; }

    double totalDamage = 0, highestDamage = 0;
    bool startCountDown = false;
    int raidBoss_TimeCountDown = 0;
    int bossMilestone_inBattle = 0;
    double damageDealt = 0, mileStoneDamage = 0;
    std::function<void()> onMileStone;
    engine::Ref<ZombieBase> currentRaidBoss;
};

}  // namespace Orvale
