#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/animation/spline.h"

namespace Orvale {

// How a raven flies in, and the round that it then keeps to.
class RavenAppearPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Calculate();  // lays the last nodes of the way in onto the round
    float GetStartNormalizedMoveOnEnd() const { return PlaceOfEndNode(numEndNodes - 1); }

    engine::Ref<engine::Spline> appearSpline, moveSpline;
    int numEndNodes = 0;
    float val = 0;    // where on the round the first of them lies
    float alpha = 0;  // metres from each to the next

private:
    void OnSceneStart() override { Calculate(); }
    float PlaceOfEndNode(int number) const;
};

// The ravens' ways of a map: those in below its first child, the rounds below its second. A number beyond the
// last stands for the first.
class RavenSplineManager : public ManualSingletonMono<RavenSplineManager> {
    DESCRIBED(engine::Component)
public:
    void InitRavenPath(std::vector<engine::Ref<RavenAppearPath>> paths) {
        ravenAppearPaths = std::move(paths);
    }
    engine::Ref<RavenAppearPath> GetRavenAppearPathByIndex(std::size_t index) const;
    engine::Ref<engine::Spline> GetRavenMovePathByIndex(std::size_t index) const;

    std::vector<engine::Ref<RavenAppearPath>> ravenAppearPaths;
    std::vector<engine::Ref<engine::Spline>> ravenMovePaths;

private:
    void OnCreate() override;
};

}  // namespace Orvale
