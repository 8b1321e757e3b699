#pragma once

#include <memory>

#include "engine/core/enum_info.h"
#include "engine/scene/component.h"

namespace engine {

namespace physics {
struct Body;
}

// Force and Impulse push heavy things less; Force and Acceleration work over the next physics step, the
// others at once.
DESCRIBED_ENUM(ForceMode, int, Force, Acceleration, Impulse, VelocityChange)

// Makes the object and the colliders on and below it one body. A kinematic one goes where the game puts it;
// any other one falls, bumps and is pushed, and takes its object along. That moves in every frame, up to a
// physics step behind; what a step tells (touches, contacts) finds it where the body is.
class RigidBody final : public Component {
    DESCRIBED(Component)
public:
    ~RigidBody() override;

    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool isKinematic);
    bool HasGravity() const { return gravity; }
    void SetGravity(bool hasGravity);
    bool IsTurnFrozen() const { return freezeTurn; }
    void SetTurnFrozen(bool isFrozen);
    float Mass() const { return mass; }  // kilograms
    void SetMass(float kilograms);
    // Each step multiplies the speed by 1 - drag * its seconds.
    float Drag() const { return drag; }
    void SetDrag(float share) { drag = share; }
    float TurnDrag() const { return turnDrag; }
    void SetTurnDrag(float share) { turnDrag = share; }

    // Zero for a kinematic body, where writing does nothing; the same goes for all forces.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 metresPerSecond);
    Vec3 Spin() const;  // radians a second about each axis of the world
    void SetSpin(Vec3 radiansPerSecond);

    void ApplyForce(Vec3 force, ForceMode mode = ForceMode::Force);
    void ApplyForceAt(Vec3 point, Vec3 force, ForceMode mode = ForceMode::Force);
    void ApplyTorque(Vec3 torque, ForceMode mode = ForceMode::Force);
    // Pushes away from `centre`, less with the distance and not at all from `radius` on; radius 0 means
    // everywhere alike. `lift` puts the centre that much lower.
    void ApplyExplosion(Vec3 centre, float strength, float radius, float lift = 0,
                        ForceMode mode = ForceMode::Force);

    physics::Body* Simulated() const { return body.get(); }  // for this folder

private:
    void OnEnable() override;
    void OnDisable() override;
    physics::Body* PushableBody() const;  // nothing while it can't be pushed

    bool kinematic = false;
    bool gravity = true;
    bool freezeTurn = false;
    float mass = 1;
    float drag = 0;
    float turnDrag = 0.05f;

    std::unique_ptr<physics::Body> body;  // while it is enabled
};

}  // namespace engine
