#pragma once

#include <vector>

#include "engine/math/colour.h"
#include "engine/scene/template.h"
#include "skills/drones/drone_weapon.h"
#include "skills/frame/skill_item.h"

namespace engine {
class Animator;
class Solids;
}  // namespace engine

namespace Orvale {

// A small bullet of a drone. It leaves sideways, wanders, and bursts on its target; a wall ends it.
class CaterpillarBullet final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& zombie, float pace) { target = zombie, speed = pace; }

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void Burst() const;

    engine::TemplateRef explosionFxPrefab;
    ZombieHandle target;
    float speed = 8;
    engine::Vec3 lastPlace;
};

// Rows of spines, each of which sends out six bullets at a time, mostly at the nearer half of those whom it
// sees.
class DroneSpines final : public DroneWeapon {
    DESCRIBED(DroneWeapon)
public:
    static constexpr int shotPerGun = 3;  // to each side

    void FindTargets(bool isForced) override;
    bool HasTargets() const override { return !targets.empty(); }
    void RemoveTarget() override { targets.clear(); }
    std::optional<engine::Vec3> LookDir() const override;
    void Attack(float seconds) override;

private:
    void OnArmed() override;
    engine::Routine<> Volley();
    void ShootSpine(int spine);
    ZombieHandle GetNearRandom() const;
    void SetColor(float share);  // from rest to wrath
    void ShowFiring(bool isFiring);

    // Of its template
    std::vector<engine::Ref<engine::SceneObject>> spines, shotFxs;
    engine::TemplateRef bulletPrefab;
    std::vector<engine::Ref<engine::Solids>> meshes;
    engine::Colour glowNormCol, glowFocusCol;

    std::vector<ZombieHandle> targets;  // the nearest to the player first
    float nextSearch = 0;
    std::shared_ptr<SkillLaunch> launch;
    engine::RoutineHandle volley;
};

}  // namespace Orvale
