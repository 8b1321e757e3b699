#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Tells developers when its object goes on and off.
class Log : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnEnable() override;
    void OnDisable() override;
};

}  // namespace Orvale
