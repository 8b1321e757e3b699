#pragma once

#include <algorithm>

#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

// Puts one thing where an enemy was hit. A new one takes the place of the last.
template <Orvale::DamageType kind, class SkillSet, class Item>
class OneItemSkill : public SkillFamily<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        if (last && last->IsOut()) last->End();
        last = this->launch->template Spawn<Item>(item, PlaceFor(*hit.zombie), this->currentSkillSet);
    }

    // Below him; whoever hangs from a ceiling has it on the floor.
    virtual engine::Vec3 PlaceFor(ZombieBase& enemy) const {
        const float below = enemy.traits->hangsHigh ? 1.5f : 0;
        return Targets::StandingPoint(enemy.Position() - engine::Vec3::Up() * below);
    }

    engine::TemplateRef item;
    engine::Ref<Item> last;
};

// A skill that bursts a moment after the hit. Whoever was hit has mostly fallen by then, so it comes only at
// a boss, or where somebody else stands within `near` metres of him. That is as far as the burst reaches, or
// farther if it lasts until those have walked into it.
template <class Skill, int near = 4>
class CrowdSkill : public Skill {
    bool MayStart(const ZombieBehitEvent& hit) const override {
        const auto isOther = [&](const auto& enemy) { return enemy != hit.zombie; };
        return hit.zombie->IsBoss() ||
               std::ranges::any_of(Targets::InDisc(hit.zombie->Position(), near), isOther);
    }
};

}  // namespace Orvale
