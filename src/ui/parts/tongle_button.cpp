#include "ui/parts/tongle_button.h"

#include "game/d_system.h"

namespace Orvale {

DESCRIBE(TongleButton, normalMode, hilightMode, btnTongleId, Tongle, ButtonOnClick)

void TongleButton::ForceSingleMode(bool gray) {
    IsNormalGrayMode = gray;
    OnUpdateHighligh(!gray);
}

// A face that is turned by 90 degrees can't be seen.
void TongleButton::OnUpdateHighligh(bool highlight) {
    normalMode->SetLocalAngles({0, highlight ? 90.0f : 0.0f, 0});
    hilightMode->SetLocalAngles({0, highlight ? 0.0f : 90.0f, 0});
}

void TongleButton::ButtonOnClick() { DSystem::instance()->isUserChooseRating = true; }

}  // namespace Orvale
