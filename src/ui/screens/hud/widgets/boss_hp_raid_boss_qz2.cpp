#include "ui/screens/hud/widgets/boss_hp_raid_boss_qz2.h"

#include "core/double_extensions.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "ui/parts/my_progress_bar.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossHP_RaidBoss_QZ2, RaidBossText_CurrentDamage, mileStoneParticles)

void BossHP_RaidBoss_QZ2::SetupHP() {
    Reset();
    RaidBossManager_QZ2::instance()->action_ResetBossHP = [self = engine::Ref(this)] {
        if (!self) return;
        self->Reset();
        if (!self->mileStoneParticles) return;
        self->mileStoneParticles->SetActive(false);
        self->mileStoneParticles->SetActive(true);
    };
}

void BossHP_RaidBoss_QZ2::Reset() {
    RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    raid.SetUpMileStone(boss->totalHP, boss.Get());
    RaidBossMulText->SetText("x{0}", raid.bossMilestone_inBattle);
    UpdateBossHeathBar(true);
    bossHP->SetValue(0);
}

void BossHP_RaidBoss_QZ2::UpdateBossHeathBar(bool) {
    const RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    bossHP->SetValue(raid.MileStonePercent());
    RaidBossText_CurrentDamage->SetText(
        "{0} / {1}", DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.damage_PerMilestone),
        DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.current_Damage_MileStone));
}

}  // namespace Orvale
