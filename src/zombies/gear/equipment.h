#pragma once

#include <vector>

#include "battle/bullet_hit.h"
#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "terms/equipment_type.h"
#include "zombies/zombie_hit.h"

namespace engine {
class Animator;
class ClipPlayer;
class RigidBody;
}  // namespace engine

namespace Orvale {

class FastCollider;

DESCRIBED_ENUM(ShieldAnimation, int, AnimIdle = 0, AnimMove = 1, AnimAttack = 2, AnimBehit = 3, AnimDead = 4)

// A hat, a shield or a weapon of a classic enemy. The enemy passes on the hits that this thing stops. When
// its health is gone, it falls off and disappears. Newer enemies have EquipmentNew.
class Equipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `id` is a row of ConfigEquipment. `biashealth` grows with the missions, and multiplies the health if
    // the row allows it.
    void Init(int id, EquipmentType kind, double biashealth);
    virtual void BeHit(double damage, engine::Vec3 pointHit, const PlayerRef& player);
    // Breaks the thing with one hit.
    void BeHitForce(engine::Vec3 pointHit) { BeHit(curHP, pointHit, nullptr); }
    // The enemy loses the thing, although it isn't broken. `force` pushes it away from the player.
    virtual void DropAndDeactive(bool force);
    float HealthShare() const { return static_cast<float>(curHP / totalHp); }

    // ---- Only shields
    // Whether a shot between these points hits the shield. The hit is added to the list. `radius` is half the
    // width of the shot in metres, or 0.
    virtual bool IsBulletHit(engine::Vec3 /*fromPoint*/, engine::Vec3 /*toPoint*/, float /*radius*/,
                             std::vector<BulletHit>&) {
        return false;
    }
    virtual void PlayShieldAnimation(ShieldAnimation, float /*speed*/) {}

    // ---- Only parasites
    void SetupHPParasite(double hostsHP) { totalHp = curHP = hostsHP * 1.5; }
    virtual void ParasiteActivate() {}                            // called when the host falls
    virtual void PlayParasiteActivateAnimation(int /*kind*/) {}   // the parasite wakes up
    void ParasiteDoneActivate() { isParasiteActivated = false; }  // the host stands again

    engine::Event<> OnDestroyed;  // the thing has fallen off
    EquipmentType equipmentType = EquipmentType::None;
    // Has the collider with which the thing lies on the ground. The collider is off while the thing is worn.
    engine::Ref<engine::SceneObject> rigidCollider;
    double curHP = 0, totalHp = 1;
    // These three are added to the values of the enemy. `attackSpeed` is in milliseconds between two attacks.
    double damage = 0;
    int attackSpeed = 0, moveSpeed = 0;
    bool isParasiteActivated = false;  // the parasite is raising its host

protected:
    virtual void OnBeHit();        // in spite of its name only called for the last hit: knocks the thing away
    void SetSolid(bool isSolid);   // switches the collider of `rigidCollider`
    engine::RigidBody& LetFall();  // takes the thing off the enemy

private:
    void Burst();  // the end of a parasite

    // The type in the row of the thing. `equipmentType` is the one that was given to Init.
    EquipmentType equipType = EquipmentType::None;
    bool isImmortal = false;  // hits look as if they did no harm, but they do
};

class ShieldEquipment final : public Equipment {
    DESCRIBED(Equipment)
public:
    bool IsBulletHit(engine::Vec3 fromPoint, engine::Vec3 toPoint, float radius,
                     std::vector<BulletHit>& bulletHits) override;
    void PlayShieldAnimation(ShieldAnimation anim, float speed) override;

    engine::Ref<engine::ClipPlayer> animation;

private:
    void OnBeHit() override;

    std::vector<engine::Ref<FastCollider>> fastColliders;
};

// A parasite on the head of an enemy, in the place of a hat. When the enemy is killed, he falls, and the
// parasite lets him stand up again once.
class ParasiteEquipment final : public Equipment {
    DESCRIBED(Equipment)
public:
    void ParasiteActivate() override;
    void PlayParasiteActivateAnimation(int kind) override;
    void DropAndDeactive(bool force) override;

private:
    engine::Routine<> WakeUp();

    engine::Ref<engine::Animator> animatorController;
    engine::Ref<engine::SceneObject> effPos;  // where the effect of its awakening appears
};

}  // namespace Orvale
