#include "engine/physics/simulation.h"

#include <BulletCollision/CollisionDispatch/btCompoundCompoundCollisionAlgorithm.h>
#include <BulletDynamics/ConstraintSolver/btGeneric6DofSpring2Constraint.h>

#include <algorithm>
#include <map>

#include "engine/core/contain.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/resources.h"
#include "engine/physics/collider.h"
#include "engine/physics/probe.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/layers.h"

// Only free bodies are simulated; all others are put where their objects stand, which is cheap even for
// figures with many colliders. The library pairs up only what a free body may bump into: triggers look around
// on their own (touches.cpp).
namespace engine::physics {

namespace {

PerRun<Simulation> current;

struct PairFilter final : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* first, btBroadphaseProxy* second) const override {
        const Body &a = BodyOf(first), &b = BodyOf(second);
        return (a.motion == Body::Motion::Free || b.motion == Body::Motion::Free) && (a.layers & b.meets) &&
               (b.layers & a.meets) && (!a.carrier || a.carrier != b.carrier);
    }
} pairFilter;

// The solids of one body can be on different layers.
bool SolidsMeet(const btCollisionShape* first, const btCollisionShape* second) {
    const auto* a = static_cast<const SimulatedCollider*>(first->getUserPointer());
    const auto* b = static_cast<const SimulatedCollider*>(second->getUserPointer());
    return !a || !b || (current->meets[static_cast<std::size_t>(a->layer)] >> b->layer & 1);
}

Body* CarrierAbove(SceneObject& object) {
    for (SceneObject* above = &object; above; above = above->Parent())
        if (const auto carrier = above->Get<RigidBody>(); carrier && carrier->Simulated())
            return carrier->Simulated();
    return nullptr;
}

// Whether an object still belongs to the carrier, or to none.
bool StandsBelow(SceneObject& object, const RigidBody* carrier) {
    return carrier ? object.IsBelow(carrier->Object()) : !CarrierAbove(object);
}

// Weighed by the space that each takes up.
btVector3 Middle(const std::vector<SimulatedCollider*>& solids) {
    btVector3 sum(0, 0, 0);
    btScalar total = 0;
    for (const SimulatedCollider* solid : solids) {
        btVector3 low, high;
        solid->shape->getAabb(btTransform::getIdentity(), low, high);
        const btVector3 size = high - low;
        const btScalar weight = size.x() * size.y() * size.z();
        sum += solid->Place().getOrigin() * weight;
        total += weight;
    }
    return total > 0 ? sum / total : sum;
}

// assets/Physics.json
struct Settings {
    DESCRIBED_RECORD()
    float gravity = 9.81f;
    std::map<std::string, LayerMask> apart;  // for a layer, those whose colliders don't notice it
};
DESCRIBE(Settings, gravity, apart)

int Depth(const SceneObject& object) { return object.Parent() ? Depth(*object.Parent()) + 1 : 0; }

}  // namespace

btTransform PlaceOf(const SceneObject& object) {
    return btTransform(ToBullet(object.Turn()), ToBullet(object.Position()));
}

// ---- Solids

SimulatedCollider::SimulatedCollider(Collider& collider) : collider(collider), object(collider.Object()) {
    Shape();
    Simulation& simulation = Simulation::Current();
    simulation.solids.push_back(this);
    simulation.ungrouped.push_back(this);
}

SimulatedCollider::~SimulatedCollider() {
    if (!Simulation::Exists()) return;
    Simulation& simulation = Simulation::Current();
    simulation.touches.End(collider);
    Regroup();
    std::erase(simulation.ungrouped, this);
    std::erase(simulation.solids, this);
}

void SimulatedCollider::Shape() {
    scale = object.Scale();
    isTrigger = collider.IsTrigger();
    offset.setIdentity();
    offset.setOrigin(ToBullet(collider.Centre() * scale));
    collider.Shape(*this);
    shape->setUserPointer(this);
    if (body) body->MarkChanged();
}

void SimulatedCollider::Regroup() {
    if (!body) return;
    std::erase(body->solids, this);
    if (body != ownBody.get()) body->MarkChanged();
    ownBody.reset();
    body = nullptr;
    Simulation::Current().ungrouped.push_back(this);
}

// ---- Bodies

Body::Body(SceneObject& object, RigidBody* carrier)
    : object(object), carrier(carrier), rigid(btRigidBody::btRigidBodyConstructionInfo(0, nullptr, nullptr)) {
    rigid.setUserPointer(this);
    rigid.setFlags(BT_DISABLE_WORLD_GRAVITY | BT_ENABLE_GYROSCOPIC_FORCE_IMPLICIT_BODY);
    MarkChanged();
}

