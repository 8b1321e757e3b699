#include "engine/physics/physics.h"

#include "engine/core/frame_loop.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/probe.h"

namespace engine {

// "Bullet" is the physics library. FromBullet and ToBullet convert its types.
using physics::FromBullet, physics::Simulation, physics::SimulatedCollider, physics::ToBullet;

namespace {

// A frame usually lies between two physics steps. This function moves the objects of bodies to the places
// that they have at the time of the frame. It is called after a frame's last physics step, and again after
// OnFrame (FramePart::Animation), because the objects above them may have moved in between.
void ShowBetweenSteps() {
    const float partOfStep = static_cast<float>(Clock::Current().physicsDebt) / Time::PhysicsStep();
    // From 1 on, another physics step follows in this frame.
    if (Simulation::Exists() && partOfStep < 1) Simulation::Current().Interpolate(partOfStep);
}
const FrameJob stepJob(FramePart::Physics, [] {
    if (!Simulation::Exists()) return;
    Simulation::Current().Step(Time::PhysicsStep());
    ShowBetweenSteps();
});
const FrameJob betweenStepsJob(FramePart::Animation, &ShowBetweenSteps);
// After OnLateFrame (FramePart::Layout), the next cast looks again where all objects are.
const FrameJob endJob(FramePart::Layout, [] {
    if (Simulation::Exists()) Simulation::Current().isBehind = true;
});

// The simulation, after it has taken over what has changed in the scene.
Simulation& PreparedSimulation() {
    Simulation& simulation = Simulation::Current();
    simulation.Prepare();
    return simulation;
}

// Moves `form` from `start` in a direction, and calls found(hit) for each collider that it meets. After a
// call that returns true, only colliders that are nearer than this hit are looked for.
template <class Found>
void Cast(const btConvexShape& form, const btTransform& start, Vec3 direction, float length, LayerMask layers,
          const Found& found) {
    Simulation& simulation = PreparedSimulation();
    btVector3 low, high;  // the box around the form, seen from its middle, as EachAlong needs it
    form.getAabb(btTransform(start.getRotation()), low, high);
    const btVector3 unitDirection = ToBullet(direction.Normalized());
    length = std::clamp(length, 0.0f, physics::kFarthest);
    // Gives the distance up to which the search goes on.
    const auto testSolid = [&](const SimulatedCollider& solid, const btTransform& place) {
        const auto meeting = physics::Meet(form, start, unitDirection, length, solid, place);
        if (!meeting) return length;
        const bool onlyNearer = found(RaycastHit{FromBullet(meeting->point), FromBullet(meeting->normal),
                                                 meeting->distance, &solid.collider});
        if (onlyNearer) length = meeting->distance;
        return length;
    };
    physics::EachAlong(simulation.broadphase, start.getOrigin(), unitDirection, length, low, high,
                       layers.bits, testSolid);
}

std::optional<RaycastHit> Nearest(const btConvexShape& form, const btTransform& start, Vec3 direction,
                                  float length, LayerMask layers) {
    std::optional<RaycastHit> nearest;
    Cast(form, start, direction, length, layers, [&](RaycastHit hit) {
        const bool isNearer = !nearest || hit.distance < nearest->distance;
        if (isNearer) nearest = std::move(hit);
        return isNearer;
    });
    return nearest;
}

std::vector<RaycastHit> All(const btConvexShape& form, const btTransform& start, Vec3 direction, float length,
                            LayerMask layers) {
    std::vector<RaycastHit> hits;
    Cast(form, start, direction, length, layers, [&](RaycastHit hit) {
        hits.push_back(std::move(hit));
        return false;
    });
    return hits;
}

// Like All, but writes the hits into `room` until it is full, and gives their number.
int Fill(std::span<RaycastHit> room, const btConvexShape& form, const btTransform& start, Vec3 direction,
         float length, LayerMask layers) {
    std::size_t count = 0;
    Cast(form, start, direction, length, layers, [&](RaycastHit hit) {
        if (count == room.size()) return false;
        room[count] = std::move(hit);
        ++count;
        return false;
    });
    return static_cast<int>(count);
}

// Calls found(collider) for each collider that the form touches at the place `at`.
template <class Found>
void Overlap(const btConvexShape& form, const btTransform& at, LayerMask layers, const Found& found) {
    Simulation& simulation = PreparedSimulation();
    btVector3 low, high;
    form.getAabb(at, low, high);
    physics::EachNear(simulation.broadphase, low, high, layers.bits,
                      [&](SimulatedCollider& solid, const btTransform& place) {
                          if (physics::IsTouching(form, at, solid, place)) found(solid.collider);
                      });
}

std::vector<Ref<Collider>> Touching(const btConvexShape& form, const btTransform& at, LayerMask layers) {
    std::vector<Ref<Collider>> colliders;
    Overlap(form, at, layers, [&](Collider& collider) { colliders.push_back(&collider); });
    return colliders;
}

int FillTouching(std::span<Ref<Collider>> room, const btConvexShape& form, const btTransform& at,
                 LayerMask layers) {
    std::size_t count = 0;
    Overlap(form, at, layers, [&](Collider& collider) {
        if (count == room.size()) return;
        room[count] = &collider;
        ++count;
    });
    return static_cast<int>(count);
}

btSphereShape Sphere(float radius) { return btSphereShape(std::max(0.0f, radius)); }
btBoxShape Box(Vec3 size) {
    // The library needs boxes with a positive size, and wants to know half of each length.
    constexpr float kSmallest = 0.0001f;
    return btBoxShape(ToBullet(Max(size, Vec3::One() * kSmallest) / 2));
}
btTransform At(Vec3 position, const Rotation& turn = {}) {
    return btTransform(ToBullet(turn), ToBullet(position));
}

}  // namespace

std::optional<RaycastHit> Physics::Raycast(Vec3 from, Vec3 direction, float length, LayerMask layers) {
    return Nearest(physics::Ray(), At(from), direction, length, layers);
}
std::optional<RaycastHit> Physics::SphereCast(Vec3 from, float radius, Vec3 direction, float length,
                                              LayerMask layers) {
    return Nearest(Sphere(radius), At(from), direction, length, layers);
}
std::optional<RaycastHit> Physics::BoxCast(Vec3 from, Vec3 size, const Rotation& turn, Vec3 direction,
                                           float length, LayerMask layers) {
    return Nearest(Box(size), At(from, turn), direction, length, layers);
}

std::vector<RaycastHit> Physics::RaycastAll(Vec3 from, Vec3 direction, float length, LayerMask layers) {
    return All(physics::Ray(), At(from), direction, length, layers);
}
std::vector<RaycastHit> Physics::SphereCastAll(Vec3 from, float radius, Vec3 direction, float length,
                                               LayerMask layers) {
    return All(Sphere(radius), At(from), direction, length, layers);
}
std::vector<RaycastHit> Physics::BoxCastAll(Vec3 from, Vec3 size, const Rotation& turn, Vec3 direction,
                                            float length, LayerMask layers) {
    return All(Box(size), At(from, turn), direction, length, layers);
}

int Physics::RaycastInto(std::span<RaycastHit> room, Vec3 from, Vec3 direction, float length,
                         LayerMask layers) {
    return Fill(room, physics::Ray(), At(from), direction, length, layers);
}
int Physics::SphereCastInto(std::span<RaycastHit> room, Vec3 from, float radius, Vec3 direction, float length,
                            LayerMask layers) {
    return Fill(room, Sphere(radius), At(from), direction, length, layers);
}

std::vector<Ref<Collider>> Physics::OverlapSphere(Vec3 centre, float radius, LayerMask layers) {
    return Touching(Sphere(radius), At(centre), layers);
}
std::vector<Ref<Collider>> Physics::OverlapBox(Vec3 centre, Vec3 size, const Rotation& turn,
                                               LayerMask layers) {
    return Touching(Box(size), At(centre, turn), layers);
}
int Physics::OverlapBoxInto(std::span<Ref<Collider>> room, Vec3 centre, Vec3 size, const Rotation& turn,
                            LayerMask layers) {
    return FillTouching(room, Box(size), At(centre, turn), layers);
}

void Physics::CatchUp() { Simulation::Current().isBehind = true; }

Vec3 Physics::Gravity() { return FromBullet(Simulation::Current().gravity); }

}  // namespace engine
