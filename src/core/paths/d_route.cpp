/*
 * Samples a spline at even steps into two parallel lists, then answers queries by blending the two
 * samples around the requested place. Later changes to the spline or to numSegments show only
 * after CalculateSegments runs again, though GetLength asks the spline directly.
 */
#include "core/paths/d_route.h"

#include "engine/core/error.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(DRoute, spline, numSegments)

void DRoute::OnCreate() {
    if (!spline) spline = Object().GetOrAdd<engine::Spline>();
}

void DRoute::CalculateSegments() {
    if (numSegments < 1) throw engine::Error(Object().Path() + ": a route needs a segment");
    positions.clear();
    orientations.clear();
    for (int i = 0; i <= numSegments; ++i) {
        const float place = static_cast<float>(i) / static_cast<float>(numSegments);
        positions.push_back(spline->PositionAt(place));
        orientations.push_back(spline->OrientationAt(place));
    }
}

std::size_t DRoute::Piece(float t, float& part) const {
    // The negated comparison also catches NaN, which could not be turned into an index.
    if (!isValid() || !(t >= 0))
        throw engine::Error(Object().Path() +
                            ": the route was used before it was measured, or with a place before its start");
    // With 4 segments, t = 0.6 gives place 2.4, so piece 2 and part 0.4. At t = 1 the minimum
    // keeps piece at 3 with part 1, so that piece + 1 still exists.
    const float place = static_cast<float>(positions.size() - 1) * engine::Clamp01(t);
    const std::size_t piece = std::min(static_cast<std::size_t>(place), positions.size() - 2);
    part = place - static_cast<float>(piece);
    return piece;
}

Vec3 DRoute::GetPositionOnRoute(float t) const {
    float part = 0;
    const std::size_t piece = Piece(t, part);
    return Lerp(positions[piece], positions[piece + 1], part);
}

Rotation DRoute::GetOrientationOnRoute(float t) const {
    float part = 0;
    const std::size_t piece = Piece(t, part);
    return Lerp(orientations[piece], orientations[piece + 1], part);
}

}  // namespace Orvale
