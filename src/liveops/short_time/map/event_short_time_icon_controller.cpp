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

std::string EventShortTimeIconController::Caption(EventShortTimeController::MyState state, bool isUnlocked) {
    using enum EventShortTimeController::MyState;
    // The text "Leave" has no place for a value, so the " " doesn't show.
    if (state == InSpecialSpaceEvent) return DUtil::ParseString(kLeaveCaption, " ");
    if (!isUnlocked)  // "Mission 30", which the player has to win first
        return DUtil::ParseString(SharedText::kMissionNumber,
                                  EventShortTimeController::EST_MissionUnlockEvent);
    return DUtil::GetString(state == WaitingDownloadBundle ? kDownloadCaption
                            : state == CollectReward       ? kRewardsCaption
                                                           : kEventName);
}

// Three states don't change the icon. During ShowIntroduce, the introduction covers the icon. In the other
// two states, the icon is hidden already, or will be hidden in a moment.
void EventShortTimeIconController::SetData(EventShortTimeController::MyState state) {
    using enum EventShortTimeController::MyState;
    if (IsOneOf(state, {ShowIntroduce, EndEvent, WatingToNextEvent})) return;
    const bool isUnlocked = EventShortTimeController::Instance->IsUnlocked();
    const bool isShown = !IsOneOf(state, {None, DownloadFirstBundle, CheckingEvent});
    const bool needsDownload = state == WaitingDownloadBundle && isUnlocked;
    Show(isShown, needsDownload);
    if (!isShown) return;
    currentEffect = state == InSpecialSpaceEvent               ? EffectType::While
                    : isUnlocked && state != WaitingEventLocal ? EffectType::Red
                                                               : EffectType::HalfRed;
    text->SetText(engine::ToUpper(Caption(state, isUnlocked)));
    IconGift->SetActive(state == CollectReward);
    // The timer hides if it gets no moment.
    const bool hasTime = currentEffect != EffectType::HalfRed && state != CollectReward;
    timer->CountTo(hasTime ? EventShortTimeController::Instance->NextMoment() : std::nullopt);
}

void EventShortTimeIconController::OnFrame() {
    using engine::Palette::Coral, engine::Palette::Text;
    // In the order of EffectType. Coral is the red, and Text the white. The colour for a pressed icon stands
    // two places after the usual one.
    const std::array kGlows{Coral.WithAlpha(0.35f), Coral, Text, Coral.WithAlpha(0.6f), Text.WithAlpha(0.6f)};
    const bool isPressed = Get<engine::Button>()->IsPressed() && currentEffect != EffectType::HalfRed;
    effects->SetColour(kGlows[engine::Index(currentEffect) + (isPressed ? 2 : 0)]);
}

}  // namespace Orvale
