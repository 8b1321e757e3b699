#include "ui/parts/notification_dot.h"

#include <algorithm>

#include "engine/core/time.h"
#include "engine/ui/palette.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_controller.h"

namespace Orvale {

DESCRIBE(NotificationDot, Dot, imgBG, notificationColor)

void NotificationDot::OnEnable() {
    Dot->SetActive(false);
    ShowColour(notificationColor);
    timeCheckNoti = engine::Time::Now() + INTERVAL;
}

void NotificationDot::OnFrame() {
    if (QZ2TutorialController::IsRunning() || QuickTutorial::IsPlaying()) return Dot->SetActive(false);
    if (engine::Time::Now() <= timeCheckNoti) return;
    SetDotStatus();
    timeCheckNoti = engine::Time::Now() + INTERVAL;
}

void NotificationDot::SetDotStatus() {
    Dot->SetActive(
        std::ranges::any_of(Notifiers, [](const auto& notifier) { return notifier->IsHaveNoti(); }));
}

void NotificationDot::ShowColour(NotificationColor colour) {
    imgBG->SetColour(colour == NotificationColor::Red ? engine::Palette::Coral : engine::Palette::Blue);
}

bool ClaimNotifier::IsHaveNoti() {
    const auto button = Host.Object().GetAbove<engine::Button>();
    return button && button->IsInteractable() && button->IsEnabled();
}

void ScrollNotifier::Init(std::vector<engine::Ref<NotificationDot>> notificationDots, engine::Vec2 dir) {
    dots = std::move(notificationDots);
    Direction = dir;
}

bool ScrollNotifier::IsHaveNoti() {
    constexpr float kBeyond = 25;
    for (const NotificationColor colour : {NotificationColor::Red, NotificationColor::Blue}) {
        const auto first = std::ranges::find_if(dots, [&](const auto& dot) {
            return dot && dot->IsShowing() && dot->notificationColor == colour;
        });
        if (first == dots.end()) continue;
        const engine::Vec3 way = (*first)->Position() - Host.Position();
        if (way.x * Direction.x + way.y * Direction.y <= kBeyond) continue;
        Host.ShowColour(colour);
        return true;
    }
    return false;
}

}  // namespace Orvale
