/*
 * Builds a closed tube from a loop of points and can later bend it in place. GeneratePipeMesh lays
 * a ring at each point, joins the rings, and leaves the model, points and sizes with a generator
 * if the given object has one. UpdatePipeMesh then lays the rings anew in that kept model with the
 * same radius and resolution, without joining them again. The two example methods show this with a
 * circle of eight points.
 */
#include "unused/effects/pipe_mesh_generator.h"

#include <cmath>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/render/solids.h"
#include "engine/render/tube.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace Orvale {

using engine::Mesh, engine::Model, engine::Vec3;

DESCRIBE(PipeMeshGenerator, GeneratePipeExample, UpdatePipeExample)

namespace {

// Each ring takes its top from the one before, so that the tube does not twist.
void LayRings(Mesh& mesh, const std::vector<Vec3>& points, float radius, int resolution) {
    const std::size_t count = points.size();
    mesh.vertices.clear();
    Vec3 up = Vec3::Up();
    for (std::size_t i = 0; i < count; ++i) {
        // The indices wrap round to close the loop: with 8 points, point 0 has point 7 before it,
        // and point 7 has point 0 after it.
        const Vec3 in = points[i] - points[(i + count - 1) % count],
                   out = points[(i + 1) % count] - points[i];
        // Both directions are normalized before they are added, so the ring tilts halfway between
        // its two segments whatever their lengths.
        const Vec3 along = (in.Normalized() + out.Normalized()).Normalized();
        // A loop that starts almost straight up or down is nearly parallel to the first up, and
        // the cross product below would shrink to almost nothing.
        if (i == 0 && std::abs(along.y) > 0.99f) up = Vec3::Right();
        const Vec3 right = Cross(along, up).Normalized();
        up = Cross(right, along).Normalized();
        engine::AddRing(mesh, points[i], right, up, radius, resolution, engine::Colour::White());
    }
}

std::vector<Vec3> WavingCircle(float radius, float height) {
    std::vector<Vec3> points;
    for (float i = 0; i < 8; ++i) {
        // Eight steps of 45 degrees make the full circle. The time shifts the phase of the
        // heights, so the wave travels round; a height of 0 keeps the circle flat.
        const float angle = i * engine::kPi / 4;
        points.push_back({radius * std::cos(angle), height * std::sin(angle + engine::Time::Now()),
                          radius * std::sin(angle)});
    }
    return points;
}

}  // namespace

engine::Ref<Model> PipeMeshGenerator::GeneratePipeMesh(const std::vector<Vec3>& points, float radius,
                                                       int resolution, engine::SceneObject* relativeTo,
                                                       engine::Ref<PipeMeshGenerator>& generator) {
    // Cleared first, so that the caller is left with no generator after an error.
    generator = nullptr;
    const engine::Ref<Model> empty = engine::Assets::Make<Model>();
    if (points.size() < 2 || resolution < 3) {
        engine::log::Error(points.size() < 2
                               ? "Need at least 2 points to create a pipe mesh!"
                               : "Resolution must be at least 3 for a valid circular cross-section!");
        return empty;
    }
    for (std::size_t i = 0; i < points.size(); ++i)
        engine::log::Info(engine::Format("i ne: {0} v ne: {1}", static_cast<int>(i),
                                         static_cast<float>(i) / static_cast<float>(points.size())));
    Mesh tube;
    LayRings(tube, points, radius, resolution);
    engine::JoinRings(tube, resolution, true);
    const engine::Ref<Model> model = empty->RigidWith(std::move(tube));
    // Without a generator here the model is still returned, but nothing keeps what UpdatePipeMesh
    // needs to move it.
    if (relativeTo) generator = relativeTo->Get<PipeMeshGenerator>();
    if (generator) {
        generator->mesh = model;
        generator->originalPoints = points, generator->radius = radius, generator->resolution = resolution;
    }
    return model;
}

void PipeMeshGenerator::UpdatePipeMesh(const std::vector<Vec3>& newPoints) {
    // The rings were joined once, for a fixed number of them, so another count of points is
    // refused.
    if (!mesh || newPoints.size() != originalPoints.size())
        return engine::log::Error(
            "Invalid input: Mesh not initialized or newPoints length does not match original points!");
    LayRings(mesh->Edit(), newPoints, radius, resolution);
}

void PipeMeshGenerator::GeneratePipeExample() {
    engine::Ref<PipeMeshGenerator> keeper;
    const auto ring = GeneratePipeMesh(WavingCircle(2, 0), 0.5f, 8, &Object(), keeper);
    Object().GetOrAdd<engine::Solids>()->SetModel(ring);
}

void PipeMeshGenerator::UpdatePipeExample() { UpdatePipeMesh(WavingCircle(2.5f, 0.5f)); }

}  // namespace Orvale
