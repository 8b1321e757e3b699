#include "ui/screens/hud/widgets/boss_hp.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/health_bar.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossHP, bossHP, bossAP, RaidBossMulText, hpBehit)
DESCRIBE(BossHP_FarmMode)

void BossHP::SetBoss(ZombieBase& zombie) {
    boss = &zombie;
    bossHpMul = MainUIEvent::Current()->GetHPBossMul();
    bossAP->Object().SetActive(
        !zombie.IsRaidBoss_QZ2() && !zombie.IsFarmMode() &&
        !IsOneOf(zombie.GetZombieType(), {ZombieModel::Queen2024, ZombieModel::RipperBoss2023}));
}

void BossHP::UpdateBossArmorBar() {
    if (boss) bossAP->SetValue(boss->isDead() ? 0 : boss->ShownArmour());
}

void BossHP::UpdateBossHeathBar(bool isStart) {
    if (!boss) return;
    if (boss->isDead()) return ShowHealth(0, 1);
    const double now = std::clamp(boss->CurTotalHP(), 0.0, boss->totalHP), lost = boss->oldCurTotalHp - now;
    if (!isStart && lost == 0) return;
    if (boss->totalHP == 0) return ShowHealth(oldBossRatio = curBossRatio = 0, 1);

    const double bossHpSector = boss->totalHP / bossHpMul;
    const int whole = engine::ToInt(now / bossHpSector);
    const double rest = now - whole * bossHpSector;
    const bool isBroached = lost != 0 && rest > 0;
    curBossRatio = isBroached ? static_cast<float>(rest / bossHpSector) : 1;
    oldBossRatio = isBroached ? static_cast<float>((rest + lost) / bossHpSector) : 1;
    ShowHealth(curBossRatio, std::min(whole + 1, bossHpMul));
    if (oldBossRatio == curBossRatio) return;
    if (const auto piece = EffectPoolManager::instance()->SpawnEff(hpBehit))
        piece->Get<HealthBarBehitFly>()->InitOn(*bossHP, oldBossRatio, curBossRatio);
}

void BossHP::ShowHealth(float share, int layers) {
    bossHP->SetValue(share);
    RaidBossMulText->SetText("x{0}", layers);
}

}  // namespace Orvale
