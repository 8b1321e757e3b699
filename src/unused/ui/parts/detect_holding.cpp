#include "unused/ui/parts/detect_holding.h"

#include "engine/ui/button.h"

namespace Orvale {

DESCRIBE(DetectHolding, icon, normalColor, clickColor)

void DetectHolding::OnPress(const engine::Touch& touch) {
    if (icon) icon->SetColour(clickColor);
    onPointerDown.Raise(touch);
}

void DetectHolding::OnRelease(const engine::Touch& touch) {
    if (icon) icon->SetColour(normalColor);
    onPointerUp.Raise(touch);
}

// It stands before the button of its object, which still gets its taps.
void DetectHolding::OnClick(const engine::Touch&) {
    if (const auto button = Get<engine::Button>()) button->Click();
}

}  // namespace Orvale
