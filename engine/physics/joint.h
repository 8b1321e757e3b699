#pragma once

#include <memory>

#include "engine/physics/rigid_body.h"

namespace engine {

namespace physics {
struct Link;
}

// Holds the RigidBody on its object to another one, or to a point in the world when `connected` is absent.
// They keep the places that they have to each other when the joint is made, and don't bump into each other.
class Joint : public Component {
    DESCRIBED(Component)
public:
    ~Joint() override;

    void Connect(Ref<RigidBody> other);

protected:
    Joint();
    void OnCreate() override { Renew(); }
    void OnEnable() override { Switch(true); }
    void OnDisable() override { Switch(false); }
    virtual void Shape(physics::Link& link) const = 0;
    void Renew();    // with the places that they have now
    void Reshape();  // after a change of limits
    bool HasGivenWay() const;

private:
    void Switch(bool on);

    Ref<RigidBody> connected;
    std::unique_ptr<physics::Link> link;
};

// Nothing moves or turns.
class FixedJoint final : public Joint {
    DESCRIBED(Joint)
private:
    void Shape(physics::Link& link) const override;
};

// A limb: it hangs at `anchor`, twists about one axis and swings about another and about the one across both,
// each as far as its limits in degrees let it.
class LimbJoint final : public Joint {
    DESCRIBED(Joint)
public:
    // In the space of the object.
    void SetAxes(Vec3 anchor, Vec3 twistAxis, Vec3 swingAxis);
    // Twist counts how far the other body turns against this one: a knee whose axis points right bends from
    // -80 to 0.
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

// A lid or a door: it turns about one axis through `anchor`, between two angles in degrees, which count as a
// limb's twist does. When holding it takes more than the break force it lets go for good.
class HingeJoint final : public Joint {
    DESCRIBED(Joint)
public:
    void SetBreakForce(float newtons);
    bool IsBroken() const { return HasGivenWay(); }

private:
    void Shape(physics::Link& link) const override;

    Vec3 anchor;
    Vec3 axis = Vec3::Right();
    float low = -180, high = 180;
    float breakForce = kInfinity;
};

}  // namespace engine
