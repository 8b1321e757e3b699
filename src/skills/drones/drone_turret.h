#pragma once

#include "engine/scene/template.h"
#include "skills/drones/drone_weapon.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

class ZombieBase;

// One gun that turns towards its target's head.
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
    void OnPlayerHit() { FindTargets(true); }
    engine::Vec3 AimPoint() const;
    void TurnTo(engine::Vec3 way);
    void Shoot();

    // Of its template
    engine::Ref<engine::SceneObject> gun, gunOb;  // what turns, and its muzzle
    engine::Ref<engine::ParticleSystem> flash;
    float fireCone = 45;          // degrees
    bool spareFarBosses = false;  // else bosses are shot at from any distance
    bool defendsPlayer = true;    // it looks for a target anew when he is hit
    engine::TemplateRef fxBulletHit;

    engine::Ref<ZombieBase> target;
    float lasttimecheck = 0;
};

}  // namespace Orvale
