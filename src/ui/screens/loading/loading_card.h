#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

struct ConfigCardRecord;

// A card on the screen after a battle, in the colours of its rarity.
class LoadingCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const ConfigCardRecord& card);

    engine::Ref<engine::Image> CardImage, CardBorder, CardBG, LightBG, Lights;
    engine::Ref<engine::Label> CardName;
};

}  // namespace Orvale
