/*
 * Redraws a curve with random offsets each time a timer passes 1.
 */
#include "unused/effects/lightning_effect.h"

#include <vector>

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/line.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(LightningEffect, startPoint, midPoint, endPoint, numPoints, displacement, speed)

void LightningEffect::OnFrame() {
    // At the default speed and frames of 0.02 seconds, t grows by 0.3 and passes 1 on the fourth.
    if ((t += engine::Time::Delta() * speed) <= 1) return;
    t = 0;
    Redraw();
}

void LightningEffect::Redraw() {
    const Vec3 start = startPoint->Position(), middle = midPoint->Position(), end = endPoint->Position();
    std::vector<Vec3> points{start};
    // Both ends stay exact; 20 points give 18 shifted ones between them.
    for (int i = 1; i < numPoints - 1; ++i) {
        const float s = static_cast<float>(i) / static_cast<float>(numPoints - 1);
        // A quadratic Bézier curve: halfway it takes a quarter of each end and half of the middle
        // point, so it bends towards that point without reaching it.
        points.push_back(Lerp(Lerp(start, middle, s), Lerp(middle, end, s), s) +
                         engine::Random::InsideUnitSphere() * displacement);
    }
    points.push_back(end);
    Get<engine::Line>()->SetPoints(std::move(points));
}

}  // namespace Orvale
