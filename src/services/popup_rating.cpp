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
constexpr int kAskText = 101894;
}

void PopupRating::OnCreate() {
    View::OnCreate();
    Hint->SetTextId(kAskText);
    BtnRate->SetInteractable(false);
    ShowPanel(*GORate);
}

// A lesson would point at what lies behind it.
void PopupRating::OnFrame() {
    if (IsActive() && *QZ2TutorialViewNew::nodeShowing) OnBtnCloseClick();
}

void PopupRating::ShowPanel(engine::SceneObject& panel) {
    for (const auto& each : {GORate, GOFeedback, GOThanks}) each->SetActive(&*each == &panel);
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
    const bool isFull = Val == std::ssize(Stars);
    if (isFull) DSystem::instance()->OpenStoreToRate();
    ShowPanel(isFull ? *GOThanks : *GOFeedback);
    AppsflyerEventTracking::TrackEventRatingGame(DSystem::instance()->lastBattleFinish, Val,
                                                 RatingController::TimesClosed() + 1);
    RatingController::SetTimesClosed(RatingController::kMostTimes);
}

void PopupRating::OnBtnFeedbackOKClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickOk);
    ShowPanel(*GOThanks);
}

void PopupRating::OnBtnCloseClick() {
    if (hasClosed) return;
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    if (GUIManager::instance()->IsCurrentView<Popup_RatingView>())
        return;  // the back key doesn't work just now, which a notice has told him: the popup stays
    hasClosed = true;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    RatingController::SetTimesClosed(RatingController::TimesClosed() + 1);
    PopupController::Instance()->Pop(0);
}

}  // namespace Orvale
