#include "ui/screens/hud/widgets/boss_hp.h"

#include <algorithm>
#include <cmath>

#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BossHP, bossHP, RaidBossMulText)

void BossHP::SetBoss(ZombieBase& zombie) {
    boss = &zombie;
    bossHpMul = MainUIEvent::Current()->GetHPBossMul();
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
}

}  // namespace Orvale
