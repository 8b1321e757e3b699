/*
 * Redraws the wires on each frame as lines of six points. OnFrame chooses between wires to another
 * pole and a single torn one, and Hang lays out the points with a fresh random sag.
 */
#include "unused/battle/scenery/electric_pole_wires.h"

namespace Orvale {

using engine::SceneObject, engine::Vec3;

DESCRIBE(ElectricPoleWires, drawWires, hangingWire, startPoints, otherPole, lineRenderer, hangingWireEnd)

Vec3 ElectricPoleWires::TransformToDistanceVector(const SceneObject& from, const SceneObject& to,
                                                  float divide) {
    return Lerp(from.Position(), to.Position(), divide);
}

void ElectricPoleWires::OnFrame() {
    if (!drawWires) return;
    // With both or neither of the two set, no wire is redrawn.
    if (otherPole && !hangingWire) {
        // Each line needs a start point of the same index on both poles, or at() throws.
        for (std::size_t i = 0; i < lineRenderer.size(); ++i)
            Hang(*lineRenderer[i], *startPoints.at(i), *otherPole->startPoints.at(i));
    } else if (hangingWire && !otherPole) {
        Hang(*lineRenderer.at(0), *startPoints.at(0), *hangingWireEnd);
    }
}

void ElectricPoleWires::Hang(engine::Line& wire, const SceneObject& start, const SceneObject& end) {
    // Drawn once per call to keep the sag symmetric: the points at 0.2 and 0.8 share outer, those
    // at 0.4 and 0.6 share the deeper inner.
    const float outer = chance.Range(0.4f, 0.5f), inner = chance.Range(0.6f, 0.7f);
    const auto point = [&](float way, float sag) {
        return TransformToDistanceVector(start, end, way) - Vec3{0, sag, 0};
    };
    wire.SetPoints({point(0, 0), point(0.2f, outer), point(0.4f, inner), point(0.6f, inner),
                    point(0.8f, outer), point(1, 0)});
}

}  // namespace Orvale
