#pragma once

#include "engine/core/tween.h"
#include "engine/ui/box.h"

namespace Orvale {

// The black bars above and below the picture of a kill-cam, which give the picture a film's proportions.
class LastShotUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowHide(bool isShow, float timeAnim);  // lets the bars grow or shrink for `timeAnim` real seconds
    float HeightVal(engine::Vec2 screen) const;  // the height of a bar; both sizes are in pixels

private:
    engine::Ref<engine::Box> Top, Bot;
    float RatioBaseOnHeight = 2.35f;    // width to height of the picture between the bars
    float MinRatioBaseOnHeight = 2.2f;  // screens that are wider than this get bars of a fixed height
    engine::Tween slide;
};

}  // namespace Orvale
