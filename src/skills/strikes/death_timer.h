#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// A field that slows and wears down. No gun has it yet: it keeps its orders, and hurts nobody.
class DeathTimer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<DeathTimer> CreateObject();  // absent when there is no template
    void Init(PlayerController&, double perSecond, int seconds, float /*slowrate*/) {
        dps = perSecond, lifetime = seconds;
    }

    double dps = 0;
    int lifetime = 0;
};

}  // namespace Orvale
