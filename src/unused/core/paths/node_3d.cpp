/*
 * Prices a step as straight distance plus extras, and estimates the rest of the way as straight
 * distance. The casts require that all nodes of a map are Node3D.
 */
#include "unused/core/paths/node_3d.h"

namespace Orvale {

float Node3D::DistanceToNode(const NodeBase* pre, const NodeBase& node) const {
    constexpr float kStep = 0.1f;
    const auto& next = static_cast<const Node3D&>(node);
    const float rise = next.Point.y - Point.y;
    // With D 1, a step that rises by 0.5 costs 2 more; a rise up to kStep is no climb.
    int extra = rise > kStep ? 2 * D : 0;
    if (const auto* before = static_cast<const Node3D*>(pre))
        if (rise > -kStep && Angle(next.Point - before->Point, Point - before->Point) > 0) extra += D;
    return Distance(Point, next.Point) + next.BonusDistance + static_cast<float>(extra);
}

float Node3D::HeuristicToNode(const NodeBase*, const NodeBase& end) const {
    return Distance(Point, static_cast<const Node3D&>(end).Point);
}

}  // namespace Orvale
