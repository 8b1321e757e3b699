#pragma once

#include "liveops/event_icon.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

// The short-time event on the world map: its time, and what a tap does now.
class EventShortTimeIconController : public EventIcon {
    DESCRIBED(EventIcon)
public:
    void SetData(EventShortTimeController::MyState state);

private:
    // `Black` and `Gray` are `Red` and `While` under a finger.
    DESCRIBED_NESTED_ENUM(EffectType, int, HalfRed = 0, Red = 1, While = 2, Black = 3, Gray = 4)

    void OnFrame() override;
    static std::string Caption(EventShortTimeController::MyState state, bool isReady);

    engine::Ref<engine::Image> effects;  // its glow
    engine::Ref<engine::Label> text;
    engine::Ref<engine::SceneObject> IconGift;
    EffectType currentEffect = EffectType::HalfRed;
};

}  // namespace Orvale
