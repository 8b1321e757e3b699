#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Eyes that glow red while their owner is spurred on. No enemy has them yet.
class Eyes : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void ShowRedEyes() = 0;
    virtual void HideRedEyes() = 0;
};

}  // namespace Orvale
