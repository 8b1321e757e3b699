#include "ui/screens/hud/widgets/boss_hp.h"

#include <algorithm>
#include <cmath>

#include "core/double_extensions.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/health_bar.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/gear/protector.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossHP, bossHP, bossAP, RaidBossMulText, hpBehit)
DESCRIBE(BossHP_FarmMode)
DESCRIBE(BossHP_RaidBoss_QZ2, RaidBossText_CurrentDamage, mileStoneParticles)

void BossHP::SetBoss(ZombieBase& zombie) {
    constexpr ZombieModel kQueen2024{52}, kRipper2023{50};
    boss = &zombie;
    bossHpMul = MainUIEvent::Current()->GetHPBossMul();
    bossAP->Object().SetActive(!zombie.IsRaidBoss_QZ2() && !zombie.IsFarmMode() &&
                               !IsOneOf(zombie.GetZombieType(), {kQueen2024, kRipper2023}));
}

void BossHP::UpdateBossArmorBar() {
    if (boss) bossAP->SetValue(boss->protector && !boss->isDead() ? boss->protector->ShownShare() : 0);
}

void BossHP::UpdateBossHeathBar(bool isStart) {
    if (!boss) return;
    int layers = 1;
    if (boss->isDead() || boss->totalHP == 0) {
        oldBossRatio = curBossRatio = 0;
    } else {
        const double now = std::clamp(boss->CurTotalHP(), 0.0, boss->totalHP),
                     lost = boss->oldCurTotalHp - now;
        if (!isStart && lost == 0) return;
        const double layer = boss->totalHP / bossHpMul, rest = std::fmod(now, layer);
        const bool isBroached = lost != 0 && rest > 0;
        curBossRatio = isBroached ? static_cast<float>(rest / layer) : 1;
        oldBossRatio = isBroached ? static_cast<float>((rest + lost) / layer) : 1;
        layers = std::min(static_cast<int>(now / layer) + 1, bossHpMul);
    }
    bossHP->SetValue(curBossRatio);
    RaidBossMulText->SetText("x{0}", layers);
    if (oldBossRatio == curBossRatio) return;
    if (const auto piece = EffectPoolManager::instance()->SpawnEff(hpBehit))
        piece->Get<HealthBarBehitFly>()->InitOn(*bossHP, oldBossRatio, curBossRatio);
}

void BossHP_RaidBoss_QZ2::SetupHP() {
    Reset();
    RaidBossManager_QZ2::instance()->onMileStone = [self = engine::Ref(this)] {
        if (!self) return;
        self->Reset();
        if (!self->mileStoneParticles) return;
        self->mileStoneParticles->SetActive(false);
        self->mileStoneParticles->SetActive(true);
    };
}

void BossHP_RaidBoss_QZ2::Reset() {
    RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    raid.SetUpMileStone(boss->totalHP);
    RaidBossMulText->SetText("x{0}", raid.bossMilestone_inBattle);
    UpdateBossHeathBar(true);
    bossHP->SetValue(0);
}

void BossHP_RaidBoss_QZ2::UpdateBossHeathBar(bool) {
    const RaidBossManager_QZ2& raid = *RaidBossManager_QZ2::instance();
    bossHP->SetValue(raid.MileStonePercent());
    RaidBossText_CurrentDamage->SetText(
        "{0} / {1}", DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.damageDealt),
        DoubleExtensions::ConvertNumericOutBattleWithOutDot(raid.mileStoneDamage));
}

}  // namespace Orvale
