#pragma once

#include "engine/core/event.h"
#include "engine/math/rotation.h"
#include "engine/scene/component.h"

namespace Orvale {

class DroneWeapon;
class PlayerController;
struct DroneConfig;
struct UpgradeDroneRecord;

// A combat drone. It comes from behind its player, patrols before him while it shoots, goes back after a
// time, and then rests. What it shoots with is the DroneWeapon beside it.
class BaseDrone : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    static constexpr Vec3 HIDDEN_PLACE{999, 999, 999};

    void Init(PlayerController& player, const UpgradeDroneRecord& row);
    void ActivateDrone();
    void Deactive();
    bool IsOut() const { return canAttack; }
    DroneWeapon& Weapon() const;

    // Turns it on towards where it looks, and tilts it the way that it flies.
    static void Lean(engine::SceneObject& drone, Vec3 velocity, Vec3 lookDir);

    engine::Event<> OnDroneCanCooldown, OnDroneCanActivate, OnDroneActivated;

private:
    enum class Status { Cooldown, CanActivate, Activated };
    enum class Body { Hide, Appear, Idle, Move };

    void OnSceneStart() override;
    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void UpdateSkin(const DroneConfig& config) const;
    void SwitchStatus(Status next);
    void StepStatus();
    void SwitchBody(Body next);
    void StepBody();
    void StepGun();

    Vec3 AppearPos() const;
    void PrepairPatrolPos();
    void GoToPatrolPos(int index) { targetPos = patrolPos[currentPatrolIndexPos = index]; }
    void GoAnywhere();
    void StayInView();
    void UpdateMovement();
    void SetSmoke(bool isSmoking) const;

    // Of its template
    engine::Ref<DroneWeapon> weapon;
    engine::Ref<engine::SceneObject> smoke;  // while its gun cools down
    float Accleration = 3;
    float patrolHeight = 1.3f, patrolLength = 4;  // metres
    bool staysInView = false;                     // it never leaves the middle of the player's view

    engine::Ref<PlayerController> player;
    float MoveSpeed = 5, MoveTime = 2, droneCooldownTime = 0, droneActiveTime = 0;

    Status status = Status::Cooldown;
    Body body = Body::Hide;
    bool canAttack = false, hasGunOut = false, isParked = true;
    float droneTimer = 0, timer = 0, countPatrolTime = 0, countIntervalPatrol = 0;
    Vec3 targetPos, velocity, lookDir{0, 0, 1}, patrolPos[2];
    int currentPatrolIndexPos = 0;
};

}  // namespace Orvale
