#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Marks the screen on which players once gave their opinion.
class GuiFeedBack : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
