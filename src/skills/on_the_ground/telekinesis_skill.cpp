// An unseen hand closes around the crowd: a blow, some seconds in which nobody moves, a harder blow, and then
// a fire that burns on in whoever was there.

#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "skills/frame/skill_family.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct TelekinesisSkillSet {
    DESCRIBED_RECORD()
    float sizeMul = 1, range = 7, damageMultiplier = 20, hitDelay = 1.4f;
    float burnTime = 10;  // 0: nobody burns
    float freezeTime = 3, attackDamageMultiplier = 15;
};
DESCRIBE(TelekinesisSkillSet, sizeMul, range, damageMultiplier, hitDelay, burnTime, freezeTime,
         attackDamageMultiplier)

class TelekinesisItem : public SkillItemWith<TelekinesisSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        Object().SetLocalScale(Vec3::One() * set.sizeMul);
        hand->SetActive(true);
        co_await Seconds(set.hitDelay);
        for (const auto& enemy : Strike(_blow, set.attackDamageMultiplier)) Hold(*enemy, {});
        co_await Seconds(set.freezeTime);
        Holds::EndAllOf(*this);
        hand->SetActive(false);
        std::vector<ZombieHandle> burning;
        for (const auto& enemy : Strike(_efxExplose, set.damageMultiplier)) burning.push_back(enemy);
        co_await Burn(burning);
    }

    Targets::Zombies Strike(const TemplateRef& effect, float factor) const {
        Effect::Play(effect, Position());
        shakeCameraDataFinal.Play(launch->Gun());
        const Targets::Zombies reached = Targets::InDisc(Position(), set.range);
        Hit(reached, factor);
        return reached;
    }

    Routine<> Burn(std::vector<ZombieHandle> burning) {
        constexpr float durationBurning = 0.5f;
        for (const ZombieHandle& enemy : burning)
            if (enemy.IsAlive())
                Hold(*enemy, {.kind = Hold::Look, .seconds = set.burnTime, .look = "Mindfire"});
        int tick = 0;
        for (float age = 0; age < set.burnTime; age += durationBurning) {
            const bool isSeen = tick++ % 2 == 0;
            for (const ZombieHandle& enemy : burning)
                if (enemy.IsAlive())
                    Hit(*enemy, set.damageMultiplier / 2, {.flinches = false, .shows = isSeen});
            co_await Seconds(durationBurning);
        }
    }

    Ref<SceneObject> hand;
    TemplateRef _blow, _efxExplose;
    ShakeCameraData shakeCameraDataFinal;
};
DESCRIBE(TelekinesisItem, hand, _blow, _efxExplose, shakeCameraDataFinal)

class TelekinesisSkill : public SkillFamily<DamageType::Telekinesis, TelekinesisSkillSet> {
    DESCRIBED(BaseSkill)
    bool MayStart(const ZombieBehitEvent&) const override { return !Targets::All().empty(); }

    // Around the nearest who still stands there.
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        const auto target = Claims().Next(Targets::All(), hit.zombie->Position());
        launch->Spawn<TelekinesisItem>(_skillItem, Targets::GroundPoint(target->Position()), currentSkillSet);
    }

    TemplateRef _skillItem;
};
DESCRIBE(TelekinesisSkill, _skillSets, _skillItem)

}  // namespace Orvale
