#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Orvale {

// Shows a text letter by letter in the label on its object.
class TextTyper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void StartTyper(std::string text, float signsPerSecond);

private:
    void OnFrame() override;

    float charPerSec = 10;
    std::string orgString;     // the whole text
    std::size_t curIndex = 0;  // how many bytes of it are visible
    float lastTimeUpdate = 0;  // despite its name, the time of the next letter
};

}  // namespace Orvale
