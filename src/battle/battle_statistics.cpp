#include "battle/battle_statistics.h"

#include <algorithm>

#include "battle/level/target_object.h"
#include "config/tables/liveops/config_raidboss.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "meta/farm/farm_mode_manager.h"
#include "services/account/google_achievement_manager.h"
#include "terms/zombie_model.h"
#include "zombies/zombie_base.h"

namespace Orvale {

namespace {
int PerCentOf(int part, int whole) { return whole ? std::clamp(part * 100 / whole, 0, 100) : 0; }
}  // namespace

void BattleStatistics::ResetScore() {
    zombieKilled->clear();
    TargetObject::ForgetDestroyed();
    for (auto* counter : {&headshotCount, &hitBulletCount, &shotBulletCount, &shotCount, &headShots,
                          &headShotCount, &headShotContinuously, &gunPiece, &changeGunCount})
        *counter = 0;
    timeDealDamage = 0;
    ZombieBase::zombieFullHealthCounter() = 0;  // nothing else uses this counter yet
}

void BattleStatistics::CountAchievements() {
    GoogleAchievementManager::AddPoints(AchievementName::ZombieHunter, Kills());
    if (const int* spitters = zombieKilled->Find(ZombieModel::Spitter); spitters && *spitters > 0)
        GoogleAchievementManager::AddPoints(AchievementName::SpitterTakenDown, *spitters);
    GoogleAchievementManager::AddPoints(AchievementName::BulletStorm, *shotBulletCount);
}

int BattleStatistics::Kills() {
    int kills = 0;
    for (const auto& [model, count] : *zombieKilled) kills += count;
    return kills;
}

int BattleStatistics::HeadshotRate() { return PerCentOf(*headshotCount, *hitBulletCount); }
int BattleStatistics::Accuracy() { return PerCentOf(*hitBulletCount, *shotBulletCount); }

// In a raid and in a hijack, the time counts from the start of the countdown, which waits for the enemy to
// enter.
int BattleStatistics::SurvivalSeconds() {
    const DSystem& game = *DSystem::instance();
    float seconds = game.battleDuration;
    if (game.missiontype() == MissionType::RaidBoss_QZ2)
        seconds = game.raidbossInfo->battleTime - RaidBossManager_QZ2::instance()->raidBoss_TimeCountDown;
    if (game.missiontype() == MissionType::FarmMode)
        seconds = FarmModeManager::Instance()->FARMMODE_GAMECOUNTDOWN() -
                  FarmModeManager::Instance()->farmMode_CountDownTime;
    return engine::RoundToInt(seconds);
}

}  // namespace Orvale
