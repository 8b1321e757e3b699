#pragma once

#include <array>

#include "engine/ui/button.h"

namespace Orvale {

// The button with which the player chooses how fast a battle runs. No feature unlocks the choice yet, so the
// button never shows (see TimeScaleManager).
class BattleSpeedUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();                  // sets the speed back to the usual one; nothing calls this
    void SetActive(bool active);  // also sends a TimeScaleEvent to the rest of the game
    void UpdateUI();              // shows the present speed
    void Click();                 // chooses the next speed
    // The button is beside the pause button, or with `nearProgressBar` further left. Nothing calls this.
    void UpdatePosition(bool nearProgressBar);

private:
    engine::Ref<engine::Button> _root;
    engine::Ref<engine::Label> _xSpeedLbl;
    // The first colour is for the usual speed, and the second for higher speeds.
    std::array<engine::Colour, 2> _textColor, _bgColor;
};

}  // namespace Orvale
