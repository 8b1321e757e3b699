#pragma once

#include "engine/ui/widgets.h"
#include "game/save/stored_value.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// On the map: for how long rewards have piled up. It is hidden: so far only scripts call Show.
class AFKIcon : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr StoredInt AFKLastDayNoti{{"EST_afkLastDayNoti", Space::Normal}};
    static inline engine::Ref<AFKIcon> Instance;

    void Show() { Object().SetActive(true); }
    void WriteLastDayNoti();  // the dot stays dark for the rest of the day

    bool IsHaveNoti = false;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnClick();

    engine::Ref<engine::Label> _textTotalTime;
    engine::Ref<NotificationDot> _noti;
    int LastDayNoti = 0;
};

class AFKRewardNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override { return AFKIcon::Instance && AFKIcon::Instance->IsHaveNoti; }
};

}  // namespace Orvale
