// A spirit flies to the enemy who was hit and swells beside him into an orb. Whoever comes near it is slow
// until it bursts.

#include "engine/animation/curve.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/one_item_skill.h"
#include "skills/frame/skill_item.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

struct YokaiStrengthSkillSet {
    DESCRIBED_RECORD()
    float startSlowZombieRange = 1, explosionRange = 4;
    float damageRate = 5;
    bool isOrangeOrbAndBigExplosion = false, isBurnZombie = false;
};
DESCRIBE(YokaiStrengthSkillSet, startSlowZombieRange, explosionRange, damageRate, isOrangeOrbAndBigExplosion,
         isBurnZombie)

class YokaiStrengthOrb : public SkillItemWith<YokaiStrengthSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        spirit->SetActive(true);
        orb->SetActive(false);
        constexpr float kAboveGround = 1.2f;  // metres
        co_await Fly(target->Position() + Vec3::Up() * kAboveGround, {.speed = 28, .height = 1.2f});
        spirit->SetActive(false);
        orb->SetActive(true);

        Contacts near;
        float range = set.startSlowZombieRange;
        for (float age = 0; age < chargeTime; age += Time::Delta()) {
            range += enlargeSpeed * Time::Delta();
            orb->SetLocalScale(Vec3::One() * (1 + enlargeSpeed * age));
            for (const auto& enemy : near.New(Targets::InBall(Position(), range)))
                Hold(*enemy, {.kind = Hold::Slow, .strength = slowRate});
            co_await NextFrame();
        }
        Burst();
    }

    void Burst() {
        orb->SetActive(false);
        Holds::EndAllOf(*this);
        Effect::Play(explosion, Position())->SetSize(set.explosionRange / 3);
        shake.Play(launch->Gun());
        for (const auto& enemy : Targets::InBall(Position(), set.explosionRange)) {
            Hit(*enemy, set.damageRate, {.withGunDamage = true, .rounds = true});
            if (set.isBurnZombie)
                launch->Hold(*enemy, {.kind = Hold::Burn, .seconds = 3, .strength = launch->Gun().damage});
        }
    }

    Ref<SceneObject> spirit, orb;
    TemplateRef explosion;
    ShakeCameraData shake;
    float chargeTime = 2, enlargeSpeed = 0.8f, slowRate = 0.8f;
};
DESCRIBE(YokaiStrengthOrb, spirit, orb, explosion, shake, chargeTime, enlargeSpeed, slowRate)

class YokaiStrengthSkill : public CrowdSkill<SkillFamily<DamageType::YokaiStrength, YokaiStrengthSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        launch->Spawn<YokaiStrengthOrb>(item, launch->Gun().OBFire().Position(), currentSkillSet, hit.zombie);
    }
    TemplateRef item;
};
DESCRIBE(YokaiStrengthSkill, _skillSets, item)

}  // namespace Orvale
