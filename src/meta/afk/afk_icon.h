#pragma once

#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// An icon on the world map. It shows for how long rewards have piled up while the player was away ("AFK":
// away from the keyboard). Players don't see it yet, because only the scripts of testers call Show.
class AFKIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The saved `LastDayNoti`. Keys with "EST_" usually belong to the Outbreak event, but this one belongs to
    // the normal game.
    static constexpr StoredInt AFKLastDayNoti{{"EST_afkLastDayNoti", Space::Normal}};
    static inline engine::Ref<AFKIcon> Instance;

    void Show() { Object().SetActive(true); }
    void WriteLastDayNoti();  // takes the dot off the icon for the rest of the day

    bool IsHaveNoti = false;  // whether the dot shows that rewards are waiting

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClick();

    engine::Ref<engine::Label> _textTotalTime;
    engine::Ref<NotificationDot> _noti;
    int LastDayNoti = 0;  // the day on which the player last claimed while the dot was there; 0 for never
};

// Lights the dots of the icon and of the popup.
class AFKRewardNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override { return AFKIcon::Instance && AFKIcon::Instance->IsHaveNoti; }
};

}  // namespace Orvale