Body::~Body() {
    if (!Simulation::Exists()) return;
    Simulation& simulation = Simulation::Current();
    Unlink();
    if (inWorld) {
        WakeNeighbours();
        simulation.world.removeRigidBody(&rigid);
    }
    std::erase(simulation.free, this);
    std::erase(simulation.led, this);
    std::erase(simulation.changed, this);
}

void Body::MarkChanged() {
    if (!std::exchange(hasChanged, true)) Simulation::Current().changed.push_back(this);
}

void Body::Assemble() {
    Simulation& simulation = Simulation::Current();
    if (inWorld) simulation.world.removeRigidBody(&rigid);
    std::erase(simulation.free, this);
    std::erase(simulation.led, this);
    hasChanged = false;

    const bool isCarrier = carrier && carrier->Simulated() == this;
    const bool wasFree = IsFree();
    motion = isCarrier && !carrier->IsKinematic() ? Motion::Free : carrier ? Motion::Led : Motion::Fixed;
    layers = meets = 0;
    for (const SimulatedCollider* solid : solids) {
        layers |= 1u << solid->layer;
        if (!solid->isTrigger) meets |= simulation.meets[static_cast<std::size_t>(solid->layer)];
    }

    // A loose body is ahead of its object, and stays so: one that changes in each frame would else be put
    // back each time.
    const btTransform place = PlaceOf(object);
    const btTransform movedBy = place * shown.inverse(), fromCentre = centre.inverse();
    const bool isAhead = wasFree && IsFree();
    const btTransform now = isAhead ? movedBy * rigid.getWorldTransform() * fromCentre : place;
    const btTransform last = isAhead ? movedBy * before * fromCentre : place;

    // One solid is the body's shape itself, several are the parts of a compound around the centre of mass.
    static btEmptyShape nothing;
    btCollisionShape* shape = &nothing;
    centre.setIdentity();
    compound.reset();
    if (solids.size() == 1) {
        shape = solids[0]->shape.get();
        centre = place.inverse() * solids[0]->Place();
    } else if (!solids.empty()) {
        if (IsFree()) centre.setOrigin(place.invXform(Middle(solids)));
        // Without the library's tree, which takes longer to keep up than it saves.
        compound = std::make_unique<btCompoundShape>(false, static_cast<int>(solids.size()));
        for (SimulatedCollider* solid : solids)
            compound->addChildShape((place * centre).inverse() * solid->Place(), solid->shape.get());
        shape = compound.get();
    }
    rigid.setCollisionShape(shape);

    // The library loses hold of heavier things.
    const float mass = IsFree() ? std::clamp(carrier->Mass(), 1e-4f, 1e6f) : 0;
    btVector3 inertia = btVector3(0.1f, 0.1f, 0.1f) * mass;
    if (mass > 0 && shape != &nothing) shape->calculateLocalInertia(mass, inertia);
    rigid.setMassProps(mass, inertia);
    rigid.setGravity(IsFree() && carrier->HasGravity() ? simulation.gravity : btVector3(0, 0, 0));
    rigid.setAngularFactor(IsFree() && carrier->IsTurnFrozen() ? 0.0f : 1.0f);
    rigid.setCollisionFlags(IsFree()                ? 0
                            : motion == Motion::Led ? btCollisionObject::CF_KINEMATIC_OBJECT
                                                    : btCollisionObject::CF_STATIC_OBJECT);
    if (!IsFree() || !wasFree) {
        rigid.setLinearVelocity({0, 0, 0});
        rigid.setAngularVelocity({0, 0, 0});
    }
    shown = place;
    before = last * centre;
    rigid.setCenterOfMassTransform(now * centre);
    rigid.setInterpolationWorldTransform(now * centre);
    placement = object.PlacementVersion();

    if (isCarrier) (IsFree() ? simulation.free : simulation.led).push_back(this);
    if (IsFree()) {
        btVector3 low, high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        const float thinnest = (high - low)[(high - low).minAxis()] / 2;
        rigid.setCcdMotionThreshold(thinnest);  // what moves farther in a step is swept along its way
        rigid.setCcdSweptSphereRadius(thinnest / 2);
    }
    rigid.forceActivationState(motion == Motion::Led ? DISABLE_DEACTIVATION : ACTIVE_TAG);
    simulation.world.addRigidBody(&rigid, 1, -1);
    inWorld = true;
    Unlink();
    if (isCarrier) simulation.linksChanged = true;
}

