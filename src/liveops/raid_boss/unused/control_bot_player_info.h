#pragma once

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Orvale {

// The lobby of the older raid. Nobody joins the player, so it never becomes ready by itself.
class ControlBotPlayerInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() { Hide(); }
    void Hide() { Object().SetActive(false); }
    void SetActive(bool shows);  // it only hides

    engine::Event<> OnReady;
};

}  // namespace Orvale
