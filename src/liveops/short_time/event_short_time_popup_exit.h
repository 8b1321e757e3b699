#pragma once

#include <functional>

#include "engine/ui/widgets.h"

namespace Orvale {

// Asks the player whether he wants to leave the event and go back to his normal game. The popup also shows
// the event's milestones. For this, the popup borrows the panel of the milestones from the map. Whatever
// closes the popup, the panel returns to the map.
class EventShortTimePopupExit : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using ObjectRef = engine::Ref<engine::SceneObject>;

    // `content` is the panel to borrow, and `milestones` is the parent of this panel on the map.
    void ShowPopupExit(std::function<void()> leave, ObjectRef milestones, ObjectRef content);
    void HidePopupExit();       // first plays the animation, then closes the popup
    void GiveBackMilestones();  // returns the borrowed panel to the map

private:
    void OnBtnLeaveClick();
    void OnBtnStayClick();
    void OnPanelClick();  // opens the list of all milestones

    engine::Ref<engine::SceneObject> panel;
    engine::Ref<engine::SceneObject> redHole;  // the place for the borrowed panel
    std::function<void()> actionExit;          // takes the player to his normal game
    ObjectRef eventShortTimeMilestoneMini;     // the milestones on the map
    ObjectRef milestoneMiniPanel;              // the panel that the popup borrows from them
    bool IsRunningAnim = false;  // whether the popup is opening or closing. The popup ignores calls then
};

}  // namespace Orvale
