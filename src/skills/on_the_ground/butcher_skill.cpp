// Knives circle where an enemy stands, cut whoever they meet once each, and at last strike everybody far
// around. Who was cut burns, and can hardly walk.

#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "skills/frame/thrown_skill.h"

namespace Orvale {

using namespace engine;

struct ButcherSkillSet : ThrownTier {
    DESCRIBED_RECORD(ThrownTier)
    float damageBurnMultiplier = 4, burnTime = 10;  // a second, and for so long
};
DESCRIBE(ButcherSkillSet, damageBurnMultiplier, burnTime)

namespace {

PerRun<std::vector<HeldZombie>> cutNow;            // since the skill's last frame
PerRun<std::map<HeldZombie, float>> burningUntil;  // game time

}  // namespace

class ButcherItem : public ThrownItem {
    DESCRIBED(ThrownItem)
    Routine<> Arrive() override {
        touched.assign(_knifes.size(), Contacts());
        prey = target ? LastPlace(target) : LastPlace(Position());
        hasBurst = false;
        co_return;
    }
    void OnFrame() override {
        constexpr float kHigh = 2.2f;
        if (!IsOut()) return;
        for (std::size_t i = 0; i < _knifes.size(); ++i) {
            const Vec3 knife = _knifes[i]->Position();
            for (const auto& enemy :
                 touched[i].New(Targets::InColumn({knife.x, Position().y, knife.z}, reach, kHigh))) {
                Hit(*enemy, *thing.strokes.front().damageMultiplier);
                Struck(*enemy);
            }
        }
        const Vec3 place = prey.Get();
        if (IsSpent() && thing.strokes.front().range > 0 && !std::exchange(hasBurst, true))
            Effect::Play(_explosePrefab, GroundAt(place));
    }
    void Struck(ZombieBase& enemy) override { cutNow->emplace_back(&enemy); }

    std::vector<Ref<SceneObject>> _knifes;
    TemplateRef _explosePrefab;  // at whom they were thrown
    float reach = 0.9f;

    std::vector<Contacts> touched;  // by each
    LastPlace prey;
    bool hasBurst = false;
};
DESCRIBE(ButcherItem, _knifes, _explosePrefab, reach)

class ButcherSkill : public ThrownSkill<DamageType::Butcher, ButcherSkillSet> {
    DESCRIBED(BaseSkill)
    bool GoesOnWithoutEnemies() const override { return true; }

    void OnFrame() override {
        constexpr float durationBurning = 0.2f;
        BaseSkill::OnFrame();
        for (const HeldZombie& enemy : std::exchange(*cutNow, {}))
            if (enemy.IsAlive() && currentSkillSet.burnTime > 0) Burn(*enemy);
        std::erase_if(*burningUntil,
                      [](const auto& one) { return !one.first.IsAlive() || Time::Now() >= one.second; });
        if (burningUntil->empty()) {
            nextTick = Time::Now();
            ticks = 0;
            return;
        }
        for (; nextTick <= Time::Now(); nextTick += durationBurning, ++ticks)
            for (const auto& [enemy, until] : *burningUntil)
                if (enemy.IsAlive())
                    launch->Hit(*enemy, currentSkillSet.damageBurnMultiplier * durationBurning,
                                {.flinches = false, .shows = ticks % 2 == 0});
    }
    void Burn(ZombieBase& enemy) const {
        constexpr double kHardlyWalks = 0.01;
        const float seconds = currentSkillSet.burnTime;
        (*burningUntil)[&enemy] = Time::Now() + seconds;
        launch->Hold(enemy, {.kind = Hold::Look, .seconds = seconds, .look = "Burning"});
        launch->Hold(enemy, {.kind = Hold::Slow, .seconds = seconds, .strength = kHardlyWalks});
    }

    float nextTick = 0;
    int ticks = 0;
};
DESCRIBE(ButcherSkill, _skillSets, things)

}  // namespace Orvale
