// A hand closes around a crowd. It strikes everybody, and holds them for some seconds. Then it strikes
// harder, and sets on fire all whom this second blow has reached.

#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// All damage values are multiples of the damage of the hit that set the skill off.
struct TelekinesisSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1;
    float range = 7;                    // metres
    float damageMultiplier = 20;        // damage of the second blow, and of the fire in each second
    float hitDelay = 1.4f;              // seconds until the first blow
    float burnTime = 10;                // seconds; 0: nobody burns
    float freezeTime = 3;               // seconds from the first blow to the second
    float attackDamageMultiplier = 15;  // damage of the first blow
};
DESCRIBE(TelekinesisSkillSet, sizeMul, range, damageMultiplier, hitDelay, burnTime, freezeTime,
         attackDamageMultiplier)

class TelekinesisItem : public SkillItemWith<TelekinesisSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        hand->SetActive(true);
        co_await Seconds(set.hitDelay);
        for (const auto& enemy : Strike(_blow, set.attackDamageMultiplier))
            Hold(*enemy, {.kind = Hold::Stun});
        co_await Seconds(set.freezeTime);
        Holds::EndAllOf(*this);  // ends the stun
        hand->SetActive(false);
        std::vector<ZombieHandle> burning;
        for (const auto& enemy : Strike(_efxExplose, set.damageMultiplier)) burning.push_back(enemy);
        co_await Burn(burning);
    }

    // Returns all enemies whom the blow has reached, including those whom it has killed.
    Targets::Zombies Strike(const TemplateRef& effect, float factor) const {
        Effect::Play(effect, Position());
        shakeCameraDataFinal.Play(launch->Gun());
        const Targets::Zombies reached = Targets::InDisc(Position(), set.range);
        Hit(reached, factor);
        return reached;
    }

    // Burns the enemies twice a second, each time with half of the damage for a second.
    Routine<> Burn(std::vector<ZombieHandle> burning) {
        constexpr float durationBurning = 0.5f;  // seconds from one loss of health to the next
        for (const ZombieHandle& enemy : burning)
            if (enemy.IsAlive())
                Hold(*enemy, {.kind = Hold::Look, .seconds = set.burnTime, .look = "Mindfire"});
        int tick = 0;
        for (float age = 0; age < set.burnTime; age += durationBurning) {
            const bool showsNumber = tick % 2 == 0;
            ++tick;
            for (const ZombieHandle& enemy : burning)
                if (enemy.IsAlive())
                    Hit(*enemy, set.damageMultiplier / 2, {.flinches = false, .shows = showsNumber});
            co_await Seconds(durationBurning);
        }
    }

    Ref<SceneObject> hand;
    TemplateRef _blow, _efxExplose;  // the effects of the first and the second blow
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(TelekinesisItem, hand, _blow, _efxExplose, shakeCameraDataFinal)

class TelekinesisSkill : public SkillFamily<DamageType::Telekinesis, TelekinesisSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    // The enemy who was hit may be dead. So the hand closes around the living enemy nearest to his place.
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const auto target = Targets::Nearest(Targets::All(), hit.zombie->Position());
        launch->Spawn<TelekinesisItem>(_skillItem, Targets::StandingPoint(target->Position()),
                                       currentSkillSet);
    }

    TemplateRef _skillItem;
};
DESCRIBE(TelekinesisSkill, _skillSets, _skillItem)

}  // namespace Orvale
