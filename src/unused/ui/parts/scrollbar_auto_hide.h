#pragma once

#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"

namespace Orvale {

// A scroll bar that is only seen when it has been asked for.
class ScrollbarAutoHide : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowInSeconds(float seconds);

private:
    void OnCreate() override;
    void OnFrame() override;

    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Slider> slider;
    engine::Ref<engine::Image> handle;
    engine::Colour cacheColor;
    float hideTime = 0;
    engine::Tween tweenFade;
};

}  // namespace Orvale
