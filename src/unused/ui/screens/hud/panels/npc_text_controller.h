#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks what a figure says.
class NPCTextController : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
