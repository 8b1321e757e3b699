/*
 * Fills a store cell from the record of a pack: first the base class, then the texts and the
 * price, then the pictures and rewards. Both of these come as text divided by semicolons, and each
 * piece that is not blank becomes a cell.
 */
#include "unused/shop/shop_bank_item_offer.h"

#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/text/text.h"
#include "engine/ui/palette.h"
#include "game/helpers/numbers.h"
#include "shop/iap_manager.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ShopBankIconOffer, img_IconOffer)
DESCRIBE(ShopBankItemOffer, iconOffer, itemReward, txt_ItemValue, txt_Desc)

namespace {

bool IsBlank(const std::string& piece) { return engine::Trim(piece).empty(); }

// An amount belongs to the picture at its place, and blank places count.
std::vector<ItemRewardData> RewardsOf(const ConfigShopBankItemRecord& offer) {
    const auto sprites = engine::Split(offer.itemReward, ";"),
               amounts = engine::Split(offer.itemRewardAmount, ";");
    std::vector<ItemRewardData> rewards;
    // Blanks are skipped here and not removed before, since that would shift the places: "a;;b"
    // with "5;;7" gives a 5 and b 7. A picture without a readable amount at its place throws.
    for (std::size_t i = 0; i < sprites.size(); ++i)
        if (!IsBlank(sprites[i]))
            rewards.push_back(
                {.imageName = sprites[i], .rewardAmount = engine::ParseInt(amounts.at(i)).value()});
    return rewards;
}

}  // namespace

void ShopBankIconOffer::Init(const std::string& sprite) {
    img_IconOffer->SetPicture(GUIManager::instance()->GetSpriteRGBA(sprite));
}

void ShopBankItemOffer::Init(const ShopBankItemData& data) {
    // The base class takes the data first; Record() and item_SKU are read below.
    ShopBankItem::Init(data);
    TakeFormat();
    TakeBackground();
    txt_Title->SetText(Record().title);
    txt_Desc->SetText(Record().desc);
    txt_ItemValue->SetText(DUtil::FormatNumberWithComma(Record().itemValue));
    btnBuy_Secondary->SetText(IAPManager::GetLocalizedPricingSymbolAfter(item_SKU, Record().price, true));
    auto icons = engine::Split(Record().itemImage, ";");
    // A semicolon at the end would otherwise ask for a picture without a name.
    std::erase_if(icons, IsBlank);
    iconOffer.Show(icons, [](ShopBankIconOffer& icon, const std::string& sprite) { icon.Init(sprite); });
    itemReward.Show(RewardsOf(Record()),
                    [](ItemReward& cell, const ItemRewardData& reward) { cell.Init(reward); });
}

void ShopBankItemOffer::OnSetItemStatus(ShopBankItemStatus status) {
    itemData.itemStatus = status;
    // The status is noted in any case, but only LOCK changes the look.
    if (status != ShopBankItemStatus::LOCK) return;
    btnBuy_Primary->SetActive(false);
    btnBuy_Secondary->SetColour(engine::Palette::Common);
}

}  // namespace Orvale
