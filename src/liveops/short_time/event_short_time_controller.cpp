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
#include "ui/framework/view_manager.h"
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

bool IsMapScreenNewest() {
    return GUIManager::instance()->IsLastestView(Screen_WorldMapView::DescribedType()) &&
           !PimLibs::UI::ViewManager::GetInstance()->GetCurrentView(ViewLayerType::Topmost);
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
    return GameHub::instance()->userData->battleCompleted.Max() >= EST_MissionUnlockEvent;
}

bool EventShortTimeController::IsHaveBackkey() {
    return Instance && IsOneOf(Instance->CurMyState, {MyState::ShowIntroduce, MyState::InSpecialSpaceEvent});
}

void EventShortTimeController::OnBackUGUI(ViewLayerType layer) {
    using Milestones = EventShortTimeMilestoneMini;
    const auto& overlay = EventShortTimeInMapController::Instance;
    if (Instance->CurMyState == MyState::ShowIntroduce) return Instance->UIIntroduce->OnBackUGUI();
    if (Instance->EventFirstShow->IsActive()) return Instance->OnCloseEventFirstShow();
    if (const auto exit = Popup_EST_ExitView::Live(); exit && IsMapShown()) return exit->Hide();
    if (IsMapScreenNewest()) return overlay->OnBackBtnClick();
    const bool leavesList = GUIManager::instance()->IsLastestView(Screen_EventRankView::DescribedType());
    GUIManager::instance()->BackHandle(layer);
    if (leavesList && std::exchange(*Milestones::NeedBackToExitPopup, false)) overlay->OnBackBtnClick();
}

void EventShortTimeController::BackToWorldMap() { StartRoutine(CloseScreens()); }

// An offer that opens meanwhile has waited for the map, and stays.
Routine<> EventShortTimeController::CloseScreens() {
    const auto& views = PimLibs::UI::ViewManager::GetInstance();
    const auto offer = [] { return PopupController::Instance()->CurPopup; };
    const auto before = offer();
    for (; !IsMapScreenNewest() && (!offer() || offer() == before); co_await engine::NextFrame()) {
        const bool hasPopup = static_cast<bool>(views->GetCurrentView(ViewLayerType::Topmost));
        if (const auto exit = Popup_EST_ExitView::Live())
            exit->Hide();
        else
            GUIManager::instance()->BackInner(hasPopup ? ViewLayerType::Topmost : ViewLayerType::Main);
    }
    if (SupplyBox::IsOpen()) SupplyBox::Instance->Hide();
}

// ---- States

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
    const bool isWaiting = CurMyState == MyState::WatingToNextEvent;
    const auto& moment = isWaiting ? CurEvent.EventStartTimeStamp : CurEvent.EventEndTimeStamp;
    return static_cast<std::int64_t>(moment.ToUnixSeconds());
}

std::int64_t EventShortTimeController::Remainingtime() const {
    const auto moment = NextMoment();
    return moment ? *moment - RealTimeController::Seconds() : 0;
}

void EventShortTimeController::OnSecond() {
    using enum MyState;
    const bool isOver = !CurEvent.EventName.empty() && Remainingtime() < 1;
    if (CurMyState == InNormalSpaceEvent && (isOver || newEvent)) SetMyState(CollectReward);
    if (CurMyState == ShowIntroduce && isOver) LeaveIntroduction(CollectReward);
    if (CurMyState == WatingToNextEvent && isOver) {
        check.Stop();
        check = StartRoutine(CheckEvent());
    }
    // A battle, and a box that is being opened, may end.
    if (CurMyState == InSpecialSpaceEvent && isOver &&
        GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP &&
        !GUIManager::instance()->IsLastestView(Popup_BoxGachaView::DescribedType())) {
        DMessageBox::Tell(kEventOverText);
        SetMyState(InNormalSpaceEvent);
    }
}

// ---- The player's taps

void EventShortTimeController::OnEventIconClick() {
    AppsflyerEventTracking::TrackEventLobbyInteract("Event", -1);
    switch (CurMyState) {
        case MyState::WaitingDownloadBundle:
            if (!IsUnlocked()) return ShowLocked();
            if (!check.IsRunning()) check = StartRoutine(DownloadAndGoOn());
            return;
        case MyState::InNormalSpaceEvent:
            if (!IsUnlocked()) return ShowLocked();
            CardSystemController::Instance()->Unlocked = true;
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

void EventShortTimeController::OnCloseEventFirstShow() {
    PromotionSystem::instance()->CheckUnlockPromotionPacks();
    PromotionSystem::instance()->CheckShowPromotionPacks();
    EventFirstShow->SetActive(false);
    PopupWhatsNew::Zoom = true;
    GUIManager::instance()->ShowView<Popup_WhatsNewView>();
}

}  // namespace Orvale
