#pragma once

#include "engine/ui/widget.h"

namespace engine {

// The widget that gets a gesture on the widget `touched`: the nearest one that listens to this gesture,
// searched from there upward. Nothing if there is none, or if the nearest one is not interactable.
Ref<Widget> FindListener(const Widget& touched, Widget::Gesture gesture);

}  // namespace engine
