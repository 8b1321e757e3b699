#include "battle/fast_collider.h"

#include <algorithm>

#include "core/math/mathf_ex.h"
#include "engine/core/error.h"
#include "engine/core/time.h"

namespace Orvale {

namespace MathfEx = VAzaveziru::MathfEx;  // the geometry in core/math/mathf_ex.h
using engine::Vec3;

DESCRIBE(FastColliderNode, name, firstPt, lastPt, radius)
DESCRIBE(FastCollider, colliderNodes, isActive, isWall, isPart, radiusLeg, radiusArm, radiusHead, radiusBody,
         AddColliderFast)

void FastColliderNode::Init(std::string name, engine::Ref<engine::SceneObject> transform) {
    this->name = std::move(name);
    this->transform = std::move(transform);
    firstPt = {1, 0, 0};
    lastPt = {-1, 0, 0};
    radius = 0.5f;
}

Vec3 FastColliderNode::ToWorld(Vec3 point) const {
    if (!transform) return {};
    return transform->Turn() * (point * transform->Scale()) + transform->Position();
}

float FastColliderNode::GetWorldRadius() const { return transform ? radius * transform->Scale().x : 0; }

void FastColliderNode::Refresh() {
    wFirstPt = GetWorldFirstPt();
    wLastPt = GetWorldLastPt();
    wRadius = GetWorldRadius();
    curFrame = engine::Time::Frame();
}

bool FastColliderNode::IsLineSegmentIntersect(Vec3 lineStart, Vec3 lineEnd, Vec3& intersectPt) const {
    return MathfEx::LineCapsuleIntersection(lineStart, lineEnd, GetWorldFirstPt(), GetWorldLastPt(),
                                            GetWorldRadius(), intersectPt) != MathfEx::kMiss;
}

bool FastColliderNode::IsSphereOverlapped(Vec3 origin, float radius) const {
    int end = 0;  // becomes the nearest part of the axis, which doesn't matter here
    const float reach = GetWorldRadius() + radius;
    return MathfEx::SqrDistancePointToSegment(origin, GetWorldFirstPt(), GetWorldLastPt(), end) <
           reach * reach;
}

bool FastColliderNode::IsCylindricalIntersect(Vec3 lineStart, Vec3 lineEnd, float lineRadius,
                                              Vec3& intersectPt) {
    if (curFrame != engine::Time::Frame()) Refresh();
    return MathfEx::CapsuleCapsuleClosestIntersection(lineStart, lineEnd, lineRadius, wFirstPt, wLastPt,
                                                      wRadius, intersectPt) != MathfEx::kMiss;
}

bool FastColliderNode::SimulateIsCylindricalIntersect(Vec3 lineStart, Vec3 lineEnd, float radius,
                                                      Vec3& intersectPt, Vec3& ptCollider) {
    Refresh();
    const float squared = MathfEx::SegmentSegmentMinDistanceSquared(lineStart, lineEnd, wFirstPt, wLastPt,
                                                                    intersectPt, ptCollider);
    if (squared >= (wRadius + radius) * (wRadius + radius)) return false;
    // Both points move towards the start by the capsule's thickness.
    for (Vec3* point : {&intersectPt, &ptCollider}) {
        const Vec3 fromStart = *point - lineStart;
        const float length = fromStart.Length();
        if (length > 0) *point = lineStart + fromStart * (1 - 2 * wRadius / length);
    }
    return true;
}

void FastCollider::OnCreate() {
    for (FastColliderNode& node : colliderNodes) node.transform = &Object();
}

bool FastCollider::IsLineSegmentIntersect(Vec3 lineStart, Vec3 lineEnd, Vec3& intersectPt) const {
    intersectPt = {};
    return isActive && std::ranges::any_of(colliderNodes, [&](const FastColliderNode& node) {
               return node.IsLineSegmentIntersect(lineStart, lineEnd, intersectPt);
           });
}

bool FastCollider::IsSphereOverlapped(Vec3 origin, float radius) const {
    return isActive && std::ranges::any_of(colliderNodes, [&](const FastColliderNode& node) {
               return node.IsSphereOverlapped(origin, radius);
           });
}

// For thick shots. IsLineSegmentIntersect is for shots without a thickness.
bool FastCollider::IsCylindricalIntersect(Vec3 lineStart, Vec3 lineEnd, float radius, Vec3& intersectPt) {
    intersectPt = {};
    return isActive && std::ranges::any_of(colliderNodes, [&](FastColliderNode& node) {
               return node.IsCylindricalIntersect(lineStart, lineEnd, isWall ? 0 : radius, intersectPt);
           });
}

bool FastCollider::SimulateIsCylindricalIntersect(Vec3 lineStart, Vec3 lineEnd, float radius,
                                                  Vec3& intersectPt, Vec3& ptCollider) {
    // Whether a capsule is hit is ignored: this function only gives the two points of the last capsule.
    for (FastColliderNode& node : colliderNodes)
        node.SimulateIsCylindricalIntersect(lineStart, lineEnd, radius, intersectPt, ptCollider);
    return false;
}

Vec3 FastCollider::GetWorldCenter() const {
    if (colliderNodes.empty())
        throw engine::Error(Object().Path() + ": a fast collider without nodes has no centre");
    Vec3 sum;
    for (const FastColliderNode& node : colliderNodes) sum += node.GetWorldCenter();
    return sum / static_cast<float>(colliderNodes.size());
}

}  // namespace Orvale
