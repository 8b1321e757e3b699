#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The frame of a tooltip. Nothing places tooltips yet.
class ToolTipFormat : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
