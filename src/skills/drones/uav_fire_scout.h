#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

class DroneWeapon;

// A short-lived drone that the skill UAVFireScout sends out. It glides forward from beside the player and
// shoots with the DroneWeapon on the same object. Then it dives at an enemy and explodes.
class UAVFireScout final : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // Sends out one scout. If the player has a drone of his own, a second scout with the body of that drone
    // comes along. The new scouts replace those that the player still has.
    static void Launch(SkillLaunch& launch);

private:
    engine::Routine<> Live() override;
    void OnFrame() override;
    void Glide();
    void Shoot();
    void Dive();                // checks in each frame of the dive what the scout meets
    engine::Routine<> Chase();  // moves the scout during the dive
    void Explode();
    ZombieHandle Farthest() const;

    // ---- Set in the template
    engine::Ref<DroneWeapon> weapon;
    engine::Ref<engine::SceneObject> trail;  // shown during the dive
    engine::TemplateRef explosion;
    float aoeOfExplosion = 2.5f;  // metres from the centre of the explosion
    float idleSpeed = 3;          // metres a second with which the dive begins

    // A scout that meets a wall while it glides stays in the air there: it hovers.
    enum class Step { Glides, Hovers, Dives } step = Step::Glides;
    engine::Vec3 rootDir;    // the direction in which the scout glides
    engine::Vec3 lookDir;    // towards the scout's target
    engine::Vec3 lastPlace;  // during the dive, the scout's position in the frame before
    float MoveSpeed = 7;     // metres a second, while the scout glides
};

}  // namespace Orvale
