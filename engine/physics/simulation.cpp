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

// The library simulates only free bodies. All other bodies are put where their objects stand, which is cheap
// even for figures with many colliders. For the same reason the library looks for contacts only between a
// free body and what it may bump into. Touches (touches.cpp) finds the colliders inside triggers.
namespace engine::physics {

namespace {

PerRun<Simulation> current;

// Decides for which two bodies the library looks for contacts.
struct PairFilter final : btOverlapFilterCallback {
    bool needBroadphaseCollision(btBroadphaseProxy* first, btBroadphaseProxy* second) const override {
        const Body &a = BodyOf(first), &b = BodyOf(second);
        const bool belongTogether = a.carrier && a.carrier == b.carrier;
        const bool doLayersMeet = (a.layers & b.meets) && (b.layers & a.meets);
        return (a.IsFree() || b.IsFree()) && doLayersMeet && !belongTogether;
    }
} pairFilter;

// PairFilter compares whole bodies. The solids of a body can be on different layers, so the library also asks
// this function about each two solids. A compound as a whole has no user pointer. The result is true then.
bool SolidsMeet(const btCollisionShape* first, const btCollisionShape* second) {
    const auto* a = static_cast<const SimulatedCollider*>(first->getUserPointer());
    const auto* b = static_cast<const SimulatedCollider*>(second->getUserPointer());
    return !a || !b || (current->meets[static_cast<std::size_t>(a->layer)] >> b->layer & 1);
}

// The body of the nearest enabled RigidBody on the object or above it, or null.
Body* CarrierAbove(SceneObject& object) {
    for (SceneObject* above = &object; above; above = above->Parent())
        if (const auto carrier = above->Get<RigidBody>(); carrier && carrier->Simulated())
            return carrier->Simulated();
    return nullptr;
}

// An object can get another parent. The result is whether the object is still below its carrier. For an
// object without a carrier (null), it is whether there still is none.
bool HasKeptCarrier(SceneObject& object, const RigidBody* carrier) {
    return carrier ? object.IsBelow(carrier->Object()) : !CarrierAbove(object);
}

// The centre of mass in the world. The weight of each solid is the volume of the box around it.
btVector3 CentreOfMass(const std::vector<SimulatedCollider*>& solids) {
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
    std::map<std::string, LayerMask> apart;  // for each layer, the layers that it doesn't meet
};
DESCRIBE(Settings, gravity, apart)

// The number of objects above this one.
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
    if (body != ownBody.get()) body->MarkChanged();  // an own body ends here instead
    ownBody.reset();
    body = nullptr;
    Simulation::Current().ungrouped.push_back(this);
}

// ---- Bodies

// Assemble sets the mass, the shape and the gravity. This engine doesn't use the library's motion states.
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
    if (hasChanged) return;
    hasChanged = true;
    Simulation::Current().changed.push_back(this);
}

