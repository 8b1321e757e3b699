#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "engine/scene/template.h"
#include "skills/drones/drone_weapon.h"
#include "skills/frame/skill_item.h"

namespace engine {
class Solids;
}

namespace Orvale {

// A small bullet of DroneSpines, which is the weapon of the drone Caterpillar. It leaves the drone sideways,
// makes a detour, and bursts on its target. If a wall is in its way, it bursts there and hurts nobody.
class CaterpillarBullet final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& zombie, float pace) { target = zombie, speed = pace; }

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void Burst() const;  // only shows the explosion

    engine::TemplateRef explosionFxPrefab;
    ZombieHandle target;
    float speed = 8;         // metres a second
    engine::Vec3 lastPlace;  // the bullet's position in the frame before
};

// A drone's weapon with several spines. Each spine sends out six bullets at a time, mostly at the nearer half
// of the enemies whom the drone sees.
class DroneSpines final : public DroneWeapon {
    DESCRIBED(DroneWeapon)
public:
    static constexpr int shotPerGun = 3;  // the bullets that a spine sends out to each side

    void FindTargets(bool isForced) override;
    bool HasTargets() const override { return !targets.empty(); }
    void RemoveTarget() override { targets.clear(); }
    std::optional<engine::Vec3> LookDir() const override;
    void Attack(float seconds) override;

private:
    void OnArmed() override;
    engine::Routine<> Volley();          // lets each spine shoot once
    void ShootSpine(int spine);          // sends out the six bullets of one spine
    ZombieHandle GetNearRandom() const;  // a random target, mostly a near one
    void SetColor(float share);          // from 0 for `glowNormCol` to 1 for `glowFocusCol`
    void ShowFiring(bool isFiring);

    // ---- Set in the template
    std::vector<engine::Ref<engine::SceneObject>> spines;
    std::vector<engine::Ref<engine::SceneObject>> shotFxs;  // effects that are shown while the spines shoot
    engine::TemplateRef bulletPrefab;
    std::vector<engine::Ref<engine::Solids>> meshes;
    engine::Colour glowNormCol, glowFocusCol;  // the drone's glow at rest, and while it aims and shoots

    std::vector<ZombieHandle> targets;    // the enemies whom the drone sees, the nearest to the player first
    float nextSearch = 0;                 // the game time of the next search for targets
    std::shared_ptr<SkillLaunch> launch;  // tells the bullets their player and damage
    engine::RoutineHandle volley;         // runs Volley
};

}  // namespace Orvale
