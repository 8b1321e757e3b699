#pragma once

#include <string_view>
#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class PromotionPacksContentItem;

// In the popup with packs, the icons at the left and right edge show the packs on the neighbouring pages.
// Such an icon has the guns of its pack or, if the pack isn't about guns, a picture for this kind of pack.
class IconOfferPromotionPacks : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetIcon(const engine::Ref<PromotionPacksContentItem>& page);  // null hides the icon
    // The name of the picture for this kind of pack. docs/shop.md lists the formats.
    static std::string_view GetFormatIcon(PromotionPackFormat format);

private:
    void OnFrame() override;

    engine::Ref<engine::Image> baseIcon;  // for packs that aren't about guns
    std::vector<engine::Ref<engine::Image>> imgGuns;
    engine::Ref<PromotionPacksContentItem> ContentItem;  // the page that the icon stands for
};

}  // namespace Orvale
