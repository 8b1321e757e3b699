#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

class EventShortTimeRewardItem;

// The way into the event's space: what can be won there, and whether to go.
class EventShortTimeUIIntroduceController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Open();  // grows out of the event's icon
    void Close();
    void OnBackUGUI() { OnBtnCloseClick(); }

private:
    void OnBtnExploreClick();
    void OnBtnCloseClick();
    void OnBtnShowRuleClick();
    void OnDisable() override;

    engine::Ref<engine::SceneObject> Panel;
    engine::Ref<EventShortTimeRewardItem> Item0, Item1;  // the last two milestones
};

}  // namespace Orvale
