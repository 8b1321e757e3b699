#pragma once

#include "game/events/zombie_events.h"
#include "skills/frame/base_skill.h"
#include "skills/frame/skill_manager.h"

namespace Orvale {

// The base of nearly all newer skills; docs/skills.md shows how to write one.
//
// The first hit that triggers the skill makes a live object. When the same player triggers the skill again in
// this battle, ActiveSkill is called for the same object. The skill's template has several sets of numbers,
// which are called tiers. The game plays the third one.
template <Orvale::DamageType kind, class SkillSet>
class SkillFamily : public BaseSkill {
public:
    Orvale::DamageType DamageType() const override { return kind; }
    // For each of these skills, ePopup has a value with the same name as DamageType.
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
    // What the skill does each time that it is triggered.
    virtual void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) = 0;
    virtual int Tier() const { return SkillManager::GetSkillSet(kind); }  // an index of _skillSets

    std::vector<SkillSet> _skillSets;  // set in the template; at least three
    SkillSet currentSkillSet;          // the set that is played
};

// A skill that would get stronger if the player owned several skins with it: the second tier from three skins
// on, and the third from five on. At present the skill always plays its first tier, because GetUserSkillLevel
// is always 0.
template <Orvale::DamageType kind, class SkillSet>
class GrowingSkillFamily : public SkillFamily<kind, SkillSet> {
    int Tier() const override {
        if (const auto tier = SkillManager::PlayedTier()) return *tier;  // only in tests
        const int ownedSkins = SkillManager::GetUserSkillLevel(kind);
        if (ownedSkins >= 5) return 2;
        return ownedSkins >= 3 ? 1 : 0;
    }
};

}  // namespace Orvale
