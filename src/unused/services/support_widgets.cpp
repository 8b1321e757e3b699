/*
 * Keeps a dragged box inside its parent, and hides an object from free players once the ticket
 * list has an entry.
 */
#include "unused/services/support_widgets.h"

#include <algorithm>

#include "game/d_system.h"

namespace Orvale {

DESCRIBE(DragAssist, Root, MyParent, handle)
DESCRIBE(ZendeskLimitFreeUserController, _ticketholder)

void DragAssist::OnDrag(const engine::Touch& touch) {
    // Half the spare room bounds the offset each way: a box 100 wide in a parent 300 wide moves
    // from -100 to 100.
    const engine::Vec2 room = (MyParent->Size() - Root->Size()) / 2, to = Root->Offset() + touch.moved;
    const auto within = [](float place, float most) {
        // A box larger than its parent would give a negative bound, and clamp needs its low end no
        // higher than its high end. With 0 the box stays put at the middle offset.
        return std::clamp(place, -std::max(most, 0.0f), std::max(most, 0.0f));
    };
    Root->SetOffset({within(to.x, room.x), within(to.y, room.y)});
}

// For paying players the component is off, so OnFrame never hides the object.
void ZendeskLimitFreeUserController::OnSceneStart() { SetEnabled(DSystem::instance()->IsFreeUser()); }

void ZendeskLimitFreeUserController::OnFrame() {
    if (_ticketholder->ChildCount() > 0) Object().SetActive(false);
}

}  // namespace Orvale
