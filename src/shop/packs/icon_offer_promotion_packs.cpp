#include "shop/packs/icon_offer_promotion_packs.h"

#include "shop/packs/promotion_packs_content_item.h"
#include "ui/gui_manager.h"

namespace Orvale {

using enum PromotionPackFormat;

DESCRIBE(IconOfferPromotionPacks, baseIcon, imgGuns)

namespace {

// How many guns or skins the icon shows for a page of this format. 0 for packs that have another picture.
// Formats 1, 2, 3, 6 and 10 sell guns and skins, and format 16 sells a skin that the player chooses.
int GunsOnIcon(PromotionPackFormat format) {
    switch (format) {
        case FORMAT_1:
        case FORMAT_3:
            return 2;
        case FORMAT_2:
            return 4;
        case FORMAT_6:
        case FORMAT_10:
            return 3;
        case FORMAT_16:
            return 1;
        default:
            return 0;
    }
}

}  // namespace

std::string_view IconOfferPromotionPacks::GetFormatIcon(PromotionPackFormat format) {
    switch (format) {
        case FORMAT_1:
        case FORMAT_3:
            return "icon_offer_gun_deal";
        case FORMAT_2:
            return "icon_offer_destruction_pack";
        case FORMAT_4:
            return "icon_offer_no_ads";
        case FORMAT_5:
        case FORMAT_14:
        case FORMAT_15:
            return "img_gold_cash_offer";
        case FORMAT_6:
        case FORMAT_10:
            return "icon_offer_skin_deal";
        case FORMAT_7:
            return "icon_offer_the_vault";
        case FORMAT_8:
        case FORMAT_12:
            return "icon_offer_card_box_deal";
        case FORMAT_9:
            return "restore";
        case FORMAT_11:
            return "wheel_ticket_01";
        case FORMAT_13:
            return "icon_gpgs_download";
        case FORMAT_16:
            return "icon_offer_exclusive_deal";
        case FORMAT_17:
            break;  // has no icon
    }
    return {};
}

void IconOfferPromotionPacks::SetIcon(const engine::Ref<PromotionPacksContentItem>& page) {
    ContentItem = page;
    Object().SetActive(static_cast<bool>(page));
    if (!page) return;
    const auto picture = GUIManager::instance()->GetSpriteRGBA(GetFormatIcon(page->Pack()->packFormat));
    baseIcon->SetActive(picture && GunsOnIcon(page->Pack()->packFormat) == 0);
    baseIcon->SetPicture(picture);
    OnFrame();
}

// Copies the pictures of the guns from the page. This happens in each frame, because the page may still be
// loading them.
void IconOfferPromotionPacks::OnFrame() {
    if (!ContentItem) return;
    const auto& slots = ContentItem->Format()->Slots();
    const int guns = GunsOnIcon(ContentItem->Pack()->packFormat);
    for (int i = 0; i < std::ssize(imgGuns); ++i) {
        const auto picture = i < guns ? slots.at(i)->imgGun->ShownPicture() : nullptr;
        if (imgGuns[i]->ShownPicture() != picture) imgGuns[i]->SetPicture(picture);
        imgGuns[i]->SetActive(static_cast<bool>(picture));
    }
}

}  // namespace Orvale
