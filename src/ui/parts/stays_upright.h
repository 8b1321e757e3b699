#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Hangs upright, however what carries its object turns: the prizes of a wheel.
class StaysUpright : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override { Object().SetAngles({}); }
};

}  // namespace Orvale
