#pragma once

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The popup that asks the player to rate the game with one to five stars. After five stars, the game's page
// in the platform's store opens. After fewer stars, the popup thanks him for his honesty. RatingController
// decides when the popup appears.
class PopupRating : public View {
    DESCRIBED(View)
    void OnCreate() override;
    void OnFrame() override;
    void OnStarClick(int val);
    void OnBtnRateClick();
    void OnBtnFeedbackOKClick();
    void OnBtnLaterClick() { OnBtnCloseClick(); }
    void OnBtnCloseClick();
    void ShowPanel(engine::SceneObject& panel);  // hides the other two panels

    // The three panels: the question, the answer to fewer than five stars, and the thanks. One of them shows.
    engine::Ref<engine::SceneObject> GORate, GOFeedback, GOThanks;
    engine::Ref<engine::SceneObject> Hand;          // points at the stars until the player taps one
    std::vector<engine::Ref<engine::Image>> Stars;  // the filled stars, of which the first `Val` show
    std::vector<int> HintOfStar;  // the ids of the texts that `Hint` shows for one star, two stars and so on
    engine::Ref<engine::Label> Hint;
    engine::Ref<engine::Button> BtnRate;
    int Val = 1;             // the chosen number of stars
    bool hasClosed = false;  // whether the closing has been counted; it counts only once
};

}  // namespace Orvale
