#pragma once

#include "engine/ui/widget.h"

namespace engine {

// Who gets what a finger does on a widget: the nearest one there or above that listens to it, unless that one
// takes no input.
Ref<Widget> FindListener(const Widget& touched, Widget::Gesture gesture);

}  // namespace engine
