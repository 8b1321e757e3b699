#include "engine/host/caught_mouse.h"

#include <utility>

#include "engine/input/mouse_aim.h"
#include "engine/render/window.h"

namespace engine {

void CaughtMouse::Update(bool mayAim, bool (*hold)(bool isHeld)) {
    if (!MouseAim::Place()) freed = Freed::No;
    const bool wants = mayAim && MouseAim::Place() && hasFocus && freed == Freed::No;
    if (std::exchange(isWanted, wants) != wants) MouseAim::SetOn(hold(wants) && wants);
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
        case Kind::PointerMove:
            if (event.finger != 0 || freed != Freed::ByFinger) return false;
            // After a touch the pointer comes back, which is reported as a move, too. It doesn't count.
            if (!rests) rests = event.position;
            if (!(event.position == *rests)) freed = Freed::No;
            return false;
        case Kind::PointerDown:
            if (event.finger != 0) {
                freed = Freed::ByFinger;
                rests.reset();
                return false;
            }
            return std::exchange(freed, Freed::No) != Freed::No;
        default:
            return false;
    }
}

}  // namespace engine
