#pragma once

#include <array>

#include "engine/ui/button.h"

namespace Orvale {

// The button that steps through the speeds of a battle, where the player has any to choose from.
class BattleSpeedUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init();
    void SetActive(bool active);
    void UpdateUI();
    void Click();
    void UpdatePosition(bool nearProgressBar);

private:
    engine::Ref<engine::Button> _root;
    engine::Ref<engine::Label> _xSpeedLbl;
    std::array<engine::Colour, 2> _textColor, _bgColor;  // at the usual speed, and at a higher one
};

}  // namespace Orvale
