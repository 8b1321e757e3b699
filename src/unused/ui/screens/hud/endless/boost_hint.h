#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A boost's name in capitals, and its hint as a sentence.
class BoostHint : public engine::Component {
    DESCRIBED(engine::Component)
    void OnSceneStart() override;

    engine::Ref<engine::Label> Name, Hint;
};

}  // namespace Orvale
