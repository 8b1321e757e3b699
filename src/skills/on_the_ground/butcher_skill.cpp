// Knives circle where an enemy stands, cut whoever they meet once each, and at last strike everybody far
// around. Who was cut burns, and can hardly walk.

#include "engine/render/effect.h"
#include "skills/frame/burns.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

struct ButcherSkillSet : ThrownTier {
    DESCRIBED_RECORD(ThrownTier)
    float damageBurnMultiplier = 4, burnTime = 10;  // a second, and for so long
};
DESCRIBE(ButcherSkillSet, damageBurnMultiplier, burnTime)

class ButcherItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        touched.assign(_knifes.size(), Contacts());
        prey = target ? LastPlace(target) : LastPlace(Position());
        hasBurst = false;
        co_return;
    }
    void OnFrame() override {
        constexpr float kHigh = 2.2f;  // metres
        if (!IsOut()) return;
        for (std::size_t i = 0; i < _knifes.size(); ++i) {
            const Vec3 knife = _knifes[i]->Position();
            for (const auto& enemy :
                 touched[i].New(Targets::InColumn({knife.x, Position().y, knife.z}, reach, kHigh))) {
                Hit(*enemy, *thing.strokes.front().damageMultiplier);
                StrikeDone(*enemy);
            }
        }
        const Vec3 place = prey.Get();
        if (IsSpent() && thing.strokes.front().range > 0 && !std::exchange(hasBurst, true))
            Effect::Play(_explosePrefab, GroundOrWaterAt(place));
    }
    std::vector<Ref<SceneObject>> _knifes;
    TemplateRef _explosePrefab;  // the last blast, at the enemy for whom the knives came
    float reach = 0.9f;

    std::vector<Contacts> touched;  // by each
    LastPlace prey;
    bool hasBurst = false;
};
DESCRIBE(ButcherItem, _knifes, _explosePrefab, reach)

class ButcherSkill : public ThrownSkill<DamageType::Butcher, ButcherSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOnWithoutEnemies() const override { return true; }
    Ref<ZombieBase> Choose(Claims& taken, Vec3 from) override {
        return taken.NextOrFirst(Targets::All(), from);
    }
    void ActiveSkill(SkillManager& manager, const ZombieBehitEvent& hit) override {
        constexpr float kHardlyWalks = 0.01f;  // of his speed
        constexpr float kEach = 0.2f;          // seconds
        launch->onStruck = [this](ZombieBase& enemy) {
            Burns::Begin(enemy,
                         {.seconds = currentSkillSet.burnTime,
                          .factor = currentSkillSet.damageBurnMultiplier,
                          .every = kEach,
                          .look = "Wounded",
                          .slow = kHardlyWalks},
                         launch);
        };
        ThrownSkill::ActiveSkill(manager, hit);
    }
};
DESCRIBE(ButcherSkill, _skillSets, things)

}  // namespace Orvale
