#pragma once

#include "engine/core/per_run.h"
#include "engine/scene/component.h"
#include "ui/host/panel_controller.h"

namespace Orvale {

// The map's list of events.
class GroupEventGui : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static inline engine::PerRun<bool> IsShowing;
    void HideMe();

private:
    void OnEnable() override;

    engine::Ref<engine::SceneObject> container;  // of the list
};

class GroupEventController : public PanelController {
    DESCRIBED(PanelController)
    void Hide(Params params) override;
};

// Marks an entry of the map's list of events.
class EventGroupItem : public engine::Component {
    DESCRIBED(engine::Component)
};

}  // namespace Orvale
