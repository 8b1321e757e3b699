#pragma once

#include "game/events/zombie_events.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_manager.h"

namespace Orvale {

// What the skills of the newer generation have in common: one live instance serves all triggers of a
// fighter in a battle, with the numbers of one tier. A skill says what it does at each of them;
// docs/skills.md shows one.
template <Orvale::DamageType kind, class SkillSet>
class SkillFamily : public BaseSkill {
public:
    Orvale::DamageType DamageType() const override { return kind; }
    ePopup PopupType() const override { return engine::ParseEnum<ePopup>(engine::ToText(kind)); }

    engine::Ref<BaseSkill> CreateSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        if (Refuses(manager, hit)) return nullptr;
        auto& live = static_cast<SkillFamily&>(*LiveInstance(manager));
        live.BeginWith(hit);
        live.currentSkillSet = _skillSets.at(Tier());
        live.ActiveSkill(manager, hit);
        return live;
    }

protected:
    virtual void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) = 0;
    virtual int Tier() const { return SkillManager::GetSkillSet(kind); }

    std::vector<SkillSet> _skillSets;  // at least three
    SkillSet currentSkillSet;
};

// One that grows with the number of the player's skins that carry it: at three, and at five.
template <Orvale::DamageType kind, class SkillSet>
class GrowingSkillFamily : public SkillFamily<kind, SkillSet> {
    int Tier() const override {
        const int owned = SkillManager::GetUserSkillLevel(kind);
        return SkillManager::PlayedTier().value_or(owned >= 5 ? 2 : owned >= 3 ? 1 : 0);
    }
};

}  // namespace Orvale
