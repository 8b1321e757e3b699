// Knives circle at the place of an enemy. Each knife cuts every enemy whom it meets, but only once. In the
// strongest set of values, a last blow then reaches everybody far around. Wounded enemies lose health for
// some seconds, and can hardly walk.
//
// A ThrownThing of this skill has a single stroke, which is the last blow. A cut does the same damage as this
// stroke. If the stroke's range is 0, there are only the cuts.

#include "engine/render/effect.h"
#include "skills/frame/burns.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

struct ButcherSkillSet : ThrownTier {
    DESCRIBED_RECORD(ThrownTier)
    float damageBurnMultiplier = 4;  // the loss of health in a second, as a multiple of the skill's damage
    float burnTime = 10;             // seconds that the wounded lose health
};
DESCRIBE(ButcherSkillSet, damageBurnMultiplier, burnTime)

class ButcherItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        touched.assign(_knifes.size(), Contacts());
        placeOfTarget = target ? LastPlace(target) : LastPlace(Position());
        hasBurst = false;
        co_return;
    }
    void OnFrame() override {
        constexpr float kHeight = 2.2f;  // metres over the ground up to which a knife cuts
        if (!IsOut()) return;
        for (std::size_t i = 0; i < _knifes.size(); ++i) {
            const Vec3 knife = _knifes[i]->Position();
            const Vec3 belowKnife{knife.x, Position().y, knife.z};
            for (const auto& enemy : touched[i].New(Targets::InColumn(belowKnife, reach, kHeight))) {
                Hit(*enemy, *thing.strokes.front().damageMultiplier);
                StrikeDone(*enemy);  // calls launch->onStruck, by which ButcherSkill wounds the enemy
            }
        }
        const Vec3 place = placeOfTarget.Get();  // asked in each frame, to learn where the target dies
        const bool isTimeToBurst = IsSpent() && thing.strokes.front().range > 0;
        if (isTimeToBurst && !hasBurst) {
            hasBurst = true;  // only the effect is played here: the stroke itself hits the enemies
            Effect::Play(_explosePrefab, GroundOrWaterAt(place));
        }
    }
    std::vector<Ref<SceneObject>> _knifes;
    TemplateRef _explosePrefab;  // the blast at the end, at the enemy for whom the knives came
    float reach = 0.9f;          // metres around a knife

    std::vector<Contacts> touched;  // the enemies whom each knife has cut
    LastPlace placeOfTarget;
    bool hasBurst = false;
};
DESCRIBE(ButcherItem, _knifes, _explosePrefab, reach)

class ButcherSkill : public ThrownSkill<DamageType::Butcher, ButcherSkillSet> {
    DESCRIBED(BaseSkill)
    // If no enemy is left, the knives come down in front of the player.
    bool GoesOnWithoutEnemies() const override { return true; }
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kSpeedLeft = 0.01f;  // the part of their speed that the wounded keep
        constexpr float kTick = 0.2f;        // seconds between two losses of health
        launch->onStruck = [this](ZombieBase& enemy) {
            Burns::Begin(enemy,
                         {.seconds = currentSkillSet.burnTime,
                          .factor = currentSkillSet.damageBurnMultiplier,
                          .every = kTick,
                          .look = "Wounded",
                          .slow = kSpeedLeft},
                         launch);
        };
        ThrownSkill::ActiveSkill(manager, hit);
    }
};
DESCRIBE(ButcherSkill, _skillSets, things)

}  // namespace Orvale
