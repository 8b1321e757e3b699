#pragma once

#include "engine/scene/template.h"
#include "skills/drones/drone_weapon.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class ZombieBase;

// A drone's weapon with a single gun, which turns towards the head of its target.
class DroneTurret final : public DroneWeapon {
    DESCRIBED(DroneWeapon)
public:
    void FindTargets(bool isForced) override;
    bool HasTargets() const override { return static_cast<bool>(target); }
    void RemoveTarget() override { target = nullptr; }
    bool IsTargetsInvalid() const override;
    void CheckZombieOutOfSign() override;
    std::optional<engine::Vec3> LookDir() const override;
    void Attack(float seconds) override;

private:
    void OnArmed() override;
    void OnDestroy() override;
    void OnPlayerHit() { FindTargets(/*isForced=*/true); }
    engine::Vec3 AimPoint() const;            // the target's head
    void TurnTo(engine::Vec3 towardsTarget);  // only turns the gun, up or down
    void Shoot();

    // ---- Set in the template
    engine::Ref<engine::SceneObject> gun;    // the part that turns up and down
    engine::Ref<engine::SceneObject> gunOb;  // the gun's muzzle
    engine::Ref<engine::ParticleSystem> flash;
    float fireCone = 45;  // the gun shoots if its target is at most this many degrees aside
    // Bosses are shot at from any distance. With `spareFarBosses`, AttackRange applies to them, too.
    bool spareFarBosses = false;
    bool defendsPlayer = true;        // whether the drone chooses its target anew when the player is hit
    engine::TemplateRef fxBulletHit;  // an effect where the target is hit

    engine::Ref<ZombieBase> target;
    float lasttimecheck = 0;  // game time of the next check whether a wall hides the target
};

}  // namespace Orvale
