#include "meta/boxes/box_item_data.h"

namespace Orvale {

// `guarantee` stays as it is. A caller who wants the guarantees of all boxes has to multiply them himself.
void BoxItemData::MultipleBox(int amount) {
    boxAmount = amount;
    totalCard *= amount;
    for (Share& share : shares) share.max *= amount;
}

CardRarity BoxItemData::GetCardRarity() const {
    for (const CardRarity rarity : kCardRarities)
        if (Of(rarity).guarantee >= 1) return rarity;
    return CardRarity::Common;
}

bool BoxItemData::IsFromStock() const {
    return boxEarnLocation == BoxEarnLocation::SHOP &&
           (boxType == BoxType::LOOT || boxType == BoxType::UPPER);
}

bool BoxItemData::EarnsExperience() const {
    return boxEarnLocation == BoxEarnLocation::SHOP || boxEarnLocation == BoxEarnLocation::COMBOCARDBOX;
}

}  // namespace Orvale
