// Ground that burns: whoever comes into it is struck, and so is what lies there or flies over it.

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
    virtual void Enter(ZombieBase& enemy) = 0;

private:
    Routine<> Live() override {
        SoundManager::instance()->PlayAudio2D(EffectID::HadesLava);
        Contacts touched(Contacts::Again::Yes);
        std::set<const Component*> struck;
        for (float age = 0; age < lasts; age += Time::Delta()) {
            for (const auto& enemy : touched.New(Targets::InDisc(Position(), reach))) Enter(*enemy);
            for (const auto& prop :
                 Physics::OverlapSphere(Position(), reach, GlobalLayersMask::DynamicObjectMask)) {
                Ref<ZombieBase> nobody;
                if (struck.insert(prop.Get()).second)
                    ZombieUtils::CheckHitObject(Object(), *prop, launch->damage, nobody);
            }
            for (const auto& thrown : OBThrowByZombie::List(OBThrowByZombie::CurActivated()))
                if (Distance(thrown->Position(), Position()) < reach && struck.insert(thrown.Get()).second)
                    thrown->Behit(thrown->Position(), launch->damage, DamageType::Normal, nullptr, false);
            co_await NextFrame();
        }
    }

    float reach = 2, lasts = 5;  // of its template
};
DESCRIBE(BurningGround, reach, lasts)

// Breaks open under an enemy, and stuns whoever comes into it.
class HadesSkill : public BurningGround {
    DESCRIBED(BurningGround)
    void Enter(ZombieBase& enemy) override {
        constexpr float kStuns = 1.5f;  // seconds
        launch->Hold(enemy, {.kind = Hold::Stun, .seconds = kStuns});
        Hit(enemy, 1, {.push = 0});
        if (!std::exchange(countHit, true)) launch->Gun().BulletHitZombie();
    }
    void OnEnd() override { countHit = false; }
    bool countHit = false;  // as one hit of the gun
};
DESCRIBE(HadesSkill)

// Sets on fire whoever steps into it, each time.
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
