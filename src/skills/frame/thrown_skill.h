#pragma once

#include "engine/core/time.h"
#include "player/player_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/thrown_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

// A skill that leaves things on the field. `things` lists them, and they are named by their index in this
// list.
template <Orvale::DamageType kind, class SkillSet>
class LayingSkill : public SkillFamily<kind, SkillSet> {
protected:
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    // Lays a thing at an enemy's feet. If `enemy` is empty, the thing lies in front of the player.
    void Lay(int thingIndex, const ZombieHandle& enemy) const {
        ThrownItem::Lay(*this->launch, things.at(static_cast<std::size_t>(thingIndex)), enemy);
    }
    // Lays a thing on the ground or the water at any place. `enemy` only matters for things that
    // follow him or fall on him.
    void LayAt(int thingIndex, engine::Vec3 place, const ZombieHandle& enemy = {}) const {
        ThrownItem::LayAt(*this->launch, things.at(static_cast<std::size_t>(thingIndex)),
                          ThrownItem::GroundOrWaterAt(place), enemy);
    }

    std::vector<ThrownThing> things;
};

// Leaves one thing after another, each at another enemy. Enemies near the one who was hit come first. If that
// enemy has died, the place of his death counts.
template <Orvale::DamageType kind, class SkillSet = ThrownTier>
class ThrownSkill : public LayingSkill<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        this->StartRoutine(ThrowAll(hit.zombie));
    }
    // Gives the enemy at whom the next thing lands. `from` is the place of the enemy who was hit.
    virtual engine::Ref<ZombieBase> Choose(Claims& taken, engine::Vec3 from) {
        return taken.NextOrRandom(Targets::All(), from);
    }
    // If this is true, things land in front of the player when there are no enemies.
    virtual bool GoesOnWithoutEnemies() const { return false; }
    // `number` counts the throws from 0.
    virtual void Throw(std::size_t /*number*/, int thingIndex, const ZombieHandle& enemy) {
        this->Lay(thingIndex, enemy);
    }

private:
    engine::Routine<> ThrowAll(ZombieHandle hit) {
        LastPlace from(hit);
        Claims taken;
        // A copy, because a later hit replaces the original.
        const auto throws = this->currentSkillSet.throws;
        for (std::size_t i = 0; i < throws.size(); ++i) {
            const ZombieHandle enemy = Choose(taken, from.Get());
            if (!enemy && !GoesOnWithoutEnemies()) co_return;
            Throw(i, throws[i].thing, enemy);
            const float nextThrowAt = engine::Time::Now() + throws[i].pause;
            while (engine::Time::Now() < nextThrowAt) {
                from.Refresh();
                co_await engine::NextFrame();
            }
        }
    }
};

// Leaves all its things at once, where an enemy was hit.
template <Orvale::DamageType kind, class SkillSet = ThrownTier>
class PlantedSkill : public LayingSkill<kind, SkillSet> {
protected:
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        for (const ThrownTier::Throw& next : this->currentSkillSet.throws) this->Lay(next.thing, hit.zombie);
    }
    // This skill needs no living enemy, because the place of the hit is known.
    bool MayStart(const ZombieBehitEvent&) const override { return true; }
};

}  // namespace Orvale
