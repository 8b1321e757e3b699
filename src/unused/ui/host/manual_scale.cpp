/*
 * Sorts the screen by size and ratio for older layouts. GuiManager adds the component when it is
 * first asked for and measures at once, so its caller needn't wait for the scene to start.
 */
#include "unused/ui/host/manual_scale.h"

#include "engine/core/log.h"
#include "engine/input/screen.h"
#include "engine/text/format.h"
#include "ui/host/older_gui_manager.h"

namespace Orvale {

using engine::Format, engine::Vec2;

DESCRIBE(ManualScale, isScale, isIphoneX, is8x5, screenRatio)

void ManualScale::Measure() {
    const Vec2 size = engine::Screen::Size();
    screenRatio = size.x / size.y;
    // Sizes are matched with the long side first. `|=` keeps a true that was already set.
    isIphoneX |= size == Vec2{2436, 1125} || size == Vec2{2688, 1242};
    // The limit is about 1.58: 4:3 (1.33) is scaled, while 16:10 (1.6) isn't and sets is8x5
    // instead.
    isScale = screenRatio < 128.0f / 81;
    is8x5 = screenRatio > 1.59f && screenRatio < 1.61f;
    engine::log::Info(Format("------------------------w/h:{0}", screenRatio));
    if (isIphoneX) engine::log::Info(Format("-----------------iPhoneX:{0}", screenRatio));
    if (isScale) engine::log::Info(Format("-----------------scale:{0}", screenRatio));
}

const ManualScale& GuiManager::manualScale() {
    if (!Get<ManualScale>()) Object().Add<ManualScale>()->Measure();
    return *Get<ManualScale>();
}

}  // namespace Orvale
