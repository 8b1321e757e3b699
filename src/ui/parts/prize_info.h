#pragma once

#include <string>

#include "engine/ui/widgets.h"

namespace Orvale {

class GachaBoxToolTip;
class GunSkinToolTip;
class ItemCardPercent;
struct Prize;

// A button that plays a video of a skin. If the skin has no video, the button is hidden.
class SkinVideoButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& skin);  // such as "AK47_2"; an empty text hides the button

private:
    void OnBtnVideoClick();

    std::string skin;
    std::string title;
};

// Describes the prize that the player has selected in an event, for example on a wheel. A screen's template
// adds it with "use": "UI/Events/PrizeInfo".
class PrizeInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const Prize& prize);

private:
    void ShowBox(const Prize& prize);
    void OnQuestionClick() { ShowRates(true); }
    void OnCollapseClick() { ShowRates(false); }
    void ShowRates(bool areShown);

    // The three pages: for plain prizes, for the content of a box, and for the chances of its cards.
    engine::Ref<engine::SceneObject> Thing, Detal, Rate;
    engine::Ref<GunSkinToolTip> Skin;
    engine::Ref<GachaBoxToolTip> Box;
    engine::ListOf<ItemCardPercent> rates;
    engine::Ref<engine::Image> Icon;
    engine::Ref<engine::Label> Number, Des;
    engine::Ref<SkinVideoButton> btnVideo;
};

}  // namespace Orvale
