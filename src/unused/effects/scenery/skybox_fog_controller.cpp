/*
 * Adjusts two values of the shared environment. How far the fog fills the sky follows its end
 * distance through a curve, which OnFrame reads again when that distance has changed; the sky's
 * middle colour is mixed when ApplyTint is called.
 */
#include "unused/effects/scenery/skybox_fog_controller.h"

#include <utility>

#include "engine/render/environment.h"

namespace Orvale {

DESCRIBE(SkyboxFogController, skyboxColor, skyboxBlend, distanceVsIntensityMapping, ApplyTint)

void SkyboxFogController::OnFrame() {
    engine::Air& air = engine::Environment::Changeable();
    if (std::exchange(lastFogEndDistance, air.fogEnd) != air.fogEnd)
        air.fogFill = distanceVsIntensityMapping.At(air.fogEnd);
}

void SkyboxFogController::ApplyTint() {
    // The last colour is empty at first, so the first call goes through whatever the settings are.
    if (lastSkyboxColor == skyboxColor && lastSkyboxTint == skyboxBlend) return;
    lastSkyboxColor = skyboxColor, lastSkyboxTint = skyboxBlend;
    engine::Air& air = engine::Environment::Changeable();
    // A blend of 50 mixes both colours equally; 150 counts as 100 and gives the fog's colour.
    air.skyMiddle.colour =
        Lerp(skyboxColor, air.fog.colour, engine::Clamp01(static_cast<float>(skyboxBlend) / 100));
}

}  // namespace Orvale
