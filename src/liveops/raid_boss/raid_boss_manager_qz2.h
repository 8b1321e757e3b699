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

// The saved record of the daily raid. The four lists have one entry for each boss that the player has met so
// far.
struct RaidBossSaveData_QZ2 {
    DESCRIBED_RECORD()
    std::int64_t configId = 0;           // the row of today's boss in ConfigRaidboss
    int current_RaidBoss_Id = 0;         // the boss's number in the table of enemies
    int current_RaidBoss_mileStone = 0;  // the milestones of the latest battle
    // The free tries that are left today, and those for ads.
    int raidBoss_Limit_Perday = 0, raidBoss_Limit_Ads_Perday = 2;
    // When today's boss came, and the midnight at which the next one comes. In ticks.
    std::int64_t raidBoss_StartTimeTicks = 0, timeGenerateNewBoss = 0;
    int current_Boss_Index = 0;  // the position of the next day's boss in ConfigRaidboss
    std::vector<std::int64_t> lst_Boss_Id;
    std::vector<double> lst_Highest_Damage, lst_LastBattle_Damage;
    std::vector<int> lst_BossMileStone;  // the most milestones in one raid
    int damageScale = 0;  // 0 if an older version saved the damages, when guns did more damage; else 1
};

// The rules of the daily raid. The player shoots for a minute at a boss who can't be killed. When his damage
// equals the boss's health, he has reached a milestone, and the boss gets new health, and more than before.
// The player gets cash and a box of cards, which grow with his milestones. A sweep pays for his best raid
// again, without a fight. Another boss comes at midnight. See docs/raids.md.
//
// "QZ2" in the names only marks a newer version. The older raid is the squad raid, in RaidBossController.
class RaidBossManager_QZ2 : public Singleton<RaidBossManager_QZ2> {
public:
    using Payment = DayTries::Payment;

    RaidBossManager_QZ2();
    ~RaidBossManager_QZ2();

    // ---- The boss of the day
    void Init();  // reads the player's record; if there is none, the first boss comes
    void GenerateNewBoss(bool refreshView);  // `refreshView` draws the raid's screen anew, if it is open
    // The ticks until the next boss comes. If he is due, this call brings him, and returns 0 or less.
    std::int64_t GetCurrentRemainTime_RaidBoss();
    DayTries Tries();  // the tries and tickets that are left; refers to the record, so it can change them
    // Turns a try for an ad into a free one. Called after the player has watched the ad. False if none was
    // left.
    bool TakeAdTry();

    // ---- For the developers' console
    void GenerateBossByIndex(int index);      // despite its name, chooses the next day's boss
    void CheatAddLimitPerDay(int amount);     // adds free tries for today
    void CheatAddLimitAdsPerDay(int amount);  // adds tries for ads for today

    // ---- Fighting and sweeping
    bool StartRaidBossMission();             // only spends a try; false if none is left
    bool OnShowPopUpSweep(Payment payment);  // sweeps; false without a try or without the raid pass
    static void IncreaseRaidPassEXP();       // adds the experience for one raid or sweep to the raid pass

    // ---- In battle
    // `damageMileStone` is the damage from one milestone to the next, which is the boss's health.
    void SetUpMileStone(double damageMileStone, ZombieBase* raidBoss);
    void CountDamage(double damage);  // called when the player hits the boss
    // The part of the way to the next milestone, from 0 to 1.
    float MileStonePercent() const {
        return current_Damage_MileStone > 0
                   ? static_cast<float>(damage_PerMilestone / current_Damage_MileStone)
                   : 0;
    }
    // The part of the battle's time that is left, from 1 to 0. Bosses with several phases go by this time,
    // because their health doesn't end.
    float RaidbossRatio() const;
    // Before the first milestone, such bosses stay in their first phase.
    bool CanCheckNextPhaseBoss() const { return bossMilestone_inBattle > 0; }

    double totalDamage = 0;               // the damage of the whole battle
    double damage_PerMilestone = 0;       // the damage since the last milestone
    double current_Damage_MileStone = 0;  // the damage from one milestone to the next
    int bossMilestone_inBattle = 0;       // the milestones that the player has reached
    float raidBoss_TimeCountDown = 0;     // the seconds that are left
    bool startCountDown = false;          // true when the boss's entrance is over
    engine::Ref<ZombieBase> CurrentRaidBoss;
    std::function<void()> action_ResetBossHP;  // called at each milestone; the boss's bar on the HUD sets it

    // ---- Rewards
    // Notes the result of a battle as the latest one, and also as the best one if it is better than all
    // before.
    void SaveHighestDamage(double damage, int mileStone);
    // With `getCurrentMileStone`, these functions calculate the reward for the player's best raid against
    // today's boss. Without it, they calculate that of the present battle.
    float CalculateCashReward(bool getCurrentMileStone) const;
    int GetMileStoneCurrentBoss() const;  // the most milestones that the player has reached with today's boss
    ConfigRewardScaleRaidBossRecord GetRaidBossRewardScale() const;  // how the rewards of today's boss grow
    Prize BoxReward(bool getCurrentMileStone) const;
    const ConfigRaidBossBoxGachaRecord* CalculateBoxGachaReward() const;  // not used at present

    // ---- The bundles that must be downloaded for a raid. Their names come without ".qzobj".
    static std::vector<std::string> GetZombieToDownload();  // bundles of the bosses and the player's guns
    static std::vector<std::string> GetSceneToDownload();
    static std::vector<std::string> GetListBundleNames();   // the bundles of both lists and of the cards
    static inline engine::PerRun<bool> IsBundleDownloaded;  // RaidBossFlow sets this, but nothing reads it

    // ---- An older list of the raid pass's claims. Nothing uses it now; UserPassData has the claims.
    std::vector<ClaimedPair> LstClaimed_RewardPass() const;
    void SetLstClaimed_RewardPass(const std::vector<ClaimedPair>& claimed) const;

    RaidBossSaveData_QZ2 current_SaveData_RaidBoss_QZ2;
    // The best and the latest damage against today's boss. Only Init renews them.
    double highestDamage = 0, lastBattleDamage = 0;
    std::function<void()> action_SweepComplete;  // the raid's screen sets this

private:
    bool Read(const std::string& stored);  // false if there is no record, or if it is damaged
    void TakeBoss(RaidbossRecord& boss);   // makes this boss today's boss
    std::size_t IndexOfBoss();             // today's boss in the record's lists; adds him if he is new
    void ClearBattle();                    // resets the values of the battle
    void Keep() const;  // copies the record into the player's data, which the next save writes to the disk
    void Save() const;  // like Keep, but also writes the save to the disk at once
    void IncreaseMilesTone();                       // called when the player has reached a milestone
    int MileStone(bool getCurrentMileStone) const;  // for the parameter, see CalculateCashReward

    std::size_t indexCurrentBoss = 0;
};

}  // namespace Orvale
