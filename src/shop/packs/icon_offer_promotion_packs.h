#pragma once

#include <string_view>
#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/widgets.h"

namespace Orvale {

class PromotionPacksContentItem;

// A neighbouring page in small: the guns that it shows, or a sign for its kind.
class IconOfferPromotionPacks : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetIcon(const engine::Ref<PromotionPacksContentItem>& page);  // none: it hides
    static std::string_view GetFormatIcon(PromotionPackFormat format);

private:
    void OnFrame() override;

    engine::Ref<engine::Image> baseIcon;
    std::vector<engine::Ref<engine::Image>> imgGuns;
    engine::Ref<PromotionPacksContentItem> ContentItem;
};

}  // namespace Orvale
