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

// One player of a squad raid, either the real player (the user) or a bot: his guns and his score. The four
// players are ranked by their scores.
struct RaidbossPlayerInfo {
    using Shared = std::shared_ptr<RaidbossPlayerInfo>;
    static inline engine::PerRun<std::map<int, Shared>> raidbossPlayerInfos;   // by player id; 0 is the user
    static inline engine::PerRun<std::vector<Shared>> raidbossPlayerInfoList;  // the best score first
    static const Shared& Join(Shared info);  // replaces a player with the same id
    static void Leave(int playerId);
    static RaidbossPlayerInfo& Of(int playerId);  // adds the player if he hasn't joined yet

    // How much of the damage and of the points for kills counts for the score.
    static constexpr float BossDmgPercentage = 0.4f, ServantDmgPercentage = 0.35f,
                           KillScorePercentage = 0.25f;
    static constexpr int kUnranked = std::numeric_limits<int>::min();

    std::string name;
    int playerId = 0;
    int mainGunId = 0, gundLv = 0, skinId = 0;  // gundLv is the gun's level
    int subGunId = 0, subGundLv = 0, subSkinId = 0;
    int droneId = -1, droneLevel = 0, droneSkinId = -1;  // always as here: nobody has a drone in a squad raid
    double armor = 0;                                    // only for bots
    int grenade = 0, posIdx = 0;                         // not used at present

    // ---- This battle
    void ResetStat();
    // These three functions add points: for damage to the boss or a servant, and for kills.
    void CalcDam(double damage, bool isBoss);
    void CalKill(ZombieModel zombie, const ZombieEquipment* equipment);
    void CalKill(const ZombieEquipment* equipment);  // for an enemy who has only lost his hat or shield
    static float GetEquipmentPoint(const ZombieEquipment* equipment);
    static float GetZombiePoint(ZombieModel) { return 150; }  // the same for all kinds of enemies
    double TotalPoint() const { return bossDam + servantDam + killPoint; }
    void CheckPointAndRank();       // call this after each change of the score
    void UpdateRank(int newValue);  // only for CheckPointAndRank
    float CalcRespawnTime();        // the seconds until the dead player comes back; longer after each death

    float RespawnTime = 0;  // the last result of CalcRespawnTime; 0 until the first death
    int dead = 0;           // how often the player has died
    int revive = 0;         // not counted at present
    float killPoint = 0;
    bool killBoss = false;                         // whether the player has killed the boss
    double bossDam = 0, servantDam = 0;            // points for damage
    int rank = kUnranked;                          // 0 for the best player
    const RaidbossRewardRecord* reward = nullptr;  // always null at present
    engine::Event<double> onPointChanged;
    engine::Event<int, int> onRankChanged;  // from, to
};

}  // namespace Orvale
