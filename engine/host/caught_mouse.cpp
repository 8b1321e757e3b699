#include "engine/host/caught_mouse.h"

#include "engine/input/mouse_aim.h"
#include "engine/render/window.h"

namespace engine {

void CaughtMouse::Update(bool mayAim, bool (*hold)(bool isHeld)) {
    const bool gameWantsToAim = MouseAim::Place().has_value();
    if (!gameWantsToAim) freed = Freed::No;  // after a pause the mouse aims again without a click
    const bool wasWanted = isWanted;
    isWanted = mayAim && gameWantsToAim && hasFocus && freed == Freed::No;
    if (isWanted == wasWanted) return;
    const bool isHeld = hold(isWanted);
    MouseAim::SetOn(isWanted && isHeld);
}

bool CaughtMouse::Takes(const WindowEvent& event) {
    using Kind = WindowEvent::Kind;
    switch (event.kind) {
        case Kind::Focus:
        case Kind::Blur:
            hasFocus = event.kind == Kind::Focus;
            return false;
        case Kind::KeyDown:
            if (event.key == "Escape" && MouseAim::IsOn()) freed = Freed::ByKey;
            return false;
        case Kind::PointerMove:  // finger 0 is the mouse
            if (event.finger != 0 || freed != Freed::ByFinger) return false;
            // The player uses the mouse again when it moves. But the first move after a touch only reports
            // where the pointer has appeared.
            if (!pointerPlace) pointerPlace = event.position;
            if (!(event.position == *pointerPlace)) freed = Freed::No;
            return false;
        case Kind::PointerDown: {
            if (event.finger != 0) {
                freed = Freed::ByFinger;
                pointerPlace.reset();
                return false;
            }
            const bool wasFree = freed != Freed::No;
            freed = Freed::No;
            return wasFree;
        }
        default:
            return false;
    }
}

}  // namespace engine
