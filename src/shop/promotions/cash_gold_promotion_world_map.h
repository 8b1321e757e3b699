#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// A small clock on the shop's icon on the map. It shows how long packs of cash or gold still contain a bonus
// (BasicPacksPromotionSystem). Both bonuses end at midnight, so one clock is enough.
class CashGoldPromotionWorldMap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> _content;  // the whole clock
    engine::Ref<engine::Label> _txtRemainingTime;

private:
    void OnFrame() override;
};

}  // namespace Orvale
