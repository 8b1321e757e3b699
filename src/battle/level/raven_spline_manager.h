#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/animation/spline.h"

namespace Orvale {

// The way on which a raven flies into the map (`appearSpline`), and the closed round on which it then stays
// (`moveSpline`).
class RavenAppearPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Moves the last nodes of `appearSpline` onto the round, so that the raven changes over smoothly.
    void Calculate();
    // Where on the round the way in ends, from 0 to 1.
    float GetStartNormalizedMoveOnEnd() const { return PlaceOfEndNode(numEndNodes - 1); }

    engine::Ref<engine::Spline> appearSpline, moveSpline;
    int numEndNodes = 0;  // the number of nodes that lie on the round
    float val = 0;        // where on the round the first of these nodes lies, from 0 to 1
    float alpha = 0;      // metres from each of these nodes to the next

private:
    void OnSceneStart() override { Calculate(); }
    float PlaceOfEndNode(int number) const;
};

// The flight paths of a map's ravens. The ways into the map are below the manager's first child, the rounds
// below its second. Both are numbered from 0, and an index beyond the last gives the first.
class RavenSplineManager : public ManualSingletonMono<RavenSplineManager> {
    DESCRIBED(engine::Component)
public:
    // Replaces the ways into the map by those of a mission, each of which knows its round.
    void InitRavenPath(std::vector<engine::Ref<RavenAppearPath>> paths) {
        ravenAppearPaths = std::move(paths);
    }
    engine::Ref<RavenAppearPath> GetRavenAppearPathByIndex(std::size_t index) const;
    engine::Ref<engine::Spline> GetRavenMovePathByIndex(std::size_t index) const;  // a round

    std::vector<engine::Ref<RavenAppearPath>> ravenAppearPaths;
    std::vector<engine::Ref<engine::Spline>> ravenMovePaths;

private:
    void OnCreate() override;
};

}  // namespace Orvale
