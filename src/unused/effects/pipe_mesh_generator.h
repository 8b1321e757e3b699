#pragma once

#include <vector>

#include "engine/render/mesh.h"
#include "engine/render/model.h"
#include "engine/scene/component.h"

namespace Orvale {

// A tube around a closed loop of points: a ring of corners at each, joined to the next.
class PipeMeshGenerator : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Empty after an error. A generator on `relativeTo` keeps it, can then move it, and comes back in
    // `generator`.
    static engine::Ref<engine::Model> GeneratePipeMesh(const std::vector<engine::Vec3>& points, float radius,
                                                       int resolution, engine::SceneObject* relativeTo,
                                                       engine::Ref<PipeMeshGenerator>& generator);
    void UpdatePipeMesh(const std::vector<engine::Vec3>& newPoints);  // as many as before

    void GeneratePipeExample();  // a ring on its own object
    void UpdatePipeExample();    // which waves

private:
    engine::Ref<engine::Model> mesh;
    std::vector<engine::Vec3> originalPoints;
    float radius = 0;
    int resolution = 0;  // corners of a ring
};

}  // namespace Orvale
