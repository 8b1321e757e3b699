#include "ui/parts/onward_key.h"

#include <algorithm>

#include "debug/cheats/fast_play.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/input/mouse_aim.h"
#include "engine/ui/touch_routing.h"
#include "engine/ui/widgets.h"

namespace Orvale {

DESCRIBE(OnwardKey)

namespace {

engine::PerRun<std::int64_t> onwardKeyUsedIn{-1};  // one press leads one step

bool IsOnwardKeyDown() {
    constexpr std::string_view kKeys[] = {"Return", "Keypad Enter", "Space"};
    const auto& console = FastPlay::instance();
    return std::ranges::any_of(kKeys, &engine::Input::KeyPressed) && !engine::Input::IsBlocked() &&
           !engine::TextField::IsTyping() && !engine::MouseAim::IsOn() && !(console && console->IsShown());
}

// Where something lies over its middle, the edges may still be free.
bool IsInReach(const engine::Button& button) {
    constexpr engine::Vec2 kPlaces[] = {
        {0.5f, 0.5f}, {0.5f, 0.05f}, {0.5f, 0.95f}, {0.05f, 0.5f}, {0.95f, 0.5f}};
    const engine::Rect area = button.Box().AreaOnScreen();
    return std::ranges::any_of(kPlaces, [&](engine::Vec2 place) {
        const auto front = engine::Canvas::WidgetAt(area.Corner() + area.Size() * place);
        return front && engine::FindListener(*front, engine::Widget::Gesture::Press) == &button;
    });
}

}  // namespace

void OnwardKey::OnFrame() {
    const std::int64_t now = engine::Time::Frame();
    const auto button = Get<engine::Button>();
    if (!IsOnwardKeyDown() || *onwardKeyUsedIn == now || !IsInReach(*button)) return;
    onwardKeyUsedIn = now;
    button->Click();
}

}  // namespace Orvale
