#include "liveops/raid_boss/raid_boss_controller.h"

#include <algorithm>
#include <cmath>

#include "config/config_manager.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/rewards/config_contribute.h"
#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"

// How much health the enemies of a squad raid have.
namespace Orvale {

namespace {

constexpr float kRaidBossTime = 90;                // seconds that the squad needs for the whole pool
constexpr int kBossShare = 90, kZombieShare = 10;  // the parts of the boss and of his servants, in percent
constexpr int kArmorRate = 60, kHealthRate = 40;   // in percent; see GetBossDamage
// The weights of waves and enemies that the tables lack.
constexpr int kWaveWithoutWeight = 10, kZombieWithoutWeight = 5;
constexpr int kKindBits = 0xFFFF;    // the part of an enemy's id that tells his kind
constexpr double kUnlistedHP = 100;  // the health of an enemy who is not in the list of his wave
// The part of the squad's damage that the enemies really lose. The rest is lost because they wear armour, and
// because dead players don't shoot.
constexpr double kPartThatHits = 0.5;

// Drops the fraction of the result. Division by 0 gives 0.
double WholeDivision(double dividend, double divisor) {
    return divisor == 0 ? 0 : std::trunc(dividend / divisor);
}

}  // namespace

double RaidBossController::TotalHP() {
    if (totalhp != 0) return totalhp;
    float dps = 0;
    for (const auto& info : *RaidbossPlayerInfo::raidbossPlayerInfoList)
        dps += std::max(DpsOf(info->mainGunId, info->gundLv), DpsOf(info->subGunId, info->subGundLv));
    // The table's damage only tells how strong a gun is beside other guns. The user's fire power makes real
    // damage of it.
    totalhp = std::trunc(dps * kRaidBossTime * GunSystem::instance()->GetFirePower() * kPartThatHits);
    return totalhp;
}

// First counts the servants of each wave, and adds up the weights of the waves and of their enemies. Then
// divides the servants' part of the pool by these weights.
void RaidBossController::InitZombieHP(int mission) {
    waveinfos.clear();
    waveRateHPTotal = 0;
    for (const ConfigMissionRecord* row : *ConfigManager::instance()->configMissionRaidboss()) {
        if (row->Mission != mission) continue;
        const auto [found, isNew] = waveinfos.try_emplace(row->Wave);
        WaveInfo& wave = found->second;
        if (isNew) {  // the wave's first row
            wave.HPRate = GetHPRateOnWave(mission, row->Wave);
            waveRateHPTotal += wave.HPRate;
        }
        ZombieInWaveInfo& kind = wave.wavedetail[row->IDZombie];
        if (kind.total == 0) kind.point = GetZombiePoint(row->IDZombie);
        kind.total += row->Number;
        wave.Point += kind.point * row->Number;
    }

    const double share = WholeDivision(TotalHP(), 100) * kZombieShare;
    for (auto& [number, wave] : waveinfos) {
        wave.TotalHP = WholeDivision(share, waveRateHPTotal) * wave.HPRate;
        for (auto& [id, kind] : wave.wavedetail) {
            kind.hp = WholeDivision(wave.TotalHP, wave.Point) * kind.point;
            // If the wave has less health than weight, the first division gives 0.
            if (kind.hp == 0) kind.hp = WholeDivision(wave.TotalHP * kind.point, wave.Point);
        }
    }
}

int RaidBossController::GetHPRateOnWave(int mission, int wave) {
    if (const auto* row = ConfigManager::instance()->configContributeOnWave()->GetConfigById(mission, wave))
        return row->hprate;
    engine::log::Error(
        engine::Format("Error: Cannot find hp contribute on wave: {0}, mission: {1}", wave, mission));
    return kWaveWithoutWeight;
}

int RaidBossController::GetZombiePoint(int zombieId) {
    const ZombieRecord* zombie = ConfigManager::instance()->configZombieRaidBoss()->GetZombieRecord(zombieId);
    const int kind = zombie ? zombie->zombieType : 0;
    constexpr int kNoHat = 0, kNoShield = 0;
    if (const auto* row =
            ConfigManager::instance()->configContributeOnZombie()->GetConfigById(kind, kNoHat, kNoShield))
        return row->hprate;
    engine::log::Error(
        engine::Format("Error: Cannot find hp contribute on zombie: {0}, hatid: {1}, shiedid: {2}", kind,
                       kNoHat, kNoShield));
    return kZombieWithoutWeight;
}

double RaidBossController::GetZombieRaidBossHP(int zombieId, int wave) const {
    const int numberInTable = wave == -1 ? 1 : wave + 1;
    const auto planned = waveinfos.find(numberInTable);
    if (planned == waveinfos.end()) return kUnlistedHP;
    const auto kind = planned->second.wavedetail.find(zombieId & kKindBits);
    return kind == planned->second.wavedetail.end() ? kUnlistedHP : kind->second.hp;
}

double RaidBossController::GetHPBossRaidBossMode() { return WholeDivision(TotalHP(), 100) * kBossShare; }

// 60 % of the user's armour and 40 % of his health, which counts as 100 here. Nothing uses this function at
// present.
float RaidBossController::GetBossDamage() {
    const auto& user = *DSystem::instance()->userData;
    const ConfigPlayerArmorRecord* worn =
        ConfigManager::instance()->configPlayerArmor()->GetConfigPlayerRecordByID(user.curArmor);
    if (user.curArmor == 0 || !worn) return kHealthRate;
    const InfoArmor* owned = user.armor.Find(user.curArmor);
    const double armor = worn->armor + worn->GetInfoUpgradeArmor(owned ? owned->level : 1)->valueArmor;
    return static_cast<float>((armor * kArmorRate + 100 * kHealthRate) / 100);
}

}  // namespace Orvale
