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

// What the squad has to wear down, and how hard the boss strikes.
namespace Orvale {

namespace {

constexpr float kRaidBossTime = 90;                // seconds that the squad needs for all hit points
constexpr int kBossShare = 90, kZombieShare = 10;  // percent of the pool
constexpr int kArmorRate = 60, kHealthRate = 40;   // of a boss's blow
constexpr int kWaveWithoutWeight = 10, kZombieWithoutWeight = 5;
constexpr int kKindBits = 0xFFFF;    // of an enemy's id; those above don't count here
constexpr double kUnlistedHP = 100;  // hit points of who is in no list
// The share of the squad's power that reaches the enemies: armour takes a part, and who has fallen shoots at
// nobody.
constexpr double kArrives = 0.5;

double WholeDivision(double dividend, double divisor) {
    return divisor == 0 ? 0 : std::trunc(dividend / divisor);
}

}  // namespace

double RaidBossController::TotalHP() {
    if (totalhp != 0) return totalhp;
    float dps = 0;
    for (const auto& info : *RaidbossPlayerInfo::raidbossPlayerInfoList)
        dps += std::max(DpsOf(info->mainGunId, info->gundLv), DpsOf(info->subGunId, info->subGundLv));
    // The tables tell how guns compare; what they do is the user's power.
    return totalhp = std::trunc(dps * kRaidBossTime * GunSystem::instance()->GetFirePower() * kArrives);
}

void RaidBossController::InitZombieHP(int mission) {
    waveinfos.clear();
    waveRateHPTotal = 0;
    for (const ConfigMissionRecord* row : *ConfigManager::instance()->configMissionRaidboss()) {
        if (row->Mission != mission) continue;
        const auto [found, isNew] = waveinfos.try_emplace(row->Wave);
        WaveInfo& wave = found->second;
        if (isNew) waveRateHPTotal += wave.HPRate = GetHPRateOnWave(mission, row->Wave);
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
    if (const auto* row = ConfigManager::instance()->configContributeOnZombie()->GetConfigById(kind, 0, 0))
        return row->hprate;
    engine::log::Error(engine::Format(
        "Error: Cannot find hp contribute on zombie: {0}, hatid: {1}, shiedid: {2}", kind, 0, 0));
    return kZombieWithoutWeight;
}

double RaidBossController::GetZombieRaidBossHP(int zombieId, int wave) const {
    const auto planned = waveinfos.find(wave == -1 ? 1 : wave + 1);
    if (planned == waveinfos.end()) return kUnlistedHP;
    const auto kind = planned->second.wavedetail.find(zombieId & kKindBits);
    return kind == planned->second.wavedetail.end() ? kUnlistedHP : kind->second.hp;
}

double RaidBossController::GetHPBossRaidBossMode() { return WholeDivision(TotalHP(), 100) * kBossShare; }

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
