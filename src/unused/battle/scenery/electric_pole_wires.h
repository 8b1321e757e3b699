#pragma once

#include <vector>

#include "engine/core/random.h"
#include "engine/render/line.h"

namespace Orvale {

// Wires that hang from a pole to another one, or a torn one that hangs down. They quiver a little.
class ElectricPoleWires : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Points = std::vector<engine::Ref<engine::SceneObject>>;

    static engine::Vec3 TransformToVector(const engine::SceneObject& object) { return object.Position(); }
    static engine::Vec3 TransformToDistanceVector(const engine::SceneObject& from,
                                                  const engine::SceneObject& to, float divide);

private:
    void OnFrame() override;
    void Hang(engine::Line& wire, const engine::SceneObject& start, const engine::SceneObject& end);

    bool drawWires = true;
    bool hangingWire = false;  // the torn one; only without another pole
    Points startPoints;        // where wires leave this pole
    engine::Ref<ElectricPoleWires> otherPole;
    std::vector<engine::Ref<engine::Line>> lineRenderer;  // a line for each wire
    engine::Ref<engine::SceneObject> hangingWireEnd;

    engine::RandomSource chance{0};  // its own, so that what is only seen changes nothing else
};

}  // namespace Orvale
