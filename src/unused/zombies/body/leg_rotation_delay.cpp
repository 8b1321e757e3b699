/*
 * Turns each frame's movement into a target angle, which two damped springs follow, one for each
 * leg. Swing advances a spring and spreads its angle over the upper and lower bone.
 */
#include "engine/core/time.h"
#include "engine/scene/component.h"

namespace Orvale {

// The legs of something that flies trail behind its movements, on springs.
class LegRotationDelay : public engine::Component {
    DESCRIBED(engine::Component)
    using Bone = engine::Ref<engine::SceneObject>;
    struct Spring {
        float angle = 0, velocity = 0;
    };

    void OnSceneStart() override {
        lastPosition = Position();
        // Both springs start at their resting angle, so the legs do not swing when the scene
        // begins.
        left.angle = right.angle = rotationOffset;
    }

    void OnLateFrame() override {
        // Avoids dividing by zero. The last position stays, so movement in the meantime counts in
        // the next frame.
        if (engine::Time::Delta() <= 0) return;
        // std::exchange returns the old position while it stores the new one.
        const engine::Vec3 v = (Position() - std::exchange(lastPosition, Position())) / engine::Time::Delta();
        // With the defaults, a sum of 10 gives 20 degrees, and one of 20 is held at 30.
        float trail = std::min(velocityInfluence * std::abs(v.x + v.y + v.z), maxRotationAngle);
        // The stronger of y and z decides the direction: moving down z or rising turns the trail
        // round. If they are equal it stays positive.
        if ((std::abs(v.z) > std::abs(v.y) && v.z < 0) || (std::abs(v.z) < std::abs(v.y) && v.y > 0))
            trail = -trail;
        Swing(left, rotationOffset + trail, leftLeg, leftLegDown);
        // A quarter more than the left, so the legs do not move as one: 30 becomes 37.5, beyond
        // maxRotationAngle.
        Swing(right, rotationOffset + trail * 1.25f, rightLeg, rightLegDown);
    }

    void Swing(Spring& leg, float target, const Bone& upper, const Bone& lower) const {
        const float delta = engine::Time::Delta();
        // The velocity is updated before the angle that uses it. With the defaults, a leg at rest
        // 10 degrees off gets a velocity of 20 in 0.02 seconds and moves 0.4 degrees.
        leg.velocity += delta * ((target - leg.angle) * rotationStiffness - leg.velocity * rotationDamping);
        leg.angle += leg.velocity * delta;
        // Multiplied onto the bone's present turn, so the swing adds to the pose, and builds up if
        // nothing sets the bone anew between frames.
        if (upper)
            upper->SetLocalTurn(upper->LocalTurn() *
                                engine::Rotation::Euler(0, leg.angle * 0.7f, leg.angle * 0.5f));
        if (lower)
            lower->SetLocalTurn(lower->LocalTurn() * engine::Rotation::Euler(0, leg.angle * 0.8f, leg.angle));
    }

    Bone leftLeg, leftLegDown, rightLeg, rightLegDown;
    float rotationStiffness = 100, rotationDamping = 10, maxRotationAngle = 30, velocityInfluence = 2,
          rotationOffset = 0;
    engine::Vec3 lastPosition;
    Spring left, right;
};
DESCRIBE(LegRotationDelay, leftLeg, leftLegDown, rightLeg, rightLegDown, rotationStiffness, rotationDamping,
         maxRotationAngle, velocityInfluence, rotationOffset)

}  // namespace Orvale
