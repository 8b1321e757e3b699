#pragma once

#include "engine/core/event.h"
#include "engine/math/rotation.h"
#include "engine/scene/component.h"

namespace Orvale {

class DroneWeapon;
class PlayerController;
struct DroneConfig;
struct UpgradeDroneRecord;

// A combat drone. It appears behind its player, flies to and fro in front of him while it shoots, flies back
// after some seconds, and rests. The DroneWeapon on the same object aims and shoots.
//
// The drone has two states at the same time: `Status` says whether the drone is in use, and `Body` how it
// flies at the moment.
class BaseDrone : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;
    static constexpr Vec3 HIDDEN_PLACE{999, 999, 999};  // where the drone waits while it is not in use

    // Arms the drone for this player. `row` has the numbers of the drone's level.
    void Init(PlayerController& player, const UpgradeDroneRecord& row);
    void ActivateDrone();  // makes the drone appear and fight
    void Deactive();       // sends the drone back at once; its rest begins only when droneActiveTime is over
    bool IsOut() const { return canAttack; }  // true from ActivateDrone to Deactive
    DroneWeapon& Weapon() const;

    // Turns the drone a little further towards `lookDir`, and tilts it in the direction of its flight. Call
    // this in each frame. UAVFireScout uses it, too.
    static void Lean(engine::SceneObject& drone, Vec3 velocity, Vec3 lookDir);

    // One of these is raised when the status changes: to Cooldown, CanActivate or Activated.
    engine::Event<> OnDroneCanCooldown, OnDroneCanActivate, OnDroneActivated;

private:
    enum class Status { Cooldown, CanActivate, Activated };  // the drone rests, is ready, or is in use
    enum class Body {
        Hide,    // flies back behind the player, or waits at HIDDEN_PLACE
        Appear,  // flies from behind the player to a patrol point
        Idle,    // stays at its patrol point, because there is no target
        Move     // flies from one patrol point to the next
    };

    void OnSceneStart() override;
    void OnFrame() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void UpdateSkin(const DroneConfig& config) const;  // shows the skin that the user has chosen
    // Functions with Switch begin a new state. Functions with Step run in each frame.
    void SwitchStatus(Status next);
    void StepStatus();
    void SwitchBody(Body next);
    void StepBody();
    void StepGun();  // lets the weapon aim and shoot

    Vec3 AppearPos() const;   // behind the player
    void PrepairPatrolPos();  // chooses both patrol points anew
    void GoToPatrolPos(int index);
    void GoToRandomPatrolPos();
    void StayInView();      // brings the drone back if the player has turned away from it
    void UpdateMovement();  // moves the drone towards `targetPos`
    void SetSmoke(bool isSmoking) const;

    // ---- Set in the template
    engine::Ref<DroneWeapon> weapon;
    engine::Ref<engine::SceneObject> smoke;  // shown while the drone is not in use
    // How quickly the drone gains speed: metres a second, each second, for each metre to its goal.
    float Accleration = 3;
    float patrolHeight = 1.3f, patrolLength = 4;  // metres above the player's eyes, and in front of him
    bool staysInView = false;  // whether the drone returns when it leaves the middle of the player's view

    // ---- Set by Init. The numbers come from the drone's row in ConfigUpgradeDrone
    engine::Ref<PlayerController> player;
    float MoveSpeed = 5;          // metres a second at most
    float MoveTime = 2;           // in spite of the name, seconds between two searches for a target in Idle
    float droneCooldownTime = 0;  // seconds that the drone rests
    float droneActiveTime = 0;    // seconds that the drone is in use

    Status status = Status::Cooldown;
    Body body = Body::Hide;
    bool canAttack = false;  // true from ActivateDrone to Deactive
    bool hasGunOut = false;  // whether the weapon aims and shoots: from the first target until Deactive
    bool isParked = true;    // whether the drone is at HIDDEN_PLACE
    float droneTimer = 0;    // seconds since `status` changed
    // Seconds since `body` changed. Idle also restarts this at each search for targets, and Move at each new
    // patrol point.
    float timer = 0;
    float countPatrolTime = 0;      // seconds from one patrol point to the next in Move
    float countIntervalPatrol = 0;  // the game time at which the patrol points are chosen anew
    Vec3 targetPos;                 // where the drone flies to
    Vec3 velocity;                  // metres a second
    Vec3 lookDir{0, 0, 1};          // where the drone turns to
    Vec3 patrolPos[2];              // to the left and to the right in front of the player
    int currentPatrolIndexPos = 0;
};

}  // namespace Orvale
