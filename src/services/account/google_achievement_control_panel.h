#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A panel for developers. It lists all achievements, with the player's progress as this device has stored it.
class GoogleAchievementControlPanel : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void Show();
    static void Hide();

private:
    void RefreshUI();
    void Close() { Hide(); }

    engine::Ref<engine::Label> authenticated;  // says whether the player is signed in
    engine::ListOf<engine::Label> achievements;
};

}  // namespace Orvale
