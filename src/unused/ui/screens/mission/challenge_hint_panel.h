#pragma once

#include <functional>

#include "engine/scene/component.h"

namespace Orvale {

// The first page of the challenge mode's hint.
class ChallengeHintPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Close();

    std::function<void()> OnClose;
};

}  // namespace Orvale
