#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

DESCRIBED_ENUM(DMessageType, int, Information = 1, Question = 2, OKBtnOnly = 3, Blank = 4,
               QuestionBuyWithPrice = 5, CustomOfferWall = 6, ExitGame = 7, CustomRateApp = 8,
               QuestionBuyWithPrice_Simple = 9, GetReward = 10, GDPRQuestion = 11, GDPROKOnly = 12,
               BuyGun = 13, FinishQuest = 14, AskPermission_Notification = 15, IncreasePower = 16,
               OKBtnOnlyNoExit = 17, OKBtnOnlyNoBackkey = 18, SpendGoldWithRemind = 19, SpendGold = 20)

// The one box for questions and notices; a new message takes the place of the one that is shown. It stays
// until an action hides it, or the close button.
class DMessageBox : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Action = std::function<void()>;

    static const engine::Ref<DMessageBox>& instance();

    // Only a Question has buttons for yes and no.
    void Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
              Action noAction, engine::Align textAnchor, bool showItem, bool showCloseBtn);
    void Hide() { Object().SetActive(false); }
    bool IsMessageBoxShowing() const { return IsActive(); }

private:
    void OnBtnBack() { Hide(); }
    void OnBtnYes();
    void OnBtnNo();

    engine::Ref<engine::Label> txtTitle, txtCaption;
    engine::Ref<engine::SceneObject> GroupYesNo;
    engine::Ref<engine::Button> btnExit;
    Action YesAction, NoAction;
};

}  // namespace Orvale
