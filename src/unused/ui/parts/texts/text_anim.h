#pragma once

#include <string>

#include "engine/ui/text_widget.h"

namespace Orvale {

// One to four dots after the text of the label on its object, in turn: something is going on.
class TextAnim : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnSceneStart() override { originalText = Get<engine::Label>()->Text(); }
    void OnPhysicsStep() override;

    std::string originalText;
    int counter = 0;
};

}  // namespace Orvale
