// A spirit flies to the enemy who was hit and becomes an orb, which swells for some seconds. Whoever comes
// near the orb is slow until it bursts.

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
    float startSlowZombieRange = 1;           // metres in which the new orb slows enemies; grows with the orb
    float explosionRange = 4;                 // metres
    float damageRate = 5;                     // times the gun's damage
    bool isOrangeOrbAndBigExplosion = false;  // nothing reads this: all orbs look the same
    bool isBurnZombie = false;                // whether the burst sets enemies on fire
};
DESCRIBE(YokaiStrengthSkillSet, startSlowZombieRange, explosionRange, damageRate, isOrangeOrbAndBigExplosion,
         isBurnZombie)

class YokaiStrengthOrb : public SkillItemWith<YokaiStrengthSkillSet> {
    DESCRIBED(SkillItem)
    Routine<> Live() override {
        constexpr float kAboveGround = 1.2f;  // metres
        spirit->SetActive(true);
        orb->SetActive(false);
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
        constexpr float kReachOfEffect = 3;  // metres: the radius of the explosion's effect at size 1
        orb->SetActive(false);
        Holds::EndAllOf(*this);  // the enemies get their speed back
        Effect::Play(explosion, Position())->SetSize(set.explosionRange / kReachOfEffect);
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
    float chargeTime = 2;       // seconds until the orb bursts
    float enlargeSpeed = 0.8f;  // what the orb's scale, and its reach in metres, gain in a second
    float slowRate = 0.8f;      // what is left of an enemy's speed
};
DESCRIBE(YokaiStrengthOrb, spirit, orb, explosion, shake, chargeTime, enlargeSpeed, slowRate)

// As a CrowdSkill, this only starts at a boss, or if another enemy is near the one who was hit.
class YokaiStrengthSkill : public CrowdSkill<SkillFamily<DamageType::YokaiStrength, YokaiStrengthSkillSet>> {
    DESCRIBED(BaseSkill)
    void ActiveSkill(SkillManager&, const ZombieBehitEvent& hit) override {
        // The spirit starts at the gun's muzzle (OBFire).
        launch->Spawn<YokaiStrengthOrb>(item, launch->Gun().OBFire().Position(), currentSkillSet, hit.zombie);
    }
    TemplateRef item;
};
DESCRIBE(YokaiStrengthSkill, _skillSets, item)

}  // namespace Orvale
