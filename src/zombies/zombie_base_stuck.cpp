// The player can't shoot an enemy who is stuck behind a wall, and the next wave waits for this enemy's death.
// So such an enemy is killed.
#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "core/stuck_report.h"
#include "debug/cheats/fast_play.h"
#include "engine/animation/animator.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "zombies/zombie_base.h"

namespace Orvale {

void ZombieBase::DoStuck() {
    AppsflyerEventTracking::TrackStuckZombie(
        DSystem::instance()->curBattleIDSelect, BattleReport::Collect(),
        {zombieConfig->zombieId, index, {Position().x, Position().y, Position().z}});
    if (IsBoss()) return;  // a boss is reported, but not killed
    if (BuildInfo::AllowsCheats()) ReportStuck();
    DeadImmediately();
}

// Tells developers where the enemy got stuck, since his death hides that the navigation is broken there. The
// report lists each enemy of a mission only once.
void ZombieBase::ReportStuck() {
    const int mission = DSystem::instance()->GetCurBattleSelect()->missionID;
    engine::log::Error(
        engine::Format("--> zombie: {0} from spawn point {1} of mission {2} is stuck at {3:F1}, {4:F1}",
                       zombieConfig->name, index, mission, Position().x, Position().z));

    StuckReport report;
    try {
        engine::FromJson(report, engine::SettingsStore::GetText(StuckReport::KEY, "{}"));
    } catch (const engine::Error&) {
        report = {};
    }
    const auto listed = std::ranges::find(report.Battles, mission, &BattleStuckInfo::MissionID);
    BattleStuckInfo& battle = listed != report.Battles.end() ? *listed : report.Battles.emplace_back();
    battle.MissionID = mission;
    if (IsOneOf(IDInMission, battle.Zombies, &ZombieStuckInfo::ID)) return;

    const auto rows = ConfigManager::instance()->configMission()->GetConfigByMission(mission);
    const auto isThisEnemy = [this](const auto* row) { return row->ID == IDInMission; };
    const auto row = std::ranges::find_if(rows, isThisEnemy);
    ZombieStuckInfo& info = battle.Zombies.emplace_back();
    info.ID = IDInMission;
    // The number of the enemy's row among those of the mission, from 1. 0 stands for an unknown row.
    info.Index = row == rows.end() ? 0 : static_cast<int>(row - rows.begin()) + 1;
    info.Name = zombieConfig->name;
    info.Position = Position();
    if (const auto animator = GetAnimator())
        info.StuckInfo = engine::Format("Animator: {0}", animator->Speed());
    engine::SettingsStore::SetText(StuckReport::KEY, engine::ToJson(report));
    if (const auto& console = FastPlay::instance()) console->CheckStuckReportCommand();
}

}  // namespace Orvale
