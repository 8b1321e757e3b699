#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/core/enum_info.h"
#include "engine/physics/physics.h"
#include "engine/scene/component.h"

namespace engine {

class RigidBody;

namespace physics {
struct SimulatedCollider;
}

// The shape that an object has for the physics. Searches such as Physics::Raycast find it, bodies bump into
// it, and triggers notice it. A collider moves with its object, and is on the object's layer.
class Collider : public Component {
    DESCRIBED(Component)
public:
    ~Collider() override;

    // A trigger lets everything through. It tells the components of both objects when another collider
    // enters, stays and leaves (Component::OnTriggerEnter and so on). At least one of the two colliders must
    // have a RigidBody.
    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool isTrigger);

    // In the space of the collider's object. The sizes of all colliders are, too, so the object's scale
    // changes them.
    Vec3 Centre() const { return centre; }
    void SetCentre(Vec3 point);

    // The RigidBody to which the collider belongs: that of its object, or of the nearest object above. Absent
    // if there is none.
    Ref<RigidBody> Body() const;

    // Like Physics::Raycast, but for this collider alone, and at the place where its object is now.
    std::optional<RaycastHit> Raycast(Vec3 from, Vec3 direction, float length = kInfinity) const;

    // The point on the surface that lies between `point` and the collider's centre. For a point inside the
    // collider the result is the point itself.
    Vec3 SurfaceSeenFrom(Vec3 point) const;

    // The surface as triangles in the world, with three corners each, clockwise seen from outside. Empty if
    // the collider is disabled.
    std::vector<Vec3> Triangles() const;

protected:
    Collider();
    void OnEnable() override;
    void OnDisable() override;
    void Reshape();  // to be called after each change of size or shape

    // Makes the shape for the physics library, and stores it in `solid`.
    virtual void Shape(physics::SimulatedCollider& solid) const = 0;

    bool trigger = false;
    Vec3 centre;

private:
    friend class RigidBody;
    friend struct physics::SimulatedCollider;
    void FindBody();  // to be called when another RigidBody may have become the collider's own

    std::unique_ptr<physics::SimulatedCollider> solid;  // in the simulation; null while disabled
};

class BoxCollider final : public Collider {
    DESCRIBED(Collider)
public:
    Vec3 Size() const { return size; }
    void SetSize(Vec3 lengths);
    // Whether a point of the world is inside the box. This works for disabled colliders, too.
    bool Contains(Vec3 point) const;

private:
    void Shape(physics::SimulatedCollider& solid) const override;
    Vec3 size = Vec3::One();
};

class SphereCollider final : public Collider {
    DESCRIBED(Collider)
public:
    float Radius() const { return radius; }
    void SetRadius(float length);

private:
    void Shape(physics::SimulatedCollider& solid) const override;
    float radius = 0.5f;
};

DESCRIBED_ENUM(Axis, int, X, Y, Z)

class CapsuleCollider final : public Collider {
    DESCRIBED(Collider)
public:
    float Radius() const { return radius; }
    float Height() const { return height; }  // the whole height, with both round ends
    Axis Along() const { return along; }     // the axis in which the capsule is long
    void SetSize(float radius, float height);
    void SetAlong(Axis axis);

private:
    void Shape(physics::SimulatedCollider& solid) const override;
    float radius = 0.5f;
    float height = 2;
    Axis along = Axis::Y;
};

// A collider of any shape, made of triangles. With `convex` the collider is the convex hull of its points
// instead. A RigidBody that isn't kinematic needs convex colliders. Triggers always use the hull.
class MeshCollider final : public Collider {
    DESCRIBED(Collider)
public:
    // `triangles` has three indices of points for each triangle, clockwise seen from outside. Raises an error
    // for an index without a point. A convex hull needs no triangles.
    void SetMesh(std::vector<Vec3> points, std::vector<int> triangles);
    bool IsConvex() const { return convex; }
    void SetConvex(bool isConvex);

private:
    void Shape(physics::SimulatedCollider& solid) const override;
    std::vector<Vec3> points;
    std::vector<int> triangles;
    bool convex = false;
};

}  // namespace engine
