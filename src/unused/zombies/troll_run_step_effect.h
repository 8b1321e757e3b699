#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The heavy steps of a troll.
class TrollRunStepEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Called by the clip "Run".
    void EmitLeftFoot();
    void EmitRightFoot();

    void setEventNow();  // lets that clip call them, if it doesn't yet
};

}  // namespace Orvale
