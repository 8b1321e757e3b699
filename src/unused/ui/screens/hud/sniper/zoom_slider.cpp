/*
 * Lifts both canvases while zoomed, progress above back, and otherwise returns both to order 0.
 */
#include "unused/ui/screens/hud/sniper/zoom_slider.h"

namespace Orvale {

DESCRIBE(ZoomSlider, backProgress, back, zoomSide, Zoom, SetZoomSide)

void ZoomSlider::Zoom(bool isZoomed) {
    backProgress->SetOrder(isZoomed ? 2 : 0);
    back->SetOrder(isZoomed ? 1 : 0);
}

}  // namespace Orvale
