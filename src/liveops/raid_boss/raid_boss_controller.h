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

// The squad raid: the user and generated players, who fight as bots, against one boss. All that can be hurt
// shares one pool of health, which is what the squad's guns do in 90 seconds: the boss has nine tenths of it.
// Whole numbers are kept in a double, which late gun levels need.
//
// Who fights is in raid_boss_controller_squad.cpp, health in raid_boss_controller_health.cpp.
//
// No button leads here; a script plays it (tours/squad.txt).
class RaidBossController {
    DESCRIBED_RECORD()
public:
    RaidBossController();
    ~RaidBossController();
    static RaidBossController& Instance();
    static bool IsInBattle();  // such a raid is being fought, or loads

    // ---- Before the battle: the players who join
    struct Guns {
        int mainGunId = 0, gundLv = 0, skinId = 0;
        int subGunId = 0, subGundLv = 0, subSkinId = 0;
    };
    static Guns GetUserInfo();
    static Guns RandomGun(bool onlyWeakerGun, bool onlyWeakerLv);  // near the user's own; without skins
    static int RandomSkin(int gun);
    static std::pair<std::string, std::string> GetBoxSpriteName(RaidBossGachaBox box);  // closed, opened
    std::uint16_t selectedBossId = 0;
    void StartBattle();  // against the chosen boss, with those who have joined

    // ---- The battle
    void Reset();
    void BeginBattle(int mission);  // as the director prepares it
    static void SpawnSquad();       // beside the user, who is there already
    static void SetupPlayers();
    void StartCountTime() { isPlaying = true, PlayTime = 0; }
    void StopCountTime();
    void Update();
    void Surrender();
    static void ShowRevive(bool waits);  // the user waits for his respawn
    static std::vector<RaidbossPlayerInfo::Shared> GetRankedPlayers(bool /*calcReward*/) { return {}; }

    bool isPlaying = false, isDisconnectedDueToLock = false, startCheckingConnection = false;
    bool IsSurrender = false, IsFreePlay = false;
    int grenadeCount = 0, aidKitCount = 0, droneCount = 0;
    float connectCheckTime = 0, PlayTime = 0;  // real seconds

    // ---- Health and blows
    struct ZombieInWaveInfo {
        int total = 0;
        double hp = 0;  // of one of them
        int point = 0;
    };
    struct WaveInfo {
        std::map<int, ZombieInWaveInfo> wavedetail;  // by zombie id
        int HPRate = 0, Point = 0;
        double TotalHP = 0;
    };
    double TotalHP();
    void SetTotalHP(double value) { totalhp = value; }
    void InitZombieHP(int mission);
    static int GetHPRateOnWave(int mission, int wave);
    static int GetZombiePoint(int zombieId);
    double GetZombieRaidBossHP(int zombieId, int wave) const;  // wave -1 is the first
    double GetHPBossRaidBossMode();
    double GetGrenadeRaidBossDmg() { return GetHPBossRaidBossMode() / 100 * 5; }
    static float GetBossDamage();

    // ---- Where the boss lands, and whence he falls
    engine::Vec3 appearPosEnd;
    engine::Vec3 appearPosStart() const { return appearPosEnd + engine::Vec3{0, 15, 0}; }

private:
    static float DpsOf(int gun, int level);  // 0 for one that no table has

    bool wasCounting = false;  // "3", "2", "1", "FIGHT!"
    double totalhp = 0;        // 0: not worked out yet
    std::map<int, WaveInfo> waveinfos;
    int waveRateHPTotal = 0;
    std::unique_ptr<RaidbossRecord> raid;
};

}  // namespace Orvale
