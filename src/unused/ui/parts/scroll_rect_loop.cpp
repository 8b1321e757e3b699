/*
 * While the view is dragged and stands within a tenth of either end, takes the item at the far end
 * to the near one and shifts the content to make up for it. At most one item moves in a frame.
 */
#include "unused/ui/parts/scroll_rect_loop.h"

#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"

namespace Orvale {

using engine::Box, engine::SceneObject, engine::Vec2;

DESCRIBE(ScrollRectLoop, MaxItemLoop)

void ScrollRectLoop::OnLateFrame() {
    const engine::ScrollView& view = *Get<engine::ScrollView>();
    if (!view.IsDragged()) return;
    Box& content = view.Content();
    std::vector<SceneObject*> items;
    for (SceneObject* item : content.Object().Children())
        if (item->IsActive()) items.push_back(item);
    if (std::ssize(items) < std::max(MaxItemLoop, 2)) return;

    // The vertical scroll is 1 at the top, so it is turned round to make 0 the first item's end
    // both ways.
    const float fromFirst = view.GoesSideways() ? view.Scroll().x : 1 - view.Scroll().y;
    if (fromFirst >= 0.1f && fromFirst <= 0.9f) return;
    const bool isAtFirst = fromFirst < 0.1f;
    // The content moves by just what the others have moved in it, so nothing jumps under the finger.
    const Box& stays = *(isAtFirst ? items.front() : items.back())->Get<Box>();
    // Has to be read before the order changes and the layout runs: if the item goes from -100 to
    // -250, the content moves by 150.
    const Vec2 before = stays.Offset();
    (isAtFirst ? items.back() : items.front())
        ->SetPlaceAmongSiblings(isAtFirst ? 0 : content.Object().ChildCount() - 1);
    engine::Canvas::LayoutNow();
    content.SetOffset(content.Offset() + before - stays.Offset());
}

}  // namespace Orvale
