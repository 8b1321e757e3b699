#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Shows a bolt's way to a developer, with the line beside it.
class BlasterDebug : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void DrawDebug(engine::Vec3 start, engine::Vec3 end);
};

}  // namespace Orvale
