#include "liveops/short_time/map/event_short_time_milestone_mini.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_event_short_time_rewards.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(EventShortTimeMilestoneRankMini, On)
DESCRIBE(EventShortTimeMilestoneMini, ListEventShortTimeMilestoneRankMini, CurRank, goEnergyBoosteds,
         goTokenBoosteds, OnPanelClick)
DESCRIBE(EventShortTimeMilestoneSummary, text1, text2)

bool EventShortTimeMilestoneRankMini::Init(int index, const ConfigEventShortTimeMilestoneRecord& record) {
    constexpr float kSecondsBetween = 0.1f;
    // In spite of its name, `MissionFinished` can also be a number of bosses or tokens.
    const bool isReached = EventShortTimeController::GetMilestoneCount() >= record.MissionFinished;
    On->SetActive(false);
    wait.Dispose();
    if (isReached)
        wait = engine::Timer::After(
            kSecondsBetween * static_cast<float>(index), [this] { On->SetActive(true); }, this);
    return isReached;
}

void EventShortTimeMilestoneMini::Init() {
    const auto& milestones = ConfigManager::instance()->ConfigEventShortTimeMilestone.Get()->records;
    int reached = 0;
    ListEventShortTimeMilestoneRankMini.Show(
        milestones, [&](EventShortTimeMilestoneRankMini& cell, const auto& record, int index) {
            const bool isReached = cell.Init(index, *record);
            if (isReached) ++reached;
        });
    CurRank->SetText("{0} / {1}", reached, milestones.size());
}

void EventShortTimeMilestoneMini::OnFrame() {
    goEnergyBoosteds->SetActive(EventShortTimeEnergyController::instance()->IsBoosted());
    goTokenBoosteds->SetActive(GameHub::instance()->userData->EST_activeTokenBoost);
}

// The exit popup borrows the panel. If the player taps the panel there, the popup closes, and opens again
// when he comes back from the list.
void EventShortTimeMilestoneMini::OnPanelClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    if (const auto exit = Popup_EST_ExitView::Live()) {
        exit->Hide();
        NeedBackToExitPopup = true;
    }
    GUIManager::instance()->ShowView<Screen_EventRankView>();
}

void EventShortTimeMilestoneSummary::Refresh() {
    constexpr int kTokensOnHandText = 28335;
    const auto& event = *EventShortTimeController::Instance;
    const auto& user = *GameHub::instance()->userData;
    const bool countsTokens = event.CurEvent.EventForm == 3;
    if (countsTokens)  // "Tokens found (120 left)". The other label shows how many he has found
        text1->SetTextId(kTokensOnHandText, DUtil::GetStringFormatNum(user.EST_currentToken));
    else
        text1->SetTextId(event.GetMissionCompleteText());
    text2->SetText(DUtil::GetStringFormatNum(EventShortTimeController::GetMilestoneCount()));
}

}  // namespace Orvale
