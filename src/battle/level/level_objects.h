#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/animation/spline.h"

// What a mission's own level may hold for kinds and appearances that no mission has yet.
namespace Orvale {

// The hole from which an enemy creeps.
class GroundHole : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Vec2 Offset;  // of its picture: pitch and height
};

// The piece of a ceiling that comes down.
class ObjectFallDown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float fallDistance = 0;
};

// How a raven flies in, and the round that it then keeps to.
class RavenAppearPath : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::Spline> appearSpline, moveSpline;
    int numEndNodes = 0;
    float val = 0, alpha = 0;
};

class RavenSplineManager : public ManualSingletonMono<RavenSplineManager> {
    DESCRIBED(engine::Component)
public:
    void InitRavenPath(std::vector<engine::Ref<RavenAppearPath>> paths) { appearPaths = std::move(paths); }

    std::vector<engine::Ref<RavenAppearPath>> appearPaths;
};

}  // namespace Orvale
