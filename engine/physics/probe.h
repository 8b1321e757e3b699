#pragma once

#include <optional>

#include "engine/physics/simulation.h"

// Looks for colliders near a box or along a way, and asks single ones exact questions. The simulation must be
// prepared before.
namespace engine::physics {

inline Body& BodyOf(const btBroadphaseProxy* proxy) {
    return *static_cast<Body*>(static_cast<btCollisionObject*>(proxy->m_clientObject)->getUserPointer());
}

// Calls action(solid, place) for each solid on one of the layers whose own box passes `fits`.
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

// The same on the way of a box whose corners are `low` and `high` from its middle. The result of an action is
// the distance up to which more is of interest.
template <class Action>
void EachAlong(btDbvtBroadphase& broadphase, const btVector3& from, const btVector3& direction, float length,
               const btVector3& low, const btVector3& high, std::uint32_t layers, const Action& action) {
    struct Finder final : btBroadphaseRayCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            const auto fits = [this](const btVector3& otherLow, const btVector3& otherHigh) {
                const btVector3 bounds[] = {otherLow - high, otherHigh - low};
                btScalar entry;
                return btRayAabb2(from, m_rayDirectionInverse, m_signs, bounds, entry, 0, m_lambda_max);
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

    finder.m_lambda_max = length;
    for (int i = 0; i < 3; ++i) {
        finder.m_rayDirectionInverse[i] = direction[i] == 0 ? BT_LARGE_FLOAT : 1 / direction[i];
        finder.m_signs[i] = finder.m_rayDirectionInverse[i] < 0;
    }
    broadphase.rayTest(from, from + direction * length, finder, low, high);
}

// Whether a convex form touches the solid.
bool IsTouching(const btConvexShape& form, const btTransform& at, const SimulatedCollider& solid,
                const btTransform& place);

struct Meeting {
    float distance = 0;
    btVector3 point, normal;
};
// Where a convex form that goes `length` along a unit vector first meets the solid; at once when it starts
// inside, unless it is a ray: that passes.
std::optional<Meeting> Meet(const btConvexShape& form, const btTransform& from, const btVector3& direction,
                            float length, const SimulatedCollider& solid, const btTransform& place);

// A ray is a sphere without extent.
inline btSphereShape Ray() { return btSphereShape(0); }
// Nothing is farther away than this, in metres.
constexpr float kFarthest = 10000;

}  // namespace engine::physics
