#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigCardRecord;

// A picture of a card on the loading screen after a battle, in the colours of its rarity.
class LoadingCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigCardRecord& card);

    // `LightBG` is a glow in the colour of the rarity. Only rare and legendary cards have `Lights`, rays
    // behind the card.
    engine::Ref<engine::Image> CardImage, CardBorder, CardBG, LightBG, Lights;
    engine::Ref<engine::Label> CardName;
};

}  // namespace Orvale
