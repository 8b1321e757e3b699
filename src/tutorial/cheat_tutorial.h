#pragma once

#include "engine/ui/canvas_group.h"

namespace Orvale {

// The developers' button that skips the main tutorial. A player's build has none.
class CheatTutorial : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnButtonCheatTutorial();

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::CanvasGroup> canvasGroup;
};

}  // namespace Orvale
