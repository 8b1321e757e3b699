/*
 * Hands both settings to the camera again in each late frame, so that changes made meanwhile take
 * effect, and resets them when disabled.
 */
#include "unused/effects/scenery/gd_ie_radial_blur_filter.h"

#include "engine/render/camera.h"

namespace Orvale {

DESCRIBE(GD_IE_RadialBlurFilter, SampleDist, SampleStrength)

void GD_IE_RadialBlurFilter::OnLateFrame() {
    Get<engine::Camera>()->SetRadialBlur({SampleDist, SampleStrength});
}

void GD_IE_RadialBlurFilter::OnDisable() {
    if (const auto camera = Get<engine::Camera>()) camera->SetRadialBlur({});
}

}  // namespace Orvale
