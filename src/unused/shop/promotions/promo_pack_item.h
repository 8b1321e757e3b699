#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct RecommendPackItemRecord;

// One item in the older list of promotion packs.
class PromoPackItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void InitInfo(const RecommendPackItemRecord&, bool, std::string_view) {}
    static int GetGunID(std::string_view sitem);  // -1 for none
    // Lets its description appear after `currentdelay`, and gives the delay of the next one.
    float UpdateTweenDelay(float currentdelay, float delayoffet);

    // Whether its text is so long in the player's language that it needs smaller letters.
    static bool IsScaleFontSize(const RecommendPackItemRecord& cof);
    static bool IsScaleFontSize(const RecommendPackItemRecord& cof, std::string_view itemName);

    engine::Ref<engine::Image> promoItemImg, promoItemFakeAmount_RedLine, exclusiveImg, extraPic, bg;
    engine::Ref<engine::Label> promoItemLablel1, promoItemLablel2, promoItemFakeAmount_Label, lbDes;
    engine::Ref<engine::SceneObject> promoItemFakeAmount, goDes, goDesArrow, techGroup;
};

}  // namespace Orvale
