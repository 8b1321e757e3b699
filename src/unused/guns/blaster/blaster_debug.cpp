/*
 * Creates the line on first use and gives it the two points on each call.
 */
#include "unused/guns/blaster/blaster_debug.h"

#include "engine/render/line.h"

namespace Orvale {

DESCRIBE(BlasterDebug, DrawDebug)

void BlasterDebug::DrawDebug(engine::Vec3 start, engine::Vec3 end) {
    Object().GetOrAdd<engine::Line>()->SetPoints({start, end});
}

}  // namespace Orvale
