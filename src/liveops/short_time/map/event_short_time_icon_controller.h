#pragma once

#include "liveops/event_icon.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

// The icon of the short-time event on the world map. It shows how long the event still runs, and says what a
// tap on it does: enter the event, leave it, download it or collect rewards.
class EventShortTimeIconController : public EventIcon {
    DESCRIBED(EventIcon)
public:
    void SetData(EventShortTimeController::MyState state);  // shows what a tap does in this state

private:
    // How the icon glows. HalfRed is for an event that the player can't enter yet, Red for one that he can
    // enter, and While (white) is shown while he is in the event. `Black` and `Gray` replace `Red` and
    // `While` while the player presses the icon.
    DESCRIBED_NESTED_ENUM(EffectType, int, HalfRed = 0, Red = 1, While = 2, Black = 3, Gray = 4)

    void OnFrame() override;
    static std::string Caption(EventShortTimeController::MyState state, bool isUnlocked);

    engine::Ref<engine::Image> effects;  // the glow
    engine::Ref<engine::Label> text;
    engine::Ref<engine::SceneObject> IconGift;  // shows while rewards can be collected
    EffectType currentEffect = EffectType::HalfRed;
};

}  // namespace Orvale
