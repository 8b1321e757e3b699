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

// The form of an object to the physics: what casts hit, bodies bump into and triggers notice. It goes where
// its object goes, on the object's layer.
class Collider : public Component {
    DESCRIBED(Component)
public:
    ~Collider() override;

    // Lets everything through, and tells the components of both objects who comes, stays and goes. It notices
    // whatever has a RigidBody; one that has a RigidBody itself notices everything.
    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool isTrigger);

    Vec3 Centre() const { return centre; }
    void SetCentre(Vec3 point);

    // The RigidBody that it is a part of: on its object, or on the nearest one above. Absent for none.
    Ref<RigidBody> Body() const;

    // Where a ray meets this one alone, as it stands now.
    std::optional<RaycastHit> Raycast(Vec3 from, Vec3 direction, float length = kInfinity) const;

    // Where the way from a point to its middle meets it; the point itself, if it lies inside.
    Vec3 SurfaceSeenFrom(Vec3 point) const;

    // Its surface in the world, three corners for each triangle. They turn clockwise seen from outside.
    std::vector<Vec3> Triangles() const;

protected:
    Collider();
    void OnEnable() override;
    void OnDisable() override;
    void Reshape();  // after a change of form

    virtual void Shape(physics::SimulatedCollider& solid) const = 0;

    bool trigger = false;
    Vec3 centre;

private:
    friend class RigidBody;
    friend struct physics::SimulatedCollider;
    void FindBody();  // anew

    std::unique_ptr<physics::SimulatedCollider> solid;  // while it is enabled
};

class BoxCollider final : public Collider {
    DESCRIBED(Collider)
public:
    Vec3 Size() const { return size; }
    void SetSize(Vec3 lengths);
    bool Contains(Vec3 point) const;  // as it stands now, also while it is not enabled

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
    float Height() const { return height; }  // from tip to tip
    Axis Along() const { return along; }
    void SetSize(float radius, float height);
    void SetAlong(Axis axis);

private:
    void Shape(physics::SimulatedCollider& solid) const override;
    float radius = 0.5f;
    float height = 2;
    Axis along = Axis::Y;
};

// Any form. Below a RigidBody that isn't kinematic it must be convex, and then stands for the tightest skin
// around its points.
class MeshCollider final : public Collider {
    DESCRIBED(Collider)
public:
    // Three numbers of points for each triangle, clockwise seen from outside. Raises an error for a number
    // that is none.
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
