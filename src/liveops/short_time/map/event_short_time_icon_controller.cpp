#include "liveops/short_time/map/event_short_time_icon_controller.h"

#include <array>

#include "core/is_one_of.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/helpers/game_text.h"
#include "liveops/event_timer.h"
#include "terms/shared_text.h"

namespace Orvale {

DESCRIBE(EventShortTimeIconController, effects, text, IconGift)

namespace {

constexpr int kEventName = 28306, kDownloadCaption = 28307, kLeaveCaption = 101825, kRewardsCaption = 101826;

}  // namespace

std::string EventShortTimeIconController::Caption(EventShortTimeController::MyState state, bool isReady) {
    using enum EventShortTimeController::MyState;
    if (state == InSpecialSpaceEvent) return DUtil::ParseString(kLeaveCaption, " ");
    if (!isReady)
        return DUtil::ParseString(SharedText::kMissionNumber,
                                  EventShortTimeController::EST_MissionUnlockEvent);
    return DUtil::GetString(state == WaitingDownloadBundle ? kDownloadCaption
                            : state == CollectReward       ? kRewardsCaption
                                                           : kEventName);
}

// Between two events it stays as it is: hidden.
void EventShortTimeIconController::SetData(EventShortTimeController::MyState state) {
    using enum EventShortTimeController::MyState;
    if (IsOneOf(state, {ShowIntroduce, EndEvent, WatingToNextEvent})) return;
    const bool isReady = EventShortTimeController::Instance->IsUnlocked();
    const bool isShown = !IsOneOf(state, {None, DownloadFirstBundle, CheckingEvent});
    Show(isShown, state == WaitingDownloadBundle && isReady);
    if (!isShown) return;
    currentEffect = state == InSpecialSpaceEvent            ? EffectType::While
                    : isReady && state != WaitingEventLocal ? EffectType::Red
                                                            : EffectType::HalfRed;
    text->SetText(engine::ToUpper(Caption(state, isReady)));
    IconGift->SetActive(state == CollectReward);
    const bool hasTime = currentEffect != EffectType::HalfRed && state != CollectReward;
    timer->CountTo(hasTime ? EventShortTimeController::Instance->NextMoment() : std::nullopt);
}

void EventShortTimeIconController::OnFrame() {
    using engine::Palette::Coral, engine::Palette::Text;
    const std::array kGlows{Coral.WithAlpha(0.35f), Coral, Text, Coral.WithAlpha(0.6f), Text.WithAlpha(0.6f)};
    const bool isPressed = Get<engine::Button>()->IsPressed() && currentEffect != EffectType::HalfRed;
    effects->SetColour(kGlows[engine::Index(currentEffect) + (isPressed ? 2 : 0)]);
}

}  // namespace Orvale
