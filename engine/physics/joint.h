#pragma once

#include <memory>

#include "engine/physics/rigid_body.h"

namespace engine {

namespace physics {
struct Link;
}

// Joins the RigidBody of its object to another RigidBody, or to a point of the world if `connected` is
// absent. The joint is at rest while the two bodies lie as they did when it was made. Joined bodies don't
// bump into each other.
class Joint : public Component {
    DESCRIBED(Component)
public:
    ~Joint() override;

    void Connect(Ref<RigidBody> other);  // null joins the body to a point of the world

protected:
    Joint();
    void OnCreate() override { Renew(); }
    void OnEnable() override { Switch(true); }
    void OnDisable() override { Switch(false); }
    virtual void Shape(physics::Link& link) const = 0;  // sets the axes and limits of the link
    void Renew();                                       // makes the present places the rest position
    void Reshape();                                     // to be called after a change of limits
    bool HasGivenWay() const;                           // whether the joint has broken

private:
    void Switch(bool on);

    Ref<RigidBody> connected;
    std::unique_ptr<physics::Link> link;  // the joint in the simulation
};

// Lets the bodies neither move nor turn against each other.
class FixedJoint final : public Joint {
    DESCRIBED(Joint)
private:
    void Shape(physics::Link& link) const override;
};

// Joins a limb to its body at the point `anchor`. The limb can twist about one axis, and swing about two
// others. All limits are degrees.
class LimbJoint final : public Joint {
    DESCRIBED(Joint)
public:
    // The anchor and both axes are in the space of the object. The second axis for swinging is at right
    // angles to the two given axes.
    void SetAxes(Vec3 anchor, Vec3 twistAxis, Vec3 swingAxis);
    // The twist is the angle by which the connected body turns against this one. So the knee joint of a lower
    // leg, whose axis points to the right, has the limits -80 and 0. `swing` limits the turn about
    // `swingAxis`, and `otherSwing` that about the second axis for swinging, each to both sides.
    void SetLimits(float lowTwist, float highTwist, float swing, float otherSwing);

private:
    void Shape(physics::Link& link) const override;

    Vec3 anchor;
    Vec3 twistAxis = Vec3::Right();
    Vec3 swingAxis = Vec3::Up();
    float lowTwist = -20;
    float highTwist = 70;
    float swing = 40;
    float otherSwing = 40;
};

// Joins a lid or a door, which turns about one axis through `anchor`. The limits `low` and `high` are
// degrees, and have the same sign as the twist of a LimbJoint. A hinge that has to hold more than the break
// force is broken for good.
class HingeJoint final : public Joint {
    DESCRIBED(Joint)
public:
    void SetBreakForce(float newtons);  // infinite at first
    bool IsBroken() const { return HasGivenWay(); }

private:
    void Shape(physics::Link& link) const override;

    Vec3 anchor;
    Vec3 axis = Vec3::Right();
    float low = -180, high = 180;
    float breakForce = kInfinity;
};

}  // namespace engine
