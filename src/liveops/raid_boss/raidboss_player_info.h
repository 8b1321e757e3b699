#pragma once

#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/per_run.h"

namespace Orvale {

class ZombieEquipment;
enum class ZombieModel : int;
struct RaidbossRewardRecord;

// One player of a squad raid: what he fights with, and his score, by which the squad is ranked.
struct RaidbossPlayerInfo {
    using Shared = std::shared_ptr<RaidbossPlayerInfo>;
    static inline engine::PerRun<std::map<int, Shared>> raidbossPlayerInfos;   // by player id; 0 is the user
    static inline engine::PerRun<std::vector<Shared>> raidbossPlayerInfoList;  // the best first
    static const Shared& Join(Shared info);
    static void Leave(int playerId);
    static RaidbossPlayerInfo& Of(int playerId);  // joins him when he has not

    static constexpr float BossDmgPercentage = 0.4f, ServantDmgPercentage = 0.35f,
                           KillScorePercentage = 0.25f;
    static constexpr int kUnranked = std::numeric_limits<int>::min();

    std::string name;
    int playerId = 0;
    int mainGunId = 0, gundLv = 0, skinId = 0;
    int subGunId = 0, subGundLv = 0, subSkinId = 0;
    int droneId = -1, droneLevel = 0, droneSkinId = -1;
    double armor = 0;
    int grenade = 0;
    int posIdx = 0;

    // ---- This battle
    void ResetStat();
    void CalcDam(double damage, bool isBoss);
    void CalKill(ZombieModel zombie, const ZombieEquipment* equipment);
    void CalKill(const ZombieEquipment* equipment);  // its gear alone
    static float GetEquipmentPoint(const ZombieEquipment* equipment);
    static float GetZombiePoint(ZombieModel) { return 150; }
    double TotalPoint() const { return bossDam + servantDam + killPoint; }
    void CheckPointAndRank();
    void UpdateRank(int newValue);
    float CalcRespawnTime();  // each death waits longer than the last

    float RespawnTime = 0;  // 0 until the first death
    int dead = 0, revive = 0;
    float killPoint = 0;
    bool killBoss = false;
    double bossDam = 0, servantDam = 0;
    int rank = kUnranked;  // 0 is the first
    const RaidbossRewardRecord* reward = nullptr;
    engine::Event<double> onPointChanged;
    engine::Event<int, int> onRankChanged;  // from, to
};

}  // namespace Orvale