void Body::Follow() {
    btTransform place = PlaceOf(object);
    placement = object.PlacementVersion();
    if (IsFree()) {
        // Between two steps its object lags behind it. Whoever moves that doesn't take the lag over, or a
        // limp body whose figure moves in each frame would never fall.
        const btTransform movedBy = place * shown.inverse();
        shown = place;
        before = movedBy * before;
        rigid.setCenterOfMassTransform(movedBy * rigid.getWorldTransform());
        rigid.activate(true);
    } else {
        if (solids.size() == 1) {
            place = solids[0]->Place();
        } else if (compound) {
            const btTransform back = place.inverse();
            for (int i = 0; i < compound->getNumChildShapes(); ++i)
                compound->updateChildTransform(i, back * solids[static_cast<std::size_t>(i)]->Place(), false);
            compound->recalculateLocalAabb();
        }
        // A small step gives it a speed; a leap doesn't.
        if (rigid.getWorldTransform().getOrigin().distance2(place.getOrigin()) > 1)
            rigid.setInterpolationWorldTransform(place);
        rigid.setWorldTransform(place);
        if (motion == Motion::Fixed) WakeNeighbours();
    }
    Simulation::Current().world.updateSingleAabb(&rigid);
}

void Body::Lead(float share) {
    btTransform place = rigid.getWorldTransform();
    if (share < 1)
        place = btTransform(before.getRotation().slerp(place.getRotation(), share),
                            before.getOrigin().lerp(place.getOrigin(), share));
    place *= centre.inverse();
    object.SetPlace(FromBullet(place.getOrigin()), FromBullet(place.getRotation()));
    shown = PlaceOf(object);  // reads it, so that the next change shows in the version
    placement = object.PlacementVersion();
}

// What sleeps on something that moves or goes away would stay in the air.
void Body::WakeNeighbours() {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            Body& body = BodyOf(proxy);
            if (body.IsFree()) body.rigid.activate(true);
            return true;
        }
    } waker;
    Simulation& simulation = Simulation::Current();
    if (simulation.free.empty()) return;
    const btBroadphaseProxy& proxy = *rigid.getBroadphaseHandle();
    simulation.broadphase.aabbTest(proxy.m_aabbMin, proxy.m_aabbMax, waker);
}

void Body::Unlink() {
    while (rigid.getNumConstraintRefs() > 0)
        static_cast<Link*>(rigid.getConstraintRef(0)->getUserConstraintPtr())->TakeApart();
}

// ---- Links

Link::Link(SceneObject& object, Ref<RigidBody> other)
    : object(object), other(std::move(other)), isToWorld(!this->other) {
    Simulation::Current().links.push_back(this);
    Simulation::Current().linksChanged = true;
}

Link::~Link() {
    TakeApart();
    if (Simulation::Exists()) std::erase(Simulation::Current().links, this);
}

void Link::TakeApart() {
    if (!Simulation::Exists()) return;
    Simulation::Current().linksChanged = true;
    if (!constraint) return;
    constraint->getRigidBodyA().activate(true);
    constraint->getRigidBodyB().activate(true);
    Simulation::Current().world.removeConstraint(constraint.get());
    constraint.reset();
}

void Link::Assemble() {
    const Ref<RigidBody> carrier = object.Get<RigidBody>();
    Body* const body = carrier ? carrier->Simulated() : nullptr;
    Body* const second = other ? other->Simulated() : nullptr;
    if (constraint || isBroken || !isOn || !body || (!isToWorld && !second)) return;

    btRigidBody& otherRigid = second ? second->rigid : btTypedConstraint::getFixedBody();
    const btTransform here = body->centre.inverse() * frame;
    const btTransform there = second ? second->centre.inverse() * otherFrame : otherFrame;
    auto joint =
        std::make_unique<btGeneric6DofSpring2Constraint>(otherRigid, body->rigid, there, here, RO_XZY);
    joint->setLinearLowerLimit({0, 0, 0});
    joint->setLinearUpperLimit({0, 0, 0});
    joint->setAngularLowerLimit({lowTwist, -swing, -otherSwing});
    joint->setAngularUpperLimit({highTwist, swing, otherSwing});
    joint->setUserConstraintPtr(this);
    constraint = std::move(joint);
    Simulation::Current().world.addConstraint(constraint.get(), true);
    body->rigid.activate(true);
}

// ---- The whole

Simulation& Simulation::Current() { return *current; }
bool Simulation::Exists() { return current.Exists(); }

