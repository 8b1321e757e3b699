#pragma once

#include "engine/ui/text_widget.h"
#include "ui/screens/hud/widgets/boss_hp.h"

namespace Orvale {

// The bar of a boss in the daily raid. This boss can't be killed, so the bar fills with the damage done to
// him since the last milestone. It is full at the next milestone, which comes after as much damage as he has
// health. A text such as "x3" tells how many milestones the player has reached in this battle.
class BossHP_RaidBoss_QZ2 : public BossHP {
    DESCRIBED(BossHP)
public:
    void SetupHP() override;
    void UpdateBossHeathBar(bool isStart) override;  // always draws the bar, so `isStart` changes nothing

private:
    void Reset();  // begins the way to the next milestone

    engine::Ref<engine::Label> RaidBossText_CurrentDamage;  // "damage done / damage needed"
    engine::Ref<engine::SceneObject> mileStoneParticles;
};

}  // namespace Orvale
