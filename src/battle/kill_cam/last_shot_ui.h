#pragma once

#include "engine/core/tween.h"
#include "engine/ui/box.h"

namespace Orvale {

// The two bars that make the screen as wide as a film.
class LastShotUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowHide(bool isShow, float timeAnim);
    float HeightVal(engine::Vec2 screen) const;  // of each; all in pixels

private:
    engine::Ref<engine::Box> Top, Bot;
    float RatioBaseOnHeight = 2.35f, MinRatioBaseOnHeight = 2.2f;
    engine::Tween slide;
};

}  // namespace Orvale
