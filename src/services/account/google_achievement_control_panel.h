#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// Developers' list of all achievements, with what this device knows of them.
class GoogleAchievementControlPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Show();
    static void Hide();

private:
    void RefreshUI();
    void Close() { Hide(); }

    engine::Ref<engine::Label> authenticated;
    engine::ListOf<engine::Label> achievements;
};

}  // namespace Orvale
