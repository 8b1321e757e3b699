#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// What a weather brings into the scene: rain, snow, leaves.
class BaseWeatherItem : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