void Body::Assemble() {
    Simulation& simulation = Simulation::Current();
    if (inWorld) simulation.world.removeRigidBody(&rigid);
    std::erase(simulation.free, this);
    std::erase(simulation.led, this);
    hasChanged = false;

    // Whether this is the RigidBody's own body. False for the body of a trigger or a mesh below a RigidBody,
    // and for a body without a carrier.
    const bool isCarrier = carrier && carrier->Simulated() == this;
    const bool wasFree = IsFree();
    if (isCarrier && !carrier->IsKinematic())
        motion = Motion::Free;
    else
        motion = carrier ? Motion::Led : Motion::Fixed;
    layers = 0;
    meets = 0;
    for (const SimulatedCollider* solid : solids) {
        layers |= 1u << solid->layer;
        if (!solid->isTrigger) meets |= simulation.meets[static_cast<std::size_t>(solid->layer)];
    }

    // A free body is ahead of its object, which is shown up to a step late. So the body keeps its own place,
    // and only moves as far as the game has moved the object. If the body were put back to its object, a body
    // that changes in each frame would never move on.
    const btTransform place = PlaceOf(object);
    const btTransform movedBy = place * shown.inverse(), fromCentre = centre.inverse();
    const bool isAhead = wasFree && IsFree();
    const btTransform placeNow = isAhead ? movedBy * rigid.getWorldTransform() * fromCentre : place;
    const btTransform placeBefore = isAhead ? movedBy * before * fromCentre : place;

    // A single solid gives its shape to the body. Several solids become the parts of a compound.
    static btEmptyShape noShape;
    btCollisionShape* shape = &noShape;
    centre.setIdentity();
    compound.reset();
    if (solids.size() == 1) {
        shape = solids[0]->shape.get();
        centre = place.inverse() * solids[0]->Place();
    } else if (!solids.empty()) {
        if (IsFree()) centre.setOrigin(place.invXform(CentreOfMass(solids)));
        // With a tree the library would find the parts faster, but updating the tree takes longer than that.
        compound = std::make_unique<btCompoundShape>(/*enableDynamicAabbTree=*/false,
                                                     static_cast<int>(solids.size()));
        for (SimulatedCollider* solid : solids)
            compound->addChildShape((place * centre).inverse() * solid->Place(), solid->shape.get());
        shape = compound.get();
    }
    rigid.setCollisionShape(shape);

    // The library can't keep heavier bodies on the ground. To the library, a mass of 0 means that no force
    // moves the body.
    constexpr float kLightest = 1e-4f, kHeaviest = 1e6f;  // kilograms
    const float mass = IsFree() ? std::clamp(carrier->Mass(), kLightest, kHeaviest) : 0;
    btVector3 inertia = btVector3(0.1f, 0.1f, 0.1f) * mass;  // for a body without solids
    if (mass > 0 && shape != &noShape) shape->calculateLocalInertia(mass, inertia);
    rigid.setMassProps(mass, inertia);
    rigid.setGravity(IsFree() && carrier->HasGravity() ? simulation.gravity : btVector3(0, 0, 0));
    rigid.setAngularFactor(IsFree() && carrier->IsTurnFrozen() ? 0.0f : 1.0f);
    int flags = 0;
    if (motion == Motion::Led) flags = btCollisionObject::CF_KINEMATIC_OBJECT;
    if (motion == Motion::Fixed) flags = btCollisionObject::CF_STATIC_OBJECT;
    rigid.setCollisionFlags(flags);
    if (!IsFree() || !wasFree) {
        rigid.setLinearVelocity({0, 0, 0});
        rigid.setAngularVelocity({0, 0, 0});
    }
    shown = place;
    before = placeBefore * centre;
    rigid.setCenterOfMassTransform(placeNow * centre);
    rigid.setInterpolationWorldTransform(placeNow * centre);
    placement = object.PlacementVersion();

    if (isCarrier) (IsFree() ? simulation.free : simulation.led).push_back(this);
    if (IsFree()) {
        btVector3 low, high;
        shape->getAabb(btTransform::getIdentity(), low, high);
        // A body that moves farther than this in one step could pass through a wall. So the library sweeps a
        // sphere along its way.
        const float halfThickness = (high - low)[(high - low).minAxis()] / 2;
        rigid.setCcdMotionThreshold(halfThickness);
        rigid.setCcdSweptSphereRadius(halfThickness / 2);
    }
    // The library would overlook that a sleeping kinematic body moves.
    rigid.forceActivationState(motion == Motion::Led ? DISABLE_DEACTIVATION : ACTIVE_TAG);
    constexpr int kAnyGroup = 1, kAllGroups = -1;  // pairFilter decides instead of the library's groups
    simulation.world.addRigidBody(&rigid, kAnyGroup, kAllGroups);
    inWorld = true;
    Unlink();  // joints depend on the centre of mass, so the next Prepare makes them again
    if (isCarrier) simulation.linksChanged = true;
}

void Body::Follow() {
    btTransform place = PlaceOf(object);
    placement = object.PlacementVersion();
    if (IsFree()) {
        // The object is shown up to a step late. So the body moves as far as the game has moved the object,
        // but not to where the object is. Otherwise a limp body whose figure moves in each frame would never
        // fall.
        const btTransform movedBy = place * shown.inverse();
        shown = place;
        before = movedBy * before;
        rigid.setCenterOfMassTransform(movedBy * rigid.getWorldTransform());
        rigid.activate(/*forceActivation=*/true);
    } else {
        if (solids.size() == 1) {
            place = solids[0]->Place();
        } else if (compound) {
            const btTransform toObject = place.inverse();
            for (int i = 0; i < compound->getNumChildShapes(); ++i) {
                const btTransform placeOfPart = toObject * solids[static_cast<std::size_t>(i)]->Place();
                compound->updateChildTransform(i, placeOfPart, /*shouldRecalculateLocalAabb=*/false);
            }
            compound->recalculateLocalAabb();
        }
        // The library computes the speed with which a kinematic body pushes others: from the way between its
        // interpolation transform and its place. A body that moved farther than `kLongestStep` was put
        // elsewhere by the game, and gets no speed.
        constexpr float kLongestStep = 1;  // metres
        if (rigid.getWorldTransform().getOrigin().distance2(place.getOrigin()) > kLongestStep * kLongestStep)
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
    // PlacementVersion changes only if the place has been read since the last move. PlaceOf reads the place,
    // so the next move by the game will be noticed.
    shown = PlaceOf(object);
    placement = object.PlacementVersion();
}

// Without this, a body that sleeps on top of this one would stay in the air when this one moves or goes away.
void Body::WakeNeighbours() {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            Body& body = BodyOf(proxy);
            if (body.IsFree()) body.rigid.activate(/*forceActivation=*/true);
            return true;
        }
    } waker;
    Simulation& simulation = Simulation::Current();
    if (simulation.free.empty()) return;
    const btBroadphaseProxy& proxy = *rigid.getBroadphaseHandle();
    simulation.broadphase.aabbTest(proxy.m_aabbMin, proxy.m_aabbMax, waker);
}

// Each TakeApart removes its constraint from the body's list.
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
    constraint->getRigidBodyA().activate(/*forceActivation=*/true);
    constraint->getRigidBodyB().activate(/*forceActivation=*/true);
    Simulation::Current().world.removeConstraint(constraint.get());
    constraint.reset();
}

