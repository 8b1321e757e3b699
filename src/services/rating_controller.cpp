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

void Ask() {
    // One that meets a lesson waits for the next run.
    if (QuickTutorial::IsPlaying()) return PopupController::Instance()->Pop(0);
    GUIManager::instance()->ShowView<Popup_RatingView>();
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

void RatingController::ShowRatingPopup() {
    rating = 0;
    TimeplaySec = static_cast<int>(counterTime);
    NumberWinMission = CounterWinMission;
}

bool RatingController::IsDue() const {
    if (rating > 0) return CounterWinMission >= NumberLaterWinMission;
    return counterTime >= static_cast<float>(TimeplaySec) && CounterWinMission >= NumberWinMission;
}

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
            if (QZ2TutorialController::IsRunning() && QuickTutorial::IsPlaying()) counterTime = kWaitOnMap;
            if (counterTime <= 0) myState = MyState::Show;
            break;
        case MyState::Show:
            if (!IsMapIdle()) break;
            if (OfferPopups::HasGreeted()) {  // he is asked at a visit that has no other popup
                checkRunningTutorial = false;
                break;
            }
            if (!std::exchange(checkRunningTutorial, true)) {
                counterTime = kWaitOnMap;
                myState = MyState::Waiting;
                break;
            }
            PopupController::Instance()->Push([](const ViewParams&) { Ask(); },
                                              PopupController::POPUP_NAME::GAMERATING,
                                              PopupController::POPUP_TYPE::CONTROLLER,
                                              PopupController::DISPLAY_TYPE::WORLDMAP, {}, 0, true);
            myState = MyState::None;
            break;
        default:
            break;
    }
}

}  // namespace Orvale
