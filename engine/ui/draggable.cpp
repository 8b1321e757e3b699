#include "engine/ui/draggable.h"

#include <algorithm>

#include "engine/input/screen.h"
#include "engine/ui/canvas.h"

namespace engine {

DESCRIBE(Draggable)

void Draggable::OnPress(const Touch& touch) {
    const Rect area = Box().AreaOnScreen();
    grip = touch.position - Vec2{area.x, area.y};
}

void Draggable::OnDrag(const Touch& touch) {
    Canvas::LayoutNow();
    const Rect area = Box().AreaOnScreen();
    const Vec4 unsafe = Screen::UnsafeEdges();  // left, bottom, right, top, in pixels
    const Vec2 wanted = touch.position - grip, screen = Screen::Size();
    // The lower left corner always stays on the screen, even if the object is larger than the screen.
    const Vec2 corner{std::max(std::min(wanted.x, screen.x - unsafe.z - area.width), unsafe.x),
                      std::max(std::min(wanted.y, screen.y - unsafe.w - area.height), unsafe.y)};
    const Vec2 movedPixels = corner - Vec2{area.x, area.y};
    Box().SetOffset(Box().Offset() + movedPixels / Object().GetAbove<Canvas>()->PixelsPerUnit());
}

}  // namespace engine
