// The rating layout of the popup: five stars, and a hand that invites the player to tap one. Until he does,
// the stars light up one after the other (OnShowHighLightStar), all go out again (OnHideHighLightStar), and
// the animation starts anew. After a tap, the animation stays off until the game is started again
// (DSystem::isUserChooseRating).
//
// The animation only changes how a star looks (TongleButton::OnUpdateHighligh). What the player has chosen is
// set with TongleButton::ForceSingleMode.

#include <algorithm>

#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/parts/tongle_button.h"

namespace Orvale {

void MessageBoxPopup::BindStars() {
    for (int star = 0; star < std::ssize(starList); ++star)
        starList[star]->Get<engine::Button>()->SetClick([this, star] {
            starList[star]->ButtonOnClick();  // sets isUserChooseRating, which ends the animation
            RateStarBoxHandle(star);
        });
}

void MessageBoxPopup::SetupCustomRateApp(Words caption) {
    constexpr int kThanksText = 5340, kNoStar = -1;
    ShowOnly(GroupCustomRateApp);
    txtChildCaption->SetText(caption);
    customRateThankyou->SetTextId(kThanksText);
    RateStarBoxHandle(kNoStar);
    ScheduleStars(timeTransition, &MessageBoxPopup::OnShowHighLightStar);
}

// ---- The player's choice

// Chooses the star with this number (from 0 on) and all stars before it; -1 chooses none. The popup thanks
// the player only for the best rating.
void MessageBoxPopup::RateStarBoxHandle(int starID) {
    constexpr int kBestStar = 4;
    OnResetHighLightStar(/*startsAgain=*/false);
    for (int star = 0; star < std::ssize(starList); ++star)
        starList[star]->ForceSingleMode(/*gray=*/star > starID);
    customRateThankyou->SetActive(starID == kBestStar);
    OnUpdateBtnRatingYes();
}

// The number of stars that the player has chosen. Stars that only the animation has lit don't count.
int MessageBoxPopup::CountHilightStar() const {
    return static_cast<int>(
        std::ranges::count_if(starList, [](const auto& star) { return star->IsHilightMode(); }));
}

// The player can press "Yes" only after he has chosen a star.
void MessageBoxPopup::OnUpdateBtnRatingYes() {
    if (!btnRatingYes) return CDebug::LogError("OnUpdateBtnRatingYes btnRatingYes is null");
    btnRatingYes->SetInteractable(CountHilightStar() > 0);
}

// Ends the animation for this run, even if the player has chosen no star. At present nothing calls this.
void MessageBoxPopup::OnCloseRatingPopup() {
    DSystem::instance()->isUserChooseRating = true;
    StopStars();
}

// ---- The animation before the choice

void MessageBoxPopup::OnShowHighLightStar() {
    StopStars();
    for (std::size_t i = 0; i < starList.size(); ++i) {
        const float delay = timeTransition * static_cast<float>(i);
        const bool isLast = i + 1 == starList.size();
        starRoutines.push_back(StartRoutine(AutoShowHighLightStar(starList[i], delay, isLast)));
    }
}

// Lights one star after `delay` seconds. `isReset` is set for the last star: after it, all stars go out.
engine::Routine<> MessageBoxPopup::AutoShowHighLightStar(engine::Ref<TongleButton> star, float delay,
                                                         bool isReset) {
    co_await engine::Seconds(delay);
    if (DSystem::instance()->isUserChooseRating) co_return;
    SethandGObjPosition(star->Position());
    OnShowhandGObj(true);
    star->OnUpdateHighligh(true);
    if (isReset) ScheduleStars(timeTransition, &MessageBoxPopup::OnHideHighLightStar);
}

void MessageBoxPopup::OnHideHighLightStar() {
    if (!DSystem::instance()->isUserChooseRating) OnResetHighLightStar(/*startsAgain=*/true);
}

// Makes all stars grey and hides the hand. With `startsAgain`, the animation begins anew after a pause.
void MessageBoxPopup::OnResetHighLightStar(bool startsAgain) {
    StopStars();
    OnShowhandGObj(false);
    if (starList.empty()) return;
    SethandGObjPosition(starList.front()->Position());
    for (const auto& star : starList) star->OnUpdateHighligh(false);
    if (startsAgain) ScheduleStars(timeResetTransition, &MessageBoxPopup::OnShowHighLightStar);
}

// Calls a step of the animation after this time. A step that was planned before is dropped.
void MessageBoxPopup::ScheduleStars(float seconds, void (MessageBoxPopup::*step)()) {
    nextStarStep.Kill();
    nextStarStep = engine::Tween::Wait(*this, seconds).OnEnd([this, step] { (this->*step)(); });
}

void MessageBoxPopup::StopStars() {
    nextStarStep.Kill();
    for (engine::RoutineHandle& routine : starRoutines) routine.Stop();
    starRoutines.clear();
}

}  // namespace Orvale
