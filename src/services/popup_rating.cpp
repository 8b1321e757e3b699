#include "services/popup_rating.h"

#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/rating_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_view_new.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(PopupRating, GORate, GOFeedback, GOThanks, Hand, Stars, HintOfStar, Hint, BtnRate, OnStarClick,
         OnBtnRateClick, OnBtnFeedbackOKClick, OnBtnLaterClick, OnBtnCloseClick)

namespace {
constexpr int kAskText = 101894;  // "How many stars would you give this game?"
}

void PopupRating::OnCreate() {
    View::OnCreate();
    Hint->SetTextId(kAskText);
    BtnRate->SetInteractable(false);
    ShowPanel(*GORate);
}

// Closes the popup when a tutorial begins to point at a button, because the popup could hide this button.
void PopupRating::OnFrame() {
    if (IsActive() && *QZ2TutorialViewNew::nodeShowing) OnBtnCloseClick();
}

void PopupRating::ShowPanel(engine::SceneObject& panel) {
    for (const auto& candidate : {GORate, GOFeedback, GOThanks}) candidate->SetActive(&*candidate == &panel);
}

void PopupRating::OnStarClick(int val) {
    SoundManager::instance()->PlayAudio2D(EffectID::TechClick);
    Val = val;
    Hand->SetActive(false);
    BtnRate->SetInteractable(true);
    for (int i = 0; i < std::ssize(Stars); ++i) Stars[i]->SetActive(i < val);
    Hint->SetTextId(HintOfStar.at(val - 1));
}

void PopupRating::OnBtnRateClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    const bool hasAllStars = Val == std::ssize(Stars);
    if (hasAllStars) DSystem::instance()->OpenStoreToRate();
    ShowPanel(hasAllStars ? *GOThanks : *GOFeedback);
    const int timesShown = RatingController::TimesClosed() + 1;
    AppsflyerEventTracking::TrackEventRatingGame(DSystem::instance()->lastBattleFinish, Val, timesShown);
    RatingController::SetTimesClosed(RatingController::kMostTimes);  // so the game never asks again
}

void PopupRating::OnBtnFeedbackOKClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickOk);
    ShowPanel(*GOThanks);
}

void PopupRating::OnBtnCloseClick() {
    if (hasClosed) return;
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    // BackHandle refuses to close a popup while something plays that must not be interrupted, and tells the
    // player so.
    const bool isStillOpen = GUIManager::instance()->IsCurrentView<Popup_RatingView>();
    if (isStillOpen) return;
    hasClosed = true;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    // After a rating this leads to one more than kMostTimes, which has the same effect.
    RatingController::SetTimesClosed(RatingController::TimesClosed() + 1);
    PopupController::Instance()->Pop(/*delay=*/0);  // lets the next popup of the queue open
}

}  // namespace Orvale
