#pragma once

#include <vector>

#include "engine/navigation/navigation_agent.h"

namespace Orvale {

// Makes zigzag paths, for enemies such as the deer that don't run straight at their target. The enemy walks
// from point to point by himself, and asks for the next point each time he arrives. There is one path at a
// time, which stays until ClearPath.
class ZigZagPathHelper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Points = std::vector<engine::Vec3>;

    // Both make a path from the enemy's position, but only if there is none yet. Otherwise the older path
    // stays. The second version stores the new destination even then.
    void GenZigZagPath(const engine::Ref<engine::SceneObject>& target);
    void GenZigZagPath(engine::Vec3 destination);
    void ForcedGenZigZagPath(const engine::Ref<engine::SceneObject>& target);  // replaces an older path
    void ClearPath() { zigZagPath.clear(); }

    const Points& GetZigZagPath() const { return zigZagPath; }
    // The point to which the enemy walks now. Without a path, this is his own position.
    engine::Vec3 GetCurZigZagPointByIndex() const;
    // Goes on to the next point of the path, and returns this point. At the end of the path this is always
    // the last point.
    engine::Vec3 GetNextZigZagPoint();

    // Replaces the path by a zigzag along the given corners.
    void GenerateZigZagPath(const Points& originalPath);
    // Replaces each corner by two points: one `tangentLength` before the corner and one as far behind it.
    // Both are moved aside by `offset`, and then to the nearest walkable place within `sampleRadius`. If
    // there is none, the corner is left out. Corners at which the path turns back are left out.
    static Points SmoothCornersArc(const Points& path, float offset, float tangentLength, float sampleRadius);

    engine::Ref<engine::NavigationAgent> navMeshAgent;
    engine::Ref<engine::SceneObject> target;  // of the latest path to an object
    // Each point is first placed on the straight line between two corners. Then it moves by `zigZagWidth`
    // metres, in a direction that is turned away from the line by `zigZagAngle` degrees.
    float zigZagAngle = 30;
    float zigZagWidth = 2;
    float zigZagSegmentLength = 3;  // about how many metres lie between two points

private:
    engine::NavigationFilter Filter() const;

    Points zigZagPath;
    int indexZigZagPath = 0;   // the point to which the enemy walks now
    engine::Vec3 destination;  // the end of the path
};

}  // namespace Orvale
