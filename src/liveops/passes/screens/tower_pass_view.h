#pragma once

#include <vector>

#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

class MoneyButton;
class NotificationDot;
class PassTrack;

// Beside a track of the tower: which pass it takes, and its price, or that he has it.
class TowerPassLane : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(int phase);

private:
    int stars = 2;
    engine::Ref<engine::SceneObject> groupUnlock;
    engine::Ref<engine::Image> imgPass;
    engine::Ref<MoneyButton> btnBuy;
    engine::Ref<engine::Label> soldLater;
};

// The tower's pass: two phases of floors, each with three rewards a floor. The second phase shows once it
// pays, or if he has bought it.
class TowerPassView : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void PreRender() override;
    void Render(UIState* state) override;

private:
    void OnCreate() override;
    void ShowPhase(int next);
    void OnButtonClickPass(int next);
    void OnButtonQuestion();

    std::vector<engine::Ref<PassTrack>> towerPassPanel;  // by phase
    std::vector<engine::Ref<engine::Toggle>> imgButtonSwitchPass;
    std::vector<engine::Ref<NotificationDot>> redNoti;
    std::vector<engine::Ref<TowerPassLane>> lanes;
    int phase = 1;
    bool SeePass2ThisSession = false;  // the screen has opened with the second phase once
};

}  // namespace Orvale
