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

// The frame in which a button has used the key. Each press clicks only one button.
engine::PerRun<std::int64_t> onwardKeyUsedIn{-1};

// The keys click nothing while the player types or aims with the mouse.
bool IsOnwardKeyDown() {
    constexpr std::string_view kKeys[] = {"Return", "Keypad Enter", "Space"};
    const auto& console = FastPlay::instance();
    const bool isTyping = engine::TextField::IsTyping() || (console && console->IsShown());
    return std::ranges::any_of(kKeys, &engine::Input::KeyPressed) && !engine::Input::IsBlocked() &&
           !isTyping && !engine::MouseAim::IsOn();
}

// Whether a click on the middle of the button, or near one of its edges, would reach the button. Something
// else may cover a part of it.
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
