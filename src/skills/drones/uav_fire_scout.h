#pragma once

#include "skills/frame/skill_item.h"

namespace engine {
class Animator;
}

namespace Orvale {

class DroneWeapon;

// A short-lived drone of a skill. It glides forward from beside the player and shoots with the DroneWeapon
// beside it; then it dives at an enemy and bursts.
class UAVFireScout final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // One, and another of the player's own drone's kind. Those that are still out begin anew.
    static void Launch(SkillLaunch& launch);

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void Glide();
    void Shoot();
    void Dive();
    engine::Routine<> Chase();
    void Explode();
    ZombieHandle Farthest() const;

    // Of its template
    engine::Ref<DroneWeapon> weapon;
    engine::Ref<engine::SceneObject> trail;  // of its dive
    engine::TemplateRef explosion;
    float aoeOfExplosion = 2.5f, idleSpeed = 3;

    enum class Step { Glides, Hovers, Dives } step = Step::Glides;
    engine::Vec3 rootDir, lookDir, lastPlace;
    float MoveSpeed = 7;
};

}  // namespace Orvale
