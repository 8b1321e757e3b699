#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/core/describe.h"
#include "engine/core/referable.h"
#include "game/day_tries.h"
#include "game/records/user_pass_data.h"

namespace Orvale {

class ZombieBase;
struct ConfigRaidBossBoxGachaRecord;
struct ConfigRewardScaleRaidBossRecord;
struct MissingBundles;
struct Prize;
struct RaidbossRecord;

// What is kept of the daily raid. The last four lists go together: one entry for each boss met so far.
struct RaidBossSaveData_QZ2 {
    DESCRIBED_RECORD()
    std::int64_t configId = 0;
    int current_RaidBoss_Id = 0;
    int current_RaidBoss_mileStone = 0;  // of the latest battle
    int raidBoss_Limit_Perday = 0, raidBoss_Limit_Ads_Perday = 2;
    std::int64_t raidBoss_StartTimeTicks = 0, timeGenerateNewBoss = 0;
    int current_Boss_Index = 0;  // the row that the next midnight brings
    std::vector<std::int64_t> lst_Boss_Id;
    std::vector<double> lst_Highest_Damage, lst_LastBattle_Damage;
    std::vector<int> lst_BossMileStone;
    int damageScale = 0;
};

// The daily raid: a boss who can't be killed, for as much damage as the player can do in a minute. Each time
// the damage reaches the boss's health is a milestone, after which he has more. A new boss comes at midnight.
// The milestones pay cash and a box of cards; a sweep pays the best ones without a fight.
class RaidBossManager_QZ2 : public Singleton<RaidBossManager_QZ2> {
public:
    using Payment = DayTries::Payment;

    RaidBossManager_QZ2();
    ~RaidBossManager_QZ2();

    // ---- The boss of the day
    void Init();  // reads the player's record; one who has none gets his first boss
    void GenerateNewBoss(bool refreshView);
    std::int64_t GetCurrentRemainTime_RaidBoss();  // ticks; brings the next boss when he is due
    void GenerateBossByIndex(int index);           // for the console
    DayTries Tries();
    void CheatAddLimitPerDay(int amount);
    void CheatAddLimitAdsPerDay(int amount);
    bool TakeAdTry();  // an ad has been watched: it becomes a free try

    // ---- Fighting and sweeping. False when no try is left for it.
    bool StartRaidBossMission();
    bool OnShowPopUpSweep(Payment payment);
    static void IncreaseRaidPassEXP();

    // ---- In battle
    void SetUpMileStone(double damageMileStone, ZombieBase* raidBoss);
    void CountDamage(double damage);
    float MileStonePercent() const {
        return current_Damage_MileStone > 0
                   ? static_cast<float>(damage_PerMilestone / current_Damage_MileStone)
                   : 0;
    }
    float RaidbossRatio() const;  // of the time that is left
    bool CanCheckNextPhaseBoss() const { return bossMilestone_inBattle > 0; }

    double totalDamage = 0, damage_PerMilestone = 0, current_Damage_MileStone = 0;
    int bossMilestone_inBattle = 0;
    float raidBoss_TimeCountDown = 0;
    bool startCountDown = false;  // from the boss's entrance on
    engine::Ref<ZombieBase> CurrentRaidBoss;
    std::function<void()> action_ResetBossHP;

    // ---- What it pays
    void SaveHighestDamage(double damage, int mileStone);
    // `getCurrentMileStone`: for the best milestone that he has reached with this boss, else for this
    // battle's.
    float CalculateCashReward(bool getCurrentMileStone) const;
    int GetMileStoneCurrentBoss() const;  // the player's best
    ConfigRewardScaleRaidBossRecord GetRaidBossRewardScale() const;
    Prize BoxReward(bool getCurrentMileStone) const;
    const ConfigRaidBossBoxGachaRecord* CalculateBoxGachaReward() const;

    // ---- Bundles that a raid needs, by their names without ".qzobj"
    static std::vector<std::string> GetZombieToDownload();
    static std::vector<std::string> GetSceneToDownload();
    static std::vector<std::string> GetListBundleNames();
    static inline engine::PerRun<bool> IsBundleDownloaded;

    // ---- The season pass that raids feed
    std::vector<ClaimedPair> LstClaimed_RewardPass() const;
    void SetLstClaimed_RewardPass(const std::vector<ClaimedPair>& claimed) const;

    RaidBossSaveData_QZ2 current_SaveData_RaidBoss_QZ2;
    double highestDamage = 0, lastBattleDamage = 0;  // of the current boss, when Init ran
    std::function<void()> action_SweepComplete;

private:
    bool Read(const std::string& stored);
    void TakeBoss(RaidbossRecord& boss);
    std::size_t IndexOfBoss();  // in the lists, which get an entry for him
    void ClearBattle();
    void Keep() const;  // in the save record, which the next save writes
    void Save() const;
    void IncreaseMilesTone();
    int MileStone(bool getCurrentMileStone) const;

    std::size_t indexCurrentBoss = 0;
};

}  // namespace Orvale
