#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Makes the list of the scroll view on its object endless: when the finger nears one end, the item of the
// other comes round.
class ScrollRectLoop : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnLateFrame() override;

    int MaxItemLoop = 6;  // the fewest with which it does
};

}  // namespace Orvale
