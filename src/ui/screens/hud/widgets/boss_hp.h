#pragma once

#include "engine/ui/text_widget.h"

namespace Orvale {

class MyProgressBar;
class ZombieBase;

// A boss's health, one layer after the other. There are no bosses with armour or milestones yet.
class BossHP : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void SetBoss(ZombieBase& zombie);
    virtual void SetupHP() {}
    virtual void UpdateBossHeathBar(bool isStart);

    engine::Ref<ZombieBase> boss;
    engine::Ref<MyProgressBar> bossHP;
    float oldBossRatio = 1, curBossRatio = 1;  // of the layer, before and after the last hit

private:
    engine::Ref<engine::Label> RaidBossMulText;
    int bossHpMul = 10;
};

}  // namespace Orvale
