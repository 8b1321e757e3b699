#include "engine/physics/collider.h"

#include <BulletCollision/CollisionShapes/btShapeHull.h>

#include "engine/physics/rigid_body.h"
#include "engine/physics/simulation.h"
#include "engine/scene/scene_object.h"

namespace engine {

using physics::FromBullet, physics::ToBullet;

DESCRIBE(Collider, trigger, centre)
DESCRIBE(BoxCollider, size)
DESCRIBE(SphereCollider, radius)
DESCRIBE(CapsuleCollider, radius, height, along)
DESCRIBE(MeshCollider, points, triangles, convex)

namespace {
// A form without any extent would be nowhere.
constexpr float kThinnest = 0.0001f;
Vec3 Positive(Vec3 v) { return Max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}, Vec3::One() * kThinnest); }
}  // namespace

Collider::Collider() = default;
Collider::~Collider() = default;

void Collider::OnEnable() { solid = std::make_unique<physics::Solid>(*this); }
void Collider::OnDisable() { solid.reset(); }

void Collider::FindBody() {
    if (solid) solid->Regroup();
}

void Collider::Reshape() {
    if (solid) solid->Shape();
}

void Collider::SetTrigger(bool isTrigger) {
    trigger = isTrigger;
    Reshape();
    FindBody();
}

void Collider::SetCentre(Vec3 point) {
    centre = point;
    Reshape();
}

Ref<RigidBody> Collider::Body() const {
    physics::Simulation::Current().Prepare();
    return solid && solid->body ? solid->body->carrier : nullptr;
}

// ---- Forms. Scale goes into the shape, since the physics knows none.

void BoxCollider::SetSize(Vec3 lengths) {
    size = lengths;
    Reshape();
}
void BoxCollider::Shape(physics::Solid& solid) const {
    solid.shape = std::make_unique<btBoxShape>(ToBullet(Positive(size * solid.scale) / 2));
}

void SphereCollider::SetRadius(float length) {
    radius = length;
    Reshape();
}
void SphereCollider::Shape(physics::Solid& solid) const {
    const Vec3 scale = Positive(solid.scale);
    solid.shape = std::make_unique<btSphereShape>(std::max(kThinnest, std::abs(radius) * std::max({scale.x, scale.y, scale.z})));
}

void CapsuleCollider::SetSize(float nextRadius, float nextHeight) {
    radius = nextRadius;
    height = nextHeight;
    Reshape();
}
void CapsuleCollider::SetAlong(Axis axis) {
    along = axis;
    Reshape();
}
...
