#include "services/analytics/tracking_records.h"

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/liveops/config_raidboss.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "guns/gun_skin_manager.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "loading/loading_manager.h"
#include "meta/cards/card_tracking.h"
#include "player/player_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "zombies/zombie_base.h"

// Collects the figures that analytics gets when a battle starts, ends or is abandoned.
namespace Orvale {

namespace {

template <class Record>
void FillStatistics(Record& record, const DSystem& game) {
    record.af_mission_type = AppsflyerEventTracking::MissionTypeText(game.missiontype());
    record.zombie_kill = BattleStatistics::Kills();
    record.headshot_count = *BattleStatistics::headshotCount;
    record.headshot_rate = engine::Format("{0}", BattleStatistics::HeadshotRate());
    record.accuracy = engine::Format("{0}", BattleStatistics::Accuracy());
    record.duration = engine::Format("{0:N0}", game.battleDuration);
}

// `damage` is the value from the gun's table, and `dealt` all the damage that the gun has done in this
// battle.
void FillGun(const DSystem& game, int slot, int& id, int& skin, double& damage, double& dealt) {
    const UpgradeWeaponRecord* gun = game.GetCurEquipedGun(slot);
    if (!gun) return;
    id = gun->idItem;
    skin = GunSkinManager::GetCurSkinIndex(id);
    damage = gun->damage;
    if (const double* logged = game.GunDamageRecord.Find(id)) dealt = *logged;
}

// In a boss battle, only the boss himself is reported.
ZombieInfoTracking EnemiesOf(const DSystem& game, const Gameplay& director) {
    ZombieInfoTracking enemies;
    if (director.IsCentralBossMission()) {
        enemies.zombie_total = 1;
        enemies.zombie_remain = game.isWin ? 0 : 1;
        if (const auto boss = game.boss()) {
            enemies.zombie_hp_total = boss->TotalHP();
            enemies.zombie_hp_remain = boss->CurTotalHP();
        }
        return enemies;
    }
    for (const auto& [wave, health] : director._totalHpPerWave) enemies.zombie_hp_total += std::trunc(health);
    enemies.zombie_hp_remain = enemies.zombie_hp_total - game.totalZombie_HPLost;
    enemies.zombie_total = director.totalZombie;
    enemies.zombie_remain = director.totalZombie - BattleStatistics::Kills();
    return enemies;
}

}  // namespace

GunInfoTracking GunInfoTracking::Now() {
    const DSystem& game = *DSystem::instance();
    GunInfoTracking guns;
    FillGun(game, DataPlayerDefault::Default_SlotEqui1, guns.gun1_id, guns.gun1_skin, guns.gun1_dmg,
            guns.gun1_total_dmg);
    FillGun(game, DataPlayerDefault::Default_SlotEqui2, guns.gun2_id, guns.gun2_skin, guns.gun2_dmg,
            guns.gun2_total_dmg);
    return guns;
}

// Fills the records for missions and for boss battles. Each event sends only the values that it knows.
BattleReport BattleReport::Collect() {
    const DSystem& game = *DSystem::instance();
    const RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    BattleReport report;

    FillStatistics(report.mission, game);
    report.mission.af_mission_id = game.curBattleIDSelect;
    // A mission that has been won can no longer be chosen, so the selected battle may be missing here.
    if (const BattleConfig* battle = game.GetConfigByID(game.curBattleIDSelect))
        report.mission.battleDiff = engine::ToText(static_cast<BattleDifficulty>(battle->difficultInfo));

    FillStatistics(report.boss, game);
    if (game.raidbossInfo) report.boss.bossId = game.raidbossInfo->bossId;
    report.boss.totalDamage = raid.totalDamage;
    report.boss.highestDamage = raid.highestDamage;
    report.boss.mileStone = raid.bossMilestone_inBattle;

    report.user = game.player ? UserInfoTracking::Now(game.player->maxHP(), game.player->curHP())
                              : UserInfoTracking::Now();

    report.cards = CardTracking::OwnedCards();

    report.guns = GunInfoTracking::Now();
    report.fps = {game.LowestFPS, game.HighestFPS, engine::ToInt(game.AverageFPS), game.DropCountFPS};
    if (Gameplay::IsInstanceValid()) report.zombies = EnemiesOf(game, *Gameplay::instance());
    report.loadingSeconds = LoadingManager::instance()->ts_EndLoading.TotalSeconds();
    report.changeGunCount = *BattleStatistics::changeGunCount;
    return report;
}

}  // namespace Orvale
