#include "liveops/short_time/map/event_short_time_in_map_controller.h"

#include <algorithm>
#include <string_view>

#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/game_hub.h"
#include "game/helpers/numbers.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/map/event_short_time_milestone_mini.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/notification_dot.h"
#include "ui/screens/map/control_map_view.h"
#include "ui/screens/map/control_point_map_2d_ctrl.h"
#include "ui/screens/map/flows/icon_flow.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(EventShortTimeTag, image)
DESCRIBE(EventShortTimeInMapController, EventShortTimeMilestoneController, MilestoneMiniPanel, BGEvent,
         listOtherFuncEventShortTime, currentTokenText, currentCoinText, BackBtn, AllWon, OnBackBtnClick)

namespace {

// The icons and other parts of the event's map. The number is the first form of the event that has them
// (docs/events.md). "Payment" is the shop, "Shop" the place for guns, "TimingGift" the spinner, and "Buff"
// the place for supplies.
constexpr std::pair<std::string_view, int> kThingsOfEvent[] = {
    {"Payment", 1}, {"TimingGift", 1}, {"CardSystem", 1}, {"Battle", 1},    {"Shop", 1},    {"EventRank", 1},
    {"Buff", 1},    {"Quest", 2},      {"AFKReward", 2},  {"EST_Token", 3}, {"EST_Coin", 3}};

bool IsThingOfEvent(std::string_view thing) {
    const auto* const found =
        std::ranges::find(kThingsOfEvent, thing, &std::pair<std::string_view, int>::first);
    return found != std::end(kThingsOfEvent) && EventShortTimeController::FormInSpace() >= found->second;
}

}  // namespace

void EventShortTimeInMapController::OnCreate() {
    Instance = this;
    ShowThings(false);
}

void EventShortTimeInMapController::ShowThings(bool shown) {
    for (const auto& thing : listOtherFuncEventShortTime)
        thing->SetActive(shown && IsThingOfEvent(thing->Name()));
}

bool EventShortTimeInMapController::IsSpecial() const {
    return IsOneOf(myState, {MyState::FadingSpecialSpace, MyState::InSpecialSpace});
}

void EventShortTimeInMapController::SetMyState(MyState state) {
    const bool isAlreadyThere = (state == MyState::FadingSpecialSpace && IsSpecial()) ||
                                (state == MyState::FadingNormalSpace && !IsSpecial());
    if (state == myState || isAlreadyThere) return;
    myState = state;
    counter = 0;
    if (state == MyState::FadingSpecialSpace) EnterSpecialSpace();
    if (state == MyState::FadingNormalSpace) LeaveSpecialSpace();
}

// Screens of the normal game close, because their rewards would now go to the event's space. An IconFlow
// decides when its icon is visible in the normal game, so it stops until the player comes back.
void EventShortTimeInMapController::EnterSpecialSpace() {
    EventShortTimeController::Instance->BackToWorldMap();
    ListCacheActive.clear();
    for (const Icon& icon : ControlMapView::instance()->mapPoints) {
        ListCacheActive.emplace_back(icon, icon->Object().IsActiveSelf());
        if (const auto flow = icon->Get<IconFlow>())
            flow->OnEventShortTimeChangeState(EventShortTimeController::MyState::InSpecialSpaceEvent);
        icon->Object().SetActive(IsThingOfEvent(icon->funcName));
    }
    ShowThings(true);
    BackBtn->SetActive(true);
    BGEvent->SetActive(true);
    EventShortTimeMilestoneController->SetActive(true);
    EventShortTimeMilestoneController->Init();
    SetAlpha(0);
}

void EventShortTimeInMapController::LeaveSpecialSpace() {
    EventShortTimeController::Instance->BackToWorldMap();
    for (const auto& [icon, wasShown] : std::exchange(ListCacheActive, {})) {
        if (!icon) continue;
        icon->Object().SetActive(wasShown);
        if (const auto flow = icon->Get<IconFlow>())
            flow->OnEventShortTimeChangeState(EventShortTimeController::MyState::InNormalSpaceEvent);
    }
    ShowThings(false);
    BackBtn->SetActive(false);
    AllWon->SetActive(false);
}

void EventShortTimeInMapController::SetAlpha(float alpha) {
    BGEvent->SetAlpha(alpha);
    EventShortTimeMilestoneController->SetAlpha(alpha);
    LightIcons(alpha);
}

// Only icons with a red dot get a light. If all icons had one, it would draw attention to none.
void EventShortTimeInMapController::LightIcons(float alpha) {
    for (const Icon& icon : ControlMapView::instance()->mapPoints)
        if (const auto tag = icon ? icon->Get<EventShortTimeTag>() : nullptr) {
            tag->SetImageEnable(alpha > 0 && icon->notifier->IsShowing());
            tag->SetAlphaColor(alpha);
        }
}

void EventShortTimeInMapController::OnFrame() {
    constexpr float kFadeSeconds = 0.5f;
    if (IsSpecial()) KeepEventLook();
    if (!IsOneOf(myState, {MyState::FadingSpecialSpace, MyState::FadingNormalSpace})) return;
    counter += engine::Time::Delta();
    const float share = std::min(counter / kFadeSeconds, 1.0f);
    SetAlpha(IsSpecial() ? share : 1 - share);
    if (share < 1) return;
    BGEvent->SetActive(IsSpecial());
    EventShortTimeMilestoneController->SetActive(IsSpecial());
    SetMyState(IsSpecial() ? MyState::InSpecialSpace : MyState::InNormalSpace);
}

// Runs in each frame, because the map creates its icons anew after each battle.
void EventShortTimeInMapController::KeepEventLook() {
    const auto& user = *GameHub::instance()->userData;
    currentTokenText->SetText(DUtil::GetStringFormatNum(user.EST_currentToken));
    currentCoinText->SetText(DUtil::GetStringFormatNum(user.EST_coin));
    AllWon->SetActive(EventShortTimeBattleController::IsAllWon());
    if (myState == MyState::InSpecialSpace) LightIcons(1);
    const int form = EventShortTimeController::FormInSpace();
    if (form < 2) return;  // form 1 keeps the normal spinner
    constexpr int kWheelText = 102377, kMachineText = 28337;
    const auto spin =
        EventShortTimeController::GetSpriteRGBA(form == 2 ? "Map_btn_spin_2" : "Map_btn_spin_3");
    for (const Icon& icon : ControlMapView::instance()->mapPoints)
        if (icon && spin && icon->funcName == "TimingGift")
            icon->ShowAs(spin, form == 2 ? kWheelText : kMachineText);
}

// ---- Leaving the event

void EventShortTimeInMapController::ShowPopupExit(std::function<void()> leave) {
    GUIManager::instance()->ShowView<Popup_EST_ExitView>(
        {std::move(leave), engine::Ref(&EventShortTimeMilestoneController->Object()), MilestoneMiniPanel});
}

void EventShortTimeInMapController::OnBackBtnClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    // In the event's space, a tap on the event's icon asks the player whether he wants to leave.
    if (EventShortTimeController::IsInSpecialSpace()) EventShortTimeController::Instance->OnEventIconClick();
}

}  // namespace Orvale
