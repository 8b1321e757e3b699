#pragma once

#include "engine/ui/widget.h"

namespace engine {

// The widget that gets a gesture on the widget `touched`: the first one on the same object, or else on the
// nearest parent, that listens to the gesture. Nothing if there is none, or if it is not interactable.
Ref<Widget> FindListener(const Widget& touched, Widget::Gesture gesture);

}  // namespace engine
