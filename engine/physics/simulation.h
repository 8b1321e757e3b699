#pragma once

#include <btBulletDynamicsCommon.h>

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/rotation.h"
#include "engine/physics/touches.h"

// What the colliders, bodies and joints of this folder are in Bullet, the physics library. Only
// engine/physics and benches include this header, so that no other code depends on the library.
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
btTransform PlaceOf(const SceneObject& object);  // in the world, without the scale

// An enabled collider ("solid" for short, even if it is a trigger). Below a RigidBody, all convex colliders
// that are no triggers share the body of the RigidBody. Every other collider has a body of its own.
struct SimulatedCollider {
    explicit SimulatedCollider(Collider& collider);
    ~SimulatedCollider();

    void Shape();    // makes the shape again, after a change of form
    void Regroup();  // leaves the body; the next Prepare looks which RigidBody the collider belongs to now
    btTransform Place() const { return PlaceOf(object) * offset; }  // of the shape in the world

    Collider& collider;
    SceneObject& object;
    std::unique_ptr<btCollisionShape> shape;
    std::shared_ptr<const void> meshData;  // keeps alive the corners that the shape of a mesh reads
    btTransform offset = btTransform::getIdentity();  // the place of the shape in the space of the object
    bool isTrigger = false;

    Body* body = nullptr;           // null until the next Prepare
    std::unique_ptr<Body> ownBody;  // null for a collider that shares the body of a RigidBody

    // The values of the object that the simulation has taken over.
    std::uint32_t placement = 0;  // SceneObject::PlacementVersion
    int layer = 0;
    Vec3 scale;
};

// One or more solids that move together.
struct Body {
    enum class Motion {
        Fixed,  // stands still, but the game can put it elsewhere
        Led,    // follows its object (see Follow), and pushes free bodies away
        Free    // falls and is pushed, and moves its object along
    };

    Body(SceneObject& object, RigidBody* carrier);
    ~Body();

    void MarkChanged();  // after any change but a move: the next Prepare calls Assemble
    void Assemble();     // sets up `rigid` anew, from the solids and the settings of the carrier
    void Follow();       // moves the body after the game has moved its object
    // Only for free bodies. Moves the object to a point on the way that the body went in the last step: 0 is
    // the beginning of the way, 1 its end.
    void Lead(float share);
    void WakeNeighbours();  // lets sleeping bodies that touch this one move again
    void Unlink();          // takes the joints of this body apart until the next Prepare
    bool IsFree() const { return motion == Motion::Free; }

    SceneObject& object;
    // The RigidBody that the solids belong to, or null. Besides the RigidBody's own body, this can be the
    // body of a trigger or a mesh below it.
    RigidBody* const carrier;
    std::vector<SimulatedCollider*> solids;
    Motion motion = Motion::Fixed;

    btRigidBody rigid;
    std::unique_ptr<btCompoundShape> compound;  // null for fewer than two solids
    // The place of `rigid` in the space of the object. For a free body, this is the centre of mass.
    btTransform centre = btTransform::getIdentity();
    btTransform before = btTransform::getIdentity();  // the place of `rigid` before the last step
    btTransform shown = btTransform::getIdentity();   // the object's place when the body last read or set it
    std::uint32_t layers = 0;     // the layers that have a solid of this body, one bit for each
    std::uint32_t meets = 0;      // the layers that the body bumps into, one bit for each
    std::uint32_t placement = 0;  // the object's PlacementVersion, as taken over
    // Whether `rigid` is in the library's world, and the body in the lists `changed` and `moved`.
    bool inWorld = false, hasChanged = false, hasMoved = false;
};

// A joint between the body of an object and another body, or a point of the world. The library has the joint
// only while both bodies exist.
struct Link {
    Link(SceneObject& object, Ref<RigidBody> other);
    ~Link();

    void TakeApart();  // removes the joint from the library; the next Prepare calls Assemble
    void Assemble();   // adds the joint to the library if both bodies exist

    SceneObject& object;
    const Ref<RigidBody> other;
    // Whether the joint holds on to a point of the world. An absent `other` can also be a destroyed body.
    const bool isToWorld;
    bool isOn = false;  // whether the Joint component is active
    // The place of the joint in the spaces of the two objects, or in the world for `isToWorld`. The joint
    // twists about its x axis, and swings about y (`swing`) and z (`otherSwing`).
    btTransform frame, otherFrame;
    float lowTwist = 0, highTwist = 0;  // radians
    float swing = 0, otherSwing = 0;    // radians to either side
    float breakForce = kInfinity;       // newtons
    bool isBroken = false;              // a broken link never holds again
    std::unique_ptr<btTypedConstraint> constraint;
};

// The world of all colliders, bodies and joints. It is created at its first use, and ends with the run of the
// game.
struct Simulation {
    Simulation();
    ~Simulation();
    static Simulation& Current();
    static bool Exists();

    // Takes over which colliders, bodies and joints were added, removed or changed, and, if `isBehind`, which
    // objects moved. Everything that asks or moves the simulation calls this first.
    void Prepare();
    void Step(float seconds);  // moves the simulation on by one physics step
    // Shows the objects of free bodies between their last two places. `share` is the part of the next step
    // that has already passed.
    void Interpolate(float share);
    void KeepApart(int firstLayer, int secondLayer);  // lets colliders on these layers ignore each other

    std::vector<SimulatedCollider*> solids;
    std::vector<SimulatedCollider*> ungrouped;  // the solids that have no body yet
    std::vector<Body*> changed;                 // the bodies that the next Prepare has to assemble
    std::vector<Body*> led, free;  // the bodies of kinematic RigidBodies, and those of all other RigidBodies
    std::vector<Link*> links;
    bool isBehind = true;       // whether objects may have moved since the last Prepare
    bool linksChanged = false;  // whether the next Prepare calls Assemble for all links
    Touches touches;
    btVector3 gravity{0, -9.81f, 0};
    // For each layer, one bit for each layer that its colliders bump into and that its triggers notice.
    std::array<std::uint32_t, 32> meets;

    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
    btDiscreteDynamicsWorld world{&dispatcher, &broadphase, &solver, &configuration};

private:
    void TakeOverMoves();
    void LeadObjects(float share);  // calls Lead for all free bodies that move
    std::vector<Body*> moved;       // used only within TakeOverMoves
};

}  // namespace physics
}  // namespace engine
