#include "guns/smoking_horizon/pie_mesh_render.h"

#include <algorithm>

namespace Orvale {

using namespace engine;

DESCRIBE(PieMeshRender, _firePos, _resolution, _radius, _maxRangeAngle)

void PieMeshRender::StartShoot() {
    _rangeAngle = _maxRangeAngle;
    Object().SetActive(true);
    GenerateCircleMesh();
}

void PieMeshRender::StopShoot() {
    if (!Object().IsActiveSelf()) return;
    std::ranges::fill(_hitTargets, Vec3());
    Object().SetActive(false);
}

// Calculates the points to which the rays go. With an even number of rays, the fan has one ray more on one
// side.
void PieMeshRender::GenerateCircleMesh() {
    const int count = RayCount();
    _hitTargets.resize(static_cast<std::size_t>(count));
    for (int i = 0; i < count; ++i) {
        const float degrees = _rangeAngle / static_cast<float>(count) * static_cast<float>(i - count / 2);
        _hitTargets[static_cast<std::size_t>(i)] =
            Object().ToWorld(Rotation::Euler(0, -degrees, 0) * Vec3{0, 0, _radius});
    }
}

}  // namespace Orvale
