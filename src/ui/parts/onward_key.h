#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// Lets Enter and Space click the button on this object, if nothing covers the button. Use it only for buttons
// that go on to the next step. Never use it for buttons that buy, spend, claim or give up something.
class OnwardKey : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The component runs before text fields do. So when Enter ends the typing in a field, TextField::IsTyping
    // is still true here, and the same press clicks no button.
    static constexpr int kFrameOrder = -20;

private:
    void OnFrame() override;
};

}  // namespace Orvale
