#pragma once

#include "skills/frame/skill_family.h"

namespace Orvale {

struct ExplosiveTouchSkillSet {
    DESCRIBED_RECORD()
    engine::TemplateRef mark;
};

// The world all but stands still, and the player's view jumps from one enemy that he sees to the next while
// his gun fires. Each of them then carries a clock that soon bursts, and kills who is nearly dead.
class ExplosiveTouchSkill final
    : public GrowingSkillFamily<DamageType::ExplosiveTouch, ExplosiveTouchSkillSet> {
    DESCRIBED(BaseSkill)
public:
    static bool IsActiveSkill(const PlayerController& player);  // his view jumps

private:
    static constexpr int KILL_HEALTH_RATE_VAR = 3;

    int GetOtherValueCount() const override { return 1; }
    bool MayStart(const ZombieBehitEvent& hit) const override;
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override;
    void OnDisable() override { Restore(); }

    engine::Routine<> RunActiveSkill();
    void HoldWorldStill();
    void Restore();  // whatever has ended it
    void Explode(ZombieBase& enemy) const;

    engine::TemplateRef _explosePrefab;
    ShakeCameraData shake;
    float killHealthRate = 0;
};

}  // namespace Orvale
