#include "meta/cards/item_card_info.h"

#include "game/helpers/decimals.h"
#include "game/helpers/game_ids.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(ItemCardInfo, txt_CardAmount, img_CardIcon)
DESCRIBE(ItemCardPercent, img_CardIcon, txt_Rarity, txt_CardPercent)

void ItemCardInfo::Init(const ItemCardInfoData& data) {
    itemCardInfoData = data;
    img_CardIcon->SetPicture(CardSystemController::GetSpriteRGBA(DUtil::GetCardInfoImage(data.cardRarity)));
    txt_CardAmount->SetText("x{0}", data.cardAmount);
}

void ItemCardPercent::Init(CardRarity cardRarity, float percent) {
    img_CardIcon->SetPicture(CardSystemController::GetSpriteRGBA(DUtil::GetCardInfoImage(cardRarity)));
    txt_Rarity->SetText(CardSystemController::GetCardRarity_Localized(cardRarity));
    txt_CardPercent->SetText(DUtil::PercentText(percent));
}

}  // namespace Orvale
