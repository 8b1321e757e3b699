#include "liveops/raid_boss/raidboss_player_info.h"

#include <algorithm>

#include "game/game_hub.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {

constexpr float kFirstRespawn = 10;               // seconds
constexpr float kLongestRespawn = 2147483648.0f;  // seconds; in practice there is no limit
constexpr float kRespawnGrowth = 1.1f;            // each time, the player waits 10 % longer than before

// ---- The points for an enemy with this hat or shield
float HatPoint(EquipmentType hat) {
    using enum EquipmentType;
    return hat == NormalHat ? 50 : hat == MetalHat ? 100 : hat == ImmortalHat ? 200 : 0;
}

float ShieldPoint(EquipmentType shield) {
    using enum EquipmentType;
    return shield == WoodenShield                            ? 50
           : shield == MetalShield || shield == EnergyShield ? 100
           : shield == ImmortalShied                         ? 200
                                                             : 0;
}

}  // namespace

// ---- The squad

const RaidbossPlayerInfo::Shared& RaidbossPlayerInfo::Join(Shared info) {
    Leave(info->playerId);
    raidbossPlayerInfoList->push_back(info);
    // `info` is only moved after its id has been read.
    return (*raidbossPlayerInfos)[info->playerId] = std::move(info);
}

void RaidbossPlayerInfo::Leave(int playerId) {
    raidbossPlayerInfos->erase(playerId);
    std::erase_if(*raidbossPlayerInfoList, [=](const Shared& info) { return info->playerId == playerId; });
}

RaidbossPlayerInfo& RaidbossPlayerInfo::Of(int playerId) {
    if (const auto found = raidbossPlayerInfos->find(playerId); found != raidbossPlayerInfos->end())
        return *found->second;
    const auto info = std::make_shared<RaidbossPlayerInfo>();
    info->playerId = playerId;
    return *Join(info);
}

// ---- The score

void RaidbossPlayerInfo::ResetStat() {
    dead = revive = 0;
    killPoint = 0;
    killBoss = false;
    bossDam = servantDam = 0;
    reward = nullptr;
    rank = kUnranked;
    RespawnTime = 0;
}

// Damage to the servants only counts while the boss lives.
void RaidbossPlayerInfo::CalcDam(double damage, bool isBoss) {
    if (isBoss)
        bossDam += damage * BossDmgPercentage;
    else if (const auto boss = GameHub::instance()->boss(); boss && !boss->isDead())
        servantDam += damage * ServantDmgPercentage;
    CheckPointAndRank();
}

void RaidbossPlayerInfo::CalKill(ZombieModel zombie, const ZombieEquipment* equipment) {
    killPoint += (GetEquipmentPoint(equipment) + GetZombiePoint(zombie)) * KillScorePercentage;
    CheckPointAndRank();
}

void RaidbossPlayerInfo::CalKill(const ZombieEquipment* equipment) {
    killPoint += GetEquipmentPoint(equipment) * KillScorePercentage;
    CheckPointAndRank();
}

// A shield only counts if the enemy has no hat that gives points.
float RaidbossPlayerInfo::GetEquipmentPoint(const ZombieEquipment* equipment) {
    if (!equipment) return 0;
    const float hat = equipment->hasHat ? HatPoint(equipment->hat->equipmentType) : 0;
    return hat > 0 || !equipment->hasShield ? hat : ShieldPoint(equipment->shield->equipmentType);
}

void RaidbossPlayerInfo::CheckPointAndRank() {
    onPointChanged(TotalPoint());
    std::vector<Shared>& squad = *raidbossPlayerInfoList;
    std::ranges::stable_sort(squad, std::greater{}, [](const Shared& info) { return info->TotalPoint(); });
    for (int place = 0; place < std::ssize(squad); ++place)
        if (squad[place]->rank != place) squad[place]->UpdateRank(place);
}

void RaidbossPlayerInfo::UpdateRank(int newValue) {
    onRankChanged(rank, newValue);
    rank = newValue;
}

float RaidbossPlayerInfo::CalcRespawnTime() {
    const bool isFirstDeath = RespawnTime == 0;
    RespawnTime = isFirstDeath ? kFirstRespawn : std::min(RespawnTime * kRespawnGrowth, kLongestRespawn);
    return RespawnTime;
}

}  // namespace Orvale
