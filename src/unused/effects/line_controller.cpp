/*
 * Each frame redraws the line from the start point towards the end point, so that it follows both
 * as they move.
 */
#include "unused/effects/line_controller.h"

#include "engine/core/log.h"
#include "engine/render/line.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

DESCRIBE(LineController, startPoint, endPoint, endPointDistance)

void LineController::OnFrame() {
    if (!startPoint || !endPoint)
        return engine::log::Warning("Start or end point Transform is not assigned.");
    const engine::Vec3 start = startPoint->Position();
    // An endPointDistance of 0.25 covers the first quarter of the way; at 0 both ends fall
    // together.
    Get<engine::Line>()->SetPoints({start, Lerp(start, endPoint->Position(), endPointDistance)});
}

}  // namespace Orvale
