#pragma once

#include <vector>

#include "engine/math/vector.h"
#include "unused/core/paths/a_star_system.h"

namespace Orvale {

// A point of a grid in space for the path search. Climbing and turning cost extra.
class Node3D : public AlgorithmFindPath::NodeBase {
public:
    float DistanceToNode(const NodeBase* pre, const NodeBase& node) const override;
    float HeuristicToNode(const NodeBase* pre, const NodeBase& end) const override;
    bool IsEmpty() const override { return _isEmpty; }
    void InitChildren() override { Children.assign(Dependencies.begin(), Dependencies.end()); }
    void SetEmpty(bool isEmpty) { _isEmpty = isEmpty; }

    std::vector<Node3D*> Dependencies;
    engine::Vec3 Point;
    int X = 0, Z = 0, Y = 0;
    int D = 1;                // what a turn costs; a climb costs twice that
    float BonusDistance = 0;  // of stepping onto it

private:
    bool _isEmpty = true;
};

}  // namespace Orvale
