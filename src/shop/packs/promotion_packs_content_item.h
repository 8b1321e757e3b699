#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/template.h"
#include "shop/packs/promotion_packs_content_format.h"

namespace Orvale {

// A page for a promotion pack, wherever one is offered: it takes the layout of the pack's format. It switches
// itself off when the pack is bought, over or nothing for this player; whoever shows it closes the gap.
//
//     "use": "UI/Packs/Pack", "size": [480, 576], "scale": 0.8        page->Init(sku, TradeFeature::ShopIAP);
class PromotionPacksContentItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const std::string& sku, TradeFeature location);
    void CheckOwnedItem();
    // In the popup that closes all of it, and `onNext` follows.
    void HidePopUp(const std::function<void()>& onNext = {});

    const std::string& Current_SKU() const { return current_Sku; }
    const engine::Ref<PromotionPacksContentFormat>& Format() const { return currentFormat; }
    const ConfigPromotionPacksRecord* Pack() const { return cfPromotionPacksRecord; }

private:
    void TakeLayout(const engine::TemplateRef& layout);

    engine::Ref<engine::SceneObject> container;
    std::vector<engine::TemplateRef> lst_ContentFormats;  // by PromotionPackFormat
    engine::Ref<PromotionPacksContentFormat> currentFormat;
    std::string current_Sku;
    const ConfigPromotionPacksRecord* cfPromotionPacksRecord = nullptr;
    TradeFeature location = TradeFeature::Unknown;
};

}  // namespace Orvale
