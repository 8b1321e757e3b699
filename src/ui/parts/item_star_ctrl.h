#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A star that drops into its place and twinkles from then on.
class StarAnimCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(float delay);

private:
    void OnDisable() override { Reset(); }
    void Reset();
    void Flash(float delay);
    void Sparkle();

    engine::Ref<engine::SceneObject> _shadow;
    engine::Ref<engine::Image> _icon;
    engine::Ref<engine::SceneObject> _fx;  // plays whenever it is switched on
    engine::Tween _flashingSq, _newSq;
};

// An item's level: up to three stars, or one with a number.
class ItemStarCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetupStar(int level);

private:
    engine::Ref<engine::SceneObject> _starLayoutAboveThreeHolder, _starLayoutUnderThreeHolder;
    std::vector<engine::Ref<StarAnimCtrl>> _lsStars;
    engine::Ref<StarAnimCtrl> _aloneStar;
    engine::Ref<engine::Label> _starCount;
};

}  // namespace Orvale
