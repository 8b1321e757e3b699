#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A star that drops into its place, and then sparkles every few seconds.
class StarAnimCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(float delay);  // seconds until the star drops

private:
    void OnDisable() override { Reset(); }
    void Reset();
    void Flash(float delay);
    void Sparkle();

    engine::Ref<engine::SceneObject> _shadow;
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::SceneObject> _fx;  // the sparkling; plays when it is switched on
    engine::Tween _flashingSq, _newSq;     // the sparkling, and the drop before
};

// Shows an item's level as one to three stars. A higher level is one star and a number.
class ItemStarCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetupStar(int level);  // level 0 shows nothing

private:
    // What is shown above level 3, and up to level 3.
    engine::Ref<engine::SceneObject> _starLayoutAboveThreeHolder, _starLayoutUnderThreeHolder;
    std::vector<engine::Ref<StarAnimCtrl>> _lsStars;
    engine::Ref<StarAnimCtrl> _aloneStar;
    engine::Ref<engine::Label> _starCount;
};

}  // namespace Orvale
