#include "liveops/short_time/event_short_time_controller.h"

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/enum_info.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/event_icon.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_ui_introduce_controller.h"
#include "liveops/short_time/map/event_short_time_icon_controller.h"
#include "liveops/short_time/map/event_short_time_in_map_controller.h"
#include "liveops/short_time/map/event_short_time_milestone_mini.h"
#include "liveops/short_time/popup_whats_new.h"
#include "meta/boosters/supply_box.h"
#include "meta/cards/card_system_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "shop/promotions/promotion_system.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(EventShortTimeController, CurMyState, UIIntroduce, EventFirstShow, OnCloseEventFirstShow)

namespace {

constexpr int kEventOverText = 10697, kEventLockedText = 101917;

engine::PerRun<engine::Event<>> spaceChanged;

// Whether no other screen and no popup is open over the map.
bool IsMapScreenNewest() {
    return GUIManager::instance()->IsLastestView(Screen_WorldMapView::DescribedType()) &&
           !GUIManager::HasPopup();
}

}  // namespace

engine::Event<>& EventShortTimeController::OnStateChanged() { return *spaceChanged; }

void EventShortTimeController::OnCreate() {
    Instance = this;
    if (EventFirstShow) EventFirstShow->SetActive(false);
    if (EventIcon) EventIcon->Show(false);
}

// ---- Where the player is

bool EventShortTimeController::IsInSpecialSpace() {
    return !ForceNormalSpace && Instance && Instance->CurMyState == MyState::InSpecialSpaceEvent;
}

int EventShortTimeController::FormInSpace() { return IsInSpecialSpace() ? Instance->CurEvent.EventForm : 0; }

bool EventShortTimeController::IsUnlocked() const {
    // battleCompleted has the missions of the normal game, even while the player is in the event's space.
    return GameHub::instance()->userData->battleCompleted.Max() >= EST_MissionUnlockEvent;
}

bool EventShortTimeController::IsHaveBackkey() {
    return Instance && IsOneOf(Instance->CurMyState, {MyState::ShowIntroduce, MyState::InSpecialSpaceEvent});
}

// The back key closes the uppermost of these: the introduction, the greeting of the first visit, the popup
// that asks whether the player wants to leave the event, or a screen. On the map it opens that popup.
void EventShortTimeController::OnBackUGUI(ViewLayerType layer) {
    using Milestones = EventShortTimeMilestoneMini;
    const auto& overlay = EventShortTimeInMapController::Instance;
    if (Instance->CurMyState == MyState::ShowIntroduce) return Instance->UIIntroduce->OnBackUGUI();
    if (Instance->EventFirstShow->IsActive()) return Instance->OnCloseEventFirstShow();
    if (const auto exit = Popup_EST_ExitView::Live(); exit && IsMapShown()) return exit->Hide();
    if (IsMapScreenNewest()) return overlay->OnBackBtnClick();
    const bool leavesRewards = GUIManager::instance()->IsLastestView(Screen_EventRankView::DescribedType());
    GUIManager::instance()->BackHandle(layer);
    // If the player has come to the list of rewards from the popup, he gets back to the popup.
    if (!leavesRewards || !*Milestones::NeedBackToExitPopup) return;
    *Milestones::NeedBackToExitPopup = false;
    overlay->OnBackBtnClick();
}

void EventShortTimeController::BackToWorldMap() { StartRoutine(CloseScreens()); }

// Closes one screen in each frame, until only the map is left. If an offer opens on the way, it has been
// waiting for the map. It stays open, and the loop ends.
Routine<> EventShortTimeController::CloseScreens() {
    const auto offer = [] { return PopupController::Instance()->CurPopup; };
    const auto before = offer();
    for (; !IsMapScreenNewest() && (!offer() || offer() == before); co_await engine::NextFrame()) {
        if (const auto exit = Popup_EST_ExitView::Live())
            exit->Hide();
        else
            GUIManager::instance()->BackInner(GUIManager::HasPopup() ? ViewLayerType::Topmost
                                                                     : ViewLayerType::Main);
    }
    if (SupplyBox::IsOpen()) SupplyBox::Instance->Hide();  // a panel on the map itself
}

// ---- States

