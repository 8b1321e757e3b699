#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets developers see the game at each quality of the picture, from 0 to 2.
class QualityController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnQualityChange(int indexQuality);
};

}  // namespace Orvale