Simulation::Simulation() {
    meets.fill(~0u);
    try {
        Settings settings;
        if (const auto text = Resources::Text("Physics")) FromJson(settings, *text);
        gravity.setY(-settings.gravity);
        for (const auto& [name, others] : settings.apart)
            for (int layer = 0; layer < 32; ++layer)
                if (others.Contains(layer)) KeepApart(LayerNamed(name), layer);
    } catch (const std::exception& error) {
        log::Error(std::string("assets/Physics.json: ") + error.what());
    }
    broadphase.getOverlappingPairCache()->setOverlapFilterCallback(&pairFilter);
    gCompoundChildShapePairCallback = gCompoundCompoundChildShapePairCallback = SolidsMeet;
    world.setForceUpdateAllAabbs(false);
    world.getDispatchInfo().m_deterministicOverlappingPairs = true;
}

void Simulation::KeepApart(int first, int second) {
    meets[static_cast<std::size_t>(first)] &= ~(1u << second);
    meets[static_cast<std::size_t>(second)] &= ~(1u << first);
}

// Colliders may outlive the simulation at the end of a run.
Simulation::~Simulation() {
    for (int i = 0; i < world.getNumCollisionObjects(); ++i)
        static_cast<Body*>(world.getCollisionObjectArray()[i]->getUserPointer())->inWorld = false;
}

void Simulation::Prepare() {
    if (std::exchange(isBehind, false)) TakeOverMoves();

    for (SimulatedCollider* solid : std::exchange(ungrouped, {})) {
        Body* const above = CarrierAbove(solid->object);
        if (above && !solid->isTrigger && !solid->shape->isConcave()) {
            solid->body = above;
        } else {
            solid->ownBody = std::make_unique<Body>(solid->object, above ? above->carrier : nullptr);
            solid->body = solid->ownBody.get();
        }
        solid->body->solids.push_back(solid);
        solid->body->MarkChanged();
    }
    for (Body* body : std::exchange(changed, {})) body->Assemble();
    if (std::exchange(linksChanged, false))
        for (Link* link : links) link->Assemble();
}

void Simulation::TakeOverMoves() {
    const auto move = [this](Body& body) {
        if (!std::exchange(body.hasMoved, true)) moved.push_back(&body);
    };
    for (SimulatedCollider* solid : solids) {
        const SceneObject& object = solid->object;
        if (object.PlacementVersion() == solid->placement && object.Layer() == solid->layer) continue;
        solid->placement = object.PlacementVersion();
        if (object.Scale() != solid->scale) solid->Shape();
        if (std::exchange(solid->layer, object.Layer()) != object.Layer() && solid->body)
            solid->body->MarkChanged();
        if (!solid->body) continue;
        if (!StandsBelow(solid->object, solid->body->carrier))
            solid->Regroup();
        else if (!solid->body->IsFree())
            move(*solid->body);
    }
    for (const std::vector<Body*>* bodies : {&led, &free})
        for (Body* body : *bodies)
            if (body->object.PlacementVersion() != body->placement) move(*body);
    for (Body* body : std::exchange(moved, {})) {
        body->hasMoved = false;
        if (!body->hasChanged) body->Follow();  // else its shape may have parts that are gone
    }
}

void Simulation::Step(float seconds) {
    isBehind = true;
    Prepare();
    for (Body* body : free) {
        btRigidBody& rigid = body->rigid;
        body->before = rigid.getWorldTransform();
        rigid.setLinearVelocity(rigid.getLinearVelocity() *
                                std::max(0.0f, 1 - body->carrier->Drag() * seconds));
        rigid.setAngularVelocity(rigid.getAngularVelocity() *
                                 std::max(0.0f, 1 - body->carrier->TurnDrag() * seconds));
    }
    const auto linkAt = [this](int index) {
        return static_cast<Link*>(world.getConstraint(index)->getUserConstraintPtr());
    };
    for (int i = 0; i < world.getNumConstraints(); ++i)
        linkAt(i)->constraint->setBreakingImpulseThreshold(linkAt(i)->breakForce * seconds);
    world.stepSimulation(seconds, 0);
    for (int i = world.getNumConstraints() - 1; i >= 0; --i)  // the library has switched off those that broke
        if (Link* link = linkAt(i); !link->constraint->isEnabled()) link->isBroken = true, link->TakeApart();

    LeadObjects(1);
    touches.Update(*this);
}

void Simulation::Interpolate(float share) {
    if (free.empty()) return;
    isBehind = true;
    Prepare();
    LeadObjects(share);
}

// Parents first: what leads a parent carries the children along.
void Simulation::LeadObjects(float share) {
    std::ranges::stable_sort(free, {}, [](const Body* body) { return Depth(body->object); });
    for (Body* body : free)
        if (body->rigid.isActive() || body->object.PlacementVersion() != body->placement) body->Lead(share);
}

}  // namespace engine::physics
