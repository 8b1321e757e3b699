#pragma once

#include <btBulletDynamicsCommon.h>

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/rotation.h"
#include "engine/physics/touches.h"

// What stands behind the colliders, bodies and joints of this folder. The physics library shows only here;
// nothing outside the folder includes this.
namespace engine {

class Collider;
class RigidBody;
class SceneObject;

namespace physics {

struct Body;

inline btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
inline btQuaternion ToBullet(const Rotation& r) { return {r.x, r.y, r.z, r.w}; }
inline Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
inline Rotation FromBullet(const btQuaternion& q) { return {q.x(), q.y(), q.z(), q.w()}; }
btTransform PlaceOf(const SceneObject& object);

// One collider. The solid convex ones on and below an object with a RigidBody share its body; triggers,
// meshes and colliders without a RigidBody have a body of their own.
struct SimulatedCollider {
    explicit SimulatedCollider(Collider& collider);
    ~SimulatedCollider();

    void Shape();    // anew, after a change of form
    void Regroup();  // its RigidBody may be another one now
    btTransform Place() const { return PlaceOf(object) * offset; }

    Collider& collider;
    SceneObject& object;
    std::unique_ptr<btCollisionShape> shape;
    std::shared_ptr<const void> meshData;             // what the shape of a mesh looks at
    btTransform offset = btTransform::getIdentity();  // of the shape in the space of its object
    bool isTrigger = false;

    Body* body = nullptr;  // none until the next use
    std::unique_ptr<Body> ownBody;

    // As last seen.
    std::uint32_t placement = 0;
    int layer = 0;
    Vec3 scale;
};

// What moves as one.
struct Body {
    // Stands still, but can be put elsewhere; follows its object and pushes what it meets; leads its object.
    enum class Motion { Fixed, Led, Free };

    Body(SceneObject& object, RigidBody* carrier);
    ~Body();

    void MarkChanged();  // anything but its place: it is put together anew before its next use
    void Assemble();
    void Follow();
    void Lead(float share);  // of the way that it went in the last step
    void WakeNeighbours();
    void Unlink();
    bool IsFree() const { return motion == Motion::Free; }

    SceneObject& object;
    RigidBody* const carrier;
    std::vector<SimulatedCollider*> solids;
    Motion motion = Motion::Fixed;

    btRigidBody rigid;
    std::unique_ptr<btCompoundShape> compound;
    btTransform centre = btTransform::getIdentity();  // of mass, in the space of the object
    btTransform before = btTransform::getIdentity();  // where that was before the last step
    btTransform shown = btTransform::getIdentity();   // where the object was last seen or put
    std::uint32_t layers = 0;                         // those its solids are on
    std::uint32_t meets = 0;                          // those that it bumps into
    std::uint32_t placement = 0;                      // of the object, as last seen
    bool inWorld = false, hasChanged = false, hasMoved = false;
};

// A joint between the body of an object and another one, or a point of the world. It holds while both bodies
// are there.
struct Link {
    Link(SceneObject& object, Ref<RigidBody> other);
    ~Link();

    void TakeApart();  // it is put together anew before its next use
    void Assemble();

    SceneObject& object;
    const Ref<RigidBody> other;
    const bool isToWorld;
    bool isOn = false;
    btTransform frame, otherFrame;  // in the spaces of the two objects; x is the axis of twist, y of swing
    float lowTwist = 0, highTwist = 0, swing = 0, otherSwing = 0;  // radians
    float breakForce = kInfinity;
    bool isBroken = false;
    std::unique_ptr<btTypedConstraint> constraint;
};

struct Simulation {
    Simulation();
    ~Simulation();
    static Simulation& Current();
    static bool Exists();

    // Before anything is asked or moved: takes over what was added, removed or changed, and, when `isBehind`,
    // what moved.
    void Prepare();
    void Step(float seconds);
    void Interpolate(float share);  // so much of the next step has passed
    void KeepApart(int firstLayer, int secondLayer);

    std::vector<SimulatedCollider*> solids, ungrouped;
    std::vector<Body*> changed;
    std::vector<Body*> led, free;  // the RigidBodies
    std::vector<Link*> links;
    bool isBehind = true, linksChanged = false;
    Touches touches;
    btVector3 gravity{0, -9.81f, 0};
    std::array<std::uint32_t, 32> meets;  // for each layer, those it bumps into and whose triggers notice it

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};

private:
    void TakeOverMoves();
    void LeadObjects(float share);
    std::vector<Body*> moved;
};

}  // namespace physics
}  // namespace engine
