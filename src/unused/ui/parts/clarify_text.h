#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Makes the area of a text larger and shows it smaller.
class ClarifyText : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override;
};

}  // namespace Orvale
