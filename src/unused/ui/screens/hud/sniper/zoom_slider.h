#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

// The zoom of a sniper's scope.
class ZoomSlider : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Zoom(bool isZoomed);  // then the progress lies in front
    void SetZoomSide(const std::string& text) { zoomSide->SetText(text); }

private:
    engine::Ref<engine::Canvas> backProgress, back;
    engine::Ref<engine::Label> zoomSide;
};

}  // namespace Orvale
