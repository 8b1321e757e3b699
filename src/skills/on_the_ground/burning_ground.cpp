// Ground that burns. It strikes enemies each time that they step into it. Things that lie there, and things
// that enemies throw over it, are struck once.

#include <set>

#include "core/global_layers_mask.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "guns/gun_controller.h"
#include "skills/frame/skill_item.h"
#include "terms/effect_id.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

class BurningGround : public SkillItem {
    DESCRIBED(SkillItem)
protected:
    virtual void Enter(ZombieBase& enemy) = 0;  // called each time that the enemy steps into the fire

private:
    Routine<> Live() override {
        SoundManager::instance()->PlayAudio2D(EffectID::HadesLava);
        Contacts touched(Contacts::Again::Yes);  // enemies who come back are new again
        std::set<const Component*> struck;       // things, not enemies
        for (float age = 0; age < lasts; age += Time::Delta()) {
            for (const auto& enemy : touched.New(Targets::InDisc(Position(), reach))) Enter(*enemy);
            for (const auto& prop :
                 Physics::OverlapSphere(Position(), reach, GlobalLayersMask::DynamicObjectMask)) {
                Ref<ZombieBase> nobody;  // stays empty: this layer has things, but no enemies
                if (struck.insert(prop.Get()).second)
                    ZombieUtils::CheckHitObject(Object(), *prop, launch->damage, nobody);
            }
            // Things that enemies have thrown and that are in the air. The loop uses a copy of their list,
            // because a hit can change the list. `target` is null, so that the damage number appears at the
            // thing. No card makes the hit stronger (`powerFirstBullet`).
            for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated()))
                if (Distance(thrown->Position(), Position()) < reach && struck.insert(thrown.Get()).second)
                    thrown->Behit(thrown->Position(), launch->damage, DamageType::Normal, /*target=*/nullptr,
                                  /*powerFirstBullet=*/false);
            co_await NextFrame();
        }
    }

    // Values of the template
    float reach = 2;  // metres
    float lasts = 5;  // seconds
};
DESCRIBE(BurningGround, reach, lasts)

// The ground breaks open under the enemy who was hit. Whoever steps into the fire is stunned.
class HadesSkill : public BurningGround {
    DESCRIBED(BurningGround)
    void Enter(ZombieBase& enemy) override {
        constexpr float kStuns = 1.5f;  // seconds
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = kStuns});
        Hit(enemy, 1, {.push = 0});  // without a push, a dead enemy just falls
        if (!std::exchange(countHit, true)) launch->Gun().BulletHitZombie();  // only counts a hit
    }
    void OnEnd() override { countHit = false; }
    // Whether this fire has been counted as a hit of the gun. The Cybernetik skill counts hits, and takes all
    // enemies in the fire as one.
    bool countHit = false;
};
DESCRIBE(HadesSkill)

// Lava strikes whoever steps into it, and sets him on fire.
class LavaFloor : public BurningGround {
    DESCRIBED(BurningGround)
    void Enter(ZombieBase& enemy) override {
        const GunSkills& gun = launch->gunSkills;
        Hit(enemy, 1, {.push = 0});
        launch->Hold(enemy, {.kind = Hold::Burn,
                             .seconds = gun.lavaBurnDuration,
                             .strength = launch->damage * gun.lavaSubDmgRate});
    }
};
DESCRIBE(LavaFloor)

}  // namespace Orvale
