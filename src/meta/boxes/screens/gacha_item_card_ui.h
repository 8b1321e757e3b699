#pragma once

#include <string>

#include "meta/cards/screens/card_face.h"

namespace Orvale {

struct GachaItemCardUIData {
    // Takes the card's mark: it is new only the first time.
    static GachaItemCardUIData Draw(const ConfigCardRecord& record, int quantity);
    std::string QuantityText() const;

    const ConfigCardRecord* record = nullptr;
    int cardQuantity = 0;
    bool isNew = false;
};

// A card among those that a box or a pack holds.
class GachaItemCardUI : public CardFace {
    DESCRIBED(CardFace)
public:
    void Init(const GachaItemCardUIData& card);

private:
    engine::Ref<engine::Label> txtQuantity, txtRarity;
    engine::Ref<engine::SceneObject> imgTagNew, _legendaryEffect;
};

}  // namespace Orvale
