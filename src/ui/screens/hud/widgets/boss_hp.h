#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

class MyProgressBar;
class ZombieBase;

// The bar of one boss in the HUD. His health is divided into equal layers: the bar shows the layer that the
// player shoots at, and a text such as "x7" tells how many layers are left. A thin bar shows his armour.
class BossHP : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetBoss(ZombieBase& zombie);
    virtual void SetupHP() {}  // called once after SetBoss; only a raid's bar has something to prepare
    // Called after each hit. `isStart` draws the bar even if the boss has lost nothing.
    virtual void UpdateBossHeathBar(bool isStart);
    virtual void UpdateBossArmorBar();

    engine::Ref<ZombieBase> boss;
    engine::Ref<MyProgressBar> bossHP, bossAP;   // health and armour
    engine::Ref<engine::Label> RaidBossMulText;  // "x7"
    // How full the current layer was before and after the last hit, from 0 to 1. If the hit also took the
    // rest of the layer above, `oldBossRatio` is above 1.
    float oldBossRatio = 1, curBossRatio = 1;

private:
    void OnFrame() override { UpdateBossArmorBar(); }
    void ShowHealth(float share, int layers);  // how full the layer is (0 to 1), and how many are left

    int bossHpMul = 10;                                // the number of layers
    std::string hpBehit = "Prefab/UI/HPBarBossBehit";  // the piece that flies off the bar after a hit
};

// The bar for a hijack, in which the player attacks an armoured car. It works like any other boss's bar, but
// its template needs a name of its own.
class BossHP_FarmMode : public BossHP {
    DESCRIBED(BossHP)
};

}  // namespace Orvale
