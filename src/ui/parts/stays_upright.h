#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Keeps its object upright when the parent turns. The prizes on a wheel have this component.
class StaysUpright : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override { Object().SetAngles({}); }
};

}  // namespace Orvale
