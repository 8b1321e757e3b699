#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A boss's bundle of vines. There are no vines yet: it only knows whether it is told to grow.
class MyBranch2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BeginMove(float growth) { speed = growth; }
    void CancelMove() { speed = 0; }

    float speed = 0;
};

}  // namespace Orvale
