#include "engine/physics/rigid_body.h"

#include "engine/physics/collider.h"
#include "engine/physics/simulation.h"
#include "engine/scene/scene_object.h"

namespace engine {

// "Bullet" is the physics library. FromBullet and ToBullet convert its types.
using physics::FromBullet, physics::Simulation, physics::ToBullet;

namespace {

bool IgnoresMass(ForceMode mode) {
    return mode == ForceMode::Acceleration || mode == ForceMode::VelocityChange;
}
bool LastsAStep(ForceMode mode) { return mode == ForceMode::Force || mode == ForceMode::Acceleration; }

// The library divides each push by the mass. So for modes that ignore the mass, the push is multiplied by the
// mass first.
btVector3 Scaled(Vec3 force, ForceMode mode, const btRigidBody& rigid) {
    return ToBullet(force) * (IgnoresMass(mode) ? 1 / rigid.getInvMass() : 1);
}

}  // namespace

DESCRIBE(RigidBody, kinematic, gravity, freezeTurn, mass, drag, turnDrag)

RigidBody::~RigidBody() = default;

void RigidBody::OnEnable() {
    body = std::make_unique<physics::Body>(Object(), this);
    // All colliders on and below the object look again which body they belong to.
    Object().EachBelow(Collider::DescribedType(), /*withInactive=*/false,
                       [](Component& collider) { static_cast<Collider&>(collider).FindBody(); });
}

void RigidBody::OnDisable() {
    if (Simulation::Exists())
        for (physics::SimulatedCollider* solid : Simulation::Current().solids)
            if (solid->body && solid->body->carrier == this) solid->Regroup();  // leaves this body
    body.reset();
}

void RigidBody::SetKinematic(bool isKinematic) {
    if (kinematic == isKinematic) return;
    kinematic = isKinematic;
    if (body) body->MarkChanged();
}
void RigidBody::SetGravity(bool hasGravity) {
    if (gravity == hasGravity) return;
    gravity = hasGravity;
    if (body) body->MarkChanged();
}
void RigidBody::SetTurnFrozen(bool isFrozen) {
    if (freezeTurn == isFrozen) return;
    freezeTurn = isFrozen;
    if (body) body->MarkChanged();
}
void RigidBody::SetMass(float kilograms) {
    if (mass == kilograms) return;
    mass = kilograms;
    if (body) body->MarkChanged();
}

physics::Body* RigidBody::PushableBody() const {
    if (!body || kinematic) return nullptr;
    // The library may not know the newest changes yet, such as another mass. Prepare hands them over.
    Simulation::Current().Prepare();
    return body.get();
}

Vec3 RigidBody::Velocity() const {
    const physics::Body* pushable = PushableBody();
    return pushable ? FromBullet(pushable->rigid.getLinearVelocity()) : Vec3();
}
Vec3 RigidBody::Spin() const {
    const physics::Body* pushable = PushableBody();
    return pushable ? FromBullet(pushable->rigid.getAngularVelocity()) : Vec3();
}
// A body that rests falls asleep in the library. activate() wakes it, here and below.
void RigidBody::SetVelocity(Vec3 metresPerSecond) {
    physics::Body* const pushable = PushableBody();
    if (!pushable) return;
    pushable->rigid.activate(/*forceActivation=*/true);
    pushable->rigid.setLinearVelocity(ToBullet(metresPerSecond));
}
void RigidBody::SetSpin(Vec3 radiansPerSecond) {
    physics::Body* const pushable = PushableBody();
    if (!pushable) return;
    pushable->rigid.activate(/*forceActivation=*/true);
    pushable->rigid.setAngularVelocity(ToBullet(radiansPerSecond));
}

void RigidBody::ApplyForce(Vec3 force, ForceMode mode) {
    if (const physics::Body* pushable = PushableBody())
        ApplyForceAt(FromBullet(pushable->rigid.getCenterOfMassPosition()), force, mode);
}

void RigidBody::ApplyForceAt(Vec3 point, Vec3 force, ForceMode mode) {
    physics::Body* const pushable = PushableBody();
    if (!pushable) return;
    btRigidBody& rigid = pushable->rigid;
    rigid.activate(/*forceActivation=*/true);
    const btVector3 push = Scaled(force, mode, rigid);
    const btVector3 arm = ToBullet(point) - rigid.getCenterOfMassPosition();
    if (LastsAStep(mode))
        rigid.applyForce(push, arm);
    else
        rigid.applyImpulse(push, arm);
}

void RigidBody::ApplyTorque(Vec3 torque, ForceMode mode) {
    physics::Body* const pushable = PushableBody();
    if (!pushable) return;
    btRigidBody& rigid = pushable->rigid;
    rigid.activate(/*forceActivation=*/true);
    btVector3 twist = ToBullet(torque);
    // For rotations, the inertia is what the mass is for pushes (see Scaled).
    if (IgnoresMass(mode)) twist = rigid.getInvInertiaTensorWorld().inverse() * twist;
    if (LastsAStep(mode))
        rigid.applyTorque(twist);
    else
        rigid.applyTorqueImpulse(twist);
}

void RigidBody::ApplyExplosion(Vec3 centre, float strength, float radius, float lift, ForceMode mode) {
    const physics::Body* const pushable = PushableBody();
    if (!pushable) return;
    btVector3 low, high;
    pushable->rigid.getAabb(low, high);
    // The point of the body's box that is nearest to the explosion.
    const Vec3 nearest = Max(FromBullet(low), Min(FromBullet(high), centre));
    const float share = radius > 0 ? 1 - Distance(nearest, centre) / radius : 1;
    if (share <= 0) return;
    const Vec3 middle = FromBullet(pushable->rigid.getCenterOfMassPosition());
    const Vec3 away = (middle - centre + Vec3::Up() * lift).Normalized();
    const bool isCentreInside = nearest == centre;
    ApplyForceAt(isCentreInside ? middle : nearest, away * (strength * share), mode);
}

}  // namespace engine
