#pragma once

#include "engine/ui/text_widget.h"
#include "ui/screens/hud/widgets/boss_hp.h"

namespace Orvale {

// A raid's boss can't be killed: his bar fills towards the next milestone of damage.
class BossHP_RaidBoss_QZ2 : public BossHP {
    DESCRIBED(BossHP)
public:
    void SetupHP() override;
    void UpdateBossHeathBar(bool isStart) override;

private:
    void Reset();

    engine::Ref<engine::Label> RaidBossText_CurrentDamage;
    engine::Ref<engine::SceneObject> mileStoneParticles;
};

}  // namespace Orvale