void Link::Assemble() {
    const Ref<RigidBody> carrier = object.Get<RigidBody>();
    Body* const body = carrier ? carrier->Simulated() : nullptr;
    Body* const second = other ? other->Simulated() : nullptr;
    const bool hasBothSides = body && (isToWorld || second);  // the world is always there
    if (constraint || isBroken || !isOn || !hasBothSides) return;

    btRigidBody& otherRigid = second ? second->rigid : btTypedConstraint::getFixedBody();
    const btTransform here = body->centre.inverse() * frame;
    const btTransform there = second ? second->centre.inverse() * otherFrame : otherFrame;
    // The joint can only rotate, not move. RO_XZY is the order of its rotations about the three axes.
    auto joint =
        std::make_unique<btGeneric6DofSpring2Constraint>(otherRigid, body->rigid, there, here, RO_XZY);
    joint->setLinearLowerLimit({0, 0, 0});
    joint->setLinearUpperLimit({0, 0, 0});
    joint->setAngularLowerLimit({lowTwist, -swing, -otherSwing});
    joint->setAngularUpperLimit({highTwist, swing, otherSwing});
    joint->setUserConstraintPtr(this);
    constraint = std::move(joint);
    constexpr bool kPassThroughEachOther = true;  // joined bodies don't bump into each other
    Simulation::Current().world.addConstraint(constraint.get(), kPassThroughEachOther);
    body->rigid.activate(/*forceActivation=*/true);
}

// ---- The simulation

Simulation& Simulation::Current() { return *current; }
bool Simulation::Exists() { return current.Exists(); }

Simulation::Simulation() {
    constexpr std::uint32_t kAllLayers = ~0u;
    meets.fill(kAllLayers);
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
    gCompoundChildShapePairCallback = SolidsMeet;
    gCompoundCompoundChildShapePairCallback = SolidsMeet;
    world.setForceUpdateAllAabbs(false);  // sleeping bodies keep their bounds
    world.getDispatchInfo().m_deterministicOverlappingPairs = true;
}

void Simulation::KeepApart(int first, int second) {
    meets[static_cast<std::size_t>(first)] &= ~(1u << second);
    meets[static_cast<std::size_t>(second)] &= ~(1u << first);
}

// At the end of a run colliders may outlive the simulation. Their bodies must not leave a world that is gone.
Simulation::~Simulation() {
    for (int i = 0; i < world.getNumCollisionObjects(); ++i)
        static_cast<Body*>(world.getCollisionObjectArray()[i]->getUserPointer())->inWorld = false;
}

void Simulation::Prepare() {
    if (std::exchange(isBehind, false)) TakeOverMoves();

    // A solid without a body joins the body of the RigidBody above it, or gets a body of its own.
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
    const auto markMoved = [this](Body& body) {
        if (body.hasMoved) return;
        body.hasMoved = true;
        moved.push_back(&body);
    };
    for (SimulatedCollider* solid : solids) {
        const SceneObject& object = solid->object;
        if (object.PlacementVersion() == solid->placement && object.Layer() == solid->layer) continue;
        solid->placement = object.PlacementVersion();
        if (object.Scale() != solid->scale) solid->Shape();
        const bool hasNewLayer = solid->layer != object.Layer();
        solid->layer = object.Layer();
        if (!solid->body) continue;
        if (hasNewLayer) solid->body->MarkChanged();
        // In a free body, a solid that the game has moved alone keeps its old place until the next Assemble.
        if (!HasKeptCarrier(solid->object, solid->body->carrier))
            solid->Regroup();
        else if (!solid->body->IsFree())
            markMoved(*solid->body);
    }
    for (const std::vector<Body*>* bodies : {&led, &free})
        for (Body* body : *bodies)
            if (body->object.PlacementVersion() != body->placement) markMoved(*body);
    for (Body* body : std::exchange(moved, {})) {
        body->hasMoved = false;
        // A changed body may still have parts that no longer exist. Assemble will move it instead.
        if (!body->hasChanged) body->Follow();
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
    constexpr int kOneStep = 0;  // a single step that takes `seconds`
    world.stepSimulation(seconds, kOneStep);
    // The library disables a constraint that breaks. TakeApart removes it from the list, so the loop runs
    // backwards.
    for (int i = world.getNumConstraints() - 1; i >= 0; --i) {
        Link* const link = linkAt(i);
        if (link->constraint->isEnabled()) continue;
        link->isBroken = true;
        link->TakeApart();
    }

    constexpr float kWholeStep = 1;
    LeadObjects(kWholeStep);  // the hooks of the touches find each object where its body is
    touches.Update(*this);
}

void Simulation::Interpolate(float share) {
    if (free.empty()) return;
    isBehind = true;
    Prepare();
    LeadObjects(share);
}

// Puts parents in their places before their children, because a moving parent takes its children along.
void Simulation::LeadObjects(float share) {
    std::ranges::stable_sort(free, {}, [](const Body* body) { return Depth(body->object); });
    for (Body* body : free)
        if (body->rigid.isActive() || body->object.PlacementVersion() != body->placement) body->Lead(share);
}

}  // namespace engine::physics
