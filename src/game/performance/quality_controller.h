#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets developers choose the quality of the picture, from 0 (the lowest) to 2.
class QualityController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnQualityChange(int indexQuality);
};

}  // namespace Orvale
