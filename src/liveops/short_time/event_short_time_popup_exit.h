#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

// Asks whoever is in the event's space whether he wants to leave, and shows how far he is from the next
// milestone.
class EventShortTimePopupExit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    // It borrows the content of the map's milestones, and gives it back however it closes.
    void ShowPopupExit(std::function<void()> leave, ObjectRef milestones, ObjectRef content);
    void HidePopupExit();
    void GiveBackMilestones();

private:
    void OnBtnLeaveClick();
    void OnBtnStayClick();
    void OnPanelClick();

    engine::Ref<engine::SceneObject> panel;
    engine::Ref<engine::SceneObject> redHole;  // holds the map's milestones while this is open
    std::function<void()> actionExit;
    ObjectRef eventShortTimeMilestoneMini, milestoneMiniPanel;
    bool IsRunningAnim = false;
};

}  // namespace Orvale
