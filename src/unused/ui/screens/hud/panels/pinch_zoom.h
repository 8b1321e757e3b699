#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks what two fingers once zoomed.
class PinchZoom : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
