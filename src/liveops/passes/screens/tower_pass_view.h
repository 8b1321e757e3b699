#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class MoneyButton;
class NotificationDot;
class PassTrack;

// The part of the screen beside the rewards of one pass. It sells this pass, or shows that the player has
// already bought it.
class TowerPassLane : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int phase);

private:
    int stars = 2;                                 // 2 or 3: which pass of the phase this is
    engine::Ref<engine::SceneObject> groupUnlock;  // shows when the player has bought the pass
    engine::Ref<engine::Image> imgPass;
    engine::Ref<MoneyButton> btnBuy;
    engine::Ref<engine::Label> soldLater;  // names the floor that the player must win before the pass is sold
};

// The screen of the tower pass. It has a tab for each phase: floors 1 to 50, and the floors above. The second
// tab shows when the player has won the first floor with rewards there, or has bought a pass for that phase.
class TowerPassView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void PreRender() override;
    void Render(UIState* state) override;

private:
    void OnCreate() override;
    void ShowPhase(int next);          // opens the tab of the phase `next`
    void OnButtonClickPass(int next);  // the player taps the tab of the phase `next`
    void OnButtonQuestion();           // shows the rules of the pass

    // The first element of these three lists is for phase 1.
    std::vector<engine::Ref<PassTrack>> towerPassPanel;
    std::vector<engine::Ref<engine::Toggle>> imgButtonSwitchPass;
    std::vector<engine::Ref<NotificationDot>> redNoti;
    // One lane is for the "2 stars" pass of the open phase, the other for the "3 stars" pass.
    std::vector<engine::Ref<TowerPassLane>> lanes;
    int phase = 1;                     // the tab that is open
    bool SeePass2ThisSession = false;  // whether the screen has already opened with the second tab by itself
};

}  // namespace Orvale
