#include "battle/kill_cam/last_shot_ui.h"

#include "engine/input/screen.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"

namespace Orvale {

using engine::RoundToEven;

DESCRIBE(LastShotUI, Top, Bot, RatioBaseOnHeight, MinRatioBaseOnHeight)

float LastShotUI::HeightVal(engine::Vec2 screen) const {
    const bool isWide = RoundToEven(screen.x / screen.y * 100) > RoundToEven(MinRatioBaseOnHeight * 100);
    return isWide ? 150 : (screen.y - screen.x / RatioBaseOnHeight) / 2;
}

void LastShotUI::ShowHide(bool isShow, float timeAnim) {
    const float full = HeightVal(engine::Screen::Size()) / Get<engine::Canvas>()->PixelsPerUnit();
    const auto show = [this, isShow, full](float t) {
        for (const auto& bar : {Top, Bot}) bar->SetHeight(full * (isShow ? t : 1 - t));
    };
    show(0);
    slide.Kill();
    slide = engine::Tween::Run(*this, timeAnim, show).Ease(engine::Ease::OutQuad).Unscaled();
}

}  // namespace Orvale
