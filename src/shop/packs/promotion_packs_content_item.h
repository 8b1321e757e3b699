#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "shop/packs/promotion_packs_content_format.h"

namespace Orvale {

// The page of a promotion pack. The popup, the shop and the result screen all use this component. Init clones
// the layout that belongs to the pack's format.
//
// The page switches itself off when its pack has been bought, has ended or offers this player nothing. The
// screen around the page has to close the gap that this leaves.
//
// Put the page into the screen's template, and fill it in the code:
//     { "name": "page", "use": "UI/Packs/Pack", "size": [480, 576], "scale": 0.8 }
//     page->Init(sku, TradeFeature::ShopIAP);
class PromotionPacksContentItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& sku, TradeFeature location);  // `location` is the screen that shows the page
    // Hides the page if its pack has been bought. The page of a no-ads pack that is in force stays.
    void CheckOwnedItem();
    // Closes the whole popup, if the page is in one, and then calls `onNext`. On other screens this hides
    // only the page, and ignores `onNext`.
    void HidePopUp(const std::function<void()>& onNext = {});

    const std::string& Current_SKU() const { return current_Sku; }
    const engine::Ref<PromotionPacksContentFormat>& Format() const { return currentFormat; }
    const ConfigPromotionPacksRecord* Pack() const { return cfPromotionPacksRecord; }

private:
    void TakeLayout(const engine::TemplateRef& layout);  // clones the layout if the page doesn't have it yet

    engine::Ref<engine::SceneObject> container;
    std::vector<engine::TemplateRef> lst_ContentFormats;  // the layouts, in the order of PromotionPackFormat
    engine::Ref<PromotionPacksContentFormat> currentFormat;  // the cloned layout, which lies in `container`
    std::string current_Sku;
    const ConfigPromotionPacksRecord* cfPromotionPacksRecord = nullptr;  // the pack's row
    TradeFeature location = TradeFeature::Unknown;
};

}  // namespace Orvale
