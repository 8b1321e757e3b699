#include "services/popup_rating.h"

#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "services/rating_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE(PopupRating, GORate, GOFeedback, GOThanks, Hand, Stars, HintOfStar, Hint, BtnRate, OnStarClick,
         OnBtnRateClick, OnBtnFeedbackOKClick, OnBtnLaterClick)

namespace {
constexpr int kAskText = 101894, kRated = 3;
}

void PopupRating::OnCreate() {
    View::OnCreate();
    Hint->SetTextId(kAskText);
    BtnRate->SetInteractable(false);
    ShowPanel(*GORate);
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
    const bool isFull = Val == std::ssize(Stars);
    if (isFull) DSystem::instance()->OpenStoreToRate();
    ShowPanel(isFull ? *GOThanks : *GOFeedback);
    AppsflyerEventTracking::TrackEventRatingGame(DSystem::instance()->lastBattleFinish, Val,
                                                 RatingController::TimesClosed() + 1);
    RatingController::SetTimesClosed(kRated);
}

void PopupRating::OnBtnLaterClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void PopupRating::Hide() {
    if (!std::exchange(hasClosed, true)) {
        RatingController::SetTimesClosed(RatingController::TimesClosed() + 1);
        PopupController::Instance()->Pop(0);
    }
    View::Hide();
}

}  // namespace Orvale
