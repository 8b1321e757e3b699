#pragma once

#include <vector>

#include "engine/navigation/navigation_agent.h"

namespace Orvale {

// Lets an enemy weave towards its goal: a path over the ground whose straight parts go left and right. The
// path stays until it is cleared; its owner walks it point by point.
class ZigZagPathHelper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Points = std::vector<engine::Vec3>;

    // Nothing but the destination changes while there is a path.
    void GenZigZagPath(const engine::Ref<engine::SceneObject>& target);
    void GenZigZagPath(engine::Vec3 destination);
    void ForcedGenZigZagPath(const engine::Ref<engine::SceneObject>& target);
    void ClearPath() { zigZagPath.clear(); }

    const Points& GetZigZagPath() const { return zigZagPath; }
    // Where it stands itself when there is no path.
    engine::Vec3 GetCurZigZagPointByIndex() const;
    engine::Vec3 GetNextZigZagPoint();  // stays at the last one

    void GenerateZigZagPath(const Points& originalPath);
    // Rounds corners off, and leaves out those that turn back.
    static Points SmoothCornersArc(const Points& path, float offset, float tangentLength, float sampleRadius);

    engine::Ref<engine::NavigationAgent> navMeshAgent;
    engine::Ref<engine::SceneObject> target;
    float zigZagAngle = 30;         // degrees
    float zigZagWidth = 2;          // of each step aside
    float zigZagSegmentLength = 3;  // between two points

private:
    engine::NavigationFilter Filter() const;

    Points zigZagPath;
    int indexZigZagPath = 0;
    engine::Vec3 destination;
};

}  // namespace Orvale
