#pragma once

#include <functional>

#include "engine/ui/scroll_view.h"

// Bringing an item of a scroll view to a place.
namespace Orvale::ScrollRectExtensions {

enum class Axis { Horizontal, Vertical };
using Arrived = std::function<void(engine::SceneObject& item)>;

// Begins in the next frame, when the layout has settled.
void ScrollItemToTarget(engine::ScrollView& view, engine::Ref<engine::Box> item,
                        engine::Ref<engine::Box> target, float seconds, Arrived centerComplete = {});
void ScrollToCenter(engine::ScrollView& view, const engine::Box& target, Axis axis);  // at once
void ScrollToCeneter(engine::ScrollView& view, const engine::Box& target);            // up or down

// Where the view stands, from 0 to 1, when the item is level with the target or as near as it gets.
float CalculateHorizonTargetNormalizedPosition(const engine::ScrollView& view, const engine::Box& item,
                                               const engine::Box& target);
float CalculateVerticalTargetNormalizedPosition(const engine::ScrollView& view, const engine::Box& item,
                                                const engine::Box& target);

engine::Rect TransformBoundsTo(const engine::Box& source, const engine::SceneObject& target);
// What share of the view's whole way a distance is; 0 when all of the content fits.
float NormalizeScrollDistance(const engine::ScrollView& view, Axis axis, float distance);

}  // namespace Orvale::ScrollRectExtensions
