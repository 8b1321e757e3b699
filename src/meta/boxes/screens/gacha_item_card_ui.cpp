#include "meta/boxes/screens/gacha_item_card_ui.h"

#include "config/tables/cards/config_card.h"
#include "meta/cards/card_system_controller.h"

namespace Orvale {

DESCRIBE(GachaItemCardUI, txtQuantity, txtRarity, imgTagNew, _legendaryEffect)

GachaItemCardUIData GachaItemCardUIData::Draw(const ConfigCardRecord& record, int quantity) {
    CardInfo* owned = CardSystemController::Instance()->DicActiveCard().Find(record.ID);
    const bool isNew = !owned || owned->NewOpen;
    if (owned) owned->NewOpen = false;
    return {&record, quantity, isNew};
}

std::string GachaItemCardUIData::QuantityText() const {
    return cardQuantity < 1 ? "" : "x" + std::to_string(cardQuantity);
}

void GachaItemCardUI::Init(const GachaItemCardUIData& card) {
    ShowFace(*card.record, /*level=*/0);  // level 0 has no frame
    SetShining(card.isNew);
    txtQuantity->SetText(card.QuantityText());
    txtRarity->SetText(CardSystemController::GetCardRarity_Localized(card.record->CardRarity));
    txtRarity->SetColour(CardSystemController::ColourOf(card.record->CardRarity));
    imgTagNew->SetActive(card.isNew);
    _legendaryEffect->SetActive(card.record->CardRarity == CardRarity::Legendary);
}

}  // namespace Orvale
