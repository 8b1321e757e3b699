#include <algorithm>

#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "ui/dialogs/message_box_popup.h"
#include "ui/parts/tongle_button.h"

namespace Orvale {

void MessageBoxPopup::BindStars() {
    for (int star = 0; star < std::ssize(starList); ++star)
        starList[star]->Get<engine::Button>()->SetClick([this, star] {
            starList[star]->ButtonOnClick();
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

void MessageBoxPopup::RateStarBoxHandle(int starID) {
    constexpr int kBestStar = 4;
    OnResetHighLightStar(false);
    for (int star = 0; star < std::ssize(starList); ++star) starList[star]->ForceSingleMode(star > starID);
    customRateThankyou->SetActive(starID == kBestStar);
    OnUpdateBtnRatingYes();
}

int MessageBoxPopup::CountHilightStar() const {
    return static_cast<int>(
        std::ranges::count_if(starList, [](const auto& star) { return star->IsHilightMode(); }));
}

void MessageBoxPopup::OnUpdateBtnRatingYes() {
    if (!btnRatingYes) return CDebug::LogError("OnUpdateBtnRatingYes btnRatingYes is null");
    btnRatingYes->SetInteractable(CountHilightStar() > 0);
}

void MessageBoxPopup::OnCloseRatingPopup() {
    DSystem::instance()->isUserChooseRating = true;
    StopStars();
}

// ---- Until then

void MessageBoxPopup::OnShowHighLightStar() {
    StopStars();
    for (std::size_t i = 0; i < starList.size(); ++i)
        starRoutines.push_back(StartRoutine(AutoShowHighLightStar(
            starList[i], timeTransition * static_cast<float>(i), i + 1 == starList.size())));
}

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
    if (!DSystem::instance()->isUserChooseRating) OnResetHighLightStar(true);
}

void MessageBoxPopup::OnResetHighLightStar(bool startsAgain) {
    StopStars();
    OnShowhandGObj(false);
    if (starList.empty()) return;
    SethandGObjPosition(starList.front()->Position());
    for (const auto& star : starList) star->OnUpdateHighligh(false);
    if (startsAgain) ScheduleStars(timeResetTransition, &MessageBoxPopup::OnShowHighLightStar);
}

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
