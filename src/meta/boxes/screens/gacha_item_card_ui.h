#pragma once

#include <string>

#include "meta/cards/screens/card_face.h"

namespace Orvale {

// Copies of a card that came out of a box or a pack.
struct GachaItemCardUIData {
    // Describes a card that a box has drawn. This also notes that the player has seen the card, so that it is
    // not new the next time.
    static GachaItemCardUIData Draw(const ConfigCardRecord& record, int quantity);
    std::string QuantityText() const;  // "x3"; empty for a quantity of 0

    const ConfigCardRecord* record = nullptr;
    int cardQuantity = 0;
    bool isNew = false;
};

// Shows a drawn card in a list.
class GachaItemCardUI : public CardFace {
    DESCRIBED(CardFace)
public:
    void Init(const GachaItemCardUIData& card);

private:
    engine::Ref<engine::Label> txtQuantity, txtRarity;
    engine::Ref<engine::SceneObject> imgTagNew, _legendaryEffect;
};

}  // namespace Orvale
