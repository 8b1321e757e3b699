#include "engine/physics/joint.h"

#include "engine/physics/simulation.h"
#include "engine/scene/scene_object.h"

namespace engine {

DESCRIBE(Joint, connected)
DESCRIBE(FixedJoint)
DESCRIBE(LimbJoint, anchor, twistAxis, swingAxis, lowTwist, highTwist, swing, otherSwing)
DESCRIBE(HingeJoint, anchor, axis, low, high, breakForce)

namespace {

// Sets the anchor and the axes of a link, in the space of its object. A link twists about the x axis of its
// frame, and swings about y and z.
void SetFrame(physics::Link& link, Vec3 anchor, Vec3 twistAxis, Vec3 swingAxis) {
    const Vec3 x = twistAxis.Normalized();
    const Vec3 z = Cross(x, swingAxis).Normalized();
    const Vec3 y = Cross(z, x);
    link.frame.setBasis({x.x, y.x, z.x, x.y, y.y, z.y, x.z, y.z, z.z});
    link.frame.setOrigin(physics::ToBullet(anchor * link.object.Scale()));
}

}  // namespace

Joint::Joint() = default;
Joint::~Joint() = default;

void Joint::Switch(bool on) {
    link->isOn = on;
    link->TakeApart();  // the simulation puts the link together again if it is on
}

void Joint::Connect(Ref<RigidBody> other) {
    connected = std::move(other);
    Renew();
}

void Joint::Renew() {
    link = std::make_unique<physics::Link>(Object(), connected);
    Shape(*link);
    const btTransform other = connected ? physics::PlaceOf(connected->Object()) : btTransform::getIdentity();
    // The same place and axes, seen from the other body.
    link->otherFrame = other.inverse() * physics::PlaceOf(Object()) * link->frame;
    link->isOn = IsActive();
}

void Joint::Reshape() {
    if (!link) return;
    Shape(*link);
    link->TakeApart();
}

bool Joint::HasGivenWay() const { return link && link->isBroken; }

void FixedJoint::Shape(physics::Link& link) const { link.frame.setIdentity(); }

void LimbJoint::SetAxes(Vec3 point, Vec3 twist, Vec3 swingAround) {
    if (Cross(twist, swingAround).Normalized() == Vec3())
        throw Error("a limb can't twist and swing about the same axis");
    anchor = point;
    twistAxis = twist;
    swingAxis = swingAround;
    Renew();
}

void LimbJoint::SetLimits(float low, float high, float first, float second) {
    lowTwist = low;
    highTwist = high;
    swing = first;
    otherSwing = second;
    Reshape();
}

void LimbJoint::Shape(physics::Link& link) const {
    SetFrame(link, anchor, twistAxis, swingAxis);
    link.lowTwist = std::min(lowTwist, highTwist) / kDegreesPerRadian;
    link.highTwist = std::max(lowTwist, highTwist) / kDegreesPerRadian;
    link.swing = std::abs(swing) / kDegreesPerRadian;
    link.otherSwing = std::abs(otherSwing) / kDegreesPerRadian;
}

void HingeJoint::SetBreakForce(float newtons) {
    breakForce = newtons;
    Reshape();
}

void HingeJoint::Shape(physics::Link& link) const {
    // A hinge doesn't swing, so its second axis can be any that has another direction.
    const bool isFarFromUp = std::abs(axis.Normalized().y) < 0.9f;
    SetFrame(link, anchor, axis, isFarFromUp ? Vec3::Up() : Vec3::Right());
    link.lowTwist = std::min(low, high) / kDegreesPerRadian;
    link.highTwist = std::max(low, high) / kDegreesPerRadian;
    link.breakForce = breakForce;
}

}  // namespace engine
