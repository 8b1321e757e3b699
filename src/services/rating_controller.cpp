#include "services/rating_controller.h"

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/game_hub.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "shop/offer_popups.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(RatingController, myState, TimeplaySec, NumberWinMission, NumberLaterWinMission, CounterWinMission,
         ShowRatingPopup)

namespace {

constexpr const char* kKey = "Rating";
constexpr float kWaitOnMap = 2;  // seconds

// Runs when the queue of popups reaches the question. If a tutorial is running by then, the question is
// dropped, and comes in a later run.
void Ask() {
    if (QuickTutorial::IsPlaying()) return PopupController::Instance()->Pop(/*delay=*/0);
    GUIManager::instance()->ShowView<Popup_RatingView>();  // opens a PopupRating
}

}  // namespace

int RatingController::TimesClosed() { return engine::SettingsStore::GetInt(kKey); }
void RatingController::SetTimesClosed(int times) {
    engine::SettingsStore::SetInt(kKey, times);
    engine::SettingsStore::Flush();
}

void RatingController::OnCreate() {
    *Instance = this;
    rating = TimesClosed();
    if (rating < kMostTimes) myState = MyState::Checking;
}

void RatingController::CountWin() {
    if (*Instance) ++(*Instance)->CounterWinMission;
}

// Sets the conditions of the first question to what the player has reached already.
void RatingController::ShowRatingPopup() {
    rating = 0;  // makes IsDue use these conditions
    TimeplaySec = static_cast<int>(counterTime);
    NumberWinMission = CounterWinMission;
}

bool RatingController::IsDue() const {
    if (rating > 0) return CounterWinMission >= NumberLaterWinMission;
    return counterTime >= static_cast<float>(TimeplaySec) && CounterWinMission >= NumberWinMission;
}

// GuiManager shows the older screens, and GUIManager the newer ones.
bool RatingController::IsMapIdle() {
    return GameHub::instance()->gameCurState == GameState::GAME_STATE_MAP &&
           !EventShortTimeController::IsInSpecialSpace() && !QZ2TutorialController::IsRunning() &&
           !QuickTutorial::IsPlaying() && GuiManager::instance()->CheckOnWorldMap();
}

void RatingController::OnFrame() {
    switch (myState) {
        case MyState::Checking:
            counterTime += engine::Time::Delta();
            if (IsDue()) myState = MyState::Show;
            break;
        case MyState::Waiting:
            if (GuiManager::instance()->CheckOnWorldMap()) counterTime -= engine::Time::Delta();
            // The wait begins anew only while the main tutorial and the introduction of a feature run at the
            // same time. If only one of them runs, IsMapIdle notices this after the wait.
            if (QZ2TutorialController::IsRunning() && QuickTutorial::IsPlaying()) counterTime = kWaitOnMap;
            if (counterTime <= 0) myState = MyState::Show;
            break;
        case MyState::Show:
            if (!IsMapIdle()) break;
            // After an offer, the question waits for the next visit to the map, so that one popup doesn't
            // follow the other.
            if (OfferPopups::HasGreeted()) {
                checkRunningTutorial = false;
                break;
            }
            // The first time, the question goes on to Waiting, and comes back here two seconds later.
            if (!std::exchange(checkRunningTutorial, true)) {
                counterTime = kWaitOnMap;
                myState = MyState::Waiting;
                break;
            }
            PopupController::Instance()->Push([](const ViewParams&) { Ask(); },
                                              PopupController::POPUP_NAME::GAMERATING,
                                              PopupController::POPUP_TYPE::CONTROLLER,
                                              PopupController::DISPLAY_TYPE::WORLDMAP, /*parameters=*/{},
                                              /*delay=*/0, /*checkDuplicate=*/true);
            myState = MyState::None;
            break;
        default:
            break;
    }
}

}  // namespace Orvale
