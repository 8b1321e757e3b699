#include "ui/screens/hud/widgets/boss_hp_raid_boss_qz2.h"

#include "core/double_extensions.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "ui/parts/my_progress_bar.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossHP_RaidBoss_QZ2, RaidBossText_CurrentDamage, mileStoneParticles)

void BossHP_RaidBoss_QZ2::SetupHP() {
    Reset();
    // The raid calls this at each milestone.
    RaidBossManager_QZ2::instance()->action_ResetBossHP = [self = engine::Ref(this)] {
        if (!self) return;
        self->Reset();
        if (!self->mileStoneParticles) return;
        // Switching the particles off and on lets them fly again.
        self->mileStoneParticles->SetActive(false);
        self->mileStoneParticles->SetActive(true);
    };
}

void BossHP_RaidBoss_QZ2::Reset() {
    RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    raid.SetUpMileStone(boss->totalHP, boss.Get());  // the next milestone comes after this much damage
    RaidBossMulText->SetText("x{0}", raid.bossMilestone_inBattle);
    UpdateBossHeathBar(/*isStart=*/true);
    bossHP->SetValue(0);  // at the start and after each milestone, the bar is empty
}

// `damage_PerMilestone` is the damage done since the last milestone, and `current_Damage_MileStone` the
// damage at which the next milestone is reached.
void BossHP_RaidBoss_QZ2::UpdateBossHeathBar(bool) {
    const RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    bossHP->SetValue(raid.MileStonePercent());  // from 0 to 1, in spite of the name
    RaidBossText_CurrentDamage->SetText(
        "{0} / {1}", DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.damage_PerMilestone),
        DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.current_Damage_MileStone));
}

}  // namespace Orvale
