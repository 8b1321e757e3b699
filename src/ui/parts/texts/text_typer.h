#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Writes a text into the label on its object, sign by sign.
class TextTyper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartTyper(std::string text, float signsPerSecond);

private:
    void OnFrame() override;

    float charPerSec = 10;
    std::string orgString;
    std::size_t curIndex = 0;
    float lastTimeUpdate = 0;
};

}  // namespace Orvale
