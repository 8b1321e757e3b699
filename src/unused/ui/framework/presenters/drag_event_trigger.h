#pragma once

#include "engine/input/input.h"
#include "engine/scene/component.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::ViewPresenter {

// Posts the drags on the touch area beside it as UI events under its object's name.
class DragEventTrigger : public engine::Component, public IEventSender {
    DESCRIBED(engine::Component)
public:
    const engine::Touch* GetEventData() const { return currentEventData; }  // only during such an event

private:
    void OnCreate() override;
    void OnDisable() override { isDragged = false; }
    void OnDrag(const engine::Touch& touch);
    void OnRelease(const engine::Touch& touch);
    void Post(UIEventType type, const engine::Touch& touch);

    const engine::Touch* currentEventData = nullptr;
    bool isDragged = false;
};

}  // namespace PimLibs::UI::ViewPresenter
