/*
 * Answers questions about the screen's shape from its size and its unsafe edges.
 */
#include "unused/ui/host/notch_support.h"

#include "engine/input/screen.h"

namespace Orvale {

using engine::Screen;

DESCRIBE(NotchSupport::NotchSizeHandleData, safeAreaX, additionalLeft, additionalLeftPadding)
DESCRIBE(NotchSupport, notchSizeHandleData)

engine::Rect NotchSupport::ScreenRect() { return {0, 0, Screen::Size().x, Screen::Size().y}; }

bool NotchSupport::IS_FULLY_RECTANGLE_DEVICE() {
    const engine::Vec4 edges = Screen::UnsafeEdges();
    // One sum stands for all four edges, which holds as long as none is negative.
    return edges.x + edges.y + edges.z + edges.w == 0;
}

// An edge equal to the threshold counts: with safeAreaX at 44, 44 passes and 43 doesn't.
bool NotchSupport::HasNotch() const { return Screen::UnsafeEdges().x >= notchSizeHandleData.safeAreaX; }

}  // namespace Orvale
