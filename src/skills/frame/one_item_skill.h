#pragma once

#include <algorithm>

#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

// A skill that puts one thing where an enemy was hit. When the skill is triggered again, the last thing ends.
template <Orvale::DamageType kind, class SkillSet, class Item>
class OneItemSkill : public SkillFamily<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (last && last->IsOut()) last->End();
        last = this->launch->template Spawn<Item>(item, PlaceFor(*hit.zombie), this->currentSkillSet);
    }

    // The place on the ground below the enemy. The position of an enemy who hangs from a ceiling is at the
    // ceiling, so the search has to begin well below it.
    virtual engine::Vec3 PlaceFor(ZombieBase& enemy) const {
        constexpr float kBelowCeiling = 1.5f;  // metres
        const float below = enemy.traits->hangsHigh ? kBelowCeiling : 0;
        return Targets::StandingPoint(enemy.Position() - engine::Vec3::Up() * below);
    }

    engine::TemplateRef item;  // set in the skill's template
    engine::Ref<Item> last;    // the thing that the skill has put down last
};

// Adds a condition to a skill that bursts a moment after the hit. By then, the enemy who was hit is usually
// dead, and the burst would strike nobody. So the skill only starts if he is a boss, or if another enemy is
// within `near` metres of him. `near` should be the reach of the burst. If the burst lasts for some seconds,
// `near` can be larger, because other enemies then have the time to walk into it.
template <class Skill, int near = 4>
class CrowdSkill : public Skill {
    bool MayStart(const ZombieBehitEvent& hit) const override {
        const auto isOther = [&](const auto& enemy) { return enemy != hit.zombie; };
        return hit.zombie->IsBoss() ||
               std::ranges::any_of(Targets::InDisc(hit.zombie->Position(), near), isOther);
    }
};

}  // namespace Orvale
