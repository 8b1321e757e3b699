#pragma once

#include <string>

#include "engine/scene/component.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

class MyProgressBar;
class ZombieBase;

// A boss's health, one layer after the other, and his armour. The farm's car has the same.
class BossHP : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetBoss(ZombieBase& zombie);
    virtual void SetupHP() {}
    virtual void UpdateBossHeathBar(bool isStart);  // isStart: also when nothing has changed
    virtual void UpdateBossArmorBar();

    engine::Ref<ZombieBase> boss;
    engine::Ref<MyProgressBar> bossHP, bossAP;
    engine::Ref<engine::Label> RaidBossMulText;
    float oldBossRatio = 1, curBossRatio = 1;  // of the layer, before and after the last hit

private:
    void OnFrame() override { UpdateBossArmorBar(); }
    void ShowHealth(float share, int layers);

    int bossHpMul = 10;
    std::string hpBehit = "Prefab/UI/HPBarBossBehit";
};

class BossHP_FarmMode : public BossHP {
    DESCRIBED(BossHP)
};

}  // namespace Orvale
