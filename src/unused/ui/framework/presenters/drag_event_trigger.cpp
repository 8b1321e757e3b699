/*
 * Turns the touches of a TouchArea into begin, drag and end events, with isDragged telling whether
 * a drag is open.
 */
#include "unused/ui/framework/presenters/drag_event_trigger.h"

#include "engine/ui/touch_area.h"
#include "ui/framework/ui_system.h"

namespace PimLibs::UI::ViewPresenter {

DESCRIBE(DragEventTrigger)

void DragEventTrigger::OnCreate() {
    engine::TouchArea& area = *Object().GetOrAdd<engine::TouchArea>();
    area.dragged.Add(this, &DragEventTrigger::OnDrag);
    area.released.Add(this, &DragEventTrigger::OnRelease);
}

void DragEventTrigger::OnDrag(const engine::Touch& touch) {
    // Only the first movement finds the flag unset, so it posts BeginDrag and then its own Drag.
    if (!std::exchange(isDragged, true)) Post(UIEventType::BeginDrag, touch);
    Post(UIEventType::Drag, touch);
}

void DragEventTrigger::OnRelease(const engine::Touch& touch) {
    if (std::exchange(isDragged, false)) Post(UIEventType::EndDrag, touch);
}

void DragEventTrigger::Post(UIEventType type, const engine::Touch& touch) {
    // Set only while PostEvent runs; a listener that needs the touch later must copy it.
    currentEventData = &touch;
    UISystem::GetEventManager().PostEvent(this, type, Name());
    currentEventData = nullptr;
}

}  // namespace PimLibs::UI::ViewPresenter
