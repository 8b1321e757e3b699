#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets Enter and Space click the button on its object, wherever a pointer could. Only for what leads on: no
// key buys, spends, claims or gives up anything.
class OnwardKey : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Before text fields: the Return that ends the typing presses no button.
    static constexpr int kFrameOrder = -20;

private:
    void OnFrame() override;
};

}  // namespace Orvale
