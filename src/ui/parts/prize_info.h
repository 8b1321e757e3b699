#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class GachaBoxToolTip;
class GunSkinToolTip;
class ItemCardPercent;
struct Prize;

// A button that plays what a skin can do. It hides for one without a video.
class SkinVideoButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& skin);  // "AK47_2"; empty for what is no skin

private:
    void OnBtnVideoClick();

    std::string skin;
    std::string title;
};

// What the chosen prize of a wheel or an exchange is: a card beside the list ("use": "UI/Events/PrizeInfo").
class PrizeInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const Prize& prize);

private:
    void ShowBox(const Prize& prize);
    void OnQuestionClick() { ShowRates(true); }
    void OnCollapseClick() { ShowRates(false); }
    void ShowRates(bool areShown);

    engine::Ref<engine::SceneObject> Thing, Detal, Rate;
    engine::Ref<GunSkinToolTip> Skin;
    engine::Ref<GachaBoxToolTip> Box;
    engine::ListOf<ItemCardPercent> rates;
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Number, Des;
    engine::Ref<SkinVideoButton> btnVideo;
};

}  // namespace Orvale
