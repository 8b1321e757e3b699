#include "battle/kill_cam/last_shot_ui.h"

#include "engine/input/screen.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"

namespace Orvale {

using engine::RoundToEven;

DESCRIBE(LastShotUI, Top, Bot, RatioBaseOnHeight, MinRatioBaseOnHeight)

// A very wide screen nearly has a film's proportions, so the bars would be too thin to be seen. Such a screen
// gets bars of a fixed height.
float LastShotUI::HeightVal(engine::Vec2 screen) const {
    constexpr float kHeightOnWideScreen = 150;  // pixels
    // The proportions are compared with two decimals.
    const bool isWide = RoundToEven(screen.x / screen.y * 100) > RoundToEven(MinRatioBaseOnHeight * 100);
    return isWide ? kHeightOnWideScreen : (screen.y - screen.x / RatioBaseOnHeight) / 2;
}

void LastShotUI::ShowHide(bool isShow, float timeAnim) {
    const float fullHeight = HeightVal(engine::Screen::Size()) / Get<engine::Canvas>()->PixelsPerUnit();
    const auto showAt = [this, isShow, fullHeight](float progress) {
        for (const auto& bar : {Top, Bot}) bar->SetHeight(fullHeight * (isShow ? progress : 1 - progress));
    };
    showAt(0);
    slide.Kill();
    slide = engine::Tween::Run(*this, timeAnim, showAt).Ease(engine::Ease::OutQuad).Unscaled();
}

}  // namespace Orvale
