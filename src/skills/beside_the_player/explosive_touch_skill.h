#pragma once

#include "skills/frame/skill_family.h"

namespace Orvale {

struct ExplosiveTouchSkillSet {
    DESCRIBED_RECORD()
    engine::TemplateRef mark;  // the clock over an enemy's head
};

// The world almost stops, and the player's view turns from one visible enemy to the next while his gun fires
// by itself. Then each of these enemies gets a clock over his head, which soon explodes. The explosion kills
// enemies who have little health left, except bosses.
class ExplosiveTouchSkill final
    : public GrowingSkillFamily<DamageType::ExplosiveTouch, ExplosiveTouchSkillSet> {
    DESCRIBED(BaseSkill)
public:
    static bool IsActiveSkill(const PlayerController& player);  // while the skill turns this player's view

private:
    // The index of `killHealthRate` among a skin's numbers for this skill (see SkillManager::GetOtherValue).
    static constexpr int KILL_HEALTH_RATE_VAR = 3;

    int GetOtherValueCount() const override { return 1; }  // only `killHealthRate`
    bool MayStart(const ZombieBehitEvent& hit) const override;
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override;
    void OnDisable() override { Restore(); }

    engine::Routine<> RunActiveSkill();     // runs one use of the skill, up to the clocks
    void HoldWorldStill();                  // lets the world almost stop, until Restore
    void Restore();                         // lets the world go on; does nothing if the world isn't held
    void Explode(ZombieBase& enemy) const;  // the explosion of this enemy's clock

    engine::TemplateRef _explosePrefab;  // the effect of a clock's explosion
    ShakeCameraData shake;
    float killHealthRate = 0;  // an explosion kills those who have less than this share of their health
};

}  // namespace Orvale
