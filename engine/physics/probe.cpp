#include "engine/physics/probe.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

namespace engine::physics {

namespace {

bool ConvexTouch(const btConvexShape& a, const btTransform& placeA, const btConvexShape& b,
                 const btTransform& placeB) {
    // The library measures the distance between the cores of the two forms. Around its core each form has a
    // skin, the margin. A sphere, for example, is a point whose margin is the radius.
    btGjkEpaSolver2::sResults result;
    const btVector3 guess = placeB.getOrigin() - placeA.getOrigin();
    const bool areCoresApart = btGjkEpaSolver2::Distance(&a, placeA, &b, placeB, guess, result);
    return !areCoresApart || result.distance <= a.getMargin() + b.getMargin();
}

// RayMeeting and FormMeeting keep the nearest hit: the library only reports hits that are nearer than
// `m_closestHitFraction`, which is a part of the way.
struct RayMeeting final : btCollisionWorld::RayResultCallback {
    btScalar addSingleResult(btCollisionWorld::LocalRayResult& result, bool normalInWorld) override {
        m_closestHitFraction = result.m_hitFraction;
        m_collisionObject = result.m_collisionObject;  // makes hasHit() true
        normal = result.m_hitNormalLocal;
        isNormalInWorld = normalInWorld;
        return result.m_hitFraction;
    }
    btVector3 normal;
    bool isNormalInWorld = true;  // else the normal is in the space of the solid
};

struct FormMeeting final : btCollisionWorld::ConvexResultCallback {
    btScalar addSingleResult(btCollisionWorld::LocalConvexResult& result, bool) override {
        m_closestHitFraction = result.m_hitFraction;
        normal = result.m_hitNormalLocal;
        point = result.m_hitPointLocal;
        isHit = true;
        return result.m_hitFraction;
    }
    btVector3 normal, point;  // world coordinates, although the library calls them local
    bool isHit = false;
};

}  // namespace

bool IsTouching(const btConvexShape& form, const btTransform& at, const SimulatedCollider& solid,
                const btTransform& place) {
    if (solid.shape->isConvex())
        return ConvexTouch(form, at, static_cast<const btConvexShape&>(*solid.shape), place);

    // The solid is a mesh. The corners of its triangles are in the space of the mesh, so the form is placed
    // in this space, too.
    struct Finder final : btTriangleCallback {
        Finder(const btConvexShape& form, const btTransform& at) : form(form), at(at) {}
        void processTriangle(btVector3* corners, int, int) override {
            if (isFound) return;
            btTriangleShape triangle(corners[0], corners[1], corners[2]);
            triangle.setMargin(0);
            isFound = ConvexTouch(form, at, triangle, btTransform::getIdentity());
        }
        const btConvexShape& form;
        const btTransform at;
        bool isFound = false;
    } finder(form, place.inverse() * at);
    btVector3 low, high;
    form.getAabb(finder.at, low, high);
    static_cast<const btConcaveShape&>(*solid.shape).processAllTriangles(&finder, low, high);
    return finder.isFound;
}

std::optional<Meeting> Meet(const btConvexShape& form, const btTransform& from, const btVector3& direction,
                            float length, const SimulatedCollider& solid, const btTransform& place) {
    const bool isRay = form.getShapeType() == SPHERE_SHAPE_PROXYTYPE && form.getMargin() == 0;
    btVector3 low, high, formLow, formHigh;
    solid.shape->getAabb(place, low, high);
    form.getAabb(from, formLow, formHigh);
    const bool canStartInside = !(isRay && solid.shape->isConcave());  // a mesh has no inside for a ray
    if (canStartInside && TestAabbAgainstAabb2(low, high, formLow, formHigh) &&
        IsTouching(form, from, solid, place)) {
        if (isRay) return {};
        return Meeting{0, from.getOrigin(), -direction};
    }

    // The library is more exact on short ways, so it gets only the piece of the way that is near the solid.
    // `middle` is how far along the way the solid's centre lies. Up to `reach` from there, the two can touch.
    const float middle = direction.dot((low + high) / 2 - from.getOrigin());
    const float reach = (high - low + formHigh - formLow).length() / 2;
    const float begin = std::max(0.0f, middle - reach), end = std::min(length, middle + reach);
    if (direction.fuzzyZero() || begin >= end) return {};
    btTransform first = from, last = from;
    first.getOrigin() += direction * begin;
    last.getOrigin() += direction * end;

    btCollisionObject& object = solid.body->rigid;
    if (isRay) {
        RayMeeting meeting;
        btCollisionWorld::rayTestSingle(first, last, &object, solid.shape.get(), place, meeting);
        if (!meeting.hasHit()) return {};
        const float distance = begin + (end - begin) * meeting.m_closestHitFraction;
        const btVector3 normal = meeting.isNormalInWorld ? meeting.normal : place.getBasis() * meeting.normal;
        return Meeting{distance, from.getOrigin() + direction * distance, normal.normalized()};
    }
    FormMeeting meeting;
    btCollisionWorld::objectQuerySingle(&form, first, last, &object, solid.shape.get(), place, meeting,
                                        /*allowedPenetration=*/0);
    if (!meeting.isHit) return {};
    return Meeting{begin + (end - begin) * meeting.m_closestHitFraction, meeting.point,
                   meeting.normal.normalized()};
}

}  // namespace engine::physics
