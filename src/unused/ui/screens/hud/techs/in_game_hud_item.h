#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// An optional part of the HUD.
class InGameHUDItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Hide() { Object().SetActive(false); }
    virtual void Show() { Object().SetActive(true); }
};

}  // namespace Orvale
