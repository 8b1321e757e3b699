#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Takes its object away after a time, also when it has been switched off meanwhile.
class DestroyRealTime : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;

    float t = 0;  // seconds of game time, whatever the name says
};

}  // namespace Orvale
