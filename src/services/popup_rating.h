#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// Asks for one to five stars. Five lead to the store, fewer to a word of thanks for the honesty. However it
// closes, that counts once.
class PopupRating : public View {
    DESCRIBED(View)
    void OnCreate() override;
    void OnFrame() override;
    void OnStarClick(int val);
    void OnBtnRateClick();
    void OnBtnFeedbackOKClick();
    void OnBtnLaterClick() { OnBtnCloseClick(); }
    void OnBtnCloseClick();
    void ShowPanel(engine::SceneObject& panel);

    engine::Ref<engine::SceneObject> GORate, GOFeedback, GOThanks, Hand;
    std::vector<engine::Ref<engine::Image>> Stars;
    std::vector<int> HintOfStar;
    engine::Ref<engine::Label> Hint;
    engine::Ref<engine::Button> BtnRate;
    int Val = 1;
    bool hasClosed = false;
};

}  // namespace Orvale
