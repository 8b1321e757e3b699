/*
 * Adds smooth noise to the place and turn taken at the scene start, not to the current ones, so
 * the sway does not drift away.
 */
#include "unused/effects/scenery/camera_shake.h"

#include "engine/core/time.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(CameraShake, frequency, amplitudePosition, amplitudeRotation)

void CameraShake::OnFrame() {
    const auto noise = [this](float row) {
        // Stretches 0 to 1 into -1 to 1, so that 0.5 means rest; each axis reads a row of its own.
        return 2 * engine::PerlinNoise(row, Time::Now() * frequency) - 1;
    };
    const Vec3 sway{noise(0), noise(1), noise(2)};
    Object().SetPlace(
        cameraPosition + sway * amplitudePosition,
        cameraRotation * engine::Rotation::Euler(sway * (amplitudeRotation * engine::kDegreesPerRadian)));
}

}  // namespace Orvale
