#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/describe.h"
#include "engine/math/vector.h"
#include "liveops/raid_boss/raidboss_player_info.h"
#include "terms/raid_boss_gacha_box.h"

namespace Orvale {

struct RaidbossRecord;

// The rules of the squad raid: the real player (the user) and three bots fight against one boss and his
// servants. This is not the daily raid, which is in RaidBossManager_QZ2.
//
// All enemies together have as much health as the squad can shoot away in 90 seconds. This is called the
// pool. The boss has nine tenths of it. These values are whole numbers, but their type is double, because at
// high gun levels they are too large for an int.
//
// raid_boss_controller_squad.cpp chooses the players and their guns, and raid_boss_controller_health.cpp
// divides the pool.
//
// No button opens the squad raid, but the script tours/squad.txt does.
class RaidBossController {
    DESCRIBED_RECORD()
public:
    RaidBossController();
    ~RaidBossController();
    static RaidBossController& Instance();
    static bool IsInBattle();  // whether a squad raid is loading or being fought

    // ---- Before the battle: the players who join
    struct Guns {
        int mainGunId = 0, gundLv = 0, skinId = 0;  // gundLv is the gun's level
        int subGunId = 0, subGundLv = 0, subSkinId = 0;
    };
    static Guns GetUserInfo();  // the guns that the user has equipped
    // Two guns for a bot, about as strong as those of the user, and without skins.
    // `onlyWeakerGun` excludes guns that are stronger than the user's. `onlyWeakerLv` only allows guns that
    // do at least 15 % less damage per second.
    static Guns RandomGun(bool onlyWeakerGun, bool onlyWeakerLv);
    static int RandomSkin(int gun);  // 0, which is no skin, in three of four cases
    // The names of the pictures of a reward box: first the closed box, then the open one.
    static std::pair<std::string, std::string> GetBoxSpriteName(RaidBossGachaBox box);
    std::uint16_t selectedBossId = 0;  // the boss's number in the table of enemies; set before StartBattle
    void StartBattle();                // against the selected boss, with the players who have joined

    // ---- The battle
    void Reset();                   // forgets the last battle
    void BeginBattle(int mission);  // called when a battle is prepared; `mission` is its id in the tables
    static void SpawnSquad();       // puts the bots beside the user, who must already exist
    // Starts what the skins of the guns bring into the battle. Called when the countdown "3, 2, 1" begins.
    static void SetupPlayers();
    // Called when the countdown ends.
    void StartCountTime() {
        isPlaying = true;
        PlayTime = 0;
    }
    void StopCountTime();  // also hides the panel of ShowRevive
    void Update();         // called in each frame of the battle
    void Surrender();      // the user gives up, and loses the battle
    // Shows or hides the panel on which the dead user waits for his respawn.
    static void ShowRevive(bool waits);
    // Always empty. RaidbossPlayerInfo::raidbossPlayerInfoList has the ranking.
    static std::vector<RaidbossPlayerInfo::Shared> GetRankedPlayers(bool /*calcReward*/) { return {}; }

    bool isPlaying = false;      // whether PlayTime grows
    float PlayTime = 0;          // real seconds since the countdown
    float connectCheckTime = 0;  // real seconds until the next check of the connection
    bool IsSurrender = false;    // whether the user has given up
    // If this were true, the countdown would skip its numbers and report a lost connection. Nothing sets it.
    bool isDisconnectedDueToLock = false;
    // The game doesn't use these at present.
    bool startCheckingConnection = false, IsFreePlay = false;
    int grenadeCount = 0, aidKitCount = 0, droneCount = 0;

    // ---- Health and damage
    struct ZombieInWaveInfo {  // all enemies of one kind in a wave
        int total = 0;         // the number of these enemies
        double hp = 0;         // the health of each of them
        int point = 0;         // the weight by which each of them gets his part of the wave's health
    };
    struct WaveInfo {
        std::map<int, ZombieInWaveInfo> wavedetail;  // by the enemies' id
        int HPRate = 0;                              // the weight by which the wave gets its part of the pool
        int Point = 0;                               // the sum of its enemies' weights
        double TotalHP = 0;                          // the wave's part of the pool
    };
    double TotalHP();                                   // the pool
    void SetTotalHP(double value) { totalhp = value; }  // not used at present
    void InitZombieHP(int mission);                     // divides the servants' part of the pool
    static int GetHPRateOnWave(int mission, int wave);  // a weight; see WaveInfo
    static int GetZombiePoint(int zombieId);            // a weight; see ZombieInWaveInfo
    // The health of a servant. `wave` counts from 0; -1 also stands for the first wave.
    double GetZombieRaidBossHP(int zombieId, int wave) const;
    double GetHPBossRaidBossMode();                                               // the boss's health
    double GetGrenadeRaidBossDmg() { return GetHPBossRaidBossMode() / 100 * 5; }  // 5 % of the boss's health
    static float GetBossDamage();  // not used at present; the bosses have their own damage

    // ---- The boss's entrance. He falls from the first of these places to the second.
    engine::Vec3 appearPosStart() const { return appearPosEnd + engine::Vec3{0, 15, 0}; }
    engine::Vec3 appearPosEnd;

private:
    static float DpsOf(int gun, int level);  // damage per second; 0 if the table lacks the gun or the level

    bool wasCounting = false;              // whether the countdown "3, 2, 1" was shown in the last frame
    double totalhp = 0;                    // the pool; 0 until TotalHP computes it
    std::map<int, WaveInfo> waveinfos;     // by the number of the wave, from 1
    int waveRateHPTotal = 0;               // the sum of the waves' weights
    std::unique_ptr<RaidbossRecord> raid;  // the battle's record; DSystem::raidbossInfo points to it
};

}  // namespace Orvale
