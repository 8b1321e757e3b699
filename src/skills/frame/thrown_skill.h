#pragma once

#include "engine/core/time.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/thrown_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// A skill that leaves things on the field.
template <Orvale::DamageType kind, class SkillSet>
class LayingSkill : public SkillFamily<kind, SkillSet> {
protected:
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    // One of `things`: at an enemy's feet, or before the player when there is none; or at a place.
    void Lay(int thingIndex, const ZombieHandle& enemy) const {
        ThrownItem::Lay(*this->launch, things.at(static_cast<std::size_t>(thingIndex)), enemy);
    }
    void LayAt(int thingIndex, engine::Vec3 place, const ZombieHandle& enemy = {}) const {
        ThrownItem::LayAt(*this->launch, things.at(static_cast<std::size_t>(thingIndex)),
                          ThrownItem::GroundOrWaterAt(place), enemy);
    }

    std::vector<ThrownThing> things;
};

// Leaves one thing after another, each on somebody else: first on the nearest to where the enemy stands, or
// died, whose hit has set it off.
template <Orvale::DamageType kind, class SkillSet = ThrownTier>
class ThrownSkill : public LayingSkill<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        this->StartRoutine(ThrowAll(hit.zombie));
    }
    virtual engine::Ref<ZombieBase> Choose(Claims& taken, engine::Vec3 from) {
        return taken.NextOrRandom(Targets::All(), from);
    }
    virtual bool GoesOnWithoutEnemies() const { return false; }
    virtual void Throw(std::size_t /*number*/, int thingIndex, const ZombieHandle& enemy) {
        this->Lay(thingIndex, enemy);
    }

private:
    engine::Routine<> ThrowAll(ZombieHandle hit) {
        LastPlace from(hit);
        Claims taken;
        const auto throws = this->currentSkillSet.throws;  // a later trigger has its own
        for (std::size_t i = 0; i < throws.size(); ++i) {
            const ZombieHandle enemy = Choose(taken, from.Get());
            if (!enemy && !GoesOnWithoutEnemies()) co_return;
            Throw(i, throws[i].thing, enemy);
            const float next = engine::Time::Now() + throws[i].pause;
            while (engine::Time::Now() < next) {
                from.Refresh();
                co_await engine::NextFrame();
            }
        }
    }
};

// Leaves its things where the enemy was hit, all at once.
template <Orvale::DamageType kind, class SkillSet = ThrownTier>
class PlantedSkill : public LayingSkill<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        for (const ThrownTier::Throw& next : this->currentSkillSet.throws) this->Lay(next.thing, hit.zombie);
    }
    bool MayStart(const ZombieBehitEvent&) const override { return true; }
};

}  // namespace Orvale
