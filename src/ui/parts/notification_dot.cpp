#include "ui/parts/notification_dot.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/ui/palette.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"

namespace Orvale {

DESCRIBE(NotificationDot, Dot, imgBG, notificationColor, OnClick)

Notifier* NotificationDot::AddNotiContext(Notifier::Kind notiType) {
    if (notiType) return Notifiers.emplace_back(notiType(*this)).get();
    engine::log::Error("Null noti type");
    return nullptr;
}

Notifier* NotificationDot::SetNotiContext(Notifier::Kind notiType) {
    Notifiers.clear();
    return AddNotiContext(notiType);
}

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

void NotificationDot::OnClick() {
    for (const auto& notifier : Notifiers) notifier->OnClick();
}

// Whether the player can press the button on which the dot is.
bool ClaimNotifier::IsHaveNoti() {
    const auto button = Host.Object().GetAbove<engine::Button>();
    return button && button->IsInteractable() && button->IsEnabled();
}

void ScrollNotifier::Init(std::vector<engine::Ref<NotificationDot>> notificationDots, engine::Vec2 dir) {
    dots = std::move(notificationDots);
    Direction = dir;
}

// Looks at the first visible red dot, and then at the first blue one. The result is the first of them that
// lies beyond the edge of the list, or nothing.
engine::Ref<NotificationDot> ScrollNotifier::DotBeyond() const {
    constexpr float kBeyond = 25;  // pixels from this notifier's dot, which is at the edge
    const bool hasDirection = IsOneOf(Direction, {engine::Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}});
    if (!hasDirection) return nullptr;
    for (const NotificationColor colour : {NotificationColor::Red, NotificationColor::Blue}) {
        const auto first = std::ranges::find_if(dots, [&](const auto& dot) {
            return dot && dot->IsShowing() && dot->notificationColor == colour;
        });
        if (first == dots.end()) continue;
        const engine::Vec3 toDot = (*first)->Position() - Host.Position();
        const float distance = toDot.x * Direction.x + toDot.y * Direction.y;
        if (distance > kBeyond) return *first;
    }
    return nullptr;
}

bool ScrollNotifier::IsHaveNoti() {
    const auto dot = DotBeyond();
    if (dot) Host.ShowColour(dot->notificationColor);
    return static_cast<bool>(dot);
}

void ScrollNotifier::OnClick() {
    constexpr float kGlideSeconds = 0.3f;
    if (const auto dot = DotBeyond())
        dot->Object().GetAbove<engine::ScrollView>()->ScrollTo(*dot->Get<engine::Box>(), kGlideSeconds);
}

}  // namespace Orvale