// EnterSpace and LeaveSpace set CurMyState themselves, at the moment when the values of the other space must
// be used.
void EventShortTimeController::SetMyState(MyState state) {
    using enum MyState;
    if (state == CurMyState) return;
    const MyState before = CurMyState;
    if (before == InSpecialSpaceEvent) LeaveSpace();
    if (state == InSpecialSpaceEvent) EnterSpace();
    CurMyState = state;
    if (state == CheckingEvent) CurEvent = {};
    if (state == ShowIntroduce) UIIntroduce->Open();
    if (state == InSpecialSpaceEvent || before == InSpecialSpaceEvent) {
        RefreshScreens();
        OnStateChanged()();
    }
    RefreshIcon();
    if (state == CollectReward) BeginCollecting();
    if (state == EndEvent) End();
}

void EventShortTimeController::RefreshIcon() {
    if (const auto icon = EventIcon.As<EventShortTimeIconController>()) icon->SetData(CurMyState);
}

std::string EventShortTimeController::StateText() const {
    return engine::Format("{0} {1}", engine::ToText(CurMyState), Remainingtime());
}

std::optional<std::int64_t> EventShortTimeController::NextMoment() const {
    if (CurEvent.EventName.empty()) return std::nullopt;
    const bool hasNotBegun = CurMyState == MyState::WatingToNextEvent;
    const auto& moment = hasNotBegun ? CurEvent.EventStartTimeStamp : CurEvent.EventEndTimeStamp;
    return static_cast<std::int64_t>(moment.ToUnixSeconds());
}

std::int64_t EventShortTimeController::Remainingtime() const {
    const auto moment = NextMoment();
    return moment ? *moment - RealTimeController::Seconds() : 0;
}

// Changes the state when the event ends, or when the next one begins. `newEvent` also means that the event
// has ended.
void EventShortTimeController::OnSecond() {
    using enum MyState;
    const bool hasMomentCome = !CurEvent.EventName.empty() && Remainingtime() < 1;
    if (CurMyState == InNormalSpaceEvent && (hasMomentCome || newEvent)) SetMyState(CollectReward);
    if (CurMyState == ShowIntroduce && hasMomentCome) LeaveIntroduction(CollectReward);
    if (CurMyState == WatingToNextEvent && hasMomentCome) {
        check.Stop();
        check = StartRoutine(CheckEvent());
    }
    if (CurMyState != InSpecialSpaceEvent || !hasMomentCome) return;
    // The player may finish a battle first, and open the rest of a card box.
    const bool isBusy = GameHub::instance()->gameCurState != GameState::GAME_STATE_MAP ||
                        GUIManager::instance()->IsLastestView(Popup_BoxGachaView::DescribedType());
    if (isBusy) return;
    DMessageBox::Tell(kEventOverText);
    SetMyState(InNormalSpaceEvent);  // the next call of OnSecond changes this state to CollectReward
}

// ---- The player's taps

void EventShortTimeController::OnEventIconClick() {
    constexpr int kNoMission = -1;
    AppsflyerEventTracking::TrackEventLobbyInteract("Event", kNoMission);
    switch (CurMyState) {
        case MyState::WaitingDownloadBundle:
            if (!IsUnlocked()) return ShowLocked();
            if (!check.IsRunning()) check = StartRoutine(DownloadAndGoOn());
            return;
        case MyState::InNormalSpaceEvent:
            if (!IsUnlocked()) return ShowLocked();
            CardSystemController::Instance()->Unlocked = true;  // the event has cards, too
            return SetMyState(MyState::ShowIntroduce);
        case MyState::InSpecialSpaceEvent:
            return EventShortTimeInMapController::Instance->ShowPopupExit(
                [this] { SetMyState(MyState::InNormalSpaceEvent); });
        case MyState::CollectReward:
            return GUIManager::instance()->ShowView<Screen_EventRankView>();
        case MyState::WaitingEventLocal:
            return ShowLocked();
        default:
            return;
    }
}

void EventShortTimeController::ShowLocked() const {
    DMessageBox::Tell(DUtil::ParseString(kEventLockedText,
                                         engine::Format("<color=Gold>{0}+</color>", EST_MissionUnlockEvent)));
}

void EventShortTimeController::LeaveIntroduction(MyState state) {
    SetMyState(state);
    UIIntroduce->Close();
}

// After the greeting of the first visit, a popup lists what is new in the event's space.
void EventShortTimeController::OnCloseEventFirstShow() {
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    PromotionSystem::instance()->CheckShowPromotionPacks();
    EventFirstShow->SetActive(false);
    PopupWhatsNew::Zoom = true;  // the popup grows when it opens, and shrinks when it closes
    GUIManager::instance()->ShowView<Popup_WhatsNewView>();
}

}  // namespace Orvale
