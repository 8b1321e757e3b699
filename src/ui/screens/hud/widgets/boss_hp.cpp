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
    bossHpMul = MainUIEvent::Current()->GetHPBossMul();  // the number of layers
    // Bosses of raids, the car of a hijack (FarmMode) and two other bosses have no armour.
    const bool hasNoArmour =
        zombie.IsRaidBoss_QZ2() || zombie.IsFarmMode() ||
        IsOneOf(zombie.GetZombieType(), {ZombieModel::Queen2024, ZombieModel::RipperBoss2023});
    bossAP->Object().SetActive(!hasNoArmour);
}

void BossHP::UpdateBossArmorBar() {
    if (boss) bossAP->SetValue(boss->isDead() ? 0 : boss->ShownArmour());
}

void BossHP::UpdateBossHeathBar(bool isStart) {
    if (!boss) return;
    if (boss->isDead()) return ShowHealth(/*share=*/0, /*layers=*/1);  // the last layer, now empty
    const double now = std::clamp(boss->CurTotalHP(), 0.0, boss->totalHP);
    const double lost = boss->oldCurTotalHp - now;  // by the last hit
    if (!isStart && lost == 0) return;
    if (boss->totalHP == 0) {
        oldBossRatio = curBossRatio = 0;
        return ShowHealth(/*share=*/0, /*layers=*/1);
    }

    const double layerHealth = boss->totalHP / bossHpMul;
    const int fullLayers = engine::ToInt(now / layerHealth);
    const double rest = now - fullLayers * layerHealth;
    // Without a hit the bar always shows a full layer: at the start, the boss has all his health. It also
    // shows a full layer after a hit that has used up the layer above exactly.
    const bool isLayerHit = lost != 0 && rest > 0;
    curBossRatio = isLayerHit ? static_cast<float>(rest / layerHealth) : 1;
    oldBossRatio = isLayerHit ? static_cast<float>((rest + lost) / layerHealth) : 1;
    ShowHealth(curBossRatio, std::min(fullLayers + 1, bossHpMul));
    if (oldBossRatio == curBossRatio) return;
    if (const auto piece = EffectPoolManager::instance()->SpawnEff(hpBehit))
        piece->Get<HealthBarBehitFly>()->InitOn(*bossHP, oldBossRatio, curBossRatio);
}

void BossHP::ShowHealth(float share, int layers) {
    bossHP->SetValue(share);
    RaidBossMulText->SetText("x{0}", layers);
}

}  // namespace Orvale
