#pragma once

#include "engine/ui/widgets.h"
#include "terms/card_rarity.h"

namespace Orvale {

struct ItemCardInfoData {
    CardRarity cardRarity = CardRarity::Common;
    int cardAmount = 0;
};

// A cell that tells how many cards of a rarity a box contains.
class ItemCardInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ItemCardInfoData& data);

    ItemCardInfoData itemCardInfoData;

private:
    engine::Ref<engine::Label> txt_CardAmount;
    engine::Ref<engine::Image> img_CardIcon;
};

// A cell that tells how likely a card of this rarity is.
class ItemCardPercent : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(CardRarity cardRarity, float percent);

private:
    engine::Ref<engine::Image> img_CardIcon;
    engine::Ref<engine::Label> txt_Rarity, txt_CardPercent;
};

}  // namespace Orvale
