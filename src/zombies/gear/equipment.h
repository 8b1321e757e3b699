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

// A hat, a shield or a weapon of a classic enemy. It takes the hits that its wearer hands on, and is knocked
// away when its health is gone.
class Equipment : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(int id, EquipmentType kind, double biashealth);
    virtual void BeHit(double damage, engine::Vec3 pointHit, const PlayerRef& player);
    void BeHitForce(engine::Vec3 pointHit) { BeHit(curHP, pointHit, nullptr); }
    virtual void DropAndDeactive(bool force);
    float HealthShare() const { return static_cast<float>(curHP / totalHp); }

    // ---- Of a shield
    virtual bool IsBulletHit(engine::Vec3 /*fromPoint*/, engine::Vec3 /*toPoint*/, float /*radius*/,
                             std::vector<BulletHit>&) {
        return false;
    }
    virtual void PlayShieldAnimation(ShieldAnimation, float /*speed*/) {}

    // ---- Of a parasite
    void SetupHPParasite(double hostsHP) { totalHp = curHP = hostsHP * 1.5; }
    virtual void ParasiteActivate() {}
    virtual void PlayParasiteActivateAnimation(int /*kind*/) {}
    void ParasiteDoneActivate() { isParasiteActivated = false; }

    engine::Event<> OnDestroyed;
    EquipmentType equipmentType = EquipmentType::None;
    engine::Ref<engine::SceneObject> rigidCollider;  // its collider is off while it is worn
    double curHP = 0, totalHp = 1;
    double damage = 0;  // this and the next two are added to its wearer's
    int attackSpeed = 0, moveSpeed = 0;
    bool isParasiteActivated = false;

protected:
    virtual void OnBeHit();  // it is knocked away
    void SetSolid(bool isSolid);
    engine::RigidBody& LetFall();

private:
    void Burst();

    EquipmentType equipType = EquipmentType::None;  // as its row says
    bool isImmortal = false;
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

// Sits where a hat would, and raises its host once.
class ParasiteEquipment final : public Equipment {
    DESCRIBED(Equipment)
public:
    void ParasiteActivate() override;
    void PlayParasiteActivateAnimation(int kind) override;
    void DropAndDeactive(bool force) override;

private:
    engine::Routine<> WakeUp();

    engine::Ref<engine::Animator> animatorController;
    engine::Ref<engine::SceneObject> effPos;
};

}  // namespace Orvale
