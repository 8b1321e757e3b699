#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "engine/animation/clip_player.h"
#include "engine/physics/collider.h"

namespace Orvale {

// Props that move when somebody walks into them, and small aids of a level.

// Looks a few times a second who stands in the first box on or below its object.
class TouchedObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Check();  // now

protected:
    void OnCreate() override;
    void OnPhysicsStep() override;
    virtual engine::LayerMask Touchers() const;
    virtual void OnCollision(engine::Collider& other, engine::Vec3 point) = 0;

    float TimeUpdate = 0.1f;

private:
    engine::Ref<engine::BoxCollider> box;
    float timeCheck = 0;
};

DESCRIBED_ENUM(ObjectAnimType, int, None = 0, Hole = 1, Dumpster = 2)

// One that answers with a clip.
class DynamicObject : public TouchedObject {
    DESCRIBED(TouchedObject)
public:
    void SetHP(int hp) { Hp = hp; }
    virtual engine::Vec3 GetLookatPosition(engine::Vec3) const { return Position(); }

    ObjectAnimType objectAnimType = ObjectAnimType::None;
    int Hp = 1;
    bool CanShoot = false;
    int count = 0;  // touches while no clip played

protected:
    engine::Ref<engine::ClipPlayer> AnimationRef;
};

class ObjectPlayAnimOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
public:
    virtual void OnEnd();  // for its clip to call: from now on enemies walk around it

private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

// Plays the clip with "First" in its name, and from then on the one with "Loop".
class ObjectPlayAnimMoreThanOnce : public DynamicObject {
    DESCRIBED(DynamicObject)
private:
    void OnCollision(engine::Collider&, engine::Vec3) override;
};

// Falls apart, forward. Pieces near its middle fly farthest.
class ObjectPlayPhysicOnce : public TouchedObject {
    DESCRIBED(TouchedObject)
public:
    bool isPlayed = false;

private:
    engine::LayerMask Touchers() const override;
    void OnCollision(engine::Collider&, engine::Vec3) override;

    float RadiusForce = 1, Force = 0;
};

// A state to put an object in.
struct DynamicObjectBehavior {
    DESCRIBED_RECORD()
    void UpdateBehavior() const;

    engine::Ref<engine::SceneObject> obj;
    bool isActive = false, isUpdatePosition = false, isUpdateRotation = false, isEnableCollider = false;
    engine::Vec3 Position, Rotation;
};

class DynamicObjectManager : public SingletonMono<DynamicObjectManager> {
    DESCRIBED(SingletonMono)
public:
    void UpdateObjectBehavior();

    std::vector<DynamicObjectBehavior> dynamicObjects;
};

// Tells another object what its own bumps into: "MyOnCollisionEnter", with that one's name.
class CollisionForwardEvents : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnContactEnter(const engine::Contact& contact) override;

    engine::Ref<engine::SceneObject> Target;
};

// Its children are the links, each with a body and a joint.
class Rope : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void CreateJoint();

    engine::Ref<engine::RigidBody> Head;

private:
    void OnSceneStart() override;

    float d = 1;  // from link to link
};

// Takes its object away in battles in which the player begins at one of these stand points.
class CustomByPlayerPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Aplly();

private:
    void OnSceneStart() override { Aplly(); }
    void OnFrame() override { Aplly(); }

    std::vector<int> DeactivePos;
};

}  // namespace Orvale
