#pragma once

#include "engine/ui/widgets.h"

namespace Orvale {

// On the store's icon: how long the better price for cash, or else that for gold, still holds.
class CashGoldPromotionWorldMap : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> _content;
    engine::Ref<engine::Label> _txtRemainingTime;

private:
    void OnFrame() override;
};

}  // namespace Orvale
