#pragma once

#include <optional>

#include "engine/physics/simulation.h"

// Searches for colliders: first roughly, by the boxes around them (EachNear, EachAlong), then exactly for a
// single one (IsTouching, Meet). Call Simulation::Prepare before. Here, a solid is a SimulatedCollider, and
// `layers` has one bit for each layer.
namespace engine::physics {

// The body behind an entry of the broadphase, the library's rough search by boxes.
inline Body& BodyOf(const btBroadphaseProxy* proxy) {
    return *static_cast<Body*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
}

// Calls action(solid, place) for each solid of the body that is on one of the layers, and whose own box, from
// `low` to `high`, passes fits(low, high).
template <class Fits, class Action>
void EachSolid(const Body& body, std::uint32_t layers, const Fits& fits, const Action& action) {
    if (!(body.layers & layers)) return;
    for (std::size_t i = 0; i < body.solids.size(); ++i) {
        SimulatedCollider& solid = *body.solids[i];
        if (!(layers >> solid.layer & 1)) continue;
        btTransform place = body.rigid.getWorldTransform();
        if (body.compound) place = place * body.compound->getChildTransform(static_cast<int>(i));
        btVector3 low, high;
        solid.shape->getAabb(place, low, high);
        if (fits(low, high)) action(solid, place);
    }
}

// Calls action(solid, place) for each solid whose own box overlaps the box from `low` to `high`.
template <class Action>
void EachNear(btDbvtBroadphase& broadphase, const btVector3& low, const btVector3& high, std::uint32_t layers,
              const Action& action) {
    struct Finder final : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            const auto fits = [this](const btVector3& otherLow, const btVector3& otherHigh) {
                return TestAabbAgainstAabb2(low, high, otherLow, otherHigh);
            };
            EachSolid(BodyOf(proxy), layers, fits, action);
            return true;
        }
        Finder(const btVector3& low, const btVector3& high, std::uint32_t layers, const Action& action)
            : low(low), high(high), layers(layers), action(action) {}
        const btVector3 &low, &high;
        const std::uint32_t layers;
        const Action& action;
    } finder(low, high, layers, action);
    broadphase.aabbTest(low, high, finder);
}

// Calls action(solid, place) for each solid whose box is met by a box that moves `length` metres along the
// unit vector `direction`. `low` and `high` are the corners of the moving box, seen from its middle. The
// action returns the distance up to which the search goes on.
template <class Action>
void EachAlong(btDbvtBroadphase& broadphase, const btVector3& from, const btVector3& direction, float length,
               const btVector3& low, const btVector3& high, std::uint32_t layers, const Action& action) {
    struct Finder final : btBroadphaseRayCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            // The moving box meets another one where a ray from its middle meets that box, grown by its size.
            const auto fits = [this](const btVector3& otherLow, const btVector3& otherHigh) {
                const btVector3 grown[] = {otherLow - high, otherHigh - low};
                btScalar entry;
                return btRayAabb2(from, m_rayDirectionInverse, m_signs, grown, entry, /*lambda_min=*/0,
                                  m_lambda_max);
            };
            EachSolid(BodyOf(proxy), layers, fits,
                      [this](const SimulatedCollider& solid, const btTransform& place) {
                          m_lambda_max = action(solid, place);
                      });
            return true;
        }
        Finder(const btVector3& from, const btVector3& low, const btVector3& high, std::uint32_t layers,
               const Action& action)
            : from(from), low(low), high(high), layers(layers), action(action) {}
        const btVector3 &from, &low, &high;
        const std::uint32_t layers;
        const Action& action;
    } finder(from, low, high, layers, action);

    // The library's names: m_lambda_max is the distance up to which it searches, BT_LARGE_FLOAT is infinity.
    finder.m_lambda_max = length;
    for (int i = 0; i < 3; ++i) {
        finder.m_rayDirectionInverse[i] = direction[i] == 0 ? BT_LARGE_FLOAT : 1 / direction[i];
        finder.m_signs[i] = finder.m_rayDirectionInverse[i] < 0;
    }
    broadphase.rayTest(from, from + direction * length, finder, low, high);
}

// Whether a convex form at `at` touches the solid at `place`.
bool IsTouching(const btConvexShape& form, const btTransform& at, const SimulatedCollider& solid,
                const btTransform& place);

struct Meeting {
    float distance = 0;
    btVector3 point, normal;  // the normal points away from the solid
};
// Moves a convex form `length` metres along a unit vector, and finds where the form first meets the solid. If
// the form touches the solid at the start, the distance is 0. A ray that starts inside a convex solid doesn't
// meet it.
std::optional<Meeting> Meet(const btConvexShape& form, const btTransform& from, const btVector3& direction,
                            float length, const SimulatedCollider& solid, const btTransform& place);

// For Meet, a sphere of radius 0 is a ray.
inline btSphereShape Ray() { return btSphereShape(0); }
constexpr float kFarthest = 10000;  // metres; no search goes farther

}  // namespace engine::physics
