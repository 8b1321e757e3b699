#include "unused/shop/shop_bank_item_offer.h"

#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/text/text.h"
#include "game/helpers/numbers.h"
#include "shop/iap_manager.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(ShopBankIconOffer, img_IconOffer)
DESCRIBE(ShopBankItemOffer, iconOffer, itemReward, txt_ItemValue, txt_Desc)

namespace {

std::vector<std::string> Pieces(const std::string& joined) {
    auto pieces = engine::Split(joined, ";");
    std::erase_if(pieces, [](const std::string& piece) { return engine::Trim(piece).empty(); });
    return pieces;
}

}  // namespace

void ShopBankIconOffer::Init(const std::string& sprite) {
    img_IconOffer->SetPicture(GUIManager::instance()->GetSpriteRGBA(sprite));
}

void ShopBankItemOffer::Init(const ShopBankItemData& data) {
    ShopBankItem::Init(data);
    TakeFormat();
    TakeBackground();
    txt_Title->SetText(Record().title);
    txt_Desc->SetText(Record().desc);
    txt_ItemValue->SetText(DUtil::FormatNumberWithComma(Record().itemValue));
    btnBuy_Secondary->SetText(IAPManager::GetLocalizedPricingSymbolAfter(item_SKU, Record().price, true));
    iconOffer.Show(Pieces(Record().itemImage),
                   [](ShopBankIconOffer& icon, const std::string& sprite) { icon.Init(sprite); });
    const auto amounts = engine::Split(Record().itemRewardAmount, ";");
    itemReward.Show(
        Pieces(Record().itemReward), [&](ItemReward& reward, const std::string& sprite, int number) {
            reward.Init({.imageName = sprite, .rewardAmount = engine::ParseInt(amounts.at(number)).value()});
        });
}

void ShopBankItemOffer::OnSetItemStatus(ShopBankItemStatus status) {
    itemData.itemStatus = status;
    if (status == ShopBankItemStatus::LOCK) btnBuy_Primary->SetActive(false);
}

}  // namespace Orvale
