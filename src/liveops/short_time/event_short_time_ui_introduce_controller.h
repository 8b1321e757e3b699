#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class EventShortTimeRewardItem;

// A panel on the world map that introduces the event. It shows the two highest milestones, and a button that
// takes the player into the event's space.
class EventShortTimeUIIntroduceController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Open();  // the panel grows out of the event's icon
    void Close();
    void OnBackUGUI() { OnBtnCloseClick(); }  // the back key calls this

private:
    void OnBtnExploreClick();  // takes the player into the event's space
    void OnBtnCloseClick();
    void OnBtnShowRuleClick();
    void OnDisable() override;

    engine::Ref<engine::SceneObject> Panel;
    engine::Ref<EventShortTimeRewardItem> Item0, Item1;  // the last milestone but one, and the last
};

}  // namespace Orvale
