#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Shows its object the first time that it is asked to.
class OneTimeShowComp : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetActive(bool disableIfShowed);

private:
    std::string _prefKey;
};

}  // namespace Orvale
