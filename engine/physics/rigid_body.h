#pragma once

#include <memory>

#include "engine/core/enum_info.h"
#include "engine/scene/component.h"

namespace engine {

namespace physics {
struct Body;
}

// Force and Impulse speed up a heavy body less than a light one, while Acceleration and VelocityChange
// ignore the mass. Force and Acceleration work during the next physics step, the other two at once.
DESCRIBED_ENUM(ForceMode, int, Force, Acceleration, Impulse, VelocityChange)

// Makes one body of the object and the colliders on and below it. A kinematic body goes where the game puts
// its object. Any other body falls, bumps and is pushed, and moves its object along. Most frames lie between
// two physics steps. So the object is shown between the body's last two places, up to one step late, and
// moves smoothly. During the hooks of triggers and contacts, the object stands exactly where the body is.
class RigidBody final : public Component {
    DESCRIBED(Component)
public:
    ~RigidBody() override;

    bool IsKinematic() const { return kinematic; }
    void SetKinematic(bool isKinematic);
    bool HasGravity() const { return gravity; }
    void SetGravity(bool hasGravity);
    bool IsTurnFrozen() const { return freezeTurn; }  // whether the body moves without ever rotating
    void SetTurnFrozen(bool isFrozen);
    float Mass() const { return mass; }  // kilograms
    void SetMass(float kilograms);
    // The share of its speed that the body loses in a second: each physics step multiplies the speed by
    // 1 - drag * seconds of the step. TurnDrag does the same to the spin.
    float Drag() const { return drag; }
    void SetDrag(float sharePerSecond) { drag = sharePerSecond; }
    float TurnDrag() const { return turnDrag; }
    void SetTurnDrag(float sharePerSecond) { turnDrag = sharePerSecond; }

    // A kinematic or disabled body has no velocity and no spin. Setting them, or applying a force, does
    // nothing to such a body.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 metresPerSecond);
    Vec3 Spin() const;  // radians a second about each axis of the world
    void SetSpin(Vec3 radiansPerSecond);

    // The unit of `force` depends on the mode. In the order of ForceMode: newtons, metres a second squared,
    // newton seconds, metres a second. `point` is a place in the world.
    void ApplyForce(Vec3 force, ForceMode mode = ForceMode::Force);
    void ApplyForceAt(Vec3 point, Vec3 force, ForceMode mode = ForceMode::Force);
    // `torque` is the axis of a rotation. Its length is how strongly the body is turned about it.
    void ApplyTorque(Vec3 torque, ForceMode mode = ForceMode::Force);
    // Pushes the body away from `centre`. `strength` has the units of ApplyForce's `force`. The push gets
    // weaker with the distance, and is 0 from `radius` on. If the radius is 0, the push is equally strong
    // everywhere. `lift` turns the push upwards, as if the centre were that many metres lower.
    void ApplyExplosion(Vec3 centre, float strength, float radius, float lift = 0,
                        ForceMode mode = ForceMode::Force);

    // The body in the simulation, for engine/physics only. Null while the component is disabled.
    physics::Body* Simulated() const { return body.get(); }

private:
    void OnEnable() override;
    void OnDisable() override;
    physics::Body* PushableBody() const;  // null while the body is kinematic or disabled

    bool kinematic = false;
    bool gravity = true;
    bool freezeTurn = false;
    float mass = 1;
    float drag = 0;
    float turnDrag = 0.05f;

    std::unique_ptr<physics::Body> body;  // null while the component is disabled
};

}  // namespace engine
