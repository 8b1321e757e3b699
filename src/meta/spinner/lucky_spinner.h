#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The screen with the prize wheel.
class LuckySpinner : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show();
};

}  // namespace Orvale
